/*
 * Describes store products and turns what they contain into gifts. An InAppModel holds its
 * contents as plain numbers, one field for each kind; ConvertInAppModelToGiftDataList maps the
 * positive ones to GiftData, and the dictionary variant builds on that list. PurchaseActions is
 * separate: it carries a product id together with the callbacks and analytics values for one
 * purchase.
 */
using Data;
using Modules.Booster.Scripts;
using Modules.Gift.Scripts;
using Newtonsoft.Json;

namespace Modules.InApp.Scripts;

/// <summary>
/// The numbers are explicit, and 4 and 6 are not taken. Json.NET writes an enum as its number by
/// default, so renumbering a member would change what stored products mean.
/// </summary>
public enum InAppType
{
    Bundle = 0,
    CoinPack = 1,
    NoAds = 2,
    PiggyBank = 3,
    OneResource = 5,
    NelvoPass = 7,
    SpecialOffer = 8,
    PremiumPass = 9,
    UpgradePremiumPass = 10,
    RefillBundlePack = 11,
}

public enum ProductType
{
    Consumable = 0,
    NonConsumable = 1,
    Subscription = 2,
}

/// <summary>A product of the store. The names are those of the stored form; hint, undo and shuffle are boosters' older names.</summary>
[Serializable]
public sealed class InAppModel
{
    public string? id, name, price, packId, isoCurrencyCode;
    public decimal localizedPrice;
    public int coin, hint, undo, shuffle, magnet, life;
    public int coinSprite, backgroundSprite, order;
    public ProductType productType;
    /// <summary>
    /// Starts as true, so JSON without this member gives a product that is available.
    /// </summary>
    public bool availableToPurchase = true;
    public InAppType inAppType;
    public bool isSpecialOffer;
    public int freeTicketAsHours, freeTickets;
    public int limitedSuperUndo, limitedShuffle, limitedUndo, limitedMagnet;
    [JsonIgnore] public List<GiftData>? giftData;

    public InAppModel() { }

    /// <summary>The list of gifts is shared.</summary>
    public InAppModel(InAppModel other)
    {
        // Reflection covers the public fields, so a new public field is copied without a change
        // here, while a property would not be. Values are copied one level deep: lists stay the
        // same object in both models.
        foreach (var field in typeof(InAppModel).GetFields())
            field.SetValue(this, field.GetValue(other));
    }

    /// <summary>
    /// "Coin Pack" becomes "COIN_PACK", and a null name gives an empty string. Invariant casing
    /// keeps the key the same under every system language.
    /// </summary>
    public string GetNameLocalizationId() => (name ?? "").ToUpperInvariant().Replace(' ', '_');

    /// <summary>
    /// ToDictionary throws if two gifts have the same key, so each entry of the list needs a key of
    /// its own.
    /// </summary>
    public Dictionary<GiftDataKey, GiftData> ConvertInAppModelToGiftDataDictionary() =>
        ConvertInAppModelToGiftDataList().ToDictionary(gift => gift.GetGiftDataKey());

    /// <summary>
    /// Gifts come in the order written here, and amounts of zero or less are dropped. With coin =
    /// 100, hint = 0 and life = 2, the result is 100 coins followed by 7200 seconds of limitless
    /// life. Tickets and giftData take no part.
    /// </summary>
    public List<GiftData> ConvertInAppModelToGiftDataList() =>
    [
        .. new GiftData[]
        {
            new(coin, 0, GiftType.Coin),
            new(hint, (int)BoosterType.Compass, GiftType.Booster),
            new(shuffle, (int)BoosterType.TimeFreeze, GiftType.Booster),
            new(undo, (int)BoosterType.SizeIncrease, GiftType.Booster),
            new(magnet, (int)BoosterType.Magnet, GiftType.Booster),
            new(LifeSeconds, 0, GiftType.LimitlessLife),
            new(limitedSuperUndo, (int)BoosterType.Compass, GiftType.LimitedBooster),
            new(limitedShuffle, (int)BoosterType.TimeFreeze, GiftType.LimitedBooster),
            new(limitedUndo, (int)BoosterType.SizeIncrease, GiftType.LimitedBooster),
            new(limitedMagnet, (int)BoosterType.Magnet, GiftType.LimitedBooster),
        }.Where(gift => gift.amount > 0),
    ];

    /// <summary>A product counts its free lives in hours, a gift in seconds.</summary>
    private int LifeSeconds => life * 3600;

    public override string ToString() => $"{{id : {id}, price : {price}, availableToPurchase : {availableToPurchase}}}";
}

/// <summary>What a purchase button buys, and what happens afterwards.</summary>
public sealed class PurchaseActions(
    string productId, Nelvora.Engine.Drawing.Sprite? onSuccessSprite, Action? onPurchaseSuccessAction, Action? onPurchaseFailAction,
    Action? onPurchaseCompletedScreenClosedAction, Dictionary<string, object>? additionalAnalyticParams)
{
    public string productId = productId;
    public Nelvora.Engine.Drawing.Sprite? onSuccessSprite = onSuccessSprite;
    public Action? onPurchaseSuccessAction = onPurchaseSuccessAction, onPurchaseFailAction = onPurchaseFailAction;
    public Action? onPurchaseCompletedScreenClosedAction = onPurchaseCompletedScreenClosedAction;
    public Dictionary<string, object>? AdditionalAnalyticParams = additionalAnalyticParams;

    /// <summary>True for a product that can be bought only once. It can't be bought again while a payment for it is pending.</summary>
    public bool IsBoughtOnce { get; init; }

    /// <summary>
    /// IsBoughtOnce is no constructor parameter, so it has to be copied on its own, as would any
    /// further init property. The analytics dictionary is shared with the other object.
    /// </summary>
    public PurchaseActions(PurchaseActions other) : this(other.productId, other.onSuccessSprite, other.onPurchaseSuccessAction,
        other.onPurchaseFailAction, other.onPurchaseCompletedScreenClosedAction, other.AdditionalAnalyticParams) => IsBoughtOnce = other.IsBoughtOnce;
}
