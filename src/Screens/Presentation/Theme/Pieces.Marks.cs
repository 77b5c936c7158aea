using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>
    /// A few words on a small plate that lies over an edge. The words keep a margin of at least 15% of the width, and a
    /// wide plate is a fifth higher than its line.
    /// </summary>
    /// <param name="look">The plate's colours. A dark one is for remarks: it has the soft plate of a timer, and grows with its words.</param>
    /// <param name="isRimmed">Use it beside tags of paler colours, where the words need an outline.</param>
    /// <param name="lines">How many lines a whole sentence may take on a dark plate, since some languages need more
    /// room. The height is that of one line.</param>
    public static LocalizedText Tag(string text, float width, Look? look = null, float height = 66, bool isRimmed = false, int lines = 1)
    {
        look ??= Pink;
        if (look == Dark)
            return Caption(text, width, height, lines);
        const float depth = 7;
        var style = (isRimmed ? Number : Words).At(height * 0.7f).On(look);
        height = width > 2 * height ? height * 1.2f : height;
        var tag = Plate(Surfaces.Raised(look, height, 22, depth), width, height);
        var words = LabelFor(tag, text, style, MathF.Min(width * 0.85f, width - MathF.Min(height * 0.7f, width * 0.3f)));
        Folding(words, height * 0.88f);
        tag.Add(words.SceneObject.At(0, depth / 2));
        return words;
    }

    private static LocalizedText Caption(string text, float width, float height, int lines)
    {
        var (style, least) = (Words.At(height * 0.6f).On(Dark), height * 1.2f);
        var plate = Plate(Surfaces.Sunk(Dark, MathF.Min(46, least / 2)), width, least);
        var words = LabelFor(plate, text, style, width - height, lines: lines);
        if (lines == 1)
            Folding(words, least * 0.88f);
        plate.Add(words.SceneObject.At(0, 0));
        plate.Add(new GrowsWithWords(words.SceneObject.Get<Text>()!, least) { MostWidth = lines > 1 ? width : 0 });
        return words;
    }

    /// <summary>Points down to the head of the player's own figure: its tip is the lower edge.</summary>
    public static SceneObject YouTag(float height = 60)
    {
        const float tip = 20, width = 156;
        var tag = Tag("You", width, Pink, height).Whole;
        return Group(width, Placing.RectOf(tag).SizeDelta.Y + tip, tag.Top(0), Pointer(Pink).Bottom(0));
    }

    /// <summary>Joins a tag with what is below it.</summary>
    public static SceneObject Pointer(Look look)
    {
        var pointer = Group(44, 28);
        pointer.Add(new Image
        {
            Sprite = Drawn($"pointer/{look.Name}", new Vector2(44, 28), 0, canvas =>
            {
                canvas.Shape(Paints.Path($"M4 5 L40 5 L22 24Z"), Paints.Plain(look.Depth));
                canvas.Shape(Paints.Path($"M4 5 L22 24 L40 5"), Paints.Line(look.Rim, 5));
            }),
        });
        return pointer;
    }

    /// <summary>A red dot with a number or "!": the one sign for what waits for the player.</summary>
    public static LocalizedText Badge(string text, float size = 54) => Disc(text, size, Red);

    /// <summary>Shows how many of something the player has. It isn't red, since nothing there is waiting for a tap.</summary>
    public static LocalizedText Owned(float size) => Disc("", size, Blue);

    /// <summary>One of a few steps, pale until it is reached.</summary>
    public static SceneObject StepDisc(int step, float size, bool isReached)
    {
        var disc = Group(size, size, Label($"{step}", isReached ? Number.On(Orange).At(size * 0.68f) : Ink.At(size * 0.68f), size).At(0, 2));
        disc.Add(new Image { Sprite = DiscArt(isReached ? Orange : Lilac) });
        return disc;
    }

    private static LocalizedText Disc(string text, float size, Look look)
    {
        var badge = Group(size, size);
        badge.Add(new Image { Sprite = DiscArt(look) });
        // An outline would leave only a hair of a sign as thin as "!".
        var number = LabelFor(badge, text, new TextStyle(size * 0.78f, Color.White), size * 0.8f);
        badge.Add(number.SceneObject.At(0, 1));
        return number;
    }

    /// <summary>Marks something new, until the player has looked at it. The red badge is for things that can be claimed now.</summary>
    public static LocalizedText NewsTag() => Tag("New!", 104, Pink, 50);

    /// <summary>A dot below pages that can be swiped. There is one for each page.</summary>
    public static SceneObject PageDot(bool isHere)
    {
        var (size, look) = isHere ? (54f, Orange) : (38f, Lilac);
        var dot = Group(size, size);
        dot.Add(new Image
        {
            Sprite = Drawn($"dot/{look.Name}", new Vector2(size), 2, canvas =>
            {
                canvas.Round(0, 0, size, size, size / 2, Paints.Plain(isHere ? look.Rim : Violet.Rim));
                canvas.Round(5, 5, size - 5, size - 5, size / 2 - 5, Paints.Down(5, size - 5, look.Top, look.Bottom));
            }),
        });
        return dot;
    }

    /// <summary>A disc with a white rim.</summary>
    internal static Sprite DiscArt(Look look) =>
        GameHost.Current.Part<SpriteAtlas>().Bake($"disc/{look.Name}", new Vector2(100), 10, default, canvas =>
        {
            canvas.Oval(50, 56, 100, 100, Paints.Blur(Surfaces.Shadow, 4));
            canvas.Oval(50, 50, 100, 100, Paints.Plain(Color.White));
            canvas.Oval(50, 50, 82, 82, Paints.Down(9, 91, look.Top, look.Bottom));
            canvas.Oval(50, 30, 52, 28, Paints.Plain(Color.White.Fade(0.25f)));
        });
}
