/*
 * Keeps a set of indices in two lists that mirror each other: _items holds the members without
 * gaps, and _places gives the position of an index there, or -1, so that no operation has to
 * search.
 */
namespace Nelvora.Game.HoleGame.Items;

/// <summary>Small numbers, each once, in a list that can be walked fast. Removing one moves the last into its place.</summary>
public sealed class IndexSet
{
    private readonly List<int> _items = [];
    private readonly List<int> _places = [];

    public int Count => _items.Count;
    public int this[int place] => _items[place];

    public bool Contains(int index) => index < _places.Count && _places[index] >= 0;

    public void Add(int index)
    {
        while (_places.Count <= index)
            _places.Add(-1);
        if (_places[index] >= 0)
            return;
        _places[index] = _items.Count;
        _items.Add(index);
    }

    public void Remove(int index)
    {
        if (!Contains(index))
            return;
        // With the items 5, 8, 2, removing 5 leaves 2, 8. The -1 must be written last, as the
        // removed index may itself be the last item.
        var (place, last) = (_places[index], _items[^1]);
        _items[place] = last;
        _places[last] = place;
        _items.RemoveAt(_items.Count - 1);
        _places[index] = -1;
    }

    public void Clear()
    {
        foreach (var index in _items)
            _places[index] = -1;
        _items.Clear();
    }
}
