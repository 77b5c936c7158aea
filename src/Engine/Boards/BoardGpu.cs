using System.Numerics;

namespace Nelvora.Engine.Boards;

/// <summary>Shaders, common meshes and the shadow map.</summary>
internal sealed class BoardGpu : IDisposable
{
    private readonly Dictionary<GroundPattern, BoardShader> _floors = [];

    public BoardShader Items { get; } = new(BoardShader.Items, isLitInCorners: true);
    public BoardShader Opening { get; } = new(BoardShader.Opening);
    public BoardShader Hole { get; } = new(BoardShader.Hole);
    public BoardShader Rim { get; } = new(BoardShader.Rim);
    public BoardShader Water { get; } = new(BoardShader.Water);
    public BoardShader Blobs { get; } = new(BoardShader.Blobs);
    public BoardShader Puffs { get; } = new(BoardShader.Puffs);
    public BoardShader Trails { get; } = new(BoardShader.Trails);
    public BoardShader Depth { get; } = new(BoardShader.Depth);
    public ShadowMap Shadows { get; } = new();

    /// <summary>From -1 to 1 on the ground.</summary>
    public GpuMesh Plane { get; } = new(new MeshBuilder().Flat([new(-1, -1), new(1, -1), new(1, 1), new(-1, 1)], Color.White).Build());

    /// <summary>The inside of the hole, for a radius of 1.</summary>
    public GpuMesh Tube { get; } = new(TubeMesh());

    /// <summary>The hole's wall from without, down to the foam around it: it stands in the water where it reaches over the shore.</summary>
    public GpuMesh Wall { get; } = new(WallMesh());

    /// <summary>Wider than the rim, whose edges are soft, also when it has grown.</summary>
    public GpuMesh Ring { get; } = new(RingMesh(0.94f, 1.32f));

    /// <summary>Made when a level first needs it: each takes a moment.</summary>
    public BoardShader FloorOf(GroundPattern pattern) =>
        _floors.TryGetValue(pattern, out var known) ? known : _floors[pattern] = new BoardShader(BoardShader.Floor(pattern));

    public void Dispose()
    {
        foreach (var shader in (BoardShader[])[.. _floors.Values, Items, Opening, Hole, Rim, Water, Blobs, Puffs, Trails, Depth])
            shader.Dispose();
        Plane.Dispose();
        Tube.Dispose();
        Wall.Dispose();
        Ring.Dispose();
        Shadows.Dispose();
    }

    private static MeshData TubeMesh()
    {
        var builder = new MeshBuilder();
        // From above to below, so that its faces look inwards.
        builder.Lathe([new(1, 0.01f), new(1, -0.8f), new(1, -2.5f), new(0, -2.5f)], Color.White, 48);
        return builder.Build();
    }

    private static MeshData WallMesh()
    {
        Paint[] colors = [.. ((string[])["F2FFFB", "5B3FA8", "7854CC", "A58BEA"]).Select(static hex => Paint.Ground(Color.Hex(hex), GroundPattern.Plain))];
        return new MeshBuilder().Lathe([new(1.22f, -1.2f), new(1.1f, -1.19f), new(1.1f, -0.8f), new(1.1f, -0.2f), new(1.1f, 0.05f)], (_, step) => colors[step], 48).Build();
    }

    private static MeshData RingMesh(float inner, float outer) =>
        new MeshBuilder().Lathe([new Vector2(outer, 0), new Vector2(inner, 0)], Color.White, 64).Build();
}
