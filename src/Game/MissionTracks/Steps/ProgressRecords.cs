namespace Quillfen.Nelvora.GenericProgress.Runtime;

/// <summary>The changes that a track has to show, step by step. The parts of one step play together.</summary>
public sealed record GenericProgressViewData(List<List<GenericProgressComponentData?>> ProgressSteps);

/// <summary>A part of a step; each kind belongs to one component of a view.</summary>
public class GenericProgressComponentData
{
    /// <summary>Only set if it is needed.</summary>
    public string EventId { get; init; } = "";
}

/// <summary>The bar before anything moves.</summary>
public sealed class GenericProgressIdleBarComponentData : GenericProgressComponentData
{
    public required GenericProgressConfig Config { get; init; }
    public required List<int> UnclaimedMissions { get; init; }
    public required GenericProgressIdleMissionBarComponentData IdleMissionBarComponentData { get; init; }

    /// <summary>First the player sees what there is to win.</summary>
    public bool RewardRevealAnimation { get; init; }
    public int LastMissionIndex { get; init; }
}

/// <summary>Where a bar rests.</summary>
public sealed record GenericProgressIdleMissionBarComponentData(int MissionIndex, int CurrentAmount);

/// <summary>One run of the bar, through one mission after the other.</summary>
public sealed class GenericProgressBarComponentData : GenericProgressComponentData
{
    public required GenericProgressConfig Config { get; init; }
    public required List<int> UnclaimedMissions { get; init; }
    public required List<GenericProgressMissionBarComponentData> ProgressMissions { get; init; }
}

/// <summary>One bar's movement within one mission.</summary>
/// <param name="StartIndex">The first mission of the whole movement.</param>
/// <param name="EndIndex">The last mission of the whole movement.</param>
public sealed record GenericProgressMissionBarComponentData(
    int MissionIndex, int FromPoint, int ToPoint, int StartIndex, int EndIndex, int totalPoints);

/// <summary>Points that came together.</summary>
public sealed class GenericProgressAccumulationComponentData : GenericProgressComponentData
{
    public int AccumulationPoint { get; init; }

    /// <summary>The lives that are shown beside the points, on tracks that have lives.</summary>
    public int Life { get; init; }
}

/// <summary>Explains the track.</summary>
public sealed class GenericProgressInfoComponentData : GenericProgressComponentData;

public sealed class GenericProgressIdleInfoComponentData : GenericProgressComponentData
{
    /// <summary>The event's.</summary>
    public string Id { get; init; } = "";
}

/// <summary>The event is over.</summary>
public sealed class GenericProgressEndComponentData : GenericProgressComponentData
{
    public bool FinishedAllMissions { get; init; }
}

/// <summary>The event is over, and rewards still wait.</summary>
public sealed class GenericProgressEndCollectAllComponentData : GenericProgressComponentData
{
    public bool FinishedAllMissions { get; init; }
}

/// <summary>How many rewards wait.</summary>
public class GenericProgressRewardIndicationComponentData : GenericProgressComponentData
{
    public int RewardsToCollect { get; init; }
}

/// <summary>The mark for unclaimed rewards appears, since there were none before.</summary>
public sealed class GenericProgressInRewardIndicationComponentData : GenericProgressRewardIndicationComponentData
{
    public int Life { get; init; }
}

/// <summary>The mark for unclaimed rewards disappears, since all were claimed.</summary>
public sealed class GenericProgressOutRewardIndicationComponentData : GenericProgressComponentData;

public sealed class GenericProgressIdleLifeComponentData : GenericProgressComponentData
{
    public int Life { get; init; }
}

public sealed class GenericProgressDecreaseLifeComponentData : GenericProgressComponentData
{
    public int FromLife { get; init; }
    public int ToLife { get; init; }
}

/// <summary>New lives where the player rests.</summary>
public sealed class GenericProgressIncreaseLifeComponentData : GenericProgressComponentData
{
    public int FromLife { get; init; }
    public int Life { get; init; }
}

/// <summary>New lives on the way.</summary>
public sealed class GenericProgressIncreaseLifeInAirComponentData : GenericProgressComponentData
{
    public int FromLife { get; init; }
    public int Life { get; init; }
}
