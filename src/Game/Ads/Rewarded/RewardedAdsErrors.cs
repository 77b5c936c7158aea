/*
 * Reduces the numeric codes of advertising errors to a few outcomes, and gives each outcome the
 * localization key and default text that the player sees.
 */
using Nelvora.Game.Outside.Advertising;

namespace Nelvora.Game.Ads;

public enum RewardedAdsError { Unspecified = 0, CantFindAd = 1, NoConnection = 2, NoError = 3 }

public static class RewardedAdsErrorUtils
{
    /// <summary>
    /// A null error also ends up as CantFindAd, because error?.Code is then null. A caller for whom
    /// null means success has to check first, as ShowAd does.
    /// </summary>
    public static RewardedAdsError MapError(AdError? error) => error?.Code switch
    {
        null or 204 or -24 or -5001 => RewardedAdsError.CantFindAd,
        -1000 or -1001 or -1009 => RewardedAdsError.NoConnection,
        _ => RewardedAdsError.Unspecified,
    };

    /// <summary>The message for the player; none if the player has caused the error.</summary>
    public static (string Key, string DefaultText) GetErrorLocalizationData(RewardedAdsError error) => error switch
    {
        RewardedAdsError.NoConnection => ("NO_INTERNET_WARNING", "No internet connection"),
        RewardedAdsError.CantFindAd => ("ads_error_cant_find_ad", "Can't find ad, please try again"),
        RewardedAdsError.Unspecified or RewardedAdsError.NoError => ("", ""),
    };
}
