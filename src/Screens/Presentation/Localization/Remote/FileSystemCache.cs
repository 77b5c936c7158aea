/*
 * Keeps objects as JSON text in one folder below the engine's persistent data path, with a file
 * for each name. Writing and reading catch their own errors and log them, so a caller sees a
 * failed read only as a default value.
 */
using Logger.Services;
using Nelvora.Core.Foundation;
using Newtonsoft.Json;

namespace Nelvora.Game.Presentation.Localization;

/// <summary>Objects as JSON files that can be fetched again: an error only costs a download.</summary>
public interface IFileSystemCache
{
    bool IsCached(string fileName);
    void CacheObjectData(string fileName, object data);
    T? LoadObject<T>(string fileName);
}

public sealed class FileSystemCache : IFileSystemCache
{
    private const string Tag = "Storage";

    private readonly string _cachePath = Path.Combine(EngineApplication.PersistentDataPath, "FileSystemCache");

    /// <summary>
    /// Tells that the file exists, not that its content can be read as the type that is asked for.
    /// </summary>
    public bool IsCached(string fileName) => !string.IsNullOrEmpty(fileName) && File.Exists(PathOf(fileName));

    public void CacheObjectData(string fileName, object data)
    {
        var path = PathOf(fileName);
        try
        {
            // Does nothing if the folder is there. WriteAllText creates a file but not its folder,
            // so this has to come first.
            Directory.CreateDirectory(_cachePath);
            File.WriteAllText(path, JsonConvert.SerializeObject(data));
        }
        catch (Exception error)
        {
            CoreLogger.LogError($"Failed cache file to disk {path}, error: {error}", Tag);
        }
    }

    public T? LoadObject<T>(string fileName)
    {
        try
        {
            return JsonConvert.DeserializeObject<T>(File.ReadAllText(PathOf(fileName)));
        }
        catch (Exception error)
        {
            CoreLogger.LogError($"Failed load object {fileName}, error: {error}", Tag);
            // Null for a class, but 0 for an int, which looks the same as a stored 0.
            return default;
        }
    }

    private string PathOf(string fileName) => Path.Combine(_cachePath, fileName);
}
