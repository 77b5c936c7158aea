/*
 * Holds the data of the calendar streak: the plan that arrives as configuration, and the player's
 * own progress with a copy of the running event. CalendricWinStreakService reads both through the
 * two SaveLoad classes at the end and writes only the progress. The copy in currentEvent is
 * separate from the plan, so a new plan doesn't change steps that were already shown.
 * WinStreakState saves the progress of this streak together with that of the streak without a
 * calendar, and compares two saved states by period and wins.
 */
using Data;
using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;
using Modules.GoldenTileQuest.Scripts;
using Newtonsoft.Json;
using Quillfen.Nelvora.States;

namespace Modules.UI.WinStreak.Scripts.CalendricWinStreak;

public sealed class CalendricWinStreakQuestStep
{
    /// <summary>The number of wins that brings the reward.</summary>
    public int streakStep;
    /// <summary>
    /// For a repeated step, the service puts the same list instance in here as in the last planned
    /// step, so changing one list would change the others.
    /// </summary>
    public List<GiftData> gifts = [];
    public ChestType chestType;
}

/// <summary>A streak as the backend has planned it for the player.</summary>
public sealed class CalendricWinStreakEvent
{
    public string id = "", segment = "";

    /// <summary>"freeze" stops it.</summary>
    public string? mode;
    public int firstLevelToShow;
    public bool showMaxStreak, showLobbyIcon;

    /// <summary>In milliseconds.</summary>
    [JsonProperty("startDate")] public long startTimestampMs;
    [JsonProperty("endDate")] public long endTimestampMs;
    [JsonProperty("calendricFortunePathSteps")] public List<CalendricWinStreakQuestStep>? calendricWinStreakQuestSteps;

    [JsonIgnore] public bool IsFrozen => mode == "freeze";
    /// <summary>
    /// Computed from the milliseconds and kept out of the JSON, so there is one stored value for
    /// each moment. For example, 86400000 gives exactly 24 hours after the Unix epoch, in UTC.
    /// </summary>
    [JsonIgnore] public DateTime Start => DateTimeOffset.FromUnixTimeMilliseconds(startTimestampMs).UtcDateTime;
    [JsonIgnore] public DateTime End => DateTimeOffset.FromUnixTimeMilliseconds(endTimestampMs).UtcDateTime;
}

public sealed class CalendricWinStreakDataModel : DataModel
{
    public int currentWinCount;
    [RemoteDataIgnore] public bool shouldShowNotificationIcon = true;
    /// <summary>
    /// Only ever raised by the service: a lost streak or a new event sets the counts to 0 but
    /// leaves this.
    /// </summary>
    public int maxWinStreakRecord;

    /// <summary>The running event, with the steps that the player has seen: rewards once shown don't change.</summary>
    public CalendricWinStreakEvent? currentEvent;
    public int currentStreak;
}

[LoadedAtStart(92)]
public sealed class CalendricWinStreakData : BaseData<CalendricWinStreakDataModel, CalendricWinStreakData>, RemoteDataParser;

public sealed class CalendricWinStreakConfigDataModel : DataModel
{
    public List<CalendricWinStreakEvent> calendricWinStreakEvents = [];
}

[LoadedAtStart(93)]
public sealed class CalendricWinStreakConfigData : BaseData<CalendricWinStreakConfigDataModel, CalendricWinStreakConfigData>
{
    [Configured("calendricFortunePathEvents")]
    public static void InitializeConfig(List<CalendricWinStreakEvent> events)
    {
        // Replaces the whole plan, without merging. The running event is a copy and takes over a
        // new mode or end only in UpdateStickyData, which the service calls from its constructor.
        Instance.model = new CalendricWinStreakConfigDataModel { calendricWinStreakEvents = events };
        SaveData();
    }
}

/// <summary>Saves both kinds of streaks, since they share a record.</summary>
public sealed class WinStreakState(ILogger logger)
    : WholeModelsState(logger, "winStreak", typeof(WinStreakDataModel), typeof(CalendricWinStreakDataModel))
{
    /// <summary>The prizes of a longer one have been paid.</summary>
    public override bool StaysWithLead(IDataModelProvider here, IDataModelProvider there) =>
        Period(here) == Period(there) && Wins(here) > Wins(there);

    /// <summary>
    /// The start of the hourly period and the id of the calendar event together. If either differs,
    /// the win counts belong to different streaks and aren't compared.
    /// </summary>
    private static (DateTime, string?) Period(IDataModelProvider models) =>
        (models.Get<WinStreakDataModel>()!.questStartedDateTime, models.Get<CalendricWinStreakDataModel>()!.currentEvent?.id);

    /// <summary>
    /// The sum of both counts. In the same period, 2 + 5 wins here lead against 2 + 4 there, while
    /// 2 + 5 against 2 + 5 is no lead. Both models must be present.
    /// </summary>
    private static int Wins(IDataModelProvider models) =>
        models.Get<WinStreakDataModel>()!.currentWinCount + models.Get<CalendricWinStreakDataModel>()!.currentWinCount;
}

public sealed class CalendricWinStreakDataSaveLoad : HolderSaveLoad<CalendricWinStreakDataModel, CalendricWinStreakData>;
public sealed class CalendricWinStreakConfigDataSaveLoad : HolderSaveLoad<CalendricWinStreakConfigDataModel, CalendricWinStreakConfigData>;
