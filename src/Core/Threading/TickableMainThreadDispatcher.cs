using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;

namespace Nelvora.Core.Threading;

public static class ThreadUtility
{
    /// <summary>Recorded on the main thread before any other asks.</summary>
    public static int MainThreadId { get; set; } = Environment.CurrentManagedThreadId;
    public static bool IsMainThread => Environment.CurrentManagedThreadId == MainThreadId;
}

/// <summary>Runs callbacks of other threads in the next frame, in their order.</summary>
public sealed class TickableMainThreadDispatcher(ILogger logger) : IMainThreadDispatcher, ITickable
{
    private readonly Lock _eventsQueueLock = new();
    private readonly List<Action> _eventsToDispatch = new(32), _cachedEventsToDispatch = new(32);

    public void Dispatch(Action? callback)
    {
        if (callback == null)
            return;
        if (ThreadUtility.IsMainThread)
        {
            Run(callback);
            return;
        }
        lock (_eventsQueueLock)
            _eventsToDispatch.Add(callback);
    }

    public void Tick()
    {
        _cachedEventsToDispatch.Clear();
        lock (_eventsQueueLock)
        {
            _cachedEventsToDispatch.AddRange(_eventsToDispatch);
            _eventsToDispatch.Clear();
        }
        foreach (var callback in _cachedEventsToDispatch)
            Run(callback);
    }

    private void Run(Action callback)
    {
        try
        {
            callback();
        }
        catch (Exception error)
        {
            logger.Error($"Error while dispatching to main thread: {error}");
        }
    }
}

/// <summary>A component whose work ends with it.</summary>
public abstract class CancellationTokenComponent : Component
{
    protected void ThrowIfCancellationRequested()
    {
        if (IsDestroyed)
            throw new OperationCanceledException();
    }
}
