using Newtonsoft.Json;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Data;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime;

namespace Quillfen.Nelvora.DailyPuzzle.Runtime;

/// <summary>A month from the backend, with its levels, its prizes and the player's progress.</summary>
public sealed class DailyPuzzleLiveOpData : ITimedLiveOpData
{
    [JsonProperty("startDate")] public long StartDate { get; set; }
    [JsonProperty("endDate")] public long EndDate { get; set; }

    /// <summary>"ACTIVE", or the player has to enter it first.</summary>
    [JsonProperty("status")] public string? Status { get; set; }
    [JsonProperty("name")] public string? Name { get; set; }

    /// <summary>1 is January.</summary>
    [JsonProperty("month")] public int Month { get; set; }
    [JsonProperty("year")] public int Year { get; set; }
    [JsonProperty("config")] public GenericDailyPuzzleConfig? Config { get; set; }
    [JsonProperty("selectedLevelsAlgo")] public string? SelectedLevelsAlgo { get; set; }
    public bool Ftue { get; set; }
    public DailyPuzzleProgressStateData? State { get; set; }
    public int? Priority { get; set; }
    public string? ParentEventId { get; set; }
    public List<LiveOpTriggerData>? DisplayTriggers { get; set; }

    [JsonIgnore]
    public LevelAlgorithm LevelAlgorithm =>
        Enum.TryParse<LevelAlgorithm>(SelectedLevelsAlgo, out var algorithm) && Enum.IsDefined(algorithm) ? algorithm : LevelAlgorithm.NormalSequence;

    /// <summary>The number of wins that the previous milestone needed.</summary>
    [JsonIgnore]
    public int PreviousMilestoneWinCondition => State is { MissionIndex: > 0 and var index } ? Config!.Missions[index - 1].TargetPoint : 0;
    [JsonIgnore] public int CurrentMilestoneProgress => (State?.CurrentAmount ?? 0) - PreviousMilestoneWinCondition;

    public bool IsDayCompleted(int day) => State?.DynamicDataPerEvent.Contains(day) == true;
}

public sealed class GenericDailyPuzzleConfig : GenericProgressConfig
{
    /// <summary>One level for each day, in order.</summary>
    public List<Level> Levels { get; set; } = [];

    /// <summary>A track like others, for those who know all tracks.</summary>
    [JsonProperty(ObjectCreationHandling = ObjectCreationHandling.Replace)]
    public new List<Mission> Missions
    {
        get;
        set
        {
            field = value;
            base.Missions = [.. value];
        }
    } = [];

    public Level? GetDayConfiguration(int day) => day <= Levels.Count ? Levels[day - 1] : null;
}

/// <summary>A number of won days, and the reward for them.</summary>
public sealed class Mission : GenericProgressMission;
