using Data.DataBaseNS;

namespace Nelvora.Game.Analytics;

/// <summary>The state of a level in a report. Reports use the numbers.</summary>
public enum LevelStatus
{
    Fail = 0,
    Success = 1,
    Start = 2,
    Restart = 3,
    Continue = 4,
    Quit = 5,
    UndoBomb = 6,
    RewardedContinue = 7,
    RewardedUndoBomb = 8,
}

/// <summary>Levels, and how soon after the first start players come how far.</summary>
public sealed partial class KVTAnalytics
{
    public static readonly int[] DailyQuestCountSpan = [1];
    private static readonly int[] EventDaySpan = [0, 1, 3, 7], LevelCompleteSpan = [10, 20, 25, 30, 40, 50];

    private long _lastLevelStartTime, _lastBackgroundTimeLostLevelEvent;

    /// <summary>In seconds. Only the latest time in the background is subtracted. The reports define it that way.</summary>
    public float CalculateLevelDuration() => (Now - _lastLevelStartTime - _lastBackgroundTimeLostLevelEvent) / 1000f;

    public void LogLevelEvent(int progress, string? level, LevelStatus status, Dictionary<string, object> parameters)
    {
        var duration = status is LevelStatus.Fail or LevelStatus.Success ? CalculateLevelDuration() : 0;
        if (status == LevelStatus.Start)
        {
            _lastBackgroundTimeLostLevelEvent = 0;
            _lastLevelStartTime = Now;
        }
        else if (status is LevelStatus.Fail or LevelStatus.Success)
            Count(progress, isWon: status == LevelStatus.Success);
        LogFirebaseEvent(
            "level_event",
            With(parameters, new() { ["progress"] = progress, ["level"] = level ?? "", ["status"] = (int)status, ["duration"] = duration }));
        _conversionService.OnLevel(status);
    }

    /// <summary>Reports each milestone once, on the first start at which it can happen.</summary>
    public void LogInstallDateRelatedEvents(string prefix, int[] progressList, int progress)
    {
        if (!progressList.Contains(progress))
            return;
        var days = GetDaysPassedSinceInstall();
        foreach (var span in EventDaySpan.Where(span => span >= days))
        {
            var key = $"{prefix}{progress}_d{span}";
            if (LegacyKeyValueStore.GetInt(key, 0) != 0)
                continue;
            LegacyKeyValueStore.SetInt(key, 1);
            LogToBoth(key);
        }
        LegacyKeyValueStore.Save();
    }

    /// <summary>Every 10th level at first, and later every 20th and every 50th.</summary>
    public static bool IsMilestone(int progress) => progress is > 0 and <= 1000 && progress % (progress <= 100 ? 10 : progress <= 500 ? 20 : 50) == 0;

    private void Count(int progress, bool isWon)
    {
        UserData.PlayCount++;
        if (isWon)
        {
            UserData.SuccessfulLevels++;
            UserData.Progress++;
        }
        UserData.Save();
        if (!isWon)
            return;
        SendFbMobileLevelAchieved(progress);
        LogInstallDateRelatedEvents("level_", LevelCompleteSpan, progress);
    }

    private void SendFbMobileLevelAchieved(int progress)
    {
        if (!IsMilestone(progress))
            return;
        ReportToFacebook("fb_mobile_level_achieved", new { value_to_sum = (float)progress });
        LogToBoth($"level_{progress}");
    }

    private void LogToBoth(string name)
    {
        LogGenericEvent(name);
        ReportToFacebook(name);
    }
}
