/*
 * Waits for the start or the end of a WeeklySchedule, as the strategy chooses. After Start, Check
 * runs at each SecondsUpdate and asks the strategy how many seconds are left; at zero or less it
 * stops listening and calls back. Dispose also drops the callback, so a later Start would report
 * nothing.
 */
using Nelvora.Core.Ticking;

namespace Modules.NewLiveEvents.Scripts.SchedularNS;

public interface IWeeklyScheduleTrackStrategy
{
    double GetRemainingSeconds(DateTime now);
}

public sealed class WeeklyScheduleTrackStartDateStrategy(WeeklySchedule weeklySchedule) : IWeeklyScheduleTrackStrategy
{
    public double GetRemainingSeconds(DateTime now) => (weeklySchedule.startDateTime - now).TotalSeconds;
}

public sealed class WeeklyScheduleTrackEndDateStrategy(WeeklySchedule weeklySchedule) : IWeeklyScheduleTrackStrategy
{
    public double GetRemainingSeconds(DateTime now) => (weeklySchedule.endDateTime - now).TotalSeconds;
}

/// <summary>Calls back once, when a schedule has begun or ended by the device's clock.</summary>
public sealed class WeeklyScheduleTracker(IWeeklyScheduleTrackStrategy weeklyScheduleTrackStrategy, Action? onScheduleFinished) : IDisposable
{
    private Action? _onScheduleFinished = onScheduleFinished;
    private bool _running;

    public void Start()
    {
        // A second subscription would run Check twice at each update.
        if (_running)
            return;
        _running = true;
        UpdateRunner.SecondsUpdate += Check;
    }

    public void Stop()
    {
        UpdateRunner.SecondsUpdate -= Check;
        _running = false;
    }

    public void Dispose()
    {
        Stop();
        _onScheduleFinished = null;
    }

    private void Check()
    {
        if (weeklyScheduleTrackStrategy.GetRemainingSeconds(global::Core.TimeProvider.Current.UtcNow) > 0)
            return;
        // Stopping first lets the callback call Start again, and one that throws isn't called at
        // the next update.
        Stop();
        _onScheduleFinished?.Invoke();
    }
}
