using Core.Analytics;
using Newtonsoft.Json;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>The values to report when the player looks into a prize.</summary>
public interface ITournamentsAnalyticsTooltipHandler
{
    Dictionary<string, object> GetTournamentToolTipAnalyticsData(TournamentAnalyticsCommonPayload commonPayload);
}

/// <summary>Tells who joins, looks, wins and loses.</summary>
public sealed class TournamentsAnalyticsService(EventMaker events, ITimeProvider time, ILogger logger)
    : AnalyticsServiceBase(events), ITournamentsAnalyticsTooltipHandler
{
    private const string Tag = TournamentLiveOpConst.Tag, BannerTag = "Tournaments", GroupType = "live_op", Unlocked = "unlocked";

    public override Task InitializeAsync()
    {
        Listen<TournamentActivatedSignal>(OnTournamentActivated);
        Listen<TournamentIconShownSignal>(OnTournamentBadgeAppears);
        Listen<TournamentIconClickedSignal>(OnTournamentBadgeClicked);
        Listen<TournamentPopupCloseSignal>(OnTournamentPopupClosed);
        Listen<TournamentPopupShownSignal>(OnTournamentPopupDisplayed);
        Listen<TournamentPopupClickedSignal>(OnTournamentPopupClicked);
        Listen<TournamentFtueStepStartedSignal>(OnTournamentFtueStepStarted);
        Listen<TournamentFtueStepCompletedSignal>(OnTournamentFtueStepCompleted);
        Listen<TournamentAreYouSurePopupShownSignal>(OnTournamentAreYouSureShown);
        Listen<TournamentPreLevelBannerPopupShownSignal>(OnTournamentPreLevelBannerPopupShown);
        Listen<TournamentPreLevelBannerPopupClickedSignal>(OnTournamentPreLevelBannerPopupClicked);
        return Task.CompletedTask;
    }

    public Dictionary<string, object> GetTournamentToolTipAnalyticsData(TournamentAnalyticsCommonPayload commonPayload) =>
        commonPayload.TournamentLiveOpData == null
            ? []
            : GetTournamentsPopupsCommonAnalyticProperties(commonPayload)
                .Where(static key => key.Value != null)
                .ToDictionary(static key => key.Key, static key => key.Value!);

    private void OnTournamentActivated(TournamentActivatedPayload activated) => Report(
        "special_event_activated", activated.EventId, nameof(OnTournamentActivated),
        "Error activating tournament in OnTournamentActivated. eventId is NULL", told =>
        {
            told.Merge(GetCommonTournamentsAnalyticProperties(activated.EventId, activated.Data, user: null, withDuration: true));
            told["creative"] = activated.Data.Theme?.Id;
            told["max_amount"] = activated.Data.Leaderboard?.TournamentRoundsConfig?.Count;
            told["repeat_ind"] = activated.Data.Settings?.RepeatsLastRound == true ? 1 : 0;
            if (activated.Data.IsStreakQuest)
                told["reward_items"] = activated.Data.Settings?.GrandPrizeDisplay;
        });

    private void OnTournamentBadgeAppears(TournamentIconShowedPayload shown) => Report(
        "badge_in", shown.EventId, nameof(OnTournamentBadgeAppears),
        "Error on showed tournament badge in OnTournamentBadgeAppears. eventId is NULL", told =>
        {
            told.Merge(GetCommonTournamentsAnalyticProperties(shown.EventId, shown.Data, shown.UserStateData, withDuration: true));
            told["theme_id"] = shown.Data.Theme?.Id;
            told["group_type"] = GroupType;
            told["index"] = shown.roundIndex;
            told["badge_state"] = GetBadgeStateAnalyticProperties(shown.UserStateData, shown.isWinner);
            told["state"] = Unlocked;
        });

    private void OnTournamentBadgeClicked(TournamentIconClickedPayload clicked) => Report(
        "badge_clicked", clicked.EventId, nameof(OnTournamentBadgeClicked),
        "Error on tournament badge clicked in OnTournamentBadgeClicked. eventId is NULL", told =>
        {
            told.Merge(GetCommonTournamentsAnalyticProperties(clicked.EventId, clicked.Data, clicked.UserState));
            told["theme_id"] = clicked.Data.Theme?.Id;
            told["group_type"] = GroupType;
            told["current_size"] = clicked.CurrentLeaderboardSize;
            told["points_balance"] = clicked.UserState?.Score;
            told["rank"] = clicked.UserState?.Rank;
            told["index"] = clicked.roundIndex;
            AddIndicator(told, clicked.badgeIndicationEnabled, clicked.badgeIndicationShowing);
            told["badge_state"] = GetBadgeStateAnalyticProperties(clicked.UserState, clicked.UserState?.IsWinner == true);
            told["state"] = Unlocked;
        });

    private void OnTournamentPopupClosed(TournamentPopupClosePayload closed) => ReportPage(
        "special_event_popup_closed", closed.CommonPayload, nameof(OnTournamentPopupClosed),
        "Error on closing tournament popup in OnTournamentPopupClosed. eventId is NULL", told =>
        {
            told.Merge(GetRewardsAnalyticProperties(closed.RoundRewards));
            AddMaxSize(told, closed.CommonPayload);
        });

    private void OnTournamentPopupDisplayed(TournamentPopupShownPayload shown) => ReportPage(
        "special_event_popup_displayed", shown.CommonPayload, nameof(OnTournamentPopupDisplayed),
        "Error on display tournament popup in OnTournamentPopupDisplayed. eventId is NULL", told =>
        {
            told.Merge(GetRewardsAnalyticProperties(shown.RoundRewards));
            AddIndicator(told, shown.badgeIndicationEnabled, shown.badgeIndicationShowing);
        });

    private void OnTournamentPopupClicked(TournamentPopupClickedPayload clicked) => ReportPage(
        "special_event_popup_clicked", clicked.CommonPayload, nameof(OnTournamentPopupClicked),
        "Error on clicked inside tournament popup in OnTournamentPopupClicked. eventId is NULL", told =>
        {
            told.Merge(GetRewardsAnalyticProperties(clicked.RoundRewards));
            told["clicked_button"] = clicked.ButtonSource;
        });

    private void OnTournamentFtueStepStarted(TournamentFtueStepStartedPayload step) => ReportStep(
        "tutorial_step_started", step.CommonPayload, nameof(OnTournamentFtueStepStarted), step.StepName, step.StepIndex);

    private void OnTournamentFtueStepCompleted(TournamentFtueStepCompletedPayload step) => ReportStep(
        "tutorial_step_completed", step.CommonPayload, nameof(OnTournamentFtueStepCompleted), step.StepName, step.StepIndex);

    private void OnTournamentAreYouSureShown(TournamentAnalyticsCommonPayload common) => ReportPage(
        "are_you_sure_popup_displayed", common, nameof(OnTournamentAreYouSureShown),
        "Error on tournament are you sure in OnTournamentAreYouSureShown. eventId is NULL", told =>
        {
            AddMaxSize(told, common);
            told["user_index"] = common.UserStateData?.PlayedRounds;
        });

    private void OnTournamentPreLevelBannerPopupShown(TournamentAnalyticsCommonPayload common) => ReportPage(
        "pre_level_banner_impression", common, nameof(OnTournamentPreLevelBannerPopupShown),
        "Error on tournament pre level banner popup shown in OnTournamentPreLevelBannerPopupShown. eventId is NULL",
        told => (told["index"], told["user_index"]) = (common.UserStateData?.Round, common.UserStateData?.PlayedRounds), BannerTag);

    private void OnTournamentPreLevelBannerPopupClicked(TournamentAnalyticsCommonPayload common) => ReportPage(
        "pre_level_banner_click", common, nameof(OnTournamentPreLevelBannerPopupClicked),
        "Error on tournament pre level banner popup shown in OnTournamentPreLevelBannerPopupClicked. eventId is NULL",
        told => (told["index"], told["user_index"], told["clicked_button"]) =
            (common.UserStateData?.NextRound, common.UserStateData?.PlayedRounds, common.Source), BannerTag);

    private void ReportStep(string name, TournamentAnalyticsCommonPayload common, string handler, string step, int index) => Report(
        name, common.EventId, handler, $"Error on FTUE Tournament analytics {handler}. eventId is NULL", told =>
        {
            told.Merge(GetCommonTournamentsAnalyticProperties(common.EventId, common.TournamentLiveOpData, common.UserStateData));
            told["name"] = step;
            told["step"] = index;
            told["source"] = common.Source;
        });

    private void ReportPage(
        string name, TournamentAnalyticsCommonPayload common, string handler,
        string missing, Action<Dictionary<string, object?>> add, string tag = Tag) =>
        Report(name, common.EventId, handler, missing, told =>
        {
            told.Merge(GetTournamentsPopupsCommonAnalyticProperties(common));
            add(told);
        }, tag);

    private void Report(string name, string? eventId, string handler, string missing, Action<Dictionary<string, object?>> add, string tag = Tag)
    {
        if (string.IsNullOrEmpty(eventId))
        {
            logger.Error(missing, tag);
            return;
        }
        try
        {
            var told = new Dictionary<string, object?>();
            add(told);
            var analyticsEvent = CreateEvent(name);
            foreach (var (key, value) in told)
                analyticsEvent.AddParam(key, value);
            analyticsEvent.Send();
        }
        catch (Exception error)
        {
            logger.Error($"Error reporting {handler}. {error.Message}", tag);
        }
    }

    private Dictionary<string, object?> GetCommonTournamentsAnalyticProperties(
        string eventId, TournamentLiveOpData? data, LeaderboardUserStateData? user, bool withDuration = false)
    {
        if (data == null)
            throw new InvalidOperationException($"Data for EventId {eventId} is null");
        var told = new Dictionary<string, object?> { ["event_id"] = eventId, ["type"] = data.EventType, ["sub_type"] = data.EventSubType };
        if (user?.CooldownExpireTime > 0)
            told["cooldown"] = MinutesUntil(user.CooldownExpireTime);
        told["start_date"] = data.StartDate;
        told["end_date"] = data.EndDate;
        told["time_left"] = MinutesUntil(data.EndDate);
        if (withDuration)
            told["duration"] = (int)TimeSpan.FromMilliseconds(data.EndDate - data.StartDate).TotalMinutes;
        return told;
    }

    private Dictionary<string, object?> GetTournamentsPopupsCommonAnalyticProperties(TournamentAnalyticsCommonPayload common)
    {
        var told = GetCommonTournamentsAnalyticProperties(common.EventId, common.TournamentLiveOpData, common.UserStateData);
        told["source"] = common.Source;
        told["page_name"] = common.PageName;
        told["group_type"] = GroupType;
        told["current_size"] = common.CurrentLeaderboardSize;
        told["points_balance"] = common.UserStateData?.Score;
        told["rank"] = common.UserStateData?.Rank;
        told["multiplier"] = common.GenericProgressData is { Config: { Missions: not null } config, State: { } state }
            ? GenericProgressUtility.GetMission(config, state.MissionIndex)?.PointsMultiplier : null;
        return told;
    }

    private static Dictionary<string, object?> GetRewardsAnalyticProperties(GenericRewardsData? rewards)
    {
        if (rewards == null)
            return [];
        var told = new Dictionary<string, object?>();
        var sums = RewardsUtil.GetCalculatedRewards(RewardsUtil.GetAggregatedGiftsFromGenericRewards(rewards) ?? []);
        RewardsUtil.AddAllRewardParams(told, sums);
        told["reward_items"] = JsonConvert.SerializeObject(sums);
        if (rewards.Rewards.OfType<GenericRewardChestData>().Select(static chest => chest.Name).ToList() is { Count: > 0 } chests)
            told["reward_chest"] = JsonConvert.SerializeObject(chests);
        return told;
    }

    private static void AddIndicator(Dictionary<string, object?> told, bool isOn, bool isShowing)
    {
        told["is_unread_indication_on"] = isOn ? 1 : 0;
        told["is_unread_indication_displayed"] = isShowing ? 1 : 0;
    }

    private static void AddMaxSize(Dictionary<string, object?> told, TournamentAnalyticsCommonPayload common)
    {
        if (common.LeaderboardMaxSize != 0)
            told["max_size"] = common.LeaderboardMaxSize;
    }

    private static string GetBadgeStateAnalyticProperties(LeaderboardUserStateData? user, bool isWinner) => user?.Status switch
    {
        LeaderboardUserStatus.Completed => isWinner ? "win" : "lose",
        LeaderboardUserStatus.Started => "in_progress",
        LeaderboardUserStatus.PreEnroll => "before_join",
        _ => "",
    };

    private int MinutesUntil(long moment) => Math.Max(0, (int)TimeSpan.FromMilliseconds(moment - time.ServerTimeInMilliseconds).TotalMinutes);
}
