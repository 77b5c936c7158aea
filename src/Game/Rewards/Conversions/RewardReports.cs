using Core.Analytics;
using Data;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>Adds rewards to an event's report, summed up with those that it already contains.</summary>
public static class RewardReports
{
    public static IAnalyticsEvent AddRewards(this IAnalyticsEvent told, RewardsUtil.AllRewards rewards)
    {
        var sums = new Dictionary<string, object?>();
        RewardsUtil.AddAllRewardParams(sums, rewards);
        return told.AddParams(sums);
    }

    public static IAnalyticsEvent AddRewards(this IAnalyticsEvent told, List<GiftData>? gifts) =>
        told.AddRewards(RewardsUtil.GetCalculatedRewards(gifts));
}
