using Nelvora.Game.Outside.Advertising;

namespace Nelvora.Game.Ads;

/// <summary>A video that pays a reward for watching it to its end. The result is reported once for each showing.</summary>
public abstract class RewardedAd(AdServices services, AdRequest request) : FullScreenAd(services, AdUnitType.Rewarded, request)
{
    public Action<bool>? OnComplete { get; set; }

    /// <summary>Why it couldn't be loaded or shown, until there is one again.</summary>
    public AdError? RewardedAdsError { get; private set; }

    protected sealed override string TypeName => AdUnitTypeHelper.Rewarded;

    public override void Show(string placement)
    {
        _isLoaded = false;
        RewardedAdsError = null;
        base.Show(placement);
    }

    protected void Complete(bool complete)
    {
        _isLoaded = false;
        var whoWaits = OnComplete;
        OnComplete = null;
        whoWaits?.Invoke(complete);
    }

    protected override void OnAdFailedCallback(AdError error)
    {
        RewardedAdsError = error;
        _loadFailed = true;
        OnAdFailed?.Invoke();
    }

    protected override void OnAdDisplayFailedCallback(AdError error)
    {
        RewardedAdsError = error;
        Complete(false);
        OnReloadNeeded?.Invoke();
    }

    protected override void UnregisterEvents()
    {
        base.UnregisterEvents();
        OnComplete = null;
    }
}
