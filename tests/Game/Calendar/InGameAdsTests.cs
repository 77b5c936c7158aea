/*
 * Checks when an ad is asked for within a level: after each interval of a daily level, until
 * enough have been shown, and not at all in other levels or when the configuration forbids it.
 * Pass moves the clock, ticks the controller and returns how often Ask was called so far, so the
 * expected numbers are running totals. Levels begin, fail and revive through events.
 */
using Core.Event;
using Data.DataBaseNS;
using Nelvora.Core;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Calendar;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Tests.Persistence;

namespace Nelvora.Game.Tests.Calendar;

public sealed class InGameAdsTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly StandingTime _clock = new();
    private readonly InGameAdsController _ads;
    private int _asked;
    private bool _shows = true;

    public InGameAdsTests()
    {
        // Set in the shared quest data before the controller starts: an ad every 60 seconds, at
        // most one in a level.
        var config = QuestData.Instance.model.dailyDataModelConfig.dailyDataModelInterstitialConfig;
        (config.showInterstitialInLevel, config.inLevelInterstitialFrequencyAsSeconds, config.inLevelMaxInterstitial) = (true, 60, 1);
        _ads = new InGameAdsController(_clock, Ask);
        _ads.InitializeAsync();
    }

    public void Dispose()
    {
        _ads.DeinitializeAsync();
        _host.Dispose();
    }

    [Fact]
    public void EachIntervalAsks_AndARevivedLevelThatHasHadEnoughStaysQuiet()
    {
        Begin(GameState.DAILYQUEST);
        _shows = false;
        // The interval has to be exceeded: 60 seconds ask for nothing, the 61st does, and then the
        // count starts anew. Asking twice is possible because an ad that wasn't shown doesn't use
        // up the limit of one.
        Assert.Equal([0, 1, 1, 2], new[] { 60, 1, 60, 1 }.Select(Pass));
        Lose();
        // No time counts between a loss and the revival.
        Assert.Equal(2, Pass(100));
        Revive();
        _shows = true;
        // This ad is shown and uses up the limit, which the next revival doesn't renew; only a new
        // level does.
        Assert.Equal(3, Pass(61));
        Lose();
        Revive();
        Assert.Equal(3, Pass(100));
        Begin(GameState.DAILYQUEST);
        Assert.Equal(4, Pass(61));
    }

    [Fact]
    public void OtherLevelsAndAQuietConfigurationAskForNothing()
    {
        Begin(GameState.NORMALSEQUENCE);
        Assert.Equal(0, Pass(100));
        QuestData.Instance.model.dailyDataModelConfig.dailyDataModelInterstitialConfig.showInterstitialInLevel = false;
        Begin(GameState.DAILYQUEST);
        Assert.Equal(0, Pass(100));
    }

    private static void Begin(GameState state) => EventManager.InvokeLevelInitializeEvent(new LevelEntranceDetails(state));
    private static void Lose() => EventManager.InvokeLevelFailEvent(new LevelLostEventParams(FailReason.BOMB, 0, 0, 0));
    private static void Revive() => EventManager.InvokeLevelReviveEvent(new LevelReviveParams(FailReason.BOMB));

    private int Pass(int seconds)
    {
        _clock.Time += TimeSpan.FromSeconds(seconds);
        _ads.Tick();
        return _asked;
    }

    private bool Ask()
    {
        _asked++;
        return _shows;
    }
}
