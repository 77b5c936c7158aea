using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Boards;

/// <summary>Shows one of the board's shapes where its object stands.</summary>
public sealed class BoardMesh : Component
{
    private BoardRenderer? _board;
    private int _drawn = -1;

    /// <summary>The name of its shape on the board. Without one, nothing is drawn.</summary>
    public string? Shape
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Hide();
            if (IsActiveAndEnabled)
                Show();
        }
    }

    public Color Tint { get; set => Change(ref field, value, static (mesh, tint) => mesh._board!.SetTint(mesh._drawn, tint)); } = Color.White;

    /// <summary>How far the pattern of a belt has run.</summary>
    public float Flow { get; set => Change(ref field, value, static (mesh, flow) => mesh._board!.SetFlow(mesh._drawn, flow)); }

    /// <summary>Casts its shadow and is itself not seen.</summary>
    public bool ShadowOnly { get; set => Change(ref field, value, static (mesh, only) => mesh._board!.SetShadowOnly(mesh._drawn, only)); }

    /// <summary>Adds a golden, pulsing rim: this is one of the last things that the player has to find.</summary>
    public bool IsPointedOut
    {
        get;
        set => Change(ref field, value, static (mesh, isPointedOut) => mesh._board!.SetPointedOut(mesh._drawn, isPointedOut));
    }

    /// <summary>Adds a red rim: this is what the player is told about, among others that look alike.</summary>
    public bool IsBarred { get; set => Change(ref field, value, static (mesh, isBarred) => mesh._board!.SetBarred(mesh._drawn, isBarred)); }

    /// <summary>True if it can be swallowed. It may then leap with the ground.</summary>
    public bool IsLoose { get; set => Change(ref field, value, static (mesh, isLoose) => mesh._board!.SetLoose(mesh._drawn, isLoose)); }

    /// <summary>The thing is moving, so it casts no lasting shadow, only the one right below it.</summary>
    public bool IsAwake { get; set => Change(ref field, value, static (mesh, awake) => mesh._board!.SetAwake(mesh._drawn, awake)); }

    /// <summary>The hole is too small for it, so it only trembles over the rim instead of leaning in.</summary>
    public bool StandsFirm { get; set => Change(ref field, value, static (mesh, firm) => mesh._board!.SetFirm(mesh._drawn, firm)); }

    /// <summary>The box around it in the world; empty without a shape.</summary>
    public Bounds Bounds => Shape is { } shape ? GameHost.Current.Part<BoardRenderer>().BoundsOf(shape).Moved(Transform.WorldMatrix) : default;

    protected override void OnEnable() => Show();
    protected override void OnDisable() => Hide();

    private void Show()
    {
        if (Shape is not { } shape)
            return;
        _board = GameHost.Current.Part<BoardRenderer>();
        _drawn = _board.Add(shape, Transform.WorldMatrix, Tint);
        _board.Follow(_drawn, Transform);
        _board.SetFlow(_drawn, Flow);
        _board.SetShadowOnly(_drawn, ShadowOnly);
        _board.SetAwake(_drawn, IsAwake);
        _board.SetPointedOut(_drawn, IsPointedOut);
        _board.SetBarred(_drawn, IsBarred);
        _board.SetLoose(_drawn, IsLoose);
        _board.SetFirm(_drawn, StandsFirm);
    }

    private void Hide()
    {
        if (_drawn >= 0)
            _board!.Remove(_drawn);
        _drawn = -1;
    }

    private void Change<T>(ref T field, T value, Action<BoardMesh, T> tell)
    {
        field = value;
        if (_drawn >= 0)
            tell(this, value);
    }
}
