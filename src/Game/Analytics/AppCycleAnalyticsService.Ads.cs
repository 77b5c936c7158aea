using Nelvora.Game.GameLoop;
using Nelvora.Game.Outside.Advertising;

namespace Nelvora.Game.Analytics;

/// <summary>What advertisements the player sees and clicks.</summary>
public sealed partial class AppCycleAnalyticsService
{
    private static string GameStateName => $"{GameStateManager.Instance?.gameState}" is { Length: > 0 } name ? name : "unknown";

    public void SendAdClicked(AdInfo ad, string placement) => CreateEvent("ad_clicked")
        .AddParam("ad_format", ad.AdFormat).AddParam("game_state", GameStateName).AddParam("ad_platform", "AppLovin").AddParam("ad_source", ad.NetworkName)
        .AddParam("ad_id", ad.CreativeIdentifier).AddParam("placement", placement.Length > 0 ? placement : ad.NetworkPlacement).Send();

    public void SendInterClicked() => CreateEvent("inter_click").Send();
    public void SendMissedOpportunity(AdUnitType type) => CreateEvent("missed_opportunity").AddParam("type", KVTAnalytics.NameOf(type)).Send();

    public void SendInterstitialImpressionStat(AdInfo ad) => SendImpression("interstitial_impression", ad);
    public void SendRewardedImpressionStat(AdInfo ad) => SendImpression("rewarded_impression", ad);

    /// <param name="ad">Was shown.</param>
    /// <param name="adUnitName">Nothing while there is only one unit.</param>
    public void SendAdImpression(AdInfo ad, string? adUnitName, IReadOnlyDictionary<string, object?> enrichment) => CreateEvent("ad_impression")
        .AddParam("ad_platform", "AppLovin").AddParam("ad_source", ad.NetworkName).AddParam("ad_unit_name", ad.AdUnitIdentifier).AddParam("ad_format", ad.AdFormat)
        .AddParam("value", (float)ad.Revenue).AddParam("currency", "USD").AddParam("game_state", GameStateName).AddParam("ad_id", ad.CreativeIdentifier)
        .AddParamIfNotNull("name", adUnitName).AddParams(enrichment).Send();

    private void SendImpression(string name, AdInfo ad) => CreateEvent(name)
        .AddParam("creative_id", ad.CreativeIdentifier).AddParam("network", ad.NetworkName).AddParam("placement_id", ad.NetworkPlacement)
        .AddParam("revenue", (float)ad.Revenue).Send();
}
