/*
 * Paints a hill in two layers, between which a castle can stand. Behind gives the far slope, and
 * Before the near slope with the way and its flowers on top. Both get the same ground height, and
 * Part turns each drawing into an object of equal size that takes no taps, so the layers stay
 * aligned.
 */
using Nelvora.Engine;
using Nelvora.Game.Presentation.Theme;
using SkiaSharp;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <summary>
/// The garden's last wish is on a hill, with a path down from its gate. The hill continues beyond a phone's width, so its edges are level.
/// </summary>
internal static class CastleHill
{
    /// <summary>
    /// The numbers in the paths and flower positions are coordinates within this area, with y
    /// growing downwards.
    /// </summary>
    private const float Width = 1125, Height = 520;

    /// <summary>Beds on both sides of the way.</summary>
    private static readonly (float X, float Y, float Scale, string Color)[] Flowers =
        [
            (318, 104, 1.1f, "FF86B8"), (270, 142, 1.3f, "FFFFFF"), (330, 178, 1.2f, "FFD84A"), (826, 104, 1.1f, "FFFFFF"),
            (868, 146, 1.3f, "FF86B8"), (812, 184, 1.2f, "FFD84A"), (40, 190, 1.2f, "FFFFFF"), (1084, 196, 1.2f, "FFD84A"),
        ];

    /// <summary>The top of the hill is behind the castle.</summary>
    public static SceneObject Behind(float ground) => Part(ground + 96, static (canvas, _) => Slope(canvas, "9BE873", "5CBC50"), goesOn: true);

    /// <summary>The nearer slope covers the castle's foot.</summary>
    public static SceneObject Before(float ground) => Group(0, 0,
        Part(ground + 46, static (canvas, _) => Slope(canvas, "8CDC66", "62C456"), goesOn: true),
        Part(ground + 46, static (canvas, _) => Way(canvas), goesOn: false))
            .At(0, 0);

    private static void Way(SKCanvas canvas)
    {
        // The way widens from 200 at the gate to 420 at its lower end, which makes it seem to come
        // nearer.
        using var way = Paints.Path($"M462 12 Q562 4 662 12 C730 90 660 180 770 330 L350 330 C470 190 390 110 462 12Z");
        canvas.Shape(way, Paints.Down(0, 300, Color.Hex("F3DCAA"), Color.Hex("FFF0C8")));
        // Stones are ovals with 36% of their width as height, so one of width 60 is 21.6 high and
        // seems to lie flat.
        foreach (var (x, y, width) in ((float, float, float)[])[
            (510, 46, 60), (610, 40, 64), (560, 88, 74), (660, 104, 62), (462, 130, 60), (588, 150, 80), (500, 186, 84), (650, 204, 80)])
            canvas.Oval(x, y, width, width * 0.36f, Paints.Plain(Color.Hex("D9B77C").Fade(0.7f)));
        foreach (var (x, y, scale, color) in Flowers)
            Flower(canvas, x, y, scale, color);
    }

    private static SceneObject Part(float top, Action<SKCanvas, Vector2> paint, bool goesOn)
    {
        // The group is placed by its middle, so half the height is subtracted to bring its upper
        // edge to the given top.
        var part = Group(Width, Height).At(0, top - Height / 2);
        part.Add(new Painting(paint) { GoesOn = goesOn, RaycastTarget = false });
        return part;
    }

    /// <summary>The hill ends in the meadow.</summary>
    private static void Slope(SKCanvas canvas, string top, string bottom)
    {
        // The crest is at y = 8 in the middle, and both edges are at y = 40. The last colour is
        // fully transparent, so no lower edge shows.
        using var slope = Paints.Path($"M0 40 C180 40 330 8 562 8 S945 40 {Width} 40 V{Height} H0Z");
        canvas.Shape(slope, Paints.Down(0, Height, Color.Hex(top), Color.Hex(bottom), Color.Hex("8CD470").Fade(0.8f), Color.Hex("A2DC7C").Fade(0)));
    }

    private static void Flower(SKCanvas canvas, float x, float y, float scale, string color)
    {
        // The leaves are drawn first, so the blossoms lie on them. They reach from y - 10 to y +
        // 30 times the scale, the same span as their gradient.
        canvas.Oval(x, y + 10 * scale, 74 * scale, 40 * scale, Paints.Down(y - 10 * scale, y + 30 * scale, Color.Hex("6CCB4A"), Color.Hex("3FA844")));
        foreach (var (left, up) in ((float, float)[])[(-20, 6), (0, -4), (20, 8)])
        {
            canvas.Oval(x + left * scale, y + up * scale, 22 * scale, 20 * scale, Paints.Plain(Color.Hex(color)));
            // Yellow blossoms get an orange heart, since the usual yellow one would hardly show.
            // The colour is compared as text, so it must be spelled exactly as in Flowers.
            canvas.Oval(x + left * scale, y + up * scale, 8 * scale, 8 * scale, Paints.Plain(Color.Hex(color == "FFD84A" ? "FF9F1C" : "FFC928")));
        }
    }
}
