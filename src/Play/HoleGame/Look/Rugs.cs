/*
 * Draws flat grounds as stacks of coloured outlines, where a higher layer number lies slightly
 * above a lower one and covers it. The pattern methods, such as Planks or Road, compute outlines
 * and pass them to Flat, which asks HeightOf for the height. Ground does the same for outlines of
 * any form, and uses Between to fill the strip from one line to a narrower one with a lip or a
 * fade. Nothing is kept between calls but what the builder collects. A Vector2 is a place on the
 * ground: its Y becomes z, and the near side has the lower Y.
 */
using Nelvora.Engine.Boards;
using Color = Nelvora.Engine.Color;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>Flat grounds on which a group of items stands. They lie on the grass and open with it above the hole.</summary>
public static class Rugs
{
    private const float Height = 0.02f, Layer = 0.003f, WidestEdge = 0.6f, WidestRoad = 8;

    private static readonly Paint Cream = new(Color.Hex("FFF7E6"), 0.1f);

    public static void Planks(MeshBuilder m, Vector2 place, Vector2 size)
    {
        Flat(m, place, 0, MeshBuilder.RoundedRectangle(size.X, size.Y, 0.25f), "A85F33");
        // Planks are stretched to fill the width: 4 gives 4 planks of (4 - 0.3) / 4 = 0.925 each.
        // A narrow ground still gets one, which also avoids dividing by zero.
        var count = Math.Max((int)(size.X / 0.85f), 1);
        var width = (size.X - 0.3f) / count;
        for (var i = 0; i < count; i++)
        {
            var x = -size.X / 2 + 0.15f + width * (i + 0.5f);
            Flat(
                m, place + new Vector2(x, 0), 1, MeshBuilder.RoundedRectangle(width - 0.06f, size.Y - 0.3f, 0.08f, 2),
                i % 2 == 0 ? "E6BD8D" : "EEC99C");
            Flat(m, place + new Vector2(x - width / 2 + 0.09f, 0), 2, MeshBuilder.RoundedRectangle(0.07f, size.Y - 0.5f, 0.03f, 1), "F9E0BF");
            // The start shifts by 0.8 from plank to plank, in turns of three, so that the grain of
            // neighbours doesn't line up. Ground no longer than 1.8 gets no grain.
            for (var grain = -size.Y / 2 + 0.9f + 0.8f * (i % 3); grain < size.Y / 2 - 0.9f; grain += 2.3f)
                Flat(m, place + new Vector2(x + 0.1f, grain), 2, MeshBuilder.RoundedRectangle(0.06f, 0.85f, 0.03f, 1), "D2A26E");
            foreach (var end in (ReadOnlySpan<float>)[-1, 1])
                Flat(m, place + new Vector2(x, end * (size.Y / 2 - 0.42f)), 2, MeshBuilder.Circle(0.08f, 6), "B98350");
        }
    }

    public static void Cloth(MeshBuilder m, Vector2 place, Vector2 size, string colour)
    {
        Flat(m, place, 0, MeshBuilder.RoundedRectangle(size.X, size.Y, 0.35f), Cream);
        const float check = 0.78f;
        var (columns, rows) = ((int)((size.X - 0.3f) / check), (int)((size.Y - 0.3f) / check));
        // Woven of stripes both ways: where two cross, the colour is full.
        var half = PaintedGrounds.Paler(Color.Hex(colour), 0.5f);
        // An odd number of columns starts at 0 and an even one at 1. Five columns colour 0, 2 and
        // 4, so both borders match; six colour 1, 3 and 5. Rows do the same.
        for (var x = 1 - columns % 2; x < columns; x += 2)
            Flat(m, place + new Vector2(x - (columns - 1) / 2f, 0) * check, 1, MeshBuilder.RoundedRectangle(check, rows * check, 0.01f, 1), half);
        for (var y = 1 - rows % 2; y < rows; y += 2)
        {
            Flat(m, place + new Vector2(0, y - (rows - 1) / 2f) * check, 2, MeshBuilder.RoundedRectangle(columns * check, check, 0.01f, 1), half);
            for (var x = 1 - columns % 2; x < columns; x += 2)
                Flat(
                    m, place + new Vector2(x - (columns - 1) / 2f, y - (rows - 1) / 2f) * check,
                    3, MeshBuilder.RoundedRectangle(check, check, 0.01f, 1), colour);
        }
    }

    /// <summary>Eight by eight fields, whatever its size.</summary>
    public static void Chessboard(MeshBuilder m, Vector2 place, Vector2 size)
    {
        const int fields = 8;
        Flat(m, place, 0, MeshBuilder.RoundedRectangle(size.X, size.Y, 0.25f), "A5683C");
        var field = (size - new Vector2(0.5f)) / fields;
        for (var i = 0; i < fields * fields; i++)
        {
            var (column, row) = (i % fields, i / fields);
            // Places count from the middle of the board: column 0 is 3.5 fields to the left,
            // column 7 as far to the right.
            var at = new Vector2(column + 0.5f - fields / 2f, row + 0.5f - fields / 2f) * field;
            Flat(m, place + at, 1, MeshBuilder.RoundedRectangle(field.X, field.Y, 0.01f, 1), (column + row) % 2 == 0 ? "FBEBCB" : "DDA878");
        }
    }

    public static void Biscuit(MeshBuilder m, Vector2 place, Vector2 size)
    {
        Flat(m, place, 0, MeshBuilder.RoundedRectangle(size.X, size.Y, 0.5f), "D99A55");
        Flat(m, place, 1, MeshBuilder.RoundedRectangle(size.X - 0.36f, size.Y - 0.36f, 0.4f), "F4CF9E");
        // A pressed line along its edge, and pricked holes within.
        var pressed = size - new Vector2(1.5f);
        // Below 2.5 either way there is no room for the line and the holes, and the biscuit stays
        // plain.
        if (MathF.Min(pressed.X, pressed.Y) < 1)
            return;
        Flat(m, place, 2, MeshBuilder.RoundedRectangle(pressed.X, pressed.Y, 0.4f), "E6B77E");
        Flat(m, place, 3, MeshBuilder.RoundedRectangle(pressed.X - 0.2f, pressed.Y - 0.2f, 0.32f), "F7D7AC");
        var (columns, rows) = (Math.Max((int)(pressed.X / 2), 1), Math.Max((int)(pressed.Y / 2), 1));
        for (var i = 0; i < columns * rows; i++)
        {
            // Holes sit in the middle of equal cells: a pressed width of 4 has two columns, at -1
            // and 1.
            var hole = place + (new Vector2(i % columns + 0.5f, i / columns + 0.5f) / new Vector2(columns, rows) - new Vector2(0.5f)) * pressed;
            // The light disc is larger and nearer, so the dark one above leaves only a bright
            // crescent on the near side.
            Flat(m, hole - new Vector2(0, 0.05f), 4, MeshBuilder.Circle(0.16f, 12), "FDE7C8");
            Flat(m, hole, 5, MeshBuilder.Circle(0.13f, 12), "D29C62");
        }
    }

    public static void Road(MeshBuilder m, Vector2 place, Vector2 size)
    {
        Flat(m, place, 0, MeshBuilder.RoundedRectangle(size.X, size.Y, 0.5f), Cream);
        // A whole square of the dark grey would look dull.
        Flat(
            m, place, 1, MeshBuilder.RoundedRectangle(size.X - 0.24f, size.Y - 0.24f, 0.42f),
            MathF.Min(size.X, size.Y) > WidestRoad ? "B4C1EC" : "8A8CA6", GroundPattern.Asphalt);
        // Dashes run along X only. The limit keeps the end of the last one, 0.35 from its middle,
        // at least 0.25 within the road.
        for (var x = -size.X / 2 + 1; x < size.X / 2 - 0.6f; x += 1.5f)
            Flat(m, place + new Vector2(x, 0), 2, MeshBuilder.RoundedRectangle(0.7f, 0.12f, 0.04f, 2), Cream);
    }

    /// <summary>Light falls on it from afar, so its near edge lies in blue shade; and it glitters.</summary>
    public static void Snowball(MeshBuilder m, Vector2 place, Vector2 size)
    {
        (string Colour, float Narrower)[] layers = [("8FB4E2", 0), ("AECBEC", 0.3f), ("BFD7F1", 1.1f), ("CEE0F5", 2), ("DBE8F8", 3)];
        // A layer moves away by 0.36 of what it loses, and its edges move in by half of that loss.
        // For the last one, 3 narrower, the near edge moves in by 1.5 + 1.08 = 2.58 and the far
        // edge by 0.42. The share must stay below a half, or layers would stick out at the far
        // side.
        for (var i = 0; i < layers.Length; i++)
            Flat(m, place + new Vector2(0, layers[i].Narrower * 0.36f), i, Oval(size - new Vector2(layers[i].Narrower)), layers[i].Colour);
        const float step = 2.3f;
        var (columns, rows) = ((int)(size.X / step), (int)(size.Y / step));
        for (var row = 0; row < rows; row++)
        {
            for (var column = 0; column < columns - row % 2; column++)
            {
                // Odd rows have one star less and are centred as well, which shifts them by half a
                // step against their neighbours.
                var at = new Vector2(column - (columns - 1 - row % 2) / 2f, row - (rows - 1) / 2f) * step;
                var isLarge = (column + 2 * row) % 3 == 0;
                // Keeps stars whose middle is within an oval 0.9 inside the edge. The divisor
                // stays positive, since a size below 2.3 has no rows or columns to get here.
                if ((at / (size / 2 - new Vector2(0.9f))).Length() < 1)
                    Flat(m, place + at, layers.Length, MeshBuilder.Star(6, isLarge ? 0.42f : 0.26f, isLarge ? 0.13f : 0.09f), "FFFFFF");
            }
        }
        static Vector2[] Oval(Vector2 size) => [.. MeshBuilder.Circle(0.5f, 64).Select(point => point * size)];
    }

    /// <summary>It points to the right.</summary>
    public static void Carrot(MeshBuilder m, Vector2 place, Vector2 size)
    {
        var paint = Color.Hex("F7A467");
        Flat(m, place, 0, Root(size), PaintedGrounds.Paler(paint, 0.5f));
        Flat(m, place, 1, Root(size - new Vector2(0.25f)), PaintedGrounds.Paler(paint, 0.22f), GroundPattern.Dabs);
        Flat(m, place, 2, Root(size - new Vector2(0.6f)), paint, GroundPattern.Dabs);
        for (var i = 0; i < 3; i++)
        {
            // From the thick end to the tip, the creases get shorter, and they alternate between
            // the two sides.
            var (x, wide) = (size.X * (0.2f * i - 0.3f), size.Y * (0.42f - 0.11f * i));
            Flat(m, place + new Vector2(x, (i % 2 - 0.5f) * wide), 3, MeshBuilder.RoundedRectangle(0.12f, wide * 0.7f, 0.05f, 2), "EE9555");
        }
        static Vector2[] Root(Vector2 size)
        {
            // Two arcs, joined by straight flanks. Their centres are set in by their radii, so the
            // root is exactly as long as the size: for 6 by 2, the tip of 0.24 is centred at 2.76
            // and the thick end of 1 at -2.
            var (thick, tip) = (size.Y / 2, size.Y * 0.12f);
            return [.. MeshBuilder.Arc(size.X / 2 - tip, 0, tip, -80, 80, 6), .. MeshBuilder.Arc(thick - size.X / 2, 0, thick, 97, 263, 14)];
        }
    }

    /// <summary>The middle of a road that isn't straight.</summary>
    public static void Dashes(MeshBuilder m, IEnumerable<(Vector2 Place, Vector2 Way)> places)
    {
        foreach (var (place, way) in places)
        {
            // The way must have length 1 for a dash to be 0.7 long and 0.12 wide, as on a straight
            // road.
            var (ahead, aside) = (way * 0.35f, new Vector2(-way.Y, way.X) * 0.06f);
            Flat(m, place, 2, [-ahead - aside, ahead - aside, ahead + aside, -ahead + aside], Cream);
        }
    }

    /// <summary>Two rows of planks along a beam.</summary>
    /// <param name="middle">A thin band along the beam.</param>
    public static void Seams(MeshBuilder m, Vector2[] middle, float width, IEnumerable<(Vector2 Place, Vector2 Way)> places)
    {
        const string dark = "7F4D2B";
        Flat(m, default, 3, middle, dark);
        var side = 1;
        foreach (var (place, way) in places)
        {
            side = -side;
            // A quarter of the width is both the distance from the middle and half the seam's
            // length, so a seam reaches from the beam's middle to its edge. The side changes with
            // each place, which staggers the two rows.
            var (ahead, aside) = (way * 0.05f, new Vector2(-way.Y, way.X) * width / 4);
            Flat(m, place + side * aside, 3, [-ahead - aside, ahead - aside, ahead + aside, -ahead + aside], dark);
        }
    }

    /// <summary>One stripe of a sail or an awning, whose near edge hangs down.</summary>
    public static void Stripe(MeshBuilder m, Vector2 size, bool isRed)
    {
        var (cloth, hem) = isRed ? ("F2686C", "D94B55") : ("FFF9EE", "E9DCCB");
        var low = size.Y * 0.3f;
        Flat(m, default, 0, MeshBuilder.RoundedRectangle(size.X, size.Y, size.X * 0.3f), hem);
        // Shorter by low and moved away by half of it, the cloth shares the far edge and leaves
        // the hem free at the near one: for a length of 2, from -1 to -0.4.
        Flat(m, new Vector2(0, low / 2), 1, MeshBuilder.RoundedRectangle(size.X, size.Y - low, 0.04f, 1), cloth);
    }

    /// <summary>
    /// Layers of one outline, each so much narrower than the lowest, which is their edge: it is a lip, whose near side lies in shade, and has no
    /// pattern. A wide layer fades into the next one, and where the edge has the next one's colour there is no lip.
    /// </summary>
    public static void Ground(MeshBuilder m, Func<float, Vector2[]?> outline, GroundPattern pattern, params (Color Colour, float Narrower)[] layers)
    {
        // At least two layers are needed, as the second one is read here.
        var hasLip = layers[0].Colour != layers[1].Colour;
        for (var i = 0; i < layers.Length; i++)
        {
            // No outline means that nothing is left at this width, so the layer is skipped.
            if (outline(layers[i].Narrower) is not { } line)
                continue;
            var (colour, shown) = (layers[i].Colour, i == 0 && hasLip ? GroundPattern.Plain : pattern);
            Flat(m, default, i, line, colour, shown);
            if (i == layers.Length - 1 || outline(layers[i + 1].Narrower) is not { } inner)
                continue;
            // Half a layer up, the strip covers the flat layer below it but stays under the next
            // one.
            if (i == 0 && hasLip)
                Between(m, 0.5f, line, inner, (at, _) => Shaded(colour, OutwardAt(line, at).Y), shown);
            else if (layers[i + 1].Narrower - layers[i].Narrower > WidestEdge)
                Between(m, i + 0.5f, line, inner, (_, isInner) => isInner ? layers[i + 1].Colour : colour, shown);
        }
    }

    /// <summary>
    /// Layer 0 is at 0.02 and layer 5 at 0.035. Fractions are allowed, for strips between two
    /// layers.
    /// </summary>
    internal static float HeightOf(float layer) => Height + layer * Layer;

    /// <summary>What lies between two lines of as many points; the colour is asked for each point of the outer and of the inner one.</summary>
    internal static void Between(
        MeshBuilder m, float layer, Vector2[] outer, Vector2[] inner,
        Func<int, bool, Color> colour, GroundPattern pattern = GroundPattern.Plain) =>
        Between(m.At(0, HeightOf(layer), 0), outer, inner, colour, pattern);

    internal static void Between(MeshBuilder m, Vector2[] outer, Vector2[] inner, Func<int, bool, Color> colour, GroundPattern pattern)
    {
        // Points are paired by index, so lines of different lengths draw nothing. A caller has to
        // narrow an outline without adding or dropping points.
        if (outer.Length != inner.Length)
            return;
        for (var i = 0; i < outer.Length; i++)
        {
            var next = (i + 1) % outer.Length;
            var (a, b, c, d) = (
                Corner(outer, i, isInner: false), Corner(outer, next, isInner: false),
                Corner(inner, next, isInner: true), Corner(inner, i, isInner: true));
            // Both triangles go around the quad in the same direction, so they face the same way.
            // Swapping corners in one would turn it over.
            m.Triangle(a.Place, c.Place, b.Place, a.Paint, c.Paint, b.Paint);
            m.Triangle(a.Place, d.Place, c.Place, a.Paint, d.Paint, c.Paint);
        }
        (Vector3 Place, uint Paint) Corner(Vector2[] line, int at, bool isInner) =>
            (new Vector3(line[at].X, 0, line[at].Y), Paint.Ground(colour(at, isInner), pattern).Pack());
    }

    /// <summary>Which way an outline faces at one of its points.</summary>
    internal static Vector2 OutwardAt(Vector2[] line, int at)
    {
        // The line from the previous to the next point, turned by a quarter to the right. This is
        // outwards only for counter-clockwise outlines: at the bottom, the way (1, 0) gives (0,
        // -1). If both neighbours coincide, the result is zero, since normalising that would give
        // no number.
        var way = line[(at + 1) % line.Length] - line[(at + line.Length - 1) % line.Length];
        return way == default ? default : Vector2.Normalize(new Vector2(way.Y, -way.X));
    }

    /// <summary>
    /// Only the colour of the paint is used; its gloss is dropped.
    /// </summary>
    internal static void Flat(
        MeshBuilder m, Vector2 place, float layer, Vector2[] outline, Paint paint, GroundPattern pattern = GroundPattern.Plain) =>
        m.At(place.X, HeightOf(layer), place.Y).Flat(outline, Paint.Ground(paint.Color, pattern));

    /// <summary>
    /// The share of violet falls with the outward Y: 0.26 at the near side (-1), 0.10 at the flanks
    /// (0), and none from 0.625 on, where it would turn negative.
    /// </summary>
    private static Color Shaded(Color colour, float away) =>
        Color.Lerp(colour, Color.Hex("4A3A78"), 0.10f - 0.16f * away is var share && share > 0 ? share : 0);
}
