/*
 * Makes simple scene objects for sample pages: boxes, labels, buttons, wrapping rows and coins.
 * Key builds on Box, and Keys sets several of them in a wrapping row. Both sprites come from the
 * host's SpriteAtlas whenever they are read, so a GameHost with that part must exist before Box or
 * Coin is called.
 */
using System.Numerics;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using SkiaSharp;

namespace Nelvora.Game.Screens.Samples;

/// <summary>Plain parts for pages of the gallery that show how things move, not how they look.</summary>
internal static class SamplePieces
{
    private static readonly TextStyle Words = new(44, Color.White) { Outline = Color.Hex("331C82"), OutlineWidth = 5, ShadowY = 4 };

    /// <summary>As large as what is around it.</summary>
    public static SceneObject Layer()
    {
        var rect = new RectTransform();
        rect.Stretch();
        return new SceneObject("Layer", rect);
    }

    public static SceneObject Box(float width, float height, string color, string text = "")
    {
        // The text is also the object's name. An empty text adds no label, so such a box starts
        // without children.
        var box = new SceneObject(text, new RectTransform { SizeDelta = new Vector2(width, height) });
        box.Add(new Image { Sprite = Round, Mode = ImageMode.Sliced, Tint = Color.Hex(color) });
        if (text.Length > 0)
            box.Add(Label(text, width, height));
        return box;
    }

    public static SceneObject Label(string text, float width, float height = 100)
    {
        // The label is 20 narrower than asked, so that text fitted to it keeps off the edges: a
        // key 240 wide leaves 220 for its words.
        var label = new SceneObject("Label", new RectTransform { SizeDelta = new Vector2(width - 20, height) });
        label.Add(new Text { Value = text, Style = Words, AutoSize = true });
        return label;
    }

    public static SceneObject Key(string text, Action click, float width = 240)
    {
        var key = Box(width, 110, "2B95F3", text);
        // The button gets its clicks through this image, so the image has to take part in
        // raycasts.
        key.Get<Image>()!.RaycastTarget = true;
        key.Add(new Button()).Clicked += click;
        return key;
    }

    /// <summary>Buttons in rows, at the lower edge.</summary>
    public static SceneObject Keys(params (string Text, Action Click)[] keys)
    {
        // The height starts at 0 and grows with the rows. Four keys of 240 with three gaps of 20
        // take 1020 of the 1060, so a fifth goes to the next row.
        var rows = new SceneObject("Keys", new RectTransform { SizeDelta = new Vector2(1060, 0) });
        rows.Add(new LayoutGroup { Flow = Flow.Wrap, Gap = new Vector2(20), FitsHeight = true });
        foreach (var (text, click) in keys)
            rows.Add(Key(text, click));
        return rows.Bottom(40);
    }

    /// <summary>Parts side by side, in as many rows as they need.</summary>
    public static SceneObject Row()
    {
        // Three boxes of 320 with two gaps of 16 take 992 and fit in one row.
        var row = new SceneObject("Row", new RectTransform { SizeDelta = new Vector2(1060, 0) });
        row.Add(new LayoutGroup { Flow = Flow.Wrap, Gap = new Vector2(16), FitsHeight = true });
        return row;
    }

    public static SceneObject Coin()
    {
        var coin = new SceneObject("Coin", new RectTransform { SizeDelta = new Vector2(80) });
        coin.Add(new Image { Sprite = Gold });
        return coin;
    }

    private static Sprite Gold => GameHost.Current.Part<SpriteAtlas>().Bake("sample/coin", new Vector2(100), 0, default, static canvas =>
    {
        using var paint = new SKPaint { IsAntialias = true };
        // Painted from large to small, each disc covering the middle of the one before. What stays
        // visible of the first is a rim 6 wide, from 43 to 49.
        foreach (var (radius, color) in ((float, string)[])[(49, "8A3C05"), (43, "FFC928"), (32, "F29A12"), (27, "FFD23A")])
        {
            paint.Color = SKColor.Parse(color);
            canvas.DrawCircle(50, 50, radius, paint);
        }
    });

    /// <summary>
    /// White, so that the tint alone decides the colour. The slicing borders equal the corner
    /// radius of 40, so only the 20 in the middle stretch and the corners stay round at any larger
    /// size.
    /// </summary>
    public static Sprite Round => GameHost.Current.Part<SpriteAtlas>().Bake("sample/round", new Vector2(100), 0, new Vector4(40), static canvas =>
    {
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        canvas.DrawRoundRect(0, 0, 100, 100, 40, 40, paint);
    });
}
