/*
 * Turns island signals into analytics reports. InitializeAsync subscribes to the signals, and
 * nearly every handler ends in ReportIsland, which puts the island's own parameters first and then
 * those of the single report. ReportShown, ReportItem and ReportStage add what a kind of report
 * has in common, with Timed and OfStage as chainable pieces. Tutorial steps carry no island and go
 * straight to Report, while spent tokens go to the spending statistics instead. Nothing is stored
 * here: the numbers are read from the view data that comes with the signal.
 */
using Core.Analytics;
using Modules.Core.Scripts.Stats;
using Nelvora.Game.Analytics;
using Newtonsoft.Json;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.VanityIsland.Runtime;

namespace Modules.VanityIsland;

/// <summary>Reports what players do on their island.</summary>
public sealed partial class VanityIslandAnalyticsService(EventMaker events, AppCycleAnalyticsService _spending, ILogger logger)
    : FeatureReporter(events, logger, VanityIslandActiveEvent.Tag)
{
    /// <summary>
    /// The first is the group type of badge and view reports, the second the reason in the stage
    /// reports.
    /// </summary>
    private const string LiveOp = "liveop", ItemBuild = "VanityIslandItemBuild";

    public override Task InitializeAsync()
    {
        // The token number is the shown one, which stays behind the saved one while tokens are on
        // their way.
        Listen<VanityIslandLiveOpActivatedSignal>((VanityIslandViewData island) => ReportIsland("special_event_activated", island, report => report
            .AddParam("total_stages", island.Sections.Count)
            .AddParam("grand_prize", TextOf(island.GrandPrizeRewards))
            .AddParam("item_amount", island.Items.Count())
            .AddParam("user_vanity_island_token", island.Tokens.Value)));
        Listen<VanityIslandBadgeShownSignal>((VanityIslandViewData island) => ReportIsland(
            "badge_in", island, report => Timed(report.AddParam("group_type", LiveOp), island).AddParam("state", "unlocked")));
        Listen<VanityIslandBadgeClickedSignal>((VanityIslandBadgeClickedSignalPayload click) => ReportIsland(
            "badge_clicked", click.ViewData, report =>
                Timed(report.AddParam("group_type", LiveOp).AddParam("type", click.Type), click.ViewData).AddParam("state", "unlocked")));
        Listen<VanityIslandVanityShownSignal>((VanityIslandViewData island) => ReportShown("vanity_map_view", island));
        Listen<VanityIslandShopOpenedSignal>(OnShopOpened);
        Listen<VanityIslandShopItemClickedSignal>(
            (VanityIslandViewData island, VanityIslandItemViewData item) => ReportItem("item_clicked_in_shop", island, item, withBuyType: true));
        Listen<VanityIslandPlacePopupOpenedSignal>(
            (VanityIslandViewData island, VanityIslandItemViewData item) => ReportItem("place_popup_opened", island, item));
        Listen<VanityIslandPlacePopupClickedSignal>(
            (VanityIslandViewData island, VanityIslandItemViewData item) => ReportItem("vanity_stage_item_build", island, item));
        Listen<VanityIslandPlacePopupClosedSignal>(
            (VanityIslandViewData island, VanityIslandItemViewData item) => ReportItem("place_popup_closed", island, item, withBuyType: true));
        Listen<VanityIslandItemPlacedSignal>((VanityIslandViewData island, VanityIslandItemViewData item) => ReportItem("item_placed", island, item));
        // Here item_amount carries the price of the item that was too dear, not a count of items.
        // The stage is the first unfinished one, which need not be the stage of that item.
        Listen<VanityIslandOutOfTokensSignal>((VanityIslandViewData island, VanityIslandItemViewData item) =>
            ReportStage("out_of_tokens", island, island.Sections[island.CurrentSection], item.Price.Value));
        // SectionIndex counts from 0 and the report from 1, so the first stage is sent as 1. The
        // items are marked as completed before this signal, so both stage counts are equal here.
        Listen<VanityIslandStageCompletedSignal>(
            (VanityIslandStageCompletedPayload stage) => ReportStage("vanity_stage_completed", stage.ViewData, stage.SectionViewData,
                stage.ViewData.Items.Count(),
                report => report.AddParam("reward_items", TextOf(stage.SectionViewData.Reward)).AddParam("vanity_stage", stage.SectionIndex + 1)));
        Listen<VanityIslandStageStartedSignal>((VanityIslandViewData island, VanityIslandSectionViewData stage) => ReportStage(
            "vanity_stage_started", island, stage, island.Items.Count(), report => report.AddParam("reward_items", TextOf(stage.Reward))));
        // Bypasses Report, so the island's AnalyticParams are missing and the event id has to be
        // passed along by hand.
        Listen<VanityIslandSpentTokensSignal>((string eventId, int tokens) => Try("spent tokens", () => _spending.SendSoftCurrencyStat(
            InventorySpendType.VanityTokenCurrency, InventorySpendSource.Inventory,
            InventorySpendReason.VanityItemBuild, tokens, 0, new() { ["event_id"] = eventId })));
        Listen<VanityIslandStepFtueStartedSignal>(
            (StepFtuePayload step) => ReportStep("vanity_tutorial_step_started", step.EventId, step.StepName, step.StepIndex));
        Listen<VanityIslandStepFtueCompletedSignal>(
            (StepFtuePayload step) => ReportStep("vanity_tutorial_step_completed", step.EventId, step.StepName, step.StepIndex));
        return Task.CompletedTask;
    }

    /// <summary>
    /// Needs an island with at least one section: without any, CurrentSection is -1 and the indexer
    /// throws before a report is begun. On a finished island the last stage is reported.
    /// </summary>
    private void OnShopOpened(VanityIslandShopOpenedSignalPayload shop)
    {
        var (island, stage) = (shop.ViewData, shop.ViewData.Sections[shop.ViewData.CurrentSection]);
        ReportIsland("vanity_items_shop_opened", island, report =>
            OfStage(Timed(report.AddParam("source", shop.Source), island).AddParam("item_amount", island.Items.Count()), stage)
                .AddParam("items_build_in_vanity_season", island.Items.Count(static item => item.Completed.Value))
                .AddParam("has_item_available", island.BadgeIndicatorEnabled.Value)
                .AddParam("reward_items", TextOf(stage.Reward)));
    }

    /// <summary>
    /// The island's parameters are added before fill runs, so a report's own parameters come after
    /// them.
    /// </summary>
    private void ReportIsland(string name, VanityIslandViewData island, Action<IAnalyticsEvent> fill) => Report(name, report =>
    {
        foreach (var (key, value) in island.AnalyticParams)
            report.AddParam(key, value);
        fill(report);
    });

    private void ReportShown(string name, VanityIslandViewData island) =>
        ReportIsland(name, island, report => Timed(report.AddParam("group_type", LiveOp), island));

    /// <summary>
    /// With withBuyType, the type tells whether the shown tokens cover the price: 40 tokens for a
    /// price of 50 give "preview", 50 give "buy". The purchase itself compares saved tokens, so an
    /// item reported as "preview" can still be sold while tokens are on their way.
    /// </summary>
    private void ReportItem(string name, VanityIslandViewData island, VanityIslandItemViewData item, bool withBuyType = false) =>
        ReportIsland(name, island, report =>
        {
            report.AddParam("item_name", item.Name).AddParam("price", item.Price.Value);
            if (withBuyType)
                report.AddParam("type", island.Tokens.Value < item.Price.Value ? "preview" : "buy");
        });

    /// <summary>
    /// The caller decides what itemAmount means: the number of items on the island for started and
    /// completed stages, a price when tokens run out. What fill adds comes last.
    /// </summary>
    private void ReportStage(
        string name, VanityIslandViewData island, VanityIslandSectionViewData stage,
        int itemAmount, Action<IAnalyticsEvent>? fill = null) =>
        ReportIsland(name, island, report =>
        {
            OfStage(Timed(report.AddParam("reason", ItemBuild), island).AddParam("item_amount", itemAmount), stage);
            fill?.Invoke(report);
        });

    /// <summary>
    /// Has only an event id to go by, so neither the island's parameters nor the time left are
    /// included.
    /// </summary>
    private void ReportStep(string name, string eventId, string stepName, int step) =>
        Report(name, report => report.AddParam("event_id", eventId).AddParam("name", stepName).AddParam("step", step));

    /// <summary>
    /// The cast drops the started minute: 90 minutes and 59 seconds are sent as 90, and the last 59
    /// seconds as 0. Returns what AddParam gives back, so that calls can be chained.
    /// </summary>
    private static IAnalyticsEvent Timed(IAnalyticsEvent report, VanityIslandViewData island) =>
        report.AddParam("time_left", (int)island.TimeLeft.Value.TotalMinutes);

    /// <summary>
    /// Counts by the items' own flags, not by the stage's: two built out of five give 5 and 2,
    /// whether or not the stage is marked yet.
    /// </summary>
    private static IAnalyticsEvent OfStage(IAnalyticsEvent report, VanityIslandSectionViewData stage) =>
        report.AddParam("total_items_per_stage", stage.Items.Count)
            .AddParam("items_build_in_stage", stage.Items.Count(static item => item.Completed.Value));

    /// <summary>
    /// A missing reward is replaced by an empty one, so stages without a prize go through the same
    /// calculation and still send a text.
    /// </summary>
    private static string TextOf(GenericRewardsData? rewards) =>
        JsonConvert.SerializeObject(
            RewardsUtil.GetCalculatedRewards(RewardsUtil.GetAggregatedGiftsFromGenericRewards(rewards ?? new([]))), Formatting.None);
}
