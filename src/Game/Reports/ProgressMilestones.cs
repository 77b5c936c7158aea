using Analytics.GameStats;
using Data.DataBaseNS;
using Modules.Core.Scripts.Stats;
using Nelvora.Core;
using Nelvora.Game.Analytics;

namespace Nelvora.Game.Reports;

/// <summary>How far players come, also for those who bring them.</summary>
public sealed class ProgressMilestones(KVTAnalytics kvtAnalytics, PlayerStatistics player, MarketingAnalyticsService marketing)
{
    private const int LevelOfFtueEnd = 10, LastMilestone = 5000, LastReportedMilestone = 100, ReportedDailyLevels = 10;

    /// <summary>Only the start of a daily puzzle is reported, not that of a level of the normal sequence.</summary>
    public void LogLevelStarted(int level, GameState gameState)
    {
        if (gameState != GameState.DAILYQUEST)
            return;
        marketing.SendDailyPuzzleStarted();
        Log("daily_puzzle", ("level", level + 1));
    }

    public void LogLevelWon(int level, GameState gameState)
    {
        if (gameState == GameState.DAILYQUEST)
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
        if (LevelHistoryData.LikesItHard)
            GameStatsManager.HardcorePlayer();
        if (!IsMilestone(level))
            return;
        marketing.SendLevelComplete(level);
        if (level <= LastReportedMilestone)
            Log($"level_{level}_complete");
    }

    /// <summary>How many days of the older calendar a new player tries.</summary>
    public void CountOlderDailyLevel()
    {
        var count = ++QuestData.DailyEnterCount;
        kvtAnalytics.LogInstallDateRelatedEvents("daily_level_", KVTAnalytics.DailyQuestCountSpan, count);
        if (!PlayerData.IsInFirstDay() || count > ReportedDailyLevels)
            return;
        player.Send($"daily_level_{count}", new() { ["DailyQuestDate"] = GameStatsManager.GetDailyQuestDateString() });
        kvtAnalytics.ReportToFacebook($"daily_level_{count}");
    }

    /// <summary>The higher the level, the rarer the reports.</summary>
    private static bool IsMilestone(int level) => level <= 12 || level <= LastMilestone && level % level switch
    {
        <= 100 => 5,
        <= 1000 => 20,
        <= 1400 => 200,
        <= 3000 => 50,
        _ => 100,
    } == 0;

    private void Log(string name, params (string Key, object Value)[] values) =>
        kvtAnalytics.LogGenericEventWithParams(name, values.ToDictionary(static one => one.Key, static one => one.Value));
}
