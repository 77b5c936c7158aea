using System.Numerics;

namespace Nelvora.Engine.Boards;

/// <summary>Shaders, common meshes and the shadow map.</summary>
internal sealed class BoardGpu : IDisposable
{
    private readonly Dictionary<GroundPattern, BoardShader> _floors = [];
    private (Brink Look, GpuMesh Mesh)? _brink;

    public BoardShader Items { get; } = new(BoardShader.Items, isLitInCorners: true);
    public BoardShader Falling { get; } = new(BoardShader.Falling, isLitInCorners: true);
    public BoardShader Sketch { get; } = new(BoardShader.Sketch);
    public BoardShader Drawn { get; } = new(BoardShader.Drawn);
    public BoardShader Outlines { get; } = new(BoardShader.Outlines, isSwollen: true);
    public BoardShader Opening { get; } = new(BoardShader.Opening);
    public BoardShader Hole { get; } = new(BoardShader.Hole);
    public BoardShader Rim { get; } = new(BoardShader.Rim);
    public BoardShader Water { get; } = new(BoardShader.Water);
    public BoardShader Shades { get; } = new(BoardShader.Shades, isLitInCorners: true);
    public BoardShader Prints { get; } = new(BoardShader.Prints);
    public BoardShader Blobs { get; } = new(BoardShader.Blobs);
    public BoardShader Puffs { get; } = new(BoardShader.Puffs);
    public BoardShader Trails { get; } = new(BoardShader.Trails);
    public BoardShader Depth { get; } = new(BoardShader.Depth);
    public ShadowMap Shadows { get; } = new();

    /// <summary>From -1 to 1 on the ground.</summary>
    public GpuMesh Plane { get; } = new(new MeshBuilder().Flat([new(-1, -1), new(1, -1), new(1, 1), new(-1, 1)], Color.White).Build());

    /// <summary>The inside of the hole, for a radius of 1.</summary>
    public GpuMesh Tube { get; } = new(TubeMesh());

    /// <summary>Wider than the rim and the light before it, also when it has grown.</summary>
    public GpuMesh Ring { get; } = new(RingMesh(0.93f));

    /// <summary>The same with the hole's inside.</summary>
    public GpuMesh Disc { get; } = new(RingMesh(0));

    /// <summary>Made when a level first needs it: each takes a moment.</summary>
    public BoardShader FloorOf(GroundPattern pattern) =>
        _floors.TryGetValue(pattern, out var known) ? known : _floors[pattern] = new BoardShader(BoardShader.Floor(pattern));

    /// <summary>The mesh for a radius of 1. Its heights are those of the shore.</summary>
    public GpuMesh MeshOf(Brink brink)
    {
        if (_brink?.Look != brink)
        {
            _brink?.Mesh.Dispose();
            _brink = (brink, new GpuMesh(BrinkMesh(brink)));
        }
        return _brink.Value.Mesh;
    }

    public void Dispose()
    {
        foreach (var shader in (BoardShader[])[
            .. _floors.Values, Items, Falling, Sketch, Drawn, Outlines, Opening,
            Hole, Rim, Water, Shades, Prints, Blobs, Puffs, Trails, Depth])
            shader.Dispose();
        Plane.Dispose();
        Tube.Dispose();
        _brink?.Mesh.Dispose();
        Ring.Dispose();
        Disc.Dispose();
        Shadows.Dispose();
    }

    private static MeshData TubeMesh()
    {
        var builder = new MeshBuilder();
        // Goes from top to bottom, so that its faces look inwards.
        builder.Lathe([new(1, 0.01f), new(1, -0.8f), new(1, -2.5f), new(0, -2.5f)], Color.White, 48);
        return builder.Build();
    }

    private static MeshData BrinkMesh(Brink brink)
    {
        Paint[] colors = [brink.Foam, brink.Earth, brink.Soil, brink.Side, brink.Top];
        return new MeshBuilder().Lathe(
            [new(1.22f, -1.2f), new(1.14f, -1.19f), new(1.14f, -0.75f), new(1.14f, -0.28f), new(1.14f, -0.01f), new(1, -0.01f)],
            (_, step) => colors[step],
            48)
                .Build();
    }

    private static MeshData RingMesh(float inner) =>
        new MeshBuilder().Lathe([new Vector2(1.9f, 0), new Vector2(inner, 0)], Color.White, 64).Build();
}
