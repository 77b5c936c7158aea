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
    /// <summary>The priority of the popup. It opens as soon as the lobby has greeted the player.</summary>
    public const int Priority = 3;

    private readonly List<UnclaimedRewardsPayloadData> _waiting = [];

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
        _waiting.Add(request);
        var sequence = new ActionSequence { Priority = Priority, CanWait = true, IsOwed = true, KeepsWell = true };
        sequence.AddAction(new RunTaskGameAction(() => ShowAll(request.SequenceKind, sequence), 0));
        _actionSequencerService.AddAction(request.SequenceKind, sequence);
    }

    /// <summary>One popup shows the rest of all events that have ended in the meantime.</summary>
    private Task ShowAll(SequenceKind place, ActionSequence sequence)
    {
        var requests = _waiting.FindAll(request => request.SequenceKind == place);
        _waiting.RemoveAll(requests.Contains);
        if (requests is not [var first, ..])
            return Task.CompletedTask;
        var rewards = RewardsUtil.ExtractGenericRewardData(
            requests.SelectMany(static request => request.UnclaimedRewardsData).Select(static entry => entry.GenericRewardsData));
        var shown = requests.Count == 1
            ? first.EventData
            : first.EventData with
            {
                EventId = string.Join(',', requests.Select(static request => request.EventData.EventId)),
                EventKeys = _provider.SeveralKeys,
            };
        sequence.AddAction(new PlayUnclaimedRewardsAction(
            _provider.unclaimedRewardsPopUpAsset, new UnclaimedRewardsViewData(shown, RewardsUtil.AggregateRewards(rewards))));
        var gifts = requests.ConvertAll(static request => new QueueAndPlayUnclaimedRewardsFlowAction(
            request.UnclaimedRewardsData, request.RewardId, request.EventData.RewardsTtl, PayloadFor(request), request.OnRewardsQueued));
        // Gives all rewards first, so that a player who starts a level during the animations doesn't lose the later ones.
        sequence.AddAction(new RunCallbackGameAction(0, () => gifts.ForEach(static gift => gift.Give())));
        gifts.ForEach(sequence.AddAction);
        // A new run of the game sweeps the popup away: then the event asks again.
        sequence.Completed += _ => requests.FindAll(request => _claimed.IsRewardAlreadyClaimed(request.RewardId))
            .ForEach(static request => request.OnComplete?.Invoke());
        return Task.CompletedTask;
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
