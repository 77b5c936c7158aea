/*
 * Takes the player into levels and back to the lobby, leaving the switch itself to a changer that
 * is made anew for each level. OnStart must have run before a level is entered, since it builds
 * the services that each changer receives. The way back uses the changer of the last entry. Both
 * ways also report the switch by signal, and the return to analytics and the frame rate tracker as
 * well.
 */
using Nelvora.Core;
using Nelvora.Game.Analytics;
using Nelvora.Game.Diagnostics;
using Nelvora.Game.LevelScreens;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Nelvora.Game.GameLoop.Environment;

/// <summary>Switches between the lobby and levels.</summary>
public sealed class EnvironmentManager : SceneSingleton<EnvironmentManager>, IWayIntoLevels
{
    private EnvironmentGameStateChangerParams? _services;
    /// <summary>
    /// Stays set after the return to the lobby, until the next level replaces it.
    /// </summary>
    private EnvironmentGameStateChanger? _currentEnvironmentGameStateChanger;
    private Container _container = null!;
    private IFpsTrackerService _fpsTracker = null!;
    private IAppCycleAnalyticsService _analytics = null!;

    [Inject]
    public void Construct(Container container, IFpsTrackerService fpsTracker, IAppCycleAnalyticsService analytics) =>
        (_container, _fpsTracker, _analytics) = (container, fpsTracker, analytics);

    public WinScreenFlowController WinScreenFlowController { get; } = new();

    /// <summary>Whether the player is inside a level.</summary>
    public bool IsInGame { get; private set; }

    public void EnterLevel(LevelEntranceDetails details)
    {
        // Throws for a state other than a normal or daily level. As this comes first, IsInGame
        // then keeps its old value.
        SetEnvironmentGameStateChanger(details.gameState);
        // Set before the switch begins, so it is already true while a curtain is still closing.
        IsInGame = true;
        _currentEnvironmentGameStateChanger!.EnterLevel(details);
        SignalBus.Get<SendLevelWinStreakMetrics>().Invoke(false);
    }

    public void ReturnToLobbyFromNormal(ScreenArguments arguments, LevelState levelState) =>
        ReturnToLobby(arguments, GameState.NORMALSEQUENCE, levelState);
    public void ReturnToLobbyFromDaily(ScreenArguments arguments, LevelState levelState) =>
        ReturnToLobby(arguments, GameState.DAILYQUEST, levelState);

    private void ReturnToLobby(ScreenArguments arguments, GameState lastGameState, LevelState levelState)
    {
        IsInGame = false;
        _fpsTracker.SetGamePhase(GamePhase.Lobby);
        // Without a changer there is no level to leave, so only the flag and the tracker's phase
        // change, and nothing is reported.
        if (_currentEnvironmentGameStateChanger == null)
            return;
        // Not awaited: the analytics and the signal below go out while the return may still be
        // waiting for a curtain or a pause.
        _currentEnvironmentGameStateChanger.ReturnToLobby(arguments, lastGameState, levelState).Forget();
        _analytics.SendReturnToLobby(lastGameState, levelState);
        SignalBus.Get<SendLevelWinStreakMetrics>().Invoke(levelState == LevelState.InLevel);
    }

    /// <summary>For levels that weren't entered from the lobby, but lead back to it.</summary>
    public void SetEnvironmentGameStateChanger(GameState state) =>
        _currentEnvironmentGameStateChanger = _container.Create<EnvironmentGameStateChangerFactory>().Create(_services!, state);

    protected override void OnStart()
    {
        // The return actions are created here and passed in by hand, so this class also disposes
        // of them in OnDestroy. The services come before the signal and the lobby's start, so
        // whatever these set off can already enter a level.
        _services = _container.Create<EnvironmentGameStateChangerParams>(_container.Create<LobbyReturnActions>());
        SignalBus.Get<LoadingFinishedSignal>().Invoke();
        _container.Resolve<LobbyInitializeStrategyFactory>().Create().Initialize();
    }

    protected override void OnDestroy() => _services?.LobbyReturnActions.Dispose();
}
