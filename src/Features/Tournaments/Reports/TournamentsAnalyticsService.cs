/*
 * Turns the tournament signals into analytics events. InitializeAsync binds a handler to each
 * signal, and a handler passes on an event name, the payload's event id and a delegate that fills
 * a dictionary. ReportPage and ReportStep put shared values in front of that delegate, and all
 * handlers end in Report, which checks the id, collects the values, then creates and sends the
 * event. If collecting fails, the error is logged and nothing is sent. The tooltip method hands
 * the same popup values to its caller without going through Report. The class keeps no state
 * between signals.
 */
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
    /// <summary>
    /// Tag is the log tag unless a handler passes another one, as the two pre-level banner handlers
    /// do with BannerTag. GroupType and Unlocked are fixed values that are sent with the events.
    /// </summary>
    private const string Tag = TournamentLiveOpConst.Tag, BannerTag = "Tournaments", GroupType = "live_op", Unlocked = "unlocked";

    /// <summary>
    /// The handlers are private and reached only through these subscriptions, so nothing is
    /// reported before this has run. There is nothing to wait for, hence the completed task.
    /// </summary>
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

    /// <summary>
    /// The null check is needed because the shared method throws without live op data, and here no
    /// Report stands around it to catch that. Null values are dropped to fit the return type: for a
    /// player without state, "rank" and "points_balance" are missing rather than null.
    /// </summary>
    public Dictionary<string, object> GetTournamentToolTipAnalyticsData(TournamentAnalyticsCommonPayload commonPayload) =>
        commonPayload.TournamentLiveOpData == null
            ? []
            : GetTournamentsPopupsCommonAnalyticProperties(commonPayload)
                .Where(static key => key.Value != null)
                .ToDictionary(static key => key.Key, static key => key.Value!);

    private void OnTournamentActivated(TournamentActivatedPayload activated) => Report(
        "special_event_activated", activated.EventId, nameof(OnTournamentActivated),
        "Error activating tournament in OnTournamentActivated. eventId is NULL", stat =>
        {
            // The merge comes first because its argument throws when Data is null, so the reads of
            // activated.Data below can rely on it. No player is involved yet, so there is no
            // "cooldown" value.
            stat.Merge(GetCommonTournamentsAnalyticProperties(activated.EventId, activated.Data, user: null, withDuration: true));
            stat["creative"] = activated.Data.Theme?.Id;
            // The number of configured rounds, or null if the leaderboard or its configuration is
            // missing.
            stat["max_amount"] = activated.Data.Leaderboard?.TournamentRoundsConfig?.Count;
            stat["repeat_ind"] = activated.Data.Settings?.RepeatsLastRound == true ? 1 : 0;
            // Here "reward_items" holds the displayed grand prize itself, while the popup events
            // send a JSON text under the same key.
            if (activated.Data.IsStreakQuest)
                stat["reward_items"] = activated.Data.Settings?.GrandPrizeDisplay;
        });

    private void OnTournamentBadgeAppears(TournamentIconShowedPayload shown) => Report(
        "badge_in", shown.EventId, nameof(OnTournamentBadgeAppears),
        "Error on showed tournament badge in OnTournamentBadgeAppears. eventId is NULL", stat =>
        {
            stat.Merge(GetCommonTournamentsAnalyticProperties(shown.EventId, shown.Data, shown.UserStateData, withDuration: true));
            stat["theme_id"] = shown.Data.Theme?.Id;
            stat["group_type"] = GroupType;
            stat["index"] = shown.roundIndex;
            // The winner flag comes with the signal here; for a click it is read from the player's
            // state.
            stat["badge_state"] = GetBadgeStateAnalyticProperties(shown.UserStateData, shown.isWinner);
            stat["state"] = Unlocked;
        });

    private void OnTournamentBadgeClicked(TournamentIconClickedPayload clicked) => Report(
        "badge_clicked", clicked.EventId, nameof(OnTournamentBadgeClicked),
        "Error on tournament badge clicked in OnTournamentBadgeClicked. eventId is NULL", stat =>
        {
            stat.Merge(GetCommonTournamentsAnalyticProperties(clicked.EventId, clicked.Data, clicked.UserState));
            stat["theme_id"] = clicked.Data.Theme?.Id;
            stat["group_type"] = GroupType;
            stat["current_size"] = clicked.CurrentLeaderboardSize;
            // Without a player state this is null, and the key still goes to the event, since only
            // the tooltip method filters nulls out.
            stat["points_balance"] = clicked.UserState?.Score;
            stat["rank"] = clicked.UserState?.Rank;
            stat["index"] = clicked.roundIndex;
            AddIndicator(stat, clicked.badgeIndicationEnabled, clicked.badgeIndicationShowing);
            stat["badge_state"] = GetBadgeStateAnalyticProperties(clicked.UserState, clicked.UserState?.IsWinner == true);
            stat["state"] = Unlocked;
        });

    private void OnTournamentPopupClosed(TournamentPopupClosePayload closed) => ReportPage(
        "special_event_popup_closed", closed.CommonPayload, nameof(OnTournamentPopupClosed),
        "Error on closing tournament popup in OnTournamentPopupClosed. eventId is NULL", stat =>
        {
            stat.Merge(GetRewardsAnalyticProperties(closed.RoundRewards));
            AddMaxSize(stat, closed.CommonPayload);
        });

    private void OnTournamentPopupDisplayed(TournamentPopupShownPayload shown) => ReportPage(
        "special_event_popup_displayed", shown.CommonPayload, nameof(OnTournamentPopupDisplayed),
        "Error on display tournament popup in OnTournamentPopupDisplayed. eventId is NULL", stat =>
        {
            stat.Merge(GetRewardsAnalyticProperties(shown.RoundRewards));
            AddIndicator(stat, shown.badgeIndicationEnabled, shown.badgeIndicationShowing);
        });

    private void OnTournamentPopupClicked(TournamentPopupClickedPayload clicked) => ReportPage(
        "special_event_popup_clicked", clicked.CommonPayload, nameof(OnTournamentPopupClicked),
        "Error on clicked inside tournament popup in OnTournamentPopupClicked. eventId is NULL", stat =>
        {
            stat.Merge(GetRewardsAnalyticProperties(clicked.RoundRewards));
            stat["clicked_button"] = clicked.ButtonSource;
        });

    private void OnTournamentFtueStepStarted(TournamentFtueStepStartedPayload step) => ReportStep(
        "tutorial_step_started", step.CommonPayload, nameof(OnTournamentFtueStepStarted), step.StepName, step.StepIndex);

    private void OnTournamentFtueStepCompleted(TournamentFtueStepCompletedPayload step) => ReportStep(
        "tutorial_step_completed", step.CommonPayload, nameof(OnTournamentFtueStepCompleted), step.StepName, step.StepIndex);

    private void OnTournamentAreYouSureShown(TournamentAnalyticsCommonPayload common) => ReportPage(
        "are_you_sure_popup_displayed", common, nameof(OnTournamentAreYouSureShown),
        "Error on tournament are you sure in OnTournamentAreYouSureShown. eventId is NULL", stat =>
        {
            AddMaxSize(stat, common);
            stat["user_index"] = common.UserStateData?.PlayedRounds;
        });

    /// <summary>
    /// The tuple assignment sets both keys in a single expression. Without a player state both are
    /// null. Errors are logged under BannerTag.
    /// </summary>
    private void OnTournamentPreLevelBannerPopupShown(TournamentAnalyticsCommonPayload common) => ReportPage(
        "pre_level_banner_impression", common, nameof(OnTournamentPreLevelBannerPopupShown),
        "Error on tournament pre level banner popup shown in OnTournamentPreLevelBannerPopupShown. eventId is NULL",
        stat => (stat["index"], stat["user_index"]) = (common.UserStateData?.Round, common.UserStateData?.PlayedRounds), BannerTag);

    private void OnTournamentPreLevelBannerPopupClicked(TournamentAnalyticsCommonPayload common) => ReportPage(
        "pre_level_banner_click", common, nameof(OnTournamentPreLevelBannerPopupClicked),
        "Error on tournament pre level banner popup shown in OnTournamentPreLevelBannerPopupClicked. eventId is NULL",
        stat => (stat["index"], stat["user_index"], stat["clicked_button"]) =
            (common.UserStateData?.NextRound, common.UserStateData?.PlayedRounds, common.Source), BannerTag);

    /// <summary>
    /// Tutorial steps get only the basic event values, not the popup ones such as rank or
    /// multiplier, so the source has to be added here. The complaint about a missing id is built
    /// from the handler's name.
    /// </summary>
    private void ReportStep(string name, TournamentAnalyticsCommonPayload common, string handler, string step, int index) => Report(
        name, common.EventId, handler, $"Error on FTUE Tournament analytics {handler}. eventId is NULL", stat =>
        {
            stat.Merge(GetCommonTournamentsAnalyticProperties(common.EventId, common.TournamentLiveOpData, common.UserStateData));
            stat["name"] = step;
            stat["step"] = index;
            stat["source"] = common.Source;
        });

    /// <summary>
    /// The shared popup values go in first and the handler's own come after, so a key that the
    /// handler sets by index replaces a shared one.
    /// </summary>
    private void ReportPage(
        string name, TournamentAnalyticsCommonPayload common, string handler,
        string missing, Action<Dictionary<string, object?>> add, string tag = Tag) =>
        Report(name, common.EventId, handler, missing, stat =>
        {
            stat.Merge(GetTournamentsPopupsCommonAnalyticProperties(common));
            add(stat);
        }, tag);

    /// <summary>
    /// An empty id is logged and ends the report before any value is collected. Whatever is thrown
    /// later, while collecting, creating or sending, is caught and logged with the handler's name,
    /// so it doesn't reach the code that raised the signal.
    /// </summary>
    private void Report(string name, string? eventId, string handler, string missing, Action<Dictionary<string, object?>> add, string tag = Tag)
    {
        if (string.IsNullOrEmpty(eventId))
        {
            logger.Error(missing, tag);
            return;
        }
        try
        {
            var stat = new Dictionary<string, object?>();
            add(stat);
            // The event is created only after all values have been collected, so a failing
            // delegate leaves no half-filled event behind.
            var analyticsEvent = CreateEvent(name);
            foreach (var (key, value) in stat)
                analyticsEvent.AddParam(key, value);
            analyticsEvent.Send();
        }
        catch (Exception error)
        {
            logger.Error($"Error reporting {handler}. {error.Message}", tag);
        }
    }

    /// <summary>
    /// The values that the tournament events share. It throws when there is no data; Report turns
    /// that into a log entry, and the tooltip method checks for it beforehand. The dates are in
    /// milliseconds and are sent as they are, while the spans derived from them are whole minutes.
    /// </summary>
    private Dictionary<string, object?> GetCommonTournamentsAnalyticProperties(
        string eventId, TournamentLiveOpData? data, LeaderboardUserStateData? user, bool withDuration = false)
    {
        if (data == null)
            throw new InvalidOperationException($"Data for EventId {eventId} is null");
        var stat = new Dictionary<string, object?> { ["event_id"] = eventId, ["type"] = data.EventType, ["sub_type"] = data.EventSubType };
        // The comparison is false for a missing player as well as for zero, and in both cases the
        // key is left out.
        if (user?.CooldownExpireTime > 0)
            stat["cooldown"] = MinutesUntil(user.CooldownExpireTime);
        stat["start_date"] = data.StartDate;
        stat["end_date"] = data.EndDate;
        stat["time_left"] = MinutesUntil(data.EndDate);
        // The whole length of the event, independent of the current time: 5,400,000 milliseconds
        // between start and end give 90.
        if (withDuration)
            stat["duration"] = (int)TimeSpan.FromMilliseconds(data.EndDate - data.StartDate).TotalMinutes;
        return stat;
    }

    private Dictionary<string, object?> GetTournamentsPopupsCommonAnalyticProperties(TournamentAnalyticsCommonPayload common)
    {
        var stat = GetCommonTournamentsAnalyticProperties(common.EventId, common.TournamentLiveOpData, common.UserStateData);
        stat["source"] = common.Source;
        stat["page_name"] = common.PageName;
        stat["group_type"] = GroupType;
        stat["current_size"] = common.CurrentLeaderboardSize;
        stat["points_balance"] = common.UserStateData?.Score;
        stat["rank"] = common.UserStateData?.Rank;
        // The multiplier of the player's current mission. It is null when the progress data, its
        // missions or its state is missing, or when no mission is found for the index.
        stat["multiplier"] = common.GenericProgressData is { Config: { Missions: not null } config, State: { } state }
            ? GenericProgressUtility.GetMission(config, state.MissionIndex)?.PointsMultiplier : null;
        return stat;
    }

    /// <summary>
    /// Without rewards the result is empty, so merging it changes nothing. Otherwise the gifts are
    /// aggregated first and then calculated, and the same sums go out twice: as separate parameters
    /// and as JSON in "reward_items".
    /// </summary>
    private static Dictionary<string, object?> GetRewardsAnalyticProperties(GenericRewardsData? rewards)
    {
        if (rewards == null)
            return [];
        var stat = new Dictionary<string, object?>();
        var sums = RewardsUtil.GetCalculatedRewards(RewardsUtil.GetAggregatedGiftsFromGenericRewards(rewards) ?? []);
        RewardsUtil.AddAllRewardParams(stat, sums);
        stat["reward_items"] = JsonConvert.SerializeObject(sums);
        // Chests are listed by name. The key is absent, not an empty list, when there are none.
        if (rewards.Rewards.OfType<GenericRewardChestData>().Select(static chest => chest.Name).ToList() is { Count: > 0 } chests)
            stat["reward_chest"] = JsonConvert.SerializeObject(chests);
        return stat;
    }

    private static void AddIndicator(Dictionary<string, object?> stat, bool isOn, bool isShowing)
    {
        stat["is_unread_indication_on"] = isOn ? 1 : 0;
        stat["is_unread_indication_displayed"] = isShowing ? 1 : 0;
    }

    /// <summary>
    /// A size of zero is left out instead of being reported.
    /// </summary>
    private static void AddMaxSize(Dictionary<string, object?> stat, TournamentAnalyticsCommonPayload common)
    {
        if (common.LeaderboardMaxSize != 0)
            stat["max_size"] = common.LeaderboardMaxSize;
    }

    /// <summary>
    /// The winner flag matters only for a completed round. A missing player or any other status
    /// gives an empty text.
    /// </summary>
    private static string GetBadgeStateAnalyticProperties(LeaderboardUserStateData? user, bool isWinner) => user?.Status switch
    {
        LeaderboardUserStatus.Completed => isWinner ? "win" : "lose",
        LeaderboardUserStatus.Started => "in_progress",
        LeaderboardUserStatus.PreEnroll => "before_join",
        _ => "",
    };

    /// <summary>
    /// Whole minutes from the server's time until the moment, cut off and not rounded: 90,000
    /// milliseconds ahead give 1, and 59,000 give 0. A moment in the past gives 0, never a negative
    /// number.
    /// </summary>
    private int MinutesUntil(long moment) => Math.Max(0, (int)TimeSpan.FromMilliseconds(moment - time.ServerTimeInMilliseconds).TotalMinutes);
}
