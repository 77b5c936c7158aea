using Nelvora.Engine.Scenes;

namespace Controllers;

public partial class PoolController
{
    /// <summary>As it was left. If all are in use, the one that has been longest.</summary>
    public SceneObject GetPooledObject() => _pooledObjects.Count > 0 ? TakeFirst() : _activeObjects.Count > 0 ? _activeObjects[0] : CreateObject();

    public void Clear()
    {
        while (_activeObjects.Count > 0)
            ReturnPooledObject(_activeObjects[0]);
    }

    public void DestroyAll()
    {
        Clear();
        foreach (var pooled in _pooledObjects)
            pooled.DestroyNow();
        _pooledObjects = [];
    }
}
