/*
 * Defines what is kept of an event and what a store must offer, with a store that holds everything
 * in memory. New events join the last bucket, while reading and deleting work on the first.
 * Reading removes nothing: a bucket stays until ClearOldestBucketAsync is called.
 */
using Core.Analytics;

namespace Quillfen.Nelvora.OfflineMode;

/// <summary>An event that waits for the connection.</summary>
public sealed record OfflineAnalyticsEventData(string EventName, Dictionary<string, object?> Parameters, int ToSdks, bool FlushImmediately);

/// <summary>So many events as are kept together.</summary>
public sealed record OfflineAnalyticsStorageData(List<OfflineAnalyticsEventData> Events);

/// <summary>Keeps events in buckets; the oldest comes first.</summary>
public interface IOfflineAnalyticsStorageService
{
    Task StoreEventAsync(IAnalyticsEvent analyticsEvent);
    Task<OfflineAnalyticsStorageData> GetStoredEventsAsync();
    Task<bool> ClearOldestBucketAsync();
    int GetStoredEventCount();
    int GetActiveBucketsCount();
    bool HasStoredEvents { get; }
}

/// <summary>Holds them until the program ends.</summary>
public sealed class OfflineAnalyticsMemory : IOfflineAnalyticsStorageService
{
    private const int BucketSize = 1000;

    private readonly List<OfflineAnalyticsStorageData> _buckets = [];

    /// <summary>
    /// Enough as a test, because a bucket is only created when an event is about to go into it.
    /// </summary>
    public bool HasStoredEvents => _buckets.Count > 0;

    public Task StoreEventAsync(IAnalyticsEvent analyticsEvent)
    {
        // True if there is no bucket yet or the last one is full: event 1001 opens the second
        // bucket.
        if (_buckets.LastOrDefault() is not { Events.Count: < BucketSize } bucket)
            _buckets.Add(bucket = new OfflineAnalyticsStorageData([]));
        bucket.Events.Add(new(analyticsEvent.Name, analyticsEvent.AsDictionary(), (int)analyticsEvent.ToSdks, analyticsEvent.FlushImmediately));
        return Task.CompletedTask;
    }

    public Task<OfflineAnalyticsStorageData> GetStoredEventsAsync() => Task.FromResult(_buckets.FirstOrDefault() ?? new OfflineAnalyticsStorageData([]));

    /// <summary>
    /// False if there was nothing to delete, which OfflineAnalyticsBatchSender treats as a failure.
    /// </summary>
    public Task<bool> ClearOldestBucketAsync()
    {
        var hasOne = HasStoredEvents;
        if (hasOne)
            _buckets.RemoveAt(0);
        return Task.FromResult(hasOne);
    }

    public int GetStoredEventCount() => _buckets.Sum(static bucket => bucket.Events.Count);
    public int GetActiveBucketsCount() => _buckets.Count;
}
