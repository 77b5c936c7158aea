/*
 * Decides whether the next regular level may start, and tells the rest of the game by signals
 * whether to keep it. Other game states, and games without segmented levels, pass unchecked.
 */
using Levels.Signals;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Masters;

namespace Levels;

/// <summary>The last check before a level begins: from here on the backend can't exchange it.</summary>
public sealed class EnsureLevelExistsHandler(
    LevelService levelService, INelvoMasterProgressService nelvoMasterProgressService, ILevelStateService levelStateService)
{
    public bool EnsureLevelExist(GameState gameState, Action? onMissingLevels)
    {
        if (gameState != GameState.NORMALSEQUENCE || !levelStateService.SegmentedLevelsEnabled)
            return true;
        // The current level is cleared before the check and saved again only if the check
        // succeeds.
        SignalBus.Get<LevelProgressClearCurrentLevelSignal>().Invoke();
        var (isValid, _, _, cause) = levelService.AreBoardsValidForNextAttempt(GameState.NORMALSEQUENCE, nelvoMasterProgressService);
        if (isValid)
            SignalBus.Get<LevelProgressSaveCurrentLevelSignal>().Invoke();
        else if (cause == "missing_levels")
            onMissingLevels?.Invoke();
        else
            levelService.DownloadLevelsForFutureAttemptsAsync(1, 1).Forget();
        // False even when a download has just been started: nobody waits for it here, so the
        // caller has to ask again later.
        return isValid;
    }
}
