/*
 * Paints two hills, one before the other, and strews lights, grass and flowers over them. Create
 * wraps the drawing in a scene object; Paint works from back to front, each hill followed by its
 * own plants, because later shapes cover earlier ones. Nothing is random: the picture depends on
 * the size and the constants alone, so it comes out the same each time.
 */
using Nelvora.Engine;
using Nelvora.Game.Presentation.Theme;
using SkiaSharp;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.CardsLiveOp.Runtime.View;

/// <summary>The meadow in front of the album's camp at night, with flowers and small lights in the grass.</summary>
internal static class FeastMeadow
{
    private const float Pitch = 190, Far = 1490, Near = 1960;

    private static readonly string[] Petals = ["FFB3D1", "FFE27A", "C9B4F5", "FFFFFF"];

    public static SceneObject Create()
    {
        var meadow = Group(0, 0).Fill().Stays();
        meadow.Add(new Painting(Paint) { KeptAs = "albumFeastMeadow" });
        return meadow;
    }

    private static void Paint(SKCanvas canvas, Vector2 size)
    {
        Hill(canvas, size, Far, sway: 26, "7FE08A", "2FA476", "1D7A6A");
        Scatter(canvas, size, Far + 60, rows: 4, scale: 0.8f);
        Hill(canvas, size, Near, sway: -34, "5CC98A", "23866C", "125450");
        Scatter(canvas, size, Near + 70, rows: 4, scale: 1.2f);
    }

    /// <summary>Its upper edge is lit by the fire.</summary>
    private static void Hill(SKCanvas canvas, Vector2 size, float top, float sway, string light, string upper, string lower)
    {
        // The control point lies twice as far out as the curve gets, and T mirrors it for the
        // right half. With a sway of 26 the left half rises by 26 and the right sinks by as much;
        // -34 does the reverse. The extra 20 at the sides and below keeps those edges out of the
        // picture.
        using var crest = Paints.Path(
            $"M-20 {top} Q{size.X * 0.25f} {top - 2 * sway} {size.X * 0.5f} {top} T{size.X + 20} {top} V{size.Y + 20} H-20 Z");
        canvas.Shape(crest, Paints.Down(top, size.Y, Color.Hex(upper), Color.Hex(lower)));
        canvas.Shape(crest, Paints.DownLine(9, top - 40, top + 60, Color.Hex(light).Fade(0.75f), Color.Hex(light).Fade(0)));
    }

    /// <summary>Everything stands at a place of its own, in rows that can't be seen as such.</summary>
    private static void Scatter(SKCanvas canvas, Vector2 size, float top, int rows, float scale)
    {
        for (var row = 0; row < rows; row++)
        {
            for (var column = 0; column * Pitch < size.X + Pitch; column++)
            {
                // Gives 0 to 12, fixed for each place, and both shifts the item and chooses its
                // kind: 0, 4, 8 and 12 are lights, 3, 6 and 9 tufts, the other six flowers. Row 1,
                // column 2 gives 25 % 13 = 12, a light at x = 380 + 83 + 108 = 571.
                var dice = (column * 7 + row * 11) % 13;
                var (x, y) = (column * Pitch + row * 83 % Pitch + dice * 9, top + row * 96 * scale + dice * 6);
                if (dice % 4 == 0)
                    Light(canvas, x, y, 46 * scale);
                else if (dice % 3 == 0)
                    Tuft(canvas, x, y, scale);
                else
                    Flower(canvas, x, y, 10 * scale, Petals[(row + column) % Petals.Length]);
            }
        }
    }

    private static void Light(SKCanvas canvas, float x, float y, float reach)
    {
        var warm = Color.Hex("FFE48A");
        canvas.Oval(x, y, 2 * reach, 2 * reach, Paints.Around(x, y, reach, warm.Fade(0.55f), warm.Fade(0.12f), warm.Fade(0)));
        canvas.Oval(x, y, reach * 0.34f, reach * 0.34f, Paints.Plain(Color.Hex("FFFBE0")));
    }

    private static void Flower(SKCanvas canvas, float x, float y, float radius, string petals)
    {
        for (var i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5);
            canvas.Oval(x + sin * radius, y - cos * radius, radius * 1.5f, radius * 1.5f, Paints.Plain(Color.Hex(petals).Fade(0.9f)));
        }
        // Painted last, over the inner ends of the petals: they begin at a quarter of the radius,
        // and this reaches half.
        canvas.Oval(x, y, radius, radius, Paints.Plain(Color.Hex("F2A03A")));
    }

    private static void Tuft(SKCanvas canvas, float x, float y, float scale)
    {
        using var blades = Paints.Path(
            $"M{x - 16 * scale} {y - 20 * scale} L{x} {y} L{x} {y - 30 * scale} M{x} {y} L{x + 16 * scale} {y - 20 * scale}");
        canvas.Shape(blades, Paints.Line(Color.Hex("6FD49A").Fade(0.4f), 6 * scale));
    }
}
