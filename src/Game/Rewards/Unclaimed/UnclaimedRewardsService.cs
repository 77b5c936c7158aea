using Modules.Gift.Scripts;
using Nelvora.Core.Signals;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.CollectedRewards.Runtime.Data;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.CollectedRewards.Runtime;

/// <summary>Lets the player see what an event has left, and then have it.</summary>
public sealed class UnclaimedRewardsService(
    IActionSequencerService _actionSequencerService, IClaimableClientRewardsData _claimed, UnclaimedRewardsDataProvider _provider) : GameService
{
    /// <summary>After the lobby's greeting.</summary>
    private const int Priority = 1001;

    public override Task InitializeAsync()
    {
        Listen<ShowUnclaimedRewardsSignal>(Show);
        return base.InitializeAsync();
    }

    private void Show(UnclaimedRewardsPayloadData request)
    {
        if (_claimed.IsRewardAlreadyClaimed(request.RewardId))
        {
            request.OnComplete?.Invoke();
            return;
        }
        var rewards = RewardsUtil.ExtractGenericRewardData(request.UnclaimedRewardsData.Select(static entry => entry.GenericRewardsData));
        var sequence = new ActionSequence { Priority = Priority, CanWait = true, IsOwed = true };
        sequence.Completed += _ => request.OnComplete?.Invoke();
        sequence.AddAction(new PlayUnclaimedRewardsAction(
            _provider.unclaimedRewardsPopUpAsset, new UnclaimedRewardsViewData(request.EventData, RewardsUtil.AggregateRewards(rewards))));
        sequence.AddAction(new QueueAndPlayUnclaimedRewardsFlowAction(
            request.UnclaimedRewardsData, request.RewardId, request.EventData.RewardsTtl, PayloadFor(request), request.OnRewardsQueued));
        _actionSequencerService.AddAction(request.SequenceKind, sequence);
    }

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
