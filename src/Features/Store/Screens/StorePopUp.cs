using Data.DataBaseNS;
using Modules.InApp.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Features.Store.Offers;
using Nelvora.Features.Store.Older;
using Nelvora.Features.Store.Sales;
using Nelvora.Features.Store.Tiles;
using Nelvora.Game.Ads;
using Nelvora.Game.Purchases;
using Nelvora.Game.Purchases.Popups;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Iap;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Store.Screens;

/// <summary>The older store: one product in each row, some of them for watched videos.</summary>
public sealed class StorePopUp : StoreScreen
{
    public const string ScreenName = "StorePopUp";

    private IIapService? _products;
    private IInAppModelConverterService? _converter;
    private IStoreGrants? _grants;
    private IRewardedAdsService? _videos;

    [Template(ScreenName)]
    public StorePopUp() { }

    [Inject]
    public void ConstructStore(IIapService? products = null, IInAppModelConverterService? converter = null, IStoreGrants? grants = null, IRewardedAdsService? videos = null) =>
        (_products, _converter, _grants, _videos) = (products, converter, grants, videos);

    public override string GetName() => ScreenName;

    public override void OnCloseButtonDown()
    {
        base.OnCloseButtonDown();
        if (StoreReturnConfigData.ShouldShow())
            UIContainer.Instance?.screenManager?.OpenScreen(StoreReturnPopUp.ScreenName);
    }

    protected override (List<SceneObject> Rows, IReadOnlyList<InAppBundleParam> Offers) Stock(bool isPreview)
    {
        if (_products == null || _converter == null)
            return ([], []);
        var state = StoreData.PlayerActivityTrackRecord;
        var sold = StoreData.NewInAppModels.Keys.Select(_products.GetInAppModel).OfType<InAppModel>().ToDictionary(static product => product.id!);
        var (first, all) = StoreOrderGenerator.GetCurrentInAppModels(sold, state.buyHistory, PlayerData.StarterBundlePurchased);
        var offers = (isPreview ? first : all).Where(static product => product.availableToPurchase && !IsBought(product.id)).Select(_converter.ConvertInAppToInAppBundleParam).ToList();
        List<SceneObject> rows = [.. offers.Select(Build)];
        if (state.inSale)
            rows.Insert(0, new SaleTimer(() => Sales?.GetRemainingSaleDurationInSeconds() ?? 0, () => Open(isPreview: true)).SceneObject);
        return (rows, offers);
    }

    internal SceneObject Build(InAppBundleParam offer) => StoreTiles.Shelf(StoreTiles.WideHeight, StoreTiles.Wide(
        offer, () => Buy(offer), offer.ID == StoreData.NoAdsProduct ? "noAds" : null, InAppWithRewardedConfigData.IsInAppWithRewarded(offer.ID) ? WatchButton(offer) : null));

    private static bool IsBought(string? id) =>
        (id == StoreData.NoAdsProduct && PlayerData.NoAdsPurchased) || (id == StoreGrants.StarterBundle && PlayerData.StarterBundlePurchased);

    /// <summary>Watch one more, or take what was earned.</summary>
    private SceneObject WatchButton(InAppBundleParam offer)
    {
        if (InAppWithRewardedData.IsInAppWithRewardedCompleted(offer.ID))
            return Button("Claim", () => Claim(offer), Green, 300, 124).SceneObject;
        var button = VideoButton(() => Watch(offer).Forget(), out var count, 300, 124);
        count.SetNonLocalizedText(InAppWithRewardedData.GetCompleteRatioString(offer.ID));
        return button.SceneObject;
    }

    private async Task Watch(InAppBundleParam offer)
    {
        if (_videos != null && (await _videos.ShowAd(offer.ID.Replace("nelvo.", "ad."), Token)).IsShown)
        {
            InAppWithRewardedData.IncreaseInAppModelWatchCount(offer.ID);
            OpenAgain();
        }
        else
            SignalBus.Get<WarningSignal>().Invoke(new WarnMessage("NO_REWARDED_WARNING"));
    }

    private void Claim(InAppBundleParam offer)
    {
        BaseData.SaveTogether(() =>
        {
            InAppWithRewardedData.OnInAppWithRewardedClaimed(offer.ID);
            _grants?.ApplyPurchase(offer.ID);
        });
        OpenAgain();
        UIContainer.Instance?.screenManager?.OpenScreen(PurchaseCompletedPopUp.ScreenName, new PurchaseCompletedScreenArguments { purchasedImageSprite = Picture(CoinPictures.Of(offer.CoinSpriteType)) });
    }

    private void Buy(InAppBundleParam offer)
    {
        if (_products != null && _grants != null && Reporter != null)
            new BundleController(offer, Reason, _products, _grants, Reporter).OnPurchaseButtonDown();
    }
}
