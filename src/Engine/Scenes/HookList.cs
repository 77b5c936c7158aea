namespace Nelvora.Engine.Scenes;

/// <summary>A list that may change while it runs. Added items wait for the next run, and removed ones aren't called.</summary>
internal sealed class HookList<T> where T : class
{
    private T?[] _items = new T?[16];
    private int _count, _running;
    private bool _hasGaps;

    public bool IsEmpty => _count == 0;

    public void Add(T item)
    {
        if (_count == _items.Length)
            Array.Resize(ref _items, _count * 2);
        _items[_count++] = item;
    }

    public void Remove(T item)
    {
        for (var i = 0; i < _count; i++)
        {
            if (!ReferenceEquals(_items[i], item))
                continue;
            _items[i] = null;
            _hasGaps = true;
            return;
        }
    }

    public void Run(Action<T> call, Action<Exception> report)
    {
        CloseGaps();
        _running++;
        var count = _count;
        for (var i = 0; i < count; i++)
        {
            if (_items[i] is not { } item)
                continue;
            try
            {
                call(item);
            }
            catch (Exception error)
            {
                report(error);
            }
        }
        _running--;
    }

    /// <summary>Calls each item once and removes it. Items that are added meanwhile wait for the next run.</summary>
    public void RunOnce(Action<T> call, Action<Exception> report)
    {
        CloseGaps();
        var count = _count;
        Run(call, report);
        Array.Clear(_items, 0, count);
        _hasGaps = true;
    }

    private void CloseGaps()
    {
        if (!_hasGaps || _running > 0)
            return;
        _hasGaps = false;
        var kept = 0;
        for (var i = 0; i < _count; i++)
        {
            if (_items[i] is { } item)
                _items[kept++] = item;
        }
        Array.Clear(_items, kept, _count - kept);
        _count = kept;
    }
}
