using Core.Analytics;

namespace Quillfen.Nelvora.OfflineMode;

/// <summary>An event that waits for the connection.</summary>
public sealed record OfflineAnalyticsEventData(string EventName, Dictionary<string, object?> Parameters, int ToSdks, bool FlushImmediately);

/// <summary>The events of one file.</summary>
public sealed record OfflineAnalyticsStorageData(List<OfflineAnalyticsEventData> Events);

/// <summary>Which buckets there are. The smallest number is the oldest.</summary>
public sealed class OfflineAnalyticsMetadata
{
    public int TotalEventsStored { get; set; }

    /// <summary>New events go there.</summary>
    public int CurrentBucketIndex { get; set; }
    public List<int> ActiveBucketIndices { get; set; } = [];

    /// <summary>Buckets that were given up for want of room.</summary>
    public int OptimizationCount { get; set; }
}

/// <summary>Keeps events on the device until they can be sent.</summary>
public interface IOfflineAnalyticsStorageService
{
    Task StoreEventAsync(IAnalyticsEvent analyticsEvent);

    /// <summary>The oldest bucket, or an empty one. It gets no more events.</summary>
    Task<OfflineAnalyticsStorageData> GetStoredEventsAsync();
    Task ClearStoredEventsAsync();

    /// <summary>Deletes the bucket that was read last, unless it was given up meanwhile. Returns false if it can't be deleted.</summary>
    Task<bool> ClearOldestBucketAsync();

    /// <summary>-1 until the store has read its files.</summary>
    int GetStoredEventCount();

    /// <summary>-1 until the store has read its files.</summary>
    int GetActiveBucketsCount();
    bool HasStoredEvents { get; }
    bool IsInitialized { get; }
}
