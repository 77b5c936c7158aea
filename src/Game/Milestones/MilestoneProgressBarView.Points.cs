/*
 * Flies earned points into the bar and holds its new total back until they land. Landing and total
 * can come in either order, so the first leaves a trace, a queued total or _hasLandedBeforeTotal,
 * and the second starts UpdateProgress. Initialize connects both handlers and registers the pool
 * that the flying items come from.
 */
using Quillfen.Nelvora.Common.Common.UI;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.Milestones;

public sealed partial class MilestoneProgressBarView
{
    private void OnPointsEarned(ProgressBarAccumulatedSignalPayload? earned)
    {
        if (animatingToTargetItemViewTemplate is not { } template || _accumulationItemHolder is not { } landing
            || SceneObject.Parent is not { } parent || earned is null or { Points: 0 })
            return;
        // Negative amounts still fly, but aren't reported as received.
        if (earned.Points > 0)
            SignalBus.Get<AccumulatedPointsReceivedAnalyticsSignal>().Invoke(new(earned.Points, Owner, earned.MissionIndex));
        if (_accumulationItemPoolController?.Get(template.Name) is not { } item)
            return;
        item.SceneObject.SetParent(parent);
        item.Transform.LocalScale = template.Transform.LocalScale;
        item.SetDisplayText($"{earned.Points}");
        item.AnimateItemToTarget(
            new Vector3(earned.Source, 0), landing.Position, withScaleUpAndDown: true, _ => OnPointsLanded(item), targetScale: default);
        _accumulationScenarioOnStart.ExecuteSafe();
        _isAccumulationAnimationPlaying = true;
        SignalBus.Get<ProgressBarAnimatingAccumulationItem>().Invoke(Owner.EventId, payload: false);
    }

    private void OnPointsLanded(AnimatingToTargetItemView item)
    {
        // After destruction the pool has been removed, so the item isn't returned and no progress
        // is shown.
        if (IsDestroyed)
            return;
        _accumulationItemPoolController!.Return(item);
        _accumulationScenarioOnReached.ExecuteSafe();
        // Lowered before UpdateProgress starts, because that waits for this flag.
        _isAccumulationAnimationPlaying = false;
        if (_progressQueue.TryDequeue(out var total))
            UpdateProgress(total).Forget();
        else
            _hasLandedBeforeTotal = true;
        SignalBus.Get<ProgressBarAnimatingAccumulationItem>().Invoke(Owner.EventId, payload: true);
    }

    /// <summary>The new total may come before or after the points have landed: a purchase with real money takes longer than their flight.</summary>
    private void OnTotalChanged(int total)
    {
        if (_hasLandedBeforeTotal)
            UpdateProgress(total).Forget();
        else
            _progressQueue.Enqueue(total);
        // A landing releases one total. The next total has to wait for a landing of its own.
        _hasLandedBeforeTotal = false;
    }
}
