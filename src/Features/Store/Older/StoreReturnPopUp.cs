/*
 * Shows one configured product in a popup, sells it and closes after a successful purchase.
 * Construct must supply the services before Activate, which picks the product, draws it through
 * Show and counts the showing in StoreReturnData. The purchase button hands the popup's own
 * callbacks to the store service, and success grants the product before closing.
 */
using Data;
using Modules.Gift.Scripts;
using Modules.InApp.Scripts;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Purchases;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Iap;
using Quillfen.Nelvora.Localization;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Store.Older;

/// <summary>Offers a single product when the player is about to leave. Only used if <c>isNewStoreEnable</c> is false.</summary>
public sealed class StoreReturnPopUp : PopUp, InAppPurchaseButton
{
    public const string ScreenName = "StoreReturnPopUp";

    private const float OfferWidth = 930, OfferHeight = 850;

    /// <summary>From back to front: the place, size and rotation of each thing in a heap.</summary>
    private static readonly (Vector2 Place, float Size, float Turn)[] Heap =
        [(new(-150, 110), 270, 10), (new(150, 110), 270, -10), (new(-282, -16), 330, 16), (new(282, -16), 330, -16), (new(0, -20), 430, 0)];

    private readonly SceneObject _gifts = Group(0, 0);
    private readonly LocalizedText _name = Ribbon("", 760, Orange, 128), _price = ButtonLabel();
    /// <summary>
    /// The current heaps, kept so that the next Show can remove them.
    /// </summary>
    private SceneObject? _shown;
    private InAppModel _product = new();
    private IIapService _products = null!;
    /// <summary>
    /// Both services stay null until Construct runs; drawing through the private Show doesn't need
    /// them.
    /// </summary>
    private IStoreGrants _grants = null!;

    [Template(ScreenName)]
    public StoreReturnPopUp() => Screen(
        BackGroundImage = Shade(),
        PopUpContainer = Popup(ForSale, "Wait a moment!", OfferHeight + 440, OnCloseButtonDown,
            // The ribbon needs air before the button.
            Group(OfferWidth, OfferHeight + 76,
                Treasure(
                    OfferWidth, OfferHeight, Glow(900).At(0, 40), Behind("panda").At(0, 158),
                    _gifts.At(0, -52), Twinkles(760, 520), _name.At(0, 20 - OfferHeight / 2)).Top(0))
                    .Top(86),
            Button(_price, OnPurchaseButtonDown).Bottom(64), Gleam(560, 140).Bottom(80)).At(0, 0))
        .With(this);

    [Inject]
    public void Construct(IIapService products, IStoreGrants grants) => (_products, _grants) = (products, grants);

    /// <summary>
    /// Draws a made-up product without Activate, so it needs no services and doesn't use up a
    /// showing.
    /// </summary>
    [Sample("store return")]
    public static SceneObject SuperUndo()
    {
        var popup = new StoreReturnPopUp();
        popup.Show(new() { name = "FIVE COMPASSES", price = "$1.99", hint = 5 });
        return Screen(DaySky(), popup.SceneObject);
    }

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        var offered = StoreReturnConfigData.Instance.model.inAppModel;
        // The store's own model is preferred; the configured one is the fallback when the store
        // doesn't know the id.
        Show(_products.GetInAppModel(offered.id) ?? offered);
        StoreReturnData.Shown();
    }

    public void OnCloseButtonDown() => Close();
    public void OnPurchaseButtonDown() => _products.BuyProduct(GetPurchaseActions(), _product.id ?? "");

    /// <summary>
    /// The last gift gives the picture; a product without gifts has none.
    /// </summary>
    public PurchaseActions GetPurchaseActions() => new(
        _product.id ?? "", _product.ConvertInAppModelToGiftDataList() is [.., var last] ? Picture(GiftPictures.Of(last)) : null,
        OnPurchaseSuccessAction, OnPurchaseFailAction, OnPurchaseCompletedScreenClosedAction, []);

    public void OnPurchaseSuccessAction()
    {
        // The grant comes before closing, so the popup is still open while the product is given.
        _grants.ApplyPurchase(_product.id ?? "");
        OnCloseButtonDown();
    }

    public void OnPurchaseCompletedScreenClosedAction() { }
    public void OnPurchaseFailAction() { }

    private void Show(InAppModel product)
    {
        _product = product;
        _shown?.Destroy();
        var gifts = product.ConvertInAppModelToGiftDataList();
        // The gifts share the width evenly around the middle, each scaled by their number. Two
        // gifts get half size at -232.5 and 232.5; a single one stays in the middle at full size.
        // With no gifts nothing is drawn, and the division isn't reached.
        _gifts.Add(_shown = Group(0, 0, [
            .. gifts.Select((gift, i) => HeapOf(gift, 1f / gifts.Count).At((i - (gifts.Count - 1) / 2f) * OfferWidth / gifts.Count, 0))]));
        // The text's key is in capitals, whatever the product's name is.
        _name.SetNonLocalizedText(LocalizationUtil.GetTranslation((product.name ?? "").ToUpperInvariant()));
        _price.SetNonLocalizedText(product.price ?? "");
    }

    /// <summary>Shows the real number of things, or as many as a heap has room for.</summary>
    private static SceneObject HeapOf(GiftData gift, float scale)
    {
        // Takes places from the end of Heap, so the big one in the middle is always used. An
        // amount of 1 shows just that, 3 adds the two large ones beside it, and 5 or more fill all
        // places. An amount of 0 still shows one.
        var heap = Group(0, 0, [
            .. Heap[^Math.Clamp(gift.amount, 1, Heap.Length)..]
                .Select(one => Icon(GiftPictures.Of(gift), one.Size).At(one.Place.X, one.Place.Y).Turn(one.Turn))]);
        // Added after the icons and before scaling, so the label lies in front of them and shrinks
        // with the heap.
        heap.Add(Label(GiftPictures.AmountOf(gift), RibbonWords.At(132), 400).At(0, -214));
        heap.Transform.LocalScale = new(scale);
        return heap;
    }
}
