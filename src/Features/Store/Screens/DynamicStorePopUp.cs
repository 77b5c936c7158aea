/*
 * Shows offers from the layout service as a column of tiles, in the frame that StoreScreen
 * provides. The base's Fill calls FindOffers and then CreateLayout, which turns offers into rows
 * through Build. A tap on an offer tile goes to the purchase service here and not to the base's
 * Buy. Opening and closing are also announced through StorePopUpStatusSignal.
 */
using Data.DataBaseNS;
using Modules.InApp.Scripts;
using Nelvora.Engine.Views;
using Nelvora.Features.Store.Dynamic;
using Nelvora.Features.Store.Offers;
using Nelvora.Features.Store.Sales;
using Nelvora.Features.Store.Tiles;
using Nelvora.Game.Screens;

namespace Nelvora.Features.Store.Screens;

/// <summary>True when it opens, false when it closes. The game itself has no listener for it.</summary>
public sealed class StorePopUpStatusSignal : Signal<bool>;

/// <summary>The store whose packs the backend makes up. Only used if <c>storeV2</c> is true.</summary>
public sealed class DynamicStorePopUp : StoreScreen
{
    public const string ScreenName = "DynamicStorePopUp";

    private DynamicStoreLayoutService _store = null!;
    private DynamicStorePurchaseService _purchases = null!;

    [Template(ScreenName)]
    public DynamicStorePopUp() { }

    [Inject]
    public void ConstructStore(DynamicStoreLayoutService store, DynamicStorePurchaseService purchases) =>
        (_store, _purchases) = (store, purchases);

    /// <summary>Its packs arrive without restoring.</summary>
    protected override bool CanRestore(bool isPreview) => false;

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        // Sent before the base fills the store, so listeners hear of the opening before any offer
        // is looked up.
        SignalBus.Get<StorePopUpStatusSignal>().Invoke(true);
        base.Activate(screenArguments);
    }

    public override void DeactivateNow(CloseScreenArguments closeScreenArguments)
    {
        // The base clears the rows and runs the completion action first; the signal follows once
        // that is done.
        base.DeactivateNow(closeScreenArguments);
        SignalBus.Get<StorePopUpStatusSignal>().Invoke(false);
    }

    protected override List<InAppBundleParam> FindOffers(bool isPreview) =>
        _store.GetBundleParams(isPreview, SeasonPass?.PackOnSale, WeeklyPass != null);

    protected override List<SceneObject> CreateLayout(List<InAppBundleParam> offers)
    {
        List<SceneObject> rows = [.. offers.Select(Build)];
        // Index 1 puts the timer below the first row. Without a row that index would be out of
        // range, hence the count; with one row the timer is simply appended.
        if (StoreData.PlayerActivityTrackRecord.inSale && rows.Count > 0)
            rows.Insert(1, new NewStoreSaleTimer(() => Sales.GetRemainingSaleDurationInSeconds()).SceneObject);
        return rows;
    }

    internal SceneObject Build(InAppBundleParam offer)
    {
        if (PassOf(offer) is { } pass)
            return pass;
        // Reason is read at the tap, not when the tile is built. The tiles wrap this in another
        // lambda, so they get a plain Action whatever the purchase call returns.
        var buy = () => _purchases.InitiatePurchase(offer, Reason);
        return offer.InAppType == InAppType.SpecialOffer
            ? BundleViewer.Shelf([offer], _ => BundleViewer.Large(offer, () => buy()))
            : BundleViewer.Shelf([offer], _ => BundleViewer.Wide(offer, () => buy()));
    }
}
