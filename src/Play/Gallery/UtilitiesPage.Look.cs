/*
 * Builds the look of a demo page from code alone, with no picture files. The constructor stacks a
 * sky, an empty area, two lines of text and a large line of praise, and keeps in fields the parts
 * that can change later. Box, Letters and Picture make the scene objects, each of the latter two
 * starting from a Box. Picture takes its sprite from DemoSprites, which writes a small SVG for the
 * name and has the atlas bake it.
 */
using Nelvora.Core.Views;
using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;

namespace Nelvora.Game.Gallery;

public sealed partial class UtilitiesPage
{
    /// <summary>
    /// Must stay above Small: static fields are set in the order of the text, and Small would
    /// otherwise get an empty colour.
    /// </summary>
    private static readonly Color Rim = Color.Hex("331C82");
    private static readonly TextStyle Small = new(42, Color.White, Color.White, Rim, 4, 4);

    /// <summary>
    /// An empty box of 1125 by 700 in front of the sky picture, which itself is the root of the
    /// page.
    /// </summary>
    private readonly SceneObject _sky;
    private readonly Text _time = new() { Style = new TextStyle(64, Color.White, Color.Hex("FFF3DC"), Rim, 5, 5) };
    private readonly Text _coins = new() { Style = Small };
    /// <summary>
    /// The curve is a hump: it rises from 0 to 1 at the middle and falls back to 0, so a letter
    /// ends where it began.
    /// </summary>
    private readonly TmpPopInEffect _praise = new()
    {
        initalSize = 1,
        letterChangeTime = 0.12f,
        letterPopUpTime = 0.35f,
        VertexCurve = new AnimationCurve(new CurveKey(0, 0, 4, 4), new CurveKey(0.5f, 1), new CurveKey(1, 0, -4, -4)),
        CurveScale = 90,
    };

    public UtilitiesPage()
    {
        var page = Picture("sky", 0, 0).Fill();
        page.Add(_sky = Box(1125, 700).Top(200));
        page.Add(Letters(_time, 900, 90).Top(70));
        page.Add(Letters(_coins, 900, 60).Top(170));
        // Wrapping is off, so the praise stays on one line. The effect is added to the same object
        // that holds the text, not to one around it.
        var praise = Letters(new Text { Style = new TextStyle(150, Color.White, Color.Hex("FFE062"), Rim, 9, 8), Wraps = false }, 1000, 200).Top(360);
        praise.Add(_praise);
        page.Add(praise);
        page.With(this);
        page.Fill();
    }

    internal static SceneObject Box(float width, float height) => new("", new RectTransform { SizeDelta = new Vector2(width, height) });

    internal static SceneObject Letters(Text text, float width, float height)
    {
        var box = Box(width, height);
        box.Add(text);
        return box;
    }

    /// <summary>
    /// The object is named after its picture, so a lookup by name finds it.
    /// </summary>
    internal static SceneObject Picture(string name, float width, float height, ImageMode mode = ImageMode.Simple)
    {
        var box = Box(width, height);
        box.Name = name;
        box.Add(new Image { Sprite = DemoSprites.Get(name), Mode = mode });
        return box;
    }
}

internal static class DemoSprites
{
    private const string Star = "M50 6 L63 36 L95 39 L71 61 L78 93 L50 76 L22 93 L29 61 L5 39 L37 36 Z";

    /// <summary>
    /// All shapes are drawn in a square of 100 units, and the height sets how large that is baked.
    /// The border has to cover the round corners: for the panel 90 of 300 is 30 units, more than
    /// the 26 where its corner ends; for the card 45 of 120 is 37.5, more than 35. Change height
    /// and border together. An unknown name throws.
    /// </summary>
    public static Sprite Get(string name)
    {
        var (height, border, shapes) = name switch
        {
            "sky" => (600, 0, Gradient("3C50E0", "9FE3FF") + """<rect width="100" height="100" fill="url(#g)"/>"""),
            "coin" => (100, 0, Gradient("FFE062", "FF9F1C")
                + """<circle cx="50" cy="50" r="45" fill="url(#g)" stroke="#8A3C05" stroke-width="6"/><circle cx="50" cy="50" r="29" fill="none" stroke="#FFF3B0" stroke-width="6"/>"""),
            "tile" =>
                (200,
                    0,
                    Gradient("B99CFF", "7D57EE")
                        + """<rect x="3" y="3" width="94" height="94" rx="20" fill="url(#g)" stroke="#331C82" stroke-width="5"/>"""),
            "star" => (
                130,
                0,
                Gradient("FFF08A", "FFB21C") + $"""<path d="{Star}" fill="url(#g)" stroke="#8A3C05" stroke-width="5" stroke-linejoin="round"/>"""),
            "panel" =>
                (300,
                    90,
                    Gradient("FFFBF0", "FFF0D3")
                        + """<rect x="2" y="2" width="96" height="96" rx="24" fill="url(#g)" stroke="#5A37C2" stroke-width="4"/>"""),
            "card" =>
                (120,
                    45,
                    Gradient("FFFFFF", "F1E6FF")
                        + """<rect x="2" y="2" width="96" height="96" rx="33" fill="url(#g)" stroke="#C9B4F5" stroke-width="4"/>"""),
            _ => throw new ArgumentException($"the demo has no picture \"{name}\""),
        };
        var svg = $"""<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100">{shapes}</svg>""";
        // The prefix keeps these sprites apart from others in the atlas with names such as "coin"
        // or "star".
        return GameHost.Current.Part<SpriteAtlas>().BakeSvg("demo." + name, svg, height, border: new Vector4(border));
    }

    /// <summary>
    /// Defines the fill from top to bottom under the id "g", which the shapes refer to as url(#g).
    /// Each picture is an SVG of its own, so the shared id doesn't clash. Colours come without the
    /// #, which is added here.
    /// </summary>
    private static string Gradient(string top, string bottom) =>
        $"""<defs><linearGradient id="g" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#{top}"/><stop offset="1" stop-color="#{bottom}"/></linearGradient></defs>""";
}
