using Core.Analytics;
using Core.MetricsNS;
using Data.DataBaseNS;
using Modules.InApp.Scripts;
using Nelvora.Game.Analytics;
using Nelvora.Game.Purchases.Platform;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Iap;
using Quillfen.Nelvora.Login;

namespace Nelvora.Game.Purchases;

/// <summary>Tells the statistics what was bought, and what wasn't.</summary>
public sealed class PurchaseReporter(EventMaker events, IIapService products, GameMetricsTrackService metrics, KVTAnalytics statistics, IConversionService conversion, IUserInfo user)
    : AnalyticsServiceBase(events)
{
    public void Purchased(PurchaseEventArgs args, bool isFirst, Dictionary<string, object?> parameters) => Send("in_app_purchase_client", args, isFirst, parameters);
    public void Closed(PurchaseEventArgs args, bool isFirst, Dictionary<string, object?> parameters) => Send("in_app_purchase_closed", args, isFirst, parameters);

    public void Failed(PurchaseFailReason reason, string productId, Dictionary<string, object>? parameters)
    {
        var told = CreateEvent("purchase_fail").AddParam("reason", $"{reason}").AddParam("product_id", productId);
        foreach (var (key, value) in parameters ?? [])
            told.AddParam(key, value);
        told.Send();
        metrics.TrackInAppPurchaseFailed(productId, productId.Length > 0 ? (float)products.GetDollarEquivalent(productId) : 0, $"{reason}");
    }

    public void Restored(string sku, string? source) => metrics.TrackDynamicSkuRestoreFlow(sku, source != null, source ?? "");

    public void Revenue(PurchaseEventArgs args, bool isFirst)
    {
        var product = args.PurchasedProduct;
        Event("in_app_purchase", args).AddParam("quantity", 1).AddParam("first_purchase", isFirst)
            .AddParam("dollar_equivalent", products.GetDollarEquivalent(product.Id)).Send(flushImmediately: true);
        CreateEvent("bought_" + product.Id.Replace('.', '_')).AddParam("price", (double)product.LocalizedPrice).AddParam("currency", product.IsoCurrencyCode)
            .AddParam("progress", $"{PlayerData.Progress}").Send();
        metrics.TrackInAppPurchaseSuccess(product.Id, (float)products.GetDollarEquivalent(product.Id));
        CountRevenue(product, isFirst);
    }

    /// <summary>The store keeps its share, which differs from country to country.</summary>
    private void CountRevenue(StoreProduct product, bool isFirst)
    {
        var (price, currency) = ((double)product.LocalizedPrice, product.IsoCurrencyCode);
        statistics.LogInAppPurchase(product.Id, currency, price, valid: 1, products.GetDollarEquivalent(product.Id), isFirst, []);
        conversion.OnInAppPurchase(price, currency.ToLowerInvariant());
        conversion.ConvertCurrency(currency, price, dollars =>
        {
            statistics.LogRealtimeRevenueGross(dollars);
            if (user.CountryCode.Length > 0)
                statistics.LogRealtimeRevenue(dollars * CountryNetRevenueInfo.GetMultiplier(user.CountryCode));
        });
    }

    private void Send(string name, PurchaseEventArgs args, bool isFirst, Dictionary<string, object?> parameters) =>
        Event(name, args).AddParam("first_purchase", isFirst).AddParams(parameters).Send(flushImmediately: true);

    private IAnalyticsEvent Event(string name, PurchaseEventArgs args)
    {
        var ((signature, data), product) = (Read(args.Receipt), args.PurchasedProduct);
        return RegisterEvent(new IAPAnalyticsEvent(name, product.Id, args.TransactionId, (double)product.LocalizedPrice, product.IsoCurrencyCode, signature, data));
    }

    /// <summary>Nothing of a receipt that isn't as all others.</summary>
    private static (string? Signature, string? Data) Read(string receipt)
    {
        try
        {
            var payload = JObject.Parse((string?)JObject.Parse(receipt)["Payload"] ?? "{}");
            return ((string?)payload["signature"], (string?)payload["json"]);
        }
        catch (Newtonsoft.Json.JsonException)
        {
            return (null, null);
        }
    }
}
