/*
 * Spreads one progress over several components, each with its own window of time, and sets their
 * Progress in the order they were added.
 */
namespace TechArt.BezierTool;

/// <summary>Lets several movers follow each other.</summary>
public sealed class GroupProgressComponent : ProgressComponent
{
    private readonly List<ProgressComponent> _progressComponents = [];

    /// <summary>0: one after the other. 1: all together.</summary>
    public float _progressComponentOffset { get; set; }

    public void AddProgressComponent(ProgressComponent? component)
    {
        if (component != null)
            _progressComponents.Add(component);
    }

    protected override void CheckProgressUpdate()
    {
        // An empty group returns before TakeChange is called.
        if (_progressComponents.Count == 0 || !TakeChange())
            return;
        var share = 1f / _progressComponents.Count;
        var offset = Math.Clamp(_progressComponentOffset, 0, 1);
        // The last window ends at 1 for any offset. Two components at offset 0.5 have windows of
        // 0.75, starting at 0 and 0.25, so a progress of 0.5 gives them 0.67 and 0.33.
        var width = share + (1 - share) * offset;
        for (var i = 0; i < _progressComponents.Count; i++)
            _progressComponents[i].Progress = Math.Clamp((Progress - i * share * (1 - offset)) / width, 0, 1);
    }
}
