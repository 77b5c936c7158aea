/*
 * Plays the weekly pass at two depths: as a whole game in which a finger taps the texts on screen,
 * and as single weeks on a bare host. The whole-game tests configure an EventGame, restart it,
 * play, and read the outcome from its NelvoPassController. The tests of single weeks build that
 * controller themselves over a stage that only records payments, and let days pass by moving the
 * shared clock offset and then calling Follow. Controllers share their week and their
 * configuration through static state, so a switch that a week should begin with has to be set
 * before the days pass that lead to it.
 */
using Core.BackendEnvironments;
using Core.Event;
using Core;
using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;
using FeatureToggles.Runtime;
using Modules.Gift.Scripts;
using Modules.HoleGame.Runtime.Balance;
using Modules.InApp.Scripts;
using Modules.LiveEvent.Scripts;
using Modules.NelvoPass.Scripts;
using Modules.NelvoPass.Scripts.Logic;
using Modules.NelvoPass.Scripts.Logic.Data;
using Modules.NelvoPassPremium.Scripts.Logic;
using Modules.NelvoPassPremium.Scripts.Logic.Data;
using Modules.RewardMultiplier;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Core.Ticking;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Devices;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Storage;
using Nelvora.Features.WeeklyPass.Lobby;
using Nelvora.Features.WeeklyPass.Offers;
using Nelvora.Features.WeeklyPass.Reports;
using Nelvora.Features.WeeklyPass.Screens;
using Nelvora.Features.WeeklyPass.Week;
using Nelvora.Game.GameLoop;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.LiveOps;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Outside;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Purchases;
using Nelvora.Game.Purchases.Platform;
using Nelvora.Game.Screens.Samples;
using Nelvora.Game.Store;
using Newtonsoft.Json;
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Iap;
using Quillfen.Nelvora.LiveOps.Runtime.Data;
using Quillfen.Nelvora.Perks.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using DeviceClock = Core.DeviceClock;
using TimeProvider = Core.TimeProvider;

namespace Nelvora.Features.Tests.WeeklyPass;

/// <summary>Tests the screens of the weekly pass in the whole game.</summary>
public sealed class WeeklyPassScreenTests() : FeatureTests(typeof(NelvoPassController).Assembly)
{
    /// <summary>The store delivers only at the next start, and the week ends while the game is closed.</summary>
    [Fact]
    public void AWeekThatIsTurnedOnIsFilledBoughtAndPaidOnce()
    {
        using var events = new EventGame(level: 12);
        events.Game.Host.Run(3);
        // Without configuration the pass is off, so what is seen later comes from the switch set
        // below.
        Assert.False(Pass(events).IsActive);
        events.Configure("NelvoPassConfigData.enabled", true);
        // Looked at again near the end: once the week is over, the duration must be the configured
        // 900 seconds.
        events.Configure("gameplayConfig_lives.LifeRefillDurationInSeconds", 900);
        events.Restart();
        events.Until(() => Pass(events).IsActive || Restarted(events));
        // Having joined isn't enough. The main screen must also be open, because the next step
        // closes it.
        events.TapUntil(() => Pass(events).Week.isJoined && events.Finger.Sees("Activate"), "Let's go!", nameof(NelvoPassLobbyButton));
        events.TapUntil(() => !events.Finger.Sees("A ticket with every pass. Four are a free pass!"), "close");

        // The game is cut off in two ways, by its reachability and by an address that leads
        // nowhere. The real address is kept so that it can be put back afterwards.
        var (backend, here) = (GameHost.Current.Part<BackendAddress>(), GameHost.Current.Part<BackendAddress>().Url);
        (GameHost.Current.Part<DeviceServices>().ForcedReachability, backend.Url) = (Reachability.None, new Uri("http://far.away/"));
        events.TapUntil(() => events.Finger.Sees("Try again"), nameof(NelvoPassLobbyButton));
        // This try is made while the game is still cut off. It has to fail in such a way that the
        // later tries, with the connection back, still reach the pass.
        events.Finger.Tap("Try again");
        events.Game.Host.Run(2);
        (GameHost.Current.Part<DeviceServices>().ForcedReachability, backend.Url) = (null, here);
        events.TapUntil(() => events.Finger.Sees("Activate"), "Try again");
        events.TapUntil(() => !events.Finger.Sees("A ticket with every pass. Four are a free pass!"), "close");

        events.WinLevel();
        // A level won at the first try brings 3 cups, which is just what the first step needs, so
        // its prize can be claimed next.
        Assert.Equal(3, Pass(events).Week.GetTotalCollectedCupCount());
        events.TapUntil(() => Pass(events).Week.nelvoPassUserHistory.nelvoPassStepsUserHistory[0].isClaimed, "Claim");

        var payments = 0;
        // The store takes the payment but holds the pass back, so paying and owning are two
        // separate moments here. The counter shows how often the player was asked to pay.
        events.Get<LocalStore>().Ask = _ =>
        {
            payments++;
            return Task.FromResult(PurchaseChoice.DeliverLater);
        };
        // The condition taps by itself: the loop ends as soon as an OK could be pressed, which
        // leaves the message about the purchase behind.
        events.TapUntil(() => events.TryTap("OK"), "$4.99", "Activate");
        events.Game.Host.Run(1);
        // The same way is gone a second time while the first purchase is still on its way. The
        // count must stay at 1, or the player would pay twice for one pass.
        events.TapUntil(() => events.TryTap("OK"), "$4.99", "Activate");
        Assert.Equal((1, false), (payments, Pass(events).Week.isPurchased));
        events.Restart();
        events.Until(() => Pass(events).Week.isPurchased);
        // The delivery brings one ticket and raises the most lives from 5 to 8. The 5 is checked
        // again at the end, when the pass is gone.
        Assert.Equal((1, 8), (Pass(events).Loyalty.earnedTickets, LifeSystemData.MaxLifeCount));

        // With the 3 cups from the level this makes 9, enough for two steps. Only the first was
        // claimed, so the end of the week still owes something.
        Pass(events).TryClaimCups(6, Pass(events).Now);
        // The coins are read after the first prize was claimed, so the 60 expected below are only
        // what the end of the week adds.
        var (week, coins) = (Pass(events).Week.schedule.startDateTime, PlayerData.Coin);
        // No week lasts longer than seven days, so eight lead into a later one on whichever
        // weekday the test runs.
        events.LetPass(TimeSpan.FromDays(8));
        events.Restart();
        events.TapUntil(() => Pass(events).Week.schedule.startDateTime > week, "Collect all", "Continue");
        Assert.Equal(NelvoPassState.JoinState, Pass(events).State);
        events.TapUntil(() => PlayerData.Coin == coins + 60, "Continue");
        Assert.Equal(900, LifeSystemData.LifeRefillDurationInSeconds);
        // One more start must not pay the old week again, so the coins have to stay where they
        // are.
        events.Restart();
        events.Game.Host.Run(3);
        Assert.Equal((coins + 60, 5), (PlayerData.Coin, LifeSystemData.MaxLifeCount));
        string[] told =
        [
            "special_event_activated", "special_event_joined", "badge_in", "badge_clicked",
            "special_event_popup_displayed", "special_event_popup_clicked", "special_event_popup_closed",
            "OnNelvoPassLobbyIconClick", "OnNelvoPassMainPopUpOpened", "OnNelvoPassPurchaseScreenOpened", "OnNelvoPassEnd",
        ];
        // Except ignores order and repetition. The check fails only for names that were never
        // told, and shows which.
        Assert.Empty(told.Except(events.Game.Told));
    }

    /// <summary>
    /// Both spellings, with U+00EC and with a plain i as the first letter, must fill the same
    /// property. The escape takes exactly four digits, so the s after it is a letter of the name.
    /// </summary>
    [Theory]
    [InlineData("\u00ecsPremiumPassEnable")]
    [InlineData("isPremiumPassEnable")]
    public void AConfigurationNeedsNoAccentToTurnPremiumRewardsOn(string name) =>
        Assert.True(JsonConvert.DeserializeObject<PremiumPassConfigDataModel>($"{{\"{name}\":true}}")!.isPremiumPassEnable);

    [Fact]
    public void LivesAndCupsOfThePremiumPassStayAfterARestart()
    {
        using var events = new EventGame(level: 20);
        events.Configure("NelvoPassConfigData.enabled", true);
        events.Configure("PremiumPassConfigDataModel.ìsPremiumPassEnable", true);
        events.Restart();
        events.Until(() => Pass(events).IsActive || Restarted(events));
        events.TapUntil(() => Pass(events).Week.isJoined, "Let's go!", nameof(NelvoPassLobbyButton));
        // The pass is activated directly, without the store. The restart then has to find it in
        // what was saved.
        Pass(events).ActivatePremiumWithInApp(PremiumPassPurchaseService.Config.premiumInAppModel.id!);
        events.Restart();
        Assert.Equal((10, 1200), (LifeSystemData.MaxLifeCount, LifeSystemData.LifeRefillDurationInSeconds));
        events.WinLevelWhileGoingOnElsewhere();
        // Three cups complete the first step, so the premium reward with index 0 must be open.
        Assert.Equal((3, true), (Pass(events).Week.GetTotalCollectedCupCount(), Pass(events).Premium.IsStepRewardClaimable(0)));
    }

    [Fact]
    public void TheCupsOfALevelAreSeenBesideTheStreakAndToldWithItsWin()
    {
        using var events = new EventGame(level: 12);
        events.Configure("NelvoPassConfigData.enabled", true);
        events.Configure("featureToggles.level_streak_280", false);
        events.Restart();
        events.Until(() => Pass(events).IsActive || Restarted(events));
        events.TapUntil(() => Pass(events).Week.isJoined, "Let's go!", nameof(NelvoPassLobbyButton));
        // A first try brings 3 cups and the multiplier doubles them, so both reports below must
        // carry 6. An hour is long enough to last through the level.
        events.Get<IRewardMultiplierService>().ApplyMultiplier(TimeSpan.FromHours(1));
        events.TapUntil(() => events.Finger.Sees("Bigger start"), "Tap to go on", "Play", "OK", "close");
        events.TapUntil(() => events.Finger.Sees("How it works"), "trophy");

        events.EnterLevel();
        LevelManager.Instance!.LevelWin(new LevelWinParams(GameState.NORMALSEQUENCE));
        // The game doesn't run between the win and this look, so both reports have to be made
        // within LevelWin itself.
        var told = events.Get<OutsideServices>().Last;
        Assert.Contains(told, static call => call.What == "level_win_with_x2" && call.Values.Contains("\"earned_cup\":6"));
        // The values are compared as text, so the type and the amount must stand next to each
        // other in this order.
        Assert.Contains(told, static call => call.What == "earned" && call.Values.Contains("\"type\":\"cup\",\"amount\":6"));
    }

    /// <param name="choice">Null if the player pays with tickets.</param>
    [Theory]
    [InlineData(FailReason.TIMESISUP, PurchaseChoice.Buy, true)]
    [InlineData(FailReason.BOMB, PurchaseChoice.Buy, true)]
    [InlineData(FailReason.TIMESISUP, PurchaseChoice.Buy, false)]
    [InlineData(FailReason.BOMB, PurchaseChoice.DeliverLater, true)]
    [InlineData(FailReason.TIMESISUP, PurchaseChoice.DeliverLater, false)]
    [InlineData(FailReason.TIMESISUP, null, true)]
    public void BuyingThePassContinuesALostLevel(FailReason reason, PurchaseChoice? choice, bool isAskedInTheNewWay)
    {
        using var events = new EventGame(level: 12);
        events.Configure("NelvoPassConfigData.enabled", true);
        events.Restart();
        events.Until(() => Pass(events).IsActive || Restarted(events));
        events.TapUntil(() => Pass(events).Week.isJoined && events.Finger.Sees("Activate"), "Let's go!", nameof(NelvoPassLobbyButton));
        events.TapUntil(() => !events.Finger.Sees("Activate"), "close");
        events.EnterLevel();
        events.Game.Host.Run(2);
        events.TapUntil(() => !events.Finger.Sees("Tap to go on"), "Tap to go on");
        var hasPaid = false;
        // Where the player pays with tickets, the store must not ask at all: choice is null then,
        // and reading its value would throw.
        events.Get<LocalStore>().Ask = _ =>
        {
            hasPaid = true;
            return Task.FromResult(choice!.Value);
        };
        // Four tickets are the price of a free pass. They are given only in the case without a
        // choice.
        for (var i = 0; i < 4 && choice == null; i++)
            Pass(events).Loyalty.EarnTicket();
        if (!isAskedInTheNewWay)
            events.Get<IConfigDefaultsService>().Init(new() { ["are_you_sure_new_logic"] = false, ["storeV2"] = true }, null);
        // The first bombs don't end the level, and nothing is sold then.
        for (var i = 0; i < 5; i++)
            events.Get<IHoleGameDataModel>().UseFreeBomb();
        LevelManager.Instance!.LevelFail(new LevelLostEventParams(reason, 0, 0, 0));
        // Two conditions are needed. A pass that is delivered later is paid but not yet owned, and
        // one bought with tickets is owned without a payment. In the old way, the offer appears
        // only after giving up.
        events.TapUntil(() => hasPaid || Pass(events).Week.isPurchased, "$4.99", "Free!", "Activate", isAskedInTheNewWay ? "" : "Give up");
        events.TapUntil(static () => LevelManager.Instance.levelState == LevelState.InLevel, "OK", "Continue");
        // Gives a screen that opens late the time to appear, so that the next check would notice a
        // second offer.
        events.Game.Host.Run(2);
        Assert.Equal((LevelState.InLevel, false), (LevelManager.Instance.levelState, events.Finger.Sees("Play on") || events.Finger.Sees("$4.99")));
        // Only after lost time, the pass brings a compass and counts as playing on.
        Assert.Equal(reason == FailReason.TIMESISUP ? 1 : 0, events.Get<IAreYouSureReviveService>().GetOutOfTimeReviveCount());
        if (!isAskedInTheNewWay)
            events.Game.AssertTold(
                "fail_screen_are_you_sure_popup_impression", "fail_areyousure_screen_promotion_banner_clicked",
                "promotion_impression", "promotion_popup_click");
    }

    /// <summary>
    /// Asks the game at each call, so that no test keeps a controller across a restart.
    /// </summary>
    private static NelvoPassController Pass(EventGame events) => events.Get<NelvoPassController>();

    /// <summary>Restarts the game if the pass isn't active, since a new configuration may arrive too late for this start.</summary>
    private static bool Restarted(EventGame events)
    {
        // A configuration that is merely slow gets five seconds before the game is started again.
        events.Game.Host.Run(5);
        if (!Pass(events).IsActive)
            events.Restart();
        // The result is false even after a restart, so the waiting ends only when the pass itself
        // says that it is active.
        return false;
    }
}

/// <summary>Tests the rules of a week, without a window.</summary>
public sealed class WeekTests : IDisposable
{
    /// <summary>
    /// Also the product that the controller offers for the plain pass: a test compares it with the
    /// SKU that a purchase reports.
    /// </summary>
    private const string PassProduct = "nelvo.nelvopass";

    private readonly string _folder = Directory.CreateTempSubdirectory("nelvora").FullName;
    /// <summary>
    /// Not readonly, because one test ends this host and opens another over the same folder to play
    /// a second start. Dispose then ends whichever host is the last.
    /// </summary>
    private GameHost _host = FeatureTests.NewHost();
    private readonly Payments _payments = new();
    private readonly NelvoPassController _pass;

    /// <summary>
    /// Runs before each test, as xUnit creates a new instance for every case. The folder is set
    /// before any state is touched, and the pass is enabled before the controller is built and
    /// looks at the clock for the first time.
    /// </summary>
    public WeekTests()
    {
        _host.Part<GameFolders>().Use(_folder);
        PlayerData.Progress = 20;
        NelvoPassConfigData.Instance.model.enabled = true;
        _pass = BeginWeek(IdleService.Of<IConfigDefaultsService>());
        _pass.Follow();
    }

    /// <summary>
    /// Read anew at each use, so after a change of weeks it belongs to the current one. The
    /// controller's own Progress is something else and counts the cups towards the next step.
    /// </summary>
    private NelvoPassUserHistory Progress => _pass.Week.nelvoPassUserHistory;

    public void Dispose()
    {
        // The offset is static and would otherwise carry over into the next test. The host ends
        // before its folder is deleted, so that it can't write into a folder that is gone.
        DeviceClock.Offset = default;
        _host.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>
    /// The ten steps need 73 cups together, the first 3 and the second 5: 9 cups fill both and
    /// leave 1. After that, each full 10 cups bring 60 coins, so 84 cups are 11 in the bank, which
    /// gives 60 coins and 1 cup left over. The bank takes 50 cups at most, which makes 300 coins.
    /// </summary>
    [Theory]
    [InlineData(2, 0, 2, 0)]
    [InlineData(3, 1, 0, 0)]
    [InlineData(9, 2, 1, 0)]
    [InlineData(73, 10, 0, 0)]
    [InlineData(84, 10, 1, 60)]
    [InlineData(500, 10, 0, 300)]
    public void CupsFillStepsAndThenTheBank(int cups, int steps, int towardsTheNext, int coins)
    {
        // Cups that are won before joining don't count, so the same number can be won again below
        // without changing the result.
        Assert.Equal(0, Win(cups));
        _pass.Join();
        // The result is the number of cups that were taken: 73 for the steps and 50 for the bank
        // make 123, even if 500 are offered.
        Assert.Equal(Math.Min(cups, 123), Win(cups));
        Assert.Equal((steps, towardsTheNext), (Progress.CompletedSteps, _pass.Progress.CollectedCups));
        LetPass(7);
        // Besides the bank, the steps 1, 5 and 9 bring 50, 50 and 80 coins without a purchase. For
        // 500 cups that is 300 + 180 = 480.
        Assert.Equal(
            coins + (steps >= 1 ? 50 : 0) + (steps >= 5 ? 50 : 0) + (steps >= 9 ? 80 : 0),
            _pass.GetOwedRewards().Where(static gift => gift.giftType == GiftType.Coin).Sum(static gift => gift.amount));
    }

    [Fact]
    public void AWeekStaysUntilItHasPaidAndPaysOnce()
    {
        var first = _pass.Week.schedule.startDateTime;
        _pass.Join();
        // 90 cups fill all ten steps and put 17 into the bank, so every kind of free reward is
        // owed.
        Win(90);
        // Twenty days skip more than two whole weeks. The old week must still be there, since its
        // rewards would be lost if a new one took its place.
        LetPass(20);
        Assert.Equal((NelvoPassState.ResultState, first), (_pass.State, _pass.Week.schedule.startDateTime));
        Assert.True(_pass.IsAvailableToClaimCups());
        // The second call finds a new week that owes nothing. If it paid again, the count below
        // would be too high.
        _pass.Complete();
        _pass.Complete();
        // Each free step is paid for itself, and so is the bank.
        Assert.Equal(1 + _pass.Week.nelvoPassConfigDataModel.nelvoPassSteps.Count(static step => step.isFree), _payments.Paid.Count);
        Assert.Equal((NelvoPassState.JoinState, 0), (_pass.State, _pass.Week.GetTotalCollectedCupCount()));
        Assert.True(_pass.Week.schedule.startDateTime > first);
    }

    [Fact]
    public void AfterTheWeekWhoHasTheSeasonPassHasItsFrameAgain()
    {
        PremiumPassPurchaseService.Config.isPremiumPassEnable = true;
        var credentials = IdleService.Around(new LiveEventCredentialsDataSaveLoad()).Create<PlayerCredentialsService>();
        var premium = new PremiumPassPurchaseService(IdleService.Of<IConfigDefaultsService>());
        // Its perks come from SeasonPass, where each perk is active. So the frame to fall back to
        // after the week is the golden one.
        var pass = new NelvoPassController(_payments, premium, new DefaultTimeProvider(), credentials, new SeasonPass());
        pass.ActivatePremiumWithInApp(PremiumPassPurchaseService.Config.premiumInAppModel.id!);
        Assert.Equal(PlayerFrames.Premium, credentials.GetPlayerFrameIndex());
        // As if a season had ended during the week.
        credentials.SetPlayerFrameIndex(PlayerFrames.None);
        // Following the clock must also put back the frame of a pass that is still running.
        pass.Follow();
        Assert.Equal(PlayerFrames.Premium, credentials.GetPlayerFrameIndex());
        LetPass(7);
        pass.Complete();
        Assert.Equal(PlayerFrames.Golden, credentials.GetPlayerFrameIndex());
    }

    [Fact]
    public void APurchaseStaysOpenUntilAWeekRuns()
    {
        NelvoPassConfigData.Instance.model.enabled = false;
        // The refusal is an exception and not a silent return, so the caller can't take the
        // purchase for delivered.
        Assert.Throws<InvalidOperationException>(() => _pass.ActivatePremiumWithInApp(PassProduct));
        NelvoPassConfigData.Instance.model.enabled = true;
        _pass.ActivatePremiumWithInApp(PassProduct);
        // The purchase also joins the week, so a buyer who never pressed the button can collect
        // cups.
        Assert.True(_pass.Week is { isPurchased: true, isJoined: true });
        // A second pass within the same week would bring nothing, so it is refused as well. After
        // the change of weeks the same product is accepted again.
        Assert.Throws<InvalidOperationException>(() => _pass.ActivatePremiumWithInApp(PassProduct));
        LetPass(7);
        _pass.Complete();
        _pass.ActivatePremiumWithInApp(PassProduct);
        // Two accepted purchases make two tickets; the two refused ones must not have added any.
        Assert.Equal((2, 8), (_pass.Loyalty.earnedTickets, _pass.LifeCount));
    }

    /// <summary>The receipt is gone with another device's states, but the pass is still on this one.</summary>
    [Fact]
    public void APassThatIsDeliveredAgainStaysTheSame()
    {
        for (var week = 0; week < 2; week++)
        {
            // True both times: a delivery that is repeated counts as settled, although it opens
            // nothing new.
            Assert.True(DeliveredPurchases.GrantOnce("paid", () => _pass.ActivatePremiumWithInApp(PassProduct)));
            // Removes the mark that the purchase was granted, so the next round delivers the same
            // id again, now in another week.
            ClaimableClientRewardsData.Instance.RemoveClaimedReward("paid");
            LetPass(7);
            _pass.Complete();
        }
        // Two separate purchases would have brought two tickets, as in the test before.
        Assert.Equal((1, false), (_pass.Loyalty.earnedTickets, _pass.Week.isPurchased));
    }

    [Fact]
    public void AWeekOpensByItselfOnlySoOften_WhoeverStartsTheGame()
    {
        var often = NelvoPassConfigData.Instance.model.nTimesShowAtSessionStartPerEvent;
        // One turn more than the limit shows that turns before joining are neither limited nor
        // counted: after Join the full number is still available.
        Assert.All(
            Enumerable.Range(0, often + 1),
            _ => Assert.True(_pass.TryTakeTurn(isSessionStart: true), "a week that waits for the player asks at every start"));
        _pass.Join();
        for (var i = 0; i < often; i++)
            Assert.True(_pass.TryTakeTurn(isSessionStart: true));
        // The host gets a moment to save the count before it ends. The new host starts over the
        // same folder, so it can refuse only because of what was stored there.
        _host.Run(1);
        _host.Dispose();
        _host = FeatureTests.NewHost();
        _host.Part<GameFolders>().Use(_folder);
        Assert.False(BeginWeek(IdleService.Of<IConfigDefaultsService>()).TryTakeTurn(isSessionStart: true));
    }

    [Theory]
    [InlineData(GameState.NORMALSEQUENCE, true)]
    [InlineData(GameState.DAILYQUEST, false)]
    public void AfterADailyLevelThePassStaysInTheLobby(GameState level, bool hasNews)
    {
        // The level played last decides. The week isn't joined yet, so there is something to show
        // after a normal level, and only the daily one holds it back.
        LevelHistoryData.AddToLevelHistory(new LevelEntranceDetails(level));
        var lobby = new WeeklyPassLobby(_pass, null!, null!, null!, null!, null!);
        Assert.Equal(hasNews, lobby.GetActions(RequestFrom.ReturnToLobby, priority: 40).Any());
    }

    [Fact]
    public void OnlyTheFirstLookIntoTheBankIsNews()
    {
        _pass.Join();
        // 9 cups are far from the 73 that open the bank, so showing this progress must not count
        // as a look into it.
        Win(9);
        _pass.ShowedNelvoPassUserHistory();
        Assert.False(_pass.HasSeenBank);
        // 84 cups in total open the bank, but it counts as seen only when the progress is shown
        // once more.
        Win(75);
        Assert.False(_pass.HasSeenBank);
        _pass.ShowedNelvoPassUserHistory();
        // With 104 cups there are 31 in the bank. That is progress to show again, while the bank
        // itself stays known.
        Win(20);
        Assert.Equal((NelvoPassState.UnlockedNewStep, true), (_pass.State, _pass.HasSeenBank));
    }

    /// <summary>A step without cups is complete as soon as the player joins.</summary>
    [Theory]
    [InlineData(0, 9, true)]
    [InlineData(3, 0.1f, true)]
    [InlineData(3, 9, false)]
    public void APrizeCanBeClaimedAsSoonAsItsStepIsSeenToBeFull(int cups, float seconds, bool isFull)
    {
        // With 0.1 seconds the bar is full within the two seconds that run below. With 9 it is
        // still filling, so the prize can't be claimed yet although the cups are there. A step
        // that needs no cups has nothing to fill, so 9 seconds don't delay it.
        NelvoPassConfigData.Instance.model.durations.mainStepDuration = seconds;
        // Changed before Join, because a step without cups is completed by joining.
        _pass.Week.nelvoPassConfigDataModel.nelvoPassSteps[0].neededCupPerStep = cups;
        _pass.Join();
        if (cups > 0)
            Win(cups);
        _host.World.Add(SampleOpening.Open(new NelvoPassMainPopUp(), new WeeklyPassScreenArguments(_pass, screens: null)));
        _host.Run(2);
        Assert.Equal(isFull, new Finger(_host).Sees("Claim"));
    }

    [Theory]
    [InlineData(72, false)]
    [InlineData(84, true)]
    public void TheBankShowsItsCoinsOnlyAfterTheLastStep(int cups, bool isOpen)
    {
        _pass.Join();
        // 72 is one cup short of the last step, and 84 puts 11 cups into the bank.
        Win(cups);
        // Marks the progress as seen, so the screen doesn't have to play it before it shows the
        // state that is checked.
        _pass.ShowedNelvoPassUserHistory();
        _host.World.Add(SampleOpening.Open(new NelvoPassMainPopUp(), new WeeklyPassScreenArguments(_pass, screens: null)));
        _host.Run(1);
        Assert.Equal(isOpen, new Finger(_host).Texts().Any(static text => text.EndsWith("/300", StringComparison.Ordinal)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheLobbyTellsThatAWeekIsOver(bool isOver)
    {
        var icon = new NelvoPassLobbyButton();
        _host.World.Add(Pieces.Screen(icon));
        icon.Initialize(new EventIconData("weekly_pass", 0, static () => { }) { IsOver = isOver });
        _host.Run(1);
        Assert.Equal(isOver, new Finger(_host).Texts().Any(static text => text.Equals("finished", StringComparison.OrdinalIgnoreCase)));
    }

    [Fact]
    public void NothingCanBePressedUntilWhatIsNewWasSeen()
    {
        _pass.Join();
        // Two cups complete no step, but even they are played first: after one second nothing can
        // be tapped, after two something can.
        Win(2);
        _host.World.Add(SampleOpening.Open(new NelvoPassMainPopUp(), new WeeklyPassScreenArguments(_pass, screens: null)));
        _host.Run(1);
        Assert.Empty(new Finger(_host).PlacesToTap());
        _host.Run(1);
        Assert.NotEmpty(new Finger(_host).PlacesToTap());
    }

    [Fact]
    public void TheClockGoesOnWhileThePassIsOpen()
    {
        _pass.Join();
        _host.World.Add(SampleOpening.Open(new NelvoPassMainPopUp(), new WeeklyPassScreenArguments(_pass, screens: null)));
        _host.Run(2);
        // ToList keeps the words of this moment. If they were read lazily, they would be compared
        // with themselves after the tick.
        var before = new Finger(_host).Texts().ToList();
        // Only half of what is left: on a Sunday, a day would end the week.
        DeviceClock.Offset += TimeSpan.FromSeconds(_pass.Week.schedule.GetRemainingSeconds(_pass.Now) / 2);
        // The host doesn't run here, so only this tick can change a text, and exactly one may
        // differ: the clock.
        new UpdateRunner().Tick();
        Assert.Single(new Finger(_host).Texts().Except(before));
    }

    /// <summary>A purchase at that time would only open the next week.</summary>
    [Fact]
    public void AWeekThatEndsWhileSomebodyLooksIsntSoldAnyMore()
    {
        var isOfferClosed = false;
        _pass.Join();
        _host.World.Add(SampleOpening.Open(new NelvoPassMainPopUp(), new WeeklyPassScreenArguments(_pass, screens: null)));
        _host.World.Add(
            SampleOpening.Open(new NelvoPassPurchasePopUp(), new WeeklyPassScreenArguments(_pass, screens: null, () => isOfferClosed = true)));
        _host.Run(1);
        LetPass(7);
        // LetPass tells only the controller that the week is over. The open screens notice it with
        // this tick: the offer closes and the main screen changes to collecting.
        new UpdateRunner().Tick();
        Assert.Equal((true, true, false), (isOfferClosed, new Finger(_host).Sees("Collect all"), new Finger(_host).Sees("Activate")));
    }

    /// <summary>The number of tickets for a pass is decided by the game, not by older saved data.</summary>
    [Fact]
    public void ReturningPlayersNeedTheConfiguredNumberOfTickets()
    {
        var settings = RemoteDataContractResolver.NewSettings();
        (_pass.Loyalty.earnedTickets, _pass.Loyalty.neededTicketsToGetFreePremium) = (2, 9);
        // Writes the state out and reads it back as remote data. The tickets that were earned must
        // survive this, while the outdated 9 must give way to the configured 4.
        NelvoPassData.Instance.SaveRemoteData(NelvoPassData.Instance.ConvertModelToString(settings), settings);
        Assert.Equal((2, 4), (_pass.Loyalty.earnedTickets, _pass.Loyalty.neededTicketsToGetFreePremium));
    }

    /// <summary>The payment couldn't be saved, so the player could claim it again.</summary>
    [Fact]
    public void NothingIsPaidWhileTheClockIsTurnedBack()
    {
        _pass.Join();
        Win(3);
        // A clock that goes back makes the pass inactive, so the reward of the full first step
        // can't be claimed.
        LetPass(-1);
        _pass.ClaimStepReward(0);
        Assert.Equal((0, NelvoPassState.NotActive), (_payments.Paid.Count, _pass.State));
        // Follow isn't called here, so ClaimStepReward has to notice by itself that the clock is
        // right again. The second claim must then add nothing.
        DeviceClock.Offset = default;
        _pass.ClaimStepReward(0);
        _pass.ClaimStepReward(0);
        Assert.Single(_payments.Paid);
    }

    /// <summary>The pass was bought when the clock showed a day of the next year.</summary>
    [Fact]
    public void AClockThatRanAheadCostsNobodyThePass()
    {
        LetPass(365);
        _pass.ActivatePremiumWithInApp(PassProduct);
        TimeProvider.ResetToDefault();
        // The server reports the true day while the device is still a year ahead. A clock that
        // merely goes back would make the pass inactive, as in the test above, so the server's
        // time has to be known before the device is corrected.
        TimeProvider.Current.OnServerTimeUpdated(new DateTimeOffset(DeviceClock.UtcNow.AddDays(-365)).ToUnixTimeSeconds());
        LetPass(-365);
        Assert.True(_pass.IsPurchasedAndLive);
        // The pass must also end with the current week and not last until the year in which it was
        // bought.
        LetPass(7);
        Assert.True(_pass.Week.IsTimeOver(_pass.Now));
    }

    /// <summary>
    /// The share is kept: 30 of 100 is 30 percent, which is 90 of 300. A bank that had no maximum
    /// has no share to keep and gives 0, so nothing is divided by zero.
    /// </summary>
    [Theory]
    [InlineData(300, 100, 30, 90)]
    [InlineData(300, 0, 0, 0)]
    [InlineData(50, 100, 100, 50)]
    public void ALargerBankIsAsFullAsTheSmallerWas(int newMaximum, int oldMaximum, int earned, int expected) =>
        Assert.Equal(expected, PremiumPassPurchaseService.CalculateNewTotalEarnedCups(newMaximum, oldMaximum, earned));

    [Fact]
    public void ThePremiumPassOpensItsOwnRewardsAlsoThoseOfStepsThatAreDone()
    {
        PremiumPassPurchaseService.Config.isPremiumPassEnable = true;
        // The running week began without the premium pass, so the test moves on to one that begins
        // with it.
        LetPass(7);
        _pass.Join();
        Win(9);
        _pass.ActivatePremiumWithInApp(PremiumPassPurchaseService.Config.premiumInAppModel.id!);
        // 9 cups had filled two steps before the purchase, and both premium rewards open
        // afterwards. The premium pass also brings a ticket and raises the lives to 10.
        Assert.Equal((10, 2, 1), (_pass.LifeCount, _pass.Premium.GetClaimableSteps().Count, _pass.Loyalty.earnedTickets));
        _pass.ClaimPremiumReward(0);
        _pass.ClaimPremiumReward(0);
        Assert.Single(_payments.Paid);
    }

    [Fact]
    public void AStepWithoutCupsOpensItsPremiumRewardAtOnce()
    {
        PremiumPassPurchaseService.Config.isPremiumPassEnable = true;
        LetPass(7);
        _pass.Week.nelvoPassConfigDataModel.nelvoPassSteps[0].neededCupPerStep = 0;
        _pass.ActivatePremiumWithInApp(PremiumPassPurchaseService.Config.premiumInAppModel.id!);
        // Nobody joined or won cups here. The purchase alone joins the week, and that completes
        // the first step; the others still wait for cups.
        Assert.Equal([0], _pass.Premium.GetClaimableSteps());
    }

    /// <summary>The second purchase is delivered after the feature was switched off. When it is switched on again, the week still knows it.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ABoughtPremiumPassPaysEvenIfTheFeatureIsSwitchedOff(bool isDeliveredBefore)
    {
        var config = PremiumPassPurchaseService.Config;
        // In one case the pass is delivered while the feature is on and then switched off, in the
        // other the reverse. Both must end with the same rewards.
        config.isPremiumPassEnable = isDeliveredBefore;
        LetPass(7);
        _pass.ActivatePremiumWithInApp(config.premiumInAppModel.id!);
        Win(9);
        config.isPremiumPassEnable = !isDeliveredBefore;
        // Takes the changed configuration over into the week that is already running.
        _pass.UpdateLocalData();
        Assert.Equal(2, _pass.Premium.GetClaimableSteps().Count);
        _pass.ClaimPremiumReward(0);
        Assert.Single(_payments.Paid);
        LetPass(7);
        // The number of steps is read now, because Complete replaces the week. The listener notes
        // how much had been paid when the news came, which shows below that all payments came
        // before the report.
        var (steps, paidBeforeReport, signals) = (_pass.Premium.Steps.Count, 0, new Listeners());
        signals.Listen<PassNewsSignal>((PassNews _) => { paidBeforeReport = _payments.Paid.Count; });
        _pass.Complete();
        signals.End();
        Assert.Equal((NelvoPassState.JoinState, false), (_pass.State, _pass.Premium.IsPremiumPassPurchased));
        // Once the week is over, its buyer gets the rewards of all steps.
        Assert.Equal(steps, _payments.Paid.Keys.Count(static id => id.EndsWith("_premium", StringComparison.Ordinal)));
        Assert.Equal(_payments.Paid.Count, paidBeforeReport);
    }

    [Fact]
    public void APremiumPassThatIsTurnedOnWithinAWeekHasItsRewardsAtTheNextStart()
    {
        var config = PremiumPassPurchaseService.Config;
        var steps = config.premiumPassSteps;
        // Without steps in the configuration, the next week begins without premium rewards.
        // UpdateLocalData has to add them later.
        config.premiumPassSteps = [];
        LetPass(7);
        _pass.Follow();
        (config.isPremiumPassEnable, config.premiumPassSteps) = (true, steps);
        _pass.UpdateLocalData();
        Assert.Equal(steps.Count, _pass.Premium.Steps.Count);
    }

    /// <summary>The switch arrives when the week has already begun.</summary>
    [Fact]
    public void WhereOnlyThePremiumPassIsSoldEverybodyHasTheWeeklyOne()
    {
        PremiumPassPurchaseService.Config.isPremiumPassEnable = true;
        LetPass(7);
        var toggles = new ConfigDefaultsService(new());
        // A second controller over the same week: Win and Progress go through _pass and still see
        // what this one does.
        var pass = BeginWeek(toggles);
        toggles.Init(new() { ["only_premium_nelvo_pass"] = true }, null);
        pass.UpdateLocalData();
        pass.Join();
        Win(9);
        Assert.Equal([0, 1], Progress.GetAllUnClaimedStepIndexes());
        pass.Loyalty.earnedTickets = 4;
        // Four tickets pay for a pass. As only the premium one is sold here, they must open that
        // one.
        Assert.True(pass.ActivatePremiumWithTickets());
        Assert.Equal([0, 1], pass.Premium.GetClaimableSteps());
    }

    /// <summary>The locks of the other view must open only once.</summary>
    [Fact]
    public void ViewsAreToldWhichPassAPurchaseHasOpened()
    {
        PremiumPassPurchaseService.Config.isPremiumPassEnable = true;
        LetPass(7);
        List<string> opened = [];
        void Plain() => opened.Add("plain");
        void Premium() => opened.Add("premium");
        EventManager.OnNelvoPassPurchase += Plain;
        EventManager.OnPremiumPassPurchased += Premium;
        // The second product is the upgrade for somebody who already has the plain pass. It must
        // report only itself, so each event comes once.
        foreach (var product in (string[])[PassProduct, PremiumPassPurchaseService.Config.upgradeInAppModel.id!])
        {
            _pass.ActivatePremiumWithInApp(product);
            _pass.ShowPurchase();
        }
        // The events are static, so the handlers are removed before the check. A failing check
        // would otherwise leave them behind for other tests.
        EventManager.OnNelvoPassPurchase -= Plain;
        EventManager.OnPremiumPassPurchased -= Premium;
        Assert.Equal(["plain", "premium"], opened);
    }

    [Theory]
    [InlineData(NelvoPassPurchasePopUpOpenReason.FailScreen, null, "AreYouSurePopUp", "fail_are_you_sure_screen")]
    [InlineData(NelvoPassPurchasePopUpOpenReason.Store, OpenStoreReason.CoinVisualizer, "Store", "StoreBadgeClicked")]
    [InlineData(NelvoPassPurchasePopUpOpenReason.Store, OpenStoreReason.Revive, "Store", "OOC")]
    [InlineData(NelvoPassPurchasePopUpOpenReason.NelvoPassMainPopUpGift, null, "Badge", null)]
    public void APurchaseTellsWhereItBegan(NelvoPassPurchasePopUpOpenReason from, OpenStoreReason? store, string source, string? impression)
    {
        var till = new Till();
        Sell(till).Buy(_pass.Product!, from, store);
        // The place is told in two parts: the reason for opening the store only refines the
        // second. A purchase from the badge has no such part, so its absence is read as null.
        Assert.Equal(
            (source, impression, "Nelvo Pass", PassProduct),
            (till.Told["source"], till.Told.GetValueOrDefault("impression_source"), till.Told["type"], till.Told["SKU_1"]));
    }

    [Theory]
    [InlineData(false, 0, "Weekly Pass", "$4.99")]
    [InlineData(false, 4, "Weekly Pass", "Free!")]
    [InlineData(true, 0, "Premium Pass", "$5.99")]
    public void TheStoreTellsWhichPassIsLeftAndWhatItCosts(bool hasThePass, int tickets, string title, string price)
    {
        PremiumPassPurchaseService.Config.isPremiumPassEnable = true;
        LetPass(7);
        _pass.Join();
        if (hasThePass)
            _pass.ActivatePremiumWithInApp(PassProduct);
        // Set after the purchase, since that earns a ticket by itself. Four tickets turn the price
        // into a free pass.
        _pass.Loyalty.earnedTickets = tickets;
        var tile = new NelvoPassStoreItem(_pass, new WeeklyPassScreens(_pass, Sell(new Till())))
            .Create(OpenStoreReason.CoinVisualizer, "")!;
        _host.World.Add(tile);
        _host.Run(0.1f);
        var words = tile.GetAllInChildren<Text>().Select(static text => text.Value).ToList();
        Assert.Contains(title, words);
        Assert.Contains(price, words);
    }

    [Fact]
    public void FirstTriesBringMost()
    {
        // The two methods count differently: before a level the first try is 0, within it the
        // first try is 1. The third try and later ones still bring 1 cup.
        Assert.Equal([3, 2, 1], new[] { 0, 1, 2 }.Select(PassCups.GetClaimableCupsAccordingToRetryCountBeforeLevel));
        Assert.Equal([3, 2, 1], new[] { 1, 2, 7 }.Select(PassCups.GetClaimableCupsAccordingToRetryCountInLevel));
    }

    /// <summary>
    /// Only builds a controller and doesn't move the week on; that takes a call of Follow. Each one
    /// shares the same record of payments.
    /// </summary>
    private NelvoPassController BeginWeek(IConfigDefaultsService toggles) => new(
        _payments, new PremiumPassPurchaseService(toggles), new DefaultTimeProvider(),
        IdleService.Of<IPlayerCredentialsService>(), IdleService.Of<IPerksService>());

    private WeeklyPassProducts Sell(Till till) =>
        new(_pass, till, IdleService.Of<IAreYouSureReviveService>(), IdleService.Of<IConfigDefaultsService>());

    /// <summary>
    /// Gives cups without playing a level. The result may be lower than the number asked for, so
    /// tests about the limits look at it.
    /// </summary>
    private int Win(int cups) => _pass.TryClaimCups(cups, _pass.Now);

    private void LetPass(int days)
    {
        // The steps add up, and a negative number turns the clock back. Moving the clock alone
        // tells the controller nothing, so Follow comes after it.
        DeviceClock.Offset += TimeSpan.FromDays(days);
        _pass.Follow();
    }

    /// <summary>
    /// A shop that only remembers what was told with a purchase. Calls that these tests don't
    /// expect throw, so they can't pass unnoticed.
    /// </summary>
    private sealed class Till : IIapService
    {
        public Dictionary<string, object> Told { get; private set; } = [];
        public IReadOnlyDictionary<string, InAppModel> InAppModels => new Dictionary<string, InAppModel>();

        /// <summary>
        /// The shop knows no product and no price, so the prices that a test expects have to come
        /// from the pass's own configuration.
        /// </summary>
        public InAppModel? GetInAppModel(string? id) => null;
        public void RegisterInAppModel(string id, InAppModel model) => throw new NotSupportedException();
        public void RegisterRemoteProduct(string sku, float price) => throw new NotSupportedException();
        public ProductType DetermineProductType(string sku) => throw new NotSupportedException();
        /// <summary>
        /// Nothing is charged or delivered, so the pass stays unbought. Only the parameters of the
        /// latest purchase are kept.
        /// </summary>
        public void BuyProduct(PurchaseActions purchaseActions, string productId) => Told = purchaseActions.AdditionalAnalyticParams!;
        public double GetDollarEquivalent(string id) => 0;
    }

    private sealed class SeasonPass : IPerksService
    {
        public bool IsPerkActive(PerkType perkType) => true;
    }

    private sealed class Payments : IEventStage
    {
        /// <summary>
        /// Add throws if an id comes twice, so a reward that is paid again under the same id fails
        /// the test even where nobody counts.
        /// </summary>
        public Dictionary<string, GenericRewardsData> Paid { get; } = [];

        public IAsset Find(LiveOpThemeData? theme, string name, string builtIn) => throw new NotSupportedException();
        public Task<IconView?> ShowIcon(EventIconData icon, IAsset look, IconContainerType place) => throw new NotSupportedException();
        public void ShowPopup<T>(string eventId, int priority, IAsset popup, T data, Action opened) => throw new NotSupportedException();
        public void Clear(string eventId, IconContainerType place) => throw new NotSupportedException();
        /// <summary>
        /// Answers from the same record, so the controller can see what it has already paid.
        /// </summary>
        public bool HasPaid(string rewardId) => Paid.ContainsKey(rewardId);
        public void Pay(string rewardId, GenericRewardsData prize, long until, InventoryUpdatePayload payload) => Paid.Add(rewardId, prize);
    }
}
