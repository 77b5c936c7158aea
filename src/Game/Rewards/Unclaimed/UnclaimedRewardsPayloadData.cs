using Modules.Gift.Scripts;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.CollectedRewards.Runtime.Data;
using Quillfen.Nelvora.Rewards.Runtime;

/// <summary>Rewards that were left behind together, and what the statistics are to know of them.</summary>
public sealed class UnclaimedRewardsDataModel(GenericRewardsData? genericRewardsData, Dictionary<string, object?>? analyticsPayload)
{
    public GenericRewardsData? GenericRewardsData => genericRewardsData;
    public Dictionary<string, object?> AnalyticsPayload { get; } = analyticsPayload ?? [];
}

namespace Quillfen.Nelvora.CollectedRewards.Runtime.Data
{
    /// <summary>A feature's request, at its end, to give the player rewards that weren't claimed.</summary>
    /// <param name="RewardId">If this id was claimed before, nothing is given.</param>
    /// <param name="SequenceKind">The screen on which the player sees the rewards.</param>
    /// <param name="OnComplete">Called when the player has seen the rewards, or had already received them.</param>
    /// <param name="OnRewardsQueued">Called when the player has received the rewards.</param>
    public sealed record UnclaimedRewardsPayloadData(
        UnclaimedRewardsEventData EventData, InventoryUpdateReason Reason, string RewardId, List<UnclaimedRewardsDataModel> UnclaimedRewardsData,
        SequenceKind SequenceKind, Dictionary<string, object?>? ExtraInfo, Action? OnComplete, Action? OnRewardsQueued);

    /// <summary>The unclaimed rewards of an offer.</summary>
    public sealed record PromotionUnclaimedRewardsData(
        List<GenericRewardsData> Rewards, List<int> UnclaimedMissionsIds, List<int> UnclaimedMilestonesIds);
}

namespace Quillfen.Nelvora.CollectedRewards.Runtime
{
    /// <summary>Pays and shows rewards that the player had earned, but not taken.</summary>
    public sealed class ShowUnclaimedRewardsSignal : Signal<UnclaimedRewardsPayloadData>;
}
