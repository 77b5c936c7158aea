/*
 * Plays seasons in the game, from the first lesson to the payout after the end, and checks popups,
 * rows and the purchase service on their own where the whole game isn't needed. Tests with an
 * EventGame get the running pass from PassOf, drive the simulated host through Until, TapUntil and
 * LetPass, and read the outcome from static player data and from services. Tests with NewHost put
 * a view into a bare world and fill it with sample data. The texts given to TapUntil are what may
 * be tapped until its condition holds. Gains are compared with values read beforehand, so those
 * reads must stay ahead of the action.
 */
using System.Numerics;
using Core.Event;
using Data.DataBaseNS;
using Modules.Booster.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Storage;
using Nelvora.Game.Assets;
using Nelvora.Game.Boosters;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Levels;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Purchases.Platform;
using Nelvora.Game.Purchases.Popups;
using Nelvora.Game.Screens.Widgets;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using Quillfen.Nelvora.Liveops.Migration;
using Quillfen.Nelvora.Liveops.RunTime;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using Quillfen.Nelvora.NelvoPassV2.Data;
using Quillfen.Nelvora.NelvoPassV2.Runtime;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.Tutorial;
using RealtimeNotification.Runtime.WebsocketRequests;
using RemoteContent;

namespace Nelvora.Features.Tests.SeasonPass;

/// <summary>Tests a season in the whole game, with the backend that counts its points.</summary>
public sealed class SeasonPassTests() : FeatureTests(typeof(NelvoPassLiveOp).Assembly)
{
    /// <summary>Loads the tutorial only when the test says so.</summary>
    private sealed class SlowLesson(IContentProvider usual) : IContentProvider
    {
        /// <summary>
        /// Null until the tutorial is requested. Then it holds the postponed request, and calling
        /// it hands the same handle to the usual provider.
        /// </summary>
        public Action? Come { get; private set; }
        public string ProviderId => usual.ProviderId;

        public void Provide(ProvideHandle handle)
        {
            // Only the tutorial's location is held back. The rest passes straight through, so the
            // lobby and the popup still load.
            if (handle.Location.InternalId == "ftue")
                Come = () => usual.Provide(handle);
            else
                usual.Provide(handle);
        }

        public void Release(ContentLocation location, object? asset) => usual.Release(location, asset);
    }

    private const string Icon = nameof(NelvoPassIconView), Price = "$9.99";
    /// <summary>A season begins on the third of May.</summary>
    private const int DayInSeason = 5;

    /// <summary>
    /// The tests add these amounts to values read earlier and compare exactly, so they must change
    /// together with the season's data.
    /// </summary>
    private const int FirstFreeCoins = 50, PresentForBuying = 500, MagnetsOfSecondStep = 2;

    [Fact]
    public void ABeginnerIsLedToHisFirstRewardAndWonLevelsBringTheNext()
    {
        using var events = new EventGame(level: 24, DayInSeason);
        var coins = PlayerData.Coin;
        // The condition is evaluated again and again, so it also works as a watch: "0/0" must not
        // show up at any look on the way. It holds once the popup is visible, the 50 coins have
        // arrived and the lesson's prompt is gone.
        events.TapUntil(
            () =>
            {
                Assert.False(events.Finger.Sees("0/0"));
                return events.Finger.Sees("Golden Road") && PlayerData.Coin == coins + FirstFreeCoins && !events.Finger.Sees("Tap to go on");
            },
            "Claim", "Tap to go on", "Let's go!");
        events.Game.Host.Run(1);
        // No level is won yet, and the index is already 1: the first step counts as reached with
        // zero points.
        Assert.Equal(1, PassOf(events).State.MissionIndex);
        events.TapUntil(() => !events.Finger.Sees("Golden Road"), "Tap to go on", "close");
        events.Game.Host.Run(1);
        // This copy is taken before the win, so it lacks the coming points. It serves below as the
        // outdated list.
        var older = events.Game.Host.Finish(events.Get<ILiveOpsDataFetcherService>().GetCachedEventAsync(PassOf(events).EventId))!;

        events.WinLevel();
        // One won level brings 100 points and moves the index from 1 to 2. The pattern checks both
        // values at the same look.
        events.Until(() => PassOf(events).State is { MissionIndex: 2, CurrentAmount: 100 });
        // As if a list had been read at the same time.
        SignalBus.Get<LiveOpsDataFetchedSignal<LiveOpsResponse>>().Invoke(new LiveOpsResponse { events = [older] });
        // Handling the list goes on after Invoke returns. Reading the points before the registries
        // are idle could pass simply because the outdated event hadn't been processed yet.
        events.Until(() => Array.TrueForAll(events.Get<ILiveOpRegistry[]>(), static registry => !registry.DuringRegistration));
        Assert.Equal(100, PassOf(events).State.CurrentAmount);
        events.Game.AssertTold(
            "special_event_activated", "badge_in", "special_event_popup_displayed", "special_event_popup_clicked",
            "special_event_popup_closed", "feature_tutorial_step_impression", "feature_tutorial_step_click");
        // The lesson counts as a popup, too.
        Assert.Equal(
            events.Told("special_event_popup_displayed", "time_left").Count, events.Told("special_event_popup_closed", "time_left").Count);
        events.Restart();
        var reward = $"pass_seasonal_pass_{PassOf(events).EventId}_1_freeReward";
        // Reaching a step must not claim its reward: after the restart it still waits for the
        // player's tap.
        Assert.False(events.Get<IClaimableClientRewardsService>().IsRewardAlreadyClaimed(reward));
        events.TapUntil(() => events.Finger.Sees("Golden Road"), Icon);
        // First the track counts the points of the level.
        events.TapUntil(() => events.Get<IClaimableClientRewardsService>().IsRewardAlreadyClaimed(reward), "Claim");
    }

    [Fact]
    public void ANewStartBringsNoLivesToWhoHasRoomForMore()
    {
        using var events = new EventGame(level: 24);
        var balance = events.Get<NelvoPassBalanceData>();
        // The perk is written into the balance directly, without a purchase, and the largest
        // possible time keeps it from running out during the test.
        balance.SetPerks("season", ["increaseLivesRefillTo8"]);
        balance.SetTtl("season", long.MaxValue);
        events.Until(static () => LifeSystemData.MaxLifeCount == 8);
        // Two lives leave room below the limit of 8, so a start that hands out lives would show in
        // the first number.
        LifeSystemData.CurrentLifeCount = 2;
        events.Restart();
        Assert.Equal((2, 8), (LifeSystemData.CurrentLifeCount, LifeSystemData.MaxLifeCount));
    }

    [Fact]
    public void TheLessonStaysAwayFromWhoHasClosedThePass()
    {
        using var events = new EventGame(level: 24, DayInSeason);
        var isClosed = false;
        var signals = new Listeners();
        // The popup is destroyed from within the very signal that asks for the lesson, so the pass
        // is gone before the lesson can open on it.
        signals.Listen<ShowNelvoPassFtueSignal>((NelvoPassFtueData _) =>
        {
            events.Game.Host.World.FindAll<NelvoPassMainPopupView>()[0].SceneObject.Destroy();
            isClosed = true;
        });
        events.TapUntil(() => isClosed, "Let's go!");
        // The lesson gets five seconds to appear; a check right after closing would prove little.
        events.Game.Host.Run(5);
        Assert.False(events.Finger.Sees("Your first reward is here already. Take it!"));
    }

    /// <summary>A finger stays down for a moment. Meanwhile, the tutorial could open and cover the button.</summary>
    [Fact]
    public void ClosingThePassDuringItsOpeningStartsNoTutorial()
    {
        using var events = new EventGame(level: 24, DayInSeason);
        events.TapUntil(() => events.Finger.Sees("Golden Road"), "Let's go!");
        var (host, touch) = (events.Game.Host, events.Game.Host.Part<TouchInput>());
        // By then, it is nearly in its final position.
        host.Run(0.2f);
        // The button is found by its object name. Its place is computed once, and the finger keeps
        // to it from press to release, even if the popup still moves a little.
        var button = host.World.Find<NelvoPassMainPopupView>()!.SceneObject.GetAllInChildren<Button>().Find(static button => button.Name == "close")!;
        var place = host.Part<CanvasRenderer>().ScreenCamera.ToScreen(button.Transform.Position);
        // Half a second of the host's time lies between press and release, which is the moment in
        // which a tutorial could slip in between.
        var end = host.Clock.Now + 0.5;
        touch.Press(place);
        events.Until(() => host.Clock.Now > end);
        touch.Release(place);
        events.Until(() => !events.Finger.Sees("Golden Road"));
        // Closing the pass early counts as having seen the lesson.
        Assert.True(events.Get<TutorialsDataModel>().IsSeenFtue(NelvoPassLiveOpConst.SeasonalPass));
    }

    [Fact]
    public void ATouchDuringTheOpeningClaimsNothingAndTheWholeLessonFollows()
    {
        using var events = new EventGame(level: 24, DayInSeason);
        var (coins, steps, signals) = (PlayerData.Coin, new List<string>(), new Listeners());
        signals.Listen<NelvoPassFtueStepSignal>((StepFtuePayload step) => steps.Add(step.StepName));
        events.TapUntil(() => events.Finger.Sees("Golden Road"), "Let's go!");
        var (host, touch, place) = (events.Game.Host, events.Game.Host.Part<TouchInput>(), Vector2.Zero);
        // Waits until the claim button is at the same screen position at two looks in a row. While
        // it is missing, the place is reset to zero, and the null check keeps two such looks from
        // passing as a button at rest.
        events.Until(() =>
        {
            var before = place;
            var claim = host.World.Find<NelvoPassMainPopupView>()!.SceneObject.GetAllInChildren<TutorialObject>()
                .Find(static part => part.TutorialId == TutorialIdMap.NelvoPassFtueStep1);
            place = claim == null ? Vector2.Zero : host.Part<CanvasRenderer>().ScreenCamera.ToScreen(claim.Transform.Position);
            return claim != null && place == before;
        });
        // A complete tap of a tenth of a second hits the button while the popup is still opening,
        // and the coins must stay as they were.
        touch.Press(place);
        host.Run(0.1f);
        touch.Release(place);
        host.Run(0.1f);
        Assert.Equal(coins, PlayerData.Coin);
        // The steps are collected from the signal in the order in which they come, so comparing
        // the whole list below checks their order as well as their number.
        events.TapUntil(() => steps.Count == 3, "Claim", "Tap to go on");
        signals.End();
        Assert.Equal(["pass_ftue_free_reward", "pass_ftue_mission_bar", "pass_ftue_paid_path"], steps);
        // Exactly one payment of 50: the early tap wasn't kept and paid in addition to the later
        // one.
        Assert.Equal(coins + FirstFreeCoins, PlayerData.Coin);
        Assert.True(events.Get<TutorialsDataModel>().IsSeenFtue(NelvoPassLiveOpConst.SeasonalPass));
        events.TapUntil(() => !events.Finger.Sees("Golden Road"), "close");
    }

    [Fact]
    public void ALessonThatComesTooLateStaysAway()
    {
        using var events = new EventGame(level: 24, DayInSeason);
        // Called only for its wait. The season has to be there before the provider is exchanged,
        // and the returned pass isn't needed.
        PassOf(events);
        var providers = events.Get<ContentSystem>().Providers;
        var place = providers.FindIndex(static provider => provider is BundledAssetProvider);
        var slow = new SlowLesson(providers[place]);
        // The wrapper takes the same index, so the order of the providers stays as it was. If no
        // bundled provider were found, the index would be -1 and the access above would throw.
        providers[place] = slow;
        events.TapUntil(() => events.TryTap("Claim"), "Let's go!");
        // Proves that the tutorial was requested and held back. Otherwise the last check would
        // also pass if nobody had asked for it.
        Assert.NotNull(slow.Come);
        slow.Come();
        events.Game.Host.Run(2);
        Assert.False(events.Finger.Sees("Your first reward is here already. Take it!"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WithoutAPurchaseOnlyTheFreeRewardsArePaidAtTheEnd(bool losesLooks)
    {
        using var events = new EventGame(level: 24, DayInSeason);
        // Index 1 alone would hold too early, since a fresh pass starts with it. Only together
        // with the closed popup and the missing prompt does it mean that the lesson is over.
        events.TapUntil(
            () => PassOf(events).State.MissionIndex == 1 && !events.Finger.Sees("Golden Road") && !events.Finger.Sees("Tap to go on"),
            "Claim", "Tap to go on", "Let's go!", "close");
        events.WinLevel();
        events.Until(() => PassOf(events).State.MissionIndex == 2);
        // Kept before the time jump, because PassOf returns whichever pass comes first in the list
        // at the time of the call, and that may later be another season's.
        var id = PassOf(events).EventId;
        events.Game.End();
        // Thirty days from the fifth of May lead into June, so the season ends while the game is
        // closed.
        events.LetPass(TimeSpan.FromDays(30));
        if (losesLooks)
            events.LoseLooks();
        events.Game.OpenLobby();
        events.TapUntil(() => HasReward("1_free"), "Continue", "Claim", "close");
        // Index 2 means that steps 0 and 1 are both reached. Only the missing purchase can hold
        // back their paid rewards.
        Assert.False(HasReward("0_paid") || HasReward("1_paid"));

        bool HasReward(string reward) =>
            events.Get<IClaimableClientRewardsService>().IsRewardAlreadyClaimed($"pass_seasonal_pass_{id}_{reward}Reward");
    }

    [Fact]
    public void APurchaseLeavesTheStepsThatWereAlreadyReachedToClaim()
    {
        using var events = new EventGame(level: 24, DayInSeason);
        events.Get<LocalStore>().Ask = static _ => Task.FromResult(PurchaseChoice.Buy);
        events.TapUntil(
            () => PassOf(events).State.MissionIndex == 1 && !events.Finger.Sees("Golden Road") && !events.Finger.Sees("Tap to go on"),
            "Claim", "Tap to go on", "Let's go!", "close");
        events.WinLevel();
        events.Until(() => PassOf(events).State.MissionIndex == 2);
        // Read before the purchase, so that one number serves both checks: no magnets from buying
        // alone, and two more after the claim.
        var (id, magnets) = (PassOf(events).EventId, MagnetsOf(events));
        // The signal starts the purchase directly, without a walk through the offer's popup.
        SignalBus.Get<NelvoPassOfferPurchaseClickedSignal>().Invoke(id, new("", ""));
        events.TapUntil(() => events.Get<INelvoPassBalanceDataProvider>().HasFirstRewards(id), "Continue", "Claim");
        events.Game.Host.Run(1);
        // Buying pays the first rewards at once, but the paid reward of the second step, although
        // reached, must wait for a tap.
        Assert.Equal(magnets, MagnetsOf(events));
        // Now the icon may be tapped as well, which opens the pass so that the magnets can be
        // claimed there.
        events.TapUntil(() => MagnetsOf(events) == magnets + MagnetsOfSecondStep, "Continue", "Claim", Icon);
    }

    [Fact]
    public void AnOfflineStartContinuesFromTheLastPoints()
    {
        using var events = new EventGame(level: 24, DayInSeason);
        PassOf(events);
        events.WinLevel();
        events.Until(() => PassOf(events).State.CurrentAmount == 100);
        events.Game.Host.Run(1);
        events.Game.End();
        // Without a line the backend can't be asked, so the 100 points can only come from what the
        // device has kept.
        events.StartWithoutLine();
        var pass = PassOf(events);
        Assert.Equal(100, pass.State.CurrentAmount);

        // Another player on this device has come further.
        PlayerPrefs.Current.Set($"lastMission_{pass.EventId}", """{ "Index": 5, "Goal": 200, "Progress": 100 }""");
        // The controllers are set up by hand with this pass, after the foreign progress has been
        // written under its id.
        var (icon, rewards) = (events.Get<NelvoPassIconController>(), events.Get<NelvoPassRewardsController>());
        rewards.Data = pass;
        icon.Initialize(rewards);
        // The saved index 5 is ahead of this pass, which stands at 100 points and index 2. There
        // is no gain to show, and the result must be 0 rather than a negative number.
        Assert.Equal(0, icon.Describe().AccumulationPoints);
    }

    /// <summary>The device doesn't report these levels, but its states have them.</summary>
    [Fact]
    public void LevelsWonWithoutALineBringTheirPointsWhenItIsBack()
    {
        using var events = new EventGame(level: 30, DayInSeason);
        PassOf(events);
        events.WinLevel();
        events.Until(() => PassOf(events).State.CurrentAmount == 100);
        // The first win has been counted at 100 points before the line breaks; the next two are
        // won without it.
        events.GoOffline();
        events.WinLevel();
        events.WinLevel();
        var points = 0;
        var signals = new Listeners();
        // Reads the points from the update itself and not from the pass, so the test sees what
        // arrives once the line is back.
        signals.Listen<NelvoPassStateUpdateSignal>((NelvoPassServerStateData news) => { points = news.Events[0].State!.CurrentAmount; });
        // Announces the connection. The answer must hold 300 points: 100 from the first win and 2
        // × 100 from those without a line.
        SignalBus.Get<WebSocketConnectedSignal>().Invoke();
        events.Until(() => points == 300);
        signals.End();
        events.WinLevel();
        events.Restart();
        // The fourth win adds exactly 100. Had the two offline wins been counted twice, the sum
        // would be 600 instead of 400.
        Assert.Equal(400, PassOf(events).State.CurrentAmount);
    }

    /// <summary>The list of events on the device doesn't have levels that were won elsewhere.</summary>
    [Fact]
    public async Task TheEndPaysForTheLastLevelsAlsoIfTheGameStartsWithoutALine()
    {
        using var events = new EventGame(level: 24, DayInSeason);
        events.TapUntil(
            () => PassOf(events).State.MissionIndex == 1 && !events.Finger.Sees("Golden Road") && !events.Finger.Sees("Tap to go on"),
            "Claim", "Tap to go on", "Let's go!", "close");
        // The backend's answer is taken before the win. Put back into the storage later, it makes
        // the device look as if it had never heard of that level.
        var before = events.Get<IWebsocketRequestService>().Request<AllEventsResponse>(
            "events", "getAllEvents", new JObject(), timeout: 5, retryCount: 3);
        events.Until(() => before.IsCompleted);
        events.WinLevel();
        events.Until(() => PassOf(events).State.MissionIndex == 2);
        var reward = $"pass_seasonal_pass_{PassOf(events).EventId}_1_freeReward";
        // A save that the win has set off gets a second to finish, so that it doesn't overwrite
        // the old list that is put back next.
        events.Game.Host.Run(1);
        var putBack = events.Get<IOfflineStorageService>().SaveDataAsync(OfflineStorageType.AllEvents, (await before).Data);
        events.Until(() => putBack.IsCompleted);
        events.Game.End();
        events.LetPass(TimeSpan.FromDays(30));
        // The returned action brings the line back. It is called only after ten seconds, so the
        // game first meets the season's end with nothing but the outdated list.
        var comeBack = events.StartWithoutLine();
        events.Game.Host.Run(10);
        comeBack();
        events.TapUntil(() => events.Get<IClaimableClientRewardsService>().IsRewardAlreadyClaimed(reward), "Continue", "Claim", "close");
    }

    /// <summary>The store delivers only at the next start. Then the game is closed again before the buyer has claimed anything.</summary>
    [Fact]
    public void ThePassIsDeliveredOnceAndItsEndPaysUnclaimedRewards()
    {
        using var events = new EventGame(level: 24, DayInSeason);
        var payments = 0;
        // Counts how often the store is asked, so a second payment for the same pass would show as
        // 2.
        events.Get<LocalStore>().Ask = _ =>
        {
            payments++;
            return Task.FromResult(PurchaseChoice.DeliverLater);
        };
        // The condition does the tapping of "OK" itself, so the loop ends with the very tap that
        // succeeds.
        events.TapUntil(() => events.TryTap("OK"), Price, "Claim", "Tap to go on", "Go golden!", "Let's go!");
        events.Game.Host.Run(1);
        // Nobody can pay again for a purchase that is on its way.
        events.TapUntil(() => events.Finger.Sees("Your payment is on its way. You get your purchase at the next start."), Price, "Go golden!");
        // The second attempt has ended in the message above. The store must have been asked just
        // once, and the pass isn't bought before its delivery.
        Assert.Equal((1, false), (payments, IsBought(events)));

        events.Restart();
        events.Until(() => IsBought(events));
        // The popup may not be there yet, in which case the pattern is false and the wait goes on.
        // The crown's picture tells that the thanks are for the pass.
        events.Until(() => events.Game.Host.World.Find<PurchaseCompletedPopUp>() is { } thanks
            && thanks.SceneObject.GetAllInChildren<Image>().Exists(static image => image.Sprite == Pieces.Picture("crown")));
        // Read while the present is still unclaimed. The restart comes before any tap on it, and
        // the 500 coins must nevertheless follow.
        var coins = PlayerData.Coin;
        events.Restart();
        events.TapUntil(() => PlayerData.Coin == coins + PresentForBuying, "Continue", "Claim");
        events.Game.Host.Run(3);
        Assert.True(events.Get<INelvoPassBalanceDataProvider>().HasFirstRewards(PassOf(events).EventId));

        // Three steps are reached, and none of them was claimed.
        events.TapUntil(() => !events.Finger.Sees("Golden Road"), "close");
        events.WinLevel();
        events.WinLevel();
        events.Restart();
        // The index went from 1 to 3 with the two wins, so steps 0, 1 and 2 can be claimed.
        events.Until(() => PassOf(events).State.MissionIndex == 3);
        var (id, magnets) = (PassOf(events).EventId, MagnetsOf(events));
        // Three weeks after its end, in the season after the next one.
        events.Game.End();
        events.LetPass(TimeSpan.FromDays(50));
        events.Game.OpenLobby();
        // The paid reward of step 0 isn't in the list, because it belongs to the first rewards,
        // which were claimed before.
        events.TapUntil(() => Array.TrueForAll((string[])["0_free", "1_free", "2_free", "1_paid", "2_paid"], reward =>
            events.Get<IClaimableClientRewardsService>().IsRewardAlreadyClaimed($"pass_seasonal_pass_{id}_{reward}Reward")),
                "Continue", "Claim", "close");
        // The backend hears of it first.
        events.Game.Host.Run(2);
        // Another start after the payout must not pay again: the magnets may have grown by 2 just
        // once.
        events.Restart();
        events.Game.Host.Run(4);
        Assert.Equal(magnets + MagnetsOfSecondStep, MagnetsOf(events));
        Assert.NotEqual(id, PassOf(events).EventId);
    }

    [Fact]
    public void ARewardsTooltipClosesAtTheNextTouch()
    {
        using var host = NewHost();
        var (pass, finger) = (new NelvoPassMainPopupView(), new Finger(host));
        host.World.Add(Pieces.Screen(pass));
        pass.Initialize(SamplePass.Make(points: 1340, isPurchased: false));
        // The popup gets six seconds to finish its opening before the first tap.
        host.Run(6);
        // The four taps depend on each other. The first opens the tooltip, the second on the same
        // reward closes it, the third opens it again, and the last one, in the corner of the
        // screen, closes it from elsewhere.
        Assert.True(IsExplained(() => finger.Tap("reward")));
        Assert.False(IsExplained(() => finger.Tap("reward")));
        Assert.True(IsExplained(() => finger.Tap("reward")));
        Assert.False(IsExplained(() => finger.TapAt(new(5, 5))));

        bool IsExplained(Action tap)
        {
            tap();
            host.Run(1);
            return finger.Sees("Win levels to get here!");
        }
    }

    /// <summary>The list stays still while it shows a prize. No tap counts as meant for something else, even on a fresh page.</summary>
    [Fact]
    public void QuickTapsClaimEachPrizeWhereItWasSeen()
    {
        using var host = NewHost();
        // Longer than the 0.1 seconds after the opening and the 0.25 seconds between the taps, so
        // both taps come sooner than this span.
        host.Part<Pointer>().Reaction = 0.4f;
        var (finger, shown) = (new Finger(host), NelvoPassMainPopupView.HalfWay());
        var pass = new NelvoPassMainPopupView();
        host.World.Add(Pieces.Screen(pass));
        JustOpened.Mark(pass.SceneObject);
        pass.Initialize(shown);
        host.Run(0.1f);
        // The places are computed before the first tap, from top to bottom. The second tap
        // therefore goes to where its prize was seen, and misses if the list has moved in between.
        // Inactive buttons are left out, since they offer nothing to claim.
        var places = pass.SceneObject.GetAllInChildren<SeasonPassRewardCard>()
            .Select(static card => card.ClaimButton)
            .Where(static button => button.IsActiveAndEnabled)
            .OrderByDescending(static button => button.Transform.Position.Y)
            .Select(button => host.Part<CanvasRenderer>().ScreenCamera.ToScreen(button.Transform.Position))
            .ToList();
        // Two steps have rewards left.
        foreach (var (place, step) in places.Zip([shown.Pass.State.MissionIndex - 2, shown.Pass.State.MissionIndex - 1]))
        {
            // The upper place belongs to the step two below the current index, the lower one to
            // the step just below it. With an index of 10, these would be steps 8 and 9.
            var reward = shown.RewardsController.GetMissionReward(step, forPaidPath: false).Id;
            // Checked right before its own tap: the tap on the first prize must not have claimed
            // the second one as well.
            Assert.False(shown.RewardsController.IsRewardAlreadyClaimed(reward));
            finger.TapAt(place);
            host.Run(0.25f);
            Assert.True(shown.RewardsController.IsRewardAlreadyClaimed(reward));
        }
    }

    /// <param name="above">How far above the button's middle the finger comes down: still on the prize's card.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(25)]
    public void ATapClaimsOnePrize(float above)
    {
        using var host = NewHost();
        var (pass, finger, shown) = (new NelvoPassMainPopupView(), new Finger(host), SamplePass.Make(points: 3200, isPurchased: true));
        host.World.Add(Pieces.Screen(pass));
        pass.Initialize(shown);
        host.Run(8);
        // The offset is added on the screen, so 0 hits the button's middle and 25 a point above
        // it.
        finger.TapAt(finger.PlaceOf("Claim")!.Value + new Vector2(0, above));
        // Checked soon after the tap: if the card took the same touch for itself as well, it would
        // now explain a reward that was claimed a moment ago.
        host.Run(0.5f);
        Assert.False(finger.Sees("You have this already"));
        host.Run(5);
        // Range(11, 2) yields steps 11 and 12, each with a free and a paid reward. Exactly one of
        // these four may be claimed, even after five more seconds.
        Assert.Single(
            from step in Enumerable.Range(11, 2)
            from isPaid in (bool[])[false, true]
            where shown.RewardsController.IsRewardAlreadyClaimed(shown.RewardsController.GetMissionReward(step, isPaid).Id)
            select step);
    }

    /// <summary>A player who drags the list skips the animation, and finds all coins in the vault, too.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void NewCoinsAreSeenFillingTheVault(bool isDragged)
    {
        using var host = NewHost();
        var finger = new Finger(host);
        // This popup is opened and destroyed only to leave its amount behind, 200 coins at 9,700
        // points, from which the next popup starts to count.
        Open(points: 9700).SceneObject.Destroy();
        var pass = Open(points: 10400);
        // At 10,400 points the vault holds 600 coins, but right after the opening the old 200 must
        // still be visible, or the player would miss the filling.
        Assert.True(finger.Sees("200/2,000"));
        host.Run(0.5f);
        if (isDragged)
            Drag();
        // After a drag the full amount must be there within half a second, while the animation
        // gets five.
        host.Run(isDragged ? 0.5f : 5);
        Assert.True(finger.Sees("600/2,000"));
        Assert.False(finger.Sees("Finished!"));
        pass.SceneObject.Destroy();
        Open(points: 12400);
        host.Run(8);
        // At 12,400 points the vault is full: the amount equals its limit, the end is announced,
        // and the hint to win more levels must be gone.
        Assert.Equal((true, true, false), (finger.Sees("2,000/2,000"), finger.Sees("Finished!"), finger.Sees("Every level you win brings shells")));

        // The host runs between press, move and release, so that each of them is noticed and the
        // touch counts as a drag over 60 units, not as a tap.
        void Drag()
        {
            var (touch, from) = (host.Part<TouchInput>(), finger.PlaceOf("Coin vault")!.Value);
            touch.Press(from);
            host.Run(0.1f);
            touch.MoveTo(from + new Vector2(0, 60));
            host.Run(0.1f);
            touch.Release(from + new Vector2(0, 60));
        }

        // Runs only 0.2 seconds, so the caller still sees the popup at the beginning of its
        // animation.
        NelvoPassMainPopupView Open(int points)
        {
            var opened = new NelvoPassMainPopupView();
            host.World.Add(Pieces.Screen(opened));
            opened.Initialize(SamplePass.Make(points, isPurchased: true));
            host.Run(0.2f);
            return opened;
        }
    }

    /// <summary>The player already has the present, so there is nothing to claim.</summary>
    [Fact]
    public void ThePresentForBuyingIsTickedAsSoonAsTheGoldenRoadOpens()
    {
        using var events = new EventGame(level: 24, DayInSeason);
        events.Get<LocalStore>().Ask = static _ => Task.FromResult(PurchaseChoice.Buy);
        events.TapUntil(
            () => events.Get<INelvoPassBalanceDataProvider>().HasFirstRewards(PassOf(events).EventId),
            Price, "Continue", "Claim", "Tap to go on", "Go golden!", "Let's go!");
        events.Until(() => events.Finger.Sees("The golden road is yours"));
        // Three seconds let the opening finish, so a claim button that appears late would be
        // noticed, too.
        events.Game.Host.Run(3);
        Assert.False(events.Finger.Sees("Claim"));
    }

    /// <summary>The player has bought it for the coins that come with it.</summary>
    [Fact]
    public void ThePresentForBuyingComesInFrontOfThePopupThatAsksForCoins()
    {
        using var events = new EventGame(level: 24, DayInSeason);
        events.Get<LocalStore>().Ask = static _ => Task.FromResult(PurchaseChoice.Buy);
        // With no lives left, "Play" leads to the popup that tells when the next one comes.
        LifeSystemData.CurrentLifeCount = 0;
        events.TapUntil(() => events.Finger.Sees("Next life in"), "Claim", "Tap to go on", "Let's go!", "close", "Play");
        var coins = PlayerData.Coin;
        SignalBus.Get<NelvoPassOfferPurchaseClickedSignal>().Invoke(PassOf(events).EventId, new("", ""));
        events.TapUntil(() => PlayerData.Coin == coins + PresentForBuying, "Continue", "Claim");
        // The present was claimed in front of this popup, which must still be open underneath.
        Assert.True(events.Finger.Sees("Next life in"));
        // Then the golden road opens, once.
        events.Until(() => events.Finger.Sees("The golden road is yours"));
        events.TapUntil(() => !events.Finger.Sees("Golden Road"), "close");
        // The road was due once for the purchase. After it has been closed, a won level must not
        // bring it back.
        events.WinLevel();
        Assert.False(events.Finger.Sees("Golden Road"));
    }

    /// <param name="isRead">If false, the game ends before the player has read of the purchase, and again when the level has just continued.</param>
    /// <param name="isLastMoment">The season ends while the player reads.</param>
    [Theory]
    [InlineData(PurchaseChoice.Buy, true)]
    [InlineData(PurchaseChoice.Buy, true, true)]
    [InlineData(PurchaseChoice.Buy, false)]
    [InlineData(PurchaseChoice.DeliverLater, true)]
    [InlineData(PurchaseChoice.DeliverLater, false)]
    public void BuyingThePassContinuesALostLevelOnce(PurchaseChoice choice, bool isRead, bool isLastMoment = false)
    {
        using var events = new EventGame(level: 24, DayInSeason);
        events.Get<LocalStore>().Ask = _ => Task.FromResult(choice);
        var id = PassOf(events).EventId;
        events.EnterLevel();
        Lose();
        events.Game.Host.Run(1);
        SignalBus.Get<NelvoPassOfferPurchaseClickedSignal>().Invoke(id, new("", ""));
        // The purchase has gone through here, but nothing has been tapped since. This is the
        // moment at which the cases part.
        events.Until(() => events.Finger.Sees("Thank you!"));
        if (isLastMoment)
            events.LetPass(TimeSpan.FromDays(30));
        if (isRead)
            events.TapUntil(GoesOn, "Continue", "Claim", "OK");
        // Two rounds if the purchase wasn't read, none otherwise. The first start has to bring the
        // lost level back, and the second has to find the level that was just continued.
        for (var i = 0; i < 2 && !isRead; i++)
        {
            events.Game.DieHere();
            events.Game.End();
            events.Game.Start();
            events.TapUntil(GoesOn, "Claim");
        }
        events.Game.Host.Run(3);
        // The level runs in both cases. It is paused only where the game was started anew, which
        // is when isRead is false.
        Assert.Equal((true, !isRead), (GoesOn(), events.Finger.Sees("Paused")));
        // Lose waits for "Play on", so this call is a check in itself: the pass has continued one
        // lost level, and the next loss must ask the player again.
        Lose();

        // The state alone isn't enough, because Lose sets the remaining time to 0 while the level
        // is still there. More than a second left shows that time was really added.
        bool GoesOn() =>
            LevelManager.Instance is { levelState: LevelState.InLevel } && events.Get<ITimeBaseLevelDataController>().GetRemainingTime() > 1;

        // Lets the time run out instead of reporting a failure, and returns only when the game has
        // noticed it and asks whether to play on.
        void Lose()
        {
            SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Invoke();
            events.Get<ITimeBaseLevelDataController>().SetRemainingTime(0);
            events.TapUntil(() => events.Finger.Sees("Play on"), "Tap to go on", "Continue");
        }
    }

    /// <summary>
    /// The earlier purchase has already saved the level in which it was made. It arrives after this level is lost, or this level is
    /// lost while its first rewards are claimed.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void APassThatWasPaidForEarlierLeavesThePlayerTheAnswerInALostLevel(bool isLostBefore)
    {
        using var events = new EventGame(level: 24, DayInSeason);
        events.EnterLevel();
        if (isLostBefore)
            Lose();
        // Delivers the pass without a click on the offer, so no purchase was begun in this level
        // that could answer its question.
        events.Get<INelvoPassPurchaseService>().RestorePurchase(PassOf(events).Settings.PassOfferSKU);
        if (!isLostBefore)
            Lose();
        events.TapUntil(() => events.Get<INelvoPassBalanceDataProvider>().HasFirstRewards(PassOf(events).EventId), "Claim", "Tap to go on");
        events.Game.Host.Run(3);
        // The first rewards are claimed and three seconds have passed, yet the question must still
        // be open for the player.
        Assert.True(events.Finger.Sees("Play on"));

        // Reports the loss straight to the level manager, which has to exist by then. That is why
        // EnterLevel comes first.
        static void Lose() => LevelManager.Instance!.LevelFail(new LevelLostEventParams(FailReason.TIMESISUP, 0, 0, 0));
    }

    /// <summary>The player was asked before whether to leave the level, and has stayed.</summary>
    [Fact]
    public void BuyingThePassInARunningLevelMakesPlayingOnNoDearer()
    {
        using var events = new EventGame(level: 24, DayInSeason);
        events.Get<LocalStore>().Ask = static _ => Task.FromResult(PurchaseChoice.Buy);
        var id = PassOf(events).EventId;
        events.EnterLevel();
        // Taken before the question and the purchase, since either of them could raise the price.
        var price = PriceOfPlayingOn();
        // Opens the question about leaving through the menu. The next line closes it again, which
        // means staying in the level.
        events.TapUntil(() => events.Finger.Sees("Wait!"), "Tap to go on", "Home", "gear");
        events.TapUntil(() => !events.Finger.Sees("Wait!"), "close");
        SignalBus.Get<NelvoPassOfferPurchaseClickedSignal>().Invoke(id, new("", ""));
        events.TapUntil(() => events.Get<INelvoPassBalanceDataProvider>().HasFirstRewards(id), "Continue", "Claim");
        events.Game.Host.Run(1);
        Assert.Equal(price, PriceOfPlayingOn());

        int PriceOfPlayingOn() => events.Get<IAreYouSureReviveService>().GetReviveCost(AreYouSureReason.OutOfSpace);
    }

    /// <summary>This device still remembers the wish to buy the last season.</summary>
    [Fact]
    public void APassPaidOnAnotherDeviceOpensTheRunningSeason()
    {
        using var events = new EventGame(level: 24, DayInSeason);
        var isAsked = false;
        // The buyer cancels, so the wish was expressed but nothing was paid.
        events.Get<LocalStore>().Ask = _ =>
        {
            isAsked = true;
            return Task.FromResult(PurchaseChoice.Cancel);
        };
        events.TapUntil(() => isAsked, Price, "Claim", "Tap to go on", "Go golden!", "Let's go!");
        events.Game.Host.Run(1);
        var before = PassOf(events).EventId;
        events.Game.End();
        events.LetPass(TimeSpan.FromDays(30));
        events.Game.OpenLobby();
        // Taps through the old season's end until the first event in the list is a new one.
        events.TapUntil(() => PassOf(events).EventId != before, "Continue", "Claim", "OK", "close");
        // The new season's offer is restored, not the one that was cancelled. The check follows
        // without a wait, so the pass has to be opened within this call.
        events.Get<INelvoPassPurchaseService>().RestorePurchase(PassOf(events).Settings.PassOfferSKU);
        Assert.True(IsBought(events));
    }

    /// <summary>The end of the season is announced at every start to players who wait for it.</summary>
    [Fact]
    public void APassOnItsWayIsTheBuyersAlone()
    {
        using var events = new EventGame(level: 24, DayInSeason);
        var account = events.Game.Account;
        account.SignIn("Papa");
        account.Leave();
        events.Get<LocalStore>().Ask = static _ => Task.FromResult(PurchaseChoice.DeliverLater);
        events.TapUntil(() => events.TryTap("OK"), Price, "Claim", "Tap to go on", "Go golden!", "Let's go!");
        var id = PassOf(events).EventId;
        // Confirmed before the change of player, so that the opposite result below can only come
        // from that change.
        Assert.True(events.Get<INelvoPassPurchaseService>().IsOnItsWay(id));
        events.TapUntil(() => !events.Finger.Sees("Golden Road"), "close");
        account.Ask("Anna");
        account.Change(() => account.Answer("Continue"));
        Assert.False(events.Get<INelvoPassPurchaseService>().IsOnItsWay(id));
    }

    /// <summary>The player sees the season's end before paying, after it, or only at the next visit.</summary>
    [Theory]
    [InlineData(PurchaseChoice.Buy, true)]
    [InlineData(PurchaseChoice.DeliverLater, true)]
    [InlineData(PurchaseChoice.DeliverLater, false)]
    public void APurchaseAtTheSeasonsEndPaysTheGoldenRoadsRewards(PurchaseChoice choice, bool staysUntilTheEnd)
    {
        using var events = new EventGame(level: 24, DayInSeason);
        events.TapUntil(
            () => PassOf(events).State.MissionIndex == 1 && !events.Finger.Sees("Golden Road") && !events.Finger.Sees("Tap to go on"),
            "Claim", "Tap to go on", "Let's go!", "close");
        events.WinLevel();
        events.Until(() => PassOf(events).State.MissionIndex == 2);
        // The store's answer stays open until the test gives it, so the season can end while the
        // buyer is still being asked.
        var (isAsked, answer) = (false, new TaskCompletionSource<PurchaseChoice>());
        events.Get<LocalStore>().Ask = _ =>
        {
            isAsked = true;
            return answer.Task;
        };
        events.TapUntil(() => isAsked, Price, "Go golden!", "OK", Icon);
        var id = PassOf(events).EventId;
        // A late delivery is agreed on before the season ends. With Buy, the answer is still
        // missing at this point and follows only after the end.
        if (choice == PurchaseChoice.DeliverLater)
        {
            answer.SetResult(choice);
            events.TapUntil(() => !events.Finger.Sees("Golden Road"), "OK", "close");
        }
        // Three courses follow: the game is closed over the end, the store answers after the end,
        // or the player stays while a purchase is already on its way.
        if (!staysUntilTheEnd)
            events.Game.End();
        events.LetPass(TimeSpan.FromDays(30));
        if (!staysUntilTheEnd)
            events.Game.OpenLobby();
        else if (!answer.Task.IsCompleted)
        {
            // The end gets three seconds to be noticed before the payment goes through, so it is
            // the purchase that comes late.
            events.Game.Host.Run(3);
            answer.SetResult(choice);
        }
        else
        {
            // The free reward is paid at the end, while the paid one has to wait for the delivery,
            // which comes with the restart below.
            events.TapUntil(() => HasReward("1_free"), "Continue", "Claim", "close");
            events.Game.Host.Run(3);
            // A new list of events must not announce the end again.
            SignalBus.Get<UpdateLiveOpsSignal>().Invoke();
            events.Game.Host.Run(5);
            Assert.DoesNotContain(events.Finger.Texts(), static text => text.StartsWith("The season is over", StringComparison.Ordinal));
            events.Restart();
        }
        // All three courses must lead here: the first paid reward arrives although the season is
        // over.
        events.TapUntil(() => HasReward("0_paid"), "Continue", "Claim", "close");

        bool HasReward(string reward) =>
            events.Get<IClaimableClientRewardsService>().IsRewardAlreadyClaimed($"pass_seasonal_pass_{id}_{reward}Reward");
    }

    /// <summary>The player reads the result only in the lobby.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ASeasonThatEndedDuringALevelIsntSoldUnlessItWasProlonged(bool isProlonged)
    {
        using var events = new EventGame(level: 24, DayInSeason);
        // The pass must be on sale first. Otherwise a false result at the end would say nothing
        // about the season's end.
        events.Until(() => events.Get<INelvoPassEventsManager>().IsEligibleForPurchase);
        if (isProlonged)
        {
            // The detour through JSON yields a separate object, so the pass in use keeps its old
            // end until the new one is registered.
            var pass = JObject.FromObject(PassOf(events)).ToObject<NelvoPassLiveOpData>()!;
            // The date counts in milliseconds. Sixty days are 5,184,000,000 of them, which is too
            // much for an int, hence the cast to long.
            pass.EndDate += (long)TimeSpan.FromDays(60).TotalMilliseconds;
            events.Get<ILiveOpsService>().RegisterEvent<NelvoPassLiveOp>(pass.EventId, pass);
        }
        events.EnterLevel();
        events.LetPass(TimeSpan.FromDays(30));
        events.Game.Host.Run(1);
        // Both cases skip the same thirty days within the level. Only the sixty added days keep
        // the pass on sale.
        Assert.Equal(isProlonged, events.Get<INelvoPassEventsManager>().IsEligibleForPurchase);
    }

    [Fact]
    public void AnOfferThatIsOpenGoesWithItsSeason()
    {
        using var events = new EventGame(level: 24, DayInSeason);
        events.TapUntil(() => events.Finger.Sees("And all season long:"), "Claim", "Tap to go on", "Go golden!", "Let's go!");
        events.LetPass(TimeSpan.FromDays(30));
        // Nothing is tapped during this wait, so the offer has to close by itself.
        events.Until(() => !events.Finger.Sees("And all season long:"));
    }

    [Fact]
    public void TheBackendCannotOpenAPassAnyMoreThatIsJustEnding()
    {
        using var events = new EventGame(level: 24, DayInSeason);
        var (id, opened, signals) = (PassOf(events).EventId, 0, new Listeners());
        events.TapUntil(
            () => PassOf(events).State.MissionIndex == 1 && !events.Finger.Sees("Golden Road") && !events.Finger.Sees("Tap to go on"),
            "Claim", "Tap to go on", "Let's go!", "close");
        events.LetPass(TimeSpan.FromDays(30));
        events.Until(() => events.Finger.Texts().Any(static text => text.StartsWith("The season is over", StringComparison.Ordinal)));
        // Listens only after the end has been announced, and only for this pass. Earlier openings,
        // such as the one for the lesson, therefore don't count.
        signals.Listen<NelvoPassAnalyticsSignal>((NelvoPassAnalyticsTypeData told) =>
        {
            if (told.Type == NelvoPassAnalyticsType.MainPopupOpened && told.EventId == id)
                opened++;
        });
        // The backend's wish to show the pass arrives while its end is still on the screen.
        SignalBus.Get<PushedLiveOpShowDataFetchedSignal>().Invoke(id, new("", SequenceKind.Lobby, ""));
        // The end is through once no event has this id any more; until then, a late opening could
        // still come.
        events.TapUntil(
            () => events.Get<INelvoPassEventsManager>().GetAllEvents().TrueForAll(one => one.Data.EventId != id),
            "Tap to collect", "Tap to go on", "Continue", "Claim", "close");
        events.Game.Host.Run(3);
        signals.End();
        Assert.Equal(0, opened);
    }

    /// <summary>The pass starts in the lobby, and may be ready while the player is still in a level.</summary>
    [Fact]
    public async Task PointsCountBeforeThePassHasStarted()
    {
        using var events = new EventGame(level: 24, DayInSeason);
        var pass = SamplePass.Read(0);
        var progress = await Prepare(events, pass);
        // Sends a state with nothing but the id and the points, before the pass has started.
        SignalBus.Get<NelvoPassStateUpdateSignal>().Invoke(
            new() { Events = [new() { State = new() { EventId = pass.EventId, CurrentAmount = 100 } }] });
        // The controller has done its part by now. The check reads the pass object itself, which
        // must have been updated in place.
        progress.Unsubscribe();
        Assert.Equal(100, pass.State.CurrentAmount);
    }

    /// <summary>The pass would end at once, since there is nothing more to earn.</summary>
    [Fact]
    public void PerksOfAFullPassLastUntilTheSeasonsEnd()
    {
        using var events = new EventGame(level: 24, DayInSeason);
        events.Get<LocalStore>().Ask = static _ => Task.FromResult(PurchaseChoice.DeliverLater);
        events.TapUntil(() => events.TryTap("OK"), Price, "Claim", "Tap to go on", "Go golden!", "Let's go!");
        events.Restart();
        events.Until(() => IsBought(events));
        var pass = PassOf(events);
        // Fills the pass without playing: the index points to the last mission, and the amount
        // equals that mission's target.
        SignalBus.Get<NelvoPassStateUpdateSignal>().Invoke(new()
        {
            Events = [new()
            {
                State = new()
                {
                    EventId = pass.EventId,
                    MissionIndex = pass.Config.Missions.Count - 1,
                    CurrentAmount = pass.Config.Missions[^1].TargetPoint,
                },
            }],
        });
        events.Game.Host.Run(3);
        events.TapUntil(static () => LifeSystemData.MaxLifeCount == 8, "Tap to collect", "Tap to go on", "Continue", "Claim", "close");
        // The offer names the number.
        Assert.Contains($"{BlueHeartsSystemData.MaxBlueLifeCount}", LocalizationUtil.GetTranslation("One more puzzle ticket"));
        events.TapUntil(
            () => events.Finger.Sees("You filled the whole pass! The season ends in"),
            "Tap to collect", "Tap to go on", "Claim", "close");
        // The popup's whole text is remembered. An hour later it must differ, because the time
        // left has gone down while the popup stays open.
        var before = Popup();
        events.LetPass(TimeSpan.FromHours(1));
        events.Until(() => Popup() != before);
        // The condition also watches: at no look until the list is empty may the usual
        // announcement of the end appear.
        events.TapUntil(() =>
        {
            Assert.DoesNotContain(events.Finger.Texts(), static text => text.StartsWith("The season is over", StringComparison.Ordinal));
            return events.Get<INelvoPassEventsManager>().GetAllEvents().Count == 0;
        }, "Tap to collect", "Tap to go on", "Continue", "Claim", "close");
        events.Restart();
        // The pass is no longer in the list, and the eight lives must have survived both that and
        // the restart.
        Assert.Equal(8, LifeSystemData.MaxLifeCount);

        // As if the player had come every day: what is outdated since a few starts only may be a mistake of the clock.
        PlayerPrefs.Current.Delete("ExpiredDataTime");
        events.Game.End();
        events.LetPass(TimeSpan.FromDays(30));
        events.Game.OpenLobby();
        events.Restart();
        // Once the season's real end has passed, the perk goes and the limit falls back from 8 to
        // 5.
        events.Until(static () => LifeSystemData.MaxLifeCount == 5);

        // Joins the texts of the end popup, which has to be open when this is called.
        string Popup() => string.Join(
            ' ',
            events.Game.Host.World.Find<NelvoPassEndPopupView>()!.SceneObject.GetAllInChildren<Text>().Select(static text => text.Value));
    }

    /// <summary>The player returns after the end, and the connection breaks before the backend can report it.</summary>
    [Fact]
    public async Task AnUnclaimedVaultIsPaidOffline()
    {
        using var events = new EventGame(level: 24, DayInSeason);
        events.TapUntil(() => events.Finger.Sees("Golden Road"), "Let's go!");
        events.TapUntil(() => !events.Finger.Sees("Golden Road") && !events.Finger.Sees("Tap to go on"), "Claim", "Tap to go on", "close");
        var (pass, rewards, claimed) =
            (SamplePass.Read(9700), events.Get<NelvoPassRewardsController>(), events.Get<IClaimableClientRewardsService>());
        var progress = await Prepare(events, pass);
        events.Get<INelvoPassBalanceDataProvider>().SetPurchased(pass.EventId, true);
        rewards.Data = pass;
        // Marks the rewards that are listed as open as claimed already, so that the wait below is
        // about the vault alone.
        rewards.GetUnclaimedRewards().ForEach(reward => claimed.AddClaimedReward(reward.Id, long.MaxValue, pass.EventType));
        events.GoOffline();
        // Nobody waits for this task. The line is already gone when it starts, and the wait below
        // keeps the host running while it works.
        progress.TryEndAsync(isEligibleForEndFlow: true).Forget();
        events.Until(() => claimed.IsRewardAlreadyClaimed(rewards.GetBonusVaultReward().Id));
    }

    /// <summary>Otherwise the pass would wait for the money forever.</summary>
    [Fact]
    public void APurchaseThatBreaksDownHasFailed()
    {
        using var events = new EventGame(level: 24, DayInSeason);
        var (signals, failed) = (new Listeners(), "");
        // The signal is listened to under the offer's id, "pass", and the check compares its other
        // value, "gold". This shows that the offer itself was handed on.
        signals.Listen<NelvoPassOfferPurchaseFailedSignal>((NelvoPassOfferData offer) => { failed = offer.Sku; }, "pass");
        // The missing services make the purchase break down inside. It must turn that into a
        // signal, because an exception would end the test here.
        new NelvoPassPurchaseService(products: null!, balance: null!, events: null!, time: null!, events.Get<ILogger>())
            .Purchase(new NelvoPassOfferData { Id = "pass", Sku = "gold" });
        signals.End();
        // The errors that the breakdown has written are expected, so they are removed before the
        // game is disposed of.
        events.Game.Errors.Clear();
        Assert.Equal("gold", failed);
    }

    /// <summary>In such a season, the perks are all that the buyer gets at once.</summary>
    [Fact]
    public void TheFirstStepShowsThePerksWhereNothingElseComesWithThePurchase()
    {
        using var host = NewHost();
        // Both perks share one picture, so the check holds if the row shows either of them.
        var (perk, row) = (Pieces.Picture("heart"), new NelvoPassMissionEntryView(static (_, _, _) => { }, static (_, _, _) => { }, isFirst: true));
        host.World.Add(row.SceneObject);
        row.SetData(new NelvoPassMissionItemData(new NelvoPassMission(), new SeasonPassLine())
        {
            perkAssets = new() { [NelvoPassLiveOpConst.UpgradeLivesPerk] = perk, [NelvoPassLiveOpConst.GoldenAvatarPerk] = perk },
        });
        Assert.Contains(row.SceneObject.GetAllInChildren<Image>(), image => image.Sprite == perk);
    }

    /// <summary>
    /// The rows lie on both sides of the borders: 399 and 400 points are missions 3 and 4. Beyond
    /// 9,400 points the amounts fit 200 coins for each full 300 points: 12,399 has nine of them and
    /// gives 1,800, and 12,400 has ten and gives 2,000.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 0)]
    [InlineData(399, 3, 0)]
    [InlineData(400, 4, 0)]
    [InlineData(9400, 25, 0)]
    [InlineData(9700, 26, 200)]
    [InlineData(12399, 34, 1800)]
    [InlineData(12400, 34, 2000)]
    public void PointsLeadAlongTheMissionsIntoTheVault(int points, int mission, int coins)
    {
        using var host = new Engine.Hosting.GameHost();
        var pass = SamplePass.Read(points);
        Assert.Equal((mission, coins), (pass.State.MissionIndex, NelvoPassUtils.GetAccumulatedBonusVault(pass)));
        // Only 12,400 points complete the pass. At 12,399 the mission index is 34 as well, so the
        // index alone doesn't tell.
        Assert.Equal(points == 12400, NelvoPassUtils.IsNelvoPassCompleted(pass));
    }

    /// <summary>Returns a pass that nobody has begun.</summary>
    private static async Task<NelvoPassProgressController> Prepare(EventGame events, NelvoPassLiveOpData pass)
    {
        var progress = events.Get<NelvoPassProgressController>();
        // The sample borrows the running season's theme before its pictures are requested, so the
        // order of these lines matters.
        pass.Theme = PassOf(events).Theme;
        progress.Assets.GetAssetDownloadHandler(pass);
        var isReady = progress.TryInitializeAsync(pass);
        // Until drives the host while the task is pending. Awaiting the task first would leave
        // nobody to move the host on.
        events.Until(() => isReady.IsCompleted);
        Assert.True(await isReady);
        return progress;
    }

    /// <summary>
    /// Waits for the season and returns the first event's data. The list is asked anew at each
    /// call, so after a change of season this is another pass; tests that need the old one keep its
    /// id.
    /// </summary>
    private static NelvoPassLiveOpData PassOf(EventGame events)
    {
        events.Until(() => events.Get<INelvoPassEventsManager>().GetAllEvents().Count > 0);
        return events.Get<INelvoPassEventsManager>().GetAllEvents()[0].Data;
    }

    private static int MagnetsOf(EventGame events) =>
        events.Get<IBoosterInventoryService>().GetBoosterHandler(BoosterType.Magnet).BoosterViewData.Amount.Value;

    /// <summary>
    /// Asks about the pass that is running now, so a purchase in an earlier season doesn't count.
    /// </summary>
    private static bool IsBought(EventGame events) => events.Get<INelvoPassBalanceDataProvider>().IsPurchased(PassOf(events).EventId);
}
