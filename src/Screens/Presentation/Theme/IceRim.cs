using Nelvora.Engine;
using SkiaSharp;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>Hoarfrost that lies softly along the edges and grows in from the corners as fans of crystals.</summary>
internal static class IceRim
{
    private static readonly Color Ice = Color.Hex("A9E4FF"), Bright = Color.Hex("F4FCFF");

    /// <summary>The last lie above the others.</summary>
    private static readonly (float Turn, float Length, float HalfWidth)[] Fan =
        [(-5, 190, 17), (-84, 205, 17), (-17, 118, 20), (-72, 126, 20), (-29, 236, 23), (-61, 222, 23), (-45, 150, 30)];

    public static void Draw(SKCanvas canvas, SKRect board)
    {
        canvas.Save();
        FillBesideBars(canvas, board);
        canvas.ClipRect(board);
        canvas.Round(board.Left, board.Top, board.Right, board.Bottom, 0, Paints.Plain(Color.Hex("4FC4FF").Fade(0.05f)));
        AlongEdges(canvas, board, length => DrawRime(canvas, length));
        AlongEdges(canvas, board, _ => DrawFan(canvas));
        canvas.Restore();
    }

    /// <summary>The ice that stays during play: small crystals around a clear board.</summary>
    public static void DrawCorners(SKCanvas canvas, SKRect board)
    {
        canvas.Save();
        FillBesideBars(canvas, board);
        canvas.ClipRect(board);
        AlongEdges(canvas, board, _ =>
        {
            canvas.Scale(0.5f);
            DrawFan(canvas);
        });
        canvas.Restore();
    }

    /// <summary>The bars above and below the board have round corners, and the ice reaches behind them.</summary>
    private static void FillBesideBars(SKCanvas canvas, SKRect board)
    {
        foreach (var x in (float[])[board.Left, board.Right - Pieces.BarCorner])
            foreach (var (top, from, to) in ((float, Color, Color)[])[(board.Top - Pieces.BarCorner, Ice, Bright), (board.Bottom, Bright, Ice)])
                canvas.Round(x, top, x + Pieces.BarCorner, top + Pieces.BarCorner, 0, Paints.Down(top, top + Pieces.BarCorner, from, to));
    }

    /// <summary>Each edge runs to the right, with the board below it, and begins in a corner.</summary>
    private static void AlongEdges(SKCanvas canvas, SKRect board, Action<float> draw)
    {
        foreach (var (x, y, turn, length) in ((float, float, float, float)[])
            [
                (board.Left, board.Top, 0, board.Width), (board.Right, board.Top, 90, board.Height),
                (board.Right, board.Bottom, 180, board.Width), (board.Left, board.Bottom, 270, board.Height)])
        {
            canvas.Save();
            canvas.Translate(x, y);
            canvas.RotateDegrees(turn);
            draw(length);
            canvas.Restore();
        }
    }

    private static void DrawFan(SKCanvas canvas) =>
        Array.ForEach(Fan, crystal => DrawCrystal(canvas, crystal.HalfWidth, crystal.Length, crystal.Turn));

    /// <summary>Cushions of different sizes, thickest near the corners.</summary>
    private static void DrawRime(SKCanvas canvas, float length)
    {
        canvas.Round(0, 0, length, 70, 0, Paints.Down(0, 70, Bright.Fade(0.7f), Ice.Fade(0.3f), Ice.Fade(0)));
        for (var (at, i) = (0f, 1); at < length; i++)
        {
            var chance = MathF.Abs(MathF.Sin(i * 12.9898f) * 43.7f) % 1;
            var corner = MathF.Max(1 - MathF.Min(at, length - at) / 360, 0);
            var width = 90 + 130 * chance;
            canvas.Oval(at + width / 2, -4, width * 1.3f, 34 + 44 * chance + 60 * corner, Paints.Plain(Bright.Fade(0.5f)));
            canvas.Oval(at + width / 2, -4, width, 14 + 26 * chance + 40 * corner, Paints.Plain(Color.White.Fade(0.75f)));
            at += width * 0.8f;
        }
    }

    /// <summary>Draws a crystal that leans by this many degrees, with one of its two sides in the light.</summary>
    private static void DrawCrystal(SKCanvas canvas, float halfWidth, float length, float lean)
    {
        canvas.Save();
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
