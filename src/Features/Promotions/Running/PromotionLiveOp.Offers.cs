using Modules.InApp.Scripts;
using Nelvora.Core.Signals;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.OfflineMode;

namespace Quillfen.Nelvora.Promotions.Runtime;

public sealed partial class PromotionLiveOp
{
    private const string DefaultMissionIcon = "default";

    private int PurchasesOf(PromotionLiveOpOffersData offer) => _promotionDataProvider.GetPurchaseCounter(Id, offer.Id, offer.Index);

    /// <summary>Who has no advertisements any more needs no offer against them.</summary>
    private bool IsConsumed(PromotionLiveOpOffersData offer) =>
        (Data.SubType == NoInterstitialAds && _dynamicCurrencyService.IsCurrencyRegistered(NoInterstitialAds) && _dynamicCurrencyService.GetCurrencyAmount(NoInterstitialAds) > 0)
        || PurchasesOf(offer) >= offer.Limit.Max;

    private void RebuildOffers()
    {
        var views = _promotionViewData!.OffersData ?? [];
        Array.Resize(ref views, Data.Offers.Count);
        _promotionViewData.OffersData = views;
        foreach (var (i, offer) in Data.Offers.Index())
            Describe(offer, views[i] ??= new PromotionOfferViewData(), i);
        UpdateViewState();
        _progressBarController?.UpdateData(Data);
    }

    private void Describe(PromotionLiveOpOffersData offer, PromotionOfferViewData view, int place)
    {
        (view.PromotionName, view.PromotionId, view.OfferId, view.OfferIndex, view.DisplayType) = (Data.Name, Id, offer.Id, place, offer.DisplayType);
        (view.Rewards, view.MilestonePoints) = (offer.ShownRewards, offer.MilestonePoints);
        (view.PromotionalSaleKey, view.PromotionalSaleValue) = (offer.PromotionalSaleKey, offer.PromotionalSaleValue);
        view.PushDownAfterClaim = Data.Config is { PushDownAfterClaim: true };
        (view.IsBlockLinear, view.IsBlockedByAllPrevious) = (offer.IsBlockLinear, offer.IsBlockedByAllPrevious);
        var payment = view.PaymentData;
        (payment.PaymentKind, payment.CurrencyKind, payment.HardCurrencyProductId, payment.Sku) =
            (offer.Payment.Type, offer.Payment.Currency, offer.Payment.HardCurrencyConfigId, offer.Sku);
        if (offer.Mission is not { } mission)
        {
            view.MissionData = null;
            return;
        }
        var shown = view.MissionData ??= CreateMissionViewData(mission);
        (shown.MissionTextKey, shown.MissionType, shown.Progress, shown.TargetProgress) = (mission.MissionTextKey, mission.MissionType, mission.Progress, mission.TargetProgress);
        (shown.MissionTextParams, shown.AnalyticsMissionIndex, shown.TabIndex) = (mission.MissionTextParams, mission.AnalyticsMissionIndex, mission.TabIndex);
        (shown.IsTab, shown.MissionTooltip, shown.IconSpriteName) = (mission.IsTab, mission.MissionTooltip, mission.SpriteName);
    }

    private MissionViewData CreateMissionViewData(MissionData mission)
    {
        if (!mission.IsTab)
            return new MissionViewData();
        if (_tabs != null)
            return _tabs.CreateTabMissionViewData(mission);
        Logger.Error(
            "Mission is tab but PromotionTabsManagement is null. This should not happen. PromotionTabsManagement should be initialized in the constructor.", "Promotions");
        return new MissionViewData();
    }

    private void UpdateViewState()
    {
        if (_promotionViewData is not { OffersData: { } views } promotion || views.Length != Data.Offers.Count)
            return;
        var sprites = _presentationHandlingStrategy!.GetSprites();
        if (sprites is { Count: > 0 })
            promotion.Sprites = [.. sprites.Values];
        var previous = new List<PromotionOfferViewData>();
        foreach (var (offer, view) in Data.Offers.Zip(views))
        {
            view.IsConsumed = IsConsumed(offer);
            var isLocked = _offersHandlingStrategy.IsOfferLocked(offer, previous);
            (view.PurchasesLeft, view.PurchaseLimit) = (offer.Limit.Max - PurchasesOf(offer), offer.Limit.Max);
            view.PaymentData.CanPurchase = !isLocked && !view.IsConsumed && offer.IsMissionComplete;
            UpdatePrice(offer, view.PaymentData);
            if (view.MissionData is { } mission && sprites is { Count: > 0 })
                mission.Icon = FindIcon(sprites, mission) ?? mission.Icon;
            // Last: whoever hears of it reads the rest.
            view.IsOfferLocked.Value = isLocked;
            previous.Add(view);
        }
        promotion.ClosePopupOnCollectedAllRewards = EndsWhenCollected;
        if (Data is { HasMission: true, Offers: [.., { Mission: { } last }] })
            (promotion.Progress.Value, promotion.TargetProgress.Value) = (last.Progress, last.TargetProgress);
        _tabs?.UpdateViewData(promotion);
        _groups?.UpdateViewData(promotion);
        promotion.BadgeIndicatorEnabled.Value = CountClaimable() > 0;
        if (State == LiveOpEventState.Started)
            ShowIcon();
        SignalBus.Get<PromotionOfferViewUpdatedSignal>().Invoke(Id);
    }

    private void UpdatePrice(PromotionLiveOpOffersData offer, OfferPaymentViewData payment)
    {
        if (offer.Payment.Type != OfferPaymentKind.Real)
        {
            payment.Price = $"{offer.Payment.Price}";
            return;
        }
        var product = _iapService.GetInAppModel(offer.Sku);
        // Before the store has come nothing is missing: the popup asks for the prices again.
        if (product == null && InAppManager.Instance != null)
            Logger.Error($"While updating {offer.Id} the client couldn't find SKU {offer.Sku}. The user experience is an offer that's not purchase-able");
        var isAvailable = product is { availableToPurchase: true };
        (payment.Price, payment.CanPurchase) = (isAvailable ? product!.price : null, payment.CanPurchase && isAvailable);
    }

    private static IAsset? FindIcon(Dictionary<string, IAsset> sprites, MissionViewData mission) =>
        sprites.GetValueOrDefault((string.IsNullOrEmpty(mission.IconSpriteName) ? mission.MissionType : mission.IconSpriteName) ?? "") ?? sprites.GetValueOrDefault(DefaultMissionIcon);

    private int CountClaimable()
    {
        var amount = _groups?.GetActiveGroupsClaimableRewards()
            ?? _promotionViewData!.OffersData!.Count(static offer => offer is { IsOfferLocked.Value: false, IsConsumed: false, MissionData.IsComplete: true });
        amount += _progressBarController?.GetClaimableUnclaimedRewards().Count ?? 0;
        SignalBus.Get<PromotionClaimableRewardsAmountSignal>().Invoke(Id, amount);
        return amount;
    }

    private void OnPurchaseClicked(PromotionOfferPurchaseClickedPayload clicked)
    {
        if (clicked.PromotionViewData.Id != Id)
            return;
        var payload = new PromotionViewOfferPurchasedPayload(clicked.PromotionViewData, clicked.offerClickData?.OfferId ?? "");
        SignalBus.Get<PromotionViewOfferPurchaseStartedSignal>().Invoke(payload);
        var place = Data.Offers.FindIndex(offer => offer.Id == payload.OfferId);
        if (place < 0)
        {
            Logger.Error($"User purchased {payload.OfferId} from {Id} but its data is suddenly not available. "
                + "most likely the user requested promotions again while the offer structure was changed from BE.");
            SignalBus.Get<PromotionViewOfferPurchaseFailedSignal>().Invoke(payload);
            return;
        }
        var offer = Data.Offers[place];
        _promotionPurchaseService.InitiatePurchase(new(
            Id, Data.Name, Data.GroupType, Data.SubType, PromotionAnalyticUtilities.CreateInAppPurchaseParams(_promotionViewData!, offer, _iapService, Logger), offer, place,
            _promotionViewData, Now));
    }

    private void OnPurchaseCompleted(PromotionPurchaseCompletedPayload completed)
    {
        if (completed.Id != Id || completed.IsRestore || completed.IsGranted || _rewardClaimStrategy is not { } strategy)
            return;
        var offer = completed.OfferData;
        strategy.ClaimRewards(offer.RewardsOf(PurchasesOf(offer)), completed.InventoryUpdatePayload, IsAllRewardsCollected || IsOver, _isPopupDisplayed, Id, offer.Id);
        completed.IsGranted = true;
        _progressBarController?.UpdateProgress();
        _tabs?.OnPurchaseCompleted(offer);
    }

    private void OnPurchaseClaimed(string promotionId, PromotionLiveOpOffersData offer)
    {
        if (promotionId != Id)
            return;
        _tabs?.OnPurchaseClaimed(offer);
        UpdateViewState();
        SignalBus.Get<PromotionViewOfferPurchasedSignal>().Invoke(new(_promotionViewData!, offer.Id));
        TryEndIfAllOffersConsumed();
    }

    private void OnPurchaseFailed(string promotionId, PromotionLiveOpOffersData offer)
    {
        if (promotionId == Id)
            SignalBus.Get<PromotionViewOfferPurchaseFailedSignal>().Invoke(new(_promotionViewData!, offer.Id));
    }

    private void OnOutOfCoins(PromotionPurchaseContext context)
    {
        if (context.Id != Id)
            return;
        if (_offlineService.IsOffline)
            SignalBus.Get<ShowOfflineFloatingMessageSignal>().Invoke(FloatingMessageType.PurchaseUnavailable);
        SignalBus.Get<PromotionViewOfferPurchaseFailedOutOfCoinsSignal>().Invoke(
            new(_promotionViewData!, context.OfferData.Id, ShouldClose: !_offlineService.IsOffline, context.SubType));
    }
}
