/*
 * Runs a streak in back-to-back periods of equal length, without a plan or a timer. Periods
 * advance only when somebody asks: TryGetRemainingDurationAsSeconds notices that the stored one is
 * over and calls ResetDate, which stores the new start and clears the wins.
 * GetCurrentWinStreakCount and IncreaseWinStreak go through it first, so they work on the current
 * period, while GetDirectWinStreakCount reads the stored count as it is.
 */
using System.Diagnostics.CodeAnalysis;
using Modules.NelvoMaster.Scripts.Service;
using Modules.UI.WinStreak.Scripts;
using Nelvora.Core.Texts;
using Nelvora.Game.Lobby.Notifications;
using Nelvora.Game.Streaks;

namespace Nelvora.Features.WinStreaks.Streak;

/// <summary>Periods of some hours follow each other, and every third win pays. Only used if <c>fortunePathKind</c> is 1.</summary>
public sealed class OldWinStreakService(
    WinStreakDataSaveLoad data, WinStreakConfigDataSaveLoad configuration, IPlayerProgress progress, WinStreakReporter reporter, ITimeProvider time)
    : IWinStreakService
{
    private const int PayingWins = 3;

    /// <summary>All periods are counted from here.</summary>
    private static readonly DateTime Anchor = new(2021, 9, 29, 0, 0, 0, DateTimeKind.Utc);

    private WinStreakDataModel Data => data.Load();
    private WinStreakConfigDataModel Config => configuration.Load();
    /// <summary>
    /// At least 1, since ResetDate divides by it.
    /// </summary>
    private int Hours => Math.Max(Config.durationInHours, 1);
    /// <summary>
    /// Only marks the stored time as UTC and doesn't shift it, whatever kind it was loaded with.
    /// </summary>
    private DateTime Start => DateTime.SpecifyKind(Data.questStartedDateTime, DateTimeKind.Utc);
    private DateTime End => Start.AddHours(Hours);

    public bool IsActive => Config.enabled && progress.GetProgress >= Config.firstLevelToShow;
    /// <summary>
    /// True one level earlier than IsActive: with firstLevelToShow 15, progress 14 is enough here,
    /// but wins count from 15.
    /// </summary>
    public bool IsActiveAfterOneLevel() => Config.enabled && progress.GetProgress >= Config.firstLevelToShow - 1;
    public bool ShouldShowLobbyButton() => Config.isLobbyIconOn;
    public void TryActivateForFirstLevelToShow() { }
    public int GetDirectWinStreakCount() => Data.currentWinCount;
    public int GetCurrentWinStreak() => Data.currentStreak;
    public bool ShouldShowNotification() => Data.shouldShowNotificationIcon;
    public int GetMaxWinStreakRecord() => Data.maxWinStreakRecord;
    public bool IsMaxStreakEnabled() => Config.isMaxStreakEnable;

    public void IncreaseWinStreak()
    {
        Data.currentStreak++;
        if (IsActive)
        {
            // Called for its side effect. If the period has ended, the new one must begin before
            // the win is added, or the reset would later wipe that win out.
            TryGetRemainingDurationAsSeconds(out _);
            Data.currentWinCount++;
            Data.maxWinStreakRecord = Math.Max(Data.maxWinStreakRecord, Data.currentWinCount);
        }
        data.Save(Data);
    }

    public void ResetWinStreak()
    {
        reporter.SendWinStreakBrokenStat(Data.maxWinStreakRecord);
        Data.currentWinCount = 0;
        Data.currentStreak = 0;
        data.Save(Data);
    }

    public int GetCurrentWinStreakCount()
    {
        TryGetRemainingDurationAsSeconds(out _);
        return Data.currentWinCount;
    }

    /// <summary>Beyond the last one that is known, it comes again and again.</summary>
    public bool TryGetRewardAtStreak(int count, [NotNullWhen(true)] out WinStreakQuestReward? reward) =>
        (reward = count % PayingWins == 0 && Config.streakRewards is { Count: > 0 } rewards
            ? new(isChest: false, 0, rewards.GetValueOrDefault(count) ?? rewards[rewards.Keys.Max()])
            : null) != null;

    /// <summary>When a period is over, tells by how much, and begins the next. After a clock was turned back, that is -1.</summary>
    public bool TryGetRemainingDurationAsSeconds(out int seconds)
    {
        seconds = 0;
        if (!IsActiveAfterOneLevel())
            return true;
        var now = time.UtcNow;
        var left = now < Start ? -1 : (End - now).TotalSeconds;
        seconds = (int)left;
        // Tests the uncut value: half a second past the end gives 0 seconds but still begins a new
        // period. Ten minutes past the end gives -600.
        if (left < 0)
            ResetDate(now);
        return true;
    }

    public void StopShowingNotificationIcon()
    {
        Data.shouldShowNotificationIcon = false;
        data.Save(Data);
    }

    /// <summary>
    /// With entries for 3 and 6, 3 wins give 6, and 7 wins also give 6, as the highest entry stands
    /// in when none is left. Without entries the result is 0.
    /// </summary>
    public int GetNextRewardedStep() =>
        Config.streakRewards.Keys
            .Where(count => count > Data.currentWinCount)
            .DefaultIfEmpty(Config.streakRewards.Keys.DefaultIfEmpty().Max())
            .First();

    public OnlineSpecialEvent CreateOnlineSpecialEventStat(string action, string creativeTheme) => new()
    {
        eventName = WinStreakReporter.Type,
        action = action,
        themeName = creativeTheme,
        totalMissionsCount = Data.currentWinCount,
        startTime = Start,
        endTime = End,
    };

    /// <summary>A new period begins without wins.</summary>
    private void ResetDate(DateTime now)
    {
        // Whole periods since the anchor, by integer division. With 48 hours, 100.5 hours after it
        // become 100 / 48 * 48 = 96, so missed periods are skipped in one step. The start is
        // stored first, so that questions during the calls below don't begin another period.
        Data.questStartedDateTime = Anchor.AddHours((long)(now - Anchor).TotalHours / Hours * Hours);
        ResetWinStreak();
        LobbyNotificationManager.Instance?.UpdateAll();
        var began = CreateOnlineSpecialEventStat(WinStreakReporter.Action, WinStreakReporter.Theme);
        began.eventId = StringUtils.GenerateEventId(WinStreakReporter.Type, Start, End);
        began.totalMissionsCount = Config.streakRewards.Count;
        reporter.SendSpecialEventActivatedStat(began);
    }
}
