using Newtonsoft.Json;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.Milestones;

/// <summary>The event that owns a bar.</summary>
public sealed record ProgressBarEventData
{
    public string EventId { get; init; } = "";
    public string EventType { get; init; } = "";
    public string EventSubType { get; init; } = "";
}

/// <summary>A total of points at which the player gets something.</summary>
public sealed record MilestoneData
{
    /// <summary>Its place in the bar's list; targets rise along the list.</summary>
    public int Index { get; init; }
    public int Target { get; init; }
    [JsonConverter(typeof(GenericRewardsJsonConverter))] public GenericRewardsData? Rewards { get; init; }
}

/// <summary>The data that an event shares with its bar.</summary>
public sealed class MilestoneProgressBarViewData
{
    public required ProgressBarEventData ProgressBarEventData { get; init; }

    /// <summary>All points that the player has; the bar follows them.</summary>
    public BindableProperty<int> Progress { get; init; } = new();
    public List<MilestoneData> MilestoneGoals { get; init; } = [];

    /// <summary>The event claims what is reached; otherwise the player taps it.</summary>
    public bool AutoClaim { get; init; }

    /// <summary>If true, the distances between milestones on the bar are equal, even if those between their targets aren't.</summary>
    public bool EvenSpacing { get; init; }
}

/// <summary>The range of one bar: Length points, which end at Target.</summary>
public sealed record MilestoneBarViewData(ProgressBarEventData ProgressBarEventData, int Index, int Target, int Length, bool AutoClaim);

/// <summary>A bar's range, and the value within it.</summary>
public readonly record struct VisualProgress(int Target, int Start, int Current);

/// <summary>Used by the reports about a milestone.</summary>
public sealed record MilestoneAnalyticsData(
    MilestoneData MilestoneData, Dictionary<string, object?> ExtraPayload, List<int> UnclaimedMilestones, List<MilestoneData> MilestoneGoals);
