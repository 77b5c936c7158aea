/*
 * Builds the values for events about advertisements, purchases and ratings, and hands them to
 * outside services. The Log methods end in LogFirebaseEvent, which decides whether an event goes
 * out at all; ReportToFacebook is a separate way out that checks only consent.
 * InitPushNotifications makes the installation's token known to Firebase and AppsFlyer. The
 * key-value store keeps that token, and the mark of a purchase in the first week, from one run to
 * the next.
 */
using Core.Analytics;
using Data.DataBaseNS;
using Nelvora.Core.Contracts;
using Nelvora.Game.Outside;
using Nelvora.Game.Outside.Advertising;

namespace Nelvora.Game.Analytics;

/// <summary>Reports which advertisements are shown, and what they earn.</summary>
public sealed partial class KVTAnalytics
{
    private const string Currency = "USD", FirstWeekKey = "KVT.First7DaysIAPPurchaser", TokenKey = "KVT.FCMToken";

    /// <summary>The service that reports also sends notifications, from the first advertisement on. It knows the installation by a token.</summary>
    public string InitPushNotifications()
    {
        // A stored token is used again; only if it is missing or empty is a new one made and
        // saved, so the installation keeps its identity across runs.
        if (LegacyKeyValueStore.GetString(TokenKey, "") is not { Length: > 0 } token)
        {
            LegacyKeyValueStore.SetString(TokenKey, token = $"{Guid.NewGuid()}");
            LegacyKeyValueStore.Save();
        }
        // Reported on each call, not just when the token is new.
        LogFirebaseEvent("fcm_token_received", new() { ["token"] = token });
        if (!_consent.IsRefused())
            _outside.Report(OutsideServices.AppsFlyer, "uninstall token", new { token });
        return token;
    }

    public void LogGenericEvent(string name) => LogFirebaseEvent(name, values: null);
    public void LogMissedOpportunity(AdUnitType type) => LogFirebaseEvent("missed_opportunity", new() { ["type"] = GetAdType(type) });
    public void LogRealtimeRevenue(double value) => LogFirebaseEvent("realtime_revenue", new() { ["currency"] = Currency, ["value"] = value });
    public void LogRealtimeRevenueGross(double value) =>
        LogFirebaseEvent("realtime_revenue_gross", new() { ["currency"] = Currency, ["value"] = value });

    /// <summary>
    /// One impression gives three events: one named after the type, such as rewarded_impression,
    /// and two with fixed names that repeat the revenue in dollars.
    /// </summary>
    public void LogImpression(AdUnitType type, AdInfo ad, string rewardedPlace)
    {
        var shown = new Dictionary<string, object>
        {
            ["network"] = ad.NetworkName,
            ["revenue"] = ad.Revenue,
            ["placement_id"] = ad.NetworkPlacement,
            ["creative_id"] = ad.CreativeIdentifier,
        };
        // The place is left out if it is empty or the advertisement isn't a rewarded one.
        if (type == AdUnitType.Rewarded && rewardedPlace.Length > 0)
            shown["rewarded_place"] = rewardedPlace;
        LogFirebaseEvent($"{GetAdType(type)}_impression", shown);
        LogFirebaseEvent("realtime_ad_impression", new() { ["value"] = ad.Revenue, ["currency"] = Currency });
        LogFirebaseEvent("ad_impression", new()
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
    /// The name of the enum member becomes part of event names, so renaming Rewarded would also
    /// rename rewarded_impression.
    /// </summary>
    internal static string GetAdType(AdUnitType type) => $"{type}".ToLowerInvariant();

    /// <param name="valid">1 if the store has confirmed the purchase.</param>
    /// <param name="statistics">Further values to report.</param>
    public void LogInAppPurchase(
        string product, string currency, double price, int valid,
        double dollarEquivalent, bool isFirst, Dictionary<string, object> statistics)
    {
        if (isFirst)
            LogFirstPurchaseEvent(currency, price, dollarEquivalent);
        // The values listed here win over entries of the same name in the statistics.
        LogFirebaseEvent("iap", With(statistics, new()
        {
            ["product"] = product,
            ["currency"] = currency,
            ["price"] = price,
            ["valid"] = valid,
            ["dollarEquivalent"] = dollarEquivalent,
            ["PayingUser"] = $"{PlayerData.PayingUser}",
        }));
        // A week is 604,800,000 milliseconds from the first touch. A purchase after six days and
        // 23 hours still counts, one after exactly seven days doesn't. The stored 1 keeps a second
        // purchase in that week from being reported again.
        if (Now - UserData.FirstTouchTimestamp >= 7 * TimeSpan.MillisecondsPerDay || LegacyKeyValueStore.GetInt(FirstWeekKey, 0) == 1)
            return;
        LegacyKeyValueStore.SetInt(FirstWeekKey, 1);
        LegacyKeyValueStore.Save();
        LogFirebaseEvent("first_purchaser_7d", values: null);
    }

    /// <summary>
    /// The first pair is in dollars and so uses the fixed currency; the local pair holds what the
    /// player was charged.
    /// </summary>
    private void LogFirstPurchaseEvent(string currency, double price, double dollarEquivalent) => LogFirebaseEvent("fbase_ftd", new()
    {
        ["fbase_currency"] = Currency,
        ["fbase_revenue"] = (float)dollarEquivalent,
        ["fbase_currency_local"] = currency,
        ["fbase_revenue_local"] = (float)price,
    });

    public void LogRateUsChoice(int session, int level, int rate, bool choice) =>
        LogFirebaseEvent(
            "rate_us_choice",
            new() { ["showed_session"] = session, ["showed_level"] = level, ["rate"] = rate, ["choice"] = choice ? 1 : 0 });

    public void LogGenericEventWithParams(string name, Dictionary<string, object>? values) => LogFirebaseEvent(name, values);

    /// <summary>Sends nothing about players who have objected.</summary>
    public void ReportToFacebook(string name, object? values = null)
    {
        if (!_consent.IsRefused())
            _outside.Report(OutsideServices.Facebook, name, values);
    }

    /// <summary>
    /// Adds to the second dictionary and returns that same one; the first stays as it was. If both
    /// have "price", the one in values is kept. The first must not be null.
    /// </summary>
    private static Dictionary<string, object> With(Dictionary<string, object> more, Dictionary<string, object> values)
    {
        foreach (var (key, value) in more)
            values.TryAdd(key, value);
        return values;
    }

    /// <summary>A service that hasn't started yet, or is to be spared, doesn't hear of it, and none of a player who has objected.</summary>
    private void LogFirebaseEvent(string name, Dictionary<string, object>? values)
    {
        // All three conditions must hold, or the event is dropped without being kept for later.
        // The values are converted into a new dictionary, so the caller's stays unchanged; null
        // stays null.
        if (_outside.IsStarted(OutsideServices.Firebase) && !_blacklistService.IsIncludedInBlacklist(name) && !_consent.IsRefused())
            _outside.Report(
                OutsideServices.Firebase,
                name,
                values?.ToDictionary(static entry => entry.Key, static entry => FirebaseAnalyticsWrapper.Converted(entry.Value)));
    }
}
