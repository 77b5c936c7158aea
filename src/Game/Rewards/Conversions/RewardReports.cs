using Core.Analytics;
using Data;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>Adds rewards to an event's report, summed up with those that it already contains.</summary>
public static class RewardReports
{
    public static IAnalyticsEvent AddRewards(this IAnalyticsEvent stat, RewardsUtil.AllRewards rewards)
    {
        var sums = new Dictionary<string, object?>();
        RewardsUtil.AddAllRewardParams(sums, rewards);
        return stat.AddParams(sums);
    }

    public static IAnalyticsEvent AddRewards(this IAnalyticsEvent stat, List<GiftData>? gifts) =>
        stat.AddRewards(RewardsUtil.GetCalculatedRewards(gifts));
}
