/*
 * Checks the tickets of the daily puzzle: how many come back over time, what it costs to skip the
 * wait, and what a perk adds. The clock stands at Noon, and the tests place the start of the
 * refill before or after it. The ticket data is shared, so it is reset for each test once the
 * clock is in place.
 */
using Core.NewInitializationFlow;
using Data.DataBaseNS;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Tests.Persistence;
using TimeProvider = Core.TimeProvider;

namespace Nelvora.Game.Tests.Calendar;

public sealed class TicketTests : IDisposable
{
    private static readonly DateTime Noon = new(2027, 5, 3, 12, 0, 0, DateTimeKind.Utc);

    private readonly GameHost _host = new();
    private readonly StandingTime _clock = new() { Time = Noon };

    public TicketTests()
    {
        TimeProvider.Current = _clock;
        BlueHeartsSystemData.Instance.Reset();
    }

    public void Dispose()
    {
        TimeProvider.ResetToDefault();
        _host.Dispose();
    }

    [Theory]
    [InlineData(2, 3600, 9000, 4, 1800)]
    [InlineData(4, 3600, 9000, 5, 1800)]
    [InlineData(2, 0, 9000, 2, 9000)]
    [InlineData(2, 3600, -60, 0, 0)]
    [InlineData(2, 3600, -5, 2, -5)]
    public void TicketsComeBackWithTheTimeThatPassed(int tickets, int duration, int passed, int expected, int stillCounted)
    {
        (BlueHeartsSystemData.CurrentBlueLifeCount, BlueHeartsSystemData.BlueLifeRefillDurationInSeconds) = (tickets, duration);
        BlueHeartsSystemData.StartRefillingBlueLives(Noon.AddSeconds(-passed));
        // 9000 seconds hold two refills of 3600 and leave 1800, so 2 tickets become 4; from 4 only
        // one more fits under the limit of 5. A duration of 0 gives nothing. A start 60 seconds in
        // the future takes all tickets and begins anew, while 5 seconds are let pass.
        BlueHeartsSystemData.ClaimPassedTime(Noon);
        Assert.Equal(
            (expected, stillCounted),
            (BlueHeartsSystemData.CurrentBlueLifeCount, (int)(Noon - BlueHeartsSystemData.RefillBlueStartTime).TotalSeconds));
    }

    /// <summary>A ticket takes twelve hours, and its price falls every six.</summary>
    [Theory]
    [InlineData(0, 100)]
    [InlineData(21600, 100)]
    [InlineData(21601, 80)]
    public void AfterSomeWaitingATicketCostsLess(int waited, int price)
    {
        BlueHeartsSystemData.InitializeSettingConfig(new DailyPuzzleSettings
        {
            TotalNumberOfDpLives = 5,
            TimeToRefill = 720,
            MaxCostForSkippingCooldown = 100,
            MinCostForSkippingCooldown = 20,
        });
        BlueHeartsSystemData.StartRefillingBlueLives(Noon.AddSeconds(-waited));
        // The price falls only after the sixth hour is over: 21600 seconds still cost 100, one
        // more second makes it 80.
        Assert.Equal(price, BlueHeartsSystemData.CalculatePrice());
    }

    [Fact]
    public void TheTicketOfAPerkGoesWithIt()
    {
        BlueHeartsSystemData.SetActiveAdditionalLives(1);
        // The perk lifts the limit from 5 to 6, so adding 9 stops there. Without the perk the
        // sixth ticket is taken away again.
        BlueHeartsSystemData.IncreaseBlueHeart(9);
        Assert.Equal(6, BlueHeartsSystemData.CurrentBlueLifeCount);
        BlueHeartsSystemData.SetActiveAdditionalLives(0);
        Assert.Equal(5, BlueHeartsSystemData.CurrentBlueLifeCount);
    }
}
