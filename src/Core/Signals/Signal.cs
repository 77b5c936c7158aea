using Nelvora.Engine.Hosting;

namespace Nelvora.Core.Signals;

/// <summary>News without a payload. One line makes a new kind: <c>public sealed class LevelStartSignal : Signal;</c></summary>
public abstract class Signal : BaseSignal
{
    private Action? _callback;

    public void Subscribe(Action handler) => HandlerList.Add(ref _callback, handler);
    public void Unsubscribe(Action handler) => HandlerList.Remove(ref _callback, handler);
    internal override void Add(Delegate handler, object? key) => Subscribe(Fit<Action>(handler));
    internal override void Remove(Delegate handler, object? key) => Unsubscribe((Action)handler);
    public void UnsubscribeAll() => _callback = null;

    public void Invoke()
    {
        _callback?.Invoke();
        Invoke(null);
    }
}

/// <summary>News with a payload. Remembers the last one for those who come late.</summary>
public abstract class Signal<T> : BaseSignal
{
    private Action<T>? _callback;
    private T? _lastArgument;
    private bool _hasLast;
    private CancellationToken _run;

    /// <summary>Whether a send would reach anybody.</summary>
    public bool IsHeard => _callback != null;

    public void Subscribe(Action<T> handler) => HandlerList.Add(ref _callback, handler);
    public void Unsubscribe(Action<T> handler) => HandlerList.Remove(ref _callback, handler);
    internal override void Add(Delegate handler, object? key) => Subscribe(Fit<Action<T>>(handler));
    internal override void Remove(Delegate handler, object? key) => Unsubscribe((Action<T>)handler);
    public void UnsubscribeAll() => _callback = null;

    /// <summary>Calls the new handler at once with the last payload, if there was any.</summary>
    public void SubscribeInvokeLast(Action<T>? handler)
    {
        if (handler == null)
            return;
        Subscribe(handler);
        if (_hasLast)
            handler(_lastArgument!);
    }

    public T GetLast(T defaultArgument) => _hasLast ? _lastArgument! : defaultArgument;

    public void Invoke(T argument)
    {
        _lastArgument = argument;
        _hasLast = argument is not null;
        _callback?.Invoke(argument);
        Invoke([argument]);
        // A new run of the game must neither see the last run's payload nor keep it in memory.
        if (GameHost.Latest is not { RunToken: var run })
            return;
        if (run.IsCancellationRequested)
            Forget();
        else if (run != _run)
            (_run = run).Register(Forget);
    }

    private void Forget()
    {
        _lastArgument = default;
        _hasLast = false;
    }
}

public abstract class Signal<TArg1, TArg2> : BaseSignal
{
    private Action<TArg1, TArg2>? _callback;

    public void Subscribe(Action<TArg1, TArg2> handler) => HandlerList.Add(ref _callback, handler);
    public void Unsubscribe(Action<TArg1, TArg2> handler) => HandlerList.Remove(ref _callback, handler);
    internal override void Add(Delegate handler, object? key) => Subscribe(Fit<Action<TArg1, TArg2>>(handler));
    internal override void Remove(Delegate handler, object? key) => Unsubscribe((Action<TArg1, TArg2>)handler);
    public void UnsubscribeAll() => _callback = null;

    public void Invoke(TArg1 first, TArg2 second)
    {
        _callback?.Invoke(first, second);
        Invoke([first, second]);
    }

    /// <summary>
    /// If a listener fails, the others still hear it. Whoever pays within <c>SaveOrUndo</c> needs <see cref="Invoke"/>, which hands the error on.
    /// </summary>
    public void InvokeEach(ILogger logger, TArg1 first, TArg2 second)
    {
        logger.GuardEach(_callback, hear => hear(first, second));
        logger.Guard(() => Invoke([first, second]));
    }
}

public abstract class Signal<TArg1, TArg2, TArg3> : BaseSignal
{
    private Action<TArg1, TArg2, TArg3>? _callback;

    public void Subscribe(Action<TArg1, TArg2, TArg3> handler) => HandlerList.Add(ref _callback, handler);
    public void Unsubscribe(Action<TArg1, TArg2, TArg3> handler) => HandlerList.Remove(ref _callback, handler);
    internal override void Add(Delegate handler, object? key) => Subscribe(Fit<Action<TArg1, TArg2, TArg3>>(handler));
    internal override void Remove(Delegate handler, object? key) => Unsubscribe((Action<TArg1, TArg2, TArg3>)handler);
    public void UnsubscribeAll() => _callback = null;

    public void Invoke(TArg1 first, TArg2 second, TArg3 third)
    {
        _callback?.Invoke(first, second, third);
        Invoke([first, second, third]);
    }

    /// <inheritdoc cref="Signal{TArg1, TArg2}.InvokeEach"/>
    public void InvokeEach(ILogger logger, TArg1 first, TArg2 second, TArg3 third)
    {
        logger.GuardEach(_callback, hear => hear(first, second, third));
        logger.Guard(() => Invoke([first, second, third]));
    }
}
