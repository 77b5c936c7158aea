/*
 * Looks levels up in the backend's state by progress and kind, and turns what it finds into level
 * models. A signal makes it keep the configuration of the level at the current progress, and Find
 * prefers that one to the backend's state, so an update in between doesn't change the level.
 * Another signal lets go of it. Dispose must be called when the object is replaced, because it
 * listens from its constructor on.
 */
using Core.GameLoop;
using FeatureToggles.Runtime;
using Levels.Signals;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Game.Masters;
using Quillfen.Nelvora.DailyPuzzle.Runtime;

namespace Levels;

/// <summary>The backend lists the levels. The one that is about to be played stays what it was when the list changes.</summary>
public sealed class OtaLevelProgressService : LevelProgressBase, IDisposable
{
    private readonly Listeners _signals = new();
    private readonly ILevelStateService _levelStateService;
    /// <summary>
    /// A null levelConfig means that nothing is kept. The progress can't tell, since the default of
    /// 0 is a real place.
    /// </summary>
    private (int progress, LevelConfig? levelConfig, bool isNelvoMasterProgress) _currentLevel;

    public OtaLevelProgressService(
        ILevelStateService levelStateService, IPlayerProgress playerProgress, INelvoMasterProgressService nelvoMasterProgressService,
        ILevelRecoveryModeStateProvider levelRecoveryModeStateProvider, IConfigDefaultsService configDefaultsService,
        IDailyPuzzleController? dailyPuzzle = null)
        : base(playerProgress, nelvoMasterProgressService, levelRecoveryModeStateProvider, configDefaultsService, dailyPuzzle)
    {
        _levelStateService = levelStateService;
        _signals.Listen<LevelProgressSaveCurrentLevelSignal>(SaveCurrentLevel);
        _signals.Listen<LevelProgressClearCurrentLevelSignal>(ClearCurrentLevel);
    }

    public void Dispose() => _signals.End();

    public override UniqTileCountLevelModel GetLevel(int progress) => Find(progress, isMasters: false);
    public override UniqTileCountLevelModel GetNelvoMasterLevel(int progress) => Find(progress, isMasters: true);
    /// <summary>
    /// Takes the first board to stand for the whole level, and gives null if the level has none.
    /// </summary>
    public override int? GetLevelIdByProgress(int progress) => GetLevel(progress).uniqTileBoardModels is [var first, ..] ? first.id : null;
    public override int GetNelvoMastersLoopingLevel(int mastersProgress) => -1;

    private UniqTileCountLevelModel Find(int progress, bool isMasters)
    {
        // Both place and kind must match: a level kept for regular progress 12 doesn't answer for
        // masters' place 12, nor for 13 in a look ahead.
        var level = _currentLevel is { levelConfig: { } kept }
            && (_currentLevel.progress, _currentLevel.isNelvoMasterProgress) == (progress, isMasters)
            ? kept
            : _levelStateService.LevelStateData?.GetCurrentLevelConfig(progress, isMasters);
        // An unknown level becomes an empty model, so callers don't have to expect null.
        return level == null ? new UniqTileCountLevelModel() : new UniqTileCountLevelModel(level);
    }

    private void SaveCurrentLevel()
    {
        // Cleared first, so that an older level doesn't stay when the backend has none for the
        // current place.
        ClearCurrentLevel();
        var isMasters = Masters.HasJoined();
        // Must be the counter that goes with isMasters, as Find compares the two together.
        var progress = isMasters ? Masters.GetProgress() : PlayerProgress.GetProgress;
        if (_levelStateService.LevelStateData?.GetCurrentLevelConfig(progress, isMasters) is { } level)
            _currentLevel = (progress, level, isMasters);
    }

    private void ClearCurrentLevel() => _currentLevel = default;
}
