/*
 * Chooses and runs the opening of a session: a resumed level, the lobby or, for a new player, the
 * first level. The factory asks each strategy in turn whether it applies, and the caller then runs
 * Initialize on the one returned. The lobby and the direct start split the players by progress,
 * above 0 and below 1, while recovery depends on its snapshot alone. Every opening must see to it
 * that the loading panel goes.
 */
using Core.Event;
using Core.Signal;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Levels;
using Modules.NelvoMaster.Scripts.Service;
using Modules.RewardMultiplier;
using Nelvora.Core;
using Nelvora.Game.Diagnostics;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Nelvora.Game.GameLoop.Environment;

/// <summary>Decides what the player sees first in a session.</summary>
public interface ILobbyInitializeStrategy
{
    bool CanInitialize();
    void Initialize();
}

/// <summary>Picks the first strategy that applies; otherwise the lobby.</summary>
public sealed class LobbyInitializeStrategyFactory(ILobbyInitializeStrategy[] lobbyInitializeStrategies) : IFactory<ILobbyInitializeStrategy>
{
    /// <summary>
    /// The order of the array decides when several apply. With progress 0, no snapshot and the
    /// toggle off, none applies, and the lobby is returned although its own CanInitialize is false.
    /// Without a bound default strategy, First throws.
    /// </summary>
    public ILobbyInitializeStrategy Create() =>
        lobbyInitializeStrategies.FirstOrDefault(strategy => strategy.CanInitialize())
        ?? lobbyInitializeStrategies.First(strategy => strategy is DefaultLobbyInitializeStrategy);
}

/// <summary>Opens the lobby and welcomes the player.</summary>
public sealed class DefaultLobbyInitializeStrategy(
    IActionSequencerService actionSequencerService, IPlayerProgress playerProgress, Container container, ILogger logger,
    IFpsTrackerService fpsTracker)
    : ILobbyInitializeStrategy, IService
{
    public Task InitializeAsync() => Task.CompletedTask;
    public Task DeinitializeAsync() => Task.CompletedTask;
    public bool CanInitialize() => PlayerData.Progress > 0;

    public void Initialize()
    {
        fpsTracker.SetGamePhase(GamePhase.Lobby);
        SignalBus.Get<LoadingPanelDisableSignal>().Invoke();
        CameraController.Instance?.SetCameraSizeForLobby();
        // Start queues the greeting and opens the lobby screen. Only afterwards is the sequencer
        // turned to lobby actions, so the greeting is already waiting there.
        var sources = container.ResolveAll<ILobbyActionSource>();
        new LobbySessionStartWelcomingActions(actionSequencerService, playerProgress, sources, logger).Start();
        MusicManager.Instance?.PlayLobbyMusic();
        actionSequencerService.ChangeSequenceKind(SequenceKind.Lobby);
        SignalBus.Get<AppLoadedSignal>().Invoke();
        SignalBus.Get<ExecuteAppLoadTriggerSignal>().Invoke();
    }
}

/// <summary>
/// A new player starts with the first level instead of a lobby that is still empty. If the level can't be played, the lobby says why.
/// </summary>
public sealed class DirectToLevelStrategy(
    IActionSequencerService actionSequencerService, IConfigDefaultsService configDefaultsService, ILevelService levelService,
    IRewardMultiplierService multiplier) : GameService, ILobbyInitializeStrategy
{
    private const string FTUE_DIRECT_TO_LEVEL_KEY = "ftue_directly_to_gameplay";

    private readonly Listeners _untilLevelStarts = new();

    public override Task DeinitializeAsync()
    {
        // This event isn't held by the listeners, so it is removed by hand. Removing a handler
        // that was never added does nothing, so this also holds if Initialize hasn't run.
        EventManager.LevelStartEvent -= DeactivateLoadingPanel;
        _untilLevelStarts.End();
        return base.DeinitializeAsync();
    }

    public bool CanInitialize() =>
        configDefaultsService.GetToggle(FTUE_DIRECT_TO_LEVEL_KEY) && PlayerData.Progress < 1 && levelService.CanBeginNextLevel;

    public void Initialize()
    {
        // Both ways to remove the loading panel, the level's start and a return to the lobby, are
        // set up before the command runs, since either may happen during it.
        EventManager.LevelStartEvent += DeactivateLoadingPanel;
        _untilLevelStarts.Listen<ReturnToLobbySignal>(SignalBus.Get<LoadingPanelDisableSignal>().Invoke);
        actionSequencerService.ChangeSequenceKind(SequenceKind.Level);
        new PlayEndPointCommand(GameState.NORMALSEQUENCE, multiplier).Execute();
    }

    private void DeactivateLoadingPanel(LevelEntranceDetails details)
    {
        // Once the level runs, a return to the lobby is an ordinary one and no longer has to
        // remove the panel.
        _untilLevelStarts.End();
        SignalBus.Get<LoadingPanelDisableSignal>().Invoke();
    }
}

[RootInstaller]
public sealed class LobbyInitializeStrategyInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        // Recovery is bound ahead of the lobby, as both apply to a player with progress and a
        // snapshot, and the factory takes the first.
        container.Bind<LevelRecoveryModeLobbyInitializeStrategy>().AsInterfaces().Single();
        container.Bind<DefaultLobbyInitializeStrategy>().AsInterfaces().Single();
        container.Bind<DirectToLevelStrategy>().AsInterfaces().Single();
        container.Bind<LobbyInitializeStrategyFactory>().Single();
    }
}
