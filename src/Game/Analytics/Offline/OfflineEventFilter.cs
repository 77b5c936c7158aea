using FeatureToggles.Runtime;

namespace Quillfen.Nelvora.OfflineMode;

/// <summary>Which events are worth keeping: only those on one list, or all but those on another.</summary>
internal sealed class OfflineEventFilter(IConfigDefaultsService configDefaults)
{
    private readonly bool _useWhitelistMode = configDefaults.GetToggle("offline_analytics_use_whitelist_mode");
    private readonly HashSet<string> _eventWhitelist = Names(configDefaults, "offline_analytics_event_whitelist");
    private readonly HashSet<string> _eventBlacklist = Names(configDefaults, "offline_analytics_event_blacklist");

    public bool ShouldStoreEvent(string eventName) => _useWhitelistMode ? _eventWhitelist.Contains(eventName) : !_eventBlacklist.Contains(eventName);

    private static HashSet<string> Names(IConfigDefaultsService configDefaults, string key) =>
        [.. configDefaults.GetClientDefault(key, "").Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)];
}
