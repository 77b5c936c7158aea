/*
 * Finds the level id, layout and time that a level starts with. Begin calls TakeBrokenLevel to
 * resume a level from its snapshot, and ValidateLevelData to choose one for a new attempt. Both
 * return all three values or throw, so the board controller isn't started with a part missing.
 */
using Levels;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Serialization;
using Nelvora.Core;
using Nelvora.Game.Levels;
using Nelvora.Game.Masters;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>Chooses the board and its time.</summary>
public partial class HoleGameLevelManager
{
    private ILevelService _levels = null!;
    private ILevelBackupService _backups = null!;
    private ILevelProgressService _levelProgressService = null!;
    private INelvoMasterProgressService _masters = null!;
    private IContentBlockService _contentBlocks = null!;

    [Inject]
    public void ReceiveLevels(
        ILevelService levels, INelvoMasterProgressService masters, ILevelProgressService progress, ILevelBackupService backups,
        IContentBlockService contentBlocks) =>
        (_levels, _masters, _levelProgressService, _backups, _contentBlocks) = (levels, masters, progress, backups, contentBlocks);

    private (int LevelId, HoleGameLevelLayout Layout, TimeBaseLevelConfigData Time) TakeBrokenLevel()
    {
        // The id and layout come from the loaded snapshot, the time from a separate recovery
        // domain. If any of them is missing, the level can't be resumed and this throws.
        if (_snapshotProvider is not
            {
                LoadedSnapshot.HoleGameRecoverySnapshotData: { } kept, LevelLayoutData: HoleGameBoardLayoutData { HoleGameLayout: { } layout }
            }
            || !_snapshotProvider.TryLoadGameStateData<TimeBaseLevelRecoveryData>(TimeBaseLevelConst.TimeBaseLevelRecoveryDomain, out var clock)
            || clock.levelConfig is not { } time)
            throw new InvalidOperationException("The level that was broken off has no board or no time.");
        return (kept.LevelId, layout, time);
    }

    /// <summary>
    /// The time is sought in order: the backup's own, the configured one for the level, then
    /// usualSeconds. With usualSeconds at 90 and nothing configured, the level gets 90 seconds; at
    /// 0 or below it throws.
    /// </summary>
    private (int LevelId, HoleGameLevelLayout Layout, TimeBaseLevelConfigData Time) ValidateLevelData(int usualSeconds)
    {
        const string Here = "HoleGameLevelManager.ValidateLevelData: ";
        // Only the first id is used. A null or empty list doesn't match the pattern and throws.
        if (_levels.GetBoardIdsForCurrentAttempt(GameState.NORMALSEQUENCE, _masters) is not [var levelId, ..])
            throw new InvalidOperationException(Here + "No valid board IDs found for current attempt.");
        if (_levels.GetBoard(levelId) is not HoleGameBoardLayoutData { HoleGameLayout: { } layout })
            throw new InvalidOperationException($"{Here}Level data not found for board ID: {levelId}.");
        // A backup without its own time is treated like any other level, and its id and material
        // are ignored.
        if (_backups.IsBackupLevel(levelId, out var backup) && backup.LevelConfigData is { } itsTime)
        {
            // Written into the layout object itself, which is the one returned below.
            if (layout.ModularSurfaceData is { } floor && backup.MaterialSurfaceId is { } material)
                floor.MaterialSurfaceId = material;
            // The id returned is the backup's, although the layout was fetched with levelId.
            return (backup.BackupLevelId, layout, itsTime);
        }
        // Without a list from the backend, the clock knows no levels.
        var time = _timeBaseLevelDataController.GetLevelConfigData(HasJoinedNelvoMasters, $"Level_{levelId}")
            ?? (usualSeconds > 0 ? TimeBaseLevelConfigData.Of(usualSeconds)
                : throw new InvalidOperationException($"{Here}No duration is known for board ID: {levelId}."));
        return (levelId, layout, time);
    }
}
