using System.Security.Cryptography;
using System.Text;
using Quillfen.Nelvora.Levels.Runtime;

namespace Quillfen.Nelvora.SecondaryProgression.Runtime;

/// <summary>Downloads the level of a stage, and caches it on the device.</summary>
public sealed class SecondaryProgressionStageDataService(
    ISecondaryLevelFileSource _secondaryLevelFileSource, IFileSystem _fileSystem, ILogger _logger)
{
    private const string DIRECTORY = "SecondaryStages";
    private const TargetDirectory FileSystemDirectory = TargetDirectory.PersistentDataPath;

    /// <returns>The level, or null if it can't be loaded.</returns>
    public async Task<string?> GetLevelData(string configurationPath)
    {
        var file = GetLevelPath(configurationPath);
        // An empty file counts as missing, and is downloaded again.
        if (await _fileSystem.LoadTextFileAsync(file, FileSystemDirectory) is { Length: > 0 } kept)
            return kept;
        if (await GetLevelFromSource(Path.GetFileNameWithoutExtension(configurationPath), configurationPath) is not { Length: > 0 } level)
            return null;
        if (!await _fileSystem.SaveTextFileAsync(file, FileSystemDirectory, level))
            _logger.Error("Cannot save secondary level json to cache");
        return level;
    }

    /// <summary>
    /// Uses a hash of the whole path, since two folders may have files of the same name. The path comes from the
    /// backend, and must not lead out of this folder.
    /// </summary>
    private static string GetLevelPath(string configurationPath) =>
        Path.Combine(DIRECTORY, Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(configurationPath)).AsSpan(..12)) + ".json");

    private async Task<string?> GetLevelFromSource(string levelId, string configurationPath)
    {
        try
        {
            return await _secondaryLevelFileSource.GetLevel(levelId, configurationPath);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            _logger.Error(
                $"Cannot get secondary level: {levelId} json from source: {_secondaryLevelFileSource.GetType().Name}.\n{error.Message}{error.StackTrace}");
            return null;
        }
    }
}
