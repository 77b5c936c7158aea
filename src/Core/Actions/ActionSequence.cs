/*
 * Runs queued actions one at a time, and is an action itself, so sequences can be nested.
 * AddAction queues an action and listens for its cancellation. RunNext takes one out of the list,
 * makes it the running action, listens for its completion and runs it. When it ends, the handlers
 * let go of it, clear _runningAction and let Continue start the next one or raise Completed. The
 * prioritised sequence only changes where a new action is put in the list.
 */
using FeatureToggles.Runtime;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Containers;
using Quillfen.Nelvora.OfflineMode;

namespace Quillfen.Nelvora.ActionSequencer;

/// <summary>Runs its actions one after another.</summary>
public class ActionSequence : IActionSequence
{
    /// <summary>
    /// Only the waiting actions. The running one has left the list, so Size can be 0 and
    /// HasAnyActions false while the last action still runs.
    /// </summary>
    private readonly List<IAction> _sequence = [];
    /// <summary>
    /// Null without a root context. The sequence runs all the same, but doesn't inject its actions
    /// and takes the game to be online.
    /// </summary>
    private readonly Container? _diContainer = NelvoApplication.RootContext?.Container;
    private readonly IOfflineService? _offlineService;
    private IConfigDefaultsService? _configDefaultsService;
    private IAction? _runningAction;
    private bool _isPaused;

    public ActionSequence()
    {
        _configDefaultsService = _diContainer?.TryResolve<IConfigDefaultsService>();
        _offlineService = _diContainer?.TryResolve<IOfflineService>();
    }

    public virtual event Action<IAction>? Completed;
    public virtual event Action<IAction>? Cancelled;
    public virtual event Action<IAction>? SingleActionCompleted;
    public virtual event Action<IAction>? SingleActionCancelled;
    public virtual bool CancelOnPaused { get; set; }
    public virtual int Priority { get; set; }
    public virtual bool RequiresOnlineConnection { get; set; }

    /// <summary>Actions for which this is false are passed over until it changes.</summary>
    public Predicate<IAction>? MayRun { get; set; }

    /// <summary>
    /// Within another sequence, this one also waits between its actions while a popup is open. Lessons don't, since they lead through popups.
    /// </summary>
    public bool IsInterruptible { get; init; }
    public virtual bool HasAnyActions => _sequence.Count > 0;
    public virtual bool IsRunning => _runningAction != null;
    public virtual bool ShouldBlockFlow => _sequence.Exists(action => action.ShouldBlockFlow);
    public int Size => _sequence.Count;

    [Inject]
    public void Inject(IConfigDefaultsService configDefaultsService)
    {
        _configDefaultsService ??= configDefaultsService;
        foreach (var action in _sequence)
            _diContainer?.Inject(action);
    }

    public virtual bool Contains(IAction action) => _runningAction == action || _sequence.Contains(action);

    public virtual void AddAction(IAction action)
    {
        if (_sequence.Contains(action))
            return;
        _diContainer?.Inject(action);
        OnAddAction(_sequence, action);
        action.Cancelled += OnActionCancelled;
        OnPostAddAction();
    }

    public virtual void Remove(IAction action)
    {
        if (!_sequence.Contains(action))
            return;
        Leave(action);
        _sequence.RemoveAll(other => other == action);
    }

    /// <summary>
    /// The running action may finish, unless it is a nested sequence that wants to be cancelled.
    /// After that, no further action starts.
    /// </summary>
    public virtual void Pause()
    {
        _isPaused = true;
        if (_runningAction is ActionSequence { CancelOnPaused: true } nested)
            nested.Cancel();
    }

    /// <summary>
    /// This starts nothing by itself. If no action is running, Run or GoOn has to be called
    /// afterwards.
    /// </summary>
    public virtual void Unpause() => _isPaused = false;

    public virtual void Run()
    {
        // An empty sequence completes at once, so that an outer sequence that runs it can go on.
        if (_sequence.Count == 0)
            Completed?.Invoke(this);
        else if (!_isPaused && _runningAction == null)
            RunNext();
    }

    /// <summary>Goes on if the action that had to wait is in a sequence that already runs.</summary>
    public void GoOn()
    {
        // A nested sequence may be held up between its own actions while it still counts as
        // running here, so the call is passed down to it.
        if (_runningAction is ActionSequence { MayRun: not null } nested)
            nested.GoOn();
        else if (_runningAction == null && _sequence.Count > 0)
            Run();
    }

    /// <summary>What is added because another action was cancelled stays.</summary>
    public virtual void Cancel()
    {
        // Goes through a copy, last action first, because cancelling one action can add or remove
        // others. Leave comes before Cancel, so OnActionCancelled isn't called for these and
        // SingleActionCancelled isn't raised.
        foreach (var action in _sequence.ToArray().Reverse())
        {
            if (!_sequence.Contains(action))
                continue;
            Leave(action);
            action.Cancel();
            _sequence.Remove(action);
        }
        if (_runningAction is { } running)
        {
            // This action still has its handlers. If it raises Cancelled, OnActionCancelled clears
            // it and goes on with whatever was added meanwhile, or raises Completed.
            running.Cancel();
            if (_configDefaultsService?.GetToggle("cancel_running_action_toggle") == true)
                return;
        }
        Cancelled?.Invoke(this);
    }

    public override string ToString() => _sequence.Count > 0
        ? $"[{GetType().Name} that contains {_sequence.Count} actions : \n{string.Join(",\n", _sequence)}]"
        : $"[{GetType().Name} with no actions in it.]";

    /// <summary>
    /// The list's order is the running order, so a subclass changes the order by overriding this.
    /// </summary>
    protected virtual void OnAddAction(List<IAction> sequence, IAction action) => sequence.Add(action);
    protected virtual void OnPostAddAction() { }

    /// <summary>
    /// An action that needs a connection is cancelled while the game is offline, which also tells its listeners. An action that throws
    /// counts as done, so that the sequence goes on.
    /// </summary>
    private void RunNext()
    {
        // With A, B and C waiting and only A refused, B runs and A stays in front for the next
        // look. If all are refused, nothing runs until GoOn or Run is called.
        var next = MayRun == null ? 0 : _sequence.FindIndex(MayRun);
        if (next < 0)
            return;
        // Set before the action runs, since it may end within Run, and the handlers and the check
        // below compare with this field.
        var action = _runningAction = _sequence[next];
        _sequence.RemoveAt(next);
        // The nested sequence asks the outer test about itself as a whole, not about its single
        // actions.
        if (MayRun is { } mayRun && action is ActionSequence { IsInterruptible: true } nested)
            nested.MayRun = _ => mayRun(nested);
        action.Completed += OnActionCompleted;
        // Cancelling usually comes back through OnActionCancelled. If the action raises nothing,
        // it is still the running one at the check below and is completed there, so the sequence
        // doesn't get stuck.
        var lacksConnection = action.RequiresOnlineConnection && _offlineService?.IsOffline == true;
        if (lacksConnection)
            action.Cancel();
        // If the action has already ended, its Completed event has started the next one.
        if ((lacksConnection || !action.TryRun()) && _runningAction == action)
            OnActionCompleted(action);
    }

    private void OnActionCompleted(IAction action)
    {
        Leave(action);
        // Cleared before listeners are told, so a listener can already start the next action with
        // Run. Continue checks the field again for that reason.
        _runningAction = null;
        SingleActionCompleted?.Invoke(action);
        Continue();
    }

    private void OnActionCancelled(IAction action)
    {
        Leave(action);
        _sequence.Remove(action);
        SingleActionCancelled?.Invoke(action);
        // A waiting action just drops out. Only the end of the running one moves the sequence on.
        if (_runningAction != action)
            return;
        _runningAction = null;
        Continue();
    }

    private void Continue()
    {
        if (_sequence.Count == 0)
            Completed?.Invoke(this);
        else if (!_isPaused && _runningAction == null)
            RunNext();
    }

    /// <summary>
    /// Both handlers go together, so an action that raises Cancelled and then Completed is counted
    /// once.
    /// </summary>
    private void Leave(IAction action)
    {
        action.Completed -= OnActionCompleted;
        action.Cancelled -= OnActionCancelled;
    }
}

/// <summary>Low priorities first.</summary>
public class PrioritisedActionSequence : ActionSequence
{
    private readonly LowValueFirstAddStrategy _sequenceAddStrategy = new();

    protected override void OnAddAction(List<IAction> sequence, IAction action) => _sequenceAddStrategy.AddToSequence(sequence, action);
}
