using System.Collections.Concurrent;

namespace Nelvora.Core.Signals;

/// <summary>Holds one instance of each signal class, created on the first request. Any thread may ask.</summary>
public sealed class Bus
{
    private readonly ConcurrentDictionary<Type, ISignal> _signals = [];

    public T Get<T>() where T : ISignal, new() => (T)Get(typeof(T));

    public ISignal Get(Type signalType) => _signals.GetOrAdd(signalType, static type => (ISignal)Activator.CreateInstance(type)!);
}

/// <summary>
/// How modules that don't know each other send news: <c>SignalBus.Get&lt;LevelStartSignal&gt;().Invoke()</c>. To receive it, use <c>Listen</c> of
/// <see cref="GameView"/> or <see cref="GameService"/>. The bus lives as long as the process, so whoever subscribes directly must unsubscribe.
/// </summary>
public static class SignalBus
{
    private static readonly Bus Bus = new();

    public static TSignal Get<TSignal>() where TSignal : ISignal, new() => Bus.Get<TSignal>();

    /// <summary>For a signal class whose name comes from data.</summary>
    public static ISignal Get(Type signalType) =>
        typeof(ISignal).IsAssignableFrom(signalType)
            ? Bus.Get(signalType)
            : throw new InvalidCastException($"invalid signal type ({signalType.Name}), needs to inherit ISignal");
}
