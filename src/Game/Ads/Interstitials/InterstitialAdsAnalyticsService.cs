/*
 * Turns the signals about interstitials into analytics events. InitializeAsync subscribes to the
 * start, end and error of an ad and to the start of a level, and wraps each handler in Guard, so
 * that a failed report is logged and doesn't disturb the game. The handlers build their event and
 * pass it to Send, which adds the state of IInterstitialAdsService. A level start also reports,
 * once, that interstitials have become active for the player.
 */
using Core.Analytics;
using FeatureToggles.Runtime;
using Modules.Core.Scripts.Stats;
using Modules.HoleGame.Runtime.Data;
using Nelvora.Core.Texts;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Outside.Advertising;

namespace Nelvora.Game.Ads;

/// <summary>Reports which interstitials were shown, and why others weren't.</summary>
public sealed class InterstitialAdsAnalyticsService(
    EventMaker events, IInterstitialAdsService interstitialAdsService, IGameStateManager gameStateManager, ILogger logger,
    IConfigDefaultsService configDefaults, MarketingAnalyticsService marketing, GameAnalyticsService gameAnalytics)
    : AnalyticsServiceBase(events)
{
    private const string Type = "interstitial_ad", Currency = "USD";

    public override Task InitializeAsync()
    {
        Listen<InterstitialAdsStartSignal>((InterstitialAdsStartSignalPayload ad) => Guard(() => OnStart(ad)));
        Listen<InterstitialAdsEndSignal>(
            (AdInfo _, string trigger) => Guard(() => Send(CreateEvent("ad_closed").AddParam("type", Type).AddParam("impression_source", trigger))));
        Listen<InterstitialAdsErrorSignal>((InterstitialAdsError error, InterstitialAdTrigger trigger) => Guard(() => OnError(error, trigger)));
        Listen<HoleGameLevelStartedSignal>((HoleGameLevelState _) => Guard(OnLevelStarted));
        return Task.CompletedTask;
    }

    private void OnStart(InterstitialAdsStartSignalPayload ad)
    {
        // The event below gets the revenue in full precision; the rounded float is for the two
        // other services.
        var (info, revenue) = (ad.AdInfo, (float)ad.AdInfo.Revenue);
        Send(
            CreateEvent("ad_impression")
                .AddParam("ad_platform", "AppLovin")
                .AddParam("ad_source", info.NetworkName)
                .AddParam("ad_id", info.CreativeIdentifier)
                .AddParam("currency", Currency)
                .AddParam("value", info.Revenue)
                .AddParam("game_state", $"{gameStateManager.GameState}")
                .AddParam("type", Type)
                .AddParam("impression_source", ad.Trigger)
                .AddParam("ad_unit_name", info.AdUnitIdentifier)
                .AddParamIfNotNull("name", configDefaults.GetToggle("multiple_ad_units_enabled") ? ad.AdUnitName : null)
                .AddParams(ad.Enrichment));
        // These two come after the event. If building or sending it throws, Guard ends the whole
        // handler and neither of them is told.
        marketing.SendAdImpression(revenue, info.AdFormat);
        gameAnalytics.SendAdImpression(revenue, Currency);
    }

    private void OnError(InterstitialAdsError error, InterstitialAdTrigger trigger)
    {
        // Sorts the reasons into three groups. Obstacles such as a missing connection are errors,
        // pauses and frequency are reported as not shown, and null means that nothing is sent. For
        // example, CooldownLastPurchase gives "interstitial_ad_not_shown", but BelowUnlockLevel
        // gives no event, so players below the unlock level don't add to the numbers.
        var name = error switch
        {
            InterstitialAdsError.Unspecified or InterstitialAdsError.FeatureDisabled
                or InterstitialAdsError.NoNetworkConnection or InterstitialAdsError.CantFindAd
                or InterstitialAdsError.NoAdsPack or InterstitialAdsError.ConfigNotLoaded or InterstitialAdsError.AdShowFailed =>
                "interstitial_ads_error",
            InterstitialAdsError.FrequencyNotMet or InterstitialAdsError.CooldownLastInterstitial or InterstitialAdsError.CooldownLastRewarded
                or InterstitialAdsError.CooldownLastPurchase => "interstitial_ad_not_shown",
            InterstitialAdsError.NoError or InterstitialAdsError.BelowUnlockLevel
                or InterstitialAdsError.Canceled or InterstitialAdsError.NotSupportedTrigger => null,
        };
        if (name != null)
            Send(CreateEvent(name).AddParam("reason", error.GetEnumMemberValue()).AddParam("impression_source", trigger.GetEnumMemberValue()));
    }

    private void OnLevelStarted()
    {
        // The pattern also fails on null, so without data nothing is reported.
        if (interstitialAdsService.GetAnalyticsData() is not { InterstitialAdsActivated: true, ActivationAnalyticReported: false })
            return;
        // This inner Guard catches a failed send, so the next line still marks the activation as
        // reported. Without the mark, the event would go out again at every level start.
        Guard(() => Send(CreateEvent("interstitial_ads_activated")));
        interstitialAdsService.SetAnalyticsData();
    }

    private void Send(IAnalyticsEvent stat)
    {
        // Read at the moment of sending, so the counter is the one that holds then, not the one
        // from when the signal was raised. Events must go through here to carry these three
        // values.
        var data = interstitialAdsService.GetAnalyticsData();
        stat.AddParam("min_level", data.UnlockLevel)
            .AddParam("interstitial_ads_counter", data.InterstitialAdsCounter)
            .AddParam("configuration_name", data.ConfigurationName)
            .Send();
    }

    /// <summary>
    /// Covers only what runs before the action returns; work that a report leaves running in the
    /// background isn't caught.
    /// </summary>
    private void Guard(Action report)
    {
        try
        {
            report();
        }
        catch (Exception error)
        {
            logger.Error($"{error}");
        }
    }
}
