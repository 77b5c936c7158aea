/*
 * Checks the clock set by server headers, the start of the server's day, the measuring of run
 * time, and the date helpers. The global time provider is reset where a test uses it, and the
 * device offset is put back after each test. Server times arrive in seconds, while the provider
 * answers in milliseconds.
 */
using Core;
using Core.Signal;
using DefaultNamespace;
using Nelvora.Core.Signals;
using Nelvora.Core.Tests.Foundation;
using TimeProvider = Core.TimeProvider;

namespace Nelvora.Core.Tests.Time;

public sealed class TimeTests : IDisposable
{
    public void Dispose() => DeviceClock.Offset = TimeSpan.Zero;

    [Fact]
    public void TheClockFollowsTheServerAndNotTheDevice()
    {
        TimeProvider.ResetToDefault();
        var headers = new TimeHeaderHandler(new FakeLogger(), new AtOnce());
        void Header(string value) => headers.ProcessHeaders(new Dictionary<string, string> { ["x-server-time"] = value });
        // Brought back to seconds; the ranges below leave two seconds for the time the test itself
        // takes.
        long Clock() => TimeProvider.Current.ServerTimeInMilliseconds / 1000;

        Header(" 1000000 ");
        Assert.InRange(Clock(), 1_000_000, 1_000_002);
        // An earlier time than the one already known must not turn the clock back.
        Header("999999");
        Assert.InRange(Clock(), 1_000_000, 1_000_002);
        Header("2000000");
        // Moving the device clock by 400 days must leave the server time where it was.
        DeviceClock.Offset = TimeSpan.FromDays(400);
        Assert.InRange(Clock(), 2_000_000, 2_000_002);
        FakeLogger.Lines.Clear();
        // Only plain digits count as a time, though spaces around them are allowed. Anything else
        // is logged once.
        Header("1e9");
        Assert.Contains("incorrect format. Value received: 1e9", Assert.Single(FakeLogger.Lines));
    }

    [Fact]
    public void TheServersDayBeginsAtMidnightUtc()
    {
        TimeProvider.ResetToDefault();
        var provider = (DefaultTimeProvider)TimeProvider.Current;
        provider.OnServerTimeUpdated(new DateTimeOffset(2030, 5, 4, 23, 59, 0, TimeSpan.Zero).ToUnixTimeSeconds());
        // The argument is an offset from midnight in milliseconds: 3,600,000 is one hour, so 23:59
        // on 4 May leads to 01:00 of the same day.
        Assert.Equal(new DateTimeOffset(2030, 5, 4, 1, 0, 0, TimeSpan.Zero).ToUnixTimeMilliseconds(), provider.GetServerTimeStartOfDay(3_600_000));
    }

    [Fact]
    public void RunTimeStopsInTheBackground()
    {
        var measurement = new RunTimeMeasurement();
        measurement.Initialize();
        // The measurement hears of pauses over the shared bus, so Deinitialize has to end its
        // listening.
        SignalBus.Get<OnApplicationPauseSignal>().Invoke(true);
        Assert.False(measurement.IsRunning);
        SignalBus.Get<OnApplicationPauseSignal>().Invoke(false);
        Assert.True(measurement.IsRunning);
        measurement.Deinitialize();
    }

    /// <summary>
    /// 9 March 2024 is a Saturday, so the next day opens a new week that lasts until the 16th.
    /// </summary>
    [Theory]
    [InlineData("2024-03-09", "2024-03-10", false)]   // a Saturday and the next day
    [InlineData("2024-03-10", "2024-03-16", true)]
    [InlineData("1999-03-10", "1999-03-10", false)]
    public void WeeksBeginOnSunday(string first, string second, bool same) =>
        Assert.Equal(same, DateTime.Parse(first).IsDatesAreInTheSameWeek(DateTime.Parse(second)));

    [Fact]
    public void DatesAreCutAndNamed()
    {
        var date = new DateTime(2024, 3, 10, 17, 45, 12, DateTimeKind.Utc);
        // Everything below a whole day is cut off, which leaves midnight.
        Assert.Equal(new DateTime(2024, 3, 10), date.Trim(TimeSpan.TicksPerDay));
        Assert.Equal(
            ("March 10", "MONTH_3", "DAY_10_SHORT"),
            (date.GetDateString(), date.GetMonthLocalizationKey(), date.GetShortDayLocalizationKey()));
        // The first date minus the second, in calendar months: December to January is one month,
        // whatever the days are.
        Assert.Equal(-1, new DateTime(2023, 12, 1).TotalMonthsDiff(new DateTime(2024, 1, 31)));
        Assert.Equal(0, DateTime.UnixEpoch.ToUnixTimeMilliseconds());
    }

    /// <summary>
    /// Runs the callback inside the call, so the effect of a header can be checked right after it.
    /// </summary>
    private sealed class AtOnce : IMainThreadDispatcher { public void Dispatch(Action? callback) => callback?.Invoke(); }
}
