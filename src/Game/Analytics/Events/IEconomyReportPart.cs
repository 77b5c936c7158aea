using Data;
using Modules.Gift.Scripts;
using Nelvora.Game.Analytics;
using Quillfen.Nelvora.Tooltip.Runtime.Data;

namespace Core.Analytics;

/// <summary>Has something to tell when the player gets, spends or buys something, or has seen an advertisement.</summary>
public interface IEconomyReportPart
{
    /// <param name="earned">What is told already may be told better.</param>
    /// <param name="gift">What he gets.</param>
    /// <param name="payload">Why.</param>
    /// <param name="productId">What he has paid for it, if it was money.</param>
    void DecorateEarnedEvent(IAnalyticsEvent earned, GiftData gift, InventoryUpdatePayload payload, string? productId) { }

    void DecorateSpentEvent(IAnalyticsEvent spent, InventorySpendReason reason) { }
    void DecoratePurchaseEvent(IAnalyticsEvent purchase, string productId) { }
    void DecorateAdEvent(IAnalyticsEvent impression) { }

    /// <param name="told">What else is known of it.</param>
    /// <param name="tooltip">The player wanted to know what he can get.</param>
    void DescribeTooltip(Dictionary<string, object?> told, ITooltipData tooltip) { }
}
