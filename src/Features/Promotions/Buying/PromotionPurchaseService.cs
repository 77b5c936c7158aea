/*
 * Carries a promotion offer from the request to the goods, by a path that depends on its payment.
 * Free and coin purchases finish at once inside BaseData.SaveOrUndo. A money purchase is first
 * stored under its SKU, then handed to the store, and finishes in the store's callback or, after a
 * restart, through RestorePurchase. These paths meet in OnPurchaseOfferCompleted, which raises the
 * counter, grants the rewards, sends the signals and metrics, and removes the stored record last.
 * Callers learn the outcome from signals, not from a return value.
 */
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.InApp.Scripts;
using Modules.Promotions.Runtime.Utilities;
using Nelvora.Game.Purchases;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Iap;
using Quillfen.Nelvora.Promotions.Migration;
using Quillfen.Nelvora.States;

namespace Quillfen.Nelvora.Promotions.Runtime;

public interface IPromotionPurchaseService
{
    /// <summary>
    /// Returns nothing: listen for the completed, claimed, failed or out-of-coins signal. For real
    /// money the answer comes later, from the store's callbacks.
    /// </summary>
    void InitiatePurchase(PromotionPurchaseContext context);

    /// <summary>This player has paid for something of this promotion, and the store hasn't delivered it yet.</summary>
    bool IsOnItsWay(string promotionId);
}

/// <summary>Buys offers for money, for coins, or for free. Each purchase is counted, given and reported once.</summary>
public sealed class PromotionPurchaseService : IPromotionPurchaseService, IPurchaseRestorer
{
    /// <summary>
    /// Names the stored records. ReportPendingPurchases reads the same key directly, so both uses
    /// must stay the same.
    /// </summary>
    private const string PromotionPurchasesContext = "PromotionPurchasesContext";
    /// <summary>
    /// 14 days: 14 * 24 * 60 = 20160.
    /// </summary>
    private const long DefaultPurchaseTtlMinutes = 20160;

    private readonly IPromotionLiveOpModelDataProvider _liveOpModelDataProvider;
    private readonly IIapService _iapService;
    private readonly IMetricsReporter _metricsReporter;
    private readonly IPlayerState _playerState;
    private readonly ILogger _logger;
    private readonly ITimeProvider _timeProvider;
    private readonly IConfigDefaultsService _configDefaultsService;
    private readonly IPromotionRewardClaimStrategy _immediatePromotionRewardClaimStrategy;
    /// <summary>
    /// A record starts under its SKU and is kept under the transaction id once KeepForLater is
    /// called. The key therefore tells whether a purchase is still unpaid, and the cleanup depends
    /// on that.
    /// </summary>
    private readonly PendingPurchases<PromotionPurchaseContext> _promotionPurchaseContexts;

    public PromotionPurchaseService(
        IPromotionLiveOpModelDataProvider liveOpModelDataProvider, IIapService iapService,
        IMetricsReporter metricsReporter, IPlayerState playerState, ILogger logger, ITimeProvider timeProvider,
        IConfigDefaultsService configDefaultsService, IRewardClaimStrategyFactory strategies)
    {
        _liveOpModelDataProvider = liveOpModelDataProvider;
        _iapService = iapService;
        _metricsReporter = metricsReporter;
        _playerState = playerState;
        _logger = logger;
        _timeProvider = timeProvider;
        _configDefaultsService = configDefaultsService;
        _immediatePromotionRewardClaimStrategy = strategies.Create(new(IsPending: false));
        _promotionPurchaseContexts = new(PromotionPurchasesContext, logger, "promotion purchase context");
        // Runs before the report, so that expired records aren't counted as pending. Both need the
        // fields above to be set.
        CleanupExpiredPurchases();
        ReportPendingPurchases();
    }

    public string Source => "promotion";

    /// <summary>
    /// The owner of the current save. It is compared with a record's Buyer, and a record without a
    /// buyer counts as this player's.
    /// </summary>
    private static string? Player => StatesVersionData.Instance.model.Owner;

    public void InitiatePurchase(PromotionPurchaseContext context)
    {
        var payment = context.OfferData.Payment;
        switch (payment)
        {
            // Must stand before the general Virtual case, which would otherwise send free offers
            // to BuyForCoins.
            case { Type: OfferPaymentKind.Virtual, Currency: OfferCurrencyKind.Free }:
                TrackSoftCurrencyPurchase(context, isSuccess: true);
                // Claimed immediately, because no store callback will follow to announce the
                // claim.
                BaseData.SaveOrUndo(() => OnPurchaseOfferCompleted(context, isRestore: false, claimImmediately: true));
                break;
            case { Type: OfferPaymentKind.Virtual }:
                BuyForCoins(context);
                break;
            case { Type: OfferPaymentKind.Real }:
                BuyForMoney(context);
                break;
            default:
                _logger.Error($"User tried to purchase using {payment.Type} purchase type which isn't supported on this client version");
                // The popup can't be closed before it hears this.
                OnPurchaseOfferFailed(context);
                break;
        }
    }

    public bool IsOnItsWay(string promotionId) => OnTheirWay(promotionId).Any();

    /// <summary>The report of a late delivery doesn't name the promotion.</summary>
    public bool IsQueuedForRestore(string sku, out Dictionary<string, object>? enrichment)
    {
        enrichment = null;
        // An unreadable record also counts as queued. RestorePurchase then throws for it, which
        // keeps the purchase open, instead of the SKU being taken for unknown.
        return _promotionPurchaseContexts.Find(sku) != null || _promotionPurchaseContexts.IsUnreadable(sku);
    }

    public long GetPurchaseTime(string sku) => _promotionPurchaseContexts.TimeOf(sku, static wish => wish.PurchaseTime);
    public void KeepForLater(string sku, string transactionId) => _promotionPurchaseContexts.KeepFor(transactionId, sku);

    /// <summary>If this fails, the purchase stays open and the store delivers it again.</summary>
    public void RestorePurchase(string sku)
    {
        // A readable record is completed as a restore. An unreadable one throws, so that the store
        // doesn't take it as delivered. An unknown SKU is only logged and returns normally, since
        // an earlier restore removes the record.
        if (_promotionPurchaseContexts.Find(sku) is { } context)
            OnPurchaseOfferCompleted(context, isRestore: true, claimImmediately: true);
        else if (_promotionPurchaseContexts.IsUnreadable(sku))
            throw new InvalidOperationException($"{sku} was paid for, and nobody can read what it was.");
        else
            _logger.Error(
                $"Tried to restore promotion purchase for {sku} but it wasn't found in the purchase context map, probably was restored already in the same session");
    }

    /// <summary>Coins, counter and goods reach the disk together.</summary>
    private void BuyForCoins(PromotionPurchaseContext context) => BaseData.SaveOrUndo(() =>
    {
        // The callback reports the payment as a success. If there aren't enough coins, nothing is
        // counted or granted: the out-of-coins signal goes out, and the metric gets the reason
        // "ooc".
        if (_playerState.TryUseCoin(context.OfferData.Payment.Price, () => TrackSoftCurrencyPurchase(context, isSuccess: true)))
        {
            OnPurchaseOfferCompleted(context, isRestore: false, claimImmediately: true);
            return;
        }
        OnPurchaseOfferFailedOutOfCoins(context);
        TrackSoftCurrencyPurchase(context, isSuccess: false, "ooc");
    });

    /// <summary>Purchases that are paid, but not delivered.</summary>
    private IEnumerable<PromotionPurchaseContext> OnTheirWay(string promotionId) =>
        _promotionPurchaseContexts.OnTheirWay(static paid => paid.OfferData.Sku)
            .Where(paid => paid.Id == promotionId && (paid.Buyer ?? Player) == Player);

    /// <summary>Counting what is paid for and hasn't come yet.</summary>
    private bool IsSoldOut(string promotionId, PromotionLiveOpOffersData offer) =>
        _liveOpModelDataProvider.GetPurchaseCounter(promotionId, offer.Id, offer.Index) + OnTheirWay(promotionId)
            .Count(paid => paid.OfferData.Id == offer.Id) >= offer.Limit.Max;

    /// <summary>
    /// Checks the product, stores the purchase, and only then opens the store. A missing product
    /// and one that isn't available end the same way, with the failed signal and no record.
    /// </summary>
    private void BuyForMoney(PromotionPurchaseContext context)
    {
        var (offer, sku) = (context.OfferData, context.OfferData.Sku ?? "");
        if (_iapService.GetInAppModel(sku) is not { availableToPurchase: true })
        {
            _logger.Error(
                $"User tried to purchase {offer.Id} but the client couldn't find SKU {sku} or it wasn't available {_iapService.GetInAppModel(sku)?.availableToPurchase ?? false}. "
                + "The user experience is an offer that's not purchase-able. "
                + "If the product isn't available to purchase most likely it will be fixed with a relaunch of the game.");
            OnPurchaseOfferFailed(context);
            return;
        }
        // Set before the record is stored, so that the buyer is still known after a restart and
        // another player on the device doesn't see this purchase as theirs.
        context.Buyer = Player;
        // Must come before BuyProduct. If the game closes during the payment, this record is what
        // RestorePurchase finds by the SKU.
        _promotionPurchaseContexts.Keep(sku, context);
        // Success completes the purchase without announcing the claim, which has its own callback.
        // Enrichment entries without a value are left out, because the store's dictionary takes no
        // nulls. IsBoughtOnce counts deliveries still on their way: with a limit of 2, one counted
        // purchase and one on its way give 2 >= 2, so it is true.
        _iapService.BuyProduct(
            new(
                sku, onSuccessSprite: null, () => OnPurchaseOfferCompleted(context, isRestore: false, claimImmediately: false),
                () => OnPurchaseOfferFailed(context), () => OnPurchaseOfferClaimed(context),
                context.IapEnrichment.Where(static entry => entry.Value != null)
                    .ToDictionary(static entry => entry.Key, static entry => entry.Value!))
            {
                IsBoughtOnce = IsSoldOut(context.Id, offer),
            },
            sku);
    }

    /// <summary>
    /// Only tells the listeners. A record that was stored for the purchase is not removed here.
    /// </summary>
    private static void OnPurchaseOfferFailed(PromotionPurchaseContext context) =>
        SignalBus.Get<PromotionPurchaseFailedSignal>().Invoke(context.Id, context.OfferData);
    private static void OnPurchaseOfferFailedOutOfCoins(PromotionPurchaseContext context) =>
        SignalBus.Get<PromotionPurchaseFailedOutOfCoinsSignal>().Invoke(context);
    private static void OnPurchaseOfferClaimed(PromotionPurchaseContext context) =>
        SignalBus.Get<PromotionPurchaseClaimedSignal>().Invoke(context.Id, context.OfferData);

    /// <summary>
    /// The order matters: count, grant, announce, and forget the record last. An exception before
    /// the end leaves the record in place for another restore.
    /// </summary>
    private void OnPurchaseOfferCompleted(PromotionPurchaseContext context, bool isRestore, bool claimImmediately)
    {
        var offer = context.OfferData;
        _liveOpModelDataProvider.IncrementPurchaseCounter(context.Id, offer.Id, offer.Index);
        // Read after the increment, so it includes this purchase: the first one gets 1. RewardsOf
        // uses this number to choose the rewards.
        var purchase = _liveOpModelDataProvider.GetPurchaseCounter(context.Id, offer.Id, offer.Index);
        var grant = PromotionAnalyticUtilities.CreateInventoryUpdatePayload(
            context.Id, context.Name, context.GroupType, context.SubType, offer, offer.Step, context.PromotionViewData);
        // The view data isn't saved, so after a restart it is null and the source becomes
        // "restore".
        var completed = new PromotionPurchaseCompletedPayload(
            context.Id, offer, grant, isRestore, context.PromotionViewData?.ImpressionSource ?? "restore");
        // A restore grants the shown rewards itself, before the signal. IsGranted then tells
        // listeners, and the check below, that the goods have been given.
        if (isRestore)
        {
            _immediatePromotionRewardClaimStrategy.ClaimRewards(
                offer.ShownRewards, grant, promotionEnded: false, isPopupDisplayed: false, promotionId: null, offer.Id);
            completed.IsGranted = true;
        }
        // A listener that gives the goods must set IsGranted before it returns. Otherwise they are
        // granted again right below.
        SignalBus.Get<PromotionPurchaseCompletedSignal>().Invoke(completed);
        // The promotion may be gone by now: the player has paid all the same.
        if (!completed.IsGranted)
            _immediatePromotionRewardClaimStrategy.ClaimRewards(
                offer.RewardsOf(purchase), grant, promotionEnded: true, isPopupDisplayed: false, promotionId: null, offer.Id);
        // Neither of these may take back what the player has paid for.
        _logger.Guard(SignalBus.Get<UpdatePlayButtonUISignal>().Invoke);
        _logger.Guard(() => TrackOfferPurchased(context.Id, offer));
        // For real money this is false, because the store's claim callback sends the signal.
        if (claimImmediately)
            OnPurchaseOfferClaimed(context);
        // Offers without a SKU have no stored record.
        if (offer.Sku is { Length: > 0 } sku)
            _promotionPurchaseContexts.Remove(sku);
    }

    /// <summary>
    /// The type is "hard_purchase" for real money and the currency's name for virtual payments,
    /// such as "free".
    /// </summary>
    private void TrackOfferPurchased(string promotionId, PromotionLiveOpOffersData offer) => _metricsReporter.Send(
        "client_promotion_offer_purchased", new MetricDimension("source", promotionId), new("reason", offer.Id), new("type", offer.Payment switch
        {
            { Type: OfferPaymentKind.Real } => "hard_purchase",
            { Type: OfferPaymentKind.Virtual } => CurrencyOf(offer),
            _ => "unknown",
        }), new("product_id", offer.Sku ?? ""));

    /// <summary>
    /// A success also raises the signal, while a failure only sends the metric with status "ERROR".
    /// The product_id here is the currency, not the SKU.
    /// </summary>
    private void TrackSoftCurrencyPurchase(PromotionPurchaseContext context, bool isSuccess, string? reason = null)
    {
        if (isSuccess)
            SignalBus.Get<SoftCurrencyPurchaseSignal>().Invoke(new(context));
        var isFree = context.OfferData.Payment.Currency == OfferCurrencyKind.Free;
        _metricsReporter.Send(
            "client_purchase_completed", context.OfferData.Payment.Price,
            new MetricDimension("type", isFree ? "free" : "soft_purchase"), new("status", isSuccess ? "OK" : "ERROR"),
            new("reason", reason), new("product_id", CurrencyOf(context.OfferData)));
    }

    private static string CurrencyOf(PromotionLiveOpOffersData offer) => $"{offer.Payment.Currency}".ToLowerInvariant();

    private void ReportPendingPurchases()
    {
        // Nothing is announced when no text is stored under the key.
        if (LegacyKeyValueStore.GetString(PromotionPurchasesContext, "").Length > 0)
            SignalBus.Get<PromotionPendingPurchasesFoundSignal>().Invoke(_promotionPurchaseContexts.All.Count);
    }

    private void CleanupExpiredPurchases()
    {
        if (!_configDefaultsService.GetToggle("clean_expired_promotion_purchases"))
            return;
        var minutes = _configDefaultsService.GetClientDefault("promotion_purchase_ttl_minutes", DefaultPurchaseTtlMinutes);
        // Zero or less turns the cleanup off. A limit of 0 would otherwise drop each unpaid record
        // older than this moment.
        if (minutes < 1)
            return;
        // The default gives 20160 * 60000 = 1,209,600,000 ms before the server's time. The matches
        // are copied into a list first, so that removing them doesn't disturb the loop.
        var oldest = _timeProvider.ServerTimeInMilliseconds - minutes * TimeSpan.MillisecondsPerMinute;
        // Paid purchases are stored under the store's transaction id and never expire here.
        foreach (var (sku, _) in _promotionPurchaseContexts.All
            .Where(entry => entry.Key == entry.Value.OfferData.Sku && entry.Value.PurchaseTime < oldest)
            .ToList())
            _promotionPurchaseContexts.Remove(sku);
    }
}
