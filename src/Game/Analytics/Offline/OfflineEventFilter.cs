using FeatureToggles.Runtime;

namespace Quillfen.Nelvora.OfflineMode;

/// <summary>Decides which events are stored while the game is offline: only those on a list, or all except those on a list.</summary>
internal sealed class OfflineEventFilter(bool useWhitelistMode, HashSet<string> names)
{
    public static OfflineEventFilter LoadEventFilters(IConfigDefaultsService configDefaults, ILogger logger)
    {
        try
        {
            var useWhitelistMode = configDefaults.GetToggle("offline_analytics_use_whitelist_mode");
            var list = configDefaults.GetClientDefault(
                useWhitelistMode ? "offline_analytics_event_whitelist" : "offline_analytics_event_blacklist", "");
            return new(useWhitelistMode, [.. list.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)]);
        }
        catch (Exception error)
        {
            logger.Error($"Failed to load analytics filters, defaulting to empty blacklist: {error}", "offline-mode");
            return new(useWhitelistMode: false, []);
        }
    }

    public bool ShouldStoreEvent(string eventName) => names.Contains(eventName) == useWhitelistMode;
}
