using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Tooltip.Runtime.View;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Tutorials.Lessons;

/// <summary>The tooltips' bubble, as high as its words, beside whatever the lesson is about.</summary>
public sealed class LessonBubble : Component
{
    private static readonly TextStyle Hint = SmallInk with { Top = Color.Hex("7A4FE0"), Bottom = Color.Hex("7A4FE0") };

    private readonly TooltipParts _parts;
    private readonly SceneObject _goOn;

    /// <param name="width">How wide it is.</param>
    /// <param name="isSlim">One line between what the player goes on using, and no wider than its words.</param>
    public LessonBubble(float width, bool isSlim = false)
    {
        _parts = TooltipArt.Parts(width);
        Said = Label("", isSlim ? SmallInk : Ink.At(50), width - 80, lines: isSlim ? 1 : 2);
        var (text, column) = (Said.SceneObject.Get<Text>()!, _parts.Body.SceneObject.Get<LayoutGroup>()!);
        text.AutoSize = isSlim;
        text.Wraps = !isSlim;
        if (isSlim)
        {
            Hugging(Said, width - 80);
            column.Padding = new Margins(40, 14, 40, 14);
            column.FitsWidth = true;
        }
        _goOn = Label("Tap to go on", Hint, width - 80).SceneObject.Off();
        _parts.Body.SceneObject.Add(Said.SceneObject).Add(_goOn);
        column.Gap = new(0, 12);
        TooltipArt.Whole(_parts).With(this);
    }

    public LocalizedText Said { get; }

    /// <param name="goesOnWithTap">Whether the bubble also says that any tap leads on.</param>
    public void Say(string words, bool goesOnWithTap = false)
    {
        _goOn.Active = goesOnWithTap;
        Said.SetLocalization(words, words);
        Whole.Active = true;
        SoundManager.Instance?.PlaySoundFx(SoundFxType.TutorialSlideAppear, 0, isLooping: false);
    }

    /// <returns>Whether it hangs below the thing.</returns>
    public bool PointAt(RectTransform thing, float margin) => _parts.PointAt(Placing.RectOf(this), thing, margin);
}
