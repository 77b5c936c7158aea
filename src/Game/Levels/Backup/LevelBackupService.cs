/*
 * Remembers normal levels as they begin and offers one of them when the next level can't be
 * loaded. SaveAsBackupLevelSignal leads to Remember, which fills the stored list. LoadBackupLevel
 * takes its oldest entry or, failing that, a level a little ahead in the progression. The choice
 * is stored as LastUsedLevelBackup, so a repeated request gets the same level until Remember sees
 * a different one begin. Exceptions on both paths are logged and not passed on.
 */
using System.Diagnostics.CodeAnalysis;
using Core.Analytics;
using FeatureToggles.Runtime;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.Levels;

namespace Levels;

/// <summary>Gives another level in place of one that can't be loaded, always the same one for the same level.</summary>
public interface ILevelBackupService
{
    Task<string?> LoadBackupLevel(int levelId);
    bool IsBackupLevel(int levelId, [NotNullWhen(true)] out UsedLevelBackupEntry? backupLevel);
}

/// <summary>
/// Only the next level of the main progression gets a replacement: the oldest level that the player has begun, or one a little further ahead.
/// </summary>
public sealed class LevelBackupService(
    LevelBackupDataModel levelBackupDataModel, LevelDataService levelDataService, ITimeBaseLevelDataController timeBaseLevelDataController,
    ILevelContent levelContent, IConfigDefaultsService configDefaultsService, LevelProgressService levelProgressService,
    IPlayerProgress playerProgress, ILogger logger, EventMaker events) : AnalyticsServiceBase(events), ILevelBackupService
{
    private const string Tag = "BackupLevel", BonusLevelSuffix = "BONUS";

    private LevelBackupModel Model => levelBackupDataModel.Data;
    /// <summary>
    /// The progress must exceed the minimum: with the default of 10, backups begin at 11.
    /// </summary>
    private bool IsBackupLevelEnabled => configDefaultsService.GetToggle("qv_backup_level_160") && playerProgress.GetProgress > MinLevel;
    private int MinLevel => configDefaultsService.GetClientDefault("qv_backup_level_min_level", 10);
    private int ProgressionSkipOffset => configDefaultsService.GetClientDefault("qv_backup_level_skip_offset", 2);
    private int MaxBackupSize => configDefaultsService.GetClientDefault("qv_backup_level_rewind_max_level", 30);
    private int MinBackupSize => configDefaultsService.GetClientDefault("qv_backup_level_rewind_min_level", 10);

    public override Task InitializeAsync()
    {
        Listen<SaveAsBackupLevelSignal>(AddLevelToBackup);
        return Task.CompletedTask;
    }

    public bool IsBackupLevel(int levelId, [NotNullWhen(true)] out UsedLevelBackupEntry? backupLevel)
    {
        backupLevel = IsBackupLevelEnabled && Model.LastUsedLevelBackup is { } used && used.LevelId == levelId ? used : null;
        return backupLevel != null;
    }

    public async Task<string?> LoadBackupLevel(int levelId)
    {
        try
        {
            // Null tells the caller that there is no replacement, which is also the answer for a
            // level other than the one at the present progress.
            if (!IsBackupLevelEnabled || levelProgressService.GetLevelIdByProgress(playerProgress.GetProgress) != levelId)
                return null;
            // If the replacement chosen earlier no longer loads, a new one is chosen below and
            // takes its place.
            if (IsBackupLevel(levelId, out var used) && await levelDataService.LoadLevel(used.BackupLevelId, useCache: true) is { Length: > 0 } again)
                return again;
            if (await GetBackupLevel() is not { LevelData: { Length: > 0 } text } backup)
                return null;
            SendBackupLevelLoaded(levelId, backup.BackupLevelId);
            Model.LastUsedLevelBackup = new(
                levelId, backup.AssetPath, backup.BackupLevelId, backup.LevelConfigData, levelContent.GetRandomSurfaceMaterialId());
            // Also stores the removal of the used entry, which GetBackupLevel made only in the
            // list.
            levelBackupDataModel.Save();
            return text;
        }
        catch (Exception error)
        {
            logger.Error($"Failed to load backup level : {error}", Tag);
            return null;
        }
    }

    private void SendBackupLevelLoaded(int levelId, int backupLevelId) =>
        CreateEvent("backup_level_loaded").AddParam("level_id", $"{levelId}").AddParam("backup_level_id", $"{backupLevelId}").Send();

    /// <summary>A level that is played in place of another isn't remembered once more.</summary>
    private void AddLevelToBackup(SaveAsBackupLevelPayload payload)
    {
        try
        {
            Remember(payload);
        }
        catch (Exception error)
        {
            logger.Error($"Failed to add level {payload.LevelId} to history: {error.Message}", Tag);
        }
    }

    private void Remember(SaveAsBackupLevelPayload payload)
    {
        // When the replacement itself begins, LastUsedLevelBackup must survive, or the next
        // request for the missing level would choose another one.
        if (!IsBackupLevelEnabled || Model.LastUsedLevelBackup?.BackupLevelId == payload.LevelId
            || levelDataService.GetLevelAssetPath(payload.LevelId) is not { Length: > 0 } assetPath)
            return;
        Model.LastUsedLevelBackup = null;
        // A level that begins again keeps its old place in the list, so its age isn't renewed.
        if (!Model.BackupLevels.Exists(entry => entry.LevelId == payload.LevelId))
            Model.BackupLevels.Add(new(payload.LevelId, assetPath, payload.TimeConfigData));
        // With the default of 30, the 31st entry pushes out the first.
        if (Model.BackupLevels.Count > MaxBackupSize)
            Model.BackupLevels.RemoveAt(0);
        levelBackupDataModel.Save();
    }

    private async Task<LevelBackupData?> GetBackupLevel()
    {
        // With fewer entries than the minimum, 10 by default, the progression is used instead. The
        // same happens if the oldest level isn't in the cache, and its entry then stays in the
        // list. The pattern also covers an empty list when the minimum is set to 0.
        if (Model.BackupLevels.Count >= MinBackupSize && Model.BackupLevels is [var oldest, ..]
            && await levelDataService.LoadLevelFromCacheByAssetPath(oldest.AssetPath) is { Length: > 0 } text)
        {
            Model.BackupLevels.Remove(oldest);
            return new(oldest.LevelId, oldest.AssetPath, text, oldest.LevelConfigData);
        }
        return await LoadBackupLevelFromProgression();
    }

    private async Task<LevelBackupData?> LoadBackupLevelFromProgression()
    {
        // At progress 20 with the default offset of 2, positions 22 and 23 are tried.
        var first = playerProgress.GetProgress + ProgressionSkipOffset;
        foreach (var progress in (int[])[first, first + 1])
        {
            // Passes over a position without a level id or asset path, and over bonus levels,
            // which are known by the ending of their file name.
            if (levelProgressService.GetLevelIdByProgress(progress) is not { } id || levelDataService.GetLevelAssetPath(id) is not { } path
                || Path.GetFileNameWithoutExtension(path).EndsWith(BonusLevelSuffix, StringComparison.OrdinalIgnoreCase))
                continue;
            // The first suitable level is final even if its text comes back empty; LoadBackupLevel
            // then returns null.
            return new(id, path, await levelDataService.LoadLevel(id, useCache: true), timeBaseLevelDataController.GetLevelConfigData(id));
        }
        return null;
    }
}
