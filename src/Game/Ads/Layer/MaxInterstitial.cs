/*
 * Turns each callback of an interstitial into signals or statistics, adding the placement of the
 * current showing. When the advertisement closes, the finish is reported and the end signal sent
 * before Complete ends the showing.
 */
using Nelvora.Game.Outside.Advertising;

namespace Nelvora.Game.Ads;

/// <summary>Passes the network's callbacks about an interstitial on as signals.</summary>
public sealed class MaxInterstitial(AdServices services, AdRequest request) : InterstitialAd(services, request)
{
    protected override void OnMoPubShownEvent(AdInfo ad) =>
        Send<InterstitialAdsStartSignal, InterstitialAdsStartSignalPayload>(new(ad, CurrentPlacement, ConfigName, GetEnrichmentParams()));

    protected override void OnMoPubClickedEvent(AdInfo ad)
    {
        Services.KvtAnalytics.LogGenericEvent("inter_click");
        Services.AppCycle.SendInterClicked();
    }

    protected override void OnAdHidden(AdInfo ad)
    {
        NotifyOfFinish(ad);
        SignalBus.Get<InterstitialAdsEndSignal>().Invoke(ad, CurrentPlacement);
        Complete();
    }
}
