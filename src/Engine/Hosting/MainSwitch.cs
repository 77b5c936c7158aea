using System.Runtime.CompilerServices;

namespace Nelvora.Engine.Hosting;

/// <summary>Awaited, it moves the rest of the method to the game's thread.</summary>
public readonly struct MainSwitch(MainThread main) : INotifyCompletion
{
    public MainSwitch GetAwaiter() => this;
    public bool IsCompleted => main.IsCurrent;
    public void GetResult() { }
    public void OnCompleted(Action continuation) => main.Post(static work => ((Action)work!)(), continuation);
}
