/*
 * Builds the player's part of the older statistics in dictionaries that callers pass in. Send
 * completes such a dictionary with AddStat and logs it, while AddLevelUserBlock fills in a shorter
 * set without logging. Both forms share AddLives, so lives and win streak look the same in either.
 */
using System.Globalization;
using Analytics.GameStats;
using Data.DataBaseNS;
using Levels;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Masters;
using Nelvora.Game.Streaks;

namespace Nelvora.Game.Reports;

/// <summary>The fields about the player that all events of the older statistics have.</summary>
public sealed class PlayerStatistics(
    KVTAnalytics kvtAnalytics, ILevelProgressService levelProgress, IWinStreakService? winStreak = null, INelvoMasterStatus? masters = null)
    : IPlayerStatistics
{
    /// <summary>
    /// A test board wins over the daily quest's boards, and these over the current level's id. The
    /// chain moves on at null, not at an empty text, and ends with "".
    /// </summary>
    public string GetBoardIds() => TestOptionsData.Instance.model is { IsTest: true, TestBoardId: var id } ? id.ToString(CultureInfo.InvariantCulture)
        : LevelManager.Instance?.DailyQuestBoards ?? levelProgress.GetCurrentLevelProperty()?.GetLevelId() ?? "";

    public void Send(string name, Dictionary<string, object> values)
    {
        // The caller's own dictionary is extended, so it holds the player's fields after the call,
        // too.
        AddStat(values);
        kvtAnalytics.LogGenericEventWithParams(name, values);
    }

    public void AddStat(Dictionary<string, object> values)
    {
        PlayerData.Instance.AddStat(values);
        AddLives(values);
        masters?.AddNelvoMasterUserStat(values);
    }

    /// <summary>The shorter form, for events about a level.</summary>
    public void AddLevelUserBlock(Dictionary<string, object> values)
    {
        PlayerData.Instance.AddLevelEventStat(values);
        AddLives(values);
    }

    /// <summary>
    /// Set by index, these replace entries with the same key instead of throwing. Without a streak
    /// service the streak is 0.
    /// </summary>
    private void AddLives(Dictionary<string, object> values)
    {
        values["Life"] = LifeSystemData.CurrentLifeCount;
        values["isInLimitlessLife"] = LifeSystemData.IsInLimitlessLife();
        values["winStreak"] = winStreak?.GetDirectWinStreakCount() ?? 0;
    }
}
