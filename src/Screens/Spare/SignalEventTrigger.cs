/*
 * Links signals named in data to plain callbacks. SignalEventTrigger subscribes its entries on
 * wake and unsubscribes them on destroy; each entry looks its name up in SignalList and gets the
 * signal from SignalBus. The classes are gathered by reflection on first use and then kept, so
 * assemblies loaded later aren't among them.
 */
namespace Quillfen.Nelvora.SignalViewEvent;

/// <summary>The signal classes that data may name, by their full name.</summary>
public static class SignalList
{
    /// <summary>
    /// The same full name in two assemblies would make ToDictionary throw, so only the first is
    /// kept.
    /// </summary>
    private static readonly Lazy<Dictionary<string, Type>> Classes = new(() => GetSignalClasses(typeof(BaseSignal))
        .DistinctBy(type => type.FullName).ToDictionary(type => type.FullName!));

    public static string[] Signals => [.. Classes.Value.Values.Select(type => type.Name)];
    public static string[] SignalsAssemblyQualifiedName => [.. Classes.Value.Keys];

    /// <summary>
    /// Cuts an assembly-qualified name at the first comma, as the keys hold only the full name.
    /// </summary>
    public static Type? Find(string name) => Classes.Value.GetValueOrDefault(name.Split(',')[0]);

    private static IEnumerable<Type> GetSignalClasses(Type baseSignal) =>
        AppDomain.CurrentDomain.GetAssemblies()
            .Where(assembly => assembly.GetName().Name?.StartsWith("Nelvora", StringComparison.Ordinal) == true)
            .SelectMany(assembly => assembly.GetTypes())
            .Where(type => type.IsSubclassOf(baseSignal) && !type.IsAbstract && !type.ContainsGenericParameters);
}

/// <summary>Calls an event of a view when a signal is sent.</summary>
public sealed class SignalToEventTrigger(string signalName, Action? eventTrigger)
{
    /// <summary>
    /// Kept so that Unsubscribe reaches the signal that was subscribed; null for an unknown name,
    /// and then nothing is subscribed.
    /// </summary>
    private ISignal? _signal;

    public void Subscribe()
    {
        _signal = SignalList.Find(signalName) is { } type ? SignalBus.Get(type) : null;
        _signal?.Subscribe(OnSignal);
    }

    public void Unsubscribe() => _signal?.Unsubscribe(OnSignal);

    private void OnSignal(ISignal signal) => eventTrigger?.Invoke();
}

/// <summary>Several of them on one object.</summary>
public sealed class SignalEventTrigger(params SignalToEventTrigger?[] signalActionEvents) : Component
{
    protected override void OnWake()
    {
        foreach (var entry in signalActionEvents)
            entry?.Subscribe();
    }

    protected override void OnDestroy()
    {
        foreach (var entry in signalActionEvents)
            entry?.Unsubscribe();
    }
}
