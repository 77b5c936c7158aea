/*
 * Drives promotions through taps, payments, restarts and the passing of time, and judges them
 * mostly by the coin balance. Begin opens the game, starts a promotion, waits until its icon is
 * announced, lets the test change the config and then shows the popup. Payments go through
 * LocalStore, whose Ask callback decides whether a purchase is cancelled, declined, bought or
 * delivered later. Tests wait with TapUntil for an expected balance, and often restart and check
 * again, because a prize paid twice may show only at the next start. Those about the end of an
 * event move the clock and listen for the offers of unclaimed rewards.
 */
using Data.DataBaseNS;
using Modules.Booster.Scripts;
using Modules.Prebooster;
using Nelvora.Core.Signals;
using Nelvora.Features.Promotions.Looks;
using Nelvora.Game.Purchases.Platform;
using Nelvora.Game.Store;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.CollectedRewards.Runtime.Data;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Liveops.Migration;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.TriggerResolver.Signals;
using RealtimeNotification.Runtime.WebsocketRequests;

namespace Nelvora.Features.Tests.Promotions;

/// <summary>Tests promotions in the whole game, with the backend's calendar.</summary>
public sealed class PromotionTests() : FeatureTests(typeof(OfferCard).Assembly)
{
    /// <summary>
    /// Begin starts the game at this level. Two tests that call Open themselves pass 53 directly
    /// and don't follow a change here.
    /// </summary>
    private const int Level = 53;

    /// <summary>The beginning of a button with a price in coins. The sign stands for the picture of a coin.</summary>
    private const string Buy = "Buy \uFFFC ";

    /// <summary>What the shipped offers give and cost.</summary>
    private const int Gift = 50, GiftPrice = 100, MarketGift = 50, MarketPrice = 160,
        MarketPrize = 50, MarketBundle = 480, MagnetPrice = 100, LightningPrice = 60;

    [Fact]
    public void OneOfferOpensTheNextAndEachIsPaidOnce()
    {
        using var events = Begin("openingGifts");
        // The balance goes from 1000 to 1050 with the free gift and to 950 with the offer for
        // coins. The purchase for money then adds 900, which makes 1850.
        var coins = PlayerData.Coin = 1000;
        events.TapUntil(() => PlayerData.Coin == coins + Gift, "Free");
        events.TapUntil(() => PlayerData.Coin == coins + Gift - GiftPrice, $"{Buy}{GiftPrice}");
        events.Game.AssertTold(
            "badge_in", "promotion_triggered_client", "promotion_impression",
            "promotion_offer_unlocked", "promotion_popup_click", "in_app_purchase_soft_currency_client",
            "promotion_animation_started", "promotion_animation_ended");
        events.Restart();
        events.Change("openingGifts", "show");
        // The first two answers must leave the offer on sale, so that the third can buy it. A
        // fourth question would find the queue empty, and Dequeue would throw.
        var answers = new Queue<PurchaseChoice>([PurchaseChoice.Cancel, PurchaseChoice.Decline, PurchaseChoice.Buy]);
        events.Get<LocalStore>().Ask = _ => Task.FromResult(answers.Dequeue());
        events.TapUntil(() => PlayerData.Coin == coins + Gift - GiftPrice + 900, "OK", "$2.99");
        events.Restart();
        // Three seconds after another start give a repeated delivery the time to show up in the
        // balance.
        events.Game.Host.Run(3);
        Assert.Equal(coins + Gift - GiftPrice + 900, PlayerData.Coin);
    }

    [Fact]
    public void AnOfferThatThisVersionCantSellLetsThePlayerGo()
    {
        // The number is cast to the enum to get a kind of payment that the game can't sell. Begin
        // applies the change before the popup is shown.
        using var events = Begin("openingGifts", static config => config.Offers[0].Payment =
            new((OfferPaymentKind)7, 0, OfferCurrencyKind.Free, HardCurrencyConfigId: null));
        events.Tap("Free");
        events.Game.Host.Run(1);
        // The popup must be gone from the world, not just invisible, and the unsuccessful tap on
        // "Free" must not keep it open.
        events.TapUntil(() => events.Game.Host.World.Find<PromotionPopupView>() == null, "close");
    }

    [Fact]
    public void WhoAsksWhileTheOfferIsStillOpeningGetsTheExplanation()
    {
        using var events = Begin("openingGifts");
        events.Until(() => events.Finger.Sees("info"));
        // This is a single tap at the first moment the button is visible. TapUntil would repeat it
        // and so hide a tap that got lost during the opening.
        events.Finger.Tap("info");
        events.Until(() => events.Finger.Sees("Each one opens what comes after it."));
    }

    [Fact]
    public void AFreeGiftThatWasLeftComesAfterTheEnd()
    {
        using var events = Begin("openingGifts");
        var coins = PlayerData.Coin = 1000;
        // The gift has to be on offer, but nobody takes it before the game ends. Four days later
        // it must come by itself when the lobby opens.
        events.Until(() => events.Finger.Sees("Free"));
        events.Game.End();
        events.LetPass(TimeSpan.FromDays(4));
        events.Game.OpenLobby();
        events.TapUntil(() => PlayerData.Coin >= coins + Gift, "Continue", "Claim");
    }

    [Fact]
    public void AGiftThatCouldNotBeGivenCanBeTakenAgain()
    {
        using var events = Begin("openingGifts");
        var (coins, signals, hasFailed) = (PlayerData.Coin, new Listeners(), false);
        events.Until(() => events.Finger.Sees("Free"));
        events.Game.Host.Failed += _ => hasFailed = true;
        // The listener breaks the claim from within, at the signal that reports the completed
        // purchase. The failure must reach the host, and the balance must stay as it was.
        signals.Listen<PromotionPurchaseCompletedSignal>(static void (PromotionPurchaseCompletedPayload _) => throw new InvalidDataException());
        events.TapUntil(() => hasFailed, "Free");
        // The listener has to go before the second attempt, which would otherwise fail in the same
        // way.
        signals.End();
        Assert.Equal(coins, PlayerData.Coin);
        events.TapUntil(() => !events.Finger.Sees("Free"), "close");
        events.Change("openingGifts", "show");
        events.TapUntil(() => PlayerData.Coin == coins + Gift, "OK", "Free");
        events.Restart();
        Assert.Equal(coins + Gift, PlayerData.Coin);
    }

    [Fact]
    public void WithoutEnoughCoinsTheOfferOpensTheStore()
    {
        using var events = Open(level: 53);
        // One coin less than the price is the nearest case that must fail. The tap leads to the
        // store, and the 99 coins stay untouched.
        PlayerData.Coin = MagnetPrice - 1;
        SignalBus.Get<MagnetButtonSignal>().Invoke();
        events.TapUntil(() => events.Finger.Sees("Welcome Bundle"), $"{Buy}{MagnetPrice}");
        Assert.Equal(MagnetPrice - 1, PlayerData.Coin);
        events.Game.AssertTold("out_of_coins");
    }

    [Fact]
    public void APreBoosterBoughtBeforeALevelIsChosenForIt()
    {
        using var events = Open(level: 53);
        PlayerData.Coin = 100;
        PreBoosterKind? chosen = null;
        var listeners = new Listeners();
        listeners.Listen<PreboosterSelectedSignal>((PreBoosterKind kind, bool _) => { chosen = kind; });
        // With none in stock, a tap on the booster leads to its offer. The handler must exist,
        // since a null would throw here.
        events.Get<IPreboosterInventoryService>().GetPreboosterInventoryHandler(PreBoosterKind.Lightning)!.SetAmount(0);
        // An offer opens at once when the player asks for it, even if it was opened before.
        for (var look = 0; look < 2; look++)
        {
            events.TapUntil(() => events.Finger.Sees("Lightning"), "Play");
            events.TapUntil(() => !events.Finger.Sees("Lightning"), "close");
        }
        events.TapUntil(() => events.Finger.Sees("Lightning"), "Play");
        events.TapUntil(() => events.Finger.Sees("You begin with a larger hole."), "Lightning");
        // The wait is for the selection, not for the payment, because the purchase has to choose
        // the booster as well. The balance below then proves the price: 100 - 60 = 40.
        events.TapUntil(() => chosen == PreBoosterKind.Lightning, $"{Buy}{LightningPrice}");
        listeners.End();
        Assert.Equal(100 - LightningPrice, PlayerData.Coin);
    }

    [Theory]
    [InlineData("twoBaskets", "Two Baskets", 50)]
    [InlineData("daysOfAdventure", "Days of Adventure", 50)]
    public void WonLevelsEarnWhatBasketsAndStagesHold(string name, string title, int earned)
    {
        using var events = Begin(name);
        events.Game.Host.Run(2);
        // Popups would stand in the way of the levels, so they are closed before the first win and
        // after each one.
        CloseAll(events);
        // Three wins earn something but don't finish everything: the refusal "Win a few more
        // levels first!" must still appear afterwards.
        for (var level = 0; level < 3; level++)
        {
            events.WinLevel();
            CloseAll(events);
        }
        events.Change(name, "show");
        // Other popups may come first.
        events.TapUntil(() => events.Finger.Sees(title), "close", "Tap to go on");
        // A task that isn't done says so.
        events.TapUntil(() => events.Finger.Sees("Win a few more levels first!"), "progress");
        // This is noted only after the levels, so that their own coins count as little as
        // possible. The ranges below leave room for ten that arrive late.
        var coins = PlayerData.Coin;
        events.Game.Host.Run(2);
        // Nothing is paid before the player claims it.
        Assert.InRange(PlayerData.Coin, coins, coins + 10);
        // The label "tab" is tapped as well, so that a gift on another tab is reached.
        events.TapUntil(() => PlayerData.Coin >= coins + earned, "Free", "tab");
        events.Game.Host.Run(2);
        // The ten coins of the last level may also arrive.
        Assert.InRange(PlayerData.Coin, coins + earned, coins + earned + 10);
        // The rewards fly, and the popup stays where it is.
        events.TapUntil(() => !events.Finger.Sees(title), "close");
    }

    [Fact]
    public void StarsOfOffersFillTheBarAndItsPrizeIsPaidOnce()
    {
        using var events = Begin("summerMarket");
        var coins = PlayerData.Coin = 1000;
        // Both offers are needed for this balance: 1000 + 50 - 160 = 890. The milestone then adds
        // 50, which makes 940, and that must still be the balance after a restart.
        events.TapUntil(() => PlayerData.Coin == coins + MarketGift - MarketPrice, "Free", $"{Buy}{MarketPrice}");
        events.TapUntil(() => PlayerData.Coin == coins + MarketGift - MarketPrice + MarketPrize, "milestone");
        events.Restart();
        events.Game.Host.Run(3);
        Assert.Equal(coins + MarketGift - MarketPrice + MarketPrize, PlayerData.Coin);
    }

    [Fact]
    public void AfterTheEndOnlyEarnedPrizesArePaid()
    {
        using var events = Begin("summerMarket");
        var coins = PlayerData.Coin = 1000;
        // The offers are taken, but the milestone is left alone, so its 50 coins are what the
        // player has earned and not claimed when the event ends.
        events.TapUntil(() => PlayerData.Coin == coins + MarketGift - MarketPrice, "Free", $"{Buy}{MarketPrice}");
        events.Game.End();
        events.LetPass(TimeSpan.FromDays(6));
        // The listener is there before the lobby opens, because the unclaimed rewards are
        // announced after that.
        var (listeners, names) = (new Listeners(), new List<string?>());
        listeners.Listen<ShowUnclaimedRewardsSignal>((UnclaimedRewardsPayloadData left) => names.Add(left.EventData.EventKeys?.titleKey));
        events.Game.OpenLobby();
        events.TapUntil(() => PlayerData.Coin >= coins + MarketGift - MarketPrice + MarketPrize, "Continue", "Claim");
        listeners.End();
        Assert.Contains("Summer market", names);
        events.Restart();
        // Compared with the 1000 at the beginning, the balance must differ by exactly 50 - 160 +
        // 50 = -60, or by -10 if the free 50 of the opening gifts came too.
        events.Game.Host.Run(3);
        // The opening gifts, which ended too, may have left their free coins.
        Assert.Contains(PlayerData.Coin - coins, (int[])[MarketGift - MarketPrice + MarketPrize, MarketGift - MarketPrice + MarketPrize + Gift]);
    }

    /// <summary>The backend reports the level only after the end, and the rest of the prizes is paid only once.</summary>
    [Fact]
    public async Task ALevelThatIsWonAtTheLastMomentIsPaidWithTheRest()
    {
        using var events = Begin("daysOfAdventure");
        events.WinLevel();
        // The test asks the backend for its own list and changes that, so the late report has the
        // same form as a real one.
        var answer = events.Get<IWebsocketRequestService>().Request<AllEventsResponse>(
            "events", "getAllEvents", new JObject(), timeout: 5, retryCount: 3);
        // The request gets on while the host runs, which Until takes care of. The await after it
        // only takes the finished result.
        events.Until(() => answer.IsCompleted);
        var news = (await answer).Data!.promotions!;
        var adventure = news.First(static one => (string?)one["config"]!["name"] == "daysOfAdventure");
        // The matches are collected in a list first, because Replace changes the tree that
        // SelectTokens is still walking through.
        foreach (var wins in adventure.SelectTokens("config.offers[*].mission.progress").ToList())
            wins.Replace(3);
        // The time stamp rises together with the progress, so the changed entry carries a later
        // one than the entry it was made from.
        adventure["eventTimeStamp"] = (long)adventure["eventTimeStamp"]! + 2;
        var (listeners, offered) = ListenToLateRewards();
        var (time, end) = (events.Get<ITimeProvider>(), (long)adventure["config"]!["endDate"]!);
        // The clock moves by just the time that is left, and the next wait makes sure that the end
        // has really passed before the news is announced.
        events.LetPass(TimeSpan.FromMilliseconds(end - time.ServerTimeInMilliseconds));
        events.Until(() => time.ServerTimeInMilliseconds > end);
        // A short moment after the end passes without the report. If the rest were paid now, the
        // third win would be missing from it, and the list of offers wouldn't be a single 2.
        events.Game.Host.Run(0.1f);
        events.Get<IPromotionList>().Announce(news);
        events.TapUntil(() => offered.Count > 0, "Continue", "Claim", "close");
        listeners.End();
        // There are prizes for the first win and for the third.
        Assert.Equal([2], offered);
    }

    /// <summary>The list on the device doesn't have the last levels yet, and the rest of the prizes is paid only once.</summary>
    [Fact]
    public void TheEndPaysForTheLastLevelsAlsoIfTheGameStartsWithoutALine()
    {
        using var events = Begin("daysOfAdventure");
        events.WinLevel();
        // The restart separates the first win from the next two. What the device knows from this
        // start can't contain those, and the game ends right after them.
        events.Restart();
        events.WinLevel();
        events.WinLevel();
        events.Game.End();
        events.LetPass(TimeSpan.FromDays(6));
        // The listener must be there before the game starts, or an offer made during the start
        // would be missed.
        var (listeners, offered) = ListenToLateRewards();
        // The returned action brings the line back. During the five seconds without it, nothing
        // may be paid from the incomplete list: an early payment would make the offers differ from
        // a single 2.
        var comeBack = events.StartWithoutLine();
        events.Game.Host.Run(5);
        comeBack();
        events.TapUntil(() => offered.Count > 0, "Continue", "Claim", "close");
        listeners.End();
        // There are prizes for the first win and for the third.
        Assert.Equal([2], offered);
    }

    [Fact]
    public void APurchaseDuringTheEndStillPaysItsMilestone()
    {
        using var events = Begin("summerMarket");
        var coins = PlayerData.Coin;
        events.TapUntil(() => PlayerData.Coin == coins + MarketGift, "Free");
        // The unfinished task keeps the store's question open while four days pass, so the event
        // ends between the tap on the price and the answer.
        var answer = new TaskCompletionSource<PurchaseChoice>();
        var isAsked = false;
        events.Get<LocalStore>().Ask = _ =>
        {
            isAsked = true;
            return answer.Task;
        };
        events.TapUntil(() => isAsked, "$3.99");
        events.LetPass(TimeSpan.FromDays(4));
        events.Game.Host.Run(2);
        // The payment is confirmed only now. What must arrive is the gift of 50, the bundle of
        // 480, the milestone of 50 and the older gift of 50, together at least 630.
        answer.SetResult(PurchaseChoice.Buy);
        // An older offer leaves its gift, too.
        events.TapUntil(() => PlayerData.Coin >= coins + MarketGift + MarketBundle + MarketPrize + Gift, "Continue", "Claim", "Tap to go on");
    }

    /// <summary>The event ends while the player is there, or while the game is closed.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void APurchaseDeliveredAfterTheEndStillPaysItsMilestone(bool staysUntilTheEnd)
    {
        using var events = Begin("summerMarket");
        var coins = PlayerData.Coin;
        events.TapUntil(() => PlayerData.Coin == coins + MarketGift, "Free");
        PayAndWait(events);
        // Both cases end the game once before the lobby opens again. They differ in whether that
        // happens before the four days pass or three seconds after them, when the running game has
        // seen the end.
        if (!staysUntilTheEnd)
            events.Game.End();
        events.LetPass(TimeSpan.FromDays(4));
        if (staysUntilTheEnd)
        {
            events.Game.Host.Run(3);
            events.Game.End();
        }
        events.Game.OpenLobby();
        // At least 50 + 480 + 50 = 580 coins must come. The balance may be higher, since other
        // promotions can leave something too.
        events.TapUntil(() => PlayerData.Coin >= coins + MarketGift + MarketBundle + MarketPrize, "Continue", "Claim", "Tap to go on");
    }

    /// <summary>The rest of the prizes is paid only once, so it waits for the milestone.</summary>
    [Fact]
    public void UnclaimedPrizesDontBlockTheMilestoneOfALatePurchase()
    {
        using var events = Begin("summerMarket");
        var coins = PlayerData.Coin;
        PayAndWait(events);
        events.LetPass(TimeSpan.FromDays(4));
        // For ten seconds the player accepts whatever is offered, while the purchase is still on
        // its way. Exists stops at the first label that could be tapped, so there is at most one
        // tap per second.
        for (var second = 0; second < 10; second++)
        {
            _ = Array.Exists(["OK", "Continue", "Claim"], events.Finger.TryTap);
            events.Game.Host.Run(1);
        }
        // The store delivers at a later start, so the milestone can be reached only after this
        // one. If the rest had been settled before, its 50 coins would be missing here.
        events.Restart();
        // An older offer leaves its gift, too.
        events.TapUntil(() => PlayerData.Coin >= coins + MarketGift + MarketBundle + MarketPrize + Gift, "Continue", "Claim", "Tap to go on");
    }

    [Fact]
    public void PurchasesArriveAfterARestart()
    {
        using var events = Begin("summerMarket");
        var coins = PlayerData.Coin;
        PayAndWait(events);
        // A payment that is still to be delivered gives nothing yet. The first restart brings the
        // 480 coins, and the second must not bring them again.
        Assert.Equal(coins, PlayerData.Coin);
        events.Restart();
        events.Until(() => PlayerData.Coin == coins + MarketBundle);
        events.Restart();
        events.Game.Host.Run(3);
        Assert.Equal(coins + MarketBundle, PlayerData.Coin);
    }

    [Fact]
    public void APurchaseArrivesThoughThePlayButtonCantBeDrawn()
    {
        using var events = Begin("summerMarket");
        var (coins, signals) = (PlayerData.Coin, new Listeners());
        events.Get<LocalStore>().Ask = static _ => Task.FromResult(PurchaseChoice.Buy);
        // The listener throws in the middle of the purchase. The coins must arrive nevertheless,
        // and the failure has to be reported, which AssertFailed checks by its message.
        signals.Listen<UpdatePlayButtonUISignal>(new Action(static () => throw new IOException("there is no button")));
        events.TapUntil(() => PlayerData.Coin == coins + MarketBundle, "$3.99");
        signals.End();
        events.Game.AssertFailed("there is no button");
    }

    [Fact]
    public void APurchaseDeliveredAfterARestartGivesItsStarsAtTheNextStart()
    {
        using var events = Begin("summerMarket");
        var coins = PlayerData.Coin;
        events.TapUntil(() => PlayerData.Coin == coins + MarketGift, "Free");
        PayAndWait(events);
        events.Restart();
        // The coins of the delivery are there after the first restart, but the milestone is tapped
        // only after the second, when the stars have been added: 50 + 480 + 50 = 580 in all.
        events.Until(() => PlayerData.Coin == coins + MarketGift + MarketBundle);
        events.Restart();
        events.Change("summerMarket", "show");
        events.TapUntil(() => PlayerData.Coin == coins + MarketGift + MarketBundle + MarketPrize, "milestone", "Continue");
    }

    /// <summary>Another player who plays here after the end would otherwise wait for it with all unclaimed prizes.</summary>
    [Fact]
    public void OnlyTheBuyerWaitsForAPendingPurchase()
    {
        using var events = Begin("summerMarket");
        // The id is taken from the click on the offer, because the test doesn't know which one the
        // backend gave to the promotion.
        var (listeners, id) = (new Listeners(), "");
        listeners.Listen<PromotionOfferPurchaseClickedSignal>(
            (PromotionOfferPurchaseClickedPayload clicked) => { id = clicked.PromotionViewData.Id; });
        PayAndWait(events);
        listeners.End();
        Assert.True(events.Get<IPromotionPurchaseService>().IsOnItsWay(id));
        // The popups are closed before the account changes. Afterwards the same id is asked for
        // again, so the answer depends on the player alone.
        events.TapUntil(() => !events.Finger.Sees("Beach Market"), "OK", "close");
        var account = events.Game.Account;
        account.SignIn("Papa");
        account.Ask("Anna");
        account.Change(() => account.Answer("Continue"));
        Assert.False(events.Get<IPromotionPurchaseService>().IsOnItsWay(id));
    }

    /// <summary>In the store, the same product contains less.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void AnOfferIsSoldUpToItsLimitAndDeliveredOncePerPayment(int limit)
    {
        // The limit is set on the first offer with a product of the store. Find returns null if
        // there is none, and the assignment would then throw.
        using var events = Begin("openingGifts", gifts => gifts.Offers.Find(static offer => offer.Sku != null)!.Limit = new(0, limit));
        var coins = PlayerData.Coin = 1000;
        // The offers open one after the other, so the free one and the one for coins come first
        // and leave 950 coins.
        events.TapUntil(() => PlayerData.Coin == coins + Gift - GiftPrice, "Free", $"{Buy}{GiftPrice}");
        var payments = 0;
        events.Get<LocalStore>().Ask = _ =>
        {
            payments++;
            return Task.FromResult(PurchaseChoice.DeliverLater);
        };
        // There are three attempts whatever the limit is, and each ends with a message to confirm.
        // Beyond the limit the store must not be asked at all, which the counter shows.
        for (var payment = 0; payment < 3; payment++)
        {
            events.TapUntil(() => events.Finger.Sees("OK"), "$2.99");
            events.TapUntil(() => !events.Finger.Sees("OK"), "OK");
        }
        Assert.Equal(limit, payments);
        // An unpaid purchase is forgotten after some time, but a payment isn't.
        events.Configure("featureToggles.clean_expired_promotion_purchases", true);
        // After 15 days with the cleaning switched on, the paid purchases must still arrive: 950 +
        // 900 = 1850 for a limit of 1, and 2750 for a limit of 2.
        events.LetPass(TimeSpan.FromDays(15));
        events.Restart();
        events.Game.Host.Run(3);
        Assert.Equal(coins + Gift - GiftPrice + limit * 900, PlayerData.Coin);
    }

    /// <summary>The store sells the same product, but with less in it.</summary>
    [Theory]
    [InlineData(true, 500)]
    [InlineData(false, 900)]
    public void APurchaseIsntConfusedWithACancelledOneElsewhere(bool paysInStore, int coins)
    {
        using var events = Begin("openingGifts");
        PlayerData.Coin = 1000;
        events.TapUntil(() => PlayerData.Coin == 1000 + Gift - GiftPrice, "Free", $"{Buy}{GiftPrice}");
        // The payment stands between two cancelled attempts at the other place, so neither an
        // earlier nor a later one may decide what is delivered. The result is 950 + 500 = 1450
        // from the store, or 950 + 900 = 1850 from the promotion.
        Ask(!paysInStore, PurchaseChoice.Cancel);
        Ask(paysInStore, PurchaseChoice.DeliverLater);
        Ask(!paysInStore, PurchaseChoice.Cancel);
        events.Restart();
        // The paying user is the sign that the delivery has taken place, whichever of the two
        // contents it brought.
        events.Until(static () => PlayerData.PayingUser);
        Assert.Equal((1000 + Gift - GiftPrice + coins, paysInStore), (PlayerData.Coin, PlayerData.StarterBundlePurchased));

        void Ask(bool inStore, PurchaseChoice choice)
        {
            // Both places show "$2.99", so whatever is open must be closed first. Otherwise the
            // tap could buy at the wrong one.
            CloseAll(events);
            var isAsked = false;
            events.Get<LocalStore>().Ask = _ =>
            {
                isAsked = true;
                return Task.FromResult(choice);
            };
            if (inStore)
                new OpenStoreCommand(OpenStoreReason.CoinVisualizer).Execute();
            else
                events.Change("openingGifts", "show");
            events.TapUntil(() => isAsked, "$2.99");
            // The price must be out of sight before the next attempt opens the other place.
            events.TapUntil(() => !events.Finger.Sees("$2.99"), "OK", "close");
        }
    }

    [Fact]
    public void APurchaseOnAnOutdatedDeviceIsDeliveredAgainOnce()
    {
        using var events = Begin("summerMarket");
        var coins = PlayerData.Coin;
        // This prepares the conflict: while the player pays here, the game goes on elsewhere, and
        // "Welcome back!" appears after the purchase.
        events.PayWhileGoingOnElsewhere();
        events.TapUntil(() => PlayerData.Coin == coins + MarketBundle, "$3.99");
        events.Until(() => events.Finger.Sees("Welcome back!"));
        for (var i = 0; i < 2; i++)
        {
            events.Restart();
            // Both starts are compared with the same first balance. The first must bring the 480
            // coins back, and the second must not add them once more.
            events.Until(() => PlayerData.Coin == coins + MarketBundle);
            events.Game.Host.Run(3);
            Assert.Equal(coins + MarketBundle, PlayerData.Coin);
        }
    }

    /// <summary>All promotions wait for the same moment.</summary>
    [Fact]
    public void OnAWayHomeComesOnePromotionAtTheMost()
    {
        using var events = Open(Level);
        foreach (var name in new[] { "openingGifts", "daysOfAdventure" })
            events.Change(name, "begin");
        // Otherwise the promotions that ran before would still be there.
        events.Restart();
        events.Game.Host.Run(5);
        var shown = new List<int>();
        var listeners = new Listeners();
        // The listener counts for the last way in the list, so a way has to be added before its
        // signal is raised. With an empty list the index would throw.
        listeners.Listen<PromotionDisplayedSignal>((PromotionImpressionPayload _) => { shown[^1]++; });
        for (var way = 0; way < 24; way++)
        {
            shown.Add(0);
            // The signal alone stands for a way home, without a level. Two seconds let a popup
            // appear, and closing it keeps the next way free.
            SignalBus.Get<ReturnToLobbySignal>().Invoke();
            events.Game.Host.Run(2);
            CloseAll(events);
        }
        listeners.End();
        Assert.All(shown, static count => Assert.InRange(count, 0, 1));
        // The limit of one per way would also hold if nothing were shown at all, so the sum
        // demands that three promotions come over the 24 ways.
        Assert.Equal(3, shown.Sum());
    }

    /// <summary>Pays for something that the store delivers only at a later start.</summary>
    private static void PayAndWait(EventGame events)
    {
        // The wait is for the store's question, since a purchase that comes later doesn't change
        // the balance now. The popup with "$3.99" must be open before the call, and the two
        // seconds afterwards let the game take in the answer.
        var isAsked = false;
        events.Get<LocalStore>().Ask = _ =>
        {
            isAsked = true;
            return Task.FromResult(PurchaseChoice.DeliverLater);
        };
        events.TapUntil(() => isAsked, "$3.99");
        events.Game.Host.Run(2);
    }

    /// <summary>Collects the number of prizes in each offer that comes after the end.</summary>
    private static (Listeners Listeners, List<int> Offered) ListenToLateRewards()
    {
        // Other promotions may have ended too, so the name at the start of the event's id decides
        // what is collected. One entry stands for one offer: [2] means both prizes at once, [1, 1]
        // would mean two parts. The caller has to end the listeners.
        var (listeners, offered) = (new Listeners(), new List<int>());
        listeners.Listen<ShowUnclaimedRewardsSignal>((UnclaimedRewardsPayloadData left) =>
        {
            if (left.EventData.EventId.StartsWith("daysOfAdventure", StringComparison.Ordinal))
                offered.Add(left.UnclaimedRewardsData.Count);
        });
        return (listeners, offered);
    }

    private static void CloseAll(EventGame events)
    {
        // The pause after each tap lets the popup go and a waiting one appear. The loop ends as
        // soon as there is nothing to close at that moment.
        while (events.Finger.TryTap("close"))
            events.Game.Host.Run(2);
    }

    /// <summary>The market opens with the game.</summary>
    private static EventGame Open(int level)
    {
        var events = new EventGame(level);
        // Without this wait, CloseAll could find nothing yet and return, and the market would open
        // later over whatever the test does next. The caller disposes of the game.
        events.Until(() => events.Finger.Sees("Beach Market"));
        CloseAll(events);
        return events;
    }

    private static EventGame Begin(string promotion, Action<PromotionLiveOpConfig>? change = null)
    {
        var events = Open(Level);
        var isThere = false;
        // The listener is there before the promotion begins, so its icon can't be missed. It ends
        // before the popup is shown, so the change isn't applied again later.
        var listeners = new Listeners();
        // There may be an older promotion of the same kind.
        listeners.Listen<PromotionIconShownSignal>((string id, PromotionLiveOpConfig config, PromotionViewData _) =>
        {
            // The promotion begun here is recognised by its longer id: for "summerMarket", with 12
            // letters, it needs more than 22 characters. An older one of the same name with a
            // shorter id is passed over.
            if (config.Name != promotion || id.Length <= promotion.Length + 10)
                return;
            // The change is made to the very config that the signal carries, before the popup is
            // shown, so the popup opens with the changed offers.
            isThere = true;
            change?.Invoke(config);
        });
        events.Change(promotion, "begin");
        events.Until(() => isThere);
        listeners.End();
        events.Change(promotion, "show");
        return events;
    }
}
