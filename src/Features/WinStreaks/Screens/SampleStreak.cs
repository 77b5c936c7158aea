/*
 * Feeds the win tile with fixed numbers in place of a player's real streak, by overriding what the
 * disabled service answers.
 */
using System.Diagnostics.CodeAnalysis;
using Core;
using Data;
using Modules.Booster.Scripts;
using Modules.Gift.Scripts;
using Nelvora.Features.WinStreaks.Streak;
using Nelvora.Game.Streaks;

namespace Nelvora.Features.WinStreaks.Screens;

/// <summary>A streak with a given number of wins, for the gallery.</summary>
internal sealed class SampleStreak(int wins, int record) : WinStreakDisabledService(new DefaultTimeProvider())
{
    public override int GetCurrentWinStreakCount() => wins;
    public override bool IsMaxStreakEnabled() => true;
    public override int GetMaxWinStreakRecord() => record;

    /// <summary>
    /// Prizes lie relative to the wins: with 6 wins, the 7th brings a magnet and the 9th a chest
    /// with 50 coins. Other counts give null and so false.
    /// </summary>
    public override bool TryGetRewardAtStreak(int count, [NotNullWhen(true)] out WinStreakQuestReward? reward) => (reward = (count - wins) switch
    {
        1 => new(isChest: false, 0, [new GiftData(1, (int)BoosterType.Magnet, GiftType.Booster)]),
        3 => new(isChest: true, 1, [new GiftData(50, 0, GiftType.Coin)]),
        _ => null,
    }) != null;
}
