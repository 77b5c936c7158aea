/*
 * Checks when InGameAdsController asks for an interstitial during a level. The configuration
 * allows one ad per level at intervals of 60 seconds. Time stands still until Pass moves the clock
 * and runs a frame in which the controller can notice it; Ask then counts the question and answers
 * with _shows.
 */
using Data.DataBaseNS;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Ads;
using Nelvora.Game.Tests.Persistence;
using TimeProvider = Core.TimeProvider;

namespace Nelvora.Game.Tests.Ads;

public sealed class InGameAdsTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly StandingTime _clock = new();
    private readonly InGameAdsController _ads;
    private int _asked;
    private bool _shows = true;

    public InGameAdsTests()
    {
        // This clock is static and would outlive the test, so Dispose puts the default back.
        TimeProvider.Current = _clock;
        var config = QuestData.Instance.model.dailyDataModelConfig.dailyDataModelInterstitialConfig;
        (config.showInterstitialInLevel, config.inLevelInterstitialFrequencyAsSeconds, config.inLevelMaxInterstitial) = (true, 60, 1);
        _host.World.Add(new SceneObject("level").With(_ads = new InGameAdsController(Ask)));
    }

    public void Dispose()
    {
        TimeProvider.ResetToDefault();
        _host.Dispose();
    }

    [Fact]
    public void EachIntervalAsks_AndARevivedLevelThatHasHadEnoughStaysQuiet()
    {
        _ads.StartTimer();
        _shows = false;
        // Exactly 60 seconds aren't enough, the 61st asks. Refused ads don't use up the maximum of
        // one, so the second interval asks again.
        Assert.Equal([0, 1, 1, 2], new[] { 60, 1, 60, 1 }.Select(Pass));
        _ads.PauseTimer();
        Assert.Equal(2, Pass(100));
        _ads.StartTimer();
        _shows = true;
        Assert.Equal(3, Pass(61));
        // The third question was answered with a shown ad. Pausing and starting again doesn't
        // reset that count.
        _ads.PauseTimer();
        _ads.StartTimer();
        Assert.Equal(3, Pass(100));
    }

    [Fact]
    public void AsLongAsTheConfigurationDoesntWantThemNothingIsAsked()
    {
        QuestData.Instance.model.dailyDataModelConfig.dailyDataModelInterstitialConfig.showInterstitialInLevel = false;
        _ads.StartTimer();
        Assert.Equal(0, Pass(100));
    }

    /// <summary>
    /// Returns the sum of all questions so far, not those of this step.
    /// </summary>
    private int Pass(int seconds)
    {
        _clock.Time += TimeSpan.FromSeconds(seconds);
        _host.RunFrame(0.01f);
        return _asked;
    }

    private bool Ask()
    {
        _asked++;
        return _shows;
    }
}
