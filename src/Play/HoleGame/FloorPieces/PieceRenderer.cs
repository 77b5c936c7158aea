using Nelvora.Engine;
using Nelvora.Engine.Boards;

namespace Nelvora.Game.HoleGame.Floor;

/// <summary>Draws a model whose surfaces are painted with the materials that it is given, each in its slot.</summary>
public sealed class PieceRenderer(string model, Func<IReadOnlyList<BoardMaterial>, MeshData> build, params BoardMaterial[] materials) : Component
{
    private readonly BoardMesh _mesh = new();
    private BoardMaterial[] _materials = materials;

    /// <summary>Returns a copy. To change a material, set the changed array.</summary>
    public BoardMaterial[] Materials
    {
        get => [.. _materials];
        set
        {
            _materials = value;
            if (IsActiveAndEnabled)
                Dress();
        }
    }

    /// <summary>Flat ground is cut open above the hole. Pieces that stand on the ground cast a shadow instead.</summary>
    public bool IsGround { get; init; } = true;

    /// <summary>True if it never tips over.</summary>
    public bool IsUpright { get; init; }

    /// <summary>True if no other level has such a piece. The board then forgets the mesh together with the piece.</summary>
    public bool IsOfOneLevel { get; init; }

    public Idle Idle { get; init; }
    public BoardMesh Mesh => _mesh;
    public Bounds Bounds => _mesh.Bounds;

    /// <summary>Changes the model, for a piece whose look depends on how it lies.</summary>
    public void SetModel(string name, Func<IReadOnlyList<BoardMaterial>, MeshData> make)
    {
        model = name;
        build = make;
        if (IsActiveAndEnabled)
            Dress();
    }

    protected override void OnWake() => SceneObject.Add(_mesh);

    protected override void OnEnable()
    {
        Dress();
        _mesh.Enabled = true;
    }

    protected override void OnDisable() => _mesh.Enabled = false;

    /// <summary>Gives the mesh its shape. Pieces that look the same share one.</summary>
    private void Dress()
    {
        var board = GameHost.Current.Part<BoardRenderer>();
        var shape = $"{model} {string.Join(' ', _materials.Select(material => material.Name))}";
        if (!board.HasShape(shape))
            board.AddShape(shape, build(_materials), IsGround, idle: Idle, isKept: !IsOfOneLevel, isUpright: IsUpright);
        _mesh.Shape = shape;
    }
}
