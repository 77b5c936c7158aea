/*
 * Runs golden tile quests from a calendar plan. The calculator picks the current and the next
 * entry: a current quest goes to StartNewQuest, otherwise a tracker waits for the next start. When
 * a tracked moment comes, the running quest is finished, the plan is read again and the UI is
 * told. Subclasses supply the plan and the quest itself, and they must ask for the end through
 * TrackEnd, since setting up a quest doesn't do it here.
 */
using Core.Signal;
using Modules.NewLiveEvents.Scripts.SchedularNS;
using Quillfen.Nelvora.LiveOps.Runtime;

namespace Nelvora.Features.GoldenTiles.Quests;

/// <summary>A quest that the calendar starts and ends, also while the game runs.</summary>
/// <typeparam name="T">What the plan says of one quest.</typeparam>
public abstract class ScheduledGoldenTileService<T>(QuestServices services) : GoldenTileServiceBase(services), IDisposable where T : class
{
    private readonly CalendricLiveOpsScheduleCalculator<T> _calculator = new();
    private WeeklyScheduleTracker? _tracker;
    private bool _isFinishPrevented, _isFinishDue;

    /// <summary>The time of the running quest.</summary>
    protected abstract WeeklySchedule? Schedule { get; }
    protected abstract bool IsFeatureActiveAndCanShowOnCurrentLevel { get; }
    protected abstract IEnumerable<ScheduleConfigModel<T>> Plan { get; }

    protected override bool HasQuest => Schedule != null && StepsCount > 0;
    /// <summary>
    /// Less than one whole second counts as over, so at 0 IsActive is false and the remaining
    /// duration is -1.
    /// </summary>
    protected bool IsActiveQuestExistsAndRunning => HasQuest && Schedule!.GetRemainingSeconds(Services.Time.UtcNow) >= 1;

    public override bool IsActive() => IsFeatureActiveAndCanShowOnCurrentLevel && IsActiveQuestExistsAndRunning;
    public override int GetRemainingDurationAsSeconds() => IsActiveQuestExistsAndRunning ? Schedule!.GetRemainingSeconds(Services.Time.UtcNow) : -1;

    /// <summary>If the quest's end came while it was held back, it happens as soon as that is over.</summary>
    public override void PreventQuestFinish(bool state)
    {
        _isFinishPrevented = state;
        if (state || !_isFinishDue)
            return;
        // Cleared before the call, so one held-back end is made up for only once.
        _isFinishDue = false;
        OnScheduleTrackerReachedDate();
    }

    public void Dispose() => _tracker?.Dispose();

    protected ScheduledFeatureModel<T> GetScheduledQuestFromConfig() => _calculator.GetScheduledFeatureModel([.. Plan]);
    protected abstract void StartNewQuest(T quest, WeeklySchedule schedule);
    protected abstract void FinishQuest();

    /// <summary>Starts the quest of this hour, or waits for the next.</summary>
    protected void TrySetupCurrentAndFutureQuest(ScheduledFeatureModel<T> scheduled)
    {
        // A current schedule without a payload counts as none, and the next start is tracked
        // instead.
        if (scheduled is { CurrentSchedule: { } current, CurrentPayload: { } quest })
            StartNewQuest(quest, current);
        else if (scheduled.NextSchedule is { } next)
            Track(new WeeklyScheduleTrackStartDateStrategy(next));
    }

    protected void TrackEnd(WeeklySchedule schedule) => Track(new WeeklyScheduleTrackEndDateStrategy(schedule));

    private void Track(IWeeklyScheduleTrackStrategy moment)
    {
        // Only one tracker is kept: waiting for an end replaces waiting for a start, and the
        // reverse.
        _tracker?.Dispose();
        _tracker = new WeeklyScheduleTracker(moment, OnScheduleTrackerReachedDate);
        _tracker.Start();
    }

    private void OnScheduleTrackerReachedDate()
    {
        // Schedule is null when only a start was awaited, so there is nothing to finish then.
        if (Schedule != null)
        {
            if (_isFinishPrevented)
            {
                // Returning here also puts off the setup of the following quest;
                // PreventQuestFinish(false) comes back to this method for both.
                _isFinishDue = true;
                return;
            }
            FinishQuest();
        }
        var scheduled = GetScheduledQuestFromConfig();
        TrySetupCurrentAndFutureQuest(scheduled);
        if (scheduled.CurrentSchedule != null || scheduled.NextSchedule != null)
            SignalBus.Get<SetGoldenTileUIStateSignal>().Invoke(scheduled.CurrentSchedule != null);
    }
}
