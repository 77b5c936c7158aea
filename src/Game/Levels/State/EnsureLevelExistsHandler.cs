/*
 * Decides whether a normal level may begin when the backend chooses the levels, and reacts if it
 * may not. Missing levels are left to the caller's callback; for other causes the player sees a
 * pop-up and a new download starts.
 */
using Levels.Signals;
using Modules.OnlineOnlyMode.Service;
using Nelvora.Core;
using Nelvora.Game.Masters;
using UI.PopUpNs;

namespace Levels;

/// <summary>The last check before a level begins: from here on the backend can't exchange it.</summary>
public sealed class EnsureLevelExistsHandler(
    LevelService levelService, IConnectionCheckService connectionCheckService, INelvoMasterProgressService nelvoMasterProgressService,
    ILevelStateService levelStateService)
{
    private const string RetrySource = "EnsureLevelExistsHandler_HandlingRetryDownloadLevel";

    public bool EnsureLevelExist(GameState gameState, Action? onMissingLevels)
    {
        // Other game states, and levels from the game's own lists, pass without a check or a
        // signal.
        if (gameState != GameState.NORMALSEQUENCE || !levelStateService.SegmentedLevelsEnabled)
            return true;
        // The clear signal goes out before the check and the save signal only after a valid one,
        // so a failed check sends just the clear.
        SignalBus.Get<LevelProgressClearCurrentLevelSignal>().Invoke();
        var (isValid, _, _, cause) = levelService.AreBoardsValidForNextAttempt(GameState.NORMALSEQUENCE, nelvoMasterProgressService);
        if (isValid)
            SignalBus.Get<LevelProgressSaveCurrentLevelSignal>().Invoke();
        else if (cause == "missing_levels")
            onMissingLevels?.Invoke();
        else
            HandlingRetryDownloadLevel(cause);
        return isValid;
    }

    /// <summary>The player presses "play" again when it is here.</summary>
    private void HandlingRetryDownloadLevel(string cause)
    {
        if (cause == LevelService.UnreadableLevel)
            GeneralErrorPopUp.ShowError(SomethingWentWrongPopUpType.BrokenLevel);
        else
            connectionCheckService.ConnectionLostView.ShowConnectionLostPopup(RetrySource, onCompleteAction: null);
        // Not awaited: EnsureLevelExist returns false while the download may still be running, so
        // the level needs another call to begin.
        levelService.DownloadLevelsForFutureAttemptsAsync(1, 1).Forget();
    }
}
