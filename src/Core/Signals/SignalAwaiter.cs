using Nelvora.Core.Signals;

namespace NewBoardEngine.Blockers;

/// <summary>Waits for the next send of a signal; it listens from the moment it is made, and once.</summary>
public sealed class SignalAwaiter<T> where T : Signal, new()
{
    private readonly TaskCompletionSource<bool> _signalAwaitTaskCompletionSource = new();

    public SignalAwaiter() => SignalBus.Get<T>().Subscribe(OnSignalInvoke);

    public Task AwaitSignalAsync() => _signalAwaitTaskCompletionSource.Task;
    public void Unsubscribe() => SignalBus.Get<T>().Unsubscribe(OnSignalInvoke);

    private void OnSignalInvoke()
    {
        _signalAwaitTaskCompletionSource.TrySetResult(true);
        Unsubscribe();
    }
}

/// <summary>The same for a signal with a payload, which is ignored.</summary>
public sealed class SignalAwaiter<T, TSignalData> where T : Signal<TSignalData>, new()
{
    private readonly TaskCompletionSource<bool> _signalAwaitTaskCompletionSource = new();

    public SignalAwaiter() => SignalBus.Get<T>().Subscribe(OnSignalInvoke);

    public Task AwaitSignalAsync() => _signalAwaitTaskCompletionSource.Task;
    public void Unsubscribe() => SignalBus.Get<T>().Unsubscribe(OnSignalInvoke);

    private void OnSignalInvoke(TSignalData payload)
    {
        _signalAwaitTaskCompletionSource.TrySetResult(true);
        Unsubscribe();
    }
}
