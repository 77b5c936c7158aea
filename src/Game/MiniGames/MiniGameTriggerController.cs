using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using Quillfen.Nelvora.TriggerResolver;
using Quillfen.Nelvora.Tutorial;

namespace Quillfen.Nelvora.MiniGameLiveOp.Runtime;

/// <summary>
/// Decides when a small game shows something: the popup at the event's triggers, the icon when there is more to spend, and the tutorial once.
/// </summary>
public sealed class MiniGameTriggerController(
    MiniGameLiveOpController game, IActionSequencerService sequencer, IActionBatcher batcher, ITriggersBus triggers, TutorialsDataModel tutorials)
    : ITriggerListener
{
    private readonly Listeners _signals = new();
    private MiniGameLiveOpData? _data;
    private IMiniGameCurrencyController _currency = null!;
    private MiniGameBadgeGameAction? _badge;

    /// <summary>Until the player has seen the tutorial, nothing else may open the popup.</summary>
    public bool ShouldShowTutorial => _data!.Config!.GeneralSettings!.MiniGameFtue;
    public bool IsFtueSeen => tutorials.IsSeenFtue(EventTutorialKey);

    private string Id => _data!.EventId;
    private int Priority => _data!.Priority ?? 0;

    /// <summary>A player who has learned a game needs no tutorial at its next event.</summary>
    private string EventTutorialKey => $"{_data!.EventType}_{_data.EventSubType}";

    public void Initialize(MiniGameLiveOpData data, IMiniGameCurrencyController currency)
    {
        var isKnown = _data != null;
        _data = data;
        _currency = currency;
        if (isKnown)
            return;
        triggers.Listen(this, data.DisplayTriggers.Select(static trigger => trigger.Trigger));
        _signals.Listen<MiniGameBadgeClickedSignal>(() => Open("BadgeClicked"), Id);
        _signals.Listen<MiniGameShowPopupSignal>(Open, Id);
        _signals.Listen<MiniGameCurrencyAddedSignal>(ShowCurrency, Id);
        _signals.Listen<PushedLiveOpShowDataFetchedSignal>(OnPushed, Id);
    }

    public void Deinitialize()
    {
        if (_data == null)
            return;
        triggers.UnListen(this);
        _signals.End();
        SignalBus.Get<LiveOpAbortSignal>().Invoke(Id);
    }

    public void OnTriggerInvoked(string triggerName)
    {
        if (ShouldShowTutorial
            || game.IsPopupOpen
            || _data!.DisplayTriggers.Find(trigger => trigger.Trigger == triggerName) is not { } trigger)
            return;
        sequencer.AddAction(SequenceKind.Lobby, new MiniGamePopupFrequencyGameAction(
            $"{Id}_{triggerName}", Popup(triggerName), trigger.Frequency, trigger.FirstRun, trigger.Capping, Priority, _data.EventSubType));
    }

    public void ShowTutorial()
    {
        if (IsFtueSeen)
            return;
        if (!ShouldShowTutorial)
        {
            SetFtueShown();
            return;
        }
        _signals.Listen<MiniGameTutorialSeenSignal>(SetFtueShown, Id);
        _signals.Listen<MiniGameSpentSignal>(OnSpent);
        _signals.Listen<MiniGameDynamicCurrencySpentSignal>(OnSpent);
        SignalBus.Get<MiniGameShowTutorialSignal>().Invoke(Id, Priority + LiveOpConst.FTUE_PRIORITY);
    }

    private void SetFtueShown() => tutorials.SetFtueState(EventTutorialKey, true);

    /// <summary>
    /// A player who has left the lobby before the tutorial can play without it, and then knows the game. Only the open game can be paid for.
    /// </summary>
    private void OnSpent(MiniGameSpentPayload spent)
    {
        if (game.IsPopupOpen && !IsFtueSeen)
            SetFtueShown();
    }

    private MiniGamePopupGameAction Popup(string impressionSource) => new(game, Priority, impressionSource, sequencer);

    private void Open(string impressionSource)
    {
        if (!game.IsPopupOpen)
            sequencer.AddAction(SequenceKind.Lobby, Popup(impressionSource));
    }

    private void OnPushed(PushedLiveOpShowPayload show)
    {
        if (!ShouldShowTutorial)
            sequencer.AddAction(show.SequenceKind, Popup(show.Reason ?? ""));
    }

    /// <summary>One that still waits shows this gain, too.</summary>
    private void ShowCurrency()
    {
        if (_badge is { IsRunning: false })
            return;
        var badge = _badge = new MiniGameBadgeGameAction(Id, Priority, _data!.EventSubType, _currency);
        badge.Completed += Forget;
        badge.Cancelled += Forget;
        batcher.BatchAction(badge, SequenceKind.Lobby);
    }

    private void Forget(IAction badge)
    {
        if (_badge == badge)
            _badge = null;
    }
}
