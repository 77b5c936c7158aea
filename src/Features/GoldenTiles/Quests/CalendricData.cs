/*
 * Holds the weekly quest's configuration and the player's saved progress in it. The configuration
 * lists the quests with their weekday, hour, length and steps. The progress keeps the quest and
 * schedule now running, together with its counters. CalendricGoldenTileService reads both through
 * the two save-load classes at the end.
 */
using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;
using Modules.NewLiveEvents.Scripts.SchedularNS;

namespace Modules.GoldenTileQuest.Scripts;

/// <summary>A quest that comes every week. Only used if <c>gaeKind</c> is 2.</summary>
public sealed class GoldenTileQuest
{
    /// <summary>0 for Sunday.</summary>
    public int startedDays;

    /// <summary>In UTC, such as 14:30.</summary>
    public string startTime = "";

    /// <summary>In hours.</summary>
    public int targetQuestDuration;
    public int goldMeltingStep;
    public bool shouldMeltGoldenTileIfClickedTileIsGolden;
    public int levelFrequency;
    /// <summary>
    /// A quest where this is null or empty is left out of the plan, so a started quest has a first
    /// step.
    /// </summary>
    public List<GoldenTileQuestStep>? goldenTileQuestSteps;
}

public sealed class CalendricGoldenTileConfigDataModel : DataModel
{
    public bool enabled;
    public int firstLevelToShow;
    /// <summary>
    /// Null counts as no quests, and null entries are skipped.
    /// </summary>
    public List<GoldenTileQuest>? goldenTileQuests;
}

[LoadedAtStart(79), Configured("CalendricGoldenTileConfigData")]
public sealed class CalendricGoldenTileConfigData : ConfigurationData<CalendricGoldenTileConfigDataModel, CalendricGoldenTileConfigData>;

public sealed class CalendricGoldenTileDataModel : DataModel
{
    /// <summary>A copy: the running quest stays as it began.</summary>
    public GoldenTileQuest? activeQuest;
    public WeeklySchedule? activeSchedule;
    /// <summary>
    /// Set when a quest starts and again at each next step. While it is null, the service takes the
    /// step at the current index from activeQuest.
    /// </summary>
    public GoldenTileQuestStep? activeStep;
    /// <summary>
    /// The counters must stay fields: the service hands them out by ref, which a plain property
    /// would not allow.
    /// </summary>
    public int currentStepStreak;
    public DateTime startDateTime, endDateTime;
    public int goldenTileQueue, goldenTile, totalCollectedGoldenTileCountInEvent;
}

[LoadedAtStart(82)]
public sealed class CalendricGoldenTileData : BaseData<CalendricGoldenTileDataModel, CalendricGoldenTileData>, RemoteDataParser;

public sealed class CalendricGoldenTileQuestConfigDataSaveLoad : HolderSaveLoad<CalendricGoldenTileConfigDataModel, CalendricGoldenTileConfigData>;
public sealed class CalendricGoldenTileQuestDataSaveLoad : HolderSaveLoad<CalendricGoldenTileDataModel, CalendricGoldenTileData>;
