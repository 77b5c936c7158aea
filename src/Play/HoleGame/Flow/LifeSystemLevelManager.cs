/*
 * Runs a hole game level through the base class and wraps its stages in analytics reports, pause
 * signals and an attempt count. Most overrides call the base method and then report a numbered
 * step, so a step tells that its stage has returned without an exception. The numbers follow the
 * course of a win, from 0 when play stops to 11 after the win screen. Loss and revive raise a
 * pause and a continue signal instead.
 */
using Core.Event;
using Levels;
using Modules.Level.Scripts.Service;
using Modules.Level.Scripts.Stats;
using Nelvora.Engine.Views;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.LevelContinuePause.Runtime;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>
/// Wins like the usual level manager, but reports each step, and shows a win screen without a board. It is used where a template names it.
/// </summary>
[method: Template("LifeSystemLevelManager")]
public sealed class LifeSystemLevelManager() : HoleGameLevelManager
{
    /// <summary>
    /// The base class keeps its own container and analytics private, so this class has to receive
    /// them again.
    /// </summary>
    private ILevelAttemptNumberService _attempts = null!;
    private Container _container = null!;
    private LevelAnalyticsService _reports = null!;

    protected override IAsset? WinScreen => null;

    [Inject]
    public void Receive(ILevelAttemptNumberService attempts, Container container, LevelAnalyticsService reports) =>
        (_attempts, _container, _reports) = (attempts, container, reports);

    /// <summary>The backend's answer can make the next attempt easier.</summary>
    public override void LevelInitialize(LevelEntranceDetails details)
    {
        // Sent before any other work. Its counterpart follows at the end of LevelStart, so the
        // time between the two covers both methods.
        _reports.SendLevelInitializationStarted(details.gameState);
        // The request goes out before the base class sets up the level.
        _container.Create<RequestsLevelStateDataCommand>(DlbRequestsType.LevelStart).Execute();
        base.LevelInitialize(details);
        // Raises the number for a newly begun level whose tiles were adjusted. A continued level
        // doesn't raise it, and missing level properties count as not adjusted.
        if (!ContinuesBrokenLevel && details.levelProperty?.UniqTileAdjusted == true)
            _attempts.IncreaseDlbAttemptNumber();
    }

    public override void LevelStart(LevelEntranceDetails details)
    {
        base.LevelStart(details);
        _reports.SendLevelInitializationFinished(details.gameState);
    }

    protected override void OnLevelFailed(LevelLostEventParams lost)
    {
        // The pause goes out before the base class handles the loss; LevelRevive mirrors this with
        // the continue signal.
        SignalBus.Get<LevelPauseSignal>().Invoke();
        base.OnLevelFailed(lost);
    }

    public override void LevelRevive(LevelReviveParams revived)
    {
        SignalBus.Get<LevelContinueSignal>().Invoke();
        base.LevelRevive(revived);
    }

    protected override void StopPlay()
    {
        base.StopPlay();
        ReportStep(0, "start");
    }

    protected override void IncreaseProgress()
    {
        base.IncreaseProgress();
        // One base call stands for two steps, so both are reported together.
        ReportStep(3, "progress_increased");
        ReportStep(4, "sakura_progress_increased");
    }

    protected override void TellOfWin(LevelWinParams won)
    {
        base.TellOfWin(won);
        ReportStep(5, "invoke_level_event");
    }

    protected override void EndStreaks()
    {
        // Unlike the other steps, this one is reported before the base call, so it is sent even if
        // ending the streaks fails.
        ReportStep(6, "update_fish_race");
        base.EndStreaks();
    }

    protected override void CloseScreens()
    {
        base.CloseScreens();
        // Step 8 marks the start of the win screen but is sent here, once the play screen's
        // closing has returned, and not in ShowWinScreen.
        ReportStep(7, "close_play_screen");
        ReportStep(8, "start_win_screen");
    }

    /// <summary>The screen itself reports the ninth step.</summary>
    protected override void ShowWinScreen()
    {
        base.ShowWinScreen();
        ReportStep(10, "send_progress_update");
        ReportStep(11, "send_liveops_update");
    }
}
