/*
 * Paints two horizons, bee fields by day and a camp at night, with the parts that only they need.
 * BeeFields and Camp hand their layers to Draw, farthest first, and Draw puts each into the haze
 * of the air. Inside a layer, the order of calls decides what stands in front: pines come before
 * their ridge and are rooted behind it, while flower beds, bee houses and trees come after it.
 * FlowerBeds, MoonlitRidge and Ridge all take the same kind of list of heights, which Crest turns
 * into a curve.
 */
using Nelvora.Engine;
using SkiaSharp;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>Far from all villages.</summary>
internal static partial class Horizons
{
    /// <summary>
    /// The first three stand on the middle ridge and the larger three on the nearest one. They are
    /// painted in this order, so a nearer tent has to come later.
    /// </summary>
    private static readonly (float X, float Y, float Scale, string Color)[] Tents =
        [
            (130, 400, 0.7f, "E8788C"), (470, 446, 0.74f, "F2A65A"), (880, 440, 0.7f, "7CC4E8"),
            (160, 716, 1.2f, "F2A65A"), (600, 730, 1.1f, "E8788C"), (1000, 690, 1.2f, "7CC4E8"),
        ];

    /// <summary>Flowers in rows along the hills, and the houses of those who live on them.</summary>
    public static void BeeFields(SKCanvas canvas, Vector2 size) => Draw(canvas, "E2F6F4",
        static canvas =>
        {
            Ridge(canvas, "8CD0C8", "B4E8DC", 150, 96, 196, 130, 214, 120, 168);
            Ridge(canvas, "8CD0B4", "C0EED0", 236, 200, 262, 190, 270, 214, 230);
        },
        static canvas =>
        {
            Ridge(canvas, "8ED4A4", "C8F0C4", 340, 384, 462, 430, 462, 392, 330);
            // These heights repeat those of the ridge above. Change both together, or the beds no
            // longer run along the hill.
            FlowerBeds(canvas, 44, 26, ["FF8FB4", "FFE27A"], 340, 384, 462, 430, 462, 392, 330);
            BeeHouses(canvas, (96, 372, 0.9f, "FFD45A"), (190, 396, 0.8f, "8CD0F4"), (930, 408, 0.9f, "FF9CB4"), (1050, 356, 0.8f, "FFD45A"));
            Trees(canvas, (28, 348, 0.34f), (270, 434, 0.3f), (850, 446, 0.36f));
        },
        static canvas =>
        {
            Ridge(canvas, "92D89C", "CEF2BC", 640, 660, 730, 700, 730, 654, 624);
            FlowerBeds(canvas, 64, 38, ["FF8FB4", "FFE27A", "C99BF4"], 640, 660, 730, 700, 730, 654, 624);
            BeeHouses(
                canvas, (150, 668, 1.3f, "8CD0F4"), (262, 690, 1.2f, "FFD45A"),
                (560, 720, 1.1f, "FF9CB4"), (900, 690, 1.3f, "FFD45A"), (1020, 660, 1.2f, "8CD0F4"));
            Trees(canvas, (36, 664, 0.5f), (380, 746, 0.5f), (770, 736, 0.5f), (1096, 650, 0.5f));
        });

    /// <summary>A forest at night, with tents in its clearings.</summary>
    public static void Camp(SKCanvas canvas, Vector2 size)
    {
        Draw(canvas, "2C6CB4B0",
            static canvas =>
            {
                // The pines come before the ridge, so that it covers their feet.
                Pines(
                    canvas, (60, 200, 0.5f), (130, 214, 0.6f), (330, 150, 0.5f), (400, 146, 0.62f),
                    (470, 160, 0.5f), (760, 226, 0.56f), (830, 216, 0.46f), (980, 130, 0.6f), (1050, 122, 0.5f));
                MoonlitRidge(canvas, "2A6E9C", "3C8CB0", 196, 220, 140, 220, 210, 120, 140);
            },
            static canvas =>
            {
                Pines(
                    canvas, (36, 356, 0.8f), (250, 440, 0.7f), (330, 450, 0.86f), (560, 420, 0.7f),
                    (620, 430, 0.9f), (700, 446, 0.7f), (1000, 380, 0.8f), (1090, 350, 0.94f));
                MoonlitRidge(canvas, "1F5E8C", "3584A0", 340, 400, 460, 410, 460, 396, 330);
            },
            static canvas =>
            {
                Pines(canvas, (26, 660, 1.1f), (330, 740, 0.9f), (420, 744, 1.1f), (800, 740, 1), (890, 716, 1.16f), (1096, 650, 1.2f));
                MoonlitRidge(canvas, "1C5476", "2E7E8E", 640, 664, 730, 700, 730, 660, 624);
            });
        // Tents are painted after Draw has finished, outside its layers, so no haze dims their
        // light. They also lie over all three ridges and the pines.
        foreach (var (x, y, scale, color) in Tents)
            Tent(canvas, x, y, scale, color);
    }

    /// <summary>
    /// Soft stripes of green with loose tufts of flowers in them. They follow the ridge of these heights; the nearer a bed, the wider it is.
    /// </summary>
    private static void FlowerBeds(SKCanvas canvas, float below, float width, string[] colors, params ReadOnlySpan<float> heights)
    {
        using var crest = Crest(heights);
        // The crest stays an open line here, because it is stroked; a closed outline would also
        // get a stroke down the sides and along the bottom.
        using var bed = crest.Detach();
        canvas.Save();
        canvas.Translate(0, below);
        foreach (var (i, color) in colors.Index())
        {
            // Each colour further down is wider by 18% of the first width: 38, 44.84 and 51.68 for
            // the three beds of the nearest hill.
            var wide = width * (1 + 0.18f * i);
            canvas.Shape(bed, Paints.Line(Hex("7CCC84").Fade(0.45f), wide));
            // Three rows of tufts for each bed: their thickness, their distance from its middle,
            // and dashes with gaps, all as shares of the bed's width. The patterns repeat after
            // 13.1, 7.1 and 8 widths, so the rows seldom look alike. The largest row reaches from
            // -0.45 to 0.05, which keeps it within the bed's half width of 0.5.
            foreach (var (size, across, gaps) in ((float, float, float[])[])[
                (0.5f, -0.2f, [0.1f, 4.4f, 0.1f, 2.1f, 0.1f, 6.3f]),
                (0.36f, 0.26f, [0.1f, 1.7f, 0.1f, 5.2f]),
                (0.24f, 0.02f, [0.1f, 2.9f, 0.1f, 1.2f, 0.1f, 3.6f])])
            {
                // A dash pattern needs an even count of numbers, a dash and then a gap. The shift
                // grows with i, so tufts in neighbouring beds don't line up.
                using var apart = SKPathEffect.CreateDash([.. gaps.Select(gap => gap * wide)], i * 2.3f * wide);
                using var tufts = Paints.Line(Color.Lerp(Hex(color), Color.White, 0.15f), size * wide);
                tufts.PathEffect = apart;
                canvas.Save();
                canvas.Translate(0, across * wide);
                canvas.DrawPath(bed, tufts);
                canvas.Restore();
            }
            // The moves add up. With a width of 38 and a start of 64, the beds lie 64, about 129
            // and about 205 below the crest.
            canvas.Translate(0, wide * 1.7f);
        }
        canvas.Restore();
    }

    /// <summary>A ridge with light on its upper edge.</summary>
    private static void MoonlitRidge(SKCanvas canvas, string top, string bottom, params ReadOnlySpan<float> heights)
    {
        // The whole ridge is painted in the pale tone first. The second one, 8 lower, leaves only
        // a thin strip of it along the crest.
        Ridge(canvas, "8CC4D8", bottom, heights);
        canvas.Save();
        // Set before the move, so the clip stays where it is and cuts off the 8 by which the
        // second ridge would stick out at the bottom.
        canvas.ClipRect(new SKRect(0, 0, Lands.Width, Height - Lands.Below));
        canvas.Translate(0, 8);
        Ridge(canvas, top, bottom, heights);
        canvas.Restore();
    }

    /// <summary>Two boxes under a roof, 80 high.</summary>
    private static void BeeHouses(SKCanvas canvas, params ReadOnlySpan<(float X, float Y, float Scale, string Color)> places)
    {
        foreach (var (x, y, scale, color) in places)
        {
            // The shapes are measured from the foot of the stand, with up as negative; At puts
            // them in place.
            At(canvas, x, y, scale, () =>
            {
                foreach (var side in (float[])[-20, 20])
                    canvas.Round(side - 4, -12, side + 4, 4, 2, Paints.Plain(Hex("9A6A4A")));
                canvas.Round(-28, -38, 28, -8, 3, Paints.Plain(Hex(color)));
                canvas.Round(-28, -66, 28, -40, 3, Paints.Plain(Color.Lerp(Hex(color), Color.White, 0.45f)));
                canvas.Round(12, -66, 28, -8, 3, Paints.Plain(Hex("5A4A9C").Fade(0.14f)));
                canvas.Round(-12, -20, 12, -13, 3, Paints.Plain(Hex("7A4A3A")));
                canvas.Round(-36, -76, 36, -63, 4, Paints.Plain(Hex("FFF6E4")));
            });
        }
    }

    /// <summary>80 high; a lantern shines in it.</summary>
    private static void Tent(SKCanvas canvas, float x, float y, float scale, string color) => At(canvas, x, y, scale, () =>
    {
        // The glow and the light on the grass come first, so that the cloth stands in front of
        // them.
        canvas.Oval(0, -24, 220, 190, Paints.Around(0, -24, 100, Hex("FFD070").Fade(0.5f), Hex("FFD070").Fade(0)));
        canvas.Oval(0, 6, 230, 46, Paints.Blur(Hex("C8D878").Fade(0.7f), 5));
        canvas.Oval(0, 4, 128, 13, Paints.Plain(Hex("14304E").Fade(0.7f)));
        using var cloth = Paints.Path($"M0 -80 Q22 -30 58 2 L-58 2 Q-22 -30 0 -80Z");
        canvas.Shape(cloth, Paints.Down(-80, 2, Hex(color), Color.Lerp(Hex(color), Hex("FFE68A"), 0.5f)));
        // The right side of the cloth again, as a shade. The door comes later and stays bright.
        using var shade = Paints.Path($"M0 -80 Q22 -30 58 2 L24 2 Q10 -34 0 -80Z");
        canvas.Shape(shade, Paints.Plain(Hex("2A2A7C").Fade(0.26f)));
        using var door = Paints.Path($"M0 -58 Q7 -24 20 2 L-20 2 Q-7 -24 0 -58Z");
        canvas.Shape(door, Paints.Down(-58, 2, Hex("FFF6C0"), Hex("FFC85A")));
    });

    private static void Pines(SKCanvas canvas, params ReadOnlySpan<(float X, float Y, float Scale)> pines)
    {
        // 20 lower than the given point, whatever the scale, so that the foot sinks behind the
        // ridge that is painted next.
        foreach (var (x, y, scale) in pines)
            Fir.Draw(canvas, x, y + 20, scale, isSnowy: false);
    }
}
