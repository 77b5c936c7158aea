/*
 * Runs one action at a time. The provider holds those that wait, the sequence only the running
 * one. Run lets the provider put them in order and starts the first; each end is told to the
 * provider and to listeners, then Continue starts the next. When the provider has nothing left,
 * the sequence raises its own Completed.
 */
namespace Quillfen.Nelvora.ActionSequencer;

/// <summary>Takes its actions from a provider that may change their order at any time.</summary>
public sealed class ExternallyProvidedActionSequence(IActionProvider provider) : IActionSequence
{
    private IAction? _runningAction;
    private bool _isPaused;

    public event Action<IAction>? Completed;
    public event Action<IAction>? Cancelled;
    public event Action<IAction>? SingleActionCompleted;
    public event Action<IAction>? SingleActionCancelled;
    public int Priority { get; set; }
    public bool RequiresOnlineConnection { get; set; }
    public bool CancelOnPaused { get; set; }
    public bool HasAnyActions => provider.HasAnyAction();
    public bool ShouldBlockFlow => provider.HasAnyFlowBlockerActionExists();
    public bool IsRunning => _runningAction != null;

    public bool Contains(IAction action) => provider.Contains(action);

    public void AddAction(IAction action)
    {
        provider.AddAction(action, IsRunning);
        // Attached while the action still waits, so that a cancellation before its turn is noticed
        // too.
        action.Cancelled += OnActionCancelled;
    }

    public void Remove(IAction action)
    {
        // LobbyActionSequenceController has already handed out the running action, so that one
        // keeps its handlers.
        if (provider.TryRemoveAction(action))
            Leave(action);
    }

    public void Pause()
    {
        _isPaused = true;
        if (_runningAction is ActionSequence { CancelOnPaused: true } nested)
            nested.Cancel();
    }

    public void Unpause() => _isPaused = false;

    public void Run()
    {
        if (_isPaused || IsRunning)
            return;
        provider.OnActionSequencePreStart();
        RunNext();
    }

    public void Cancel()
    {
        // Empties the queue first, so that no waiting action follows when the running one ends.
        provider.Cancel();
        if (_runningAction is { } running)
            running.Cancel();
        else
            Cancelled?.Invoke(this);
    }

    private void RunNext()
    {
        if (!provider.TryGetAction(out var action) || action == null)
        {
            Completed?.Invoke(this);
            return;
        }
        // Set before the start, because an action may end within TryRun, and its handler clears
        // this field.
        _runningAction = action;
        action.Completed += OnActionCompleted;
        // If the action threw after it had ended, its Completed event has started the next one.
        if (!action.TryRun() && _runningAction == action)
            OnActionCompleted(action);
    }

    private void OnActionCompleted(IAction action)
    {
        Leave(action);
        provider.SingleActionCompleted(action);
        // Cleared before listeners are told, so one of them may call Run; Continue then finds a
        // running action and starts no second.
        _runningAction = null;
        SingleActionCompleted?.Invoke(action);
        Continue();
    }

    private void OnActionCancelled(IAction action)
    {
        Leave(action);
        provider.SingleActionCancelled(action);
        SingleActionCancelled?.Invoke(action);
        if (_runningAction != action)
            return;
        _runningAction = null;
        Continue();
    }

    private void Continue()
    {
        // A paused sequence with nothing left still goes to RunNext, which raises Completed.
        if (!IsRunning && !(_isPaused && provider.HasAnyAction()))
            RunNext();
    }

    private void Leave(IAction action)
    {
        action.Completed -= OnActionCompleted;
        action.Cancelled -= OnActionCancelled;
    }
}
