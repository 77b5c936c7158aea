using Core.NewInitializationFlow;
using Core.Signal;
using Data;
using Modules.Gift.Scripts;
using Modules.NewLiveEvents.Scripts.LiveOpsFeatureFlag;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime;

namespace Nelvora.Game.LevelScreens;

/// <summary>The streak on a strip: how long it is, and what the next wins pay.</summary>
public static class WinStreakProgressBarView
{
    private const int Length = 4;

    /// <summary>A streak that isn't bound to the calendar pays every third win.</summary>
    private const int Group = 3;

    /// <summary>How many wins ahead a prize is looked for.</summary>
    private const int Sight = 30;

    public static void Show(this RewardStrip strip, IWinStreakService streak, int wins)
    {
        var (first, length, reached) = LiveOpsFeatureFlagConfigDataSaveLoad.Load().winStreakKind == WinStreakKind.Default
            ? (wins / Group * Group + 1, Group, wins % Group)
            : (Math.Max(wins, 1), Length, wins > 0 ? 1 : 0);
        var prizes = Enumerable.Range(first, length).Select(count => PrizeAt(streak, count)).ToArray();
        for (var i = 0; i < reached; i++)
            prizes[i] = new("", "", Step: first + i);
        var record = streak.IsMaxStreakEnabled() ? streak.GetMaxWinStreakRecord() - first : -1;
        if (record >= 0 && record < length)
            prizes[record] = prizes[record] with { IsRecord = true };
        strip.Show(prizes, reached);
    }

    /// <summary>Shows the way from the last prize to the next.</summary>
    public static void ShowWay(this RewardStrip strip, IWinStreakService streak, int wins)
    {
        var next = Enumerable.Range(wins + 1, Sight).FirstOrDefault(count => streak.TryGetRewardAtStreak(count, out _));
        var last = Enumerable.Range(1, wins).LastOrDefault(count => streak.TryGetRewardAtStreak(count, out _));
        strip.ShowWay("Win streak", next > 0 ? PrizeAt(streak, next) : null, wins, last);
    }

    /// <summary>Shows the player's longest streak.</summary>
    /// <param name="text">Shows its length.</param>
    /// <param name="streak">The player's.</param>
    /// <param name="line">Hidden if records are switched off.</param>
    public static void ShowRecord(this LocalizedText text, IWinStreakService streak, SceneObject line)
    {
        line.Active = streak.IsMaxStreakEnabled();
        text.SetNonLocalizedText(
            LocalizationUtil.GetTranslationOrDefault("WS_PERSONAL RECORD_1", "Your record: {[MAXSTREAK]}").Replace(
                "{[MAXSTREAK]}", $"{streak.GetMaxWinStreakRecord()}"));
    }

    /// <summary>Shows what is in the chest that this many wins pay.</summary>
    public static void ShowContents(this IWinStreakService streak, int count, List<GiftData> gifts, SceneObject chest) =>
        SignalBus.Get<DisplayBubbleChestSignal>().Invoke(
            new BubbleChestDisplayerInfo(
                gifts, new(0, 40), chest, (BubbleSide.Of(chest, heightLimit: 3, widthLimit: 3).X, 1), BubbleChestDisplayKind.ChestToolTip),
            new TooltipAnalyticData("fortune_path", streak.CreateOnlineSpecialEventStat("", "").eventId, count, "fortune_path_chest"));

    private static Prize PrizeAt(IWinStreakService streak, int count)
    {
        streak.TryGetRewardAtStreak(count, out var reward);
        return reward switch
        {
            { isChest: true, giftData: var gifts } =>
                new("chest", "", chest => streak.ShowContents(count, gifts, chest), Chest: ChestPaints.Of(reward.Chest), Step: count),
            { giftData: [var first, ..] } => new(GiftPictures.Of(first), GiftPictures.AmountOf(first), Step: count),
            _ => new("", "", Step: count),
        };
    }
}
