namespace Levels;

/// <summary>Describes how a level was balanced for its player, for each attempt.</summary>
public partial interface IDlbAnalyticsProvider
{
    Dictionary<int, Dictionary<string, object>> GetAnalyticsCache();
    void RestoreAnalyticsCache(Dictionary<int, Dictionary<string, object>>? cache);
}
