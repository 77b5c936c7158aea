/*
 * Pays the rewards of an event's milestones and tells which are reached, claimed or still open.
 * The controller holds no claim state of its own: it builds a reward id for each milestone and
 * asks the client rewards service whether that id was claimed. ClaimMilestoneRewards grants and
 * remembers a reward, and OnCollectableAnimationEnded plays the visible part afterwards. The index
 * of a goal must match the position of its rewards in the list, as both are used for the same
 * milestone.
 */
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Newtonsoft.Json;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.Milestones;

/// <summary>The end is in milliseconds of the server's time.</summary>
public sealed record MilestoneBarRewardsControllerData(string EventType, string EventSubType, long EndDate, double RewardsExpirationDays);

/// <summary>Pays each milestone of an event once, also when the game was restarted in between.</summary>
public sealed class MilestoneBarRewardsController(
    string _eventId, MilestoneBarRewardsControllerData _eventConfig, List<GenericRewardsData> _milestoneRewards,
    IClaimableClientRewardsService _clientRewardsService, MilestoneProgressBarViewData? _viewData,
    IGenericRewardsDataFlowHandler _genericRewardsDataFlowHandler, Action<Dictionary<string, object?>>? _addRewardAnalyticsData = null)
{
    /// <summary>The time until which a claim is remembered.</summary>
    private long RewardsTtl => _eventConfig.EndDate + (long)Math.Round(_eventConfig.RewardsExpirationDays * TimeSpan.MillisecondsPerDay);

    public void ClaimMilestoneRewards(int milestoneIndex)
    {
        var rewardId = RewardIdOf(milestoneIndex);
        // A second claim ends here quietly, so callers may repeat it.
        if (_clientRewardsService.IsRewardAlreadyClaimed(rewardId))
            return;
        // An index outside the list throws here, before anything is granted or remembered.
        var rewards = _milestoneRewards[milestoneIndex];
        // Granting and remembering belong together: a grant without the mark could be paid again,
        // and a mark without the grant would lose the reward.
        BaseData.SaveOrUndo(() =>
        {
            SignalBus.Get<ClaimImmediateRewardsSignal>().Invoke(rewards.Rewards, PayloadFor(milestoneIndex, rewardId, rewards));
            // The mark outlives the event by the expiration days. With 1.5 days it is kept until
            // EndDate + 129,600,000 milliseconds.
            _clientRewardsService.AddClaimedReward(rewardId, RewardsTtl, _eventId);
        });
    }

    public bool IsMilestoneRewardAlreadyClaimed(int milestoneIndex) => _clientRewardsService.IsRewardAlreadyClaimed(RewardIdOf(milestoneIndex));
    /// <summary>
    /// With an empty reward list this is true, since All holds for no elements.
    /// </summary>
    public bool IsAllMilestonesClaimed() => Enumerable.Range(0, _milestoneRewards.Count).All(IsMilestoneRewardAlreadyClaimed);

    /// <summary>Lists the milestones whose target the points have reached.</summary>
    public List<int> GetUnlockedMilestoneIndexes() =>
        [.. _viewData?.MilestoneGoals.Where(goal => goal.Target <= _viewData.Progress.Value).Select(static goal => goal.Index) ?? []];

    /// <summary>
    /// Empty too when there is no view data, as no milestone then counts as unlocked.
    /// </summary>
    public List<int> GetClaimableUnclaimedMilestoneIndexes() =>
        [.. GetUnlockedMilestoneIndexes().Where(index => !IsMilestoneRewardAlreadyClaimed(index))];

    public List<GenericRewardsData> GetClaimableUnclaimedRewards()
    {
        var indexes = GetClaimableUnclaimedMilestoneIndexes();
        // The result follows the order of the reward list, and indexes beyond it are left out:
        // open indexes 2 and 0 give the rewards of 0, then of 2.
        return [.. _milestoneRewards.Where((_, index) => indexes.Contains(index))];
    }

    /// <summary>Everything was granted with the claim: this only shows what the bar could not.</summary>
    public void OnCollectableAnimationEnded(GenericRewardsData? rewards, bool isLastMilestone, bool isAutoClaim)
    {
        if (rewards is not { Rewards.Count: > 0 })
            return;
        // Only an automatic claim of the last milestone plays all rewards. Otherwise just the
        // immediately playable ones are shown, added up.
        var shown = isLastMilestone && isAutoClaim ? rewards.Rewards : RewardsUtil.GetImmediatePlayableRewards(rewards.Rewards, aggregate: true);
        _genericRewardsDataFlowHandler.PlayRewardsClaim(shown, payload: null, claimChestSilently: false).Forget();
    }

    /// <summary>
    /// Claims are looked up by this id, so changing its form would make milestones that were
    /// already paid look unclaimed.
    /// </summary>
    private string RewardIdOf(int index) =>
        LiveOpsUtility.GetLiveOpsClientRewardsId(_eventConfig.EventType, _eventConfig.EventSubType, _eventId, $"milestone_{index}");

    private InventoryUpdatePayload PayloadFor(int index, string rewardId, GenericRewardsData rewards)
    {
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.IAPFree, isWithCachedDefaults: false);
        var totals = RewardsUtil.GetCalculatedRewards(RewardsUtil.GetAggregatedGiftsFromGenericRewards(rewards));
        payload.AddExtraInfoStreaming("source", _eventConfig.EventSubType);
        payload.AddExtraInfoStreaming("event_id", _eventId);
        payload.AddExtraInfoStreaming("index", index);
        payload.AddExtraInfoStreaming("is_milestone", true);
        // Without view data the points are left out, not sent as 0.
        if (_viewData != null)
            payload.AddExtraInfoStreaming("total_accumulated_points", _viewData.Progress.Value);
        payload.AddExtraInfoStreaming("reward_id", rewardId);
        payload.AddExtraInfoStreaming("reward_items", JsonConvert.SerializeObject(totals));
        RewardsUtil.AddAllRewardParams(payload.ExtraInfoStreaming!, totals);
        if (RewardsUtil.GetChestsRewards(rewards.Rewards) is { Count: > 0 } chests)
            payload.AddExtraInfoStreaming("reward_chest", JsonConvert.SerializeObject(chests.Select(static chest => chest.Name)));
        // Runs last and on the payload's own dictionary, so the callback sees the entries above
        // and its additions travel with them.
        _addRewardAnalyticsData?.Invoke(payload.ExtraInfoStreaming!);
        return payload;
    }
}
