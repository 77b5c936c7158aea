/*
 * Decides on the game's side whether a banner or an advertisement between levels may be asked for,
 * and hands the request to KVTAds. Receive has to run first, because it fills the fields that the
 * other methods use and subscribes to banner and network news. ShowInter and ShowBanner check
 * their conditions, while ShowRewardedVideo and ShowInterstitialAd pass straight through. The
 * field showBanner keeps the last wish, so that OnBannerLoaded can hide a banner that finishes
 * loading after it was no longer wanted.
 */
using Core.Event;
using Data.DataBaseNS;
using Nelvora.Core;
using Nelvora.Game.Outside.Advertising;

namespace Nelvora.Game.Ads;

/// <summary>
/// The game's side of all advertisements. New code asks for <see cref="IAdsManager"/>. Where no services reach it, it shows nothing.
/// </summary>
public sealed class AdsManager : Ostrel.Patterns.Singleton.SceneSingleton<AdsManager>
{
    private IBannerService bannerService = null!;
    private IUserAdsInfoService _userAdsInfoService = null!;
    private KVTAds _kvtAds = null!;
    private bool showBanner;

    /// <summary>Raised when a video has become available or unavailable.</summary>
    public event Action<bool>? OnAdAvailable;

    /// <summary>The number of requested interstitials in this run.</summary>
    public int InterRequestCount { get; private set; }
    public bool IsRewardedReady { get; private set; }

    [Inject]
    public void Receive(KVTAds ads, IBannerService banners, IUserAdsInfoService userAdsInfo, IAdNetwork network)
    {
        _kvtAds = ads;
        bannerService = banners;
        _userAdsInfoService = userAdsInfo;
        EventManager.OnBannerLoaded += OnBannerLoaded;
        network.Told += OnNetworkNews;
        // Both subscriptions are undone at the end; otherwise the events would keep this object
        // reachable and go on calling it.
        AtEnd(() =>
        {
            EventManager.OnBannerLoaded -= OnBannerLoaded;
            network.Told -= OnNetworkNews;
        });
    }

    public Task<(bool IsEarned, AdError? Error)> ShowRewardedVideo(string rewardedPlace) =>
        _kvtAds.ShowRewardedVideo(rewardedPlace);

    public void ShowRewardedVideo(Action<bool> onComplete, string rewardedPlace) => _kvtAds.ShowRewardedVideo(onComplete, rewardedPlace);

    public Task<(bool IsShown, AdError? Error)> ShowInterstitialAd(string trigger) =>
        _kvtAds.ShowInterstitialWithResult(trigger);

    public bool IsRewardedAdLoaded() => _kvtAds.IsRewardedAdLoaded();
    public bool IsInterstitialAdLoaded() => _kvtAds.IsInterstitialAdLoaded();
    /// <summary>
    /// Revenue is read only while an ad is loaded, so the exclamation mark relies on
    /// IsRewardedAdLoaded being true only when RewardedAd is set.
    /// </summary>
    public double RewardedAdCurrentEcpm() => IsRewardedAdLoaded() ? _kvtAds.RewardedAd!.Revenue : 0;
    public double InterstitialAdCurrentEcpm() => IsInterstitialAdLoaded() ? _kvtAds.InterstitialAd!.Revenue : 0;
    public void SetInterstitialEnrichmentParam(string key, object? value) => _kvtAds.InterstitialAd?.SetEnrichmentParam(key, value);
    public Dictionary<string, object?> GetRewardedAdEnrichmentParams() => _kvtAds.RewardedAd?.GetEnrichmentParams() ?? [];

    /// <summary>Shows an advertisement between two levels. Returns true if one was asked for; the network decides whether it comes.</summary>
    public bool ShowInter(bool ignoreConditions)
    {
        if (!_userAdsInfoService.ShouldRequestInter() || PlayerData.NoAdsPurchased)
            return false;
        // Counted before the level checks, so requests at low levels also move the interval on,
        // while those refused above don't. With an interval of 3, requests 3, 6 and 9 can pass,
        // but 4 and 5 can't. An interval of 0 is refused before the remainder is taken, which
        // would divide by zero.
        InterRequestCount++;
        if (PlayerData.Progress < GameSettingsData.FirstInterLevel
            || GameSettingsData.InterLevelInterval <= 0 || InterRequestCount % GameSettingsData.InterLevelInterval != 0
            || !HasPlayedEnoughInThisSession())
            return false;
        _kvtAds.ShowInterstitial(static _ => { }, "", ignoreConditions);
        return true;
    }

    public void ShowBanner(GameState targetGameState)
    {
        if (!bannerService.GetIsBannerOpenByGameState(targetGameState)
            || !_userAdsInfoService.ShouldRequestBanner()
            || PlayerData.NoAdsPurchased)
            return;
        // Set before the call, so that a load that finishes during it already finds the banner
        // wanted.
        showBanner = true;
        _kvtAds.ShowBanner(static _ => { });
    }

    public void HideBanner(bool fromOnLoaded)
    {
        showBanner = false;
        _kvtAds.HideBanner(fromOnLoaded);
    }

    /// <summary>Later sessions may ask for fewer levels. An empty table asks for none.</summary>
    private static bool HasPlayedEnoughInThisSession()
    {
        // Session 1 reads the first entry, and sessions past the end of the table read the last.
        // With entries 5 and 3, session 1 takes 5 and session 4 takes 3. The comparison is strict,
        // so an entry of 5 needs a progress of at least 6 since the session began.
        var levels = InterstitialData.Config.doNotShowInterUntilPlayNLevelBySessions;
        return levels.Length == 0
            || levels[Math.Clamp(PlayerData.SessionCount - 1, 0, levels.Length - 1)] < PlayerData.Progress - PlayerData.ProgressAtSessionStart;
    }

    private void OnBannerLoaded()
    {
        if (!showBanner)
            HideBanner(fromOnLoaded: true);
    }

    private void OnNetworkNews(AdNews news)
    {
        if (news is { Type: AdUnitType.Rewarded, Moment: AdMoment.Loaded or AdMoment.Hidden })
            OnAdAvailable?.Invoke(IsRewardedReady = news.Moment == AdMoment.Loaded);
    }
}
