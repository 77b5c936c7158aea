/*
 * Plays a level under the other level manager and checks how it is won, lost, continued for coins
 * and given up. The constructor brings each test into a running level by way of the lobby and the
 * booster popup, and Dispose fails the test if the game has noted any error on the way. The tests
 * then call LevelManager directly and compare coins, progress and state.
 */
using Core.Event;
using Core.Signal;
using Data.DataBaseNS;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Screens;

namespace Nelvora.Game.Tests.GameLoop;

/// <summary>The whole game without a window, with the other level manager.</summary>
public sealed class LifeSystemLevelTests : IDisposable
{
    private readonly WholeGame _game = new(static () => PlayerData.Progress = 4);

    public LifeSystemLevelTests()
    {
        _game.OpenLobby();
        // Must be set before the level is started, since the manager is chosen by this name at
        // that point.
        GameStateManager.Instance!.holeGameLevelManagerSo = "LifeSystemLevelManager";
        _game.Finger.Tap("Play");
        _game.Until(static () => UIContainer.Instance!.screenManager!.IsScreenActive("PreBoosterPopUp"));
        _game.Host.Run(1);
        _game.Finger.Tap("Play");
        _game.Until(static () => LevelManager.Instance is { levelState: LevelState.InLevel });
        // The level's first gate is explained.
        _game.Tap("Tap to continue");
        _game.Host.Run(1);
    }

    public void Dispose()
    {
        Assert.Empty(_game.Errors);
        _game.Dispose();
    }

    [Fact]
    public void AWinIsPaidOnceAndReportedInSteps()
    {
        var steps = new List<int>();
        var listeners = new Listeners();
        listeners.Listen<LevelWinStepSignal>((int step, string _) => steps.Add(step));
        var coins = PlayerData.Coin;
        LevelManager.Instance!.LevelWin(new LevelWinParams(GameState.NORMALSEQUENCE));
        var paid = PlayerData.Coin;
        // The second win must change nothing: no step is reported twice, the coins stay at what
        // was paid, and Progress goes from 4 to 5 and not to 6.
        LevelManager.Instance.LevelWin(new LevelWinParams(GameState.NORMALSEQUENCE));
        _game.Host.Run(3);
        listeners.End();
        Assert.Equal([0, 1, 2, 3, 4, 5, 6, 7, 8, 10, 11], steps);
        Assert.True(paid > coins);
        Assert.Equal((5, paid), (PlayerData.Progress, PlayerData.Coin));
    }

    [Fact]
    public void ALostLevelGoesOnForCoinsAndThenIsGivenUp()
    {
        // Exactly the price of the first offer, so that "Play on" can be paid from the player's
        // own coins.
        PlayerData.Coin = LevelBasedEconomyData.Instance.model.PlayOnOutOfTime![0].cost;
        LevelManager.Instance!.LevelFail(new LevelLostEventParams(FailReason.TIMESISUP, 0, 0, 0));
        _game.Until(() => _game.Finger.Sees("Play on"));
        _game.Host.Run(1);
        _game.Finger.Tap("Play on");
        _game.Until(() => LevelManager.Instance!.levelState == LevelState.InLevel);

        LevelManager.Instance!.LevelCancel(new LevelCancelParams(GameState.NORMALSEQUENCE));
        Assert.Equal((LevelState.LevelCancelled, 4), (LevelManager.Instance.levelState, PlayerData.Progress));
        // The board is seen until the curtain has closed.
        Assert.NotNull(ServiceLocator.Get<IHoleGameController>()!.CurrentLevelState);
        // Cancelling alone leaves the board loaded. It is this return to the lobby that clears the
        // level's state, some time later.
        GameStateManager.ReturnToLobbyAccordingToGameState(LevelState.LevelCancelled);
        _game.Until(static () => ServiceLocator.Get<IHoleGameController>()!.CurrentLevelState == null);
    }
}
