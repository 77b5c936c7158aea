using System.Numerics;
using Nelvora.Engine;
using SkiaSharp;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>What lies behind whole screens.</summary>
internal static class Skies
{
    /// <summary>A clear morning over hills; the rays come from the middle, where the island floats.</summary>
    public static void Day(SKCanvas canvas, Vector2 size)
    {
        var (width, height) = (size.X, size.Y);
        canvas.Round(0, 0, width, height, 0, Paints.Down(0, height * 0.86f, Hex("3C50E0"), Hex("4E86F6"), Hex("74BBFF"), Hex("A9E6FF"), Hex("E9FBFF")));
        var sun = new Vector2(width / 2, height * 0.45f);
        canvas.Round(0, 0, width, height, 0, Paints.Around(sun.X, sun.Y, height * 0.42f, White(0.34f), White(0.1f), White(0)));
        Rays(canvas, sun, height * 0.75f, 14, 0.13f);
        Hill(canvas, size, 0.76f, 0.735f, Hex("8FE3C0"), Hex("6FD3A0"));
        Hill(canvas, size, 0.765f, 0.80f, Hex("A4EC8A"), Hex("4FC35E"));
        Trees(canvas, size);
        Hill(canvas, size, 0.835f, 0.81f, Hex("9BE873"), Hex("43B552"));
    }

    /// <summary>Light from a point above the middle, so far below the upper edge.</summary>
    public static void Lit(SKCanvas canvas, Vector2 size, float sun, params ReadOnlySpan<Color> colors)
    {
        var (width, height) = (size.X, size.Y);
        canvas.Round(0, 0, width, height, 0, Paints.Down(0, height * 0.82f, colors));
        canvas.Round(0, 0, width, height, 0, Paints.Around(width / 2, sun, 560, Hex("FFF7D0").Fade(0.75f), Hex("FFF2C0").Fade(0.25f), White(0)));
        Rays(canvas, new Vector2(width / 2, sun), 1150, 14, 0.16f);
    }

    /// <summary>The same light over another land, which covers its lower end.</summary>
    /// <param name="raised">So much higher lies the land, and with it the sky's last colour.</param>
    public static Action<SKCanvas, Vector2> Over(string[] colors, float raised = 0) => (canvas, size) =>
    {
        var (width, height) = (size.X, size.Y);
        var end = MathF.Max(height * 0.8f - raised, height * 0.25f);
        canvas.Round(0, 0, width, height, 0, Paints.Down(0, end, [.. colors.Select(Hex)]));
        var sun = new Vector2(width / 2, end * 0.5625f);
        canvas.Round(0, 0, width, height, 0, Paints.Around(sun.X, sun.Y, height * 0.42f, White(0.4f), White(0.12f), White(0)));
        Rays(canvas, sun, height * 0.75f, 14, 0.13f);
    };

    /// <summary>Where a level was won.</summary>
    public static void Night(SKCanvas canvas, Vector2 size)
    {
        var (width, height) = (size.X, size.Y);
        canvas.Round(0, 0, width, height, 0, Paints.Down(0, height, Hex("2A1690"), Hex("5B3BE0"), Hex("8E6BFF"), Hex("5A8DFF"), Hex("3C50E0")));
        var star = new Vector2(width / 2, height * 0.2f);
        Rays(canvas, star, height * 0.62f, 12, 0.3f);
        canvas.Round(0, 0, width, height, 0, Paints.Around(star.X, star.Y, height * 0.3f, White(0.75f), White(0.3f), White(0)));
    }

    /// <summary>Where a chest opens: it brings its own light.</summary>
    public static void Treasure(SKCanvas canvas, Vector2 size)
    {
        var (width, height) = (size.X, size.Y);
        canvas.Round(0, 0, width, height, 0, Paints.Down(0, height, Hex("2A1690"), Hex("4E2FCF"), Hex("7C5BF0"), Hex("6A45DC"), Hex("37209C")));
        canvas.Round(0, 0, width, height, 0, Paints.Around(width / 2, height * 0.62f, height * 0.42f, Hex("B9A2FF").Fade(0.7f), Hex("9A7BFF").Fade(0.25f), White(0)));
    }

    /// <summary>Light from the middle, over any ground.</summary>
    public static void Beams(SKCanvas canvas, Vector2 size)
    {
        var middle = size / 2;
        Rays(canvas, middle, size.Y * 0.55f, 12, 0.16f);
        canvas.Round(0, 0, size.X, size.Y, 0, Paints.Around(middle.X, middle.Y, size.Y * 0.3f, White(0.34f), White(0.12f), White(0)));
    }

    /// <summary>Rays without a ground, that can turn. They are soft, and may be shown much larger.</summary>
    public static void Burst(SKCanvas canvas, float size)
    {
        var middle = new Vector2(size / 2);
        Rays(canvas, middle, size / 2, 12, 0.3f);
        canvas.Oval(middle.X, middle.Y, size, size, Paints.Around(middle.X, middle.Y, size * 0.36f, White(0.8f), White(0.3f), White(0)));
    }

    /// <summary>Behind a shop's shelves.</summary>
    public static void Market(SKCanvas canvas, Vector2 size)
    {
        var (width, height) = (size.X, size.Y);
        canvas.Round(0, 0, width, height, 0, Paints.Down(0, height, Hex("4A2BC4"), Hex("6A62F6"), Hex("59B4FF")));
        Rays(canvas, new Vector2(width / 2, height * 0.2f), height * 0.7f, 12, 0.1f);
    }

    private static Color Hex(string color) => Color.Hex(color);
    private static Color White(float alpha) => Color.White.Fade(alpha);

    private static void Rays(SKCanvas canvas, Vector2 from, float length, int count, float alpha)
    {
        var step = MathF.Tau / count;
        for (var i = 0; i < count; i++)
        {
            // Uneven ones look like light, even ones like a wheel.
            var half = step * (i % 3 == 0 ? 0.29f : i % 3 == 1 ? 0.2f : 0.24f);
            var (a, b) = (i * step - half, i * step + half);
            using var ray = Paints.Path($"M{from.X} {from.Y} L{from.X + 2 * length * MathF.Sin(a)} {from.Y - 2 * length * MathF.Cos(a)} L{from.X + 2 * length * MathF.Sin(b)} {from.Y - 2 * length * MathF.Cos(b)}Z");
            canvas.Shape(ray, Paints.Around(from.X, from.Y, length, White(alpha * 1.3f), White(alpha), White(alpha * 0.5f), White(0)));
        }
    }

    /// <summary>Fills the width; how much of it is seen, the part says that shows it.</summary>
    public static void Cloud(SKCanvas canvas, float width)
    {
        canvas.Save();
        canvas.Scale(width / 100);
        // One shape, or the parts would shine through each other.
        using var cloud = Paints.Path($"M14 45 C-4 45 -4 24 13 24 C14 8 32 2 42 12 C52 -4 78 2 78 20 C98 16 106 45 86 45Z");
        canvas.Shape(cloud, Paints.Down(0, 46, White(1), White(0.82f), White(0.35f)));
        using var puff = Paints.Path($"M22 45 C14 36 24 26 33 31 C38 20 56 20 58 31 C68 26 78 36 70 45Z");
        canvas.Shape(puff, Paints.Down(22, 46, White(0.5f), White(0.1f)));
        canvas.Restore();
    }

    private static void Hill(SKCanvas canvas, Vector2 size, float left, float right, Color top, Color bottom)
    {
        var (width, height, crest) = (size.X, size.Y, MathF.Min(left, right) * size.Y - 60);
        using var hill = Paints.Path($"M0 {left * height} C{width * 0.3f} {left * height - 70} {width * 0.62f} {right * height + 60} {width} {right * height} L{width} {height} L0 {height}Z");
        canvas.Shape(hill, Paints.Down(crest, crest + height * 0.17f, top, bottom));
    }

    /// <summary>Denser at the edges; the middle belongs to what stands there. A wide window has more of them.</summary>
    private static void Trees(SKCanvas canvas, Vector2 size)
    {
        foreach (var (edge, y, scale) in ((float, float, float)[])[(2060, 0.79f, 1.1f), (1960, 0.78f, 0.8f), (1720, 0.775f, 0.7f), (1400, 0.785f, 1),
            (1310, 0.79f, 0.8f), (1110, 0.775f, 0.7f), (1010, 0.79f, 1), (740, 0.785f, 0.75f), (640, 0.8f, 1.05f), (510, 0.79f, 0.9f), (440, 0.785f, 1.2f)])
        {
            Tree(canvas, size.X / 2 - edge, y * size.Y, scale);
            Tree(canvas, size.X / 2 + edge + 16, (y + 0.018f) * size.Y, scale * 0.92f);
        }
    }

    private static void Tree(SKCanvas canvas, float x, float y, float scale)
    {
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(scale);
        canvas.Round(-7, -30, 7, 30, 4, Paints.Plain(Hex("8A5A3A")));
        canvas.Oval(0, -62, 92, 104, Paints.Down(-114, -10, Hex("7FDC6A"), Hex("2F9E55")));
        canvas.Oval(-14, -84, 34, 30, Paints.Plain(White(0.22f)));
        canvas.Restore();
    }
}
