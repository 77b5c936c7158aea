/*
 * Turns a glyph's outline into a mesh with a front and, if it has depth, side walls. Build gets
 * closed rings from Rings, or from Swollen for a rim, and tells outer rings from holes by the sign
 * of their area. Bridge joins the holes to their outer ring, since the triangulation takes a
 * single outline. The walls are then built from the separate rings, so that the slits get none.
 */
using System.Numerics;
using Nelvora.Engine.Drawing;
using SkiaSharp;

namespace Nelvora.Engine.Boards;

/// <summary>Letters, cut from the outlines of a typeface. They stand upright, and are one unit high.</summary>
internal static class LetterMesh
{
    /// <summary>
    /// Straight lines take one step; only curves are divided.
    /// </summary>
    private const int CurveSteps = 5;

    /// <summary>Front and sides take the item's tint, the sides darker. A swollen one is a rim for another: it has no holes.</summary>
    public static MeshData Build(FontFace face, ushort glyph, float depth, float swelling = 0)
    {
        // The outline is taken at size 100 and divided by 100 in AddCurve, which gives units of
        // the letter's height.
        var builder = new MeshBuilder();
        using var font = face.At(100);
        using var path = font.GetGlyphPath(glyph);
        if (path == null || path.IsEmpty)
            return new MeshData([], []);
        var rings = swelling > 0 ? Swollen(path, swelling) : Rings(path);
        var (front, side) = (Paint.Tint.Pack(), (Paint.Tint with { Color = new Color(0.6f, 0.55f, 0.68f) }).Pack());
        foreach (var outer in rings.Where(ring => !IsHole(ring)))
        {
            // Each hole is joined to the outline that already contains the ones before it, so a
            // new slit is tested against the earlier holes and slits as well.
            var shape = rings.Where(ring => IsHole(ring) && Holds(outer, ring[0]))
                .OrderByDescending(ring => ring.Max(point => point.X))
                .Aggregate(outer, Bridge);
            // Corners b and c are swapped because the rings run counter-clockwise seen from +z,
            // while the front looks towards -z.
            foreach (var (a, b, c) in MeshBuilder.Triangulate(shape))
                builder.Triangle(new(shape[a], -depth / 2), new(shape[c], -depth / 2), new(shape[b], -depth / 2), front);
        }
        // Holes run the other way round, so the same corner order makes their walls face into the
        // opening.
        foreach (var ring in depth > 0 ? rings : [])
        {
            for (var i = 0; i < ring.Length; i++)
            {
                var (from, to) = (ring[i], ring[(i + 1) % ring.Length]);
                builder.Quad(new(from, depth / 2), new(from, -depth / 2), new(to, -depth / 2), new(to, depth / 2), side);
            }
        }
        return builder.Build();
    }

    private static List<Vector2[]> Swollen(SKPath path, float swelling)
    {
        // Half of a stroke lies outside the line: a swelling of 0.07 gives a width of 14, of which
        // 7 is outside, or 0.07 after the division by 100.
        using var paint = new SKPaint { Style = SKPaintStyle.StrokeAndFill, StrokeWidth = 200 * swelling, StrokeJoin = SKStrokeJoin.Round };
        using var wide = paint.GetFillPath(path);
        using var whole = wide?.Simplify();
        return whole == null ? [] : [.. Rings(whole).Where(ring => !IsHole(ring))];
    }

    /// <summary>Outer lines run counter-clockwise, holes the other way.</summary>
    private static List<Vector2[]> Rings(SKPath path)
    {
        var rings = new List<Vector2[]>();
        var ring = new List<Vector2>();
        var corners = new SKPoint[4];
        // Closing each ring by force makes a Close step follow it, and only that step stores the
        // ring.
        using var steps = path.CreateIterator(forceClose: true);
        for (var verb = steps.Next(corners); verb != SKPathVerb.Done; verb = steps.Next(corners))
        {
            if (verb == SKPathVerb.Move)
                ring.Clear();
            else if (verb == SKPathVerb.Close)
                Close(rings, ring);
            else
                AddCurve(ring, corners.AsSpan(0, verb switch { SKPathVerb.Line => 2, SKPathVerb.Quad or SKPathVerb.Conic => 3, _ => 4 }));
        }
        // TrueType's outer lines run clockwise with y up, others' the other way: the largest ring is an outer one.
        if (rings.Count > 0 && IsHole(rings.MaxBy(one => MathF.Abs(Area(one)))!))
            rings.ForEach(Array.Reverse);
        return rings;
    }

    private static void Close(List<Vector2[]> rings, List<Vector2> ring)
    {
        // The closing point often repeats the first one, which would leave an edge without length.
        if (ring.Count > 1 && Vector2.Distance(ring[0], ring[^1]) < 0.002f)
            ring.RemoveAt(ring.Count - 1);
        if (ring.Count > 2)
            rings.Add([.. ring]);
        ring.Clear();
    }

    private static void AddCurve(List<Vector2> ring, Span<SKPoint> corners)
    {
        // The start of a piece is left out, since the piece before ended there. The start of the
        // whole ring is added when its last piece returns to it.
        var count = corners.Length == 2 ? 1 : CurveSteps;
        Span<Vector2> work = stackalloc Vector2[corners.Length];
        for (var step = 1; step <= count; step++)
        {
            // Filled again for each step, as the blending below overwrites it. Skia's y points
            // down, so it is turned round.
            for (var i = 0; i < corners.Length; i++)
                work[i] = new Vector2(corners[i].X, -corners[i].Y) / 100;
            // De Casteljau's scheme: each pass blends neighbours and leaves one point fewer, until
            // the first is the point on the curve.
            for (var left = corners.Length - 1; left > 0; left--)
            {
                for (var i = 0; i < left; i++)
                    work[i] = Vector2.Lerp(work[i], work[i + 1], step / (float)count);
            }
            if (ring.Count == 0 || Vector2.Distance(ring[^1], work[0]) > 0.002f)
                ring.Add(work[0]);
        }
    }

    /// <summary>Cuts a slit from the outer line to the hole, so that both become one line.</summary>
    private static Vector2[] Bridge(Vector2[] outer, Vector2[] hole)
    {
        var from = Array.IndexOf(hole, hole.MaxBy(point => point.X));
        var to = Enumerable.Range(0, outer.Length)
            .Where(i => !IsCut(outer, hole[from], outer[i]))
            .MinBy(i => Vector2.DistanceSquared(outer[i], hole[from]));
        // Both ends of the slit appear twice, once for each direction: 4 outer corners and a hole
        // of 4 make 10.
        return [.. outer[..(to + 1)], .. hole[from..], .. hole[..(from + 1)], .. outer[to..]];
    }

    private static bool IsCut(Vector2[] ring, Vector2 from, Vector2 to)
    {
        for (var i = 0; i < ring.Length; i++)
        {
            var (a, b) = (ring[i], ring[(i + 1) % ring.Length]);
            // Edges that end at the target are skipped, as they touch the slit there without
            // crossing it. The comparison is by value, so copies of that corner from earlier slits
            // are skipped too.
            if (a != to && b != to && Side(from, to, a) * Side(from, to, b) < 0 && Side(a, b, from) * Side(a, b, to) < 0)
                return true;
        }
        return false;
    }

    private static bool Holds(Vector2[] ring, Vector2 point)
    {
        var inside = false;
        for (var i = 0; i < ring.Length; i++)
        {
            var (a, b) = (ring[i], ring[(i + 1) % ring.Length]);
            // Counts the edges to the right of the point; an odd number means inside. The first
            // test also rules out level edges, which would divide by zero.
            if (a.Y > point.Y != b.Y > point.Y && point.X < (b.X - a.X) * (point.Y - a.Y) / (b.Y - a.Y) + a.X)
                inside = !inside;
        }
        return inside;
    }

    private static bool IsHole(Vector2[] ring) => Area(ring) < 0;
    /// <summary>
    /// Signed: a unit square gives 1 counter-clockwise and -1 clockwise.
    /// </summary>
    private static float Area(Vector2[] ring) =>
        Enumerable.Range(0, ring.Length).Sum(i => ring[i].X * ring[(i + 1) % ring.Length].Y - ring[(i + 1) % ring.Length].X * ring[i].Y) / 2;
    private static float Side(Vector2 a, Vector2 b, Vector2 p) => (b.X - a.X) * (p.Y - a.Y) - (b.Y - a.Y) * (p.X - a.X);
}
