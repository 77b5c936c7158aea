using Modules.Gift.Scripts;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Streaks;

namespace Nelvora.Game.LevelScreens;

/// <summary>The streak on a strip: how long it is, and what the next wins pay.</summary>
public static class WinStreakTrack
{
    private const int Length = 4;

    public static void Show(this RewardStrip strip, IWinStreakService streak, int wins)
    {
        var prizes = Enumerable.Range(Math.Max(wins, 1), Length).Select(count => PrizeAt(streak, count)).ToArray();
        if (wins > 0)
            prizes[0] = new("flame", $"{wins}", IsPlace: true);
        strip.Show(prizes, reached: wins > 0 ? 1 : 0);
    }

    private static Prize PrizeAt(IWinStreakService streak, int count) => streak.GetRewardAtStreak(count) switch
    {
        { isChest: true } => new("chest", ""),
        // "x20" beside a coin would be taken for a multiplier.
        { giftData: [{ giftType: GiftType.Coin } coins, ..] } => new("coin", $"{coins.amount}"),
        { giftData: [var first, ..] } => new(GiftPictures.Of(first), GiftPictures.AmountOf(first)),
        _ => new("", ""),
    };
}
