/*
 * Turns products into the records that tiles show, joining each product's own data with the
 * store's texts and the current sale. GetInAppBundleParams looks up each id and passes what it
 * finds to ConvertInAppToInAppBundleParam. The sale is read during conversion, so a finished
 * record doesn't follow a later start or end.
 */
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Modules.InApp.Scripts;
using Nelvora.Game.Purchases.Popups;
using Nelvora.Game.Purchases.Rounding;
using Quillfen.Nelvora.Iap;

namespace Nelvora.Features.Store.Offers;

/// <summary>Makes what tiles show out of products.</summary>
public interface IInAppModelConverterService
{
    /// <summary>Returns the offers in the order of the ids, without products that aren't sold.</summary>
    List<InAppBundleParam> GetInAppBundleParams(IEnumerable<string> ids);
    InAppBundleParam ConvertInAppToInAppBundleParam(InAppModel product);
}

public sealed class InAppModelConverterService(IIapService products, INewStoreService store, IGlobalRoundingService rounding)
    : IInAppModelConverterService
{
    /// <summary>
    /// Unknown ids come back as null, and OfType drops them while keeping the order.
    /// </summary>
    public List<InAppBundleParam> GetInAppBundleParams(IEnumerable<string> ids) =>
        [.. ids.Select(products.GetInAppModel).OfType<InAppModel>().Select(ConvertInAppToInAppBundleParam)];

    /// <summary>
    /// Coins are taken out of the rewards because SaleParam already holds them. An undefined sprite
    /// number falls back to Small.
    /// </summary>
    public InAppBundleParam ConvertInAppToInAppBundleParam(InAppModel product) => new()
    {
        ID = product.id ?? "",
        PackId = product.packId,
        LocalizationNameKey = product.name ?? "",
        Price = product.price ?? "",
        IsSpecialOffer = product.isSpecialOffer,
        InAppType = product.inAppType,
        Order = product.order,
        AdvantageText = store.IsCoinMoreTextEnable() ? store.GetCoinMoreTextWithId(product.id ?? "") : "",
        CoinSpriteType = Enum.IsDefined((CoinSpriteType)product.coinSprite) ? (CoinSpriteType)product.coinSprite : CoinSpriteType.Small,
        SaleParam = new(StoreData.PlayerActivityTrackRecord.inSale, product.coin, StoreData.SaleMultiplier, rounding.CalculateRoundReward),
        Rewards = [.. (product.giftData ?? product.ConvertInAppModelToGiftDataList()).Where(static gift => gift.giftType != GiftType.Coin)],
    };
}
