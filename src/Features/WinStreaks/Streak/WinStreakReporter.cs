/*
 * Turns what happens to the streak into analytics reports, some of them also sent as an older
 * statistic through StatSender. Signals for the info button and for giving up a level are heard
 * from InitializeAsync on, while WinStreakService and other callers use the public methods
 * directly. AddNext and AddDates add the parameters that several reports share. The streak is lazy
 * because WinStreakService itself takes this reporter in its constructor, so neither could be
 * built first if both were needed at once.
 */
using Analytics.GameStats.UserStats;
using Core.Analytics;
using Core.NewInitializationFlow;
using FeatureToggles.Runtime;
using Modules.NewLiveEvents.Scripts.LiveOpsFeatureFlag;
using Modules.UI.WinStreak.Scripts.CalendricWinStreak;
using Nelvora.Game.Analytics;
using Nelvora.Game.LevelScreens.Fail;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Features.WinStreaks.Streak;

/// <summary>Reports the streak to the statistics.</summary>
public sealed class WinStreakReporter(
    EventMaker events, ILogger logger, ITimeProvider time, WonLevelKeys wonLevel,
    IConfigDefaultsService toggles, Lazy<IWinStreakService> streak, Lazy<ILevelWinStreakService> presents)
    : SpecialEventReporter(events, logger, Type, time)
{
    /// <summary>
    /// Type also names the event that WinStreakDisabledService creates, and WinStreakEventKeys asks
    /// for its event with Action and Theme.
    /// </summary>
    public const string Type = "fortune_path", Action = "complete_streak", Theme = "defaultTheme", Page = "Info";
    /// <summary>
    /// PlayedOn is built from Asked and comes to
    /// "are_you_sure_pop_up_fortune_path_play_on_clicked", so a change to Asked renames both
    /// reports.
    /// </summary>
    private const string PresentsLesson = "Level winstreak highlighted", Asked = "are_you_sure_pop_up_fortune_path",
        PlayedOn = Asked + "_play_on_clicked", LobbyClick = "OnWinStreakLobbyClick";

    /// <summary>
    /// The info signal has two listeners: one sends the older statistic, the other the report with
    /// the next rewarded step.
    /// </summary>
    public override Task InitializeAsync()
    {
        Listen<WinStreakInfoSignal>(CountLobbyClick);
        Listen<WinStreakInfoSignal>(() => Report("fortune_path_info_click", AddNext));
        Listen<GivingUpQuestionedSignal>(() => AtRisk(Asked));
        Listen<PlayOnChosenSignal>(() => AtRisk(PlayedOn));
        return Task.CompletedTask;
    }

    public void SendSpecialEventActivatedStat(OnlineSpecialEvent began) =>
        Report("special_event_activated", stat => AddGenericParamsForLiveOpEvents(stat, began).AddParam("action", began.action));

    public void SendWinStreakBrokenStat(int record) =>
        Report("on_win_streak_broken", stat => stat.AddParam("max_streak", record).AddParam("level_source", LevelOrigin.ResolveOtaSource(toggles)));

    /// <summary>
    /// The record goes out twice, under the same event name but with differently written keys, once
    /// for each kind of statistics.
    /// </summary>
    public void SendWinStreakRecordBrokenStat(int record)
    {
        new StatSender("WinStreakRecordBroken").AddExtraStat("WinStreakRecord", record).Send();
        Report("WinStreakRecordBroken", stat => stat.AddParam("win_streak_record", record));
    }

    /// <param name="record">The player's best.</param>
    /// <param name="reward">The prize of this win.</param>
    public void SendFortunePathLevelCompletedStat(int record, WinStreakQuestReward? reward) => Report("fortune_path_level_complete", stat =>
    {
        // A win without a prize is reported too, with is_rewarded 0.
        AddDates(stat.AddParam("max_streak", record).AddParam("is_rewarded", reward == null ? 0 : 1));
        // Without a prize the reward keys are still sent, as null, so the report names these five
        // kinds either way.
        if (reward != null)
            stat.AddRewards(reward.giftData);
        else
            foreach (var kind in (ReadOnlySpan<string>)["coins", "life", "unlimited_life", "lotus", "multiplier_2"])
                stat.AddParam("reward_" + kind, null);
        wonLevel.OverrideLevelAnalyticsWithCurrent(stat);
    });

    /// <summary>
    /// If the streak has no remaining time to give, the report carries time_left as null, while the
    /// older statistic leaves the key out.
    /// </summary>
    public void SendWinStreakLobbyClickStat()
    {
        CountLobbyClick();
        Report(LobbyClick, stat => stat.AddParam("time_left", SecondsLeft));
    }

    /// <param name="isFirst">The player hasn't seen yet what a streak brings into the next level.</param>
    public void PresentsOpened(bool isFirst)
    {
        // The first opening sends three reports, the lesson's before the two usual ones; later
        // openings send two.
        if (isFirst)
            Report("level_streak_tutorial_clicked", static stat => stat.AddParam("page_name", PresentsLesson));
        Report("level_streak_info_icon_clicked");
        Report("level_streak_pre_booster_info_popup_opened");
    }

    public void PresentsClosed(string button) =>
        Report("level_streak_pre_booster_info_popup_clicked", stat => stat.AddParam("clicked_button", button));

    /// <summary>
    /// Asks the streak anew at each use, so the value is current. It is null if the streak has no
    /// end to count down to, as with WinStreakDisabledService.
    /// </summary>
    private int? SecondsLeft => streak.Value.TryGetRemainingDurationAsSeconds(out var seconds) ? seconds : null;

    /// <summary>For the older statistics, to which a tap on the info button is the same.</summary>
    private void CountLobbyClick()
    {
        var statistic = new StatSender(LobbyClick).AddPlayer();
        if (SecondsLeft is { } left)
            statistic.AddExtraStat("timeLeft", left);
        statistic.Send();
    }

    /// <summary>
    /// Reports that the player is asked whether to give up a level, and with it the streak. If the streak also
    /// brings boosters, those are reported instead.
    /// </summary>
    private void AtRisk(string name)
    {
        // Progress of 0 means there are no boosters to lose yet, so the streak is still reported.
        // With the boosters' feature active and a progress of 2, nothing is sent from here.
        if (streak.Value.IsActive && !(presents.Value.GetFeatureActiveState() && presents.Value.InitialProgress > 0))
            Report(name, AddNext);
    }

    /// <summary>
    /// Reads the streak when the report is made, so the step is the one the player stands to lose
    /// at that moment.
    /// </summary>
    private void AddNext(IAnalyticsEvent stat) =>
        AddDates(
            stat.AddParam("max_streak", streak.Value.GetMaxWinStreakRecord()).AddParam("next_rewarded_step", streak.Value.GetNextRewardedStep()));

    /// <summary>Only a streak of the calendar has dates, from the first level that counts.</summary>
    private void AddDates(IAnalyticsEvent stat)
    {
        // The calendar's data is looked at only after the kind and the activity are confirmed. If
        // any check fails, both dates are missing from the report, not null.
        if (LiveOpsFeatureFlagConfigDataSaveLoad.Load().winStreakKind == WinStreakKind.Calendric
            && streak.Value.IsActive
            && CalendricWinStreakData.Instance.model.currentEvent is { } running)
            stat.AddParam("start_date", running.startTimestampMs).AddParam("end_date", running.endTimestampMs);
    }
}
