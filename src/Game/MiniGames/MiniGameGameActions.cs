using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Game.Store;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.LiveOps.Runtime;

namespace Quillfen.Nelvora.MiniGameLiveOp.Runtime;

/// <summary>Opens the game's popup when its turn has come. While it is open, the lobby's other news wait.</summary>
public sealed class MiniGamePopupGameAction(MiniGameLiveOpController game, int priority, string impressionSource, IActionSequencerService sequencer)
    : LiveOpGameAction(game.EventId, priority)
{
    private readonly Listeners _store = new();
    private Action? _giveUp;

    public override bool RequiresOnlineConnection => false;

    public override void Run() => RunToTheEnd(Show);
    public override void OnInterrupted() => _giveUp?.Invoke();

    private async Task Show()
    {
        using var opening = new CancellationTokenSource();
        _giveUp = opening.Cancel;
        IPopupView? popup;
        try
        {
            popup = await game.ShowPopup(impressionSource, opening.Token);
        }
        finally
        {
            _giveUp = null;
        }
        if (popup == null)
            return;
        // The player has begun a level while the popup was loading.
        if (opening.IsCancellationRequested)
        {
            popup.Close();
            return;
        }
        sequencer.ChangeSequenceKind(SequenceKind.MiniGame);
        Close(popup).Forget();
    }

    private async Task Close(IPopupView popup)
    {
        _store.Listen<OpenStoreSignal>(() => MakeWay(popup, isForStore: true));
        _store.Listen<CloseStoreSignal>(() => MakeWay(popup, isForStore: false));
        await popup.UntilClosed();
        _store.End();
        sequencer.ChangeSequenceKind(SequenceKind.Lobby);
        game.HandlePopupClose();
    }

    /// <summary>The coin store belongs to the lobby, and lies behind the game.</summary>
    private static void MakeWay(IPopupView popup, bool isForStore)
    {
        if (popup is Component { IsDestroyed: false } view)
            view.SceneObject.Active = !isForStore;
    }
}

/// <summary>A popup that opens by itself, but only as often as the event allows.</summary>
public sealed class MiniGamePopupFrequencyGameAction(
    string id, IAction actionToExecute, int frequency, int firstRun, int capping, int priority, string eventName)
    : FrequencyGameAction(id, actionToExecute, frequency, firstRun, capping, priority), IBadgeAndPopupActionHandler
{
    public override bool RequiresOnlineConnection => true;
    public HandlerKind HandlerKind => HandlerKind.Popup;
    public string EventName => eventName;
    public bool HasNewVisualUpdate() => true;
}

/// <summary>Shows at the icon what the player has won in levels.</summary>
public sealed class MiniGameBadgeGameAction(string id, int priority, string eventName, IMiniGameCurrencyController currency)
    : LiveOpGameAction(id, priority), IBadgeAndPopupActionHandler
{
    private readonly Listeners _signals = new();

    public override bool RequiresOnlineConnection => false;
    public HandlerKind HandlerKind => HandlerKind.Badge;
    public string EventName => eventName;
    public bool HasNewVisualUpdate() => currency.CurrencyQueue > 0;

    public override void Run()
    {
        base.Run();
        if (!HasNewVisualUpdate())
        {
            Complete();
            return;
        }
        _signals.Listen<MiniGameCurrencyCollectedSignal>((int _) => Complete(), EventId);
        SignalBus.Get<MiniGameCurrencyCollectionSignal>().Invoke(EventId, currency.CurrencyQueue);
    }

    /// <summary>The icon has disappeared with its event, so nobody would report that everything has arrived.</summary>
    public override void OnInterrupted() => Complete();

    public override void Complete()
    {
        _signals.End();
        base.Complete();
    }
}
