/*
 * Works out which weekly period applies at a given time and keeps that answer up to date.
 * WeeklyScheduler computes periods from the weekdays on each call; WeeklyScheduleUpdater stores
 * the current and the next one, and Update replaces both when one is missing or ShouldUpdate says
 * so. Initialize does this at once and, with autoUpdate, starts a loop that repeats it until Stop.
 * That loop uses Los Angeles time, so pass times of the same clock to the other methods then.
 */
using DefaultNamespace;
using Nelvora.Engine.Hosting;

namespace Modules.NewLiveEvents.Scripts.SchedularNS;

public interface IScheduler<out T> where T : ISchedule
{
    T GetCurrentSchedule(DateTime dateTime);
    T GetNextScheduleInfo(DateTime dateTime);
}

/// <summary>Something that begins at midnight of the same days of each week.</summary>
public sealed class WeeklyScheduler(List<DayOfWeek> startedDays, int durationInMinutes) : IScheduler<WeeklySchedule>
{
    public List<DayOfWeek> startedDays = startedDays;
    public int durationInMinutes = durationInMinutes, durationInSeconds = durationInMinutes * 60;

    /// <summary>Of what has begun in the last seven days, today among them, the earliest that still runs, or else the latest.</summary>
    public WeeklySchedule GetCurrentSchedule(DateTime dateTime)
    {
        var begun = Starts(dateTime, from: -6, to: 0).ToList();
        // With Monday and Friday as days and 2880 minutes, on Wednesday at 10:00 the periods of
        // last Friday and of Monday are both over, so Monday's is returned.
        return begun.Find(schedule => !schedule.IsTimeOver(dateTime)) ?? begun.LastOrDefault() ?? throw NoDay();
    }

    /// <summary>
    /// Begins with tomorrow, since a start today belongs to GetCurrentSchedule. Throws if no day is
    /// named.
    /// </summary>
    public WeeklySchedule GetNextScheduleInfo(DateTime dateTime) => Starts(dateTime, from: 1, to: 8).FirstOrDefault() ?? throw NoDay();

    private static InvalidOperationException NoDay() => new("Name at least one day of the week on which it starts.");

    /// <summary>
    /// Goes from the earliest day to the latest, which both callers rely on; order and duplicates
    /// in startedDays don't matter.
    /// </summary>
    private IEnumerable<WeeklySchedule> Starts(DateTime dateTime, int from, int to) => Enumerable.Range(from, to - from + 1)
        .Select(day => dateTime.AddDays(day)).Where(date => startedDays.Contains(date.DayOfWeek))
        .Select(date => new WeeklySchedule(date.Trim(TimeSpan.TicksPerDay), durationInMinutes));
}

public interface IScheduleUpdater<T> where T : ISchedule
{
    event Action<T, T>? OnScheduleChange;
    void Initialize(DateTime dateTime);
    void Stop();
    void RecalculateSchedule(DateTime dateTime);
    void Update(DateTime dateTime);
    T? GetSchedule();
    T? GetNextSchedule();
    bool ShouldUpdate(DateTime now);
}

/// <summary>Knows the current period and the next one, and reports when the next one begins.</summary>
public sealed class WeeklyScheduleUpdater(
    WeeklySchedule? schedule, WeeklySchedule? nextSchedule, IScheduler<WeeklySchedule> scheduler, int updateIntervalAsMilliSeconds, bool autoUpdate)
    : IScheduleUpdater<WeeklySchedule>
{
    private WeeklySchedule? _schedule = schedule, _nextSchedule = nextSchedule;
    private bool _updateFlag;

    public event Action<WeeklySchedule, WeeklySchedule>? OnScheduleChange;

    public WeeklySchedule? GetSchedule() => _schedule;
    public WeeklySchedule? GetNextSchedule() => _nextSchedule;

    public void Initialize(DateTime dateTime)
    {
        _updateFlag = true;
        Update(dateTime);
        if (autoUpdate)
            UpdateFromTimeToTime().Forget();
    }

    /// <summary>
    /// The loop notices this only after the wait that is under way.
    /// </summary>
    public void Stop() => _updateFlag = false;

    public void RecalculateSchedule(DateTime dateTime)
    {
        _schedule = scheduler.GetCurrentSchedule(dateTime);
        _nextSchedule = scheduler.GetNextScheduleInfo(dateTime);
    }

    public void Update(DateTime dateTime)
    {
        if (_schedule != null && _nextSchedule != null && !ShouldUpdate(dateTime))
            return;
        RecalculateSchedule(dateTime);
        // Both fields are already replaced here, so a handler that calls GetSchedule gets the new
        // period.
        OnScheduleChange?.Invoke(_schedule!, _nextSchedule!);
    }

    /// <summary>
    /// In a gap between two periods, the finished one stays current until the next has started.
    /// </summary>
    public bool ShouldUpdate(DateTime now) => _schedule?.IsValid(now) != true || (_schedule.IsTimeOver(now) && _nextSchedule?.IsStarted(now) == true);

    private async Task UpdateFromTimeToTime()
    {
        while (_updateFlag)
        {
            Update(global::Core.TimeProvider.Current.LosAngeles);
            await Wait.RealSeconds(updateIntervalAsMilliSeconds / 1000.0);
        }
    }
}
