using System.Numerics;
using System.Runtime.InteropServices;

namespace Nelvora.Engine.Boards;

/// <summary>How a surface looks: its colour, how much it shines, and whether the item's own tint colours it.</summary>
public readonly record struct Paint(Color Color, float Gloss = 0.3f, bool IsTinted = false)
{
    /// <summary>Takes its colour from the item.</summary>
    public static readonly Paint Tint = new(Color.White, 0.3f, IsTinted: true);

    /// <summary>Paint for the ground, which doesn't shine. So the pattern is stored in place of the gloss.</summary>
    public static Paint Ground(Color color, GroundPattern pattern) => new(color, (int)pattern / 119.85f);

    /// <summary>Paint for the ground that has no colour of its own, but darkens or lightens the one below.</summary>
    public static Color Shade(float dark, float light = 0) => new(dark, light, 0);

    public static implicit operator Paint(string hex) => new(Color.Hex(hex));
    public static implicit operator Paint(Color color) => new(color);

    /// <summary>Gloss and tint share the fourth byte.</summary>
    public uint Pack() =>
        Byte(Color.R) | Byte(Color.G) << 8 | Byte(Color.B) << 16 | Byte(Math.Clamp(Gloss, 0, 1) * 0.47f + (IsTinted ? 0.51f : 0)) << 24;

    private static uint Byte(float value) => (uint)(Math.Clamp(value, 0, 1) * 255 + 0.5f);
}

/// <summary>What the ground's surfaces show from above.</summary>
public enum GroundPattern
{
    Grass, Sand, Stone, Mud, Ice, Belt, Caution, Snow, BeltBend, Tufts, Dabs, Stars, Plain = 12, Ripples,
    Tracks, Knit, Tiles, Damask, Sky, Bars, Ribbons, Surf, Enamel, Asphalt, Soup, Ornament, Shade
}

[StructLayout(LayoutKind.Sequential)]
public readonly record struct MeshVertex(Vector3 Position, Vector3 Normal, uint Color)
{
    /// <summary>The pattern that <see cref="Paint.Ground"/> has packed into the colour; any other colour is plain.</summary>
    public GroundPattern Pattern => Color >> 24 is var packed and <= (uint)GroundPattern.Shade ? (GroundPattern)packed : GroundPattern.Plain;
}

/// <summary>Triangles with a colour in each corner. It needs no window.</summary>
public sealed record MeshData(MeshVertex[] Vertices, ushort[] Indices)
{
    public Bounds Bounds { get; } = BoundsOf(Vertices);

    /// <summary>How much of the surface takes its colour from the item, 0 to 1.</summary>
    public float TintedShare()
    {
        var (tinted, whole) = (0f, 0f);
        for (var i = 0; i < Indices.Length; i += 3)
        {
            var (a, b, c) = (Vertices[Indices[i]], Vertices[Indices[i + 1]], Vertices[Indices[i + 2]]);
            var area = Vector3.Cross(b.Position - a.Position, c.Position - a.Position).Length();
            tinted = a.Color >> 24 > 127 ? tinted + area : tinted;
            whole = whole + area;
        }
        return whole > 0 ? tinted / whole : 0;
    }

    /// <summary>Returns only the shape.</summary>
    public MeshData WithoutPaint() => new([.. Vertices.Select(static vertex => new MeshVertex(vertex.Position, default, 0))], Indices);

    /// <summary>Returns the shape without paint and hard edges. It stays in one piece when it is pushed outwards.</summary>
    public MeshData Swelling()
    {
        var ways = new Dictionary<(int, int, int), Vector3>();
        foreach (var vertex in Vertices)
            CollectionsMarshal.GetValueRefOrAddDefault(ways, MeshBuilder.Key(vertex.Position), out _) += vertex.Normal;
        // The normals of a leaf's two sides cancel each other, so the way from the middle is added.
        return new([.. Vertices.Select(vertex => new MeshVertex(
            vertex.Position,
            Vector3.Normalize(ways[MeshBuilder.Key(vertex.Position)] + (vertex.Position - Bounds.Center) * 0.3f + Vector3.UnitY * 0.001f),
            0))],
                Indices);
    }

    /// <summary>Splits a piece of ground into parts with one pattern each. The topmost part comes first, since it hides much of the others.</summary>
    public IEnumerable<(GroundPattern Pattern, MeshData Part)> ByPattern() =>
        Indices.Chunk(3)
            .OrderByDescending(corners => corners.Max(corner => Vertices[corner].Position.Y))
            .GroupBy(corners => Vertices[corners[0]].Pattern)
            .Select(part => (part.Key, new MeshData(Vertices, [.. part.SelectMany(static corners => corners)])));

    public MeshData Scaled(float scale) =>
        new([.. Vertices.Select(vertex => vertex with { Position = vertex.Position * scale })], Indices);

    /// <summary>Returns the shape turned around its vertical axis.</summary>
    public MeshData Turned(float degrees)
    {
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, degrees * MathF.PI / 180);
        return new(
            [.. Vertices.Select(
                vertex => vertex with { Position = Vector3.Transform(vertex.Position, turn), Normal = Vector3.Transform(vertex.Normal, turn) })],
            Indices);
    }

    private static Bounds BoundsOf(MeshVertex[] vertices)
    {
        if (vertices.Length == 0)
            return default;
        var bounds = new Bounds(vertices[0].Position, Vector3.Zero);
        foreach (var vertex in vertices)
            bounds = bounds.Include(vertex.Position);
        return bounds;
    }
}
