using FeatureToggles.Runtime;
using Levels;
using Logger.Services;
using Modules.NelvoMaster.Scripts.Service;
using Modules.RewardMultiplier;
using Nelvora.Core;
using Nelvora.Game.Ads;
using Nelvora.Game.Levels.Recovery;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Registry;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Nelvora.Game.GameLoop.Environment;

/// <summary>What every changer works with.</summary>
public sealed record EnvironmentGameStateChangerParams(
    LobbyReturnActions LobbyReturnActions, IActionSequencerService ActionSequencer, IPlayerProgress PlayerProgress, ILevelService LevelService,
    ILevelRecoverySnapshotTaskProvider SnapshotTasks, IRewardMultiplierService Multiplier, INextLevel NextLevel, IAdsManager Ads,
    Container Container);

/// <summary>Chooses anew for each level: the toggle may have changed.</summary>
public sealed class EnvironmentGameStateChangerFactory(Container container, IConfigDefaultsService configDefaults)
{
    public EnvironmentGameStateChanger Create(EnvironmentGameStateChangerParams services, GameState state)
    {
        if (state is not (GameState.NORMALSEQUENCE or GameState.DAILYQUEST))
            throw new NotSupportedException($"Unsupported game state when trying to get a EnvironmentGameStateChanger: {state}");
        return configDefaults.GetToggle("should_skip_curtain")
            ? container.Create<EnvironmentGameStateChangerImmediate>(services)
            : container.Create<EnvironmentGameStateChangerWithCurtain>(services);
    }
}

/// <summary>Switches between the lobby and one level: a new one is made for each level.</summary>
public abstract class EnvironmentGameStateChanger(EnvironmentGameStateChangerParams services)
{
    private const int FutureAttempts = 3;
    private const string DailyPage = "DailyQuestLobbyScreen";
    private static readonly List<UIState> LevelScreens = [UIState.NORMALSEQUENCE, UIState.SHAREDPLAY];

    protected EnvironmentGameStateChangerParams Services => services;
    protected static UIContainer Screens => UIContainer.Instance ?? throw new InvalidOperationException("there are no screens");

    public abstract void EnterLevel(LevelEntranceDetails details);
    public abstract Task ReturnToLobby(ScreenArguments arguments, GameState lastGameState, LevelState levelState);

    protected static void DeactivateLobby() => MusicManager.Instance?.PauseLobbyMusic();

    protected static void LoadUIState()
    {
        Screens.menuManager.ActivateActiveMode();
        Screens.currencyVisualizerContainer.CurrencyPanelVisibility = CurrencyPanelVisibility.HiddenVisibility();
        Screens.uiLoader.PostLoadUIStates(LevelScreens);
    }

    protected static void ReturnToLobbyPrepareUi() => Screens.menuManager.ActivateActiveModeNow();

    protected static void ReturnToLobbyPrepareMusic()
    {
        MusicManager.Instance?.PauseAtmosphereMusic();
        MusicManager.Instance?.StopGameMusic();
    }

    /// <summary>Some curtains need the screens below to close before they are closed, and others afterwards.</summary>
    protected static void CloseScreens(bool isCovered)
    {
        if (Screens.curtain.shouldCloseScreenOnCurtainClosed() != isCovered)
            return;
        if (isCovered)
            Screens.screenManager!.CloseAllScreensNow();
        else
            Screens.screenManager!.CloseAllScreens();
    }

    /// <summary>After a daily level, the player returns to the calendar. The next levels are downloaded while the player is in the lobby.</summary>
    protected void OpenLobby(GameState lastGameState) => DoAll(
        () => services.Container.Create<LevelReturnRefreshCommand>().Execute(),
        DownloadFutureLevels,
        static () => BackGroundManager.Instance?.Clear(),
        static () => MusicManager.Instance?.PlayLobbyMusic(),
        services.Multiplier.EndLevel,
        static () => CameraController.Instance?.SetCameraSizeForLobby(),
        static () => GameStateManager.Instance?.SetGameState(GameState.LOBBY),
        () => Screens.screenManager!.OpenScreen(
            lastGameState == GameState.DAILYQUEST ? DailyPage : ScreenManager.LobbyScreen,
            new ScreenArguments(services.PlayerProgress.GetProgress, services.PlayerProgress.GetRound)));

    private void DownloadFutureLevels() =>
        ((Task)services.LevelService.DownloadLevelsForFutureAttemptsAsync(FutureAttempts, FutureAttempts)).Forget();

    /// <summary>After a daily level, the player is at the calendar, not in the lobby.</summary>
    protected static void NotifyOfReturn(GameState lastGameState)
    {
        if (lastGameState == GameState.NORMALSEQUENCE)
            SignalBus.Get<ReturnToLobbySignal>().Invoke();
    }

    /// <summary>On the way home a step may fail, but none keeps the player from the next.</summary>
    protected static void DoAll(params ReadOnlySpan<Action> steps)
    {
        foreach (var step in steps)
        {
            try
            {
                step();
            }
            catch (Exception error)
            {
                CoreLogger.LogError(error.ToString(), "lobby");
            }
        }
    }

    /// <summary>Nobody stays behind a closed curtain.</summary>
    protected void LeaveFailedEntry(Exception error)
    {
        services.SnapshotTasks.TrySetSnapshotPlayedError(error);
        GameStateManager.Instance?.AbandonLevel(error);
    }
}
