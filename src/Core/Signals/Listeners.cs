using Nelvora.Engine.Hosting;

namespace Nelvora.Core.Signals;

/// <summary>
/// Subscriptions that end with their owner. <see cref="GameView"/> and <see cref="GameService"/> already have such a list; anything with a
/// shorter life, such as a level, keeps its own.
/// </summary>
public sealed class Listeners
{
    private Action? _stop;
    private CancellationTokenRegistration _untilRunEnds;

    /// <param name="handler">A method with the signal's parameters, or with the signal itself. In the second case, the key isn't used.</param>
    /// <param name="key">Only needed for signals that are sent to listeners with the same key.</param>
    public void Listen<TSignal>(Delegate handler, object? key = null) where TSignal : BaseSignal, new()
    {
        // Signals live longer than a run of the game. A listener that was never ended would react in the next
        // run, too, and keep the old game in memory.
        if (_stop == null && GameHost.Latest is { RunToken: { IsCancellationRequested: false } run })
            _untilRunEnds = run.Register(End);
        _stop += Begin<TSignal>(handler, key);
    }

    public void End()
    {
        var stop = _stop;
        _stop = null;
        _untilRunEnds.Unregister();
        stop?.Invoke();
    }

    /// <summary>Returns what ends it.</summary>
    internal static Action Begin<TSignal>(Delegate handler, object? key) where TSignal : BaseSignal, new()
    {
        var signal = SignalBus.Get<TSignal>();
        if (handler is Action<ISignal> plain)
        {
            signal.Subscribe(plain);
            return () => signal.Unsubscribe(plain);
        }
        signal.Add(handler, key);
        return () => signal.Remove(handler, key);
    }
}
