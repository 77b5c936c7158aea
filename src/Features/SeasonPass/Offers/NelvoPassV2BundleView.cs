/*
 * Puts the pass on sale in the store. SeasonPassStoreBanner takes the purchasable pass of highest
 * priority and reserves room with a BannerPlace. Once the asset is loaded, Activate gives the view
 * its price, its perks and the action behind its button, which opens the offer popup.
 */
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Views;
using Nelvora.Game.Store;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.Iap;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>The pass in the store.</summary>
public sealed class NelvoPassV2BundleView : Component
{
    public const float Width = 1045;

    private readonly LocalizedText _priceText = ButtonLabel(Green, OfferButtonWidth, OfferButtonHeight);
    private readonly SceneObject _perks = Group(0, 0), _infoText = Label("Golden Road", RibbonWords.At(60).On(Plum), RoomInOffer(Width)).Whole;
    private Action? _open;

    [Template("NelvoPassStoreBanner")]
    public NelvoPassV2BundleView()
    {
        // The button asks for _open only when pressed, so it can be built before Activate sets the
        // action. Until then a press does nothing.
        Offer(Plum, Width, "treasureShell", "Season Pass",
            Group(0, 0, _perks.At(0, 0), _infoText.At(0, 0)), Button(_priceText, () => _open?.Invoke(), Green, OfferButtonWidth, OfferButtonHeight))
                .With(this);
        _priceText.SetLocalization("LOADING", "LOADING");
    }

    [Sample("passInStore")]
    public static SceneObject Sample()
    {
        var view = new NelvoPassV2BundleView();
        view.Activate("$9.99", SamplePass.Perks, static () => { });
        return view.SceneObject;
    }

    public void Activate(string? price, Dictionary<string, Sprite> perks, Action open)
    {
        _open = open;
        // A null or empty price leaves "LOADING" on the button.
        if (price is { Length: > 0 })
            _priceText.SetNonLocalizedText(price);
        // The words take the place of the perks when there are no pictures.
        _infoText.Active = perks.Count == 0;
        // Each call adds a row, so a view is activated once.
        _perks.Add(PerkList.Across(perks, RoomInOffer(Width)).At(0, 0));
    }
}

/// <summary>The season pass in the store, while there is one to buy.</summary>
public sealed class SeasonPassStoreBanner(INelvoPassEventsManager events, IIapService products, IAssetManager assets, ILogger logger) : IStoreBanner
{
    /// <summary>
    /// Null while no pass can be bought, just as Create returns null then.
    /// </summary>
    public string? PackOnSale => events.GetMostPriorityPurchasableEvent()?.Data.Settings.PassOfferSKU;

    public SceneObject? Create(OpenStoreReason reason, string trigger, Action? chosen = null)
    {
        if (events.GetMostPriorityPurchasableEvent() is not { } pass)
            return null;
        // Names the place the player came from for the offer popup. Reasons without a name of
        // their own pass the trigger on.
        var impression = reason switch
        {
            OpenStoreReason.CoinVisualizer => "StoreBadgeClicked",
            OpenStoreReason.Refill => "OOL",
            _ => trigger,
        };
        // The price is looked up when the banner has loaded, not when the place is made.
        return BannerPlace<NelvoPassV2BundleView>.Of(
            NelvoPassV2BundleView.Width, OfferHeight, new(assets, logger, pass.Assets.OldStoreBanner, banner => banner.Activate(
                products.GetInAppModel(pass.Data.Settings.PassOfferSKU)?.price, pass.Assets.NelvoPassPerkImages,
                () => SignalBus.Get<NelvoPassShowOfferPopupSignal>().Invoke(pass.Data.EventId, new("store", impression)))));
    }
}
