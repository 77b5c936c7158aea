/*
 * Fetches level files by index from a replaceable source and keeps copies in a folder on the
 * device. LoadLevel is the main path: it tries the copy, then the source, and stores what the
 * source returned. SetLevelFileSource must be called before it. Failures of the source or of
 * storing are logged rather than thrown, so callers see a missing level as null.
 */
using System.Text.RegularExpressions;
using Levels.FileSource;

namespace Levels;

/// <summary>Loads level files from the device or from their source, and stores downloaded ones.</summary>
public sealed partial class LevelDataService(IFileSystem fileSystem, ILogger logger)
{
    private const string LevelsDirectory = "Levels";
    private const TargetDirectory FileSystemDirectory = TargetDirectory.PersistentDataPath;

    private ILevelFileSource? _levelFileSource;

    private string CacheFolder => fileSystem.GetFullPath(LevelsDirectory, FileSystemDirectory);

    public static string GetLevelPath(string assetName) => Path.Combine(LevelsDirectory, assetName + ".json");

    public void SetLevelFileSource(ILevelFileSource levelFileSource) => _levelFileSource = levelFileSource;
    public string? GetLevelAssetPath(int index) => _levelFileSource?.GetLevelAssetPath(index);

    public async Task<string?> LoadLevel(int index, bool useCache)
    {
        // Checked up front, since GetLevelFromSource would turn a missing source into a mere null.
        var source = _levelFileSource ?? throw new InvalidOperationException("no source of levels is set yet");
        var assetName = Path.GetFileNameWithoutExtension(source.GetLevelAssetPath(index));
        // Don't store levels without a name, since they would all use the same file.
        var isKept = !string.IsNullOrEmpty(assetName);
        // Levels that ship with the game may be newer than the copy on the device.
        if (useCache && isKept && source is not LevelBuildInSource && await Task.Run(() => LoadLevelFromCache(assetName!)) is { } cached)
            return cached;
        if (await GetLevelFromSource(index) is not { } text)
            return null;
        // Stored even when useCache is false, which therefore only skips reading. If saving fails,
        // the text is still returned.
        if (isKept)
            await Task.Run(() => SaveLevelToCache(assetName!, text));
        return text;
    }

    /// <summary>
    /// Any exception ends as a logged null, so a caller can't tell a failed request from a level
    /// that the source doesn't have.
    /// </summary>
    public async Task<string?> GetLevelFromSource(int index)
    {
        try
        {
            return await _levelFileSource!.GetLevel(index);
        }
        catch (Exception error)
        {
            Log.Error($"Cannot get level: {index} json from source: {_levelFileSource?.GetType().FullName}.\n{error.Message}{error.StackTrace}");
            return null;
        }
    }

    public async Task SaveLevelToCache(string assetName, string levelJson)
    {
        if (!await fileSystem.SaveTextFileAsync(GetLevelPath(assetName), FileSystemDirectory, levelJson))
            logger.Error("Cannot save file json to cache");
    }

    public Task<string?> LoadLevelFromCache(string assetName) => fileSystem.LoadTextFileAsync(GetLevelPath(assetName), FileSystemDirectory);

    /// <summary>
    /// Only the file's name counts: "a/b/Level_7.json" is read from "Levels/Level_7.json".
    /// </summary>
    public Task<string?> LoadLevelFromCacheByAssetPath(string assetPath)
    {
        var assetName = Path.GetFileNameWithoutExtension(assetPath);
        return Task.Run(() => LoadLevelFromCache(assetName));
    }

    /// <summary>One entry for each file, so a number may occur twice.</summary>
    public List<int> GetAllCachedLevelIds()
    {
        var ids = new List<int>();
        try
        {
            if (!Directory.Exists(CacheFolder))
                return ids;
            foreach (var file in Directory.EnumerateFiles(CacheFolder, "*.json"))
            {
                // Names without a match yield an empty group, which TryParse rejects, as it does
                // numbers too large for an int.
                if (int.TryParse(CachedLevelFilePattern().Match(Path.GetFileNameWithoutExtension(file)).Groups[1].Value, out var id))
                    ids.Add(id);
            }
        }
        catch (Exception error)
        {
            logger.Error($"Cannot get cached level IDs.\n{error.Message}");
        }
        // After an error, this holds the numbers gathered up to then.
        return ids;
    }

    public void ClearCache()
    {
        try
        {
            if (!Directory.Exists(CacheFolder))
                return;
            // Takes files of every extension, but not subfolders. An exception ends the loop and
            // leaves the remaining files in place.
            foreach (var file in Directory.GetFiles(CacheFolder))
                fileSystem.DeleteFile(file, FileSystemDirectory);
        }
        catch (Exception error)
        {
            logger.Error($"Cannot unload levels cache.\n{error.Message}");
        }
    }

    /// <summary>
    /// Not anchored, so "Level_12" and "Level_12_b" both give 12.
    /// </summary>
    [GeneratedRegex("Level_([0-9]+)")]
    private static partial Regex CachedLevelFilePattern();
}

/// <summary>The levels that have been fetched so far.</summary>
public sealed class DownloadedLevelIdsData
{
    public List<int> LevelIds { get; set; } = [];
}
