namespace Nelvora.Game.HoleGame.Assets;

/// <summary>Which levels need which assets of one kind, and which of them are on their way.</summary>
internal sealed class AssetUses(Func<string, bool> isRegistered, Func<string, Task<bool>> load, Action<string> release)
{
    private readonly Dictionary<string, HashSet<int>> _levels = [];
    private readonly HashSet<string> _loading = [];
    private readonly List<Task<bool>> _tasks = [];
    private readonly List<string> _started = [];

    public bool IsLoading(string id) => _loading.Contains(id);

    public void Track(int level, IEnumerable<string> ids)
    {
        foreach (var id in ids)
        {
            if (!_levels.TryGetValue(id, out var users))
                _levels.Add(id, users = []);
            users.Add(level);
        }
    }

    /// <summary>What somebody else is fetching is not waited for.</summary>
    public async Task<bool> LoadAsync(IEnumerable<string> ids, CancellationToken token)
    {
        _tasks.Clear();
        _started.Clear();
        foreach (var id in ids)
        {
            if (token.IsCancellationRequested)
                break;
            if (isRegistered(id) || !_loading.Add(id))
                continue;
            _started.Add(id);
            _tasks.Add(load(id));
        }
        try
        {
            var isComplete = !(await Task.WhenAll(_tasks)).Contains(false);
            if (!token.IsCancellationRequested)
                return isComplete;
            _started.ForEach(release);
            return false;
        }
        finally
        {
            _loading.ExceptWith(_started);
        }
    }

    /// <summary>Lets go of what no other level needs.</summary>
    public void Untrack(IReadOnlyCollection<int> levels, IEnumerable<string> ids, Func<string, bool> isKept)
    {
        foreach (var id in ids.ToList())
        {
            if (_levels.TryGetValue(id, out var users))
            {
                users.ExceptWith(levels);
                if (users.Count > 0)
                    continue;
                _levels.Remove(id);
            }
            if (!isKept(id))
                release(id);
        }
    }

    public IEnumerable<string> UsedBy(IReadOnlyCollection<int> levels) => _levels.Where(entry => entry.Value.Overlaps(levels)).Select(static entry => entry.Key);

    public void ReleaseAll(IEnumerable<string> others)
    {
        foreach (var id in _levels.Keys.Union(others).ToList())
            release(id);
        _levels.Clear();
        _loading.Clear();
    }
}
