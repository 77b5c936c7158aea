/*
 * Shows a rewarded video, or an interstitial in its place, and records the view. ShowAd refuses
 * when offline, waits for a video to load, asks GetInterstitialFallbackSource whether an
 * interstitial should replace it, and then shows one of the two. Both paths call Count only after
 * success, so a failed ad uses up none of the day's caps.
 */
namespace Nelvora.Game.Ads;

public sealed partial class RewardedAdsService
{
    private const string IsFallback = "is_fallback_to_inter";

    public async Task<(bool IsShown, RewardedAdsError Error)> ShowAd(string placementName, CancellationToken token)
    {
        if (offline is { IsEnable: true, IsOffline: true })
            return (false, RewardedAdsError.NoConnection);
        var isLoaded = await WaitUntilAdLoaded(placementName, token);
        if (GetInterstitialFallbackSource(isLoaded) is { } source)
            return await ShowInterstitialFallback(placementName, source);
        if (!isLoaded)
            return (false, RewardedAdsError.CantFindAd);
        ads.SetInterstitialEnrichmentParam(IsFallback, 0);
        var (isWatched, error) = await ads.ShowRewardedVideo(placementName);
        if (isWatched)
        {
            Count(placementName);
            _rewardedAdsPlacements.GetValueOrDefault(placementName)?.OnAdSuccessfullyWatched(daily);
        }
        // A null error gives NoError even if isWatched is false, so callers must look at IsShown
        // before they pay a reward.
        return (isWatched, error == null ? RewardedAdsError.NoError : RewardedAdsErrorUtils.MapError(error));
    }

    /// <summary>
    /// Null means that no interstitial replaces the video. With the toggle on, a loaded video with
    /// an eCPM of 5 loses to a loaded interstitial with 8, but wins if both have 5.
    /// </summary>
    private string? GetInterstitialFallbackSource(bool isRewardedLoaded) =>
        !toggles.GetToggle("rv_interstitial_fallback") ? null
        : !isRewardedLoaded ? "no_fill"
        : ads.IsInterstitialAdLoaded && ads.InterstitialAdCurrentEcpm > ads.RewardedAdCurrentEcpm ? "interstitial_higher_ecpm"
        : null;

    /// <summary>An interstitial shown instead of a video pays the same.</summary>
    private async Task<(bool IsShown, RewardedAdsError Error)> ShowInterstitialFallback(string placementName, string source)
    {
        ads.SetInterstitialEnrichmentParam(IsFallback, 1);
        SignalBus.Get<RvInterstitialFallbackSignal>().Invoke(new(source, ads.GetRewardedAdEnrichmentParams()));
        var (isShown, _) = await ads.ShowInterstitialAd(placementName);
        if (!isShown)
            return (false, RewardedAdsError.CantFindAd);
        Count(placementName);
        return (true, RewardedAdsError.NoError);
    }

    /// <summary>
    /// The view time must be stored along with the count: TryResetCaps clears the counts as long as
    /// no view falls into the current day.
    /// </summary>
    private void Count(string placementName)
    {
        daily.LastAdViewTime = time.ServerTimeInMilliseconds;
        daily.IncrementPlacementData(placementName);
        inLevel.IncreaseWatchCounter();
    }

    private async Task<bool> WaitUntilAdLoaded(string placementName, CancellationToken token)
    {
        token.ThrowIfCancellationRequested();
        if (ads.IsRewardedAdLoaded)
            return true;
        SignalBus.Get<RewardedAdsLoadingSignal>().Invoke(placementName);
        using var waits = CancellationTokenSource.CreateLinkedTokenSource(token);
        try
        {
            // Without settings the limit is 0 seconds. Either wait may end the race, so the result
            // is read from ads again afterwards.
            await Tasks.Race(Wait.Until(() => ads.IsRewardedAdLoaded, waits.Token), Wait.Seconds(_settings?.LoadingTimeInSeconds ?? 0, waits.Token));
        }
        finally
        {
            // Ends the wait that lost the race. In the finally block, the finished signal follows
            // the loading signal even if waiting throws.
            waits.Cancel();
            SignalBus.Get<RewardedAdsFinishedLoadingSignal>().Invoke();
        }
        return ads.IsRewardedAdLoaded;
    }
}
