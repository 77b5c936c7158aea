using Core.Event;
using Data;
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Modules.InApp.Scripts;
using Nelvora.Engine.Containers;
using Nelvora.Game.Ads;
using Nelvora.Game.Analytics;
using Nelvora.Game.Purchases.Platform;
using Nelvora.Game.Purchases.Rounding;
using Quillfen.Nelvora.Iap;

namespace Nelvora.Game.Purchases;

/// <summary>Gives the player what a product contains. The money is none of its business.</summary>
public interface IStoreGrants
{
    /// <param name="productId">What was paid for.</param>
    /// <param name="coins">As many as were promised for it: a sale may have ended since. Else as many as it holds now.</param>
    void ApplyPurchase(string productId, int? coins = null);

    /// <summary>While a sale runs there are more coins in it.</summary>
    List<GiftData> CalculateCoinsWithSale(List<GiftData> gifts);

    /// <summary>All that is in the piggy bank, which is empty then.</summary>
    void BreakPiggyBank();
}

public sealed class StoreGrants(IIapService products, IGlobalRoundingService rounding) : IStoreGrants
{
    public const string StarterBundle = "nelvo.starterbundle";

    public void ApplyPurchase(string productId, int? coins = null)
    {
        if (products.GetInAppModel(productId) is not { } product)
            return;
        if (product.id == StoreData.NoAdsProduct)
        {
            PlayerData.NoAdsPurchased = true;
            AdsManager.Instance?.HideBanner(false);
            return;
        }
        if (product.id == StarterBundle)
            PlayerData.StarterBundlePurchased = true;
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.IAP, false);
        var gifts = product.ConvertInAppModelToGiftDataList();
        foreach (var gift in coins is { } promised ? WithCoins(gifts, _ => promised) : CalculateCoinsWithSale(gifts))
            GiftManager.ClaimGiftData(gift, payload, product.id);
        PlayerData.AddToFreeTicket(product.freeTickets);
        PlayerData.AddToFreeTicketAsSeconds(product.freeTicketAsHours * 3600);
    }

    public List<GiftData> CalculateCoinsWithSale(List<GiftData> gifts) =>
        StoreData.PlayerActivityTrackRecord is { inSale: true, saleMultiplier: var multiplier }
            ? WithCoins(gifts, coins => rounding.CalculateRoundReward((int)(multiplier * coins)))
            : gifts;

    public void BreakPiggyBank()
    {
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.IAP, false);
        // Somebody who has paid twice before the first delivery finds it empty: what he has bought held no more than a full one.
        var coins = PiggyBankData.IsPurchasable() ? PiggyBankData.Coins : Math.Max(PiggyBankData.Coins, PiggyBankData.GetGreatPrice());
        BaseData.SaveTogether(() =>
        {
            GiftManager.ClaimGiftData(new GiftData(coins, 0, GiftType.Coin), payload, PiggyBankData.Config.piggyBankInAppModel.id);
            PiggyBankData.Empty();
        });
        EventManager.InvokePiggyBankCoinChanged();
        GameStatsManager.PiggyBankBroken();
    }

    private static List<GiftData> WithCoins(List<GiftData> gifts, Func<int, int> amount) =>
        [.. gifts.Select(gift => gift.giftType == GiftType.Coin ? new GiftData(gift) { amount = amount(gift.amount) } : gift)];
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
