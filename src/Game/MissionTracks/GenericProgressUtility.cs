/*
 * Answers questions about a track from its config, state and bar parts, and keeps no state of its
 * own. GetMission matches the stored MissionIndex, while the checkpoint search and the scroll item
 * take their index as a position in the list. A missing or empty mission list is logged and gives
 * null, so callers of the lookups must handle null.
 */
using Logger.Services;
using Quillfen.ScenarioEditor;

namespace Quillfen.Nelvora.GenericProgress.Runtime;

/// <summary>Questions about a track that rules and views share.</summary>
public static class GenericProgressUtility
{
    /// <summary>
    /// A list that has no mission with this MissionIndex gives null without a log entry.
    /// </summary>
    public static GenericProgressMission? GetMission(GenericProgressConfig? config, int missionIndex)
    {
        if (config?.Missions is { Count: > 0 } missions)
            return missions.Find(mission => mission?.MissionIndex == missionIndex);
        Complain($"Unable to get mission data, missionIndex {missionIndex}");
        return null;
    }

    /// <summary>Returns the mission to which a player in this mission falls back.</summary>
    public static GenericProgressMission? GetCheckpointMission(GenericProgressConfig? config, int index)
    {
        // The search runs backwards from index and includes it. With checkpoints at positions 0
        // and 3, index 5 or 3 gives position 3, and index 2 gives position 0. A negative index
        // gives null silently; one past the end is logged.
        if (config?.Missions is { Count: > 0 } missions && index < missions.Count)
            return index >= 0 && missions.FindLastIndex(index, static mission => mission is { IsCheckpoint: true }) is >= 0 and var place
                ? missions[place] : null;
        Complain($"The GenericProgressConfig data is not validate, missionIndex {index}");
        return null;
    }

    /// <summary>Returns true at a checkpoint, where no progress can be lost.</summary>
    public static bool IsCurrentProgressOnCheckpoint(GenericProgressConfig? config, GenericProgressStateData? state) =>
        config is { Missions.Count: > 0 }
        && state != null
        && (state.CurrentAmount == 0
            || (GetMission(config, state.MissionIndex) is { IsCheckpoint: true } mission && mission.StartPoint == state.CurrentAmount));

    /// <summary>
    /// The index must be a valid position in missions, or the indexer throws. The same number is
    /// looked for in unclaimedMissions. Progress is held within the mission: for points 10 to 20,
    /// an amount of 7 gives 10, 15 stays 15 and 25 gives 20.
    /// </summary>
    public static GenericProgressScrollItemData GenerateScrollItemData(
        int index, int currentAmount, List<GenericProgressMission> missions, List<int> unclaimedMissions, string eventId)
    {
        var mission = missions[index];
        var isCompleted = currentAmount >= mission.TargetPoint;
        return new()
        {
            EventId = eventId,
            Index = index,
            Start = mission.StartPoint,
            Target = mission.TargetPoint,
            Progress = Math.Min(Math.Max(currentAmount, mission.StartPoint), mission.TargetPoint),
            ContainerId = mission.ContainerUniqueId,
            IsCompleted = isCompleted,
            IsCheckpoint = mission.IsCheckpoint,
            IsClaimed = isCompleted && !unclaimedMissions.Contains(index),
            Rewards = mission.Rewards ?? mission.LegacyRewards,
        };
    }

    /// <summary>
    /// Only the end of the bar's move counts, and reaching the target exactly is enough.
    /// </summary>
    public static bool IsCompletedMission(GenericProgressMissionBarComponentData bar, GenericProgressMission mission) =>
        bar.ToPoint >= mission.TargetPoint;

    /// <summary>The bar leaves a mission that was complete.</summary>
    public static bool IsUncompletedMission(GenericProgressMissionBarComponentData bar, GenericProgressMission mission) =>
        bar.FromPoint >= mission.TargetPoint && !IsCompletedMission(bar, mission);

    /// <summary>Plays the first when there is none at that place.</summary>
    public static Task ExecuteIndexOrFirst(List<ScenarioBase>? scenarios, int index) => scenarios is not { Count: > 0 } ? Task.CompletedTask
        : scenarios[index >= 0 && index < scenarios.Count ? index : 0].ExecuteCommandsSafe();

    private static void Complain(string text) => CoreLogger.LogError(text, GenericProgressConst.GPE);
}
