/*
 * Runs the weekly quest by giving ScheduledGoldenTileService its plan, counters and times from the
 * saved data and the configuration. A game start refreshes the running quest from the
 * configuration, then claims its queued tiles, or finishes it and looks for the next one. Starting
 * and finishing both go through Reset, which clears the counters and the active quest, schedule
 * and step together.
 */
using Modules.Gift;
using Modules.Gift.Scripts;
using Modules.GoldenTileQuest.Scripts;
using Modules.NewLiveEvents.Scripts.SchedularNS;
using Nelvora.Core.Texts;
using Quillfen.Nelvora.LiveOps.Runtime;

namespace Nelvora.Features.GoldenTiles.Quests;

/// <summary>Comes on the days and hours of the week that the configuration names. Only used if <c>gaeKind</c> is 2.</summary>
public sealed class CalendricGoldenTileService(
    QuestServices services, CalendricGoldenTileQuestDataSaveLoad data, CalendricGoldenTileQuestConfigDataSaveLoad configuration)
    : ScheduledGoldenTileService<GoldenTileQuest>(services)
{
    /// <summary>
    /// Changes are made directly in the loaded model, also through the refs below, so this relies
    /// on Load returning the same model until Save is called.
    /// </summary>
    private CalendricGoldenTileDataModel Data => data.Load();
    private CalendricGoldenTileConfigDataModel Config => configuration.Load();

    protected override ref int StepStreak => ref Data.currentStepStreak;
    protected override ref int Queue => ref Data.goldenTileQueue;
    protected override ref int Tiles => ref Data.goldenTile;
    protected override ref int Total => ref Data.totalCollectedGoldenTileCountInEvent;
    protected override int StepsCount => Data.activeQuest?.goldenTileQuestSteps?.Count ?? 0;
    protected override int LevelFrequency => Data.activeQuest?.levelFrequency ?? 0;
    protected override int FirstLevelToShow => Config.firstLevelToShow;
    protected override WeeklySchedule? Schedule => Data.activeSchedule;
    protected override DateTime StartTime => Data.activeSchedule?.startDateTime ?? default;
    protected override DateTime EndTime => Data.activeSchedule?.endDateTime ?? default;
    protected override List<global::Data.GiftData> ReportedGifts => HasQuest && Step.GetGiftData() is { } first ? [first] : [];
    protected override bool IsFeatureActiveAndCanShowOnCurrentLevel => Services.TotalProgress >= Config.firstLevelToShow;

    /// <summary>
    /// Quests without steps are dropped here, which lets StartNewQuest take step 0 unchecked. The
    /// weekday is a plain cast: 3 becomes Wednesday.
    /// </summary>
    protected override IEnumerable<ScheduleConfigModel<GoldenTileQuest>> Plan =>
        from quest in Config.goldenTileQuests ?? []
        where quest?.goldenTileQuestSteps is { Count: > 0 }
        select new ScheduleConfigModel<GoldenTileQuest>(
            (DayOfWeek)quest.startedDays, quest.targetQuestDuration, Durations.ConvertStringHourToMinutes(quest.startTime), quest);

    public override int GetGoldMeltingStep() => HasQuest ? Data.activeQuest!.goldMeltingStep : 0;
    public override RewardData GetCurrentGoldenTileQuestStepGiftData() =>
        HasQuest ? new RewardData(ChestType.None, [.. Step.gifts]) : NoReward.Create();

    /// <summary>
    /// The start is worked out again from the quest's weekday and hour, while the end comes from
    /// the saved schedule. Without a quest the id is empty.
    /// </summary>
    public override string GenerateEventId() => !HasQuest ? "" : StringUtils.GenerateEventId(
        GoldenTileQuestReporter.Type,
        CalendricLiveOpsScheduleCalculator<GoldenTileQuest>.CalculateMostRecentStartDate(
            (DayOfWeek)Data.activeQuest!.startedDays, Data.activeQuest.startTime),
        EndTime);

    public override void ClaimGoldenTileForGameStart()
    {
        if (!IsFeatureActiveAndCanShowOnCurrentLevel)
            return;
        // Read once, so that the refresh and the later setup work from the same answer.
        var scheduled = GetScheduledQuestFromConfig();
        if (scheduled is { CurrentSchedule: { } schedule, CurrentPayload: { } quest }
            && Data.activeSchedule != null
            && IsSameSlot(Data.activeQuest, quest))
        {
            // Takes over configuration changes to a quest in the same slot. activeStep is left
            // alone, so the step under way keeps its target and gifts, and later steps come from
            // the new list.
            Data.activeQuest = quest;
            Data.activeSchedule = schedule;
        }
        // Asked after the refresh, because the schedule and its end time may just have been
        // replaced.
        if (IsActiveQuestExistsAndRunning)
        {
            ClaimQueue();
            TrackEnd(Schedule!);
            return;
        }
        // A schedule that is still saved here belongs to a quest that has run out. It is reported
        // and cleared before another is set up.
        if (Data.activeSchedule != null)
            FinishQuest();
        TrySetupCurrentAndFutureQuest(scheduled);
    }

    public override void TryActivateGoldenTileOnFirstLevelToShow()
    {
        if (IsFeatureActiveAndCanShowOnCurrentLevel && !IsActiveQuestExistsAndRunning
            && GetScheduledQuestFromConfig() is { CurrentSchedule: { } schedule, CurrentPayload: { } quest })
            StartNewQuest(quest, schedule);
    }

    /// <summary>
    /// The current step is asked through Step, so a saved activeStep wins over the list. Other
    /// steps come from the list, which needs an active quest.
    /// </summary>
    protected override int TargetOf(int step) =>
        (step == GetCurrentGoldenTileQuestStepIndex() ? Step : Data.activeQuest!.goldenTileQuestSteps![step]).targetGoldenTileCount;
    /// <summary>
    /// The index must already have moved on, as it picks the new step.
    /// </summary>
    protected override void OnNextStep() =>
        Data.activeStep = HasQuest ? Data.activeQuest!.goldenTileQuestSteps![GetCurrentGoldenTileQuestStepIndex()] : null;
    protected override void Save() => data.Save(Data);

    protected override void GrantStep()
    {
        // The reason marks these gifts as the quest's own: GoldenTileQuestReporter looks for it
        // when it decorates an earned event.
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.GoldenCollection, isWithCachedDefaults: false);
        foreach (var gift in Step.gifts)
            Services.Gifts.ClaimGiftData(gift, payload, productID: null);
    }

    protected override void StartNewQuest(GoldenTileQuest quest, WeeklySchedule schedule)
    {
        // Comes first, as it would wipe the new quest. The reports come last, since their event id
        // and times are read from the data set here.
        Reset();
        Data.activeQuest = quest;
        Data.activeSchedule = schedule;
        Data.activeStep = quest.goldenTileQuestSteps![0];
        Save();
        ReportMissionStarted();
        ReportActivated(StartTime, EndTime);
        TrackEnd(schedule);
    }

    protected override void FinishQuest()
    {
        // Must precede Reset, after which the event id is empty and the times are defaults.
        ReportEnded();
        Reset();
    }

    private GoldenTileQuestStep Step => Data.activeStep ?? Data.activeQuest!.goldenTileQuestSteps![GetCurrentGoldenTileQuestStepIndex()];

    /// <summary>
    /// Compares weekday and hour alone: two quests on day 3 at 14:30 share a slot even if one lasts
    /// 24 hours and the other 48.
    /// </summary>
    private static bool IsSameSlot(GoldenTileQuest? one, GoldenTileQuest other) =>
        one != null && (one.startedDays, one.startTime) == (other.startedDays, other.startTime);

    private void Reset()
    {
        ClearCounters();
        Data.activeQuest = null;
        Data.activeSchedule = null;
        Data.activeStep = null;
        Save();
    }
}
