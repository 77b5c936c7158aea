/*
 * Turns signals about granted, claimed and completed packs and cards into rows of one metrics
 * table, each with an action, a type and, where the signal names one, a source. Most listeners
 * last as long as the service. The one for granted cards is bound to an event id, so EventUpdated
 * replaces it whenever the active event changes.
 */
using Modules.CardsLiveOp.Runtime.Data;
using Modules.CardsLiveOp.Runtime.Signals;
using Modules.Gift.Scripts;
using Quillfen.Nelvora.CardsInventory.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.Rewards.Runtime.Modules.Rewards.Runtime.Signals;

namespace Modules.CardsLiveOp;

/// <summary>Counts packs, cards and what was completed.</summary>
public sealed class CardsMetricService(IMetricsReporter metrics) : GameService
{
    private const string ClientCardTableName = "client_cards", Action = "action", TypeString = "type", SourceString = "source";
    private const string PackGranted = "pack_granted", CardsGranted = "cards_granted",
        SilentClaim = "silent_claim", Failed = "failed", Completed = "completed";
    private const string Pack = "pack", Card = "card", Set = "set", Album = "album";

    private Listeners _cards = new();

    public override Task InitializeAsync()
    {
        Listen<AddPackToQueueSignal>(OnPacksGranted);
        Listen<CardsUpdateActiveEventSignal>(EventUpdated);
        Listen<CardsSilentClaimedSignal>(OnSilentClaimed);
        Listen<ClaimQueuedRewardFaildSignal>(OnClaimFaild);
        Listen<CardMilestoneFinishedSignal>(OnMileStoneFinished);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        _cards.End();
        return base.DeinitializeAsync();
    }

    /// <summary>
    /// An empty id means that no event is active; then nothing listens for granted cards until the
    /// next update. The old listener ends first, so that a grant isn't counted for two events.
    /// </summary>
    private void EventUpdated(string eventId)
    {
        _cards.End();
        _cards = new();
        if (eventId.Length > 0)
            _cards.Listen<AddCardsToInventorySignal>(OnCardsGranted, eventId);
    }

    /// <summary>
    /// Sends one row for each entry in the list, with the pack's name as the source.
    /// </summary>
    private void OnPacksGranted(IEnumerable<GenericRewardPackData> packs, InventoryUpdatePayload? payload)
    {
        foreach (var pack in packs)
            Send(PackGranted, Pack, pack.Name);
    }

    /// <summary>
    /// One row for each signal. The payload isn't read, so the number of cards doesn't show in the
    /// metric.
    /// </summary>
    private void OnCardsGranted(AddCardsToInventoryPayload granted) => Send(CardsGranted, Card);
    private void OnSilentClaimed(string packId) => Send(SilentClaim, Pack, packId);
    /// <summary>
    /// Whatever isn't a completed album is counted as a set, so a new CompletionPopupType would
    /// need its own case.
    /// </summary>
    private void OnMileStoneFinished(CompletionPopupType type, string id) =>
        Send(Completed, type == CompletionPopupType.AlbumCompleted ? Album : Set, id);

    /// <summary>
    /// Failed claims of other kinds are dropped on purpose of the check, as this table only knows
    /// packs and cards here.
    /// </summary>
    private void OnClaimFaild(FailedClaimReward kind, string id)
    {
        if (kind is FailedClaimReward.Card or FailedClaimReward.Pack)
            Send(Failed, kind == FailedClaimReward.Card ? Card : Pack, id);
    }

    private void Send(string action, string type) => metrics.Send(ClientCardTableName, new MetricDimension(Action, action), new(TypeString, type));
    /// <summary>
    /// A null source is sent as an empty string, so the row still has its source dimension; the
    /// overload above leaves the dimension out.
    /// </summary>
    private void Send(string action, string type, string? source) =>
        metrics.Send(ClientCardTableName, new MetricDimension(Action, action), new(TypeString, type), new(SourceString, source ?? ""));
}
