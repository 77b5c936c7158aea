using Core.Data.Runtime;
using Nelvora.Game.Levels;

namespace Levels;

/// <summary>A level that was begun once, so that it can surely be played.</summary>
public sealed record LevelBackupEntry(int LevelId, string AssetPath, TimeBaseLevelConfigData? LevelConfigData);

/// <summary>A level that is missing, and the one that is played in its place.</summary>
public sealed record UsedLevelBackupEntry(
    int LevelId, string AssetPath, int BackupLevelId, TimeBaseLevelConfigData? LevelConfigData, string? MaterialSurfaceId);

/// <summary>The level that replaces a missing one.</summary>
public sealed record LevelBackupData(int BackupLevelId, string AssetPath, string? LevelData, TimeBaseLevelConfigData? LevelConfigData);

public sealed class LevelBackupModel
{
    /// <summary>The oldest first.</summary>
    public List<LevelBackupEntry> BackupLevels { get; set; } = [];
    public UsedLevelBackupEntry? LastUsedLevelBackup { get; set; }
}

public sealed class LevelBackupDataModel(IDataModelDirtyObserver dataModelDirtyObserver, IFileSystem fileSystem, ILogger logger)
    : DataModel<LevelBackupModel>(dataModelDirtyObserver, fileSystem, logger, "LevelBackup");

public sealed record SaveAsBackupLevelPayload(int LevelId, TimeBaseLevelConfigData TimeConfigData);

/// <summary>A normal level begins.</summary>
public sealed class SaveAsBackupLevelSignal : Signal<SaveAsBackupLevelPayload>;
