/*
 * Separates giving rewards from showing them. The giving methods hand gifts to the gift manager
 * within one common save and put packs into a queue of their own; the showing methods claim the
 * pending gifts, then open chests, then packs, and finally run the post-claim tasks. PlayInTurn
 * places a showing in _rewardsAnimationQueue, and OnQueueUpdated is the one loop that empties it,
 * with the action sequencer paused meanwhile. PlayRewardsClaimImmediately and
 * ClaimQueuedRewardsImmediately start without waiting for that queue. Rewards have to be given
 * before they are played, since playing only claims what is pending.
 */
using Data;
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Nelvora.Game.Rewards;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.CardsInventory.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.Rewards.Runtime.Signals;

namespace Quillfen.Nelvora.CollectedRewards.Runtime;

/// <summary>Gives rewards at once, and shows one claim after another. While a claim is shown, the lobby opens nothing else.</summary>
public sealed class GenericRewardsDataFlowHandler(
    IGiftManager _giftManager, IChestClaimStrategyFactory _strategies, IClaimableClientRewardsService _claimableClientRewardsService,
    IPostClaimRewardsService _postClaimRewardsService, IActionSequencerService _actionSequencerService, ILogger _logger)
    : GameService, IGenericRewardsDataFlowHandler, IPostRewardsClaimDataFlowHandler
{
    private readonly Queue<Func<Task>> _rewardsAnimationQueue = new();
    private bool _isClaimAnimationRunning;

    /// <summary>
    /// The strategies are made on first use and then kept, so all claims of a kind from this
    /// handler share one instance and its OnCompleteFlow event. Claims of one kind must therefore
    /// not overlap.
    /// </summary>
    private IChestClaimStrategy ChestClaimStrategy => field ??= _strategies.Create("chest");
    private IChestClaimStrategy PackClaimStrategy => field ??= _strategies.Create("pack");
    private IChestClaimStrategy AccumulatedChestClaimStrategy => field ??= _strategies.Create("accumulated");

    public override Task InitializeAsync()
    {
        Listen<ClaimImmediateRewardsSignal>(ProcessClaimImmediateRewards);
        Listen<ImmediateClaimPlayableRewardsSignal>(OnPlayRewardsClaim);
        return base.InitializeAsync();
    }

    public void QueueRewards(List<IGenericRewardData> rewards, InventoryUpdatePayload inventoryUpdatePayload, string? clientRewardId)
    {
        // This method only asks whether the id was claimed and doesn't record it, so that is left
        // to the caller. A null id skips the check.
        if (clientRewardId != null && _claimableClientRewardsService.IsRewardAlreadyClaimed(clientRewardId))
            return;
        var (gifts, chests, packs) = GetSeparatedRewardsByCategories(rewards);
        // Packs are filtered out of the chest contents because PacksIn finds them below and they
        // are queued separately; without the filter they would be queued twice.
        var contents = chests.SelectMany(static chest => RewardsUtil.GetGiftsFromChest(chest)).Where(IsNoPack).ToList();
        BaseData.SaveTogether(() =>
        {
            foreach (var gift in gifts.Concat(contents))
                _giftManager.QueueGiftData(gift, inventoryUpdatePayload, ProductIn(inventoryUpdatePayload), addToCollectibles: false);
            QueuePacks(PacksIn([.. chests]), inventoryUpdatePayload);
            QueuePacks(packs, inventoryUpdatePayload);
        });
    }

    public void ProcessClaimImmediateRewards(List<IGenericRewardData> rewards, InventoryUpdatePayload inventoryUpdatePayload) =>
        BaseData.SaveTogether(() =>
        {
            foreach (var gift in GiftsIn(rewards).Where(IsNoPack))
                _giftManager.ClaimGiftData(gift, inventoryUpdatePayload, ProductIn(inventoryUpdatePayload));
            QueuePacks(PacksIn(rewards), inventoryUpdatePayload);
        });

    public Task ClaimQueuedRewardsImmediately(List<IGenericRewardData> rewards) => _giftManager.ClaimPendingGifts(GiftsIn(rewards));

    public Task PlayRewardsClaim(List<IGenericRewardData> rewards, InventoryUpdatePayload? payload, bool claimChestSilently) =>
        PlayInTurn(() => PlayRewardsClaimImmediately(rewards, payload, claimChestSilently));

    /// <summary>
    /// Belongs inside a running claim. If that claim awaited PlayRewardsClaim instead, the new
    /// entry would wait for the loop and the loop for the claim, so neither would finish.
    /// </summary>
    public async Task PlayRewardsClaimImmediately(List<IGenericRewardData> rewards, InventoryUpdatePayload? payload, bool claimChestSilently)
    {
        var (gifts, chests, packs) = GetSeparatedRewardsByCategories(rewards);
        await _giftManager.ClaimPendingGifts(gifts);
        foreach (var chest in chests)
            await ChestClaimStrategy.Claim(chest, silently: claimChestSilently);
        await OpenPacks(packs);
        await _postClaimRewardsService.RunPostRewardsTasksSequentially();
    }

    public Task ClaimAccumulatedRewards(GenericRewardsPayloadData reward, InventoryUpdatePayload payload)
    {
        var rewards = RewardsUtil.GetGenericRewardsFromCollectedRewards(reward.GenericRewardsData);
        var packs = RewardsUtil.GetPackRewards(rewards);
        // Since the method isn't async, this block runs before the task is returned, and an
        // exception from it reaches the caller directly instead of being logged by PlayInTurn.
        BaseData.SaveTogether(() =>
        {
            foreach (var gift in GetSeparatedRewardsByCategories(rewards).Gifts)
                _giftManager.QueueGiftData(gift, payload, productID: null, addToCollectibles: true);
            QueuePacks(packs, payload);
        });
        return PlayInTurn(async () =>
        {
            await _giftManager.ClaimPendingGiftsAsFrameTask();
            foreach (var chest in rewards.OfType<CollectedGenericRewardChestData>())
                await AccumulatedChestClaimStrategy.Claim(chest);
            await OpenPacks(packs);
            await _postClaimRewardsService.RunPostRewardsTasksSequentially();
        });
    }

    /// <summary>
    /// Items of legacy chests are unpacked into plain gifts and come before the loose rewards,
    /// while other chests and packs are returned in lists of their own.
    /// </summary>
    public (List<GiftData> Gifts, List<GenericRewardChestData> Chests, List<GenericRewardPackData> Packs) GetSeparatedRewardsByCategories(
        List<IGenericRewardData> rewards) =>
        ([.. rewards.OfType<LegacyChestRewardData>().SelectMany(static chest => chest.Items).Concat(rewards.OfType<GenericRewardData>())
            .Select(RewardsUtil.CreateGiftDataFromGenericReward)],
            RewardsUtil.GetChestsRewards(rewards), RewardsUtil.GetPackRewards(rewards));

    /// <summary>Packs have a queue of their own.</summary>
    private static bool IsNoPack(GiftData gift) => gift.giftType != GiftType.Pack;
    private static List<GiftData> GiftsIn(List<IGenericRewardData> rewards) =>
        RewardsUtil.GetAggregatedGiftsFromGenericRewards(new GenericRewardsData(rewards));
    private static List<GenericRewardPackData> PacksIn(List<IGenericRewardData> rewards) =>
        RewardsUtil.GetPackRewards(RewardsUtil.GetAggregateRewards(rewards));
    /// <summary>
    /// Null when there is no extra info, no such key or a null value.
    /// </summary>
    private static string? ProductIn(InventoryUpdatePayload payload) => payload.ExtraInfoStreaming?.GetValueOrDefault("product_id")?.ToString();

    private void OnPlayRewardsClaim(List<IGenericRewardData> rewards) => PlayRewardsClaim(rewards, payload: null, claimChestSilently: false).Forget();

    /// <summary>The album stores the packs until they are opened.</summary>
    private void QueuePacks(List<GenericRewardPackData> packs, InventoryUpdatePayload payload)
    {
        if (packs.Count == 0)
            return;
        SignalBus.Get<AddPackToQueueSignal>().Invoke(packs, payload);
        foreach (var pack in packs)
        {
            payload.AddExtraInfo("pack_id", pack.Name);
            _giftManager.QueueGiftData(RewardsUtil.GetGiftFromPack(pack), payload, productID: null, addToCollectibles: false);
        }
    }

    private async Task OpenPacks(List<GenericRewardPackData> packs)
    {
        // An amount of 3 runs three claims one after another, and 0 still runs one, because
        // Math.Max lifts it to 1.
        foreach (var pack in packs)
        {
            // Each pack of the amount waits separately in the album.
            for (var i = 0; i < Math.Max(pack.Amount, 1); i++)
                await PackClaimStrategy.Claim(pack);
        }
    }

    /// <summary>Completes when the claim was shown or can't be shown. Callers that wait have already given the rewards.</summary>
    private async Task PlayInTurn(Func<Task> show)
    {
        // The finally block below sets this after success and failure alike, so the caller is
        // freed when its own claim ends, without waiting for later ones, and sees no exception
        // from the showing.
        var shown = new TaskCompletionSource();
        _rewardsAnimationQueue.Enqueue(async () =>
        {
            try
            {
                await show();
            }
            catch (Exception error)
            {
                // Swallowing the error keeps the loop in OnQueueUpdated going, so later claims
                // still play.
                _logger.Error($"Rewards were given, but can't be shown: {error}", "generic-rewards");
            }
            finally
            {
                shown.SetResult();
            }
        });
        // Returns at once if the loop already runs, which then takes the new entry by itself.
        OnQueueUpdated().Forget();
        await shown.Task;
    }

    private async Task OnQueueUpdated()
    {
        if (_isClaimAnimationRunning)
            return;
        // Set before the first await, so a call that comes while a claim plays leaves at the check
        // above.
        _isClaimAnimationRunning = true;
        _actionSequencerService.Pause(this);
        try
        {
            while (_rewardsAnimationQueue.TryDequeue(out var play))
                await play();
        }
        finally
        {
            // Reset even when the loop throws; otherwise later claims would stay queued and the
            // sequencer paused.
            _isClaimAnimationRunning = false;
            _actionSequencerService.Resume(this);
        }
    }
}
