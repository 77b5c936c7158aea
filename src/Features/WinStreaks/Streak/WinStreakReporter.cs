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

    /// <param name="isFirst">The player hasn't seen yet what a streak brings into the next level.</param>
    public void PresentsOpened(bool isFirst)
    {
        if (isFirst)
            CreateEvent("level_streak_tutorial_clicked").AddParam("page_name", "Level winstreak highlighted").Send();
        CreateEvent("level_streak_info_icon_clicked").Send();
        CreateEvent("level_streak_pre_booster_info_popup_opened").Send();
    }

    public void PresentsClosed() => CreateEvent("level_streak_pre_booster_info_popup_clicked").AddParam("clicked_button", "X_button").Send();

    /// <summary>The streak came into view, or its popup was opened, tapped or closed.</summary>
    public void Seen(string what, OnlineSpecialEvent streak) => Of(what, streak).AddParam("page_name", Page).Send();

    private IAnalyticsEvent Of(string name, OnlineSpecialEvent streak) => CreateEvent(name)
        .AddParam("event_id", streak.eventId).AddParam("type", streak.eventName).AddParam("action", streak.action)
        .AddParam("total_missions_count", streak.totalMissionsCount).AddParam("creative", streak.themeName);
}
