namespace Nelvora.Game.HoleGame.Carrying;

/// <summary>Counts the triggers of each group that every item is inside. An item that touches none has no entry.</summary>
public sealed class ItemsOnGroups
{
    private readonly Dictionary<int, Dictionary<int, int>> _counts = [];

    /// <summary>Returns true if the item wasn't on the group before.</summary>
    public bool Enter(int item, int group)
    {
        if (!_counts.TryGetValue(item, out var groups))
            _counts.Add(item, groups = []);
        return (groups[group] = groups.GetValueOrDefault(group) + 1) == 1;
    }

    /// <summary>Returns true if the item has left the group's last trigger.</summary>
    public bool Leave(int item, int group)
    {
        if (!_counts.TryGetValue(item, out var groups) || !groups.TryGetValue(group, out var count))
            return false;
        if (count > 1)
        {
            groups[group] = count - 1;
            return false;
        }
        groups.Remove(group);
        if (groups.Count == 0)
            _counts.Remove(item);
        return true;
    }

    /// <summary>Registers an item as standing on the group, no matter how often its trigger was called.</summary>
    public void Place(int item, int group)
    {
        if (!_counts.TryGetValue(item, out var groups))
            _counts.Add(item, groups = []);
        groups[group] = 1;
    }

    public bool IsOnAny(int item) => _counts.ContainsKey(item);

    /// <summary>Fills the list with the items on a group, in the order in which they arrived.</summary>
    public void Find(int group, List<int> found)
    {
        found.Clear();
        foreach (var (item, groups) in _counts)
        {
            if (groups.ContainsKey(group))
                found.Add(item);
        }
    }

    public void Clear() => _counts.Clear();
}
