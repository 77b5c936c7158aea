/*
 * Shows the whole points of a progress bar as marks. SetProgress writes the target on the given
 * mark, hides all the others and then reuses or makes as many as the range needs. Each mark shows
 * itself again when its number is written.
 */
using Nelvora.Game.Presentation.ProgressBars;
using Quillfen.Nelvora.Localization;

namespace Quillfen.Nelvora.GenericProgress.Runtime;

/// <summary>Marks each whole point between start and target, the highest one first.</summary>
/// <param name="pointIndicator">Marks the target itself.</param>
/// <param name="newIndicator">Makes one more mark like it.</param>
public sealed class GenericProgressBarPointIndicatorComponent(
    GenericProgressPointIndicatorComponent? pointIndicator, Func<GenericProgressPointIndicatorComponent> newIndicator)
    : ProgressBarComponent
{
    /// <summary>
    /// Grows when more marks are needed and never shrinks; those left over stay inactive until a
    /// later call.
    /// </summary>
    private readonly List<GenericProgressPointIndicatorComponent> _pointIndicators = [];

    public int maxIndicators = 10;

    public override void SetProgress(float progress, float start, float target)
    {
        if (pointIndicator == null)
            return;
        pointIndicator.UpdatePoint((int)target);
        foreach (var mark in _pointIndicators)
            mark.SceneObject.Active = false;
        // The target has its own mark, so it is left out here: start 2 and target 6 give 3, 4 and
        // 5.
        var first = (int)start + 1;
        for (var i = 0; first + i < target && i < maxIndicators; i++)
        {
            if (i == _pointIndicators.Count)
                _pointIndicators.Add(MakeIndicator());
            // Each mark goes to the front of its siblings in turn, so the last and highest one
            // ends up first.
            _pointIndicators[i].SceneObject.SiblingIndex = 0;
            _pointIndicators[i].UpdatePoint(first + i);
        }
    }

    private GenericProgressPointIndicatorComponent MakeIndicator()
    {
        var mark = newIndicator();
        SceneObject.Add(mark.SceneObject);
        return mark;
    }

    /// <summary>Marks don't move.</summary>
    public override Task UpdateProgressAsync(float oldProgress, float newProgress, float start, float target) => Task.CompletedTask;
}

/// <summary>Writes the points that the target asks for.</summary>
public sealed class GenericProgressPointIndicatorComponent(LocalizedText? _pointText) : Component
{
    public void UpdatePoint(int points)
    {
        SceneObject.Active = true;
        _pointText?.SetNonLocalizedText($"{points}");
    }
}
