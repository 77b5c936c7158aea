using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillfen.Nelvora.DailyPuzzle.Runtime;

/// <summary>Keeps the months of daily levels, and the times in them.</summary>
public interface IDailyPuzzleController
{
    List<DailyPuzzleLiveOp> GetAllMonthsConfiguration();

    /// <summary>1 is January. Nothing when the month has none.</summary>
    DailyPuzzleLiveOp? GetMonthConfiguration(int month);

    /// <summary>Daily levels are chosen in another way, which needs nothing on the device.</summary>
    bool IsVorlandaAlgo { get; }
    DailyPuzzleLiveOp CurrentLiveOp { get; }

    /// <summary>In seconds.</summary>
    void SetTimeValues(float total, float remaining);

    /// <summary>Takes over what the player has of an older version's months.</summary>
    Task SwitchToMigratedMonth() => Task.CompletedTask;
}

public enum LevelAlgorithm { NormalSequence, DailyPuzzle, Vorlanda }

/// <summary>One month of daily levels.</summary>
public sealed record DailyPuzzleLiveOp(DailyPuzzleLiveOpData Data);

public sealed class DailyPuzzleLiveOpData
{
    [JsonProperty("month")] public int Month { get; init; }
    [JsonProperty("year")] public int Year { get; init; }
    [JsonProperty("selectedLevelsAlgo")] public string? SelectedLevelsAlgo { get; init; }
    [JsonProperty("config")] public GenericDailyPuzzleConfig Config { get; init; } = new();
    [JsonIgnore] public LevelAlgorithm LevelAlgorithm => Enum.TryParse<LevelAlgorithm>(SelectedLevelsAlgo, out var algorithm) ? algorithm : default;
}

public sealed class GenericDailyPuzzleConfig
{
    public List<Level> Levels { get; init; } = [];

    /// <summary>The first day is 1.</summary>
    public Level? GetDayConfiguration(int day) => day <= Levels.Count ? Levels[day - 1] : null;
}

/// <summary>One day, with the boards of its level.</summary>
public sealed class Level
{
    [JsonProperty("day")] public int Day { get; init; }
    [JsonProperty("levelModel")] public List<LevelModel> LevelModel { get; init; } = [];

    /// <summary>In seconds.</summary>
    [JsonProperty("duration")] public int Duration { get; init; }

    /// <summary>Read by who pays them.</summary>
    [JsonProperty("rewardsV2")] public JToken? RewardsV2 { get; init; }
}

public sealed class LevelModel
{
    [JsonProperty("levelId")] public string LevelId { get; init; } = "";
    [JsonProperty("difficulty")] public int Difficulty { get; init; }
}
