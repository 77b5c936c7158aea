/*
 * Plays the whole game, breaks a level off at a chosen moment and checks what the next start
 * restores, gives back or forgets. A typical test enters a level through EnterLevel, waits for a
 * save with WaitUntilKept or for the Snapshot file, closes the game with End and begins again with
 * Start or OpenLobby. The two runs share the stored files, so a level must be saved before End if
 * it is expected back. Where DieHere is called during an event, the run still goes on in memory
 * until End, and the checks after the restart expect nothing that came after that call.
 */
using System.Numerics;
using Core.Event;
using Core.Signal;
using Data.DataBaseNS;
using Levels;
using Modules.Booster.Scripts;
using Modules.HoleGame.Runtime.Balance;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.Level.Scripts;
using Modules.Level.Scripts.Service;
using Modules.Prebooster;
using Modules.RewardMultiplier;
using Modules.UI.Settings.Scripts;
using Nelvora.Core;
using Nelvora.Core.Files;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Boards;
using Nelvora.Game.Analytics;
using Nelvora.Game.Boosters;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Nelvora.Game.Levels.Recovery;
using Nelvora.Game.LevelScreens.Commands;
using Nelvora.Game.Masters;
using Nelvora.Game.Tests.LevelScreens;
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using Quillfen.Nelvora.AreYouSureV2.Runtime.Signals;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.LevelContinuePause.Runtime;
using Quillfen.Nelvora.TriggerResolver.Signals;
using Quillfen.Nelvora.Tutorial;

namespace Nelvora.Game.Tests.GameLoop;

/// <summary>Levels that are interrupted, or whose end is.</summary>
public sealed class BrokenLevelTests : IDisposable
{
    /// <summary>
    /// Progress starts at 3, and the checks rely on it: a level that was merely interrupted must
    /// leave it at 3, a won one raises it to 4.
    /// </summary>
    private readonly WholeGame _game = new(static () => PlayerData.Progress = 3) { HasDailyGifts = true };

    public void Dispose() => _game.Dispose();

    private static float TimeLeft => ServiceLocator.Get<ITimeBaseLevelDataController>()!.GetRemainingTime();
    /// <summary>
    /// Null as long as no controller is registered or no level is loaded, so a wait can poll it
    /// right after a start. TimeLeft, in contrast, needs its controller to exist.
    /// </summary>
    private static HoleGameLevelState? Level => ServiceLocator.Get<IHoleGameController>()?.CurrentLevelState;

    [Fact]
    public void AnInterruptedLevelContinuesWhereItWas()
    {
        EnterLevel();
        // The nine items nearest to the hole's starting point. ToList fixes the choice before
        // anything is eaten. These objects belong to the first run, so the checks after the
        // restart use their Index to find the items of the new Level.
        var eaten = Level!.Items.Values.OrderBy(static item => Vector3.Distance(item.SpawnPosition, Level!.SpawnPosition)).Take(9).ToList();
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Invoke();
        foreach (var item in eaten)
            SignalBus.Get<HoleGameItemEnteredHoleSignal>().Invoke(item.Index, item.Id);
        _game.Host.Run(4);
        // The save happens at some moment of the wait that follows, so the time it holds lies
        // between this reading and the one after the wait. The restored time is therefore checked
        // against that range and not against one value.
        var (before, xp) = (TimeLeft, Level.PlayerXp.Value);
        WaitUntilKept();
        var after = TimeLeft;
        var prints = Prints();
        Assert.NotEmpty(prints);
        _game.End();

        _game.Start();
        // Waits just for the level's data and not yet for InLevel, so that the restored time is
        // read as early as possible, before the clock could run below the range.
        _game.Until(static () => Level != null);
        Assert.All(eaten, static item => Assert.True(Level!.Items[item.Index].Consumed));
        Assert.Equal(xp, Level!.PlayerXp.Value);
        Assert.InRange(TimeLeft, after, before);
        _game.Until(static () => LevelManager.Instance is { levelState: LevelState.InLevel });
        _game.Host.Run(3);
        // Neither a life nor progress may be lost by the break: lives are still 5 and Progress is
        // still 3.
        Assert.Equal((5, 3), (LifeSystemData.CurrentLifeCount, PlayerData.Progress));
        Assert.Equal(prints, Prints());
        // It waits under the settings, which is no play.
        var played = Played();
        _game.Host.Run(2);
        Assert.Equal(played, Played());
        _game.Finger.Tap("Continue");
        _game.Host.Run(2);
        // Of the 2 seconds run after the tap, at least 1 must count, since the popup may need a
        // moment to close, and hardly more than 2 can.
        Assert.InRange(Played() - played, 1, 2.1f);

        // A restart must begin with the untouched board, so the nine items that the snapshot held
        // as consumed have to be back.
        LevelManager.Instance!.LevelRestart(new LevelEntranceDetails(GameState.NORMALSEQUENCE));
        Assert.All(eaten, static item => Assert.False(Level!.Items[item.Index].Consumed));
        Assert.Equal([], _game.Errors);

        static float Played() => NelvoApplication.RootContainer.Resolve<ILevelUpdateRunner>().TimeSinceLevelStart;

        // Sorted by X, so that the prints of both runs can be compared place by place, whatever
        // order the renderer holds them in.
        Vector3[] Prints() => [.. _game.Host.Part<BoardRenderer>().Prints.Places.OrderBy(static place => place.X)];
    }

    [Fact]
    public void TheRestOfATimeFreezeIsReturnedAsTime()
    {
        EnterLevel();
        ServiceLocator.Get<IHoleGameBoosterController>()!.TryUseBooster(BoosterType.TimeFreeze, 8);
        // While the clock stands still, nothing else saves the level again.
        WaitUntilKept(times: 1);
        // The save before this one may still show the level without the freeze. This signal asks
        // for another, which is certain to come after the booster was used.
        SignalBus.Get<LevelRecoveryModeSaveTriggerSignal>().Invoke(true);
        WaitUntilKept(times: 1);
        var left = TimeLeft;
        _game.End();

        _game.Start();
        _game.Until(static () => LevelManager.Instance is { levelState: LevelState.InLevel });
        // The unused part of the 8 seconds is added to the clock. With 100 seconds left and 5.5
        // seconds of freeze remaining, the level continues at 105.5, inside the range of 104 to
        // 108. Without the return it would stay near 100 and fail.
        Assert.InRange(TimeLeft, left + 4, left + 8);
    }

    /// <summary>Between two banks, they are over the water.</summary>
    [Fact]
    public void WhoRidesAFerryIsStillThereAfterABreak()
    {
        // This first run serves to store the later progress and the finished Magnet lesson. Both
        // are written after the lobby has opened, when the player's data is loaded, and EnterLevel
        // then starts the game again with them.
        _game.OpenLobby();
        PlayerData.Progress = 44;
        NelvoApplication.RootContainer.Resolve<TutorialsDataModel>().SetFtueState("Magnet", true);
        _game.End();
        EnterLevel();
        _game.ReadLessons();
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Invoke();
        // Waits for a ferry that is past the half of a path other than its first, so that it is
        // neither at its starting place nor close to the beginning of a path when the level is
        // saved.
        _game.Until(static () => ServiceLocator.Get<IHoleGameMovingPlatformController>()!
            .GetMovingPlatformRecoveryData()!.PlatformGroups!.Values.Any(static ferry => ferry is { CurrentPathIndex: > 0, PathProgress: > 0.5f }));
        // No booster is used here. The signal is raised to have the level saved at this very
        // moment, before the ferry moves on, which is why waiting for one save is enough.
        SignalBus.Get<BoosterUsedSignal>().Invoke();
        WaitUntilKept(1);
        _game.End();

        _game.Start();
        _game.Until(static () => LevelManager.Instance is { levelState: LevelState.InLevel });
        // A second of play gives an item that was put back without its ferry beneath it the time
        // to fall. It would then count as consumed and fail the check below.
        _game.Host.Run(1);
        Assert.DoesNotContain(Level!.Items.Values, static item => item.Consumed);
    }

    [Fact]
    public void ALevelWhoseBoardIsAnotherOneMeanwhileBeginsAnewAndCostsNothing()
    {
        EnterLevel();
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Invoke();
        WaitUntilKept();
        var things = Level!.Items.Count;
        _game.End();
        // With Progress at 3 the player is in level 4, so this changes the board under the kept
        // snapshot while the game is closed.
        File.Copy(_game.PathOf("Levels/Level_5.json"), _game.PathOf("Levels/Level_4.json"), overwrite: true);

        // Cleared after the first run, whose own level events would otherwise be counted with
        // those of the second.
        _game.Told.Clear();
        EnterLevel();
        // One says that the broken level is lost, the other that it begins anew.
        Assert.Equal(2, _game.Told.Count(static name => name == "level_event"));
        Assert.Equal((5, 3, things), (LifeSystemData.CurrentLifeCount, PlayerData.Progress, Level!.Items.Count));
        Assert.DoesNotContain(Level.Items.Values, static item => item.Consumed);
    }

    /// <summary>The hole shows the hourglasses first, and the game is closed meanwhile.</summary>
    [Fact]
    public void EachHourglassThatHasNotAddedItsSecondsYetComesBack()
    {
        _game.OpenLobby();
        var brought = NelvoApplication.RootContainer.Resolve<IPreBoosterProviderContainer>();
        // The hourglasses are handed over while the level prepares itself, in place of a choice in
        // the popup. The handler is removed once the level is shown, so that the continued level
        // doesn't get two more.
        EventManager.PreLevelInitializeEvent += TakeTwo;
        // Takes the overload that leaves the lobby alone, because it is already open and the
        // provider was resolved from this run.
        EnterLevel(Play);
        EventManager.PreLevelInitializeEvent -= TakeTwo;
        WaitUntilKept(1);
        _game.DieHere();
        _game.End();

        _game.Start();
        _game.Until(static () => LevelManager.Instance is { levelState: LevelState.InLevel });
        // The continued level waits under the settings. The signal tells it that they are closed,
        // without a tap and without letting time pass before the clock is read.
        SignalBus.Get<SettingsPopUpInLevelStatusSignal>().Invoke(false);
        // Each of the two hourglasses is worth 15 seconds. A level of 120 seconds must therefore
        // show 150, and one that forgot them would show 120.
        Assert.Equal(Level!.LevelDuration + 2 * 15, TimeLeft, 0.1f);

        void TakeTwo(LevelEntranceDetails details)
        {
            brought.Add(PreBoosterKind.Hourglass, PreBoosterSource.Inventory);
            brought.Add(PreBoosterKind.Hourglass, PreBoosterSource.Inventory);
        }
    }

    [Fact]
    public void ALevelThatBeganDoubledGoesOnDoubled()
    {
        _game.OpenLobby();
        ServiceLocator.Get<IRewardMultiplierService>()!.ApplyMultiplier(TimeSpan.FromMinutes(1));
        // Play would start the level without looking at the multiplier, so the command is used
        // that gets the multiplier's service handed in.
        EnterLevel(() => new PlayEndPointCommand(GameState.NORMALSEQUENCE, ServiceLocator.Get<IRewardMultiplierService>()!).Execute());
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Invoke();
        WaitUntilKept();
        // Ends the doubling in the stored data, so that the factor of 2 seen after the restart can
        // come from nothing but the kept level.
        RewardMultiplierData.Instance.model.endDateTime = default;
        RewardMultiplierData.SaveData();
        _game.End();

        _game.Start();
        _game.Until(static () => LevelManager.Instance is { levelState: LevelState.InLevel });
        Assert.Equal(2, ServiceLocator.Get<IRewardMultiplierService>()!.GetMultiplier());
    }

    [Fact]
    public void TheDailyGiftComesAfterAContinuedLevel()
    {
        EnterLevel();
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Invoke();
        WaitUntilKept();
        _game.End();

        _game.Start();
        _game.Until(static () => LevelManager.Instance is { levelState: LevelState.InLevel });
        _game.Host.Run(3);
        LevelManager.Instance!.LevelWin(new LevelWinParams(GameState.NORMALSEQUENCE));
        // The "&& false" lets each pass tap a button without ending the wait, which is over when
        // the gift's title is seen. Array.Exists stops at the first of the two names that could be
        // tapped, so one pass taps one button at most.
        _game.Until(() => _game.Finger.Sees("Gift week") || (Array.Exists(["OK", "Continue"], _game.TryTap) && false));
        Assert.NotEqual(0, PlayerData.Instance.model.coinQueue);
        // Works like the wait above: it taps "Claim" whenever that is possible, and ends when the
        // queue has been paid out.
        _game.Until(() => (_game.TryTap("Claim") && false) || PlayerData.Instance.model.coinQueue == 0);
    }

    [Theory]
    [InlineData(HoleGameLoseReason.BombExploded)]
    [InlineData(HoleGameLoseReason.TimeOver)]
    public void ALostLevelAsksAgainWhetherToPlayOnAfterARestart(HoleGameLoseReason reason)
    {
        EnterLevel();
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Invoke();
        // The running magnet is a mark in the level. Finding it active at the end proves that the
        // board's state came back along with the loss.
        Assert.True(ServiceLocator.Get<IHoleGameBoosterController>()!.TryUseBooster(BoosterType.Magnet, 0));
        WaitUntilKept();
        // Running out of time is brought about by emptying the clock, so that the game itself
        // finds the level lost. The explosion is reported through the signal.
        if (reason == HoleGameLoseReason.TimeOver)
            ServiceLocator.Get<ITimeBaseLevelDataController>()!.SetRemainingTime(0);
        else
            SignalBus.Get<HoleGameLostSignal>().Invoke(reason);
        _game.Until(static () => LevelManager.Instance is { levelState: LevelState.LevelFailed });
        // The snapshot that was being written when the level was lost is replaced by one of the lost level.
        for (var i = 0; i < 3; i++)
        {
            // Each round lets the game run long enough to begin another write, then waits for the
            // writes under way. A single round might wait for the older snapshot alone.
            _game.Host.Run(0.2f);
            _game.Host.Finish(FileSystemUtility.Settle());
        }
        _game.End();

        _game.Start();
        _game.Until(static () => LevelManager.Instance is { levelState: LevelState.LevelFailed });
        Assert.Equal(reason == HoleGameLoseReason.BombExploded, LevelManager.Instance!.BombWentOff);
        Assert.Equal([], _game.Errors);
        ServiceLocator.Get<IAreYouSureReviveService>()!.PerformFreeBombUndo();
        _game.Until(static () => ServiceLocator.Get<IHoleGameController>()!.CurrentLevelState!.MagnetBoosterActive.Value);
    }

    /// <summary>The time still runs until the question whether to play on has opened.</summary>
    [Fact]
    public void TheTimeOfALevelThatABombHadEndedInItsLastMomentRunsOut()
    {
        EnterLevel();
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Invoke();
        // The clock is almost empty before the bomb goes off, so it reaches zero while the
        // question is still opening. Undoing the bomb then isn't enough, and the player must be
        // asked about the time as well.
        ServiceLocator.Get<ITimeBaseLevelDataController>()!.SetRemainingTime(0.01f);
        SignalBus.Get<HoleGameLostSignal>().Invoke(HoleGameLoseReason.BombExploded);
        _game.Tap("Play on");
        _game.Until(() => _game.Finger.Sees("Out of time!"));
    }

    [Fact]
    public void ALevelThatIsWonAsThePauseOpensCannotBeGivenUp()
    {
        EnterLevel();
        _game.Tap("gear");
        _game.Until(() => _game.Finger.Sees("Paused"));
        // The goals are reached when the pause is already visible. "Home" must then lead to the
        // rewards of the won level, and not to the question whether to give up a level that is
        // over.
        SignalBus.Get<HoleGameGoalsReachedSignal>().Invoke(1);
        _game.Tap("Home");
        _game.Until(() => _game.Finger.Sees("Level chest"));
        Assert.False(_game.Finger.Sees("Give up"));
    }

    /// <summary>The season pass undoes the explosion without an answer to the question.</summary>
    [Fact]
    public void ABombThatWasUndoneDoesNotExplodeAgain()
    {
        EnterLevel();
        SignalBus.Get<HoleGameLostSignal>().Invoke(HoleGameLoseReason.BombExploded);
        _game.Until(static () => LevelManager.Instance is { levelState: LevelState.LevelFailed });
        ServiceLocator.Get<IAreYouSureReviveService>()!.PerformFreeBombUndo();
        // Nobody taps an answer, so the popup is closed by its signal. The save that follows must
        // hold a level that goes on, with no explosion left in it.
        SignalBus.Get<AreYouSureClosePopupSignal>().Invoke();
        WaitUntilKept();
        _game.End();

        _game.Start();
        _game.Until(static () => LevelManager.Instance is { levelState: LevelState.InLevel });
        // If the explosion had been kept, it would need some time to end the level again. Checking
        // at once could miss it.
        _game.Host.Run(3);
        Assert.Equal(LevelState.InLevel, LevelManager.Instance!.levelState);
    }

    [Theory]
    [InlineData("")]
    [InlineData("no level at all")]
    public void AFileThatHoldsNoLevelIsForgotten_AndTheLevelReportedAsLeft(string content)
    {
        EnterLevel();
        // That the file exists is enough here, as its content is replaced below once the game has
        // ended.
        _game.Until(() => File.Exists(Snapshot));
        _game.End();
        // Its copy would be used otherwise.
        File.Delete($"{Snapshot}.copy");
        File.WriteAllText(Snapshot, content);
        _game.Told.Clear();
        _game.OpenLobby();
        // One event means that the old level was reported as left and that no new one began.
        Assert.Single(_game.Told, static name => name == "level_event");
        Assert.False(File.Exists(Snapshot));
        Assert.Equal(GameState.LOBBY, GameStateManager.Instance!.GetGameState());
    }

    [Fact]
    public void ALevelThatCannotBeBuiltLeadsBackToTheLobby()
    {
        _game.OpenLobby();
        // The listener throws while the attempt is being prepared, which stands for a board that
        // can't be built. It is taken off as soon as the player is back, so that no later attempt
        // fails.
        SignalBus.Get<LevelPreAttemptSignal>().Subscribe(Fail);
        DoAndWaitFor<ReturnToLobbySignal>(Play);
        SignalBus.Get<LevelPreAttemptSignal>().Unsubscribe(Fail);
        _game.AssertFailed("the board is broken");
        Assert.Null(Level);
    }

    [Fact]
    public void SoDoesTheLevelAfterAWonOne()
    {
        EnterLevel();
        SignalBus.Get<LevelPreAttemptSignal>().Subscribe(Fail);
        // The command that leads on to the next level is run directly, without a win before it.
        // The attempt it begins meets the failing listener.
        DoAndWaitFor<ReturnToLobbySignal>(new ContinueEndPointCommand().Execute);
        SignalBus.Get<LevelPreAttemptSignal>().Unsubscribe(Fail);
        _game.AssertFailed("the board is broken");
        Assert.Null(Level);
    }

    [Fact]
    public void AKeptLevelThatCannotBeBuiltLeadsToTheLobbyAndCostsNothing()
    {
        EnterLevel();
        _game.Until(() => File.Exists(Snapshot));
        _game.End();
        // Subscribed between the two runs, because the kept level is continued during the start
        // itself. After OpenLobby it would be too late to make that fail.
        SignalBus.Get<LevelPreAttemptSignal>().Subscribe(Fail);
        _game.OpenLobby();
        SignalBus.Get<LevelPreAttemptSignal>().Unsubscribe(Fail);
        _game.AssertFailed("the board is broken");
        // The snapshot must be gone, or each further start would try the same level and fail
        // again.
        Assert.False(File.Exists(Snapshot));
        Assert.Equal((5, GameState.LOBBY), (LifeSystemData.CurrentLifeCount, GameStateManager.Instance!.GetGameState()));
    }

    [Theory]
    [InlineData("it can't be built")]
    [InlineData("killed before it is built")]
    [InlineData("killed before it is kept")]
    public void ALevelThatWasNeverShownCostsNothing(string why)
    {
        _game.OpenLobby();
        PlayerData.Progress = 10;
        // Called again after the progress was raised, so that the inventory is set up for a player
        // at 10 and not for one at 3.
        ServiceLocator.Get<IPreboosterInventoryService>()!.OnAppLoad();
        _game.Finger.Tap("Play");
        _game.Until(() => _game.Finger.Sees("Bigger start"));
        _game.Host.Run(1);
        _game.Finger.Tap("Lightning");
        _game.Host.Run(0.5f);
        // Read after Lightning was chosen but before the level begins, so the price of the attempt
        // is the difference that the later readings may show.
        var before = Owned();
        if (why == "it can't be built")
        {
            SignalBus.Get<LevelPreAttemptSignal>().Subscribe(Fail);
            DoAndWaitFor<ReturnToLobbySignal>(() => _game.Finger.Tap("Play"));
            SignalBus.Get<LevelPreAttemptSignal>().Unsubscribe(Fail);
            _game.AssertFailed("the board is broken");
        }
        else
        {
            // The two events mark the two moments of the test data: the first comes before the
            // board is built, the second before the level has been saved.
            if (why == "killed before it is built")
                EventManager.PreLevelInitializeEvent += Die;
            else
                EventManager.LevelInitializeEvent += Die;
            DoAndWaitFor<OnLevelShownSignal>(() => _game.Finger.Tap("Play"));
            EventManager.PreLevelInitializeEvent -= Die;
            EventManager.LevelInitializeEvent -= Die;
            // Shows that the running game had already taken its price. Without this check, the
            // comparison after the restart would also pass if nothing had ever been charged.
            Assert.NotEqual(before, Owned());
            _game.End();
            _game.OpenLobby();
        }
        Assert.Equal(before, Owned());

        void Die(LevelEntranceDetails details) => _game.DieHere();

        // Lives, Lightning boosters in stock and the number of the attempt: what beginning a level
        // changes, and what must be as before if the player never saw it.
        static (int, int, int) Owned() =>
            (LifeSystemData.CurrentLifeCount, NewPreboosterData.Instance.model.InventoryData[PreBoosterKind.Lightning].Amount,
                ServiceLocator.Get<ILevelAttemptNumberService>()!.GetLevelAttemptNumber());
    }

    /// <summary>A race that the player has just joined may close the popup meanwhile.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AVideosBoosterIsKeptIfItsLevelNeverOpened(bool isPopupTakenAway)
    {
        _game.OpenLobby();
        PlayerData.Progress = 10;
        var boosters = ServiceLocator.Get<IPreboosterInventoryService>()!;
        boosters.OnAppLoad();
        // With none in stock and some attempts behind him, the player gets the video offered in
        // the popup.
        boosters.GetPreboosterInventoryHandler(PreBoosterKind.Lightning)!.SetAmount(0);
        ServiceLocator.Get<ILevelAttemptNumberService>()!.SetLevelAttemptNumber(3);
        // Subscribed before the taps, since the last of them already begins the level.
        EventManager.LevelInitializeEvent += Die;
        foreach (var way in (string[])["Play", "video", "Take it"])
        {
            _game.Until(() => _game.Finger.Sees(way));
            _game.Host.Run(1);
            // The popup is told to close just before its last button is tapped. The level must
            // open all the same, and the booster must not get lost with the popup.
            if (isPopupTakenAway && way == "Take it")
                SignalBus.Get<ClosePreBoosterPopUpSignal>().Invoke();
            _game.Finger.Tap(way);
        }
        _game.Until(static () => LevelManager.Instance is { levelState: LevelState.InLevel });
        EventManager.LevelInitializeEvent -= Die;
        _game.End();
        _game.OpenLobby();
        // The stock was 0, so this one is the video's booster, returned because the level it was
        // meant for had not been kept.
        Assert.Equal(1, NewPreboosterData.Instance.model.InventoryData[PreBoosterKind.Lightning].Amount);

        void Die(LevelEntranceDetails details) => _game.DieHere();
    }

    /// <summary>If the end of a level is interrupted, it doesn't count. The level goes on, and can still be won or continued for coins.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ALevelEndsAsAWholeOrNotAtAll(bool isWon)
    {
        EnterLevel();
        _game.Until(() => File.Exists(Snapshot));
        // The file may exist before it is complete. Waiting for all writes makes sure that there
        // is a whole snapshot to return to.
        _game.Host.Finish(FileSystemUtility.Settle());
        if (isWon)
        {
            // The game dies inside the win event, while the level is being concluded. LevelWin
            // still runs to its end in memory, but none of that may be found after the restart.
            EventManager.LevelWinEvent += Keep;
            LevelManager.Instance!.LevelWin(new LevelWinParams(GameState.NORMALSEQUENCE));
            EventManager.LevelWinEvent -= Keep;
        }
        else
        {
            // Quitting raises this signal on its way, so the game dies halfway through the
            // command, as it does for the win above.
            SignalBus.Get<LevelPauseSignal>().Subscribe(_game.DieHere);
            new QuitLevelCommand().Execute();
            SignalBus.Get<LevelPauseSignal>().Unsubscribe(_game.DieHere);
        }
        _game.End();

        _game.Start();
        _game.Until(static () => LevelManager.Instance is { levelState: LevelState.InLevel });
        Assert.Equal((5, 3), (LifeSystemData.CurrentLifeCount, PlayerData.Progress));

        void Keep(LevelWinParams won) => _game.DieHere();
    }

    [Fact]
    public void AWonLevelKeepsItsStars_ThoughTheGameEndsRightAfterIt()
    {
        EnterLevel();
        LevelManager.Instance!.LevelWin(new LevelWinParams(GameState.NORMALSEQUENCE));
        // Here the game dies after LevelWin has returned, not during it. The win is complete and
        // must count: Progress goes from 3 to 4, with 3 stars.
        _game.DieHere();
        _game.End();

        _game.OpenLobby();
        Assert.Equal((4, 3), (PlayerData.Progress, NelvoApplication.RootContainer.Resolve<IHoleGameDataModel>().TotalStarsAmount));
    }

    /// <summary>The level is saved a moment after the price is paid.</summary>
    [Theory]
    [InlineData("more time", false)]
    [InlineData("more time", true)]
    [InlineData("undo", false)]
    [InlineData("own booster", false)]
    [InlineData("own booster", true)]
    [InlineData("bought booster", false)]
    public void SpentCoinsAndBoostersAreInTheLevelOrReturned(string spending, bool isKept)
    {
        EnterLevel();
        _game.Until(() => File.Exists(Snapshot));
        // The stock decides what the click on the button costs: with 2 in stock a booster is used
        // up, with 0 it is bought for coins.
        ServiceLocator.Get<IBoosterInventoryService>()!.GetBoosterHandler(BoosterType.TimeFreeze).Set(spending == "own booster" ? 2 : 0);
        PlayerData.Coin = 1000;
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Invoke();
        var isLost = spending is "more time" or "undo";
        if (spending == "more time")
            ServiceLocator.Get<ITimeBaseLevelDataController>()!.SetRemainingTime(0);
        else if (isLost)
            SignalBus.Get<HoleGameLostSignal>().Invoke(HoleGameLoseReason.BombExploded);
        // Waits for the loss if there is one. For the booster cases isLost is false, and the wait
        // ends as long as the level hasn't failed.
        _game.Until(() => LevelManager.Instance is { levelState: LevelState.LevelFailed } == isLost);
        _game.Host.Run(0.5f);
        // An older snapshot that is still being written must be finished before the spending.
        // Otherwise it could land afterwards and blur which state the file holds.
        _game.Host.Finish(FileSystemUtility.Settle());
        var before = Owned();

        var revives = ServiceLocator.Get<IAreYouSureReviveService>()!;
        Assert.True(spending switch
        {
            "more time" => revives.TryUseRevive(AreYouSureReason.OutOfTime, InventorySpendReason.MoreTime),
            "undo" => revives.PerformBombUndo(),
            _ => NelvoApplication.RootContainer.Resolve<BoosterManager>().TryClickBoosterButton(BoosterType.TimeFreeze),
        });
        var after = Owned();
        // Something must really have been spent, or the comparison after the restart would prove
        // nothing.
        Assert.NotEqual(before, after);
        // If the level is saved after the spending, it holds what was bought and the price stays
        // paid. If not, the older snapshot returns and so must the price. With 2 own boosters of
        // which 1 was used, the restart shows 1 in the first case and 2 in the second.
        if (isKept)
        {
            SignalBus.Get<BoosterUsedSignal>().Invoke();
            WaitUntilKept();
        }
        _game.DieHere();
        _game.End();

        _game.Start();
        // Both states are possible: a lost level whose revival wasn't kept asks again, and the
        // others go on.
        _game.Until(static () => LevelManager.Instance is { levelState: LevelState.LevelFailed or LevelState.InLevel });
        Assert.Equal(isKept ? after : before, Owned());

        static (int, int) Owned() => (PlayerData.Coin, BoosterData.Instance.model.InventoryData[BoosterType.TimeFreeze].Amount);
    }

    [Fact]
    public void MoreTimeThatCouldNotBeGivenCostsNothing()
    {
        EnterLevel();
        PlayerData.Coin = 1000;
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Invoke();
        ServiceLocator.Get<ITimeBaseLevelDataController>()!.SetRemainingTime(0);
        _game.Until(static () => LevelManager.Instance is { levelState: LevelState.LevelFailed });
        var (revives, signals) = (ServiceLocator.Get<IAreYouSureReviveService>()!, new Listeners());
        // Makes the giving of the time fail after the purchase has begun. The exception must reach
        // the caller with the coins back at 1000.
        signals.Listen<TimeBaseLevelOutOfTimeReviveSignal>(static void (int _) => Fail());
        Assert.Throws<InvalidDataException>(() => revives.TryUseRevive(AreYouSureReason.OutOfTime, InventorySpendReason.MoreTime));
        signals.End();
        Assert.Equal(1000, PlayerData.Coin);
        // The same call succeeds once the listener is gone, so the failed attempt hasn't used up
        // the offer. The clock stood at 0, so more than 1 second shows that the time was given.
        Assert.True(revives.TryUseRevive(AreYouSureReason.OutOfTime, InventorySpendReason.MoreTime));
        Assert.True(PlayerData.Coin < 1000 && TimeLeft > 1);
    }

    private static void Play() => GameStateManager.Instance!.StartGame(GameState.NORMALSEQUENCE);
    /// <summary>
    /// Tests look for this text through AssertFailed, so both must be changed together.
    /// </summary>
    private static void Fail() => throw new InvalidDataException("the board is broken");

    private string Snapshot => _game.PathOf("LevelSnapshot.bin");

    /// <summary>
    /// Opens the lobby first, which also begins a new run if the last one has ended. Tests that
    /// prepare something in the open lobby call the other overload.
    /// </summary>
    private void EnterLevel()
    {
        _game.OpenLobby();
        EnterLevel(Play);
    }

    private void EnterLevel(Action play)
    {
        var masters = ServiceLocator.Get<INelvoMasterProgressService>()!;
        // A level may be started only when the boards for the next attempt have been checked, so
        // this polls until they are valid.
        _game.Until(() => ServiceLocator.Get<ILevelService>()!.AreBoardsValidForNextAttempt(GameState.NORMALSEQUENCE, masters).valid);
        DoAndWaitFor<OnLevelShownSignal>(play);
    }

    /// <summary>The first snapshot may show the level as it was a moment ago, unless it has just been saved.</summary>
    private void WaitUntilKept(int times = 2)
    {
        SignalBus.Get<LevelRecoverySnapShotSavedSignal>().Subscribe(Note);
        // Note lowers the captured parameter with each save. With 2, the first save leaves 1 and
        // the second leaves 0, which ends the wait.
        _game.Until(() => times == 0);
        SignalBus.Get<LevelRecoverySnapShotSavedSignal>().Unsubscribe(Note);

        void Note(string result, string error) => times--;
    }

    private void DoAndWaitFor<TSignal>(Action action) where TSignal : Signal, new()
    {
        var hasCome = false;
        // Subscribed before the action runs, because the action may raise the signal before it
        // returns, and the wait would then never end.
        SignalBus.Get<TSignal>().Subscribe(Note);
        action();
        _game.Until(() => hasCome);
        SignalBus.Get<TSignal>().Unsubscribe(Note);

        void Note() => hasCome = true;
    }
}
