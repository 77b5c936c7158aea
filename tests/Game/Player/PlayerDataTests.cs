/*
 * Checks the rules of PlayerData for coins, free ticket time, sessions and reported progress.
 * PlayerData is static, so a new GameHost for each test supplies the state behind it, and a
 * StandingTime replaces the global clock until Dispose resets it. Tests move time by changing
 * _clock.Time between two calls.
 */
using Core.Event;
using Core.Signal;
using Data.DataBaseNS;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Tests.Persistence;
using TimeProvider = Core.TimeProvider;

namespace Nelvora.Game.Tests.Player;

public sealed class PlayerDataTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly StandingTime _clock = new();

    public PlayerDataTests() => TimeProvider.Current = _clock;

    public void Dispose()
    {
        TimeProvider.ResetToDefault();
        _host.Dispose();
    }

    /// <summary>
    /// Subscribing after Coin is set to 100 keeps that change out of the list. A price of 101 is
    /// refused without running its callback. A price of 100 runs the callback first, then the
    /// event, which already sees 0 coins, then the signal with the amount.
    /// </summary>
    [Fact]
    public void APaymentRunsWholeOrNotAtAll()
    {
        var told = new List<string>();
        void CoinsChanged() => told.Add($"coins {PlayerData.Coin}");
        void Spent(int amount) => told.Add($"spent {amount}");
        PlayerData.Coin = 100;
        EventManager.CoinChanged += CoinsChanged;
        SignalBus.Get<SpentCoinSignal>().Subscribe(Spent);
        Assert.False(PlayerData.TryUseCoin(101, () => told.Add("too early")));
        Assert.True(PlayerData.TryUseCoin(100, () => told.Add("before")));
        SignalBus.Get<SpentCoinSignal>().Unsubscribe(Spent);
        EventManager.CoinChanged -= CoinsChanged;
        Assert.Equal(["before", "coins 0", "spent 100"], told);
    }

    [Fact]
    public void AQueueNeverFallsBelowNothing()
    {
        PlayerData.AddToCoinQueue(30);
        PlayerData.GetFromCoinQueue(10);
        Assert.Equal((30, 20), (PlayerData.Coin, PlayerData.Instance.model.coinQueue));
        // Only 20 are left in the queue, so taking 25 ends at 0 and not at -5. The coins stay at
        // 30, because AddToCoinQueue had already credited them.
        PlayerData.GetFromCoinQueue(25);
        Assert.Equal((30, 0), (PlayerData.Coin, PlayerData.Instance.model.coinQueue));
    }

    /// <summary>
    /// After 100 of 300 seconds, 200 are left and 600 come on top: 800. After 300 seconds nothing
    /// is left. With the clock 50 seconds before the grant, the old time doesn't count either, so
    /// 600 remain.
    /// </summary>
    [Theory]
    [InlineData(100, 800)]
    [InlineData(300, 600)]
    [InlineData(-50, 600)]    // the clock was turned back
    public void NewFreeTimeComesOnTopOfWhatIsLeft(int secondsLater, int expected)
    {
        PlayerData.AddToFreeTicketAsSeconds(300);
        _clock.Time += TimeSpan.FromSeconds(secondsLater);
        PlayerData.AddToFreeTicketAsSeconds(600);
        Assert.Equal(expected, PlayerData.GetRestingFreeTicketTimeAsSeconds());
        // Both ends are exclusive: the zone isn't active at the very moment of the grant, is
        // active one second later, and has ended once exactly the expected seconds have passed.
        Assert.False(PlayerData.IsInFreeTicketZone());
        _clock.Time += TimeSpan.FromSeconds(1);
        Assert.True(PlayerData.IsInFreeTicketZone());
        _clock.Time += TimeSpan.FromSeconds(expected - 1);
        Assert.False(PlayerData.IsInFreeTicketZone());
    }

    /// <summary>The clock jumps from two to three.</summary>
    [Fact]
    public void SummerTimeTakesNothingOfTheFreeTime()
    {
        // ToLocalTime depends on this zone. The local clock goes from 01:50 to 03:10, which looks
        // like 80 minutes, but only 20 have passed, so 1800 - 1200 = 600 seconds must be left.
        using var zone = new Zone("Europe/Berlin");
        var start = new DateTime(2027, 3, 28, 0, 50, 0, DateTimeKind.Utc);
        _clock.Time = start.ToLocalTime();
        PlayerData.AddToFreeTicketAsSeconds(1800);
        _clock.Time = start.AddMinutes(20).ToLocalTime();
        Assert.Equal((true, 600), (PlayerData.IsInFreeTicketZone(), PlayerData.GetRestingFreeTicketTimeAsSeconds()));
    }

    [Fact]
    public void TheSecondDayIsRewardedOnce()
    {
        PlayerData.StartNewSession();
        Assert.Equal(
            (true, 1, 0),
            (PlayerData.Instance.model.isItFirstSession, PlayerData.SessionCount, PlayerData.GetRestingFreeTicketTimeAsSeconds()));
        _clock.Time += TimeSpan.FromHours(25);
        PlayerData.StartNewSession();
        Assert.Equal((false, 1200), (PlayerData.Instance.model.isItFirstSession, PlayerData.GetRestingFreeTicketTimeAsSeconds()));
        // By now the 1200 seconds have long run out, so a rest of 0 shows that the third session
        // granted nothing new.
        _clock.Time += TimeSpan.FromHours(25);
        PlayerData.StartNewSession();
        Assert.Equal((3, 0), (PlayerData.SessionCount, PlayerData.GetRestingFreeTicketTimeAsSeconds()));
    }

    /// <summary>
    /// The 24th hour counts to its last second, 86,400. A clock that stands before the start of the
    /// session is not in the first day.
    /// </summary>
    [Theory]
    [InlineData(86_400, true)]
    [InlineData(86_401, false)]
    [InlineData(-1, false)]
    public void TheFirstDayHas24Hours(int secondsLater, bool expected)
    {
        PlayerData.StartNewSession();
        _clock.Time += TimeSpan.FromSeconds(secondsLater);
        Assert.Equal(expected, PlayerData.IsInFirstDay());
    }

    /// <summary>
    /// Numbers below 10 stay exact; above, they are rounded down to a step that grows with them: 57
    /// to tens, 999 to hundreds, 12345 to thousands.
    /// </summary>
    [Theory]
    [InlineData(9, 9)]
    [InlineData(10, 10)]
    [InlineData(57, 50)]
    [InlineData(999, 900)]
    [InlineData(12345, 12000)]
    public void ReportsTellTheProgressCoarsely(int progress, int expected)
    {
        PlayerData.Progress = progress;
        Assert.Equal(expected, PlayerData.NormalizedProgress);
    }
}
