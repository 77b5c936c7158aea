/*
 * Replays two starts of the game under a replaced clock to see when a clock set back costs lives.
 * A start sets the time, then lets both life counters claim what has passed. The counters and the
 * clock are static, so the constructor resets the former and Dispose the latter.
 */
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

    /// <summary>The player starts the game twice. In between, the clock is set back.</summary>
    [Theory]
    [InlineData(300, 0)]
    [InlineData(29, 3)]
    public void OnlyAClockThatIsTurnedBackByMoreThanACorrectionTakesLivesAndTickets(int seconds, int left)
    {
        Start(Noon.AddSeconds(seconds));
        for (var count = 0; count < 2; count++)
        {
            // Both counters go from 5 to 3 here, so 3 left means that 29 seconds cost nothing, and
            // 0 that 300 seconds cost the rest.
            LifeSystemData.LooseLife();
            BlueHeartsSystemData.LooseBlueLife();
        }
        Start(Noon);
        Assert.Equal((left, left), (LifeSystemData.CurrentLifeCount, BlueHeartsSystemData.CurrentBlueLifeCount));
    }

    private static void Start(DateTime time)
    {
        TimeProvider.Current = new StandingTime { Time = time };
        LifeSystemData.ClaimPassedTime();
        BlueHeartsSystemData.ClaimPassedTime();
    }
}
