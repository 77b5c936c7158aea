using Core.Analytics;
using Core.NewInitializationFlow;
using Modules.NewLiveEvents.Scripts.LiveOpsFeatureFlag;
using Nelvora.Core.Signals;
using Nelvora.Game.Analytics;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Features.WinStreaks.Streak;

/// <summary>What the statistics hear of the streak.</summary>
public sealed class WinStreakReporter(EventMaker events) : AnalyticsServiceBase(events)
{
    public const string Type = "fortune_path", Action = "complete_streak", Theme = "defaultTheme", Page = "Info";

    public void Activated(OnlineSpecialEvent streak) => Of("special_event_activated", streak).Send();
    public void Broken(int record) => CreateEvent("on_win_streak_broken").AddParam("max_streak", record).Send();
    public void RecordBroken(int record) => CreateEvent("WinStreakRecordBroken").AddParam("win_streak_record", record).Send();

    /// <param name="reward">What this win has brought.</param>
    public void LevelCompleted(int record, WinStreakQuestReward? reward) =>
        WithDates(CreateEvent("fortune_path_level_complete").AddParam("max_streak", record).AddParam("is_rewarded", reward == null ? 0 : 1))
            .AddRewards(reward?.giftData).Send();

    public void LobbyButtonPressed(IWinStreakService streak) =>
        CreateEvent("OnWinStreakLobbyClick").AddParamIfNotNull("time_left", streak.TryGetRemainingDurationAsSeconds(out var seconds) ? seconds : null).Send();

    public void InfoOpened(IWinStreakService streak) => WithDates(CreateEvent("fortune_path_info_click")
        .AddParam("max_streak", streak.GetMaxWinStreakRecord()).AddParam("next_rewarded_step", streak.GetNextRewardedStep())).Send();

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

    /// <summary>Only a streak of the calendar has any.</summary>
    private static IAnalyticsEvent WithDates(IAnalyticsEvent told) =>
        LiveOpsFeatureFlagConfigDataSaveLoad.Load().winStreakKind == WinStreakKind.Calendric && CalendricWinStreakData.Instance.model.currentEvent is { IsFrozen: false } running
        ? told.AddParam("start_date", running.startTimestampMs).AddParam("end_date", running.endTimestampMs) : told;

    private IAnalyticsEvent Of(string name, OnlineSpecialEvent streak) => CreateEvent(name)
        .AddParam("event_id", streak.eventId).AddParam("type", streak.eventName).AddParam("action", streak.action)
        .AddParam("total_missions_count", streak.totalMissionsCount).AddParam("creative", streak.themeName);
}
