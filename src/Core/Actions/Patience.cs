using Nelvora.Core.Signals;

namespace Quillfen.Nelvora.ActionSequencer;

/// <summary>An action whose news is as good when the player comes back to the lobby the next time.</summary>
public interface ICanWait : IAction
{
    bool CanWait { get; }

    /// <summary>It tells what has ended: it comes however many have come before, and if the player leaves, the next time.</summary>
    bool IsOwed => false;

    /// <summary>Until the player has seen it, it is kept for him, and nothing else waits for that: whoever has met enough for one visit meets it at the next.</summary>
    bool KeepsWell => false;

    /// <summary>Its next occasion brings it anyway, so none has to outlive a level.</summary>
    bool ComesAgain => false;
}

/// <summary>Nobody else would bring it again: if the player leaves the lobby before its turn, it comes when he is back.</summary>
public interface IOwed : ICanWait
{
    bool ICanWait.CanWait => true;
    bool ICanWait.IsOwed => true;
}

/// <summary>Knows what the player has before him.</summary>
public interface ILobbySight
{
    /// <summary>Something lies over the lobby's main page, or is about to, or the player looks at another one.</summary>
    bool IsCovered { get; }
}

/// <summary>Something has opened over whatever the player looks at.</summary>
public sealed class PopupOpenedSignal : Signal;

/// <summary>What has just opened answers the player's purchase: whatever is kept for him needn't wait for another visit because of it.</summary>
public sealed class PurchaseAnsweredSignal : Signal;

/// <summary>Something new is explained to the player just before the lobby, or will be right behind it: that is enough for one visit.</summary>
public sealed class NewsElsewhereSignal : Signal;

/// <summary>The player has chosen something in the lobby: what comes now is asked for.</summary>
public sealed class LobbyChoiceSignal : Signal;

/// <summary>For what is part of something longer, and so must decide for itself whether it comes now or another time.</summary>
public interface IPatience
{
    bool HasRoom { get; }
}

/// <summary>
/// Keeps back what may not come now. What belongs to the lobby alone never opens over something that the player has opened there; and
/// nobody is met by a row of popups: after one that wasn't asked for, whatever can wait is kept for the next return, and after two also most of
/// what has ended. What may come on other screens, too, mostly answers a tap, and would turn up there instead.
/// </summary>
internal sealed class Patience(ILobbySight? sight)
{
    private const int EnoughForOneVisit = 2;

    private readonly List<Guest> _queued = [], _covered = [], _kept = [];
    private int _shown, _answers;
    private bool _hasNewsElsewhere;

    /// <summary>Behind what covers the lobby waits something that the player should see first.</summary>
    public bool HoldsPlayer => _covered.Exists(static guest => guest.Action.ShouldBlockFlow);

    public bool HasRoom => _shown == 0 && !_hasNewsElsewhere;
    public void Count() => _shown++;
    public void CountAnswer() => _answers++;
    public void NoteNewsElsewhere() => _hasNewsElsewhere = true;

    /// <param name="action">New in the lobby's queue.</param>
    /// <param name="belongsToLobby">What may come on other screens, too, comes wherever the player is.</param>
    public void Watch(IAction action, bool belongsToLobby) => _queued.Add(new Guest(action, belongsToLobby));

    /// <summary>Before the queue goes on, and in each frame in which it rests.</summary>
    public void Look(IActionSequence lobby)
    {
        if (_queued.Count + _covered.Count > 0)
            Sort(lobby);
    }

    /// <summary>The player is back, and everything may come again.</summary>
    public void Renew(IActionSequence lobby)
    {
        _shown = _answers = 0;
        _kept.ForEach(static guest => guest.Visits++);
        GiveBack(_kept, lobby);
    }

    /// <summary>Who has chosen something himself needs no invitations any more, and isn't held up by one that waits.</summary>
    public void GiveUp()
    {
        (_shown, _answers, _hasNewsElsewhere) = (0, 0, false);
        foreach (var guest in _kept.FindAll(static guest => guest.Patient is not { IsOwed: true }))
            guest.Action.Cancel();
    }

    /// <summary>The player leaves the lobby, and its queue is dropped. What nobody would bring again comes when he is back.</summary>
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

    /// <summary>It has ended: one that waits for several screens may have been shown on another.</summary>
    public void Forget(IAction action)
    {
        action.Cancelled -= Forget;
        _covered.RemoveAll(guest => guest.Action == action);
        _kept.RemoveAll(guest => guest.Action == action);
    }

    /// <summary>Who has waited longest comes first, or late ones would push him back again and again.</summary>
    private void Sort(IActionSequence lobby)
    {
        var isCovered = sight?.IsCovered == true;
        if (!isCovered)
            GiveBack(_covered, lobby);
        _queued.RemoveAll(guest => !lobby.Contains(guest.Action));
        var longest = _queued.Where(static guest => guest.IsInvitation).Select(static guest => guest.Visits).DefaultIfEmpty().Max();
        foreach (var guest in _queued.ToArray())
        {
            if (isCovered && guest.BelongsToLobby)
                Keep(guest, _covered, lobby);
            else if ((guest.IsInvitation && !HasRoom) || (guest.KeepsWell && _shown - _answers >= EnoughForOneVisit))
                Keep(guest, _kept, lobby);
            else if (guest.IsInvitation && guest.Visits < longest)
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
        /// <summary>In vain, until now.</summary>
        public int Visits { get; set; }

        public ICanWait? Patient => Action is ICanWait { CanWait: true } patient ? patient : null;
        public bool IsInvitation => BelongsToLobby && Patient is { IsOwed: false };
        public bool KeepsWell => BelongsToLobby && Patient is { KeepsWell: true };
    }
}
