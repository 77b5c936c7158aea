/*
 * Turns signals about promotions into analytics events. InitializeAsync connects each signal to a
 * handler, and most handlers go through ReportPromotion, which puts the promotion's
 * AnalyticsPayload into the event before the handler's own fields. ReportOffer builds on it and
 * adds the fields of one offer, its price and, on request, its mission. Events for badges and
 * stages take their fields from the config instead and call Report directly. The one state kept is
 * the text about permanent offers, renewed by a fetch and handed out through AddTo.
 */
using System.Globalization;
using System.Runtime.CompilerServices;
using Core.Analytics;
using Modules.Booster.Scripts;
using Modules.Core.Scripts.Stats;
using Modules.Gift.Scripts;
using Modules.Promotions.Runtime.Utilities;
using Nelvora.Game.Analytics;
using Newtonsoft.Json;
using Quillfen.Nelvora.Iap;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>Reports the promotions that players see, and the offers that they take.</summary>
public sealed class PromotionsAnalyticsService(EventMaker events, IIapService products, AppCycleAnalyticsService spending, ILogger logger)
    : FeatureReporter(events, logger, "Global"), IEventKeys
{
    private const string Info = "InfoPopup", Unlocked = "unlocked";

    /// <summary>The current contents of the permanent offers.</summary>
    public string? PermanentPromotionsOffersAsString { get; private set; }

    public override Task InitializeAsync()
    {
        Listen<PromotionInfoPopupOpenedSignal>(OnPromotionInfoPopupOpened);
        Listen<PromotionInfoPopupClosedSignal>(OnPromotionInfoPopupClosed);
        Listen<PromotionInfoPopupClickedSignal>(OnPromotionInfoPopupClicked);
        // Opening and closing a popup share one method, so that both events carry the same fields;
        // the flag chooses the name of the event.
        Listen<PromotionDisplayedSignal>((PromotionImpressionPayload shown) => SendImpressionAnalytic(popupOpened: true, shown));
        Listen<PromotionEventCompletedSignal>(OnPromotionEventCompletedAnalytic);
        Listen<PromotionTooltipDisplayedAnalyticsSignal>(OnPromotionTooltipDisplayed);
        Listen<PromotionPopupClosedSignal>((PromotionImpressionPayload closed) => SendImpressionAnalytic(popupOpened: false, closed));
        Listen<PromotionOfferUnlockedSignal>(OnPromotionOfferUnlocked);
        Listen<PromotionOfferPurchaseClickedSignal>(OnPromotionOfferPurchaseClicked);
        Listen<SoftCurrencyPurchaseSignal>(OnPromotionSoftCurrencyPurchase);
        Listen<PromotionPurchaseFailedOutOfCoinsSignal>(OnOutOfCoins);
        Listen<PromotionAnimationStartedSignal>(OnPromotionAnimationStarted);
        Listen<PromotionAnimationFinishedSignal>(OnPromotionAnimationFinished);
        Listen<PromotionTriggeredSignal>(OnPromotionTriggered);
        Listen<PromotionIconClickedSignal>(OnPromotionIconClicked);
        Listen<PromotionIconShownSignal>(OnPromotionIconShown);
        Listen<PromotionButtonClickedSignal>(OnPromotionButtonClicked);
        // PreboosterPrices listens to the same signal, but keeps its own data, so the order of the
        // two doesn't matter.
        Listen<LiveOpsDataFetchedSignal<PromotionsResponse>>(OnPromotionFetched);
        // PromotionTabsManagement raises this one when a claim completes a tab or unlocks the
        // next.
        Listen<StageAnalyticSignal>(SendStageAnalytic);
        return Task.CompletedTask;
    }

    /// <summary>
    /// The value is null until the first fetch has been described.
    /// </summary>
    public void AddTo(Dictionary<string, object?> parameters) =>
        parameters["permanent_promotion_system_current_offers"] = PermanentPromotionsOffersAsString;

    private void OnPromotionInfoPopupOpened(PromotionViewData shown) =>
        ReportPromotion("special_event_popup_displayed", shown, static stat => stat.AddParam("source", "info_clicked").AddParam("page_name", Info));

    private void OnPromotionInfoPopupClosed(PromotionViewData closed) =>
        ReportPromotion("special_event_popup_closed", closed, static stat => stat.AddParam("page_name", Info));

    private void OnPromotionInfoPopupClicked(PromotionViewData clicked, string source) =>
        ReportPromotion("special_event_popup_clicked", clicked, stat => stat.AddParam("source", source).AddParam("page_name", Info));

    private void OnPromotionEventCompletedAnalytic(PromotionViewData completed) =>
        ReportPromotion("event_completed", completed, stat => AddBar(AddGroups(stat, completed), completed));

    private void OnPromotionTooltipDisplayed(string id, PromotionTooltipDisplayedAnalyticsPayload shown) =>
        ReportPromotion("tooltip_opened", shown.PromotionViewData, stat => AddTooltip(stat.AddParam("page_name", id), shown));

    /// <summary>
    /// OfferAt gives null for an index outside the offers, and ReportOffer then sends nothing. The
    /// index of the unlocking offer counts from 0 and is reported from 1, so 0 becomes 1.
    /// </summary>
    private void OnPromotionOfferUnlocked(PromotionOfferUnlockedPayload unlocked) => ReportOffer(
        "promotion_offer_unlocked", unlocked.PromotionViewData, OfferAt(unlocked.PromotionViewData, unlocked.OfferIndex),
        stat => stat.AddParam("action", unlocked.UnlockingOfferIndex + 1), withMission: true);

    /// <summary>
    /// Shares its event name with clicks on a purchase button, which
    /// OnPromotionOfferPurchaseClicked reports with far more fields. This one goes to Report
    /// directly and so doesn't add the promotion's AnalyticsPayload.
    /// </summary>
    private void OnPromotionButtonClicked(PromotionViewData clicked, string button) =>
        Report(
            "promotion_popup_click",
            stat => AddGroups(AddSource(stat.AddParam("button_type", button), clicked), clicked),
            handler: nameof(OnPromotionButtonClicked));

    private void OnPromotionAnimationStarted(PromotionAnimationStatePayload flight) =>
        ReportFlight("promotion_animation_started", flight, isOver: false);
    private void OnPromotionAnimationFinished(PromotionAnimationStatePayload flight) =>
        ReportFlight("promotion_animation_ended", flight, isOver: true);

    private void OnPromotionTriggered(PromotionTriggeredPayload triggered) =>
        ReportPromotion("promotion_triggered_client", triggered.PromotionViewData, stat =>
        {
            var promotion = triggered.PromotionViewData;
            // Needs at least one offer: when no offer is open, FindUserCurrentOffer falls back on
            // the last element, which an empty list doesn't have.
            PromotionAnalyticUtilities.AddCommonPromotionFields(
                stat.AsDictionary(), promotion, PromotionAnalyticUtilities.FindUserCurrentOffer(promotion.OffersData ?? []));
            AddSource(stat, promotion);
        });

    private void OnPromotionIconShown(string id, PromotionLiveOpConfig config, PromotionViewData shown) =>
        Report("badge_in", stat => AddBadge(stat, id, config, shown), handler: nameof(OnPromotionIconShown));

    private void OnPromotionIconClicked(string id, PromotionLiveOpConfig config, PromotionViewData clicked) =>
        Report("badge_clicked", stat => AddBadgeClick(stat, id, config, clicked), handler: nameof(OnPromotionIconClicked));

    /// <summary>
    /// The text is built inside Try, under this handler's name, and assigned at the end, so a
    /// failure while building it leaves the previous text in place.
    /// </summary>
    private void OnPromotionFetched(PromotionsResponse fetched) =>
        Try(nameof(OnPromotionFetched), () => PermanentPromotionsOffersAsString = DescribePermanent(fetched));

    /// <summary>
    /// The payload goes in first, so that the fill action can read its keys, as the impressions log
    /// and the check for permanent promotions do. The compiler fills in the name of the calling
    /// method as the handler; a helper in between must pass its own caller's name on.
    /// </summary>
    private void ReportPromotion(string name, PromotionViewData promotion, Action<IAnalyticsEvent> fill, [CallerMemberName] string handler = "") =>
        Report(name, stat => fill(stat.AddParams(promotion.AnalyticsPayload)), handler: handler);

    /// <summary>The heads of tabs are no offers.</summary>
    private void ReportOffer(
        string name, PromotionViewData promotion, PromotionOfferViewData? offer, Action<IAnalyticsEvent> fill,
        bool withMission = false, [CallerMemberName] string handler = "")
    {
        // The pattern also fails on null, so callers may pass the result of a search directly.
        // Past this point the offer exists, which the fill actions rely on when they use it
        // without a check.
        if (offer is not { IsTab: false })
            return;
        // The handler is passed explicitly, or the name reported would be that of ReportOffer.
        ReportPromotion(name, promotion, stat =>
        {
            var parameters = stat.AsDictionary();
            PromotionAnalyticUtilities.AddCommonPromotionFields(parameters, promotion, offer);
            // The price fields are added for a real product that the store knows; otherwise the
            // event comes back unchanged. The pay table has a single entry here, hence index 1.
            PromotionAnalyticUtilities.AddPayTableEntry(
                AddRealPurchaseSkuData(stat, offer).AsDictionary(), offer, promotion.PromotionName, 1, products);
            if (withMission)
                PromotionAnalyticUtilities.AddMissionPromotionFields(parameters, offer);
            // Runs last, after the common fields, so the action can build on them or give some of
            // their keys again.
            fill(stat);
        }, handler);
    }

    private void SendImpressionAnalytic(bool popupOpened, PromotionImpressionPayload shown) =>
        ReportPromotion(popupOpened ? "promotion_impression" : "promotion_popup_closed", shown.PromotionViewData, stat =>
        {
            // Places without an offer are dropped, so the numbers of the pay table below have no
            // gaps: with offers in the first and third place, the third becomes entry 2.
            var (promotion, visible, parameters) =
                (shown.PromotionViewData, shown.VisibleOffers.OfType<PromotionOfferViewData>().ToList(), stat.AsDictionary());
            // Chosen among the visible offers, not among those of the whole promotion. At least
            // one must be visible, since the fallback is the last element.
            var current = PromotionAnalyticUtilities.FindUserCurrentOffer(visible);
            AddGroups(AddRealPurchaseSkuData(AddSource(stat, promotion), current), promotion);
            // The payload was filled earlier, so its impression counts are read anew here. It must
            // already contain the log of impressions.
            PromotionAnalyticUtilities.UpdateImpressionsCount(parameters, promotion.Id);
            PromotionAnalyticUtilities.AddCommonPromotionFields(parameters, promotion, current);
            PromotionAnalyticUtilities.AddMissionPromotionFields(parameters, current);
            // For the two booster kinds the number of the booster is tested against its enum, for
            // other gifts the kind itself. The key is left out when everything is known.
            if (GetUnsupportedRewards(current) is { Count: > 0 } unsupported)
                stat.AddParam("unsupported_rewards", JsonConvert.SerializeObject(unsupported));
            foreach (var (place, offer) in visible.Index())
                PromotionAnalyticUtilities.AddPayTableEntry(parameters, offer, promotion.PromotionName, place + 1, products);
            // The place is looked up in the visible list, because that is the list in which the
            // next offer is searched.
            AddNext(stat, visible, visible.IndexOf(current));
        }, $"{nameof(SendImpressionAnalytic)} for popup state open: {popupOpened}");

    private void OnPromotionOfferPurchaseClicked(PromotionOfferPurchaseClickedPayload clicked)
    {
        var (promotion, click) = (clicked.PromotionViewData, clicked.offerClickData);
        // Matched by id, as the click carries no view of the offer. If nothing matches,
        // ReportOffer drops the event, and so the fill action can use the offer and the list
        // without checks.
        var offer = Array.Find(promotion.OffersData ?? [], offer => offer.OfferId == click?.OfferId);
        ReportOffer(
            "promotion_popup_click", promotion, offer,
            stat => AddNext(
                AddGroups(AddSource(stat, promotion), promotion)
                    .AddParam("button_type", "Purchase")
                    .AddParam("clicked_button", click?.ClickedButtonIndex)
                    .AddParam("button_value", click?.OfferButtonText)
                    .AddParam("coordinates", string.Create(CultureInfo.InvariantCulture, $"{click?.ClickPositionX}:{click?.ClickPositionY}")),
                promotion.OffersData!,
                offer!.OfferIndex),
            withMission: true);
    }

    private void OnPromotionSoftCurrencyPurchase(SoftCurrencyPurchasePayload payload)
    {
        var bought = payload.PromotionPurchaseContext;
        // Goes on just for a known offer with virtual payment; a purchase for real money ends here
        // without an event.
        if (bought.PromotionViewData is not { } promotion
            || Array.Find(
                promotion.OffersData ?? [],
                offer => offer.OfferId == bought.OfferData.Id) is not { PaymentData.PaymentKind: OfferPaymentKind.Virtual } offer)
            return;
        ReportOffer("in_app_purchase_soft_currency_client", promotion, offer, stat =>
        {
            // Read from the event and not from the purchase, which works because ReportPromotion
            // has put the payload in before. If the payload has no "type", the lookup throws.
            var isPermanent = PromotionLiveOpConfig.Permanent.Equals(stat.AsDictionary()["type"]);
            stat.AddParam("impression_source", promotion.ImpressionSource).AddParam("source", isPermanent ? "Coin" : promotion.ImpressionSource);
            // The amount describes the first reward, and is added just if that is a generic one;
            // other rewards of the offer don't count towards it.
            if (isPermanent && offer.Rewards?.Rewards is [GenericRewardData first, ..])
                stat.AddParam("amount", first.Amount);
            if (bought.GroupType == PromotionAnalyticUtilities.InLevelBoosters)
                stat.AddParam("group_type", "booster");
        });
    }

    /// <summary>Reported in the same way as for a booster that is bought without an offer.</summary>
    private void OnOutOfCoins(PromotionPurchaseContext wanted)
    {
        // BoosterOf first tries the older names, so "shuffle" becomes TimeFreeze, then the enum's
        // own names in upper or lower case. A name that fits neither gives None, and the event is
        // still sent.
        if (wanted.GroupType == PromotionAnalyticUtilities.InLevelBoosters)
            Try("out_of_coins", () => spending.SendOutOfCoins(BoosterOf(wanted.SubType), wanted.OfferData.Payment.Price));
    }

    /// <summary>Some offers still call the boosters by their first names.</summary>
    private static InventorySpendReason BoosterOf(string subType) => subType switch
    {
        "super_undo" => InventorySpendReason.Compass,
        "shuffle" => InventorySpendReason.TimeFreeze,
        "undo" => InventorySpendReason.SizeIncrease,
        _ => Enum.TryParse<InventorySpendReason>(subType, ignoreCase: true, out var reason) ? reason : InventorySpendReason.None,
    };

    /// <summary>Rewards that are still flying to the player count as not yet claimed.</summary>
    private void ReportFlight(string name, PromotionAnimationStatePayload flight, bool isOver, [CallerMemberName] string handler = "")
    {
        var (promotion, offer) = (flight.PromotionViewData, OfferAt(flight.PromotionViewData, flight.OfferIndex));
        ReportOffer(name, promotion, offer, stat =>
        {
            // The purchase has already lowered PurchasesLeft, so one is given back while the
            // animation runs. With a limit of 5 and 2 left, the start reports 3 left and 2
            // consumed, the end 2 and 3.
            if (!isOver)
                stat.AddParam("quantity", offer!.PurchasesLeft + 1).AddParam("consumed", offer.PurchaseLimit - offer.PurchasesLeft - 1);
            // The index belongs to the promotion's full list, which must exist here because the
            // offer was found in it. Missions are added for the end of the animation alone.
            AddNext(stat, promotion.OffersData!, flight.OfferIndex);
        }, withMission: isOver, handler: handler);
    }

    /// <summary>
    /// The name of the event comes with the signal. The items counted are the tab's offers without
    /// its head, so a head and three offers give 3; without offers it is 0.
    /// </summary>
    private void SendStageAnalytic(TabAnalyticSignalData stage) => Report(stage.EventName, stat =>
    {
        var (config, promotion) = (stage.PromotionLiveOpConfig, stage.PromotionViewData);
        stat.AddParam("event_id", stage.PromotionId)
            .AddParam("type", config.Type)
            .AddParam("sub_type", config.SubType)
            .AddParam("group_type", config.GroupType)
            .AddParam("stage", stage.TabIndex)
            .AddParam(
                "total_items_per_stage",
                promotion.OffersData?.Count(offer => !offer.IsTab && offer.MissionData?.TabIndex == stage.TabIndex) ?? 0)
            .AddParamIfNotNull("total_accumulated_points", promotion.ProgressBar?.Progress.Value);
    }, handler: nameof(SendStageAnalytic), logTag: "Promotion");

    private static void AddBadge(IAnalyticsEvent stat, string id, PromotionLiveOpConfig config, PromotionViewData shown)
    {
        AddConfig(stat, id, config);
        PromotionAnalyticUtilities.AddImpressionFields(stat.AsDictionary(), id, config);
        // The place is looked up in the same array that the current offer was chosen from, so it
        // is found, and AddNext looks at its neighbour. The array must not be empty.
        var offers = shown.OffersData ?? [];
        AddNext(stat, offers, Array.IndexOf(offers, PromotionAnalyticUtilities.FindUserCurrentOffer(offers)));
    }

    private static void AddBadgeClick(IAnalyticsEvent stat, string id, PromotionLiveOpConfig config, PromotionViewData clicked)
    {
        var current = PromotionAnalyticUtilities.FindUserCurrentOffer(clicked.OffersData ?? []);
        // Here "step_index" leaves out the heads of tabs, unlike AddCommonPromotionFields, which
        // counts them. "step" is the offer's index counted from 1.
        AddConfig(stat, id, config).AddParam("amount", config.Offers.Count(static offer => offer.Payment.Type == OfferPaymentKind.Real))
            .AddParam("step_index", clicked.OffersData!.Count(static offer => !offer.IsTab)).AddParam("quantity", current.PurchasesLeft)
            .AddParam("consumed", current.PurchaseLimit - current.PurchasesLeft).AddParam("step", current.OfferIndex + 1);
    }

    /// <summary>
    /// Used by both badge events, with keys partly different from those of
    /// EnrichViewAnalyticsPayload: the group type is a fixed word, not the config's. The duration
    /// is cut to whole minutes, so 90,500 ms give 1.
    /// </summary>
    private static IAnalyticsEvent AddConfig(IAnalyticsEvent stat, string id, PromotionLiveOpConfig config) => stat
        .AddParam("event_id", id)
        .AddParam("configuration_id", config.Name)
        .AddParam("group_type", "promotion")
        .AddParam("type", config.Type)
        .AddParam("sub_type", config.SubType)
        .AddParam("start_date", config.StartDate)
        .AddParam("end_date", config.EndDate)
        .AddParam("duration", (int)TimeSpan.FromMilliseconds(config.EndDate - config.StartDate).TotalMinutes)
        .AddParam("is_challenge_ind", config.HasMission)
        .AddParam("creative", config.Theme?.Id)
        .AddParam("state", Unlocked);

    private static void AddTooltip(IAnalyticsEvent stat, PromotionTooltipDisplayedAnalyticsPayload shown)
    {
        // Offers without rewards leave out these fields, but the tooltip's type, step and groups
        // are still added below.
        if (shown.PromotionOfferViewData.Rewards is { } rewards)
        {
            var sums = RewardsUtil.GetCalculatedRewards(RewardsUtil.GetAggregatedGiftsFromGenericRewards(rewards));
            stat.AddParam("reward_items", JsonConvert.SerializeObject(sums)).AddRewards(sums);
        }
        AddGroups(
            stat.AddParam("tooltip_type", shown.PromotionOfferViewData.MissionData?.MissionTooltip).AddParam("step", shown.Step),
            shown.PromotionViewData);
    }

    /// <summary>
    /// Promotions without a progress bar get neither key, rather than zeros.
    /// </summary>
    private static void AddBar(IAnalyticsEvent stat, PromotionViewData promotion)
    {
        if (promotion.ProgressBar is { } bar)
            stat.AddParam("total_accumulated_points", bar.Progress.Value).AddParam("total_milestones", bar.MilestoneGoals.Count);
    }

    /// <summary>Only products of the store have a price.</summary>
    private IAnalyticsEvent AddRealPurchaseSkuData(IAnalyticsEvent stat, PromotionOfferViewData offer) =>
        offer.PaymentData is { PaymentKind: OfferPaymentKind.Real, Sku: { } sku } && products.GetInAppModel(sku) is { } product
            ? stat.AddParam("price_point_usd", (float)products.GetDollarEquivalent(sku))
                .AddParam("price", (float)product.localizedPrice)
                .AddParam("currency", product.isoCurrencyCode)
            : stat;

    private static IAnalyticsEvent AddSource(IAnalyticsEvent stat, PromotionViewData promotion) =>
        stat.AddParam("impression_source", promotion.ImpressionSource).AddParam("source", promotion.ImpressionSource);

    /// <summary>
    /// Returns the same event, so that calls can be nested or chained though the fields are written
    /// through its dictionary.
    /// </summary>
    private static IAnalyticsEvent AddGroups(IAnalyticsEvent stat, PromotionViewData promotion)
    {
        PromotionGroupFields.AddGroupsPromotionFields(stat.AsDictionary(), promotion);
        return stat;
    }

    /// <summary>
    /// The list and the place must belong together. After the last offer the answer is false: with
    /// 3 offers and place 2, the test 3 &lt; 3 fails before the list is read.
    /// </summary>
    private static void AddNext(IAnalyticsEvent stat, IReadOnlyList<PromotionOfferViewData> offers, int place) =>
        stat.AddParam("is_next_free", place + 1 < offers.Count && offers[place + 1].PaymentData.IsFree);

    /// <summary>
    /// Gives null for a missing list and for an index that is negative or too large, so that
    /// callers need no check of the range.
    /// </summary>
    private static PromotionOfferViewData? OfferAt(PromotionViewData promotion, int place) => promotion.OffersData?.ElementAtOrDefault(place);

    /// <summary>A backend newer than the game may give what it doesn't know.</summary>
    private static List<string> GetUnsupportedRewards(PromotionOfferViewData offer) => offer.Rewards == null ? [] :
    [
        .. RewardsUtil.GetAggregatedGiftsFromGenericRewards(offer.Rewards).Where(static gift => gift.giftType switch
        {
            GiftType.Booster => !Enum.IsDefined((BoosterType)gift.type),
            GiftType.LimitedBooster => !Enum.IsDefined((LimitedBoosterType)gift.type),
            var kind => !Enum.IsDefined(kind),
        }).Select(static gift => $"{gift}"),
    ];

    /// <summary>
    /// Joins the rewards of the offers in their given order, in lower case and with an underscore
    /// between them. Heads of tabs are left out, while offers without a mission stay in.
    /// </summary>
    private static string DescribePermanent(PromotionsResponse fetched) => string.Join('_',
        from offer in fetched.PermanentOffers
        where offer.Mission is not { IsTab: true }
        from reward in offer.BasicRewards
        select GiftUtil.ConvertGiftDataToAnalyticsTypeString(RewardsUtil.CreateGiftDataFromGenericReward(reward), out _).ToLowerInvariant());
}

/// <summary>
/// Binds both reporters under their interfaces and as single instances, which matters because each
/// keeps what it learned from the last fetch for later events.
/// </summary>
[RootInstaller]
public sealed class PromotionsAnalyticsInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<PromotionsAnalyticsService>().AsInterfaces().Single();
        container.Bind<PreboosterPrices>().AsInterfaces().Single();
    }
}
