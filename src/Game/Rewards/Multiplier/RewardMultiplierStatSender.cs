/*
 * Sends the statistics about doubled rewards, one for a won level and one for a claimed
 * multiplier, both built on About so that they carry the same player data.
 */
using Analytics.GameStats.UserStats;
using Data.DataBaseNS;

namespace Modules.RewardMultiplier;

public static class RewardMultiplierStatSender
{
    /// <summary>
    /// The masters progress has a key of its own, because About already uses "progress".
    /// </summary>
    public static void SendLevelWinWithX2Stat(int crownCount, int coinReward, int cupReward, int mastersProgress, bool hasJoined) =>
        About("level_win_with_x2").AddExtraStat("jx_progress", mastersProgress).AddExtraStat("earned_crown", crownCount)
            .AddExtraStat("earned_coin", coinReward).AddExtraStat("earned_cup", cupReward).AddExtraStat("is_in_nelvo_masters", hasJoined).Send();

    internal static void SendClaimed(TimeSpan duration, DateTime end) =>
        About("x2_claim_count").AddExtraStat("seconds", duration.TotalSeconds).AddExtraStat("x2_end_date", end).Send();

    private static StatSender About(string name) => new StatSender(name).AddPlayer().AddExtraStat("progress", PlayerData.Progress);
}
