using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.CollectedRewards.Runtime.Data
{
    /// <summary>The text keys for unclaimed rewards, each with the text to use if the key has none.</summary>
    public sealed record UnclaimedRewardsEventKeys(string titleKey, string fallbackTitle, string subTitleKey, string fallbackSubTitle);

    /// <summary>The event that has ended.</summary>
    /// <param name="RewardsTtl">Until when, in server milliseconds, the claim must be remembered.</param>
    public sealed record UnclaimedRewardsEventData(
        string EventId, string EventType, string EventSubType, long RewardsTtl,
        UnclaimedRewardsEventKeys? EventKeys, Dictionary<string, object?>? ExtraPayload);

    public sealed record UnclaimedRewardsViewData(UnclaimedRewardsEventData EventData, List<IGenericRewardData> Rewards);
}

namespace Quillfen.Nelvora.CollectedRewards.Runtime
{
    using Data;

    public sealed class UnclaimedRewardsPopUpDisplayedSignal : Signal<UnclaimedRewardsViewData>;
    public sealed class UnclaimedRewardsPopUpClickedSignal : Signal<UnclaimedRewardsViewData>;
    public sealed class UnclaimedRewardsPopUpClosedSignal : Signal<UnclaimedRewardsViewData>;

    /// <summary>The rewards that the backend holds for the player, in a form that can be shown.</summary>
    public interface ICollectedAccumulatedRewardsService
    {
        /// <summary>Returns null if the backend holds nothing under that id.</summary>
        IReadOnlyList<IGenericRewardData>? GetGenericRewardsByRewardId(string? rewardId);

        /// <summary>Includes what lies in the chests.</summary>
        IReadOnlyList<IGenericRewardData> ConvertCollectedRewardsToGenericRewards(List<ICollectedGenericRewardData> rewards);
    }
}
