using System.Reflection;

namespace Nelvora.Desktop.Tests.House;

/// <summary>Knows which methods are called, directly or through an interface or base class.</summary>
internal sealed class Calls
{
    private const BindingFlags Declared = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.DeclaredOnly;

    private readonly Dictionary<MethodInfo, HashSet<MethodInfo>> _promises;
    private readonly HashSet<MethodInfo> _called = [];

    public Calls(params SourceMap[] sources)
    {
        var promises = sources.SelectMany(static source => source.Types).Where(static type => !type.IsInterface).SelectMany(PromisesOf);
        _promises = promises.Where(static pair => pair.Kept != pair.Promised).GroupBy(static pair => pair.Kept, static pair => pair.Promised)
            .ToDictionary(static kept => kept.Key, static kept => kept.ToHashSet());
        foreach (var named in sources.SelectMany(static source => source.Namings)
            .Select(static naming => naming.Named)
            .OfType<MethodInfo>()
            .Where(static method => !method.DeclaringType!.IsArray))
            Call(AsWritten(named));
    }

    /// <summary>
    /// A method that implements an interface counts as called if the interface's method is. Methods of the framework's interfaces always count.
    /// </summary>
    public bool Reach(MethodInfo method) => _called.Contains(method) || _promises.ContainsKey(method);

    private void Call(MethodInfo method)
    {
        if (!_called.Add(method))
            return;
        foreach (var promised in _promises.GetValueOrDefault(method) ?? [])
            Call(promised);
    }

    private static IEnumerable<(MethodInfo Kept, MethodInfo Promised)> PromisesOf(Type type)
    {
        var ofInterfaces = type.GetInterfaces().Select(type.GetInterfaceMap).SelectMany(static map => map.TargetMethods.Zip(map.InterfaceMethods));
        var ofBase = type.GetMethods(Declared).Where(static method => method.IsVirtual).Select(static method => (method, method.GetBaseDefinition()));
        return from pair in ofInterfaces.Concat(ofBase) where pair.Item1 != null select (AsWritten(pair.Item1), AsWritten(pair.Item2));
    }

    /// <summary>Returns the generic method without its type arguments.</summary>
    private static MethodInfo AsWritten(MethodInfo method) => (MethodInfo)method.Module.ResolveMethod(method.MetadataToken)!;
}
