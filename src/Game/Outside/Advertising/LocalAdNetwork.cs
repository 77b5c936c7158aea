/*
 * Plays the part of an advertisement network inside the game. Load and CreateBanner start Search,
 * which calls Find until it succeeds or retries are switched off. A found video is kept in _ready,
 * at most one per unit, until Show takes it out and opens an AdWindow. Banners have their own
 * component, which is created hidden and then switched on and off. Outcomes reach the listeners of
 * Told by way of Notify. Initialize only brings about Initialized; loading does not wait for it.
 */
using System.Globalization;
using Nelvora.Engine.Devices;

namespace Nelvora.Game.Outside.Advertising;

/// <summary>
/// The network as far as this machine has it: after a moment an advertisement is ready, and it shows scenes of the game itself.
/// While the service "ads" fails, there is none.
/// </summary>
public sealed class LocalAdNetwork(OutsideServices outside) : IAdNetwork
{
    public const string Service = "ads", LowestPrice = "jC7Fp", NoRetries = "disable_auto_retries";

    private const float SecondsToStart = 0.3f, SecondsToLoad = 1.5f, LongestPause = 64;
    private const int NoFill = 204, NotReady = -24, NoConnection = -1009;

    private readonly Dictionary<string, AdInfo> _ready = [];
    private readonly Dictionary<string, AdBanner> _banners = [];
    /// <summary>
    /// Wishes per unit, read back by Search for the retries and by LowestPriceFor for the price. A
    /// later value replaces an earlier one.
    /// </summary>
    private readonly Dictionary<(string AdUnit, string Key), string> _wishes = [];
    private readonly HashSet<string> _searched = [];

    /// <summary>Each place goes through all scenes in turn. Where it begins changes from start to start.</summary>
    private readonly Dictionary<string, int> _scenes = [];

    public event Action<AdNetworkConfiguration>? Initialized;
    public event Action<AdNews>? Told;

    private bool IsFailing => outside.Failing.Contains(Service);

    /// <summary>This network needs no connection itself, but a test can switch it off.</summary>
    private static bool IsCutOff => GameHost.Current.Part<DeviceServices>().ForcedReachability == Reachability.None;

    public void SetUserConsent(bool hasConsent) => outside.Report(Service, "consent", hasConsent);
    public void SetDoNotSell(bool mayNotSell) => outside.Report(Service, "do not sell", mayNotSell);

    /// <summary>The local network needs no key.</summary>
    public void SetSdkKey(string key) { }

    public void SetUserId(string userId) => outside.Report(Service, "user", userId);
    public void SetExtraParameter(string key, string value) => outside.Report(Service, key, value);

    /// <summary>Its scenes are always silent.</summary>
    public void SetMuted(bool isMuted) { }

    public void SetExtraParameter(string adUnit, string key, string value) => _wishes[(adUnit, key)] = value;

    public void Initialize(string[] adUnits) => Start().Forget();

    public void Load(AdUnitType type, string adUnit) => Search(type, adUnit).Forget();

    public bool IsReady(string adUnit) => _ready.ContainsKey(adUnit);

    public void Show(AdUnitType type, string adUnit, string placement)
    {
        // Remove comes first, so an advertisement is used up even when the service is failing, and
        // the unit then needs a new Load.
        if (!_ready.Remove(adUnit, out var ad) || IsFailing)
        {
            Notify(type, AdMoment.DisplayFailed, new AdInfo { AdUnitIdentifier = adUnit }, new AdError(NotReady, "there is nothing to show"));
            return;
        }
        var window = AdWindow.For(ad.CreativeIdentifier, paysReward: type == AdUnitType.Rewarded);
        // The window raises Earned before Closed, so RewardEarned is told before Hidden. A video
        // that is left early tells only Hidden.
        window.Earned += () => Notify(type, AdMoment.RewardEarned, ad);
        window.Closed += () => Notify(type, AdMoment.Hidden, ad);
        GameHost.Current.World.Add(window.Whole);
        Notify(type, AdMoment.Displayed, ad);
        Notify(type, AdMoment.RevenuePaid, ad);
    }

    public void CreateBanner(string adUnit)
    {
        var banner = _banners[adUnit] = new AdBanner();
        banner.SceneObject.Active = false;
        GameHost.Current.World.Add(banner.Whole);
        Search(AdUnitType.Banner, adUnit).Forget();
    }

    public void ShowBanner(string adUnit) => SetBannerActive(adUnit, true);
    public void HideBanner(string adUnit) => SetBannerActive(adUnit, false);

    public void DestroyBanner(string adUnit)
    {
        if (_banners.Remove(adUnit, out var banner))
            banner.SceneObject.Destroy();
    }

    private async Task Start()
    {
        // Waits at least once, then again for as long as the service fails, so Initialized comes
        // late rather than while there is no service.
        do
        {
            await Wait.RealSeconds(SecondsToStart);
        }
        while (IsFailing);
        Initialized?.Invoke(new AdNetworkConfiguration("US"));
    }

    /// <summary>Keeps searching, with longer and longer pauses, unless that was switched off.</summary>
    private async Task Search(AdUnitType type, string adUnit)
    {
        if (!_searched.Add(adUnit))
            return;
        try
        {
            await Wait.RealSeconds(SecondsToLoad);
            // Tries at once, then after pauses of 2, 4, 8, 16, 32 and from then on 64 seconds.
            // With NoRetries set to "true" it ends after the first failure.
            for (var pause = 2f;
                !Find(type, adUnit) && _wishes.GetValueOrDefault((adUnit, NoRetries)) != "true"; pause = MathF.Min(pause * 2, LongestPause))
                await Wait.RealSeconds(pause);
        }
        finally
        {
            // Needed for the ways out that Find does not cover: giving up after one try, or an
            // exception from a listener.
            _searched.Remove(adUnit);
        }
    }

    private bool Find(AdUnitType type, string adUnit)
    {
        var ad = new AdInfo
        {
            AdUnitIdentifier = adUnit,
            AdFormat = type switch { AdUnitType.Rewarded => "REWARDED", AdUnitType.Interstitial => "INTER", AdUnitType.Banner => "BANNER" },
            NetworkName = "This machine",
            NetworkPlacement = adUnit,
            CreativeIdentifier = AdScenes.Names[SceneFor(adUnit) % AdScenes.Names.Length],
            Revenue = type switch { AdUnitType.Rewarded => 0.02, AdUnitType.Interstitial => 0.012, AdUnitType.Banner => 0.0005 },
        };
        // Revenue is for one showing and the limit for a thousand: 0.012 * 1000 = 12, so an
        // interstitial is found at a limit of 10 and refused at 15. A missing or unreadable limit
        // counts as 0 and refuses nothing.
        if (IsCutOff || IsFailing || ad.Revenue * 1000 < LowestPriceFor(adUnit))
        {
            Notify(type, AdMoment.LoadFailed, ad, IsCutOff ? new AdError(NoConnection, "no connection") : new AdError(NoFill, "no fill"));
            return false;
        }
        // Moves on only after success, so that a failed try does not skip a scene.
        _scenes[adUnit] = SceneFor(adUnit) + 1;
        // Released before Loaded is told, so that a listener can call Load from its handler
        // without being turned away.
        _searched.Remove(adUnit);
        if (type != AdUnitType.Banner)
            _ready[adUnit] = ad;
        Notify(type, AdMoment.Loaded, ad);
        return true;
    }

    /// <summary>
    /// The random start is stored at once, since Find asks twice and both answers must agree. The
    /// number keeps growing, and Find brings it into range with the remainder.
    /// </summary>
    private int SceneFor(string adUnit) =>
        _scenes.TryGetValue(adUnit, out var scene) ? scene : _scenes[adUnit] = Random.Shared.Next(AdScenes.Names.Length);

    /// <summary>The price of a thousand showings.</summary>
    private double LowestPriceFor(string adUnit) =>
        double.TryParse(_wishes.GetValueOrDefault((adUnit, LowestPrice)), NumberStyles.Float, CultureInfo.InvariantCulture, out var price)
            ? price : 0;

    private void SetBannerActive(string adUnit, bool isActive)
    {
        if (_banners.GetValueOrDefault(adUnit) is { } banner)
            banner.SceneObject.Active = isActive;
    }

    private void Notify(AdUnitType type, AdMoment moment, AdInfo ad, AdError? error = null)
    {
        Log.Info($"{Service}: {type} {moment}: {error?.Message ?? ad.CreativeIdentifier}");
        Told?.Invoke(new AdNews(type, moment, ad, error));
    }
}

[RootInstaller]
public sealed class AdNetworkInstaller : IInstaller
{
    /// <summary>
    /// The ready advertisements, the banners and the listeners live in the instance, so callers
    /// have to share one.
    /// </summary>
    public void InstallBindings(Container container) => container.Bind<LocalAdNetwork>().As<IAdNetwork>().Single();
}
