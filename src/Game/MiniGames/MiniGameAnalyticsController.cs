/*
 * Turns the signals of one small game into analytics events and metric counts. Initialize stores
 * the event's data, stages and rules, and subscribes by the event's id; it must run before
 * anything else here. Each handler calls Report, which gives the service a name and a function
 * that builds the map: live-ops data first, then the common fields, then those of the report.
 * Board reports take their fields from BoardKeys, which calls back to AddRewards. Deinitialize
 * ends the subscriptions.
 */
using System.Runtime.CompilerServices;
using Modules.MiniGameLiveOp.Migration.Analytics;
using Nelvora.Game.MiniGames;
using Newtonsoft.Json;
using Quillfen.Nelvora.Rewards.Runtime;
using static Quillfen.Nelvora.MiniGameLiveOp.Runtime.MiniGameConst;

namespace Quillfen.Nelvora.MiniGameLiveOp.Runtime;

/// <summary>Reports what a player does in one small game: opening and playing it, progress, and events on its board.</summary>
public sealed class MiniGameAnalyticsController(
    MiniGameAnalyticsService analyticsService, MiniGameMetricsService metrics, MiniGamesBalanceData balanceData, ITimeProvider timeProvider)
{
    /// <summary>
    /// The order matters: NameOfStep picks a name by its position, and AddStep turns the position
    /// in ChainSteps back into a number.
    /// </summary>
    private static readonly string[]
        ChainSteps = ["badge_clicked", "produce_first_item", "first_merge", "progress_bar", "rewards_button_clicked", "info_clicked"],
        PickingSteps =
            ["direct_to_badge", "remove_tile_1", "remove_tile_2", "item_area_displayed", "how_to_get_picks", "how_to_win", "info_popup_displayed"];

    private readonly Listeners _signals = new();
    private MiniGameLiveOpData? _data;
    private MiniGameStagesController _stagesController = null!;
    private IMiniGameStrategy _miniGameStrategy = null!;

    private string EventId => _data!.EventId;
    private bool IsChainEvent => _data!.EventSubType == MergeChainGameSubtype;
    private MiniGameGeneralSettings? Settings => _data!.Config?.GeneralSettings;

    /// <summary>The stage for reports. After the last stage, it stays the last one.</summary>
    private int StageIndex => Math.Min(_stagesController.StageIndex, Math.Max((Settings?.Stages.Count ?? 0) - 1, 0));

    public void Initialize(MiniGameLiveOpData data, MiniGameStagesController stages, IMiniGameStrategy game)
    {
        // A later call only swaps the data, stages and rules, which the handlers read when a
        // signal arrives. Subscribing again would report each signal twice.
        var isKnown = _data != null;
        _data = data;
        _stagesController = stages;
        _miniGameStrategy = game;
        if (isKnown)
            return;
        // Stands before the check below, so that games with their own reports are counted too.
        CountEverywhere();
        if (game.HasOwnReports)
            return;
        _signals.Listen<MiniGameBadgeShownSignal>(OnMiniGameBadgeShown, EventId);
        _signals.Listen<MiniGameBadgeClickedSignal>(OnMiniGameBadgeClicked, EventId);
        _signals.Listen<MiniGameStageStartedSignal>(ReportMiniGameMissionStarted, EventId);
        _signals.Listen<MiniGameReportStageCompletedSignal>(OnMiniGameMissionCompleted, EventId);
        _signals.Listen<MiniGamePopupShownSignal>(OnMiniGamePopupShown, EventId);
        _signals.Listen<MiniGamePopupClosedSignal>(OnMiniGamePopupClosed, EventId);
        _signals.Listen<MiniGamePopupClickedSignal>(OnMiniGamePopupClicked, EventId);
        _signals.Listen<MiniGameEndedSignal>(OnMiniGameEnded, EventId);
        _signals.Listen<MiniGameReportEventSignal>(OnMiniGameReportEvent, EventId);
        _signals.Listen<MiniGameTutorialStepImpression>(OnMiniGameTutorialStepImpression, EventId);
        _signals.Listen<MiniGameTutorialStepClicked>(OnMiniGameTutorialStepClicked, EventId);
        _signals.Listen<MiniGameBoardReportSignal>(OnBoardReport, EventId);
    }

    public void Deinitialize() => _signals.End();

    private void CountEverywhere()
    {
        _signals.Listen<MiniGameBadgeShownSignal>(() => metrics.Count(BadgeInEventName, EventId), EventId);
        _signals.Listen<MiniGameBadgeClickedSignal>(() => metrics.Count(BadgeClickedEventName, EventId), EventId);
        _signals.Listen<MiniGamePopupClickedSignal>((MiniGamePopupClickedPayload popup) => metrics.Count(popup.ButtonType ?? "", EventId), EventId);
        _signals.Listen<MiniGameEndedSignal>(() => metrics.Count("event_deactivated", EventId), EventId);
    }

    // A report that fails is logged under the name of its method.
    private void OnMiniGameBadgeShown() => Report(BadgeInEventName);
    private void OnMiniGameBadgeClicked() => Report(BadgeClickedEventName);
    private void ReportMiniGameMissionStarted() => Report(MissionStartedEventName, AddStageRewards);
    private void OnMiniGameMissionCompleted() => Report(MissionCompletedEventName, AddStageRewards);
    private void OnMiniGameReportEvent(string name) => Report(name);
    private void OnMiniGameTutorialStepImpression(string step) => Report(TutorialStepImpressionEventName, map => map["name"] = NameOfStep(step));
    private void OnMiniGameTutorialStepClicked(string step) => Report(TutorialStepClickedEventName, map => AddStep(map, step));
    /// <summary>
    /// The handler's name comes from the table, since the default would be OnBoardReport for every
    /// board event. It is looked up before Report runs, so an event without an entry throws here
    /// and nothing is sent.
    /// </summary>
    private void OnBoardReport(MiniGameBoardReport report) =>
        Report(report.Event, map => BoardKeys.AddTo(map, report, EventId), BoardKeys.HandlerOf(report.Event));

    private void OnMiniGamePopupShown(MiniGamePopupShownPayload popup) => Report(SpecialEventDisplayedEventName, map =>
    {
        AddStageRewards(map);
        AddPopup(map, popup.PageName, popup.ImpressionSource);
        map["impression_source"] = popup.ImpressionSource;
    });

    /// <summary>
    /// Unlike the reports for showing and clicking, this one has no stage rewards, and it tells the
    /// source of the popup only for chain events.
    /// </summary>
    private void OnMiniGamePopupClosed(MiniGamePopupClosedPayload popup) => Report(ClosedPopupEventName, map =>
    {
        AddPopup(map, popup.PageName, popup.ImpressionSource);
        map["clicked_button"] = popup.ButtonType;
    });

    private void OnMiniGamePopupClicked(MiniGamePopupClickedPayload popup) => Report(ClickedPopupEventName, map =>
    {
        AddStageRewards(map);
        AddPopup(map, popup.PageName, popup.ImpressionSource);
        map["impression_source"] = popup.ImpressionSource;
        map["button_type"] = popup.ButtonType;
        // Stages count from 1 in reports. Without a stage index the sum is null, and the field is
        // sent as null.
        map["reward_mission"] = popup.StageIndex + 1;
        if (!IsChainEvent)
            return;
        map["clicked_button"] = popup.ButtonType;
        // Replaces the value from above: for a chain event, a missing stage index counts as 0 and
        // gives 1 instead of null.
        map["reward_mission"] = (popup.StageIndex ?? 0) + 1;
        if (popup.Rewards is not { Rewards.Count: > 0 } rewards)
            return;
        // Written after the stage's rewards, so where both have a field, the rewards of the
        // clicked popup win.
        AddRewards(map, rewards);
        // A JSON object with one entry, named after the reward's index as it is: index 2 gives
        // "milestone_2", without the 1 that reward_mission adds.
        map["reward_items"] = JsonConvert.SerializeObject(new Dictionary<string, object>
        {
            [$"milestone_{popup.RewardIndex}"] = RewardsUtil.GetCalculatedRewards(RewardsUtil.GetAggregatedGiftsFromGenericRewards(rewards)),
        });
    });

    private void OnMiniGameEnded()
    {
        Report(EndedEventName);
        // A chain event ends with two reports; only the second carries the iteration.
        if (IsChainEvent)
            Report(MergeEventEnded, map => map["iteration"] = MiniGameUtils.GetIteration(EventId));
    }

    private void AddStep(Dictionary<string, object?> map, string step)
    {
        map["name"] = NameOfStep(step);
        if (IsChainEvent)
        {
            // For a step that ends in 3, the name is "first_merge" at position 2, so the number is
            // 3. A name that isn't in the list gives -1 + 1 = 0, which is raised to 1.
            map["step"] = $"{Math.Max(Array.IndexOf(ChainSteps, map["name"]) + 1, 1)}";
            map["iteration"] = MiniGameUtils.GetIteration(EventId);
        }
    }

    /// <summary>Steps of a tutorial are numbered from 1 in reports. Some games send a name instead of a number.</summary>
    private string NameOfStep(string step)
    {
        // Only the last character counts, so the step must not be empty: '3' minus '1' is 2, the
        // third name. A letter or '0' falls outside the list and gives null; then a chain event
        // reports an empty name, and other games report the step as it came.
        var steps = IsChainEvent ? ChainSteps : PickingSteps;
        return steps.ElementAtOrDefault(step[^1] - '1') ?? (IsChainEvent ? "" : step);
    }

    private void AddPopup(Dictionary<string, object?> map, string? pageName, string? impressionSource)
    {
        map["page_name"] = pageName;
        if (IsChainEvent)
            map["source"] = impressionSource;
    }

    /// <summary>
    /// The compiler fills in the calling method's name, so renaming a handler changes what the log
    /// shows. The map is built only when the service calls the function, and add runs last so that
    /// a report can replace common fields.
    /// </summary>
    private void Report(string name, Action<Dictionary<string, object?>>? add = null, [CallerMemberName] string handler = "") =>
        analyticsService.SendEvent(name, () =>
        {
            var map = MiniGameUtils.GetLiveOpsAnalytics(_data!, timeProvider.ServerTimeInMilliseconds);
            AddCommon(map, name);
            add?.Invoke(map);
            return map;
        }, handler);

    private void AddCommon(Dictionary<string, object?> map, string name)
    {
        map["total_missions_count"] = Settings?.Stages.Count;
        // The dynamic name wins if it isn't empty; otherwise the currency's type is sent.
        map["mini_game_inventory_type"] = Settings?.DynamicCurrencyName is { Length: > 0 } currency ? currency : Settings?.CurrencyType;
        map["liveops_event_name"] = $"{_data!.EventType}_{_data.EventSubType}";
        // Without a saved state both fields are left out, rather than sent as 0.
        if (balanceData.GetState(EventId) is { } state)
        {
            map["mini_game_inventory"] = state.Currency;
            map["current_points_in_mission"] = state.Points;
        }
        map["unclaimed_mission_count"] = _stagesController.UnclaimedRewards;
        // Indexes are joined as the controller gives them: 0 and 2 become "0_2". They aren't
        // raised by 1, unlike the current mission below.
        map["unclaimed_mission_items"] = string.Join('_', _stagesController.UnclaimedStageIndexes);
        // With three stages and the controller at 3, past the end, StageIndex stays 2 and 3 is
        // reported. Without settings it is 0, which gives 1.
        map["current_mission_index"] = StageIndex + 1;
        // The game comes after the common fields and can replace them, but the report's own fields
        // still follow.
        _miniGameStrategy.AddMiniGameAnalytics(map, name);
    }

    private void AddStageRewards(Dictionary<string, object?> map)
    {
        // Adds nothing if there are no settings, no stages, or no rewards for the stage.
        if (Settings?.Stages.ElementAtOrDefault(StageIndex)?.Rewards is { } rewards)
            AddRewards(map, rewards);
    }

    /// <summary>Values from the later report are more precise, so they replace earlier ones.</summary>
    internal static void AddRewards(Dictionary<string, object?> map, GenericRewardsData rewards)
    {
        // Collected apart and then copied by key, so that the later value wins however
        // AddRewardsAnalytics treats a key that is already there.
        var told = new Dictionary<string, object?>();
        RewardsUtil.AddRewardsAnalytics(told, rewards, allRewards: true, filterZeroRewards: false);
        foreach (var (key, value) in told)
            map[key] = value;
    }
}
