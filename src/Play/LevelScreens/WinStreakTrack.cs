using Modules.Gift.Scripts;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Streaks;

namespace Nelvora.Game.LevelScreens;

/// <summary>The streak on a strip: the last win, and what the next ones pay.</summary>
public static class WinStreakTrack
{
    private const int Length = 4;

    public static void Show(this RewardStrip strip, IWinStreakService streak, int wins)
    {
        var first = Math.Max(wins, 1);
        strip.Show([.. Enumerable.Range(first, Length).Select(count => new Prize(PictureAt(streak, count), $"x{count}"))], reached: wins > 0 ? 1 : 0);
    }

    private static string PictureAt(IWinStreakService streak, int count) => streak.GetRewardAtStreak(count) switch
    {
        { isChest: true } => "chest",
        { giftData: [var first, ..] } => GiftPictures.Of(first),
        _ => "flame",
    };
}
