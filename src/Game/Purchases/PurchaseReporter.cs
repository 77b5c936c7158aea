/*
 * Passes on what happens to purchases to the game's events and to the metrics, statistics and
 * conversion services. Remember keeps the ids of a purchase in a list, which DecorateEarnedEvent
 * searches when bought goods are reported as earned. Purchased and Closed send the same detailed
 * event under two names, while Revenue, SendPurchaseFail and Restored report money, failures and
 * deliveries made later. The ids inside a receipt all come from Read.
 */
using Analytics.GameStats;
using Core.Analytics;
using Core.MetricsNS;
using Data;
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Modules.InApp.Scripts;
using Nelvora.Game.Analytics;
using Nelvora.Game.Purchases.Platform;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Iap;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.Purchases;

/// <summary>Reports purchases, and failed ones, to the statistics.</summary>
public sealed class PurchaseReporter(
    EventMaker events, ILogger logger, IIapService products, GameMetricsTrackService metrics, KVTAnalytics statistics, IConversionService conversion,
    IUserInfo user, Lazy<IEconomyReportPart[]> parts, IPlayerStatistics player)
    : FeatureReporter(events, logger, "purchases"), IEconomyReportPart
{
    /// <summary>The prefix of products that only the backend knows. Those of the store begin with "nelvo.".</summary>
    private const string BackendsPrefix = "nelvora.";

    /// <summary>Purchases of this product are reported to the game's own collector, but not to outside ones.</summary>
    private const string CountedByUs = "bought_nelvo_biggercoins2";

    /// <summary>The purchases of this run: the reports of the bought goods take the transaction id from here.</summary>
    private readonly List<InAppPurchaseParams> _inAppPurchaseParams = [];

    /// <summary>
    /// ReceiptId is empty if the receipt had no order id or couldn't be read.
    /// </summary>
    private sealed record InAppPurchaseParams(string ProductID, string TransactionId, string ReceiptId);

    /// <summary>Call it before the goods are given, since each of them is reported at that moment.</summary>
    public void Remember(PurchaseEventArgs args) =>
        Try("purchase", () => _inAppPurchaseParams.Add(new(args.PurchasedProduct.Id, args.TransactionId, Read(args.Receipt).Receipt)));

    public void Purchased(PurchaseEventArgs args, bool isFirst, Dictionary<string, object?> parameters) =>
        SendInAppAnalyticsEvent("in_app_purchase_client", args, isFirst, parameters);
    public void Closed(PurchaseEventArgs args, bool isFirst, Dictionary<string, object?> parameters) =>
        SendInAppAnalyticsEvent("in_app_purchase_closed", args, isFirst, parameters);

    /// <summary>
    /// An empty productId is allowed: the price is then reported as 0 without looking the product
    /// up. The parameters may be null.
    /// </summary>
    public void SendPurchaseFail(PurchaseFailReason reason, string productId, Dictionary<string, object>? parameters)
    {
        GameStatsManager.OnPurchaseFail($"{reason}", productId);
        Report("purchase_fail", stat =>
        {
            stat.AddParam("reason", $"{reason}").AddParam("product_id", productId);
            foreach (var (key, value) in parameters ?? [])
                stat.AddParam(key, value);
        });
        metrics.TrackInAppPurchaseFailed(productId, productId.Length > 0 ? (float)products.GetDollarEquivalent(productId) : 0, $"{reason}");
    }

    /// <param name="sku">The product that was delivered.</param>
    /// <param name="source">The feature that had sold it. If null, it only counts as a failure for products that the backend alone knows.</param>
    public void Restored(string sku, string? source)
    {
        // With no source, "nelvo.coins1" is an ordinary delivery and isn't reported, while a
        // product that begins with "nelvora." is reported as not restored, with an empty source.
        if (source != null || sku.StartsWith(BackendsPrefix, StringComparison.Ordinal))
            metrics.TrackDynamicSkuRestoreFlow(sku, source != null, source ?? "");
    }

    public void Revenue(PurchaseEventArgs args, bool isFirst)
    {
        var product = args.PurchasedProduct;
        // The price is in the currency of the store, and dollars is the product's equivalent from
        // the game's own service. The calls below need one or the other, so they mustn't be
        // swapped.
        var (price, currency, dollars) =
            ((double)product.LocalizedPrice, product.IsoCurrencyCode, products.GetDollarEquivalent(product.Id));
        statistics.LogInAppPurchase(product.Id, currency, price, valid: 1, dollars, isFirst, DescribePlayer());
        metrics.TrackInAppPurchaseSuccess(product.Id, (float)dollars);
        conversion.OnInAppPurchase(price, currency.ToLowerInvariant());
        // The product "nelvo.biggercoins2" becomes "bought_nelvo_biggercoins2", which is the name
        // that takes the branch of its own below.
        var name = "bought_" + product.Id.Replace('.', '_');
        if (name == CountedByUs)
            SendBoughtNelvoBiggerCoins2Stat(product);
        else
            statistics.LogGenericEventWithParams(name, new()
            {
                ["price"] = price,
                ["currency"] = currency,
                ["progress"] = $"{PlayerData.Progress}",
                ["boardIds"] = player.GetBoardIds(),
            });
        // CountRevenue is handed over as a callback and works on the converted amount, not on the
        // dollars above.
        conversion.ConvertCurrency(currency, price, CountRevenue);
    }

    public void DecorateEarnedEvent(IAnalyticsEvent earned, GiftData gift, InventoryUpdatePayload payload, string? productId)
    {
        // Searches from the end, so if a product was bought twice in this run, the later purchase
        // gives the ids. If none is found, the pattern fails on null and the event stays as it is.
        if (_inAppPurchaseParams.FindLast(known => known.ProductID == productId) is var (_, transaction, receipt))
            earned.AddParam("transaction_id", transaction).AddParamIfNotNull("receipt_id", receipt.Length > 0 ? receipt : null);
    }

    private void SendBoughtNelvoBiggerCoins2Stat(StoreProduct product) =>
        CreateEvent(CountedByUs).AddParam("price", (float)product.LocalizedPrice).AddParam("currency", product.IsoCurrencyCode).Send();

    /// <summary>The store keeps its share, which differs from country to country.</summary>
    private void CountRevenue(double dollars)
    {
        // Without a country the store's share can't be worked out, so only the gross amount is
        // logged.
        if (user.CountryCode.Length > 0)
            statistics.LogRealtimeRevenue(dollars * CountryNetRevenueInfo.GetMultiplier(user.CountryCode));
        statistics.LogRealtimeRevenueGross(dollars);
    }

    /// <summary>Numbers and texts only.</summary>
    private static Dictionary<string, object> DescribePlayer()
    {
        // Both calls below write into this same dictionary, so the filter that drops the truth
        // values has to come last.
        var stat = new Dictionary<string, object> { ["current_block"] = PlayerData.NelvoMasterCurrentBlockId() };
        GameStatsManager.AddStat(stat);
        PlayerData.Instance.AddProgressStat(stat);
        return stat.Where(static entry => entry.Value is not bool).ToDictionary();
    }

    private void SendInAppAnalyticsEvent(string name, PurchaseEventArgs args, bool isFirst, Dictionary<string, object?> parameters) => Try(name, () =>
    {
        var (product, (signature, data, receipt)) = (args.PurchasedProduct, Read(args.Receipt));
        var (price, currency, dollars) = ((float)product.LocalizedPrice, product.IsoCurrencyCode, products.GetDollarEquivalent(product.Id));
        var stat = RegisterEvent(
            new IAPAnalyticsEvent(name, product.Id, args.TransactionId, (double)product.LocalizedPrice, currency, signature, data));
        // The gifts listed in the model come first; only if it has no list are they made from its
        // amounts. An unknown product, or one without gifts, adds no rewards.
        if (products.GetInAppModel(product.Id) is { } model && (model.giftData ?? model.ConvertInAppModelToGiftDataList()) is { Count: > 0 } gifts)
            stat.AddRewards(gifts);
        stat.AddParam("promotion_event_id", null);
        // This class is an IEconomyReportPart itself, so asking for the parts while it is being
        // built could need an object that doesn't exist yet. The Lazy puts that off until an event
        // is sent.
        foreach (var part in parts.Value)
            part.DecoratePurchaseEvent(stat, product.Id);
        // A missing source counts as the shop. The comparison is exact, so "promotion" in small
        // letters would count as the shop too.
        if (!"Promotion".Equals(parameters.GetValueOrDefault("source")))
            stat.AddParam("source", "Shop").AddParam("product_name", product.Id);
        stat.AddParams(parameters)
            .AddParam("currency", currency)
            .AddParam("price", price)
            .AddParam("product_id", product.Id)
            .AddParam("valid", 1)
            .AddParam("price_point_usd", dollars)
            .AddParam("transaction_id", args.TransactionId)
            .AddParam("receipt_id", receipt)
            .AddParam("paying_user", "True")
            .Send(flushImmediately: true);
        // The first purchase sends a second event, with the price both in dollars and in the
        // store's currency. It goes out for each call with isFirst set, whether that came through
        // Purchased or Closed.
        if (isFirst)
            CreateEvent("af_ftd", AnalyticsSdkIdFlags.AppsFlyer).AddParam("af_currency", "USD").AddParam("af_revenue", (float)dollars)
                .AddParam("af_currency_local", currency).AddParam("af_revenue_local", price).Send(flushImmediately: true);
    });

    /// <summary>Reads the parts of a receipt. They are empty if it isn't like all others.</summary>
    private (string Signature, string Data, string Receipt) Read(string receipt)
    {
        try
        {
            // A receipt is JSON within JSON: Payload is a text holding an object, and its "json"
            // is again such a text. A receipt of LocalStore gives the signature "local", the
            // stored record as data, and an empty receipt id, since that record has no "orderId".
            // Missing parts become "{}" or an empty text.
            var payload = JObject.Parse((string?)JObject.Parse(receipt)["Payload"] ?? "{}");
            var data = (string?)payload["json"] ?? "{}";
            return ((string?)payload["signature"] ?? "", data, (string?)JObject.Parse(data)["orderId"] ?? "");
        }
        catch (Newtonsoft.Json.JsonException error)
        {
            // If any of the layers can't be parsed, all three parts are empty, even those that
            // were already read. The purchase is still reported, only without them.
            LogError(error.Message, "JsonConvert");
            return ("", "", "");
        }
    }
}
