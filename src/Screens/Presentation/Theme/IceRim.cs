using Nelvora.Engine;
using SkiaSharp;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>A narrow rim of hoarfrost with crystals that are longest in the corners. What lies between stays as it is, only a little colder.</summary>
internal static class IceRim
{
    private const float Depth = 54, Step = 31, CornerReach = 300;

    private static readonly Color Ice = Color.Hex("A9E4FF"), Bright = Color.Hex("F4FCFF");

    public static void Draw(SKCanvas canvas, SKRect board)
    {
        canvas.Round(board.Left, board.Top, board.Right, board.Bottom, 0, Paints.Plain(Color.Hex("4FC4FF").Fade(0.05f)));
        // Each edge runs to the right, with the board below it.
        foreach (var (x, y, turn, length) in ((float, float, float, float)[])[
            (board.Left, board.Top, 0, board.Width), (board.Right, board.Top, 90, board.Height), (board.Right, board.Bottom, 180, board.Width), (board.Left, board.Bottom, 270, board.Height)])
        {
            canvas.Save();
            canvas.Translate(x, y);
            canvas.RotateDegrees(turn);
            DrawEdge(canvas, length);
            canvas.Restore();
        }
    }

    private static void DrawEdge(SKCanvas canvas, float length)
    {
        canvas.Round(0, 0, length, Depth, 0, Paints.Down(0, Depth, Bright.Fade(0.85f), Ice.Fade(0.4f), Ice.Fade(0)));
        for (var (at, i) = (0f, 0); at < length; at += Step, i++)
        {
            var corner = MathF.Max(1 - MathF.Min(at, length - at) / CornerReach, 0);
            var chance = MathF.Abs(MathF.Sin(i * 12.9898f) * 43.7f) % 1;
            DrawCrystal(canvas, at, 13 + 9 * chance + 8 * corner, 26 + 38 * chance + 74 * corner * corner, (chance - 0.5f) * 40 + (at < length / 2 ? -14 : 14) * corner);
        }
    }

    /// <summary>It leans by so many degrees, and one of its two sides lies in the light.</summary>
    private static void DrawCrystal(SKCanvas canvas, float x, float halfWidth, float length, float lean)
    {
        canvas.Save();
        canvas.Translate(x, -4);
        canvas.RotateDegrees(lean);
        foreach (var (side, color) in ((float, Color)[])[(-halfWidth, Bright.Fade(0.92f)), (halfWidth, Ice.Fade(0.88f))])
        {
            using var facet = new SKPathBuilder();
            facet.AddPoly([new(0, 0), new(side * 0.7f, 0), new(side, length * 0.55f), new(0, length)], true);
            using var path = facet.Detach();
            canvas.Shape(path, Paints.Plain(color));
        }
        canvas.Restore();
    }
}
