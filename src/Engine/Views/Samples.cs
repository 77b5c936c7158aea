using System.Reflection;

namespace Nelvora.Engine.Views;

/// <summary>
/// One entry of the gallery: its name, and a function that creates the object to show. If that returns data, it
/// is shown by the view that has the method.
/// </summary>
public sealed record Sample(string Name, Func<object> Create, Type? View = null);

/// <summary>All that the gallery can show, by name.</summary>
public static class Samples
{
    private static readonly SortedDictionary<string, Sample> ByName = new(StringComparer.OrdinalIgnoreCase);
    private static readonly HashSet<Assembly> Known = [];
    private static readonly Queue<Assembly> NotYetScanned = [];

    public static IReadOnlyCollection<Sample> All => Found().Values;

    public static Sample? Find(string name) =>
        Found().GetValueOrDefault(name)
        ?? ByName.Values.FirstOrDefault(sample => sample.Name.Equals(name, StringComparison.OrdinalIgnoreCase));

    /// <summary>For samples that are numbered, such as levels and items.</summary>
    public static void Add(string name, Func<object> create, Type? view = null) => ByName[name] = new Sample(name, create, view);

    /// <summary>Nothing is searched before the gallery is opened, so players never wait for it.</summary>
    public static void Scan(Assembly assembly)
    {
        if (!Known.Add(assembly))
            return;
        foreach (var foundation in Foundations.Of(assembly))
            Scan(foundation);
        NotYetScanned.Enqueue(assembly);
    }

    private static SortedDictionary<string, Sample> Found()
    {
        while (NotYetScanned.TryDequeue(out var assembly))
            Collect(assembly);
        return ByName;
    }

    private static void Collect(Assembly assembly)
    {
        const BindingFlags anyStatic = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.DeclaredOnly;
        foreach (var method in assembly.GetTypes().SelectMany(type => type.GetMethods(anyStatic)))
        {
            if (method.GetCustomAttribute<SampleAttribute>() is not { } mark)
                continue;
            if (method.ReturnType == typeof(IEnumerable<Sample>))
                AddAll((IEnumerable<Sample>)method.Invoke(null, null)!);
            else
                Add(NameFor(method, mark), method.CreateDelegate<Func<object>>(), method.DeclaringType);
        }
    }

    private static void AddAll(IEnumerable<Sample> samples)
    {
        foreach (var sample in samples)
            ByName[sample.Name] = sample;
    }

    private static string NameFor(MethodInfo method, SampleAttribute mark)
    {
        var name = mark.Name ?? method.DeclaringType!.Name;
        return ByName.ContainsKey(name) ? $"{name}.{method.Name}" : name;
    }
}
