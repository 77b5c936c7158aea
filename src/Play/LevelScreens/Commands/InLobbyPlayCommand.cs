/*
 * Takes a press on "Play" in the lobby through a row of checks, any of which may end it: the
 * boards must be there, a life must be usable, and the connection check must complete. Only then
 * is the popup before the level opened. The lobby's queue is paused under this command as owner
 * for the whole time, except while a connection warning is open. LobbyPlay creates a new command
 * for each press.
 */
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Levels;
using Levels.Signals;
using Modules.Level.Scripts.Stats;
using Nelvora.Core;
using Nelvora.Game.Boosters;
using Nelvora.Game.GameLoop;
using Nelvora.Game.LevelScreens.PreLevel;
using Nelvora.Game.Lives;
using Nelvora.Game.Lobby;
using Nelvora.Game.Masters;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Game.LevelScreens.Commands;

/// <summary>The lobby's "Play": makes sure that the next level is there, and opens its popup.</summary>
public sealed class InLobbyPlayCommand(
    GameState willOpenGameState, Container container, INelvoMasterProgressService masters, ILevelStateService levelStateService,
    LevelMetricsService levelMetricsService, IConfigDefaultsService configDefaultsService, IOfflineService offlineService,
    ShowPreLevelPopupCommand showPreLevelPopupCommand, IActionSequencerService lobbyQueue, IGameStateManager game)
{
    /// <summary>
    /// Used when the configuration holds no value of its own for the waiting time.
    /// </summary>
    private const int UsualSeconds = 3;

    public void Execute() => ExecuteAsync().Forget();

    /// <summary>Until the level's popup is there, the lobby opens nothing else.</summary>
    private async Task ExecuteAsync()
    {
        lobbyQueue.Pause(this);
        try
        {
            await OpenLevel();
        }
        finally
        {
            // Runs after early returns and exceptions too, so the lobby can't stay paused. After a
            // connection warning it is the second Resume for the same owner.
            lobbyQueue.Resume(this);
        }
    }

    private async Task OpenLevel()
    {
        new BoosterUnlockCommand().ExecuteAsync().Forget();
        // Everything below waits for this answer, whereas the booster unlock above runs on by
        // itself.
        var isLoaded = await EnsureAttemptBoardsExist();
        // Reported before the result is acted on, so presses that fail to open a level are counted
        // as well.
        levelMetricsService.SendLevelClick(isLoaded, masters.HasJoined());
        if (!isLoaded)
        {
            // The message needs an enabled offline service that is offline now. Other failures to
            // load end the press without a message.
            if (offlineService is { IsEnable: true, IsOffline: true })
                SignalBus.Get<ShowOfflineFloatingMessageSignal>().Invoke(FloatingMessageType.InsufficientCachedLevels);
            return;
        }
        if (!LifeSystemData.CanUseLives())
        {
            new ShowNoLivesLeftPopupCommand(isOutOfLives: true).Execute();
            return;
        }
        var isWarned = CheckInternetWithRaceCommand.CreateAsyncTask();
        // Nobody answers if the player closes the warning. Meanwhile, the warning itself holds the lobby.
        if (!isWarned.IsCompleted)
            lobbyQueue.Resume(this);
        // If the check was already complete, the queue has stayed paused without a gap until the
        // popup is open.
        await isWarned;
        await showPreLevelPopupCommand.ExecuteAsync(
            willOpenGameState, ButtonLocation.Other, isFromContinue: false, game.GameState);
    }

    private Task<bool> EnsureAttemptBoardsExist() => container.Create<AttemptBoardsCheck>(
        new AttemptBoardsPlan(willOpenGameState, "InLobbyPlayCommand_EnsureAttemptBoardsExist")
        {
            MostSeconds = configDefaultsService.GetClientDefault("failed_asset_loader_time_seconds", UsualSeconds),
            WaitsForDownload = true,
        }).Run(ChooseBoardsAfresh);

    /// <summary>
    /// Passed to the boards check as its callback. Without segmented levels it does nothing, and
    /// the current level's progress stays.
    /// </summary>
    private void ChooseBoardsAfresh()
    {
        if (levelStateService.SegmentedLevelsEnabled)
            SignalBus.Get<LevelProgressClearCurrentLevelSignal>().Invoke();
    }
}

public sealed class LobbyPlay(Container container) : ILobbyPlay
{
    public void Play(GameState willOpenGameState) => container.Create<InLobbyPlayCommand>(willOpenGameState).Execute();
}
