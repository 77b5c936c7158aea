/*
 * Turns store actions into analytics events, without keeping state of its own. Many actions go out
 * twice: Count sends a dictionary to the older statistics, and the inherited Report builds an
 * event from named parameters. The piggy bank view and the older store's opening go to
 * GameStatsManager instead of Count. DecoratePurchaseEvent sends nothing itself but adds to an
 * event that it is given, and GetDynamicStoreStats returns values that SendStoreImpressionStat
 * merges into its own event. Purchase events read the sale from the offer passed in, while the
 * impression and the decoration read the current StoreData.
 */
using Analytics.GameStats;
using Core.Analytics;
using Data.DataBaseNS;
using DefaultNamespace;
using Modules.InApp.Scripts;
using Nelvora.Core;
using Nelvora.Features.Store.Dynamic;
using Nelvora.Features.Store.Offers;
using Nelvora.Features.Store.Sales;
using Nelvora.Game.Analytics;
using Nelvora.Game.Calendar;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Purchases.Rounding;
using Nelvora.Game.Store;
using Newtonsoft.Json;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.Iap;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Features.Store;

/// <summary>Reports what players see and do in the store.</summary>
public sealed class NewStoreStatSender(
    EventMaker events, ILogger logger, INewStoreService store, IIapService products, IGlobalRoundingService rounding,
    IReadOnlyConfigurationResolver configuration, IPlayerStatistics statistics, IGameStateManager game,
    Lazy<IStoreSaleService> sales, IDailyPuzzleStanding? puzzle = null)
    : FeatureReporter(events, logger, "store"), IEconomyReportPart
{
    /// <summary>The reports name this one, whatever the sale gives.</summary>
    private const double SaleRatio = 0.5;

    /// <summary>
    /// Formatted anew on each read, so a report carries the state at the time it is built.
    /// </summary>
    private string GameStateName => $"{game.GameState}";

    /// <summary>Tells also how daily levels are chosen.</summary>
    private string LevelsName => GameStateName == nameof(GameState.DAILYQUEST) && puzzle != null ? puzzle.AnalyticsGameState : GameStateName;

    public void SendOpenMarketStat(bool inSale)
    {
        Count("open_market", new() { ["inSale"] = inSale });
        Report("openmarket", stat => stat.AddParam("in_sale", $"{inSale}"));
    }

    public void SendClickStoreMoreButtonStat()
    {
        Count("click_store_more_button", []);
        Report("click_store_more_button");
    }

    public void SendClickStoreRestoreButtonStat()
    {
        Count("click_store_restore_button", []);
        Report("click_store_restore_button");
    }

    public void SendCloseNewStoreStat()
    {
        Count("close_newstore", new() { ["game_state"] = LevelsName });
        // The event takes the plain state, while the older statistics above take LevelsName. The
        // two can differ during a daily quest.
        Report("close_newstore", stat => stat.AddParam("game_state", GameStateName));
    }

    public void SendPiggyBankView(bool forced, bool purchasable, string source)
    {
        GameStatsManager.PiggyBankView(forced, purchasable);
        Report(
            "PiggyBankView",
            stat => stat.AddParam("forced", $"{forced}").AddParam("purchasable", $"{purchasable}").AddParam("impression_source", source));
    }

    public void SendClickStorePurchaseButtonStat(InAppBundleParam offer)
    {
        Count("click_store_purchase_button", StatsOf(offer));
        Report("click_store_purchase_button", stat => AddOffer(stat, offer));
    }

    public void SendPurchasedFromNewStoreStat(InAppBundleParam offer)
    {
        Count("purchased_from_newstore", StatsOf(offer));
        // Outside a sale the ratio is null, so the parameter is left out rather than sent as 0.
        Report(
            "purchased_from_newstore",
            stat => AddOffer(stat, offer).AddParamIfNotNull("store_sale_ratios", offer.SaleParam.InSale ? SaleRatio : null));
        // A purchase in a sale gives two events: the general one above and sale_purchased with
        // prices and contents.
        if (offer.SaleParam.InSale)
            SendPurchasedFromSaleStat(offer);
    }

    /// <summary>
    /// Both ends of the sale are converted to UTC and sent as Unix milliseconds, so the device's
    /// time zone doesn't shift them.
    /// </summary>
    public void SendPromotionActivationStat(string eventId, PlayerActivityTrackRecord sale) => Report("promotion_activation", stat => stat
        .AddParam("promotion_event_id", eventId)
        .AddParam("promotion_event_name", "Store Sale")
        .AddParam("type", "store_sale")
        .AddParam("start_date", sale.saleStartTime.ToUniversalTime().ToUnixTimeMilliseconds())
        .AddParam("end_date", sale.saleEndTime.ToUniversalTime().ToUnixTimeMilliseconds())
        .AddParam("in_sale", true));

    /// <summary>A sale gives more coins for the same money.</summary>
    public void DecoratePurchaseEvent(IAnalyticsEvent purchase, string productId)
    {
        // Leaves the event as it is without a running sale, for an unknown product, and for kinds
        // other than bundles and coin packs.
        if (StoreData.PlayerActivityTrackRecord is not { inSale: true } sale
            || products.GetInAppModel(productId) is not { inAppType: InAppType.Bundle or InAppType.CoinPack } product)
            return;
        // Follows the same steps as BundleSaleParam: multiply, cut to a whole number, then round.
        // 1000 coins at 1.5 are 1500 before the rounding rules. Both must stay alike, or the event
        // names another amount than the tile. The lazy sale service is first needed here, so it
        // isn't resolved for purchases outside a sale.
        purchase.AddParam("reward_coins", $"{rounding.CalculateRoundReward((int)(product.coin * sale.saleMultiplier))}")
            .AddParam("promotion_event_id", sales.Value.GenerateEventId());
    }

    /// <summary>Reports how a new sale has changed the amounts of coins.</summary>
    public void SendGlobalRoundingRulesTriggeredStat(string eventId, IReadOnlyList<InAppBundleParam> offers)
    {
        if (!rounding.IsEnabled())
            return;
        // The query is lazy and runs only when it is serialized below. The property names become
        // the JSON keys, so renaming one changes the report. Without offers in a sale the list is
        // empty, but the event is still sent.
        var changed = offers.Where(static offer => offer.SaleParam.InSale).Select(static offer => new
        {
            ProductId = offer.ID,
            BaseAmount = offer.SaleParam.OldCoinAmount,
            Multiplier = offer.SaleParam.SaleMultiplier,
            FromAmount = offer.SaleParam.NewCoinAmountBeforeRound,
            FinalAmount = offer.SaleParam.NewCoinAmount,
            Type = "Coin",
        });
        Report("grr_triggered", stat => stat.AddParam("event_id", eventId).AddParam("products", JsonConvert.SerializeObject(changed)));
    }

    /// <param name="screen">"Preview" or "Full".</param>
    /// <param name="reason">The action that has opened the store.</param>
    /// <param name="offers">All that it shows.</param>
    /// <param name="saleSecondsLeft">0 without a sale.</param>
    public void SendStoreImpressionStat(
        string screen, OpenStoreReason reason, IReadOnlyList<InAppBundleParam> offers, int saleSecondsLeft)
    {
        // If several special offers are shown, the last one is named; without any, the text is
        // empty.
        var special = offers.LastOrDefault(static offer => offer.IsSpecialOffer) is { } last ? NameOf(last.ID, last.PackId) : "";
        List<string> names = [.. offers.Select(offer => NameOf(offer.ID, offer.PackId))];
        // Read once, so that sale_enabled and sale_duration_left agree within one event.
        var inSale = StoreData.PlayerActivityTrackRecord.inSale;
        // The time left is sent in whole minutes, cut off: 150 seconds give 2 and 59 give 0.
        // Outside a sale it is left out, as is the pack list when there are no offers. The outer
        // braces of the list are part of the text, as in "{a, b}".
        Report(
            "store_impression",
            stat => stat.AddParam("store_screen", screen)
                .AddParam("impression_source", SourceOf(reason))
                .AddParam("sale_enabled", $"{inSale}")
                .AddParam("store_bundle", special)
                .AddParam("game_state", LevelsName)
                .AddParamIfNotNull("sale_duration_left", inSale ? saleSecondsLeft / 60 : null)
                .AddParamIfNotNull("store_pack_list", names.Count > 0 ? $"{{{string.Join(", ", names)}}}" : null)
                .AddParams(GetDynamicStoreStats(names.Count)));
    }

    /// <summary>
    /// In the dynamic store several packs may share a product, so the product's id alone wouldn't
    /// tell them apart. A pack id of null leaves a trailing underscore.
    /// </summary>
    private string NameOf(string product, string? pack) => store.IsDynamicStoreEnable() ? $"{product}_{pack}" : product;

    /// <summary>For the oldest store.</summary>
    public void SendOnMarketOpenStat(OpenStoreReason reason, string specialOfferId)
    {
        GameStatsManager.OnMarketOpen($"{reason}", specialOfferId);
        Report("openmarket", stat =>
            stat.AddParam("open_store_reason", reason).AddParam("special_offer_id", specialOfferId).AddBoardIds().AddParam("game_state", LevelsName));
    }

    /// <summary>
    /// The version and the amount are there for both kinds of store; everything else is added only
    /// for the dynamic one. The SKU keys also need a purchased offer, which the impression doesn't
    /// pass.
    /// </summary>
    public Dictionary<string, object?> GetDynamicStoreStats(int amount, InAppBundleParam? purchased = null)
    {
        var stats = new Dictionary<string, object?> { ["store_version"] = store.GetStoreVersion(), ["amount"] = amount };
        if (!store.IsDynamicStoreEnable())
            return stats;
        if (purchased != null)
        {
            stats["SKU_1"] = purchased.ID;
            stats["key_sku_1"] = $"{purchased.ID}_{purchased.PackId}";
        }
        // Only the first funnel's settings are reported. A null anywhere on the way, or an empty
        // list, fails the pattern, and both keys stay absent.
        if (configuration.AdminConfiguration?.DynamicStoreConfigDisplayDataModel?.ToObject<DynamicStoreConfigDisplayDataModel>()
            ?.funnelSettings is [var funnel, ..])
        {
            stats["cooldown"] = funnel.funnelResetHours;
            stats["recourse"] = funnel.funnelOfferRecourse;
        }
        stats["in_sale"] = StoreData.PlayerActivityTrackRecord.inSale;
        // The share that the sale adds, taken from the current multiplier and not from SaleRatio:
        // 1.2 gives 0.2. Rounding to two places removes the remnants of floating-point
        // subtraction.
        if (StoreData.PlayerActivityTrackRecord.inSale)
            stats["sale_ratio"] = Math.Round((double)StoreData.SaleMultiplier - 1, 2);
        return stats;
    }

    /// <summary>
    /// Only the coin display counts as a click on the badge; every other reason is reported as
    /// "OOC".
    /// </summary>
    public static string SourceOf(OpenStoreReason reason) => reason == OpenStoreReason.CoinVisualizer ? "StoreBadgeClicked" : "OOC";

    /// <summary>For the older statistics, which contain more of the player's data.</summary>
    private void Count(string name, Dictionary<string, object> values) => Try(name, () =>
    {
        // Writes into the caller's dictionary, so each call must hand over a fresh one, as StatsOf
        // and the literals above do.
        values["progress"] = PlayerData.Progress;
        statistics.Send(name, values);
    });

    private static Dictionary<string, object> StatsOf(InAppBundleParam offer) => new()
    {
        ["inAppId"] = offer.ID,
        ["inSale"] = offer.SaleParam.InSale,
        ["bestOffer"] = offer.OfferParam.IsBestOffer,
        ["popularOffer"] = offer.OfferParam.IsPopularOffer,
    };

    private void SendPurchasedFromSaleStat(InAppBundleParam offer) => Report("sale_purchased", stat =>
    {
        // The product may be unknown; then the price and the hours are reported as 0.
        var (product, gifts, sale) = (products.GetInAppModel(offer.ID), RewardsUtil.GetCalculatedRewards(offer.Rewards), offer.SaleParam);
        // Unlimited lives are counted as the product does.
        var hours = product?.life ?? 0;
        // The items name the coins without the sale, and extra_coins holds the difference. If 1000
        // coins become 1500, the event has Coins:1000, extra_coins 500 and reward_coins 1500.
        stat.AddParam("product", offer.ID)
            .AddParam("currency", product?.isoCurrencyCode)
            .AddParam("price", (float)(product?.localizedPrice ?? 0))
            .AddParam("dollar_equivalent", products.GetDollarEquivalent(offer.ID))
            .AddParam("sale_ratio", (float)SaleRatio)
            .AddParam("extra_coins", sale.NewCoinAmount - sale.OldCoinAmount)
            .AddParam("reward_coins", sale.NewCoinAmount)
            .AddParam("reward_unlimited_life", hours)
            .AddParam(
                "reward_items",
                $"{{Coins:{sale.OldCoinAmount}, Undo:{gifts.Undo}, SuperUndo:{gifts.SuperUndo}, Shuffle:{gifts.Shuffle}, unlimited_life:{hours}}}");
    });

    /// <summary>
    /// Returns the event so that callers can go on chaining. The flags are sent as text here, while
    /// StatsOf keeps them as booleans.
    /// </summary>
    private static IAnalyticsEvent AddOffer(IAnalyticsEvent stat, InAppBundleParam offer) => stat.AddParam("in_app_id", offer.ID)
        .AddParam("in_sale", $"{offer.SaleParam.InSale}")
        .AddParam("best_offer", $"{offer.OfferParam.IsBestOffer}")
        .AddParam("popular_offer", $"{offer.OfferParam.IsPopularOffer}");
}

[RootInstaller]
public sealed class StoreStatsInstaller : IInstaller
{
    /// <summary>
    /// One shared instance answers both to its interfaces and to its own type.
    /// </summary>
    public void InstallBindings(Container container) => container.Bind<NewStoreStatSender>().AsInterfaces().AsSelf().Single();
}
