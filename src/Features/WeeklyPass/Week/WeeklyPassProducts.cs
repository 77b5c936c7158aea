using FeatureToggles.Runtime;
using Modules.InApp.Scripts;
using Modules.NelvoPass.Scripts.Logic;
using Modules.NelvoPass.Scripts.Logic.Data;
using Modules.NelvoPassPremium.Scripts.Logic;
using Modules.NewLiveEvents.Scripts.SchedularNS;
using Nelvora.Core.Texts;
using Nelvora.Engine.Drawing;
using Nelvora.Features.WeeklyPass.Reports;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Store;
using Newtonsoft.Json;
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using Quillfen.Nelvora.AreYouSureV2.Runtime.Signals;
using Quillfen.Nelvora.Iap;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Features.WeeklyPass.Week;

/// <summary>Sells the pass, and opens it whenever the store delivers. Only used if <c>NelvoPassConfigData.enabled</c> is true.</summary>
public sealed class WeeklyPassProducts(
    NelvoPassController pass, IIapService products, IAreYouSureReviveService revive, IConfigDefaultsService toggles)
    : IInAppProductSource, IPurchaseRestorer
{
    public IEnumerable<InAppModel> Products =>
        new[]
        {
            NelvoPassConfigData.Instance.model.inAppModel,
            PremiumPassPurchaseService.Config.premiumInAppModel,
            PremiumPassPurchaseService.Config.upgradeInAppModel,
        }
            .OfType<InAppModel>()
            .Where(static product => product.id is { Length: > 0 });

    public string? Source => null;
    public bool IsDynamicStoreEnable => toggles.GetToggle("storeV2");

    /// <summary>The id of a week. It doesn't depend on the player's country.</summary>
    public static string GenerateEventId(WeeklySchedule week) =>
        StringUtils.GenerateEventId("nelvo_pass", week.startDateTime, week.endDateTime);

    public string PriceOf(InAppModel? product) => products.GetInAppModel(product?.id)?.price ?? product?.price ?? "";

    /// <param name="from">The place of the button.</param>
    /// <param name="store">The reason for which the store was opened, if the purchase began there.</param>
    public void Buy(InAppModel product, NelvoPassPurchasePopUpOpenReason from, OpenStoreReason? store) =>
        products.BuyProduct(GetPurchaseActions(product, from, store), product.id!);

    public bool IsQueuedForRestore(string sku, out Dictionary<string, object>? enrichment)
    {
        enrichment = null;
        return Products.Any(product => product.id == sku);
    }

    public long GetPurchaseTime(string sku) => 0;
    public Sprite PictureOf(string sku) => Pieces.Picture(sku == pass.Product?.id ? "trophy" : "crown");

    /// <summary>
    /// Called when the store only delivers the purchase later. If the player bought it in a lost level, the level continues at once.
    /// </summary>
    public void KeepForLater(string sku, string transactionId)
    {
        revive.OweRevive(bringsCompass: true);
        SignalBus.Get<PassPaidAheadSignal>().Invoke();
    }

    public void RestorePurchase(string sku)
    {
        pass.ActivatePremiumWithInApp(sku);
        pass.ShowPurchase();
    }

    public void BuyWithTickets()
    {
        if (!pass.ActivatePremiumWithTickets())
            return;
        revive.OweRevive(bringsCompass: true);
        ExecuteNelvoPassPurchaseCommand();
    }

    private void ExecuteNelvoPassPurchaseCommand()
    {
        pass.ShowPurchase();
        PlayOn();
    }

    /// <summary>Closes the store, and lets a player who was about to lose a level play on.</summary>
    private void PlayOn()
    {
        new CloseStoreCommand(CloseStoreReason.Purchase).Execute();
        revive.PerformOwedRevive();
        SignalBus.Get<AreYouSureNelvoPassPurchasedSignal>().Invoke();
    }

    private void Deliver(string sku)
    {
        pass.ActivatePremiumWithInApp(sku);
        revive.OweRevive(bringsCompass: true);
    }

    /// <summary>If a paid pass is only delivered later, the player can play on now.</summary>
    private void OnPurchaseFailed()
    {
        if (revive.IsReviveOwed)
            PlayOn();
    }

    private PurchaseActions GetPurchaseActions(InAppModel product, NelvoPassPurchasePopUpOpenReason from, OpenStoreReason? store) => new(
        product.id!, PictureOf(product.id!), () => Deliver(product.id!), OnPurchaseFailed,
        ExecuteNelvoPassPurchaseCommand, Describe(product, from, store))
    {
        IsBoughtOnce = true,
    };

    private Dictionary<string, object> Describe(InAppModel product, NelvoPassPurchasePopUpOpenReason from, OpenStoreReason? store)
    {
        // The rewards of the pass are paid by its steps. The product itself only has gifts if the configuration says so.
        var gifts = RewardsUtil.GetCalculatedRewards(product.giftData ?? product.ConvertInAppModelToGiftDataList());
        var told = new Dictionary<string, object?>
        {
            ["store_version"] = IsDynamicStoreEnable ? "V2" : "V1",
            ["type"] = "Nelvo Pass",
            ["SKU_1"] = product.id,
            ["reward_items"] = JsonConvert.SerializeObject(gifts),
        };
        RewardsUtil.AddAllRewardParams(told, gifts);
        (told["source"], told["impression_source"]) = from switch
        {
            NelvoPassPurchasePopUpOpenReason.FailScreen => ("AreYouSurePopUp", "fail_are_you_sure_screen"),
            NelvoPassPurchasePopUpOpenReason.Store => ("Store", store == OpenStoreReason.CoinVisualizer ? "StoreBadgeClicked" : "OOC"),
            _ => ("Badge", null),
        };
        return told.Where(static entry => entry.Value != null).ToDictionary(static entry => entry.Key, static entry => entry.Value!);
    }
}
