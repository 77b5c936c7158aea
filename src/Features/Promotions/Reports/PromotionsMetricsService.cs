using Nelvora.Core.Signals;

namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>Counts what happens to promotions.</summary>
public sealed class PromotionsMetricsService(IMetricsReporter metricsReporter) : GameService
{
    private const string MetricName = "client_promotion", Action = "action", Reason = "reason", Source = "source";

    public override Task InitializeAsync()
    {
        Listen<PromotionDisplayedSignal>((PromotionImpressionPayload shown) =>
            Send("popup_impression", (Reason, shown.PromotionViewData.Id), (Source, shown.PromotionViewData.ImpressionSource)));
        Listen<PromotionPopupClosedSignal>((PromotionImpressionPayload closed) => Send("popup_closed", (Reason, closed.PromotionViewData.Id)));
        Listen<PromotionOfferUnlockedSignal>((PromotionOfferUnlockedPayload unlocked) => Send("offer_unlocked", (Reason, unlocked.PromotionViewData.Id)));
        Listen<PromotionOfferPurchaseClickedSignal>((PromotionOfferPurchaseClickedPayload clicked) => Send("offer_clicked", (Reason, clicked.PromotionViewData.Id)));
        Listen<SoftCurrencyPurchaseSignal>((SoftCurrencyPurchasePayload bought) => Send("soft_currency_purchase", ("product_id", bought.PromotionPurchaseContext.OfferData.Sku)));
        Listen<PromotionTriggeredSignal>((PromotionTriggeredPayload triggered) => Send("triggered", (Source, triggered.PromotionViewData.ImpressionSource)));
        Listen<PromotionIconShownSignal>((string _, PromotionLiveOpConfig config, PromotionViewData _) => Send("icon_shown", (Source, config.Name), ("type", config.Type)));
        Listen<PromotionButtonClickedSignal>((PromotionViewData _, string _) => Send("close_button_clicked"));
        Listen<PromotionPendingPurchasesFoundSignal>((int found) => metricsReporter.Send(MetricName, found, new MetricDimension(Action, "pending_purchases_found")));
        return Task.CompletedTask;
    }

    private void Send(string action, params ReadOnlySpan<(string Name, string? Value)> more)
    {
        var dimensions = new List<MetricDimension> { new(Action, action) };
        foreach (var (name, value) in more)
            dimensions.Add(new(name, value ?? ""));
        metricsReporter.Send(MetricName, [.. dimensions]);
    }
}
