/*
 * Plays the whole game with a simulated finger to check that rewarded videos are offered, paid or
 * withheld as a configuration says. Offer opens the lobby and raises the signal that carries a
 * configuration built from JSON. Watch then taps the badge, and End sees the video through or
 * breaks it off; two tests for the won screen start or drive the offer at its placement instead.
 * Results are read from the static PlayerData and from what is on the screen. A video has to be
 * starting before End is called, because End first waits for its tip.
 */
using Core.Signal;
using Data.DataBaseNS;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Storage;
using Nelvora.Features.TriggeredVideos;
using Nelvora.Game.Ads;
using Nelvora.Game.LevelScreens.Win;
using Nelvora.Game.Presentation.Theme;
using Newtonsoft.Json;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.OfflineMode;
using TimeProvider = Core.TimeProvider;

namespace Nelvora.Features.Tests.TriggeredVideos;

public sealed class TriggeredVideosTests() : FeatureTests(typeof(RVIconView).Assembly), IDisposable
{
    private const string Badge = "free";

    /// <summary>
    /// Progress 12 lies on the edge of the level limits below: minLevelLobby 12 lets the badge
    /// appear, 13 keeps it away.
    /// </summary>
    private readonly WholeGame _game = new(static () => PlayerData.Progress = 12);

    public void Dispose() => _game.Dispose();

    [Fact]
    public void TheBadgeInTheLobbyPaysOnceForEachVideo_UpToItsLimit()
    {
        Offer("""{"lobby": [{"eCpm": 0.02, "capLimit": 2, "rewards": [{"amount": 40, "giftType": 4}]}], "settings": {"minLevelLobby": 12}}""");
        _game.Until(() => _game.Finger.Sees(Badge));
        var coins = PlayerData.Coin;
        // A video that is broken off must neither pay nor use up the limit: with capLimit 2, two
        // paid videos still have to follow.
        Watch(toTheEnd: false);
        Assert.Equal(coins, PlayerData.Coin);
        Assert.True(_game.Finger.Sees("The video didn’t play to the end. Please try again."));
        _game.Host.Run(4);
        for (var video = 1; video <= 2; video++)
        {
            _game.Until(() => _game.Finger.Sees(Badge));
            Watch(toTheEnd: true);
            _game.Host.Run(10);
            // Compared with the coins from before the first video, so that the sums must be +40
            // and then +80. A video that paid twice would already give +80 in the first round.
            Assert.Equal(coins + 40 * video, PlayerData.Coin);
        }
        Assert.False(_game.Finger.Sees(Badge));
    }

    [Fact]
    public void TheBadgePaysWhatItShows_AndExplainsWhyThereIsNoVideo()
    {
        Offer("""{"lobby": [{"eCpm": 0, "rewards": [{"amount": 40, "giftType": 4}]}], "settings": {}}""");
        _game.Until(() => _game.Finger.Sees(Badge));
        var coins = PlayerData.Coin;
        _game.Tap("40");
        End(toTheEnd: true);
        _game.Host.Run(10);
        Assert.Equal(coins + 40, PlayerData.Coin);
        // The failure is signalled directly, with no video requested, so only the way from the
        // error to its message is checked.
        SignalBus.Get<TriggerRvAdFailedSignal>().Invoke(new(RVPlacementType.Lobby, RewardedAdsError.NoConnection));
        _game.Until(() => _game.Finger.Sees("No internet connection"));
    }

    /// <param name="isAtNewLevel">Otherwise, the player only comes back to the game's window.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WithTheNextDayTheBadgeComesBack(bool isAtNewLevel)
    {
        Offer("""{"lobby": [{"eCpm": 0, "capLimit": 1, "rewards": [{"amount": 40, "giftType": 4}]}], "settings": {"adResetTimeUTC": "00:00", "minLevelLobby": 12}}""");
        _game.Until(() => _game.Finger.Sees(Badge));
        Watch(toTheEnd: true);
        _game.Host.Run(10);
        Assert.False(_game.Finger.Sees(Badge));
        var now = TimeProvider.Current.ServerTimeInMilliseconds / 1000;
        // The division above turns milliseconds into the seconds expected here. A step of exactly
        // one day passes the 00:00 reset once, whatever the hour at which the test runs.
        TimeProvider.Current.OnServerTimeUpdated(now + 24 * 3600);
        if (isAtNewLevel)
            SignalBus.Get<ProgressIncreasedSignal>().Invoke();
        else
            SignalBus.Get<OnApplicationFocusSignal>().Invoke(true);
        _game.Until(() => _game.Finger.Sees(Badge));
        // The clock is static and would outlive this test, so the day that was added is taken
        // back.
        TimeProvider.ResetToDefault();
        TimeProvider.Current.OnServerTimeUpdated(now);
    }

    [Fact]
    public void WithoutAConnectionTheBadgeStaysAway()
    {
        Offer("""{"lobby": [{"eCpm": 0, "rewards": [{"amount": 40, "giftType": 4}]}], "settings": {}}""");
        _game.Until(() => _game.Finger.Sees(Badge));
        var root = NelvoApplication.RootContainer;
        root.Resolve<Preferences>().Set("offline_mode_toggle", 1);
        _game.Host.Run(0.1f);
        ((OfflineService)root.Resolve<IOfflineService>()).ForceEnterOfflineMode();
        _game.Host.Run(1);
        Assert.False(_game.Finger.Sees(Badge));
        // Regaining focus brings the badge back after a new day, so it is also tried here, where
        // being offline must still prevent it.
        SignalBus.Get<OnApplicationFocusSignal>().Invoke(true);
        _game.Host.Run(1);
        Assert.False(_game.Finger.Sees(Badge));
    }

    /// <summary>
    /// Each row has one reason for no badge: an eCpm of 0.03, where 0 is accepted with the same
    /// settings; a minimum level of 13 for a player at 12; and an empty list.
    /// </summary>
    [Theory]
    [InlineData("""{"lobby": [{"eCpm": 0.03, "rewards": [{"amount": 40, "giftType": 4}]}], "settings": {}}""")]
    [InlineData("""{"lobby": [{"eCpm": 0, "rewards": [{"amount": 40, "giftType": 4}]}], "settings": {"minLevelLobby": 13}}""")]
    [InlineData("""{"lobby": []}""")]
    public void VideosWithoutARewardAreNotOffered(string offers)
    {
        Offer(offers);
        _game.Host.Run(6);
        Assert.False(_game.Finger.Sees(Badge));
    }

    [Fact]
    public void CoinsOfTheWonScreenAreGivenOnce()
    {
        Offer("""{"winScreen": [{"eCpm": 0, "rewards": [{"amount": 50, "giftType": 4}]}], "settings": {}}""");
        var offer = NelvoApplication.RootContainer.Resolve<IWinScreenRvPlacement>();
        _game.Until(() => offer.IsActive);
        var coins = PlayerData.Coin;
        offer.TriggerAd();
        End(toTheEnd: true);
        // No won screen is open to collect the coins, so the queue is claimed by hand. The run
        // after it leaves time for a second payment, which would make the sum +100.
        PlayerData.ClaimCoinQue();
        _game.Host.Run(5);
        Assert.Equal(coins + 50, PlayerData.Coin);
    }

    [Fact]
    public void TheWonScreenTellsAllThatAVideoBrings()
    {
        Offer("""{"winScreen": [{"eCpm": 0, "rewards": [{"amount": 50, "giftType": 4}, {"amount": 1, "giftType": 0}]}], "settings": {}}""");
        _game.Until(static () => NelvoApplication.RootContainer.Resolve<IWinScreenRvPlacement>().IsActive);
        var button = new LevelWonRewardedAdsViewController(static () => { });
        NelvoApplication.RootContainer.Inject(button);
        // The 25 must not turn up in the label, which lists just the video's own rewards in the
        // order of the configuration.
        button.Activate(25);
        Assert.Equal("+50 <sprite=coin>  +1 <sprite=compass>", button.SceneObject.GetInChildren<Text>(includeInactive: true)!.Value);
    }

    [Fact]
    public void OnTheWonScreen_ABoosterFromAVideoIsSeenToCome()
    {
        Offer("""{"winScreen": [{"eCpm": 0, "capLimit": 1, "rewards": [{"amount": 1, "giftType": 0}]}], "settings": {}}""");
        var offer = NelvoApplication.RootContainer.Resolve<IWinScreenRvPlacement>();
        _game.Until(() => offer.IsActive);
        WinScreenRevamp? page = null;
        // Not awaited here: the following Until keeps the game running until the page has been
        // assigned.
        _ = Open();
        _game.Until(() => page != null);
        offer.TriggerAd();
        _game.Until(() => _game.Finger.TryTap("Take it"));
        // Both waits are needed: the picture has to appear and then go, so one that stayed on the
        // page would not pass.
        _game.Until(ShowsCompass);
        _game.Until(() => !ShowsCompass());

        async Task Open() => page = (WinScreenRevamp?)await NelvoApplication.RootContainer.Resolve<IPopupService>()
            .ShowAsync(new AddressableAsset("WinScreenHole"), WinScreenRevamp.OneStar());
        bool ShowsCompass() =>
            page!.SceneObject.GetAllInChildren<Image>().Exists(static image => image.Sprite == Pieces.Picture("compass"));
    }

    private void Offer(string offers)
    {
        _game.OpenLobby();
        SignalBus.Get<TriggerRvDataFetched>().Invoke(JsonConvert.DeserializeObject<RVConfiguration>(offers)!);
    }

    private void Watch(bool toTheEnd)
    {
        _game.Host.Run(5);
        _game.Finger.Tap(Badge);
        End(toTheEnd);
    }

    private void End(bool toTheEnd)
    {
        _game.Until(() => _game.Finger.Sees("Tip"));
        // The long run lets the video reach its reward, the short one leaves it unfinished. Only
        // the unfinished one asks for a confirmation, hence the extra tap below.
        _game.Host.Run(toTheEnd ? 11 : 1);
        _game.Finger.Tap(toTheEnd ? "Take it" : "close");
        _game.Host.Run(1);
        if (!toTheEnd)
            _game.Finger.Tap("Leave without it");
        _game.Host.Run(1);
    }
}
