/*
 * Builds the key and value pairs that describe a promotion, its offers, missions, rewards and
 * prices in statistics. The methods hold no state and write into the dictionary that the caller
 * passes, so the order of calls matters: the indexer replaces a value, TryAdd keeps the first one,
 * and Add throws if the key is there. CreateInAppPurchaseParams and CreateInventoryUpdatePayload
 * put together whole sets for a purchase, while the other methods add one group of fields each.
 */
using System.Globalization;
using Modules.Gift.Scripts;
using Nelvora.Core.StartUp;
using Nelvora.Game.Milestones;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.Iap;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Modules.Promotions.Runtime.Utilities;

/// <summary>Adds data about promotions to statistics. Some keys keep their first value, others may only be added once.</summary>
public static class PromotionAnalyticUtilities
{
    public const string InLevelBoosters = "in_level_boosters";

    private const string ImpressionsLog = "impressions_log";

    public static void EnrichViewAnalyticsPayload(Dictionary<string, object?> parameters, string promotionId, PromotionLiveOpConfig config)
    {
        parameters["event_id"] = promotionId;
        parameters["promotion_configuration_id"] = config.Name;
        parameters["type"] = config.Type;
        parameters["sub_type"] = config.SubType;
        parameters["group_type"] = config.GroupType;
        parameters["start_date"] = config.StartDate;
        parameters["end_date"] = config.EndDate;
        // Dates are in milliseconds and the results in whole minutes, so 7,200,000 ms between
        // start and end give 120.
        parameters["duration"] = (int)((config.EndDate - config.StartDate) / TimeSpan.MillisecondsPerMinute);
        // Uses the server's time rather than the device's. The value turns negative once the
        // promotion has been over for a minute, and it is 0 when there is no time provider yet.
        parameters["time_left"] = NelvoApplication.RootContext?.Container.TryResolve<ITimeProvider>() is { } time
            ? (int)((config.EndDate - time.ServerTimeInMilliseconds) / TimeSpan.MillisecondsPerMinute) : 0;
        parameters["creative"] = config.Theme?.Id;
        // Counts the offers for real money, not all offers; the line below likewise leaves out the
        // heads of tabs, which have a mission but are no task for the player.
        parameters["amount"] = config.Offers.Count(static offer => offer.Payment.Type == OfferPaymentKind.Real);
        parameters["total_missions_count"] = config.Offers.Count(static offer => offer.Mission is { IsTab: false });
        AddSoftCoinAmount(parameters, config);
    }

    public static void AddSoftCoinAmount(Dictionary<string, object?> parameters, PromotionLiveOpConfig config)
    {
        // The price comes from the first offer alone. For other types, or for a list without
        // offers, the pattern fails and the key is not written.
        if (config is { Type: PromotionLiveOpConfig.Permanent, Offers: [{ Payment.Price: var price }, ..] })
            parameters["coins_amount"] = price;
    }

    public static void AddImpressionFields(IDictionary<string, object?> parameters, string promotionId, PromotionLiveOpConfig config)
    {
        parameters["promotion_priority"] = config.Priority;
        // One JSON object per property, keyed by the trigger's name. JObject.Add throws on a name
        // that is there already, so the triggers of a config must have different names.
        var (shown, frequency, firstRun, capping) = (new JObject(), new JObject(), new JObject(), new JObject());
        foreach (var trigger in config.DisplayTriggers)
        {
            shown.Add(trigger.Trigger, ShownCount(promotionId, trigger.Trigger));
            frequency.Add(trigger.Trigger, trigger.Frequency);
            firstRun.Add(trigger.Trigger, trigger.FirstRun);
            capping.Add(trigger.Trigger, trigger.Capping);
        }
        // Stored as text, not as an object, because UpdateImpressionsCount parses this value
        // again.
        parameters[ImpressionsLog] = Compact(shown);
        parameters["frequency"] = Compact(frequency);
        parameters["capping"] = Compact(capping);
        parameters["first_run"] = Compact(firstRun);
    }

    public static void UpdateImpressionsCount(IDictionary<string, object?> parameters, string promotionId)
    {
        // Needs the log that AddImpressionFields wrote. Just the names of the triggers are taken
        // from it and the counts are read anew, since they can have grown after the payload was
        // built.
        var log = JObject.Parse((string)parameters[ImpressionsLog]!);
        foreach (var trigger in log.Properties())
            trigger.Value = ShownCount(promotionId, trigger.Name);
        parameters[ImpressionsLog] = Compact(log);
    }

    public static void EnrichTabsAnalyticsPayload(Dictionary<string, object?> parameters, PromotionTabsManagement? tabs)
    {
        if (tabs == null || tabs.GetTotalTabs() == 0)
            return;
        // With TryAdd, a stage that the caller has already set stays as it is.
        parameters.TryAdd("stage", tabs.GetLastUnlockedTab());
        parameters.TryAdd("total_stages", tabs.GetTotalTabs());
    }

    public static void EnrichMilestonesAnalyticsPayload(Dictionary<string, object?> parameters, MilestoneProgressBarViewData? bar)
    {
        if (bar == null)
            return;
        parameters.TryAdd("total_accumulated_points", bar.Progress.Value);
        parameters.TryAdd("total_milestones", bar.MilestoneGoals.Count);
    }

    public static void AddCommonPromotionFields(Dictionary<string, object?> parameters, PromotionViewData promotion, PromotionOfferViewData offer)
    {
        // This is the number of offers, with the heads of tabs included. As these fields use Add,
        // a second call on the same dictionary throws, and so does a payload that already holds
        // one of the keys.
        parameters.Add("step_index", promotion.OffersData?.Length ?? 0);
        parameters.Add("step", offer.Step);
        parameters.Add("quantity", offer.PurchasesLeft);
        // Derived from what is left: a limit of 5 with 2 left gives 3 consumed.
        parameters.Add("consumed", offer.PurchaseLimit - offer.PurchasesLeft);
        parameters.Add("product_name", offer.PaymentData.HardCurrencyProductId);
        parameters.Add("is_challenge_ind", offer.MissionData != null);
        // TryAdd, because EnrichMilestonesAnalyticsPayload writes the same key and may have run
        // before.
        if (promotion.ProgressBar is { } bar)
            parameters.TryAdd("total_accumulated_points", bar.Progress.Value);
        // Written for the fallback strategy alone: 0 when the remote presentation is ready, 1 when
        // it is not.
        if (promotion.PromotionPresentationHandlingStrategy is FallbackPresentationStrategy fallback)
            parameters.Add("is_default", fallback.IsRemoteReady() ? 0 : 1);
        AddRewardsFields(parameters, offer.Rewards, offer.OfferId);
    }

    public static void AddRewardsFields(Dictionary<string, object?> parameters, GenericRewardsData? rewards, string offerId)
    {
        if (rewards == null)
            return;
        var totals = RewardsUtil.GetCalculatedRewards(RewardsUtil.GetAggregatedGiftsFromGenericRewards(rewards));
        var items = JsonConvert.SerializeObject(totals);
        RewardsUtil.AddAllRewardParams(parameters, totals);
        parameters["reward_items"] = items;
        // The id is made from the offer and the serialized totals together, so the same offer with
        // other contents passes a different text to GetRewardId.
        parameters["reward_id"] = RewardsUtil.GetRewardId(offerId + items);
        // Chests of the older kind come first, listed by type. Chests of the newer kind are listed
        // by name, and just when there are no older ones; with neither, the key is missing.
        if (rewards.Rewards.OfType<LegacyChestRewardData>().ToList() is { Count: > 0 } older)
            parameters["reward_chest"] = JsonConvert.SerializeObject(older.Select(static chest => chest.ChestType));
        else if (RewardsUtil.GetChestsRewards(rewards.Rewards) is { Count: > 0 } chests)
            parameters["reward_chest"] = JsonConvert.SerializeObject(chests.Select(static chest => chest.Name));
    }

    public static void AddMissionPromotionFields(Dictionary<string, object?> parameters, PromotionOfferViewData offer)
    {
        if (offer.MissionData is not { } mission)
            return;
        parameters.Add("mission_target", mission.TargetProgress);
        parameters.Add("current_points_in_mission", mission.Progress);
        parameters.Add("task_type", mission.MissionType);
        // True when the player can claim the reward now: the offer is unlocked, its mission is
        // complete and it has not been consumed.
        parameters.Add("is_consumable", offer is { IsOfferLocked.Value: false, IsConsumed: false } && mission.IsComplete);
        parameters.Add("is_block_linear_mission", offer.IsBlockLinear);
        parameters.Add("is_block_by_all_previous_mission", offer.IsBlockedByAllPrevious);
        parameters.Add("is_mission_locked", offer.IsOfferLocked.Value);
        parameters.Add("accumulated_points", offer.MilestonePoints);
    }

    public static void AddPayTableEntry(
        Dictionary<string, object?> parameters, PromotionOfferViewData offer, string promotionName, int payTableIndex, IIapService products)
    {
        // The index is part of the key, so that several offers fit into one event. The caller must
        // give a different index for each, or Add throws.
        var payment = offer.PaymentData;
        switch (payment.PaymentKind)
        {
            case OfferPaymentKind.Real:
                parameters.Add($"SKU_{payTableIndex}", payment.Sku);
                parameters.Add($"key_sku_{payTableIndex}", GetKeySku(payment.Sku, offer.Step, promotionName));
                // A product that the store doesn't know keeps its SKU in the event, but gets no
                // type and no amount.
                if (products.GetInAppModel(payment.Sku) == null)
                    return;
                parameters.Add($"pay_table_type_{payTableIndex}", "real_money");
                parameters.Add($"pay_table_amount_{payTableIndex}", (float)products.GetDollarEquivalent(payment.Sku!));
                break;
            case OfferPaymentKind.Virtual:
                parameters.Add($"pay_table_type_{payTableIndex}", $"{payment.CurrencyKind}".ToLowerInvariant());
                // The price is text here. It is read in the invariant culture, so that the
                // device's language doesn't change the result, and text that is not a number gives
                // 0.
                parameters.Add(
                    $"pay_table_amount_{payTableIndex}",
                    float.TryParse(payment.Price, CultureInfo.InvariantCulture, out var price) ? price : 0f);
                break;
            default:
                throw new ArgumentException($"Can't enrich pay table due to {payment.PaymentKind} not being supported.");
        }
    }

    /// <summary>
    /// The parts stand in another order than the parameters: SKU "gems", index 2 and name "spring"
    /// give "gems_spring_2".
    /// </summary>
    public static string GetKeySku(string? sku, int index, string promotionName) => $"{sku}_{promotionName}_{index}";

    /// <summary>The one that the player would take next.</summary>
    public static PromotionOfferViewData FindUserCurrentOffer(IReadOnlyList<PromotionOfferViewData> offers) =>
        offers.FirstOrDefault(static offer => offer is { IsConsumed: false, IsOfferLocked.Value: false, IsTab: false }) ?? offers[^1];

    public static Dictionary<string, object?> CreateInAppPurchaseParams(
        PromotionViewData promotion, PromotionLiveOpOffersData purchased, IIapService products, ILogger logger)
    {
        // A copy, so that the fields of this purchase don't end up in the payload that the
        // promotion keeps using.
        var parameters = new Dictionary<string, object?>(promotion.AnalyticsPayload);
        // The purchase carries the data of the offer, while the fields need its view; the two are
        // matched by id. Without a match the caller still gets the promotion's general fields.
        if (Array.Find(promotion.OffersData ?? [], offer => offer.OfferId == purchased.Id) is not { } shown)
        {
            logger.Error(
                $"Failed to enrich in_app_purchase_client due to an error finding a matching offer in Data, similar to View. {purchased.Id}");
            return parameters;
        }
        AddCommonPromotionFields(parameters, promotion, shown);
        AddPayTableEntry(parameters, shown, promotion.PromotionName, 1, products);
        parameters["source"] = "Promotion";
        parameters["impression_source"] = promotion.ImpressionSource;
        parameters["product_id"] = null;
        return parameters;
    }

    public static InventoryUpdatePayload CreateInventoryUpdatePayload(
        string promotionId, string promotionName, string groupType, string subType,
        PromotionLiveOpOffersData offer, int purchasedOfferIndex, PromotionViewData? promotion)
    {
        // The order of the cases counts: real money is tested first, so the currency matters just
        // for other payments, and what is neither real nor free counts as bought with soft
        // currency.
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(offer.Payment switch
        {
            { Type: OfferPaymentKind.Real } => InventoryUpdateReason.IAP,
            { Currency: OfferCurrencyKind.Free } => InventoryUpdateReason.IAPFree,
            _ => InventoryUpdateReason.IAPSoftCurrency,
        }, isWithCachedDefaults: false);
        var extra = payload.ExtraInfoStreaming!;
        extra["source"] = subType;
        extra["event_id"] = promotionId;
        extra["step"] = purchasedOfferIndex;
        extra["is_challenge_ind"] = offer.Mission != null;
        if (promotion?.ProgressBar is { } bar)
            extra["total_accumulated_points"] = bar.Progress.Value;
        if (offer.Payment.Type == OfferPaymentKind.Real)
        {
            extra["SKU"] = offer.Sku;
            extra["product_id"] = offer.Sku;
            extra["key_sku"] = GetKeySku(offer.Sku, purchasedOfferIndex, promotionName);
        }
        // Offers without a mission get none of these keys, and "is_challenge_ind" above tells the
        // two kinds apart.
        if (offer.Mission is { } mission)
        {
            extra["task_type"] = mission.MissionType;
            extra["task_amount"] = mission.TargetProgress;
            extra["stage"] = mission.TabIndex;
            extra["is_block_linear_mission"] = offer.IsBlockLinear;
            extra["accumulated_points"] = offer.MilestonePoints;
            extra["is_milestone"] = false;
        }
        // Boosters in a level get this fixed subtype, while "source" keeps the promotion's own
        // one.
        if (groupType == InLevelBoosters)
            extra["sub_type"] = "in_level_booster_permanent_promotion";
        // Groups list their offers by index, so the group is found through the offer's index and
        // not its id. The first match counts.
        if (promotion?.OffersGroups?.Find(group => group.OffersIndex?.Contains(offer.Index) == true) is { } group)
            extra["group_id"] = group.ID;
        AddRewardsFields(extra, offer.ShownRewards, offer.Id);
        return payload;
    }

    /// <summary>
    /// Impressions are counted per promotion and trigger, so the same trigger in another promotion
    /// has its own count.
    /// </summary>
    private static int ShownCount(string promotionId, string trigger) =>
        FrequencyGameAction.GetShownCount(PromotionTriggerUtilities.GetTriggerId(promotionId, trigger));
    private static string Compact(JToken json) => json.ToString(Formatting.None);
}
