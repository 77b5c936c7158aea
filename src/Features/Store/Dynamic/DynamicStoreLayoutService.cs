/*
 * Turns the backend's store configuration into the offers that the dynamic store draws.
 * GetBundleParams walks the display entries in their order and sends each one either to PassOffer
 * or to Convert, which joins it with its pack, its price and the current sale. An entry of the
 * funnel kind names no fixed pack: GetCurrentFunnelPackId picks one from the buy history. Entries
 * that can't be resolved become null and are left out, so one bad entry doesn't empty the store.
 */
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Modules.InApp.Scripts;
using Nelvora.Features.Store.Layout;
using Nelvora.Features.Store.Offers;
using Nelvora.Game.Purchases.Popups;
using Nelvora.Game.Purchases.Rounding;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.Iap;

namespace Nelvora.Features.Store.Dynamic;

/// <summary>The packs of the dynamic store, in the order in which it shows them. Only used if <c>storeV2</c> is true.</summary>
public sealed class DynamicStoreLayoutService(
    IReadOnlyConfigurationResolver configuration, IIapService products, INewStoreService store,
    IGlobalRoundingService rounding, ILogger logger, ITimeProvider time)
{
    /// <summary>
    /// The kinds are looked for as case-sensitive parts of offerType. StoreLayoutCalculator looks
    /// for the same words, so a change here has to be made there, too.
    /// </summary>
    private const string Tag = "Rewards", Funnel = "Funnel", CoinPack = "Coin Pack", Pass = "Nelvo Pass";
    private const int FunnelResetHours = 72, FunnelResetAmount = 1;

    /// <summary>
    /// Read anew on each use, so a purchase made during the visit counts the next time the packs
    /// are fetched.
    /// </summary>
    private static List<BuyHistoryItem> History => StoreData.PlayerActivityTrackRecord.buyHistory;

    /// <param name="isPreview">Only the first ones.</param>
    /// <param name="seasonPass">The product of the season pass, if it can be bought now. Otherwise there is none in the list.</param>
    /// <param name="isWeeklyPassOnSale">Then the pass takes as much room as a bundle.</param>
    public List<InAppBundleParam> GetBundleParams(bool isPreview, string? seasonPass = null, bool isWeeklyPassOnSale = false)
    {
        // The configuration is converted on each call, and the models made from it are not kept
        // between calls.
        if (configuration.AdminConfiguration?.DynamicStoreConfigDisplayDataModel?.ToObject<DynamicStoreConfigDisplayDataModel>() is not { } config)
        {
            logger.Error("Store config is not available from backend", Tag);
            return [];
        }
        var display = config.storeDisplay;
        // Counted on the raw entries, before unresolved ones are dropped, so a preview can hold
        // fewer tiles than this. Two bundles and four coin packs take 3 + 3 + 1 + 1 + 1 = 9 units,
        // and the fourth coin pack would make 10, so the count is 5.
        var count = isPreview
            ? StoreLayoutCalculator.CalculateHowManyDynamicBundlesToShow(display.Select(static shown => shown.offerType), isWeeklyPassOnSale)
            : display.Count;
        return
        [
            .. display.Take(count)
                .Select(shown => shown.offerType.Contains(Pass) ? PassOffer(seasonPass) : Convert(config, shown))
                .OfType<InAppBundleParam>(),
        ];
    }

    /// <summary>The offer that a player has come to.</summary>
    public string GetCurrentFunnelPackId(DynamicStoreConfigDisplayDataModel config)
    {
        var settings = config.funnelSettings.FirstOrDefault();
        // Missing settings and values that are too small both fall back to the constants: 0 hours
        // become 72, and a recourse of 0 or 1 becomes 1, while 2 is kept. Offers are put in order
        // of their index, and those with equal indexes keep the order of the configuration.
        return store.CalculateDynamicFunnelId(
            History, time.ServerTimeDate, [.. config.funnelOffers.OrderBy(static offer => offer.index).Select(static offer => offer.packId)],
            settings is { funnelResetHours: >= 1 } ? settings.funnelResetHours : FunnelResetHours,
            settings is { funnelOfferRecourse: >= 2 } ? settings.funnelOfferRecourse : FunnelResetAmount);
    }

    /// <summary>
    /// The pass has no entry among the packs, so its offer is built from the product alone. No
    /// coins, a multiplier of 1 and unchanged rounding keep a sale from touching it.
    /// </summary>
    private static InAppBundleParam? PassOffer(string? product) => product == null ? null : new()
    {
        ID = product,
        PackId = "nelvo_pass",
        InAppType = InAppType.NelvoPass,
        SaleParam = new(inSale: false, 0, 1, static amount => amount),
    };

    /// <summary>
    /// Null if no pack has the wanted id. A missing price only puts a text in its place, and the
    /// tile stays.
    /// </summary>
    private InAppBundleParam? Convert(DynamicStoreConfigDisplayDataModel config, StoreDisplayModel shown)
    {
        // For a funnel entry, the packId of the entry itself is ignored.
        var packId = shown.offerType.Contains(Funnel) ? GetCurrentFunnelPackId(config) : shown.packId;
        if (config.packs.Find(known => known.packId == packId) is not { } pack)
        {
            logger.Error($"Unable to find packId for storeDisplay {shown.offerType}.", Tag);
            return null;
        }
        // A pack from the funnel counts as special even where an entry of another kind names it
        // directly. This wins over the coin pack and bundle types below.
        var isSpecial = shown.offerType.Contains(Funnel) || config.funnelOffers.Exists(offer => offer.packId == packId);
        var price = products.GetInAppModel(pack.sku)?.price;
        if (price == null)
            logger.Error($"Unable to find price for SKU {pack.sku} for pack {packId}.", Tag);
        var gifts = pack.giftItems;
        // Coins are summed apart from the other gifts because only they go through the sale's
        // multiplier and rounding. Gifts of 1000 coins, 500 coins and a heart give 1500 here and
        // leave the heart in Rewards.
        var coins = gifts.Where(static gift => gift.giftType == GiftType.Coin).Sum(static gift => gift.amount);
        return new()
        {
            ID = pack.sku,
            PackId = pack.packId,
            LocalizationNameKey = pack.localizationKey,
            Price = price ?? "Missing SKU",
            IsSpecialOffer = isSpecial,
            OfferType = shown.offerType,
            InAppType = isSpecial ? InAppType.SpecialOffer : shown.offerType.Contains(CoinPack) ? InAppType.CoinPack : InAppType.Bundle,
            AdvantageText = shown.moreText ?? "",
            OfferParam = new()
            {
                IsBestOffer = shown.labelOfferWith?.Contains("Best Offer") == true,
                IsPopularOffer = shown.labelOfferWith?.Contains("Popular") == true,
            },
            CoinSpriteType = isSpecial ? CoinSpriteType.XXLarge : CoinSpriteType.Medium,
            SaleParam = new(StoreData.PlayerActivityTrackRecord.inSale, coins, StoreData.SaleMultiplier, rounding.CalculateRoundReward),
            Rewards = [.. gifts.Where(static gift => gift.giftType != GiftType.Coin)],
        };
    }
}
