using Nelvora.Engine;
using SkiaSharp;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>What lies behind whole screens.</summary>
internal static class Skies
{
    /// <summary>Light from a point above the middle, so far below the upper edge.</summary>
    public static void Lit(SKCanvas canvas, Vector2 size, float sun, params ReadOnlySpan<Color> colors)
    {
        var (width, height) = (size.X, size.Y);
        canvas.Round(0, 0, width, height, 0, Paints.Down(0, height * 0.82f, colors));
        canvas.Round(0, 0, width, height, 0, Paints.Around(width / 2, sun, 560, Hex("FFF7D0").Fade(0.75f), Hex("FFF2C0").Fade(0.25f), White(0)));
        Rays(canvas, new Vector2(width / 2, sun), 1150, 14, 0.16f);
    }

    /// <summary>The same light over another land, which covers the lower end of the sky.</summary>
    /// <param name="raised">How much higher the land is, and with it the sky's last colour.</param>
    public static Action<SKCanvas, Vector2> Over(string[] colors, float raised = 0) => (canvas, size) =>
    {
        var (width, height) = (size.X, size.Y);
        var end = MathF.Max(height * 0.8f - raised, height * 0.25f);
        canvas.Round(0, 0, width, height, 0, Paints.Down(0, end, [.. colors.Select(Hex)]));
        var sun = new Vector2(width / 2, end * 0.5625f);
        canvas.Round(0, 0, width, height, 0, Paints.Around(sun.X, sun.Y, height * 0.42f, White(0.4f), White(0.12f), White(0)));
        Rays(canvas, sun, height * 0.75f, 14, 0.13f);
    };

    /// <summary>The sky above a won level.</summary>
    public static void Night(SKCanvas canvas, Vector2 size)
    {
        var (width, height) = (size.X, size.Y);
        canvas.Round(0, 0, width, height, 0, Paints.Down(0, height, Hex("2A1690"), Hex("5B3BE0"), Hex("8E6BFF"), Hex("5A8DFF"), Hex("3C50E0")));
        var star = new Vector2(width / 2, height * 0.2f);
        Rays(canvas, star, height * 0.62f, 12, 0.3f);
        canvas.Round(0, 0, width, height, 0, Paints.Around(star.X, star.Y, height * 0.3f, White(0.75f), White(0.3f), White(0)));
    }

    /// <summary>The background for opening chests, which bring their own light.</summary>
    public static void Treasure(SKCanvas canvas, Vector2 size)
    {
        var (width, height) = (size.X, size.Y);
        canvas.Round(0, 0, width, height, 0, Paints.Down(0, height, Hex("2A1690"), Hex("4E2FCF"), Hex("7C5BF0"), Hex("6A45DC"), Hex("37209C")));
        canvas.Round(
            0, 0, width, height, 0,
            Paints.Around(width / 2, height * 0.62f, height * 0.42f, Hex("B9A2FF").Fade(0.7f), Hex("9A7BFF").Fade(0.25f), White(0)));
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

    /// <summary>The background behind a shop's shelves. It is dark and calm, since the goods are what shines here.</summary>
    public static void Market(SKCanvas canvas, Vector2 size)
    {
        var (width, height) = (size.X, size.Y);
        canvas.Round(0, 0, width, height, 0, Paints.Down(0, height, Hex("4A2FC0"), Hex("3C27A8"), Hex("2C1C86")));
        canvas.Round(0, 0, width, height, 0, Paints.Around(width / 2, height * 0.18f, height * 0.4f, White(0.2f), White(0.08f), White(0)));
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
            using var ray = Paints.Path(
                $"M{from.X} {from.Y} L{from.X + 2 * length * MathF.Sin(a)} {from.Y - 2 * length * MathF.Cos(a)} L{from.X + 2 * length * MathF.Sin(b)} {from.Y - 2 * length * MathF.Cos(b)}Z");
            canvas.Shape(ray, Paints.Around(from.X, from.Y, length, White(alpha * 1.3f), White(alpha), White(alpha * 0.5f), White(0)));
        }
    }

    /// <summary>Fills the width; how much of it is seen, the part says that shows it.</summary>
    public static void Cloud(SKCanvas canvas, float width)
    {
        canvas.Save();
        canvas.Scale(width / 100);
        // Room for the soft rim.
        canvas.Translate(3, 1.4f);
        canvas.Scale(0.94f);
        // One shape, or the parts would shine through each other.
        using var cloud = Paints.Path(
            $"M16 42 C-4 45 -4 22 13 24 C14 8 32 2 42 12 C52 -4 78 2 78 20 C100 17 104 44 83 41 C77 46 66 46 60 42 C52 47 38 47 33 42 C28 45 20 45 16 42Z");
        var paint = Paints.Down(4, 44, White(1), White(1), Color.Hex("C6C4FA"));
        paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 0.35f);
        canvas.Shape(cloud, paint);
        canvas.Restore();
    }
}
