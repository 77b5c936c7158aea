/*
 * Plays the level of one fixed day and checks that a win marks the day and pays coins without
 * touching the normal progress, and that a day without time left isn't won. Begin is the shared
 * way in: it opens the lobby, announces the day, has its board checked and starts the level.
 * Dispose takes the announced day back before it closes the game.
 */
using Nelvora.Core;
using Core.Signal;
using Data.DataBaseNS;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.LevelScreens.Commands;
using Nelvora.Game.Levels;
using Nelvora.Game.Screens;

namespace Nelvora.Game.Tests.GameLoop;

public sealed class DailyLevelTests : IDisposable
{
    private const int LevelsBehind = 12;
    private static readonly DateTime Day = new(2026, 12, 7);
    private readonly WholeGame _game = new(static () => PlayerData.Progress = LevelsBehind);

    public void Dispose()
    {
        // The day was announced through a shared signal, so it is set back here, or later tests
        // would still find it chosen.
        SignalBus.Get<OnDailyDateTimeChangedSignal>().Invoke(default);
        _game.Dispose();
    }

    [Fact]
    public void AWonDayCountsAndPaysAndLeadsHome()
    {
        Begin();
        Assert.Contains("Day 7", _game.Finger.Texts());
        var coins = PlayerData.Coin;
        SignalBus.Get<HoleGameGoalsReachedSignal>().Invoke(0);
        _game.Until(() => _game.Finger.Texts().Contains("Day won!"));
        Assert.True(QuestData.IsDayCompleted(Day));
        Assert.True(PlayerData.Coin > coins);
        _game.Host.Run(2);
        _game.Finger.Tap("Continue");
        _game.Until(static () => GameStateManager.Instance!.GetGameState() == GameState.LOBBY);
        Assert.Equal(LevelsBehind, PlayerData.Progress);
    }

    [Fact]
    public void WithoutTimeTheDayIsLost()
    {
        Begin();
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Invoke();
        ServiceLocator.Get<ITimeBaseLevelDataController>()!.SetRemainingTime(0.1f);
        // The loss may show in the level's state or as another screen on top of the board,
        // whichever comes first.
        _game.Until(static () => LevelManager.Instance?.levelState != LevelState.InLevel || UIContainer.Instance!.screenManager!.Peek()?.GetName() != "HoleGamePlayScreen");
        Assert.False(QuestData.IsDayCompleted(Day));
    }

    private void Begin()
    {
        _game.OpenLobby();
        SignalBus.Get<OnDailyDateTimeChangedSignal>().Invoke(Day);
        // The check must be finished before StartGame, which needs a valid board for the day.
        _game.Host.Finish(NelvoApplication.RootContainer.Create<AttemptBoardsCheck>(
            new AttemptBoardsPlan(GameState.DAILYQUEST, "test") { FutureAttempts = 1, MostSeconds = 5, LoadingCause = "levels_ota" }).Run());
        GameStateManager.Instance!.StartGame(GameState.DAILYQUEST);
        _game.Until(static () => LevelManager.Instance?.levelState == LevelState.InLevel);
        _game.Host.Run(2);
    }
}
