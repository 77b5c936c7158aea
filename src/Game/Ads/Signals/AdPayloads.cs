/*
 * Holds the data that advertisement signals carry, from the request through loading and showing to
 * the end. The records keep a reference to the Enrichment dictionary they are given, so a later
 * change to it shows in the payload too.
 */
using Nelvora.Game.Outside.Advertising;

namespace Nelvora.Game.Ads;

/// <param name="Type">"rewarded" or "interstitial", here and below.</param>
/// <param name="Source">Why it was asked for.</param>
/// <param name="Enrichment">Additional data about the advertisement for statistics, here and below.</param>
public sealed record AdRequestedSignalPayload(string Type, string Source, Dictionary<string, object?> Enrichment);

public sealed record AdLoadFailedSignalPayload(string Type, string AdUnitName, AdError Error, Dictionary<string, object?> Enrichment);
/// <summary>
/// Serves two signals, the offer becoming visible and the click on it. Rewarded buttons put their
/// placement key into ImpressionSource.
/// </summary>
public sealed record AdSlotCreatedSignalPayload(string Type, string ImpressionSource);
public sealed record AdFailedToShowSignalPayload(
    string Type, AdInfo AdInfo, AdError Error, string AdUnitName, Dictionary<string, object?> Enrichment);
public sealed record AdEarnedRewardSignalPayload(AdInfo AdInfo, string Placement, Dictionary<string, object?> Enrichment);
public sealed record AdWinnerConfirmedSignalPayload(string Type, Dictionary<string, object?> Enrichment);
public sealed record MaxAdsLoadedSignalPayload(
    AdInfo AdInfo, string ImpressionSource, string ConfigurationName, Dictionary<string, object?> Enrichment);
public sealed record RewardedAdsHiddenPayload(bool IsCompleted, AdInfo Info, string Placement);
public sealed record RvInterstitialFallbackPayload(string Source, Dictionary<string, object?> RvEnrichmentParams);
public sealed record InterstitialAdsStartSignalPayload(AdInfo AdInfo, string Trigger, string AdUnitName, Dictionary<string, object?> Enrichment);

/// <param name="Duration">In seconds.</param>
public sealed record AdFinishedPayload(float Duration, string Type, string Trigger, AdInfo AdInfo);

/// <summary>
/// Filled through an initializer when an error tooltip is shown. Type is the name of the
/// RewardedAdsError here, not the kind of advertisement as in the records above.
/// </summary>
public sealed class RewardedAdsErrorAnalyticsPayload
{
    public string PlacementName = "", Type = "";
}
