using Nelvora.Engine.Hosting;

namespace Core;

public interface IGenerator<out T>
{
    T Generate();
}

/// <summary>Reuses objects of any kind, and generates new ones when none is left.</summary>
public sealed class Pool<T>
{
    private readonly IGenerator<T> _generator;
    private readonly List<T> _pooledObjects;

    public Pool(IGenerator<T> generator, int initialSize)
    {
        _generator = generator;
        _pooledObjects = new List<T>(initialSize);
        for (var i = 0; i < initialSize; i++)
            _pooledObjects.Add(generator.Generate());
    }

    /// <summary>Returns the object that came back last.</summary>
    public T Get()
    {
        if (_pooledObjects.Count == 0)
            return _generator.Generate();
        var pooled = _pooledObjects[^1];
        _pooledObjects.RemoveAt(_pooledObjects.Count - 1);
        return pooled;
    }

    public void Return(T pooled)
    {
        if (_pooledObjects.Contains(pooled))
            Log.Error("ALREADY AT POOL" + Environment.StackTrace);
        else
            _pooledObjects.Add(pooled);
    }
}
