/*
 * Carries a purchase twice: as values in the event's dictionary for collectors that pass
 * everything on, and as typed properties from which FbAnalyticsWrapper builds its own payload.
 */
namespace Core.Analytics;

/// <summary>Something was bought for money.</summary>
public sealed class IAPAnalyticsEvent : AnalyticsEvent
{
    /// <summary>
    /// Purchasing is 16 + 32 + 1 + 2 = 51, so collectors with the flags Firebase (4) and
    /// EngineAnalytics (8) are left out.
    /// </summary>
    public IAPAnalyticsEvent(
        string name, string productId, string transactionId, double price, string currency, string? signature, string? purchaseData)
        : base(name, toSdks: AnalyticsSdkIdFlags.Purchasing)
    {
        ProductId = productId;
        TransactionId = transactionId;
        Price = price;
        Currency = currency;
        AddParam("product_id", productId).AddParam("transaction_id", transactionId).AddParam("price", price).AddParam("currency", currency)
            .AddParam("signature", signature).AddParam("purchase_data", purchaseData);
    }

    public string ProductId { get; }
    public string TransactionId { get; }
    public double Price { get; }
    public string Currency { get; }
}
