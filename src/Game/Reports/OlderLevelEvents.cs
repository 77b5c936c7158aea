/*
 * Gathers the values of a level and logs them through kvtAnalytics for LevelStatistics. Log fills
 * one dictionary step by step, with each helper adding its own keys, and sends it last. LogType
 * and SendLevelResourcesEvent send smaller events, and Duration gives the level's length to the
 * callers. The keys for masters are added only if that service exists.
 */
using Analytics.GameStats;
using Core.BoardNS;
using Data.DataBaseNS;
using Nelvora.Game.Analytics;
using Nelvora.Game.Boosters;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Masters;

namespace Nelvora.Game.Reports;

/// <summary>Reports a level in the format of the older statistics.</summary>
public sealed class OlderLevelEvents(
    KVTAnalytics kvtAnalytics, PlayerStatistics player, IGameStateManager gameState, LevelStatsTracker levelStatsTracker,
    BoosterManagerStats boosters, GoldenTileQuestController goldenTiles, INelvoMasterStatus? masters = null)
{
    public float Duration => kvtAnalytics.CalculateLevelDuration();

    public void Log(LevelStatus status)
    {
        var values = new Dictionary<string, object> { ["GameState"] = $"{gameState.GameState}" };
        if (status != LevelStatus.Restart)
            values["DailyQuestDate"] = GameStatsManager.GetDailyQuestDateString();
        // Start and the revive statuses go out without this key.
        if (status is LevelStatus.Fail or LevelStatus.Restart or LevelStatus.Success)
            values["CollectedGoldenTilePercentage"] = GetCollectedGoldenTilePercentage();
        // Purchases since the level began, as the tracker resets its count at each start.
        values["InAppCount"] = levelStatsTracker.InAppCount;
        player.AddLevelUserBlock(values);
        boosters.AddBoosterUsageStats(values);
        masters?.AddRoundProgressStat(values);
        kvtAnalytics.LogLevelEvent(PlayerData.Progress, player.GetBoardIds(), status, values);
    }

    /// <summary>From 0 to 1, or -1 if there are no golden tiles.</summary>
    private float GetCollectedGoldenTilePercentage() => goldenTiles.IsGoldenTileQuestActive ? goldenTiles.GetPercentageOfLevel() : -1;

    public void LogType()
    {
        kvtAnalytics.LogGenericEventWithParams("level_type", []);
        masters?.SendLevelEventJX();
    }

    /// <summary>
    /// The progress at this moment goes out through PlayerStatistics, not directly through
    /// kvtAnalytics as the other events here do.
    /// </summary>
    public void SendLevelResourcesEvent()
    {
        var values = new Dictionary<string, object> { ["progress"] = PlayerData.Progress };
        masters?.AddRoundProgressStat(values);
        player.Send("level_resource", values);
    }
}
