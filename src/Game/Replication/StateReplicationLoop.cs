namespace Quillfen.Nelvora.States;

/// <summary>Lets a request follow the push of the state that it depends on.</summary>
public interface IStateReplicationLoop
{
    /// <summary>The number of actions that were ever queued.</summary>
    int QueueIndex { get; }
    void QueuePostStateReplication(Action action);

    /// <summary>Runs what was queued before a pass began, whose index is given.</summary>
    void OnStateReplicated(int queueIndex);
}

public sealed record StateQueuedAction(int Index, Action Action);

public sealed class StateReplicationLoop(ILogger logger) : IStateReplicationLoop
{
    private readonly Queue<StateQueuedAction> _queue = new(32);

    public int QueueIndex { get; private set; }

    public void QueuePostStateReplication(Action action) =>
        _queue.Enqueue(new StateQueuedAction(action == null ? throw new NullReferenceException("Can't queue a null action") : QueueIndex++, action));

    public void OnStateReplicated(int queueIndex)
    {
        try
        {
            while (_queue.TryPeek(out var next) && next.Index < queueIndex)
                _queue.Dequeue().Action();
        }
        catch (Exception error)
        {
            logger.Error($"Failed to send queued state replication actions, due to {error}", StateConst.Tag);
        }
    }
}
