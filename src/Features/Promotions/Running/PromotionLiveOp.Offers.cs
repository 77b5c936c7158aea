/*
 * Keeps the offer views in step with the promotion's data and handles the purchase of an offer.
 * RebuildOffers matches the views to the offers by index and then calls UpdateViewState, which
 * refreshes locks, limits, prices, progress and the badge, and announces the change. A click goes
 * to the purchase service, whose outcomes come back as completed, claimed, failed or out of coins.
 * Each purchase handler first checks that the promotion is this one.
 */
using Nelvora.Core.Signals;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.OfflineMode;

namespace Quillfen.Nelvora.Promotions.Runtime;

public sealed partial class PromotionLiveOp
{
    private bool IsConsumed(PromotionLiveOpOffersData offer) => _offerDescriber.IsConsumed(Id, Data, offer);

    private void RebuildOffers()
    {
        var views = _promotionViewData!.OffersData ?? [];
        // Existing view objects are kept by index, so popups bound to them stay bound. Going from
        // 2 offers to 3 leaves a null in the third slot, which the loop below fills. Going from 3
        // to 2 drops the last view.
        Array.Resize(ref views, Data.Offers.Count);
        _promotionViewData.OffersData = views;
        foreach (var (i, offer) in Data.Offers.Index())
            _offerDescriber.Describe(Id, Data, i, views[i] ??= new PromotionOfferViewData(), CreateMissionViewData);
        UpdateViewState();
        _progressBarController?.UpdateData(Data);
    }

    /// <summary>
    /// Passed to the describer as a callback. A mission that isn't a tab gets an empty view, and so
    /// does a tab mission without a tab manager, after an error is logged.
    /// </summary>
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
        // Data may already hold a new list of offers while the views still belong to the old one.
        // Pairing them would mix up offers, so nothing happens until RebuildOffers has made the
        // lengths equal.
        if (_promotionViewData is not { OffersData: { } views } promotion || views.Length != Data.Offers.Count)
            return;
        var sprites = _presentationHandlingStrategy!.GetSprites();
        if (sprites is { Count: > 0 })
            promotion.Sprites = [.. sprites.Values];
        // Holds the views already refreshed in this pass, so the lock check for an offer sees the
        // current state of those before it. The order of Data.Offers therefore matters.
        var previous = new List<PromotionOfferViewData>();
        foreach (var (offer, view) in Data.Offers.Zip(views))
        {
            view.IsConsumed = IsConsumed(offer);
            var isLocked = _offersHandlingStrategy.IsOfferLocked(offer, previous);
            (view.PurchasesLeft, view.PurchaseLimit) = (offer.Limit.Max - _offerDescriber.PurchasesOf(Id, offer), offer.Limit.Max);
            // Needs IsConsumed and isLocked from the lines above. An offer can be bought only when
            // it is unlocked, not used up and its mission is complete.
            view.PaymentData.CanPurchase = !isLocked && !view.IsConsumed && offer.IsMissionComplete;
            _offerDescriber.UpdatePrice(offer, view.PaymentData);
            if (view.MissionData is { } mission && sprites is { Count: > 0 })
                mission.Icon = PromotionOfferDescriber.FindIcon(sprites, mission) ?? mission.Icon;
            // Last: whoever hears of it reads the rest.
            view.IsOfferLocked.Value = isLocked;
            previous.Add(view);
        }
        promotion.ClosePopupOnCollectedAllRewards = EndsWhenCollected;
        // The last offer's mission supplies the progress of the whole promotion.
        if (Data is { HasMission: true, Offers: [.., { Mission: { } last }] })
            (promotion.Progress.Value, promotion.TargetProgress.Value) = (last.Progress, last.TargetProgress);
        _tabs?.UpdateViewData(promotion);
        _groups?.UpdateViewData(promotion);
        // Must follow the loop and the group update, because the count reads the locks and
        // consumed flags set there.
        promotion.BadgeIndicatorEnabled.Value = CountClaimable() > 0;
        if (State == LiveOpEventState.Started)
            ShowIcon();
        SignalBus.Get<PromotionOfferViewUpdatedSignal>().Invoke(Id);
    }

    /// <summary>
    /// Active groups, if there are any, replace the count of single offers. Claimable rewards of
    /// the progress bar are added in both cases: 2 ready offers and 1 bar reward make 3. Each call
    /// also announces the amount, so it is more than a query.
    /// </summary>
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
        // Sent before the offer is looked up, so listeners that hear of a start also get the
        // failure below when the offer is missing from Data.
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
            Id, Data.Name, Data.GroupType, Data.SubType, _offerDescriber.PurchaseParamsOf(_promotionViewData!, offer), offer, place,
            _promotionViewData, Now));
    }

    private void OnPurchaseCompleted(PromotionPurchaseCompletedPayload completed)
    {
        // Without a claim strategy nothing is granted here, and that strategy is created only when
        // a popup is shown. Restored purchases and those already marked as granted are skipped
        // too.
        if (completed.Id != Id || completed.IsRestore || completed.IsGranted || _rewardClaimStrategy is not { } strategy)
            return;
        var offer = completed.OfferData;
        strategy.ClaimRewards(offer.RewardsOf(_offerDescriber.PurchasesOf(Id, offer)), completed.InventoryUpdatePayload, IsAllRewardsCollected || IsOver, _isPopupDisplayed, Id, offer.Id);
        // Marks the shared payload, so another handler that checks the flag won't grant the same
        // purchase again.
        completed.IsGranted = true;
        _progressBarController?.UpdateProgress();
        _tabs?.OnPurchaseCompleted(offer);
    }

    private void OnPurchaseClaimed(string promotionId, PromotionLiveOpOffersData offer)
    {
        if (promotionId != Id)
            return;
        _tabs?.OnPurchaseClaimed(offer);
        // The views are refreshed before the purchased signal, so its listeners read the new
        // state. The check for the end comes last, since it may close the promotion.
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
        // Offline, the player gets a message and the popup is told to stay open. Online,
        // ShouldClose is true.
        if (_offlineService.IsOffline)
            SignalBus.Get<ShowOfflineFloatingMessageSignal>().Invoke(FloatingMessageType.PurchaseUnavailable);
        SignalBus.Get<PromotionViewOfferPurchaseFailedOutOfCoinsSignal>().Invoke(
            new(_promotionViewData!, context.OfferData.Id, ShouldClose: !_offlineService.IsOffline, context.SubType));
    }
}
