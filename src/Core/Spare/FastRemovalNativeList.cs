namespace Nelvora.Core.Collections;

/// <summary>Different values in no particular order; one is found and removed at once, however many there are.</summary>
public struct FastRemovalNativeList<T>(int capacity) : IDisposable where T : unmanaged, IEquatable<T>
{
    private readonly List<T> _list = new(capacity);
    private readonly Dictionary<T, int> _indexRef = new(capacity);
    private bool _isCreated = true;

    public readonly int Length => _list.Count;
    public readonly int Capacity => _list.Capacity;
    public readonly bool IsCreated => _isCreated;

    /// <summary>A value that is in the list already must not be added again.</summary>
    public readonly void Add(T item)
    {
        _indexRef[item] = _list.Count;
        _list.Add(item);
    }

    public readonly void Remove(T value)
    {
        if (!_indexRef.Remove(value, out var index))
            return;
        var last = _list[^1];
        _list[index] = last;
        _list.RemoveAt(_list.Count - 1);
        if (index < _list.Count)
            _indexRef[last] = index;
    }

    public readonly bool Contains(T item) => _indexRef.ContainsKey(item);

    public readonly void Clear()
    {
        _list.Clear();
        _indexRef.Clear();
    }

    public void Dispose()
    {
        if (!_isCreated)
            return;
        _isCreated = false;
        Clear();
    }

    /// <summary>The list itself, to be read while nobody changes it.</summary>
    public readonly List<T> AsNativeList() => _list;
}
