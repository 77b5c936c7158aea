using System.Numerics;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using SkiaSharp;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>What is printed on a present's paper: each occasion has its own.</summary>
public enum GiftPattern { Dots, Stars, Hearts, Stripes, Waves, Cards }

public static partial class Pieces
{
    private const float BoxTop = -380, BoxWidth = 960, BoxHeight = 940, Opening = 78, Lip = 128;

    /// <summary>Somebody gives something: every gift opens like this, in front of a sky of its own.</summary>
    /// <param name="title">On the large ribbon.</param>
    /// <param name="close">Without it, there is no cross.</param>
    /// <param name="telling">Below the title.</param>
    /// <param name="box">The present, with who brings it.</param>
    /// <param name="prizes">Rise out of it.</param>
    /// <param name="button">Takes them.</param>
    public static SceneObject Giving(SceneObject title, Action? close, SceneObject telling, SceneObject box, SceneObject prizes, Button button) =>
        Moment(title, close, Burst(2600).At(0, 60), box, telling, prizes.At(0, 220), button.Bottom(FeastButton).SceneObject);

    /// <summary>An open present, as wide as the screen of a phone, and the light that comes out of it. Prizes hover there; the button stands on its front.</summary>
    /// <param name="pattern">On its paper.</param>
    /// <param name="box">The paper's colour.</param>
    /// <param name="ribbon">Around it.</param>
    /// <param name="left">An animal that looks over its edge.</param>
    /// <param name="right">And another one.</param>
    public static SceneObject GiftBox(GiftPattern pattern, Look box, Look ribbon, string left, string right)
    {
        var light = Group(1500, 1400).At(0, BoxTop + 700 - Opening / 2);
        light.Add(new Image { Sprite = Drawn("giftLight", new Vector2(300, 280), 0, static canvas => DrawGiftLight(canvas)) });
        var front = Group(BoxWidth, BoxHeight).At(0, BoxTop - BoxHeight / 2);
        front.Add(new Image { Sprite = Drawn($"giftBox {pattern} {box.Name} {ribbon.Name}", new Vector2(BoxWidth, BoxHeight), 20, canvas => DrawGiftBox(canvas, pattern, box, ribbon)) });
        return Group(0, 0, light, Behind(left, -250), Behind(right, 230), front, Twinkles(800, 500).At(0, 80)).At(0, 0);
    }

    /// <summary>Somebody who looks over the edge of a present, or of a heap.</summary>
    public static SceneObject Behind(string animal, float x)
    {
        const float size = 470;
        // Above his head there are long ears, and he waves lower than others.
        var seen = animal == "bunny" ? 0.88f : 0.75f;
        return Group(size, size, Figure($"{animal}Standing", size, 0.5f + x / PopupWidth)).At(x, BoxTop - Opening + size * (seen - 0.5f));
    }

    private static void DrawGiftLight(SKCanvas canvas)
    {
        var light = Color.Hex("FFF3C0");
        foreach (var (low, high, alpha) in ((float, float, float)[])[(88, 148, 0.26f), (80, 118, 0.26f), (66, 84, 0.3f)])
        {
            using var cone = Paints.Path($"M{150 - low} 280 L{150 + low} 280 L{150 + high} 0 L{150 - high} 0Z");
            canvas.Shape(cone, Paints.Down(0, 280, light.Fade(0), light.Fade(alpha * 0.5f), light.Fade(alpha)));
        }
    }

    private static void DrawGiftBox(SKCanvas canvas, GiftPattern pattern, Look box, Look ribbon)
    {
        const float rim = 12, inset = 34, middle = BoxWidth / 2, band = 84, face = Opening + Lip - 20;
        // Seen a little from above, there is light in it.
        using var inside = Paints.Path($"M{inset + 64} {rim} L{BoxWidth - inset - 64} {rim} L{BoxWidth - rim} {Opening + 30} L{rim} {Opening + 30}Z");
        canvas.Shape(inside, Paints.Down(0, Opening + 20, box.Rim, Color.Hex("FFE9A0")));
        canvas.Shape(inside, Paints.Line(box.Rim, rim));
        canvas.Round(inset, face, BoxWidth - inset, BoxHeight + 60, 26, Paints.Down(face, BoxHeight, box.Bottom, Color.Lerp(box.Bottom, box.Depth, 0.8f), box.Depth));
        DrawPattern(canvas, pattern, new SKRect(inset, face, BoxWidth - inset, BoxHeight));
        canvas.Round(inset, face, inset + 70, BoxHeight + 60, 20, Paints.Plain(Color.White.Fade(0.14f)));
        Band(face, BoxHeight + 60, 0);
        canvas.Round(inset, face, BoxWidth - inset, BoxHeight + 60, 26, Paints.Line(box.Rim, rim));
        canvas.Round(inset + 6, face + 20, BoxWidth - inset - 6, face + 52, 0, Paints.Down(face + 20, face + 52, box.Rim.Fade(0.45f), box.Rim.Fade(0)));
        canvas.Round(rim, Opening, BoxWidth - rim, Opening + Lip, 30, Paints.Down(Opening, Opening + Lip, box.Top, box.Bottom));
        Band(Opening, Opening + Lip, 8);
        canvas.Round(rim + 12, Opening + 12, BoxWidth - rim - 12, Opening + 34, 12, Paints.Plain(Color.White.Fade(0.38f)));
        canvas.Round(rim, Opening, BoxWidth - rim, Opening + Lip, 30, Paints.Line(box.Rim, rim));
        foreach (var side in (float[])[-1, 1])
        {
            using var end = Paints.Path(
                $"""
                M{middle + side * 20} 150 C{middle + side * 90} 200 {middle + side * 130} 260 {middle + side * 150} 340
                L{middle + side * 92} 318 L{middle + side * 56} 360 C{middle + side * 50} 290 {middle + side * 20} 220 {middle} 170Z
                """);
            canvas.Shape(end, Paints.Down(150, 360, ribbon.Bottom, ribbon.Depth));
            canvas.Shape(end, Paints.Line(ribbon.Rim, rim * 0.8f));
            using var loop = Paints.Path($"M{middle + side * 20} 142 C{middle + side * 70} 40 {middle + side * 230} 30 {middle + side * 236} 130 C{middle + side * 240} 222 {middle + side * 90} 224 {middle + side * 20} 160Z");
            canvas.Shape(loop, Paints.Down(50, 220, ribbon.Top, ribbon.Bottom));
            canvas.Shape(loop, Paints.Line(ribbon.Rim, rim * 0.8f));
            canvas.Oval(middle + side * 160, 128, 84, 50, Paints.Plain(ribbon.Depth.Fade(0.75f)));
        }
        canvas.Round(middle - 52, 96, middle + 52, 204, 40, Paints.Down(96, 204, ribbon.Top, ribbon.Bottom));
        canvas.Round(middle - 52, 96, middle + 52, 204, 40, Paints.Line(ribbon.Rim, rim * 0.8f));

        void Band(float top, float bottom, float wider)
        {
            var half = band + wider;
            canvas.Round(middle - half, top, middle + half, bottom, 0, Paints.Down(top, bottom, ribbon.Top, ribbon.Bottom));
            canvas.Round(middle - half * 0.6f, top, middle - half * 0.25f, bottom, 0, Paints.Plain(Color.White.Fade(0.25f)));
            foreach (var side in (float[])[-half, half])
                canvas.Round(middle + side - 5, top, middle + side + 5, bottom, 0, Paints.Plain(ribbon.Rim));
        }
    }

    private static void DrawPattern(SKCanvas canvas, GiftPattern pattern, SKRect area)
    {
        // In a tile of 128, from its middle; every other row begins half a tile further.
        using var motif = SKPath.ParseSvgPathData(pattern switch
        {
            GiftPattern.Stars => "M0 -38 L11 -15 L36 -12 L18 6 L22 31 L0 19 L-22 31 L-18 6 L-36 -12 L-11 -15Z",
            GiftPattern.Hearts => "M0 32 C-52 -4 -38 -42 -11 -34 C-4 -32 0 -26 0 -21 C0 -26 4 -32 11 -34 C38 -42 52 -4 0 32Z",
            GiftPattern.Stripes => "M-64 64 L0 -64 H64 L0 64Z",
            GiftPattern.Waves => "M-64 0 Q-32 -44 0 0 T64 0 V26 Q32 70 0 26 T-64 26Z",
            GiftPattern.Cards => "M-30 -28 L10 -40 Q17 -42 19 -35 L34 18 Q36 25 29 27 L-11 39 Q-18 41 -20 34 L-35 -19 Q-37 -26 -30 -28Z",
            _ => "M-27 0 A27 27 0 1 0 27 0 A27 27 0 1 0 -27 0Z",
        });
        const float tile = 128, scale = 0.8f;
        using var paint = Paints.Plain(Color.White.Fade(0.24f));
        canvas.Save();
        canvas.ClipRect(area, antialias: true);
        canvas.Translate(area.Left, area.Top);
        canvas.Scale(scale);
        for (var row = 0; row * tile * scale < area.Height + tile; row++)
        {
            for (var column = 0; column * tile * scale < area.Width + tile; column++)
            {
                canvas.Save();
                canvas.Translate((column + row % 2 * 0.5f) * tile, row * tile);
                canvas.DrawPath(motif, paint);
                canvas.Restore();
            }
        }
        canvas.Restore();
    }
}
