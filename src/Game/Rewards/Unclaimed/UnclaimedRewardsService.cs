/*
 * Answers a ShowUnclaimedRewardsSignal by queueing a sequence that first shows the popup and then
 * gives the rewards. Show only reports completion if the reward id was claimed before. Otherwise
 * Queue builds both actions and hooks up their outcomes: a finished sequence calls OnComplete if
 * the claim is on record, and a cancelled one still gives the rewards.
 */
using Modules.Gift.Scripts;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.CollectedRewards.Runtime.Data;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.CollectedRewards.Runtime;

/// <summary>Lets the player see what an event has left, and then have it.</summary>
public sealed class UnclaimedRewardsService(
    IActionSequencerService _actionSequencerService, IClaimableClientRewardsData _claimed, UnclaimedRewardsDataProvider _provider) : GameService
{
    public override Task InitializeAsync()
    {
        Listen<ShowUnclaimedRewardsSignal>(Show);
        return base.InitializeAsync();
    }

    private void Show(UnclaimedRewardsPayloadData request)
    {
        if (_claimed.IsRewardAlreadyClaimed(request.RewardId))
            request.OnComplete?.Invoke();
        else
            Queue(request, isGiven: false);
    }

    private void Queue(UnclaimedRewardsPayloadData request, bool isGiven)
    {
        // These are merged for the popup only; the gift action gets the entries as they came.
        var rewards = RewardsUtil.ExtractGenericRewardData(request.UnclaimedRewardsData.Select(static entry => entry.GenericRewardsData));
        var gift = new QueueAndPlayUnclaimedRewardsFlowAction(
            request.UnclaimedRewardsData, request.RewardId, request.EventData.RewardsTtl, PayloadFor(request), request.OnRewardsQueued)
        {
            IsGiven = isGiven,
        };
        var popup = new PlayUnclaimedRewardsAction(
            _provider.unclaimedRewardsPopUpAsset, new UnclaimedRewardsViewData(request.EventData, RewardsUtil.AggregateRewards(rewards)));
        var (sequence, isSeen) = (new ActionSequence(), false);
        // Also set when the popup couldn't be shown, because PlayUnclaimedRewardsAction completes
        // in that case too.
        popup.Completed += _ => isSeen = true;
        sequence.AddAction(popup);
        sequence.AddAction(gift);
        // If giving has failed, the event asks again in the next run.
        sequence.Completed += _ =>
        {
            if (_claimed.IsRewardAlreadyClaimed(request.RewardId))
                request.OnComplete?.Invoke();
        };
        // A player who leaves before has the rewards at once, and sees them on the next visit.
        sequence.Cancelled += _ =>
        {
            // TryGive stands first so that it runs even if the popup was seen. Cancelled during
            // the popup, the rewards are given and a new sequence is queued whose gift action only
            // plays. Cancelled after it, they are given and nothing is queued. Going through Show
            // instead would end at its check for claimed ids.
            if (gift.TryGive() && !isSeen)
                Queue(request, isGiven: true);
        };
        _actionSequencerService.AddAction(request.SequenceKind, sequence);
    }

    /// <summary>
    /// Builds a new payload for each sequence, since the gift action adds the entries' analytics to
    /// it. A missing ExtraInfo counts as empty.
    /// </summary>
    private static InventoryUpdatePayload PayloadFor(UnclaimedRewardsPayloadData request)
    {
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(request.Reason, isWithCachedDefaults: false);
        payload.AddExtraInfoStreaming("event_id", request.EventData.EventId);
        payload.AddExtraInfoStreaming("reason", $"{request.Reason}");
        foreach (var (key, value) in request.ExtraInfo ?? [])
            payload.AddExtraInfoStreaming(key, value);
        return payload;
    }
}
