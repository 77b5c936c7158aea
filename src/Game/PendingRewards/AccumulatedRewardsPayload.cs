/*
 * Builds the inventory payload that accompanies a pending reward's gifts, with the reward's id and
 * its analytics entries.
 */
using Modules.Gift.Scripts;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.PendingRewards.Runtime;

internal static class AccumulatedRewardsPayload
{
    /// <summary>Builds the analytics data for a reward that the backend holds.</summary>
    public static InventoryUpdatePayload CreateInventoryRewards(this GenericRewardsPayloadData reward)
    {
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.AccumulatedRewards, isWithCachedDefaults: false);
        payload.AddExtraInfoStreaming("reward_id", reward.RewardId);
        // Missing reward data or analytics count as an empty collection; the payload then has only
        // the id.
        foreach (var (key, value) in reward.RewardData?.AnalyticsData ?? [])
            payload.AddExtraInfoStreaming(key, value);
        return payload;
    }
}
