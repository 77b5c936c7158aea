using Levels;
using Modules.OnlineOnlyMode.Service;
using Nelvora.Core;
using Nelvora.Game.Lobby.Masters;
using Nelvora.Game.Masters;
using Nelvora.Game.Screens;
using UI.PopUpNs;

namespace Nelvora.Game.LevelScreens.Commands;

/// <summary>The differences between the ways into a level.</summary>
public sealed record AttemptBoardsPlan(GameState GameState, string Source)
{
    public int FutureAttempts { get; init; }
    public float MostSeconds { get; init; }

    /// <summary>Whether a download that takes longer is still waited for.</summary>
    public bool WaitsForDownload { get; init; }

    /// <summary>Named to the player's statistics instead of the real cause.</summary>
    public string? LoadingCause { get; init; }
}

/// <summary>
/// Makes sure that the next attempt can begin. While its boards are downloaded, the player can't touch anything, and gets a message if it takes long.
/// </summary>
public sealed class AttemptBoardsCheck(
    AttemptBoardsPlan plan, LevelService levelService, INelvoMasterProgressService masters, INelvoMasterViews masterViews,
    IConnectionCheckService connectionCheck, ILogger logger)
{
    private const float LoadingPopupAfter = 0.5f;
    private const string LoadingPopup = "FailedToLoadPopup";

    private static UIContainer Screens => UIContainer.Instance ?? throw new InvalidOperationException("there are no screens");

    /// <param name="beforeFirstLook">Runs with the same error handling as everything else.</param>
    public async Task<bool> Run(Action? beforeFirstLook = null)
    {
        if (await LookAndFetch(beforeFirstLook) is { } isLevelValid)
            return isLevelValid;
        if (levelService.AreBoardsValidForNextAttempt(plan.GameState, masters).cause == LevelService.UnreadableLevel)
            GeneralErrorPopUp.ShowError(SomethingWentWrongPopUpType.BrokenLevel);
        else
            connectionCheck.ConnectionLostView.ShowConnectionLostPopup(plan.Source, onCompleteAction: null);
        return false;
    }

    /// <summary>Null if boards are still missing.</summary>
    private async Task<bool?> LookAndFetch(Action? beforeFirstLook)
    {
        using var done = new CancellationTokenSource();
        try
        {
            beforeFirstLook?.Invoke();
            if (!ShouldDownloadAttemptBoards(out var isLevelValid, out var cause))
                return isLevelValid;
            Screens.BlockInput(this);
            ShowBoardFilesLoader(plan.LoadingCause ?? cause, done.Token).Forget();
            await Download(done);
            if (Screens.screenManager!.IsScreenActive(LoadingPopup))
                Screens.screenManager.CloseScreen(LoadingPopup);
            return ShouldDownloadAttemptBoards(out isLevelValid, out _) ? null : isLevelValid;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Error($"Failed to ensure attempt boards. {error}", "Global");
            return null;
        }
        finally
        {
            done.Cancel();
            Screens.DontBlockInput(this);
        }
    }

    /// <summary>Downloads the boards. A failure isn't reported at once, since the connection may return in time.</summary>
    private async Task Download(CancellationTokenSource done)
    {
        var download = levelService.DownloadLevelsForFutureAttemptsAsync(plan.FutureAttempts, plan.FutureAttempts);
        var longest = Wait.Seconds(plan.MostSeconds);
        await Tasks.Race(longest, download);
        if (!plan.WaitsForDownload)
            done.Cancel();
        else if (!await download)
            await longest;
    }

    /// <summary>Returns true if a download can help. That is so for missing boards, but for others the game itself is too old.</summary>
    private bool ShouldDownloadAttemptBoards(out bool isLevelValid, out string cause)
    {
        (isLevelValid, var isIncompatible, var levelId, cause) = levelService.AreBoardsValidForNextAttempt(plan.GameState, masters);
        if (isIncompatible)
            masterViews.DisplayLevelIncompatiblePopup(cause, levelId);
        return !isLevelValid && !isIncompatible;
    }

    private static async Task ShowBoardFilesLoader(string cause, CancellationToken token)
    {
        await Wait.Seconds(LoadingPopupAfter, token);
        Screens.screenManager!.OpenScreen(LoadingPopup, new Modules.UI.AssetManagement.Scripts.FailedToLoadPopupScreenArguments(cause));
    }
}
