/*
 * Moves a number in the caller's units and turns it into text at each step, so the tweener needs
 * to know neither the range nor the format.
 */
namespace Nelvora.Game.Presentation.ProgressBars;

/// <summary>Counts whole numbers.</summary>
public sealed class GenericTextProgressBar : ProgressBarComponent
{
    public readonly GenericTextProgressTweener progressTweener = new();
    public ProgressBarTextFormat textCustomizer = new();

    public string GetFormattedProgressText(float progress, float start, float target) =>
        textCustomizer.ByCustomizationOptions(progress, start, target);

    public override void SetProgress(float progress, float start, float target)
    {
        ThrowIfCancellationRequested();
        progressTweener.Stop();
        progressTweener.SetProgress(progress, value => Count(value, start, target));
    }

    public override Task UpdateProgressAsync(float oldProgress, float newProgress, float start, float target)
    {
        // Not limited to 1, so a number that goes beyond the range takes longer.
        var share = target == start ? 0 : MathF.Abs(newProgress - oldProgress) / (target - start);
        // In a range from 0 to 10, a move from 0 to 20 has a share of 2 and takes twice the full
        // time, unless useConstantTime is set.
        return progressTweener.StartProgressAsync(
            oldProgress, newProgress, SecondsFor(share, newProgress > oldProgress), value => Count(value, start, target));
    }

    protected override void OnDestroy() => progressTweener.Stop();

    /// <summary>
    /// Drops the fraction, so 9.99 still reads as 9 and a number appears only once it is reached.
    /// </summary>
    private string Count(float value, float start, float target) => GetFormattedProgressText(MathF.Truncate(value), start, target);
}
