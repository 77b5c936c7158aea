using System.Diagnostics.CodeAnalysis;
using Data;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.Streaks;

/// <summary>Levels won in a row. Some counts pay.</summary>
public interface IWinStreakService
{
    /// <summary>Wins count now.</summary>
    bool IsActive { get; }

    /// <summary>Whether the level that is about to be played counts.</summary>
    bool IsActiveAfterOneLevel();
    bool ShouldShowLobbyButton();

    /// <summary>The player has just come far enough for it.</summary>
    void TryActivateForFirstLevelToShow();
    void IncreaseWinStreak();

    /// <summary>A lost level ends it.</summary>
    void ResetWinStreak();

    // With a calendar all three are the same. Views show the first.

    /// <summary>Returns the number that the player sees.</summary>
    int GetCurrentWinStreakCount();

    /// <summary>Returns the number that was kept, without a look at the clock.</summary>
    int GetDirectWinStreakCount();

    /// <summary>Counts also while there is nothing to win.</summary>
    int GetCurrentWinStreak();

    bool TryGetRewardAtStreak(int count, [NotNullWhen(true)] out WinStreakQuestReward? reward);
    bool TryGetRemainingDurationAsSeconds(out int seconds);

    /// <summary>The player hasn't read yet what it is.</summary>
    bool ShouldShowNotification();
    void StopShowingNotificationIcon();
    int GetMaxWinStreakRecord();
    bool IsMaxStreakEnabled();

    /// <summary>The next count that pays.</summary>
    int GetNextRewardedStep();

    /// <summary>Creates the streak's data for reports.</summary>
    OnlineSpecialEvent CreateOnlineSpecialEventStat(string action, string creativeTheme);

    /// <summary>True if one more win brings a reward.</summary>
    bool IsAboutToGetReward => TryGetRewardAtStreak(GetCurrentWinStreakCount() + 1, out _);
}

/// <param name="chestType">0 for a red one, 1 purple, 2 blue.</param>
public sealed record WinStreakQuestReward(bool isChest, int chestType, List<GiftData> giftData)
{
    public ChestType Chest => (ChestType)(chestType + 1);
}
