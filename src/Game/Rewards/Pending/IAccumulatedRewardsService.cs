using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.PendingRewards.Runtime;

/// <summary>
/// The rewards that the backend keeps for the player. Code that gives one to the player must acknowledge it inside the same <see
/// cref="global::Data.DataBaseNS.BaseData.SaveTogether"/>.
/// </summary>
public interface IAccumulatedRewardsService
{
    void AcknowledgeRewards(List<GenericRewardsPayloadData> rewards);
    void AcknowledgeReward(GenericRewardsPayloadData reward);

    /// <summary>
    /// The rewards with this key in their metadata: with "eventId", for example, those of an event. The contents of a chest
    /// are left out until the chest is claimed.
    /// </summary>
    IReadOnlyList<GenericRewardsPayloadData> GetFilteredPendingRewardsListByMetaDataKey(string key);
    IReadOnlyList<GenericRewardsPayloadData> GetPendingRewardsBySource(string source);

    /// <summary>Also finds rewards in chests.</summary>
    GenericRewardsPayloadData? GetPendingRewardByRewardId(string? rewardId);
}
