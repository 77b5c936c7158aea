using Data;
using Modules.Gift.Scripts;
using Nelvora.Game.Analytics;
using Quillfen.Nelvora.Tooltip.Runtime.Data;

namespace Core.Analytics;

/// <summary>Has something to tell when the player gets, spends or buys something, or has seen an advertisement.</summary>
public interface IEconomyReportPart
{
    /// <param name="earned">Its values may be replaced by more precise ones.</param>
    /// <param name="gift">What the player gets.</param>
    /// <param name="payload">Why the player gets it.</param>
    /// <param name="productId">The product, if the player has paid money for it.</param>
    void DecorateEarnedEvent(IAnalyticsEvent earned, GiftData gift, InventoryUpdatePayload payload, string? productId) { }

    void DecorateSpentEvent(IAnalyticsEvent spent, InventorySpendReason reason) { }
    void DecoratePurchaseEvent(IAnalyticsEvent purchase, string productId) { }
    void DecorateAdEvent(IAnalyticsEvent impression) { }

    /// <param name="told">What else is known of it.</param>
    /// <param name="tooltip">The player wanted to know what he can get.</param>
    void DescribeTooltip(Dictionary<string, object?> told, ITooltipData tooltip) { }
}
