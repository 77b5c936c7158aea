/*
 * Keeps one list of waiters for each of three frame phases. Attach must come first: it creates the
 * lists and hooks Complete to the host's phases. Add stores a condition and hands out its task;
 * Complete ends the tasks that are due, and CancelAll ends the rest. The lock guards only the
 * lists, so conditions and continuations run outside it and may call Add.
 */
namespace Nelvora.Engine.Hosting;

/// <summary>The tasks that wait for a point of a frame.</summary>
internal sealed class WaitQueue : IHostPart
{
    private readonly Dictionary<FramePhase, List<Waiter>> _waiting = [];
    private readonly Lock _lock = new();
    private GameHost _host = null!;

    private sealed class Waiter(Func<bool> condition, int born) : TaskCompletionSource
    {
        public CancellationTokenRegistration Registration;
        /// <summary>
        /// A Resume wait born in frame 7 is first tested in frame 8, the other phases may test it
        /// in 7. A cancelled waiter counts as due, so that Complete removes it.
        /// </summary>
        public bool IsDue(int frame, bool sameFrame) => Task.IsCompleted || ((sameFrame || frame > born) && condition());
    }

    public void Attach(GameHost host)
    {
        _host = host;
        foreach (var phase in (FramePhase[])[FramePhase.Resume, FramePhase.EndOfFrame, FramePhase.Physics])
        {
            _waiting.Add(phase, []);
            host.On(phase, () => Complete(phase));
        }
    }

    public Task Add(FramePhase phase, Func<bool> condition, CancellationToken token)
    {
        if (token.IsCancellationRequested)
            return Task.FromCanceled(token);
        var waiter = new Waiter(condition, _host.Clock.Frame);
        if (token.CanBeCanceled)
            waiter.Registration = token.Register(static (state, source) => ((Waiter)state!).TrySetCanceled(source), waiter);
        lock (_lock)
            _waiting[phase].Add(waiter);
        return waiter.Task;
    }

    /// <summary>Ends every wait of the run that is over.</summary>
    public void CancelAll()
    {
        List<Waiter> all;
        lock (_lock)
        {
            // Copied and cleared before any task is cancelled, so that waits added by
            // continuations aren't cancelled too.
            all = [.. _waiting.Values.SelectMany(list => list)];
            foreach (var list in _waiting.Values)
                list.Clear();
        }
        foreach (var waiter in all)
        {
            waiter.Registration.Dispose();
            waiter.TrySetCanceled();
        }
    }

    private void Complete(FramePhase phase)
    {
        var list = _waiting[phase];
        // Only completes those that are waiting now. Code that waits again must wait for the next frame.
        for (int i = 0, left = CountOf(list); left > 0 && At(list, i) is { } waiter; left--)
        {
            if (!IsDue(waiter, phase))
            {
                // Moves on only past a waiter that stays: after a removal, the next one slides
                // into place i.
                i++;
                continue;
            }
            lock (_lock)
                list.RemoveAt(i);
            waiter.Registration.Dispose();
            waiter.TrySetResult();
        }
    }

    private int CountOf(List<Waiter> list) { lock (_lock) return list.Count; }

    /// <summary>Null if a restart has emptied the list.</summary>
    private Waiter? At(List<Waiter> list, int place) { lock (_lock) return place < list.Count ? list[place] : null; }

    private bool IsDue(Waiter waiter, FramePhase phase)
    {
        try
        {
            return waiter.IsDue(_host.Clock.Frame, sameFrame: phase != FramePhase.Resume);
        }
        catch (Exception error)
        {
            // The awaiting code gets the error; Complete then drops the waiter, and its
            // TrySetResult changes nothing.
            waiter.TrySetException(error);
            return true;
        }
    }
}
