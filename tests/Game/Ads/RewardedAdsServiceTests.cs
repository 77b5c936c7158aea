/*
 * Checks when RewardedAdsService offers a video and what it counts as watched: limits per day and
 * per attempt, ranges of levels, errors and bought-off ads. The test class is itself the ads
 * manager, the clock and the offline service that the service gets, so a test changes _now,
 * _error, _earns or a property and then asks CanShow or ShowAd. Counts are kept in the shared
 * Instance objects, where some tests read or clear them directly.
 */
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Ads;
using Nelvora.Game.Outside.Advertising;
using Nelvora.Game.Tests.Screens;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Game.Tests.Ads;

public sealed class RewardedAdsServiceTests : IAdsManager, ITimeProvider, IOfflineService, IDisposable
{
    private const long Hour = 3_600_000, Day = 24 * Hour;

    private readonly GameHost _host = new();
    private readonly Container _container = new();
    private readonly ConfigDefaultsService _toggles;
    private readonly RewardedAdsService _service;
    /// <summary>
    /// Day 100 at 9:00, one hour before the configured reset at 10:00, so that two hours are enough
    /// to reach a new day.
    /// </summary>
    private long _now = 100 * Day + 9 * Hour;
    private AdError? _error;
    private bool _earns = true;

    public RewardedAdsServiceTests()
    {
        _toggles = new ConfigDefaultsService(_container);
        Switch("rewarded_ads_V2");
        _service = new RewardedAdsService(
            this, this, RewardedAdsV2Data.Instance, RewardedAdsV2InLevelData.Instance, _toggles, this,
            new PlacementQuestions(RewardedAdsV2InLevelData.Instance, null!, null!, null!, RewardedAdsV2Data.Instance, preLevel: null!),
            new FakeLogger());
        // In this configuration, the day begins at 10.
        _service.InitializeConfig(JObject.Parse("""
            {
              "general": { "loadingTimeInSeconds": 2, "globalCapLimitPerDay": 3, "adResetTimeUTC": 36000000 },
              "placementConfig": {
                "levelWon": { "capLimit": 2, "appearInNelvoMaster": true, "minLevel": 5, "maxLevel": 20 },
                "outOfLives": { "capLimit": 3, "appearInNelvoMaster": true, "rewardAmount": 1 },
                "outOfSpace": { "capLimit": 9, "appearInNelvoMaster": true, "areYouSureUsage": "sometimes" },
                "bombExploded": { "capLimit": 9, "appearInNelvoMaster": true, "areYouSureUsage": "oneAdPerAttempt", "undoInventoryState": "AnyInventoryState" },
                "saveThePiggyHint": { "capLimit": 1 }
              }
            }
            """).ToObject<RewardedAdsConfigData>());
        // The placement for lost lives is tested with no life left, and a progress of 10 lies
        // inside the range of "levelWon".
        LifeSystemData.CurrentLifeCount = 0;
        PlayerData.Progress = 10;
    }

    public bool IsRewardedAdLoaded { get; set; } = true;
    public bool IsInterstitialAdLoaded => true;
    public double RewardedAdCurrentEcpm => 1;
    public double InterstitialAdCurrentEcpm => 2;
    public bool NoAdsPurchased { get; set; }
    public bool IsEnable => true;
    public bool IsOffline { get; set; }
    public GameplayMode CurrentMode => GameplayMode.Online;
    public bool IsOnline => !IsOffline;
    public bool OfflineModeIsReadyToUse => true;
    public DateTime Now => UtcNow;
    public DateTime UtcNow => DateTimeOffset.FromUnixTimeMilliseconds(_now).UtcDateTime;
    public long ServerTimeInMilliseconds => _now;
    public DateTime ServerTimeDate => UtcNow;
    public float AppRunTime => 0;

    public void Dispose()
    {
        _service.DeinitializeAsync();
        _container.Dispose();
        _host.Dispose();
    }

    [Fact]
    public void ANewDayBringsNewVideosWhileTheGameRuns()
    {
        // Two videos use up the limit of "levelWon". At 11:00 the reset has passed and two more
        // are allowed. 22 hours later it is 9:00 on the next calendar day but still the same ad
        // day, and only 11:00 brings new videos.
        Watch("levelWon");
        Watch("levelWon");
        Assert.False(_service.CanShow("levelWon"));
        _now += 2 * Hour;
        Assert.True(_service.CanShow("levelWon"));
        Watch("levelWon");
        Watch("levelWon");
        Assert.False(_service.CanShow("levelWon"));
        _now += 22 * Hour;
        Assert.False(_service.CanShow("levelWon"));
        _now += 2 * Hour;
        Assert.True(_service.CanShow("levelWon"));
    }

    [Fact]
    public void VideosOfAWrongDayDontCountUntilThatDayComes()
    {
        // The clock is a year ahead while the videos are watched. Back on the right day they must
        // not block the placement, or the player would wait a year.
        _now += 365 * Day;
        Watch("levelWon");
        Watch("levelWon");
        Assert.False(_service.CanShow("levelWon"));
        _now -= 365 * Day;
        Assert.True(_service.CanShow("levelWon"));
    }

    [Fact]
    public void AllPlacementsShareALimit_ExceptThoseOfMinigames()
    {
        // The limit for all placements is 3. After one video each, "levelWon" is still open. The
        // third video closes it although it has used only one of its own two. "saveThePiggyHint"
        // has no appearInNelvoMaster in its configuration and stays open.
        Watch("levelWon");
        Watch("outOfLives");
        Assert.True(_service.CanShow("levelWon"));
        Watch("outOfLives");
        Assert.False(_service.CanShow("levelWon"));
        Assert.True(_service.CanShow("saveThePiggyHint"));
    }

    /// <summary>
    /// The configured range of 5 to 20 is met by a progress of 6 to 21, one more than the level it
    /// is compared with. "outOfLives" has no range, so 99 is fine. "outOfSpace", with its
    /// "sometimes", and a place that isn't configured are never offered here.
    /// </summary>
    [Theory]
    [InlineData("levelWon", 5, false)]
    [InlineData("levelWon", 6, true)]
    [InlineData("levelWon", 21, true)]
    [InlineData("levelWon", 22, false)]
    [InlineData("outOfLives", 99, true)]
    [InlineData("outOfSpace", 10, false)]
    [InlineData("elsewhere", 10, false)]
    public void EachPlaceHasItsLevels(string place, int progress, bool isOffered)
    {
        PlayerData.Progress = progress;
        Assert.Equal(isOffered, _service.CanShow(place));
    }

    [Fact]
    public void InEachTryOfALevelOneVideoBringsThePlayerBack()
    {
        Assert.True(_service.CanShow("bombExploded"));
        // The finished signal alone marks the attempt as used, without ShowAd. Clearing the data
        // of the level begins a new attempt.
        SignalBus.Get<RewardedAdFinishedSignal>().Invoke(new AdInfo { AdUnitIdentifier = "" }, "bombExploded");
        Assert.False(_service.CanShow("bombExploded"));
        RewardedAdsV2InLevelData.Instance.Clear();
        Assert.True(_service.CanShow("bombExploded"));
    }

    /// <summary>A listener that shows the waiting must also hear of its end.</summary>
    [Theory]
    [InlineData("none comes", false, RewardedAdsError.CantFindAd)]
    [InlineData("offline", false, RewardedAdsError.NoConnection)]
    [InlineData("closed early", false, RewardedAdsError.NoError)]
    [InlineData("no connection", false, RewardedAdsError.NoConnection)]
    [InlineData("an interstitial instead", true, RewardedAdsError.NoError)]
    public void OnlyWhatWasWatchedCounts(string what, bool isWatched, RewardedAdsError error)
    {
        // Goes up when the waiting is shown and down when it ends. It must be 0 afterwards, also
        // in cases where neither signal comes.
        var (signals, waiting) = (new Listeners(), 0);
        signals.Listen<RewardedAdsLoadingSignal>((string _) => { waiting++; });
        signals.Listen<RewardedAdsFinishedLoadingSignal>(() => { waiting--; });
        IsRewardedAdLoaded = what is not "none comes";
        IsOffline = what == "offline";
        // An error of -1009 from the ads manager must reach the caller as NoConnection.
        _error = what == "no connection" ? new(-1009, "") : null;
        // The rewarded video earns nothing in any of these cases. Where something counts as
        // watched, it can only come from ShowInterstitialAd, which reports success.
        _earns = false;
        if (isWatched)
            Switch("rewarded_ads_V2", "rv_interstitial_fallback");
        Assert.Equal((isWatched, error), _host.Finish(_service.ShowAd("levelWon", default)));
        signals.End();
        Assert.Equal(0, waiting);
        // The count per day and the count per attempt must agree: both go up for a watched ad and
        // neither for a failed one.
        Assert.Equal(isWatched ? 1 : 0, RewardedAdsV2Data.Instance.PlacementsStateData!["levelWon"]);
        Assert.Equal(isWatched ? 1 : 0, _service.RewardedAdsCounterPerAttempt);
    }

    [Fact]
    public void PlayersWithoutAdsGetNoVideos()
    {
        NoAdsPurchased = true;
        Assert.False(_service.CanShow("levelWon"));
        // Both names are passed, because Switch hands on only those it is given.
        Switch("rewarded_ads_V2", "show_rewarded_ads_for_no_ads_offer");
        Assert.True(_service.CanShow("levelWon"));
    }

    /// <summary>
    /// The whole-number division cuts _now down to midnight UTC, then the offset is added. For day
    /// 100 at 9:00 and an offset of 10 hours this gives 10:00 on day 100, a start that is still
    /// ahead of _now.
    /// </summary>
    public long GetServerTimeStartOfDay(long offset) => _now / Day * Day + offset;
    void IOfflineService.OnLoginFailure() { }
    void IAdsManager.SetInterstitialEnrichmentParam(string key, object? value) { }
    public Dictionary<string, object?> GetRewardedAdEnrichmentParams() => [];
    public Task<(bool IsEarned, AdError? Error)> ShowRewardedVideo(string rewardedPlace) => Task.FromResult((_earns, _error));
    void IAdsManager.ShowRewardedVideo(Action<bool> onComplete, string rewardedPlace) => onComplete(_earns);
    public Task<(bool IsShown, AdError? Error)> ShowInterstitialAd(string trigger) => Task.FromResult((true, (AdError?)null));
    void IAdsManager.ShowBanner() { }
    void IAdsManager.HideBanner() { }

    private void Switch(params string[] on) => _toggles.Init(on.ToDictionary(static name => name, static _ => true), []);

    /// <summary>
    /// Fails the test if the ad didn't count as shown, so the limits checked afterwards rest on
    /// videos that really were counted.
    /// </summary>
    private void Watch(string place) => Assert.True(_host.Finish(_service.ShowAd(place, default)).IsShown);
}
