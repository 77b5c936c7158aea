/*
 * Draws one progress bar with its milestones, and either sets it at once or animates it to a new
 * value. Initialize comes first: it stores the data and creates milestone views if none were
 * supplied. Both ways of updating go through CalculateVisualProgress, which also overwrites the
 * stored progress, so the old value has to be read before it. When an animation has ended,
 * Announce signals a milestone that was crossed.
 */
using Nelvora.Game.Presentation.ProgressBars;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.Milestones;

public sealed class MilestoneBarView : Component
{
    private MilestoneBarViewData _data = null!;
    private List<MilestoneData> _milestonesData = [];
    private int _currentProgress;
    /// <summary>
    /// Progress on the scale of the last target, bent so that milestones lie equally far apart.
    /// Used only with even spacing.
    /// </summary>
    private float _currentEvenlyDividedVisualProgress;
    private bool _evenSpacing;

    /// <summary>The view's own milestones. If there are none, they are created from the templates.</summary>
    public List<MilestoneView> milestones = [];
    public Func<MilestoneView>? milestoneViewTemplate, lastMilestoneViewTemplate;
    public SceneObject? lastMilestoneHolder;

    /// <summary>This parent is as long as the bar.</summary>
    public RectTransform? milestoneViewParent;
    public CollectablesView? collectablesView;
    public GenericFloatProgressBar? floatProgressBar;
    public GenericTextProgressBar? textProgressBar;

    public void Initialize(MilestoneBarViewData data, List<MilestoneData> milestonesData, bool evenSpacing)
    {
        _data = data;
        _milestonesData = milestonesData;
        _evenSpacing = evenSpacing;
        if (milestones.Count == 0)
            CreateMilestones();
        // Views and data are paired by position, so a supplied list needs at least as many views
        // as there are milestones.
        for (var i = 0; i < milestonesData.Count; i++)
            milestones[i].Initialize(data.ProgressBarEventData, milestonesData[i], collectablesView);
    }

    /// <summary>Changes at once, in either direction.</summary>
    public void UpdateProgress(int progress)
    {
        var shown = CalculateVisualProgress(progress);
        floatProgressBar?.SetProgress(FloatValue, shown.Start, shown.Target);
        textProgressBar?.SetProgress(shown.Current, shown.Start, shown.Target);
    }

    /// <summary>Only moves upwards. Reports when it crosses the milestone.</summary>
    public async Task UpdateProgressAsync(int progress, int milestoneIndex)
    {
        // Equal progress returns as well, so repeating a step neither animates nor signals again.
        if (_currentProgress >= progress)
            return;
        // Must be read here: the next line replaces the values that both of these come from.
        var (old, oldValue) = (_currentProgress, FloatValue);
        var shown = CalculateVisualProgress(progress);
        try
        {
            // The text counts from the start of this bar. On a bar from 100 to 250, going from 120
            // to 200 runs from 20 to 100 out of 150.
            await Task.WhenAll(
                floatProgressBar?.ShowProgressAsync(oldValue, FloatValue, shown.Start, shown.Target) ?? Task.CompletedTask,
                textProgressBar?.ShowProgressAsync(old - shown.Start, shown.Current - shown.Start, 0, shown.Target - shown.Start)
                    ?? Task.CompletedTask);
        }
        catch (OperationCanceledException) when (IsDestroyed)
        {
        }
        // The view may have been destroyed during the animation, so this is checked again before
        // signalling.
        if (!IsDestroyed && milestoneIndex < _milestonesData.Count)
            Announce(_milestonesData[milestoneIndex], milestoneIndex, old, progress);
    }

    public Task ClaimMilestone(int milestoneIndex, bool isAutoClaim) =>
        milestones[milestoneIndex].ExecuteClaimScenario(isAutoClaim, isLastMilestone: milestoneIndex == milestones.Count - 1);

    public void MilestoneReachTarget(int milestoneIndex) => milestones[milestoneIndex].ExecuteReachTargetScenario();

    private float FloatValue => _evenSpacing ? _currentEvenlyDividedVisualProgress : _currentProgress;

    private void Announce(MilestoneData milestone, int index, int old, int progress)
    {
        // Crossing means old < target <= progress. For a target of 100, going from 80 to 100 is
        // announced, and from 100 to 120 isn't.
        if (old >= milestone.Target || milestone.Target > progress)
            return;
        SignalBus.Get<ProgressBarReachMilestoneMetricSignal>().Invoke(new(_data.ProgressBarEventData, index, _data.AutoClaim));
        SignalBus.Get<MilestoneReachedTargetSignal>().Invoke(_data.ProgressBarEventData.EventId, milestone);
    }

    private VisualProgress CalculateVisualProgress(int progress)
    {
        // A bar needn't start at 0: a target of 250 with a length of 150 starts at 100.
        var start = _data.Target - _data.Length;
        // Totals outside the bar are held at its ends, so several bars can be given the same
        // total.
        _currentProgress = Math.Clamp(progress, start, _data.Target);
        if (_evenSpacing && _milestonesData.Count > 0)
            _currentEvenlyDividedVisualProgress = EvenShareOf(progress) * _milestonesData[^1].Target;
        return new VisualProgress(_data.Target, start, _currentProgress);
    }

    /// <summary>Each milestone has an equal part of the bar.</summary>
    private float EvenShareOf(int progress)
    {
        // For targets 10, 30 and 100, progress 20 has passed one third and is halfway through the
        // second: 1/3 + 1/3 * 10/20 = 0.5. CalculateVisualProgress turns this into 50 of 100.
        var (share, step, before) = (0f, 1f / _milestonesData.Count, 0);
        foreach (var milestone in _milestonesData)
        {
            if (progress < milestone.Target)
                return share + step * (progress - before) / (milestone.Target - before);
            share = share + step;
            before = milestone.Target;
        }
        return share;
    }

    private void CreateMilestones()
    {
        // Checked before the loop, so a missing part fails at once and not with half of the
        // milestones created.
        if (milestoneViewTemplate is not { } create
            || lastMilestoneViewTemplate is not { } createLast
            || lastMilestoneHolder == null
            || milestoneViewParent == null)
        {
            throw new InvalidOperationException(
                $"{Name} needs milestoneViewTemplate, lastMilestoneViewTemplate and lastMilestoneHolder to show its {_milestonesData.Count} milestones");
        }
        foreach (var milestone in _milestonesData)
        {
            // The last milestone goes into its own holder and keeps the position from its
            // template. The others are placed along the bar.
            var isLast = milestone == _milestonesData[^1];
            var view = isLast ? createLast() : create();
            milestones.Add(view);
            if (!isLast)
                PutOnBar(Placing.RectOf(view), milestone);
            (isLast ? lastMilestoneHolder : milestoneViewParent.SceneObject).Add(view.Whole);
        }
    }

    private void PutOnBar(RectTransform view, MilestoneData milestone)
    {
        // Must match how the bar fills. For targets 10, 30 and 100, the milestone with index 1
        // sits at 2/3 with even spacing and at 0.3 without.
        var share = _evenSpacing ? (milestone.Index + 1f) / _milestonesData.Count : milestone.Target / (float)_milestonesData[^1].Target;
        // Multiplying by UnitY sets X to 0 and keeps Y. Both anchors then lie on the parent's left
        // edge, from which the position below is measured.
        view.AnchorMin *= Vector2.UnitY;
        view.AnchorMax *= Vector2.UnitY;
        view.AnchoredPosition = view.AnchoredPosition with { X = share * milestoneViewParent!.Size.X };
    }
}
