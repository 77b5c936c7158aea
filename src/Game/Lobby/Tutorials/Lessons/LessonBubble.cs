using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Tooltip.Runtime.View;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Tutorials.Lessons;

/// <summary>The tooltips' bubble, as high as its words, beside whatever the lesson is about.</summary>
public sealed class LessonBubble : Component
{
    private readonly TooltipParts _parts;
    private readonly LocalizedText _words;

    public LessonBubble(float width)
    {
        _parts = TooltipArt.Parts(width);
        _words = Label("", Ink.At(50), width - 80, lines: 2);
        var text = _words.SceneObject.Get<Text>()!;
        (text.AutoSize, text.Wraps) = (false, true);
        _parts.Body.SceneObject.Add(_words.SceneObject);
        TooltipArt.Whole(_parts).With(this);
    }

    public void Say(string words)
    {
        _words.SetLocalization(words, words);
        Whole.Active = true;
    }

    /// <returns>Whether it hangs below the thing.</returns>
    public bool PointAt(RectTransform thing, float margin) => _parts.PointAt(Placing.RectOf(this), thing, margin);
}
