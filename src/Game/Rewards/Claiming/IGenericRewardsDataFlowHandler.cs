using Data;
using Modules.Gift.Scripts;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.CollectedRewards.Runtime;

/// <summary>
/// Every feature gives and shows its rewards through this service: <see cref="QueueRewards"/> when they are earned, and
/// <see cref="PlayRewardsClaim"/> when the player can look.
/// </summary>
public interface IGenericRewardsDataFlowHandler
{
    /// <summary>
    /// Gives the rewards to the player. Does nothing for an id that was claimed before; the caller must remember the id in the same save.
    /// </summary>
    void QueueRewards(List<IGenericRewardData> rewards, InventoryUpdatePayload inventoryUpdatePayload, string? clientRewardId);

    /// <summary>Shows rewards that were given before, without giving anything.</summary>
    Task PlayRewardsClaim(List<IGenericRewardData> rewards, InventoryUpdatePayload? payload, bool claimChestSilently);

    /// <summary>
    /// Gives and shows a reward that the backend keeps. The player has it when the call returns: acknowledge it in the same <see
    /// cref="global::Data.DataBaseNS.BaseData.SaveTogether"/>, and await the returned task outside of that.
    /// </summary>
    Task ClaimAccumulatedRewards(GenericRewardsPayloadData reward, InventoryUpdatePayload payload);

    /// <summary>Shows only the gifts, at once, without opening chests.</summary>
    Task ClaimQueuedRewardsImmediately(List<IGenericRewardData> rewards);

    /// <summary>Gives rewards whose counters the player sees changing at once.</summary>
    void ProcessClaimImmediateRewards(List<IGenericRewardData> rewards, InventoryUpdatePayload inventoryUpdatePayload);

    (List<GiftData> Gifts, List<GenericRewardChestData> Chests, List<GenericRewardPackData> Packs) GetSeparatedRewardsByCategories(
        List<IGenericRewardData> rewards);
}

/// <summary>For rewards that belong to a claim which is already being shown, and so don't have to wait.</summary>
public interface IPostRewardsClaimDataFlowHandler
{
    Task PlayRewardsClaimImmediately(List<IGenericRewardData> rewards, InventoryUpdatePayload? payload, bool claimChestSilently);
}
