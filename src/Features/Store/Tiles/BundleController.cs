using Modules.InApp.Scripts;
using Nelvora.Features.Store.Offers;
using Nelvora.Game.Purchases;
using Nelvora.Game.Purchases.Popups;
using Nelvora.Game.Store;
using Newtonsoft.Json;
using Quillfen.Nelvora.Iap;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Store.Tiles;

/// <summary>Sells the product of one store tile.</summary>
public sealed class BundleController(
    InAppBundleParam offer, OpenStoreReason reason, IIapService products, IStoreGrants grants, NewStoreStatSender reporter) : InAppPurchaseButton
{
    public void OnPurchaseButtonDown()
    {
        reporter.SendClickStorePurchaseButtonStat(offer);
        grants.Promise(offer.ID, offer.SaleParam.CoinAmount);
        products.BuyProduct(GetPurchaseActions(), offer.ID);
    }

    public PurchaseActions GetPurchaseActions() => new(
        offer.ID, Picture(CoinPictures.Of(offer.CoinSpriteType)), OnPurchaseSuccessAction,
        OnPurchaseFailAction, OnPurchaseCompletedScreenClosedAction,
        new()
        {
            ["impression_source"] = NewStoreStatSender.SourceOf(reason),
            ["reward_items"] = JsonConvert.SerializeObject(RewardsUtil.GetCalculatedRewards(products.GetInAppModel(offer.ID)?.giftData)),
        })
    {
        IsBoughtOnce = grants.IsSoldOut(offer.ID),
    };

    public void OnPurchaseSuccessAction()
    {
        grants.ApplyPurchase(offer.ID);
        reporter.SendPurchasedFromNewStoreStat(offer);
    }

    public void OnPurchaseFailAction() { }

    public void OnPurchaseCompletedScreenClosedAction() => new CloseStoreCommand(CloseStoreReason.Purchase).Execute();
}
