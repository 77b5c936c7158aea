/*
 * Takes an offer for a pass through the store, and stores the pass as bought once the store
 * delivers. Purchase keeps the offer under its SKU before the store is asked, and Deliver removes
 * it when the pass is stored. If the delivery comes in a later run, the restoring methods find the
 * kept offer by its SKU, or build one from a running event with PassFor. KeepForLater files a paid
 * offer under its transaction id. Results go out as signals.
 */
using Data.DataBaseNS;
using Modules.InApp.Scripts;
using Nelvora.Engine.Drawing;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Purchases;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Iap;
using Quillfen.Nelvora.NelvoPassV2.Data;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.States;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>Sells passes, and knows which one was meant, however late the store delivers it.</summary>
public interface INelvoPassPurchaseService : IPurchaseRestorer
{
    void Purchase(NelvoPassOfferData offer);

    /// <summary>This player has paid for it, and the store hasn't delivered it yet.</summary>
    bool IsOnItsWay(string passId);
}

public sealed class NelvoPassPurchaseService(
    IIapService products, INelvoPassBalanceDataProvider balance, INelvoPassEventsManager events, ITimeProvider time, ILogger logger)
    : GameService, INelvoPassPurchaseService
{
    private readonly PendingPurchases<NelvoPassOfferData> _offers = new("NelvoPassOffers", logger, "Nelvo Pass V2 purchase offers");

    public string Source => "pass";

    private static string? Player => StatesVersionData.Instance.model.Owner;

    /// <summary>
    /// Runs when the player's data are loaded, and deletes wishes for a pass that can't pay any more. What was paid for is stored under the
    /// store's transaction id, and stays.
    /// </summary>
    public override Task InitializeAsync()
    {
        var now = time.ServerTimeInMilliseconds;
        // A wish is an offer whose key is its own SKU. ToList takes a snapshot, because Remove
        // changes the offers during the loop.
        foreach (var (sku, offer) in _offers.All.Where(offer => offer.Key == offer.Value.Sku && offer.Value.Ttl < now).ToList())
        {
            // An outdated wish still stays while the stored pass with its id has time left.
            if (!balance.TryGetTtl(offer.Id, out var ttl) || ttl < now)
                _offers.Remove(sku);
        }
        return Task.CompletedTask;
    }

    public void Purchase(NelvoPassOfferData offer)
    {
        try
        {
            Buy(offer);
        }
        catch (Exception error)
        {
            logger.Error(
                $"User tried to purchase Nelvo Pass V2 with ID {offer.Id} with SKU {offer.Sku} but the client got error {error}.",
                NelvoPassLiveOpConst.Tag);
            // The error ends here, so this signal is how listeners learn that the purchase failed.
            Fail(offer);
        }
    }

    private void Buy(NelvoPassOfferData offer)
    {
        var product = products.GetInAppModel(offer.Sku);
        // Matches null too, so an unknown SKU and one that isn't for sale end the same way.
        if (product is not { availableToPurchase: true })
        {
            logger.Error(
                $"User tried to purchase Nelvo Pass V2 with ID {offer.Id} but the client couldn't find SKU {offer.Sku} or it wasn't available {product?.availableToPurchase ?? false}.",
                NelvoPassLiveOpConst.Tag);
            Fail(offer);
            return;
        }
        var enrichment = Describe(offer, product);
        // Kept as JSON tokens, which IsQueuedForRestore turns back into objects. FromObject throws
        // on null, so Describe must not return null values.
        offer.IapEnrichment = enrichment.ToDictionary(static entry => entry.Key, static entry => JToken.FromObject(entry.Value));
        offer.Buyer = Player;
        // Has to come before BuyProduct: if the delivery arrives after a restart, the kept offer
        // tells which pass was meant.
        _offers.Keep(offer.Sku, offer);
        products.BuyProduct(
            new PurchaseActions(
                offer.Sku, offer.Sprite, () => Deliver(offer), () => Fail(offer),
                () => SignalBus.Get<NelvoPassOfferPurchaseClaimSignal>().Invoke(offer.Id, offer), enrichment)
            { IsBoughtOnce = true },
            offer.Sku);
    }

    /// <summary>
    /// An offer without a buyer counts as this player's own. Once the pass is stored as purchased,
    /// it is no longer on its way.
    /// </summary>
    public bool IsOnItsWay(string passId) =>
        !balance.IsPurchased(passId)
        && _offers.OnTheirWay(static paid => paid.Sku).Any(paid => paid.Id == passId && (paid.Buyer ?? Player) == Player);

    /// <summary>Also true if there is no saved wish, but a running pass costs this. Then it was bought on another device.</summary>
    public bool IsQueuedForRestore(string sku, out Dictionary<string, object>? enrichment)
    {
        // Gives an empty dictionary, not null, when there is no wish.
        enrichment = _offers.Find(sku)?.IapEnrichment.ToDictionary(static entry => entry.Key, static entry => entry.Value.ToObject<object>()!) ?? [];
        return _offers.Find(sku) != null || _offers.IsUnreadable(sku) || PassFor(sku) != null;
    }

    public long GetPurchaseTime(string sku) => _offers.TimeOf(sku, static wish => wish.PurchaseTime);

    public void KeepForLater(string sku, string transactionId)
    {
        // Without a wish there is nothing to file, and no signal is sent.
        if (_offers.Find(sku) is not { } offer)
            return;
        _offers.KeepFor(transactionId, sku);
        SignalBus.Get<SeasonPassOfferPaidAheadSignal>().Invoke(offer.Id, offer);
    }

    /// <summary>The season's own look may still be loading.</summary>
    public Sprite PictureOf(string sku) => Pieces.Picture("crown");

    public void RestorePurchase(string sku)
    {
        // A wish from before the season that runs was given up: another device has paid for this one.
        var running = PassFor(sku);
        // With no running pass the comparison with null is false, so the wish isn't given up. A
        // season that started at 2000 overrules a wish from 1500, but not one from 2500.
        var isGivenUp = running?.PurchaseTime > GetPurchaseTime(sku);
        // The wish wins unless it was given up or its pass is bought already; then the running
        // pass takes its place. With neither, this throws before anything is stored.
        var offer = (_offers.Find(sku) is { } wanted && !isGivenUp && !balance.IsPurchased(wanted.Id) ? wanted : running)
            ?? throw new InvalidOperationException(
                $"Tried to restore purchase for Nelvo Pass V2 SKU {sku} but it wasn't found in the Nelvo Pass V2 offers.");
        Deliver(offer);
        SignalBus.Get<NelvoPassRestoreClaimFlowSignal>().Invoke(offer.Id);
    }

    /// <summary>Stored together with the purchase itself.</summary>
    private void Deliver(NelvoPassOfferData offer)
    {
        BaseData.SaveTogether(() =>
        {
            balance.SetTtl(offer.Id, offer.Ttl);
            // Only rewards that are known to be open are requested again.
            balance.SetFirstRewardsClaimed(offer.Id, balance.HasFirstRewards(offer.Id));
            balance.SetPurchased(offer.Id, true);
            _offers.Remove(offer.Sku);
        });
        // Sent after the block above, so listeners already find the pass purchased and the offer
        // gone.
        SignalBus.Get<NelvoPassOfferPurchaseSuccessSignal>().Invoke(offer.Id, offer);
        SignalBus.Get<NelvoPassPurchaseSuccessfulMetricSignal>().Invoke(offer.Id);
    }

    private static void Fail(NelvoPassOfferData offer) => SignalBus.Get<NelvoPassOfferPurchaseFailedSignal>().Invoke(offer.Id, offer);

    /// <summary>
    /// Of the unbought events with this SKU, the one that started last counts; without any, the
    /// result is null. Buyer is left unset, and the start date serves as the purchase time.
    /// </summary>
    private NelvoPassOfferData? PassFor(string sku) =>
        events.GetAllEvents()
            .FindAll(pass => pass.Data.Settings.PassOfferSKU == sku && !balance.IsPurchased(pass.Data.EventId))
            .MaxBy(static pass => pass.Data.StartDate)
            ?.Data is { } pass
            ? new NelvoPassOfferData { Id = pass.EventId, Sku = sku, Ttl = NelvoPassUtils.GetRewardsTtl(pass), PurchaseTime = pass.StartDate }
            : null;

    private static Dictionary<string, object> Describe(NelvoPassOfferData offer, InAppModel product)
    {
        // An offer without analytics data has no rewards to list.
        var rewards = RewardsUtil.GetCalculatedRewards(
            offer.AnalyticsData?.Rewards is { } first ? RewardsUtil.GetAggregatedGiftsFromGenericRewards(first) : []);
        var known = new Dictionary<string, object?>();
        // Comes first, so a fixed entry below replaces a reward parameter of the same name.
        RewardsUtil.AddAllRewardParams(known, rewards);
        var origin = offer.AnalyticsData;
        known["reward_items"] = JsonConvert.SerializeObject(rewards);
        known["source"] = "Promotion";
        known["impression_source"] = origin?.ImpressionSource;
        known["purchase_source"] = origin?.Source;
        known["type"] = origin?.Type;
        known["sub_type"] = origin?.SubType;
        known["event_id"] = offer.Id;
        known["promotion_configuration_id"] = origin?.ConfigName;
        known["creative"] = origin?.ThemeId;
        known["current_mission_index"] = origin?.CurrentMissionIndex;
        known["last_mission_ind"] = origin?.LastMissionInd;
        known["SKU_1"] = product.id;
        known["key_sku_1"] = $"{product.id}_{product.packId}";
        known["product_name"] = product.id;
        known["step"] = 1;
        known["quantity"] = 1;
        known["amount"] = 1;
        // Nulls are dropped, so an offer without analytics data lacks those keys altogether.
        return known.Where(static entry => entry.Value != null).ToDictionary(static entry => entry.Key, static entry => entry.Value!);
    }
}
