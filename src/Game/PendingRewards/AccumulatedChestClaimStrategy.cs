/*
 * Claims a chest in three steps that share _currentRewardsHandle. PreClaimHook fetches the pending
 * reward and must run first, InitializeContentRewards sorts its contents for the popup, and
 * OnPopupClose gives them, confirms the chest and asks for replication.
 */
using Data.DataBaseNS;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Game.Replication;
using Quillfen.Nelvora.CardsInventory.Runtime;
using Quillfen.Nelvora.PendingRewards.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.CollectedRewards.Runtime;

/// <summary>
/// Opens chests that the backend keeps. The player gets the contents when the popup closes; until then, the backend still has them.
/// </summary>
public sealed class AccumulatedChestClaimStrategy : BaseChestClaimStrategy<CollectedGenericRewardChestData>
{
    private IAccumulatedRewardsService _accumulatedRewardsService = null!;
    private GenericRewardsPayloadData _currentRewardsHandle = null!;

    [Inject]
    public void Inject(IAccumulatedRewardsService accumulatedRewardsService) => _accumulatedRewardsService = accumulatedRewardsService;

    protected override void PreClaimHook()
    {
        base.PreClaimHook();
        // An acknowledged chest is dropped from the service's list, so claiming it a second time
        // stops here, before anything is given.
        _currentRewardsHandle = _accumulatedRewardsService.GetPendingRewardByRewardId(ChestData.ContentRewardId)
            ?? throw new InvalidOperationException($"the backend holds nothing under {ChestData.ContentRewardId}");
        InventoryUpdatePayload = _currentRewardsHandle.CreateInventoryRewards();
    }

    protected override void InitializeContentRewards()
    {
        // Both lists start afresh, so that contents of an earlier run are not given again.
        BasicRewards.Clear();
        RewardItems = new GenericRewardsData([]);
        foreach (var item in _currentRewardsHandle.GenericRewardsData)
        {
            // An item can go two ways: what it gives, and how it is shown. A card is only shown; a
            // chest goes to OpenLater and is also shown, without its contents.
            if (item is GenericRewardData basic)
                BasicRewards.Add(basic);
            else if (item is GenericRewardPackData or CollectedGenericRewardChestData)
                OpenLater((IGenericRewardData)item);
            if (ShownAs(item) is { } shown)
                RewardItems.Rewards.Add(shown);
        }
    }

    protected override async Task OnPopupClose(IPopupView popup)
    {
        // The gifts and the mark that the chest is claimed belong in one save, so that neither is
        // kept without the other. Replication comes after it, to send a state that has both. Give
        // only queues the gifts, so ClaimGifts has to follow.
        BaseData.SaveOrUndo(Give);
        SignalBus.Get<ReplicateStateToBackendSignal>().Invoke();
        await ClaimGifts(claimSilently: false);
    }

    /// <summary>The chests in it stay closed.</summary>
    private static IGenericRewardData? ShownAs(ICollectedGenericRewardData item) => item switch
    {
        GenericRewardData or GenericRewardPackData => (IGenericRewardData)item,
        GenericRewardCardData card => new GenericRewardCardData(card.Type, card.Name),
        CollectedGenericRewardChestData chest => new GenericRewardChestData(chest.Type, chest.Name, []),
        _ => null,
    };

    private void Give()
    {
        // They fly once, when they are claimed below.
        foreach (var reward in BasicRewards)
            GiftManager.QueueGiftData(
                RewardsUtil.CreateGiftDataFromGenericReward(reward), InventoryUpdatePayload!, productID: null, addToCollectibles: false);
        // The backend forgets them with the chest: the album keeps them until they are opened.
        if (RewardsUtil.GetPackRewards(RewardItems.Rewards) is { Count: > 0 } packs)
            SignalBus.Get<AddPackToQueueSignal>().Invoke(packs, InventoryUpdatePayload);
        // This also frees rewards that name this chest as their parent, so they can be claimed by
        // themselves.
        _accumulatedRewardsService.AcknowledgeReward(_currentRewardsHandle);
    }
}
