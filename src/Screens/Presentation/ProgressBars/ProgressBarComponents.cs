/*
 * Passes one move on to a list of bars. Each bar goes through its own ShowProgressAsync, so its
 * own scenarios run within this group's pair.
 */
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.Presentation.ProgressBars;

/// <summary>Several bars that show the same move, together or one after the other.</summary>
public sealed class ProgressBarComponents : ProgressBarComponent
{
    public List<ProgressBarComponent?> barComponents = [];
    public bool runParallel = true;

    /// <summary>If true, the other bars take as long as this one.</summary>
    public bool overrideChildTime;

    /// <summary>
    /// Evaluated anew at each use, so bars that are null or no longer alive are left out from then
    /// on.
    /// </summary>
    private IEnumerable<ProgressBarComponent> Bars => barComponents.Where(static bar => bar.Alive())!;

    public void OverridePreAndPostScenarios(ScenarioBase? preProgressScen, ScenarioBase? postProgressScen) =>
        (preProgressScenario, postProgressScenario) = (preProgressScen, postProgressScen);

    public override void SetProgress(float progress, float start, float target)
    {
        foreach (var bar in Bars)
        {
            // The times are copied here because ShowProgressAsync calls SetProgress before it
            // moves anything. UpdateProgressAsync called alone leaves the bars with the times they
            // had.
            if (overrideChildTime)
            {
                bar.maxDurationSeconds = maxDurationSeconds;
                bar.maxDownDurationSeconds = maxDownDurationSeconds;
                bar.useConstantTime = useConstantTime;
            }
            bar.SetProgress(progress, start, target);
        }
    }

    public override async Task UpdateProgressAsync(float oldProgress, float newProgress, float start, float target)
    {
        if (runParallel)
        {
            await Task.WhenAll(Bars.Select(bar => bar.ShowProgressAsync(oldProgress, newProgress, start, target)));
            return;
        }
        // The loop waits between bars, and a list that changed meanwhile would make its enumerator
        // throw, so it runs over a copy.
        foreach (var bar in Bars.ToArray())
            await bar.ShowProgressAsync(oldProgress, newProgress, start, target);
    }
}
