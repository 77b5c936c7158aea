/*
 * Runs the quest that the backend's plan gives the player, and keeps a running one going across
 * game starts by its sticky id. At game start, ClaimGoldenTileForGameStart finds the event with
 * that id and goes on with it, or ends it and lets the base class set up the next. StartNewQuest
 * and FinishQuest change the saved data, the sticky id and the two fields together. The current
 * step is saved as a copy, so a changed plan affects only the steps after it.
 */
using System.Globalization;
using FeatureToggles.Runtime;
using Modules.Gift;
using Modules.Gift.Scripts;
using Modules.GoldenTileQuest.Scripts;
using Modules.NewLiveEvents.Scripts.SchedularNS;
using Nelvora.Core.Texts;
using Nelvora.Game.Replication;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.StickyConfiguration;

namespace Nelvora.Features.GoldenTiles.Quests;

/// <summary>
/// Comes as the backend has planned it for this player, and stays as it began, whatever the plan says later. The game ships with this one.
/// </summary>
public sealed class ImprovedCalendricGoldenTileService(
    QuestServices services, ImprovedCalendricGoldenTileQuestDataSaveLoad data, ImprovedCalendricGoldenTileQuestConfigDataSaveLoad configuration,
    IStickyConfigurationService sticky, IConfigDefaultsService toggles)
    : ScheduledGoldenTileService<ImprovedGoldenTileQuestEvent>(services)
{
    private const string Frozen = "freeze";

    /// <summary>
    /// Kept only in memory, and found again through the sticky id at each game start. While it is
    /// null there are no steps.
    /// </summary>
    private ImprovedGoldenTileQuestEvent? _event;
    private WeeklySchedule? _schedule;

    private ImprovedCalendricGoldenTileDataModel Data => data.Load();
    private List<ImprovedGoldenTileQuestEvent> Events => configuration.Load().improvedGoldenTileQuestEvents;
    private List<ImprovedGoldenTileQuestStep> Steps => _event?.goldenTileQuest?.goldenTileQuestSteps ?? [];

    protected override ref int StepStreak => ref Data.currentStepStreak;
    protected override ref int Queue => ref Data.goldenTileQueue;
    protected override ref int Tiles => ref Data.goldenTile;
    protected override ref int Total => ref Data.totalCollectedGoldenTileCountInEvent;
    protected override int StepsCount => Steps.Count;
    protected override int LevelFrequency => _event?.levelFrequency ?? 0;
    protected override int FirstLevelToShow => _event?.firstLevelToShow ?? 0;
    protected override WeeklySchedule? Schedule => _schedule;
    protected override DateTime StartTime => DateTimeOffset.FromUnixTimeMilliseconds(Data.startTimeStamp).UtcDateTime;
    protected override DateTime EndTime => DateTimeOffset.FromUnixTimeMilliseconds(Data.endTimeStamp).UtcDateTime;
    /// <summary>
    /// The weekly slot if one is set, otherwise the stored dates; GoOn and StartNewQuest set both.
    /// </summary>
    protected override (DateTime Start, DateTime End) Slot => _schedule is { } slot ? (slot.startDateTime, slot.endDateTime) : base.Slot;
    protected override string Segment => Data.segment ?? "";
    protected override List<global::Data.GiftData> ReportedGifts => GetCurrentGoldenTileQuestStepGiftData().giftDataList;

    /// <summary>
    /// A running quest is judged before the plan, so freezing it or raising its first level closes
    /// it even though it has begun. If neither has a quest, the result is false.
    /// </summary>
    protected override bool IsFeatureActiveAndCanShowOnCurrentLevel =>
        (_event ?? Scheduled()) is { } quest && quest.mode != Frozen && Services.TotalProgress >= quest.firstLevelToShow;

    /// <summary>
    /// Without the quests that are over: the plan covers several weeks and looks only at the weekday, so an old quest would be taken for this week's.
    /// </summary>
    protected override IEnumerable<ScheduleConfigModel<ImprovedGoldenTileQuestEvent>> Plan
    {
        get
        {
            // The plan's times are Unix milliseconds, so the clock is converted to compare them.
            // An end of 0 counts as no end, and such a quest stays in.
            var now = new DateTimeOffset(Services.Time.UtcNow).ToUnixTimeMilliseconds();
            foreach (var quest in Events.Where(quest => quest.endTimestampMs == 0 || quest.endTimestampMs > now))
            {
                // Entries without a time or steps are logged and skipped, so StartNewQuest can
                // rely on a first step. A duration of "48" is accepted, while "1.5" or null is
                // not. This runs anew each time the plan is enumerated, so one bad entry can be
                // logged repeatedly.
                if (quest.timeInfo is not { } time || quest.goldenTileQuest?.goldenTileQuestSteps is not { Count: > 0 }
                    || !int.TryParse(time.durationAsHours, CultureInfo.InvariantCulture, out var hours))
                    Services.Logger.Error(
                        $"The golden tiles of \"{quest.id}\" need steps and a duration in whole hours; they don't come.", "live-ops");
                else
                    yield return new((DayOfWeek)time.startedDays, hours, Durations.ConvertStringHourToMinutes(time.startTimeAsHours), quest);
            }
        }
    }

    /// <summary>
    /// The saved copy wins over the plan. Without a copy the index must be valid, and it is -1 when
    /// there is no quest, so callers check HasQuest first or run inside the counting loop, which
    /// stops at -1.
    /// </summary>
    private ImprovedGoldenTileQuestStep Step => Data.activeStep ?? Steps[GetCurrentGoldenTileQuestStepIndex()];

    public override int GetGoldMeltingStep() => 4;
    public override GoldenTileDataForLevel GetGoldenTileDataForLevel() => new(CountType.None, 0);
    /// <summary>
    /// The gifts are copied into a new list, so a caller that adds or removes some doesn't change
    /// the saved step.
    /// </summary>
    public override RewardData GetCurrentGoldenTileQuestStepGiftData() =>
        HasQuest ? new RewardData(Step.chestType, [.. Step.gifts ?? []]) : NoReward.Create();
    public override GenericRewardsData? GetCurrentGoldenTileQuestStepGenericRewardsData() => HasQuest ? Step.Rewards : null;
    public override string GenerateConfigurationId() =>
        StringUtils.GenerateConfigurationId(GoldenTileQuestReporter.Type, StartTime, EndTime, Segment);
    /// <summary>
    /// Comes from the plan's current quest, not from the running one, so it also works while the
    /// quest is still locked.
    /// </summary>
    public override int? GetFirstLevelToShow() => GetScheduledQuestFromConfig().CurrentPayload?.firstLevelToShow;

    public override List<GoldenItemInLevel>? GetGoldenItemsDataForLevel()
    {
        sticky.TryGetConfigurationId(StickyConfigurationKind.ImprovedCalendricGae, out var id);
        // Picks the last entry that the player has reached: with entries from levels 1, 50 and
        // 100, a progress of 70 gives the one from 50. The entries must therefore be sorted by
        // level. Without a running quest the list is empty; without a fitting entry the result is
        // null.
        return Events.Find(quest => quest.id == id) is { } running
            ? running.goldenTileQuest?.goldenItemsPerLevelConfig?.FindLast(entry => entry.fromLevel <= Services.Progress.GetProgress)
                ?.goldenItemsPerLevel
            : [];
    }

    /// <summary>
    /// With a badge level of 15 and a first level of 20, the badge shows at a progress of 15 to 19.
    /// Quests without a badge level never show it.
    /// </summary>
    public override bool ShouldShowLockedGoldenTile() =>
        GetScheduledQuestFromConfig().CurrentPayload is { showLockedBadgeLevel: { } from } quest && toggles.GetToggle("locked_lobby_badges")
        && Services.Progress.GetProgress is var progress && progress < quest.firstLevelToShow && progress >= from;

    /// <summary>
    /// For a locked badge the countdown comes from the plan, as no quest is running yet. The
    /// schedule is taken as present because ShouldShowLockedGoldenTile has just found a current
    /// quest.
    /// </summary>
    public override int GetRemainingDurationAsSeconds() =>
        IsActiveQuestExistsAndRunning || !ShouldShowLockedGoldenTile() ? base.GetRemainingDurationAsSeconds()
        : GetScheduledQuestFromConfig().CurrentSchedule!.GetRemainingSeconds(Services.Time.UtcNow);

    public override OnlineGaeEvent CreateGaeEventStat(string action, string creativeTheme)
    {
        var seen = base.CreateGaeEventStat(action, creativeTheme);
        if (ShouldShowLockedGoldenTile())
        {
            seen.State = "locked";
            seen.UnlockLevel = GetFirstLevelToShow();
        }
        return seen;
    }

    public override void ClaimGoldenTileForGameStart()
    {
        // Leaves everything as it is, so a quest that is frozen now keeps its waiting tiles and
        // its sticky id.
        if (!IsFeatureActiveAndCanShowOnCurrentLevel)
            return;
        var scheduled = GetScheduledQuestFromConfig();
        if (sticky.TryGetConfigurationId(StickyConfigurationKind.ImprovedCalendricGae, out var id))
        {
            // Searches all events rather than Plan, which drops those that are over. A quest that
            // ended while the game was closed is still found, and its waiting tiles can be
            // counted.
            _event = Events.Find(quest => quest.id == id);
            if (_event != null && scheduled.CurrentPayload is { } current)
            {
                GoOn(_event, current);
                return;
            }
            // Reached if the event has left the configuration or the plan has no current quest.
            // The old state must be cleared before another quest is set up below.
            FinishQuest();
        }
        TrySetupCurrentAndFutureQuest(scheduled);
    }

    public override void TryActivateGoldenTileOnFirstLevelToShow()
    {
        // For a player who reaches the first level during play; the second check keeps a running
        // quest from starting over and losing its counters.
        if (IsFeatureActiveAndCanShowOnCurrentLevel && !IsActiveQuestExistsAndRunning)
            TrySetupCurrentAndFutureQuest(GetScheduledQuestFromConfig());
    }

    public void ResetGoldenTileProgress()
    {
        // Only the progress goes; the dates, the event and the sticky id stay, so the same quest
        // continues from its first step.
        ClearCounters();
        // Without the copy, Step reads the first step from the plan again.
        Data.SetActiveStep(null);
        Save();
        // Sent after Save, so that the stored state is already the reset one.
        SignalBus.Get<ReplicateStateToBackendSignal>().Invoke();
    }

    /// <summary>
    /// The current step's target comes from the saved copy, so a changed plan can't move the goal
    /// the player is working on; the other steps follow the plan.
    /// </summary>
    protected override int TargetOf(int step) => (step == GetCurrentGoldenTileQuestStepIndex() ? Step : Steps[step]).targetGoldenTileCount;
    protected override void Save() => data.Save(Data);

    protected override void OnNextStep()
    {
        // The base class has already raised the streak, so this copies the step that begins now,
        // and saves it right afterwards.
        if (HasQuest)
            Data.SetActiveStep(Steps[GetCurrentGoldenTileQuestStepIndex()]);
    }

    protected override void GrantStep()
    {
        // A step pays either its reward set or, if that is missing or empty, its plain gifts, but
        // not both.
        if (Step.Rewards is { Rewards.Count: > 0 } set)
        {
            Services.Steps.PayUnseen(
                set.Rewards,
                InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.GoldenCollection, isWithCachedDefaults: false));
            return;
        }
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.GoldenCollection, isWithCachedDefaults: true);
        foreach (var gift in Step.gifts ?? [])
            Services.Gifts.ClaimGiftData(gift, payload, productID: null);
    }

    protected override void StartNewQuest(ImprovedGoldenTileQuestEvent quest, WeeklySchedule schedule)
    {
        // Has to be first, since it clears the dates and the step that are filled in below.
        Reset();
        // Must be set before Steps is read, because the steps come from this field.
        _event = quest;
        _schedule = schedule;
        Data.SetActiveStep(Steps[0]);
        TakeOver(quest);
        sticky.SetConfigurationId(StickyConfigurationKind.ImprovedCalendricGae, quest.id);
        Save();
        // The reports read the stored dates and segment, so they wait until TakeOver has filled
        // them.
        ReportMissionStarted();
        ReportActivated(schedule.startDateTime, schedule.endDateTime, quest.configurationName);
        TrackEnd(schedule);
    }

    protected override void FinishQuest()
    {
        sticky.SetConfigurationId(StickyConfigurationKind.ImprovedCalendricGae, "");
        // Reads the stored dates and segment, so it must come before Reset. It doesn't need the
        // event for them, which may already be gone from the configuration.
        ReportEnded();
        Reset();
        _event = null;
        _schedule = null;
    }

    /// <summary>
    /// Continues with the player's progress. Reports use the name of the plan's present quest, even if this is an older one that is about to end.
    /// </summary>
    private void GoOn(ImprovedGoldenTileQuestEvent quest, ImprovedGoldenTileQuestEvent current)
    {
        var start = DateTimeOffset.FromUnixTimeMilliseconds(quest.startTimestampMs).UtcDateTime;
        // The length is given in whole minutes: 7,200,000 milliseconds make 120. It uses the
        // running quest's own dates, not those of the plan's present one.
        _schedule = new WeeklySchedule(start, (int)((quest.endTimestampMs - quest.startTimestampMs) / TimeSpan.MillisecondsPerMinute));
        // Must precede ClaimQueue, whose reports use the dates and segment stored here.
        TakeOver(current);
        Save();
        // The waiting tiles are counted before the end is tracked, so they still go to this quest
        // even if its time is up.
        ClaimQueue();
        TrackEnd(_schedule);
    }

    private void TakeOver(ImprovedGoldenTileQuestEvent quest)
    {
        // Changes only the model in memory; both callers save afterwards.
        Data.startTimeStamp = quest.startTimestampMs;
        Data.endTimeStamp = quest.endTimestampMs;
        Data.segment = quest.segment;
        Data.configurationName = quest.configurationName;
    }

    private ImprovedGoldenTileQuestEvent? Scheduled()
    {
        var scheduled = GetScheduledQuestFromConfig();
        // The next quest counts as well, so the level and freeze checks can already pass before
        // its week begins.
        return scheduled.CurrentPayload ?? scheduled.NextPayload;
    }

    private void Reset()
    {
        // Clears just the saved progress; the event, the schedule and the sticky id are left to
        // the callers, since StartNewQuest replaces them and FinishQuest drops them.
        ClearCounters();
        Data.startTimeStamp = 0;
        Data.endTimeStamp = 0;
        Data.segment = "";
        Data.SetActiveStep(null);
        Save();
    }
}
