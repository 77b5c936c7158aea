/*
 * Runs one planned streak event at a time, from its start through the player's wins to its end.
 * The constructor first brings a saved event in line with the plan and then calls ScheduleEvents,
 * which keeps, ends or starts an event and sets a ticker that calls it again at the next start or
 * end. Wins and losses change the counts in the saved model, and Promise copies the steps that
 * come into view from the plan into the event. Rewards are read from those copies, so a changed
 * plan affects only steps not yet promised. Signals tell the screens when an event begins or
 * finishes.
 */
using System.Diagnostics.CodeAnalysis;
using Core.Signal;
using Modules.GoldenTileQuest.Scripts;
using Modules.NelvoMaster.Scripts.Service;
using Modules.NelvoRoyale.Scripts.Logic;
using Modules.UI.WinStreak.Scripts.CalendricWinStreak;
using Nelvora.Core.Texts;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.StickyConfiguration;

namespace Nelvora.Features.WinStreaks.Streak;

/// <summary>
/// The win streak that the game uses. It runs when the backend has planned it for this player. Prizes that were already promised don't change.
/// </summary>
public sealed class CalendricWinStreakService : IWinStreakService, IDisposable
{
    /// <summary>The number of steps that are visible at once.</summary>
    public const int VisibleStepCountOnUI = 4;

    private readonly CalendricWinStreakDataSaveLoad _data;
    private readonly CalendricWinStreakConfigDataSaveLoad _configuration;
    private readonly IPlayerProgress _progress;
    private readonly IStickyConfigurationService _sticky;
    private readonly ITimeProvider _time;
    private readonly WinStreakReporter _reporter;
    private Ticker? _ticker;

    public CalendricWinStreakService(
        CalendricWinStreakDataSaveLoad data, CalendricWinStreakConfigDataSaveLoad configuration,
        IPlayerProgress progress, IStickyConfigurationService sticky, ITimeProvider time, WinStreakReporter reporter)
    {
        _data = data;
        _configuration = configuration;
        _progress = progress;
        _sticky = sticky;
        _time = time;
        _reporter = reporter;
        // This must come before ScheduleEvents, which sets its ticker by the end of the running
        // event. In the other order, it would wait for an end that the plan may have moved.
        UpdateStickyData();
        ScheduleEvents();
    }

    /// <summary>
    /// Methods change the loaded model and then load it again to save it, so they rely on Load
    /// giving the same instance each time.
    /// </summary>
    private CalendricWinStreakDataModel Data => _data.Load();
    private CalendricWinStreakEvent? Event => Data.currentEvent;
    private List<CalendricWinStreakEvent> Plan => _configuration.Load().calendricWinStreakEvents;

    /// <summary>
    /// Wins count only above the first level, while IsActiveAfterOneLevel also accepts that level
    /// itself. With firstLevelToShow 10, progress 10 gives false here and true there, and progress
    /// 11 gives true in both.
    /// </summary>
    public bool IsActive => Event is { IsFrozen: false } running && _progress.GetProgress > running.firstLevelToShow;
    public bool IsActiveAfterOneLevel() =>
        Event is { } running ? !running.IsFrozen && _progress.GetProgress >= running.firstLevelToShow : TryGetStartedEventFromConfig(out _);
    public bool ShouldShowLobbyButton() => Event?.showLobbyIcon == true;
    public bool IsMaxStreakEnabled() => Event?.showMaxStreak == true;
    /// <summary>
    /// An event can be passed over because the player's level is too low, and then no ticker is set
    /// for it. This call looks at the plan again once the level may be high enough.
    /// </summary>
    public void TryActivateForFirstLevelToShow() => ScheduleEvents();
    public int GetCurrentWinStreakCount() => Data.currentWinCount;
    public int GetDirectWinStreakCount() => Data.currentWinCount;
    public int GetCurrentWinStreak() => Data.currentWinCount;
    public bool ShouldShowNotification() => Data.shouldShowNotificationIcon;
    public int GetMaxWinStreakRecord() => Data.maxWinStreakRecord;

    public void IncreaseWinStreak()
    {
        if (!IsActive)
            return;
        Data.currentStreak++;
        // The count has to rise before UpdateStickySteps, which works out the visible range from
        // it. That call also saves the model, so there is no save here.
        Data.maxWinStreakRecord = Math.Max(Data.maxWinStreakRecord, ++Data.currentWinCount);
        UpdateStickySteps();
        SignalBus.Get<CalendricWinStreakLevelCompletedSignal>().Invoke();
    }

    public void ResetWinStreak()
    {
        if (Event is not { } running)
            return;
        // The count must be 0 before the steps are built anew. The old promises are then replaced
        // by what the plan now holds for wins 1 to 4.
        ResetWinStreakOnly();
        InitializeStickySteps(running);
    }

    /// <summary>
    /// Looks only at promised steps and needs an exact match. At 0 wins, a prize planned for win 5
    /// isn't found yet, because only wins 1 to 4 have been promised.
    /// </summary>
    public bool TryGetRewardAtStreak(int count, [NotNullWhen(true)] out WinStreakQuestReward? reward) =>
        (reward = Find(Event?.calendricWinStreakQuestSteps, count) is { } step ? ConvertToWinStreakQuestReward(step) : null) != null;

    public bool TryGetRemainingDurationAsSeconds(out int seconds)
    {
        // Fractions are cut off, and an event past its end gives 0, not a negative number. The
        // result is false only when there is no event.
        seconds = Event is { } running ? Math.Max(0, (int)(running.End - _time.UtcNow).TotalSeconds) : 0;
        return Event != null;
    }

    public void StopShowingNotificationIcon()
    {
        // A later event doesn't bring the icon back, since CreateEvent leaves this flag alone.
        Data.shouldShowNotificationIcon = false;
        _data.Save(Data);
    }

    /// <summary>
    /// Promised steps come first, so they win over a changed plan. With prizes at 3 and 10 and 3
    /// wins, only 3 is promised, and the 10 comes from the plan. No event or no promises gives 0;
    /// -1 means that neither list has a later step, as when the plan has lost the event.
    /// </summary>
    public int GetNextRewardedStep() => Event?.calendricWinStreakQuestSteps is not { Count: > 0 } promised ? 0
        : promised.Concat(GetAllConfigSteps()).FirstOrDefault(step => step.streakStep > Data.currentWinCount)?.streakStep ?? -1;

    public OnlineSpecialEvent CreateOnlineSpecialEventStat(string action, string creativeTheme)
    {
        var (start, end) = Event is { } running ? (running.Start, running.End) : (_time.UtcNow, _time.UtcNow);
        return new()
        {
            eventName = WinStreakReporter.Type,
            eventId = Event == null ? "" : StringUtils.GenerateEventId(WinStreakReporter.Type, start, end),
            action = action,
            themeName = creativeTheme,
            totalMissionsCount = Data.currentWinCount,
            startTime = start,
            endTime = end,
        };
    }

    public void Dispose() => _ticker?.Dispose();

    /// <summary>
    /// The chest number is the enum value less one, so a value of 1 becomes 0. It has a meaning
    /// only when the first argument is true.
    /// </summary>
    private static WinStreakQuestReward ConvertToWinStreakQuestReward(CalendricWinStreakQuestStep step) =>
        new(step.chestType != ChestType.None, (int)step.chestType - 1, step.gifts);
    private static CalendricWinStreakQuestStep? Find(List<CalendricWinStreakQuestStep>? steps, int count) =>
        steps?.Find(step => step.streakStep == count);

    /// <summary>The plan may end an event sooner or later, stop it or take it away.</summary>
    private void UpdateStickyData()
    {
        if (Event is not { } running)
            return;
        if (!TryGetEventFromConfig(running.id, out var planned))
        {
            // An event that is gone from the plan ends at once. The constructor's call to
            // ScheduleEvents then looks for another.
            FinishCurrentEvent();
            return;
        }
        // Only the mode and the end follow the plan. Steps, levels and icon settings stay as they
        // were when the event began.
        running.mode = planned.mode;
        running.endTimestampMs = planned.endTimestampMs;
        // The streak may have begun on another device.
        _sticky.SetConfigurationId(StickyConfigurationKind.CalendricWinStreak, running.id);
        _data.Save(Data);
    }

    private void ScheduleEvents()
    {
        // A running event is kept up to and including its end, and only the ticker is set again.
        // This makes it harmless to call the method at any time.
        if (Event is { } running && _time.UtcNow <= running.End)
        {
            RescheduleEventsAt(running.End);
            return;
        }
        // Finishing comes before starting, so listeners get the finished signal first. In the
        // other order, the lobby button would hide the new streak.
        if (Event != null)
            FinishCurrentEvent();
        ScheduleEventFromConfig();
    }

    private void ScheduleEventFromConfig()
    {
        if (TryGetStartedEventFromConfig(out var started))
        {
            CreateEvent(started);
            RescheduleEventsAt(started.End);
        }
        else if (TryGetNextEventFromConfig(out var next))
        {
            RescheduleEventsAt(next.Start);
        }
    }

    private bool IsFor(CalendricWinStreakEvent planned) => !planned.IsFrozen && _progress.GetProgress >= planned.firstLevelToShow;

    private bool TryGetEventFromConfig(string? id, [NotNullWhen(true)] out CalendricWinStreakEvent? found) =>
        (found = Plan.Find(planned => planned.id == id)) != null;

    /// <summary>
    /// The start is included and the end is not. If several events fit, the first in the plan's
    /// order is taken.
    /// </summary>
    private bool TryGetStartedEventFromConfig([NotNullWhen(true)] out CalendricWinStreakEvent? started)
    {
        var now = _time.UtcNow;
        return (started = Plan.Find(planned => planned.Start <= now && now < planned.End && IsFor(planned))) != null;
    }

    private bool TryGetNextEventFromConfig([NotNullWhen(true)] out CalendricWinStreakEvent? next)
    {
        var now = _time.UtcNow;
        return (next = Plan.Find(planned => planned.Start > now && IsFor(planned))) != null;
    }

    private void RescheduleEventsAt(DateTime moment)
    {
        _ticker?.Dispose();
        _ticker = new Ticker { OnTimeUp = ScheduleEvents };
        // The cast cuts off fractions, and the extra second puts the call after the moment: 10.7
        // seconds become 11. With 10, ScheduleEvents would still find the old event running or the
        // new one not yet begun.
        _ticker.Start((long)(moment - _time.UtcNow).TotalSeconds + 1);
    }

    private void CreateEvent(CalendricWinStreakEvent planned)
    {
        ResetWinStreakOnly();
        // The event is stored before the call because Promise reads it back through Event, and its
        // id is needed to find the planned steps. The copy gets no mode, which leaves it unfrozen,
        // and no steps, since those are filled in as they come into view.
        InitializeStickySteps(Data.currentEvent = new()
        {
            id = planned.id,
            segment = planned.segment,
            firstLevelToShow = planned.firstLevelToShow,
            showMaxStreak = planned.showMaxStreak,
            showLobbyIcon = planned.showLobbyIcon,
            startTimestampMs = planned.startTimestampMs,
            endTimestampMs = planned.endTimestampMs,
        });
        _sticky.SetConfigurationId(StickyConfigurationKind.CalendricWinStreak, planned.id);
        var created = CreateOnlineSpecialEventStat(WinStreakReporter.Action, WinStreakReporter.Theme);
        // For a beginning event, this field carries the number of planned steps instead of the
        // player's wins.
        created.totalMissionsCount = planned.calendricWinStreakQuestSteps?.Count ?? 0;
        _reporter.SendSpecialEventActivatedStat(created);
        SignalBus.Get<CalendricWinStreakOnlineSpecialEventCreatedSignal>().Invoke(created);
        SignalBus.Get<CalendricWinStreakEventCreatedSignal>().Invoke();
    }

    private void FinishCurrentEvent()
    {
        // The event is gone before the signal goes out, so listeners that ask the service already
        // find none. The win count stays until CreateEvent resets it.
        Data.currentEvent = null;
        _data.Save(Data);
        _sticky.SetConfigurationId(StickyConfigurationKind.CalendricWinStreak, "");
        SignalBus.Get<CalendricWinStreakEventFinishedSignal>().Invoke();
    }

    private void ResetWinStreakOnly()
    {
        _reporter.SendWinStreakBrokenStat(Data.maxWinStreakRecord);
        // The signal goes out while the counts still hold the lost streak, so a listener can read
        // how long it was.
        SignalBus.Get<CalendricWinStreakResetWinStreakSignal>().Invoke();
        Data.currentWinCount = 0;
        Data.currentStreak = 0;
        _data.Save(Data);
    }

    private void InitializeStickySteps(CalendricWinStreakEvent running)
    {
        running.calendricWinStreakQuestSteps = [];
        Promise(Math.Max(1, Data.currentWinCount));
    }

    /// <summary>With a win, one more step comes into view.</summary>
    private void UpdateStickySteps() => Promise(Math.Max(1, Data.currentWinCount - 1) + VisibleStepCountOnUI);

    /// <summary>Saves the visible steps from this one on, so that later changes of the settings don't affect them.</summary>
    private void Promise(int from)
    {
        var (promised, all) = (Event!.calendricWinStreakQuestSteps ??= [], GetAllConfigSteps());
        for (var count = from; count < Math.Max(1, Data.currentWinCount) + VisibleStepCountOnUI; count++)
        {
            // Counts without a prize are passed over, so the list may hold fewer than four steps.
            // If the plan has lost the event, nothing is added.
            if (Find(all, count) is { } step)
                promised.Add(step);
        }
        _data.Save(Data);
    }

    /// <summary>After the last step, the same prize repeats, at the distance between the last two steps.</summary>
    private List<CalendricWinStreakQuestStep> GetAllConfigSteps()
    {
        if (!TryGetEventFromConfig(Event?.id, out var planned) || planned.calendricWinStreakQuestSteps is not { Count: > 0 } steps)
            return [];
        var last = steps.MaxBy(static step => step.streakStep)!;
        // With steps at 3, 5 and 10, this gives 5 and a distance of 5, so the prize of 10 comes
        // again at 15 and 20. A single step at 3 repeats every 3 wins. FindLast goes by list
        // order, so it finds the nearest lower step when the list ascends.
        var before = steps.FindLast(step => step.streakStep < last.streakStep)?.streakStep ?? 0;
        // At least 1, because a distance of 0 or less would keep the loop below from ending.
        var interval = Math.Max(1, last.streakStep - before);
        // A copy, so that the repeated steps don't end up in the plan itself.
        var all = steps.ToList();
        // The extra interval in the limit makes sure that one step lies beyond the visible ones.
        // At 10 wins with a distance of 5, the limit is 19 and step 15 is added.
        for (var count = last.streakStep + interval; count <= Data.currentWinCount + VisibleStepCountOnUI + interval; count += interval)
            all.Add(new() { streakStep = count, chestType = last.chestType, gifts = last.gifts });
        return all;
    }
}
