namespace Quillfen.Nelvora.LiveOps.Runtime;

/// <summary>The end of events without an end, and the ids of claimed rewards.</summary>
public static class LiveOpsUtility
{
    /// <summary>The end of an event that has none.</summary>
    public const long EndlessTimeStamp = long.MaxValue;

    public static readonly TimeSpan EndlessTimeSpan = TimeSpan.MaxValue;

    /// <summary>Returns the id under which an event's reward is stored as claimed.</summary>
    public static string GetLiveOpsClientRewardsId(string? eventType, string? eventSubType, string? eventId, string? eventMetaData = null)
    {
        var id = $"{eventType}_{eventSubType}_{eventId}";
        return string.IsNullOrEmpty(eventMetaData) ? id : $"{id}_{eventMetaData}";
    }
}
