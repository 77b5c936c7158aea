/*
 * Decides how a session opens: in the lobby, in the first level, or by a strategy for level
 * recovery that is bound here too. The factory asks each strategy whether it can, and the caller
 * then runs Initialize on the chosen one. Every strategy here must see to it that the loading
 * panel goes: the lobby does so at once, the direct way when a level starts.
 */
using Core.Event;
using Core.Signal;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.NelvoMaster.Scripts.Service;
using Modules.RewardMultiplier;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Quillfen.Nelvora.TriggerResolver.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Containers;
using Nelvora.Game.Diagnostics;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.Nelvora.ActionSequencer;

namespace Nelvora.Game.GameLoop.Environment;

/// <summary>What the player sees first in a session.</summary>
public interface ILobbyInitializeStrategy
{
    bool CanInitialize();
    void Initialize();
}

/// <summary>The first that can; otherwise the lobby.</summary>
public sealed class LobbyInitializeStrategyFactory(ILobbyInitializeStrategy[] lobbyInitializeStrategies) : IFactory<ILobbyInitializeStrategy>
{
    /// <summary>
    /// The order of the array decides when several can. With progress 0 and the toggle off, neither
    /// the lobby nor the direct way says yes, and the lobby is taken all the same. The second
    /// search throws if no default strategy was given.
    /// </summary>
    public ILobbyInitializeStrategy Create() =>
        lobbyInitializeStrategies.FirstOrDefault(strategy => strategy.CanInitialize()) ?? lobbyInitializeStrategies.First(strategy => strategy is DefaultLobbyInitializeStrategy);
}

/// <summary>The lobby, with its welcome.</summary>
public sealed class DefaultLobbyInitializeStrategy(IActionSequencerService actionSequencerService, IPlayerProgress playerProgress) : ILobbyInitializeStrategy, IService
{
    public Task InitializeAsync() => Task.CompletedTask;
    public Task DeinitializeAsync() => Task.CompletedTask;
    /// <summary>
    /// A player without progress is left to DirectToLevelStrategy, whose condition is progress
    /// below 1.
    /// </summary>
    public bool CanInitialize() => PlayerData.Progress > 0;

    public void Initialize()
    {
        // The frame rate service may be missing, and the lobby opens without it.
        ServiceLocator.Get<IFpsTrackerService>()?.SetGamePhase(GamePhase.Lobby);
        SignalBus.Get<LoadingPanelDisableSignal>().Invoke();
        CameraController.Instance?.SetCameraSizeForLobby();
        new LobbySessionStartWelcomingActions(actionSequencerService, playerProgress).Start();
        MusicManager.Instance?.PlayLobbyMusic();
        actionSequencerService.ChangeSequenceKind(SequenceKind.Lobby);
        // The two signals come last, so their listeners find the welcome started and the sequence
        // kind set to Lobby.
        SignalBus.Get<AppLoadedSignal>().Invoke();
        SignalBus.Get<ExecuteAppLoadTriggerSignal>().Invoke();
    }
}

/// <summary>A new player begins with the first level, not with a lobby that is still empty.</summary>
public sealed class DirectToLevelStrategy(
    IActionSequencerService actionSequencerService, IConfigDefaultsService configDefaultsService, IRewardMultiplierService? multiplier = null)
    : ILobbyInitializeStrategy, IService
{
    private const string FTUE_DIRECT_TO_LEVEL_KEY = "ftue_directly_to_gameplay";

    public Task InitializeAsync() => Task.CompletedTask;

    public Task DeinitializeAsync()
    {
        // Removing a handler that was never added does nothing, so this also holds when another
        // strategy opened the session.
        EventManager.LevelStartEvent -= DeactivateLoadingPanel;
        return Task.CompletedTask;
    }

    public bool CanInitialize() => configDefaultsService.GetToggle(FTUE_DIRECT_TO_LEVEL_KEY) && PlayerData.Progress < 1;

    public void Initialize()
    {
        // Subscribed before the command runs, since a level that starts within it would otherwise
        // leave the loading panel up. The handler stays for later levels, until DeinitializeAsync.
        EventManager.LevelStartEvent += DeactivateLoadingPanel;
        actionSequencerService.ChangeSequenceKind(SequenceKind.Level);
        // Takes the same path as a press on "play", so the first level gets no special treatment
        // here.
        new PlayEndPointCommand(GameState.NORMALSEQUENCE, multiplier).Execute();
    }

    private static void DeactivateLoadingPanel(LevelEntranceDetails details) => SignalBus.Get<LoadingPanelDisableSignal>().Invoke();
}

[RootInstaller]
public sealed class LobbyInitializeStrategyInstaller : IInstaller
{
    /// <summary>
    /// Each strategy is bound by its interfaces, which is how the factory gets them as one array; a
    /// new strategy needs a line here.
    /// </summary>
    public void InstallBindings(Container container)
    {
        container.Bind<LevelRecoveryModeLobbyInitializeStrategy>().AsInterfaces().Single();
        container.Bind<DefaultLobbyInitializeStrategy>().AsInterfaces().Single();
        container.Bind<DirectToLevelStrategy>().AsInterfaces().Single();
        container.Bind<LobbyInitializeStrategyFactory>().Single();
    }
}
