/*
 * Turns the configuration of an offer into the view data that popups show, and answers how often
 * it was bought and whether it is used up. Describe copies the fixed values and the mission, while
 * UpdatePrice adds the price and may withdraw the right to buy. The class keeps no state of its
 * own: purchase counts, currency amounts and store products are asked for on each call, so a
 * caller repeats the calls when those change.
 */
using Modules.InApp.Scripts;
using Modules.Promotions.Runtime.Utilities;
using Modules.Reward.Scripts.Service;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Iap;
using Quillfen.Nelvora.Promotions.Migration;

namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>Tells those who show offers what each brings, what it costs, and how often it can still be had.</summary>
public sealed class PromotionOfferDescriber(
    IIapService iap, IDynamicCurrencyService currencies, IPromotionLiveOpModelDataProvider purchases, ILogger logger)
{
    private const string DefaultMissionIcon = "default",
        NoInterstitialAdsSubType = "no_interstitial_ads",
        NoInterstitialAdsDynamicCurrency = "no_interstitial_ads";

    /// <summary>
    /// The count is kept per promotion id, offer id and the offer's own Index, not its place in the
    /// list. IsConsumed compares it with Limit.Max: with a limit of 3, the offer is used up at the
    /// third purchase.
    /// </summary>
    public int PurchasesOf(string id, PromotionLiveOpOffersData offer) => purchases.GetPurchaseCounter(id, offer.Id, offer.Index);

    /// <summary>A player without advertisements needs no offer to remove them.</summary>
    public bool IsConsumed(string id, PromotionLiveOpConfig data, PromotionLiveOpOffersData offer) =>
        (data.SubType == NoInterstitialAdsSubType
            && currencies.IsCurrencyRegistered(NoInterstitialAdsDynamicCurrency)
            && currencies.GetCurrencyAmount(NoInterstitialAdsDynamicCurrency) > 0)
        || PurchasesOf(id, offer) >= offer.Limit.Max;

    /// <param name="id">The promotion's id.</param>
    /// <param name="data">The promotion.</param>
    /// <param name="place">The offer's index in the promotion.</param>
    /// <param name="view">The view data to fill.</param>
    /// <param name="newMission">Creates the view data of a mission.</param>
    public void Describe(string id, PromotionLiveOpConfig data, int place, PromotionOfferViewData view, Func<MissionData, MissionViewData> newMission)
    {
        // The place must be a valid index into data.Offers, or this throws.
        var offer = data.Offers[place];
        view.PromotionName = data.Name;
        view.PromotionId = id;
        view.OfferId = offer.Id;
        view.OfferIndex = place;
        view.DisplayType = offer.DisplayType;
        view.Rewards = offer.ShownRewards;
        view.MilestonePoints = offer.MilestonePoints;
        view.PromotionalSaleKey = offer.PromotionalSaleKey;
        view.PromotionalSaleValue = offer.PromotionalSaleValue;
        view.PushDownAfterClaim = data.Config is { PushDownAfterClaim: true };
        view.IsBlockLinear = offer.IsBlockLinear;
        view.IsBlockedByAllPrevious = offer.IsBlockedByAllPrevious;
        var payment = view.PaymentData;
        payment.PaymentKind = offer.Payment.Type;
        payment.CurrencyKind = offer.Payment.Currency;
        payment.HardCurrencyProductId = offer.Payment.HardCurrencyConfigId;
        payment.Sku = offer.Sku;
        if (offer.Mission is not { } mission)
        {
            // View data is reused between updates, so a mission shown earlier has to be cleared
            // when the offer no longer has one.
            view.MissionData = null;
            return;
        }
        // An existing mission view is filled again rather than replaced, so whoever holds it sees
        // the new values, and newMission runs only when there is none.
        var shown = view.MissionData ??= newMission(mission);
        shown.MissionTextKey = mission.MissionTextKey;
        shown.MissionType = mission.MissionType;
        shown.Progress = mission.Progress;
        shown.TargetProgress = mission.TargetProgress;
        shown.MissionTextParams = mission.MissionTextParams;
        shown.AnalyticsMissionIndex = mission.AnalyticsMissionIndex;
        shown.TabIndex = mission.TabIndex;
        shown.IsTab = mission.IsTab;
        shown.MissionTooltip = mission.MissionTooltip;
        shown.IconSpriteName = mission.SpriteName;
    }

    public void UpdatePrice(PromotionLiveOpOffersData offer, OfferPaymentViewData payment)
    {
        // Offers not paid with real money show the configured number and leave CanPurchase as the
        // caller set it.
        if (offer.Payment.Type != OfferPaymentKind.Real)
        {
            payment.Price = $"{offer.Payment.Price}";
            return;
        }
        var product = iap.GetInAppModel(offer.Sku);
        // Before the store has come nothing is missing: the popup asks for the prices again.
        if (product == null && InAppManager.Instance != null)
            logger.Error(
                $"While updating {offer.Id} the client couldn't find SKU {offer.Sku}. The user experience is an offer that's not purchase-able");
        // A product that is unknown and one that the store lists as unavailable end alike: no
        // price and no purchase.
        var isAvailable = product is { availableToPurchase: true };
        payment.Price = isAvailable ? product!.price : null;
        // This can only turn CanPurchase off, so the caller must work it out anew before each
        // call, as PromotionOffers.Refresh does; otherwise an offer once refused would stay
        // refused.
        payment.CanPurchase = payment.CanPurchase && isAvailable;
    }

    /// <summary>
    /// Looks for the mission's own sprite name first, or its type if that name is empty, and then
    /// for the default icon. With no sprite name and the type "collect", it tries "collect", then
    /// "default". The empty string stands in for a null key, on which the lookup would throw. The
    /// result is null if neither is found.
    /// </summary>
    public static IAsset? FindIcon(Dictionary<string, IAsset> sprites, MissionViewData mission) =>
        sprites.GetValueOrDefault((string.IsNullOrEmpty(mission.IconSpriteName) ? mission.MissionType : mission.IconSpriteName) ?? "")
        ?? sprites.GetValueOrDefault(DefaultMissionIcon);

    public Dictionary<string, object?> PurchaseParamsOf(PromotionViewData promotion, PromotionLiveOpOffersData offer) =>
        PromotionAnalyticUtilities.CreateInAppPurchaseParams(promotion, offer, iap, logger);
}
