using Levels.ConfigSource;
using Quillfen.Nelvora.Configuration;

namespace Levels.FileSource;

/// <summary>Level files over the air, from where the player's list of levels says. Only used if <c>ota_levels_on</c> is true.</summary>
public sealed class LevelWebSource(
    LevelDownload download, ILevelStateService levelStateService, ILevelBackupService levelBackupService, ILogger logger,
    IReadOnlyConfigurationResolver configuration) : ILevelFileSource
{
    public string? GetLevelAssetPath(int index) => levelStateService.SegmentedLevelsEnabled
        ? GetLevelDataConfig(index).AssetPath
        : (configuration.LevelDataModels?.LevelData ?? [])
            .Concat(LevelCatalogue.Levels)
            .SelectMany(static level => level.UniqTileBoardModels)
            .FirstOrDefault(board => board.AssetPath != null && board.LevelId == IdOf(index))
            ?.AssetPath;

    /// <summary>A level that replaces a broken one has no configuration of its own.</summary>
    public (string? AssetPath, string? ConfigurationName) GetLevelDataConfig(int index) =>
        levelBackupService.IsBackupLevel(index, out var backup) ? (backup.AssetPath, "")
        : levelStateService.LevelStateData?.GetLevelData(IdOf(index)) ?? default;

    public async Task<string?> GetLevel(int index)
    {
        var (path, configuration) = levelStateService.SegmentedLevelsEnabled ? GetLevelDataConfig(index) : (GetLevelAssetPath(index), "");
        if (path != null)
            return await download.Get($"{index}", path, configuration ?? "");
        logger.Error($"Cannot get asset url for for level: {index}");
        return null;
    }

    private static string IdOf(int index) => $"Level_{index}";
}
