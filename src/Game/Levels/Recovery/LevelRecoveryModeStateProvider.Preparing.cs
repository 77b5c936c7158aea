/*
 * Decides at preparation time whether a saved level can be continued. PrepareSnapshotIfAvailable
 * loads the snapshot and lets FindObstacle compare it with the player's progress, the level file
 * and the assets. A reason returned from there drops the level quietly through CancelRecovery,
 * while an exception leads to OnRecoveryFailed and a restart of the game. If neither happens, the
 * snapshot stays loaded and the listeners for the end of the attempt are set.
 */
using Core.Signal;
using Data.DataBaseNS;
using Levels;
using Modules.HoleGame.Runtime.Recovery.Data;
using Modules.HoleGame.Runtime.Serialization;
using Nelvora.Game.GameLoop;

namespace Nelvora.Game.Levels.Recovery;

public sealed partial class LevelRecoveryModeStateProvider
{
    public async Task PrepareSnapshotIfAvailable()
    {
        // Leaves a file where it is, unread, when the mode is off or the player hasn't come far
        // enough.
        if (!IsActiveAndFileExist || !ShouldStartSavingLoop)
            return;
        try
        {
            // Assigned before the checks, because FindObstacle reads the board's mark through
            // TryLoadGameStateData, which looks into LoadedSnapshot.
            LoadedSnapshot = recoverySerializer.Value.Deserialize(await snapshotService.Value.LoadSnapshot() ?? []);
            // Listeners are called before the checks, so at this point the snapshot may still be
            // null or be dropped a moment later.
            SignalBus.Get<LevelRecoverySnapShotSignal>().Invoke();
            if (await FindObstacle(LoadedSnapshot ?? throw new InvalidDataException("the file holds nothing")) is { } reason)
            {
                CancelRecovery(reason);
                return;
            }
            // Remove the old listeners first, since the level may be prepared more than once.
            _signals.End();
            // Needed again although InitializeAsync has set the same listener, since End has just
            // removed that one too.
            _signals.Listen<GameRestartSignal>(_signals.End);
            _signals.Listen<LevelAttemptOverSignal>(ClearLoadedSnapshot);
            _signals.Listen<LevelRecoveryFailedSignal>(OnRecoveryFailed);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Error($"Failed to load recovery snapshot. Performing a soft-reload and removing snapshot. {error}", LevelRecoveryCons.Tag);
            OnRecoveryFailed();
        }
    }

    /// <summary>Why the level can't go on; nothing when it is ready.</summary>
    private async Task<string?> FindObstacle(LevelRecoverySnapshot snapshot)
    {
        // Masters win level after level without any progress.
        if (snapshot.Progress != playerProgress.GetProgress
            || LevelHistoryData.GetLastLevelHistory() is { levelState: LevelState.LevelWon } won && won.progress == snapshot.Progress)
            return "progress_mismatch";
        // Turns down older versions only. Progress and version come first because they need no
        // file.
        if (snapshot.SnapshotVersion < LevelRecoveryCons.MinSupportedVersion)
            return "version_mismatch";
        var holeGame = snapshot.HoleGameRecoverySnapshotData ?? throw new InvalidDataException("the snapshot has no level");
        // Just the bare name counts: an AssetPath ending in "levels/board_12.json" gives
        // "board_12", and GetLevelPath makes the path from it. A null AssetPath throws and so ends
        // in a restart.
        var file = LevelDataService.GetLevelPath(
            Path.GetFileNameWithoutExtension(holeGame.AssetPath) ?? throw new InvalidDataException("the level has no file"));
        var text = await fileSystem.LoadTextFileAsync(file, TargetDirectory.PersistentDataPath);
        if (string.IsNullOrEmpty(text))
            return "level_json_mismatch";
        // Kept in the property, as the checks below use it and the layout is then ready for
        // whoever continues the level.
        LevelLayoutData = await levelService.Value.GetBoardLayoutData(holeGame.LevelId, text, logger);
        if (LevelLayoutData is null or { IsSerializationInvalid: true })
            return "layout_mismatch";
        // If the level has changed since then, a swallowed item's index may belong to another one.
        if (TryLoadGameStateData<string>(LevelRecoveryCons.BoardDomain, out var mark)
            && (LevelLayoutData as HoleGameBoardLayoutData)?.HoleGameLayout is { } layout
            && layout.Mark != mark)
            return "level_json_mismatch";
        // Comes last, so that no assets are loaded for a level that one of the other checks turns
        // down.
        return await assetsPrepareHandler.Value.PreloadLevelRecoveryLevel(holeGame.LevelId, LevelLayoutData, CancellationToken.None)
            ? null : "assets_loading_failed";
    }

    /// <summary>The game starts as if there had been nothing.</summary>
    private void CancelRecovery(string reason)
    {
        // Set before the signal, so that its listeners can already see whether a normal level was
        // lost.
        HasDroppedLevel = IsInNormalLevel;
        SignalBus.Get<LevelRecoveryInvalidatedSignal>().Invoke(reason);
        ClearLoadedSnapshot();
        snapshotService.Value.CleanSnapshot();
    }
}
