/*
 * Gets levels outside the progression through the shared LevelDownload, under one fixed
 * configuration name. The address is the caller's configurationRef, not the result of
 * GetLevelAssetPath.
 */
using Levels.FileSource;

namespace Quillfen.Nelvora.Levels.Runtime;

/// <summary>Levels outside the progression. The configuration of their event has their addresses.</summary>
public interface ISecondaryLevelFileSource
{
    Task<string?> GetLevel(string levelId, string? configurationRef);
    string GetLevelAssetPath(string levelId);
}

public sealed class SecondaryLevelWebSource(LevelDownload download, ILogger logger) : ISecondaryLevelFileSource
{
    private const string ConfigurationName = "secondary";

    public string GetLevelAssetPath(string levelId) => levelId + ".json";

    public async Task<string?> GetLevel(string levelId, string? configurationRef)
    {
        // A null or empty reference starts no download: it is logged and gives null, the same
        // result as a refused download.
        if (!string.IsNullOrEmpty(configurationRef))
            return await download.Get(levelId, configurationRef, ConfigurationName);
        logger.Error("Cannot get asset url for secondary level: " + levelId);
        return null;
    }
}
