using Modules.CardsLiveOp.Runtime.Data;
using Modules.CardsLiveOp.Runtime.Signals;
using Modules.Gift.Scripts;
using Nelvora.Core.Signals;
using Quillfen.Nelvora.CardsInventory.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.Rewards.Runtime.Modules.Rewards.Runtime.Signals;

namespace Modules.CardsLiveOp;

/// <summary>Counts packs, cards and what was completed.</summary>
public sealed class CardsMetricService(IMetricsReporter metrics) : GameService
{
    private const string Pack = "pack", Card = "card";

    private Listeners _cards = new();

    public override Task InitializeAsync()
    {
        Listen<AddPackToQueueSignal>(OnPacksGranted);
        Listen<CardsUpdateActiveEventSignal>(EventUpdated);
        Listen<CardsSilentClaimedSignal>((string pack) => Send("silent_claim", Pack, pack));
        Listen<ClaimQueuedRewardFaildSignal>(OnClaimFaild);
        Listen<CardMilestoneFinishedSignal>((CompletionPopupType type, string id) => Send("completed", type == CompletionPopupType.AlbumCompleted ? "album" : "set", id));
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        _cards.End();
        return base.DeinitializeAsync();
    }

    private void EventUpdated(string eventId)
    {
        _cards.End();
        _cards = new();
        if (eventId.Length > 0)
            _cards.Listen<AddCardsToInventorySignal>((AddCardsToInventoryPayload _) => Send("cards_granted", Card), eventId);
    }

    private void OnPacksGranted(IEnumerable<GenericRewardPackData> packs, InventoryUpdatePayload? payload)
    {
        foreach (var pack in packs)
            Send("pack_granted", Pack, pack.Name);
    }

    private void OnClaimFaild(FailedClaimReward kind, string id)
    {
        if (kind is FailedClaimReward.Card or FailedClaimReward.Pack)
            Send("failed", kind == FailedClaimReward.Card ? Card : Pack, id);
    }

    private void Send(string action, string type) => metrics.Send("client_cards", new MetricDimension("action", action), new("type", type));
    private void Send(string action, string type, string? source) =>
        metrics.Send("client_cards", new MetricDimension("action", action), new("type", type), new("source", source ?? ""));
}
