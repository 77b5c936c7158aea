using Modules.InApp.Scripts;
using Nelvora.Features.Store.Offers;
using Nelvora.Game.Purchases;
using Nelvora.Game.Store;
using Newtonsoft.Json;
using Quillfen.Nelvora.Iap;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Store.Tiles;

/// <summary>Sells the product of one store tile.</summary>
/// <param name="offer">What the tile shows.</param>
/// <param name="impressionSource">What has led the player to the store.</param>
/// <param name="products">Sells it.</param>
/// <param name="grants">Gives it.</param>
/// <param name="reporter">Absent where purchases aren't reported as the store's.</param>
public sealed class BundleController(
    InAppBundleParam offer, string impressionSource, IIapService products, IStoreGrants grants, NewStoreStatSender? reporter) : InAppPurchaseButton
{
    public void OnPurchaseButtonDown()
    {
        reporter?.SendClickStorePurchaseButtonStat(offer);
        grants.Promise(offer.ID, offer.SaleParam.CoinAmount);
        products.BuyProduct(GetPurchaseActions(), offer.ID);
    }

    public PurchaseActions GetPurchaseActions() => new(
        offer.ID, Picture(offer.Picture), OnPurchaseSuccessAction,
        OnPurchaseFailAction, OnPurchaseCompletedScreenClosedAction,
        reporter == null ? [] : new()
        {
            ["impression_source"] = impressionSource,
            ["reward_items"] = JsonConvert.SerializeObject(RewardsUtil.GetCalculatedRewards(products.GetInAppModel(offer.ID)?.giftData)),
        })
    {
        IsBoughtOnce = grants.IsSoldOut(offer.ID),
    };

    public void OnPurchaseSuccessAction()
    {
        grants.ApplyPurchase(offer.ID);
        reporter?.SendPurchasedFromNewStoreStat(offer);
    }

    public void OnPurchaseFailAction() { }

    public void OnPurchaseCompletedScreenClosedAction() => new CloseStoreCommand(CloseStoreReason.Purchase).Execute();
}
