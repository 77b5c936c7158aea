using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.InApp.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Engine.Storage;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Iap;
using Quillfen.Nelvora.Promotions.Migration;

namespace Quillfen.Nelvora.Promotions.Runtime;

public interface IPromotionPurchaseService
{
    void InitiatePurchase(PromotionPurchaseContext context);
}

/// <summary>Buys offers: for money, for coins, or for nothing. Each is counted, given and told once.</summary>
public sealed class PromotionPurchaseService : IPromotionPurchaseService, IPurchaseRestorer
{
    private const string PromotionPurchasesContext = "PromotionPurchasesContext", UnreadableSuffix = "_unreadable";
    private const long DefaultPurchaseTtlMinutes = 20160;

    private readonly IPromotionLiveOpModelDataProvider _liveOpModelDataProvider;
    private readonly IIapService _iapService;
    private readonly IMetricsReporter _metricsReporter;
    private readonly IPlayerState _playerState;
    private readonly ILogger _logger;
    private readonly ITimeProvider _timeProvider;
    private readonly IConfigDefaultsService _configDefaultsService;
    private readonly IPromotionRewardClaimStrategy _immediatePromotionRewardClaimStrategy;
    private readonly JsonSerializer _json = JsonSerializer.Create(new() { Converters = { new PromotionOfferRewardsJsonConverter() } });
    private Dictionary<string, PromotionPurchaseContext> _promotionPurchaseContexts = [];

    public PromotionPurchaseService(
        IPromotionLiveOpModelDataProvider liveOpModelDataProvider, IIapService iapService, IMetricsReporter metricsReporter, IPlayerState playerState, ILogger logger,
        ITimeProvider timeProvider, IConfigDefaultsService configDefaultsService, IRewardClaimStrategyFactory strategies)
    {
        (_liveOpModelDataProvider, _iapService, _metricsReporter, _playerState) = (liveOpModelDataProvider, iapService, metricsReporter, playerState);
        (_logger, _timeProvider, _configDefaultsService) = (logger, timeProvider, configDefaultsService);
        _immediatePromotionRewardClaimStrategy = strategies.Create(new(IsPending: false));
        LoadPurchaseContext();
    }

    public string Source => "Promotion";

    public void InitiatePurchase(PromotionPurchaseContext context)
    {
        var payment = context.OfferData.Payment;
        switch (payment)
        {
            case { Type: OfferPaymentKind.Virtual, Currency: OfferCurrencyKind.Free }:
                TrackSoftCurrencyPurchase(context, isSuccess: true);
                BaseData.SaveTogether(() => OnPurchaseOfferCompleted(context, isRestore: false, claimImmediately: true));
                break;
            case { Type: OfferPaymentKind.Virtual }:
                BuyForCoins(context);
                break;
            case { Type: OfferPaymentKind.Real }:
                BuyForMoney(context);
                break;
            default:
                _logger.Error($"User tried to purchase using {payment.Type} purchase type which isn't supported on this client version");
                break;
        }
    }

    public bool IsQueuedForRestore(string sku, out Dictionary<string, object>? enrichment)
    {
        var context = _promotionPurchaseContexts.GetValueOrDefault(sku);
        enrichment = context?.IapEnrichment.Where(static entry => entry.Value != null).ToDictionary(static entry => entry.Key, static entry => entry.Value!);
        return context != null;
    }

    public long GetPurchaseTime(string sku) => _promotionPurchaseContexts.GetValueOrDefault(sku)?.PurchaseTime ?? 0;

    /// <summary>What fails leaves the purchase open: the store delivers it again.</summary>
    public void RestorePurchase(string sku)
    {
        if (_promotionPurchaseContexts.TryGetValue(sku, out var context))
            OnPurchaseOfferCompleted(context, isRestore: true, claimImmediately: true);
        else
            _logger.Error($"Tried to restore promotion purchase for {sku} but it wasn't found in the purchase context map, probably was restored already in the same session");
    }

    /// <summary>Coins, counter and goods reach the disk together.</summary>
    private void BuyForCoins(PromotionPurchaseContext context) => BaseData.SaveTogether(() =>
    {
        if (_playerState.TryUseCoin(context.OfferData.Payment.Price, () => TrackSoftCurrencyPurchase(context, isSuccess: true)))
        {
            OnPurchaseOfferCompleted(context, isRestore: false, claimImmediately: true);
            return;
        }
        SignalBus.Get<PromotionPurchaseFailedOutOfCoinsSignal>().Invoke(context);
        TrackSoftCurrencyPurchase(context, isSuccess: false, "ooc");
    });

    private void BuyForMoney(PromotionPurchaseContext context)
    {
        var (offer, sku) = (context.OfferData, context.OfferData.Sku ?? "");
        if (_iapService.GetInAppModel(sku) is not { availableToPurchase: true })
        {
            _logger.Error(
                $"User tried to purchase {offer.Id} but the client couldn't find SKU {sku} or it wasn't available {_iapService.GetInAppModel(sku)?.availableToPurchase ?? false}. "
                + "The user experience is an offer that's not purchase-able."
                + "If the product isn't available to purchase most likely it will be fixed with a relaunch of the game.");
            Fail(context);
            return;
        }
        _promotionPurchaseContexts[sku] = context;
        SavePurchaseContext();
        IsQueuedForRestore(sku, out var enrichment);
        _iapService.BuyProduct(
            new(sku, null, () => OnPurchaseOfferCompleted(context, isRestore: false, claimImmediately: false), () => Fail(context), () => OnPurchaseOfferClaimed(context),
                enrichment ?? []), sku);
    }

    private static void Fail(PromotionPurchaseContext context) => SignalBus.Get<PromotionPurchaseFailedSignal>().Invoke(context.Id, context.OfferData);
    private static void OnPurchaseOfferClaimed(PromotionPurchaseContext context) => SignalBus.Get<PromotionPurchaseClaimedSignal>().Invoke(context.Id, context.OfferData);

    private void OnPurchaseOfferCompleted(PromotionPurchaseContext context, bool isRestore, bool claimImmediately)
    {
        var offer = context.OfferData;
        _liveOpModelDataProvider.IncrementPurchaseCounter(context.Id, offer.Id, offer.Index);
        var purchase = _liveOpModelDataProvider.GetPurchaseCounter(context.Id, offer.Id, offer.Index);
        var grant = PromotionAnalyticUtilities.CreateInventoryUpdatePayload(
            context.Id, context.Name, context.GroupType, context.SubType, offer, offer.Step, context.PromotionViewData);
        var completed = new PromotionPurchaseCompletedPayload(context.Id, offer, grant, isRestore, context.PromotionViewData?.ImpressionSource ?? "restore");
        if (isRestore)
        {
            _immediatePromotionRewardClaimStrategy.ClaimRewards(offer.ShownRewards, grant, promotionEnded: false, isPopupDisplayed: false, promotionId: null, offer.Id);
            completed.IsGranted = true;
        }
        SignalBus.Get<PromotionPurchaseCompletedSignal>().Invoke(completed);
        // The promotion may be gone by now: the player has paid all the same.
        if (!completed.IsGranted)
            _immediatePromotionRewardClaimStrategy.ClaimRewards(offer.RewardsOf(purchase), grant, promotionEnded: true, isPopupDisplayed: false, promotionId: null, offer.Id);
        SignalBus.Get<UpdatePlayButtonUISignal>().Invoke();
        TrackOfferPurchased(context.Id, offer);
        if (claimImmediately)
            OnPurchaseOfferClaimed(context);
        if (offer.Sku is { Length: > 0 } sku && _promotionPurchaseContexts.Remove(sku))
            SavePurchaseContext();
    }

    private void TrackOfferPurchased(string promotionId, PromotionLiveOpOffersData offer) => _metricsReporter.Send(
        "client_promotion_offer_purchased", new MetricDimension("source", promotionId), new("reason", offer.Id), new("type", offer.Payment switch
        {
            { Type: OfferPaymentKind.Real } => "hard_purchase",
            { Type: OfferPaymentKind.Virtual } => CurrencyOf(offer),
            _ => "unknown",
        }), new("product_id", offer.Sku ?? ""));

    private void TrackSoftCurrencyPurchase(PromotionPurchaseContext context, bool isSuccess, string? reason = null)
    {
        if (isSuccess)
            SignalBus.Get<SoftCurrencyPurchaseSignal>().Invoke(new(context));
        var isFree = context.OfferData.Payment.Currency == OfferCurrencyKind.Free;
        _metricsReporter.Send(
            "client_purchase_completed", context.OfferData.Payment.Price, new MetricDimension("type", isFree ? "free" : "soft_purchase"), new("status", isSuccess ? "OK" : "ERROR"),
            new("reason", reason ?? ""), new("product_id", CurrencyOf(context.OfferData)));
    }

    private static string CurrencyOf(PromotionLiveOpOffersData offer) => $"{offer.Payment.Currency}".ToLowerInvariant();

    private void LoadPurchaseContext()
    {
        if (PlayerPrefs.Current.Get(PromotionPurchasesContext) is not { Length: > 0 } stored)
            return;
        if (!TryRead(stored))
        {
            // Somebody may have paid for what stands in it.
            PlayerPrefs.Current.Set(PromotionPurchasesContext + UnreadableSuffix, stored);
            SavePurchaseContext();
        }
        CleanupExpiredPurchases();
        SignalBus.Get<PromotionPendingPurchasesFoundSignal>().Invoke(_promotionPurchaseContexts.Count);
    }

    /// <summary>Purchases that can be read are kept also when another can't.</summary>
    private bool TryRead(string stored)
    {
        var isWhole = true;
        try
        {
            foreach (var (sku, entry) in JObject.Parse(stored))
                isWhole &= TryRead(sku, entry!);
            return isWhole;
        }
        catch (JsonException error)
        {
            TellUnreadable(error, stored);
            return false;
        }
    }

    private bool TryRead(string sku, JToken entry)
    {
        try
        {
            _promotionPurchaseContexts[sku] = entry.ToObject<PromotionPurchaseContext>(_json) ?? throw new JsonSerializationException("nothing");
            return true;
        }
        catch (Exception error) when (error is JsonException or ArgumentException or InvalidOperationException or FormatException or InvalidCastException)
        {
            TellUnreadable(error, $"{entry}");
            return false;
        }
    }

    private void TellUnreadable(Exception error, string stored) =>
        _logger.Error($"Exception deserializing promotion purchase context: {error}. User might not get rewards for restore purchases, {stored}");

    private void CleanupExpiredPurchases()
    {
        if (_promotionPurchaseContexts.Count == 0 || !_configDefaultsService.GetToggle("clean_expired_promotion_purchases"))
            return;
        var minutes = _configDefaultsService.GetClientDefault("promotion_purchase_ttl_minutes", DefaultPurchaseTtlMinutes);
        if (minutes < 1)
            return;
        var oldest = _timeProvider.ServerTimeInMilliseconds - minutes * 60_000;
        var left = _promotionPurchaseContexts.Where(entry => entry.Value.PurchaseTime >= oldest).ToDictionary();
        if (left.Count == _promotionPurchaseContexts.Count)
            return;
        _promotionPurchaseContexts = left;
        SavePurchaseContext();
    }

    private void SavePurchaseContext()
    {
        PlayerPrefs.Current.Set(PromotionPurchasesContext, JObject.FromObject(_promotionPurchaseContexts, _json).ToString(Formatting.None));
        PlayerPrefs.Current.Flush();
    }
}
