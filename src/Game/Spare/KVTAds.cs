/*
 * Replaces and removes the banner and the interstitial, forgetting each ad once it is destroyed.
 */
using Nelvora.Game.Outside.Advertising;

namespace Nelvora.Game.Ads;

public partial class KVTAds
{
    public AdConditions GetAdConditions() => _adConditions;

    public void UpdateBannerAdUnit(string? adUnit)
    {
        // The old banner goes first in any case, so a null or empty unit leaves none.
        DestroyBanner();
        if (!string.IsNullOrEmpty(adUnit))
            _bannerAd = new MaxBanner(_services, adUnit, "banner");
    }

    public void DestroyBanner()
    {
        _bannerAd?.Destroy();
        _bannerAd = null;
    }

    public void DestroyInterstitial()
    {
        if (InterstitialAd is not { } ad)
            return;
        ad.Destroy();
        _adUnits[AdUnitType.Interstitial] = null;
    }
}
