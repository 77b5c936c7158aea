using Nelvora.Engine.Hosting;

namespace Nelvora.Core.StartUp;

/// <summary>
/// For code that isn't created by the container. The first registration in a run wins; services that were never
/// registered come from the root container.
/// </summary>
public static class ServiceLocator
{
    private static readonly PerRun<Dictionary<Type, object?>> Services = new(static () => []);

    public static void Add<T>(T obj) => Services.Value.TryAdd(typeof(T), obj);

    public static T? Get<T>() where T : class
    {
        if (Services.Value.TryGetValue(typeof(T), out var service))
            return (T?)service;
        if (NelvoApplication.RootContext is not { } root)
            return null;
        try
        {
            return root.Container.TryResolve<T>();
        }
        catch (Exception error)
        {
            Log.Exception(error);
            return null;
        }
    }

    public static void Clear() => Services.Value.Clear();
}

/// <summary>Objects by type, made when they are first asked for.</summary>
public static partial class FactoryLocator
{
    private static readonly Dictionary<Type, object?> Factories = [];

    public static bool Add<T>(T obj) => Factories.TryAdd(typeof(T), obj);

    public static bool Add<TInterface, TClass>() where TClass : TInterface, new() =>
        !Factories.ContainsKey(typeof(TInterface)) && Factories.TryAdd(typeof(TInterface), new TClass());

    public static bool Add<TInterface, T>(T obj) where T : TInterface => Factories.TryAdd(typeof(TInterface), obj);
    public static void Clear() => Factories.Clear();
}
