using System.Collections.Concurrent;

namespace Nelvora.Engine.Hosting;

/// <summary>Brings awaited work back to the game's thread, at one point of each frame.</summary>
public sealed class MainThread : SynchronizationContext
{
    private readonly ConcurrentQueue<(SendOrPostCallback Work, object? State)> _queue = new();
    private readonly int _thread = Environment.CurrentManagedThreadId;

    public bool IsCurrent => Environment.CurrentManagedThreadId == _thread;

    public bool IsEmpty => _queue.IsEmpty;

    public override void Post(SendOrPostCallback work, object? state) => _queue.Enqueue((work, state));

    /// <summary>Returns when the work has run. If it throws, the caller gets the error.</summary>
    public override void Send(SendOrPostCallback work, object? state)
    {
        if (IsCurrent)
        {
            work(state);
            return;
        }
        var sent = new Task(() => work(state));
        Post(_ => sent.RunSynchronously(), null);
        sent.GetAwaiter().GetResult();
    }

    /// <summary>Runs the waiting calls. Calls that are added meanwhile wait for the next frame.</summary>
    public void Pump(Action<Exception> report)
    {
        for (var left = _queue.Count; left > 0 && _queue.TryDequeue(out var entry); left--)
        {
            try
            {
                entry.Work(entry.State);
            }
            catch (Exception error)
            {
                report(error);
            }
        }
    }
}
