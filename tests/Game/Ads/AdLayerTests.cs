/*
 * Drives the advertisement services against the local network in game time and checks what the
 * player is paid, which signals are told and which ad unit wins. A test builds an AdsFixture,
 * starts it so that a video can load, shows the video, and then moves on by taps and by running
 * the host. The constructor's listeners write what happens to rewarded ads into _told, so one
 * string shows the whole order of events. xUnit creates the class anew for each test case, so
 * _told begins empty.
 */
using Data.DataBaseNS;
using Nelvora.Core.Signals;
using Nelvora.Game.Ads;
using Nelvora.Game.Outside.Advertising;
using Newtonsoft.Json.Linq;

namespace Nelvora.Game.Tests.Ads;

public sealed class AdLayerTests : IDisposable
{
    private readonly Listeners _listeners = new();
    private readonly List<string> _told = [];

    public AdLayerTests()
    {
        _listeners.Listen<AdRequestedSignal>((AdRequestedSignalPayload ad) => Note(ad.Type, $"asked ({ad.Source})"));
        _listeners.Listen<MaxAdsLoadedSignal>((MaxAdsLoadedSignalPayload ad) => Note(ad.ImpressionSource, "loaded"));
        _listeners.Listen<RewardedAdsStartedSignal>((AdInfo _, string placement) => _told.Add($"shown ({placement})"));
        _listeners.Listen<RewardedAdFinishedSignal>((AdInfo _, string _) => _told.Add("rewarded"));
        _listeners.Listen<RewardedAdsHiddenSignal>((RewardedAdsHiddenPayload ad) => _told.Add(ad.IsCompleted ? "closed" : "closed early"));
    }

    public void Dispose() => _listeners.End();

    /// <summary>
    /// Requests and loads are told with the type of their ad. Only rewarded ones are noted, so an
    /// interstitial that loads in between can't disturb the expected order.
    /// </summary>
    private void Note(string type, string what)
    {
        if (type == AdUnitTypeHelper.Rewarded)
            _told.Add(what);
    }

    /// <summary>
    /// The first "asked" and "loaded" come from Start, the last two from the video that is fetched
    /// as soon as the shown one is gone. Only the case watched to its end has "rewarded" before the
    /// window closes.
    /// </summary>
    [Theory]
    [InlineData(true, "asked (app_loaded), loaded, shown (levelWon), rewarded, closed, asked (ad_watched), loaded")]
    [InlineData(false, "asked (app_loaded), loaded, shown (levelWon), closed early, asked (ad_watched), loaded")]
    public void OnlyAVideoWatchedToItsEndPaysAndEachIsFollowedByAnother(bool isWatched, string told)
    {
        using var ads = new AdsFixture().Start();
        var paid = new List<bool>();
        ads.Ads.ShowRewardedVideo(paid.Add, "levelWon");
        // Only a video that has run its full length offers "Take it". Closed early, the window
        // first asks whether to leave, which takes a second tap.
        if (isWatched)
            ads.Host.Run(AdWindow.Seconds);
        ads.Tap(isWatched ? "Take it" : "close");
        if (!isWatched)
            ads.Tap("Leave without it");
        // Gives the next video time to load. Without it, the last "loaded" and the check of
        // IsRewardedAdLoaded would come too early.
        ads.Host.Run(3);
        Assert.Equal([isWatched], paid);
        Assert.Equal(told, string.Join(", ", _told));
        Assert.True(ads.Ads.IsRewardedAdLoaded());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AContinuedVideoPaysThePrize(bool answersByBackKey)
    {
        using var ads = new AdsFixture().Start();
        var paid = new List<bool>();
        ads.Ads.ShowRewardedVideo(paid.Add, "levelWon");
        ads.Tap("close");
        // A whole video length passes while the question is open, and still nothing is paid. The
        // video has to be continued and the prize taken first.
        ads.Host.Run(AdWindow.Seconds);
        Assert.Empty(paid);
        // The back key answers the question like "Keep watching", not like leaving.
        if (answersByBackKey)
            ads.Host.World.FindAll<AdWindow>().Single().OnExitButtonDown();
        else
            ads.Tap("Keep watching");
        ads.Host.Run(AdWindow.Seconds);
        ads.Tap("Take it");
        Assert.Equal([true], paid);
    }

    /// <summary>The network keeps looking for videos by itself.</summary>
    [Fact]
    public void ANetworkThatFailsPaysNothingAndIsThereAgainLater()
    {
        using var ads = new AdsFixture().Start();
        // The service fails only after Start has had its time to load a video, so the error comes
        // from showing and not from starting.
        ads.Outside.Failing.Add(LocalAdNetwork.Service);
        Assert.Equal((false, new AdError(-24, "there is nothing to show")), ads.Host.Finish(ads.Ads.ShowRewardedVideo("levelWon")));
        ads.Host.Run(6);
        Assert.False(ads.Ads.IsRewardedAdLoaded());
        ads.Outside.Failing.Clear();
        ads.Host.Run(10);
        Assert.True(ads.Ads.IsRewardedAdLoaded());
        // The task is kept and not awaited, because it ends only when the window closes. The call
        // after it meets a running video and finishes at once, unpaid and without an error.
        var isWatched = ads.Ads.ShowRewardedVideo("levelWon");
        // A second tap while a video runs isn't reported as an error.
        Assert.Equal((false, (AdError?)null), ads.Host.Finish(ads.Ads.ShowRewardedVideo("levelWon")));
        ads.Tap("close");
        ads.Tap("Leave without it");
        Assert.Equal((false, (AdError?)null), ads.Host.Finish(isWatched));
    }

    [Fact]
    public void InterstitialsKeepTheirDistance()
    {
        using var ads = new AdsFixture();
        GameSettingsData.InterstitialIntervalSeconds = 30;
        var conditions = ads.Ads.GetAdConditions();
        // The interval of 30 seconds isn't over at 29.9 and is at 30.1. After a rewarded video the
        // wait is only about 5 seconds (4.9 is too early, 5.1 is enough), and after an
        // interstitial it is the full 30 again.
        ads.Host.Run(29.9f);
        Assert.False(conditions.AreConditionsMet());
        ads.Host.Run(0.2f);
        Assert.True(conditions.AreConditionsMet());
        conditions.RewardedVideoDisplayed(completed: true);
        ads.Host.Run(4.9f);
        Assert.False(conditions.AreConditionsMet());
        ads.Host.Run(0.2f);
        Assert.True(conditions.AreConditionsMet());
        conditions.InterstitialDisplayed();
        ads.Host.Run(29.9f);
        Assert.False(conditions.AreConditionsMet());
    }

    /// <summary>The network pays 20 for a thousand videos. The game asks for the predicted price, and then for half of it.</summary>
    [Theory]
    [InlineData("", 0, "default", null)]
    [InlineData("multiple_ad_units_enabled", 0, "first", null)]
    [InlineData("multiple_ad_units_enabled,ml_multiple_ad_unit_logic", 40, "second", 1)]
    [InlineData("multiple_ad_units_enabled,ml_multiple_ad_unit_logic", 400, "default", -1)]
    public void UnitsAreTriedInTheirOrderOrForLessAndLess(string toggles, float guess, string winner, int? floorIndex)
    {
        // Splitting an empty string gives one empty entry. Removing it keeps a toggle without a
        // name out of the first case.
        using var ads = new AdsFixture(toggles.Split(',', StringSplitOptions.RemoveEmptyEntries));
        // The unit with priority 2 stands first in the list on purpose: "first" can win only if
        // the priority decides and not the position.
        ads.AdminConfiguration.RewardedAdUnits = JObject.Parse("""
            {"data": [{"value": "b2", "timeout": 2, "priority": 2, "name": "second"}, {"value": "a1", "timeout": 2, "priority": 1, "name": "first"}]}
            """);
        // The guess is multiplied by 1 and 0.5. A guess of 40 asks for 40 and then 20, which the
        // network pays, so index 1 wins. A guess of 400 asks for 400 and 200, both too much, which
        // leaves the default unit with index -1.
        ads.Prediction = new("rewarded", guess, [1, 0.5f]);
        ads.Start(8);
        Assert.Equal(winner, ads.Ads.RewardedAd?.ConfigName);
        Assert.Equal(floorIndex, ads.Ads.RewardedAd!.GetEnrichmentParams().GetValueOrDefault("bid_floor_index"));
    }

    /// <summary>The built-in unit is ready early. While it is watched, the network finds another one.</summary>
    [Fact]
    public void AVideoThatIsBeingWatchedIsNotTakenAway()
    {
        using var ads = new AdsFixture("multiple_ad_units_enabled", "ml_multiple_ad_unit_logic", "parallel_default_ad_load_enabled");
        ads.AdminConfiguration.RewardedAdUnits = JObject.Parse("""{"data": [{"value": "b2", "timeout": 4, "name": "other"}]}""");
        ads.Prediction = new("rewarded", 40, [1, 0.5f]);
        // After 1.6 seconds the default unit is ready, while the other one, with its timeout of 4,
        // may still be searched for.
        ads.Start(1.6f);
        var paid = new List<bool>();
        ads.Ads.ShowRewardedVideo(paid.Add, "levelWon");
        Assert.Equal("default", ads.Ads.RewardedAd?.ConfigName);
        ads.Host.Run(AdWindow.Seconds + 1);
        ads.Tap("Take it");
        Assert.Equal([true], paid);
    }
}
