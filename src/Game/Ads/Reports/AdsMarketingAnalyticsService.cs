/*
 * Turns advertising signals into analytics events, most of them built by AddCommonAdParams.
 * Loading and winner signals also leave their data in _state, kept by type. Events about an offer
 * come before a video is shown and carry little themselves, so BuildSlotEvent fills them from that
 * state. The installer at the end binds this service and the two that report on rewarded videos.
 */
using Core.Analytics;
using Nelvora.Game.Analytics;
using Nelvora.Game.Outside.Advertising;

namespace Nelvora.Game.Ads;

/// <summary>Reports each step of an advertisement: requested, loaded, offered, watched.</summary>
public sealed class AdsMarketingAnalyticsService(EventMaker events, ILogger logger) : FeatureReporter(events, logger, "AdsMarketing")
{
    internal const string AdPlatform = "AppLovin";

    /// <summary>By "rewarded" and "interstitial". Reports of an offer include the advertisement that waits for it.</summary>
    private readonly Dictionary<string, AdTypeState> _state = [];

    /// <summary>
    /// The handlers run only for signals sent after this point; an advertisement loaded earlier
    /// would leave no state for the offers.
    /// </summary>
    public override Task InitializeAsync()
    {
        Listen<AdRequestedSignal>(OnAdRequested);
        Listen<MaxAdsLoadedSignal>(OnAdLoadedCompleted);
        Listen<AdLoadFailedSignal>(OnAdLoadFailed);
        Listen<AdWinnerConfirmedSignal>(OnAdWinnerConfirmed);
        Listen<AdSlotCreatedSignal>(OnAdSlotCreated);
        Listen<AdWatchButtonClickedSignal>(OnAdWatchButtonClicked);
        Listen<AdFailedToShowSignal>(OnAdFailedToShow);
        Listen<AdEarnedRewardSignal>(OnAdEarnedReward);
        return Task.CompletedTask;
    }

    private void OnAdRequested(AdRequestedSignalPayload ad) =>
        Report("ad_requested", stat => stat.AddParam("type", ad.Type).AddParam("source", ad.Source).AddParams(ad.Enrichment));

    /// <summary>
    /// Nothing was loaded, so there is no network to name and the source is sent as empty text.
    /// </summary>
    private void OnAdLoadFailed(AdLoadFailedSignalPayload ad) =>
        Report(
            "ad_loaded_failed",
            stat => AddCommonAdParams(stat, ad.Type, ad.AdUnitName, "").AddParam("reason", ad.Error.Message).AddParams(ad.Enrichment));

    /// <summary>
    /// Sends no event; it only keeps the data for later offers. This enrichment follows the
    /// confirmed winner, whereas the name and network in the same state follow each finished load.
    /// </summary>
    private void OnAdWinnerConfirmed(AdWinnerConfirmedSignalPayload ad) => StateOf(ad.Type).Enrichment = ad.Enrichment;
    private void OnAdSlotCreated(AdSlotCreatedSignalPayload slot) => Report("ad_slot_created", stat => BuildSlotEvent(stat, slot));
    private void OnAdWatchButtonClicked(AdSlotCreatedSignalPayload slot) =>
        Report("rewarded_ad_watch_button_clicked", stat => BuildSlotEvent(stat, slot));

    private void OnAdFailedToShow(AdFailedToShowSignalPayload ad) => Report("ad_failed_to_show",
        stat => AddCommonAdParams(stat, ad.Type, ad.AdUnitName, ad.AdInfo.NetworkName).AddParam("reason", ad.Error.Message).AddParams(ad.Enrichment));

    /// <summary>
    /// This signal carries no configuration name, so "ad_unit_name" holds the network's unit
    /// identifier here, unlike in the load events.
    /// </summary>
    private void OnAdEarnedReward(AdEarnedRewardSignalPayload ad) => Report("ad_earned_reward",
        stat => AddCommonAdParams(stat, AdUnitTypeHelper.Rewarded, ad.AdInfo.AdUnitIdentifier, ad.AdInfo.NetworkName)
            .AddParam("reason", "rewarded")
            .AddParams(ad.Enrichment));

    private void OnAdLoadedCompleted(MaxAdsLoadedSignalPayload ad)
    {
        // ImpressionSource carries the advertisement's type here, so it serves as the key. The
        // slot events use the same word for a different value, the place of the offer.
        var state = StateOf(ad.ImpressionSource);
        state.LastLoadedAdInfo = ad.AdInfo;
        state.AdUnitName = ad.ConfigurationName;
        Report(
            "ad_loaded_completed",
            stat => AddCommonAdParams(stat, ad.ImpressionSource, ad.ConfigurationName, ad.AdInfo.NetworkName).AddParams(ad.Enrichment));
    }

    /// <summary>
    /// Creates the state on first use, so the load and winner signals can come in either order.
    /// </summary>
    private AdTypeState StateOf(string type)
    {
        if (!_state.TryGetValue(type, out var state))
            _state.Add(type, state = new());
        return state;
    }

    private void BuildSlotEvent(IAnalyticsEvent stat, AdSlotCreatedSignalPayload slot)
    {
        // Only looks the state up and doesn't create one. An offer made before anything has loaded
        // is still reported, with empty unit and source and no enrichment.
        var state = _state.GetValueOrDefault(slot.Type);
        AddCommonAdParams(stat, slot.Type, state?.AdUnitName, state?.LastLoadedAdInfo?.NetworkName)
            .AddParam("impression_source", slot.ImpressionSource)
            .AddParams(state?.Enrichment);
    }

    /// <summary>
    /// Keeps the four shared parameters the same in all events that use it. Null names become empty
    /// text, so the keys are present even when nothing is known.
    /// </summary>
    private static IAnalyticsEvent AddCommonAdParams(IAnalyticsEvent stat, string type, string? adUnitName, string? adSource) =>
        stat.AddParam("type", type)
            .AddParam("ad_unit_name", adUnitName ?? "")
            .AddParam("ad_platform", AdPlatform)
            .AddParam("ad_source", adSource ?? "");

    private sealed class AdTypeState
    {
        /// <summary>The data of the advertisement that was last chosen from several.</summary>
        public Dictionary<string, object?>? Enrichment { get; set; }
        /// <summary>
        /// Replaced by each finished load of the type, so it describes the latest one.
        /// </summary>
        public AdInfo? LastLoadedAdInfo { get; set; }
        public string? AdUnitName { get; set; }
    }
}

[RootInstaller]
public sealed class AdsReportsInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<AdsMarketingAnalyticsService>().AsInterfaces().Single();
        // Bound under its own type as well, so other classes can ask for it directly and not only
        // by its interfaces.
        container.Bind<RewardedAdsAnalyticsService>().AsInterfaces().AsSelf().Single();
        container.Bind<RewardedAdsMetricsService>().AsInterfaces().Single();
    }
}
