/*
 * Carries an offer from the click to the delivered goods, and tells the popup how each step ended.
 * A click starts the purchase, the completed signal hands the rewards to the popup's claim
 * strategy, and the claimed signal updates the offers and raises Claimed. Clicks have their own
 * listeners, so End can refuse new purchases while results are still heard until an open popup
 * closes. Start must be called before any of this works.
 */
using Nelvora.Game.Milestones;
using Quillfen.Nelvora.OfflineMode;

namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>Sells a promotion's offers and gives the goods. A purchase that is in progress when the promotion ends is still completed.</summary>
public sealed class PromotionPurchases
{
    private readonly Listeners _signals = new(), _clicks = new();
    private readonly PromotionOffers _offers;
    private readonly PromotionPopupOpener _popup;
    private readonly IPromotionPurchaseService _purchases;
    private readonly PromotionOfferDescriber _describer;
    private readonly ITimeProvider _time;
    private readonly IOfflineService _offline;
    private readonly ILogger _logger;
    /// <summary>
    /// Set by End, and read when the popup closes and when rewards are claimed.
    /// </summary>
    private bool _eventEndedWhilePopupIsOpen;

    public PromotionPurchases(
        PromotionOffers offers, PromotionPopupOpener popup, IPromotionPurchaseService purchases,
        PromotionOfferDescriber describer, ITimeProvider time, IOfflineService offline, ILogger logger)
    {
        _offers = offers;
        _popup = popup;
        _purchases = purchases;
        _describer = describer;
        _time = time;
        _offline = offline;
        _logger = logger;
        // The popup may also close while the promotion runs; the flag is false then, and the
        // listeners stay.
        popup.Closed += () =>
        {
            if (_eventEndedWhilePopupIsOpen)
                _signals.End();
        };
    }

    /// <summary>Raised when the player has received an offer's goods, and has seen them.</summary>
    public event Action? Claimed;

    private string Id => View.Id;
    private PromotionViewData View => _offers.View;
    private PromotionLiveOpConfig Data => _offers.Data;

    public void Start()
    {
        _clicks.Listen<PromotionOfferPurchaseClickedSignal>(OnPurchaseClicked);
        _signals.Listen<PromotionPurchaseCompletedSignal>(OnPurchaseCompleted);
        _signals.Listen<PromotionPurchaseClaimedSignal>(OnPurchaseClaimed);
        // Bound to this promotion's id, unlike the purchase signals, whose handlers compare the id
        // themselves.
        _signals.Listen<MilestoneClaimedClickedSignal>((int _) => _offers.Refresh(), Id);
        _signals.Listen<PromotionPurchaseFailedSignal>(OnPurchaseFailed);
        _signals.Listen<PromotionPurchaseFailedOutOfCoinsSignal>(OnOutOfCoins);
    }

    public void End()
    {
        _clicks.End();
        _eventEndedWhilePopupIsOpen = _popup.IsOpen;
        if (!_eventEndedWhilePopupIsOpen)
            _signals.End();
    }

    private void OnPurchaseClicked(PromotionOfferPurchaseClickedPayload clicked)
    {
        if (clicked.PromotionViewData.Id != Id)
            return;
        var payload = new PromotionViewOfferPurchasedPayload(clicked.PromotionViewData, clicked.offerClickData?.OfferId ?? "");
        // Sent before the offer is looked up, so each failing way out below must answer with the
        // failed signal.
        SignalBus.Get<PromotionViewOfferPurchaseStartedSignal>().Invoke(payload);
        // The position is needed beside the offer itself, because it is passed on with the
        // purchase.
        var place = Data.Offers.FindIndex(offer => offer.Id == payload.OfferId);
        if (place < 0)
        {
            _logger.Error($"User purchased {payload.OfferId} from {Id} but its data is suddenly not available. "
                + "most likely the user requested promotions again while the offer structure was changed from BE.");
            SignalBus.Get<PromotionViewOfferPurchaseFailedSignal>().Invoke(payload);
            return;
        }
        var offer = Data.Offers[place];
        try
        {
            _purchases.InitiatePurchase(new(
                Id, Data.Name, Data.GroupType, Data.SubType, _describer.PurchaseParamsOf(View, offer), offer, place,
                View, _time.ServerTimeInMilliseconds));
        }
        catch
        {
            // The popup can't be closed before it hears how the purchase ended.
            SignalBus.Get<PromotionViewOfferPurchaseFailedSignal>().Invoke(payload);
            throw;
        }
    }

    private void OnPurchaseCompleted(PromotionPurchaseCompletedPayload completed)
    {
        // Leaves out purchases of other promotions, restored ones, and those already granted.
        // Without a claim strategy the payload stays ungranted.
        if (completed.Id != Id || completed.IsRestore || completed.IsGranted || _popup.RewardClaimStrategy is not { } strategy)
            return;
        var offer = completed.OfferData;
        // The rewards and the collected state are read before OnBought hears of this purchase. An
        // ended promotion counts as fully collected here, even with offers left.
        strategy.ClaimRewards(
            offer.RewardsOf(_describer.PurchasesOf(Id, offer)), completed.InventoryUpdatePayload,
            _offers.IsAllRewardsCollected || _eventEndedWhilePopupIsOpen, _popup.IsOpen, Id, offer.Id);
        // Marked after the claim, so a claim that throws leaves the purchase ungranted.
        completed.IsGranted = true;
        _offers.OnBought(offer);
    }

    private void OnPurchaseClaimed(string promotionId, PromotionLiveOpOffersData offer)
    {
        if (promotionId != Id)
            return;
        // The offers are updated first, so that listeners of the signal and of Claimed run after
        // it.
        _offers.OnClaimed(offer);
        SignalBus.Get<PromotionViewOfferPurchasedSignal>().Invoke(new(View, offer.Id));
        Claimed?.Invoke();
    }

    private void OnPurchaseFailed(string promotionId, PromotionLiveOpOffersData offer)
    {
        if (promotionId == Id)
            SignalBus.Get<PromotionViewOfferPurchaseFailedSignal>().Invoke(new(View, offer.Id));
    }

    private void OnOutOfCoins(PromotionPurchaseContext context)
    {
        if (context.Id != Id)
            return;
        // When the player is offline the refusal is shown and the popup is told to stay open;
        // online, it is told to close.
        var isOffline = _offline.RefuseOffline(FloatingMessageType.PurchaseUnavailable);
        SignalBus.Get<PromotionViewOfferPurchaseFailedOutOfCoinsSignal>().Invoke(
            new(View, context.OfferData.Id, ShouldClose: !isOffline, context.SubType));
    }
}
