using DefaultNamespace;
using Modules.NewLiveEvents.Scripts.SchedularNS;
using Nelvora.Core.Texts;

namespace Quillfen.Nelvora.LiveOps.Runtime;

/// <summary>One entry of a week's plan, in UTC.</summary>
/// <param name="StartedMinutes">After midnight.</param>
/// <param name="Payload">The data that is valid at that time.</param>
public sealed record ScheduleConfigModel<T>(DayOfWeek StartedDay, int DurationInHours, int StartedMinutes, T Payload);

/// <summary>The event that runs now, and the next one.</summary>
public sealed class ScheduledFeatureModel<T>
{
    public ScheduledFeatureModel() { }

    public ScheduledFeatureModel(WeeklySchedule? currentSchedule, T? currentPayload, WeeklySchedule? nextSchedule, T? nextPayload) =>
        (CurrentSchedule, CurrentPayload, NextSchedule, NextPayload) = (currentSchedule, currentPayload, nextSchedule, nextPayload);

    public WeeklySchedule? CurrentSchedule { get; set; }
    public T? CurrentPayload { get; set; }
    public WeeklySchedule? NextSchedule { get; set; }
    public T? NextPayload { get; set; }
}

/// <summary>Finds in a week's plan what the device's clock says.</summary>
public sealed class CalendricLiveOpsScheduleCalculator<T>
{
    private delegate bool Search(ScheduleConfigModel<T> entry, out WeeklySchedule schedule);

    private static DateTime Now => global::Core.TimeProvider.Current.UtcNow;

    /// <summary>The latest start on that weekday and time. If the weekday is today, it is today's time even when that is still to come.</summary>
    /// <param name="startTime">Such as 14:30.</param>
    public static DateTime CalculateMostRecentStartDate(DayOfWeek startDay, string startTime) =>
        CalculateMostRecentStartDate(startDay, Durations.ConvertStringHourToMinutes(startTime));

    public static DateTime CalculateMostRecentStartDate(DayOfWeek startDay, int startTime)
    {
        var now = Now;
        for (var day = 0; day >= -7; day--)
        {
            var start = StartOn(now, day, startTime);
            if (start.DayOfWeek == startDay)
                return start;
        }
        return DateTime.MinValue;
    }

    public ScheduledFeatureModel<T> GetScheduledFeatureModel(List<ScheduleConfigModel<T>> scheduleConfigModels)
    {
        var current = GetCurrentSchedule(scheduleConfigModels, out var schedule);
        var next = schedule != null
            ? GetNextSchedule(scheduleConfigModels, schedule, out var nextSchedule)
            : GetNextScheduleWithoutCurrentSchedule(scheduleConfigModels, out nextSchedule);
        return new(schedule, PayloadOf(current), nextSchedule, PayloadOf(next));

        T? PayloadOf(int index) => index < 0 ? default : scheduleConfigModels[index].Payload;
    }

    public bool TryGetCurrentSchedule(DayOfWeek startedDay, int durationInHours, int startMinutes, out WeeklySchedule schedule)
    {
        var now = Now;
        for (var day = -7; day <= 0; day++)
        {
            var start = StartOn(now, day, startMinutes);
            if (start.DayOfWeek != startedDay || start > now || start.AddHours(durationInHours) <= now)
                continue;
            schedule = WeeklySchedule.CreateWeeklyScheduleWithHour(start, durationInHours);
            return true;
        }
        schedule = new WeeklySchedule();
        return false;
    }

    /// <summary>A schedule that overlaps the current one begins when the current one ends, and keeps its full length.</summary>
    public bool TryGetNextSchedule(
        DayOfWeek startedDay, int durationInHours, int startMinutes, WeeklySchedule currentSchedule, out WeeklySchedule schedule)
    {
        var now = Now;
        for (var day = -HowManyDaysPassedFromStart(now, currentSchedule.startDateTime); day <= 7; day++)
        {
            var start = StartOn(now, day, startMinutes);
            var end = start.AddHours(durationInHours);
            if (start.DayOfWeek != startedDay || end <= now || end <= currentSchedule.endDateTime)
                continue;
            schedule = WeeklySchedule.CreateWeeklyScheduleWithHour(
                start > currentSchedule.endDateTime ? start : currentSchedule.endDateTime, durationInHours);
            return true;
        }
        schedule = new WeeklySchedule();
        return false;
    }

    private static DateTime StartOn(DateTime now, int day, int minutes) => now.AddDays(day).Trim(TimeSpan.TicksPerDay).AddMinutes(minutes);

    /// <summary>Begun days count, except for one that began less than an hour ago.</summary>
    private static int HowManyDaysPassedFromStart(DateTime now, DateTime start)
    {
        var hours = (int)(now - start).TotalHours;
        return hours / 24 + (hours % 24 == 0 ? 0 : 1);
    }

    private int GetCurrentSchedule(List<ScheduleConfigModel<T>> entries, out WeeklySchedule? schedule) => Earliest(
        entries, (entry, out found) => TryGetCurrentSchedule(entry.StartedDay, entry.DurationInHours, entry.StartedMinutes, out found), out schedule);

    private int GetNextSchedule(List<ScheduleConfigModel<T>> entries, WeeklySchedule current, out WeeklySchedule? schedule) => Earliest(
        entries,
        (entry, out found) => TryGetNextSchedule(entry.StartedDay, entry.DurationInHours, entry.StartedMinutes, current, out found),
        out schedule);

    private int GetNextScheduleWithoutCurrentSchedule(List<ScheduleConfigModel<T>> entries, out WeeklySchedule? schedule) =>
        GetNextSchedule(entries, new WeeklySchedule(Now, 0), out schedule);

    /// <summary>Returns its place, or -1. Of several that start together the first counts.</summary>
    private static int Earliest(List<ScheduleConfigModel<T>> entries, Search search, out WeeklySchedule? schedule)
    {
        (var index, schedule) = (-1, null);
        for (var i = 0; i < entries.Count; i++)
        {
            if (search(entries[i], out var found) && (schedule == null || found.startDateTime < schedule.startDateTime))
            {
                index = i;
                schedule = found;
            }
        }
        return index;
    }
}
