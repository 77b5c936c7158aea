/*
 * Builds analytics events about the store and sends them through the CreateEvent that it inherits.
 * A caller invokes one method for what the player did; the event is put together from the offer,
 * the static StoreData and the injected services, and leaves within the same call. Tell prepares
 * the fields that purchase clicks and purchases share, while GetDynamicStoreStats, SourceOf and
 * OriginOf only return values to put into reports. The class keeps no state of its own, so its
 * methods need no particular order.
 */
using Core.Analytics;
using Data.DataBaseNS;
using Nelvora.Engine.Containers;
using Nelvora.Features.Store.Offers;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Purchases.Rounding;
using Nelvora.Game.Store;
using Newtonsoft.Json;
using Quillfen.Nelvora.Iap;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Features.Store;

/// <summary>What players see and do in the store.</summary>
public sealed class StoreReporter(EventMaker events, INewStoreService store, IIapService products, IGlobalRoundingService rounding) : AnalyticsServiceBase(events)
{
    /// <summary>The reports name this one, whatever the sale gives.</summary>
    private const double SaleRatio = 0.5;

    public void Opened(bool inSale) => CreateEvent("openmarket").AddParam("in_sale", $"{inSale}").Send();
    public void MoreClicked() => CreateEvent("click_store_more_button").Send();
    public void RestoreClicked() => CreateEvent("click_store_restore_button").Send();
    /// <summary>
    /// The interpolation turns a missing GameStateManager into an empty string, so the parameter is
    /// there in either case.
    /// </summary>
    public void Closed() => CreateEvent("close_newstore").AddParam("game_state", $"{GameStateManager.Instance?.GetGameState()}").Send();
    public void PiggyBankSeen(bool forced, bool purchasable, string source) =>
        CreateEvent("PiggyBankView").AddParam("forced", $"{forced}").AddParam("purchasable", $"{purchasable}").AddParam("impression_source", source).Send();

    public void PurchaseClicked(InAppBundleParam offer) => Tell("click_store_purchase_button", offer).Send();

    /// <summary>
    /// A purchase gives one event, and a second one if the offer was on sale, which breaks down the
    /// coins. With 1000 coins before the sale and 1500 during it, extra_coins is 500, reward_coins
    /// is 1500 and reward_items names Coins:1000.
    /// </summary>
    public void Purchased(InAppBundleParam offer)
    {
        var purchased = Tell("purchased_from_newstore", offer);
        if (offer.SaleParam is not { InSale: true } sale)
        {
            purchased.Send();
            return;
        }
        purchased.AddParam("store_sale_ratios", SaleRatio).Send();
        // The product may be unknown here; then the currency is null and the price is 0.
        var (product, gifts) = (products.GetInAppModel(offer.ID), RewardsUtil.GetCalculatedRewards(offer.Rewards));
        CreateEvent("sale_purchased").AddParam("product", offer.ID).AddParam("currency", product?.isoCurrencyCode).AddParam("price", (float)(product?.localizedPrice ?? 0))
            .AddParam("dollar_equivalent", products.GetDollarEquivalent(offer.ID)).AddParam("sale_ratio", (float)SaleRatio)
            .AddParam("extra_coins", sale.NewCoinAmount - sale.OldCoinAmount).AddParam("reward_coins", sale.NewCoinAmount).AddParam("reward_unlimited_life", gifts.UnlimitedLife)
            .AddParam("reward_items", $"{{Coins:{sale.OldCoinAmount}, Undo:{gifts.Undo}, SuperUndo:{gifts.SuperUndo}, Shuffle:{gifts.Shuffle}, unlimited_life:{gifts.UnlimitedLife}}}")
            .Send();
    }

    /// <summary>
    /// Both times are converted to UTC, so reports from players in different time zones can be
    /// compared.
    /// </summary>
    public void SaleStarted(string eventId, PlayerActivityTrackRecord sale) => CreateEvent("promotion_activation")
        .AddParam("promotion_id", "store_sale").AddParam("name", "Store Sale").AddParam("event_id", eventId)
        .AddParam("start_time", sale.saleStartTime.ToUniversalTime()).AddParam("end_time", sale.saleEndTime.ToUniversalTime()).Send();

    /// <summary>What a new sale has made of the coins.</summary>
    public void RoundingTriggered(string eventId, IReadOnlyList<InAppBundleParam> offers)
    {
        if (!rounding.IsEnabled())
            return;
        // The query is lazy and runs once, inside SerializeObject. Its property names go into the
        // JSON, so renaming one changes the report. If no offer is on sale, the event still goes
        // out with an empty list.
        var products = offers.Where(static offer => offer.SaleParam.InSale).Select(static offer => new
        {
            ProductId = offer.ID,
            BaseAmount = offer.SaleParam.OldCoinAmount,
            Multiplier = offer.SaleParam.SaleMultiplier,
            FromAmount = offer.SaleParam.NewCoinAmountBeforeRound,
            FinalAmount = offer.SaleParam.NewCoinAmount,
            Type = "Coin",
        });
        CreateEvent("grr_triggered").AddParam("event_id", eventId).AddParam("products", JsonConvert.SerializeObject(products)).Send();
    }

    /// <param name="screen">"Preview" or "Full".</param>
    public void Seen(string screen, OpenStoreReason reason, IReadOnlyList<InAppBundleParam> offers, int saleSecondsLeft)
    {
        var inSale = StoreData.PlayerActivityTrackRecord.inSale;
        // Names keep the order and count of the offers, because the lookup of store_bundle below
        // uses a name's place to find its offer. If several offers are special, the last one is
        // reported; if none is, an empty string.
        var names = offers.Select(offer => store.IsDynamicStoreEnable() ? $"{offer.ID}_{offer.PackId}" : offer.ID).ToList();
        var impression = CreateEvent("store_impression").AddParam("store_screen", screen).AddParam("impression_source", SourceOf(reason))
            .AddParam("sale_enabled", $"{inSale}").AddParam("store_bundle", names.Where((_, place) => offers[place].IsSpecialOffer).LastOrDefault() ?? "")
            .AddParam("game_state", $"{GameStateManager.Instance?.GetGameState()}").AddParams(GetDynamicStoreStats(offers.Count));
        // Integer division gives whole minutes: 119 seconds become 1, and 59 become 0.
        if (inSale)
            impression.AddParam("sale_duration_left", saleSecondsLeft / 60);
        if (names.Count > 0)
            impression.AddParam("store_pack_list", $"{{{string.Join(", ", names)}}}");
        impression.Send();
    }

    /// <summary>
    /// The version and the amount are present for each store. A dynamic store adds in_sale, here as
    /// a bool and not as text, and sale_ratio only while a sale runs.
    /// </summary>
    public Dictionary<string, object?> GetDynamicStoreStats(int amount)
    {
        var stats = new Dictionary<string, object?> { ["store_version"] = store.GetStoreVersion(), ["amount"] = amount };
        if (!store.IsDynamicStoreEnable())
            return stats;
        stats["in_sale"] = StoreData.PlayerActivityTrackRecord.inSale;
        // The ratio is what the sale adds: a multiplier of 1.5 gives 0.5. Rounding to two places
        // drops the stray digits of binary fractions.
        if (StoreData.PlayerActivityTrackRecord.inSale)
            stats["sale_ratio"] = Math.Round((double)StoreData.SaleMultiplier - 1, 2);
        return stats;
    }

    public static string SourceOf(OpenStoreReason reason) => reason == OpenStoreReason.CoinVisualizer ? "StoreBadgeClicked" : "OOC";

    /// <summary>Where a purchase began: in the store, or below the question after a lost level.</summary>
    public static Dictionary<string, object> OriginOf(OpenStoreReason reason) => reason == OpenStoreReason.AreYouSure
        ? new() { ["impression_source"] = "fail_are_you_sure_screen", ["source"] = "AreYouSurePopup" }
        : new() { ["impression_source"] = SourceOf(reason), ["source"] = "Store" };

    /// <summary>
    /// Returns the event unsent, so that Purchased can still add a parameter; the caller has to
    /// call Send. It reads SaleParam and OfferParam directly, so both must be set.
    /// </summary>
    private IAnalyticsEvent Tell(string name, InAppBundleParam offer) => CreateEvent(name).AddParam("in_app_id", offer.ID).AddParam("in_sale", $"{offer.SaleParam.InSale}")
        .AddParam("best_offer", $"{offer.OfferParam.IsBestOffer}").AddParam("popular_offer", $"{offer.OfferParam.IsPopularOffer}");
}

[RootInstaller]
public sealed class StoreReporterInstaller : IInstaller
{
    /// <summary>
    /// AsSelf matters because StoreOfferBanner asks for this class and not for an interface.
    /// </summary>
    public void InstallBindings(Container container) => container.Bind<StoreReporter>().AsInterfaces().AsSelf().Single();
}
