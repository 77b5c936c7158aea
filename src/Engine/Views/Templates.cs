using System.Reflection;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Views;

/// <summary>All that can be built by its address. The catalogue is made once and lives as long as the process.</summary>
public static class Templates
{
    private static readonly Dictionary<string, Func<SceneObject>> Makers = [];
    private static readonly HashSet<Assembly> Scanned = [];

    public static IEnumerable<string> Addresses => Makers.Keys.Order(StringComparer.Ordinal);

    public static void Scan(Assembly assembly)
    {
        if (!Scanned.Add(assembly))
            return;
        foreach (var foundation in Foundations.Of(assembly))
            Scan(foundation);
        const BindingFlags declared = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        foreach (var type in assembly.GetTypes())
        {
            foreach (var constructor in type.GetConstructors(declared | BindingFlags.Instance))
                Register(constructor, () => ((IPart)constructor.Invoke(null)).Whole);
            foreach (var method in type.GetMethods(declared | BindingFlags.Static))
                Register(method, () => ((IPart)method.Invoke(null, null)!).Whole);
        }
    }

    public static bool Has(string address) => Makers.ContainsKey(address);

    /// <summary>Builds a new one, not yet part of the world, in its own look or in one from outside.</summary>
    public static SceneObject Create(string address, BundleEntry? bundle = null)
    {
        if (!Makers.TryGetValue(address, out var make))
            throw new KeyNotFoundException($"no template is named \"{address}\"");
        var built = make();
        if (bundle == null)
        {
            built.Recipe ??= () => Create(address);
            return built;
        }
        // A template's own recipe would build a copy without its look.
        built.Recipe = () => Create(address, bundle);
        built.Bundle = bundle;
        Dressing.Dress(built, bundle);
        return built;
    }

    private static void Register(MethodBase member, Func<SceneObject> make)
    {
        if (member.GetCustomAttribute<TemplateAttribute>() is not { } template)
            return;
        if (member.GetParameters().Length > 0)
            throw new InvalidOperationException($"template \"{template.Address}\" must not have parameters");
        if (!Makers.TryAdd(template.Address, () => Unwrapped(make)))
            throw new InvalidOperationException($"two templates are named \"{template.Address}\"");
    }

    private static SceneObject Unwrapped(Func<SceneObject> make)
    {
        try
        {
            return make();
        }
        catch (TargetInvocationException error) when (error.InnerException is { } cause)
        {
            System.Runtime.ExceptionServices.ExceptionDispatchInfo.Throw(cause);
            throw;
        }
    }
}
