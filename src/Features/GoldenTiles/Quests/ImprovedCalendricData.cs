using Data.DataBaseNS;
using Modules.GoldenTileQuest.Scripts;
using Nelvora.Game.Streaks;
using Newtonsoft.Json;

namespace Nelvora.Features.GoldenTiles.Quests;

/// <summary>A quest as the backend has fixed it for the player.</summary>
public sealed class ImprovedGoldenTileQuestEvent
{
    public string id = "", segment = "";

    /// <summary>"freeze" closes it.</summary>
    public string? mode;
    public int firstLevelToShow;

    /// <summary>The level from which on the player sees a badge that announces it.</summary>
    public int? showLockedBadgeLevel;
    public int levelFrequency;

    /// <summary>In milliseconds.</summary>
    [JsonProperty("startDate")] public long startTimestampMs;
    [JsonProperty("endDate")] public long endTimestampMs;
    [JsonProperty("time")] public TimeInfo? timeInfo;
    public ImprovedGoldenTileQuest? goldenTileQuest;
    public string? configurationName;
}

/// <summary>When it comes in each week, in UTC.</summary>
public sealed class TimeInfo
{
    /// <summary>0 for Sunday.</summary>
    public int startedDays;

    /// <summary>Such as 14:30.</summary>
    [JsonProperty("startTime")] public string? startTimeAsHours;

    /// <summary>A whole number.</summary>
    [JsonProperty("duration")] public string? durationAsHours;
}

public sealed class ImprovedGoldenTileQuest
{
    public List<ImprovedGoldenTileQuestStep>? goldenTileQuestSteps;
    [JsonProperty("gaeItems")] public List<GoldenItemsPerLevelConfig>? goldenItemsPerLevelConfig;
}

/// <summary>The golden items on the boards, starting with the level <see cref="fromLevel"/>.</summary>
public sealed class GoldenItemsPerLevelConfig
{
    public int fromLevel;
    [JsonProperty("items")] public List<GoldenItemInLevel>? goldenItemsPerLevel;
}

public sealed class ImprovedCalendricGoldenTileConfigDataModel : DataModel
{
    public List<ImprovedGoldenTileQuestEvent> improvedGoldenTileQuestEvents = [];
}

[LoadedAtStart(85)]
public sealed class ImprovedCalendricGoldenTileConfigData
    : BaseData<ImprovedCalendricGoldenTileConfigDataModel, ImprovedCalendricGoldenTileConfigData>
{
    [Configured("improvedGae")]
    public static void InitializeConfig(List<ImprovedGoldenTileQuestEvent> events)
    {
        Instance.model = new ImprovedCalendricGoldenTileConfigDataModel { improvedGoldenTileQuestEvents = events };
        SaveData();
    }
}

public sealed class ImprovedCalendricGoldenTileQuestConfigDataSaveLoad
    : HolderSaveLoad<ImprovedCalendricGoldenTileConfigDataModel, ImprovedCalendricGoldenTileConfigData>;
public sealed class ImprovedCalendricGoldenTileQuestDataSaveLoad
    : HolderSaveLoad<ImprovedCalendricGoldenTileDataModel, ImprovedCalendricGoldenTileData>;
