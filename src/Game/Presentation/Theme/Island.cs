/*
 * Paints the lobby's island from back to front: a blurred shadow, the rock, the grass with its
 * path, the hole, then flowers and bushes. Each step paints over the one before, so the order in
 * Draw decides what is hidden. Ovals are given by their centre, full width and full height. Hole
 * takes its place and size as arguments, while the other parts use fixed coordinates.
 */
using System.Numerics;
using Nelvora.Engine;
using SkiaSharp;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>The floating meadow of the lobby, 800 wide, with the hole in its middle.</summary>
internal static class Island
{
    /// <summary>
    /// The drawing uses fixed coordinates within this space, so other values here would change the
    /// frame but not scale the island.
    /// </summary>
    public const float Width = 800, Height = 560;

    public static void Draw(SKCanvas canvas)
    {
        canvas.Oval(400, 470, 560, 90, Paints.Blur(Color.Hex("1B3A9C").Fade(0.35f), 26));
        Rock(canvas);
        Meadow(canvas);
        // A dark oval behind the hole, larger and 8 lower. Before the blur it shows 13 at each
        // side, 4 above and 20 below, which sinks the hole into the grass.
        canvas.Oval(400, 198, 356, 166, Paints.Blur(Color.Hex("14521C").Fade(0.45f), 7));
        Hole(canvas, 400, 190, 330, 142);
        Flowers(canvas);
    }

    /// <summary>Purple depths with a shining rim, as wide as is wanted.</summary>
    public static void Hole(SKCanvas canvas, float x, float y, float width, float height)
    {
        // The whole oval is painted in the rim's colours; the purple then covers all but 15 at the
        // sides, 10 at the top and 9 at the bottom.
        canvas.Oval(x, y, width, height, Paints.Down(y - height / 2, y + height / 2, Color.White, Color.Hex("BFD0FF")));
        using var inside = new SKPathBuilder();
        inside.AddOval(new SKRect(x - width / 2 + 15, y - height / 2 + 10, x + width / 2 - 15, y + height / 2 - 9));
        using var path = inside.Detach();
        // Save and Restore enclose the clip; without them whatever is painted next would be cut to
        // the hole too.
        canvas.Save();
        canvas.ClipPath(path, antialias: true);
        var depth = 0f;
        foreach (var color in (string[])["A481FF", "7B52E8", "5A34C4", "3C1F93", "1E0E55"])
        {
            // Each darker layer lies lower and is narrower, and the clip cuts off what hangs over.
            // For the lobby's hole, 330 by 142, the fifth has depth 0.58: it lies about 82 lower
            // and is about 284 wide.
            canvas.Oval(x, y + depth * height, width * (1 - depth * 0.24f), height, Paints.Plain(Color.Hex(color)));
            depth += 0.145f;
        }
        canvas.Oval(x, y + height * 0.62f, width * 0.8f, height * 0.7f, Paints.Blur(Color.Hex("0D0530"), 12));
        canvas.Restore();
    }

    private static void Rock(SKCanvas canvas)
    {
        // The straight upper edge at 205 isn't seen, because Meadow paints its wider ovals over it
        // afterwards.
        using var rock = Paints.Path($"M8 205 C14 300 70 366 140 410 C170 428 186 426 214 452 C244 480 276 474 306 500 C340 530 372 548 404 548 C440 548 462 522 496 500 C526 482 556 486 586 456 C612 430 634 428 662 410 C730 366 786 300 792 205Z");
        canvas.Shape(rock, Paints.Down(230, 548, Color.Hex("C98A5E"), Color.Hex("A55F63"), Color.Hex("7C3F86")));
        canvas.Save();
        // The layer, the stones and the shade reach past the outline, so they are clipped to the
        // rock.
        canvas.ClipPath(rock, antialias: true);
        using var layer = Paints.Path($"M0 330 C120 420 240 392 400 430 C560 396 690 420 800 330 L800 372 C690 458 560 436 400 470 C240 436 120 458 0 372Z");
        canvas.Shape(layer, Paints.Plain(Color.Hex("5E2B73").Fade(0.16f)));
        foreach (var (x, y, width, height) in ((float, float, float, float)[])[(150, 340, 110, 34), (590, 376, 150, 50), (330, 452, 120, 42), (700, 318, 70, 24), (470, 500, 60, 22)])
        {
            // A dark copy 5 lower gives each stone a shaded underside.
            canvas.Oval(x, y + 5, width, height, Paints.Plain(Color.Hex("5E2B73").Fade(0.25f)));
            canvas.Oval(x, y, width, height, Paints.Plain(Color.Hex("F3C69A").Fade(0.5f)));
        }
        // Shade that the grass throws on the rock: it reaches down to 415, and the darker grass
        // painted later ends at 403.
        canvas.Oval(400, 215, 800, 400, Paints.Blur(Color.Hex("4A1E3C").Fade(0.4f), 16));
        canvas.Restore();
    }

    private static void Meadow(SKCanvas canvas)
    {
        // The darker oval ends at 403 and the lighter one at 380, so 23 of it stay visible in
        // front as the thickness of the turf.
        canvas.Oval(400, 212, 800, 382, Paints.Down(200, 400, Color.Hex("4DB43A"), Color.Hex("1F7F2C")));
        canvas.Oval(400, 190, 800, 380, Paints.Down(0, 380, Color.Hex("B4EE6B"), Color.Hex("7BD84B"), Color.Hex("52C33B")));
        canvas.Oval(400, 190, 772, 356, Paints.Line(Color.White.Fade(0.42f), 7));
        // The path's darker edge: 4 wider than the light line and 3 lower, so it shows 5 below the
        // outer front edge and nothing beyond the back one.
        canvas.Oval(400, 192, 552, 248, Paints.Line(Color.Hex("DDB35F").Fade(0.55f), 28));
        canvas.Oval(400, 189, 552, 248, Paints.Line(Color.Hex("FBE0A0"), 24));
        canvas.Oval(400, 190, 470, 208, Paints.Plain(Color.White.Fade(0.07f)));
    }

    private static void Flowers(SKCanvas canvas)
    {
        foreach (var (x, y, color) in ((float, float, string)[])[(322, 40, "FFFFFF"), (655, 124, "FFD84A"), (636, 258, "FF86B8"), (506, 318, "FFFFFF"), (288, 308, "FFD84A"), (150, 236, "FF86B8"), (92, 150, "FFFFFF"), (472, 30, "FF86B8"), (236, 92, "FFD84A")])
        {
            canvas.Oval(x, y + 9, 26, 8, Paints.Plain(Color.Hex("14521C").Fade(0.25f)));
            for (var i = 0; i < 5; i++)
            {
                // Five petals, 72 degrees apart, with the first straight up. The reach is 7.5
                // sideways but 6 upwards, so the flower lies flat like the meadow.
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5);
                canvas.Oval(x + 7.5f * sin, y - 6 * cos, 11, 10, Paints.Plain(Color.Hex(color)));
            }
            // Yellow petals get an orange middle, since the usual yellow one would hardly stand
            // out.
            canvas.Oval(x, y, 9, 8, Paints.Plain(Color.Hex(color == "FFD84A" ? "FF9F1C" : "FFC928")));
        }
        foreach (var (x, y, scale) in ((float, float, float)[])[(98, 208, 1), (716, 214, 1.1f)])
            Bush(canvas, new Vector2(x, y), scale);
    }

    private static void Bush(SKCanvas canvas, Vector2 at, float scale)
    {
        canvas.Oval(at.X, at.Y + 20 * scale, 104 * scale, 20 * scale, Paints.Blur(Color.Hex("14521C").Fade(0.5f), 5));
        // The largest ball comes last and so lies in front of the two at the sides.
        foreach (var (x, y, side) in ((float, float, float)[])[(-26, 2, 46), (26, 3, 44), (0, -10, 58)])
        {
            // The gradient starts at each ball's own upper edge. For the bush at 208 with scale 1,
            // the ball (0, -10, 58) runs from 169 to 227.
            var (middle, top) = (at + new Vector2(x, y) * scale, at.Y + (y - side / 2) * scale);
            canvas.Oval(middle.X, middle.Y, side * scale, side * scale, Paints.Down(top, top + side * scale, Color.Hex("8FE45F"), Color.Hex("34A23C")));
        }
    }
}
