using Data;
using Modules.Gift.Scripts;
using Nelvora.Game.Analytics;
using Quillfen.Nelvora.Tooltip.Runtime.Data;

namespace Core.Analytics;

/// <summary>Adds data to reports when the player gets, spends or buys something, or has seen an advertisement.</summary>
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

    /// <param name="told">The report to which data is added.</param>
    /// <param name="tooltip">The tooltip with a prize that the player has looked at.</param>
    void DescribeTooltip(Dictionary<string, object?> told, ITooltipData tooltip) { }
}
