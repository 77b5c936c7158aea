using Analytics.GameStats;
using Core.Event;
using Data;
using Data.DataBaseNS;
using Modules.Booster.Scripts;
using Modules.Gift.Scripts;
using Modules.InApp.Scripts;
using Nelvora.Game.Ads;
using Nelvora.Game.Purchases.Platform;
using Nelvora.Game.Purchases.Rounding;
using Quillfen.Nelvora.Iap;

namespace Nelvora.Game.Purchases;

/// <summary>Gives the player the contents of a product. Payment is handled elsewhere.</summary>
public interface IStoreGrants
{
    /// <summary>Gives the coins that were promised for the product or, without a promise, as many as it contains now.</summary>
    void ApplyPurchase(string productId);

    /// <summary>Fixes the number of coins that the player sees while paying, since a sale may end before the product is delivered.</summary>
    void Promise(string productId, int coins);

    /// <summary>When the promise was made; see <see cref="IPurchaseRestorer.GetPurchaseTime"/>.</summary>
    long GetPurchaseTime(string productId);

    /// <summary>Called when the product is paid for: the promise is then stored under the store's transaction id.</summary>
    void KeepForLater(string productId, string transactionId);

    /// <summary>True for a product that is sold only once and has been paid for.</summary>
    bool IsSoldOut(string productId);

    /// <summary>Gives all coins in the piggy bank and empties it.</summary>
    void BreakPiggyBank();
}

public sealed class StoreGrants(IIapService products, IGlobalRoundingService rounding, ILogger logger, ITimeProvider time, IAdsManager ads)
    : IStoreGrants
{
    public const string StarterBundle = "nelvo.starterbundle";

    private readonly PendingPurchases<PromisedCoins> _promises = new("StorePromises", logger);

    public void Promise(string productId, int coins) => _promises.Keep(productId, new(coins, time.ServerTimeInMilliseconds, productId));
    public long GetPurchaseTime(string productId) => _promises.TimeOf(productId, static promise => promise.Time);
    public void KeepForLater(string productId, string transactionId) => _promises.KeepFor(transactionId, productId);
    public bool IsSoldOut(string productId) =>
        productId == StarterBundle && _promises.OnTheirWay(static promise => promise.Product).Any(static promise => promise.Product == StarterBundle);

    public void ApplyPurchase(string productId)
    {
        var product = products.GetInAppModel(productId) ?? throw new KeyNotFoundException($"{productId} was paid for, and nobody knows what it is");
        if (product.id == StoreData.NoAdsProduct)
        {
            PlayerData.NoAdsPurchased = true;
            ads.HideBanner();
            return;
        }
        if (product.id == StarterBundle)
            PlayerData.StarterBundlePurchased = true;
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.IAP, isWithCachedDefaults: false);
        var gifts = product.ConvertInAppModelToGiftDataList().OrderBy(Turn).ToList();
        foreach (var gift in _promises.Find(productId) is { Coins: var promised } ? WithCoins(gifts, _ => promised) : CalculateCoinsWithSale(gifts))
            GiftManager.ClaimGiftData(gift, payload, product.id);
        _promises.Remove(productId);
        PlayerData.AddToFreeTicket(product.freeTickets);
        PlayerData.AddToFreeTicketAsSeconds(product.freeTicketAsHours * 3600);
    }

    /// <summary>A running sale increases the number of coins.</summary>
    public List<GiftData> CalculateCoinsWithSale(List<GiftData> gifts) =>
        StoreData.PlayerActivityTrackRecord is { inSale: true, saleMultiplier: var multiplier }
            ? WithCoins(gifts, coins => rounding.CalculateRoundReward((int)(multiplier * coins)))
            : gifts;

    public void BreakPiggyBank()
    {
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.IAP, isWithCachedDefaults: false);
        // If the player has paid twice before the first delivery, the piggy bank is empty at the second one. The
        // player then gets the contents of a full one.
        var coins = PiggyBankData.IsPurchasable() ? PiggyBankData.Coins : Math.Max(PiggyBankData.Coins, PiggyBankData.GetGreatPrice());
        var (gift, product) = (new GiftData(coins, 0, GiftType.Coin), PiggyBankData.Config.piggyBankInAppModel.id);
        // The purchase is reported with what it has brought.
        if (products.GetInAppModel(product) is { } piggyBank)
            piggyBank.giftData = [gift];
        BaseData.SaveTogether(() =>
        {
            GiftManager.ClaimGiftData(gift, payload, product);
            PiggyBankData.Empty();
        });
        EventManager.InvokePiggyBankCoinChanged();
        GameStatsManager.PiggyBankBroken();
    }

    /// <summary>Time freezes are given before compasses.</summary>
    private static int Turn(GiftData gift) => gift switch
    {
        { giftType: GiftType.Coin } => 0,
        { giftType: GiftType.Booster, type: (int)BoosterType.TimeFreeze } => 1,
        _ => 2,
    };

    private static List<GiftData> WithCoins(List<GiftData> gifts, Func<int, int> amount) =>
        [.. gifts.Select(gift => gift.giftType == GiftType.Coin ? new GiftData(gift) { amount = amount(gift.amount) } : gift)];

    /// <param name="Product">Null in older records.</param>
    private sealed record PromisedCoins(int Coins, long Time, string? Product = null);
}

[RootInstaller]
public sealed class PurchasesInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<LocalStore>().AsInterfaces().AsSelf().Single();
        container.Bind<PurchaseReporter>().AsInterfaces().AsSelf().Single();
        container.Bind<StoreGrants>().AsInterfaces().Single();
        container.Bind<InAppController>().Single();
    }
}
