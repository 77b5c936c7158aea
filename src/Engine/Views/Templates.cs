using System.Reflection;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Views;

/// <summary>Everything that can be built by its address. The catalogue is created once per process.</summary>
public static class Templates
{
    private static readonly Dictionary<string, Func<SceneObject>> Makers = [];
    private static readonly Dictionary<string, Type> Classes = [];
    private static readonly HashSet<Assembly> Scanned = [];

    public static IEnumerable<string> Addresses => Makers.Keys.Order(StringComparer.Ordinal);

    public static void Scan(Assembly assembly)
    {
        if (!Scanned.Add(assembly))
            return;
        foreach (var foundation in Foundations.Of(assembly))
            Scan(foundation);
        foreach (var member in Marks.Find(assembly, nameof(TemplateAttribute)).Cast<MethodBase>())
            Register(
                member,
                member is ConstructorInfo constructor
                    ? () => ((IPart)constructor.Invoke(null)).Whole
                    : () => ((IPart)member.Invoke(null, null)!).Whole);
    }

    /// <summary>Creates one object from each template whose address begins with this place.</summary>
    public static List<T> CreateAll<T>(string place) where T : Component =>
        [.. Addresses.Where(address => address.StartsWith(place, StringComparison.Ordinal)).Select(static address => Create(address).Get<T>()!)];

    /// <summary>Returns each template with the class that contains it.</summary>
    public static IEnumerable<(string Address, Type Class)> Of(Type baseType) =>
        Classes.Where(template => template.Value.IsSubclassOf(baseType)).Select(static template => (template.Key, template.Value));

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
        Classes.Add(template.Address, member.DeclaringType!);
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
