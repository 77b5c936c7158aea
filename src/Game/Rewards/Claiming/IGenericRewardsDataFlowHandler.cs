using Data;
using Modules.Gift.Scripts;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.CollectedRewards.Runtime;

/// <summary>
/// Through it every feature gives rewards and shows them: <see cref="QueueRewards"/> when they are earned,
/// <see cref="PlayRewardsClaim"/> when the player can look.
/// </summary>
public interface IGenericRewardsDataFlowHandler
{
    /// <summary>The player has them from here on. Does nothing for an id that was claimed before; whoever calls notes the id, in the same save.</summary>
    void QueueRewards(List<IGenericRewardData> rewards, InventoryUpdatePayload inventoryUpdatePayload, string? clientRewardId);

    /// <summary>Shows what was given before, and gives nothing itself.</summary>
    Task PlayRewardsClaim(List<IGenericRewardData> rewards, InventoryUpdatePayload? payload, bool claimChestSilently);

    /// <summary>
    /// Gives and shows a reward that the backend holds. The player has it when the call returns: acknowledge it in the same
    /// <see cref="global::Data.DataBaseNS.BaseData.SaveTogether"/>, and wait for the show outside.
    /// </summary>
    Task ClaimAccumulatedRewards(GenericRewardsPayloadData reward, InventoryUpdatePayload payload);

    /// <summary>Shows only the gifts, at once: no chest opens.</summary>
    Task ClaimQueuedRewardsImmediately(List<IGenericRewardData> rewards);

    /// <summary>Gives what the player sees in its counter at once.</summary>
    void ProcessClaimImmediateRewards(List<IGenericRewardData> rewards, InventoryUpdatePayload inventoryUpdatePayload);

    (List<GiftData> Gifts, List<GenericRewardChestData> Chests, List<GenericRewardPackData> Packs) GetSeparatedRewardsByCategories(List<IGenericRewardData> rewards);
}

/// <summary>For what belongs to a claim that is being shown: it doesn't wait for its turn.</summary>
public interface IPostRewardsClaimDataFlowHandler
{
    Task PlayRewardsClaimImmediately(List<IGenericRewardData> rewards, InventoryUpdatePayload? payload, bool claimChestSilently);
}
