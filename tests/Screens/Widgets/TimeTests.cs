/*
 * Checks how remaining time is written and how timer views follow it. The formatters are plain
 * functions of a number of seconds, compared side by side in tables. The timer views write to a
 * ShownText, whose Value the tests read right after each change, without running frames. The last
 * test covers the lookup of time counters by their id.
 */
using Nelvora.Game.Tests.Screens;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Common.Common;

namespace Nelvora.Game.Tests.Widgets;

public sealed class TimeTests : WidgetsFixture
{
    /// <summary>
    /// Negative times show as zero. The countdown never goes over to hours, so 90000 seconds are
    /// 1500 minutes, while the others change to days and hours. 59.9996 is rounded up to a full
    /// minute, not cut to 59 seconds.
    /// </summary>
    [Theory]
    [InlineData(-3, "0:00", "00:00", "00:00", "00:00")]
    [InlineData(5, "0:05", "00:05", "00:05", "00:05")]
    [InlineData(330, "5:30", "5:30", "05:30", "05:30")]
    [InlineData(600, "10:00", "10:00", "10:00", "10:00")]
    [InlineData(86399, "23:59:59", "23:59:59", "23:59:59", "1439:59")]
    [InlineData(90000, "1d 1h", "1d 1h", "1d 1h", "1500:00")]
    [InlineData(59.9996, "1:00", "1:00", "01:00", "01:00")]
    public void EachClockWritesShortTimesInItsOwnWay(double seconds, string level, string booster, string cooldown, string countdown) =>
        Assert.Equal((level, booster, cooldown, countdown), (
            new LevelDurationFormatter(new DefaultTexts()).Format(seconds), new TimeLimitedBoosterFormatter().Format(seconds),
            new TimeCooldownFormatter().Format(seconds), new CountdownTimerFormatter().Format(seconds)));

    /// <summary>
    /// Words drop the seconds, and the rounded form drops the minutes as well once there are hours.
    /// The clocks don't turn hours into days: 360000 seconds stay 100 hours. The last one leaves
    /// out the hours while they are zero.
    /// </summary>
    [Theory]
    [InlineData(3660, "1h 1m", "1h", "01:01:00", "01:01:00")]
    [InlineData(3600, "1h", "1h", "01:00:00", "01:00:00")]
    [InlineData(61, "1m", "1m", "00:01:01", "01:01")]
    [InlineData(360000, "100h", "100h", "100:00:00", "100:00:00")]
    public void HoursAndMinutesInWordsAndAsAClock(int seconds, string words, string rounded, string clock, string shortClock) =>
        Assert.Equal((words, rounded, clock, shortClock), (
            new DurationFormatter(false).Format(seconds), new DurationFormatter(true).Format(seconds),
            new TotalHoursFormatter().Format((double)seconds), new TotalHoursFormatter("{0}", false).Format((double)seconds)));

    [Fact]
    public void ATimerFollowsItsTimeOnlyWhileItIsSeen()
    {
        var (text, time) = (new ShownText(), new BindableProperty<TimeSpan> { Value = TimeSpan.FromSeconds(61) });
        var timer = Put(new TimerView(text));
        timer.BindTimer(time);
        Assert.Equal("00:01:01", text.Value);
        // An inactive view ignores changes. When it is active again, it has to fetch the current
        // value itself, since no further change may come.
        timer.SceneObject.Active = false;
        time.Value = TimeSpan.FromSeconds(30);
        Assert.Equal("00:01:01", text.Value);
        timer.SceneObject.Active = true;
        Assert.Equal("00:00:30", text.Value);
        var finished = 0;
        timer.OnTimerFinished += () => finished++;
        // The setter runs twice with the same value, and each time counts as finished: equal
        // values are reported, too.
        time.Value = time.Value = TimeSpan.Zero;
        Assert.Equal(2, finished);
    }

    [Fact]
    public void TheEndIsShownOnceAndTakenBackWhenThereIsTimeAgain()
    {
        var text = new ShownText();
        var (end, resume) = (new CountedScenario(), new CountedScenario());
        var timer = Put(new TimerViewWithEnd(text) { _scenarioToPlayOnEnd = end, _scenarioToPlayOnResume = resume });
        // One second left already counts as the end, so "Finish" replaces "00:00:01". The second
        // call is still within the end and must not play the scenario again.
        timer.UpdateTimerText(1);
        timer.UpdateTimerText(0.5f);
        Assert.Equal(("Finish", 1, 0), (text.Value, end.Played, resume.Played));
        // 1.5 is beyond the end, so the clock returns and the resume scenario plays. 1.4 changes
        // nothing more, and both show as one second because the fraction is cut off.
        timer.UpdateTimerText(1.5f);
        timer.UpdateTimerText(1.4f);
        Assert.Equal(("00:00:01", 1, 1), (text.Value, end.Played, resume.Played));
    }

    [Fact]
    public void TheFirstProviderOfATimeStays()
    {
        var (logger, first) = (new FakeLogger(), new Provider());
        // Two providers with the same id aren't an exception: the later one is left out and an
        // error is logged.
        var handler = new TimeCountersHandler([first, new Provider()], logger);
        Assert.True(handler.TryGetTimeCounterProvider("event", out var time));
        Assert.Same(first.TimeLeft, time);
        Assert.Equal("Failed to add timeCounterProvider event because it's already added.", Assert.Single(logger.Errors));
    }

    /// <summary>
    /// The id is the same for all instances, which makes two of them collide. Each has a TimeLeft
    /// of its own, so the test can tell whose was kept.
    /// </summary>
    private sealed class Provider : ITimeCounterProvider
    {
        public string Id => "event";
        public BindableProperty<TimeSpan> TimeLeft { get; } = new();
    }
}
