/*
 * Draws one milestone of a bar and plays the scenario that fits its state: just reached, reached
 * earlier, claimed earlier, or being claimed now. Initialize must come first, because the other
 * methods read the milestone, the event and the collectables view that it stores.
 * ExecuteClaimScenario is the main path: it starts the flight of the rewards, swaps in the opened
 * chest, plays a scenario and waits for both. The outcome leaves through signals: two go by the
 * event's id, the metric one goes to the reports.
 */
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.Milestones;

/// <summary>Shows one milestone with its target and rewards, before and after they are claimed.</summary>
public sealed class MilestoneView : Component
{
    private MilestoneData _data = new();
    private ProgressBarEventData _progressBarEventData = new();
    private CollectablesView? _collectablesView;

    public RewardsHolderView? rewardsHolder;
    public Text? targetText;

    /// <summary>The place from which collected rewards set out.</summary>
    public Transform? rewardsCollectionAnchor;
    public EntityWrapperView? _openedChestWrapperView;
    public ScenarioBase? claimedScenario, claimedChestScenario, claimScenario, claimChestScenario, autoClaimScenario, autoClaimChestScenario;

    /// <summary>The first plays when the target is reached, the other for one that was reached before.</summary>
    public ScenarioBase? reachTargetScenario, reachedTargetScenario;

    /// <summary>
    /// Only the first reward decides: coins followed by a chest give false. Missing rewards or an
    /// empty list give false too.
    /// </summary>
    private bool _isChest => _data.Rewards?.Rewards is [GenericRewardChestData, ..];

    public void Initialize(ProgressBarEventData progressBarEventData, MilestoneData data, CollectablesView? collectablesView)
    {
        _progressBarEventData = progressBarEventData;
        _data = data;
        _collectablesView = collectablesView;
        if (targetText != null)
            targetText.Value = $"{data.Target}";
        if (data.Rewards is { Rewards.Count: > 0 } rewards)
            rewardsHolder?.SetRewards(rewards, new TooltipAnalyticData("", progressBarEventData.EventId, data.Index));
    }

    public void ExecuteReachTargetScenario() => reachTargetScenario.ExecuteSafe();
    public void ExecuteReachedTargetScenario() => reachedTargetScenario.ExecuteSafe();

    public void ExecuteAlreadyClaimedScenario()
    {
        OverrideOpenedChest();
        (_isChest ? claimedChestScenario : claimedScenario).ExecuteSafe();
    }

    /// <summary>Completes when the rewards are collected and the milestone shows it.</summary>
    public async Task ExecuteClaimScenario(bool isAutoClaim, bool isLastMilestone)
    {
        // Not awaited yet, so that the flight and the scenario run side by side. If nothing can
        // fly, this call sends the finish signal at once, before the claim signals below.
        var collecting = PlayCollectAnimation(_progressBarEventData.EventId, isLastMilestone, isAutoClaim);
        OverrideOpenedChest();
        var scenario = (isAutoClaim, _isChest) switch
        {
            (true, true) => autoClaimChestScenario,
            (true, false) => autoClaimScenario,
            (false, true) => claimChestScenario,
            (false, false) => claimScenario,
        };
        var playing = scenario.ExecuteCommandsSafe();
        // Nobody taps in an automatic claim, so the signal that stands for the tap is sent from
        // here.
        if (isAutoClaim)
            ClaimMilestoneRewards();
        SignalBus.Get<ProgressBarMilestoneClaimedMetricSignal>().Invoke(new(_progressBarEventData, _data.Index, isAutoClaim));
        await Task.WhenAll(collecting, playing);
    }

    public async Task PlayCollectAnimation(string eventId, bool isLastMilestone, bool isAutoClaim)
    {
        if (_collectablesView.Alive() && _data.Rewards != null)
            await _collectablesView.PlayCollectAnimation((rewardsCollectionAnchor ?? Transform).Position, _data.Rewards);
        // Sent even when there was no flight, so a listener that waits for the end still gets it.
        SignalBus.Get<MilestoneCollectableAnimationFinishSignal>().Invoke(eventId, new(_data.Rewards, isLastMilestone, isAutoClaim));
    }

    /// <summary>The player taps the milestone.</summary>
    public void ClaimMilestoneRewards() => SignalBus.Get<MilestoneClaimedClickedSignal>().Invoke(_progressBarEventData.EventId, _data.Index);

    public void OverrideOpenedChest()
    {
        // Past this check Rewards can't be null, because _isChest has found a first reward in it;
        // the null-forgiving use below relies on that.
        if (!_isChest || rewardsHolder == null || _openedChestWrapperView == null)
            return;
        rewardsHolder.OverrideEntityView(_openedChestWrapperView);
        rewardsHolder.SetRewards(_data.Rewards!, default);
    }
}
