using Nelvora.Game.Outside.Advertising;

namespace Nelvora.Game.Ads;

/// <summary>Tells the others what becomes of an interstitial.</summary>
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
        TellFinished(ad);
        SignalBus.Get<InterstitialAdsEndSignal>().Invoke(ad, CurrentPlacement);
        Complete();
    }
}
