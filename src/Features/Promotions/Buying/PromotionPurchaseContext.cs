using Newtonsoft.Json;

namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>A purchase in progress. If it costs real money, it is stored under the product's name until the player has the goods.</summary>
public sealed class PromotionPurchaseContext(
    string id, string name, string groupType, string subType, Dictionary<string, object?>? iapEnrichment,
    PromotionLiveOpOffersData offerData, int offerIndex, PromotionViewData? promotionViewData, long purchaseTime)
{
    public string Id = id, Name = name, GroupType = groupType, SubType = subType;
    public Dictionary<string, object?> IapEnrichment = iapEnrichment ?? [];
    public PromotionLiveOpOffersData OfferData = offerData;
    public int OfferIndex = offerIndex;

    /// <summary>Not saved, so unknown after a restart.</summary>
    [JsonIgnore] public PromotionViewData? PromotionViewData = promotionViewData;

    /// <summary>By the server's clock, in milliseconds.</summary>
    public long PurchaseTime = purchaseTime;

    /// <summary>Several may play on a device. Unknown in older records.</summary>
    public string? Buyer;
}

public sealed record SoftCurrencyPurchasePayload(PromotionPurchaseContext PromotionPurchaseContext);

/// <summary>Something was had for coins, or for nothing.</summary>
public sealed class SoftCurrencyPurchaseSignal : Signal<SoftCurrencyPurchasePayload>;
public sealed class PromotionPurchaseFailedOutOfCoinsSignal : Signal<PromotionPurchaseContext>;

/// <summary>How many purchases were still on their way when the game was closed.</summary>
public sealed class PromotionPendingPurchasesFoundSignal : Signal<int>;
