/*
 * Draws a palm from back to front, moving the canvas's origin from the foot to the crown on the
 * way; the outer Save and Restore give the caller's canvas back unmoved.
 */
using Nelvora.Engine;
using SkiaSharp;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>A palm on the beach, 110 high.</summary>
internal static class Palm
{
    public static void Draw(SKCanvas canvas, float x, float y, float scale)
    {
        using var trunk = Paints.Path($"M-7 16 C-4 -14 0 -44 12 -70 L22 -66 C12 -40 9 -12 9 16Z");
        using var leaf = Paints.Path($"M0 0 C14 -22 46 -24 66 4 C46 -6 22 -4 0 0Z");
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(scale);
        canvas.Oval(10, 2, 56, 8, Paints.Blur(Color.Hex("B9823C").Fade(0.45f), 4));
        canvas.Translate(0, -14);
        canvas.Shape(trunk, Paints.Down(-70, 16, Color.Hex("D69A5C"), Color.Hex("8A5A3A")));
        // The crown sits in the middle of the trunk's top, which reaches from 12 to 22.
        canvas.Translate(17, -68);
        // A side of -1 mirrors the leaf before it is turned, so a pair needs opposite angles.
        foreach (var (turn, side) in ((float, float)[])[(-8, 1), (8, -1), (34, 1), (-34, -1), (-52, 1), (52, -1)])
        {
            canvas.Save();
            canvas.RotateDegrees(turn);
            canvas.Scale(side, 1);
            canvas.Shape(leaf, Paints.Down(-24, 6, Color.Hex("8FE45F"), Color.Hex("2B9A48")));
            canvas.Restore();
        }
        canvas.Oval(-5, 5, 13, 13, Paints.Plain(Color.Hex("8A5A3A")));
        canvas.Oval(7, 6, 13, 13, Paints.Plain(Color.Hex("A56B42")));
        canvas.Restore();
    }
}
