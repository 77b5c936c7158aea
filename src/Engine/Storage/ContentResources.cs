using System.Collections.Concurrent;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;

namespace Nelvora.Engine.Storage;

/// <summary>
/// Loads what ships with the game, by path (without file ending) and type. Returns null where nothing matches. All callers share
/// one object: copy it before you change it.
/// </summary>
public sealed class ContentResources : IHostPart
{
    private readonly ConcurrentDictionary<(string, Type), Lazy<object>> _loaded = new();
    private readonly Dictionary<Type, (string Ending, Func<string, string, object> Read)> _readers = [];
    private GameHost _host = null!;

    public void Attach(GameHost host)
    {
        _host = host;
        _readers.Add(typeof(string), (".txt", static (_, file) => File.ReadAllText(file)));
        _readers.Add(typeof(byte[]), (".bytes", static (_, file) => File.ReadAllBytes(file)));
        _readers.Add(typeof(Sprite), (".svg", static (path, file) => PictureFile.ReadWhenSeen(path, File.ReadAllText(file), 100)));
    }

    public T? Load<T>(string path) where T : class => (T?)Load(path, typeof(T));

    public object? Load(string path, Type type)
    {
        if (_loaded.TryGetValue((path, type), out var known))
            return known.Value;
        return FileOf(path, EndingOf(type)) is not { } file ? null
            : Once((path, type), () => _readers.TryGetValue(type, out var reader) ? reader.Read(path, file) : ContentJson.Read(file, type));
    }

    /// <summary>True if the file exists. It isn't read.</summary>
    public bool Has<T>(string path) where T : class => _loaded.ContainsKey((path, typeof(T))) || FileOf(path, EndingOf(typeof(T))) != null;

    /// <summary>Something from outside, which never takes the place of what ships.</summary>
    public void Add(string path, object asset)
    {
        if (FileOf(path, EndingOf(asset.GetType())) == null)
            _loaded[(path, asset.GetType())] = new(asset);
    }

    /// <summary>
    /// Merges all files of a folder into one table, so that each feature can bring its own file. A key may occur in only one of them.
    /// </summary>
    public IReadOnlyDictionary<string, T> LoadTable<T>(string folder) where T : class =>
        (IReadOnlyDictionary<string, T>)Once((folder, typeof(IReadOnlyDictionary<string, T>)), () => ReadTable<T>(folder));

    private Dictionary<string, T> ReadTable<T>(string folder) where T : class
    {
        var table = new Dictionary<string, T>();
        var path = Path.Combine(_host.Part<GameFolders>().Content, folder);
        foreach (var file in Directory.Exists(path) ? Directory.GetFiles(path, "*.json") : [])
            foreach (var (key, row) in ContentJson.Read<Dictionary<string, T>>(file))
                if (!table.TryAdd(key, row))
                    throw new BadInputException($"{file}: another file of this folder has the key \"{key}\" as well");
        return table;
    }

    /// <summary>Reads on the pool; pictures, of which only the size is read for now, at the game's next turn.</summary>
    public async Task<object?> LoadAsync(string path, Type type)
    {
        if (type != typeof(Sprite))
            return await Task.Run(() => Load(path, type));
        await Wait.NextFrame();
        return Load(path, type);
    }

    /// <summary>Pictures aren't released, since each new copy would take another place in the atlas.</summary>
    public void Release(string path, Type type)
    {
        if (type != typeof(Sprite))
            _loaded.TryRemove((path, type), out _);
    }

    /// <summary>A caller that comes while another thread is still reading waits for the result.</summary>
    private object Once((string, Type) key, Func<object> read)
    {
        var reading = _loaded.GetOrAdd(key, static (_, read) => new(read), read);
        try
        {
            return reading.Value;
        }
        catch
        {
            // Forgets the failure, since the file may be repaired later.
            _loaded.TryRemove(new(key, reading));
            throw;
        }
    }

    private string EndingOf(Type type) => _readers.TryGetValue(type, out var reader) ? reader.Ending : ".json";

    /// <summary>A path must not lead out of the content.</summary>
    private string? FileOf(string path, string ending)
    {
        var root = Path.GetFullPath(_host.Part<GameFolders>().Content);
        var file = Path.GetFullPath(Path.Combine(root, path + ending));
        return file.StartsWith(root + Path.DirectorySeparatorChar, StringComparison.Ordinal) && File.Exists(file) ? file : null;
    }
}
