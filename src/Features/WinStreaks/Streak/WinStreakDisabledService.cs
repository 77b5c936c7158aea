/*
 * Answers for the streak while WinStreakService has not yet picked a kind, and afterwards if the
 * game is set to none. Actions do nothing, counts are 0 and questions get false, so callers need
 * neither a null check nor a case of their own.
 */
using System.Diagnostics.CodeAnalysis;
using Nelvora.Game.Streaks;

namespace Nelvora.Features.WinStreaks.Streak;

/// <summary>The player's game has no streak.</summary>
public class WinStreakDisabledService(ITimeProvider time) : IWinStreakService
{
    public bool IsActive => false;
    public bool IsActiveAfterOneLevel() => false;
    public bool ShouldShowLobbyButton() => false;
    public void TryActivateForFirstLevelToShow() { }
    public void IncreaseWinStreak() { }
    public void ResetWinStreak() { }
    public virtual int GetCurrentWinStreakCount() => 0;
    public int GetDirectWinStreakCount() => 0;
    public int GetCurrentWinStreak() => 0;
    public bool ShouldShowNotification() => false;
    public void StopShowingNotificationIcon() { }
    public virtual int GetMaxWinStreakRecord() => 0;
    public virtual bool IsMaxStreakEnabled() => false;
    public int GetNextRewardedStep() => 0;

    /// <summary>
    /// Null goes with false, as the attribute promises, so a caller may touch the reward only after
    /// true.
    /// </summary>
    public virtual bool TryGetRewardAtStreak(int count, [NotNullWhen(true)] out WinStreakQuestReward? reward)
    {
        reward = null;
        return false;
    }

    public bool TryGetRemainingDurationAsSeconds(out int seconds)
    {
        seconds = 0;
        return false;
    }

    /// <summary>
    /// Both times come from the clock at the moment of the call, so the event spans practically no
    /// time, and no event id is set.
    /// </summary>
    public OnlineSpecialEvent CreateOnlineSpecialEventStat(string action, string creativeTheme) => new()
    {
        eventName = WinStreakReporter.Type,
        action = action,
        themeName = creativeTheme,
        startTime = time.UtcNow,
        endTime = time.UtcNow,
    };
}
