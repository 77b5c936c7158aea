/*
 * Puts packs into the album's queue and, on a silent claim or an offline sync signal, turns the
 * queued packs into cards without showing them. A claim run takes a snapshot of the queue, asks
 * the content provider for each pack's cards, and then removes the pack and adds its cards in one
 * save. Two flags keep runs from overlapping and remember a request that comes in the middle of
 * one. A pack that fails is reported, and the run goes on with the next.
 */
using Data.DataBaseNS;
using Modules.CardsLiveOp.Runtime.Data;
using Modules.CardsLiveOp.Runtime.Service;
using Modules.CardsLiveOp.Runtime.Signals;
using Modules.Gift.Scripts;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.Rewards.Runtime.Modules.Rewards.Runtime.Signals;

namespace Quillfen.Nelvora.CardsInventory.Runtime;

/// <summary>Keeps every pack until it is opened. Packs without a popup are opened silently.</summary>
public sealed class PacksQueueController(
    IPackContentProvider packContentProvider, CardsActiveEvent cardsActiveEvent, AlbumSeasonsDataModel seasons, ILogger logger) : GameService
{
    private const string Tag = "cards";

    private bool _isClaiming, _mustClaimAgain;

    public override Task InitializeAsync()
    {
        Listen<AddPackToQueueSignal>(OnPackQueued);
        Listen<DequeuePackSignal>(OnPackDequeued);
        Listen<CardsSilentClaimStartSignal>(ClaimAllQueuedPacks);
        Listen<OfflineModeSyncSignal>(ClaimAllQueuedPacks);
        return Task.CompletedTask;
    }

    /// <summary>
    /// A pack with an Amount of 3 is pushed three times, each time with the same payload, and an
    /// Amount of 0 pushes nothing. Without an active album the packs go to the waiting data model.
    /// </summary>
    private void OnPackQueued(IEnumerable<GenericRewardPackData> packs, InventoryUpdatePayload? inventoryUpdatePayload)
    {
        var album = cardsActiveEvent.ActiveEvent?.DataModel ?? seasons.Waiting;
        foreach (var pack in packs)
        {
            for (var i = 0; i < pack.Amount; i++)
                album.PushPack(pack.Name ?? "", inventoryUpdatePayload);
        }
    }

    private void OnPackDequeued(string packId) => cardsActiveEvent.ActiveEvent?.DataModel.RemovePack(packId);

    /// <summary>
    /// A request during a run isn't dropped: the flag makes the running loop go round once more,
    /// however many requests came.
    /// </summary>
    private void ClaimAllQueuedPacks()
    {
        if (_isClaiming)
            _mustClaimAgain = true;
        else
            ClaimAllQueuedPacksAsync().Forget();
    }

    /// <summary>Only runs once at a time. Otherwise the same packs would be opened twice.</summary>
    private async Task ClaimAllQueuedPacksAsync()
    {
        _isClaiming = true;
        try
        {
            do
            {
                // Cleared before the queue is read, not after. Otherwise a request that arrives
                // during the await would be wiped out.
                _mustClaimAgain = false;
                await ClaimQueue();
            }
            while (_mustClaimAgain);
        }
        finally
        {
            _isClaiming = false;
        }
    }

    /// <summary>Packs that are given while this runs are shown by their own code.</summary>
    private async Task ClaimQueue()
    {
        if (cardsActiveEvent.ActiveEvent is not { } album || album.DataModel.GetQueuedPacks() is not { Count: > 0 } queue)
            return;
        // Claiming removes packs from the queue, so the loop walks over a copy.
        foreach (var (packId, _) in queue.ToArray())
        {
            try
            {
                // Each claim awaits, and the album may change in that time. The run then stops
                // without the completed signal.
                if (cardsActiveEvent.ActiveEvent != album)
                    return;
                await ClaimQueuedPack(album, packId);
            }
            catch (Exception error) when (error is not OperationCanceledException)
            {
                SignalBus.Get<ClaimQueuedRewardFaildSignal>().Invoke(FailedClaimReward.Pack, packId);
                logger.Error($"ClaimAllQueuedPacks Failed Claiming pack, reason: {error}", Tag);
            }
        }
        SignalBus.Get<CardsSilentClaimCompletedSignal>().Invoke();
    }

    /// <summary>
    /// Having no cards is turned into an exception, so that ClaimQueue reports it. The pack hasn't
    /// been removed at that point and stays queued.
    /// </summary>
    private async Task ClaimQueuedPack(CardsEvent album, string packId)
    {
        var cards = await packContentProvider.GetCardsOrNullAsync(packId)
            ?? throw new InvalidOperationException(
                "ClaimQueuedPack Failed to get pack content (cards list) from queued packs. returned empty cards list.");
        // Meanwhile the player may have opened it, or another that brought the last card.
        if (packContentProvider.KeepsPacks || album.DataModel.PeekPack(packId) is not { } pack)
            return;
        // Removing the pack and adding its cards belong in the same save, so that neither is kept
        // without the other.
        BaseData.SaveOrUndo(() =>
        {
            album.DataModel.RemovePack(packId);
            SignalBus.Get<AddCardsToInventorySignal>().Invoke(album.EventId, new AddCardsToInventoryPayload(
                [.. cards.Select(static card => card.Name!)], packId,
                packContentProvider.GetCurrentGenerationUuid(), pack.Value, IsSilentClaim: true));
        });
        SignalBus.Get<CardsSilentClaimedSignal>().Invoke(packId);
    }
}
