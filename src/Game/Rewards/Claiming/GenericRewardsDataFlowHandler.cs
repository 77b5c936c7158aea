using Data;
using Modules.Gift.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.CollectedRewards.Runtime;

/// <summary>Grants everything that somebody keeps. Chests are opened silently, and packs of cards wait for the album.</summary>
public sealed class GenericRewardsDataFlowHandler(IClaimableClientRewardsService? claimed = null) : GameService, IGenericRewardsDataFlowHandler
{
    public override Task InitializeAsync()
    {
        Listen<ClaimImmediateRewardsSignal>(ProcessClaimImmediateRewards);
        return Task.CompletedTask;
    }

    public void QueueRewards(List<IGenericRewardData> rewards, InventoryUpdatePayload inventoryUpdatePayload, string? clientRewardId)
    {
        if (clientRewardId != null && claimed?.IsRewardAlreadyClaimed(clientRewardId) == true)
            return;
        foreach (var gift in GiftsOf(rewards))
            GiftManager.QueueGiftData(gift, inventoryUpdatePayload, addToCollectibles: false);
    }

    public Task PlayRewardsClaim(List<IGenericRewardData> rewards, InventoryUpdatePayload? payload, bool claimChestSilently) => ClaimQueuedRewardsImmediately(rewards);

    /// <summary>Nobody asks for it yet: what the backend holds is neither fetched nor shown.</summary>
    public Task ClaimAccumulatedRewards(GenericRewardsPayloadData reward, InventoryUpdatePayload payload) =>
        throw new NotSupportedException("rewards that the backend holds can't be claimed yet");

    public Task ClaimQueuedRewardsImmediately(List<IGenericRewardData> rewards)
    {
        foreach (var gift in GiftsOf(rewards))
            GiftManager.QueueGiftAnimation(gift);
        return Task.CompletedTask;
    }

    public void ProcessClaimImmediateRewards(List<IGenericRewardData> rewards, InventoryUpdatePayload inventoryUpdatePayload)
    {
        foreach (var gift in GiftsOf(rewards))
            GiftManager.ClaimGiftData(gift, inventoryUpdatePayload);
    }

    public (List<GiftData> Gifts, List<GenericRewardChestData> Chests, List<GenericRewardPackData> Packs) GetSeparatedRewardsByCategories(
        List<IGenericRewardData> rewards) =>
        ([.. rewards.OfType<GenericRewardData>().Select(RewardsUtil.CreateGiftDataFromGenericReward)],
            RewardsUtil.GetChestsRewards(rewards), RewardsUtil.GetPackRewards(rewards));

    private static IEnumerable<GiftData> GiftsOf(List<IGenericRewardData> rewards) =>
        RewardsUtil.GetAggregatedGiftsFromGenericRewards(new GenericRewardsData(rewards)).Where(static gift => gift.giftType != GiftType.Pack);
}

[RootInstaller]
public sealed class CollectedRewardsInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<GenericRewardsDataFlowHandler>().AsInterfaces().Single();
}
