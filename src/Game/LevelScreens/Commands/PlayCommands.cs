/*
 * Leads from a press on "play" to a started level through a chain of small commands.
 * InLobbyPlayCommand makes sure of the boards, checks the lives and opens the pre-level popup;
 * ContinueCommand opens the same popup after a win without looking at the boards. The popup's
 * button runs PreBoosterPlayOrRestartOrContinueCommand, which hands over to PlayEndPointCommand,
 * where the game is started. Where a lives check fails, the no-lives popup opens instead and the
 * chain stops there.
 */
using Data.DataBaseNS;
using Levels;
using Levels.Signals;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.GameLoop;
using Nelvora.Game.LevelScreens.PreLevel;
using Nelvora.Game.Lives;
using Nelvora.Game.Masters;
using Nelvora.Game.Screens;

namespace Nelvora.Game.LevelScreens.Commands;

/// <summary>"Play" in the lobby: the next level is made sure of, then its popup opens.</summary>
public sealed class InLobbyPlayCommand(
    GameState willOpenGameState, LevelService levelService, INelvoMasterProgressService masters, ILevelStateService levelStateService, ILogger logger)
{
    /// <summary>
    /// In seconds. A download that ends sooner shows no popup.
    /// </summary>
    private const float LoadingPopupAfter = 0.5f;

    public void Execute() => ExecuteAsync().Forget();

    private async Task ExecuteAsync()
    {
        // False ends the press here; Refuse has then shown its warning, unless the boards were
        // incompatible from the start.
        if (!await EnsureAttemptBoardsExist())
            return;
        if (LifeSystemData.CanUseLives())
            new ShowPreLevelPopupCommand().Execute(willOpenGameState, ButtonLocation.Other, isFromContinue: false, GameStateManager.Instance!.GetGameState());
        else
            new ShowNoLivesLeftPopupCommand().Execute();
    }

    /// <summary>The player can't touch anything while levels are fetched, and is told so when it takes long.</summary>
    private async Task<bool> EnsureAttemptBoardsExist()
    {
        var screens = UIContainer.Instance!;
        using var done = new CancellationTokenSource();
        screens.BlockInput(this);
        try
        {
            // Sent ahead of the check below, so it goes out even when nothing has to be
            // downloaded.
            if (levelStateService.SegmentedLevelsEnabled)
                SignalBus.Get<LevelProgressClearCurrentLevelSignal>().Invoke();
            // Valid boards return true at once. Incompatible ones return false at once, since
            // NeedsDownload doesn't ask for a download then.
            if (!NeedsDownload(out var isValid))
                return isValid;
            ShowBoardFilesLoader(done.Token).Forget();
            await levelService.DownloadLevelsForFutureAttemptsAsync(0, 0);
            // Checks again after the download: only valid boards give true, while boards still
            // missing or incompatible end in Refuse, which warns and gives false.
            return !NeedsDownload(out isValid) && isValid || Refuse();
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Error($"Failed to ensure attempt boards. {error}", "Global");
            return Refuse();
        }
        finally
        {
            // Cancelled before the popup is looked for, so that a wait still running doesn't open
            // it afterwards. The input block is lifted last, on success, failure and cancellation
            // alike.
            done.Cancel();
            if (screens.screenManager!.IsScreenActive("FailedToLoadPopup"))
                screens.screenManager.CloseScreen("FailedToLoadPopup");
            screens.DontBlockInput(this);
        }
    }

    /// <summary>
    /// Both results come from one query: isValid tells whether the level can start, the return
    /// value whether fetching could help.
    /// </summary>
    private bool NeedsDownload(out bool isValid)
    {
        (isValid, var isIncompatible, _, _) = levelService.AreBoardsValidForNextAttempt(willOpenGameState, masters);
        return !isValid && !isIncompatible;
    }

    private static bool Refuse()
    {
        UIContainer.Instance?.warningNotificationManager.WarnMessageWithOutTranslation("The next level can't be loaded. Please try again.");
        return false;
    }

    private static async Task ShowBoardFilesLoader(CancellationToken token)
    {
        await Wait.Seconds(LoadingPopupAfter, token);
        UIContainer.Instance?.screenManager?.OpenScreen("FailedToLoadPopup", new ScreenArguments());
    }
}

/// <summary>Opens what stands between a press on "play" and the level.</summary>
public sealed class ShowPreLevelPopupCommand
{
    public void Execute(GameState willOpenGameState, ButtonLocation buttonLocation, bool isFromContinue, GameState currentGameState) =>
        UIContainer.Instance?.screenManager?.OpenScreen(PreBoosterPopUp.ScreenName, new PreBoosterPopUpArguments(willOpenGameState, buttonLocation, isFromContinue, currentGameState));
}

/// <summary>The popup's button: where it was opened decides how the level begins.</summary>
public sealed class PreBoosterPlayOrRestartOrContinueCommand(PreBoosterPopUpLocation location, GameState willOpenGameState)
{
    public void Execute()
    {
        // From the lobby the lives were checked before the popup opened, so only the other
        // locations check them here.
        if (location != PreBoosterPopUpLocation.Lobby && !LifeSystemData.CanUseLives())
            new ShowNoLivesLeftPopupCommand().Execute();
        else
            new PlayEndPointCommand(willOpenGameState).Execute();
    }
}

/// <summary>Starts the level; what the player was promised is settled first.</summary>
public sealed class PlayEndPointCommand(GameState willOpenGameState)
{
    public void Execute()
    {
        PlayerData.ClaimLotusQue();
        PlayerData.ClaimCoinQue();
        UIContainer.Instance?.screenManager?.CloseAllPopUpsUntilScreen();
        GameStateManager.Instance?.StartGame(willOpenGameState);
    }
}

/// <summary>From a won level straight to the next.</summary>
public sealed class ContinueCommand
{
    public void Execute()
    {
        // The next level is in the normal sequence whatever mode was just won; the mode now
        // running is passed along separately.
        if (LifeSystemData.CanUseLives())
            new ShowPreLevelPopupCommand().Execute(GameState.NORMALSEQUENCE, ButtonLocation.Other, isFromContinue: true, GameStateManager.Instance!.GetGameState());
        else
            new ShowNoLivesLeftPopupCommand().Execute();
    }
}
