/*
 * Picks one special offer and wraps it in a wide tile whose button starts the purchase. Create
 * looks for the offer and its product first; Buy runs only when the tile is pressed, and chooses
 * the way to purchase by PackId.
 */
using Data.DataBaseNS;
using Modules.InApp.Scripts;
using Nelvora.Engine.Containers;
using Nelvora.Features.Store.Dynamic;
using Nelvora.Features.Store.Layout;
using Nelvora.Features.Store.Offers;
using Nelvora.Game.Purchases;
using Nelvora.Game.Store;
using Quillfen.Nelvora.Iap;

namespace Nelvora.Features.Store.Tiles;

/// <summary>What the store would show first, for who has just lost a level.</summary>
public sealed class StoreOfferBanner(
    INewStoreService store, IStoreLayoutService layout, DynamicStoreService packs, DynamicStorePurchaseService packPurchases, IIapService products, IStoreGrants grants,
    StoreReporter reporter) : IStoreOfferBanner
{
    public StoreOfferTile? Create(OpenStoreReason reason, Action onClicked, Action onBought)
    {
        // Without a special offer, or without a product for it, there is no tile, so callers must
        // expect null.
        if (FindOffer() is not { } offer || products.GetInAppModel(offer.ID) is not { } product)
            return null;
        return new(StoreTiles.Wide(offer, Buy), product);

        void Buy()
        {
            onClicked();
            if (offer.PackId != null)
                packPurchases.InitiatePurchase(offer, reason, onBought);
            else
                new BundleController(offer, reason, products, grants, reporter, onBought).OnPurchaseButtonDown();
        }
    }

    private InAppBundleParam? FindOffer()
    {
        // A dynamic store without a special pack gives null; the ordinary layout isn't tried.
        if (store.IsDynamicStoreEnable())
            return packs.GetBundleParams(isPreview: false).Find(static offer => offer.InAppType == InAppType.SpecialOffer);
        // Fetched before the offers are read, with the player's purchase history.
        layout.FetchStorePackageData(StoreData.PlayerActivityTrackRecord.buyHistory);
        return layout.GetAllBundleParams().Find(static offer => offer.IsSpecialOffer);
    }
}

[RootInstaller]
public sealed class StoreOfferBannerInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<StoreOfferBanner>().AsInterfaces().Single();
}
