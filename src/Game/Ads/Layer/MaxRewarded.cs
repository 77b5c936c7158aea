/*
 * Turns the callbacks of a rewarded video into signals and statistics, and tells the waiting
 * caller whether the reward was earned. The reward callback reports success at once; closing the
 * video reports the remembered result and asks for the next video.
 */
using Nelvora.Game.Outside.Advertising;

namespace Nelvora.Game.Ads;

/// <summary>Passes the network's callbacks about a video on as signals.</summary>
public sealed class MaxRewarded(AdServices services, AdRequest request) : RewardedAd(services, request)
{
    /// <summary>
    /// Belongs to one showing: set by the reward callback, read on closing, and then reset.
    /// </summary>
    private bool _receivedReward;

    protected override void OnMoPubShownEvent(AdInfo ad) => SignalBus.Get<RewardedAdsStartedSignal>().Invoke(ad, CurrentPlacement);
    protected override void OnMoPubClickedEvent(AdInfo ad) => Services.AppCycle.SendAdClicked(ad, CurrentPlacement);

    protected override void OnMoPubReceivedRewardEvent(AdInfo ad)
    {
        _receivedReward = true;
        Complete(true);
        SignalBus.Get<RewardedAdFinishedSignal>().Invoke(ad, CurrentPlacement);
        Send<AdEarnedRewardSignal, AdEarnedRewardSignalPayload>(new(ad, CurrentPlacement, GetEnrichmentParams()));
    }

    protected override void OnAdHidden(AdInfo ad)
    {
        NotifyOfFinish(ad);
        Engine.Hosting.Log.Info($"Received Reward: {_receivedReward}");
        // After an earned reward the waiting caller was already told and removed, so this reaches
        // nobody. It matters when the video is closed early: the caller then gets false.
        Complete(_receivedReward);
        Send<RewardedAdsHiddenSignal, RewardedAdsHiddenPayload>(new(_receivedReward, ad, CurrentPlacement));
        // Reset only after the signal has carried it, and before the reload, so that the next
        // showing starts without a reward.
        _receivedReward = false;
        OnReloadNeeded?.Invoke();
    }

    protected override void OnMoPubRevenuePaidEvent(AdInfo ad)
    {
        Services.AppCycle.SendRewardedImpressionStat(ad, CurrentPlacement);
        // The configuration name is sent only when several units are in use; otherwise it is null.
        Services.AppCycle.SendAdImpression(ad, CurrentPlacement, Services.HasSeveralUnits ? ConfigName : null, GetEnrichmentParams());
        Services.Marketing.SendAdImpression((float)ad.Revenue, ad.AdFormat);
        Services.GameAnalytics.SendAdImpression((float)ad.Revenue, "USD");
    }
}
