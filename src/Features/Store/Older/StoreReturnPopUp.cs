using Modules.Gift.Scripts;
using Modules.InApp.Scripts;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Purchases;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Iap;
using Quillfen.Nelvora.Localization;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Store.Older;

/// <summary>A single product for who was about to leave.</summary>
public sealed class StoreReturnPopUp : PopUp, InAppPurchaseButton
{
    public const string ScreenName = "StoreReturnPopUp";

    private readonly SceneObject _gifts = Group(0, 0);
    private SceneObject? _shown;
    private readonly LocalizedText _name, _price = ButtonLabel();
    private InAppModel _product = new();
    private IIapService? _products;
    private IStoreGrants? _grants;

    [Template(ScreenName)]
    public StoreReturnPopUp() => Screen(
        BackGroundImage = Shade(),
        PopUpContainer = Popup("Wait a moment!", 1060, OnCloseButtonDown,
            Header(620, Glow(700).At(0, 0), _gifts.At(0, -16), Twinkles(760, 420)),
            _name = Label("", LargeInk, 860).Top(680),
            Button(_price, OnPurchaseButtonDown).Bottom(64)).At(0, 0))
        .With(this);

    [Inject]
    public void Construct(IIapService? products = null, IStoreGrants? grants = null) => (_products, _grants) = (products, grants);

    [Sample("store return")]
    public static SceneObject SuperUndo()
    {
        var popup = new StoreReturnPopUp();
        popup.Show(new() { name = "Explorer Bundle", price = "$1.99", hint = 5 });
        return Screen(DaySky(), popup.SceneObject);
    }

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        var offered = StoreReturnConfigData.Instance.model.inAppModel;
        Show(_products?.GetInAppModel(offered.id) ?? offered);
        StoreReturnData.Shown();
    }

    public void OnCloseButtonDown() => Close();
    public void OnPurchaseButtonDown() => _products?.BuyProduct(GetPurchaseActions(), _product.id ?? "");

    public PurchaseActions GetPurchaseActions() => new(
        _product.id ?? "", _product.ConvertInAppModelToGiftDataList() is [.., var last] ? Picture(GiftPictures.Of(last)) : null,
        OnPurchaseSuccessAction, OnPurchaseFailAction, OnPurchaseCompletedScreenClosedAction, []);

    public void OnPurchaseSuccessAction()
    {
        _grants?.ApplyPurchase(_product.id ?? "");
        OnCloseButtonDown();
    }

    public void OnPurchaseCompletedScreenClosedAction() { }
    public void OnPurchaseFailAction() { }

    private void Show(InAppModel product)
    {
        _product = product;
        _shown?.Destroy();
        var gifts = product.ConvertInAppModelToGiftDataList();
        var size = MathF.Min(320, 860f / gifts.Count);
        _gifts.Add((_shown = Row(20, [.. gifts.Select(gift =>
            Group(size, size + 130, Icon(GiftPictures.Of(gift), size).Top(0), Label(GiftPictures.AmountOf(gift), Title.On(Violet), size).Bottom(0)))])).At(0, 0));
        _name.SetNonLocalizedText(LocalizationUtil.GetTranslation(product.name ?? "", false).ToUpperInvariant());
        _price.SetNonLocalizedText(product.price ?? "");
    }
}
