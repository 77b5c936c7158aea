/*
 * Builds the events about advertisements: each starts with CreateEvent, is filled by AddParam and
 * leaves with Send. Events tied to a rewarded placement pass through WithRewardedAds, where the
 * bound IRewardedAdsKeys add their own parameters. The interstitial and rewarded impressions share
 * GetCommonAdImpressionStats, while SendAdImpression lists its own parameters and also lets the
 * economy parts add theirs. Meet has to run first, as it sets the lazy arrays and the game state
 * manager that are read here.
 */
using Core.Analytics;
using Nelvora.Core;
using Nelvora.Game.Analytics;
using Nelvora.Game.Outside.Advertising;
using Nelvora.Game.Screens;

namespace Modules.Core.Scripts.Stats;

/// <summary>Reports the advertisements that the player sees and clicks.</summary>
public sealed partial class AppCycleAnalyticsService
{
    /// <summary>Lazy: the features that bind these keys are made later than this service.</summary>
    private Lazy<IRewardedAdsKeys[]> _rewardedAds = null!;

    /// <summary>
    /// An empty placement falls back to the one in the advertisement: "" hands ad.NetworkPlacement
    /// to the rewarded keys, while "shop" is passed on as it is. The placement must not be null,
    /// since its length is read.
    /// </summary>
    public void SendAdClicked(AdInfo ad, string placement) => WithRewardedAds(
        CreateEvent("ad_clicked")
            .AddParam("ad_format", ad.AdFormat)
            .AddParam("game_state", GameStateName)
            .AddParam("ad_platform", "AppLovin")
            .AddParam("ad_source", ad.NetworkName)
            .AddParam("ad_id", ad.CreativeIdentifier),
        placement.Length > 0 ? placement : ad.NetworkPlacement).Send();

    public void SendFcmTokenReceivedStat(string token) => CreateEvent("fcm_token_received").AddParam("token", token).Send(flushImmediately: true);
    public void SendInterClicked() => CreateEvent("inter_click").Send();
    public void SendMissedOpportunity(AdUnitType type) => CreateEvent("missed_opportunity").AddParam("type", KVTAnalytics.GetAdType(type)).Send();

    public void SendInterstitialImpressionStat(AdInfo ad) => GetCommonAdImpressionStats("interstitial_impression", ad).Send();

    /// <param name="ad">The advertisement that was shown.</param>
    /// <param name="placement">The place that has offered it.</param>
    public void SendRewardedImpressionStat(AdInfo ad, string placement) => WithRewardedAds(
        GetCommonAdImpressionStats("rewarded_impression", ad)
            .AddParam("game_state", UIContainer.Instance?.menuManager.IsDailyMenuScreen == true ? nameof(GameState.DAILYQUEST) : GameStateName)
            .AddParam("ad_id", ad.CreativeIdentifier), placement).Send();

    /// <param name="adUnitName">Null if there is only one unit.</param>
    public void SendAdImpression(AdInfo ad, string placement, string? adUnitName, IReadOnlyDictionary<string, object?> enrichment)
    {
        // Two similar keys differ here: "ad_unit_name" holds the unit's identifier, while the
        // adUnitName argument goes out as "name", and only if it isn't null.
        var seen = WithRewardedAds(
            CreateEvent("ad_impression")
                .AddParam("ad_platform", "AppLovin")
                .AddParam("ad_source", ad.NetworkName)
                .AddParam("ad_unit_name", ad.AdUnitIdentifier)
                .AddParam("ad_format", ad.AdFormat)
                .AddParam("value", (float)ad.Revenue)
                .AddParam("currency", "USD")
                .AddParam("game_state", GameStateName)
                .AddParam("ad_id", ad.CreativeIdentifier)
                .AddParamIfNotNull("name", adUnitName),
            placement);
        // The economy parts change the event in place, so they have to run before Send. The
        // caller's enrichment comes after them.
        foreach (var part in _economy.Value)
            part.DecorateAdEvent(seen);
        seen.AddParams(enrichment).Send();
    }

    /// <summary>
    /// Takes the first bound entry only, and gives 0 if none is bound. The win screen events send
    /// it as "value".
    /// </summary>
    private double CurrentEcpm => _rewardedAds.Value.FirstOrDefault()?.CurrentEcpm ?? 0;

    /// <summary>
    /// Returns the same event that it was given, so that a caller can go on chaining. With nothing
    /// bound the event comes back unchanged, and a null placement is passed on as null.
    /// </summary>
    private IAnalyticsEvent WithRewardedAds(IAnalyticsEvent stat, string? placement)
    {
        foreach (var keys in _rewardedAds.Value)
            keys.GetAnalyticsPayload(stat, placement);
        return stat;
    }

    /// <summary>
    /// Leaves the event unsent, so that the rewarded impression can add more to it. The caller has
    /// to call Send.
    /// </summary>
    private IAnalyticsEvent GetCommonAdImpressionStats(string name, AdInfo ad) => CreateEvent(name)
        .AddParam("creative_id", ad.CreativeIdentifier).AddParam("network", ad.NetworkName).AddParam("placement_id", ad.NetworkPlacement)
        .AddParam("revenue", (float)ad.Revenue);
}
