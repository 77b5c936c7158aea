using Nelvora.Core.Foundation;
using Nelvora.Engine.Storage;

namespace Core.Analytics;

/// <summary>Texts by key, each in a file of its own. Any thread may ask.</summary>
public interface IKeyValueStorage
{
    string GetValue(string key, string defaultValue);

    /// <summary>Lasts once it has been saved.</summary>
    void SetValue(string key, string value, bool save = false);
    void Save();
    bool HasKey(string key);
    void RemoveKey(string key);
    void DeleteAll();
}

public sealed class PersistenceStorageWrapper : IKeyValueStorage
{
    private readonly string _storagePath = Path.Combine(EngineApplication.PersistentDataPath, "analytics");
    private readonly Dictionary<string, string> _localStorage = [];
    private readonly HashSet<string> _dirtyItems = [];
    private static readonly string[] FullDisk = ["Disk full", "No space left", "not enough space"];
    private readonly Lock _lock = new();

    public string GetStoragePath(string id) => Path.Combine(_storagePath, id.Replace(':', '_'));

    public bool HasKey(string key)
    {
        lock (_lock)
            return _localStorage.ContainsKey(key) || new FileInfo(GetStoragePath(key)) is { Exists: true, Length: > 0 };
    }

    public string GetValue(string key, string defaultValue)
    {
        lock (_lock)
        {
            if (_localStorage.TryGetValue(key, out var known))
                return known;
            try
            {
                return HasKey(key) ? _localStorage[key] = File.ReadAllText(GetStoragePath(key)) : defaultValue;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                return defaultValue;
            }
        }
    }

    /// <summary>The text that was being written when the program ended. The next save replaces it.</summary>
    public string GetLeftOver(string key)
    {
        var path = GetStoragePath(key) + ".tmp";
        lock (_lock)
            return File.Exists(path) ? File.ReadAllText(path) : "";
    }

    public void SetValue(string key, string value, bool save = false)
    {
        lock (_lock)
        {
            _localStorage[key] = value;
            _dirtyItems.Add(key);
        }
        if (save)
            Save();
    }

    /// <summary>Values that can't be written now are written with the next save.</summary>
    public void Save()
    {
        lock (_lock)
        {
            try
            {
                foreach (var key in _dirtyItems)
                    AtomicFile.Write(GetStoragePath(key), System.Text.Encoding.UTF8.GetBytes(_localStorage[key]), isWaitedFor: false);
                _dirtyItems.Clear();
            }
            catch (IOException error)
            {
                // The player hears about a full disk from another part of the game. Each system has its own message for it.
                if (!FullDisk.Any(error.Message.Contains))
                    Log.Error($"[ThreadPoolSafeWrapper] We got an IOException while attempting safe flush and it was: {error.Message}");
            }
        }
    }

    public void RemoveKey(string key)
    {
        lock (_lock)
        {
            File.Delete(GetStoragePath(key));
            _dirtyItems.Remove(key);
            _localStorage.Remove(key);
        }
    }

    public void DeleteAll()
    {
        lock (_lock)
        {
            foreach (var key in _localStorage.Keys.ToList())
                RemoveKey(key);
        }
    }
}
