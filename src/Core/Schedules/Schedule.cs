/*
 * Holds a period as a start, an end and a length in seconds and minutes, and answers questions
 * about it for a time that the caller passes in; nothing here reads a clock. WeeklySchedule
 * overrides only IsValid, which is true for a plain Schedule. The four fields can be written from
 * outside, and equality and the hash code depend on them, so don't change them while the object is
 * a key in a hash table.
 */
namespace Modules.NewLiveEvents.Scripts.SchedularNS;

public interface ISchedule
{
    DateTime GetStartDateTime();
    DateTime GetEndDateTime();
    int GetDurationInSeconds();
    int GetDurationInMinutes();

    /// <summary>Whole seconds; below 0 after the end.</summary>
    int GetRemainingSeconds(DateTime now);
    bool IsValid(DateTime now);
    bool IsTimeOver(DateTime now);
    bool IsStarted(DateTime now);
    bool IsBetweenStartAndEndDateTime(DateTime now);
}

/// <summary>A period of time. Time zones are ignored, so compare it with the clock from which it was made.</summary>
public class Schedule : ISchedule, IEquatable<Schedule>
{
    public DateTime startDateTime, endDateTime;
    public int durationInSeconds, durationInMinutes;

    public Schedule() { }

    public Schedule(DateTime start, int minutes) : this(start, start.AddMinutes(minutes), minutes * 60, minutes) { }

    /// <summary>
    /// Stores the four values as they come, without checking that the lengths match the dates.
    /// </summary>
    public Schedule(DateTime start, DateTime end, int seconds, int minutes) =>
        (startDateTime, endDateTime, durationInSeconds, durationInMinutes) = (start, end, seconds, minutes);

    public DateTime GetStartDateTime() => startDateTime;
    public DateTime GetEndDateTime() => endDateTime;
    public int GetDurationInSeconds() => durationInSeconds;
    public int GetDurationInMinutes() => durationInMinutes;
    /// <summary>
    /// Whole hours only: 90 minutes give 1.
    /// </summary>
    public int GetDurationInHours() => durationInMinutes / 60;
    public int GetRemainingSeconds(DateTime now) => (int)(endDateTime - now).TotalSeconds;
    public virtual bool IsValid(DateTime now) => true;
    /// <summary>
    /// The rest is cut to whole seconds, so the period counts as over once less than one second is
    /// left: 0.9 s become 0. IsBetweenStartAndEndDateTime is still true then.
    /// </summary>
    public bool IsTimeOver(DateTime now) => GetRemainingSeconds(now) < 1;
    public bool IsStarted(DateTime now) => now >= startDateTime;
    public bool IsBetweenStartAndEndDateTime(DateTime now) => startDateTime <= now && now < endDateTime;

    public bool Equals(Schedule? other) =>
        other != null && endDateTime == other.endDateTime && startDateTime == other.startDateTime
        && durationInMinutes == other.durationInMinutes && durationInSeconds == other.durationInSeconds;

    public override bool Equals(object? obj) => Equals(obj as Schedule);
    public override int GetHashCode() => HashCode.Combine(startDateTime, endDateTime, durationInSeconds, durationInMinutes);
    public override string ToString() => $"startDateTime:{startDateTime},endDateTime:{endDateTime}";
}

/// <summary>A schedule that repeats every week. If it ends more than a week from now, the device's clock must have been changed.</summary>
public class WeeklySchedule : Schedule
{
    private const int SecondsOfAWeek = 7 * 24 * 60 * 60;

    public WeeklySchedule() { }
    public WeeklySchedule(DateTime start, int minutes) : base(start, minutes) { }

    /// <summary>
    /// Two hours become 120 minutes and 7200 seconds.
    /// </summary>
    public static WeeklySchedule CreateWeeklyScheduleWithHour(DateTime start, int hours) => new(start, hours * 60);

    public override bool IsValid(DateTime now) => IsRemainingDurationSmallerThanSevenDays(now);
    /// <summary>
    /// There is no lower limit, so a schedule that ended an hour ago is valid too.
    /// </summary>
    public bool IsRemainingDurationSmallerThanSevenDays(DateTime now) => GetRemainingSeconds(now) <= SecondsOfAWeek;
}
