using Core.Analytics;
using Nelvora.Core.Signals;
using Nelvora.Game.Analytics;

namespace Nelvora.Features.WinStreaks.Streak;

/// <summary>What the statistics hear of the streak.</summary>
public sealed class WinStreakReporter(EventMaker events) : AnalyticsServiceBase(events)
{
    public const string Type = "fortune_path", Action = "complete_streak", Theme = "defaultTheme", Page = "Info";

    public void Activated(OnlineSpecialEvent streak) => Of("special_event_activated", streak).Send();
    public void LevelCompleted(int wins) => CreateEvent("win_streak_level_completed").AddParam("win_streak", wins).Send();
    public void Broken(int wins) => CreateEvent("win_streak_broken").AddParam("win_streak", wins).Send();
    public void RecordBroken(int record) => CreateEvent("WinStreakRecordBroken").AddParam("WinStreakRecord", record).Send();

    /// <summary>The streak came into view, or its popup was opened, tapped or closed.</summary>
    public void Seen(string what, OnlineSpecialEvent streak) => Of(what, streak).AddParam("page_name", Page).Send();

    private IAnalyticsEvent Of(string name, OnlineSpecialEvent streak) => CreateEvent(name)
        .AddParam("event_id", streak.eventId).AddParam("type", streak.eventName).AddParam("action", streak.action)
        .AddParam("total_missions_count", streak.totalMissionsCount).AddParam("creative", streak.themeName);
}
