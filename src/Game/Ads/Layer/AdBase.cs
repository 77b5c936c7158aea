using Core;
using Nelvora.Game.Outside.Advertising;

namespace Nelvora.Game.Ads;

/// <summary>
/// One attempt to load one advertisement. It starts at once and is never repeated: when the advertisement was shown or
/// couldn't be loaded, the owner gets a new object.
/// </summary>
public abstract class AdBase
{
    protected bool _isLoaded, _loadFailed;

    private readonly IAdNetwork _network;
    private readonly AdUnitType _type;
    private DateTime _adShowStartTime;

    protected AdBase(IAdNetwork network, AdUnitType type, string adUnit, string configName)
    {
        _network = network;
        _type = type;
        AdUnit = adUnit;
        ConfigName = configName;
        network.Told += Hear;
    }

    public Action? OnAdLoaded { get; set; }
    public Action? OnAdFailed { get; set; }
    public Action? OnReloadNeeded { get; set; }
    public string AdUnit { get; }
    public string ConfigName { get; }
    public double Revenue { get; private set; }

    /// <summary>An advertisement on the screen must not be removed.</summary>
    public bool IsOnScreen { get; private set; }

    public virtual bool IsLoaded() => _isLoaded;
    public bool IsLoadedWithRevenue() => _isLoaded;
    public bool IsLoadFailed() => _loadFailed;

    public virtual void SetEnrichmentParam(string key, object? value) { }
    public virtual Dictionary<string, object?> GetEnrichmentParams() => [];

    /// <summary>Removes all listeners.</summary>
    public virtual void Destroy()
    {
        OnReloadNeeded = null;
        UnregisterEvents();
    }

    /// <summary>How long it has been on the screen, in seconds.</summary>
    protected float CalculateAdDuration() => (float)(DeviceClock.UtcNow - _adShowStartTime).TotalSeconds;

    protected virtual void UnregisterEvents()
    {
        OnAdLoaded = OnAdFailed = null;
        _network.Told -= Hear;
    }

    protected void ShowOnNetwork(string placement)
    {
        _adShowStartTime = DeviceClock.UtcNow;
        IsOnScreen = true;
        _network.Show(_type, AdUnit, placement);
    }

    protected abstract void OnNews(AdNews news);

    protected static void Send<TSignal, T>(T payload) where TSignal : Signal<T>, new() => SignalBus.Get<TSignal>().Invoke(payload);

    private void Hear(AdNews news)
    {
        if (news.Type != _type || news.Ad.AdUnitIdentifier != AdUnit)
            return;
        if (news.Moment == AdMoment.Loaded)
            Revenue = news.Ad.Revenue;
        if (news.Moment is AdMoment.Hidden or AdMoment.DisplayFailed)
            IsOnScreen = false;
        OnNews(news);
    }
}
