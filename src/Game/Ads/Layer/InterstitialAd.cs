/*
 * Adds to full-screen advertisements the callbacks for an interstitial's end: OnComplete after a
 * showing, OnFailed when loading or displaying fails. After a showing or a failed display it also
 * asks the owner for a replacement.
 */
using Nelvora.Game.Outside.Advertising;

namespace Nelvora.Game.Ads;

/// <summary>An advertisement between two moments of the game. It pays nothing.</summary>
public abstract class InterstitialAd(AdServices services, AdRequest request) : FullScreenAd(services, AdUnitType.Interstitial, request)
{
    public Action? OnComplete { get; set; }
    public Action<AdError>? OnFailed { get; set; }

    protected sealed override string TypeName => AdUnitTypeHelper.Interstitial;

    protected void Complete()
    {
        _isLoaded = false;
        // Detached before the call, so each listener hears of one showing only. The reload comes
        // last, because the owner may then replace this object.
        var whoWaits = OnComplete;
        OnComplete = null;
        whoWaits?.Invoke();
        OnReloadNeeded?.Invoke();
    }

    protected override void OnAdFailedCallback(AdError error)
    {
        // Set before the listeners are told; AdUnitUpdate polls it to end its wait.
        _loadFailed = true;
        NotifyOfFailure(error);
    }

    protected override void OnAdDisplayFailedCallback(AdError error)
    {
        NotifyOfFailure(error);
        OnReloadNeeded?.Invoke();
    }

    protected override void UnregisterEvents()
    {
        base.UnregisterEvents();
        OnComplete = null;
        OnFailed = null;
    }

    private void NotifyOfFailure(AdError error)
    {
        OnAdFailed?.Invoke();
        OnFailed?.Invoke(error);
    }
}
