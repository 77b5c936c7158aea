using System.Runtime.CompilerServices;

namespace Nelvora.Engine.Hosting;

/// <summary>Awaited, it moves the rest of the method to the thread pool.</summary>
public readonly struct PoolSwitch : ICriticalNotifyCompletion
{
    public PoolSwitch GetAwaiter() => this;
    public bool IsCompleted => SynchronizationContext.Current == null && Thread.CurrentThread.IsThreadPoolThread;
    public void GetResult() { }
    public void OnCompleted(Action continuation) => ThreadPool.QueueUserWorkItem(static work => work(), continuation, preferLocal: false);
    public void UnsafeOnCompleted(Action continuation) => ThreadPool.UnsafeQueueUserWorkItem(static work => work(), continuation, preferLocal: false);
}

/// <summary>Awaited, it moves the rest of the method to the game's thread.</summary>
public readonly struct MainSwitch(MainThread main) : INotifyCompletion
{
    public MainSwitch GetAwaiter() => this;
    public bool IsCompleted => main.IsCurrent;
    public void GetResult() { }
    public void OnCompleted(Action continuation) => main.Post(static work => ((Action)work!)(), continuation);
}
