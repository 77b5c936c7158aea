/*
 * Follows single purchases through the real store controller of a whole game, with a local store
 * whose answer each test chooses. Buy starts a purchase from the player's side, while Delivery
 * with ProcessPurchase imitates the store handing one over by itself, perhaps late or for the
 * second time. The tests end and reopen the game to see what is still owed, and compare coins,
 * boosters, popups and reports. Open must come before either, since it waits until the store is
 * initialized.
 */
using Core.Analytics;
using Data.DataBaseNS;
using Modules.Booster.Scripts;
using Modules.Gift.Scripts;
using Modules.InApp.Scripts;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Game.Ads;
using Nelvora.Game.GameLoop;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.Purchases;
using Nelvora.Game.Purchases.Platform;
using Nelvora.Game.Purchases.Popups;
using Nelvora.Game.Screens;
using Nelvora.Game.Store;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.Tests.Purchases;

/// <summary>What was paid for must arrive, exactly once.</summary>
public sealed class PurchaseTests : IDisposable
{
    private const string Coins = "nelvo.coins1", OtherCoins = "nelvo.coins2", Bundle = "nelvo.partybundle";

    private readonly WholeGame _game = new(static () => PlayerData.Progress = 4);

    /// <summary>
    /// Resolved at each use, because a test may end the game and open it again, and a kept
    /// controller would belong to the earlier start.
    /// </summary>
    private static InAppController Store => NelvoApplication.RootContainer.Resolve<InAppController>();

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(PurchaseChoice.Buy, 100, PurchaseCompletedPopUp.ScreenName)]
    [InlineData(PurchaseChoice.Cancel, 0, PurchaseFailedPopUp.ScreenName)]
    [InlineData(PurchaseChoice.Decline, 0, PurchaseFailedPopUp.ScreenName)]
    [InlineData(PurchaseChoice.DeliverLater, 0, PurchaseFailedPopUp.ScreenName)]
    public void ThePlayerGetsWhatWasPaidForAndLearnsHowItWent(PurchaseChoice choice, int coins, string popup)
    {
        Open();
        var before = PlayerData.Coin;
        Buy(choice);
        Assert.Equal((before + coins, popup), (PlayerData.Coin, UIContainer.Instance!.screenManager!.Peek()!.GetName()));
        // The popup names the amount only when something was delivered.
        Assert.Equal(coins > 0, _game.Finger.Sees("100"));
        Assert.False(LoadingBar.Instance!.IsActive);
        _game.End();

        // Only purchases that were paid for and not delivered yet come now.
        Open();
        // DeliverLater gives nothing at first and its 100 coins at this start. Buy already gave
        // its 100, so its sum must not change; the refused choices stay at zero.
        Assert.Equal(before + (choice is PurchaseChoice.Buy or PurchaseChoice.DeliverLater ? 100 : 0), PlayerData.Coin);
        _game.End();
        // One more start shows that the late delivery isn't repeated.
        Open();
        Assert.Equal(before + (choice is PurchaseChoice.Buy or PurchaseChoice.DeliverLater ? 100 : 0), PlayerData.Coin);
    }

    /// <summary>The game ended after the player got the coins, and before the store heard of it.</summary>
    [Fact]
    public void APurchaseThatTheStoreDeliversAgainIsNotGivenAgain()
    {
        Open();
        Buy(PurchaseChoice.Buy);
        // Single also checks that exactly one purchase was recorded.
        var (coins, number) = (PlayerData.Coin, ClaimableClientRewardsData.Instance.GetClaimedRewards()!.Keys.Single());
        _game.End();
        Open();
        // The id of the first purchase is what makes this a repetition. Under the new id that
        // Delivery makes, it would be another purchase.
        Store.ProcessPurchase(Delivery(Coins) with { TransactionId = number });
        Assert.Equal(coins, PlayerData.Coin);
    }

    /// <summary>The disk is full for one of the files.</summary>
    [Theory]
    [InlineData("preferences.json", 100)]
    [InlineData("store/book.json", 0)]
    public void APurchaseSurvivesAFullDisk(string file, int coins)
    {
        Open();
        var before = PlayerData.Coin;
        // A directory that has the name of the temporary file keeps that file from being written,
        // and so imitates the full disk. It is made after the start, so that only the purchase is
        // affected.
        Directory.CreateDirectory(_game.PathOf(file + ".tmp"));
        Buy(PurchaseChoice.Buy);
        Assert.Equal(before + coins, PlayerData.Coin);
        _game.DieHere();
        _game.End();
        Open();
        // The sum must be the same as before the restart: what was given stays, and what wasn't
        // given doesn't appear later.
        Assert.Equal(before + coins, PlayerData.Coin);
    }

    [Fact]
    public void AnOlderPurchaseIsNotTakenForTheAnswerToTheOneThatIsAwaited()
    {
        Open();
        var (before, answered) = (PlayerData.Coin, false);
        // This task never ends, so the purchase stays awaited until the test delivers something.
        NelvoApplication.RootContainer.Resolve<LocalStore>().Ask = static _ => new TaskCompletionSource<PurchaseChoice>().Task;
        Store.BuyProduct(new(Coins, null, () => answered = true, null, null, null), Coins);
        Store.ProcessPurchase(Delivery(OtherCoins));
        // The other product brings its own 220 coins at once, but neither calls the callback of
        // the awaited purchase nor takes away the loading bar.
        Assert.Equal((before + 220, false, true), (PlayerData.Coin, answered, LoadingBar.Instance!.IsActive));
        Store.ProcessPurchase(Delivery(Coins));
        Assert.Equal((true, false), (answered, LoadingBar.Instance.IsActive));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhatWasBoughtIsReportedWithItsOwnPurchase(bool isAwaited)
    {
        Open();
        var (signals, reporter, reported) = (new Listeners(), NelvoApplication.RootContainer.Resolve<PurchaseReporter>(), new List<object?>());
        signals.Listen<InventoryUpdatedSignal>((InventoryUpdateRequest request, string? product) =>
        {
            // The event is decorated inside the listener, while the purchase is being given,
            // because the reporter has to know at that moment which transaction the goods belong
            // to.
            var earned = new AnalyticsEvent("earned");
            reporter.DecorateEarnedEvent(earned, request.GiftData, request.Payload, product);
            reported.Add(earned.AsDictionary().GetValueOrDefault("transaction_id"));
        });
        // Both are the same product and differ only in their ids, so a report that goes by product
        // could name the wrong one.
        PurchaseEventArgs[] purchases = [Delivery(Coins), Delivery(Coins)];
        foreach (var purchase in purchases)
        {
            // The store's own answer never comes, so in both cases the goods arrive through
            // ProcessPurchase; the difference is whether the player waits for them.
            if (isAwaited)
                Buy(new TaskCompletionSource<PurchaseChoice>().Task);
            Store.ProcessPurchase(purchase);
        }
        signals.End();
        // The order counts too: the first report must carry the first id.
        Assert.Equal(purchases.Select(static purchase => purchase.TransactionId), reported);
    }

    [Fact]
    public void APurchaseThatArrivesDuringALevelIsShownOnceInTheLobby()
    {
        Open();
        var (signals, told) = (new Listeners(), 0);
        signals.Listen<IAPCompletedPopupOpenedSignal>(() => { told++; });
        for (var level = 0; level < 2; level++)
        {
            GameStateManager.Instance!.SetGameState(GameState.NORMALSEQUENCE);
            EnvironmentManager.Instance!.SetEnvironmentGameStateChanger(GameState.NORMALSEQUENCE);
            // Only the first of the two levels receives purchases. The second is there to show
            // that they aren't announced again.
            if (level == 0)
                Array.ForEach([Coins, OtherCoins], static product => Store.ProcessPurchase(Delivery(product)));
            // In the first level this expects 0, since nothing may be shown during play, and in
            // the second 2, both from the lobby in between.
            Assert.Equal(level * 2, told);
            GameStateManager.ReturnToLobbyAccordingToGameState(LevelState.LevelWon);
            _game.Host.Run(5);
            // Closes as many popups as there are, with a second after each for the next one to
            // open.
            while (_game.Finger.TryTap("Continue"))
                _game.Host.Run(1);
        }
        Assert.Equal(2, told);
        signals.End();
    }

    [Fact]
    public void PurchasesThatArriveTogetherAreShownOneAfterTheOther()
    {
        Open();
        Array.ForEach([Coins, OtherCoins], static product => Store.ProcessPurchase(Delivery(product)));
        _game.Host.Run(1);
        _game.Finger.Tap("Continue");
        _game.Host.Run(1);
        // Fails if the second purchase was left out or shared the first one's popup.
        _game.Finger.Tap("Continue");
        _game.Host.Run(1);
        Assert.False(UIContainer.Instance!.screenManager!.IsScreenActive(PurchaseCompletedPopUp.ScreenName));
    }

    [Fact]
    public void ThereAreNoAdvertisementsRightAfterAPurchase()
    {
        Open();
        var ads = NelvoApplication.RootContainer.Resolve<IInterstitialAdsState>();
        // The default value means that no purchase has been made, so the change below comes from
        // this one.
        Assert.Equal(default, ads.LastPurchaseTime);
        Buy(PurchaseChoice.Buy);
        Assert.NotEqual(default, ads.LastPurchaseTime);
    }

    /// <summary>A later configuration may know the product again.</summary>
    [Fact]
    public void APurchaseThatCantBeGivenStaysOpen()
    {
        Open();
        var before = PlayerData.Coin;
        // Pending tells the store that the purchase isn't finished, so that it can be delivered
        // again.
        Assert.Equal(PurchaseProcessingResult.Pending, Store.ProcessPurchase(Delivery("nelvo.forgotten")));
        Assert.Equal(before, PlayerData.Coin);
        _game.AssertFailed("nelvo.forgotten");
        // The callback throws, so the goods can't be given at the first attempt.
        Store.BuyProduct(new(Coins, null, static () => throw new IOException("the disk is full"), null, null, null), Coins);
        var paid = Delivery(Coins);
        Assert.Equal(PurchaseProcessingResult.Pending, Store.ProcessPurchase(paid));
        // The very same purchase, with the same id, comes again. This time it is given, and the
        // 100 coins show that the failed attempt left none behind.
        Store.ProcessPurchase(paid);
        Assert.Equal(before + 100, PlayerData.Coin);
        _game.AssertFailed("the disk is full");
    }

    /// <summary>Otherwise its coins could be given with both attempts.</summary>
    [Fact]
    public void ABundleIsGivenWholeAndOnce_ThoughItsBoostersFailAtFirst()
    {
        Open();
        var (signals, isFailing, (coins, magnets)) = (new Listeners(), true, Owned());
        // A listener that fails only when the gift is shown must not stop the delivery. It stays
        // in place until the end, also for the attempts that succeed.
        signals.Listen<GiftBoosterClaimedSignal>(new Action<BoosterType>(static _ => throw new IOException("nobody can see it")));
        // Throws when the boosters are saved, which is after the purchase has begun to be given,
        // and stops once isFailing is cleared.
        signals.Listen<LegacyDataModelSavedSignal>((Type model) =>
        {
            if (isFailing && model == typeof(BoosterModel))
                throw new IOException("no room for boosters");
        });
        Buy(PurchaseChoice.Buy, Bundle);
        // Neither part may remain: coins kept from here would be given a second time at the next
        // start.
        Assert.Equal((coins, magnets), Owned());
        _game.AssertFailed("no room for boosters");
        isFailing = false;
        // The first start delivers the open bundle, 1200 coins and 2 magnets; the second must add
        // nothing.
        for (var start = 0; start < 2; start++)
        {
            _game.End();
            Open();
            Assert.Equal((coins + 1200, magnets + 2), Owned());
        }
        signals.End();

        static (int Coins, int Magnets) Owned() => (PlayerData.Coin, BoosterData.Instance.model.InventoryData[BoosterType.Magnet].Amount);
    }

    /// <summary>
    /// Each call makes a new transaction id. To deliver a purchase twice, keep the result or copy
    /// the id.
    /// </summary>
    private static PurchaseEventArgs Delivery(string product) =>
        new(new(product, ProductType.Consumable, "", "$0.99", "USD", 0.99m, true), $"{Guid.NewGuid()}", "{}");

    private void Open()
    {
        _game.OpenLobby();
        _game.Until(static () => Store.IsInitialized());
        // Half a second more lets purchases that arrive with the start be given before a test
        // reads the coins.
        _game.Host.Run(0.5f);
    }

    private void Buy(PurchaseChoice choice, string product = Coins) => Buy(Task.FromResult(choice), product);

    /// <summary>
    /// Takes a task and not a choice, so that a test can also leave the store's question
    /// unanswered.
    /// </summary>
    private void Buy(Task<PurchaseChoice> choice, string product = Coins)
    {
        NelvoApplication.RootContainer.Resolve<LocalStore>().Ask = _ => choice;
        Store.BuyProduct(
            new(product, null, () => NelvoApplication.RootContainer.Resolve<IStoreGrants>().ApplyPurchase(product), null, null, null),
            product);
        // The answer is worked off while the game runs, so without this second the callers would
        // check too early.
        _game.Host.Run(1);
    }
}
