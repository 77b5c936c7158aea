/*
 * Sells products one to a row, and lets some be earned by watching videos. FindOffers takes the
 * products from the in-app service, drops what can't be bought and converts the rest; CreateLayout
 * adds the weekly pass and the sale timer on top. Watch and Claim change the stored video count
 * and then call OpenAgain, because a row shows the count it was built with. Reporter is null here,
 * so the base's own reports are skipped and ReportOpening sends the one for the preview.
 */
using Data.DataBaseNS;
using Modules.InApp.Scripts;
using Nelvora.Engine.Views;
using Nelvora.Features.Store.Offers;
using Nelvora.Features.Store.Older;
using Nelvora.Features.Store.Sales;
using Nelvora.Features.Store.Tiles;
using Nelvora.Game.Ads;
using Nelvora.Game.Purchases;
using Nelvora.Game.Purchases.Popups;
using Nelvora.Game.Screens;
using Nelvora.Game.Store;
using Quillfen.Nelvora.OfflineMode;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Store.Screens;

/// <summary>The oldest store: one product in each row, some of them for watched videos. Only used if <c>isNewStoreEnable</c> is false.</summary>
public sealed class StorePopUp : StoreScreen
{
    public const string ScreenName = "StorePopUp";

    private IInAppModelConverterService _converter = null!;
    private IAdsManager _ads = null!;
    private IOfflineService _offline = null!;
    private NewStoreStatSender _openings = null!;

    [Template(ScreenName)]
    public StorePopUp() { }

    [Inject]
    public void ConstructStore(
        IAdsManager ads, IOfflineService offline, IInAppModelConverterService converter, NewStoreStatSender openings) =>
        (_converter, _ads, _offline, _openings) = (converter, ads, offline, openings);

    /// <summary>Only the opening is reported.</summary>
    protected override NewStoreStatSender? Reporter => null;

    public override string GetName() => ScreenName;

    public override void OnCloseButtonDown()
    {
        // The store is told to close before the return popup is opened.
        base.OnCloseButtonDown();
        if (StoreReturnConfigData.ShouldShow())
            UIContainer.Instance?.screenManager?.OpenScreen(StoreReturnPopUp.ScreenName);
    }

    protected override bool CanRestore(bool isPreview) => false;

    protected override List<InAppBundleParam> FindOffers(bool isPreview)
    {
        // Keys without a product give null, which OfType drops. The ids must be present and
        // distinct, or ToDictionary throws.
        var sold = StoreData.NewInAppModels.Keys.Select(Products.GetInAppModel).OfType<InAppModel>().ToDictionary(static product => product.id!);
        var (first, all) = StoreOrderGenerator.GetCurrentInAppModels(
            sold, StoreData.PlayerActivityTrackRecord.buyHistory, PlayerData.StarterBundlePurchased);
        // Filtering comes before conversion, since availability is read from the product model.
        return [.. (isPreview ? first : all).Where(static product => product.availableToPurchase && !IsBought(product.id))
            .Select(_converter.ConvertInAppToInAppBundleParam)];
    }

    protected override void ReportOpening(List<InAppBundleParam> offers, bool isPreview)
    {
        // The full list and an empty preview send nothing. The report names the first offer that
        // is left after filtering.
        if (isPreview && offers is [var first, ..])
            _openings.SendOnMarketOpenStat(Reason, first.ID);
    }

    protected override List<SceneObject> CreateLayout(List<InAppBundleParam> offers)
    {
        List<SceneObject> rows = [.. offers.Select(Build)];
        // Both inserts go to index 0 and the timer comes second, so during a sale the order is
        // timer, weekly pass, products.
        if (WeeklyPass?.Create(Reason, Trigger) is { } pass)
            rows.Insert(0, RowOf(pass));
        // The callback given to the timer goes through Open and not OpenAgain, so it returns to
        // the preview, jumps to the top and reports an opening once more.
        if (StoreData.PlayerActivityTrackRecord.inSale)
            rows.Insert(
                0,
                new NewStoreSaleTimer(() => Sales.GetRemainingSaleDurationInSeconds(), () => Open(isPreview: true), ToClock).SceneObject);
        return rows;
    }

    /// <summary>1:02:05, 02:05.</summary>
    private static string ToClock(int seconds) => $"{(seconds < 3600 ? "" : $"{seconds / 3600}:")}{seconds / 60 % 60:D2}:{seconds % 60:D2}";

    /// <summary>
    /// The picture name "noAds" is passed for that one product; null is passed for the others. The
    /// button for videos appears just for products that the rewarded configuration lists.
    /// </summary>
    internal SceneObject Build(InAppBundleParam offer) => BundleViewer.Shelf([offer], _ => BundleViewer.Wide(
        offer, () => Buy(offer), offer.ID == StoreData.NoAdsProduct ? "noAds" : null,
        InAppWithRewardedConfigData.IsInAppWithRewarded(offer.ID) ? WatchButton(offer) : null));

    /// <summary>
    /// Covers the two products whose purchase is remembered by a flag in the player data. Any other
    /// id gives false and stays on sale.
    /// </summary>
    private static bool IsBought(string? id) =>
        (id == StoreData.NoAdsProduct && PlayerData.NoAdsPurchased) || (id == StoreGrants.StarterBundle && PlayerData.StarterBundlePurchased);

    /// <summary>Watch one more, or take what was earned.</summary>
    private SceneObject WatchButton(InAppBundleParam offer)
    {
        // The button is chosen when the row is built, so the last video needed turns into "Claim"
        // at the next OpenAgain.
        if (InAppWithRewardedData.IsInAppWithRewardedCompleted(offer.ID))
            return Button("Claim", () => Claim(offer), Green, 300, 124).SceneObject;
        var button = VideoButton(() => Watch(offer), () => _ads.IsRewardedAdLoaded, out var count, 300, 124);
        count.SetNonLocalizedText(InAppWithRewardedData.GetCompleteRatioString(offer.ID));
        return button.SceneObject;
    }

    private void Watch(InAppBundleParam offer)
    {
        // Checks first whether videos can be had, then starts the task without waiting, as the
        // button takes a plain action.
        if (RewardedVideos.AreThere(_ads, _offline))
            Watch(_ads, offer).Forget();
    }

    /// <summary>A video that wasn't watched to its end changes nothing.</summary>
    private async Task Watch(IAdsManager ads, InAppBundleParam offer)
    {
        // The placement is derived from the product: "nelvo.coins" would become "ad.coins". An id
        // without "nelvo." is passed on as it is.
        if (!(await ads.ShowRewardedVideo(offer.ID.Replace("nelvo.", "ad."))).IsEarned)
            return;
        InAppWithRewardedData.IncreaseInAppModelWatchCount(offer.ID);
        OpenAgain();
    }

    private static void Warn(string key) => SignalBus.Get<WarningSignal>().Invoke(new WarnMessage(key));

    private void Claim(InAppBundleParam offer)
    {
        // Checked before any data changes, so a claim made offline leaves the earned videos as
        // they were.
        if (_offline.IsOffline)
        {
            Warn("NO_INTERNET_WARNING");
            return;
        }
        // Using up the videos and granting the product belong in one action, so that a claim isn't
        // stored without its reward. The promise, with the coin amount of the offer, precedes
        // applying it.
        BaseData.SaveOrUndo(() =>
        {
            InAppWithRewardedData.OnInAppWithRewardedClaimed(offer.ID);
            Grants?.Promise(offer.ID, offer.SaleParam.CoinAmount);
            Grants?.ApplyPurchase(offer.ID);
        });
        // Refreshes the store before the popup covers it. When the popup completes, the store
        // closes with the reason Purchase.
        OpenAgain();
        UIContainer.Instance?.screenManager?.OpenScreen(PurchaseCompletedPopUp.ScreenName, new PurchaseCompletedScreenArguments
        {
            purchasedImageSprite = Picture(offer.Picture),
            onCompleteAction = static () => new CloseStoreCommand(CloseStoreReason.Purchase).Execute(),
        });
    }
}
