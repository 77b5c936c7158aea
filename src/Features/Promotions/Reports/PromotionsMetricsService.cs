/*
 * Turns promotion signals into counts under the single metric name client_promotion.
 * InitializeAsync subscribes one handler per signal. Nearly all handlers pass an action name and a
 * few named values to Send, which builds the dimension list and hands it to the reporter. The
 * pending purchases handler goes to the reporter itself, because it reports a number along with
 * its action. The service keeps no state between signals.
 */
namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>Counts what happens to promotions.</summary>
public sealed class PromotionsMetricsService(IMetricsReporter metricsReporter) : GameService
{
    private const string MetricName = "client_promotion", Action = "action", Reason = "reason", Source = "source";

    public override Task InitializeAsync()
    {
        Listen<PromotionDisplayedSignal>(OnPromotionDisplayed);
        Listen<PromotionPopupClosedSignal>(OnPromotionPopupClosed);
        Listen<PromotionOfferUnlockedSignal>(OnPromotionOfferUnlocked);
        Listen<PromotionOfferPurchaseClickedSignal>(OnPromotionOfferPurchaseClicked);
        Listen<SoftCurrencyPurchaseSignal>(OnSoftCurrencyPurchase);
        Listen<PromotionTriggeredSignal>(OnPromotionTriggered);
        Listen<PromotionIconShownSignal>(OnPromotionIconShown);
        Listen<PromotionButtonClickedSignal>(OnPromotionCloseButtonClicked);
        Listen<PromotionPendingPurchasesFoundSignal>(OnPromotionPendingPurchasesFound);
        return Task.CompletedTask;
    }

    /// <summary>
    /// For a promotion with id p1, this yields action=popup_impression, reason=p1 and source set to
    /// whatever opened the popup.
    /// </summary>
    private void OnPromotionDisplayed(PromotionImpressionPayload shown) =>
        Send("popup_impression", (Reason, shown.PromotionViewData.Id), (Source, shown.PromotionViewData.ImpressionSource));

    private void OnPromotionPopupClosed(PromotionImpressionPayload closed) => Send("popup_closed", (Reason, closed.PromotionViewData.Id));
    private void OnPromotionOfferUnlocked(PromotionOfferUnlockedPayload unlocked) => Send("offer_unlocked", (Reason, unlocked.PromotionViewData.Id));
    private void OnPromotionOfferPurchaseClicked(PromotionOfferPurchaseClickedPayload clicked) =>
        Send("offer_clicked", (Reason, clicked.PromotionViewData.Id));
    /// <summary>
    /// The offer's Sku goes under product_id rather than reason, so this action can't be grouped by
    /// promotion id.
    /// </summary>
    private void OnSoftCurrencyPurchase(SoftCurrencyPurchasePayload bought) =>
        Send("soft_currency_purchase", ("product_id", bought.PromotionPurchaseContext.OfferData.Sku));
    private void OnPromotionTriggered(PromotionTriggeredPayload triggered) =>
        Send("triggered", (Source, triggered.PromotionViewData.ImpressionSource));
    /// <summary>
    /// Here source carries the config's name, while popup_impression and triggered put the
    /// impression source under the same key.
    /// </summary>
    private void OnPromotionIconShown(string id, PromotionLiveOpConfig config, PromotionViewData shown) =>
        Send("icon_shown", (Source, config.Name), ("type", config.Type));
    private void OnPromotionCloseButtonClicked(PromotionViewData clicked, string button) => Send("close_button_clicked");
    /// <summary>
    /// The number found is the metric's value, so one signal with 3 purchases is sent once with the
    /// value 3.
    /// </summary>
    private void OnPromotionPendingPurchasesFound(int found) =>
        metricsReporter.Send(MetricName, found, new MetricDimension(Action, "pending_purchases_found"));

    private void Send(string action, params ReadOnlySpan<(string Name, string? Value)> more)
    {
        // The action comes first, followed by the extra pairs in the order given. With no extra
        // pairs, the action is the only dimension.
        var dimensions = new List<MetricDimension> { new(Action, action) };
        foreach (var (name, value) in more)
            dimensions.Add(new(name, value ?? ""));
        metricsReporter.Send(MetricName, [.. dimensions]);
    }
}
