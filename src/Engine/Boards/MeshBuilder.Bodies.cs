/*
 * Adds whole bodies to the mesh as quads and triangles: turned outlines, balls, rings, swept
 * tubes, boxes and flat or thick shapes. Lathe, Ball and Cylinder end in Turned, which places
 * outline points through Around, and Lathe first smooths the outline with Eased when Detail is
 * above 1. The other bodies compute their own points. Most methods return the builder, so calls
 * can be chained, and corner order decides which way a face looks.
 */
using System.Numerics;

namespace Nelvora.Engine.Boards;

public sealed partial class MeshBuilder
{
    /// <summary>The number of parts into which each curved piece of an outline is divided.</summary>
    private const int EasedParts = 3;

    /// <summary>Turns an outline, radius and height from below to above, about the y axis.</summary>
    public MeshBuilder Lathe(Vector2[] outline, Paint paint, int segments = 20) => Lathe(outline, (_, _) => paint, segments);

    /// <summary>The colour is asked for a turn from 0 to 1 and a step of the outline.</summary>
    public MeshBuilder Lathe(Vector2[] outline, Func<float, int, Paint> paint, int segments = 20, Func<float, float>? flute = null) =>
        Detail > 1
            ? Turned(Eased(outline), (turn, step) => paint(turn, step / EasedParts), segments, flute)
            : Turned(outline, paint, segments, flute);

    /// <summary>
    /// Expects an outline that is already final. Lathe may have split each piece into three, and
    /// then divides the step by EasedParts, so that step 7 asks for the colour of piece 2.
    /// </summary>
    private MeshBuilder Turned(Vector2[] outline, Func<float, int, Paint> paint, int segments, Func<float, float>? flute = null)
    {
        segments = Segments(segments);
        for (var i = 0; i < segments; i++)
        {
            var (from, to) = (i / (float)segments, (i + 1) / (float)segments);
            for (var j = 0; j + 1 < outline.Length; j++)
            {
                // Asked at the middle of the segment: with 20 segments, the first one asks at
                // 0.025.
                var color = paint((from + to) / 2, j).Pack();
                Quad(Around(outline[j], from, flute), Around(outline[j + 1], from, flute),
                    Around(outline[j + 1], to, flute), Around(outline[j], to, flute), color);
            }
        }
        return this;
    }

    public MeshBuilder Ball(float radius, Paint paint, int segments = 16) => Ball(new Vector3(radius), paint, segments);

    /// <summary>
    /// Turns an arc of radius 1 and lets Scaled stretch it to the three radii. It skips Lathe, so
    /// the arc is not smoothed again. At least 4 parts keep it round when there are few segments.
    /// </summary>
    public MeshBuilder Ball(Vector3 radii, Paint paint, int segments = 16) =>
        Scaled(radii, () => Turned(Arc(0, 0, 1, -90, 90, Math.Max(Segments(segments) / 2, 4)), (_, _) => paint, segments));

    /// <summary>
    /// The optional rise lifts the ring's centre by turn. It is asked for both 0 and 1, which must
    /// give the same height for the ring to close.
    /// </summary>
    public MeshBuilder Torus(float radius, float thickness, Paint paint, int segments = 24, int rounds = 10, Func<float, float>? rise = null)
    {
        segments = Segments(segments);
        rounds = Segments(rounds);
        var color = paint.Pack();
        for (var i = 0; i < segments; i++)
        {
            for (var j = 0; j < rounds; j++)
            {
                Vector3 Point(int a, int b)
                {
                    var (turn, round) = (a / (float)segments, b / (float)rounds);
                    var (sin, cos) = MathF.SinCos(round * MathF.Tau);
                    return Around(new Vector2(radius + thickness * cos, thickness * sin + (rise?.Invoke(turn) ?? 0)), turn, flute: null);
                }
                Quad(Point(i, j), Point(i, j + 1), Point(i + 1, j + 1), Point(i + 1, j), color);
            }
        }
        return this;
    }

    /// <summary>A round body along a line of points, with a radius at each; where it is 0 the body is closed.</summary>
    public MeshBuilder Sweep(Vector3[] points, float[] radii, Paint paint, int rounds = 10)
    {
        rounds = Segments(rounds);
        var color = paint.Pack();
        // The ring of corners stands across the direction between the neighbouring points; the
        // ends use their one neighbour. These must be apart, or the direction has no length, and
        // radii needs an entry for each point.
        Vector3 Point(int i, int j)
        {
            var way = Vector3.Normalize(points[Math.Min(i + 1, points.Length - 1)] - points[Math.Max(i - 1, 0)]);
            // Steep directions use x, since y would be nearly parallel and give no usable side.
            var side = Vector3.Normalize(Vector3.Cross(way, MathF.Abs(way.Y) > 0.9f ? Vector3.UnitX : Vector3.UnitY));
            var (sin, cos) = MathF.SinCos(j * MathF.Tau / rounds);
            return points[i] + (side * cos + Vector3.Cross(way, side) * sin) * radii[i];
        }
        for (var i = 0; i + 1 < points.Length; i++)
        {
            for (var j = 0; j < rounds; j++)
                Quad(Point(i, j), Point(i, j + 1), Point(i + 1, j + 1), Point(i + 1, j), color);
        }
        return this;
    }

    /// <summary>Upright on the ground, with soft edges.</summary>
    public MeshBuilder Cylinder(float radius, float height, Paint paint, int segments = 20, float bevel = 0.03f, float? topRadius = null)
    {
        // The outline starts and ends on the axis, which closes bottom and top. Radius 1, height 2
        // and bevel 0.03 give (0, 0), (0.97, 0), (1, 0.03), (1, 1.97), (0.97, 2), (0, 2).
        var top = topRadius ?? radius;
        return Lathe(
            [new(0, 0), new(radius - bevel, 0), new(radius, bevel), new(top, height - bevel), new(top - bevel, height), new(0, height)],
            paint,
            segments);
    }

    /// <summary>Around the middle; the edges are cut round.</summary>
    public MeshBuilder RoundedBox(Vector3 size, float radius, Paint paint, int steps = 2)
    {
        var half = size / 2;
        // A larger radius would make the core negative and turn the box inside out.
        radius = MathF.Min(radius, MathF.Min(half.X, MathF.Min(half.Y, half.Z)));
        var core = half - new Vector3(radius);
        // Between -0.5 and 0.5 lies the flat middle, outside it the rounding. Two steps give -1,
        // -0.75, -0.5, 0.5, 0.75, 1. At least one step is needed for the division.
        var lines = Enumerable.Range(0, steps + 1)
            .Select(i => -1 + i / (float)steps * 0.5f)
            .Concat(Enumerable.Range(0, steps + 1).Select(i => 0.5f + i / (float)steps * 0.5f))
            .ToArray();
        var color = paint.Pack();
        // A cube around it, each of its points drawn towards the nearest point of the core.
        for (var side = 0; side < 6; side++)
        {
            Vector3 Point(float u, float v)
            {
                var sign = side < 3 ? 1 : -1;
                var on = Vector3.Zero;
                on[side % 3] = sign;
                // Mirrored on the three opposite sides, so that the same corner order faces
                // outwards there too.
                on[(side + 1) % 3] = u * sign;
                on[(side + 2) % 3] = v;
                var inner = new Vector3(Inner(on.X, core.X), Inner(on.Y, core.Y), Inner(on.Z, core.Z));
                var outward = new Vector3(Outer(on.X), Outer(on.Y), Outer(on.Z));
                return inner + Vector3.Normalize(outward) * radius;
            }
            for (var i = 0; i + 1 < lines.Length; i++)
            {
                for (var j = 0; j + 1 < lines.Length; j++)
                    Quad(
                        Point(lines[i], lines[j]), Point(lines[i + 1], lines[j]),
                        Point(lines[i + 1], lines[j + 1]), Point(lines[i], lines[j + 1]), color);
            }
        }
        return this;
    }

    /// <summary>A flat outline, counter-clockwise seen from the front, made thick along z around 0, its front edge cut.</summary>
    public MeshBuilder Extrude(Vector2[] outline, float depth, float bevel, Paint paint, Paint? sides = null)
    {
        var (front, edge) = (paint.Pack(), (sides ?? paint).Pack());
        // Must keep the number and order of the points, as the walls below pair inner[i] with
        // outline[i].
        var inner = Shrink(outline, bevel);
        var (near, far) = (-depth / 2, depth / 2);
        foreach (var (a, b, c) in Triangulate(inner))
        {
            Triangle(new(inner[a], near), new(inner[c], near), new(inner[b], near), front);
            Triangle(new(inner[a], far), new(inner[b], far), new(inner[c], far), front);
        }
        for (var i = 0; i < outline.Length; i++)
        {
            var next = (i + 1) % outline.Length;
            // Three bands join the faces: a cut, the straight wall and another cut. Depth 1 and
            // bevel 0.1 put their edges at z -0.5, -0.4, 0.4 and 0.5.
            Quad(new(outline[i], near + bevel), new(inner[i], near), new(inner[next], near), new(outline[next], near + bevel), edge);
            Quad(
                new(outline[i], far - bevel), new(outline[i], near + bevel),
                new(outline[next], near + bevel), new(outline[next], far - bevel), edge);
            Quad(new(inner[i], far), new(outline[i], far - bevel), new(outline[next], far - bevel), new(inner[next], far), edge);
        }
        return this;
    }

    /// <summary>A flat piece on the ground that is seen from above.</summary>
    public MeshBuilder Flat(Vector2[] outline, Paint paint)
    {
        // The outline's y becomes z, which reverses the way round as seen from above, so b and c
        // are swapped to face up.
        foreach (var (a, b, c) in Triangulate(outline))
            Triangle(new(outline[a].X, 0, outline[a].Y), new(outline[c].X, 0, outline[c].Y), new(outline[b].X, 0, outline[b].Y), paint.Pack());
        return this;
    }

    /// <summary>An outline as a curve through its points. Where it bends more sharply than <see cref="Crease"/>, it keeps its edge.</summary>
    private Vector2[] Eased(Vector2[] outline)
    {
        var sharp = MathF.Cos(Crease * MathF.PI / 180);
        // Neighbouring points must differ, since a way without length cannot be normalized.
        var ways = outline.Zip(outline.Skip(1), static (from, to) => Vector2.Normalize(to - from)).ToArray();
        // On the axis, the outline continues on the other side.
        Vector2 Beyond(int end, Vector2 way) => outline[end].X == 0 ? way with { Y = -way.Y } : way;
        // One longer at each end than the ways, so around[i] comes before piece i and around[i +
        // 2] after it.
        Vector2[] around = [Beyond(0, ways[0]), .. ways, Beyond(outline.Length - 1, ways[^1])];
        // The dot product is the cosine of the bend: a right angle gives 0 and keeps its edge for
        // any Crease below 90.
        Vector2 Bend(Vector2 way, Vector2 other) => Vector2.Dot(way, other) < sharp ? way : Vector2.Normalize(way + other);
        IEnumerable<Vector2> Between(int i)
        {
            var (from, to) = (outline[i], outline[i + 1]);
            var third = Vector2.Distance(from, to) / 3;
            var (leave, arrive) = (from + third * Bend(ways[i], around[i]), to - third * Bend(ways[i], around[i + 2]));
            for (var part = 0; part < EasedParts; part++)
            {
                var (t, rest) = (part / (float)EasedParts, 1 - part / (float)EasedParts);
                // A cubic Bézier curve with its handles a third of the way in. The end of a piece
                // is left out because the next one starts there, so 6 points become 5 * 3 + 1 =
                // 16.
                yield return rest * rest * (rest * from + 3 * t * leave) + t * t * (3 * rest * arrive + t * to);
            }
        }
        return [.. Enumerable.Range(0, ways.Length).SelectMany(Between), outline[^1]];
    }

    private MeshBuilder Scaled(Vector3 scale, Action build)
    {
        var before = _place;
        // The scale comes first in the product, so it acts in the body's own space before the
        // present place. That place is restored afterwards, so build must add its faces before it
        // returns.
        _place = Matrix4x4.CreateScale(scale) * _place;
        build();
        _place = before;
        return this;
    }

    /// <summary>Seen from above, a growing turn leads from x to -z, so that outlines from below to above face outwards.</summary>
    private static Vector3 Around(Vector2 point, float turn, Func<float, float>? flute)
    {
        // Turn 0 lies on x, 0.25 on positive z and 0.5 on negative x.
        var (sin, cos) = MathF.SinCos(turn * MathF.Tau);
        var radius = point.X * (flute?.Invoke(turn) ?? 1);
        return new Vector3(radius * cos, point.Y, radius * sin);
    }

    /// <summary>
    /// Stretches the flat middle over the core and stops at its edge: for a core of 2, 0.25 gives
    /// 1, and 0.5 and 0.75 both give 2.
    /// </summary>
    private static float Inner(float on, float core) => MathF.Abs(on) <= 0.5f ? on * 2 * core : MathF.Sign(on) * core;
    /// <summary>
    /// The tangent spaces the rounding by equal angles: 0.75 gives tan 22.5° = 0.41, and 1 gives
    /// tan 45° = 1, where the next side takes over.
    /// </summary>
    private static float Outer(float on) => MathF.Abs(on) <= 0.5f ? 0 : MathF.Sign(on) * MathF.Tan((MathF.Abs(on) - 0.5f) * MathF.PI / 2);
}
