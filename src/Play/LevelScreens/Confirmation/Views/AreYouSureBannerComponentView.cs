/*
 * Fills an empty group with one store offer tile at a time and raises analytics signals when a
 * tile is put up and when its click callback runs. InitializeBundle does the work: it destroys the
 * old tile, asks the store for a new one and hands the store a callback that calls
 * InitializeBundle again with the same view data. Both services are optional, and without a store
 * the place stays empty.
 */
using Modules.InApp.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Store;
using Quillfen.Nelvora.AreYouSureV2.Runtime.Signals;
using Quillfen.Nelvora.Iap;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>Below the question stands the special offer of the moment. Whoever takes it is shown the next.</summary>
public sealed class AreYouSureBannerComponentView : Component
{
    private readonly SceneObject _place;
    private IStoreOfferBanner? _store;
    private IIapService? _products;
    private StoreOfferTile? _shown;

    public AreYouSureBannerComponentView() => (_place = Group(0, 0)).With(this);

    [Inject]
    public void Construct(IStoreOfferBanner? store = null, IIapService? products = null) => (_store, _products) = (store, products);

    public void InitializeBundle(AreYouSureViewData viewData)
    {
        _shown?.Tile.Destroy();
        // The click callback calls Describe only when it runs, so it reports the product that
        // _shown holds at that moment.
        _shown = _store?.Create(OpenStoreReason.AreYouSure, () => SignalBus.Get<AreYouSureBannerClickedSignal>().Invoke(new(viewData.AnalyticsDataWrapper, Describe())), () => InitializeBundle(viewData));
        // Without a store or an offer the old tile is already gone, and no impression is sent.
        if (_shown == null)
            return;
        _place.Add(_shown.Tile.At(0, 0));
        SignalBus.Get<AreYouSureBannerImpressionSignal>().Invoke(new(viewData.AnalyticsDataWrapper, Describe()));
    }

    /// <summary>
    /// A tile without a product gives empty analytics data. Without the price service PricePointUSD
    /// is 0, while Price still holds the local price.
    /// </summary>
    private AreYouSureBundleAnalyticsData Describe() => _shown?.Product is not { } product ? new() : new()
    {
        OfferToggle = $"{InAppType.SpecialOffer}",
        ProductID = product.id,
        ProductName = product.name,
        Price = (float)product.localizedPrice,
        PricePointUSD = (float)(_products?.GetDollarEquivalent(product.id ?? "") ?? 0),
        Currency = product.isoCurrencyCode,
        Source = "FailScreen",
        SKU = product.id,
        GiftData = product.ConvertInAppModelToGiftDataList(),
    };
}
