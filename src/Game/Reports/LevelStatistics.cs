/*
 * Passes the moments of a level on to OlderLevelEvents, LevelAnalyticsService, ProgressMilestones
 * and the client metrics. Start, restart, revive and cancel return early for daily levels that
 * have their own reports. A win is told in two steps: PreLevelWon sends the level event with its
 * duration, and OnLevelWon sends the milestone, the older event and the metric. A single flag
 * links start, revive and cancel, so that one attempt sends its failure once.
 */
using Analytics.GameStats;
using Core.Event;
using Core.MetricsNS;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Levels;
using Modules.Level.Scripts.Stats;
using Nelvora.Core;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.DailyPuzzle.Runtime;

namespace Nelvora.Game.Reports;

/// <summary>
/// Reports each moment of a level to three receivers: the older statistics, the game's own events, and the services that advertise the game.
/// </summary>
public sealed class LevelStatistics(
    OlderLevelEvents older, LevelAnalyticsService levelAnalytics, ProgressMilestones milestones, GameMetricsTrackService metrics,
    IGameStateManager gameState, ILevelRecoveryModeStateProvider recovery, IDlbAnalyticsProvider balancing, WonLevelKeys wonLevel,
    IConfigDefaultsService configDefaultsService, IDailyPuzzleController? dailyPuzzle = null)
    : ILevelStatistics
{
    /// <summary>
    /// Set when a failure is sent, cleared by a start or a revive. Without the clearing, a second
    /// failure after a revive would stay unreported.
    /// </summary>
    private bool _didFailEventSend;

    private bool IsReportedElsewhere => IsReportedByDailyPuzzle(gameState.GameState);

    public void OnLevelStart(LevelEntranceDetails details)
    {
        // The mode of the starting level is taken from its details, whereas the other moments read
        // the current game state.
        if (IsReportedByDailyPuzzle(details.gameState))
            return;
        milestones.LogLevelStarted(PlayerData.Progress, details.gameState);
        older.Log(LevelStatus.Start);
        // The beginning of a resumed level was already reported.
        if (!recovery.IsSnapshotLoaded)
            levelAnalytics.SendLevelEventStat(LevelStatus.Start);
        // This also runs for a resumed level, whose attempt can still fail.
        _didFailEventSend = false;
        // The older daily levels are counted only while the toggle for the new puzzle is off.
        if (details.gameState == GameState.DAILYQUEST && !configDefaultsService.GetToggle("new_daily_puzzle"))
            milestones.CountOlderDailyLevel();
        older.SendLevelResourcesEvent();
        TrackLevel("start");
    }

    public void OnLevelRestart()
    {
        if (IsReportedElsewhere)
            return;
        older.Log(LevelStatus.Restart);
        levelAnalytics.SendLevelEventStat(LevelStatus.Restart);
        older.SendLevelResourcesEvent();
    }

    public void OnLevelRevived(FailReason failReason)
    {
        if (IsReportedElsewhere)
            return;
        _didFailEventSend = false;
        var status = GetStatusForLevelRevive(failReason);
        older.Log(status);
        levelAnalytics.SendLevelEventStat(status);
    }

    public void OnLevelCancelled(LevelState levelState)
    {
        if (IsReportedElsewhere)
            return;
        // These two are logged on every call; only the level events that follow are sent once per
        // attempt.
        older.Log(LevelStatus.Fail);
        older.LogType();
        SendLevelFailedEventIfNotAlreadySent(levelState);
    }

    public void PreLevelWon()
    {
        // The keys of the won level are saved before the success event is sent; keep this order.
        wonLevel.SaveDefaultLevelAnalytics();
        levelAnalytics.SendLevelEventStat(LevelStatus.Success, older.Duration);
    }

    public void OnLevelWon()
    {
        milestones.LogLevelWon(PlayerData.Progress, gameState.GameState);
        older.Log(LevelStatus.Success);
        TrackLevel("win");
    }

    /// <summary>An attempt is reported as failed only once, even if this is called again.</summary>
    private void SendLevelFailedEventIfNotAlreadySent(LevelState levelState)
    {
        if (_didFailEventSend)
            return;
        _didFailEventSend = true;
        // Both events below share this one reading, so their durations agree.
        var duration = older.Duration;
        // Cancelling counts as quitting and as failing: LevelCancelled sends Quit, then Fail.
        // Other states send Fail only.
        if (levelState == LevelState.LevelCancelled)
            levelAnalytics.SendLevelEventStat(LevelStatus.Quit, duration);
        levelAnalytics.SendLevelEventStat(LevelStatus.Fail, duration);
    }

    private bool ShouldUseRewardedLevelStatus() => configDefaultsService.GetToggle("level_event_rewarded_status");

    /// <summary>
    /// The rewarded statuses need both a rewarded continuation and the toggle. With both, BOMB
    /// gives RewardedUndoBomb; with either missing it gives UndoBomb. RESTART and QUIT give
    /// Continue whatever the reward.
    /// </summary>
    private LevelStatus GetStatusForLevelRevive(FailReason failReason)
    {
        var isRewarded = levelAnalytics.WasPlayOnRewarded && ShouldUseRewardedLevelStatus();
        return failReason switch
        {
            FailReason.BOMB => isRewarded ? LevelStatus.RewardedUndoBomb : LevelStatus.UndoBomb,
            FailReason.RESTART or FailReason.QUIT => LevelStatus.Continue,
            _ => isRewarded ? LevelStatus.RewardedContinue : LevelStatus.Continue,
        };
    }

    /// <summary>True for the newer daily levels, which have reports of their own.</summary>
    private bool IsReportedByDailyPuzzle(GameState state) => state == GameState.DAILYQUEST && dailyPuzzle?.IsVorlandaAlgo == true;

    /// <summary>
    /// The level type goes out with each start and win; OnLevelCancelled logs it for itself.
    /// </summary>
    private void TrackLevel(string status)
    {
        older.LogType();
        // The balancing sum has a place only in the normal sequence, so other modes report 0.
        metrics.TrackClientLevelMetric(status, gameState.GameState, gameState.GameState == GameState.NORMALSEQUENCE ? balancing.SumTilesReduced : 0);
    }
}
