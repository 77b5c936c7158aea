/*
 * Shows what KVTAds has loaded and tells the caller how it went. Videos and interstitials take the
 * same path: check that an advertisement exists and may be shown, count a missed opportunity if it
 * isn't loaded, else attach to OnComplete and show it. The overloads with a Task wrap the callback
 * versions. A banner that is asked for before the network has started is remembered and shown
 * later by ShowAwaitedBanner.
 */
using Nelvora.Game.Outside.Advertising;

namespace Nelvora.Game.Ads;

/// <summary>Videos, interstitials and the banner on the screen.</summary>
public sealed partial class KVTAds
{
    private const double SecondsBetweenVideos = 5;
    private const int NotAllowed = -1;

    /// <summary>
    /// Starts at -5 so that a video is allowed even when the clock stands at 0.
    /// </summary>
    private double _lastRewardedCalledFromClient = -SecondsBetweenVideos;
    private bool _bannerShouldShow, _bannerShown;
    private Action<float>? _bannerCallback;

    public bool IsRewardedAdLoaded() => RewardedAd?.IsLoaded() == true;
    public bool IsInterstitialAdLoaded() => InterstitialAd?.IsLoaded() == true;

    /// <summary>The callback gets whether the reward was earned.</summary>
    public void ShowRewardedVideo(Action<bool> onComplete, string rewardedPlace)
    {
        var now = GameHost.Current.Clock.UnscaledNow;
        // After a call at 10 seconds, one at 13 is refused and one at 15 passes. A refused call
        // doesn't prolong the pause.
        if (RewardedAd is not { } ad || now - _lastRewardedCalledFromClient < SecondsBetweenVideos)
        {
            onComplete(false);
            return;
        }
        // Set before the check for a loaded video, so a miss starts the pause as well.
        _lastRewardedCalledFromClient = now;
        if (!ad.IsLoaded())
        {
            Miss(AdUnitType.Rewarded, onComplete);
            return;
        }
        ad.OnComplete += isEarned =>
        {
            _adConditions.RewardedVideoDisplayed(isEarned);
            onComplete(isEarned);
        };
        ad.Show(rewardedPlace);
    }

    /// <summary>If there is no reward and no error, the player has closed the video, or wanted the next one too soon.</summary>
    public async Task<(bool IsEarned, AdError? Error)> ShowRewardedVideo(string rewardedPlace)
    {
        // The advertisement is remembered first, because the property may hold its successor by
        // the time the error is read. SetResult throws on a second call, so the callback may come
        // only once.
        var (ad, result) = (RewardedAd, new TaskCompletionSource<bool>());
        ShowRewardedVideo(result.SetResult, rewardedPlace);
        return (await result.Task, ad?.RewardedAdsError);
    }

    public void ShowInterstitial(Action<bool> onComplete, string trigger, bool ignoreConditions)
    {
        // ignoreConditions lifts only the pauses; an advertisement must still exist and be loaded.
        // A refusal here isn't counted as a missed opportunity.
        if (InterstitialAd is not { } ad || !ignoreConditions && !_adConditions.AreConditionsMet())
        {
            onComplete(false);
            return;
        }
        if (!ad.IsLoaded())
        {
            Miss(AdUnitType.Interstitial, onComplete);
            return;
        }
        ad.OnComplete += () =>
        {
            // Runs when the interstitial is over, so the pause until the next one counts from its
            // end.
            _adConditions.InterstitialDisplayed();
            onComplete(true);
        };
        ad.Show(trigger);
    }

    /// <summary>The same, and why it could not be shown.</summary>
    public Task<(bool IsShown, AdError? Error)> ShowInterstitialWithResult(string trigger)
    {
        // No advertisement at all gives a null error, unlike a refusal, which gives NotAllowed.
        if (InterstitialAd is not { } ad)
            return Task.FromResult((false, (AdError?)null));
        var result = new TaskCompletionSource<(bool, AdError?)>();
        ad.OnComplete += Succeed;
        ad.OnFailed += Fail;
        ShowInterstitial(
            isShown => Finish(isShown, isShown ? null : new AdError(NotAllowed, "it may not be shown now")),
            trigger,
            ignoreConditions: false);
        return result.Task;

        void Succeed() => Finish(isShown: true, error: null);
        void Fail(AdError error) => Finish(isShown: false, error);
        void Finish(bool isShown, AdError? error)
        {
            ad.OnComplete -= Succeed;
            ad.OnFailed -= Fail;
            // After a showing, both Succeed and the callback of ShowInterstitial get here. The
            // first result counts and TrySetResult ignores the second.
            result.TrySetResult((isShown, error));
        }
    }

    /// <summary>If the network hasn't started yet, the banner is shown as soon as it has.</summary>
    public void ShowBanner(Action<float>? onBannerDisplayed)
    {
        if (!_initComplete)
        {
            _bannerCallback = onBannerDisplayed;
            _bannerShouldShow = true;
            return;
        }
        // A banner that is already shown keeps its callback; the new one is dropped.
        if (_bannerAd == null || _bannerShown)
            return;
        _bannerShown = true;
        _bannerAd.OnAdShown = onBannerDisplayed;
        _bannerAd.Show();
    }

    public void HideBanner(bool fromOnLoad)
    {
        if (!_initComplete)
        {
            _bannerCallback = null;
            _bannerShouldShow = false;
            return;
        }
        // fromOnLoad lets the call through even when the banner doesn't count as shown.
        if (_bannerAd == null || !_bannerShown && !fromOnLoad)
            return;
        _bannerShown = false;
        _bannerAd.Hide(fromOnLoad);
    }

    private void ShowAwaitedBanner()
    {
        if (!_bannerShouldShow)
            return;
        // The request is taken out before it is carried out. _initComplete must be true by now, or
        // ShowBanner would merely store it again.
        var whoWaits = _bannerCallback;
        _bannerShouldShow = false;
        _bannerCallback = null;
        ShowBanner(whoWaits);
    }

    private void Miss(AdUnitType type, Action<bool> onComplete)
    {
        _services.KvtAnalytics.LogMissedOpportunity(type);
        _services.AppCycle.SendMissedOpportunity(type);
        onComplete(false);
    }
}
