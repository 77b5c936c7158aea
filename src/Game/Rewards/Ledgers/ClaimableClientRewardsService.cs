/*
 * Records claims and reports each one with its source, and later clears out those whose time has
 * passed. The claims themselves live in the data class.
 */
using Quillfen.Nelvora.Common.Common.Service;

namespace Quillfen.Nelvora.Rewards.Runtime;

public sealed class ClaimableClientRewardsService(IClaimableClientRewardsData data, IMetricsReporter metrics)
    : IClaimableClientRewardsService, IExpiredData
{
    public void AddClaimedReward(string rewardId, long ttl, string rewardSource)
    {
        data.AddClaimedReward(rewardId, ttl);
        metrics.Send("client_reward_claimed", new MetricDimension("source", rewardSource));
    }

    public bool IsRewardAlreadyClaimed(string rewardId) => data.IsRewardAlreadyClaimed(rewardId);

    public void ClearExpiredData(long currentTime)
    {
        // A claim whose time equals currentTime is already expired. The list is built once, then
        // used for both the removal and the count.
        var expired = (data.GetClaimedRewards() ?? []).Where(claim => claim.Value <= currentTime).Select(static claim => claim.Key).ToList();
        if (expired.Count == 0)
            return;
        data.RemoveClaimedRewards(expired);
        metrics.Send("client_rewards_ttl_expired", expired.Count);
    }
}
