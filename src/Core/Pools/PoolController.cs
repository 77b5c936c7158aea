/*
 * Keeps copies of one template in two lists, those waiting and those in use, so that a copy can go
 * out again instead of being cloned anew. The constructors fill the waiting list, CreateObject
 * moves a copy to the list in use, and ReturnPooledObject, directly or through DestroyObject,
 * moves it back. Copies leave at the front and come back at the end, so the one that has waited
 * longest goes out first.
 */
using System.Numerics;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Controllers;

/// <summary>Copies of a template object, kept below a container while they aren't in use.</summary>
public sealed partial class PoolController
{
    private readonly List<SceneObject> _activeObjects = [];
    private List<SceneObject> _pooledObjects = [];

    public PoolController(SceneObject template, int poolSize, string name)
        : this(template, poolSize, GameHost.Current.World.Add(new SceneObject(name, template.Transform.NewOfSameKind()))) { }

    public PoolController(SceneObject template, int poolSize, SceneObject parent)
    {
        ObjectTemplate = template;
        Container = parent;
        template.Active = false;
        for (var i = 0; i < poolSize; i++)
            _pooledObjects.Add(template.Clone(Container));
    }

    public SceneObject ObjectTemplate { get; }
    public SceneObject Container { get; }
    /// <summary>
    /// This is the live list, not a snapshot: a foreach over it that calls CreateObject or
    /// DestroyObject for one of its copies throws at its next step.
    /// </summary>
    public IReadOnlyList<SceneObject> Activeobjects => _activeObjects;

    /// <summary>Hands out a copy, switched on and upright.</summary>
    public SceneObject CreateObject()
    {
        // An empty pool grows by one, so TakeFirst has an element at index 0. With a poolSize of
        // 2, a third call without a return in between clones a third copy, which then stays with
        // the pool.
        if (_pooledObjects.Count == 0)
            _pooledObjects.Add(ObjectTemplate.Clone(Container));
        var next = TakeFirst();
        next.Active = true;
        next.Transform.Rotation = Quaternion.Identity;
        return next;
    }

    public SceneObject CreateObject(SceneObject parent)
    {
        var next = CreateObject();
        next.SetParent(parent, keepPlace: true);
        return next;
    }

    /// <summary>Takes a copy back; false if it isn't in use.</summary>
    public bool DestroyObject(SceneObject returnToPool)
    {
        if (!_activeObjects.Contains(returnToPool))
            return false;
        ReturnPooledObject(returnToPool);
        return true;
    }

    public void ReturnPooledObject(SceneObject returnToPool)
    {
        _activeObjects.Remove(returnToPool);
        _pooledObjects.Add(returnToPool);
        returnToPool.Active = false;
        returnToPool.SetParent(Container, keepPlace: true);
    }

    private SceneObject TakeFirst()
    {
        var first = _pooledObjects[0];
        _pooledObjects.RemoveAt(0);
        _activeObjects.Add(first);
        return first;
    }
}
