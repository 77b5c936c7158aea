using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using Nelvora.Engine;

namespace Nelvora.Core.StartUp;

/// <summary>
/// The types of the game's own assemblies: these in the order in which the program names them, the types by their full
/// names. Installers are found here without a list written anywhere.
/// </summary>
public static class ReflectionUtility
{
    private static readonly Lock Gate = new();
    private static volatile Assembly[] _assemblies = [];
    private static Dictionary<string, Type>? _typeCacheDictionary;
    private static Type[]? _typeCache;

    /// <summary>Modules that report on the others and take no part in their wiring.</summary>
    public static readonly string[] IgnoredAssemblies = ["Metrics", "CoralogixReporter.Runtime"];

    /// <summary>Must be called before the first query. An assembly that is added again keeps its place.</summary>
    public static void Register(params IEnumerable<Assembly> assemblies)
    {
        lock (Gate)
        {
            foreach (var assembly in assemblies)
            {
                if (_assemblies.Contains(assembly))
                    continue;
                _assemblies = [.. _assemblies, assembly];
                _typeCacheDictionary = null;
                _typeCache = null;
            }
        }
    }

    /// <summary>If two types have the same full name, the first one wins. Other threads wait here until the search is done.</summary>
    public static void CacheTypes()
    {
        lock (Gate)
        {
            if (_typeCacheDictionary != null)
                return;
            var found = new Dictionary<string, Type>();
            var assemblies = Known();
            var types = new Type[assemblies.Length][];
            Parallel.For(0, assemblies.Length, i => types[i] = TypesOf(assemblies[i]));
            foreach (var type in types.SelectMany(static all => all))
            {
                if (type.FullName is { } name)
                    found.TryAdd(name, type);
            }
            _typeCacheDictionary = found;
            _typeCache = [.. found.Values];
        }
    }

    public static IEnumerable<Type> GetImplementingTypes(
        Type baseType, bool includeBaseType = false, bool includeInterfaces = false, bool includeAbstractTypes = false, Assembly? assembly = null) =>
        Select(includeInterfaces, includeAbstractTypes, assembly)
            .Where(type => (includeBaseType || type != baseType) && InheritsOrImplements(type, baseType));

    /// <summary>Returns only types whose direct base class is constructed with the given type.</summary>
    public static IEnumerable<Type> GetImplementingTypes(
        Type baseType, Type genericType, bool includeBaseType = false, bool includeInterfaces = false,
        bool includeAbstractTypes = false, Assembly? assembly = null) =>
        GetImplementingTypes(baseType, includeBaseType, includeInterfaces, includeAbstractTypes, assembly)
            .Where(type => type.BaseType?.GetGenericArguments().Contains(genericType) == true);

    /// <summary>A mark that isn't inherited is found without a look at every type, and needs no cache.</summary>
    public static IEnumerable<Type> GetTypesWithAttribute<T>(
        bool includeInterfaces = false, bool includeAbstractTypes = false, Assembly? assembly = null)
        where T : Attribute =>
        typeof(T).GetCustomAttribute<AttributeUsageAttribute>() is { Inherited: false }
            ? Select(
                InOrder((assembly != null ? [assembly] : Known()).SelectMany(static one => Marks.Find(one, typeof(T).Name).OfType<Type>())),
                includeInterfaces,
                includeAbstractTypes)
            : Select(includeInterfaces, includeAbstractTypes, assembly).Where(type => type.IsDefined(typeof(T)));

    /// <summary>
    /// Sorts by assembly, in the program's order, and then by full name, so that services start in the same order each time: the compiler's own order
    /// changes when a file is moved. No service may rely on the order within an assembly.
    /// </summary>
    public static IEnumerable<Type> InOrder(IEnumerable<Type> types)
    {
        var assemblies = Known();
        return types.OrderBy(type => Array.IndexOf(assemblies, type.Assembly)).ThenBy(static type => type.FullName, StringComparer.Ordinal);
    }

    /// <summary>For a generic definition, checks the base classes, but not the interfaces.</summary>
    public static bool InheritsOrImplements(Type checkedType, Type baseType)
    {
        if (!baseType.IsGenericType)
            return baseType.IsAssignableFrom(checkedType);
        for (var type = checkedType; type != null && type != typeof(object); type = type.BaseType)
        {
            if (type.IsGenericType && type.GetGenericTypeDefinition() == baseType)
                return true;
        }
        return false;
    }

    public static void InvokePrivateMethod(object instance, string methodName, object?[] parameters)
    {
        var method = GetPrivateEntity(instance.GetType(), type => type.GetMethod(methodName, BindingFlags.Instance | BindingFlags.NonPublic))
            ?? throw new MissingMethodException(instance.GetType().FullName, methodName);
        method.Invoke(instance, parameters);
    }

    public static T? GetPrivateEntity<T>(Type type, Func<Type, T?> getterFunction) where T : class
    {
        for (var step = type; step != null; step = step.BaseType)
        {
            if (getterFunction(step) is { } found)
                return found;
        }
        return null;
    }

    private static IEnumerable<Type> Select(bool includeInterfaces, bool includeAbstractTypes, Assembly? assembly)
    {
        if (assembly == null)
            CacheTypes();
        return Select(assembly != null ? TypesOf(assembly) : _typeCache!, includeInterfaces, includeAbstractTypes);
    }

    private static IEnumerable<Type> Select(IEnumerable<Type> types, bool includeInterfaces, bool includeAbstractTypes) =>
        types.Where(type => (includeInterfaces || !type.IsInterface) && (includeAbstractTypes || !type.IsAbstract));

    /// <summary>Safe while another thread is still searching the types.</summary>
    private static Assembly[] Known() => [.. _assemblies.Where(static assembly => !IgnoredAssemblies.Contains(assembly.GetName().Name))];

    private static Type[] TypesOf(Assembly assembly)
    {
        try
        {
            return [.. WrittenTypesOf(assembly)
                .Where(type => !type.IsDefined(typeof(System.Runtime.CompilerServices.CompilerGeneratedAttribute)))
                .OrderBy(type => type.FullName, StringComparer.Ordinal)];
        }
        catch (Exception error) when (error is ReflectionTypeLoadException or TypeLoadException or FileNotFoundException)
        {
            return [];
        }
    }

    /// <summary>
    /// Returns the types without those that the compiler creates for methods. These are the majority, and loading them
    /// would take as long as loading the others.
    /// </summary>
    private static unsafe IEnumerable<Type> WrittenTypesOf(Assembly assembly)
    {
        if (!assembly.TryGetRawMetadata(out var tables, out var length))
            return assembly.GetTypes();
        var reader = new MetadataReader(tables, length);
        return reader.TypeDefinitions.Where(type => !reader.GetString(reader.GetTypeDefinition(type).Name).StartsWith('<'))
            .Select(type => assembly.ManifestModule.ResolveType(MetadataTokens.GetToken(type))).ToList();
    }
}
