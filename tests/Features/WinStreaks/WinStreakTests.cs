/*
 * Plays the game in a simulated host to check two kinds of win streak: one that counts wins in a
 * row and pays prizes at certain counts, and one whose step decides which presents fall into the
 * next level. A test usually starts an EventGame, brings about wins, then reads the services, the
 * texts that the finger sees and the names of reported events. Wins come either from the Win
 * helper, which only raises progress and the win event, or from a level that is really entered
 * when a level or its win screen matters. Player data and signals are reached through statics, so
 * games are disposed at the end of a test and listeners are taken off again. Services belong to
 * the running game and are fetched anew after a restart.
 */
using System.Numerics;
using Core.Event;
using Data.DataBaseNS;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.NewLiveEvents.Scripts.LiveOpsFeatureFlag;
using Modules.Prebooster;
using Modules.SuperBooster;
using Modules.UI.WinStreak.Scripts.CalendricWinStreak;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Inputs;
using Nelvora.Features.WinStreaks.Screens;
using Nelvora.Features.WinStreaks.Streak;
using Nelvora.Game.Gallery;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Boosters;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.LevelScreens.Commands;
using Nelvora.Game.Lobby.Bubbles;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Nelvora.Game.Outside;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.States;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Nelvora.Features.Tests.WinStreaks;

/// <summary>
/// Some numbers recur in these tests: four days are enough to end a calendar streak, its prizes
/// include a lightning at three wins and a chest at fifteen, and step 2 of the level streak puts
/// four presents into a level.
/// </summary>
public sealed class WinStreakTests() : FeatureTests(typeof(WinStreakService).Assembly)
{
    /// <summary>The third win in a row pays a lightning.</summary>
    [Fact]
    public void ThreeWinsPay_ALostLevelEndsTheStreak()
    {
        using var events = new EventGame();
        // The number of lightnings is read before the first win, because the player may own some
        // already and only the growth is checked.
        var (streak, bolts) = (events.Get<WinStreakService>(), Lightnings);
        // Before a win the strip names the next prize step, 3. After the first win it shows the
        // count 1 beside it.
        events.Until(() => events.Finger.Sees("Win streak") && events.Finger.Sees("3"));
        Win();
        events.Until(() => events.Finger.Sees("1") && events.Finger.Sees("3"));
        Win();
        // A daily level doesn't count.
        EventManager.InvokeLevelWonEvent(new LevelWinParams(GameState.DAILYQUEST));
        // Two real wins give 2. Had the daily level counted, the streak would stand at 3 and the
        // lightning would already be paid.
        Assert.Equal((2, bolts), (streak.GetCurrentWinStreakCount(), Lightnings));
        Win();
        Assert.Equal(bolts + 1, Lightnings);

        events.Restart();
        // The service is fetched again, so that the count of 3 must come from saved data and not
        // from the object of the earlier run.
        streak = events.Get<WinStreakService>();
        Assert.Equal(3, streak.GetCurrentWinStreakCount());
        EventManager.InvokeLevelCancelledEvent(new LevelCancelParams(GameState.NORMALSEQUENCE));
        // A cancelled level sets the count from 3 to 0 but leaves the record at 3.
        Assert.Equal((0, 3), (streak.GetCurrentWinStreakCount(), streak.GetMaxWinStreakRecord()));
        // The prize is looked up by the step that is asked for, not by the current count, which is
        // 0 here.
        Assert.False(streak.TryGetRewardAtStreak(2, out _));
        Assert.True(streak.TryGetRewardAtStreak(3, out _));
    }

    [Fact]
    public void TheStreakFollowsItsPlayer_AndNobodyElseGoesOnWithIt()
    {
        using var phone = new EventGame();
        phone.Game.Account.SignIn("Anna");
        Win();
        Win();
        Win();
        // The phone may only be closed when none of its state versions is still unsent, or the
        // tablet could receive a streak with fewer than three wins. The "is var" pattern matches
        // whatever the model is and just gives it a name.
        phone.Until(static () => StatesVersionData.Instance.model is var versions && !versions.Versions.Keys.Any(versions.IsUnsent));
        phone.Game.End();

        using var tablet = new EventGame(phone, level: 4, link: "");
        Win();
        // The tablet has its own streak of one win before Anna signs in there.
        Assert.Equal((1, 1), Streak(tablet));
        tablet.Game.Account.Ask("Anna");
        tablet.Game.Account.Change(() => tablet.Game.Account.Answer("Continue"));
        // Anna's streak replaces that of the tablet. Adding them would give 4, and keeping the
        // local one would give 1.
        Assert.Equal((3, 3), Streak(tablet));
        tablet.Game.Account.Leave();
        // After she leaves, the tablet's own streak is back with its one win, so it must have been
        // kept aside and not overwritten.
        Assert.Equal((1, 1), Streak(tablet));

        // Looks up the service at each call, so no object from before a change of account is read.
        // The pattern matches in any case, hence the default branch only completes the expression.
        static (int Wins, int Record) Streak(EventGame game) =>
            game.Get<IWinStreakService>() is var streak ? (streak.GetCurrentWinStreakCount(), streak.GetMaxWinStreakRecord()) : default;
    }

    /// <summary>Otherwise the prizes of the streak would be paid again, although the player has kept them.</summary>
    [Fact]
    public void AWinStaysInTheStreak_AfterThePlayerContinuedOnAnotherDevice()
    {
        using var events = new EventGame(level: 15);
        Win();
        events.EnterLevel();
        events.GoOnElsewhere();
        // The level is won here after the player has gone on elsewhere, which is the conflict that
        // the welcome dialog then asks about.
        LevelManager.Instance!.LevelWin(new LevelWinParams(GameState.NORMALSEQUENCE));
        events.Until(() => events.Finger.Sees("Welcome back!"));
        // Read after the win and before the answer, so the amount includes what the win paid.
        // Equal coins later mean that continuing neither took them away nor paid them twice.
        var coins = PlayerData.Coin;
        events.TapUntil(() => events.Finger.Sees("Play"), "Continue");
        // One win from the helper and one from the level make 2. The same check after the restart
        // shows that the result was also saved.
        Assert.Equal((2, coins), (events.Get<IWinStreakService>().GetCurrentWinStreakCount(), PlayerData.Coin));
        events.Restart();
        Assert.Equal((2, coins), (events.Get<IWinStreakService>().GetCurrentWinStreakCount(), PlayerData.Coin));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ALevelThatWasNeverShownBreaksNoStreak(bool cannotBeBuilt)
    {
        using var events = new EventGame(level: 12);
        Win();
        Win();
        // Sets the step by hand, so that the expected 2 doesn't depend on how many steps the two
        // wins bring at this level.
        events.Get<ILevelWinStreakService>().SetStep(2);
        // An exception in a subscriber of this signal stops the level from being built. Without it
        // the level opens normally.
        if (cannotBeBuilt)
            SignalBus.Get<LevelPreAttemptSignal>().Subscribe(Fail);
        GameStateManager.Instance!.StartGame(GameState.NORMALSEQUENCE);
        // A level that fails sends the player back to the lobby, while the other case waits until
        // the level is really running.
        events.Until(
            () => cannotBeBuilt
                ? events.Get<IGameStateManager>().GameState == GameState.LOBBY
                : LevelManager.Instance is { levelState: LevelState.InLevel });
        // The signal is reached through a static bus, so a handler left on it would go on throwing
        // at later level starts.
        SignalBus.Get<LevelPreAttemptSignal>().Unsubscribe(Fail);
        if (cannotBeBuilt)
            events.Game.AssertFailed("the board is broken");
        events.Game.End();
        // Removed after the end and before the lobby opens, so that the next start finds no saved
        // level to go on with. File.Delete accepts a missing file, which matters if the failed
        // level never wrote one.
        File.Delete(events.Game.PathOf("LevelSnapshot.bin"));
        events.Game.OpenLobby();
        // Neither the wins in a row nor the step of the presents may drop, since the player lost
        // nothing that was on the screen.
        Assert.Equal((2, 2), (events.Get<WinStreakService>().GetCurrentWinStreakCount(), events.Get<ILevelWinStreakService>().GetCurrentStep()));

        static void Fail() => throw new InvalidDataException("the board is broken");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheNextStreakBeginsWhenTheTimeIsUp(bool isInLevel)
    {
        using var events = new EventGame();
        for (var wins = 0; wins < 3; wins++)
            Win();
        events.Restart();
        // One case lets the time run out in the lobby, the other in a running level.
        if (isInLevel)
            events.TapUntil(static () => LevelManager.Instance is { levelState: LevelState.InLevel }, "Play");
        events.LetPass(TimeSpan.FromDays(4));
        // The wait is the check itself: the old count must be gone and a new streak must be active
        // at the same time.
        events.Until(
            () => events.Get<IWinStreakService>().GetCurrentWinStreakCount() == 0 && events.Get<IWinStreakService>().IsActiveAfterOneLevel());
    }

    [Fact]
    public void AStreakThatBeginsDuringALevelIsReportedAsSeenOnlyInTheLobby()
    {
        using var events = new EventGame();
        Win();
        events.EnterLevel();
        events.LetPass(TimeSpan.FromDays(4));
        events.Until(() => events.Get<IWinStreakService>().GetCurrentWinStreakCount() == 0);
        // The new streak has begun, as its count is 0, but the one report is still that of the
        // first streak. Assert.Single with a value counts only entries equal to it, so other
        // reports don't disturb.
        Assert.Single(events.Game.Told, "badge_in");
        // Winning brings the player out of the level, and only then comes the second report.
        events.WinRunningLevel();
        Assert.Equal(2, events.Game.Told.Count(static name => name == "badge_in"));
    }

    [Fact]
    public void AGameThatStaysOpenForWeeksHasAStreakAllTheTime()
    {
        using var events = new EventGame();
        // Three weeks span several streaks. Going day by day catches a gap between two of them,
        // which a single jump to the end could step over.
        for (var day = 0; day < 21; day++)
        {
            events.LetPass(TimeSpan.FromDays(1));
            events.Game.Host.Run(2);
            Assert.True(events.Get<IWinStreakService>().IsActiveAfterOneLevel());
            // Each day ends with a return to the lobby, after the check, so the check sees the
            // state that the passing time alone has left.
            SignalBus.Get<ReturnToLobbySignal>().Invoke();
        }
    }

    [Fact]
    public void PrizesInViewStayAsTheyWerePromised()
    {
        using var events = new EventGame();
        // Takes the prize of step 3 out of the saved event. If the steps were built again from the
        // configuration at the restart or at the win, the prize would be back and the last line
        // would fail.
        CalendricWinStreakData.Instance.model.currentEvent!.calendricWinStreakQuestSteps!.RemoveAll(static step => step.streakStep == 3);
        CalendricWinStreakData.SaveData();
        events.Restart();
        Win();
        Assert.False(events.Get<WinStreakService>().TryGetRewardAtStreak(3, out _));
    }

    [Theory]
    [InlineData("win streak")]
    [InlineData("Win streak")]
    public void ItsPopupExplains(string stripOrItsName)
    {
        using var events = new EventGame();
        Win();
        events.Tap(stripOrItsName);
        events.Until(() => events.Finger.Sees("Win levels in a row to get prizes!"));
        // Assert.Single also hands back the one popup, and fails if the tap opened none or two.
        var popup = Assert.Single(events.Game.Host.World.FindAll<WinStreakInfoPopUp>()).SceneObject;
        Assert.Equal(2, Ones());
        // The popup stays open while the streak ends. The count falls to 0, so one of the two
        // texts "1" goes and only that of the first step remains.
        events.LetPass(TimeSpan.FromDays(4));
        events.Until(() => Ones() == 1);

        // The first step, and the number of wins.
        int Ones() => popup.GetAllInChildren<Text>().Count(static text => text is { ShownText: "1", SceneObject.ActiveInHierarchy: true });
    }

    [Fact]
    public void PlayingFromThePopupIsReported()
    {
        using var events = new EventGame();
        Win();
        events.Tap("win streak");
        events.Until(() => events.Finger.Sees("Win levels in a row to get prizes!"));
        events.Game.Host.Run(1);
        // The first tap plays from the streak popup, the second from the popup before the level.
        // Both the click and the closing must be reported.
        events.Finger.Tap("Play");
        events.Game.Host.Run(1);
        // It stays behind the popup before the level, and goes with it.
        events.Finger.Tap("Play");
        events.Game.Host.Run(2);
        events.Game.AssertTold("special_event_popup_clicked", "special_event_popup_closed");
    }

    /// <summary>The fifteenth win in a row pays a chest.</summary>
    [Fact]
    public void AChestTellsWhatIsInIt()
    {
        using var events = new EventGame();
        // Thirteen wins stop short of the fifteenth, so the chest is still ahead and can be tapped
        // for its contents.
        for (var wins = 0; wins < 13; wins++)
            Win();
        events.Tap("win streak");
        events.Until(() => events.Finger.Sees("Win levels in a row to get prizes!"));
        events.Game.Host.Run(1);
        events.Finger.Tap("chest");
        events.Game.Host.Run(0.5f);
        Assert.True(events.Finger.Sees("x2"));
        events.Game.AssertTold("tooltip_opened");
        // Groups the recorded outside calls by name. Single then demands that the one tap on the
        // strip was reported exactly once.
        var counted = events.Get<OutsideServices>().Last.ToLookup(static call => call.What, static call => call.Values);
        Assert.Contains("\"timeLeft\":", counted["OnWinStreakLobbyClick"].Single());
    }

    [Fact]
    public void AStoredStreakBeyondTheRecordIsReportedAtTheStart()
    {
        using var events = new EventGame();
        // Writes a state in which the count of 5 is above the record of 3, and saves it for the
        // next start to find.
        var streak = CalendricWinStreakData.Instance.model;
        (streak.currentWinCount, streak.maxWinStreakRecord) = (5, 3);
        CalendricWinStreakData.SaveData();
        // The first start raises the record to 5 and reports it. The second finds both equal and
        // must stay silent, which is why one report is expected after two starts.
        for (var start = 0; start < 2; start++)
            events.Restart();
        Assert.Single(events.Game.Told, "WinStreakRecordBroken");
        Assert.Equal(5, events.Get<IWinStreakService>().GetMaxWinStreakRecord());
    }

    [Fact]
    public void AChestOpensInTheColourThatItHadOnTheStrip()
    {
        using var events = new EventGame();
        // The fifteenth win, which pays the chest, has to happen in a real level, because the
        // helper opens no win screen.
        for (var wins = 0; wins < 14; wins++)
            Win();
        events.EnterLevel();
        LevelManager.Instance!.LevelWin(new LevelWinParams(GameState.NORMALSEQUENCE));
        // Taps whichever of the two texts is there until the red chest appears. An image may have
        // no sprite yet, hence the null check.
        events.TapUntil(
            () => events.Game.Host.World.FindAll<Image>().Any(static image => image.Sprite?.Name == "chestBox of red"),
            "Tap to collect",
            "Tap to go on");
    }

    [Fact]
    public void AGiftLeavesTheWinScreenTickedOff()
    {
        using var events = new EventGame();
        Win();
        Win();
        events.EnterLevel();
        // Makes sure that no tick is there before the win, otherwise the wait below would prove
        // nothing.
        Assert.False(IsTicked());
        LevelManager.Instance!.LevelWin(new LevelWinParams(GameState.NORMALSEQUENCE));
        // The bar counts the same wins as the flame.
        events.TapUntil(() => IsTicked() && events.Finger.Sees("3/3"), "Tap to collect");

        // Searches the whole world by the name of the scene object, not just the win screen.
        bool IsTicked() => events.Game.Host.World.FindAll<Image>().Any(static image => image.SceneObject.Name == "check");
    }

    [Fact]
    public void TheWinScreenTellsWhatTheNextPrizeIsGoodFor()
    {
        using var hand = new ScreenHost();
        hand.Game.World.Add(WinScreenWinStreak.Sixth());
        // No game runs here, so the part that displays text bubbles is put into the world by hand
        // beside the win screen.
        hand.Game.World.Add(new TextBubbleDisplayerManager().SceneObject);
        hand.Run(0.1f);
        hand.Tap("prize");
        Assert.True(hand.Shows("Pulls everything nearby\ninto the hole."));
    }

    [Fact]
    public void TheStreakWithoutACalendarPaysEveryThirdWin()
    {
        using var events = new EventGame();
        // The kind of streak is switched while the game is already running, so the service has to
        // be told to update its data before it follows the new rule.
        LiveOpsFeatureFlagConfigData.InitializeWinStreakFeatureToggle(global::Core.NewInitializationFlow.WinStreakKind.Default);
        var streak = events.Get<WinStreakService>();
        streak.UpdateLocalData();
        // The range runs from 0 to 9. A count of 0 answers with a prize too, like 3, 6 and 9.
        Assert.Equal([0, 3, 6, 9], Enumerable.Range(0, 10).Where(count => streak.TryGetRewardAtStreak(count, out _)));
        for (var wins = 0; wins < 4; wins++)
            Win();
        Assert.Equal(4, streak.GetCurrentWinStreakCount());
        // The lobby shows the next prize, and the streak starts again while the player watches.
        events.Until(() => events.Finger.Sees("6"));
        // Four wins lie between the prizes at 3 and 6, so the lobby shows 6. After 48 hours the
        // count is 0 and the next prize is 3 again.
        events.LetPass(TimeSpan.FromHours(48));
        events.Until(() => events.Finger.Sees("3") && !events.Finger.Sees("6"));
        Assert.Equal(0, streak.GetCurrentWinStreakCount());
        Assert.True(streak.TryGetRemainingDurationAsSeconds(out var seconds));
        // The new streak has time left, but no more than its full 48 hours, or 172800 seconds.
        Assert.InRange(seconds, 1, 48 * 3600);
    }

    /// <summary>A player who doesn't see them may pay for the same.</summary>
    [Fact]
    public void ItsPresentsAreShownAlsoWhileTheSuperBoosterIsExplained()
    {
        using var events = new EventGame(level: 21);
        // Marks the streak's own tutorial as seen and that of the super booster as unseen, so that
        // the explanation on the screen is the super booster's.
        events.Get<ILevelWinStreakService>().SetTutorialShownState(true);
        events.Get<ISuperBoosterService>()
            .GetHandlerByName(SuperBoosterConsts.SuperChameleon)!
            .SetTutorialState(TutorialIdMap.SuperBoosterInfo, false);
        events.Get<ILevelWinStreakService>().SetStep(2);
        events.Finger.Tap("Play");
        events.Until(() => events.Finger.Texts().Any(static text => text.StartsWith("Every win charges it.", StringComparison.Ordinal)));
        Assert.True(events.Finger.Sees("Lucky start"));
    }

    [Fact]
    public void TheNextLevelBeginsWithItsPresentsInFrontOfTheHole_WhichMustSwallowThem()
    {
        using var events = new EventGame(level: 12);
        events.Get<ILevelWinStreakService>().SetStep(2);
        events.Finger.Tap("Play");
        events.Until(() => events.Finger.Sees("Lucky start"));
        // The streak is explained once.
        events.Until(() => events.Finger.Sees("Tap to go on"));
        events.TapUntil(() => !events.Finger.Sees("Tap to go on"), "Tap to go on");
        events.Game.Host.Run(1);
        events.Finger.Tap("Play");
        // Belts are also new to the player.
        events.Tap("Tap to go on");
        events.Until(() => Presents(events) == 4);
        var touch = events.Game.Host.Part<TouchInput>();
        var level = events.Get<IHoleGameController>();
        var (hole, items) = (level.LevelView!.PlayerView, level.CurrentLevelState!.Items.Values);
        events.Game.Host.Run(2);
        // The list keeps hold of the item objects, so their Consumed flags can still be read after
        // the hole has swallowed them.
        var presents = items.Where(static item => item.Id.StartsWith("Prebooster", StringComparison.Ordinal)).ToList();
        Assert.All(presents, static present => Assert.False(present.Consumed));
        // Each present must lie outside the hole, at least one radius from its centre, yet no more
        // than 12 units away.
        Assert.All(presents, present => Assert.InRange(
            Vector3.Distance(level.LevelView.ItemsView.GetItemPosition(present.Index), hole.PlayerPosition), hole.HoleRadius, 12));
        // Steers to the first present not yet swallowed and stops when none is left. At most 200
        // rounds of 0.1 seconds give 20 seconds of play, so a present out of reach fails the test
        // instead of hanging it.
        for (var i = 0; i < 200 && presents.Find(static present => !present.Consumed) is { } next; i++)
        {
            // The direction on the ground, X and Z, becomes a drag of 100 on the screen from a
            // fixed point. A way of (3, 0, 4) has the unit direction (0.6, 0.8), so the finger
            // moves from (225, 600) to (285, 680).
            var way = level.LevelView.ItemsView.GetItemPosition(next.Index) - hole.PlayerPosition;
            touch.Press(new Vector2(225, 600));
            touch.MoveTo(new Vector2(225, 600) + Vector2.Normalize(new(way.X, way.Z)) * 100);
            events.Game.Host.Run(0.1f);
        }
        touch.Release(new Vector2(225, 400));
        Assert.All(presents, static present => Assert.True(present.Consumed, present.Id));
    }

    /// <summary>The win that unlocks the presents brings none. The first step is a gift, and there are three steps.</summary>
    [Fact]
    public void EachWinBringsMorePresents_UntilALevelIsGivenUp()
    {
        using var events = new EventGame(level: 9);
        var (streak, steps) = (events.Get<ILevelWinStreakService>(), new List<int>());
        while (steps.Count < 5)
        {
            events.EnterLevel();
            // The step is read inside the level and before its win, so each entry shows what the
            // earlier wins have brought. The fifth entry repeats 3, since the step doesn't go
            // beyond it.
            steps.Add(streak.GetCurrentStep());
            events.WinLevel();
        }
        Assert.Equal([0, 1, 2, 3, 3], steps);
        events.EnterLevel();
        // Asked before quitting, because afterwards the step is 0 and there is nothing left to
        // lose.
        Assert.True(streak.HasRewardsToLoose());
        new QuitLevelCommand().Execute();
        Assert.Equal((0, 0), (streak.GetCurrentStep(), events.Get<IGeneralLevelWinStreakService>().GetGeneralLevelWinStreak()));
    }

    /// <summary>A level that can continue at the next start costs nothing. Otherwise it is lost, with everything that depends on it.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ClosingTheGameInALevelGivesItUp(bool goesOn)
    {
        using var events = new EventGame(level: 23);
        events.Configure("featureToggles.level_recovery_mode", goesOn);
        // Gives the super booster a high streak of its own, so that it is active in the level. The
        // restart makes the game load this and the changed setting.
        SuperBoosterData.Instance.model.SuperBoosterByName![SuperBoosterConsts.SuperChameleon].LevelWinStreak = 99;
        SuperBoosterData.SaveData();
        events.Restart();
        Win();
        Win();
        // Brings the step to 2, the same as the count of wins, so that one expected number serves
        // for both.
        events.Get<ILevelWinStreakService>().SetStep(2);
        events.EnterLevel();
        Assert.True(events.Get<SuperboosterService>().Handler.IsActiveState());
        // The game is closed in the middle of the level, without a win, a loss or a quit.
        events.Game.End();
        events.Game.Start();
        // With recovery the game comes back into the paused level, without it into the lobby.
        events.Until(() => events.Finger.Sees(goesOn ? "Paused" : "Play"));
        var kept = goesOn ? 2 : 0;
        Assert.Equal(
            (kept, kept),
            (events.Get<ILevelWinStreakService>().GetCurrentStep(), events.Get<IWinStreakService>().GetCurrentWinStreakCount()));
        Assert.Equal(goesOn, events.Get<SuperboosterService>().Handler.IsActiveState());
        // A level that is given up costs one life as well as both streaks and the super booster.
        Assert.Equal(goesOn ? 0 : 1, LifeSystemData.MaxLifeCount - LifeSystemData.CurrentLifeCount);
    }

    [Fact]
    public void APresentIsReportedAsUsed_AlsoInALevelThatGoesOn()
    {
        using var events = new EventGame(level: 15);
        events.Get<ILevelWinStreakService>().SetStep(2);
        events.EnterLevel();
        events.TapUntil(() => Presents(events) == 4, "Tap to go on");
        events.Game.Host.Run(1);
        events.Game.End();
        events.Game.Start();
        events.Until(() => events.Finger.Sees("Paused"));
        var used = new List<PreBoosterKind>();
        var signals = new Listeners();
        // Listens only after the second start, so the report must come from the level that was
        // restored.
        signals.Listen<PreBoosterUsedInLevelSignal>((PreBoosterKind kind) => used.Add(kind));
        var (index, present) = events.Get<IHoleGameController>().CurrentLevelState!
            .Items.First(static item => item.Value.Id == "PreboosterLightning");
        // Raises the signal that an item was swallowed, with the index and name of the restored
        // lightning, instead of steering the hole there.
        SignalBus.Get<HoleGameItemConsumedSignal>().Invoke(index, present.Id);
        // Taken off before the assertion, so that a failure doesn't leave the listener behind.
        signals.End();
        Assert.Equal([PreBoosterKind.Lightning], used);
    }

    /// <summary>They are saved as soon as they come, while they fall, and once more when they lie there.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(4)]
    public void PresentsDoNotHangInTheAir_WhenTheGameIsClosedBeforeTheHoleMoves(float secondsLater)
    {
        using var events = new EventGame(level: 15);
        events.Get<ILevelWinStreakService>().SetStep(2);
        events.EnterLevel();
        events.TapUntil(() => Presents(events) == 4, "Tap to go on");
        // With 0 the game is closed while the presents still fall, with 4 when they have landed.
        events.Game.Host.Run(secondsLater);
        events.Game.End();
        events.Game.Start();
        events.Until(() => events.Finger.Sees("Paused"));
        events.Game.Host.Run(2);
        // One case goes on playing and the other stays paused, and in both the presents must end
        // up on the ground.
        if (secondsLater == 0)
            events.Finger.Tap("Continue");
        events.Game.Host.Run(2);
        var game = events.Get<IHoleGameController>();
        // The height of each present must be within 1 of the ground level 0. One that was restored
        // where it hung would be above that.
        Assert.All(
            game.CurrentLevelState!.Items.Values.Where(static item => item.Id.StartsWith("Prebooster", StringComparison.Ordinal)),
            present => Assert.InRange(game.LevelView!.ItemsView.GetItemPosition(present.Index).Y, -1, 1));
    }

    [Fact]
    public void AnHourglassThatEasesTheLevelIsReportedAsUsed()
    {
        using var events = new EventGame(level: 15);
        events.Get<ILevelWinStreakService>().SetStep(3);
        events.EnterLevel();
        var items = events.Get<IHoleGameController>().CurrentLevelState!;
        // Puts in an hourglass that carries the IsDlbTreatment flag. The flag later finds its
        // index, since the name alone wouldn't tell it from an hourglass of the streak.
        items.AddItem(new("PreboosterHourglass", default, default(Vector3), 1, false, -1, -1, 0, false) { IsDlbTreatment = true });
        var used = new List<PreBoosterKind>();
        var signals = new Listeners();
        signals.Listen<PreBoosterUsedInLevelSignal>((PreBoosterKind kind) => used.Add(kind));
        SignalBus.Get<HoleGameItemConsumedSignal>().Invoke(items.Items.Single(static item => item.Value.IsDlbTreatment).Key, "PreboosterHourglass");
        signals.End();
        Assert.Equal([PreBoosterKind.Hourglass], used);
    }

    /// <summary>
    /// Reads the saved inventory anew at each use, so a caller who wants to compare must keep the
    /// earlier amount.
    /// </summary>
    private static int Lightnings => NewPreboosterData.Instance.model.InventoryData[PreBoosterKind.Lightning].Amount;

    /// <summary>
    /// Counts by the beginning of the name and gives 0 while no level is loaded, so it can be
    /// polled while a level is still opening. Swallowed presents count for as long as they are in
    /// the list.
    /// </summary>
    private static int Presents(EventGame events) =>
        events.Get<IHoleGameController>().CurrentLevelState?.Items.Values.Count(
            static item => item.Id.StartsWith("Prebooster", StringComparison.Ordinal))
        ?? 0;

    /// <summary>
    /// Wins without playing: no level is loaded and no win screen appears. Progress goes up before
    /// the event, so its listeners see the new level, and both changes happen inside one
    /// SaveTogether call.
    /// </summary>
    private static void Win() => BaseData.SaveTogether(static () =>
    {
        PlayerData.Progress++;
        EventManager.InvokeLevelWonEvent(new LevelWinParams(GameState.NORMALSEQUENCE));
    });
}
