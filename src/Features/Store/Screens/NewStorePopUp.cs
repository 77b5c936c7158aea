/*
 * Lays out the offers in rows of large, medium and small tiles, as the layout service arranges
 * them. StoreScreen calls FindOffers and then CreateLayout; Build maps the kind of each row to its
 * tiles, and Sell connects the tiles to the base's Buy.
 */
using Data.DataBaseNS;
using Nelvora.Engine.Views;
using Nelvora.Features.Store.Layout;
using Nelvora.Features.Store.Offers;
using Nelvora.Features.Store.Sales;
using Nelvora.Features.Store.Tiles;

namespace Nelvora.Features.Store.Screens;

/// <summary>The usual store: a special offer, bundles, and coins. The game ships with this one.</summary>
public sealed class NewStorePopUp : StoreScreen
{
    public const string ScreenName = "NewStorePopUp";

    private IStoreLayoutService _layout = null!;

    [Template(ScreenName)]
    public NewStorePopUp() { }

    [Inject]
    public void ConstructStore(IStoreLayoutService layout) => _layout = layout;

    public override string GetName() => ScreenName;

    protected override List<InAppBundleParam> FindOffers(bool isPreview)
    {
        // The fetch has to come before either list is read, since it hands over the purchase
        // history and the passes now on sale.
        _layout.FetchStorePackageData(StoreData.PlayerActivityTrackRecord.buyHistory, SeasonPass?.PackOnSale, WeeklyPass?.PackOnSale);
        return isPreview ? _layout.GetPreviewBundleParams() : _layout.GetAllBundleParams();
    }

    protected override List<SceneObject> CreateLayout(List<InAppBundleParam> offers) =>
        Build(_layout.Arrange(offers, StoreData.PlayerActivityTrackRecord.inSale));

    internal List<SceneObject> Build(List<StoreRow> rows) => [.. rows.Select(Build)];

    /// <summary>
    /// A large row whose first offer is a pass on sale becomes the banner of that pass, so such a
    /// row needs at least one offer. The timer row reads no offers; the layout decides where it
    /// stands.
    /// </summary>
    private SceneObject Build(StoreRow row) => row.Kind switch
    {
        NewStoreRowElementType.Large => PassOf(row.Offers[0]) ?? Sell(BundleViewer.Large, row),
        NewStoreRowElementType.Medium => Sell(BundleViewer.Medium, row),
        NewStoreRowElementType.Small => Sell(BundleViewer.Small, row),
        NewStoreRowElementType.Timer =>
            new NewStoreSaleTimer(() => Sales.GetRemainingSaleDurationInSeconds()).SceneObject,
    };

    /// <summary>
    /// The closure keeps its own offer, so tiles that share a shelf still buy different packs.
    /// </summary>
    private SceneObject Sell(Func<InAppBundleParam, Action, SceneObject> tile, StoreRow row) =>
        BundleViewer.Shelf(row.Offers, offer => tile(offer, () => Buy(offer)));
}
