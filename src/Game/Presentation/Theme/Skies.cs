/*
 * Paints two backgrounds for whole screens, from back to front, so that later shapes cover earlier
 * ones. Places are fractions of the given size and follow the screen, while cloud widths, tree
 * sizes and the bends of the hills are fixed lengths. Day layers sky, sun, rays, clouds, hills and
 * trees; Night needs only a sky, rays and a glow.
 */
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
        // The gradient ends at 0.86 of the height because the hills cover the ground below.
        canvas.Round(0, 0, width, height, 0, Paints.Down(0, height * 0.86f, Hex("3C50E0"), Hex("4E86F6"), Hex("74BBFF"), Hex("A9E6FF"), Hex("E9FBFF")));
        var sun = new Vector2(width / 2, height * 0.45f);
        canvas.Round(0, 0, width, height, 0, Paints.Around(sun.X, sun.Y, height * 0.42f, White(0.34f), White(0.1f), White(0)));
        Rays(canvas, sun, height * 0.75f, 14, 0.13f);
        Cloud(canvas, width * 0.86f, height * 0.215f, 300, 0.42f);
        Cloud(canvas, width * 0.10f, height * 0.247f, 250, 0.30f);
        Cloud(canvas, width * 0.05f, height * 0.51f, 400, 0.62f);
        Cloud(canvas, width * 0.97f, height * 0.465f, 380, 0.5f);
        Cloud(canvas, width * 0.82f, height * 0.67f, 440, 0.85f);
        Cloud(canvas, width * 0.15f, height * 0.69f, 420, 0.8f);
        Hill(canvas, size, 0.76f, 0.735f, Hex("8FE3C0"), Hex("6FD3A0"));
        Hill(canvas, size, 0.765f, 0.80f, Hex("A4EC8A"), Hex("4FC35E"));
        // Painted between the second and the third hill, so the trees stand before the one and
        // behind the other.
        Trees(canvas, size);
        Hill(canvas, size, 0.835f, 0.81f, Hex("9BE873"), Hex("43B552"));
    }

    /// <summary>Where a level was won.</summary>
    public static void Night(SKCanvas canvas, Vector2 size)
    {
        var (width, height) = (size.X, size.Y);
        canvas.Round(0, 0, width, height, 0, Paints.Down(0, height, Hex("2A1690"), Hex("5B3BE0"), Hex("8E6BFF"), Hex("5A8DFF"), Hex("3C50E0")));
        var star = new Vector2(width / 2, height * 0.2f);
        Rays(canvas, star, height * 0.62f, 12, 0.3f);
        // Here the glow comes after the rays and softens the point where they meet.
        canvas.Round(0, 0, width, height, 0, Paints.Around(star.X, star.Y, height * 0.3f, White(0.75f), White(0.3f), White(0)));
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
            // half is the angle to each side of the ray's axis, and the first axis points straight
            // up. With 14 rays a step is about 25.7 degrees, so the first ray spans about 7.5 to
            // each side. Shares below 0.5 leave gaps between neighbours.
            var (a, b) = (i * step - half, i * step + half);
            // The sides run to twice the length, but the light has faded out at one length, so the
            // straight outer edge of the triangle is never seen.
            using var ray = Paints.Path($"M{from.X} {from.Y} L{from.X + 2 * length * MathF.Sin(a)} {from.Y - 2 * length * MathF.Cos(a)} L{from.X + 2 * length * MathF.Sin(b)} {from.Y - 2 * length * MathF.Cos(b)}Z");
            canvas.Shape(ray, Paints.Around(from.X, from.Y, length, White(alpha * 1.3f), White(alpha), White(alpha * 0.5f), White(0)));
        }
    }

    private static void Cloud(SKCanvas canvas, float x, float y, float width, float alpha)
    {
        canvas.Save();
        // The path is drawn in units of a hundredth of the width, with its foot at 45. Moving up
        // by 0.45 of the width puts that foot on y: for a width of 300 the origin is 135 higher,
        // and 45 times 3 leads back. The shift must precede the scaling, or it would be scaled as
        // well.
        canvas.Translate(x - width / 2, y - width * 0.45f);
        canvas.Scale(width / 100);
        // One shape, or the parts would shine through each other.
        using var cloud = Paints.Path($"M14 45 C-4 45 -4 24 13 24 C14 8 32 2 42 12 C52 -4 78 2 78 20 C98 16 106 45 86 45Z");
        canvas.Shape(cloud, Paints.Down(0, 46, White(alpha), White(alpha * 0.82f), White(alpha * 0.35f)));
        using var puff = Paints.Path($"M22 45 C14 36 24 26 33 31 C38 20 56 20 58 31 C68 26 78 36 70 45Z");
        canvas.Shape(puff, Paints.Down(22, 46, White(alpha * 0.5f), White(alpha * 0.1f)));
        canvas.Restore();
    }

    private static void Hill(SKCanvas canvas, Vector2 size, float left, float right, Color top, Color bottom)
    {
        // Smaller y is higher, so Min picks the higher end. The 60 allows for the bulge above it,
        // so that the top colour starts near the crest: ends at 0.76 and 0.735 of 2000 give 1410.
        var (width, height, crest) = (size.X, size.Y, MathF.Min(left, right) * size.Y - 60);
        // The first control point lifts the line by 70 and the second lowers it by 60, which makes
        // a swell and a dip. The shape then closes along the bottom and hides everything beneath
        // the line.
        using var hill = Paints.Path($"M0 {left * height} C{width * 0.3f} {left * height - 70} {width * 0.62f} {right * height + 60} {width} {right * height} L{width} {height} L0 {height}Z");
        canvas.Shape(hill, Paints.Down(crest, crest + height * 0.17f, top, bottom));
    }

    private static void Trees(SKCanvas canvas, Vector2 size)
    {
        foreach (var (x, y, scale) in ((float, float, float)[])[(0.045f, 0.79f, 0.9f), (0.11f, 0.785f, 1.2f), (0.9f, 0.805f, 1.1f), (0.965f, 0.80f, 0.8f)])
        {
            canvas.Save();
            // Moves the origin to the tree's place, so that the shapes below need only offsets
            // from it. The place follows the screen, the tree's size only its scale.
            canvas.Translate(x * size.X, y * size.Y);
            canvas.Scale(scale);
            canvas.Round(-7, -30, 7, 30, 4, Paints.Plain(Hex("8A5A3A")));
            // The crown reaches from 114 to 10 above the origin, the same span as its gradient;
            // change both together.
            canvas.Oval(0, -62, 92, 104, Paints.Down(-114, -10, Hex("7FDC6A"), Hex("2F9E55")));
            canvas.Oval(-14, -84, 34, 30, Paints.Plain(White(0.22f)));
            canvas.Restore();
        }
    }
}
