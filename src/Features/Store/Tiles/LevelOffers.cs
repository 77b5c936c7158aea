using Modules.InApp.Scripts;
using Nelvora.Features.Store.Dynamic;
using Nelvora.Features.Store.Offers;
using Nelvora.Game.LevelScreens.Offers;
using Nelvora.Game.Store;
using Quillfen.Nelvora.Iap;

namespace Nelvora.Features.Store.Tiles;

/// <summary>For a player who is about to lose a level: the offer that the dynamic store would show first. Other stores offer nothing there.</summary>
public sealed class LevelOffers(
    INewStoreService store, DynamicStoreLayoutService packs, DynamicStorePurchaseService packPurchases, IIapService products) : ILevelOffers
{
    public ILevelOffer? Find(InAppType type) =>
        type == InAppType.SpecialOffer && FindSpecialOffer() is { } offer && products.GetInAppModel(offer.ID) is { } product
            ? new LevelOffer(product, (float)products.GetDollarEquivalent(offer.ID), () => BundleViewer.Wide(offer, () => Buy(offer)))
            : null;

    private InAppBundleParam? FindSpecialOffer() =>
        store.IsDynamicStoreEnable() ? packs.GetBundleParams(isPreview: false).Find(static offer => offer.InAppType == InAppType.SpecialOffer) : null;

    private void Buy(InAppBundleParam offer)
    {
        SignalBus.Get<FailScreenPromotionBannerClickedSignal>().Invoke();
        packPurchases.InitiatePurchase(offer, OpenStoreReason.AreYouSure);
    }

    private sealed record LevelOffer(InAppModel Product, float DollarPrice, Func<SceneObject> Create) : ILevelOffer
    {
        /// <summary>The scale at which the offer is as wide as the question above it.</summary>
        private const float Size = 0.86f;

        public SceneObject CreateTile()
        {
            var tile = Create();
            tile.Transform.LocalScale = new Vector3(Size);
            return tile;
        }
    }
}

[RootInstaller]
public sealed class LevelOffersInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<LevelOffers>().AsInterfaces().Single();
}
