using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillfen.Nelvora.DailyPuzzle.Runtime;

/// <summary>What other modules may ask the daily puzzle. Months are numbers from 1 for January.</summary>
public interface IDailyPuzzleController
{
    /// <summary>The event of the month that the calendar shows.</summary>
    string? GetCurrentEventId();

    /// <summary>Daily levels are chosen in another way, which needs nothing on the device.</summary>
    bool IsVorlandaAlgo { get; }

    /// <summary>The reports' name for daily levels.</summary>
    string AnalyticsGameState { get; }

    /// <summary>The reports' name for the way in which daily levels are chosen.</summary>
    string GetAnalyticsValueForSelectedLevelsAlgo();

    IReadOnlyList<IDailyPuzzleMonth> GetAllMonthsConfiguration();
    IDailyPuzzleMonth? GetMonthConfiguration(int month);

    /// <summary>Sets the duration and the time left of the running level, in seconds.</summary>
    void SetTimeValues(float duration, float timeLeft);

    /// <summary>Adds times to a level's report. A level that has just begun (status 2) has no time left to report.</summary>
    Dictionary<string, string> AddTimeRelatedParameters(int status);

    /// <summary>Plays back what the player has won in the calendar of an older version.</summary>
    Task SwitchToMigratedMonth();
}

/// <summary>One month of daily levels.</summary>
public interface IDailyPuzzleMonth
{
    LevelAlgorithm LevelAlgorithm { get; }
    IReadOnlyList<Level> Levels { get; }

    /// <summary>The first day is 1. Nothing for a day that the month doesn't have.</summary>
    Level? GetDayConfiguration(int day);
}

/// <summary>How a month's boards are chosen.</summary>
public enum LevelAlgorithm { NormalSequence, DailyPuzzle, Vorlanda }

/// <summary>One day, with the boards of its level.</summary>
public sealed class Level
{
    [JsonProperty("day")] public int Day { get; init; }
    [JsonProperty("levelModel")] public List<LevelModel> LevelModel { get; init; } = [];

    /// <summary>In seconds.</summary>
    [JsonProperty("duration")] public int Duration { get; init; }

    /// <summary>Read by the code that pays them.</summary>
    [JsonProperty("rewardsV2")] public JToken? RewardsV2 { get; init; }
}

/// <summary>One board of a day.</summary>
public sealed class LevelModel
{
    [JsonProperty("levelId")] public string LevelId { get; init; } = "";
    [JsonProperty("difficulty")] public int Difficulty { get; init; }
}
