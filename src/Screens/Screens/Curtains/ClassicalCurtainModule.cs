/*
 * Covers the screen by sliding two wings inwards, and uncovers it by sliding them back to offset
 * 0. Both ways go through Slide, which first ends the movement that still runs, so the two never
 * pull at the same wings. The canvas group is shown before the closing and hidden once the opening
 * has completed.
 */
using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Sounds;

namespace Modules.UI.Curtain.Scripts;

/// <summary>Two wings that rest beside the screen and meet in its middle.</summary>
public sealed class ClassicalCurtainModule(CanvasGroup canvasGroup, RectTransform leftWing, RectTransform rightWing) : CurtainModuleBase
{
    private const float openDuration = 1;

    private Sequence? curtainSequence;

    public AnimationCurve closingCurve { get; init; } = AnimationCurve.EaseInOut(0, 0, 1, 1);
    public AnimationCurve openingCurve { get; init; } = AnimationCurve.EaseInOut(0, 0, 1, 1);

    public override Movement CloseCurtain()
    {
        canvasGroup.Alpha = 1;
        // Each wing is half a screen wide and rests at the edge, so this offset makes them meet:
        // 540 each on 1080 units.
        var half = GameHost.Current.Part<CanvasRenderer>().ScreenUnits.X / 2;
        return Slide(half, closingCurve, SoundFxType.CurtainClosing);
    }

    public override Movement OpenCurtain() =>
        Slide(0, openingCurve, SoundFxType.CurtainOpening).Completed(() => canvasGroup.Alpha = 0);

    private Sequence Slide(float inwards, AnimationCurve curve, SoundFxType sound)
    {
        curtainSequence?.Kill();
        curtainSequence = Move.Sequence()
            .Insert(0, rightWing.AnchoredTo(new(-inwards, 0), openDuration).Ease(curve))
            .Insert(0, leftWing.AnchoredTo(new(inwards, 0), openDuration).Ease(curve));
        Sound(sound);
        return curtainSequence;
    }
}
