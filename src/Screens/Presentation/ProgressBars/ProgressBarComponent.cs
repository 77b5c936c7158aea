using Nelvora.Core.Threading;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.Presentation.ProgressBars;

/// <summary>Shows how a value moves within a range. All values are in the caller's own units.</summary>
public abstract class ProgressBarComponent : CancellationTokenComponent
{
    public ScenarioBase? preProgressScenario, postProgressScenario;

    /// <summary>The time of a move over the whole range; a shorter one takes its share.</summary>
    public float maxDurationSeconds = 1, maxDownDurationSeconds = 1;

    /// <summary>A short move takes as long as one over the whole range.</summary>
    public bool useConstantTime;

    /// <summary>Shows the progress at once, without a motion.</summary>
    public abstract void SetProgress(float progress, float start, float target);
    public abstract Task UpdateProgressAsync(float oldProgress, float newProgress, float start, float target);

    /// <summary>The move with what comes before and after it. Cancelled when the bar is gone.</summary>
    public async Task ShowProgressAsync(float oldProgress, float newProgress, float start, float target)
    {
        ThrowIfCancellationRequested();
        SetProgress(oldProgress, start, target);
        await preProgressScenario.ExecuteCommandsSafe();
        ThrowIfCancellationRequested();
        await UpdateProgressAsync(oldProgress, newProgress, start, target);
        ThrowIfCancellationRequested();
        await postProgressScenario.ExecuteCommandsSafe();
    }

    public void OverrideDuration(float upDuration, float downDuration) => (maxDurationSeconds, maxDownDurationSeconds) = (upDuration, downDuration);

    /// <summary>Makes every movement take this long, however short its way is.</summary>
    public void MoveAlwaysFor(float seconds)
    {
        OverrideDuration(seconds, seconds);
        useConstantTime = true;
    }

    protected float SecondsFor(float share, bool isUp) =>
        (useConstantTime && share > 0 ? 1 : share) * (isUp ? maxDurationSeconds : maxDownDurationSeconds);
}
