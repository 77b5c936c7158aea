/*
 * Turns the signals of the video offers into analytics events. InitializeAsync subscribes, and
 * each handler adds its own parameters through ReportVideo, which puts the current eCPM of the
 * rewarded ad on every one of them. DecorateAdEvent works the other way: it adds the watch counts
 * to an ad event made by someone else.
 */
using Core.Analytics;
using Modules.HoleGame.Runtime.Controllers;
using Nelvora.Game.Ads;
using Nelvora.Game.Analytics;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Features.TriggeredVideos;

/// <summary>Tells which offers were seen, and what the player has answered.</summary>
public sealed class TriggerRvAnalyticsService(EventMaker events, ITriggerRvCappingService capping, IAdsManager ads, ILogger logger)
    : FeatureReporter(events, logger, "triggered_rv"), IEconomyReportPart
{
    public override Task InitializeAsync()
    {
        Listen<TriggerRvBadgeShownSignal>(OnBadgeShown);
        Listen<TriggerRvBadgeClickedSignal>(OnBadgeClicked);
        Listen<TriggerRvItemConsumedSignal>(OnItemConsumed);
        Listen<TriggerRvLevelPopupOpenedSignal>(OnLevelPopupOpened);
        Listen<TriggerRvLevelPopupClickedSignal>(OnLevelPopupClicked);
        return Task.CompletedTask;
    }

    public void DecorateAdEvent(IAnalyticsEvent impression)
    {
        // The text is empty as long as no placement has a cap entry, and then the parameter is
        // left out. Badge events below add it even when empty.
        if (capping.GetCappingData() is { Length: > 0 } counts)
            impression.AddParam("triggered_rv_capping", counts);
    }

    private void OnBadgeShown(TriggerRvBadgePayload badge) => ReportBadge("badge_in", badge.RewardsData);
    private void OnBadgeClicked(TriggerRvBadgePayload badge) => ReportBadge("badge_clicked", badge.RewardsData);
    private void OnItemConsumed() => ReportVideo("in_level_rewarded_ad_item_consumed", static _ => { });

    /// <summary>
    /// LevelRvPlacement sends the name of the question here, "watch", "claim" or "continue", and
    /// not a button that was pressed.
    /// </summary>
    private void OnLevelPopupOpened(string button) => ReportVideo("in_level_rv_consumed_popup_opened",
        stat => stat.AddParam("impression_source", $"{RVPlacementType.Level}").AddParamIfNotNull("button_value", button));

    /// <summary>
    /// From LevelRvPlacement come only "watch" and "continue", as its claim popup reports no click.
    /// </summary>
    private void OnLevelPopupClicked(string button) => ReportVideo("in_level_rv_consumed_popup_clicked",
        stat => stat.AddParam("impression_source", $"{RVPlacementType.Level}").AddParam("clicked_button", button));

    private void ReportBadge(string name, GenericRewardsData rewards) => ReportVideo(name, stat => AddBadgeParams(stat, rewards));

    private void AddBadgeParams(IAnalyticsEvent stat, GenericRewardsData rewards)
    {
        stat.AddParam("type", "rv_badge").AddParam("extra_coin", RewardsUtil.GetCoinsAmount(rewards)).AddParam("state", "active")
            .AddParam("triggered_rv_capping", capping.GetCappingData());
        // Joins the summed rewards as name:amount pairs, like "A:2,B:1". With none, the parameter
        // is missing instead of empty.
        if (RewardsUtil.GetAggregateRewards(rewards.Rewards) is { Count: > 0 } all)
            stat.AddParam("extra_reward", string.Join(',', all.Select(static reward => $"{reward.Name}:{reward.Amount}")));
    }

    /// <summary>
    /// The eCPM is read when the event is filled, and it is added before the handler's own
    /// parameters.
    /// </summary>
    private void ReportVideo(string name, Action<IAnalyticsEvent> fill) =>
        Report(name, stat => fill(stat.AddParam("value", ads.RewardedAdCurrentEcpm)));
}
