using Core.Analytics;
using Data;
using Modules.Gift.Scripts;

namespace Nelvora.Game.Analytics;

/// <summary>Remembers the won level, because its prizes are reported when the player already stands before the next one.</summary>
public sealed class WonLevelKeys(EventMaker events) : IEconomyReportPart
{
    private static readonly string[] Kept = ["level", "level_id", "attempt_number", "collectable_count", "round_progress"];

    private Dictionary<string, object?> _keys = [];

    /// <summary>Called just before the win counts.</summary>
    public void SaveDefaultLevelAnalytics()
    {
        // This event is never sent. It only provides its parameters.
        var now = events.CreateEvent("level").AsDictionary();
        _keys = Kept.Where(now.ContainsKey).ToDictionary(static key => key, key => now[key]);
    }

    public void OverrideLevelAnalyticsWithCurrent(IAnalyticsEvent stat) => stat.AddParams(_keys);

    public void DecorateEarnedEvent(IAnalyticsEvent earned, GiftData gift, InventoryUpdatePayload payload, string? productId)
    {
        if (payload.IsWithCachedDefaults)
            OverrideLevelAnalyticsWithCurrent(earned);
    }
}
