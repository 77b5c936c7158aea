using System.Numerics;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Localization;
using SkiaSharp;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>From the middle of the screen to the ground of an area's land, and to the floor of a theatre.</summary>
    public const float MomentGround = -600, TheatreFloor = -430;

    /// <summary>The upper edge of a <see cref="GiftBox"/> and of a <see cref="Till"/>.</summary>
    public const float BoxTop = -330, CounterTop = -390;

    private const float BoxWidth = 960, BoxHeight = 940, Opening = 78, Lip = 128;

    /// <summary>Something begins, is won or is given: it has the whole screen, in front of a place of its own.</summary>
    /// <param name="title">On the large ribbon.</param>
    /// <param name="close">Without it, there is no cross.</param>
    /// <param name="parts">From back to front.</param>
    public static SceneObject Moment(SceneObject title, Action? close, params ReadOnlySpan<SceneObject> parts)
    {
        var moment = Group(0, 0, parts).Fill();
        moment.Add(title);
        if (close != null)
            moment.Add(IconButton("close", close, Red, 112).Corner(Vector2.One, 40, 60));
        return moment;
    }

    /// <summary>What a great moment says, above its button.</summary>
    public static LocalizedText Telling(string words, int lines = 2) => Tag(words, 980, Dark, 96, lines: lines).Bottom(FeastButton + 220);

    /// <summary>Where the prizes rise above the button, it stands below the title.</summary>
    public static LocalizedText TellingAbove(string words) => Tag(words, 900, Dark, 88, lines: 2).Top(428);

    /// <summary>Two short lines on one plate, the one that matters more above.</summary>
    public static SceneObject TellingAbove(LocalizedText first, LocalizedText second) =>
        Plate(Surfaces.Raised(Dark, 176, 26, 7), 940, 176, first.SceneObject.At(0, 40), second.SceneObject.At(0, -34));

    /// <summary>With a smaller line below, which matters less.</summary>
    public static LocalizedText Telling(string words, string more)
    {
        var telling = Telling(words, lines: 3);
        var height = Placing.RectOf(telling.Whole).SizeDelta.Y;
        telling.Whole.Add(Label(more, Words.At(42).On(Dark), 860).Bottom(height * 0.11f));
        Folding(telling, height * 0.6f).SceneObject.Top(height * 0.05f);
        return telling;
    }

    /// <summary>Somebody or something stands in the open, with its shadow.</summary>
    /// <param name="figure">Its lower edge is where it stands.</param>
    /// <param name="x">From the middle of the screen.</param>
    /// <param name="ground">From there, too.</param>
    public static SceneObject Standing(SceneObject figure, float x, float ground)
    {
        var size = Placing.RectOf(figure).SizeDelta;
        return Group(size.X, size.Y, GroundShadow(size.X * 0.92f, "2B2350").Bottom(-size.X * 0.11f), figure.At(0, 0)).At(x, ground + size.Y / 2);
    }

    /// <summary>Rays that turn slowly behind something precious.</summary>
    public static SceneObject Burst(float size)
    {
        var rays = Group(size, size);
        rays.Add(new Image { Sprite = Drawn("burst", new Vector2(400), 0, static canvas => Skies.Burst(canvas, 400)) });
        rays.Add(new Spinning(seconds: 70));
        return rays;
    }

    /// <summary>An open present, as wide as the screen of a phone, and the light that comes out of it. Prizes hover there; the button stands on its front.</summary>
    /// <param name="box">Its paper.</param>
    /// <param name="ribbon">Around it.</param>
    /// <param name="behind">Whoever looks over its edge.</param>
    public static SceneObject GiftBox(Look box, Look ribbon, params ReadOnlySpan<SceneObject> behind)
    {
        var light = Group(1500, 1400).At(0, BoxTop + 700 - Opening / 2);
        light.Add(new Image { Sprite = Drawn("giftLight", new Vector2(300, 280), 0, static canvas => DrawGiftLight(canvas)) });
        var front = Group(BoxWidth, BoxHeight).At(0, BoxTop - BoxHeight / 2);
        front.Add(new Image { Sprite = Drawn($"giftBox {box.Name} {ribbon.Name}", new Vector2(BoxWidth, BoxHeight), 20, canvas => DrawGiftBox(canvas, box, ribbon)) });
        return Group(0, 0, [light, .. behind, front, Twinkles(800, 500).At(0, 80)]).At(0, 0);
    }

    /// <summary>Somebody who looks over the edge of a present.</summary>
    public static SceneObject Behind(string animal, float x)
    {
        const float size = 470, seen = 0.62f;
        var figure = WavingFigure($"{animal}Standing", size, 0.5f + x / PopupWidth);
        figure.Add(new Breathing(phase: 0.5f + x / PopupWidth));
        return Group(size, size, figure.At(0, 0)).At(x, BoxTop - Opening + size * (seen - 0.5f));
    }

    /// <summary>A stage between curtains; whoever stands on it is lit from both sides.</summary>
    public static SceneObject Theatre() => Scene("theatre", Stages.Theatre);

    /// <summary>The shop seen from where one pays, with a counter for what was bought.</summary>
    public static SceneObject Till()
    {
        var till = Scene("till", static (canvas, size) => Stages.Counter(canvas, size, size.Y / 2 - CounterTop));
        till.Get<Painting>()!.RaycastTarget = false;
        return till;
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

    private static void DrawGiftBox(SKCanvas canvas, Look box, Look ribbon)
    {
        const float rim = 12, inset = 34, middle = BoxWidth / 2, band = 84, face = Opening + Lip - 20;
        // Seen a little from above, there is light in it.
        using var inside = Paints.Path($"M{inset + 64} {rim} L{BoxWidth - inset - 64} {rim} L{BoxWidth - rim} {Opening + 30} L{rim} {Opening + 30}Z");
        canvas.Shape(inside, Paints.Down(0, Opening + 20, box.Rim, Color.Hex("FFE9A0")));
        canvas.Shape(inside, Paints.Line(box.Rim, rim));
        canvas.Round(inset, face, BoxWidth - inset, BoxHeight + 60, 26, Paints.Down(face, BoxHeight, box.Bottom, Color.Lerp(box.Bottom, box.Depth, 0.8f), box.Depth));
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
}
