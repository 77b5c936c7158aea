/*
 * Checks how weekly plans become concrete periods: what runs now, what comes next, when a run
 * counts as over, and when listeners hear of a change. Times are written as distances from one
 * fixed Monday. Code that reads the global clock gets a standing one, which is reset after each
 * test; the other tests pass the time in as an argument.
 */
using Modules.NewLiveEvents.Scripts.SchedularNS;
using Quillfen.Nelvora.LiveOps.Runtime;
using TimeProvider = Core.TimeProvider;

namespace Nelvora.Core.Tests.Schedules;

/// <summary>8 June 2026 is a Monday.</summary>
public sealed class ScheduleTests : IDisposable
{
    private static readonly DateTime Monday = new(2026, 6, 8, 0, 0, 0, DateTimeKind.Utc);

    public void Dispose() => TimeProvider.ResetToDefault();

    /// <summary>Each entry of the plan is a day, an hour, and a duration in hours. The answers count hours from Monday.</summary>
    [Theory]
    [InlineData("Monday 10 48", 33, "Monday: 10-58", "Monday: 178-226")]
    [InlineData("Monday 10 48", 10, "Monday: 10-58", "Monday: 178-226")]
    [InlineData("Monday 10 48", 58, "none", "Monday: 178-226")]
    [InlineData("Monday 10 48, Thursday 0 24", 20, "Monday: 10-58", "Thursday: 72-96")]
    [InlineData("Monday 0 48, Tuesday 0 48", 30, "Monday: 0-48", "Tuesday: 48-96")]
    [InlineData("Monday 0 0", 0, "none", "Monday: 168-168")]
    [InlineData("", 0, "none", "none")]
    public void APlanTellsWhatRunsNowAndWhatComesNext(string plan, int now, string current, string next)
    {
        // With "Monday 10 48" the run covers hours 10 to 58. Hour 10 belongs to it and hour 58
        // does not; the next one starts a week later, at 168 + 10 = 178. Where Monday 0-48
        // overlaps Tuesday 24-72, Monday keeps running and Tuesday is moved to 48-96, with its
        // full length. A run of no length is never current, but it is still named as next.
        TimeProvider.Current = new Standing(Monday.AddHours(now));
        // The constructor takes the duration in hours before the start in minutes, the reverse of
        // the plan's order. Dropping empty entries turns an empty plan into an empty list instead
        // of a failed parse.
        var entries = plan.Split(", ", StringSplitOptions.RemoveEmptyEntries).Select(static entry => entry.Split(' ')).Select(static entry =>
            new ScheduleConfigModel<string>(Enum.Parse<DayOfWeek>(entry[0]), int.Parse(entry[2]), int.Parse(entry[1]) * 60, entry[0])).ToList();
        var model = new CalendricLiveOpsScheduleCalculator<string>().GetScheduledFeatureModel(entries);
        Assert.Equal((current, next), (Describe(model.CurrentSchedule, model.CurrentPayload), Describe(model.NextSchedule, model.NextPayload)));
    }

    [Fact]
    public void TheLatestStartMayStillComeToday()
    {
        TimeProvider.Current = new Standing(Monday.AddHours(8));
        // At 8:00 the answer for Monday 10:00 is today, although that is still two hours ahead.
        // Tuesday goes back six days, and a text that is no time counts as midnight.
        Assert.Equal(Monday.AddHours(10), CalendricLiveOpsScheduleCalculator<int>.CalculateMostRecentStartDate(DayOfWeek.Monday, "10:00"));
        Assert.Equal(Monday.AddDays(-6), CalendricLiveOpsScheduleCalculator<int>.CalculateMostRecentStartDate(DayOfWeek.Tuesday, "no time"));
    }

    /// <summary>Listeners hear of a change once, when the next period has begun.</summary>
    [Fact]
    public void AWeekFollowsTheOther()
    {
        var changes = 0;
        // Without automatic updates the test alone decides when time passes.
        var updater = new WeeklyScheduleUpdater(null, null, new WeeklyScheduler([DayOfWeek.Monday], 24 * 60), 2000, autoUpdate: false);
        updater.OnScheduleChange += (_, _) => changes++;
        updater.Initialize(Monday.AddHours(5));
        Assert.Equal((Monday, Monday.AddDays(7)), (updater.GetSchedule()!.startDateTime, updater.GetNextSchedule()!.startDateTime));
        updater.Update(Monday.AddDays(2));
        // Nothing is checked between Initialize and this update, so the first change may come from
        // either.
        Assert.Equal(1, changes);
        updater.Update(Monday.AddDays(7));
        Assert.Equal(2, changes);
    }

    /// <summary>Three days from Monday and from Thursday: the second run follows the first, and on Sunday nothing runs.</summary>
    [Theory]
    [InlineData(2.9, 0)]
    [InlineData(3, 3)]
    [InlineData(6.5, 3)]
    [InlineData(7, 7)]
    public void AWeekMayHoldTwoRuns(double now, int start) => Assert.Equal(Monday.AddDays(start),
        new WeeklyScheduler([DayOfWeek.Monday, DayOfWeek.Thursday], 3 * 24 * 60).GetCurrentSchedule(Monday.AddDays(now)).startDateTime);

    /// <summary>
    /// The schedule lasts 60 minutes. With 0.9 seconds left it already counts as over, with 1.5 it
    /// does not.
    /// </summary>
    [Theory]
    [InlineData(0.9, true)]
    [InlineData(1.5, false)]
    public void LessThanASecondIsNoTime(double left, bool isOver) =>
        Assert.Equal(isOver, new Schedule(Monday, 60).IsTimeOver(Monday.AddHours(1).AddSeconds(-left)));

    /// <summary>
    /// Writes a period as its payload and its hours since Monday, for example "Monday: 10-58", so
    /// that one string comparison covers start, end and payload.
    /// </summary>
    private static string Describe(WeeklySchedule? schedule, string? payload) =>
        schedule == null ? "none" : $"{payload}: {(schedule.startDateTime - Monday).TotalHours}-{(schedule.endDateTime - Monday).TotalHours}";

    /// <summary>
    /// Every date property gives the same moment, so results do not depend on the time zone a
    /// calculation reads. Only the milliseconds stay at 0.
    /// </summary>
    private sealed class Standing(DateTime now) : TimeProvider
    {
        public override DateTime Now => now;
        public override DateTime UtcNow => now;
        public override DateTime LosAngeles => now;
        public override long ServerTimeInMilliseconds => 0;
        public override DateTime ServerTimeDate => now;
    }
}
