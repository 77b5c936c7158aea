using Nelvora.Core.Signals;
using Quillfen.Nelvora.OfflineMode;

namespace Quillfen.Nelvora.ActionSequencer;

/// <summary>An action that can be shown just as well on the player's next visit to the lobby.</summary>
public interface ICanWait : IAction
{
    bool CanWait { get; }

    /// <summary>
    /// The action tells how something ended, so it is shown however many popups came before, and on the next visit if the player leaves first.
    /// </summary>
    bool IsOwed => false;

    /// <summary>
    /// The action's news is stored until the player has seen it, and nothing else depends on it. So it may move to the next
    /// visit when this one has had enough popups.
    /// </summary>
    bool KeepsWell => false;

    /// <summary>
    /// The next occasion creates the action again, so it needn't be kept while the player is in a level. It only reminds, and so it
    /// doesn't come on the visit after another popup.
    /// </summary>
    bool ComesAgain => false;

    /// <summary>
    /// The action only asks the player for something, so it comes after all news and prizes of the same visit, however long it has waited.
    /// </summary>
    bool Asks => false;

    /// <summary>While the game is offline, the action stays in the queue. Others that need a connection are cancelled then.</summary>
    bool WaitsForConnection => false;
}

/// <summary>An action that nothing would create again: if the player leaves the lobby before its turn, it is shown on the next visit.</summary>
public interface IOwed : ICanWait
{
    bool ICanWait.CanWait => true;
    bool ICanWait.IsOwed => true;
}

/// <summary>Knows what the player sees of the lobby.</summary>
public interface ILobbySight
{
    /// <summary>
    /// True while a popup lies over the lobby's main page or is about to, while the player looks at another page, and while a finger is down.
    /// </summary>
    bool IsCovered { get; }

    /// <summary>True while a tap on the locked lobby waits to be answered, and a moment longer, until what it opens is there.</summary>
    bool IsTapped { get; }
}

/// <summary>Something has opened over whatever the player looks at.</summary>
public sealed class PopupOpenedSignal : Signal;

/// <summary>The popup that has just opened answers a purchase, so it doesn't make other news wait for the next visit.</summary>
public sealed class PurchaseAnsweredSignal : Signal;

/// <summary>
/// The player comes from a small game, or something new is explained right before or right after the lobby. So this visit shows no more invitations.
/// </summary>
public sealed class NewsElsewhereSignal : Signal;

/// <summary>The player comes back from a place that hid the lobby, and doesn't see it yet.</summary>
public sealed class LobbyUnveilingSignal : Signal;

/// <summary>The player has tapped something in the lobby, so the popups that follow are wanted.</summary>
public sealed class LobbyChoiceSignal : Signal;

/// <summary>For the steps of a longer flow, which must decide for themselves whether to show a popup now or on another visit.</summary>
public interface IPatience
{
    bool HasRoom { get; }

    /// <summary>
    /// For what only asks the player for something: there is no news that could be shown instead, there was none on the
    /// last visit, and no tap waits to be answered.
    /// </summary>
    bool MayAsk { get; }
}

/// <summary>
/// Holds back lobby actions that would disturb the player. An action for the lobby alone never opens over something that the player has
/// opened. Popups never come in a row: after one that the player didn't ask for, the others wait for the next visit; after two, so do most
/// that tell how something ended. Actions that may also run on other screens are let through, since they mostly answer a tap. What the player
/// has tapped comes before all that can wait.
/// </summary>
internal sealed class Patience(ILobbySight? sight, IOfflineService? offline)
{
    private const int EnoughForOneVisit = 2;

    private readonly List<Guest> _queued = [], _covered = [], _kept = [], _unconnected = [];
    private int _shown, _answers;
    private bool _hasNewsElsewhere, _hasChosen, _hasDisturbed, _isResting;

    /// <summary>An action that the player should see first waits until nothing covers the lobby.</summary>
    public bool HoldsPlayer => _covered.Exists(static guest => guest.Action.ShouldBlockFlow);

    public bool HasRoom => _shown == 0 && !_hasNewsElsewhere;
    public bool MayAsk => HasRoom
        && !_isResting
        && sight?.IsTapped != true
        && !_queued.Exists(static guest => guest.IsInvitation && (!guest.IsReminder || guest.Action.ShouldBlockFlow));

    /// <param name="isFromQueue">False if the popup has nothing to do with the lobby's queue, such as the one before a level.</param>
    public void Count(bool isFromQueue)
    {
        _shown++;
        _hasDisturbed |= isFromQueue && !_hasChosen;
    }

    public void CountAnswer() => _answers++;
    public void NoteNewsElsewhere() => _hasNewsElsewhere = true;

    /// <param name="action">New in the lobby's queue.</param>
    /// <param name="belongsToLobby">If false, the action may run on any screen.</param>
    public void Watch(IAction action, bool belongsToLobby) => _queued.Add(new Guest(action, belongsToLobby));

    /// <summary>Runs before the queue goes on, and in each frame in which the queue is idle.</summary>
    public void Look(IActionSequence lobby)
    {
        if (_queued.Count + _covered.Count + _unconnected.Count > 0)
            Sort(lobby);
    }

    /// <summary>The player is back in the lobby, so the actions that were held back get another chance.</summary>
    public void Renew(IActionSequence lobby)
    {
        _shown = _answers = 0;
        _kept.ForEach(static guest => guest.Visits++);
        GiveBack(_kept, lobby);
    }

    /// <summary>The player goes into a level.</summary>
    public void EndVisit()
    {
        _isResting = _hasDisturbed;
        _hasDisturbed = false;
        _hasChosen = false;
    }

    /// <summary>A player who taps something in the lobby has found something to do: invitations that still wait are cancelled.</summary>
    public void GiveUp()
    {
        _hasChosen = true;
        _shown = 0;
        _answers = 0;
        _hasNewsElsewhere = false;
        _isResting = false;
        foreach (var guest in _kept.FindAll(static guest => guest.Patient is not { IsOwed: true }))
            guest.Action.Cancel();
    }

    /// <summary>Called when the player leaves the lobby and its queue is dropped. Keeps the actions that nothing would create again.</summary>
    public void Leave(IActionSequence lobby)
    {
        _hasNewsElsewhere = false;
        GiveBack(_covered, lobby);
        // Invitations that found no room and come again by themselves are dropped: they would pile up with each visit.
        foreach (var guest in _kept.FindAll(static guest => guest is { Visits: > 0, IsInvitation: true, Patient.ComesAgain: true }))
            guest.Action.Cancel();
        foreach (var guest in _queued.FindAll(guest => guest.Patient is { ComesAgain: false } or { IsOwed: true } && lobby.Contains(guest.Action)))
            Keep(guest, _kept, lobby);
    }

    /// <summary>The action has ended: if it could run on several screens, it may have been shown on another one.</summary>
    public void Forget(IAction action)
    {
        action.Cancelled -= Forget;
        _covered.RemoveAll(guest => guest.Action == action);
        _kept.RemoveAll(guest => guest.Action == action);
        _unconnected.RemoveAll(guest => guest.Action == action);
    }

    /// <summary>
    /// The invitation that has waited for the most visits goes first; otherwise newer ones could push it back forever.
    /// What only asks for something comes last.
    /// </summary>
    private void Sort(IActionSequence lobby)
    {
        var (isCovered, isTapped, isOffline) = (sight?.IsCovered == true, sight?.IsTapped == true, offline?.IsOffline == true);
        if (!isCovered)
            GiveBack(_covered, lobby);
        if (!isOffline)
            GiveBack(_unconnected, lobby);
        _queued.RemoveAll(guest => !lobby.Contains(guest.Action));
        var first = _queued.Where(static guest => guest.IsInvitation).Select(static guest => guest.Rank).DefaultIfEmpty().Max();
        foreach (var guest in _queued.ToArray())
        {
            if (isOffline && guest.Patient is { WaitsForConnection: true })
                Keep(guest, _unconnected, lobby);
            else if (guest.BelongsToLobby && (isCovered || (isTapped && (guest.IsInvitation || guest.KeepsWell))))
                Keep(guest, _covered, lobby);
            else if ((guest.IsInvitation && (!HasRoom || (_isResting && guest.IsReminder)))
                || (guest.KeepsWell && _shown - _answers >= EnoughForOneVisit))
                Keep(guest, _kept, lobby);
            else if (guest.IsInvitation
                && (guest.Rank < first || (guest.IsRequest && _queued.Exists(static other => !other.IsRequest && other.Action.ShouldBlockFlow))))
                Keep(guest, _covered, lobby);
        }
    }

    private void Keep(Guest guest, List<Guest> place, IActionSequence lobby)
    {
        lobby.Remove(guest.Action);
        _queued.Remove(guest);
        place.Add(guest);
        guest.Action.Cancelled += Forget;
    }

    private void GiveBack(List<Guest> place, IActionSequence lobby)
    {
        foreach (var guest in place.ToArray())
        {
            Forget(guest.Action);
            lobby.AddAction(guest.Action);
            _queued.Add(guest);
        }
    }

    private sealed record Guest(IAction Action, bool BelongsToLobby)
    {
        /// <summary>On how many visits the action has waited without being shown.</summary>
        public int Visits { get; set; }

        public ICanWait? Patient => Action is ICanWait { CanWait: true } patient ? patient : null;
        public bool IsInvitation => BelongsToLobby && Patient is { IsOwed: false };
        public bool IsReminder => Patient is { ComesAgain: true };
        public bool IsRequest => Patient is { Asks: true };
        public int Rank => IsRequest ? -1 : Visits;
        public bool KeepsWell => BelongsToLobby && Patient is { KeepsWell: true };
    }
}
