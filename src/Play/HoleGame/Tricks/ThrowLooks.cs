using System.Numerics;
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.HoleGame.Look;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;

namespace Modules.HoleGame.Runtime.View;

/// <summary>A target on the ground, which beats until the item comes down.</summary>
public sealed class ProducerTargetIndicatorView : Component, IEachFrame
{
    private const string Shape = "throw target";

    public readonly ScenarioBase _hideScenario;

    private readonly BoardMesh _mesh = new();
    private float _time;
    private bool _isHiding;

    [Template("ProducerTargetIndicator")]
    public ProducerTargetIndicatorView()
    {
        var target = new SceneObject("target");
        target.Add(_mesh);
        target.With(this);
        _hideScenario = [Call(HideAsync)];
    }

    public void EachFrame()
    {
        if (_isHiding)
            return;
        _time += GameHost.Current.Clock.Delta;
        _mesh.Transform.LocalScale = new Vector3(1 + 0.12f * MathF.Sin(_time * 9));
    }

    protected override void OnEnable()
    {
        var board = GameHost.Current.Part<BoardRenderer>();
        if (!board.HasShape(Shape))
            board.AddShape(Shape, Build(), isGround: true);
        (_mesh.Shape, _time, _isHiding) = (Shape, 0, false);
    }

    private async Task HideAsync()
    {
        _isHiding = true;
        await _mesh.Transform.ScaleTo(0.01f, 0.15f).For(SceneObject);
    }

    private static MeshData Build()
    {
        var builder = new MeshBuilder();
        var rings = (ReadOnlySpan<(float Radius, string Colour)>)[(1.25f, "FFFFFF"), (1.1f, "F0443C"), (0.75f, "FFFFFF"), (0.4f, "F0443C")];
        for (var i = 0; i < rings.Length; i++)
            builder.At(0, 0.03f + i * 0.005f, 0).Flat(MeshBuilder.Circle(rings[i].Radius, 24), GroundPaint.Plain(rings[i].Colour));
        return builder.Build();
    }
}

/// <summary>Draws a fading band behind whatever carries it.</summary>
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
