/*
 * Shows a preference as a switch whose knob slides between off, ratio 0, and on, ratio 1. Activate
 * jumps to the new state and SmoothActivate moves there with a tween; both stop a running tween
 * first, so that two never fight over the knob. All drawing goes through Show, which keeps knob
 * and background in step.
 */
using Nelvora.Engine;
using Nelvora.Engine.Motion;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Settings;

/// <summary>The switch of a preference.</summary>
public sealed class SwitchButtonController : Component
{
    /// <summary>
    /// Way is half of the knob's path, which runs from -Way to Way around the middle.
    /// </summary>
    private const float shiftDuration = 0.22f, Way = (SwitchWidth - SwitchHeight) / 2;
    private static readonly AnimationCurve shiftCurve = AnimationCurve.EaseInOut(0, 0, 1, 1);

    private readonly Image activeBackGroundImage;
    private readonly RectTransform dotTransform;
    private Tween<float>? activationTween;
    private float currentRatio;

    public SwitchButtonController(string name, Action click)
    {
        Pressable(Switch(out activeBackGroundImage, out var knob), name, click).SceneObject.With(this);
        SceneObject.Add(Touchable(Group(SwitchWidth, 112)).At(0, 0));
        dotTransform = Placing.RectOf(knob);
        Show(1);
    }

    /// <summary>At once.</summary>
    public void Activate(bool isActive)
    {
        Deactivate();
        Show(isActive ? 1 : 0);
    }

    /// <summary>If the switch begins halfway, it needs half the time.</summary>
    public void SmoothActivate(bool isActive)
    {
        Deactivate();
        var (from, to) = (currentRatio, isActive ? 1f : 0f);
        // From ratio 0.25 to 1 this takes 0.22 * 0.75 = 0.165 seconds. The tween is linear because
        // shiftCurve already does the easing.
        activationTween = Move.Value(0, 1, shiftDuration * MathF.Abs(from - to), time => Show(from + (to - from) * shiftCurve.Evaluate(time)))
            .Ease(Ease.Linear).Unscaled().For(SceneObject);
    }

    public void Deactivate() => activationTween?.Kill();

    private void Show(float ratio)
    {
        currentRatio = ratio;
        ratio = Math.Clamp(ratio, 0, 1);
        dotTransform.AnchoredPosition = new Vector2(float.Lerp(-Way, Way, ratio), dotTransform.AnchoredPosition.Y);
        activeBackGroundImage.Tint = Color.White.Fade(ratio);
    }
}
