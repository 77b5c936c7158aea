/*
 * Paints one fir with its foot at a given point, as vector shapes straight on the canvas. Draw
 * moves and scales the canvas so that the foot is the origin and up is negative, then paints a
 * shadow, the trunk and the three layers of Skirts. Skirt and Snow build the outlines of each
 * layer from the same width, top and lower edge, so the snow keeps fitting its branches when a
 * layer changes.
 */
using Nelvora.Engine;
using SkiaSharp;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>A fir, mostly with snow on every branch. It is 240 high, and has three distances, each paler and bluer than the last.</summary>
internal static class Fir
{
    private static readonly (string Dark, string Light, string Trunk, string Snow)[] Distances =
        [("1F5F78", "3FA08F", "7A5468", "D5E9FF"), ("5C93BD", "86BCD3", "7C8DB5", "DDEDFF"), ("9CC3E6", "B9DAF0", "A5BFE0", "E4F1FF")];

    /// <summary>The three layers of branches, from bottom to top: half the width, the upper and the lower edge.</summary>
    private static readonly (float Wide, float Top, float Edge)[] Skirts = [(76, -132, -22), (60, -188, -84), (43, -238, -146)];

    /// <summary>
    /// The distance only picks a row of colours and has to be 0, 1 or 2; how small a far tree looks
    /// is left to the scale.
    /// </summary>
    public static void Draw(SKCanvas canvas, float x, float y, float scale, int distance = 0, bool isSnowy = true)
    {
        var (dark, light, trunk, snow) = Distances[distance];
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(scale);
        canvas.Oval(0, 2, 150, 22, Paints.Blur(Color.Hex("4B78C4").Fade(0.35f), 5));
        canvas.Round(-10, -34, 10, 2, 4, Paints.Plain(Color.Hex(isSnowy ? trunk : dark)));
        // From the bottom up, so each layer and its snow overlap the one below.
        foreach (var (wide, top, edge) in Skirts)
        {
            using var skirt = Skirt(wide, top, edge);
            canvas.Shape(skirt, Paints.Down(top, edge + 10, Color.Hex(light), Color.Hex(dark)));
            if (!isSnowy)
                continue;
            using var cover = Snow(wide, top, edge);
            canvas.Shape(cover, Paints.Down(top, edge, Color.White, Color.Hex(snow)));
        }
        canvas.Restore();
    }

    private static SKPath Skirt(float w, float t, float b) => Paints.Path(
        $"""
        M0 {t} C{w * 0.22f} {t + (b - t) * 0.42f} {w * 0.62f} {b - 26} {w} {b - 9} Q{w + 2} {b + 3} {w - 14} {b + 2} Q{w * 0.66f} {b + 15} {w * 0.4f} {b + 4} Q{w * 0.2f} {b + 17} 0 {b + 6}
        Q{-w * 0.2f} {b + 17} {-w * 0.4f} {b + 4} Q{-w * 0.66f} {b + 15} {-w + 14} {b + 2} Q{-w - 2} {b + 3} {-w} {b - 9} C{-w * 0.62f} {b - 26} {-w * 0.22f} {t + (b - t) * 0.42f} 0 {t}Z
        """);

    private static SKPath Snow(float w, float t, float b)
    {
        // The snow's middle folds hang around this height, 30% up from the lower edge: for the
        // lowest layer, -22 - 110 * 0.3 = -55.
        var e = b - (b - t) * 0.3f;
        return Paints.Path(
            $"""
            M0 {t - 3} C{w * 0.2f} {t + (b - t) * 0.4f} {w * 0.5f} {b - 36} {w * 0.74f} {b - 20} Q{w * 0.6f} {b - 12} {w * 0.46f} {b - 25} Q{w * 0.3f} {e + 22} {w * 0.16f} {e - 2}
            Q0 {e + 20} {-w * 0.2f} {e} Q{-w * 0.34f} {e + 20} {-w * 0.5f} {b - 24} Q{-w * 0.62f} {b - 12} {-w * 0.74f} {b - 20} C{-w * 0.5f} {b - 36} {-w * 0.2f} {t + (b - t) * 0.4f} 0 {t - 3}Z
            """);
    }
}
