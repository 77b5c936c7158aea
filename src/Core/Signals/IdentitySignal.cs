/*
 * Keeps one chain of handlers per key, so that a send runs just those stored under an equal key.
 * Listeners comes in through Add and Remove, which cast the untyped key and delegate and pass them
 * on to Subscribe and Unsubscribe. Invoke runs the key's own handlers first and then gives the
 * same values to the base class as an array. The second class does the same with a payload.
 */
namespace Nelvora.Core.Signals;

/// <summary>Reaches only those who listen for the same key: several events of one kind run at once.</summary>
public abstract class IdentitySignal<TKey> : BaseSignal where TKey : notnull
{
    private readonly Dictionary<TKey, Action?> _events = [];

    /// <summary>
    /// A new key gives null, and null + handler is just the handler. Adding the same handler twice
    /// makes it run twice.
    /// </summary>
    public void Subscribe(TKey key, Action handler) => _events[key] = _events.GetValueOrDefault(key) + handler;

    public void Unsubscribe(TKey key, Action handler)
    {
        // Removes empty lists. Each event has its own id, so a game that runs for weeks would collect them.
        if (_events.TryGetValue(key, out var list) && (_events[key] = list - handler) == null)
            _events.Remove(key);
    }

    /// <summary>
    /// The key is required here, although the parameter may be null: without one the subscription
    /// throws.
    /// </summary>
    internal override void Add(Delegate handler, object? key) => Subscribe((TKey)key!, Fit<Action>(handler));
    internal override void Remove(Delegate handler, object? key) => Unsubscribe((TKey)key!, (Action)handler);

    public void UnsubscribeAll() => _events.Clear();

    public void Invoke(TKey key)
    {
        // Delegates are immutable, so a handler may unsubscribe during the call without changing
        // the chain that is running.
        _events.GetValueOrDefault(key)?.Invoke();
        Invoke([key]);
    }
}

public abstract class IdentitySignal<TKey, TPayload> : BaseSignal where TKey : notnull
{
    private readonly Dictionary<TKey, Action<TPayload>?> _events = [];

    public void Subscribe(TKey key, Action<TPayload> handler) => _events[key] = _events.GetValueOrDefault(key) + handler;

    public void Unsubscribe(TKey key, Action<TPayload> handler)
    {
        // Subtraction takes out one matching entry, the last; an unknown handler leaves the list
        // as it was.
        if (_events.TryGetValue(key, out var list) && (_events[key] = list - handler) == null)
            _events.Remove(key);
    }

    internal override void Add(Delegate handler, object? key) => Subscribe((TKey)key!, Fit<Action<TPayload>>(handler));
    internal override void Remove(Delegate handler, object? key) => Unsubscribe((TKey)key!, (Action<TPayload>)handler);

    public void UnsubscribeAll() => _events.Clear();

    public void Invoke(TKey key, TPayload payload)
    {
        _events.GetValueOrDefault(key)?.Invoke(payload);
        Invoke([key, payload]);
    }
}
