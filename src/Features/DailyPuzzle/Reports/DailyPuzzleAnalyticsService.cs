/*
 * Turns signals from the daily puzzle screens into analytics events. InitializeAsync registers a
 * listener for each signal; most of them end in ReportPuzzle, which adds the common fields and
 * then runs a fill function for the rest. The fill functions build on each other: AddScreen uses
 * AddWait, and AddWait uses AddAds. Spent tickets take another way, through
 * AppCycleAnalyticsService, with their fields in a dictionary. No state is kept between reports:
 * each value is read when the signal arrives.
 */
using System.Globalization;
using Core.Analytics;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.Core.Scripts.Stats;
using Nelvora.Core;
using Nelvora.Game.Ads;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.UI.Runtime;
using UI.ScreenNS.DailyQuestLobbyScreenNS;

namespace Quillfen.Nelvora.DailyPuzzle.Runtime;

/// <summary>Reports what players do in the calendar, and how their tickets are gained and spent.</summary>
public sealed partial class DailyPuzzleAnalyticsService(
    EventMaker events, ILogger logger, DailyPuzzleController puzzle, IConfigDefaultsService configDefaultsService,
    IGameStateManager gameState, IAdsManager ads, AppCycleAnalyticsService appCycle)
    : FeatureReporter(events, logger, "daily-puzzle")
{
    /// <summary>
    /// These members are passed to AddParam as the value of "state", so a change to them can change
    /// the reports.
    /// </summary>
    private enum DailyPuzzleLobbyState { without_tickets, daily_quest_locked, with_tickets, completed_month }

    /// <summary>
    /// Null while no live event runs; callers use that to leave out the month's fields.
    /// </summary>
    private DailyPuzzleLiveOpData? GetEvent() => puzzle.CurrentLiveOp?.Data;
    /// <summary>
    /// Falls back to default settings when none are configured, so reports can read prices without
    /// a null check.
    /// </summary>
    private static SkipSettingsDataModel Skip => BlueHeartsSystemData.SkipSettings ?? new();

    /// <summary>
    /// The first match wins. A player below the unlock level counts as locked even with no tickets,
    /// and a completed month is reported as completed whether or not tickets are left.
    /// </summary>
    private DailyPuzzleLobbyState GetLobbyState() =>
        PlayerData.Progress < BlueHeartsSystemData.UnlockLevel ? DailyPuzzleLobbyState.daily_quest_locked
        : GetEvent() is { } month && puzzle.IsMonthCompleted(month.Year, month.Month) ? DailyPuzzleLobbyState.completed_month
        : BlueHeartsSystemData.IsBlueLivesEmpty ? DailyPuzzleLobbyState.without_tickets
        : DailyPuzzleLobbyState.with_tickets;

    public override Task InitializeAsync()
    {
        Listen<DailyPuzzleScreenViewOpenedSignal>(() => ReportPuzzle("daily_quest_screen_view", AddScreen));
        Listen<DailyPuzzleScreenClickSignal>((DailyScreenClickPayload click) => DailyScreenClick(click.ClickType));
        Listen<BaseCoinVisualizer.CoinVisualizerClickedSignal>(DailyCoinVizualizerClick);
        Listen<OutOfTicketPopUpViewOpenedSignal>(() => ReportPuzzle("out_of_tickets_popup_view", AddWait));
        Listen<OutOfTicketPopUpClickedSignal>((DailyScreenClickPayload click) =>
            ReportPuzzle("out_of_tickets_popup_click", stat => AddWait(stat).AddParam("click_type", click.ClickType)));
        Listen<DailyPuzzleInfoPopUpViewOpenedSignal>(() => ReportPuzzle("daily_quest_info_popup_view"));
        Listen<DailyPuzzleInfoPopUpClickSignal>(() => ReportPuzzle("daily_quest_info_popup_click"));
        // The game never sends this one.
        Listen<ErrorPopUpViewSignal>(
            () => ReportPuzzle("error_popup_view", static stat => stat.AddParam("reason", BlueHeartsSystemData.CurrentBlueLifeCount)));
        // This report doesn't go through Report, so it is wrapped in Try under its own name.
        Listen<DailyPuzzleSpentSignal>(() => Try("spent", SendDailyPuzzleSpent));
        Listen<DailyPuzzleFTUEOpenedSignal>((int step) => ReportLesson("daily_quest_ftue_view", step));
        Listen<DailyPuzzleFTUEClickSignal>((int step) => ReportLesson("daily_quest_ftue_click", step));
        Listen<DailyPuzzleFTUECompletedSignal>(() => ReportLesson("daily_quest_ftue_complete"));
        // The mission's fields are read inside the callback, when the report is filled, not when
        // the listener is registered.
        Listen<DailyPuzzleMissionCompleteSignal>(
            () => ReportPuzzle("daily_quest_mission_complete", stat => puzzle.AddDailyPuzzleMissionParams(stat).AddParam("state", GetLobbyState())));
        Listen<DailyPuzzleRetryScreenOpenedSignal>(() => ReportPuzzle("retry_screen_view", stat => AddAds(stat).AddParam("state", GetLobbyState())));
        Listen<DailyPuzzleRetryScreenClickSignal>((DailyScreenClickPayload click) => RetryScreenClick(click.ClickType));
        return Task.CompletedTask;
    }

    /// <summary>
    /// Adds the game state and tickets first, then lets fill add its own fields. What fill returns
    /// is dropped, so it must write to the event that it receives and not to a new one.
    /// </summary>
    private void ReportPuzzle(string name, Func<IAnalyticsEvent, IAnalyticsEvent>? fill = null) => Report(name, stat =>
    {
        stat.AddParam("game_state", puzzle.AnalyticsGameState).AddParam("tickets", BlueHeartsSystemData.CurrentBlueLifeCount);
        fill?.Invoke(stat);
    });

    /// <summary>
    /// Tutorial reports carry no tickets. The step is left out when there is none, as for the
    /// completed tutorial.
    /// </summary>
    private void ReportLesson(string name, int? step = null) =>
        Report(name, stat => stat.AddParam("game_state", puzzle.AnalyticsGameState).AddParamIfNotNull("step", step));

    /// <summary>
    /// Also called for clicks on the coins, so both kinds of click carry the same fields. The date
    /// is the day selected in the calendar, not the last day played.
    /// </summary>
    private void DailyScreenClick(DailyPuzzleViewClickType click) => ReportPuzzle("daily_quest_screen_click", stat => AddWait(stat)
        .AddParam("state", GetLobbyState()).AddParam("click_type", click).AddParam("daily_quest_date", TextOf(puzzle.CurrentSelectedDay)));

    /// <summary>The coins lie over every screen, also over popups on this page.</summary>
    private void DailyCoinVizualizerClick()
    {
        // Coin clicks count only while this page is the current screen; otherwise they are dropped
        // here.
        if (AnalyticUtils.GetCurrentScreenAnalyticsName() == DailyPuzzleLobbyScreen.ScreenName)
            DailyScreenClick(DailyPuzzleViewClickType.Coins);
    }

    private void RetryScreenClick(DailyPuzzleViewClickType click)
    {
        // Unlike the view of the retry screen, the click is reported only in a daily level and
        // with the toggle on.
        if (configDefaultsService.GetToggle("new_daily_puzzle") && gameState.GameState == GameState.DAILYQUEST)
            ReportPuzzle(
                "retry_screen_click",
                stat => puzzle.AddDailyPuzzleMissionParams(AddAds(stat))
                    .AddParam("max_configured_tickets", BlueHeartsSystemData.MaxBlueLifeCount)
                    .AddParam("click_type", click)
                    .AddParam("state", GetLobbyState()));
    }

    private IAnalyticsEvent AddScreen(IAnalyticsEvent stat)
    {
        // Without a live event both fields are missing. With one but without a configuration, only
        // the mission count is missing.
        if (puzzle.CurrentLiveOp is { } month)
            stat.AddParam("month_viewed", month.StartingMonth.Month)
                .AddParamIfNotNull("total_missions_count", month.Data.Config?.Missions.Count);
        return AddWait(stat)
            .AddParam("max_configured_tickets", BlueHeartsSystemData.MaxBlueLifeCount)
            .AddParam("max_skip_price", Skip.MaxCostForSkippingCooldown)
            .AddParam("min_skip_price", Skip.MinCostForSkippingCooldown)
            .AddParam("skip_price_markdown_interval", Skip.IntervalsTimeInMinutes)
            .AddParam("skip_price_markdown_coin_amount", Skip.IntervalReductionCost)
            .AddParam("reduction_time", BlueHeartsSystemData.AdsCooldown)
            .AddParam("state", GetLobbyState())
            .AddParam("grace_period_time", configDefaultsService.GetClientDefault("DailyPuzzleGracePeriod", 0))
            .AddParam("no_ads_ind", PlayerData.NoAdsPurchased ? 1 : 0)
            .AddParam("unlock_level", BlueHeartsSystemData.UnlockLevel);
    }

    /// <summary>Adds the offers for a player without tickets.</summary>
    private IAnalyticsEvent AddWait(IAnalyticsEvent stat) => (puzzle.Mission?.AddTo(AddAds(stat)) ?? AddAds(stat))
        .AddParam("skip_button_enabled_ind", Skip.OffersSkip ? 1 : 0)
        .AddParam("is_rewarded_ad_enabled_ind", BlueHeartsSystemData.AdsSettings?.OffersVideo == true ? 1 : 0)
        .AddParam("ad_loader_ind", ads.IsRewardedAdLoaded ? 0 : 1).AddParam("ad_cap_reached_ind", puzzle.AvailableAds < 1 ? 1 : 0)
        .AddParam("current_skip_price", BlueHeartsSystemData.CalculatePrice());

    /// <summary>
    /// Returns the event, so that it can stand inside other calls or start a chain.
    /// </summary>
    private IAnalyticsEvent AddAds(IAnalyticsEvent stat) =>
        stat.AddParam("configured_ad_capping", BlueHeartsSystemData.AdsCapping).AddParam("ads_watched", puzzle.GetAdsWatched());

    private void SendDailyPuzzleSpent()
    {
        // The stored last day comes first; the selected day is used only when none is stored.
        // Level reports use the selected day directly.
        var details = new Dictionary<string, object?>
        {
            ["tickets"] = BlueHeartsSystemData.CurrentBlueLifeCount,
            ["ads_watched"] = puzzle.GetAdsWatched(),
            ["game_state"] = puzzle.AnalyticsGameState,
            ["daily_quest_date"] = LastDay ?? TextOf(puzzle.CurrentSelectedDay),
        };
        // Same rule as in AddCooldown, repeated here because the fields go into a dictionary and
        // not into an event.
        if (!BlueHeartsSystemData.IsBlueLivesFull)
            details["cooldown"] = BlueHeartsSystemData.GetTimeLeftForClaimBlueLife();
        appCycle.SendSoftCurrencyStat(
            InventorySpendType.Ticket, InventorySpendSource.Inventory, InventorySpendReason.DailyPuzzleLevelFail, 1, 0, details);
    }

    /// <summary>
    /// The invariant culture keeps the Gregorian calendar and plain digits whatever the device's
    /// language is. The fifth of March ends in "03-05", so the texts also sort by date.
    /// </summary>
    private static string TextOf(DateTime day) => day.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);
}
