using Newtonsoft.Json;

namespace Levels;

/// <summary>The player's position in each progression, and the number of levels that are needed.</summary>
public sealed class RequestLevelPayloadData
{
    [JsonProperty("progressionsLevel")] public List<LevelPayload> ProgressionsLevel { get; init; } = [];
    [JsonProperty("dlbParams")] public DlbPayload? DlbParams { get; init; }
    [JsonProperty("sessionStart")] public bool SessionStart { get; init; }

    /// <summary>0 leaves the number to the backend.</summary>
    [JsonProperty("regularLevelsCount")] public int RegularLevelsCount { get; init; }
    [JsonProperty("nelvomasterLevelsCount")] public int NelvoMasterLevelsCount { get; init; }
}

public sealed record LevelPayload(
    [property: JsonProperty("progressionType")] string ProgressionType, [property: JsonProperty("levelIndex")] int LevelIndex);

/// <summary>What the backend balances levels by.</summary>
public sealed class DlbPayload
{
    [JsonProperty("progressionType")] public string? ProgressionType { get; init; }
    [JsonProperty("attemptNumber")] public int AttemptNumber { get; init; }

    /// <summary>In milliseconds of UTC.</summary>
    [JsonProperty("lastActiveTime")] public long LastActiveTime { get; init; }
    [JsonProperty("levelStreak")] public int LevelStreak { get; init; }
    [JsonProperty("superboosterStreak")] public int SuperboosterStreak { get; init; }
    [JsonProperty("superboosterRequiredStreak")] public int SuperboosterRequiredStreak { get; init; }
    [JsonProperty("winStreak")] public int WinStreak { get; init; }
}

public enum DlbRequestsType { GameStart, LevelStart }

/// <summary>The same question where the game's own lists are played.</summary>
public sealed class LevelStatePayload
{
    public string? ProgressionType { get; init; }
    public int LevelIndex { get; init; }
    public int AttemptNumber { get; init; }
    public long LastActiveTime { get; init; }
    public DlbRequestsType RequestsType { get; init; }
}
