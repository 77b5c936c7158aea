using Nelvora.Engine.Drawing;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    private const float LineHeight = 1.16f, SmallestName = 38;

    /// <summary>The sizes for text. Smaller letters can't be read at a glance, and with more sizes it wouldn't be clear what matters most.</summary>
    private static readonly float[] Sizes = [112, 100, 86, 76, 68, 58, 50, 42];

    /// <summary>
    /// Words in the player's language, with the English words as their key. They shrink until they fit the width and the number of lines. Align is -1
    /// for where reading starts, 0 for the middle, and 1 for where reading ends.
    /// </summary>
    public static LocalizedText Label(string text, TextStyle style, float width, int align = 0, int lines = 1) =>
        LabelFor(whole: null, text, style, width, align, lines);

    /// <summary>A player's name. However long it is, its letters can be read: rather its end is missing.</summary>
    public static LocalizedText Nickname(TextStyle style, float width, int align = 0)
    {
        var name = Label("", style, width, align);
        var text = name.SceneObject.Get<Text>()!;
        text.MinSize = SmallestName;
        text.MayEndEarly = true;
        return name;
    }

    /// <summary>
    /// For a screen without a button: says what a tap anywhere does. It has the same height on all screens except
    /// boards, where it must stand above the boosters.
    /// </summary>
    public static LocalizedText TapHint(string words, bool isOnBoard = false) => Tag(words, 600, Dark, 90).Bottom(isOnBoard ? 300 : 100);

    /// <summary>Lets a long text take two lines if its letters can be larger that way. The height must be more than that of one line.</summary>
    public static LocalizedText Folding(LocalizedText label, float height)
    {
        label.SceneObject.Get<Text>()!.Wraps = true;
        Placing.RectOf(label.SceneObject).SizeDelta = Placing.RectOf(label.SceneObject).SizeDelta with { Y = height };
        return label;
    }

    /// <summary>Makes a label in a row or column only as wide as its text, up to this width.</summary>
    public static LocalizedText Hugging(LocalizedText label, float most)
    {
        label.SceneObject.Get<Text>()!.MostWidth = most;
        return label;
    }

    /// <summary>Gives labels of equal rank the same letter size, which is that of the longest text.</summary>
    public static void Alike(params IEnumerable<LocalizedText> labels)
    {
        Text[] texts = [.. labels.Select(static label => label.SceneObject.Get<Text>()!)];
        foreach (var text in texts)
            text.Peers = texts;
    }

    /// <summary>The nearest size that letters have here. Beyond them there are only single figures that fill a place.</summary>
    public static float StepOf(float size) => size > Sizes[0] ? size : Sizes.MinBy(step => MathF.Abs(step - size));

    /// <summary>A text that stands for the piece around it.</summary>
    private static TMPLocalization LabelFor(SceneObject? whole, string text, TextStyle style, float width, int align = 0, int lines = 1)
    {
        style = style.At(StepOf(style.Size));
        var label = new SceneObject(text, new RectTransform { SizeDelta = new Vector2(width, style.Size * LineHeight * lines) });
        label.Add(new Text
        {
            Value = text,
            Style = style,
            Align = align < 0 ? TextAlign.Left : align > 0 ? TextAlign.Right : TextAlign.Center,
            AutoSize = true,
            MinSize = 14,
            Wraps = lines > 1,
        });
        return label.Add(new TMPLocalization { _key = text, StandsFor = whole });
    }
}
