/*
 * Defines the banner and its version for the network. Creating a MaxBanner also creates the banner
 * in the network; Show and Hide then switch it, and IsShowing remembers the state. News from the
 * network arrives in OnNews, and a finished load goes on to OnAdLoadedCallback, which tells the
 * waiting caller and the rest of the game.
 */
using Core.Event;
using Modules.Core.Scripts.Stats;
using Nelvora.Game.Outside.Advertising;

namespace Nelvora.Game.Ads;

/// <summary>A strip at the lower edge. It is made once, and then shown and hidden.</summary>
public abstract class BannerAd(IAdNetwork network, string adUnit, string configName) : AdBase(network, AdUnitType.Banner, adUnit, configName)
{
    private const float Height = 50;

    /// <summary>Called once when the banner is shown, with its height.</summary>
    public Action<float>? OnAdShown { get; set; }

    protected bool IsShowing { get; private set; }

    public virtual void Show() => IsShowing = true;
    public virtual void Hide(bool fromOnLoad) => IsShowing = false;

    public override void Destroy()
    {
        IsShowing = false;
        base.Destroy();
    }

    protected void OnAdLoadedCallback()
    {
        // Cleared before the call, so a callback that sets OnAdShown again doesn't lose its new
        // value, and a later load doesn't call the old one twice.
        var whoWaits = OnAdShown;
        OnAdShown = null;
        whoWaits?.Invoke(Height);
        EventManager.InvokeOnBannerLoaded();
    }

    protected override void UnregisterEvents()
    {
        // Drops a caller that still waits, so that it isn't called for a banner that is gone.
        base.UnregisterEvents();
        OnAdShown = null;
    }
}

public sealed class MaxBanner : BannerAd
{
    private readonly IAdNetwork _network;
    private readonly AppCycleAnalyticsService _analytics;

    public MaxBanner(AdServices services, string adUnit, string configName) : base(services.Network, adUnit, configName)
    {
        _network = services.Network;
        _analytics = services.AppCycle;
        _network.CreateBanner(adUnit);
    }

    public override void Show()
    {
        base.Show();
        _network.ShowBanner(AdUnit);
    }

    public override void Hide(bool fromOnLoad)
    {
        // A banner that isn't marked as showing is left alone, except when the call comes from
        // loading: then the network is told to hide it in any case. IsShowing is read before the
        // base method resets it.
        if (IsShowing || fromOnLoad)
            _network.HideBanner(AdUnit);
        base.Hide(fromOnLoad);
    }

    public override void Destroy()
    {
        if (IsShowing)
            _network.DestroyBanner(AdUnit);
        base.Destroy();
    }

    protected override void OnNews(AdNews news)
    {
        switch (news.Moment)
        {
            case AdMoment.Loaded: OnAdLoadedCallback(); break;
            case AdMoment.LoadFailed: OnAdFailed?.Invoke(); break;
            case AdMoment.Clicked: _analytics.SendAdClicked(news.Ad, ""); break;
        }
    }
}
