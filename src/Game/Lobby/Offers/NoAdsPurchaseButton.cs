/*
 * Shows a tile that sells the removal of advertisements, and hides it when there is nothing to
 * sell. A click hands the purchase actions to the store service, whose success action grants the
 * product and updates the tile. A restored purchase arrives through an event instead, and only
 * updates the tile.
 */
using Core.Event;
using Data.DataBaseNS;
using Modules.InApp.Scripts;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Purchases;
using Quillfen.Nelvora.Iap;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Offers;

/// <summary>Sells a game without advertisements. The button disappears for good after the purchase.</summary>
public sealed class NoAdsPurchaseButton : GameView, InAppPurchaseButton
{
    private const string ProductId = StoreData.NoAdsProduct;

    private IIapService _products = null!;
    private IStoreGrants _grants = null!;

    public NoAdsPurchaseButton()
    {
        var tile = Tile("noAds", "REMOVE_ADS", OnPurchaseButtonDown).SceneObject.With(this);
        tile.Add(new LegacyIconView(tile.GetOrAdd<CanvasGroup>()));
    }

    [Inject]
    public void Construct(IIapService products, IStoreGrants grants) => (_products, _grants) = (products, grants);

    public void Initialize() => UpdateActive();

    public void UpdateActive()
    {
        // Both conditions are read afresh at each call: not yet bought, and offered at present.
        SceneObject.Active = !PlayerData.NoAdsPurchased && StoreData.NoAdsOffer;
        SignalBus.Get<LegacyIconStateChangedSignal>().Invoke();
    }

    public void OnPurchaseButtonDown() => _products.BuyProduct(GetPurchaseActions(), ProductId);
    public PurchaseActions GetPurchaseActions() =>
        new(ProductId, Picture("noAds"), OnPurchaseSuccessAction, OnPurchaseFailAction, OnPurchaseCompletedScreenClosedAction, []);

    public void OnPurchaseSuccessAction()
    {
        // The grant must come first, because UpdateActive decides by what the player owns.
        _grants.ApplyPurchase(ProductId);
        UpdateActive();
    }

    public void OnPurchaseCompletedScreenClosedAction() { }
    public void OnPurchaseFailAction() { }

    protected override void OnStart()
    {
        EventManager.RestoredInAppPurchase += OnRestored;
        AtEnd(() => EventManager.RestoredInAppPurchase -= OnRestored);
    }

    private void OnRestored(string id)
    {
        // The event names the restored product, and other products don't concern this tile.
        if (id == ProductId)
            UpdateActive();
    }
}
