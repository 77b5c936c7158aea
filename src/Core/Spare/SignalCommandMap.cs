using Nelvora.Core.Signals;

namespace Core.CommandNS;

/// <summary>The command classes of one signal, in their order.</summary>
public sealed class Binding
{
    public List<Type> Bindings { get; } = new(1);

    public Binding To<T>()
    {
        if (!Bindings.Contains(typeof(T)))
            Bindings.Add(typeof(T));
        return this;
    }

    public Binding Remove<T>()
    {
        var index = Bindings.LastIndexOf(typeof(T));
        if (index >= 0)
            Bindings.RemoveAt(index);
        return this;
    }
}

/// <summary>Ties commands to signals.</summary>
public interface ISignalCommandMap
{
    Binding Map<TSignal>() where TSignal : ISignal, new();
}

/// <summary>Every send of a mapped signal makes its commands from the payloads and runs them.</summary>
public sealed class SignalCommandMap : ISignalCommandMap
{
    private readonly Dictionary<ISignal, Binding> _bindings = [];

    public Binding Map<TSignal>() where TSignal : ISignal, new()
    {
        var signal = SignalBus.Get<TSignal>();
        if (_bindings.TryGetValue(signal, out var known))
            return known;
        if (signal is BaseSignal heard)
            heard.Subscribe(ReactTo);
        return _bindings[signal] = new Binding();
    }

    private void ReactTo(ISignal trigger, object?[]? data)
    {
        if (!_bindings.TryGetValue(trigger, out var binding))
            return;
        foreach (var type in binding.Bindings.ToArray())
            CommandBus.Execute(type, data);
    }
}

/// <summary>Makes a command from what it needs, and runs it.</summary>
public static class CommandBus
{
    public static void Execute<T>(params object?[] args) => Execute(typeof(T), args);
    internal static void Execute(Type type, object?[]? args) => (Activator.CreateInstance(type, args) as ICommand)?.Execute();
}

/// <summary>The place where the game would bind commands to signals; it binds none.</summary>
public static class SignalCommandMapConfig
{
    public static void Init() => InitCommands(new SignalCommandMap());
    public static void InitCommands(ISignalCommandMap map) => _ = map;
}
