using Nelvora.Engine;
using Nelvora.Engine.Boards;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>A warning light below harmful things. It gets larger and faster as the hole comes nearer.</summary>
public sealed class WarningLight(Color dark, Color bright, float radius) : Component, IEachFrame
{
    /// <summary>Over all that may be laid on the floor.</summary>
    public const float Height = 0.24f;

    private const string Shape = "warning light";
    private const float Swelling = 0.1f, Growth = 0.45f;
    private const float NoticesHoleAt = 5, CalmBeat = 4, WildBeat = 15;

    private readonly BoardMesh _light = new() { IsAwake = true };
    private BoardRenderer _board = null!;
    private float _beat;

    public void EachFrame()
    {
        var (seconds, place) = (GameHost.Current.Clock.Delta, Transform.Position);
        // There is no ground to shine on below something that falls into the hole.
        _light.Enabled = place.Y > -0.3f;
        var away = new Vector2(place.X - _board.HoleCenter.X, place.Z - _board.HoleCenter.Z).Length() - _board.HoleRadius - radius;
        var nearness = _board.ShowsHole ? 1 - Math.Clamp(away / NoticesHoleAt, 0, 1) : 0;
        _beat = (_beat + seconds * float.Lerp(CalmBeat, WildBeat, nearness)) % MathF.Tau;
        var beat = 0.5f + 0.5f * MathF.Sin(_beat);
        _light.Tint = Color.Lerp(dark, bright, beat);
        var size = radius * (1 + Swelling * beat + Growth * nearness);
        _light.Transform.SetWorldMatrix(Matrix4x4.CreateScale(size, 1, size) * Matrix4x4.CreateTranslation(place with { Y = Height }));
    }

    /// <summary>The light of a bomb, which ends the level.</summary>
    public static WarningLight OfBomb() => new(Color.Hex("D3122B"), Color.Hex("FF5A45"), 1.75f);

    /// <summary>The light of something that plays a trick on the hole.</summary>
    public static WarningLight OfTrick() => new(Color.Hex("B01FB8"), Color.Hex("FF62E6"), 1.35f);

    protected override void OnWake()
    {
        _board = GameHost.Current.Part<BoardRenderer>();
        if (!_board.HasShape(Shape))
            _board.AddShape(Shape, Build(), isGround: true);
        _light.Shape = Shape;
        SceneObject.Add(new SceneObject("light").With(_light));
    }

    private static MeshData Build()
    {
        Paint light = Paint.Ground(Color.White, GroundPattern.Plain) with { IsTinted = true }, white = Paint.Ground(Color.White, GroundPattern.Plain);
        var builder = new MeshBuilder();
        builder.At(0, 0, 0).Flat(MeshBuilder.Circle(1, 32), light);
        builder.At(0, 0.004f, 0).Flat(MeshBuilder.Circle(0.88f, 32), white);
        builder.At(0, 0.008f, 0).Flat(MeshBuilder.Circle(0.8f, 32), light);
        return builder.Build();
    }
}
