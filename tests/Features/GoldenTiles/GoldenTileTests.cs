/*
 * Follows golden tiles from the level to the queue, and from there to the bar in the lobby and its
 * prizes. A tile is collected by GoldenTileQuestController during a level, moves to the queue of
 * IGoldenTileService when the level is won, and is counted against the steps of the quest when the
 * player returns to the lobby or the game starts. Most tests skip the level and let Return fill
 * the queue and announce the return. What they read is the bar's text, such as 8/15, the player's
 * coins and what is left in the queue.
 */
using Core.BoardNS;
using Core.Event;
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Modules.GoldenTileQuest.Scripts;
using Modules.RewardMultiplier;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Features.GoldenTiles.Lobby;
using Nelvora.Features.GoldenTiles.Quests;
using Nelvora.Game.GameLoop;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.LevelScreens;
using Nelvora.Game.LevelScreens.Commands;
using Nelvora.Game.Outside;
using Nelvora.Game.Screens;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.CardsInventory.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Features.Tests.GoldenTiles;

public sealed class GoldenTileTests() : FeatureTests(typeof(GoldenTileServiceProxy).Assembly)
{
    /// <summary>The tiles on their way to the bar.</summary>
    private const string Flight = "GoldenTileCollectableVisualiser";

    /// <summary>The first steps need 10 and 15 tiles, and the first one pays 50 coins.</summary>
    [Theory]
    [InlineData(WinScreenFlowController.WinScreenAction.ReturnToLobby, true)]
    [InlineData(WinScreenFlowController.WinScreenAction.ReturnToRoom, false)]
    public void BackInTheLobbyTilesFillTheBarAndAFullOnePays(WinScreenFlowController.WinScreenAction way, bool isShown)
    {
        using var events = new EventGame();
        var coins = PlayerData.Coin;
        events.Until(() => events.Finger.Sees("0/10"));
        // 18 tiles fill the first step of 10 and leave 8 for the second, which needs 15.
        Return(events, tiles: 18, new WinScreenArguments(new(), new(), 1, isOffSeason: false) { WinScreenAction = way });
        // The flight is over before the test ends, so it has to be noted during the waiting. It
        // stays false if the player returns to the room, where the tiles are counted without being
        // shown.
        var isCounted = false;
        events.Until(() =>
        {
            isCounted |= events.Finger.Sees(Flight);
            return events.Finger.Sees("8/15");
        });
        Assert.Equal(isShown, isCounted);
        Assert.Equal(coins + 50, PlayerData.Coin);
        // The report gives the state after the prize: one step done and 8 tiles in the next.
        Assert.Contains(
            events.Get<OutsideServices>().Last,
            static call => call.What == "golden_bar_on_lobby" && call.Values.Contains("\"GoldenBarStage\":1,\"CollectedGoldenTileCountInStage\":8"));
    }

    [Fact]
    public void TheTilesOfATenthWinAreSeenToo()
    {
        using var events = new EventGame(level: 9);
        events.EnterLevel();
        // This test takes the real way through a level and its win screens, because what it checks
        // is whether they still lead to the flight when Progress becomes 10.
        events.Get<GoldenTileQuestController>().CollectGoldenTile();
        LevelManager.Instance!.LevelWin(new LevelWinParams(GameState.NORMALSEQUENCE));
        events.TapUntil(() => events.Finger.Sees(Flight), "Tap to collect", "Tap to go on", "OK", "Continue");
        Assert.Equal(10, PlayerData.Progress);
    }

    [Fact]
    public void TilesWonOnAnotherPageAreShownInTheLobby()
    {
        using var events = new EventGame();
        events.Until(() => events.Finger.Sees("0/10"));
        events.Finger.Tap("Collection");
        events.Game.Host.Run(1);
        Return(events, tiles: 3);
        // Gives the game time in which it could count the tiles unseen. The flight must still come
        // once the player is back on the home page.
        events.Game.Host.Run(4);
        events.Finger.Tap("Home");
        events.Until(() => events.Finger.Sees(Flight));
        events.Until(() => events.Finger.Sees("3/10"));
    }

    [Fact]
    public void TilesAreCountedAlsoIfThePlayerGoesOnAtOnce()
    {
        using var events = new EventGame();
        events.Until(() => events.Finger.Sees("0/10"));
        Return(events, tiles: 3);
        events.Until(() => events.Finger.Sees(Flight));
        // The tap comes while the tiles are in the air. The next screen must open, and the bar
        // must still get its 3 tiles.
        events.Finger.Tap("Play");
        events.Until(static () => UIContainer.Instance!.screenManager!.IsScreenActive("PreBoosterPopUp"));
        events.Until(() => events.Finger.Sees("3/10"));
    }

    /// <summary>All six steps bring 200 coins as gifts, and 100 with packs as sets. The bar promises the same to whoever goes straight on.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void SetsOfRewardsArePaidWhereTheyAreAllowed(bool areAllowed, bool goesOn)
    {
        using var events = new EventGame();
        events.Configure("featureToggles.allow_use_generic_rewards_in_gae", areAllowed);
        // The game is started again so that it runs with the changed setting from the beginning.
        events.Restart();
        events.Until(() => events.Finger.Sees("0/10"));
        var coins = PlayerData.Coin;
        var way = goesOn ? WinScreenFlowController.WinScreenAction.GoToNextLevel : WinScreenFlowController.WinScreenAction.ReturnToLobby;
        // The six steps need 140 tiles together. 7 of the 147 are left over, and the bar begins
        // again with a step of 10, hence 7/10.
        Return(events, tiles: 147, new WinScreenArguments(new(), new(), 1, isOffSeason: false) { WinScreenAction = way });
        events.Until(() => events.Finger.Sees("7/10"));
        Assert.Equal(coins + (areAllowed ? 100 : 200), PlayerData.Coin);
    }

    [Theory]
    [InlineData(9, false)]
    [InlineData(10, true)]
    public void OnlyAFullBarKeepsTheNextLevelWaiting(int tiles, bool waits)
    {
        using var events = new EventGame();
        events.Until(() => events.Finger.Sees("0/10"));
        Return(events, tiles);
        // New actions are gathered in the batcher first. Without the flush, the sequencer might
        // not have them yet when it is asked. With 9 of 10 tiles nothing may be active there, with
        // 10 something must be.
        events.Get<IActionBatcher>().Flush();
        Assert.Equal(waits, events.Get<IActionSequencerService>().IsActiveActionsInSequence(SequenceKind.Lobby));
    }

    [Fact]
    public void APrizeThatTheLobbyCouldntShowIsPaidOnce()
    {
        using var events = new EventGame();
        var coins = PlayerData.Coin;
        // The tiles go into the queue without a return to the lobby, as if the game had ended
        // before it. The next start counts them: 10 pay the step and 2 remain.
        events.Get<IGoldenTileService>().AddToGoldenTileQueue(12);
        events.Restart();
        events.Until(() => events.Finger.Sees("2/15"));
        Return(events, tiles: 3);
        // The second restart would show a prize that is paid again or tiles that are counted
        // twice. It must stay at 5/15 and 50 coins.
        events.Restart();
        events.Until(() => events.Finger.Sees("5/15"));
        Assert.Equal(coins + 50, PlayerData.Coin);
    }

    [Fact]
    public void TilesWhosePrizeCouldNotBeGivenAreCountedAgain()
    {
        using var events = new EventGame();
        events.Until(() => events.Finger.Sees("0/10"));
        var (coins, quest, counting) = (PlayerData.Coin, events.Get<IGoldenTileService>(), events.Get<GoldenTileCounting>());
        quest.AddToGoldenTileQueue(10);
        // Makes the claim fail in the middle, at the moment when the player's data with the coins
        // is saved.
        SignalBus.Get<LegacyDataModelSavedSignal>().Subscribe(FailForCoins);
        Assert.ThrowsAny<Exception>(() => counting.ClaimGoldenTileWithOutVisual(isReturnToLobby: true));
        // Must come before the next return, or the second try would fail as well.
        SignalBus.Get<LegacyDataModelSavedSignal>().Unsubscribe(FailForCoins);
        // After the failure all 10 tiles are back in the queue and the bar is still empty, so
        // nothing is lost and the step can be claimed again.
        Assert.Equal((10, 0), (quest.GetGoldenTileQueue(), quest.GetGoldenTile()));
        // No new tiles are added. The call only starts the counting of the 10 that wait.
        Return(events, tiles: 0);
        events.Until(() => events.Finger.Sees("0/15"));
        // Exactly 50 coins more, so the failed try has left none behind.
        events.Until(() => PlayerData.Coin == coins + 50);

        static void FailForCoins(Type saved)
        {
            if (saved == typeof(PlayerModel))
                throw new InvalidDataException();
        }
    }

    /// <summary>The new plan needs 10 tiles.</summary>
    [Fact]
    public void ABarThatHasBegunStaysAsLongAsItWas()
    {
        using var events = new EventGame();
        // Shortens the step under way from 10 to 8 and saves it, so that the restart finds a bar
        // that differs from the plan.
        ImprovedCalendricGoldenTileData.Instance.model.activeStep!.targetGoldenTileCount = 8;
        ImprovedCalendricGoldenTileData.SaveData();
        events.Restart();
        events.Until(() => events.Finger.Sees("0/8"));
        // With the kept length of 8, the 9 tiles fill the step and leave 1 of 15. With the plan's
        // 10 the bar would show 9/10 instead.
        events.Get<IGoldenTileService>().AddToGoldenTileQueue(9);
        events.Restart();
        events.Until(() => events.Finger.Sees("1/15"));
    }

    /// <summary>The step needs 10 tiles. It may have needed more when the player collected them.</summary>
    [Fact]
    public void TilesThatAStepDoesNotNeedCountForTheNext()
    {
        using var events = new EventGame();
        events.Until(() => events.Finger.Sees("0/10"));
        // The bar holds more than its step of 10 needs. One more tile makes 15, of which 10 are
        // used up and 5 go on to the next step.
        ImprovedCalendricGoldenTileData.Instance.model.goldenTile = 14;
        Return(events, tiles: 1);
        events.Until(() => events.Finger.Sees("5/15"));
    }

    /// <summary>The third and the fourth step pay a pack. All steps up to the fourth need 70 tiles.</summary>
    [Fact]
    public void TilesThatWaitAtTheStartPayAllTheirStepsAtOnce()
    {
        using var events = new EventGame(level: 12);
        var (coins, packs) = (PlayerData.Coin, 0);
        events.Get<IGoldenTileService>().AddToGoldenTileQueue(72);
        // Ends and opens the game in two steps instead of using Restart, so that the listener is
        // in place before the start pays the packs.
        events.Game.End();
        var signals = new Listeners();
        signals.Listen<AddPackToQueueSignal>((IEnumerable<GenericRewardPackData> given, InventoryUpdatePayload? _) => { packs += given.Count(); });
        events.Game.OpenLobby();
        signals.End();
        // Of the 72 tiles 70 pay four steps, which bring 50 coins and two packs. The queue must be
        // empty, as the 2 tiles left over belong to the bar.
        Assert.Equal((coins + 50, 2, 0), (PlayerData.Coin, packs, events.Get<IGoldenTileService>().GetGoldenTileQueue()));
    }

    [Fact]
    public void APackOpensBeforeTheInvitations()
    {
        using var events = new EventGame(level: 12);
        var isInvited = false;
        Return(events, tiles: 72);
        events.Get<IActionBatcher>().Flush();
        // Stands for an invitation and only notes that it ran. It joins the lobby's sequence after
        // the flush, when the actions of the 72 tiles have been handed over, and must still be
        // waiting when the pack is seen.
        events.Get<IActionSequencerService>().AddAction(SequenceKind.Lobby, new RunCallbackGameAction(40, () => isInvited = true));
        events.Until(() => events.Finger.Sees("Your card pack waits for the album."));
        Assert.Equal((0, false), (events.Get<IGoldenTileService>().GetGoldenTileQueue(), isInvited));
    }

    /// <summary>Tiles that fall into the hole after the last goal count, too.</summary>
    [Fact]
    public void ReportsCountTilesAsThePlayerGetsThem_AlsoDoubledOnes()
    {
        using var events = new EventGame();
        events.Get<IRewardMultiplierService>().ApplyMultiplier(TimeSpan.FromHours(1));
        events.EnterLevel();
        Swallow(3);
        LevelManager.Instance!.LevelWin(new LevelWinParams(GameState.NORMALSEQUENCE));
        Swallow(1);
        // Four tiles, doubled, make 8. The one swallowed after the win is in it, so the queue is
        // complete only some time after LevelWin.
        events.Until(() => events.Get<IGoldenTileService>().GetGoldenTileQueue() == 8);
        // The late tile is reported apart from the three before it, as 2 and 6, both already
        // doubled.
        Assert.Equal([2, 6], events.Told("gae_event_points_granted", "amount"));

        void Swallow(int tiles)
        {
            for (var i = 0; i < tiles; i++)
                events.Get<GoldenTileQuestController>().CollectGoldenTile();
        }
    }

    /// <summary>The first step pays 50 coins.</summary>
    [Fact]
    public void ReportsNameWhatAStepPays()
    {
        using var events = new EventGame();
        Assert.Equal([50], events.Told("gae_mission_started", "reward_coins"));
    }

    [Fact]
    public void TilesThatWereCountedArePaidThoughTheLineIsGoneAtTheWin()
    {
        using var events = new EventGame();
        events.EnterLevel();
        events.Get<GoldenTileQuestController>().CollectGoldenTile();
        // The connection is lost between collecting and winning. The tile must still reach the
        // queue, since it was collected while the line was there.
        events.GoOffline();
        LevelManager.Instance!.LevelWin(new LevelWinParams(GameState.NORMALSEQUENCE));
        events.Until(() => events.Get<IGoldenTileService>().GetGoldenTileQueue() == 1);
    }

    /// <summary>The player has gone straight on to the next level. The bar had only room for 10.</summary>
    [Fact]
    public void TilesThatTheLobbyHasntCountedEndWithTheirQuest()
    {
        using var events = new EventGame();
        events.Until(() => events.Finger.Sees("0/10"));
        var coins = PlayerData.Coin;
        events.EnterLevel();
        // 12 tiles would be enough for the first prize. They are added during a level, so the
        // lobby doesn't count them before the quest is over.
        events.Get<IGoldenTileService>().AddToGoldenTileQueue(12);
        events.LetPass(TimeSpan.FromDays(4));
        events.Until(() => events.Get<IGoldenTileService>().GetGoldenTileQueue() == 0);
        // The queue was emptied without paying, so the coins are the same as before.
        Assert.Equal(coins, PlayerData.Coin);
    }

    [Fact]
    public void TilesOfALevelThatWasGivenUpAreGone()
    {
        using var events = new EventGame();
        events.EnterLevel();
        events.Get<GoldenTileQuestController>().CollectGoldenTile();
        new QuitLevelCommand().Execute();
        // Giving up clears the tiles that the controller holds for the level, so they can't be
        // added to those of the next one.
        Assert.Equal(0, events.Get<GoldenTileQuestController>().CollectedGoldenTileCount);
    }

    [Fact]
    public void TheNextQuestBeginsWhenTheTimeIsUp()
    {
        using var events = new EventGame();
        Return(events, tiles: 3);
        events.Until(() => events.Finger.Sees("3/10"));
        // Four days are more than the quest has left. The bar of the next one starts empty,
        // without the 3 tiles from before.
        events.LetPass(TimeSpan.FromDays(4));
        events.Until(() => events.Finger.Sees("0/10"));
    }

    /// <summary>The game got its plan on Thursday. The quest that it has for Monday is last week's.</summary>
    [Fact]
    public void MondaysTilesAreKeptIfTheGameStaysOpenOverTheWeekend()
    {
        using var events = new EventGame();
        events.Until(() => events.Finger.Sees("0/10"));
        events.LetPass(TimeSpan.FromDays(4));
        // Lets the open game notice the change of quest before new tiles arrive.
        events.Game.Host.Run(2);
        Return(events, tiles: 3);
        events.Until(() => events.Finger.Sees("3/10"));
        // Seeing 3/10 once isn't enough. Only the restart shows that the tiles were saved with a
        // quest that is still valid, and not with last week's.
        events.Restart();
        events.Until(() => events.Finger.Sees("3/10"));
    }

    [Fact]
    public void ABeginnerSeesWhenItOpens()
    {
        using var events = new EventGame(level: 2);
        events.Until(() => events.Finger.Sees("Unlocks at level 5"));
    }

    [Fact]
    public void WithoutAQuestTilesWait()
    {
        // Level 2 is below level 5, where the feature opens, so there is no quest that could take
        // the tiles.
        using var events = new EventGame(level: 2);
        events.Get<IGoldenTileService>().AddToGoldenTileQueue(3);
        // Claiming without a quest gives an empty result and must leave the queue alone. The 3
        // tiles are still there for later.
        Assert.Empty(events.Get<GoldenTileCounting>().ClaimGoldenTileWithOutVisual(isReturnToLobby: true));
        Assert.Equal(3, events.Get<IGoldenTileService>().GetGoldenTileQueue());
    }

    [Fact]
    public void ItsPopupExplains()
    {
        using var events = new EventGame();
        events.Tap("golden tiles");
        events.Until(() => events.Finger.Sees("Golden tiles"));
    }

    /// <summary>
    /// Plays the return from a level. The tiles must be in the queue before the signal is invoked,
    /// because the signal starts the counting. Without arguments it is a plain return, and with 0
    /// tiles it only counts what already waits.
    /// </summary>
    private static void Return(EventGame events, int tiles, ScreenArguments? arguments = null)
    {
        events.Get<IGoldenTileService>().AddToGoldenTileQueue(tiles);
        SignalBus.Get<LobbyReturnActionsStartSignal>().Invoke(arguments ?? new ScreenArguments());
    }
}
