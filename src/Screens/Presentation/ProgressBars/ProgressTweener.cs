/*
 * Runs the movements behind the progress bars, one at a time for each tweener. The base class
 * holds the current tween and picks its ease; the subclasses only decide where each value goes, to
 * an accessor or into a text.
 */
using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.ProgressBars.Accessors;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Presentation.ProgressBars;

public abstract class ProgressTweener
{
    private Tween<float>? _tween;

    public Ease upEase = Ease.InOutQuad, downEase = Ease.InOutQuad;

    /// <summary>Stops the latest movement at its present value.</summary>
    public void Stop() => _tween?.Kill();

    /// <summary>
    /// The returned task stands for this movement only, not for one that replaces it later.
    /// </summary>
    protected Task Run(float from, float to, float seconds, Action<float> show)
    {
        // Two moves of one bar would fight.
        Stop();
        // Equal ends count as a way down and take downEase.
        _tween = Move.Value(from, to, seconds, show).Ease(from < to ? upEase : downEase);
        return _tween.Done;
    }
}

/// <summary>Changes the value of the accessor.</summary>
public sealed class GenericFloatProgressTweener : ProgressTweener
{
    public GenericAccessor? _genericFloatAccessor;

    private GenericAccessor Accessor => _genericFloatAccessor ?? throw new InvalidOperationException("a progress bar has no accessor to move");

    public void SetProgress(float progressNormalized) => Accessor.Value = progressNormalized;

    public Task StartProgressAsync(float fromProgressNormalized, float toProgressNormalized, float durationTimeSeconds)
    {
        // Read once, before Run stops the former movement. A missing accessor therefore throws at
        // the call, and a field changed later doesn't redirect a movement that is under way.
        var accessor = Accessor;
        return Run(fromProgressNormalized, toProgressNormalized, durationTimeSeconds, value => accessor.Value = value);
    }
}

/// <summary>Counts in a text. Without one there is nothing to wait for.</summary>
public sealed class GenericTextProgressTweener : ProgressTweener
{
    public LocalizedText? text;

    /// <summary>
    /// The text is looked up at each step, so one that is set to null midway is skipped.
    /// SetNonLocalizedText makes a TMPLocalization treat the number as plain text, so waking
    /// doesn't replace it with a translation.
    /// </summary>
    public void SetProgress(float value, Func<float, string> format) => text?.SetNonLocalizedText(format(value));
    public void SetProgressComplete(string completedText) => text?.SetNonLocalizedText(completedText);

    public Task StartProgressAsync(float startValue, float endValue, float durationSeconds, Func<float, string> format) =>
        text == null ? Task.CompletedTask : Run(startValue, endValue, durationSeconds, value => SetProgress(value, format));
}
