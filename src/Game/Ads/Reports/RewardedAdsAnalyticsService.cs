/*
 * Reports the course of rewarded videos in two ways: as detailed analytics events and as short
 * metrics. Both services subscribe to signals in InitializeAsync and share no state. In the first,
 * GetAnalyticsPayload adds the placement's counters and limits to an event, while OnPlatform and
 * Describe add the network's data. The second sends only a few dimensions for start, showing and
 * closing.
 */
using Core.Analytics;
using FeatureToggles.Runtime;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Outside.Advertising;

namespace Nelvora.Game.Ads;

/// <summary>Reports which videos are offered, started and watched to their end.</summary>
public sealed class RewardedAdsAnalyticsService(
    EventMaker events, ILogger logger, IRewardedAdsService rewardedAdsService, Lazy<IGameStateManager> gameStateManager,
    IConfigDefaultsService configDefaultsService, Lazy<BidFloorDataModel> bidFloorDataModel, Lazy<IAdsManager> ads)
    : FeatureReporter(events, logger, "Global"), IRewardedAdsKeys
{
    /// <summary>The tag of log messages about the value of advertisements.</summary>
    private const string Tag = "AdsAnalytics";

    /// <summary>
    /// The manager is resolved when this is first read, not when the service is created.
    /// </summary>
    public double CurrentEcpm => ads.Value.RewardedAdCurrentEcpm;

    /// <summary>
    /// Asked on each use, so a changed toggle takes effect with the next event.
    /// </summary>
    private bool HasSeveralUnits => configDefaultsService.GetToggle("multiple_ad_units_enabled");

    public override Task InitializeAsync()
    {
        Listen<RewardedAdsButtonClickSignal>(OnRewardedAdsButtonClick);
        Listen<RewardedAdsErrorTooltipShownSignal>(OnRewardedAdsErrorTooltipShown);
        Listen<RewardedAdsNotShownSignal>(OnRewardedAdsNotShown);
        Listen<RewardedAdsLoadingSignal>(OnRewardedAdsLoading);
        Listen<RewardedAdsStartedSignal>(OnRewardedAdsStarted);
        Listen<AdFinishedSignal>(OnAdFinished);
        Listen<MaxSdkInitializedSignal>(OnMaxSdkInitialized);
        Listen<RewardedAdsHiddenSignal>(OnRewardedAdsHidden);
        Listen<MaxAdsLoadedSignal>(OnMaxAdLoaded);
        Listen<BidFloorPredictionFailedSignal>(OnBidFloorPredictionFailed);
        return Task.CompletedTask;
    }

    /// <summary>
    /// Adds the state of a placement to an event and returns the event for further calls. Without a
    /// placement name CanShow isn't asked, and the placement is reported as not enabled (0).
    /// </summary>
    public IAnalyticsEvent GetAnalyticsPayload(IAnalyticsEvent analyticsEvent, string? placementName)
    {
        // Must be called first, since it resets the counts on a new day.
        var isEnabled = !string.IsNullOrEmpty(placementName) && rewardedAdsService.CanShow(placementName);
        // Taken after CanShow, so the counts below are those after a possible reset.
        var known = rewardedAdsService.GetAnalyticsPayload();
        return analyticsEvent
            .AddParam("is_rewarded_ad_enabled_ind", isEnabled ? 1 : 0)
            .AddParam("rewarded_ads_counter_per_attempt", rewardedAdsService.RewardedAdsCounterPerAttempt)
            .AddParam("type", "rewarded_ad")
            .AddParam("impression_source", placementName)
            .AddParam("global_ads_counter", known.GlobalAdsCounter)
            .AddParam("impressions_log", known.ImpressionLog)
            .AddParam("configuration_name", known.Config.ConfigurationName)
            .AddParam("global_ads_limit", known.Config.GlobalAdsLimit)
            .AddParam("reset_ads_hour", known.Config.ResetAdsHour)
            .AddParam("capping", known.Config.Capping);
    }

    private void OnRewardedAdsButtonClick(string placement) => Report("rewarded_ads_click", stat => GetAnalyticsPayload(stat, placement));

    /// <summary>
    /// The reason is added first, then the state of the placement where the error was seen.
    /// </summary>
    private void OnRewardedAdsErrorTooltipShown(RewardedAdsErrorAnalyticsPayload error) =>
        Report("rewarded_ads_error", stat => GetAnalyticsPayload(stat.AddParam("reason", error.Type), error.PlacementName));

    private void OnRewardedAdsNotShown(string placement) => Report("rewarded_ads_not_shown", stat => GetAnalyticsPayload(stat, placement));
    private void OnRewardedAdsLoading(string placement) => Report("ads_loading", stat => GetAnalyticsPayload(OnPlatform(stat), placement));
    private void OnRewardedAdsStarted(AdInfo ad, string placement) =>
        Report("ad_started", stat => GetAnalyticsPayload(Describe(OnPlatform(stat), ad), placement));

    /// <summary>
    /// Sent for closed videos whether or not the reward was earned; this event doesn't say which.
    /// The metrics service below sends that as "status".
    /// </summary>
    private void OnRewardedAdsHidden(RewardedAdsHiddenPayload ad) =>
        Report("ad_closed", stat => GetAnalyticsPayload(Describe(OnPlatform(stat), ad.Info), ad.Placement));

    /// <summary>
    /// Concerns the estimate of an advertisement's value, not a placement, so no placement state is
    /// added.
    /// </summary>
    private void OnBidFloorPredictionFailed(string type) =>
        Report("ecpm_preload_calculator_failed", stat => stat.AddParam("type", type), logTag: Tag);

    private static IAnalyticsEvent OnPlatform(IAnalyticsEvent stat) => stat.AddParam("ad_platform", AdsMarketingAnalyticsService.AdPlatform);

    /// <summary>
    /// Takes the network and creative from the advertisement itself, so the event names what was
    /// really shown.
    /// </summary>
    private static IAnalyticsEvent Describe(IAnalyticsEvent stat, AdInfo ad) =>
        stat.AddParam("ad_source", ad.NetworkName).AddParam("ad_id", ad.CreativeIdentifier);

    /// <summary>Also called for interstitials.</summary>
    private void OnAdFinished(AdFinishedPayload ad) => Report("ad_finished", stat =>
    {
        // The results of these calls are dropped, so the code relies on AddParam changing the
        // event it is called on.
        OnPlatform(stat.AddParam("duration", ad.Duration).AddParam("type", ad.Type)).AddParam("game_state", gameStateManager.Value.GameState);
        Describe(stat.AddParam("currency", "USD").AddParam("value", ad.AdInfo.Revenue), ad.AdInfo);
        // Interstitials have no rewarded placement, so they skip the counters. For videos the
        // trigger serves as the placement name, and "type" is added a second time, as
        // "rewarded_ad".
        if (ad.Type == AdUnitTypeHelper.Rewarded)
            GetAnalyticsPayload(stat, ad.Trigger);
    });

    /// <summary>
    /// The configuration id comes from KVTAds as two names joined by a semicolon, rewarded first.
    /// Either part may be empty, but the semicolon stays.
    /// </summary>
    private void OnMaxSdkInitialized(AdNetworkConfiguration _, string configurationId, List<string> units) => Report("ads_sdk_started", stat =>
    {
        stat.AddParam("type", "success");
        // With a single unit only the success is reported, without platform, id or names.
        if (HasSeveralUnits)
            OnPlatform(stat).AddParam("configuration_id", configurationId).AddParam("optional_ad_units", units);
    });

    /// <summary>
    /// Reports the revenue of each loaded advertisement, interstitials included. The unit name is
    /// left out unless several units are in use. The last parameters are looked up by type, and a
    /// type without an entry gives none.
    /// </summary>
    private void OnMaxAdLoaded(MaxAdsLoadedSignalPayload ad) => Report("ecpm_preload_calculator", stat => stat
        .AddParam("type", ad.ImpressionSource).AddParam("source", "ad_load").AddParam("value", ad.AdInfo.Revenue)
        .AddParamIfNotNull("ad_unit_name", HasSeveralUnits ? ad.ConfigurationName : null).AddParams(ad.Enrichment)
        .AddParams(bidFloorDataModel.Value.TrainEnrichment.GetValueOrDefault(AdUnitTypeHelper.FromString(ad.ImpressionSource))), logTag: Tag);
}

/// <summary>Counts videos: begun, and watched to their end or not.</summary>
public sealed class RewardedAdsMetricsService(IMetricsReporter metricsReporter) : GameService
{
    private const string Name = "rewarded_ads";

    public override Task InitializeAsync()
    {
        // The signal is sent only after the network has started, so the status is fixed to
        // "success"; a timeout in InitAsync sends nothing here.
        Listen<MaxSdkInitializedSignal>((AdNetworkConfiguration _, string _, List<string> _) =>
            metricsReporter.Send(Name, new MetricDimension("type", "max_sdk_initialized"), new("status", TextOf(true))));
        Listen<RewardedAdsStartedSignal>((AdInfo ad, string placement) =>
            metricsReporter.Send(Name, new MetricDimension("type", "ads_started"), new("id", ad.AdUnitIdentifier), new("placement", placement)));
        // The only metric here with a value of its own, the revenue of the video. The status tells
        // whether the reward was earned: "success" or "failed".
        Listen<RewardedAdsHiddenSignal>((RewardedAdsHiddenPayload ad) => metricsReporter.Send(Name, (float)ad.Info.Revenue,
            new("type", "ad_closed"), new("id", ad.Info.AdUnitIdentifier), new("status", TextOf(ad.IsCompleted)), new("placement", ad.Placement)));
        return Task.CompletedTask;
    }

    private static string TextOf(bool isSuccess) => isSuccess ? "success" : "failed";
}
