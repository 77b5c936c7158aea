/*
 * Keeps idle scene objects in one queue per id, so that copies are reused instead of cloned again.
 * Warmup opens the queues and may fill them, Get takes the front object or clones the template,
 * and Return puts an object at the back. The warm flag decides whether a returned object is queued
 * or destroyed. Idle objects hang below one root object, which is made when first needed.
 */
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Core.ObjectPool;

public abstract class ObjectPoolContext
{
    public abstract void Initialize();
    public abstract void DeInitialize();
    public abstract void Warmup();
    public abstract void Cooldown();
}

/// <summary>
/// The pools of one feature. Warming up creates their objects, and cooling down destroys them. After that, objects are still created, but not reused.
/// </summary>
public sealed class ObjectPoolContext<T>(ILogger logger, IObjectPoolContextConfiguration<T> config) : ObjectPoolContext where T : class, IPart
{
    internal const string Tag = "client-pool";

    /// <summary>
    /// Compares by reference, so that two objects that count as equal still have their own entries.
    /// </summary>
    private readonly Dictionary<T, string> _objectToId = new(ReferenceEqualityComparer.Instance);
    /// <summary>
    /// An id with an empty queue is still known, and Get clones for it; an id without a queue is
    /// refused.
    /// </summary>
    private readonly Dictionary<string, Queue<T>> _pool = [];
    private Dictionary<string, ObjectPoolElement<T>>? _poolElementMap;
    private SceneObject? _poolTransform;
    private bool _isWarm;

    /// <summary>
    /// Built once from the configuration, where two elements with the same key would throw. Later
    /// additions and removals change this map and not the configuration.
    /// </summary>
    private Dictionary<string, ObjectPoolElement<T>> Elements => _poolElementMap ??= config.PoolElements.ToDictionary(element => element.Key);

    private SceneObject Root => _poolTransform.Alive()
        ? _poolTransform
        : _poolTransform = GameHost.Current.World.Add(new SceneObject("PoolContext_" + config.Id) { SurvivesLoads = true });

    public override void Initialize() => Warmup();

    public override void DeInitialize()
    {
        // Cooldown doesn't use Root, so no new root is made once this one is gone.
        _poolTransform?.Destroy();
        _poolTransform = null;
        Cooldown();
    }

    public override void Warmup()
    {
        if (_isWarm)
            return;
        _isWarm = true;
        // Even if no objects are wanted yet, the queues must be opened, since Get refuses an id
        // that has none.
        foreach (var (id, element) in Elements)
            Fill(id, element, config.PoolIsWarmOnStart);
    }

    /// <summary>
    /// Objects in use are left alone; Return destroys them while the pool is cold. The queues stay,
    /// now empty, so Get goes on cloning.
    /// </summary>
    public override void Cooldown()
    {
        foreach (var idle in _pool.Values)
            DestroyAll(idle);
        _isWarm = false;
    }

    /// <summary>Returns the object that has been idle longest, or a new copy. The object isn't moved in the scene tree.</summary>
    public T? Get(string id)
    {
        if (!_pool.TryGetValue(id, out var idle))
        {
            Complain(
                $"Tried to pool {id} but it doesn't exist at all in the pool context. User experience depends on the feature. Context: {config.Id}");
            return null;
        }
        if (TakeLiving(idle) is not { } next)
        {
            if (!Elements.TryGetValue(id, out var element))
            {
                Complain(
                    $"Tried to pool {id} but there was no item available in pool, in that case we tried to create a new instance but couldn't find the prefab in the config. " +
                    $"User experience depends on the feature. Context: {config.Id}");
                return null;
            }
            next = CreateObject(id, element.Template);
        }
        next.Whole.Active = config.ActivateOnGet;
        return next;
    }

    /// <summary>
    /// An object is recognised by the entry that CreateObject made for it, so a copy made elsewhere
    /// is reported and not queued.
    /// </summary>
    public void Return(T obj)
    {
        if (!_objectToId.TryGetValue(obj, out var id))
            Complain($"Tried to return {obj.Whole.Name} to pool but no matching id found");
        else if (!_pool.TryGetValue(id, out var idle))
            Complain($"Tried to return {id} to pool but it doesn't belong to the pool to begin with");
        else if (_isWarm)
        {
            obj.Whole.Active = false;
            obj.Whole.SetParent(Root, config.WorldPositionStays);
            idle.Enqueue(obj);
        }
        else
            Destroy(obj);
    }

    /// <summary>Another kind of object; one whose id is known already changes nothing.</summary>
    public void AddPoolElement(ObjectPoolElement<T> element)
    {
        ArgumentException.ThrowIfNullOrEmpty(element.id);
        if (_pool.ContainsKey(element.id) || !Elements.TryAdd(element.id, element))
            return;
        // In a warm pool the initial amount is made at once, whatever PoolIsWarmOnStart says.
        // Before that, just the queue is opened, and Warmup fills it later if the configuration
        // asks for it.
        Fill(element.id, element, _isWarm);
    }

    public void RemovePoolType(string id)
    {
        if (!_pool.Remove(id, out var idle))
        {
            Complain("tried to remove object that is not in use");
            return;
        }
        Elements.Remove(id);
        DestroyAll(idle);
    }

    private void Fill(string id, ObjectPoolElement<T> element, bool withObjects)
    {
        if (!_pool.TryGetValue(id, out var idle))
            _pool.Add(id, idle = new Queue<T>(element.InitialAmount));
        for (var i = 0; withObjects && i < element.InitialAmount; i++)
            idle.Enqueue(CreateObject(id, element.Template));
    }

    private T CreateObject(string id, T template)
    {
        var copy = template.Whole.Clone();
        copy.Active = false;
        Root.Add(copy);
        // If T is SceneObject, the copy itself is the result; otherwise it is the part found in
        // it. The search must include inactive ones, as the copy was just switched off.
        var created = copy as T ?? copy.GetInChildren<T>(includeInactive: true)!;
        _objectToId.Add(created, id);
        return created;
    }

    /// <summary>The object may have been destroyed while it was in the pool.</summary>
    private static T? TakeLiving(Queue<T> idle)
    {
        while (idle.TryDequeue(out var next))
        {
            if (next.Alive())
                return next;
        }
        return null;
    }

    private void DestroyAll(Queue<T> idle)
    {
        while (idle.TryDequeue(out var next))
            Destroy(next);
    }

    private void Destroy(T obj)
    {
        _objectToId.Remove(obj);
        obj.Whole.Destroy();
    }

    private void Complain(string message) => logger.Error(message, Tag);
}
