/*
 * Fills a bubble with words and breaks them into short lines before opening it. The public Display
 * uses the usual line length, and subclasses can call the protected one with another, or pass
 * further objects to stand below the words.
 */
using Nelvora.Engine.Drawing;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Bubbles;

/// <summary>Says a sentence or two, in lines of a few words.</summary>
public class TextBubbleDisplayer : BubbleDisplayer
{
    /// <summary>
    /// The usual length of a line, in characters, handed to SeparateLinesAccordingToCharCount.
    /// </summary>
    public const int MaxCharCount = 27;

    private readonly Text text;

    public TextBubbleDisplayer(TextStyle? style = null, bool shouldChangeTextMaterial = true) : this(NewWords(style), shouldChangeTextMaterial) { }

    protected TextBubbleDisplayer(LocalizedText words, bool shouldChangeTextMaterial, params ReadOnlySpan<SceneObject> more)
        : base(Flow.Column, 20, [words, .. more])
    {
        text = words.SceneObject.Get<Text>()!;
        ShouldChangeTextMaterial = shouldChangeTextMaterial;
    }

    /// <summary>Bold, as the language's letters want it.</summary>
    public bool ShouldChangeTextMaterial { get; }

    public virtual void Display(BubbleDisplayerInfo info) => Display(info, MaxCharCount);

    protected static LocalizedText NewWords(TextStyle? style = null)
    {
        var words = Hugging(Label("", style ?? Ink, 0, lines: 2), 900);
        words.SceneObject.Get<Text>()!.AutoSize = false;
        return words;
    }

    protected void Display(BubbleDisplayerInfo info, int lineWidth)
    {
        // Text and material are set before Open, which measures the body by them. A line break
        // left at the end would add an empty line to the bubble.
        text.Value = LocalizationUtil.SeparateLinesAccordingToCharCount(info.text, lineWidth).TrimEnd('\n');
        if (ShouldChangeTextMaterial)
            LocalizationUtil.LocalizeTextMaterialBold(text);
        Open(info.transform, info.anchoredPosition, info.bubbleAnchor);
    }
}
