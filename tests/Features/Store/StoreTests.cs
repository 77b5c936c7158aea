/*
 * Plays store scenarios in a complete running game, with a new WholeGame for each case, because
 * xUnit constructs the class anew per case and disposes it afterwards. A typical test calls
 * OpenLobby, sets flags or sale data, executes a store command, waits with UntilOpen and compares
 * PlayerData.Coin before and after. Settings belong after OpenLobby, which empties the sale list,
 * and before the command that opens the store. Whether a payment succeeds is decided by the
 * delegate LocalStore.Ask, which tests replace. PlayerData, the config singletons and the root
 * container are reached statically, so the test and the game work on the same state.
 */
using System.Text.RegularExpressions;
using Core.Event;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.InApp.Scripts;
using Modules.Prebooster;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Features.Store.Offers;
using Nelvora.Features.Store.Older;
using Nelvora.Features.Store.Sales;
using Nelvora.Features.Store.Screens;
using Nelvora.Game.Autoplay;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Levels;
using Nelvora.Game.Outside;
using Nelvora.Game.Purchases;
using Nelvora.Game.Purchases.Platform;
using Nelvora.Game.Purchases.Popups;
using Nelvora.Game.Screens;
using Nelvora.Game.Store;
using Quillfen.Nelvora.Iap;
using TimeProvider = Core.TimeProvider;

namespace Nelvora.Features.Tests.Store;

/// <summary>Tests the stores in the whole game: the player gets there, buys, and returns.</summary>
public sealed class StoreTests : FeatureTests, IDisposable
{
    private readonly WholeGame _game;
    /// <summary>
    /// The lambda given to WholeGame reads this when it is called, not when it is created, so a
    /// test can still change it before starting the game. The value 6 also returns in the expected
    /// analytics, as "progress":6.
    /// </summary>
    private int _progress = 6;

    /// <summary>
    /// Looked up at each use and not kept in a field, because some tests end the game and start it
    /// again, and a kept reference could belong to the earlier run.
    /// </summary>
    private static ScreenManager Screens => UIContainer.Instance!.screenManager!;

    public StoreTests() : base(typeof(NewStorePopUp).Assembly) => _game = new WholeGame(() => PlayerData.Progress = _progress);

    public void Dispose() => _game.Dispose();

    [Fact]
    public void TheCoinCounterOpensAStoreThatSells()
    {
        OpenLobby();
        _game.Finger.Tap("plus");
        UntilOpen(NewStorePopUp.ScreenName);
        Assert.True(_game.Finger.Sees("Welcome Bundle") && _game.Finger.Sees("Popular") && _game.Finger.Sees("Best value"));
        // $29.99 must be missing first and appear only after "More". Without this check, a store
        // that showed its whole list from the start would pass too.
        Assert.False(_game.Finger.Sees("$29.99"));
        _game.Finger.Tap("More");
        _game.Host.Run(1);
        Assert.True(_game.Finger.Sees("$29.99") && _game.Finger.Sees("Restore"));
        BuyFor("$4.99", 600);
    }

    /// <summary>A player who was offline may already be in the store when the platform answers.</summary>
    [Fact]
    public void AnOpenStoreTellsThePricesThatHaveJustCome()
    {
        OpenLobby();
        new OpenStoreCommand(OpenStoreReason.CoinVisualizer).Execute();
        UntilOpen(NewStorePopUp.ScreenName);
        var products = NelvoApplication.RootContainer.Resolve<IIapService>();
        // Two steps are needed: the loop changes the price of each product that cost $4.99, and
        // the event then announces the models to the store that is already open. A product left at
        // the old price would fail the second half of the last check.
        foreach (var product in products.InAppModels.Values.Where(static product => product.price == "$4.99"))
            product.price = "4,49 €";
        EventManager.InvokeStoreControllerInitialized(products.InAppModels);
        _game.Host.Run(1);
        Assert.True(_game.Finger.Sees("4,49 €") && !_game.Finger.Sees("$4.99"));
    }

    [Fact]
    public void ASecondTapOnAPriceIsNoYes()
    {
        OpenLobby();
        new OpenStoreCommand(OpenStoreReason.CoinVisualizer).Execute();
        UntilOpen(NewStorePopUp.ScreenName);
        var before = PlayerData.Coin;
        // Ask isn't replaced here, so the purchase is confirmed by tapping "Buy". The first "Buy"
        // follows the tap on the price without a Host.Run between them and must cost nothing. The
        // same button, tapped after another second, must pay.
        _game.Finger.Tap("$4.99");
        _game.Tap("Buy");
        _game.Host.Run(1);
        Assert.Equal(before, PlayerData.Coin);
        _game.Finger.Tap("Buy");
        UntilOpen(PurchaseCompletedPopUp.ScreenName);
        Assert.Equal(before + 600, PlayerData.Coin);
    }

    [Theory]
    [InlineData(DynamicStorePopUp.ScreenName)]
    [InlineData(StorePopUp.ScreenName)]
    public void TheOtherStoresSellToo(string screen)
    {
        OpenLobby();
        // Two switches choose the store: "storeV2" leads to the dynamic one, and isNewStoreEnable
        // = false to the older StorePopUp. With neither of them, the same command opens
        // NewStorePopUp, as the other tests show.
        if (screen == DynamicStorePopUp.ScreenName)
            NelvoApplication.RootContainer.Resolve<IConfigDefaultsService>().Init(new() { ["storeV2"] = true }, []);
        else
            NewStoreConfigData.Instance.model.isNewStoreEnable = false;
        new OpenStoreCommand(OpenStoreReason.CoinVisualizer).Execute();
        UntilOpen(screen);
        BuyFor("$0.99", 100);
        // The next offer depends on the number of purchases.
        Assert.Single(StoreData.PlayerActivityTrackRecord.buyHistory);
    }

    /// <summary>The pack is stored separately from the store's own list. Each must remember the purchase once.</summary>
    [Fact]
    public void APackOfTheDynamicStoreArrivesOnceAfterARestart()
    {
        OpenLobby();
        NelvoApplication.RootContainer.Resolve<IConfigDefaultsService>().Init(new() { ["storeV2"] = true }, []);
        new OpenStoreCommand(OpenStoreReason.CoinVisualizer).Execute();
        UntilOpen(DynamicStorePopUp.ScreenName);
        // DeliverLater ends the attempt without goods: the player sees the popup for a failed
        // purchase, and the coins stay as they were until a later start delivers.
        NelvoApplication.RootContainer.Resolve<LocalStore>().Ask = static _ => Task.FromResult(PurchaseChoice.DeliverLater);
        var before = PlayerData.Coin;
        _game.Finger.Tap("$0.99");
        UntilOpen(PurchaseFailedPopUp.ScreenName);
        Assert.Equal(before, PlayerData.Coin);
        // Whenever the purchase arrives, the reports name the place where it was bought.
        var kept = LegacyKeyValueStore.GetString("DynamicStorePurchasesContext", "");
        Assert.All(["\"key_sku_1\":\"nelvo.coins1_handful\"", "\"type\":\"Coin Pack\""], words => Assert.Contains(words, kept));
        // The first start delivers, and the second must not deliver again. There, the wait ends as
        // soon as the saved balance is back. The two further seconds give a repeated delivery time
        // to show up as before + 200.
        for (var start = 0; start < 2; start++)
        {
            _game.End();
            OpenLobby();
            _game.Until(() => PlayerData.Coin != before);
            _game.Host.Run(2);
            Assert.Equal(before + 100, PlayerData.Coin);
        }
    }

    [Fact]
    public void EventsInTheStoreAreCounted()
    {
        OpenLobby();
        new OpenStoreCommand(OpenStoreReason.CoinVisualizer).Execute();
        UntilOpen(NewStorePopUp.ScreenName);
        _game.Finger.Tap("More");
        _game.Host.Run(1);
        BuyFor("$4.99", 600);
        // A lookup returns an empty sequence for an unknown name, so Assert.Single fails for an
        // event that is missing as well as for one sent twice. The order of the events isn't
        // checked.
        var counted = NelvoApplication.RootContainer.Resolve<OutsideServices>().Last.ToLookup(static call => call.What, static call => call.Values);
        string[] names = ["open_market", "click_store_more_button", "click_store_purchase_button", "purchased_from_newstore", "close_newstore"];
        Assert.All(names, name => Assert.Contains("\"progress\":6", Assert.Single(counted[name])));
        Assert.Contains("\"inAppId\":\"nelvo.picnicbundle\"", counted["purchased_from_newstore"].Single());
        Assert.Contains(counted["in_app_purchase_client"], static told => told.Contains("\"source\":\"Shop\""));
    }

    [Fact]
    public void TheOlderStoreGivesSomeThingsForWatchedVideos()
    {
        OpenLobby();
        NewStoreConfigData.Instance.model.isNewStoreEnable = false;
        // Two videos earn this product. The button therefore reads "0/2", then "1/2", then
        // "Claim", and starts over at "0/2" after the claim.
        InAppWithRewardedConfigData.Instance.model.InAppWithRewardedDictionary = new() { ["nelvo.coins1"] = new() { count = 2, isActive = true } };
        new OpenStoreCommand(OpenStoreReason.CoinVisualizer).Execute();
        UntilOpen(StorePopUp.ScreenName);
        // The player started to buy it in a sale, but didn't pay.
        NelvoApplication.RootContainer.Resolve<IStoreGrants>().Promise("nelvo.coins1", 150);
        // The claim must bring the plain 100 coins. The 150 promised just before belong to a
        // purchase that was never paid, and mustn't leak into what the videos earn.
        var before = PlayerData.Coin;
        for (var watched = 0; watched < 2; watched++)
        {
            _game.Finger.Tap($"{watched}/2");
            _game.Tap("Take it");
            _game.Host.Run(2);
            Assert.Equal(before, PlayerData.Coin);
        }
        // A purchase that can't be given stays open.
        var hasFailed = false;
        _game.Host.Failed += _ => hasFailed = true;
        // The first claim fails while the coins are being saved. It must leave the balance alone
        // and keep "Claim" available. The subscriber is removed before the second claim, which
        // would otherwise fail in the same way.
        SignalBus.Get<LegacyDataModelSavedSignal>().Subscribe(FailForCoins);
        _game.Finger.Tap("Claim");
        _game.Until(() => hasFailed);
        SignalBus.Get<LegacyDataModelSavedSignal>().Unsubscribe(FailForCoins);
        Assert.Equal(before, PlayerData.Coin);
        _game.Finger.Tap("Claim");
        UntilOpen(PurchaseCompletedPopUp.ScreenName);
        Assert.Equal(before + 100, PlayerData.Coin);
        Assert.True(_game.Finger.Sees("0/2"));
        _game.Finger.Tap("Continue");
        _game.Host.Run(1);
        Assert.False(Screens.IsScreenActive(StorePopUp.ScreenName));

        // Being a static local function, it gives equal delegates for Subscribe and Unsubscribe,
        // so the removal finds it. It throws for PlayerModel only, and other models can still be
        // saved.
        static void FailForCoins(Type saved)
        {
            if (saved == typeof(PlayerModel))
                throw new InvalidDataException();
        }
    }

    /// <summary>It doesn't matter how often the store was opened.</summary>
    [Fact]
    public void TheLevelsPopupStepsAsideOnlyWhileTheStoreIsOpen()
    {
        OpenLobby();
        NelvoApplication.RootContainer.Resolve<IConfigDefaultsService>()
            .Init(new() { ["order_popup_and_promotion"] = true, ["pre_boosters_system"] = true }, []);
        _game.Finger.Tap("Play");
        UntilOpen("PreBoosterPopUp");
        // Must be fetched before the store opens, since Peek returns the topmost screen, which is
        // the store from then on.
        var popup = Screens.Peek()!.SceneObject.GetInChildren<PreboostersController>()!.SceneObject;
        Assert.True(IsSeen(popup));
        // The store is asked for twice but closed once. If the popup counted how often it had to
        // step aside, a single "close" would leave it hidden.
        for (var i = 0; i < 2; i++)
        {
            new OutOfCoinsStoreCommand(OpenStoreReason.Play).Execute();
            UntilOpen(NewStorePopUp.ScreenName);
        }
        Assert.False(IsSeen(popup));
        _game.Finger.Tap("close");
        _game.Host.Run(1);
        Assert.True(IsSeen(popup));

        // Climbs from the part to the root and fails at the first ancestor whose MotionAlpha is 0.
        // A part without a RectTransform compares null with 0, which counts as visible, and the
        // null parent above the root ends the recursion.
        static bool IsSeen(SceneObject? part) => part == null || (part.Transform as RectTransform)?.MotionAlpha != 0 && IsSeen(part.Parent);
    }

    [Fact]
    public void TheOlderStoreTellsTheEndOfASaleToTheSecond()
    {
        OpenLobby();
        NewStoreConfigData.Instance.model.isNewStoreEnable = false;
        // The sale began yesterday at 00:00 and lasts 72 hours, so it ends at the midnight after
        // tomorrow. At any time of day, 24 to 48 hours are left, more than hours, minutes and
        // seconds of a single day can tell. The pattern therefore wants something before the space
        // as well.
        StoreSaleConfigData.Instance.model.saleList =
            [new() { startedDays = [TimeProvider.Current.UtcNow.AddDays(-1).DayOfWeek], startTime = "00:00", durationInHours = 72 }];
        new OpenStoreCommand(OpenStoreReason.CoinVisualizer).Execute();
        UntilOpen(StorePopUp.ScreenName);
        Assert.Contains(Screens.Peek()!.SceneObject.GetAllInChildren<Text>(), static text => Regex.IsMatch(text.Value, @" \d\d:\d\d:\d\d$"));
    }

    [Fact]
    public void LeavingTheOlderStoreWithoutAPurchaseShowsOneMoreOffer()
    {
        OpenLobby();
        NewStoreConfigData.Instance.model.isNewStoreEnable = false;
        new OpenStoreCommand(OpenStoreReason.CoinVisualizer).Execute();
        UntilOpen(StorePopUp.ScreenName);
        // Closing without a purchase leads to the extra offer and not straight to the lobby.
        // Buying there must end in the lobby, without the older store coming back.
        _game.Finger.Tap("close");
        UntilOpen(StoreReturnPopUp.ScreenName);
        NelvoApplication.RootContainer.Resolve<LocalStore>().Ask = static _ => Task.FromResult(PurchaseChoice.Buy);
        _game.Finger.Tap("$1.99");
        UntilOpen(PurchaseCompletedPopUp.ScreenName);
        _game.Finger.Tap("Continue");
        UntilOpen(ScreenManager.LobbyScreen);
    }

    [Fact]
    public void ClosingTheStoreReturnsToWhereTheCoinsWereMissing()
    {
        OpenLobby();
        new OutOfCoinsStoreCommand(OpenStoreReason.Refill).Execute();
        UntilOpen(NewStorePopUp.ScreenName);
        _game.Finger.Tap("close");
        _game.Host.Run(1);
        Assert.Equal(ScreenManager.LobbyScreen, Screens.Peek()!.GetName());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void RunningOutOfTimeShowsASpecialOffer(bool isBoughtInStore)
    {
        var clock = BeginALevel();
        NelvoApplication.RootContainer.Resolve<IConfigDefaultsService>().Init(new() { ["storeV2"] = true, ["are_you_sure_new_logic"] = true }, []);
        // Half a second lets the level run out of time almost at once. In the wait below, "&&
        // false" makes following the hand a mere side effect: it moves a tutorial on, but only the
        // offer itself ends the wait.
        clock.SetRemainingTime(0.5f);
        // The player can freeze the clock again, which a tutorial explains first.
        _game.Until(() => _game.Finger.Sees("Welcome Bundle") || (_game.Finger.TryFollow("hand") && false));
        _game.Host.Run(1);
        NelvoApplication.RootContainer.Resolve<LocalStore>().Ask = static _ => Task.FromResult(PurchaseChoice.Buy);
        var before = PlayerData.Coin;
        // The same bundle is bought either in the offer or in the store opened on top of it. Both
        // ways must pay 500 coins, close the store and replace the Welcome Bundle with the next
        // offer.
        if (isBoughtInStore)
        {
            new OutOfCoinsStoreCommand(OpenStoreReason.Revive).Execute();
            UntilOpen(DynamicStorePopUp.ScreenName);
        }
        _game.Finger.Tap("$2.99");
        UntilOpen(PurchaseCompletedPopUp.ScreenName);
        Assert.Equal(before + 500, PlayerData.Coin);
        _game.Finger.Tap("Continue");
        _game.Until(() => !Screens.IsScreenActive(DynamicStorePopUp.ScreenName) && _game.Finger.Sees("Treasure Bundle"));
    }

    /// <summary>The tutorial of the first level isn't finished.</summary>
    [Fact]
    public void WithoutCoinsForMoreTimeTheFirstLevelOpensTheStore()
    {
        // Has to be set before Start, because the game takes its progress from this field while
        // starting.
        _progress = 0;
        _game.Start();
        _game.Until(() => _game.Finger.Sees("Drag to move the hole!"));
        PlayerData.Coin = 0;
        ServiceLocator.Get<ITimeBaseLevelTimerController>()!.StartLevel();
        ServiceLocator.Get<ITimeBaseLevelDataController>()!.SetRemainingTime(0.5f);
        _game.Until(() => MoreTime() != null);
        _game.Host.Run(1);
        _game.Finger.Tap(MoreTime()!);
        _game.Host.Run(2);
        Assert.Equal(NewStorePopUp.ScreenName, Screens.Peek()!.GetName());

        // Finds the label by its beginning and returns the whole text, which Tap then needs. It is
        // null until the offer is on the screen, and the wait above relies on that.
        string? MoreTime() => _game.Finger.Texts().FirstOrDefault(static text => text.StartsWith("More time"));
    }

    /// <summary>The scripted player once returned to the store again and again.</summary>
    [Fact]
    public void TheScriptedPlayerWithoutCoinsForMoreTimeTriesTheLevelAgain()
    {
        BeginALevel();
        ServiceLocator.Get<IConfigDefaultsService>()!.Init(new() { ["are_you_sure_new_logic"] = false }, null);
        PlayerData.Coin = 0;
        LevelManager.Instance!.LevelFail(new LevelLostEventParams(FailReason.TIMESISUP, 0, 0, 0));
        // The task is let go because the frames run by Until are what moves the scripted player
        // on. Reaching a level again is the success; going back and forth to the store would never
        // fulfil the condition.
        new ScriptedPlayer(_game.Host, levels: 1, static _ => { }).Play().Forget();
        _game.Until(static () => LevelManager.Instance is { levelState: LevelState.InLevel });
    }

    [Fact]
    public void ALevelWaitsWhileThePlayerBuysCoins()
    {
        var clock = BeginALevel();
        new OutOfCoinsStoreCommand(OpenStoreReason.Freeze).Execute();
        UntilOpen(NewStorePopUp.ScreenName);
        var left = clock.GetRemainingTime();
        _game.Host.Run(3);
        // Exact equality is meant: three seconds with the store open mustn't cost the level
        // anything. After closing, three more seconds run, and the clock must have lost between
        // one and four. With 60 seconds left, that is 56 to 59, which leaves room for the time the
        // store takes to close.
        Assert.Equal(left, clock.GetRemainingTime());
        _game.Finger.Tap("close");
        _game.Host.Run(3);
        Assert.False(Screens.IsScreenActive(NewStorePopUp.ScreenName));
        Assert.InRange(clock.GetRemainingTime(), left - 4, left - 1);
    }

    /// <summary>In its last second, the sale still runs. If the store looked again then, it would do so without end.</summary>
    [Fact]
    public void TheOlderStoreLooksAgainOnceTheSaleIsOver()
    {
        OpenLobby();
        // Both lambdas capture these variables, so the test turns the clock by assigning
        // secondsLeft. At 0 the timer must not look yet, and at -1 it looks once.
        var (secondsLeft, looks) = (0, 0);
        var timer = new NewStoreSaleTimer(() => secondsLeft, () => looks++);
        timer.EachFrame();
        Assert.Equal(0, looks);
        secondsLeft = -1;
        timer.EachFrame();
        Assert.Equal(1, looks);
    }

    /// <summary>
    /// A promotionRatio of 0.5 adds half to the 600 coins that $4.99 buys: 600 + 300 = 900. The
    /// player saw that amount when paying, so it must hold even if the sale is over when the goods
    /// arrive, at once or after a restart.
    /// </summary>
    [Theory]
    [InlineData(PurchaseChoice.Buy, NewStorePopUp.ScreenName)]
    [InlineData(PurchaseChoice.DeliverLater, NewStorePopUp.ScreenName)]
    [InlineData(PurchaseChoice.Buy, DynamicStorePopUp.ScreenName)]
    [InlineData(PurchaseChoice.DeliverLater, DynamicStorePopUp.ScreenName)]
    public void ASaleThatEndsWhileThePlayerPaysStillHoldsForHim(PurchaseChoice choice, string screen)
    {
        OpenLobby();
        NelvoApplication.RootContainer.Resolve<IConfigDefaultsService>().Init(new() { ["storeV2"] = screen == DynamicStorePopUp.ScreenName }, []);
        // With all seven weekdays, a start at 00:00 and 24 hours, the sale is on whenever the test
        // runs. It must be set after OpenLobby, which clears the list.
        StoreSaleConfigData.Instance.model.saleList =
            [new() { startedDays = [.. Enum.GetValues<DayOfWeek>()], startTime = "00:00", durationInHours = 24, promotionRatio = 0.5f }];
        new OpenStoreCommand(OpenStoreReason.CoinVisualizer).Execute();
        UntilOpen(screen);
        // Keeps the payment open until SetResult. In between, the list is emptied and the sale
        // service looks at it again, so the sale ends while the store still waits for the answer.
        var answer = new TaskCompletionSource<PurchaseChoice>();
        NelvoApplication.RootContainer.Resolve<LocalStore>().Ask = _ => answer.Task;
        var before = PlayerData.Coin;
        _game.Finger.Tap("$4.99");
        _game.Host.Run(1);
        StoreSaleConfigData.Instance.model.saleList = [];
        NelvoApplication.RootContainer.Resolve<IStoreSaleService>().TryStartSale();
        answer.SetResult(choice);
        if (choice == PurchaseChoice.DeliverLater)
        {
            _game.Host.Run(1);
            _game.End();
            // Clears the sales once more, so the extra 300 coins can only come from what was
            // remembered with the purchase.
            OpenLobby();
        }
        UntilOpen(PurchaseCompletedPopUp.ScreenName);
        Assert.Equal(before + 900, PlayerData.Coin);
    }

    [Theory]
    [InlineData(NewStorePopUp.ScreenName)]
    [InlineData(DynamicStorePopUp.ScreenName)]
    public void TheWelcomeBundleIsSoldOnce(string screen)
    {
        OpenLobby();
        NelvoApplication.RootContainer.Resolve<IConfigDefaultsService>().Init(new() { ["storeV2"] = screen == DynamicStorePopUp.ScreenName }, []);
        new OpenStoreCommand(OpenStoreReason.CoinVisualizer).Execute();
        var (before, payments) = (PlayerData.Coin, 0);
        // Counts how often the payment is really asked for. Both taps end in the popup for a
        // failed purchase, so only this counter shows that the second one was stopped before
        // paying.
        NelvoApplication.RootContainer.Resolve<LocalStore>().Ask = _ =>
        {
            payments++;
            return Task.FromResult(PurchaseChoice.DeliverLater);
        };
        for (var tap = 0; tap < 2; tap++)
        {
            UntilOpen(screen);
            _game.Finger.Tap("$2.99");
            UntilOpen(PurchaseFailedPopUp.ScreenName);
            _game.Finger.Tap("OK");
        }
        Assert.Equal(1, payments);
        _game.End();
        OpenLobby();
        UntilOpen(PurchaseCompletedPopUp.ScreenName);
        Assert.Equal(before + 500, PlayerData.Coin);
    }

    /// <summary>
    /// Taps its way from the lobby into a running level and returns the controller that holds the
    /// remaining time. Each successful tap ends the inner wait, after which the outer loop looks
    /// again whether the level has begun. A missing LevelManager counts as not begun.
    /// </summary>
    private ITimeBaseLevelDataController BeginALevel()
    {
        OpenLobby();
        // Popups may come before the level.
        while (LevelManager.Instance is not { levelState: LevelState.InLevel })
        {
            _game.Until(
                () => LevelManager.Instance is { levelState: LevelState.InLevel }
                    || _game.TryTap("Play")
                    || _game.Finger.TryFollow("hand"));
            _game.Host.Run(1);
        }
        // Everything new in the level is explained first.
        for (var i = 0; i < 15; i++)
        {
            // TryTap does nothing if the text isn't there, so the fifteen rounds, a second each,
            // cope with any number of explanations up to that.
            _game.Finger.TryTap("Tap to go on");
            _game.Host.Run(1);
        }
        // Starts the timer directly, so tests needn't move anything before the clock can run.
        ServiceLocator.Get<ITimeBaseLevelTimerController>()!.StartLevel();
        _game.Host.Run(1);
        return ServiceLocator.Get<ITimeBaseLevelDataController>()!;
    }

    /// <summary>Switches off the sales that depend on the day of the week, since they change the amounts.</summary>
    private void OpenLobby()
    {
        _game.OpenLobby();
        StoreSaleConfigData.Instance.model.saleList = [];
    }

    /// <summary>
    /// Expects an open store that shows the price, and leaves the player in the lobby, so a test
    /// that wants to buy again must reopen the store. Ask stays replaced afterwards.
    /// </summary>
    private void BuyFor(string price, int coins)
    {
        NelvoApplication.RootContainer.Resolve<LocalStore>().Ask = static _ => Task.FromResult(PurchaseChoice.Buy);
        var before = PlayerData.Coin;
        _game.Finger.Tap(price);
        UntilOpen(PurchaseCompletedPopUp.ScreenName);
        Assert.Equal(before + coins, PlayerData.Coin);
        _game.Finger.Tap("Continue");
        _game.Host.Run(1.5f);
        Assert.Equal(ScreenManager.LobbyScreen, Screens.Peek()!.GetName());
    }

    /// <summary>
    /// Only the topmost screen counts; one that is covered by another keeps the wait going. The
    /// extra second lets the screen settle before the next tap, since a tap that comes too early
    /// may be ignored.
    /// </summary>
    private void UntilOpen(string screen)
    {
        _game.Until(() => Screens.Peek()?.GetName() == screen);
        _game.Host.Run(1);
    }
}
