using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Localization;
using UI;

namespace Quillfen.Nelvora.Common;

/// <summary>Shows how much of something there is: as a bar, a turning tip and a counter, each if it is there.</summary>
public sealed partial class CommonProgressBar : Component
{
    private Tween<float>? animationTween;

    public CommonSlicedFilledImage? stepProgressImage { get; init; }
    public Image? progressImageAlternative { get; init; }
    public Text? progressCountText { get; init; }
    public Transform? _progressBarTipTransform { get; init; }
    public AnimationCurve animationCurve { get; init; } = AnimationCurve.Linear(0, 0, 1, 1);

    /// <summary>The part of the picture that the bar goes through.</summary>
    public float _remappedStartValue { get; init; }
    public float _remappedEndValue { get; init; } = 1;

    public void SetRatio(float ratio) => Show(ratio, "");

    /// <summary>Shows a part of a total. If the total is 0, the bar is empty.</summary>
    public void SetRatio(int current, int total) => SetRatio(current, total, total == 0 ? 0 : current / (float)total);

    public void SetRatio(int current, int total, float ratio) =>
        Show(ratio, current == 0 && total == 0 ? "" : $"{current.ToLocalizedIntFormatNumber("N0")}/{total.ToLocalizedIntFormatNumber("N0")}");

    /// <summary>Which whole number is shown while the bar is between two.</summary>
    public Func<float, float> CountsBy { get; set; } = MathF.Truncate;

    /// <summary>The counter steps through the whole numbers between.</summary>
    public Task PlayAnimation(int previous, int next, int total, float duration)
    {
        animationTween?.Kill();
        SetRatio(previous, total);
        animationTween = Counting(previous, next, total, duration);
        return Wait.RealSeconds(duration);
    }

    /// <summary>The same for a bar that is part of a longer way.</summary>
    public Tween<float> Counting(int previous, int next, int total, float duration) => Move.Value(
        previous, next, duration, value => SetRatio((int)CountsBy(value), total, total == 0 ? 0 : value / total))
            .For(SceneObject);

    public void PlayAnimationCountdown(float duration, float total)
    {
        animationTween?.Kill();
        SetRatio(duration / total);
        animationTween = Move.Value(duration / total, 0, duration, SetRatio).Ease(Ease.Linear).For(SceneObject);
    }

    public void TogglePauseResumeCurrentAnimation(bool pause)
    {
        if (animationTween != null)
            animationTween.IsPaused = pause;
    }

    public void Activate() => animationTween?.Kill();

    private void Show(float ratio, string count)
    {
        var value = _remappedStartValue + ratio * (_remappedEndValue - _remappedStartValue);
        Fill(value);
        if (_progressBarTipTransform != null)
            _progressBarTipTransform.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -MathF.Tau * value);
        if (progressCountText != null)
            progressCountText.Value = count;
    }

    private void Fill(float amount, bool onlyFirst = false)
    {
        if (stepProgressImage != null)
            stepProgressImage.fillAmount = amount;
        if (progressImageAlternative != null && !(onlyFirst && stepProgressImage != null))
            progressImageAlternative.FillAmount = Math.Clamp(amount, 0, 1);
    }
}
