/*
 * Builds the statistics about the masters and keeps a few lasting facts about the player.
 * NelvoMasterGeneralStats reads and writes these facts as single stored keys, apart from the
 * journeys' model. NelvoMasterStatSender takes its values from the journeys, the boards and the
 * masters' progress at the moment of the call. It adds them to the dictionaries of others through
 * the Add methods, and sends its own statistics, which are put together by About, WithProgress and
 * WithCrowns.
 */
using Analytics.GameStats.UserStats;
using Data.DataBaseNS;
using Modules.NelvoMaster.Scripts.Data;
using Nelvora.Features.Masters.Boards;
using Nelvora.Features.Masters.Journeys;
using Nelvora.Game.Analytics;
using Nelvora.Game.Masters;
using Nelvora.Game.Rewards.ContentChests;

namespace Nelvora.Features.Masters.Reports;

/// <summary>Whether the player has ever joined the masters. Saved separately from the progress.</summary>
public static class NelvoMasterGeneralStats
{
    /// <summary>
    /// The text is the key under which the value is stored. If it changes, players who have joined
    /// before count as new; the setter below must use the same one.
    /// </summary>
    public static bool IsInNelvoMasterEver => LegacyKeyValueStore.GetBool("IsInNelvoMasterEver", false);
    public static bool IsInLeaderBoardEver => LegacyKeyValueStore.GetBool("IsInNelvoLeaderBoardEver", false);

    /// <summary>In seconds, or -1 for never.</summary>
    public static long LastDateInNelvoMasters => LegacyKeyValueStore.GetLong("LastDateInNelvoMasters", -1);

    /// <summary>
    /// Each call overwrites the date, so it tells the latest entry, while the flag just stays true.
    /// </summary>
    public static void OnPlayerEnteredNelvoMaster()
    {
        LegacyKeyValueStore.SetBool("IsInNelvoMasterEver", true);
        LegacyKeyValueStore.SetLong("LastDateInNelvoMasters", new DateTimeOffset(global::Core.DeviceClock.UtcNow).ToUnixTimeSeconds());
    }

    public static void OnPlayerEnteredLeaderBoard() => LegacyKeyValueStore.SetBool("IsInNelvoLeaderBoardEver", true);
}

/// <summary>The masters' own reports, and the fields that they add to others.</summary>
public sealed class NelvoMasterStatSender(NelvoMasterService journeys, NelvoMasterController masters, INelvoMasterProgressService progress)
    : INelvoMasterStatus, IStatReporter
{
    /// <summary>
    /// Sent as the block's id when the player has won all levels of the reached journeys: with
    /// lengths 20 and 30, a progress of 49 is in the second, and 50 is in none.
    /// </summary>
    private const string NoBlock = "JXBlock";

    public string? CurrentBlockId => journeys.GetCurrentNelvoBlock()?.uniqueId;
    public bool IsInWorldLeaderboard => masters.LeaderboardState.TryGetPlayerInWorld(out _);

    /// <summary>Each id is followed by a dash.</summary>
    public static string IdsOf(IEnumerable<NelvoBlock> blocks) =>
        string.Concat(blocks.Where(static block => block.uniqueId.Length > 0).Select(static block => block.uniqueId + "-"));

    /// <summary>
    /// Takes the gem's progress while the player is within a reached journey, otherwise the
    /// masters' progress if the player has joined. The block is checked as well because the gems
    /// also cover journeys that are known but not yet reached. On false the value is 0 and
    /// shouldn't be reported.
    /// </summary>
    public bool TryGetRoundProgress(out int value)
    {
        value = 0;
        if (journeys.GetCurrentNelvoBlock() != null && journeys.TryGetCurrentCollectableProgressData(out var gem))
            value = gem!.currentProgress;
        else if (progress.HasJoined())
            value = progress.GetProgress();
        else
            return false;
        return true;
    }

    public void AddRoundProgressStat(Dictionary<string, object> parameters)
    {
        if (TryGetRoundProgress(out var round))
            parameters["Round_Progress"] = round;
    }

    /// <summary>
    /// TryAdd keeps a value that is already there, whereas AddStat overwrites the keys that it sets
    /// itself.
    /// </summary>
    public void AddNelvoMasterUserStat(Dictionary<string, object> parameters)
    {
        parameters.TryAdd("Block_id", CurrentBlockId ?? NoBlock);
        if (journeys.TryGetLastJourney(out var last))
            parameters.TryAdd("LastNelvoBlockId", last!.uniqueId);
    }

    /// <summary>Adds the player's block, gem and journey.</summary>
    public void AddStat(Dictionary<string, object> parameters)
    {
        AddNelvoMasterUserStat(parameters);
        if (journeys.TryGetCurrentCollectableProgressData(out var gem))
        {
            parameters["CollectableId"] = gem!.collectableId;
            parameters["CollectableCount"] = gem.currentProgress;
        }
        // This journey is the one of the content chests, not a NelvoBlock. The index is raised by
        // one, so 0 is sent as 1.
        parameters["Journey_complete_count"] = ContentChestData.GetContentBlockIndex() + 1;
        if (ContentChestData.GetCurrentContentBlock() is { } journey)
            parameters["Journey_id"] = journey.collectionDisplayName;
        parameters["isinLeaderboard"] = IsInWorldLeaderboard;
        parameters["EverInJX"] = NelvoMasterGeneralStats.IsInNelvoMasterEver;
        parameters["EverInLeaderboard"] = NelvoMasterGeneralStats.IsInLeaderBoardEver;
    }

    public void SendNelvoMasterQualifiedPopUpStat() => About("YouHaveQualifiedPopUpShown").Send();
    public void SendUpdatePopUpShownStat() => About("Update_popup_shown").Send();
    public void SendNelvoMasterGeneralLeaderBoardShownStat(int rank) => About("GeneralLeaderboardShown").AddExtraStat("Rank", rank).Send();
    /// <summary>
    /// Doesn't go through About, so this class adds neither its block and gem fields nor the
    /// player's.
    /// </summary>
    public void SendGemCompletedStat() => new StatSender("gem_completed").AddExtraStat("gem_completed", journeys.GetCompletedGemCount()).Send();

    public void SendConversionBlockLevelFixEvent(int levels)
    {
        // This object isn't passed as a reporter here, so the block and the last journey are added
        // by hand, the block under another key than in AddNelvoMasterUserStat.
        var statistic = WithProgress("conversion_block_level_fix", PlayerData.Instance)
            .AddExtraStat("current_block", CurrentBlockId ?? NoBlock).AddExtraStat("conversionLevelCount", levels);
        if (journeys.TryGetLastJourney(out var last))
            statistic.AddExtraStat("LastNelvoBlockId", last!.uniqueId);
        statistic.Send();
    }

    public void SendNelvoMasterLeagueScreenShownStat(int rank) => WithCrowns(About("JXLeagueScreenShown")).AddExtraStat("Rank", rank).Send();
    /// <summary>
    /// Unlike the league screen's statistic, it is built without this object as a reporter, and its
    /// rank has a key of its own.
    /// </summary>
    public void SendNelvoMasterEndScreenOpenStat(int rank) => WithCrowns(new("JXEndScreenOpen")).AddExtraStat("playerRank", rank).Send();

    /// <summary>
    /// The two ranks come from different boards, the player's league and the world. Each is left
    /// out if the player has no place there.
    /// </summary>
    public void SendLevelEventJX()
    {
        var statistic = WithProgress("level_event_jx", PlayerData.Instance, this);
        if (masters.TryGetMyPlayerRank(out var rank))
            statistic.AddExtraStat("JXLeagueRank", rank);
        if (masters.LeaderboardState.TryGetPlayerInWorld(out var own))
            statistic.AddExtraStat("JXLeaderboardRank", own!.Rank);
        statistic.Send();
    }

    /// <summary>
    /// Passes this object as the reporter, so that AddStat can supply the block, gem and journey
    /// fields.
    /// </summary>
    private StatSender About(string name) => new StatSender(name, this).AddPlayer();
    private static StatSender WithProgress(string name, params IStatReporter[] reporters) =>
        new StatSender(name, reporters).AddExtraStat("progress", PlayerData.Progress);
    /// <summary>
    /// Without having joined, the statistic is returned unchanged, so a missing count differs from
    /// 0 crowns.
    /// </summary>
    private StatSender WithCrowns(StatSender statistic) =>
        progress.HasJoined() ? statistic.AddExtraStat("JXCrownCount", progress.GetProgress()) : statistic;
}
