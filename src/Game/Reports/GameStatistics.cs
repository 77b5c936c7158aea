/*
 * Turns the moments of a level into events for the older statistics (kvtAnalytics), the level
 * events (levelAnalytics), marketing and the client metrics. Start, restart, revive and cancel
 * first leave out daily levels that the daily puzzle reports itself. A win comes in two steps:
 * PreLevelWon sends the level event, and OnLevelWon sends milestones, the older event and the
 * metric. LogLevel and Send build a dictionary, let several helpers write into it, and pass it to
 * kvtAnalytics. The one field kept here stops a failed attempt from being sent twice as a level
 * event.
 */
using System.Globalization;
using Core.BoardNS;
using Core.MetricsNS;
using Core.Event;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Levels;
using Nelvora.Core;
using Nelvora.Game.Analytics;
using Nelvora.Game.Boosters;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Masters;
using Nelvora.Game.Outside;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.DailyPuzzle.Runtime;

namespace Nelvora.Game.Reports;

/// <summary>One moment of a level is told to three: the older statistics, the game's own events, and those who bring players.</summary>
public sealed class GameStatistics(
    KVTAnalytics kvtAnalytics, LevelAnalyticsService levelAnalytics, MarketingAnalyticsService marketing, GameMetricsTrackService metrics, IGameStateManager gameState,
    ILevelProgressService levelProgress, ILevelRecoveryModeStateProvider recovery, IDlbAnalyticsProvider balancing, WonLevelKeys wonLevel,
    IConfigDefaultsService configDefaultsService, LevelPurchases purchases, BoosterUsage boosters, OutsideServices outside,
    IWinStreakService? winStreak = null, INelvoMasterStatus? masters = null,
    IDailyPuzzleController? dailyPuzzle = null, GoldenTileQuestController? goldenTiles = null) : IGameStatistics
{
    /// <summary>
    /// Level 10 ends the tutorial phase, no milestone lies beyond 5000, milestones have an event of
    /// their own name up to 100, and daily levels are counted by name up to 10.
    /// </summary>
    private const int LevelOfFtueEnd = 10, LastMilestone = 5000, LastToldMilestone = 100, ToldDailyLevels = 10;

    /// <summary>
    /// True once the failure of the present attempt was sent. A start or a revive clears it, since
    /// the player can then fail anew.
    /// </summary>
    private bool _didFailEventSend;

    private bool IsDaily => gameState.GameState == GameState.DAILYQUEST;
    private bool IsToldElsewhere => IsToldByDailyPuzzle(gameState.GameState);

    /// <summary>
    /// The first source that has a value wins: the test board in test mode, then the boards of the
    /// daily quest, then the id of the current level. It is empty, not null, if none has one.
    /// </summary>
    public string BoardIds => TestOptionsData.Instance.model is { IsTest: true, TestBoardId: var id } ? id.ToString(CultureInfo.InvariantCulture)
        : LevelManager.Instance?.DailyQuestBoards ?? levelProgress.GetCurrentLevelProperty()?.GetLevelId() ?? "";

    public void OnLevelStart(LevelEntranceDetails details)
    {
        // The mode comes from the details of the level that starts; the later moments ask the game
        // state manager instead.
        if (IsToldByDailyPuzzle(details.gameState))
            return;
        if (details.gameState == GameState.DAILYQUEST)
        {
            marketing.SendDailyPuzzleStarted();
            // Progress is raised by one for the event, so a Progress of 41 is told as level 42.
            // The daily win below adds one in the same way.
            Log("daily_puzzle", ("level", PlayerData.Progress + 1));
        }
        LogLevel(LevelStatus.Start);
        // A level that goes on has told its beginning.
        if (!recovery.IsSnapshotLoaded)
            levelAnalytics.SendLevelEventStat(LevelStatus.Start);
        // Cleared for a resumed level too, so that its failure can be sent.
        _didFailEventSend = false;
        if (details.gameState == GameState.DAILYQUEST && !configDefaultsService.GetToggle("new_daily_puzzle"))
            CountDailyLevel();
        SendResources();
        TrackLevel("start");
    }

    public void OnLevelRestart()
    {
        if (IsToldElsewhere)
            return;
        LogLevel(LevelStatus.Restart);
        levelAnalytics.SendLevelEventStat(LevelStatus.Restart);
        SendResources();
    }

    public void OnLevelRevived(FailReason failReason)
    {
        if (IsToldElsewhere)
            return;
        _didFailEventSend = false;
        var status = failReason == FailReason.BOMB ? LevelStatus.UndoBomb : LevelStatus.Continue;
        // A continuation paid with a rewarded ad has a status of its own, but only with the toggle
        // on. BOMB then gives RewardedUndoBomb and other reasons RewardedContinue, while RESTART
        // and QUIT stay at Continue.
        if (levelAnalytics.WasPlayOnRewarded && configDefaultsService.GetToggle("level_event_rewarded_status") && failReason is not (FailReason.RESTART or FailReason.QUIT))
            status = status == LevelStatus.UndoBomb ? LevelStatus.RewardedUndoBomb : LevelStatus.RewardedContinue;
        LogLevel(status);
        levelAnalytics.SendLevelEventStat(status);
    }

    /// <summary>An attempt ends once, however often it is told.</summary>
    public void OnLevelCancelled(LevelState levelState)
    {
        if (IsToldElsewhere)
            return;
        // The older event and the level type are logged on each call; the flag below holds back
        // only the level events.
        LogLevel(LevelStatus.Fail);
        LogLevelType();
        if (_didFailEventSend)
            return;
        _didFailEventSend = true;
        // Read once, so that Quit and Fail carry the same duration.
        var duration = kvtAnalytics.CalculateLevelDuration();
        // A cancelled level sends two events, Quit and then Fail; any other state sends Fail
        // alone.
        if (levelState == LevelState.LevelCancelled)
            levelAnalytics.SendLevelEventStat(LevelStatus.Quit, duration);
        levelAnalytics.SendLevelEventStat(LevelStatus.Fail, duration);
    }

    public void PreLevelWon()
    {
        wonLevel.Take();
        levelAnalytics.SendLevelEventStat(LevelStatus.Success, kvtAnalytics.CalculateLevelDuration());
    }

    public void OnLevelWon()
    {
        LogMilestones(PlayerData.Progress);
        LogLevel(LevelStatus.Success);
        TrackLevel("win");
    }

    /// <summary>
    /// Adds its keys to the caller's own dictionary, so pass one that isn't used for anything else.
    /// </summary>
    public void Send(string name, Dictionary<string, object> values)
    {
        AddStat(values);
        kvtAnalytics.LogGenericEventWithParams(name, values);
    }

    /// <summary>
    /// AddLives assigns by key and so replaces values for lives and winStreak that are already
    /// there.
    /// </summary>
    public void AddStat(Dictionary<string, object> values)
    {
        PlayerData.Instance.AddStat(values);
        AddLives(values);
        masters?.AddNelvoMasterUserStat(values);
    }

    /// <summary>Its newer levels have reports of their own.</summary>
    private bool IsToldByDailyPuzzle(GameState state) => state == GameState.DAILYQUEST && dailyPuzzle?.IsVorlandaAlgo == true;

    /// <summary>The further a player comes, the rarer it is told.</summary>
    public static bool IsProgressMilestone(int level) => level <= 12 || level <= LastMilestone && level % level switch
    {
        <= 100 => 5,
        <= 1000 => 20,
        <= 1400 => 200,
        <= 3000 => 50,
        _ => 100,
    } == 0;

    /// <summary>
    /// Level 10 sends both the end of the tutorial and its own milestone, as all levels up to 12
    /// are milestones. Level 15 passes by the step of 5 and is also logged as level_15_complete.
    /// Level 120 passes by the step of 20 but goes to marketing alone, and level 13 sends nothing.
    /// </summary>
    private void LogMilestones(int level)
    {
        // Daily levels leave here, so they never count as milestones of the main sequence.
        if (IsDaily)
        {
            marketing.SendDailyPuzzleWin();
            Log("daily_puzzle_win", ("level", level + 1));
            return;
        }
        if (level == LevelOfFtueEnd)
        {
            marketing.SendFTUEComplete();
            Log("ftue_complete");
        }
        if (!IsProgressMilestone(level))
            return;
        marketing.SendLevelComplete(level);
        if (level <= LastToldMilestone)
            Log($"level_{level}_complete");
    }

    private void SendResources()
    {
        var values = new Dictionary<string, object> { ["progress"] = PlayerData.Progress };
        masters?.AddRoundProgressStat(values);
        Send("level_resource", values);
    }

    /// <summary>How many days of the older calendar a new player tries.</summary>
    private void CountDailyLevel()
    {
        // The count rises before any check, so it also goes on after the first day and beyond ten.
        var count = ++QuestData.DailyEnterCount;
        kvtAnalytics.LogInstallDateRelatedEvents("daily_level_", KVTAnalytics.DailyQuestCountSpan, count);
        // The named events need both the first day and a count up to 10: the third entry sends
        // daily_level_3, the eleventh sends none.
        if (!PlayerData.IsInFirstDay() || count > ToldDailyLevels)
            return;
        Send($"daily_level_{count}", new() { ["DailyQuestDate"] = LevelManager.Instance?.DailyQuestDate ?? "" });
        outside.Report(OutsideServices.Facebook, $"daily_level_{count}");
    }

    private void LogLevel(LevelStatus status)
    {
        var values = new Dictionary<string, object> { ["GameState"] = $"{gameState.GameState}", ["InAppCount"] = purchases.Count };
        if (status != LevelStatus.Restart)
            values["DailyQuestDate"] = LevelManager.Instance?.DailyQuestDate ?? "";
        // Only these three statuses carry the percentage; -1 tells that no golden tile quest is
        // active, which 0 would not.
        if (status is LevelStatus.Fail or LevelStatus.Restart or LevelStatus.Success)
            values["CollectedGoldenTilePercentage"] = goldenTiles is { IsGoldenTileQuestActive: true } ? goldenTiles.GetPercentageOfLevel() : -1f;
        boosters.AddStat(values);
        PlayerData.Instance.AddLevelEventStat(values);
        AddLives(values);
        masters?.AddRoundProgressStat(values);
        kvtAnalytics.LogLevelEvent(PlayerData.Progress, BoardIds, status, values);
    }

    /// <summary>
    /// Without a streak service winStreak is 0, so the key is there in either case.
    /// </summary>
    private void AddLives(Dictionary<string, object> values)
    {
        (values["Life"], values["isInLimitlessLife"]) = (LifeSystemData.CurrentLifeCount, LifeSystemData.IsInLimitlessLife());
        values["winStreak"] = winStreak?.GetDirectWinStreakCount() ?? 0;
    }

    private void LogLevelType()
    {
        Log("level_type");
        masters?.SendLevelEventJX();
    }

    private void TrackLevel(string status)
    {
        LogLevelType();
        // Reduced tiles are told only for the normal sequence; other modes send 0.
        metrics.TrackClientLevelMetric(status, gameState.GameState, gameState.GameState == GameState.NORMALSEQUENCE ? balancing.SumTilesReduced : 0);
    }

    /// <summary>
    /// The names must differ within one call, since ToDictionary throws on a duplicate. Without
    /// pairs the event gets an empty dictionary.
    /// </summary>
    private void Log(string name, params (string Key, object Value)[] values) =>
        kvtAnalytics.LogGenericEventWithParams(name, values.ToDictionary(static one => one.Key, static one => one.Value));
}
