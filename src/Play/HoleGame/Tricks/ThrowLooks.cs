using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Views;
using Nelvora.Game.HoleGame.Look;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;

namespace Modules.HoleGame.Runtime.View;

/// <summary>
/// A target on the ground that pulses until the item lands. If it will hurt the hole, the target is in front of it, and the hole gets a red ring.
/// </summary>
public sealed class ProducerTargetIndicatorView : Component, IAfterFrame
{
    private const string Shape = "throw target", ShapeOver = "throw target over the hole", ShapeAround = "throw target around the hole";
    private const float Radius = 1.25f, Height = WarningLight.Height, HeightOver = Height + 0.08f, RingWidth = 0.8f;

    private static readonly Color Red = Color.Hex("F0443C"), Bright = Color.Hex("FF7A5C");

    public readonly ScenarioBase _hideScenario;

    private readonly BoardMesh _mesh = new() { IsAwake = true },
        _around = new() { IsAwake = true, Enabled = false },
        _over = new() { Enabled = false };
    private float _time;
    private bool _isHiding;

    [Template("ProducerTargetIndicator")]
    public ProducerTargetIndicatorView()
    {
        var target = new SceneObject("target").With(this);
        target.Add(new SceneObject("on the ground").With(_mesh));
        target.Add(new SceneObject("over the hole").With(_over));
        target.Add(new SceneObject("around the hole").With(_around));
        _hideScenario = [Call(HideAsync)];
    }

    /// <summary>The distance from the hole within which a bomb does damage, or 0 if the item does none.</summary>
    public float Blast { get; set; }

    /// <summary>Places the target after the hole has moved.</summary>
    public void AfterFrame()
    {
        if (_isHiding)
            return;
        _time += GameHost.Current.Clock.Delta;
        var (beat, board) = (MathF.Sin(_time * 9), GameHost.Current.Part<BoardRenderer>());
        _mesh.Transform.LocalScale = new Vector3(1 + 0.12f * beat);
        var (hole, radius) = (board.HoleCenter with { Y = 0 }, board.HoleRadius);
        var away = Vector3.Distance(hole, Transform.Position with { Y = 0 }) - radius;
        _over.Enabled = away < Radius;
        _around.Enabled = Blast > 0 && away < Blast;
        _over.Tint = _around.Tint = Color.Lerp(Red, Bright, 0.5f + 0.5f * beat);
        var size = radius * (1 + board.RimGrowth) + RingWidth + 0.15f * beat;
        _around.Transform.SetWorldMatrix(Matrix4x4.CreateScale(size, 1, size) * Matrix4x4.CreateTranslation(hole with { Y = Height }));
    }

    protected override void OnEnable()
    {
        var board = GameHost.Current.Part<BoardRenderer>();
        if (!board.HasShape(Shape))
        {
            board.AddShape(Shape, Build(Height, GroundPaint.Plain("FFFFFF"), GroundPaint.Plain("F0443C")), isGround: true);
            board.AddShape(ShapeOver, Build(HeightOver, new Paint(Color.White), new Paint(Color.White, IsTinted: true)), hasShade: false);
            board.AddShape(ShapeAround, BuildRing(), isGround: true);
        }
        _mesh.Shape = Shape;
        _over.Shape = ShapeOver;
        _around.Shape = ShapeAround;
        _time = 0;
        _isHiding = false;
    }

    private async Task HideAsync()
    {
        _isHiding = true;
        _over.Enabled = false;
        _around.Enabled = false;
        await _mesh.Transform.ScaleTo(0.01f, 0.15f).For(SceneObject);
    }

    private static MeshData Build(float height, Paint pale, Paint red)
    {
        var builder = new MeshBuilder();
        var rings = (ReadOnlySpan<(float Radius, Paint Paint)>)[(Radius, pale), (1.1f, red), (0.75f, pale), (0.4f, red)];
        for (var i = 0; i < rings.Length; i++)
            builder.At(0, height + i * 0.004f, 0).Flat(MeshBuilder.Circle(rings[i].Radius, 24), rings[i].Paint);
        return builder.Build();
    }

    /// <summary>Creates the ring as a whole disc, since the hole is open above the ground.</summary>
    private static MeshData BuildRing()
    {
        var builder = new MeshBuilder();
        builder.Flat(MeshBuilder.Circle(1, 48), GroundPaint.Plain("FFFFFF"));
        builder.At(0, 0.004f, 0).Flat(MeshBuilder.Circle(0.95f, 48), Paint.Ground(Color.White, GroundPattern.Plain) with { IsTinted = true });
        return builder.Build();
    }
}

/// <summary>Draws a fading band behind the object that carries it.</summary>
public sealed class ThrowTrail : Component, IEachFrame
{
    private BoardTrail? _trail;

    [Template("ProducerTrail")]
    public ThrowTrail() => new SceneObject("trail").With(this);

    public void EachFrame() => _trail?.MoveTo(Transform.Position);

    /// <summary>Begins only where the item is, not where the trail waited.</summary>
    protected override void OnEnable() => _trail = GameHost.Current.Part<BoardRenderer>().Effects.AddTrail(Color.Hex("FFB347"), 0.45f);

    protected override void OnDisable()
    {
        _trail?.End();
        _trail = null;
    }
}
