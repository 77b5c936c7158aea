using Nelvora.Engine.Scenes;

namespace Nelvora.Core.Signals;

/// <summary>A component that hears signals. It never has to stop listening itself.</summary>
public abstract class GameView : Component
{
    /// <summary>
    /// Calls the method at each signal until the view ends. Asked for in <see cref="Component.OnEnable"/>, only until it is disabled.
    /// </summary>
    /// <param name="handler">A method with the signal's parameters.</param>
    /// <param name="key">Only needed for signals that are sent to listeners with the same key.</param>
    protected void Listen<TSignal>(Delegate handler, object? key = null) where TSignal : BaseSignal, new() =>
        AtEnd(Listeners.Begin<TSignal>(handler, key));
}
