using Core.Signal;
using Data;
using Modules.Gift.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Tooltip.Runtime;

namespace Nelvora.Game.LevelScreens;

/// <summary>The streak on a strip: the last win, and what the next ones pay.</summary>
public static class WinStreakTrack
{
    private const int Length = 4, FarthestPrize = 20;

    public static void Show(this RewardStrip strip, IWinStreakService streak, int wins)
    {
        var first = Math.Max(wins, 1);
        var counts = Enumerable.Range(first, Length).ToArray();
        // A strip without a prize would promise nothing: the next one stands at its end.
        if (counts.Skip(wins > 0 ? 1 : 0).All(count => streak.GetRewardAtStreak(count) == null))
            counts[^1] = Enumerable.Range(first + Length, FarthestPrize).FirstOrDefault(count => streak.GetRewardAtStreak(count) != null, counts[^1]);
        strip.Show([.. counts.Select(count => PrizeAt(streak, count))], reached: wins > 0 ? 1 : 0);
    }

    private static Prize PrizeAt(IWinStreakService streak, int count) => streak.GetRewardAtStreak(count) switch
    {
        { isChest: true, giftData: var gifts } => new("chest", "", chest => ShowContents(streak, count, gifts, chest)),
        // "x20" beside a coin would be taken for a multiplier.
        { giftData: [{ giftType: GiftType.Coin } coins, ..] } => new("coin", $"{coins.amount}"),
        { giftData: [var first, ..] } => new(GiftPictures.Of(first), GiftPictures.AmountOf(first)),
        // A picture would be taken for a prize.
        _ => new("", $"{count}"),
    };

    private static void ShowContents(IWinStreakService streak, int count, List<GiftData> gifts, SceneObject chest) => SignalBus.Get<DisplayBubbleChestSignal>().Invoke(
        new BubbleChestDisplayerInfo(gifts, new(0, 40), chest, (BubbleSide.Of(chest, heightLimit: 3, widthLimit: 3).X, 1), BubbleChestDisplayKind.ChestToolTip),
        new TooltipAnalyticData("fortune_path", streak.CreateOnlineSpecialEventStat("", "").eventId, count, "fortune_path_chest"));
}
