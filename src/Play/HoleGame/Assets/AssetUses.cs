/*
 * Counts, per asset id, the levels that use it, and loads or releases assets through the three
 * functions given to the constructor. Track notes the users, LoadAsync loads what isn't registered
 * yet, and Untrack takes users away and releases what is left without one. LoadAsync doesn't track
 * anything itself, so its caller has to call Track as well.
 */
namespace Nelvora.Game.HoleGame.Assets;

/// <summary>Knows which levels need which assets of one kind, and which assets are being loaded.</summary>
internal sealed class AssetUses(Func<string, bool> isRegistered, Func<string, Task<bool>> load, Action<string> release)
{
    private readonly Dictionary<string, HashSet<int>> _assetToLevelsMap = [];
    private readonly HashSet<string> _currentlyLoading = [];
    /// <summary>
    /// This list and _started are reused by each LoadAsync, so one call must end before the next
    /// begins on the same object.
    /// </summary>
    private readonly List<Task<bool>> _reusableLoadTasks = [];
    private readonly List<string> _started = [];

    public bool IsLoading(string id) => _currentlyLoading.Contains(id);

    public void Track(int level, IEnumerable<string> ids)
    {
        foreach (var id in ids)
        {
            if (!_assetToLevelsMap.TryGetValue(id, out var users))
                _assetToLevelsMap.Add(id, users = []);
            users.Add(level);
        }
    }

    /// <summary>Doesn't wait for assets that another caller is already loading.</summary>
    public async Task<bool> LoadAsync(IEnumerable<string> ids, CancellationToken token)
    {
        _reusableLoadTasks.Clear();
        _started.Clear();
        foreach (var id in ids)
        {
            if (token.IsCancellationRequested)
                break;
            // The order matters: a registered id is skipped before Add could mark it as loading.
            if (isRegistered(id) || !_currentlyLoading.Add(id))
                continue;
            _started.Add(id);
            _reusableLoadTasks.Add(load(id));
        }
        try
        {
            // With nothing to load the result array is empty, which counts as complete.
            var isComplete = !(await Task.WhenAll(_reusableLoadTasks)).Contains(false);
            if (!token.IsCancellationRequested)
                return isComplete;
            // Loads that were already started run to their end even after a cancellation, so what
            // they brought is given back here.
            _started.ForEach(release);
            return false;
        }
        finally
        {
            _currentlyLoading.ExceptWith(_started);
        }
    }

    /// <summary>Removes levels, and releases the assets that no other level needs.</summary>
    public void Untrack(IReadOnlyCollection<int> levels, IEnumerable<string> ids, Func<string, bool> isKept)
    {
        // The copy is needed because ids may be the lazy query from UsedBy, which reads the map
        // that this loop changes.
        foreach (var id in ids.ToList())
        {
            if (_assetToLevelsMap.TryGetValue(id, out var users))
            {
                users.ExceptWith(levels);
                // With users 4 and 5, removing level 4 leaves 5, and the asset stays.
                if (users.Count > 0)
                    continue;
                _assetToLevelsMap.Remove(id);
            }
            if (!isKept(id))
                release(id);
        }
    }

    public IEnumerable<string> UsedBy(IReadOnlyCollection<int> levels) =>
        _assetToLevelsMap.Where(entry => entry.Value.Overlaps(levels)).Select(static entry => entry.Key);

    public void ReleaseAll(IEnumerable<string> others)
    {
        foreach (var id in _assetToLevelsMap.Keys.Union(others).ToList())
            release(id);
        _assetToLevelsMap.Clear();
        _currentlyLoading.Clear();
    }
}
