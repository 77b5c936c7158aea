using System.Diagnostics.CodeAnalysis;
using Core;
using Data;
using Modules.Gift.Scripts;
using Nelvora.Features.WinStreaks.Streak;
using Nelvora.Game.Streaks;

namespace Nelvora.Features.WinStreaks.Screens;

/// <summary>Twelve wins in a row, for the gallery.</summary>
internal sealed class SampleStreak() : WinStreakDisabledService(new DefaultTimeProvider())
{
    private const int Wins = 12;

    public override int GetCurrentWinStreakCount() => Wins;
    public override bool IsMaxStreakEnabled() => true;
    public override int GetMaxWinStreakRecord() => Wins + 2;

    public override bool TryGetRewardAtStreak(int count, [NotNullWhen(true)] out WinStreakQuestReward? reward) => (reward = count switch
    {
        Wins + 1 => new(isChest: false, 0, [new GiftData(15, 0, GiftType.Coin)]),
        Wins + 3 => new(isChest: true, 1, [new GiftData(20, 0, GiftType.Coin)]),
        _ => null,
    }) != null;
}
