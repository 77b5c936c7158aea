using Core;
using Data.DataBaseNS;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Tests.Persistence;
using TimeProvider = Core.TimeProvider;

namespace Nelvora.Game.Tests.Lives;

public sealed class RefillClockTests : IDisposable
{
    private static readonly DateTime Noon = new(2027, 5, 3, 12, 0, 0, DateTimeKind.Utc);

    private readonly GameHost _host = new();

    public RefillClockTests()
    {
        LifeSystemData.Instance.Reset();
        BlueHeartsSystemData.Instance.Reset();
        BlueHeartsSystemData.CurrentBlueLifeCount = 5;
    }

    public void Dispose()
    {
        TimeProvider.ResetToDefault();
        _host.Dispose();
    }

    /// <summary>The player starts the game twice. In between, the clock is set back by five minutes.</summary>
    [Theory]
    [InlineData(2, false, true, 3)]    // it was wrong until the backend told the time
    [InlineData(2, true, false, 3)]    // it is wrong, and the backend can't be reached
    [InlineData(2, false, false, 0)]
    [InlineData(2, true, true, 0)]
    [InlineData(0, true, true, 5)]    // nothing was missing, so there was nothing to gain
    public void OnlyAClockThatIsTurnedBackTakesLivesAndTickets(int used, bool wasOnline, bool isOnline, int left)
    {
        Start(Noon.AddMinutes(5), wasOnline);
        for (var count = 0; count < used; count++)
        {
            LifeSystemData.LooseLife();
            BlueHeartsSystemData.LooseBlueLife();
        }
        Start(Noon, isOnline);
        Assert.Equal((left, left), (LifeSystemData.CurrentLifeCount, BlueHeartsSystemData.CurrentBlueLifeCount));
    }

    private static void Start(DateTime time, bool isOnline)
    {
        TimeProvider.Current = new StandingTime { Time = time };
        if (isOnline)
            TimeProvider.Current.OnServerTimeUpdated(new DateTimeOffset(DeviceClock.UtcNow).ToUnixTimeSeconds());
        LifeSystemData.ClaimPassedTime();
        BlueHeartsSystemData.ClaimPassedTime();
    }
}
