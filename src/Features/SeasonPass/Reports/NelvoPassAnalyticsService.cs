/*
 * Turns the signals about a pass into analytics events. Each handler names the event and gives a
 * callback that fills it; for popups, tooltips, activation and tutorial steps, ReportIfComplete
 * sends the event only if no required data is missing, and logs an error otherwise. The Add
 * methods build on each other: AddClick and AddTooltip on AddPopup, and AddPopup and AddBadge on
 * AddStanding. A parameter added to AddStanding therefore reaches popups, clicks, tooltips and
 * badges alike.
 */
using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using Core.Analytics;
using Nelvora.Game.Analytics;
using Newtonsoft.Json;
using Quillfen.Nelvora.NelvoPassV2.Data;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>Reports which players take part in a pass, their progress, and the screens that they open.</summary>
public sealed class NelvoPassAnalyticsService(EventMaker events, ITimeProvider time, INelvoPassBalanceDataProvider balance, ILogger logger)
    : FeatureReporter(events, logger, NelvoPassLiveOpConst.Tag)
{
    private const string LiveOp = "live_op", Unlocked = "unlocked";

    public override Task InitializeAsync()
    {
        Listen<NelvoPassActivationSucceededSignal>(OnNelvoPassActivated);
        Listen<NelvoPassPopupShownSignal>(OnNelvoPassPopupShown);
        Listen<NelvoPassPopupClosedSignal>(OnNelvoPassPopupClosed);
        Listen<NelvoPassPopupClickedSignal>(OnNelvoPassPopupClicked);
        Listen<NelvoPassTooltipClickedSignal>(OnRewardTooltipClicked);
        Listen<NelvoPassBadgeSignal>(BadgeSignalHandler);
        Listen<NelvoPassFtueStepImpressionSignal>(OnTutorialStepImpression);
        Listen<NelvoPassFtueStepSignal>(OnTutorialStepClick);
        return Task.CompletedTask;
    }

    /// <summary>
    /// The callback may use activated!.Data, because ReportIfComplete hands it on only if the check
    /// before it has found nothing missing.
    /// </summary>
    private void OnNelvoPassActivated(NelvoPassActivationSucceededData? activated) => ReportIfComplete(
        "special_event_activated",
        activated?.Data == null ? $"in {nameof(OnNelvoPassActivated)}. Data" : null,
        stat => AddActivation(stat, activated!.Data));

    private void OnNelvoPassPopupShown(NelvoPassPopupShownData shown) =>
        ReportPopup("special_event_popup_displayed", shown.Common, stat =>
            AddPopup(stat, shown.Common).AddParam("collectable_rewards", shown.UnclaimedRewardsCount));

    private void OnNelvoPassPopupClosed(NelvoPassPopupCloseData closed) =>
        ReportPopup("special_event_popup_closed", closed.Common, stat =>
            AddClick(stat, closed.Common, closed.UnclaimedRewardsCount, closed.ClickedButton));

    private void OnNelvoPassPopupClicked(NelvoPassPopupClickedData clicked) =>
        ReportPopup("special_event_popup_clicked", clicked.Common, stat =>
            AddClick(stat, clicked.Common, clicked.UnclaimedRewardsCount, clicked.ClickedButton));

    private void OnRewardTooltipClicked(NelvoPassTooltipData shown) => ReportPopup("tooltip_opened", shown.Common, stat => AddTooltip(stat, shown));
    /// <summary>
    /// The action in the signal is itself the event's name, so a badge that appears and one that is
    /// clicked become different events.
    /// </summary>
    private void BadgeSignalHandler(NelvoPassAnalyticsIconData icon) =>
        Report(icon.BadgeAction, stat => AddBadge(stat, icon), handler: nameof(BadgeSignalHandler));

    private void OnTutorialStepImpression(StepFtuePayload? step) => ReportIfComplete(
        "feature_tutorial_step_impression",
        step == null ? $"in{nameof(OnTutorialStepImpression)}. Data" : null,
        stat => AddStep(stat, step!).AddParam("step", step!.StepIndex));

    private void OnTutorialStepClick(StepFtuePayload? step) => ReportIfComplete(
        "feature_tutorial_step_click",
        step == null ? $"in{nameof(OnTutorialStepClick)}. Data" : null,
        stat => AddStep(stat, step!).AddParam("button_type", step!.StepIndex));

    /// <summary>
    /// CallerMemberName fills handler with the name of the calling method. It is passed on by hand,
    /// or ReportIfComplete would take "ReportPopup" for it. A pass without state that is shown
    /// gives "in OnNelvoPassPopupShown. State", which becomes the middle of the log message.
    /// </summary>
    private void ReportPopup(
        string name, NelvoPassAnalyticsCommonData? common, Action<IAnalyticsEvent> fill, [CallerMemberName] string handler = "") =>
        ReportIfComplete(name, IsAnalyticsDataInvalid(common, out var missing) ? $"in {handler}. {missing}" : null, fill, handler);

    /// <param name="name">The event's name.</param>
    /// <param name="missing">Names a required value that is null, and where; null if there is none.</param>
    /// <param name="fill">Adds the event's values.</param>
    /// <param name="handler">The name for the log.</param>
    private void ReportIfComplete(string name, string? missing, Action<IAnalyticsEvent> fill, [CallerMemberName] string handler = "")
    {
        // An event is sent whole or not at all: one missing value drops it and leaves only the log
        // entry.
        if (missing == null)
            Report(name, fill, handler: handler);
        else
            LogError($"Error reporting analytics for Nelvo Pass V2 {missing} is NULL");
    }

    /// <summary>Any of the fields from the backend may be missing.</summary>
    private static bool IsAnalyticsDataInvalid(NelvoPassAnalyticsCommonData? common, [NotNullWhen(true)] out string? missing) =>
        (missing = common switch
        {
            null => "commonAnalyticsData",
            { Data: null } => "Data",
            { Data.State: null } => "State",
            { Data.Config: null } => "Config",
            { Data.Settings: null } => "Settings",
            _ => null,
        }) != null;

    /// <summary>
    /// The overflow is passed as 0, so final_mission_overflow is left out of this event. Analytics
    /// is optional: without it, name and multiplier_coeff are added as null. A pass of one day has
    /// a duration of 1440.
    /// </summary>
    private void AddActivation(IAnalyticsEvent stat, NelvoPassLiveOpData pass) => stat
        .AddParams(GetCommonNelvoPassAnalyticProperties(pass)).AddParams(GetNelvoPassProgressAnalyticProperties(pass, missionOverflow: 0))
        .AddParam("duration", Minutes(pass.EndDate - pass.StartDate)).AddParam("name", pass.Analytics?.ConfigName)
        .AddParam("configuration_id", pass.EventId).AddParam("first_mission_target", NelvoPassUtils.GetMissionPointsTarget(pass, 1))
        .AddParam("vault_collect", VaultCollectOf(pass)).AddParam("vault_configuration", DescribeVault(pass))
        .AddParam("multiplier_coeff", pass.Analytics?.Actions?.Action?.Points);

    /// <summary>
    /// Serves closing as well as clicking, which differ only in the event's name, so a parameter
    /// added here appears in both.
    /// </summary>
    private IAnalyticsEvent AddClick(IAnalyticsEvent stat, NelvoPassAnalyticsCommonData common, int unclaimedRewards, string button) =>
        AddPopup(stat, common).AddParam("collectable_rewards", unclaimedRewards).AddParam("clicked_button", button).AddParam("group_type", LiveOp);

    private void AddTooltip(IAnalyticsEvent stat, NelvoPassTooltipData shown)
    {
        // May be null, for a card that holds nothing; the sums are then made from null, and
        // reward_chest is left out.
        var rewards = shown.Tooltip.Rewards;
        var sums = RewardsUtil.GetCalculatedRewards(rewards == null ? null : RewardsUtil.GetAggregatedGiftsFromGenericRewards(rewards));
        // Only the first chest is named, even if there are more. The sums go out in two forms: as
        // reward parameters here, and as JSON in reward_items below.
        stat.AddRewards(sums).AddParamIfNotNull("reward_chest", rewards?.Rewards.OfType<GenericRewardChestData>().FirstOrDefault()?.Name);
        AddPopup(stat, shown.Common).AddParam("tooltip_type", shown.Tooltip.TooltipType).AddParam("theme_id", shown.Common.Data.Theme?.Id)
            .AddParam("reward_items", JsonConvert.SerializeObject(sums));
    }

    private void AddBadge(IAnalyticsEvent stat, NelvoPassAnalyticsIconData icon)
    {
        // The outer Data is what the reports have in common, the inner one is the pass itself.
        var pass = icon.Data.Data;
        // Uses AddStanding rather than AddPopup, which would add a source and a page that a badge
        // doesn't have, and perks, which are added below for clicks only.
        AddStanding(stat.AddParams(GetCommonNelvoPassAnalyticProperties(pass)), icon.Data)
            .AddParam("collectable_rewards", icon.UnclaimedRewardsCount).AddParam("theme_id", pass.Theme?.Id).AddParam("group_type", LiveOp);
        // These perks come from the pass's own settings, while popups report those that the
        // balance knows for the parent event.
        if (icon.BadgeAction == NelvoPassLiveOpConst.BadgeClicked)
            stat.AddParam("vault_collect", VaultCollectOf(pass)).AddParam("perks", JsonConvert.SerializeObject(pass.Settings.Perks));
        stat.AddParam("state", Unlocked);
    }

    /// <summary>
    /// Needs data that has passed IsAnalyticsDataInvalid: State and Settings are read without a
    /// check further on.
    /// </summary>
    private IAnalyticsEvent AddPopup(IAnalyticsEvent stat, NelvoPassAnalyticsCommonData common) =>
        AddStanding(
            stat.AddParams(GetCommonNelvoPassAnalyticProperties(common.Data)).AddParams(GetCommonNelvoPassPopupsAnalyticProperties(common)),
            common);

    private Dictionary<string, object?> GetCommonNelvoPassPopupsAnalyticProperties(NelvoPassAnalyticsCommonData common)
    {
        // Looked up by the parent event's id, whereas the purchase in AddStanding is looked up by
        // the event's own id. If nothing is known, the list is empty and perks becomes "{}". The
        // list must hold each perk once, because ToDictionary throws on a repeated key.
        var perks = balance.TryGetPerks(common.Data.ParentEventId, out var known) ? known : [];
        return new()
        {
            ["source"] = common.Source,
            ["page_name"] = common.Page,
            ["perks"] = JsonConvert.SerializeObject(perks.ToDictionary(static perk => perk, static _ => "activated")),
        };
    }

    /// <summary>
    /// How far the player has come: points_balance counts within the present mission,
    /// points_balance_total is the amount in the state. The purchase is sent as 1 or 0, not as a
    /// boolean.
    /// </summary>
    private IAnalyticsEvent AddStanding(IAnalyticsEvent stat, NelvoPassAnalyticsCommonData common) => stat
        .AddParams(GetNelvoPassProgressAnalyticProperties(common.Data, common.MissionOverflowValue))
        .AddParam("points_balance", NelvoPassUtils.GetCurrentMissionProgress(common.Data))
        .AddParam("points_balance_total", common.Data.State.CurrentAmount)
        .AddParam("is_nelvo_pass_premium", balance.IsPurchased(common.Data.EventId) ? 1 : 0);

    /// <summary>
    /// The dates go out as they are, in milliseconds, but time_left in whole minutes. It is held at
    /// 0 once the server's time has passed the end, so a report after the end doesn't show a
    /// negative time.
    /// </summary>
    private Dictionary<string, object?> GetCommonNelvoPassAnalyticProperties(NelvoPassLiveOpData pass) => new()
    {
        ["event_id"] = pass.EventId,
        ["type"] = pass.EventType,
        ["sub_type"] = pass.EventSubType,
        ["combo"] = pass.SubEventIndex,
        ["action"] = NelvoPassUtils.GetActionType(pass),
        ["start_date"] = pass.StartDate,
        ["end_date"] = pass.EndDate,
        ["time_left"] = Math.Max(0, Minutes(pass.EndDate - time.ServerTimeInMilliseconds)),
    };

    /// <summary>
    /// Static, and given the overflow by the caller, because activation has none while the other
    /// reports take theirs from the common data.
    /// </summary>
    private static Dictionary<string, object?> GetNelvoPassProgressAnalyticProperties(NelvoPassLiveOpData pass, int missionOverflow)
    {
        var stat = new Dictionary<string, object?>
        {
            ["current_mission_index"] = NelvoPassUtils.GetMissionIndex(pass),
            ["total_missions_count"] = NelvoPassUtils.GetNumberOfRegularMissions(pass),
            ["total_vault_missions"] = NelvoPassUtils.GetNumberOfVaultMissions(pass),
            ["mission_target"] = NelvoPassUtils.GetRequiredPointsForMissionComplete(pass, pass.State.MissionIndex),
            ["total_event_points_required"] = NelvoPassUtils.GetRequiredPointsForEventComplete(pass),
            ["last_mission_ind"] = NelvoPassUtils.GetLastMissionInd(pass),
        };
        // The overflow counts up to and including the first mission of the vault, which is where
        // points beyond the last regular mission land. If the vault starts at index 30, an
        // overflow of 40 is sent at index 30 but not at 31; an overflow of 0 is left out.
        if (missionOverflow != 0 && pass.State.MissionIndex <= pass.Settings.VaultFirstMissionIndex)
            stat["final_mission_overflow"] = missionOverflow;
        return stat;
    }

    /// <summary>
    /// Works from the signal's payload alone, so tutorial steps can be reported without the pass's
    /// data.
    /// </summary>
    private static IAnalyticsEvent AddStep(IAnalyticsEvent stat, StepFtuePayload step) => stat
        .AddParam("event_id", step.EventId).AddParam("type", step.EventType).AddParam("sub_type", step.EventSubType).AddParam("name", step.StepName);

    private static string VaultCollectOf(NelvoPassLiveOpData pass) => NelvoPassUtils.IsPartialBonusVaultCollectionAllowed(pass) ? "partial" : "full";

    /// <summary>For a player who hasn't reached the vault yet, this is its first mission.</summary>
    private static string DescribeVault(NelvoPassLiveOpData pass)
    {
        // Find takes the first vault mission in the order of the list. The result is null if the
        // pass has no such mission or the index has none; the text below then shows 0 for both of
        // its values.
        var mission = pass.State.MissionIndex < pass.Settings.VaultFirstMissionIndex
            ? pass.Config.Missions.Find(static mission => mission.IsBonusVault) : NelvoPassUtils.MissionAt(pass, pass.State.MissionIndex);
        // With two dollar signs only double braces insert a value, so the single ones stay in the
        // text. The subtraction comes before the ?? operator: a mission from 1000 to 1200 gives
        // 200, and no mission gives 0.
        return $$"""
            {
              "vault_indexes": '{{NelvoPassUtils.GetNumberOfVaultMissions(pass)}}',
              "vaultRewardIntervalPoints": '{{mission?.TargetPoint - mission?.StartPoint ?? 0}}',
              "vaultCoinsEachInterval": '{{mission?.BonusVaultPoints ?? 0}}',
              "vaultMaxCoins": '{{pass.Settings.VaultMaxSize}}'
            }
            """;
    }

    /// <summary>
    /// Cuts off the rest instead of rounding: 119,999 milliseconds are 1 minute, and 59,999 are 0.
    /// </summary>
    private static int Minutes(long milliseconds) => (int)TimeSpan.FromMilliseconds(milliseconds).TotalMinutes;
}
