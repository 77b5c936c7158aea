/*
 * Passes each revenue report from the network on to the analytics services. It finds the type by
 * comparing the unit with the advertisements that KVTAds holds at that moment.
 */
using Data.DataBaseNS;
using Nelvora.Game.Outside.Advertising;

namespace Nelvora.Game.Ads;

/// <summary>Adds up the revenue from the network.</summary>
public sealed class AdAnalytics(KVTAds ads, AdServices services)
{
    public void SendAdRevenuePaidEvent(AdInfo ad)
    {
        // && binds before ||. With the no-ads purchase, only the current rewarded unit passes. A
        // unit that TypeOf doesn't recognise is dropped in either case.
        if (PlayerData.NoAdsPurchased && ad.AdUnitIdentifier != ads.RewardedAd?.AdUnit || TypeOf(ad.AdUnitIdentifier) is not { } type)
            return;
        services.KvtAnalytics.LogImpression(type, ad, rewardedPlace: "");
        if (type == AdUnitType.Interstitial)
            services.AppCycle.SendInterstitialImpressionStat(ad);
        services.KvtAnalytics.LogRealtimeRevenue(ad.Revenue);
        services.KvtAnalytics.LogRealtimeRevenueGross(ad.Revenue);
    }

    /// <summary>Null if the advertisement was replaced in the meantime.</summary>
    private AdUnitType? TypeOf(string adUnit) =>
        adUnit == ads.BannerAd?.AdUnit ? AdUnitType.Banner
        : adUnit == ads.InterstitialAd?.AdUnit ? AdUnitType.Interstitial
        : adUnit == ads.RewardedAd?.AdUnit ? AdUnitType.Rewarded
        : null;
}
