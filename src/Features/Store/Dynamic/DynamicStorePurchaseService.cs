/*
 * Sells a pack and hands over its contents, also when the purchase only completes in a later
 * restore. InitiatePurchase freezes what the player saw in a context, keeps it under the SKU and
 * then starts the purchase. Success leads to OnPurchaseOfferCompleted, which grants the gifts,
 * writes the buy history and drops the context. RestorePurchase finds the context by SKU and takes
 * the same path. The signals and the closing of the store belong to OnPurchaseOfferClaimed, which
 * a restore doesn't call.
 */
using Data;
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Modules.InApp.Scripts;
using Nelvora.Features.Store.Offers;
using Nelvora.Game.LevelScreens.Offers;
using Nelvora.Game.Purchases;
using Nelvora.Game.Store;
using Newtonsoft.Json;
using Quillfen.Nelvora.Iap;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Features.Store.Dynamic;

/// <summary>The pack from which a product is being bought; several packs may share a product.</summary>
public sealed class DynamicStorePurchaseContext
{
    /// <summary>
    /// Sku is the key under which the context is kept and found again. PackID tells apart packs
    /// that share a product.
    /// </summary>
    public string PackID = "", Sku = "";
    public bool IsSpecialOffer;
    /// <summary>
    /// Kept with the purchase, so that a restored one still reports where it was started.
    /// </summary>
    public Dictionary<string, object> IapEnrichment = [];

    /// <summary>By the backend's clock, in milliseconds.</summary>
    public long PurchaseTime;

    /// <summary>The contents that the player saw when paying, including those of a sale.</summary>
    public List<GiftData> Rewards = [];
}

/// <summary>Sells packs, and remembers which one until the player has it. Only used if <c>storeV2</c> is true.</summary>
public sealed class DynamicStorePurchaseService(
    IIapService products, NewStoreStatSender reporter, INewStoreService store, ILogger logger, ITimeProvider time)
    : IPurchaseRestorer
{
    /// <summary>
    /// Holds a context from InitiatePurchase until OnPurchaseOfferCompleted removes it.
    /// </summary>
    private readonly PendingPurchases<DynamicStorePurchaseContext> _dynamicStorePurchaseContexts = new("DynamicStorePurchasesContext", logger);

    public string Source => "dynamicStore";

    public void InitiatePurchase(InAppBundleParam offer, OpenStoreReason reason)
    {
        // A copy, since the coins are inserted below and the tile's own list must not gain them.
        List<GiftData> rewards = [.. offer.Rewards];
        // The coins come from SaleParam, as offer.Rewards leaves them out. A pack without coins
        // gets no entry of zero.
        if (offer.SaleParam.CoinAmount > 0)
            rewards.Insert(0, new GiftData(offer.SaleParam.CoinAmount, 0, GiftType.Coin));
        var context = new DynamicStorePurchaseContext
        {
            PackID = offer.PackId ?? "",
            Sku = offer.ID,
            IsSpecialOffer = offer.IsSpecialOffer,
            PurchaseTime = time.ServerTimeInMilliseconds,
            Rewards = rewards,
            IapEnrichment = Describe(offer, reason, rewards),
        };
        // False both for an unknown SKU and for a known one that can't be bought now.
        var isAvailable = products.GetInAppModel(offer.ID)?.availableToPurchase == true;
        // The purchase still goes on: it will fail in a place where the player is told.
        if (!isAvailable)
            logger.Error(
                $"User tried to purchase {context.PackID} but the client couldn't find SKU {context.Sku} or it wasn't available {isAvailable}. "
                + "The user experience is an offer that's not purchase-able. "
                + "If the product isn't available to purchase most likely it will be fixed with a relaunch of the game.");
        // Must come before BuyProduct: if the game ends after payment, RestorePurchase has only
        // the SKU to find the contents by.
        _dynamicStorePurchaseContexts.Keep(context.Sku, context);
        reporter.SendClickStorePurchaseButtonStat(offer);
        // The callbacks hold this very context, so they don't depend on a lookup by SKU.
        products.BuyProduct(
            new(
                offer.ID, onSuccessSprite: null, () => OnPurchaseOfferCompleted(context),
                onPurchaseFailAction: null, () => OnPurchaseOfferClaimed(context), context.IapEnrichment)
            {
                IsBoughtOnce = IsSoldOut(offer.ID),
            },
            offer.ID);
    }

    /// <summary>
    /// Also true for an entry that exists but can't be read, with a null enrichment.
    /// RestorePurchase then throws for it.
    /// </summary>
    public bool IsQueuedForRestore(string sku, out Dictionary<string, object>? enrichment)
    {
        enrichment = _dynamicStorePurchaseContexts.Find(sku)?.IapEnrichment;
        return enrichment != null || _dynamicStorePurchaseContexts.IsUnreadable(sku);
    }

    public long GetPurchaseTime(string sku) => _dynamicStorePurchaseContexts.TimeOf(sku, static wish => wish.PurchaseTime);
    /// <summary>
    /// KeepFor takes the transaction first, so the two arguments change places here.
    /// </summary>
    public void KeepForLater(string sku, string transactionId) => _dynamicStorePurchaseContexts.KeepFor(transactionId, sku);

    /// <summary>If this fails, the purchase stays open and the store delivers it again.</summary>
    public void RestorePurchase(string sku)
    {
        // Three outcomes: a readable context is delivered, an unreadable one throws so that the
        // purchase stays open, and a missing one is only logged. The last case returns normally,
        // so a second call after a delivery grants nothing twice.
        if (_dynamicStorePurchaseContexts.Find(sku) is { } context)
            OnPurchaseOfferCompleted(context);
        else if (_dynamicStorePurchaseContexts.IsUnreadable(sku))
            throw new InvalidOperationException($"{sku} was paid for, and nobody can read what it was.");
        else
            logger.Error(
                $"Tried to restore dynamic store purchase for {sku} but it wasn't found in the purchase context map, probably was restored already in the same session");
    }

    /// <summary>
    /// Only the starter bundle can be sold out, while a purchase of it is on its way. Other
    /// products stop at the first comparison.
    /// </summary>
    private bool IsSoldOut(string sku) =>
        sku == StoreGrants.StarterBundle && _dynamicStorePurchaseContexts.OnTheirWay(static paid => paid.Sku).Any(paid => paid.Sku == sku);

    /// <summary>Stored together with the purchase itself.</summary>
    private void OnPurchaseOfferCompleted(DynamicStorePurchaseContext context)
    {
        // The order matters: the context is removed last, so if granting or the history throws, it
        // is still there for another restore. The history entry is also what
        // DynamicStoreLayoutService passes on to find the next funnel offer.
        ApplyDynamicPurchase(context);
        StoreData.AddDynamicInAppToBuyHistory(new InAppModel { id = context.Sku, packId = context.PackID, isSpecialOffer = context.IsSpecialOffer });
        _dynamicStorePurchaseContexts.Remove(context.Sku);
    }

    /// <summary>
    /// Collects what is reported about the purchase. The named entries are written after the reward
    /// sums and replace any of the same name.
    /// </summary>
    private Dictionary<string, object> Describe(InAppBundleParam offer, OpenStoreReason reason, List<GiftData> gifts)
    {
        var told = reporter.GetDynamicStoreStats(1, offer);
        var sums = RewardsUtil.GetCalculatedRewards(gifts);
        RewardsUtil.AddAllRewardParams(told, sums);
        told["type"] = offer.OfferType;
        told["product_name"] = offer.PackId ?? "";
        told["reward_items"] = JsonConvert.SerializeObject(sums);
        // It is also sold below the question after a lost level.
        (told["impression_source"], told["source"]) = reason == OpenStoreReason.AreYouSure
            ? ("fail_are_you_sure_screen", "AreYouSurePopup")
            : (NewStoreStatSender.SourceOf(reason), "Store");
        return told.ToDictionary(static entry => entry.Key, static entry => entry.Value!);
    }

    /// <summary>
    /// Grants what the context recorded at payment, not what the configuration or the sale says
    /// now. All gifts share one payload and so carry the same product and source.
    /// </summary>
    private void ApplyDynamicPurchase(DynamicStorePurchaseContext bought)
    {
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.IAP, isWithCachedDefaults: false);
        payload.AddExtraInfoStreaming("product_name", bought.PackID);
        payload.AddExtraInfoStreaming("product_id", bought.Sku);
        // A context without a source counts as bought in the store, while a missing impression
        // source stays null.
        payload.AddExtraInfoStreaming("source", bought.IapEnrichment.GetValueOrDefault("source", "Store"));
        payload.AddExtraInfoStreaming("impression_source", bought.IapEnrichment.GetValueOrDefault("impression_source"));
        payload.AddExtraInfoStreaming("store_version", store.GetStoreVersion());
        RewardsUtil.AddAllRewardParams(payload.ExtraInfoStreaming!, bought.Rewards);
        foreach (var gift in bought.Rewards)
            GiftManager.ClaimGiftData(gift, payload, bought.Sku);
    }

    /// <summary>A popup in the level may show the same offer, below the store. The next one then takes its place there, too.</summary>
    private static void OnPurchaseOfferClaimed(DynamicStorePurchaseContext context)
    {
        // Announces the claim first, then the funnel purchase if the pack was special, and closes
        // the store last.
        SignalBus.Get<StorePurchaseClaimedSignal>().Invoke();
        if (context.IsSpecialOffer)
            SignalBus.Get<FailScreenFunnelOfferPurchaseCompleteSignal>().Invoke();
        new CloseStoreCommand(CloseStoreReason.Purchase).Execute();
    }
}

[RootInstaller]
public sealed class DynamicStoreInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<DynamicStoreLayoutService>().Single();
        // Bound by its interfaces and its own type, so that code that only knows IPurchaseRestorer
        // reaches the same pending purchases.
        container.Bind<DynamicStorePurchaseService>().AsInterfaces().AsSelf().Single();
    }
}
