using Core.Signal;
using FeatureToggles.Runtime;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Lobby.Menu;
using Nelvora.Game.Lobby.Pages;
using Nelvora.Game.Presentation.Scenarios;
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

    /// <summary>After this time, a popup that was due covers the lobby.</summary>
    private const float PopupAppears = 0.5f;

    private const float BetweenLooks = 0.1f;

    private readonly Listeners _signals = new();
    private readonly IActionSequencerService _actionSequencerService;
    private readonly IActionBatcher _actionBatcher;
    private readonly IConfigDefaultsService _configDefaultsService;
    private readonly Container _container;
    private readonly IRewardShow _rewards;
    private readonly IGoldenTileService? _goldenTileService;
    private readonly bool _canSpeedUpLobbyAnimations;
    private bool _isLocked, _isHurried;

    public LobbyReturnActions(
        IActionSequencerService actionSequencerService, IActionBatcher actionBatcher, IConfigDefaultsService configDefaultsService,
        Container container, IRewardShow rewards, IGoldenTileService? goldenTileService = null)
    {
        _actionSequencerService = actionSequencerService;
        _actionBatcher = actionBatcher;
        _configDefaultsService = configDefaultsService;
        _container = container;
        _rewards = rewards;
        _goldenTileService = goldenTileService;
        _canSpeedUpLobbyAnimations = configDefaultsService.GetToggle("speed_up_lobby_animations");
        _signals.Listen<GameStateChangedSignal>(OnGameStateChanged);
        _signals.Listen<TapWaitsSignal>(HurryAll);
        _signals.Listen<PopupOpenedSignal>(EndHaste);
        _signals.Listen<LobbyChoiceSignal>(Hurry);
    }

    private static LobbyScreen? Lobby => UIContainer.Instance?.LobbyScreen as LobbyScreen;

    public void Dispose() => _signals.End();

    public void PlayTheSequence(ScreenArguments arguments, LevelState levelState)
    {
        Lock();
        _actionSequencerService.AddAction(SequenceKind.Lobby, new GiveChestGameAction(Priority, _rewards));
        var holdsPlay = false;
        var sources = _container.ResolveAll<ILobbyActionSource>()
            .Where(source => levelState != LevelState.Other || !source.IsAboutLastLevel)
            .OrderBy(static source => source.Order);
        foreach (var action in sources.SelectMany(static source => source.GetActions(RequestFrom.ReturnToLobby, Priority)))
        {
            holdsPlay |= action is IHoldsPlay { ShouldBlockFlow: true };
            _actionSequencerService.AddAction(SequenceKind.Lobby, action);
        }
        // After a small game's stage, its page is open again. Whoever closes that wants to go on, not to read what has waited behind it.
        if (holdsPlay || levelState == LevelState.Other)
            SignalBus.Get<NewsElsewhereSignal>().Invoke();
        if (!_actionBatcher.IsActive)
        {
            _actionSequencerService.AddAction(SequenceKind.Lobby, new GiveAllRewardGameAction(Priority, RequestFrom.ReturnToLobby, _rewards));
            _actionSequencerService.AddAction(SequenceKind.Lobby, new CollectAnimationGameAction(Priority, _rewards));
        }
        SignalBus.Get<LobbyReturnActionsStartSignal>().Invoke(arguments);
        _actionBatcher.BatchAction(new GiveAllRewardGameAction(Priority, RequestFrom.ReturnToLobby, _rewards), SequenceKind.Lobby);
        _actionBatcher.BatchAction(new CollectAnimationGameAction(Priority, _rewards), SequenceKind.Lobby);
        _actionBatcher.AddSuffixAction(new RunCallbackGameAction(
            _configDefaultsService.GetClientDefault("lobby_return_sequence_complete_priority", UsualEndPriority), OnSequenceCompleted));
        // Others have their news ready at once, and would come before the player's winnings.
        _actionSequencerService.Pause(this);
        FlushNextFrame(holdsPlay).Forget();
    }

    /// <summary>Frees the play button once the player has seen the last popup, without waiting for prizes that still fly to their places.</summary>
    private async Task FreePlayButton()
    {
        await Wait.Seconds(PopupAppears);
        while (_isLocked && _actionSequencerService.HoldsPlayer(SequenceKind.Lobby))
            await Wait.Seconds(BetweenLooks);
        if (_isLocked)
            Lobby?.ActivatePlayButton();
    }

    private async Task FlushNextFrame(bool holdsPlay)
    {
        await Wait.NextFrame();
        _actionBatcher.Flush();
        _actionSequencerService.Resume(this);
        // Nothing that comes asks for the whole screen: the next level can be begun at once.
        if (!_canSpeedUpLobbyAnimations || !_actionSequencerService.HoldsPlayer(SequenceKind.Lobby))
            Lobby?.ActivatePlayButton();
        else if (!holdsPlay)
            await FreePlayButton();
    }

    /// <summary>The player has chosen what comes next. It would open only after all coins have arrived, as if the tap had been lost.</summary>
    private void Hurry()
    {
        if (!_isLocked || _isHurried)
            return;
        _isHurried = true;
        _rewards.Finish().Forget();
    }

    /// <summary>Icons still count what the level has brought, one after the other. The tap would be forgotten before the last has ended.</summary>
    private void HurryAll()
    {
        Hurry();
        if (_isLocked)
            Haste.Begin();
    }

    private void EndHaste()
    {
        if (_isLocked)
            Haste.End();
    }

    private void OnSequenceCompleted()
    {
        Unlock();
        _actionBatcher.Flush();
        SignalBus.Get<ReturnToLobbyScreenSignal>().Invoke(UIContainer.Instance?.menuManager.CurrentScreenIndex ?? 0);
        SignalBus.Get<LobbyReturnActionsEndSignal>().Invoke();
    }

    private void Lock()
    {
        _isLocked = true;
        _isHurried = false;
        if (_goldenTileService?.IsActive() == true)
            _goldenTileService.PreventQuestFinish(true);
        UIContainer.Instance?.MakeUINotInteractable();
        if (_canSpeedUpLobbyAnimations)
            Lobby?.SetPlayButtonIgnoreParentGroups(true);
    }

    private void Unlock()
    {
        EndHaste();
        _isLocked = false;
        _goldenTileService?.PreventQuestFinish(false);
        UIContainer.Instance?.MakeUIInteractable();
        if (_canSpeedUpLobbyAnimations)
            Lobby?.SetPlayButtonIgnoreParentGroups(false);
    }

    /// <summary>The lobby's remaining actions are dropped, including the one that would have unlocked the lobby again.</summary>
    private void OnGameStateChanged(GameState from, GameState to)
    {
        if (from != GameState.LOBBY)
            return;
        _actionBatcher.Flush();
        _actionSequencerService.CancelActionsInSequence(SequenceKind.Lobby);
        Unlock();
    }
}
