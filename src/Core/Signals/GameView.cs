using Nelvora.Engine.Scenes;

namespace Nelvora.Core.Signals;

/// <summary>A component that hears signals. It never has to stop listening itself.</summary>
public abstract class GameView : Component
{
    /// <summary>Calls the method at each signal until the view ends. Asked for in <see cref="Component.OnEnable"/>, only until it is disabled.</summary>
    /// <param name="handler">A method that takes what the signal tells.</param>
    /// <param name="key">For signals that reach only those who ask for the same key.</param>
    protected void Listen<TSignal>(Delegate handler, object? key = null) where TSignal : BaseSignal, new() => AtEnd(Listeners.Begin<TSignal>(handler, key));
}
