/*
 * Holds the steps that both ways of switching share, while the subclasses decide their order and
 * what the player sees meanwhile. Create picks the subclass from a toggle, and the caller then
 * uses EnterLevel or ReturnToLobby. On the way in, the lobby's music and currency panel go and the
 * level's screens are loaded. On the way back, the level's sounds stop before PrepareLobby changes
 * the state and opens the lobby screen.
 */
using FeatureToggles.Runtime;
using Levels;
using Logger.Services;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Core;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Registry;
using Quillfen.Nelvora.ActionSequencer;

namespace Nelvora.Game.GameLoop.Environment;

/// <summary>Switches between the lobby and one level: a new one is made for each level.</summary>
public abstract class EnvironmentGameStateChanger(
    LobbyReturnActions lobbyReturnActions, IActionSequencerService actionSequencer, IPlayerProgress playerProgress, ILevelService levelService,
    IContentBlockService contentBlockService)
{
    private const int FutureAttempts = 3;
    private static readonly List<UIState> LevelScreens = [UIState.NORMALSEQUENCE, UIState.SHAREDPLAY];

    protected LobbyReturnActions LobbyReturnActions => lobbyReturnActions;
    protected IActionSequencerService ActionSequencer => actionSequencer;
    protected static UIContainer Screens => UIContainer.Instance ?? throw new InvalidOperationException("there are no screens");

    /// <summary>The toggle may change between two levels.</summary>
    public static EnvironmentGameStateChanger Create(Container container, LobbyReturnActions lobbyReturnActions, GameState state)
    {
        if (state != GameState.NORMALSEQUENCE)
            throw new NotSupportedException($"Unsupported game state when trying to get a EnvironmentGameStateChanger: {state}");
        return container.Resolve<IConfigDefaultsService>().GetToggle("should_skip_curtain")
            ? container.Create<EnvironmentGameStateChangerImmediate>(lobbyReturnActions)
            : container.Create<EnvironmentGameStateChangerWithCurtain>(lobbyReturnActions);
    }

    public abstract void EnterLevel(LevelEntranceDetails details);
    public abstract Task ReturnToLobby(ScreenArguments arguments, GameState lastGameState, LevelState levelState);

    protected static void LoadUIState() => Screens.uiLoader.PostLoadUIStates(LevelScreens);

    protected static void DeactivateLobby()
    {
        MusicManager.Instance?.PauseLobbyMusic();
        Screens.currencyVisualizerContainer.CurrencyPanelVisibility = CurrencyPanelVisibility.HiddenVisibility();
    }

    protected static void ReturnToLobbyPrepareMusic()
    {
        MusicManager.Instance?.PauseAtmosphereMusic();
        MusicManager.Instance?.StopGameMusic();
    }

    /// <summary>Curtains differ in when the screens below them go.</summary>
    protected static void CloseScreens(bool isCovered)
    {
        // A switch calls this twice, with false before the cover and with true behind it, and the
        // curtain's answer lets just one call through. If the curtain says true, the call with
        // false returns here and the later one closes the screens.
        if (Screens.curtain.shouldCloseScreenOnCurtainClosed() != isCovered)
            return;
        if (isCovered)
            Screens.screenManager!.CloseAllScreensNow();
        else
            Screens.screenManager!.CloseAllScreens();
    }

    /// <summary>What the lobby needs before it can be seen.</summary>
    protected void PrepareLobby(ScreenArguments arguments)
    {
        // Comes before progress and round are read below, so the lobby screen gets the values that
        // hold afterwards.
        contentBlockService.TryQuitEGT();
        ((Task)levelService.DownloadLevelsForFutureAttemptsAsync(FutureAttempts, FutureAttempts)).Forget();
        MusicManager.Instance?.PlayLobbyMusic();
        // The state changes before the lobby screen opens, so code that runs on opening already
        // finds the game in the lobby.
        GameStateManager.Instance?.SetGameState(GameState.LOBBY);
        // Of the given arguments only WinScreenAction is carried over; progress and round are read
        // afresh.
        Screens.screenManager!.OpenScreen(ScreenManager.LobbyScreen, new ScreenArguments(playerProgress.GetProgress, playerProgress.GetRound)
        {
            WinScreenAction = arguments.WinScreenAction,
        });
    }

    /// <summary>
    /// Writes the log and nothing more. What follows is up to the subclass: one throws the error
    /// on, the other goes back to the lobby.
    /// </summary>
    protected static void ReportFailedEntry(Exception error) => CoreLogger.LogError(error.ToString(), "level");
}
