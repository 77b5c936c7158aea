/*
 * Paints landscapes on a Skia canvas, as functions that IslandLook stores and combines. The lands
 * use fixed coordinates of Width by Height and go from far to near, so that a hill hides the feet
 * of what was drawn before it, and corner pictures come last. Foregrounds instead reckon with the
 * height they are given. In and Misty wrap one drawing function in another, which lets light and
 * mist be stacked while the land's own code stays as it is. Around puts sky and land together, and
 * View adds the island and a frame. No state changes between calls, but heights are matched across
 * methods by plain numbers.
 */
using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using SkiaSharp;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>
/// What lies below the lobby's sky, in each area. As wide as a phone, and it goes on mirrored, so both edges end level. What is high stands at the
/// sides: the middle belongs to the island.
/// </summary>
internal static class Lands
{
    /// <summary>
    /// The lands' own measure, which Around scales to the size it needs. Some scenes also hold half
    /// the width as a plain 562.5, and pairs of positions such as 118 and 1007 in Masters add up to
    /// 1125, so changing Width alone would pull them out of line.
    /// </summary>
    public const float Width = 1125, Height = 1140;

    /// <summary>Clear, and out of sight: a texture's upper edge takes a little of its lower one.</summary>
    public const float Below = 6;

    /// <summary>
    /// Indexed by a tree's distance, from 0 for the nearest to 2 for the farthest. Tree looks the
    /// colours up without a check, so any other distance throws.
    /// </summary>
    private static readonly (string Top, string Bottom, string Trunk)[] TreeColors =
        [("A9F06C", "25924C", "8A5636"), ("B9F28C", "58BC72", "9C8262"), ("B4F0C4", "74CFA6", "86B8A0")];

    /// <summary>Hills and orchards, and a meadow in flower.</summary>
    public static void Garden(SKCanvas canvas, Vector2 size)
    {
        // Only the farthest hill and its palest trees are drawn here. Orchard must come after
        // them, since its first hill covers the lower part of this one.
        Hill(canvas, 396, 372, "B5EED2", "8FDDB8", 300);
        foreach (var (x, y, scale) in ((float, float, float)[])[
            (70, 400, 0.5f), (236, 388, 0.42f), (300, 394, 0.32f), (810, 392, 0.34f), (880, 384, 0.46f), (1046, 380, 0.52f)])
            Tree(canvas, x, y, scale, distance: 2);
        // The path crosses all of Orchard's hills, so it can only be drawn once they are there.
        // The corner pictures stand in front of everything.
        Orchard(canvas, size);
        GardenPath(canvas);
        Corners(canvas, "1F7F2C", ("cornerFlowers", 142, 894, 186), ("cornerFence", 988, 892, 190));
    }

    /// <summary>Begins at a clearing below the island, and leads past the viewer.</summary>
    private static void GardenPath(SKCanvas canvas)
    {
        // From 900 downwards the sides run straight to 350 and 780 at the land's end.
        // GardenForeground starts its path with the same two numbers and with the last colour used
        // here, so a change to either has to be made in both places.
        using var path = Paints.Path(
            $"M562 460 C598 488 504 512 496 552 C488 610 446 660 432 740 C420 800 400 850 382 900 L350 {Height - Below} H780 L756 900 C738 850 718 800 702 740 C682 670 612 612 604 552 C600 520 648 490 594 459Z");
        canvas.Shape(path, Paints.Down(460, 900, Hex("E9F3B4"), Hex("F3E3AC")));
        // The clearing is painted over the path's beginning, and the blurred dark spot over the
        // clearing. The stones follow, so the spot doesn't dim them.
        canvas.Oval(562, 496, 330, 62, Paints.Plain(Hex("EDF0B0")));
        canvas.Oval(562, 490, 270, 40, Paints.Blur(Hex("2F7A4A").Fade(0.26f), 9));
        // The stones grow from 26 to 136 in width on their way down and are only 0.3 times as high
        // as wide, which makes them lie flat and come nearer.
        foreach (var (x, y, width) in ((float, float, float)[])
            [
                (596, 482, 26), (566, 502, 32), (530, 526, 36), (572, 540, 38), (528, 576, 46), (580, 598, 44),
                (508, 646, 60), (598, 660, 62), (482, 722, 70), (566, 736, 76), (648, 718, 66),
                (464, 792, 76), (566, 808, 92), (664, 786, 74), (444, 862, 88), (560, 880, 104), (684, 856, 90),
                (440, 946, 98), (574, 974, 120), (700, 944, 96), (436, 1044, 112), (568, 1078, 136), (704, 1040, 108)])
            canvas.Oval(x, y, width, width * 0.3f, Paints.Plain(Hex("FFF9DC").Fade(0.8f)));
    }

    /// <summary>Light and calm, for pages with many parts.</summary>
    public static void Meadow(SKCanvas canvas, Vector2 size)
    {
        // The edges have the same heights as those of Orchard's hills, only the colours are
        // lighter. The lower colour of the last hill, A2DC7C, is also the Foot of
        // IslandLook.BloomGarden, and the two should stay equal.
        Hill(canvas, 461, 435, "E0F8BC", "BCEC9C", 380);
        foreach (var (x, y, scale) in ((float, float, float)[])[(118, 506, 1), (1020, 502, 1.04f)])
            Tree(canvas, x, y, scale, distance: 2);
        Hill(canvas, 573, 545, "D8F6AC", "B0E68C", 380);
        Hill(canvas, 753, 723, "CEF4A0", "A2DC7C", 250);
    }

    /// <summary>Flowers along the lower edge.</summary>
    public static void MeadowForeground(SKCanvas canvas, Vector2 size)
    {
        // The second number counts upwards from the lower edge, so the flowers keep their distance
        // from it at any height: in a picture 600 high, the first one stands at 600 - 286 = 314.
        // No ground is drawn here.
        foreach (var (x, above, scale, color) in ((float, float, float, string)[])
            [(56, 286, 1.1f, "FFFFFF"), (160, 214, 1.2f, "FF86B8"), (70, 120, 1.4f, "FFD84A"), (236, 84, 1.3f, "FFFFFF"), (420, 64, 1.2f, "FF86B8"),
            (690, 84, 1.3f, "FFD84A"), (884, 70, 1.3f, "FFFFFF"), (1040, 130, 1.4f, "FF86B8"),
            (970, 226, 1.2f, "FFD84A"), (1074, 290, 1.1f, "FFFFFF")])
            Flower(canvas, x, size.Y - above, scale, color);
    }

    /// <summary>The nearer part of the garden, for a horizon that comes closer.</summary>
    public static void Orchard(SKCanvas canvas, Vector2 size)
    {
        Hill(canvas, 461, 435, "B4F08C", "5CC96A", 380);
        // These stand in the open on the first hill. The larger ones on the edges are drawn before
        // the second hill, which hides the foot of the right one: it stands at 560, and the hill
        // begins at 545 there.
        foreach (var (x, y, scale) in ((float, float, float)[])[(228, 478, 0.5f), (906, 482, 0.52f), (164, 494, 0.62f), (972, 492, 0.6f)])
            Tree(canvas, x, y, scale, distance: 1);
        // Trees on the edge continue in the neighbouring picture.
        foreach (var (x, y, scale) in ((float, float, float)[])[(0, 566, 1.42f), (1125, 560, 1.46f)])
            Tree(canvas, x, y, scale, distance: 0);
        Hill(canvas, 573, 545, "A8EE78", "4CBF58", 380);
        // The lower colour, 3FB052, is also the default Foot of IslandLook and the colour with
        // which GardenForeground begins. If only one of them changes, a seam shows.
        Hill(canvas, 753, 723, "9BE873", "3FB052", 250);
        foreach (var (x, y, scale, color) in ((float, float, float, string)[])
            [(64, 792, 1.1f, "FFFFFF"), (150, 838, 1.3f, "FFD84A"), (262, 782, 1, "FF86B8"), (356, 830, 1.2f, "FFFFFF"), (410, 770, 0.9f, "FFD84A"),
            (724, 774, 0.9f, "FF86B8"), (800, 846, 1.2f, "FFFFFF"), (842, 786, 1, "FFD84A"), (986, 840, 1.3f, "FF86B8"), (1070, 790, 1.1f, "FFFFFF")])
            Flower(canvas, x, y, scale, color);
    }

    /// <summary>The same meadow down to the lower edge, with tufts and flowers; the nearer ones are larger.</summary>
    public static void GardenForeground(SKCanvas canvas, Vector2 size)
    {
        // Continues from the end of the land, in its last colour.
        const float land = 214, step = 34;
        canvas.Round(0, land, Width, size.Y, 0, Paints.Down(land, land + 900, Hex("3FB052"), Hex("2B9448")));
        // The path widens on each side by 14 for every 100 of height. With a height of 1214, that
        // is 140 at the lower edge, so the path goes from 350 to 780 at its upper end and from 210
        // to 920 at its lower one.
        var wider = (size.Y - land) * 0.14f;
        // Begins ten units above the meadow and keeps its width until there, so that it overlaps
        // the end of the path in the land by more than the strip that is left clear by Below.
        using var path = Paints.Path($"M350 {land - Below - 4} H780 V{land} L{780 + wider} {size.Y} H{350 - wider} L350 {land}Z");
        canvas.Shape(path, Paints.Down(land, land + 900, Hex("F3E3AC"), Hex("E2C888")));
        for (var y = land + 38; y < size.Y; y += 104)
            foreach (var (x, below, width) in ((float, float, float)[])[(430, 0, 124), (566, 34, 150), (710, -4, 118)])
                canvas.Oval(x, y + below, width, width * 0.3f, Paints.Plain(Hex("FFF9DC").Fade(0.8f)));
        // One plant for each 34 units of height. The counter also goes on where a plant is left
        // out, so the pattern of places and colours doesn't depend on the gaps.
        for (var (i, y) = (0, land + 20); y < size.Y - 20; i++, y += step)
        {
            // Scatters the plants without chance, so each drawing is the same: x is 60, 449, 838,
            // 227, 616 and so on, between 60 and 1059. No place comes twice within 1000 plants,
            // because 389 and 1000 have no common divisor.
            var (x, scale) = (60 + i * 389 % 1000, 0.9f + 0.5f * y / size.Y);
            // Keeps the path free. Its middle is at 565, its half width at the upper end is 215,
            // and 35 more are left as a margin. The widening at the lower edge counts for all
            // rows, so the free strip has straight sides.
            if (MathF.Abs(x - 565) < 250 + wider)
                continue;
            // Every third plant is a flower. Among those the remainder by 9 is 0, 3 or 6, which
            // gives white, pink and yellow in turn.
            if (i % 3 == 0)
                Flower(canvas, x, y, scale, i % 9 == 0 ? "FFFFFF" : i % 9 == 3 ? "FF86B8" : "FFD84A");
            else
                Tuft(canvas, x, y, scale);
        }
    }

    /// <summary>Sand, and what the sea has left there.</summary>
    public static void CoveForeground(SKCanvas canvas, Vector2 size) => Rows(canvas, size, "FFEDBE", "EFC27A", y =>
    {
        // The heights are relative to the hill that Rows hands over, so the same marks and
        // starfish lie on each hill that has room for them.
        foreach (var (x, below, width) in ((float, float, float)[])[(200, 96, 90), (420, 200, 110), (700, 190, 80), (900, 120, 100)])
            canvas.Oval(x, y + below, width, 12, Paints.Plain(Hex("D9A65A").Fade(0.32f)));
        // The colours run from -16 to 14 because Star moves and scales the canvas first: the paint
        // is read in the star's own units, not in those of the land.
        Star(canvas, 168, y + 196, 52, Paints.Down(-16, 14, Hex("FFC76A"), Hex("F2813A")));
        Star(canvas, 962, y + 206, 44, Paints.Down(-16, 14, Hex("FF9DB4"), Hex("E8487F")));
    });

    /// <summary>Cloth with dots on it.</summary>
    public static void PlaygroundForeground(SKCanvas canvas, Vector2 size) =>
        Rows(canvas, size, "FFCFE2", "EC8FBD", y => Dots(canvas, y + 47, 5, "FFFFFF"));

    /// <summary>Hill before hill.</summary>
    /// <param name="plant">Gets a hill's height, if there is room on it.</param>
    private static void Rows(SKCanvas canvas, Vector2 size, string light, string dark, Action<float> plant)
    {
        const float pitch = 240, nearest = 890, crest = 50, treetop = 250;
        // The picture's upper edge in the land's coordinates. After the shift, the land's Height
        // falls on the lower edge of the picture, whatever its size, and the hills keep their
        // distance from there. The canvas stays shifted when the method returns.
        var top = Height - size.Y;
        canvas.Translate(0, -top);
        // Starts with the farthest hill whose crest, 50 above its edge, still fits in. At a height
        // of 1140, top is 0 and 840 / 240 rounds down to 3, so hills lie at 170, 410, 650 and 890.
        // Below a height of 300 the first row is -1, and nothing is drawn.
        for (var row = (int)MathF.Floor((nearest - crest - top) / pitch); row >= 0; row--)
        {
            var y = nearest - row * pitch;
            Hill(canvas, y, y - 26, light, dark, 230);
            // Needs 250 free units above the hill's edge. In the example with a height of 1140,
            // the hill at 170 stays empty and those at 410, 650 and 890 are planted.
            if (y - treetop >= top)
                plant(y);
        }
    }

    /// <summary>Mountains, firs and snow.</summary>
    public static void Winter(SKCanvas canvas, Vector2 size)
    {
        // The lowest peak comes first, so the two at the sides overlap it. All three stand at 513,
        // where the haze drawn next has become dense, so their feet dissolve in it instead of
        // ending in a line.
        Peak(canvas, 560, 513, 620, 300);
        Peak(canvas, 130, 513, 700, 450);
        Peak(canvas, 1000, 513, 760, 500);
        canvas.Round(0, 263, Width, 533, 0, Paints.Down(263, 503, Hex("EAF3FF").Fade(0), Hex("EAF3FF").Fade(0.85f)));
        // The feet of these firs are lower than the edge of the hill that follows, which therefore
        // hides them: only the upper parts look over it.
        Firs(
            canvas, 2, (300, 455, 0.42f), (352, 461, 0.34f), (770, 459, 0.36f), (822, 453, 0.46f),
            (228, 451, 0.5f), (898, 447, 0.52f), (440, 467, 0.3f), (690, 467, 0.3f));
        Hill(canvas, 441, 415, "FFFFFF", "CFE3FB", 380);
        Firs(canvas, 1, (186, 468, 0.78f), (958, 473, 0.8f), (236, 489, 0.5f), (900, 493, 0.5f));
        // Firs on the edge continue in the neighbouring picture.
        Firs(canvas, 0, (132, 533, 1.02f), (0, 562, 1.4f), (994, 521, 1.06f), (1125, 546, 1.44f));
        // Drawn after the firs on the edges, to cover their feet: they stand at 562 and 546, while
        // the hill begins at 553 on the left and at 525 on the right.
        Hill(canvas, 553, 525, "FFFFFF", "BBD6F6", 380);
        Hill(canvas, 753, 723, "F8FBFF", "A9C9F2", 250);
        Footprints(canvas);
        Corners(canvas, "5A86C8", ("cornerLantern", 145, 892, 210), ("cornerSledge", 980, 892, 210));
    }

    /// <summary>A clearing between firs.</summary>
    public static void Clearing(SKCanvas canvas, Vector2 size)
    {
        // Each entry is a hill with the firs that stand on it, from far to near. The order
        // matters, since each hill fills everything down to the land's end. The last lower colour,
        // 1A5558, is also the Foot of IslandLook.Camp.
        foreach (var (y, top, bottom, firs) in ((float, string, string, (float, float, float)[])[])
        [
            (450, "3A8C8E", "28707C", [(214, 482, 0.9f), (926, 486, 0.94f), (118, 506, 1.2f), (1020, 502, 1.24f)]),
            (560, "2F8478", "1F6468", [(0, 580, 1.7f), (1125, 574, 1.74f)]),
            (740, "277468", "1A5558", []),
        ])
        {
            Hill(canvas, y, y - 26, top, bottom, 320);
            foreach (var (x, foot, scale) in firs)
                Fir.Draw(canvas, x, foot, scale, isSnowy: false);
        }
    }

    /// <summary>A bay with palms.</summary>
    public static void Beach(SKCanvas canvas, Vector2 size)
    {
        // The colours run only through the upper half of each oval, because the sea in Bay starts
        // at 396 and covers the rest. These must therefore be drawn before it.
        foreach (var (x, y, width, height) in ((float, float, float, float)[])[(150, 400, 520, 150), (1010, 400, 440, 120)])
            canvas.Oval(x, y, width, height, Paints.Down(y - height / 2, y, Hex("9FE3C8"), Hex("6CC3D0")));
        Bay(canvas, (150, 600, 2.6f), (60, 640, 3.4f), (986, 604, 2.5f), (1072, 648, 3.3f));
        Planks(canvas, 630, pitch: 0.17f, thickness: 0.14f, "FFF3DC", "D9A27C");
        Corners(canvas, "8A5A1E", ("cornerSandcastle", 145, 892, 210), ("cornerShells", 980, 892, 210));
    }

    /// <summary>
    /// The list of palms is empty here, which leaves sea, sail and sand.
    /// </summary>
    public static void Cove(SKCanvas canvas, Vector2 size) => Bay(canvas);

    /// <summary>
    /// Palms are drawn between the two hills of sand: in front of the beach on which they stand,
    /// and behind the nearer hill.
    /// </summary>
    private static void Bay(SKCanvas canvas, params ReadOnlySpan<(float X, float Y, float Scale)> palms)
    {
        canvas.Round(0, 396, Width, 640, 0, Paints.Down(396, 600, Hex("2FA6E4"), Hex("4FCBE8"), Hex("9BF0E6")));
        foreach (var (x, y, width) in ((float, float, float)[])[
            (210, 430, 150), (520, 418, 210), (860, 436, 170), (380, 462, 120), (690, 470, 190),
            (1000, 478, 110), (90, 484, 120), (470, 506, 160), (820, 516, 130)])
            canvas.Round(x - width / 2, y, x + width / 2, y + 7, 4, Paints.Plain(Color.White.Fade(0.4f)));
        Sail(canvas, 842, 420, 0.7f, "FFD84A");
        // Foam, then wet sand, then the dry hill, each covering most of the one before. On the
        // left edge they begin at 574, 590 and 604, so 16 units of foam and 14 of wet sand stay
        // visible; on the right the differences are the same.
        Shore(canvas, 574, 560, "FFFFFF");
        Shore(canvas, 590, 576, "FFEFC0");
        Hill(canvas, 604, 590, "FFF3CC", "F6D391", 300);
        foreach (var (x, y, scale) in palms)
            Palm.Draw(canvas, x, y, scale);
        Hill(canvas, 753, 723, "FFEDBE", "EFC27A", 250);
        foreach (var (x, y, width) in ((float, float, float)[])[
            (250, 700, 90), (430, 640, 70), (760, 668, 80), (900, 716, 100), (180, 866, 110), (980, 850, 90)])
            canvas.Oval(x, y, width, 12, Paints.Plain(Hex("D9A65A").Fade(0.28f)));
    }

    /// <summary>Hills of cloth, and castles of building blocks.</summary>
    public static void Playground(SKCanvas canvas, Vector2 size)
    {
        // The feet at 470 lie below the edge of the hill drawn next, which hides them.
        foreach (var (x, blocks, side) in ((float, string[], float)[])[(96, ["B4E6E0", "D0F2E6", "A8DEDC", "E0F8EC"], 78),
            (232, ["C8EEE6", "B4E6E0"], 70), (900, ["D0F2E6", "B4E6E0", "E0F8EC"], 72), (1036, ["A8DEDC", "C8EEE6", "B4E6E0", "D0F2E6"], 80)])
            Tower(canvas, x, 470, side, blocks, isFar: true);
        Hill(canvas, 441, 415, "C8F4C4", "74D6AC", 380);
        // Only the towers go into the haze. The hill behind them is already on the canvas and
        // keeps its colours, and the next hill, drawn after, hides the towers' feet.
        Hazy(canvas, Hex("F4F6DC").Fade(0.45f), () =>
        {
            Tower(canvas, 52, 566, 104, ["6FD6FF", "FFD84A", "FF8FAB"], isFar: false);
            Tower(canvas, 164, 560, 84, ["A6F25B", "FF9384"], isFar: false);
            Tower(canvas, 1076, 566, 104, ["FF9384", "A6F25B", "6FD6FF"], isFar: false);
            Tower(canvas, 966, 562, 84, ["FFD84A", "B99CFF"], isFar: false);
        });
        Hill(canvas, 553, 525, "FFDDEB", "F4A6CB", 380);
        // Comes before the nearest hill, which covers the dots that reach below its edge. The
        // lowest of these four rows is at 600 + 3 * 42 = 726.
        Dots(canvas, 600, 4, "FFFFFF");
        Hill(canvas, 753, 723, "FFCFE2", "EC8FBD", 250);
        Dots(canvas, 800, 8, "FFFFFF");
    }

    /// <summary>The same with a railway, and with what is played with.</summary>
    public static void ToyTown(SKCanvas canvas, Vector2 size)
    {
        Playground(canvas, size);
        ToyRails(canvas);
        Corners(canvas, "9A2F78", ("cornerBlocks", 145, 892, 210), ("cornerToyChest", 980, 892, 210));
    }

    /// <summary>Wooden rails from the farthest hill past the viewer.</summary>
    private static void ToyRails(SKCanvas canvas)
    {
        const float far = 440, near = Height - Below;
        // From wide to narrow and from bottom to top: the pale bed reaches beyond the planks, the
        // planks fill the whole way, and the two rails lie on them.
        Beam(-1.24f, 1.24f, Paints.Plain(Hex("FFF6EC").Fade(0.5f)));
        Planks(canvas, far, pitch: 0.3f, thickness: 0.13f, "E8B888", "B9776A");
        foreach (var side in (float[])[-1, 1])
            Beam(side * 0.6f, side * 0.76f, Paints.Down(far, 900, Hex("FFF0D8"), Hex("FFDDB0")));

        void Beam(float from, float to, SKPaint paint)
        {
            // Shares are measured from the middle: 1 is the way's edge. Reach grows evenly with y,
            // so a shape with straight sides between the two ends has the right width at every
            // height between them.
            float X(float y, float share) => Width / 2 + share * Reach(y);
            using var beam = Paints.Path($"M{X(far, from)} {far} L{X(far, to)} {far} L{X(near, to)} {near} L{X(near, from)} {near}Z");
            canvas.Shape(beam, paint);
        }
    }

    /// <summary>Planks across the way that leads to the viewer.</summary>
    /// <param name="pitch">The distance between two planks, as a share of half the way's width there.</param>
    private static void Planks(SKCanvas canvas, float far, float pitch, float thickness, string light, string dark)
    {
        // The distance grows with the way's width, so planks get thicker and farther apart as they
        // come nearer. From 440 with a pitch of 0.3, Reach is 65.8 and the next plank is at about
        // 459.7. The start must be below 300, where Reach is 0: from there or higher up, y would
        // never get ahead.
        for (var y = far; y < Height - Below; y += Reach(y) * pitch)
        {
            // The last plank is cut off at the land's end, so that the strip of Below stays clear.
            var (reach, bottom) = (Reach(y), MathF.Min(y + Reach(y) * thickness, Height - Below));
            canvas.Round(Width / 2 - reach, y, Width / 2 + reach, bottom, (bottom - y) * 0.4f, Paints.Down(y, bottom, Hex(light), Hex(dark)));
        }
    }

    /// <summary>Footprints in the snow.</summary>
    private static void Footprints(SKCanvas canvas)
    {
        // Left and right take turns, and both steps and prints grow with Reach. The loop ends 40
        // above the lower edge: the last print is less than 34 high, so its lower half can't get
        // into the clear strip.
        for (var (y, side) = (456f, -1); y < Height - 40; y += Reach(y) * 0.15f, side = -side)
        {
            var (width, height) = (Reach(y) * 0.13f, Reach(y) * 0.09f);
            canvas.Oval(
                Width / 2 + side * width * 1.2f, y, width, height,
                Paints.Down(y - height / 2, y + height / 2, Hex("7FA6E0").Fade(0.7f), Hex("A9C9F2").Fade(0.6f)));
        }
    }

    /// <summary>Half the width of a way that leads to the viewer.</summary>
    private static float Reach(float y) => (y - 300) * 0.47f;

    /// <summary>A court of marble and gold, and a carpet that leads to the island.</summary>
    public static void Masters(SKCanvas canvas, Vector2 size)
    {
        // Beams over the far columns. They run 60 past the picture's edges, so nothing ends at the
        // seam with the mirrored neighbour. The columns' tops at 448 - 200 = 248 lie just inside
        // them.
        foreach (var (from, to) in ((float, float)[])[(-60, 330), (795, 1185)])
        {
            canvas.Round(from, 196, to, 226, 6, Paints.Down(196, 226, Hex("FFE9A8"), Hex("E9B65A")));
            canvas.Round(from + 10, 224, to - 10, 250, 4, Paints.Down(224, 250, Hex("F6EEFF"), Hex("CDBBF2")));
        }
        foreach (var x in (float[])[118, 210, 300, 825, 915, 1007])
            Column(canvas, x, 448, 200, 34, isFar: true);
        foreach (var x in (float[])[164, 255, 870, 961])
            Banner(canvas, x, 250, 52, 128, "FF9BB4", "D9588E");
        Hill(canvas, 441, 441, "F4E9FF", "BBA2EC", 300);
        // The feet, at 566 and 552, lie below the upper edge of the first step at 548, which is
        // drawn later and covers them.
        foreach (var (x, y, height) in ((float, float, float)[])[(0, 566, 420), (128, 552, 330), (997, 552, 330), (1125, 566, 420)])
            Column(canvas, x, y, height, height * 0.2f, isFar: false);
        foreach (var x in (float[])[64, 1061])
            Banner(canvas, x, 214, 70, 210, "FF6B86", "C2224F");
        // Each step is nearer, and has a golden edge.
        foreach (var (y, top, bottom) in ((float, string, string)[])[(548, "FFFDF6", "E2D2F6"), (690, "FFFBF0", "D6C2F2"), (850, "FFF8EA", "C9B2EE")])
        {
            // Fills everything to the land's end, and the next step then covers its lower part.
            // That only works from far to near.
            canvas.Round(0, y, Width, Height - Below, 0, Paints.Down(y, y + 240, Hex(top), Hex(bottom)));
            canvas.Round(0, y, Width, y + 12, 0, Paints.Down(y, y + 12, Hex("FFE58A"), Hex("E2A032")));
            canvas.Round(0, y + 12, Width, y + 26, 0, Paints.Plain(Hex("7A56C8").Fade(0.22f)));
        }
        // The sun is low behind the court.
        canvas.Oval(
            Width / 2, 441, 1500, 560,
            Paints.Around(Width / 2, 441, 700, Hex("FFE7A8").Fade(0.6f), Hex("FFD9A0").Fade(0.2f), Hex("FFD9A0").Fade(0)));
        // Half the carpet's width goes from 122.5 to 317.5 over 693 units of height, so it grows
        // by about 0.281 for each unit.
        using var carpet = Paints.Path($"M440 441 L685 441 L880 {Height - Below} L245 {Height - Below}Z");
        canvas.Shape(carpet, Paints.Down(441, 900, Hex("E23C62"), Hex("B81E4C")));
        foreach (var side in (float[])[-1, 1])
        {
            using var hem = Paints.Path(
                $"M{562.5f + side * 110} 441 L{562.5f + side * 118} 441 L{562.5f + side * 300} {Height - Below} L{562.5f + side * 280} {Height - Below}Z");
            canvas.Shape(hem, Paints.Plain(Hex("FFD65A")));
        }
        // A shadow where the carpet passes each step. The heights repeat those of the steps above,
        // and 0.281 is the carpet's slope: at 850, half the width is 122 + 409 * 0.281, or about
        // 237. If steps or carpet move, these have to follow.
        foreach (var y in (float[])[548, 690, 850])
            canvas.Round(562.5f - 122 - (y - 441) * 0.281f, y, 562.5f + 122 + (y - 441) * 0.281f, y + 14, 0, Paints.Plain(Hex("6E0F36").Fade(0.35f)));
        Corners(canvas, "5A3AA8", ("cornerTopiary", 145, 892, 210), ("cornerCups", 980, 892, 210));
    }

    /// <summary>Large things at the sides, nearer than the island. The lobby's buttons have the middle.</summary>
    private static void Corners(SKCanvas canvas, string shadow, params ReadOnlySpan<(string Picture, float X, float Foot, float Height)> things)
    {
        foreach (var (picture, x, foot, height) in things)
        {
            // The shadow is sized by the picture's height and not by its width: at 210 it is about
            // 202 wide and 42 high. It comes first, so the picture stands on it.
            canvas.Oval(x + 8, foot - 6, height * 0.96f, height * 0.2f, Paints.Plain(Hex(shadow).Fade(0.26f)));
            Stages.Put(canvas, picture, x, foot, height);
        }
    }

    /// <summary>Draws distant things so pale that they don't compete with the island.</summary>
    private static void Hazy(SKCanvas canvas, Color haze, Action draw)
    {
        // The layer is what limits the haze. SrcATop colours only where something is already
        // drawn, and without a layer of its own that would include the hills and the sky behind.
        canvas.SaveLayer();
        draw();
        canvas.DrawColor(haze.Sk(), SKBlendMode.SrcATop);
        canvas.Restore();
    }

    /// <summary>The same land in coloured light.</summary>
    public static Action<SKCanvas, Vector2> In(Color far, Color near, Action<SKCanvas, Vector2> land) => (canvas, size) =>
    {
        // Multiplies the land by the light: white changes nothing, and clear places stay clear.
        // The layer keeps the light off what is already on the canvas, such as the sky. The far
        // colour is at the upper edge and the near one at size.Y, with a blend between them.
        canvas.SaveLayer();
        land(canvas, size);
        using var light = Paints.Down(0, size.Y, far, near);
        light.BlendMode = SKBlendMode.Modulate;
        canvas.DrawPaint(light);
        canvas.Restore();
    };

    /// <summary>The same land with mist over its farthest hills, whose edges would cut through the light on them.</summary>
    public static Action<SKCanvas, Vector2> Misty(Color mist, Action<SKCanvas, Vector2> land) => (canvas, size) =>
    {
        const float top = 330, bottom = 680;
        land(canvas, size);
        // Both ends are the mist's own colour without any cover, so the strip has no visible edge.
        // It is painted onto the finished land; IslandLook.AtDusk wraps it around the darkened
        // land, so that its Night light doesn't dim the mist.
        var (none, thick) = (mist.Fade(0), mist.Fade(0.9f));
        canvas.Round(0, top, Width, bottom, 0, Paints.Down(top, bottom, none, thick, thick, none));
    };

    /// <summary>Framed and rounded, with the island as its largest thing.</summary>
    public static void View(SKCanvas canvas, IslandLook look, Sprite island, Vector2 size)
    {
        const float radius = 40;
        using var frame = new SKPathBuilder();
        frame.AddRoundRect(new SKRoundRect(new SKRect(0, 0, size.X, size.Y), radius));
        using var shape = frame.Detach();
        canvas.Save();
        canvas.ClipPath(shape, antialias: true);
        // Fills the clipped frame first. It restores the canvas itself, so the island is then
        // placed in the view's own units.
        Around(canvas, look, size, look.SkyInView);
        // The island's picture takes 98 percent of the height, starts at the upper edge and is
        // centred across: one that is 800 high gets a factor of 0.49 in a view of 400. The sprite
        // must have a Draw function.
        var growth = size.Y * 0.98f / island.Size.Y;
        canvas.Translate((size.X - island.Size.X * growth) / 2, 0);
        canvas.Scale(growth);
        island.Draw!(canvas);
        canvas.Restore();
        canvas.Round(3, 3, size.X - 3, size.Y - 3, radius - 3, Paints.Line(Color.White.Fade(0.85f), 6));
    }

    /// <summary>Sky and land, as wide as is wanted.</summary>
    public static void Around(SKCanvas canvas, IslandLook look, Vector2 size, float horizon)
    {
        var scale = size.X / Width;
        canvas.Save();
        canvas.Scale(scale);
        // The visible part in the land's units. A view of 450 by 300 has a scale of 0.4, so it
        // sees 1125 by 750.
        var seen = new Vector2(Width, size.Y / scale);
        Skies.Over(look.Sky)(canvas, seen);
        // Puts the land's height of 441 at the wanted share of the view: with 750 visible and a
        // share of 0.7, the land moves down by 84. The sky is drawn before the shift and fills the
        // whole view.
        canvas.Translate(0, seen.Y * horizon - 441);
        // Gets its full size and not the visible one, because In spreads its light over that
        // height and would otherwise give the hills other colours in a small view.
        look.Land(canvas, new Vector2(Width, Height));
        canvas.Restore();
    }

    private static Color Hex(string color) => Color.Hex(color);

    /// <summary>
    /// Later firs cover earlier ones where they overlap, so the order within a list counts too.
    /// </summary>
    private static void Firs(SKCanvas canvas, int distance, params ReadOnlySpan<(float X, float Y, float Scale)> firs)
    {
        foreach (var (x, y, scale) in firs)
            Fir.Draw(canvas, x, y, scale, distance);
    }

    /// <summary>Level at both edges, where it meets its mirrored neighbour.</summary>
    private static void Hill(SKCanvas canvas, float left, float right, string top, string bottom, float depth)
    {
        // The outer control points are as high as the edges themselves, which makes the curve
        // level there. It rises on the left to about 22 above that edge and then runs over to the
        // right one. The fill ends at Height - Below, to keep the last strip clear.
        using var hill = Paints.Path(
            $"M0 {left} C190 {left} 250 {left - 40} 420 {left - 14} S 860 {right} {Width} {right} L{Width} {Height - Below} L0 {Height - Below}Z");
        // Starts the colours a little above the curve's highest point, so none of the gradient is
        // cut off. For edges at 753 and 723 with a depth of 250, they run from 693 to 943.
        var crest = MathF.Min(left, right) - 30;
        canvas.Shape(hill, Paints.Down(crest, crest + depth, Hex(top), Hex(bottom)));
    }

    /// <summary>Pale with distance; snow on its upper half, its right side in the shade.</summary>
    internal static void Peak(SKCanvas canvas, float x, float y, float width, float height)
    {
        canvas.Save();
        canvas.Translate(x, y);
        // The peak is described with a width and height of 1, its foot at 0 and its top at 1. The
        // negative factor turns y upwards, which is why the gradients below go from 1 to smaller
        // numbers.
        canvas.Scale(width, -height);
        using var body = Paints.Path($"M-.5 0 L-.3 .4 L-.24 .43 L-.1 .8 L-.055 .84 L0 1 L.05 .9 L.09 .86 L.2 .52 L.27 .47 L.5 0Z");
        canvas.Shape(body, Paints.Down(1, 0, Hex("9FC3F1"), Hex("D9E9FD")));
        // Snow and shade repeat points of the body's outline, such as .09 .86 and .2 .52. When the
        // outline changes they must change with it, or they stick out from the mountain.
        using var snow = Paints.Path(
            $"M-.27 .415 L-.24 .43 L-.1 .8 L-.055 .84 L0 1 L.05 .9 L.09 .86 L.2 .52 L.25 .485 L.2 .4 L.16 .47 L.11 .36 L.06 .5 L.01 .38 L-.05 .52 L-.1 .4 L-.15 .47 L-.2 .35Z");
        canvas.Shape(snow, Paints.Down(1, 0.35f, Color.White, Hex("EAF3FF")));
        using var shade = Paints.Path($"M0 1 L.05 .9 L.09 .86 L.2 .52 L.27 .47 L.5 0 L.16 0 L.1 .3 L.13 .42 L.05 .6 L.07 .74 L.01 .86Z");
        canvas.Shape(shade, Paints.Plain(Hex("5B8BDB").Fade(0.2f)));
        canvas.Restore();
    }

    private static void Shore(SKCanvas canvas, float left, float right, string color)
    {
        // The same curve as in Hill, but only a band 80 deep in a single colour. Since the curves
        // agree, strips with shifted edges keep an even width; a change to one needs the same
        // change in the other.
        using var shore = Paints.Path(
            $"M0 {left} C190 {left} 250 {left - 40} 420 {left - 14} S 860 {right} {Width} {right} L{Width} {right + 80} L0 {left + 80}Z");
        canvas.Shape(shore, Paints.Plain(Hex(color)));
    }

    internal static void Sail(SKCanvas canvas, float x, float y, float scale, string color)
    {
        canvas.Save();
        // The position is a point in the hull, between its deck at -4 and its bottom at 14. The
        // sails rise from there, up to -74 times the scale.
        canvas.Translate(x, y);
        canvas.Scale(scale);
        using var sail = Paints.Path($"M2 -74 L2 -8 L44 -8 C40 -36 24 -58 2 -74Z");
        canvas.Shape(sail, Paints.Down(-74, -8, Color.White, Hex(color)));
        using var jib = Paints.Path($"M-5 -60 L-5 -8 L-30 -8 C-26 -28 -18 -46 -5 -60Z");
        canvas.Shape(jib, Paints.Plain(Color.White));
        using var hull = Paints.Path($"M-40 -4 L50 -4 L36 14 L-26 14Z");
        canvas.Shape(hull, Paints.Down(-4, 14, Hex("D9824A"), Hex("9A4F2E")));
        canvas.Restore();
    }

    /// <summary>An apple tree, 240 high; paler with each of three distances.</summary>
    internal static void Tree(SKCanvas canvas, float x, float y, float scale, int distance)
    {
        var (top, bottom, trunk) = TreeColors[distance];
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(scale);
        canvas.Oval(0, 0, 150, 20, Paints.Blur(Hex("1F7F4A").Fade(0.3f), 5));
        canvas.Round(-11, -90, 11, 3, 5, Paints.Plain(Hex(trunk)));
        // The six ovals share one gradient over the crown's full height, from -236 to -54, so they
        // melt into a single crown instead of looking like separate balls.
        foreach (var (left, up, side) in ((float, float, float)[])[
            (-50, -112, 96), (50, -110, 98), (0, -96, 92), (-34, -162, 98), (36, -164, 96), (0, -192, 92)])
            canvas.Oval(left, up, side, side * 0.92f, Paints.Down(-236, -54, Hex(top), Hex(bottom)));
        foreach (var (left, up, side) in ((float, float, float)[])[(-14, -204, 50), (-46, -166, 44), (-62, -122, 34)])
            canvas.Oval(left, up, side, side * 0.6f, Paints.Plain(Color.White.Fade(0.2f)));
        // Trees at the farthest distance carry no apples.
        foreach (var (left, up) in distance > 1 ? [] : ((float, float)[])[(28, -186), (-16, -150), (58, -134), (-58, -98), (14, -104)])
            canvas.Oval(left, up, 19, 19, Paints.Down(up - 10, up + 10, Hex("FF8A76"), Hex("DB2F48")));
        canvas.Restore();
    }

    private static void Flower(SKCanvas canvas, float x, float y, float scale, string color)
    {
        canvas.Oval(x, y + 12 * scale, 34 * scale, 9 * scale, Paints.Plain(Hex("1F7F2C").Fade(0.25f)));
        for (var i = 0; i < 5; i++)
        {
            // Five petals, 72 degrees apart, the first pointing straight up. They sit a bit closer
            // vertically than across, 8 against 9, so the flower looks slightly tilted.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5);
            canvas.Oval(x + 9 * scale * sin, y - 8 * scale * cos, 14 * scale, 13 * scale, Paints.Plain(Hex(color)));
        }
        // Yellow petals get an orange middle, as the usual yellow one would hardly show on them.
        // The comparison is with the exact text, so the colour has to be written as FFD84A.
        canvas.Oval(x, y, 11 * scale, 10 * scale, Paints.Plain(Hex(color == "FFD84A" ? "FF9F1C" : "FFC928")));
    }

    private static void Tuft(SKCanvas canvas, float x, float y, float scale)
    {
        canvas.Oval(x, y + 2 * scale, 46 * scale, 9 * scale, Paints.Plain(Hex("1F7F2C").Fade(0.25f)));
        var (low, high, near, far) = (y - 14 * scale, y - 20 * scale, 14 * scale, 22 * scale);
        // Three open strokes that are drawn as lines and not filled: the outer two start 14 from
        // the middle and bend out to 22, and the straight one between them is the highest, with 30
        // against 20.
        using var blades = Paints.Path(
            $"M{x - near} {y} Q{x - 15 * scale} {low} {x - far} {high} M{x} {y} V{y - 30 * scale} M{x + near} {y} Q{x + 15 * scale} {low} {x + far} {high}");
        canvas.Shape(blades, Paints.Line(Hex("7CD860").Fade(0.8f), 8 * scale));
    }

    /// <summary>A tower of building blocks, with the right sides in the shade. Windows and stars alternate.</summary>
    internal static void Tower(SKCanvas canvas, float x, float y, float side, string[] blocks, bool isFar)
    {
        // The position is the middle of the foot, and the blocks are listed from the bottom up.
        // With three blocks of 104 on 566, the top is at 254 and the lowest block begins at 462.
        // Each block ends 2 units early, which leaves a thin joint.
        var top = y - blocks.Length * side;
        var (light, shade) = isFar ? (Color.White.Fade(0.35f), Hex("5A37C2").Fade(0.07f)) : (Color.White.Fade(0.6f), Hex("5A37C2").Fade(0.22f));
        foreach (var (floor, color) in blocks.Index())
        {
            var up = y - (floor + 1) * side;
            canvas.Round(
                x - side / 2, up, x + side / 2, up + side - 2, side * 0.14f,
                Paints.Down(up, up + side, Hex(color), isFar ? Hex(color) : Color.Lerp(Hex(color), Hex("5A37C2"), 0.2f)));
            canvas.Round(x + side * 0.34f, up, x + side / 2, up + side - 2, side * 0.1f, Paints.Plain(shade));
            canvas.Round(x - side * 0.4f, up + side * 0.07f, x + side * 0.26f, up + side * 0.13f, side * 0.03f, Paints.Plain(light));
            if (floor % 2 == 0)
            {
                Star(canvas, x - side * 0.07f, up + side * 0.56f, side * 0.5f, Paints.Plain(light));
                continue;
            }
            canvas.Round(x - side * 0.26f, up + side * 0.24f, x + side * 0.12f, up + side * 0.84f, side * 0.19f, Paints.Plain(light));
            canvas.Round(
                x - side * 0.2f, up + side * 0.3f, x + side * 0.06f, up + side * 0.79f,
                side * 0.13f, Paints.Plain(Hex("5A37C2").Fade(isFar ? 0.2f : 0.75f)));
        }
        // The roof begins 4 units below the top, so it overlaps the highest block without a gap.
        // The darker piece drawn after it shares its tip and right corner.
        using var roof = Paints.Path(
            $"M{x - side * 0.62f} {top + 4} L{x} {top - side * 0.8f} L{x + side * 0.62f} {top + 4} Q{x} {top + side * 0.18f} {x - side * 0.62f} {top + 4}Z");
        canvas.Shape(roof, isFar ? Paints.Plain(Hex("8CCFCE")) : Paints.Down(top - side * 0.8f, top, Hex("B99CFF"), Hex("7D57EE")));
        using var dark = Paints.Path(
            $"M{x} {top - side * 0.8f} L{x + side * 0.62f} {top + 4} Q{x + side * 0.42f} {top + side * 0.08f} {x + side * 0.2f} {top + side * 0.1f}Z");
        canvas.Shape(dark, Paints.Plain(shade));
        canvas.Oval(
            x, top - side * 0.8f, side * 0.2f, side * 0.2f,
            isFar ? Paints.Plain(Hex("DDF6F0")) : Paints.Down(top - side * 0.9f, top - side * 0.7f, Hex("FFF3B8"), Hex("FFB93A")));
    }

    internal static void Star(SKCanvas canvas, float x, float y, float width, SKPaint paint)
    {
        canvas.Save();
        canvas.Translate(x, y);
        // The outline is 32 wide and goes from -16 to 14 in height. A paint with a gradient must
        // be given in these units, as it is scaled along with the star.
        canvas.Scale(width / 32);
        using var star = Paints.Path($"M0 -16 L4.4 -5.4 L16 -4.6 L7 2.8 L9.8 14 L0 8 L-9.8 14 L-7 2.8 L-16 -4.6 L-4.4 -5.4Z");
        canvas.Shape(star, paint);
        canvas.Restore();
    }

    /// <summary>A column whose base and capital are of gold. The position is that of its foot.</summary>
    private static void Column(SKCanvas canvas, float x, float y, float height, float width, bool isFar)
    {
        var (light, dark, shade) = isFar ? ("F6EEFF", "D3C3F4", 0.16f) : ("FFFFFF", "D9CBF3", 0.26f);
        var (half, top) = (width / 2, y - height);
        canvas.Round(x - half, top, x + half, y, 0, Paints.Down(top, y, Hex(light), Hex(dark)));
        // Four grooves, each 0.08 of the width. They begin at -0.4, -0.16, 0.08 and 0.32 of it
        // from the middle, so the last one ends at 0.4 and the row is symmetrical.
        for (var flute = -1; flute <= 2; flute++)
            canvas.Round(
                x + (flute * 0.24f - 0.16f) * width, top + width * 0.5f, x + (flute * 0.24f - 0.08f) * width,
                y - width * 0.5f, width * 0.04f, Paints.Plain(Hex("6A48BE").Fade(shade)));
        canvas.Round(x + half * 0.55f, top, x + half, y, 0, Paints.Plain(Hex("6A48BE").Fade(shade * 0.7f)));
        var (gold, darkGold) = isFar ? ("FFEDB8", "E6C17C") : ("FFE88E", "E09A2C");
        (float Top, float HalfWidth)[] rings =
            [(top - width * 0.12f, 0.8f), (top + width * 0.12f, 0.64f), (y - width * 0.38f, 0.64f), (y - width * 0.14f, 0.8f)];
        // Each ring is 0.26 of the width high, and the wide ones are outermost. They reach 0.12 of
        // the width beyond the shaft at both ends, so the column goes slightly below its given
        // foot.
        foreach (var (from, wide) in rings)
        {
            var to = from + width * 0.26f;
            canvas.Round(x - wide * width, from, x + wide * width, to, width * 0.1f, Paints.Down(from, to, Hex(gold), Hex(darkGold)));
        }
    }

    /// <summary>A banner with a star, on a golden rod.</summary>
    private static void Banner(SKCanvas canvas, float x, float y, float width, float length, string top, string bottom)
    {
        var half = width / 2;
        // The middle of the lower edge is pulled up by 0.8 of half the width, which cuts a notch:
        // 28 units for a banner 70 wide. The rod is drawn after the cloth and hides its upper
        // edge.
        using var cloth = Paints.Path(
            $"M{x - half} {y} L{x + half} {y} L{x + half} {y + length} L{x} {y + length - half * 0.8f} L{x - half} {y + length}Z");
        canvas.Shape(cloth, Paints.Down(y, y + length, Hex(top), Hex(bottom)));
        canvas.Shape(cloth, Paints.Line(Hex("FFD65A"), width * 0.07f));
        canvas.Round(
            x - half * 1.25f, y - width * 0.09f, x + half * 1.25f, y + width * 0.09f, width * 0.09f,
            Paints.Down(y - width * 0.09f, y + width * 0.09f, Hex("FFF0B0"), Hex("E09A2C")));
        Star(canvas, x, y + length * 0.4f, width * 0.7f, Paints.Down(-16, 14, Hex("FFF3B8"), Hex("FFC93A")));
    }

    /// <summary>Printed on the cloth, and larger where it is nearer.</summary>
    private static void Dots(SKCanvas canvas, float y, int rows, string color)
    {
        for (var row = 0; row < rows; row++)
        {
            // Every second row is shifted by 62, half the distance. Since 9 * 125 is exactly
            // Width, the even rows have a dot on each edge, and its other half comes from the
            // mirrored neighbour. The odd rows end at 1062, as far from the right edge as they
            // begin from the left, give or take one unit.
            for (var x = row % 2 * 62; x < Width + 60; x += 125)
                canvas.Oval(x, y + row * 42, 26 + row, 13 + row / 2f, Paints.Plain(Hex(color).Fade(0.3f)));
        }
    }
}
