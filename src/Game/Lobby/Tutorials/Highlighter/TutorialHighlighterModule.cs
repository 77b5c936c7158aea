/*
 * Draws the overlay that points the player to one spot on the screen. The constructor builds it
 * hidden; ShowStep places its pieces and fills in the texts and pictures, then AppearAfter waits,
 * starts the hand's animation and makes it visible. Hide stops the animation and switches the
 * overlay off.
 */
using Nelvora.Engine.Motion;
using Quillfen.Nelvora.Localization;
using Tutorial.UIHighlighter.Scripts.Data;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Tutorial.UIHighlighter.Scripts;

/// <summary>Darkens all but a hole, in which the thing is seen, with a hand that beats and a hint.</summary>
public sealed class TutorialHighlighterModule : Component
{
    private const float HandSmall = 0.97f, HandLarge = 1.2f;

    private readonly SceneObject holeRectTransform, handRectTransform, textRectTransform, container;
    private readonly LocalizedText tutorialText = Label("", LargeInk, 0, lines: 3);
    private readonly Image tutorialImage = Icon("info", 100), cursorImage = Icon("hand", 200);
    private Movement? _handAnimation;

    public TutorialHighlighterModule()
    {
        holeRectTransform = DarkAround(Group(0, 0));
        handRectTransform = Group(0, 0, cursorImage.At(0, 0));
        textRectTransform = Panel(0, 0, tutorialText.Fill(50), tutorialImage.Top(-60));
        container = Group(0, 0, holeRectTransform, textRectTransform, handRectTransform).Fill();
        // The component sits on the outer group and only the inner container is switched, so
        // hiding the overlay leaves the component's own object active.
        Group(0, 0, container.Off()).Fill().With(this);
    }

    /// <summary>Appears after its delay, even while the game is paused.</summary>
    public void ShowStep(TutorialStepData step)
    {
        step.holeAnchoredData.ApplyTo(Placing.RectOf(holeRectTransform));
        step.handAnchoredData.ApplyTo(Placing.RectOf(handRectTransform));
        step.textAnchoredData.ApplyTo(Placing.RectOf(textRectTransform));
        tutorialText.SetLocalization(step.hintText, step.hintText);
        // A step without a picture keeps the one set before; the cursor below works the same way.
        if (step.sprite is { } picture)
            tutorialImage.Sprite = Picture(picture);
        if (step.cursorSprite is { } cursor)
            cursorImage.Sprite = Picture(cursor);
        AppearAfter(step.delay).Forget();
    }

    /// <summary>
    /// An id without step data leaves the overlay as it is.
    /// </summary>
    public void SetTutorialStepController(int stepId)
    {
        if (TutorialStepData.GetTutorialStepData(stepId) is { } step)
            ShowStep(step);
    }

    public void Hide()
    {
        _handAnimation?.Kill();
        container.Active = false;
    }

    private async Task AppearAfter(float delay)
    {
        await Wait.RealSeconds(delay, Token);
        // ShowStep may be called again while the hand still beats; without this, two endless
        // animations would drive the same scale.
        _handAnimation?.Kill();
        var hand = handRectTransform.Transform;
        // Sets the lower end of the beat: the loop swings between 0.97 and 1.2. Without it, a new
        // loop would start from whatever scale the last one stopped at.
        hand.LocalScale = new Vector3(HandSmall);
        _handAnimation = hand.ScaleTo(HandLarge, 1).Loop(mode: LoopMode.BackAndForth).Unscaled();
        container.Active = true;
    }
}
