/*
 * Turns values in the caller's units into shares of the range and passes them to the tweener,
 * which writes them to its accessor.
 */
namespace Nelvora.Game.Presentation.ProgressBars;

/// <summary>Fills, fades, turns or moves something.</summary>
public sealed class GenericFloatProgressBar : ProgressBarComponent
{
    public readonly GenericFloatProgressTweener progressTweener = new();

    public override void SetProgress(float progress, float start, float target)
    {
        ThrowIfCancellationRequested();
        progressTweener.Stop();
        progressTweener.SetProgress(ShareOf(progress, start, target));
    }

    public override Task UpdateProgressAsync(float oldProgress, float newProgress, float start, float target)
    {
        // In a range from 0 to 50, a move from 10 to 35 has a share of 0.5 and takes half of the
        // full time.
        var share = target == start ? 0 : Math.Clamp(MathF.Abs(newProgress - oldProgress) / (target - start), 0, 1);
        return progressTweener.StartProgressAsync(
            ShareOf(oldProgress, start, target), ShareOf(newProgress, start, target), SecondsFor(share, newProgress > oldProgress));
    }

    protected override void OnDestroy() => progressTweener.Stop();

    /// <summary>
    /// Isn't limited: 60 in a range from 0 to 50 gives 1.2. An empty range gives 0, not a division
    /// by zero.
    /// </summary>
    private static float ShareOf(float progress, float start, float target) => target == start ? 0 : (progress - start) / (target - start);
}
