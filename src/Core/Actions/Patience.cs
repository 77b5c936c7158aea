using Nelvora.Core.Signals;

namespace Quillfen.Nelvora.ActionSequencer;

/// <summary>An action whose news is as good when the player comes back to the lobby the next time.</summary>
public interface ICanWait : IAction
{
    bool CanWait { get; }

    /// <summary>It brings what the player has won: it comes the next time, whatever he chooses meanwhile.</summary>
    bool IsOwed => false;

    /// <summary>How many come one after the other.</summary>
    int Popups => 1;
}

/// <summary>Something has opened over whatever the player looks at.</summary>
public sealed class PopupOpenedSignal : Signal;

/// <summary>The player has chosen something in the lobby: what comes now is asked for.</summary>
public sealed class LobbyChoiceSignal : Signal;

/// <summary>For what is part of something longer, and so must decide for itself whether it comes now or another time.</summary>
public interface IPatience
{
    bool HasRoomFor(int popups);
}

/// <summary>Nobody is met by a row of popups: after two that weren't asked for, whatever can wait is kept for the next return.</summary>
internal sealed class Patience
{
    private const int Most = 2;

    /// <summary>In the lobby's queue, or kept back from it.</summary>
    private readonly List<ICanWait> _queued = [], _kept = [];
    private int _shown;
    private bool _isLeaving;

    public bool HasRoomFor(int popups) => _shown + popups <= Most;
    public void Count() => _shown++;

    /// <summary>The player is on his way into a level: no lesson leads him away from it.</summary>
    public void Leave() => _isLeaving = true;

    public void Watch(IAction action)
    {
        if (action is ICanWait { CanWait: true } patient)
            _queued.Add(patient);
    }

    /// <summary>Before the queue goes on.</summary>
    public void Look(IActionSequence lobby)
    {
        _queued.RemoveAll(action => !lobby.Contains(action));
        foreach (var action in _queued.FindAll(action => !HasRoomFor(action.Popups) || (_isLeaving && action is IActionSequence)))
        {
            lobby.Remove(action);
            _queued.Remove(action);
            _kept.Add(action);
            action.Cancelled += Forget;
        }
    }

    /// <summary>The player is back, and everything may come again.</summary>
    public void Renew(IActionSequence lobby)
    {
        (_shown, _isLeaving) = (0, false);
        foreach (var action in _kept.ToArray())
        {
            Forget(action);
            lobby.AddAction(action);
            _queued.Add(action);
        }
    }

    /// <summary>Who has chosen something himself needs no invitations any more, and isn't held up by one that waits.</summary>
    public void GiveUp()
    {
        (_shown, _isLeaving) = (0, false);
        foreach (var action in _kept.FindAll(static action => !action.IsOwed))
            action.Cancel();
    }

    /// <summary>It has ended: one that waits for several screens may have been shown on another.</summary>
    public void Forget(IAction action)
    {
        action.Cancelled -= Forget;
        _kept.RemoveAll(other => other == action);
    }
}
