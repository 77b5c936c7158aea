/*
 * Queues popup actions at the welcome, on the return to the lobby, at the event's named triggers
 * and on a push from the backend. Each data update runs ListenAnew, which replaces the triggers,
 * the priority and the event id that later actions use. A welcome that comes too early is
 * remembered and made up for after such an update.
 */
using Core.Signal;
using Modules.InviteFriends.Actions;
using Nelvora.Core;
using Nelvora.Game.GameLoop.Environment;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.LiveOps.Runtime.Data;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using Quillfen.Nelvora.TriggerResolver;

namespace Modules.InviteFriends;

/// <summary>Knows the moments at which the popups come without being asked for.</summary>
public sealed class InviteFriendsTriggerListener(
    IActionSequencerService actions, ITriggersBus triggers, IInviteFriendsService invitations)
    : GameService, ITriggerListener, ILobbyActionSource
{
    private readonly Listeners _pushes = new();
    private List<LiveOpTriggerData> _displayTriggers = [];
    private int _priority;
    private string _eventId = "";
    /// <summary>
    /// The last state other than the lobby. On the return, it still tells where the player comes
    /// from.
    /// </summary>
    private GameState _lastLevel;

    /// <summary>True if the welcome was over before the backend had sent the invitations.</summary>
    private bool _isWelcomeOwed;

    public override Task InitializeAsync()
    {
        Listen<InviteFriendsCommonDataUpdatedSignal>(ListenAnew);
        Listen<WelcomeManagerStartSignal>(OnWelcome);
        Listen<GameStateChangedSignal>(OnGameStateChanged);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        _pushes.End();
        return base.DeinitializeAsync();
    }

    /// <summary>After everything that the level has brought.</summary>
    public int OrderAt(RequestFrom requestFrom) => 20;

    public IEnumerable<IAction> GetActions(RequestFrom requestFrom, int priority) =>
        requestFrom == RequestFrom.ReturnToLobby ? Greet(requestFrom, isWithNews: _lastLevel == GameState.NORMALSEQUENCE) : [];

    public void OnTriggerInvoked(string triggerName)
    {
        if (_displayTriggers.Find(trigger => trigger.Trigger == triggerName) is not { } trigger)
            return;
        var action = new InviteFriendsTriggerMainPopupAction(_priority, triggerName);
        // The id joins event and trigger, so each pair has a key of its own.
        actions.AddAction(SequenceKind.Lobby, new InviteFriendsTriggerMainPopupFrequencyAction(
            $"{_eventId}_{triggerName}", action, trigger.Frequency, trigger.FirstRun, trigger.Capping, _priority));
    }

    private void OnWelcome()
    {
        _isWelcomeOwed = !invitations.IsFeatureAvailable();
        if (_isWelcomeOwed)
            return;
        foreach (var action in Greet(RequestFrom.SessionStart, isWithNews: true))
            actions.AddAction(SequenceKind.Lobby, action);
    }

    private IEnumerable<IAction> Greet(RequestFrom requestFrom, bool isWithNews)
    {
        // Comes first because showing a gift that can be claimed sets a flag in
        // AutomaticPopupShowChecker, which the second action reads when it runs.
        yield return new InviteFriendsInviteeWelcomePopupGameAction(invitations.GetPriority());
        if (isWithNews)
            yield return new InviteFriendsAutomaticMainPopupGameAction(invitations.GetPriority(), requestFrom);
    }

    private void OnGameStateChanged(GameState from, GameState to)
    {
        if (to != GameState.LOBBY)
            _lastLevel = to;
    }

    private void ListenAnew(InviteFriendsCommonData data)
    {
        // The old listener must end first. Otherwise updates would pile up listeners, and one push
        // could queue several popups.
        _pushes.End();
        triggers.UnListen(this);
        _displayTriggers = data.DisplayTriggers;
        _priority = data.Priority;
        _eventId = string.IsNullOrEmpty(data.LiveOpEventId) ? data.PermanentEventId : data.LiveOpEventId;
        if (_eventId.Length > 0)
            _pushes.Listen<PushedLiveOpShowDataFetchedSignal>(OnPushed, _eventId);
        // A trigger that is listed twice would show the popup twice.
        triggers.Listen(this, _displayTriggers.Select(static trigger => trigger.Trigger).Distinct());
        // Runs last, when the new values are in place. OnWelcome checks again, so the welcome
        // stays owed if the feature still isn't available.
        if (_isWelcomeOwed)
            OnWelcome();
    }

    /// <summary>
    /// Doesn't use the frequency action that named triggers get, so their frequency and capping
    /// don't hold back a push.
    /// </summary>
    private void OnPushed(PushedLiveOpShowPayload push) =>
        actions.AddAction(push.SequenceKind, new InviteFriendsTriggerMainPopupAction(_priority, push.Reason ?? ""));
}
