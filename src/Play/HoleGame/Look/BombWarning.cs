/*
 * Warns of a bomb with a pulsing light on the ground and sparks at its fuse. OnWake fetches the
 * board, registers the shared light shape and adds the light as a child object, so it has to run
 * before EachFrame uses _board. Each frame then turns the gap to the hole into a nearness from 0
 * to 1, which drives both the beat and the size.
 */
using System.Numerics;
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>Nobody swallows a bomb unawares: its fuse burns, and a red light beats below it, the larger and faster the nearer the hole is.</summary>
public sealed class BombWarning : Component, IEachFrame
{
    private const string Shape = "bomb light";
    private const float Height = 0.065f, Radius = 1.75f, Swelling = 0.1f, Growth = 0.45f;
    private const float NoticesHoleAt = 5, CalmBeat = 4, WildBeat = 15, SecondsBetweenSparks = 0.08f;

    /// <summary>In the bomb's drawing.</summary>
    internal static readonly Vector3 FuseEnd = new(0.44f, 1.13f, 0);

    private static readonly Color Dark = Color.Hex("D3122B"), Bright = Color.Hex("FF5A45");

    private readonly BoardMesh _light = new() { IsAwake = true };
    private readonly Vector3 _fuseEnd = FuseEnd * ItemShapes.Find("bomb").Scale;
    private BoardRenderer _board = null!;
    private float _beat, _nextSpark;

    public void EachFrame()
    {
        var (seconds, place) = (GameHost.Current.Clock.Delta, Transform.Position);
        // What falls into the hole has no ground below it.
        _light.Enabled = place.Y > -0.3f;
        // The gap between the two rims, below zero once they overlap. With a distance of 5.25 and
        // a hole radius of 1 it is 2.5, which gives a nearness of 0.5.
        var away = new Vector2(place.X - _board.HoleCenter.X, place.Z - _board.HoleCenter.Z).Length() - _board.HoleRadius - Radius;
        var nearness = _board.ShowsHole ? 1 - Math.Clamp(away / NoticesHoleAt, 0, 1) : 0;
        // Adds up the phase frame by frame, so that a change of speed does not make the light
        // jump.
        _beat += seconds * float.Lerp(CalmBeat, WildBeat, nearness);
        var beat = 0.5f + 0.5f * MathF.Sin(_beat);
        _light.Tint = Color.Lerp(Dark, Bright, beat);
        var size = Radius * (1 + Swelling * beat + Growth * nearness);
        _light.Transform.SetWorldMatrix(Matrix4x4.CreateScale(size, 1, size) * Matrix4x4.CreateTranslation(place with { Y = Height }));
        _nextSpark -= seconds;
        if (_nextSpark > 0)
            return;
        // Starts again from the full interval, so a long frame gives one burst and no backlog.
        _nextSpark = SecondsBetweenSparks;
        _board.Effects.Burst(Transform.ToWorld(_fuseEnd), Bursts.Fuse);
    }

    protected override void OnWake()
    {
        _board = GameHost.Current.Part<BoardRenderer>();
        // The shape is registered by name, so later bombs reuse the first one's mesh.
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
        builder.At(0, 0.005f, 0).Flat(MeshBuilder.Circle(0.88f, 32), white);
        builder.At(0, 0.01f, 0).Flat(MeshBuilder.Circle(0.8f, 32), light);
        return builder.Build();
    }
}
