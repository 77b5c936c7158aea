/*
 * Finds pools by name and passes requests on to them, after checking that the pool has the type
 * asked for. Configurations given to the constructor are registered cold, and InitializeAsync
 * warms them; pools registered after that are warmed at once. DeinitializeAsync tears the pools
 * down and forgets them. A Get that matches no pool logs an error and returns null.
 */
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;

namespace Core.ObjectPool;

/// <summary>Named pools of scene objects, for views that come and go often.</summary>
public interface IObjectPool
{
    ObjectPoolContext<T> Register<T>(IObjectPoolContextConfiguration<T> configuration) where T : class, IPart;
    void Cooldown(string context);
    void Warmup(string context);
    T? Get<T>(string context, string id) where T : class, IPart;
    void Return<T>(string context, T? instance) where T : class, IPart;
    void Remove(string context);
}

public sealed class ObjectPoolImpl : IObjectPool, IService
{
    private const string Tag = ObjectPoolContext<SceneObject>.Tag;

    /// <summary>
    /// Held by their common base, since each pool may have another T; the typed methods test for
    /// it.
    /// </summary>
    private readonly Dictionary<string, ObjectPoolContext> _pools = [];
    private readonly ILogger _logger;
    /// <summary>
    /// The second flag stays true after the shutdown, so that objects that come back late are not
    /// reported as unknown.
    /// </summary>
    private bool _initialized, _poolDeInitialized;

    public ObjectPoolImpl(ILogger logger, ObjectPoolContextConfigurationBase[] configurations)
    {
        _logger = logger;
        foreach (var configuration in configurations)
            Register(configuration);
    }

    public Task InitializeAsync()
    {
        foreach (var context in _pools.Values)
            context.Initialize();
        _initialized = true;
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        foreach (var context in _pools.Values)
            context.DeInitialize();
        _pools.Clear();
        _initialized = false;
        _poolDeInitialized = true;
        return Task.CompletedTask;
    }

    /// <summary>Returns the existing pool if there is one of the same name and type.</summary>
    public ObjectPoolContext<T> Register<T>(IObjectPoolContextConfiguration<T> configuration) where T : class, IPart
    {
        if (_pools.GetValueOrDefault(configuration.Id) is not ObjectPoolContext<T> context)
            _pools[configuration.Id] = context = new ObjectPoolContext<T>(_logger, configuration);
        // A pool that is warm already ignores this, and one that was cooled down is warmed again.
        if (_initialized)
            context.Initialize();
        return context;
    }

    public T? Get<T>(string context, string id) where T : class, IPart
    {
        if (_pools.GetValueOrDefault(context) is ObjectPoolContext<T> pool)
            return pool.Get(id);
        // The test above fails for a missing pool as well as for another T, so the message tells
        // them apart.
        var reason = _pools.ContainsKey(context) ? "is not of the correct type" : "doesn't exist";
        _logger.Error($"Tried to pool {id} from context: {context} but the context {reason}. user experience depends on the feature.", Tag);
        return null;
    }

    public void Return<T>(string context, T? instance) where T : class, IPart
    {
        // Also catches an instance that was destroyed while it was in use.
        if (!instance.Alive())
        {
            _logger.Error($"Tried to return a null obj to the pool: {context}, no affect on user-experience but needs to be checked.", Tag);
            return;
        }
        var known = _pools.GetValueOrDefault(context);
        if (known is ObjectPoolContext<T> pool)
        {
            pool.Return(instance);
            return;
        }
        if (known != null)
            _logger.Error(
                "Tried to return obj to the pool, but the context is not of the correct type. user experience depends on the feature.",
                Tag);
        else if (!_poolDeInitialized)
            _logger.Error(
                $"Tried to return obj {instance.Whole.Name} to the pool: {context}, but it doesn't exist in any pool. no affect on user-experience but needs to be checked.",
                Tag);
        // No pool takes the object back, so it is destroyed instead of staying in the scene. This
        // also happens to objects whose pool was removed while they were in use.
        instance.Whole.Destroy();
    }

    public void Warmup(string context) => Find(context, "warmup")?.Warmup();
    public void Cooldown(string context) => Find(context, "cooldown")?.Cooldown();

    /// <summary>
    /// An unknown name is ignored without an error. DeInitialize destroys the idle objects; those
    /// in use are dealt with when they come to Return.
    /// </summary>
    public void Remove(string context)
    {
        if (_pools.Remove(context, out var removed))
            removed.DeInitialize();
    }

    /// <summary>
    /// The purpose just goes into the message. Callers skip their call on null, so an unknown name
    /// has no effect but the error.
    /// </summary>
    private ObjectPoolContext? Find(string context, string purpose)
    {
        if (_pools.TryGetValue(context, out var found))
            return found;
        _logger.Error($"Tried to {purpose} {context} but the context doesn't exist. user experience should not be affected", Tag);
        return null;
    }
}

[RootInstaller]
public sealed class ObjectPoolInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<ObjectPoolImpl>().AsInterfaces().Single();
}
