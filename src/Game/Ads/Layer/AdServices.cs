/*
 * Bundles the services that advertisements share, translates between advertisement types and their
 * names, and registers the layer in the container. FullScreenAd and AdUnitUpdate get the bundle
 * through their constructors.
 */
using Core.Analytics;
using FeatureToggles.Runtime;
using Modules.Core.Scripts.Stats;
using Nelvora.Game.Analytics;
using Nelvora.Game.Outside.Advertising;

namespace Nelvora.Game.Ads;

/// <summary>The services that every advertisement needs: the network that delivers it, and those that record it.</summary>
public sealed record AdServices(
    IAdNetwork Network, KVTAnalytics KvtAnalytics, AppCycleAnalyticsService AppCycle,
    MarketingAnalyticsService Marketing, GameAnalyticsService GameAnalytics, IConfigDefaultsService Defaults)
{
    /// <summary>
    /// Asked anew at each reading. If it is off, AdUnitUpdate goes straight to the built-in unit.
    /// </summary>
    public bool HasSeveralUnits => Defaults.GetToggle("multiple_ad_units_enabled");
}

public static class AdUnitTypeHelper
{
    public const string Rewarded = "rewarded", Interstitial = "interstitial";

    /// <summary>Null for a type without a name.</summary>
    public static string? AdUnitTypeToString(AdUnitType type) => type switch
    {
        AdUnitType.Rewarded => Rewarded,
        AdUnitType.Interstitial => Interstitial,
        AdUnitType.Banner => null,
    };

    /// <summary>
    /// Accepts exactly the two names above, case included. Null and "banner" throw, so the null
    /// that a banner gives can't be turned back.
    /// </summary>
    public static AdUnitType FromString(string? name) => name switch
    {
        Rewarded => AdUnitType.Rewarded,
        Interstitial => AdUnitType.Interstitial,
        _ => throw new ArgumentException($"there is no type of advertisements \"{name}\""),
    };
}

[RootInstaller]
public sealed class AdLayerInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<AdServices>().Single();
        // Registered as itself too, because AdAnalytics asks for the class and not for an
        // interface.
        container.Bind<KVTAds>().AsInterfaces().AsSelf().Single();
    }
}
