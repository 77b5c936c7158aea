using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.Milestones;

/// <summary>Points have been earned at a place of the world, by one of several sources.</summary>
public sealed record ProgressBarAccumulatedSignalPayload(Vector2 Source, int MissionIndex, int Points);
public sealed record MilestoneCollectableAnimationFinishPayload(GenericRewardsData? GenericRewardsData, bool IsLastMilestone, bool IsAutoClaim);
public sealed record ProgressBarProgressMetricPayload(ProgressBarEventData EventData);

/// <summary>The flag is true when the bar claims by itself: the reports rely on it as it is.</summary>
public sealed record ProgressBarReachMilestoneMetricPayload(ProgressBarEventData EventData, int MilestoneIndex, bool IsManualClaim);

/// <summary>The flag is true for an automatic claim: the reports rely on it as it is.</summary>
public sealed record ProgressBarMilestoneClaimedMetricPayload(ProgressBarEventData EventData, int MilestoneIndex, bool IsManualClaim);
public sealed record AccumulatedPointsReceivedAnalyticsPayload(int AccumulatedPoints, ProgressBarEventData EventData, int SourceId);

// The following signals are sent by the event's id, so that each event receives only those of its own bar.

public sealed class ProgressBarAccumulatedSignal : IdentitySignal<string, ProgressBarAccumulatedSignalPayload>;

/// <summary>False when points begin to fly, true when they have arrived.</summary>
public sealed class ProgressBarAnimatingAccumulationItem : IdentitySignal<string, bool>;
public sealed class MilestoneReachedTargetSignal : IdentitySignal<string, MilestoneData>;

/// <summary>Carries the milestone's index.</summary>
public sealed class MilestoneClaimedClickedSignal : IdentitySignal<string, int>;
public sealed class MilestoneCollectableAnimationFinishSignal : IdentitySignal<string, MilestoneCollectableAnimationFinishPayload>;
public sealed class AllMilestonesClaimedSignal : IdentitySignal<string>;

// The following signals are for reports, and are sent for every bar.

public sealed class ProgressBarProgressMetricSignal : Signal<ProgressBarProgressMetricPayload>;
public sealed class ProgressBarReachMilestoneMetricSignal : Signal<ProgressBarReachMilestoneMetricPayload>;
public sealed class ProgressBarMilestoneClaimedMetricSignal : Signal<ProgressBarMilestoneClaimedMetricPayload>;
public sealed class AccumulatedPointsReceivedAnalyticsSignal : Signal<AccumulatedPointsReceivedAnalyticsPayload>;
public sealed class MilestoneProgressBarProgressAnalyticSignal : Signal<MilestoneAnalyticsData>;
public sealed class MilestoneProgressBarMilestoneCompletedAnalyticSignal : Signal<MilestoneAnalyticsData>;
