using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.PendingRewards.Runtime;

/// <summary>
/// The rewards that the backend holds for the player. Who gives one to the player acknowledges it inside the same
/// <see cref="global::Data.DataBaseNS.BaseData.SaveTogether"/>.
/// </summary>
public interface IAccumulatedRewardsService
{
    void AcknowledgeRewards(List<GenericRewardsPayloadData> rewards);
    void AcknowledgeReward(GenericRewardsPayloadData reward);

    /// <summary>Those of one event, for instance, by "eventId". What lies in a chest is hidden until that is taken.</summary>
    IReadOnlyList<GenericRewardsPayloadData> GetFilteredPendingRewardsListByMetaDataKey(string key);
    IReadOnlyList<GenericRewardsPayloadData> GetPendingRewardsBySource(string source);

    /// <summary>Also what lies in a chest.</summary>
    GenericRewardsPayloadData? GetPendingRewardByRewardId(string? rewardId);
}
