/*
 * Tests how lives come back with time, what happens when their maximum changes, and how time with
 * unlimited lives adds up, above all when the device's clock is wrong or changes. LifeSystemData
 * is static, so the constructor resets it. Tests let time pass or set the clock back through
 * DeviceClock.Offset, or hand in their own Clock, and then call the methods that claim lives or
 * tell the time left. Seconds are compared with a tolerance of one, because the real clock goes on
 * during a test.
 */
using Core;
using Data.DataBaseNS;
using DefaultNamespace;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Lives;
using Newtonsoft.Json;
using Utilies;

namespace Nelvora.Game.Tests.Lives;

public sealed class LifeSystemDataTests : IDisposable
{
    private readonly GameHost _host = new();

    public LifeSystemDataTests() => LifeSystemData.Instance.Reset();

    public void Dispose()
    {
        // The offset is static as well, and would shift the clock of tests that run later.
        DeviceClock.Offset = TimeSpan.Zero;
        _host.Dispose();
    }

    /// <summary>
    /// After 2000 seconds at 1800 per life, one life is added and 200 seconds count towards the
    /// next. Once the lives are full, nothing is left over, as the first row shows. A duration of 0
    /// refills nothing. A start that lies 60 seconds in the future costs all lives, while 5 seconds
    /// are tolerated and leave everything as it was.
    /// </summary>
    [Theory]
    [InlineData(3, 1800, 4000, 5, 0)]
    [InlineData(1, 1800, 2000, 2, 200)]
    [InlineData(1, 1800, 1799, 1, 1799)]
    [InlineData(1, 0, 4000, 1, 4000)]
    [InlineData(3, 1800, -60, 0, 0)]
    [InlineData(3, 1800, -5, 3, -5)]
    public void LivesComeBackWithTheTimeThatPassed(int lives, int refillSeconds, int passed, int expected, int stillCounted)
    {
        (LifeSystemData.CurrentLifeCount, LifeSystemData.LifeRefillDurationInSeconds) = (lives, refillSeconds);
        LifeSystemData.StartRefillingLives(DeviceClock.UtcNow.AddSeconds(-passed).ToLocalTime());
        LifeSystemData.ClaimPassedTime();
        Assert.Equal(expected, LifeSystemData.CurrentLifeCount);
        Assert.Equal(stillCounted, DeviceClock.Now.Since(LifeSystemData.RefillStartTime).TotalSeconds, 1.0);
    }

    /// <summary>
    /// Three more places bring three lives, whether the player was full (5 to 8) or not (2 to 5).
    /// With fewer places the count is cut to the new maximum, but 3 lives out of 8 fit into 5 and
    /// stay.
    /// </summary>
    [Theory]
    [InlineData(5, 5, 8, 8)]
    [InlineData(2, 5, 8, 5)]
    [InlineData(8, 8, 5, 5)]
    [InlineData(3, 8, 5, 3)]
    public void MoreRoomComesFilled_AndWhatHasNoRoomIsGone(int lives, int room, int newRoom, int expected)
    {
        (LifeSystemData.MaxLifeCount, LifeSystemData.CurrentLifeCount) = (room, lives);
        LifeSystemManager.UpdateMaxLifeCount(newRoom);
        Assert.Equal((expected, newRoom), (LifeSystemData.CurrentLifeCount, LifeSystemData.MaxLifeCount));
    }

    [Fact]
    public void AJourneyToTheWestDoesNotEmptyTheLives()
    {
        LifeSystemData.CurrentLifeCount = 2;
        // The data was saved a minute ago, five time zones further east, where the clock shows a later hour.
        var there = new DateTimeOffset(DeviceClock.UtcNow.AddMinutes(-1)).ToOffset(TimeSpan.FromHours(5));
        // The text carries its offset of five hours, and reading turns it into local time, so the
        // moment stays a minute ago. If the offset were dropped, the time could lie in the future,
        // which empties the lives.
        LifeSystemData.StartRefillingLives(JsonConvert.DeserializeObject<DateTime>($"\"{there:O}\""));
        LifeSystemData.ClaimPassedTime();
        Assert.Equal(2, LifeSystemData.CurrentLifeCount);
    }

    /// <summary>Twenty minutes of the next life have passed when the clock, which jumped from two to three, shows ten past.</summary>
    [Fact]
    public void TheHourThatSummerTimeTakesDoesNotEmptyTheLives()
    {
        using var zone = new Zone("Europe/Berlin");
        (LifeSystemData.CurrentLifeCount, LifeSystemData.LifeRefillDurationInSeconds) = (1, 1800);
        var now = new Clock(new DateTime(2027, 3, 28, 1, 10, 0, DateTimeKind.Utc));
        // In Berlin the clock jumps at 1:00 UTC, so this is 1:20 local time while now is 3:10.
        // Only 50 minutes have passed, not 110: one life, with 20 minutes left over.
        LifeSystemData.StartRefillingLives(now.Time.AddMinutes(-50).ToLocalTime());
        LifeSystemData.ClaimPassedTime(now);
        // Those 20 minutes and these 10 make the third life. Counted back on the clock face, the
        // 20 minutes would begin at 2:50, a time this day does not have.
        now.Time = now.Time.AddMinutes(10);
        LifeSystemData.ClaimPassedTime(now);
        Assert.Equal(3, LifeSystemData.CurrentLifeCount);
    }

    /// <summary>Some devices start with a wrong clock, and correct it when they are connected.</summary>
    [Fact]
    public void WithoutLives_AClockThatIsSetBackPutsOffTheNextLifeOnlyByTheUsualTime()
    {
        (LifeSystemData.CurrentLifeCount, LifeSystemData.LifeRefillDurationInSeconds) = (0, 1800);
        LifeSystemData.StartRefillingLives(DeviceClock.Now);
        DeviceClock.Offset = TimeSpan.FromHours(-2);
        // The start now lies two hours in the future. Simply adding it up would give 9000 seconds,
        // but the wait begins anew with 1800.
        Assert.Equal(1800, LifeSystemData.GetTimeLeftForClaimLife(), 1.0);
        DeviceClock.Offset += TimeSpan.FromSeconds(1801);
        // Called for its effect: asking for the time left also claims a life that is due.
        LifeSystemData.GetTimeLeftForClaimLife();
        Assert.Equal(1, LifeSystemData.CurrentLifeCount);
    }

    /// <summary>
    /// Of the 1800 seconds from two gifts, 1200 are left after 600, and 3600 more make 4800.
    /// Meanwhile a single life counts as full and losing one costs nothing. When the time is over,
    /// the lives have been filled up to five, so the next loss leaves four.
    /// </summary>
    [Fact]
    public void RemainingUnlimitedTimeIsAddedToTheNextGift()
    {
        LifeSystemData.CurrentLifeCount = 1;
        LifeSystemData.AddToLimitlessLifeAsSeconds(1000);
        LifeSystemData.AddToLimitlessLifeAsSeconds(800);
        DeviceClock.Offset = TimeSpan.FromSeconds(600);
        LifeSystemData.AddToLimitlessLifeAsSeconds(3600);
        Assert.Equal(4800, LifeSystemData.GetTimeLeftForLimitlessLife(), 1.0);
        Assert.True(LifeSystemData.IsLivesFull());

        LifeSystemData.LooseLife();
        Assert.True(LifeSystemData.IsLivesFull());
        DeviceClock.Offset += TimeSpan.FromSeconds(4801);
        Assert.True(LifeSystemData.GetTimeLeftForLimitlessLife() < 0);
        LifeSystemData.LooseLife();
        Assert.Equal(4, LifeSystemData.CurrentLifeCount);
    }

    /// <summary>A gift may come while the clock is ahead.</summary>
    [Fact]
    public void AClockThatWasADayAheadTakesNothingOfBoughtHours()
    {
        LifeSystemData.AddToLimitlessLifeAsSeconds(18_000);
        DeviceClock.Offset = TimeSpan.FromDays(1);
        LifeSystemData.AddToLimitlessLifeAsSeconds(900);
        // A day ahead, the first gift looks used up, so just the new 900 seconds show.
        Assert.Equal(900, LifeSystemData.GetTimeLeftForLimitlessLife(), 1.0);
        DeviceClock.Offset = TimeSpan.FromMinutes(10);
        Assert.True(LifeSystemData.IsInLimitlessLife());
        // With the clock corrected to ten minutes after the start, the first gift is back: 18,000
        // less 600, plus 900.
        Assert.Equal(18_300, LifeSystemData.GetTimeLeftForLimitlessLife(), 1.0);
    }

    /// <summary>
    /// Setting the clock back must not lengthen the time either: in both rows 3600 seconds remain,
    /// and 600 more make 4200.
    /// </summary>
    [Theory]
    [InlineData(-20)]
    [InlineData(-600)]
    public void AClockThatIsSetBackTakesNothingOfAnHourWithoutLimit(int seconds)
    {
        LifeSystemData.AddToLimitlessLifeAsSeconds(3600);
        DeviceClock.Offset = TimeSpan.FromSeconds(seconds);
        Assert.True(LifeSystemData.IsInLimitlessLife());
        LifeSystemData.AddToLimitlessLifeAsSeconds(600);
        Assert.Equal(4200, LifeSystemData.GetTimeLeftForLimitlessLife(), 1.0);
    }

    [Fact]
    public void QueuedTimeBeginsWhenItIsClaimedAndOnlyOnce()
    {
        LifeSystemData.AddToLifeQueue(60);
        Assert.False(LifeSystemData.IsInLimitlessLife());
        // Asks for 100 seconds where 60 are queued, and gets the 60. The queue is then empty, so
        // the claim that follows adds nothing.
        LifeSystemData.GetFromLifeQueue(100);
        LifeSystemData.ClaimLifeQueue();
        Assert.Equal(60, LifeSystemData.GetTimeLeftForLimitlessLife(), 1.0);
    }

    /// <summary>
    /// Time is kept in UTC, so adding minutes is not disturbed by summer time; Now converts it with
    /// the time zone in force. The other two clocks throw, so a calculation that used them would
    /// fail the test.
    /// </summary>
    private sealed class Clock(DateTime time) : IDateTimeProvider
    {
        public DateTime Time { get; set; } = time;
        public DateTime Now() => Time.ToLocalTime();
        public DateTime LosAngelesNow() => throw new NotSupportedException();
        public DateTime NowServerTime() => throw new NotSupportedException();
    }
}
