/*
 * Converts lists of generic rewards into gifts and passes them to GiftManager. Rewards can be
 * granted in two steps, with QueueRewards storing them and ClaimQueuedRewardsImmediately later
 * showing them arrive, or in one step through ClaimImmediateRewardsSignal. Both ways get their
 * gifts from GiftsOf, so they treat the same list alike.
 */
using Data;
using Modules.Gift.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Quillfen.Nelvora.CollectedRewards.Runtime;

namespace Quillfen.Nelvora.Rewards.Runtime;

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
        // Skips only if there is an id and the service reports it as claimed; with no id or no
        // service, the rewards are granted.
        if (clientRewardId != null && claimed?.IsRewardAlreadyClaimed(clientRewardId) == true)
            return;
        foreach (var gift in GiftsOf(rewards))
            GiftManager.QueueGiftData(gift, inventoryUpdatePayload, addToCollectibles: false);
    }

    public Task PlayRewardsClaim(List<IGenericRewardData> rewards, InventoryUpdatePayload? payload, bool claimChestSilently) => ClaimQueuedRewardsImmediately(rewards);

    /// <summary>
    /// Expects QueueRewards to have run with the same rewards. That put coins, for instance, into
    /// the coin queue; this starts their flight, or takes them out of the queue if there is no
    /// animation manager.
    /// </summary>
    public Task ClaimQueuedRewardsImmediately(List<IGenericRewardData> rewards)
    {
        foreach (var gift in GiftsOf(rewards))
            GiftManager.QueueGiftAnimation(gift);
        return Task.CompletedTask;
    }

    public void ProcessClaimImmediateRewards(List<IGenericRewardData> rewards, InventoryUpdatePayload inventoryUpdatePayload)
    {
        // This overload passes useQueue: false, so 50 coins go straight to the balance and need no
        // second step.
        foreach (var gift in GiftsOf(rewards))
            GiftManager.ClaimGiftData(gift, inventoryUpdatePayload);
    }

    /// <summary>
    /// A pack let through would be reported by GiftManager.ClaimGiftData but not stored, since
    /// Apply only returns false for it.
    /// </summary>
    private static IEnumerable<GiftData> GiftsOf(List<IGenericRewardData> rewards) =>
        RewardsUtil.GetAggregatedGiftsFromGenericRewards(new GenericRewardsData(rewards)).Where(static gift => gift.giftType != GiftType.Pack);
}

[RootInstaller]
public sealed class CollectedRewardsInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<GenericRewardsDataFlowHandler>().AsInterfaces().Single();
}
