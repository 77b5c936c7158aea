/*
 * Turns the network's news about one full-screen advertisement into calls that subclasses fill in,
 * and into signals for the rest of the game. The constructor starts the load, and Show puts the
 * result on the screen. News arrives through AdBase, which has already filtered it by type and
 * unit and updated Revenue and IsOnScreen. OnNews then picks the handler. For loading and
 * failures, the subclass and the owner's callbacks come first and the signal follows.
 */
using Nelvora.Game.Outside.Advertising;

namespace Nelvora.Game.Ads;

/// <summary>The common part of full-screen advertisements, except for what they report.</summary>
public abstract class FullScreenAd : AdBase
{
    private readonly IAdNetwork _network;
    private readonly Dictionary<string, object?> _enrichment;

    /// <summary>
    /// The base constructor subscribes to the network and the fields are set before Load, so that
    /// even an immediate answer finds them ready. TypeName is read here, before a subclass's
    /// constructor body has run, so it must not depend on anything set there.
    /// </summary>
    protected FullScreenAd(AdServices services, AdUnitType type, AdRequest request) : base(services.Network, type, request.AdUnit, request.ConfigName)
    {
        _network = services.Network;
        Services = services;
        _enrichment = request.Enrichment;
        services.Network.Load(type, AdUnit);
        Send<AdRequestedSignal, AdRequestedSignalPayload>(new(TypeName, request.Source, _enrichment));
    }

    protected AdServices Services { get; }
    protected abstract string TypeName { get; }

    /// <summary>The place or trigger that it was last shown for.</summary>
    public string CurrentPlacement { get; private set; } = "";

    /// <summary>The network knows best: it may have lost it since.</summary>
    public override bool IsLoaded() => _network.IsReady(AdUnit);

    /// <summary>
    /// Changes the dictionary that came with the request, not a copy. Whoever else holds it sees
    /// the new value, and later signals carry it.
    /// </summary>
    public override void SetEnrichmentParam(string key, object? value) => _enrichment[key] = value;
    public override Dictionary<string, object?> GetEnrichmentParams() => _enrichment;

    public virtual void Show(string placement)
    {
        CurrentPlacement = placement;
        ShowOnNetwork(placement);
    }

    protected virtual void OnAdLoadedCallback()
    {
        // The flags are set before the callback, so a listener that asks at once gets the new
        // state.
        _isLoaded = true;
        _loadFailed = false;
        OnAdLoaded?.Invoke();
    }

    protected abstract void OnAdFailedCallback(AdError error);

    /// <summary>The next one is asked for before the others hear of the failure.</summary>
    protected abstract void OnAdDisplayFailedCallback(AdError error);

    protected abstract void OnMoPubShownEvent(AdInfo ad);
    protected abstract void OnMoPubClickedEvent(AdInfo ad);
    protected abstract void OnAdHidden(AdInfo ad);
    protected virtual void OnMoPubReceivedRewardEvent(AdInfo ad) { }
    protected virtual void OnMoPubRevenuePaidEvent(AdInfo ad) { }

    protected sealed override void OnNews(AdNews news)
    {
        // A failure is passed on only if it carries an error. Moments without a case are ignored.
        switch (news)
        {
            case { Moment: AdMoment.Loaded }: OnMoPubLoadedEvent(news.Ad); break;
            case { Moment: AdMoment.LoadFailed, Error: { } error }: OnMoPubFailedEvent(error); break;
            case { Moment: AdMoment.DisplayFailed, Error: { } error }: OnMoPubDisplayFailedEvent(news.Ad, error); break;
            case { Moment: AdMoment.Displayed }: OnMoPubShownEvent(news.Ad); break;
            case { Moment: AdMoment.Clicked }: OnMoPubClickedEvent(news.Ad); break;
            case { Moment: AdMoment.Hidden }: OnAdHidden(news.Ad); break;
            case { Moment: AdMoment.RewardEarned }: OnMoPubReceivedRewardEvent(news.Ad); break;
            case { Moment: AdMoment.RevenuePaid }: OnMoPubRevenuePaidEvent(news.Ad); break;
        }
    }

    private void OnMoPubLoadedEvent(AdInfo ad)
    {
        // The owner may destroy this advertisement in its callback. The signal still goes out, as
        // it needs only fields that Destroy in AdBase leaves alone.
        OnAdLoadedCallback();
        Send<MaxAdsLoadedSignal, MaxAdsLoadedSignalPayload>(new(ad, TypeName, ConfigName, _enrichment));
    }

    private void OnMoPubFailedEvent(AdError error)
    {
        OnAdFailedCallback(error);
        Send<AdLoadFailedSignal, AdLoadFailedSignalPayload>(new(TypeName, ConfigName, error, _enrichment));
    }

    private void OnMoPubDisplayFailedEvent(AdInfo ad, AdError error)
    {
        OnAdDisplayFailedCallback(error);
        Send<AdFailedToShowSignal, AdFailedToShowSignalPayload>(new(TypeName, ad, error, ConfigName, _enrichment));
    }

    /// <summary>
    /// The duration counts from the call to ShowOnNetwork, so this only makes sense after Show.
    /// </summary>
    protected void NotifyOfFinish(AdInfo ad) => Send<AdFinishedSignal, AdFinishedPayload>(new(CalculateAdDuration(), TypeName, CurrentPlacement, ad));
}

/// <param name="ConfigName">What the configuration calls the unit.</param>
/// <param name="Source">Why it is asked for.</param>
public sealed record AdRequest(string AdUnit, string ConfigName, Dictionary<string, object?> Enrichment, string Source);
