/*
 * Turns advertising events into named reports for the outside services, all under one service
 * name. Each method builds its own values and passes them to Send, which does nothing if the
 * object was created without outside services. One impression makes three reports that each
 * contain the revenue, so a change to that figure concerns all three.
 */
using Nelvora.Game.Outside.Advertising;

namespace Nelvora.Game.Analytics;

/// <summary>What advertisements are shown, and what they bring.</summary>
public sealed partial class KVTAnalytics
{
    private const string Service = "firebase", Currency = "USD";

    /// <summary>The service that reports also sends notifications: it begins with the first advertisement.</summary>
    public void InitPushNotifications() => Send("started", null);

    public void LogGenericEvent(string name) => Send(name, null);
    public void LogMissedOpportunity(AdUnitType type) => Send("missed_opportunity", new() { ["type"] = NameOf(type) });
    public void LogRealtimeRevenue(double value) => Send("realtime_revenue", new() { ["currency"] = Currency, ["value"] = value });
    public void LogRealtimeRevenueGross(double value) => Send("realtime_revenue_gross", new() { ["currency"] = Currency, ["value"] = value });

    public void LogImpression(AdUnitType type, AdInfo ad, string rewardedPlace)
    {
        var shown = new Dictionary<string, object>
        {
            ["network"] = ad.NetworkName,
            ["revenue"] = ad.Revenue,
            ["placement_id"] = ad.NetworkPlacement,
            ["creative_id"] = ad.CreativeIdentifier,
        };
        // An empty place leaves the key out instead of sending an empty text.
        if (type == AdUnitType.Rewarded && rewardedPlace.Length > 0)
            shown["rewarded_place"] = rewardedPlace;
        Send($"{NameOf(type)}_impression", shown);
        Send("realtime_ad_impression", new() { ["value"] = ad.Revenue, ["currency"] = Currency });
        Send("ad_impression", new()
        {
            ["ad_platform"] = "AppLovin",
            ["ad_source"] = ad.NetworkName,
            ["ad_unit_name"] = ad.AdUnitIdentifier,
            ["ad_format"] = ad.AdFormat,
            ["value"] = ad.Revenue,
            ["currency"] = Currency,
        });
    }

    /// <summary>
    /// Lowercases independently of the device's language, so that event names stay the same
    /// everywhere: Rewarded gives "rewarded_impression".
    /// </summary>
    internal static string NameOf(AdUnitType type) => $"{type}".ToLowerInvariant();

    private void Send(string name, Dictionary<string, object>? values) => _outside?.Report(Service, name, values);
}
