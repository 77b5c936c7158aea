/*
 * Starts its actions from the last to the first and completes when as many have ended as were
 * there at the start. Completion, cancellation and a failed start all count as an end. An action
 * leaves the list when it ends, so loops that can set off OnActionFinished go over a copy.
 */
namespace Quillfen.Nelvora.ActionSequencer;

/// <summary>Runs several actions at once and ends with the last of them.</summary>
public sealed class ParallelRunningGameAction : GameAction
{
    private readonly List<IAction> _actions;
    private int _runningActionsCount, _finalizedActionsCount;

    public ParallelRunningGameAction(List<IAction>? actions, int priority) : base(priority)
    {
        _actions = [.. actions ?? []];
        foreach (var action in _actions)
            action.Cancelled += OnActionFinished;
    }

    public override bool IsRunning => _runningActionsCount >= 1 && _finalizedActionsCount < _runningActionsCount;
    public override bool ShouldBlockFlow => _actions.Exists(action => action.ShouldBlockFlow);

    public override void Run()
    {
        base.Run();
        if (_actions.Count == 0)
        {
            Complete();
            return;
        }
        // Fixed before the first start: if one of three actions ends at once, that makes 1 of 3,
        // and the group runs on.
        _runningActionsCount = _actions.Count;
        foreach (var action in _actions.ToArray().Reverse())
        {
            action.Completed += OnActionFinished;
            // An action that ended before it failed has left the list and isn't counted twice.
            if (!action.TryRun() && _actions.Contains(action))
                OnActionFinished(action);
        }
    }

    public override void Cancel()
    {
        if (IsRunning)
        {
            foreach (var action in _actions.ToArray().Reverse())
                action.Cancel();
            // The group ends through OnActionFinished, since a running GameAction is only
            // interrupted and completes later.
            return;
        }
        foreach (var action in _actions)
        {
            // Detached first, since OnActionFinished would change the list during this loop.
            Leave(action);
            action.Cancel();
        }
        base.Cancel();
    }

    /// <summary>An action that is cancelled before the group starts is just removed: the others still have to run.</summary>
    private void OnActionFinished(IAction action)
    {
        Leave(action);
        _actions.Remove(action);
        if (_runningActionsCount == 0)
            return;
        _finalizedActionsCount++;
        if (!IsRunning)
            Complete();
    }

    private void Leave(IAction action)
    {
        action.Completed -= OnActionFinished;
        action.Cancelled -= OnActionFinished;
    }
}
