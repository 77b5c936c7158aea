using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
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
        foreach (var member in MarkedIn(assembly))
            Register(member, member is ConstructorInfo constructor ? () => ((IPart)constructor.Invoke(null)).Whole : () => ((IPart)member.Invoke(null, null)!).Whole);
    }

    /// <summary>One of each whose address begins so.</summary>
    public static List<T> CreateAll<T>(string place) where T : Component =>
        [.. Addresses.Where(address => address.StartsWith(place, StringComparison.Ordinal)).Select(static address => Create(address).Get<T>()!)];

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

    /// <summary>Read from the file's own tables: to ask each member of each class would take longer than all else before the first picture.</summary>
    private static unsafe IEnumerable<MethodBase> MarkedIn(Assembly assembly)
    {
        if (!assembly.TryGetRawMetadata(out var tables, out var length))
            throw new InvalidOperationException($"{assembly.GetName().Name} has no tables to look for templates in");
        var reader = new MetadataReader(tables, length);
        // The constructor of the mark, by which each use of it is known: in its own assembly, or in those that refer to it.
        var own = reader.TypeDefinitions.Select(reader.GetTypeDefinition).Where(type => IsMark(type.Name)).SelectMany(static type => type.GetMethods());
        var others = reader.MemberReferences.Where(member => reader.GetMemberReference(member).Parent is { Kind: HandleKind.TypeReference } type
            && IsMark(reader.GetTypeReference((TypeReferenceHandle)type).Name));
        HashSet<EntityHandle> marks = [.. own, .. others];
        List<MethodBase> marked = [];
        foreach (var use in reader.CustomAttributes.Select(reader.GetCustomAttribute))
        {
            if (use.Parent.Kind == HandleKind.MethodDefinition && marks.Contains(use.Constructor))
                marked.Add(assembly.ManifestModule.ResolveMethod(MetadataTokens.GetToken(use.Parent))!);
        }
        return marked;

        bool IsMark(StringHandle name) => reader.StringComparer.Equals(name, nameof(TemplateAttribute));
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
