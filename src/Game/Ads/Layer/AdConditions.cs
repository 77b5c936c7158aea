namespace Nelvora.Game.Ads;

/// <summary>Two interstitials don't follow each other too closely, and none follows a video that the player has asked for.</summary>
public sealed class AdConditions(IUserAdsInfoService userAdsInfoService)
{
    private const double SecondsAfterRewarded = 5;

    private double _lastInterstitialShownTime, _lastRewardedShownTime;

    private static double Now => GameHost.Current.Clock.UnscaledNow;

    public bool AreConditionsMet() =>
        Now >= _lastRewardedShownTime + SecondsAfterRewarded
        && Now > _lastInterstitialShownTime + userAdsInfoService.GetInterstitialIntervalSeconds();

    public void InterstitialDisplayed() => _lastInterstitialShownTime = Now;

    public void RewardedVideoDisplayed(bool completed)
    {
        if (completed)
            _lastRewardedShownTime = Now;
    }
}
