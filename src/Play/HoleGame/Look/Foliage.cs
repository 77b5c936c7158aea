using System.Numerics;
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using static Nelvora.Game.HoleGame.Look.ItemShapes;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>Leaves of a few triangles each: a bush of them costs less than a smooth one.</summary>
internal static class Foliage
{
    /// <summary>Shade between the leaves, then their two halves from the lowest leaves to the topmost.</summary>
    public readonly record struct Greens(string Shade, string Low, string Middle, string Top);

    public static readonly Greens Fresh = new("2A7F36", "3C9F3D", "57BC42", "84D957"), Deep = new("23703A", "2F8F45", "41A94C", "69C95D"), Sunny = new("3A8A2E", "53AB35", "74C73F", "A6E35A");

    /// <summary>A round bush: the leaves hang over each other from its crown.</summary>
    public static void Bush(MeshBuilder m, Vector3 middle, float radius, Greens greens, int leaves = 44)
    {
        m.At(middle).Ball(radius * 0.86f, new Paint(Color.Hex(greens.Shade), 0), 10);
        m.At(middle);
        foreach (var way in Spread(leaves))
        {
            if (way.Y < -0.3f)
                continue;
            var (left, right) = way.Y > 0.72f ? (greens.Top, greens.Middle) : way.Y > 0.2f ? (greens.Middle, greens.Low) : (greens.Low, greens.Shade);
            Leaf(m, way * radius, radius, Color.Hex(left), Color.Hex(right));
        }
    }

    /// <summary>Five petals around a yellow heart, on a bush's leaves.</summary>
    public static void Blossom(MeshBuilder m, Vector3 middle, Vector3 way, float size, string petals)
    {
        var (side, up) = Across(way);
        var paint = new Paint(Color.Hex(petals), 0.05f).Pack();
        Vector3 At(float turn, float far, float high) => way * (high * size) + (side * MathF.Cos(turn) + up * MathF.Sin(turn)) * (far * size);
        m.At(middle);
        for (var i = 0; i < 5; i++)
        {
            var turn = i * MathF.Tau / 5;
            Vector3 heart = At(turn, 0, 0.12f), a = At(turn - 0.5f, 0.72f, 0.2f), b = At(turn - 0.24f, 1, 0.14f), c = At(turn + 0.24f, 1, 0.14f), d = At(turn + 0.5f, 0.72f, 0.2f);
            Facing(m, way, heart, a, b, paint);
            Facing(m, way, heart, b, c, paint);
            Facing(m, way, heart, c, d, paint);
        }
        m.At(middle + way * (0.16f * size)).Ball(0.3f * size, "FFC928", 7);
    }

    /// <summary>One leaf that lies on the ground, folded along its middle.</summary>
    public static void Ivy(MeshBuilder m, Vector3 stalk, Vector3 tip, Greens greens)
    {
        var side = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, tip - stalk)) * 0.27f;
        var (middle, fold) = (Vector3.Lerp(stalk, tip, 0.4f), new Vector3(0, 0.1f, 0));
        m.At(0, 0, 0);
        Facing(m, Vector3.UnitY, stalk + fold, middle - side, tip + fold, new Paint(Color.Hex(greens.Middle), 0).Pack());
        Facing(m, Vector3.UnitY, stalk + fold, tip + fold, middle + side, new Paint(Color.Hex(greens.Low), 0).Pack());
    }

    private static void Leaf(MeshBuilder m, Vector3 place, float radius, Color left, Color right)
    {
        var way = Vector3.Normalize(place);
        var (side, up) = Across(way);
        Vector3 stalk = place * 0.93f + up * (0.3f * radius), tip = place * 1.02f - up * (0.34f * radius), middle = place * 0.92f;
        Facing(m, way, stalk, middle - side * (0.25f * radius), tip, new Paint(left, 0).Pack());
        Facing(m, way, stalk, tip, middle + side * (0.25f * radius), new Paint(right, 0).Pack());
    }

    private static (Vector3 Side, Vector3 Up) Across(Vector3 way)
    {
        var side = Vector3.Normalize(Vector3.Cross(MathF.Abs(way.Y) > 0.98f ? Vector3.UnitZ : Vector3.UnitY, way));
        return (side, Vector3.Cross(way, side));
    }

    private static void Facing(MeshBuilder m, Vector3 way, Vector3 a, Vector3 b, Vector3 c, uint color)
    {
        if (Vector3.Dot(Vector3.Cross(b - a, c - a), way) < 0)
            (b, c) = (c, b);
        m.Triangle(a, b, c, color);
    }
}
