namespace Nelvora.Core.Signals;

/// <summary>The part of a signal that can be used without knowing its payload type.</summary>
public interface ISignal
{
    /// <summary>The class's full name; data refers to signals by it.</summary>
    string Hash { get; }
    void Subscribe(Action<ISignal> action);
    void Unsubscribe(Action<ISignal> action);
}

/// <summary>
/// The base of every signal. Handlers are called in the order in which they came, on the sender's thread; one that fails
/// ends the send. A handler that is removed while a send runs is still called by it.
/// </summary>
public abstract class BaseSignal : ISignal
{
    private Action<ISignal, object?[]?>? _baseListener;
    private Action<ISignal>? _genericListener;

    public string Hash => field ??= GetType().FullName!;

    /// <summary>Receives the payloads as an array, none for a signal without; each listener once.</summary>
    public void Subscribe(Action<ISignal, object?[]?> callback)
    {
        if (_baseListener == null || !_baseListener.GetInvocationList().Contains(callback))
            HandlerList.Add(ref _baseListener, callback);
    }

    public void Unsubscribe(Action<ISignal, object?[]?> action) => HandlerList.Remove(ref _baseListener, action);
    public void Subscribe(Action<ISignal> action) => HandlerList.Add(ref _genericListener, action);
    public void Unsubscribe(Action<ISignal> action) => HandlerList.Remove(ref _genericListener, action);

    internal abstract void Add(Delegate handler, object? key);
    internal abstract void Remove(Delegate handler, object? key);

    /// <summary>The compiler can't check handlers that come through <see cref="Listeners"/>, so they are checked here.</summary>
    private protected T Fit<T>(Delegate handler) where T : Delegate => handler as T ?? throw new ArgumentException(
        $"{GetType().Name} needs a listener like {typeof(T)}, not {handler.Method.DeclaringType?.Name}.{handler.Method.Name}: {handler.GetType()}");

    protected void Invoke(object?[]? args)
    {
        _baseListener?.Invoke(this, args);
        _genericListener?.Invoke(this);
    }
}

/// <summary>Replaces a list of handlers as a whole, so that changes on other threads never disturb a send.</summary>
internal static class HandlerList
{
    public static void Add<T>(ref T? list, T? handler) where T : Delegate
    {
        for (T? seen = list, before; ; seen = before)
        {
            before = Interlocked.CompareExchange(ref list, (T?)Delegate.Combine(seen, handler), seen);
            if (ReferenceEquals(before, seen))
                return;
        }
    }

    /// <summary>The latest that is equal.</summary>
    public static void Remove<T>(ref T? list, T? handler) where T : Delegate
    {
        for (T? seen = list, before; ; seen = before)
        {
            before = Interlocked.CompareExchange(ref list, (T?)Delegate.Remove(seen, handler), seen);
            if (ReferenceEquals(before, seen))
                return;
        }
    }
}
