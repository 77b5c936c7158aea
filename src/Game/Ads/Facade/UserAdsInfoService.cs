/*
 * Answers from the configuration whether a player gets rewarded videos, interstitials and banners.
 * UserAdsInfoService takes the three flags from a single segment of UserAdsInfoConfigData, and
 * AdsManager asks it before it requests an interstitial or a banner.
 */
using Data.DataBaseNS;

namespace Data.DataBaseNS
{
    public enum ActiveFinancialUserSegment { Normal = 0, Dynamic = 1 }

    public sealed class UserSegmentAdsData
    {
        /// <summary>
        /// A new segment allows the three kinds; a kind is refused only once its flag is false.
        /// </summary>
        public bool shouldShowRewarded = true, shouldShowInter = true, shouldShowBanner = true;
    }

    /// <summary>Which advertisements players get, depending on what they have spent. Only the values for silver are used.</summary>
    public sealed class UserAdsInfoConfigDataModel : DataModel
    {
        public ActiveFinancialUserSegment activeFinancialUserSegment = ActiveFinancialUserSegment.Dynamic;
        public UserSegmentAdsData poor = new(), dolphin = new(), whale = new(),
            gold = new(), silver = new(), bronze = new(), wood = new(), nonPaying = new();
    }

    [Configured("UserAdsInfoConfigData")]
    [LoadedAtStart(70)]
    public sealed class UserAdsInfoConfigData : ConfigurationData<UserAdsInfoConfigDataModel, UserAdsInfoConfigData>;
}

namespace Nelvora.Game.Ads
{
    /// <summary>Whether the player gets advertisements at all, by their kind.</summary>
    public interface IUserAdsInfoService
    {
        bool ShouldRequestRewarded();
        bool ShouldRequestInter();
        bool ShouldRequestBanner();
        int GetInterstitialIntervalSeconds();
    }

    public sealed class UserAdsInfoService : IUserAdsInfoService
    {
        /// <summary>
        /// Looked up at each question instead of being kept in a field, so the answer follows the
        /// model that is current at that moment.
        /// </summary>
        private static UserSegmentAdsData Segment => UserAdsInfoConfigData.Instance.model.silver;

        public bool ShouldRequestRewarded() => Segment.shouldShowRewarded;
        public bool ShouldRequestInter() => Segment.shouldShowInter;
        public bool ShouldRequestBanner() => Segment.shouldShowBanner;
        /// <summary>
        /// Comes from the general game settings, so changing a segment doesn't change it.
        /// </summary>
        public int GetInterstitialIntervalSeconds() => GameSettingsData.InterstitialIntervalSeconds;
    }
}
