/*
 * Checks the win screen, the service behind it and two related popups. Most tests open a popup
 * with sample data in a ScreenHost, move time on with Run or RunUntil, and judge by the texts
 * shown and by whether the popup has closed. The service tests build a WinScreenRevampService in a
 * GameHost and pass one NoPopups object for several of its services. The sample win of ThreeStars
 * counts its coins from 25 to 37 and then fills the chest from 3/10 to 4/10, and many expected
 * texts rest on that.
 */
using System.Numerics;
using Data;
using Data.DataBaseNS;
using Levels;
using Modules.Gift.Scripts;
using Modules.HoleGame.Runtime.Controllers;
using Modules.NelvoMaster.Scripts.Service;
using Modules.Reward.Scripts.Animations.Service;
using Modules.Reward.Scripts.Coin;
using Modules.Reward.Scripts.NelvoPassCup;
using Modules.RewardMultiplier;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Gallery;
using Nelvora.Game.GameLoop;
using Nelvora.Game.LevelScreens;
using Nelvora.Game.LevelScreens.PreLevel;
using Nelvora.Game.LevelScreens.Win;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Streaks;
using Nelvora.Game.Tests.Screens;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Tests.LevelScreens;

public sealed class WinScreenTests
{
    [Fact]
    public void TheWayOnComesWhenAllIsCounted_AndThatIsSoon()
    {
        using var screens = new ScreenHost();
        var popup = screens.Open<WinScreenRevamp>(WinScreenRevamp.ThreeStars());
        screens.Run(1);
        Assert.False(screens.Shows("Continue"));
        Assert.True(screens.Game.RunUntil(() => screens.Shows("Continue")));
        Assert.True(screens.Shows("37"));
        // The clock includes the second that has run above. Continue may come from 1.2 seconds on,
        // but no later than 3.
        Assert.InRange(screens.Game.Clock.Now, 1.2, 3);
        Assert.False(popup.IsClosed);
    }

    [Fact]
    public void TheLevelsOwnPayIsSeenFromTheStart_AndGrows()
    {
        using var screens = new ScreenHost();
        var popup = screens.Open<WinScreenRevamp>(WinScreenRevamp.ThreeStars());
        // The label is picked before time runs, while it still reads 25, because the count changes
        // its text later. Single also fails if a second label shows the same number.
        var coins = Placing.RectOf(popup.SceneObject.GetAllInChildren<Text>().Single(static text => text.Value == "25"));
        // Just after the opening, the amount has to be fully opaque and still at 25, so the count
        // can't have begun during the fade.
        screens.Run(WinScreenRevamp.OpeningSeconds + 0.1f);
        Assert.True(screens.Shows("25"));
        Assert.Equal(1, coins.MotionAlpha);
        Assert.True(screens.Game.RunUntil(() => screens.Shows("37")));
    }

    [Fact]
    public void FirstTheCoinsAreCounted_ThenTheChestFills()
    {
        using var screens = new ScreenHost();
        screens.Open<WinScreenRevamp>(WinScreenRevamp.ThreeStars());
        Assert.True(screens.Game.RunUntil(() => screens.Shows("37")));
        // At the moment the coins reach 37, the chest must still be at its old number. If both
        // were counted together, this would already fail.
        Assert.True(screens.Shows("3/10"));
        Assert.True(screens.Game.RunUntil(() => screens.Shows("4/10")));
    }

    [Fact]
    public void AFullChestIsShownBeforeTheButtons()
    {
        using var screens = new ScreenHost();
        // Five of five makes the chest full, so this win opens it. It holds 900 coins.
        var won = screens.Open<WinScreenRevamp>(WinScreenRevamp.ThreeStars() with { LevelChestData = new((5, 5), [new(900, 0, GiftType.Coin)]) });
        var chest = new FeatureUnlockPopupView();
        // The chest gets a popup service that hands out a popup held by this test, so the test
        // decides when it closes. This has to be done before time runs, and the controller may
        // still be inactive then.
        won.SceneObject.GetInChildren<WinScreenLevelChestController>(includeInactive: true)!.Construct(new NoPopups(fails: false) { Popup = chest });
        // Without an open chest, Continue comes within 3 seconds. After 4 seconds, its absence
        // means that the screen is waiting for the popup.
        screens.Run(4);
        Assert.False(screens.Shows("Continue"));
        Assert.True(screens.Shows("5/5"));
        chest.Close();
        Assert.True(screens.Game.RunUntil(() => screens.Shows("Continue")));
        Assert.True(screens.Shows("5/5"));
        Assert.True(screens.Shows("check"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void EachWinShowsTheChestAndWhatComesNext_ButMastersHaveNoChest(bool isMaster)
    {
        using var screens = new ScreenHost();
        screens.Open<WinScreenRevamp>(WinScreenRevamp.ThreeStars() with { HasJoinedNelvoMasters = isMaster });
        Assert.True(screens.Game.RunUntil(() => screens.Shows("Continue")));
        Assert.Equal((!isMaster, true), (screens.Shows("Level chest"), screens.Shows("Next surprise")));
    }

    [Fact]
    public void TheirCardJumpsWhenCoinsComeOutOfTheChest()
    {
        using var screens = new ScreenHost();
        var popup = screens.Open<WinScreenRevamp>(WinScreenRevamp.ThreeStars() with { LevelChestData = new((5, 5), [new(900, 0, GiftType.Coin)]) });
        // The count ends at 37 without a chest, so a greater number includes coins from the chest.
        // Texts such as 5/5 don't parse as a number and are passed over. The jump is short, which
        // is why it is looked for while time runs and not after a fixed wait.
        Assert.True(screens.Game.RunUntil(() => popup.SceneObject.GetAllInChildren<Text>().Exists(static text =>
            int.TryParse(text.Value, out var coins) && coins > 37 && Around(text).Any(static part => Placing.RectOf(part).MotionScale.X > 1))));

        static IEnumerable<SceneObject> Around(Text text)
        {
            // The scale may sit on the card and not on the label, so the search climbs from the
            // label's own object up to the root.
            for (var part = text.SceneObject; part != null; part = part.Parent)
                yield return part;
        }
    }

    [Fact]
    public void TheWayOnStaysInAWindowThatGetsLower()
    {
        using var screens = new ScreenHost();
        var canvas = screens.Game.Part<CanvasRenderer>();
        canvas.HeadlessSize = new Vector2(450, 1250);
        var popup = screens.Open<WinScreenRevamp>(WinScreenRevamp.ThreeStars());
        Assert.True(screens.Game.RunUntil(() => screens.Shows("Continue")));
        canvas.HeadlessSize = new Vector2(450, 975);
        screens.Run(1);
        var button = popup.SceneObject.GetAllInChildren<Button>().Single(
            static button => button.SceneObject.GetAllInChildren<Text>().Exists(static text => text.Value == "Continue"));
        // Checks the button's lower edge, which is its middle minus half its height. Zero is the
        // middle of the screen and Y grows upwards, so on a screen 1000 units high the edge has to
        // lie between -500 and 0. ScreenUnits is read after the window has changed.
        Assert.InRange(popup.SceneObject.MiddleOf(button.SceneObject).Y - Placing.RectOf(button).Size.Y / 2, -canvas.ScreenUnits.Y / 2, 0);
    }

    [Fact]
    public void ATapAnywhereLeadsHome_ExceptOneThatWasMeantToHurry()
    {
        using var screens = new ScreenHost();
        // The progress matters here: with 1, the screen would lead to the next level and stay
        // open, as TheButtonsLeadOnOrHome shows.
        PlayerData.Progress = 5;
        var popup = screens.Open<WinScreenRevamp>(WinScreenRevamp.ThreeStars());
        Assert.True(screens.Game.RunUntil(() => screens.Shows("Continue")));
        // A first tap beside the buttons may have been meant to hurry the counting, so it must not
        // close the screen. Only the second one does.
        TapBesideAll();
        Assert.False(popup.IsClosed);
        TapBesideAll();
        Assert.True(popup.IsClosed);

        void TapBesideAll()
        {
            // The finger stays down for a moment so that frames see both the press and the
            // release. The wait afterwards gives the popup time to close, and keeps the two taps
            // apart.
            var touch = screens.Game.Part<TouchInput>();
            touch.Press(new Vector2(10, 500));
            screens.Run(0.1f);
            touch.Release(new Vector2(10, 500));
            screens.Run(1.5f);
        }
    }

    [Fact]
    public void AfterAnUnlockTheNextFeatureComes_BeforeTheButtons()
    {
        using var screens = new ScreenHost();
        var views = new FeatureUnlockDataAsset();
        // Two of two completes the magnet, and the gate that follows needs three. Each wait below
        // starts where the last one ended, so together they check the order: 2/2, the check, 0/3
        // and only then Continue.
        screens.Open<WinScreenRevamp>(WinScreenRevamp.ThreeStars() with
        {
            WinScreenFeatureProgressData = new(
                2, 2, "magnet", 3, "gate", "", views.GetFeatureTypeToViewData("magnet"), views.GetFeatureTypeToViewData("gate"), null),
        });
        Assert.True(screens.Game.RunUntil(() => screens.Shows("2/2")));
        Assert.True(screens.Game.RunUntil(() => screens.Shows("check")));
        Assert.True(screens.Game.RunUntil(() => screens.Shows("0/3")));
        Assert.False(screens.Shows("Continue"));
        Assert.True(screens.Game.RunUntil(() => screens.Shows("Continue")));
    }

    [Theory]
    [InlineData("en", "12,500")]
    [InlineData("de", "12.500")]
    public void NumbersFollowTheShownLanguage(string language, string expected)
    {
        using var screens = new ScreenHost();
        // The language has to change before Initialize writes the number, since its separator is
        // chosen then: 12500 gets a comma in English and a full stop in German.
        LocalizationUtil.ChangeLanguageCode(language);
        var text = Label("", Words, 300);
        var holder = Screen(text.At(0, 0));
        screens.Game.World.Add(holder);
        new CurrencyController(text, holder).Initialize(12500);
        Assert.True(screens.Shows(expected));
    }

    [Fact]
    public void AVideoThatPaysBoostersTakesTheLevelsCoinsFromNobody()
    {
        using var screens = new ScreenHost();
        var popup = screens.Open<WinScreenRevamp>(WinScreenRevamp.ThreeStars());
        screens.Run(8);
        Assert.True(screens.Shows("37"));
        // Calls the handler directly instead of playing a video. The count has long ended at 37 by
        // then, so a different number afterwards would come from this call.
        popup.OnRewardedAdsShown();
        screens.Run(1);
        Assert.True(screens.Shows("37"));
    }

    /// <summary>Its sticker, such as a doughnut, tells nobody that a beach comes next.</summary>
    [Fact]
    public void AnAreaThatComesNextIsCalledByItsName()
    {
        using var screens = new ScreenHost();
        // Only the pack's name is filled in, so the name is all that the card can take from the
        // pack.
        var beach = FeatureUnlockDataAsset.ViewOf(new CollectionScreenContentPackData { name = "Candy Beach" });
        screens.Open<WinScreenRevamp>(
            WinScreenRevamp.ThreeStars() with { WinScreenFeatureProgressData = new(15, 14, "Candy Beach", 0, "", "", beach, null, null) });
        screens.Run(1);
        Assert.True(screens.Shows("Candy Beach"));
    }

    /// <summary>After the very first level, there is nothing to see in the lobby yet.</summary>
    [Theory]
    [InlineData(1, false, "Continue", WinScreenFlowController.WinScreenAction.GoToNextLevel)]
    [InlineData(5, false, "Continue", WinScreenFlowController.WinScreenAction.ReturnToLobby)]
    [InlineData(5, true, "Continue", WinScreenFlowController.WinScreenAction.GoToNextLevel)]
    [InlineData(5, true, "home", WinScreenFlowController.WinScreenAction.ReturnToLobby)]
    public void TheButtonsLeadOnOrHome(int progress, bool mayGoOn, string button, WinScreenFlowController.WinScreenAction way)
    {
        using var screens = new ScreenHost();
        PlayerData.Progress = progress;
        var data = WinScreenRevamp.ThreeStars() with { ShowContinueButton = mayGoOn };
        // Starts with the next level as the way, so that ReturnToLobby can only come from the
        // screen itself. At progress 5, Continue leads on only if mayGoOn is set, while at
        // progress 1 it leads on even without it.
        data.WinScreenArguments.WinScreenAction = WinScreenFlowController.WinScreenAction.GoToNextLevel;
        var popup = screens.Open<WinScreenRevamp>(data);
        // Long enough for the buttons, which come within 3 seconds.
        screens.Run(4.5f);
        screens.Tap(button);
        screens.Run(1);
        Assert.Equal(way, data.WinScreenArguments.WinScreenAction);
        Assert.Equal(way == WinScreenFlowController.WinScreenAction.ReturnToLobby, popup.IsClosed);
    }

    [Fact]
    public void AScreenWithoutAButtonLeadsHomeByItself()
    {
        using var screens = new ScreenHost();
        PlayerData.Progress = 5;
        var popup = screens.Open<WinScreenRevamp>(WinScreenRevamp.ThreeStars());
        // Inactive buttons are included, because Continue only appears later. With none left to
        // tap, the player would be stuck if the screen didn't close by itself.
        popup.SceneObject.GetAllInChildren<Button>(includeInactive: true).ForEach(static button => button.Interactable = false);
        screens.Run(5);
        Assert.True(popup.IsClosed);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WithoutAWinScreenThePlayerIsBroughtHome(bool fails)
    {
        using var host = new GameHost();
        var (way, levelsCleared) = (new List<WinScreenArguments>(), 0);
        void Clear() => levelsCleared++;
        SignalBus.Get<WinScreenReturnToLobbyClickedSignal>().Subscribe(Clear);
        var won = new WinScreenArguments(new CoinReward(25, 1), new NelvoPassCupReward(0, 1), 1, false);
        // Neither case gives a win screen: ShowAsync throws if it is to fail, and otherwise
        // returns null as the popup. Both times the service has to pass the win on to way once and
        // send the lobby signal once.
        var nothing = new NoPopups(fails);
        new WinScreenRevampService(
            nothing, nothing, new FakeLogger(), new RegularLevels(), nothing, new PlayerProgress(),
            new NoLevelRecovery(), nothing, nothing, new FakeToggles(), new LobbyRewardAnimationService(), way.Add)
            .Show(won, null);
        host.Run(0.1f);
        // Done before the assertions, so that a failing one doesn't leave the handler subscribed.
        SignalBus.Get<WinScreenReturnToLobbyClickedSignal>().Unsubscribe(Clear);
        Assert.Equal([won], way);
        Assert.Equal(1, levelsCleared);
    }

    /// <summary>The masters' levels don't fill the chest, since it would be full after each of them.</summary>
    [Theory]
    [InlineData(false, 30)]
    [InlineData(true, 0)]
    public void AFullChestPays_ButNotAmongTheMasters(bool isMaster, int coins)
    {
        using var host = new GameHost();
        // Five levels meet the target of 5, so the chest counts as full and pays the 30 coins of
        // GetGiftData.
        var full = new NoPopups(fails: false) { ChestLevels = 5 };
        var won = new WinScreenArguments(new CoinReward(25, 1), new NelvoPassCupReward(0, 1), 1, false);
        new WinScreenRevampService(
            full, full, new FakeLogger(), new RegularLevels(isMaster), full,
            new PlayerProgress(), new NoLevelRecovery(), full, full, new FakeToggles(), new LobbyRewardAnimationService())
            .TakeChests(won, null);
        // The prize waits in a queue and reaches Coin only when that is claimed. The expected 30
        // also shows that TakeChests leaves out the level's own 25 coins, which would make 55.
        PlayerData.ClaimCoinQue();
        Assert.Equal(coins, PlayerData.Coin);
    }

    [Fact]
    public void AChestThatFailsAtFirstStillPaysOnce()
    {
        using var host = new GameHost();
        var full = new NoPopups(fails: false) { ChestLevels = 5, FailsToGoOn = true };
        var won = new WinScreenArguments(new CoinReward(25, 1), new NelvoPassCupReward(0, 1), 1, false);
        var service = new WinScreenRevampService(
            full, full, new FakeLogger(), new RegularLevels(), full,
            new PlayerProgress(), new NoLevelRecovery(), full, full, new FakeToggles(),
            new LobbyRewardAnimationService(), static _ => { });
        // ClaimedLevelChest throws, and the error comes out of TakeChests. Show then runs on the
        // same service with the same win, and has to end with one prize: 30 coins, neither 0 nor
        // 60.
        Assert.Throws<IOException>(() => service.TakeChests(won, null));
        full.FailsToGoOn = false;
        service.Show(won, null);
        PlayerData.ClaimCoinQue();
        Assert.Equal(30, PlayerData.Coin);
    }

    /// <summary>The popup takes a moment to close, and each start counts as an attempt.</summary>
    [Fact]
    public void ABonusLevelBeginsOnce()
    {
        using var screens = new ScreenHost();
        ServiceLocator.Add(IdleService.Of<IRewardMultiplierService>());
        var begun = 0;
        void Count(bool isInLevel) => begun++;
        // The signal stands for a started level, so counting it shows whether the second tap has
        // started another.
        SignalBus.Get<SendLevelWinStreakMetrics>().Subscribe(Count);
        screens.Open<BonusLevelPopUp>(BonusLevelPopUp.Sample());
        screens.Run(1);
        // No time passes between the taps in this test, so the second one comes before the popup
        // has had its moment to close.
        screens.Tap("PLAY");
        screens.Tap("PLAY");
        SignalBus.Get<SendLevelWinStreakMetrics>().Unsubscribe(Count);
        Assert.Equal(1, begun);
    }

    [Fact]
    public void AHurriedPlayerSeesAllThatWasInTheChestAndThenLeavesIt()
    {
        using var screens = new ScreenHost();
        var popup = screens.Open<ChestClaimRewardsPopup>(ChestClaimRewardsPopup.Full());
        screens.Run(0.5f);
        // This tap comes while the chest is still being shown, so it only hurries: all rewards,
        // such as the 250, have to appear and the popup stays. The next tap leaves.
        screens.Tap("Tap to collect");
        screens.Run(1);
        Assert.True(screens.Shows("250"));
        Assert.False(popup.IsClosed);
        screens.Tap("Tap to collect");
        screens.Run(1);
        Assert.True(popup.IsClosed);
    }

    /// <summary>
    /// Stands in for five services at once, so that a test can set the chest, the failure and the
    /// popup on one object and pass it in each place. By default the chest is at 1 of 5, and no
    /// popup comes.
    /// </summary>
    private sealed class NoPopups(bool fails)
        : IPopupService, IGameProgressUtilService, IHoleGameStarsController, ILevelChestService, IWinScreenFeatureProgressService
    {
        public int ChestLevels { get; init; } = 1;
        /// <summary>
        /// Can be changed after construction, unlike the others, because a test lets the first try
        /// fail and the next one succeed.
        /// </summary>
        public bool FailsToGoOn { get; set; }
        public IPopupView? Popup { get; init; }
        public (int Current, int Target) GetCurrentProgressRatio() => (ChestLevels, 5);
        public List<GiftData> GetGiftData() => [new(30, 0, GiftType.Coin)];
        public void ClaimedLevelChest()
        {
            if (FailsToGoOn)
                throw new IOException("there is no next chest");
        }

        /// <summary>
        /// Null means that there is no coming feature to show.
        /// </summary>
        public WinScreenFeatureProgressData? GetWinScreenFeatureProgressData() => null;

        /// <summary>
        /// Throws so that a test which comes to need the container fails visibly.
        /// </summary>
        public SceneObject PopupsContainer => throw new NotSupportedException();
        public int CurrentStarsAmount => 3;
        public float TwoStarsLimitPercentage => 0;
        public float OneStarsLimitPercentage => 0;
        public float RemainingTime => 10;
        public void AssignPopupsContainer(IPopupsContainer popupsContainer) { }
        public bool ShouldShowContinueButton() => true;
        /// <summary>
        /// Not an async method, so the exception is thrown by the call itself and not stored in the
        /// task. Without fails, the task is already complete and holds Popup, which is null unless
        /// a test sets it.
        /// </summary>
        public Task<IPopupView?> ShowAsync<T>(IAsset asset, T data, CancellationToken token = default) =>
            fails ? throw new InvalidDataException("broken") : Task.FromResult(Popup);
    }
}
