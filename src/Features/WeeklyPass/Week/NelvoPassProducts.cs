/*
 * Connects the configured pass products with the in-app store. Buy hands the store two callbacks:
 * one delivers the product to the NelvoPassController, the other is ShowPurchase, which shows the
 * result. A restore takes a shorter path: IsQueuedForRestore recognises the product by its id, and
 * RestorePurchase delivers and shows it without callbacks. No state is kept here, since products
 * come from the configuration and progress from the controller.
 */
using System.Globalization;
using Data;
using Modules.InApp.Scripts;
using Modules.NelvoPass.Scripts.Logic.Data;
using Modules.NewLiveEvents.Scripts.SchedularNS;
using Nelvora.Core.Signals;
using Nelvora.Features.WeeklyPass.Reports;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Store;
using Newtonsoft.Json;
using Quillfen.Nelvora.AreYouSureV2.Runtime.Signals;
using Quillfen.Nelvora.Iap;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Features.WeeklyPass.Week;

/// <summary>Sells the pass, and opens it whenever the store delivers.</summary>
public sealed class NelvoPassProducts(NelvoPassController pass, IIapService products) : IInAppProductSource, IPurchaseRestorer
{
    /// <summary>
    /// OfType drops products that the configuration leaves null, and the filter drops those without
    /// an id, so zero to three remain.
    /// </summary>
    public IEnumerable<InAppModel> Products =>
        new[] { NelvoPassConfigData.Instance.model.inAppModel, PremiumPass.Config.premiumInAppModel, PremiumPass.Config.upgradeInAppModel }.OfType<InAppModel>().Where(static product => product.id is { Length: > 0 });

    public string Source => "nelvo_pass";

    /// <summary>The same wherever the player lives.</summary>
    public static string EventIdOf(WeeklySchedule week) =>
        RewardsUtil.GetRewardId(string.Create(CultureInfo.InvariantCulture, $"nelvo_pass_{week.startDateTime:yyyy-MM-dd HH:mm:ss}_{week.endDateTime:yyyy-MM-dd HH:mm:ss}"));

    /// <summary>
    /// The store's price wins over the configured one. If neither exists, as for an unknown null
    /// product, the text is empty.
    /// </summary>
    public string PriceOf(InAppModel? product) => products.GetInAppModel(product?.id)?.price ?? product?.price ?? "";

    /// <param name="from">Where the player pressed.</param>
    public void Buy(InAppModel product, NelvoPassPurchasePopUpOpenReason from) => products.BuyProduct(
        new PurchaseActions(product.id!, Pieces.Picture(product.id == pass.Product?.id ? "trophy" : "crown"), () => pass.Deliver(product.id!), null, ShowPurchase, new()
        {
            ["source"] = Source,
            ["purchase_source"] = $"{from}",
            ["reward_items"] = JsonConvert.SerializeObject(RewardsUtil.GetCalculatedRewards(ComesAtOnce(product))),
        }), product.id!);

    /// <summary>
    /// Compares with the products configured now, so an id that has left the configuration isn't
    /// recognised.
    /// </summary>
    public bool IsQueuedForRestore(string sku, out Dictionary<string, object>? enrichment)
    {
        enrichment = null;
        return Products.Any(product => product.id == sku);
    }

    public long GetPurchaseTime(string sku) => 0;

    /// <summary>
    /// Delivery must come first, so that the pass shows what was just unlocked. The store isn't
    /// closed here and no signal is raised, unlike after a purchase.
    /// </summary>
    public void RestorePurchase(string sku)
    {
        pass.Deliver(sku);
        pass.ShowPurchase();
    }

    /// <summary>The store makes room, and whoever was about to lose a level plays on.</summary>
    public void ShowPurchase()
    {
        new CloseStoreCommand(CloseStoreReason.Purchase).Execute();
        pass.ShowPurchase();
        SignalBus.Get<AreYouSureNelvoPassPurchasedSignal>().Invoke();
    }

    /// <summary>The rewards of all steps that are done already, and wait behind the lock.</summary>
    private List<GiftData> ComesAtOnce(InAppModel product) => product.id == pass.Product?.id ? pass.GetLockedRewards() : pass.GetRewardsOfBoth();
}
