/*
 * Sends the analytics events of the fail screen and of the offer shown on it. Events about an
 * offer go through ReportOffer, which drops them unless the storeV2 toggle is on, writes the
 * parameters they share and then lets the caller's callback add its own. The button choice is the
 * one event with a second route: with the toggle off it goes to LevelAnalyticsService without the
 * offer. The retry popup's events use StatSender directly and carry no offer data.
 */
using Analytics.GameStats;
using Analytics.GameStats.UserStats;
using Core.Analytics;
using FeatureToggles.Runtime;
using Modules.Level.Scripts.Stats;
using Nelvora.Game.Analytics;
using Nelvora.Game.LevelScreens.Offers;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.LevelScreens.Fail;

/// <summary>
/// Reports the answers to the older question whether to give a level up, and to the offer below it.
/// Only used if <c>are_you_sure_new_logic</c> is false.
/// </summary>
public sealed class FailScreenStatSender(
    EventMaker events, ILogger logger, LevelAnalyticsService level, IConfigDefaultsService toggles) : FeatureReporter(events, logger, "FailScreen")
{
    /// <summary>
    /// Toggle is the parameter name under which the offer's configured kind is reported, not a
    /// toggle that is looked up. The banner click passes a different name for the same value.
    /// </summary>
    private const string Toggle = "failscreen_areyousure_offer_toggle", RealMoney = "real_money";

    /// <summary>Only the dynamic store counts what it offers here.</summary>
    private bool IsOfferReported => toggles.GetToggle("storeV2");

    public void SendButtonClickedOnNewRetryFlow(NewRetryFlowButtonType button)
    {
        new StatSender("button_clicked_on_new_retry_popup").AddPlayer().AddExtraStat("clicked_button", $"{button}").Send();
        level.SendButtonClickedOnNewFailPopupStat(button);
    }

    /// <param name="button">The player's answer.</param>
    /// <param name="content">The warning about losses that the player has seen.</param>
    /// <param name="offer">The offer that the player has seen below it.</param>
    public void SendFailScreenButtonChosenStat(ButtonType button, string content, FailScreenDynamicBundleData offer)
    {
        // This call is made whichever route the toggle picks below.
        GameStatsManager.OnFailScreenButtonSelection(button, content);
        // The warning goes out as both content and reason, and the button as both button_type and
        // clicked_button, so a change to one value has to reach both names.
        if (IsOfferReported)
            ReportOffer("fail_screen_button_chose", offer, stat =>
                stat.AddParam("content", content).AddParam("reason", content).AddParam("button_type", button).AddParam("clicked_button", button));
        else
            level.SendFailScreenButtonChosenOldStat(button, content);
    }

    public void SendNewFailPopupImpressionStat(string content, FailScreenDynamicBundleData offer)
    {
        // ReportOffer checks the toggle itself, but SendOpenNewRetryFlow doesn't. Without this
        // check the popup event would go out even with storeV2 off.
        if (!IsOfferReported)
            return;
        SendOpenNewRetryFlow();
        ReportOffer("fail_screen_are_you_sure_popup_impression", offer, stat => stat.AddParam("content", content));
    }

    private static void SendOpenNewRetryFlow() => new StatSender("open_new_fail_popup").AddPlayer().Send();

    public void SendFailPopupPromotionBannerClickedStat(string content, FailScreenDynamicBundleData offer) =>
        ReportOffer("fail_areyousure_screen_promotion_banner_clicked", offer, stat => stat.AddParam("content", content), "areyousure_offer_toggle");

    public void SendNelvoPassPromotionImpression(FailScreenDynamicBundleData offer) =>
        ReportOffer("promotion_impression", offer, stat =>
        {
            // With isPriced false, ReportOffer leaves out currency and source. The impression adds
            // those two back here, while the click event below goes without them.
            var data = offer.GetAreYouSureAnalyticsData();
            AddPasses(stat, offer).AddParam("currency", data.Currency).AddParam("source", data.Source);
        }, isPriced: false);

    public void SendNelvoPassPromotionClicked(ButtonType button, FailScreenDynamicBundleData offer) =>
        ReportOffer("promotion_popup_click", offer, stat => AddPasses(stat, offer).AddParam("button_type", button), isPriced: false);

    /// <summary>
    /// Pass isPriced as false when fill writes prices of its own, as AddPasses does; otherwise the
    /// first product's price is reported twice under different names.
    /// </summary>
    private void ReportOffer(
        string name, FailScreenDynamicBundleData offer, Action<IAnalyticsEvent> fill, string toggle = Toggle, bool isPriced = true)
    {
        if (IsOfferReported)
            Report(name, stat =>
            {
                // The offer is turned into report data inside the callback, so nothing is read
                // from it when the toggle is off.
                var data = offer.GetAreYouSureAnalyticsData();
                stat.AddParam(toggle, data.OfferToggle)
                    .AddParam("product_id", data.ProductID)
                    .AddParam("product_name", data.ProductName)
                    .AddParam("SKU_1", data.SKU)
                    .AddRewards(data.GiftData);
                if (isPriced)
                    stat.AddParam("price", data.Price)
                        .AddParam("price_point_usd", data.PricePointUSD)
                        .AddParam("currency", data.Currency)
                        .AddParam("source", data.Source);
                // Runs last, after the shared parameters have been added.
                fill(stat);
            });
    }

    /// <summary>
    /// Describes two passes: entry 1 is the offer's product, whose SKU_1 comes from ReportOffer,
    /// and entry 2 is the premium pass. Without a premium pass, SKU_2 is null and
    /// pay_table_amount_2 is 0, but amount still says 2.
    /// </summary>
    private static IAnalyticsEvent AddPasses(IAnalyticsEvent stat, FailScreenDynamicBundleData offer) => stat
        .AddParam("impression_source", "fail_are_you_sure_screen").AddParam("amount", 2)
        .AddParam("pay_table_type_1", RealMoney).AddParam("pay_table_amount_1", (float)(offer.InAppModel?.localizedPrice ?? 0))
        .AddParam("SKU_2", offer.CurrentInAppBundle?.Premium?.id).AddParam("pay_table_type_2", RealMoney)
        .AddParam("pay_table_amount_2", (float)(offer.CurrentInAppBundle?.Premium?.localizedPrice ?? 0));
}

[RootInstaller]
public sealed class FailScreenReportsInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<FailScreenStatSender>().Single();
}
