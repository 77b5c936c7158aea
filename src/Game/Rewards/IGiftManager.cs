using Data;
using Modules.Gift.Scripts;
using Nelvora.Game.Rewards.ContentChests;

namespace Nelvora.Game.Rewards;

/// <summary>How features give single gifts. Whole rewards go through <c>IGenericRewardsDataFlowHandler</c>.</summary>
public interface IGiftManager
{
    /// <summary>The player has it and sees it at once.</summary>
    void ClaimGiftData(GiftData giftData, InventoryUpdatePayload payload, string? productID);

    /// <summary>The player has it at once and sees it arrive later.</summary>
    void QueueGiftData(GiftData giftData, InventoryUpdatePayload payload, string? productID, bool addToCollectibles);

    /// <summary>Reports a gift that was given elsewhere.</summary>
    void ProcessInventoryUpdatePayload(GiftData giftData, InventoryUpdatePayload payload, string? currencyName);

    void ClaimLifeGift(int amount, InventoryUpdatePayload payload);

    /// <summary>Lets what was queued arrive; ends when all of it has.</summary>
    Task<bool> ClaimPendingGifts();
    Task ClaimPendingGiftsAsFrameTask();
    Task<bool> ClaimPendingGifts(List<GiftData> gifts);

    /// <summary>The same, but nothing is seen on its way.</summary>
    void ClaimPendingGiftsSilently(List<GiftData> gifts);
}

[RootInstaller]
public sealed class GiftManagerInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<GiftManagerWrapper>().As<IGiftManager>();
        container.Bind<EarnedAnalyticsService>().AsInterfaces().Single();
        container.Bind<ContentChestManager>().AsInterfaces().Single();
    }
}
