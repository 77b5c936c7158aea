using Nelvora.Core.Files;
using Nelvora.Engine.Storage;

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

public static class StateReplicationLoopExtensions
{
    private static bool IsAllSaved => PlayerPrefs.Current is { HasFailedWrites: false, IsSettled: true } && !FileSystemUtility.HasFailedWrites;

    /// <summary>
    /// For a message that lets the backend forget what it owes the player. It also waits for the disk: if that is full and the game ends, the next
    /// start must get everything once more.
    /// </summary>
    public static void QueueOnceSaved(this IStateReplicationLoop loop, Action tell) => loop.QueuePostStateReplication(() =>
    {
        if (IsAllSaved)
            tell();
        else
            loop.QueueOnceSaved(tell);
    });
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
