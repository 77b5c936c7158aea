using System.Numerics;
using Modules.InApp.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;
using Nelvora.Features.Store.Dynamic;
using Nelvora.Features.Store.Offers;
using Nelvora.Game.LevelScreens.Offers;
using Nelvora.Game.Store;
using Quillfen.Nelvora.Iap;

namespace Nelvora.Features.Store.Tiles;

/// <summary>What the store would show first, for who is about to lose a level.</summary>
public sealed class LevelOffers(DynamicStoreService packs, DynamicStorePurchaseService purchases, IIapService products) : ILevelOffers
{
    public ILevelOffer? Find(InAppType type) =>
        packs.GetBundleParams(isPreview: false).Find(offer => offer.InAppType == type) is { } offer && products.GetInAppModel(offer.ID) is { } product
            ? new LevelOffer(product, (float)products.GetDollarEquivalent(offer.ID), () => StoreTiles.Wide(offer, () => Buy(offer)))
            : null;

    private void Buy(InAppBundleParam offer)
    {
        SignalBus.Get<FailScreenPromotionBannerClickedSignal>().Invoke();
        purchases.InitiatePurchase(offer, OpenStoreReason.AreYouSure, Finish);
    }

    private static void Finish() => SignalBus.Get<FailScreenFunnelOfferPurchaseCompleteSignal>().Invoke();

    private sealed record LevelOffer(InAppModel Product, float DollarPrice, Func<SceneObject> Create) : ILevelOffer
    {
        /// <summary>As wide as the question above it.</summary>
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
