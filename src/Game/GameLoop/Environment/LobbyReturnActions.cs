/*
 * Locks the lobby, adds a closing action to the batch and flushes it, so that the lobby opens up
 * again when the closing action runs. PlayTheSequence starts this, and OnSequenceCompleted
 * unlocks, flushes once more and tells the listeners. If the player leaves the lobby first, the
 * change of state cancels what is left of the sequence.
 */
using Core.Signal;
using FeatureToggles.Runtime;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.ActionSequencer;

namespace Nelvora.Game.GameLoop.Environment;

/// <summary>Plays everything that waits for the player in the lobby after a level. Until it has ended, the lobby can't be touched.</summary>
public sealed class LobbyReturnActions : IDisposable
{
    private readonly IActionSequencerService _actionSequencerService;
    private readonly IActionBatcher _actionBatcher;
    private readonly IConfigDefaultsService _configDefaultsService;

    public LobbyReturnActions(IActionSequencerService actionSequencerService, IActionBatcher actionBatcher, IConfigDefaultsService configDefaultsService)
    {
        (_actionSequencerService, _actionBatcher, _configDefaultsService) = (actionSequencerService, actionBatcher, configDefaultsService);
        // The signal holds on to this object until Dispose, so an owner that drops it without that
        // call leaves it listening.
        SignalBus.Get<GameStateChangedSignal>().Subscribe(OnGameStateChanged);
    }

    public void Dispose() => SignalBus.Get<GameStateChangedSignal>().Unsubscribe(OnGameStateChanged);

    public void PlayTheSequence(ScreenArguments arguments, GameState lastGameState)
    {
        UIContainer.Instance?.MakeUINotInteractable();
        var priority = _configDefaultsService.GetClientDefault("lobby_return_sequence_complete_priority", 9999);
        // Who leaves the lobby half-way must find it unlocked when they come back.
        _actionBatcher.AddSuffixAction(new RunCallbackGameAction(priority, OnSequenceCompleted, Unlock));
        // The frame in between lets callers and listeners add their own actions to the same batch,
        // and lets the caller set the sequence kind.
        FlushNextFrame().Forget();
    }

    private async Task FlushNextFrame()
    {
        await Wait.NextFrame();
        _actionBatcher.Flush();
    }

    private void OnSequenceCompleted()
    {
        Unlock();
        // Sends off what was added to the batch while the sequence played. The lobby is unlocked
        // before, so these actions don't hold the player up.
        _actionBatcher.Flush();
        SignalBus.Get<ReturnToLobbyScreenSignal>().Invoke(UIContainer.Instance?.menuManager.currentScreenIndex ?? 0);
        SignalBus.Get<LobbyReturnActionsEndSignal>().Invoke();
    }

    private static void Unlock()
    {
        UIContainer.Instance?.menuManager.ActivateSwipe();
        UIContainer.Instance?.MakeUIInteractable();
    }

    private void OnGameStateChanged(GameState from, GameState to)
    {
        // Only leaving the lobby counts. A change from a level to the lobby must not cancel the
        // actions that are about to play there.
        if (from == GameState.LOBBY)
            _actionSequencerService.CancelActionsInSequence(SequenceKind.Lobby);
    }
}
