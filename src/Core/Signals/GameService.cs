namespace Nelvora.Core.Signals;

/// <summary>A service of the whole run that hears signals. It never has to stop listening itself.</summary>
public abstract class GameService : IService
{
    private readonly Listeners _listeners = new();

    public virtual Task InitializeAsync() => Task.CompletedTask;

    public virtual Task DeinitializeAsync()
    {
        _listeners.End();
        return Task.CompletedTask;
    }

    /// <summary>Calls the method at each signal until the service ends.</summary>
    /// <param name="handler">A method with the signal's parameters.</param>
    /// <param name="key">Only needed for signals that are sent to listeners with the same key.</param>
    protected void Listen<TSignal>(Delegate handler, object? key = null) where TSignal : BaseSignal, new() =>
        _listeners.Listen<TSignal>(handler, key);
}
