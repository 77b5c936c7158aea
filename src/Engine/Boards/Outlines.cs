/*
 * Makes flat outlines as arrays of points, and cuts outlines into triangles. An outline closes by
 * itself, from its last point to its first. Triangulate takes one corner after another from
 * NarrowestEar, which measures the candidates and has IsEar test them. The triangles are indexes
 * into the outline, so they also fit another array with the same order of points, such as the one
 * from Shrink. Both Shrink and Triangulate count on a counter-clockwise outline.
 */
using System.Numerics;

namespace Nelvora.Engine.Boards;

public sealed partial class MeshBuilder
{
    /// <summary>A piece of a circle, by degrees, from its start to its end.</summary>
    public static Vector2[] Arc(float x, float y, float radius, float from, float to, int steps) =>
        [.. Enumerable.Range(0, steps + 1).Select(i =>
        {
            // Both ends are included, so 5 steps give 6 points. At least one step is needed, as
            // the angle is divided by their number.
            var (sin, cos) = MathF.SinCos((from + (to - from) * i / steps) * MathF.PI / 180);
            // The poles of a ball must be exactly on its axis.
            return new Vector2(MathF.Abs(cos) < 1e-6f ? x : x + radius * cos, y + radius * sin);
        })];

    public static Vector2[] Star(int points, float outer, float inner, float turn = 90) =>
        [.. Enumerable.Range(0, points * 2).Select(i =>
        {
            // Tips and notches take turns, 180 / points degrees apart: 36 for five points. At the
            // default turn the first tip points along +y.
            var (sin, cos) = MathF.SinCos((turn + 180f * i / points) * MathF.PI / 180);
            return new Vector2(cos, sin) * (i % 2 == 0 ? outer : inner);
        })];

    /// <summary>
    /// Stops one step before 360 degrees, so that the first point isn't repeated: 24 steps give 24
    /// points from 0 to 345.
    /// </summary>
    public static Vector2[] Circle(float radius, int steps = 24) => Arc(0, 0, radius, 0, 360 - 360f / steps, steps - 1);

    /// <summary>Pointed at both ends, along x.</summary>
    public static Vector2[] Leaf(float length, float width) =>
        [.. Enumerable.Range(0, 6).Select(i => new Vector2(-length / 2 + length * i / 6, -MathF.Sin(i / 6f * MathF.PI) * width / 2)),
         .. Enumerable.Range(0, 6).Select(i => new Vector2(length / 2 - length * i / 6, MathF.Sin(i / 6f * MathF.PI) * width / 2))];

    /// <summary>
    /// The straight sides arise between the end of one arc and the start of the next. The radius
    /// may be half the shorter side at most, or the arcs' centres would change places.
    /// </summary>
    public static Vector2[] RoundedRectangle(float width, float height, float radius, int steps = 5) =>
    [
        .. Arc(width / 2 - radius, height / 2 - radius, radius, 0, 90, steps),
        .. Arc(-width / 2 + radius, height / 2 - radius, radius, 90, 180, steps),
        .. Arc(-width / 2 + radius, -height / 2 + radius, radius, 180, 270, steps),
        .. Arc(width / 2 - radius, -height / 2 + radius, radius, 270, 360, steps),
    ];

    private static Vector2[] Shrink(Vector2[] outline, float by)
    {
        if (by <= 0)
            return outline;
        var inner = new Vector2[outline.Length];
        for (var i = 0; i < outline.Length; i++)
        {
            var before = Side(outline[(i + outline.Length - 1) % outline.Length], outline[i]);
            var after = Side(outline[i], outline[(i + 1) % outline.Length]);
            var inward = before + after;
            var length = inward.LengthSquared();
            // Moves both sides inwards by the full distance: at a square's corner the directions
            // (0, 1) and (1, 0) add up to (1, 1) with length 2, so the point moves by (by, by). At
            // a very sharp tip the sum is nearly zero and the point would shoot far off, so it
            // stays.
            inner[i] = length < 0.05f ? outline[i] : outline[i] + inward * (2 * by / length);
        }
        return inner;
    }

    /// <summary>Returns the direction to the left of a side, which is inwards for a counter-clockwise outline.</summary>
    private static Vector2 Side(Vector2 from, Vector2 to)
    {
        var way = Vector2.Normalize(to - from);
        return new Vector2(-way.Y, way.X);
    }

    /// <summary>Cuts off ear after ear, the narrowest first: a long thin triangle takes far more time to paint than its few pixels.</summary>
    internal static List<(int, int, int)> Triangulate(Vector2[] outline)
    {
        // Drops a point that equals the one before it, where the first is compared with the last.
        // What is left are indexes into the outline.
        var left = Enumerable.Range(0, outline.Length).Where(i => outline[i] != outline[i > 0 ? i - 1 : ^1]).ToList();
        var triangles = new List<(int, int, int)>();
        // Ends early if no ear is found; the remaining corners then get no triangle.
        while (left.Count > 3 && NarrowestEar(outline, left) is { } ear)
        {
            triangles.Add(Corner(left, ear));
            left.RemoveAt(ear);
        }
        if (left.Count == 3)
            triangles.Add((left[0], left[1], left[2]));
        return triangles;
    }

    private static int? NarrowestEar(Vector2[] outline, List<int> left)
    {
        var (found, least) = ((int?)null, float.MaxValue);
        for (var i = 0; i < left.Count; i++)
        {
            var (a, b, c) = Corner(left, i);
            var width = Vector2.DistanceSquared(outline[a], outline[c]);
            // The cheap comparison goes first and spares most corners the walk over all points in
            // IsEar. Among equal widths the first one wins.
            if (width >= least || !IsEar(outline, left, outline[a], outline[b], outline[c]))
                continue;
            found = i;
            least = width;
        }
        return found;
    }

    /// <summary>
    /// Wraps around at both ends: for [0, 2, 3, 5], position 0 gives (5, 0, 2).
    /// </summary>
    private static (int, int, int) Corner(List<int> left, int at) => (left[at > 0 ? at - 1 : ^1], left[at], left[at + 1 < left.Count ? at + 1 : 0]);

    /// <summary>Returns true if the corner points outwards, and no other point is inside its triangle.</summary>
    private static bool IsEar(Vector2[] outline, List<int> left, Vector2 a, Vector2 b, Vector2 c)
    {
        if (Cross(a, b, c) <= 0)
            return false;
        foreach (var other in left)
        {
            // Compares places instead of indexes, so a point that lies exactly on one of the three
            // corners doesn't block the ear.
            if (outline[other] is var point && point != a && point != b && point != c && Holds(a, b, c, point))
                return false;
        }
        return true;
    }

    /// <summary>
    /// Twice the triangle's area, positive if it runs counter-clockwise: (0, 0), (1, 0), (0, 1)
    /// gives 1.
    /// </summary>
    private static float Cross(Vector2 a, Vector2 b, Vector2 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
    /// <summary>
    /// Points on the border count as inside. It needs a counter-clockwise triangle, which IsEar has
    /// checked before.
    /// </summary>
    private static bool Holds(Vector2 a, Vector2 b, Vector2 c, Vector2 p) => Cross(a, b, p) >= 0 && Cross(b, c, p) >= 0 && Cross(c, a, p) >= 0;
}
