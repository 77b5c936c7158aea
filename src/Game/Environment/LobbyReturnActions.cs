/*
 * Queues and runs what the lobby shows after a level, and locks the UI meanwhile. PlayTheSequence
 * locks, then adds the actions of the sources, the chest and the rewards, and last an action that
 * calls OnSequenceCompleted. Some actions go straight to the sequencer and others through the
 * batcher, which is flushed one frame later. The lock is lifted either by that last action or, if
 * the player leaves the lobby first, by OnGameStateChanged.
 */
using Core.Signal;
using FeatureToggles.Runtime;
using Nelvora.Core;
using Nelvora.Game.Lobby.Pages;
using Nelvora.Game.Screens;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.ActionSequencer;

namespace Nelvora.Game.GameLoop.Environment;

/// <summary>The player is back from a level. Features with something to show must queue it now. Carries what the level has brought.</summary>
public sealed class LobbyReturnActionsStartSignal : Signal<ScreenArguments>;

/// <summary>Plays everything that waits for the player in the lobby after a level. Until it has ended, the lobby can't be touched.</summary>
public sealed class LobbyReturnActions : IDisposable
{
    private const int Priority = 40, UsualEndPriority = 9999;

    private readonly Listeners _signals = new();
    private readonly IActionSequencerService _actionSequencerService;
    private readonly IActionBatcher _actionBatcher;
    private readonly IConfigDefaultsService _configDefaultsService;
    private readonly Container _container;
    private readonly IRewardShow _rewards;
    private readonly ILogger _logger;
    private readonly IGoldenTileService? _goldenTileService;
    /// <summary>
    /// Read once, so that Lock and Unlock agree on the play button even if the toggle changes
    /// between them.
    /// </summary>
    private readonly bool _canSpeedUpLobbyAnimations;

    public LobbyReturnActions(
        IActionSequencerService actionSequencerService, IActionBatcher actionBatcher, IConfigDefaultsService configDefaultsService,
        Container container, IRewardShow rewards, ILogger logger, IGoldenTileService? goldenTileService = null)
    {
        _actionSequencerService = actionSequencerService;
        _actionBatcher = actionBatcher;
        _configDefaultsService = configDefaultsService;
        _container = container;
        _rewards = rewards;
        _logger = logger;
        _goldenTileService = goldenTileService;
        _canSpeedUpLobbyAnimations = configDefaultsService.GetToggle("speed_up_lobby_animations");
        _signals.Listen<GameStateChangedSignal>(OnGameStateChanged);
    }

    /// <summary>
    /// Null while there is no UI or another kind of screen is in its place; callers then skip the
    /// play button.
    /// </summary>
    private static LobbyScreen? Lobby => UIContainer.Instance?.LobbyScreen as LobbyScreen;

    public void Dispose() => _signals.End();

    public void PlayTheSequence(ScreenArguments arguments, LevelState levelState)
    {
        Lock();
        // After LevelState.Other, sources about the last level are left out. The rest are split by
        // their order: -1 goes ahead of the chest and rewards, 0 and above behind them. A side
        // without sources gives an empty group, not an error.
        var sources = _container.ResolveAll<ILobbyActionSource>()
            .Where(source => levelState != LevelState.Other || !source.IsAboutLastLevel)
            .ToLookup(static source => source.OrderAt(RequestFrom.ReturnToLobby) < 0);
        AddActions(sources[true]);
        _actionSequencerService.AddAction(SequenceKind.Lobby, new GiveChestGameAction(Priority, _rewards));
        // An active batcher gets these two further down in any case, so they are queued directly
        // only when it is inactive.
        if (!_actionBatcher.IsActive)
        {
            _actionSequencerService.AddAction(SequenceKind.Lobby, new GiveAllRewardGameAction(Priority, RequestFrom.ReturnToLobby, _rewards));
            _actionSequencerService.AddAction(SequenceKind.Lobby, new CollectAnimationGameAction(Priority, _rewards));
        }
        AddActions(sources[false]);
        // Guarded, because a listener that throws would otherwise stop this method before the
        // unlocking action is added, and the lobby would stay locked.
        _logger.Guard(() => SignalBus.Get<LobbyReturnActionsStartSignal>().Invoke(arguments));
        // Batched after the sources and the signal's listeners have had their turn, so that
        // rewards they bring are given too.
        _actionBatcher.BatchAction(new GiveAllRewardGameAction(Priority, RequestFrom.ReturnToLobby, _rewards), SequenceKind.Lobby);
        _actionBatcher.BatchAction(new CollectAnimationGameAction(Priority, _rewards), SequenceKind.Lobby);
        _actionBatcher.AddSuffixAction(new RunCallbackGameAction(
            _configDefaultsService.GetClientDefault("lobby_return_sequence_complete_priority", UsualEndPriority), OnSequenceCompleted));
        // Nothing that comes asks for the whole screen: the next level can be begun at once.
        if (!_canSpeedUpLobbyAnimations || !_actionSequencerService.IsActiveActionsInSequence(SequenceKind.Lobby))
            Lobby?.ActivatePlayButton();
        FlushNextFrame().Forget();
    }

    private void AddActions(IEnumerable<ILobbyActionSource> sources)
    {
        foreach (var action in sources.CollectActions(RequestFrom.ReturnToLobby, Priority, _logger))
            _actionSequencerService.AddAction(SequenceKind.Lobby, action);
    }

    private async Task FlushNextFrame()
    {
        // The frame's delay lets features that answer the start signal a little later still join
        // the same batch.
        await Wait.NextFrame();
        _actionBatcher.Flush();
    }

    private void OnSequenceCompleted()
    {
        Unlock();
        // Passes on what was batched while the sequence played, before the signals below tell
        // others that it is over.
        _actionBatcher.Flush();
        SignalBus.Get<ReturnToLobbyScreenSignal>().Invoke(UIContainer.Instance?.menuManager.CurrentScreenIndex ?? 0);
        SignalBus.Get<LobbyReturnActionsEndSignal>().Invoke();
    }

    private void Lock()
    {
        // Held back only if a quest is active now, but Unlock releases it without asking: the
        // quest's state may have changed in the meantime.
        if (_goldenTileService?.IsActive() == true)
            _goldenTileService.PreventQuestFinish(true);
        UIContainer.Instance?.MakeUINotInteractable();
        // Takes the play button out of the lock on its parents; otherwise activating it early in
        // PlayTheSequence would have no effect.
        if (_canSpeedUpLobbyAnimations)
            Lobby?.SetPlayButtonIgnoreParentGroups(true);
    }

    private void Unlock()
    {
        _goldenTileService?.PreventQuestFinish(false);
        UIContainer.Instance?.MakeUIInteractable();
        if (_canSpeedUpLobbyAnimations)
            Lobby?.SetPlayButtonIgnoreParentGroups(false);
    }

    /// <summary>The lobby's remaining actions are dropped, including the one that would have unlocked the lobby again.</summary>
    private void OnGameStateChanged(GameState from, GameState to)
    {
        // Only leaving the lobby matters. Entering it must not cancel the actions that are being
        // queued for it.
        if (from != GameState.LOBBY)
            return;
        // Flushed first, so that batched actions reach the sequence and are cancelled with it
        // instead of turning up at a later visit.
        _actionBatcher.Flush();
        _actionSequencerService.CancelActionsInSequence(SequenceKind.Lobby);
        Unlock();
    }
}
