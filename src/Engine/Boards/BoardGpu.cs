/*
 * Holds the shaders, fixed meshes and shadow map for drawing a board, and owns them until Dispose.
 * The initializers create most of them together with the object, while floor shaders and the
 * brink's mesh wait until FloorOf or MeshOf is first asked for them. The meshes are modelled
 * around a hole of radius 1, so whoever draws them has to scale them. FloorOf gets its shader text
 * from Painted, whose switch has no default arm: a new GroundPattern needs a line there, or asking
 * for its floor throws.
 */
using System.Numerics;

namespace Nelvora.Engine.Boards;

/// <summary>Shaders, common meshes and the shadow map.</summary>
internal sealed class BoardGpu : IDisposable
{
    /// <summary>
    /// Grows by one shader for each pattern asked for; entries stay until Dispose.
    /// </summary>
    private readonly Dictionary<GroundPattern, BoardShader> _floors = [];
    /// <summary>
    /// Only the latest look is kept, so alternating between two brinks would rebuild the mesh at
    /// each change.
    /// </summary>
    private (Brink Look, GpuMesh Mesh)? _brink;

    public BoardShader Items { get; } = new("items.frag", isLitInCorners: true);
    /// <summary>
    /// Shares its source with Items and differs by the word FALLING, so an edit to items.frag
    /// affects both.
    /// </summary>
    public BoardShader Falling { get; } = new("items.frag", "FALLING", isLitInCorners: true);
    public BoardShader Sketch { get; } = new("sketch.frag");
    public BoardShader Drawn { get; } = new("drawn.frag");
    public BoardShader Outlines { get; } = new("outlines.frag", isSwollen: true);
    public BoardShader Opening { get; } = new("opening.frag");
    public BoardShader Hole { get; } = new("hole.frag");
    public BoardShader Rim { get; } = new("rim.frag");
    public BoardShader Water { get; } = new("water.frag");
    public BoardShader Shades { get; } = new("shades.frag", isLitInCorners: true);
    public BoardShader Prints { get; } = new("prints.frag");
    public BoardShader Blobs { get; } = new("blobs.frag");
    public BoardShader Puffs { get; } = new("puffs.frag");
    public BoardShader Trails { get; } = new("trails.frag");
    public BoardShader Depth { get; } = new("depth.frag");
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
        _floors.TryGetValue(pattern, out var known) ? known : _floors[pattern] = new BoardShader("floor.frag", $"PAINTED(c) {Painted(pattern)}");

    /// <summary>The mesh for a radius of 1. Its heights are those of the shore.</summary>
    public GpuMesh MeshOf(Brink brink)
    {
        // Before the first call the left side is null, which differs from the brink asked for, so
        // the mesh is built then too.
        if (_brink?.Look != brink)
        {
            // A mesh returned earlier for another brink ends here, so callers should ask again
            // instead of keeping it.
            _brink?.Mesh.Dispose();
            _brink = (brink, new GpuMesh(BrinkMesh(brink)));
        }
        return _brink.Value.Mesh;
    }

    public void Dispose()
    {
        // Shaders are listed by hand: a new shader property must be added here too, or it is never
        // released. Floors contribute only those that were made.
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

    /// <summary>What the floor's shader makes of the colour c.</summary>
    private static string Painted(GroundPattern pattern) => pattern switch
    {
        GroundPattern.Grass => "grass(c)",
        GroundPattern.Sand => "sand(c)",
        GroundPattern.Stone => "stone(c)",
        GroundPattern.Mud => "mud(c)",
        GroundPattern.Ice => "ice(c)",
        GroundPattern.Belt => "belt(c)",
        GroundPattern.Caution => "caution(c)",
        GroundPattern.Snow => "snow(c)",
        GroundPattern.BeltBend => "bend(c)",
        GroundPattern.Tufts => "tufts(brushed(c))",
        GroundPattern.Dabs => "dabs(brushed(c))",
        GroundPattern.Stars => "stars(brushed(c))",
        GroundPattern.Ripples => "ripples(c)",
        GroundPattern.Soup => "soup(ripples(c))",
        GroundPattern.Tracks => "tracks(c)",
        GroundPattern.Knit => "knit(c)",
        GroundPattern.Tiles => "tiles(c)",
        GroundPattern.Damask => "damask(c)",
        GroundPattern.Sky => "sky(c)",
        GroundPattern.Bars => "bars(c)",
        GroundPattern.Ribbons => "ribbons(c)",
        GroundPattern.Surf => "surf(c)",
        GroundPattern.Enamel => "enamel(c)",
        GroundPattern.Asphalt => "asphalt(brushed(c))",
        GroundPattern.Ornament => "ornament(c)",
        GroundPattern.Plain or GroundPattern.Shade => "c",
    };

    /// <summary>
    /// Each point is a radius and a height. The last one, at radius 0, closes the bottom at 2.5
    /// radii below the ground.
    /// </summary>
    private static MeshData TubeMesh()
    {
        var builder = new MeshBuilder();
        // Goes from top to bottom, so that its faces look inwards.
        builder.Lathe([new(1, 0.01f), new(1, -0.8f), new(1, -2.5f), new(0, -2.5f)], Color.White, 48);
        return builder.Build();
    }

    /// <summary>
    /// The profile climbs from the foot to the top, the opposite way to the tube, so its faces look
    /// outwards.
    /// </summary>
    private static MeshData BrinkMesh(Brink brink)
    {
        // One colour for each stretch between two neighbouring points, from the bottom up: six
        // points make five stretches. Step 0 is the foam at the foot, step 3 the side from -0.28
        // to -0.01, step 4 the flat top from radius 1.14 in to 1. Another point needs another
        // colour.
        Paint[] colors = [brink.Foam, brink.Earth, brink.Soil, brink.Side, brink.Top];
        return new MeshBuilder().Lathe(
            [new(1.22f, -1.2f), new(1.14f, -1.19f), new(1.14f, -0.75f), new(1.14f, -0.28f), new(1.14f, -0.01f), new(1, -0.01f)],
            (_, step) => colors[step],
            48)
                .Build();
    }

    /// <summary>
    /// Runs from the outer edge inwards, like the tube's bottom, so the face looks up. An inner
    /// radius of 0.93 reaches slightly inside the hole's edge at 1; 0 leaves no gap.
    /// </summary>
    private static MeshData RingMesh(float inner) =>
        new MeshBuilder().Lathe([new Vector2(1.9f, 0), new Vector2(inner, 0)], Color.White, 64).Build();
}
