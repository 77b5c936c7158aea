/*
 * Keeps analytics events in buckets on the device, limited in size and number. The constructor
 * starts loading; until that is done and the configuration is there, events wait in a queue that
 * is then stored in order. Afterwards StoreEventAsync filters events and fills the current bucket,
 * giving up the oldest one when there are too many. A sender reads the oldest bucket with
 * GetStoredEventsAsync and, once it is sent, removes it with ClearOldestBucketAsync. All three run
 * their work on the buckets through Alone, which lets in one at a time.
 */
using System.Collections.Concurrent;
using Core.Analytics;
using FeatureToggles.Runtime;
using Quillfen.Nelvora.Login;

namespace Quillfen.Nelvora.OfflineMode;

/// <summary>Does one thing at a time, so a bucket that is read or deleted doesn't change meanwhile.</summary>
public sealed class OfflineAnalyticsStorageService : IOfflineAnalyticsStorageService, IDisposable
{
    private const string LogTag = "offline-mode";
    private const int DefaultBucketSize = 1000, DefaultMaxBuckets = 10;

    private readonly IConfigDefaultsService _configDefaults;
    private readonly ILogger _logger;
    private readonly IOfflineService _offlineService;
    private readonly IUserInfo _userInfo;
    private readonly ITimeProvider _time;
    private readonly OfflineAnalyticsBuckets _buckets;

    /// <summary>Reports may come from any thread.</summary>
    private readonly ConcurrentQueue<IAnalyticsEvent> _pendingEventsQueue = [];
    private readonly SemaphoreSlim _storageSemaphore = new(1);
    /// <summary>
    /// How many buckets had been given up at the last read. Null before the first read, and then
    /// the comparison in ClearOldestBucketAsync is false.
    /// </summary>
    private int? _prunedBeforeReading;

    public OfflineAnalyticsStorageService(
        IOfflineStorageService storage, IConfigDefaultsService configDefaults, ILogger logger,
        IOfflineService offlineService, IUserInfo userInfo, ITimeProvider time)
    {
        _configDefaults = configDefaults;
        _logger = logger;
        _offlineService = offlineService;
        _userInfo = userInfo;
        _time = time;
        _buckets = new OfflineAnalyticsBuckets(storage, logger);
        // Comes last, because it runs at once up to its first real wait and already needs the
        // fields above.
        InitializeStorageAsync().Forget();
    }

    public bool IsInitialized { get; private set; }
    public bool HasStoredEvents => _buckets.EventCount > 0;

    public int GetStoredEventCount() => IsInitialized ? _buckets.EventCount : -1;
    public int GetActiveBucketsCount() => IsInitialized ? _buckets.Count : -1;
    public void Dispose() => _storageSemaphore.Dispose();

    public async Task StoreEventAsync(IAnalyticsEvent analyticsEvent)
    {
        analyticsEvent.AddParam("client_time", new DateTimeOffset(_time.UtcNow).ToUnixTimeMilliseconds());
        // Sizes and filters come from the configuration, so nothing can be stored before it is
        // there.
        if (!IsInitialized)
        {
            _pendingEventsQueue.Enqueue(analyticsEvent);
            return;
        }
        // The player's configuration may arrive only after the first events, so its lists are read each time.
        if (_offlineService.IsOffline && !OfflineEventFilter.LoadEventFilters(_configDefaults, _logger).ShouldStoreEvent(analyticsEvent.Name))
            return;
        try
        {
            await Alone(() => Store(analyticsEvent));
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            _logger.Error($"Failed to store analytics event: {error}", LogTag);
        }
    }

    public Task<OfflineAnalyticsStorageData> GetStoredEventsAsync() => Alone(GetOldestBucketAsync);

    public Task ClearStoredEventsAsync() => Alone(async () =>
    {
        // Ends because OfflineAnalyticsBuckets sets its event count to 0 when the last bucket is
        // dropped, even if the count was wrong before.
        while (IsInitialized && HasStoredEvents)
            await _buckets.RemoveCorruptedBucketAsync(_buckets.Oldest);
        return true;
    });

    public Task<bool> ClearOldestBucketAsync() => Alone(async () =>
    {
        if (!IsInitialized)
            return false;
        // The bucket that was read has been given up meanwhile. The oldest one is now another, which still has to be sent.
        if (_buckets.PruneCount > _prunedBeforeReading)
            return true;
        // No bucket was given up since the read, so the oldest is still the one that was read.
        var oldest = _buckets.Oldest;
        if (await _buckets.Delete(oldest))
            return true;
        _logger.Error($"Failed to delete bucket {oldest}. Bucket may not exist on disk. Continuing operations with existing metadata.", LogTag);
        return false;
    });

    private async Task InitializeStorageAsync()
    {
        await _buckets.Load();
        await Wait.Until(() => _configDefaults.IsInitialized);
        // Must be set before the queue is emptied. Otherwise StoreEventAsync would put each event
        // back, and the loop would never end.
        IsInitialized = true;
        await FlushPendingEventsAsync();
    }

    private async Task FlushPendingEventsAsync()
    {
        while (_pendingEventsQueue.TryDequeue(out var analyticsEvent))
        {
            // One try for each event, so a failure doesn't keep the rest of the queue from being
            // stored.
            try
            {
                await StoreEventAsync(analyticsEvent);
            }
            catch (Exception error) when (error is not OperationCanceledException)
            {
                _logger.Error($"Failed to flush queued event '{analyticsEvent.Name}': {error}", LogTag);
            }
        }
    }

    /// <summary>
    /// The semaphore can't be entered twice: work that calls Alone again would wait for itself
    /// forever. Store and GetOldestBucketAsync therefore use the buckets directly.
    /// </summary>
    private async Task<T> Alone<T>(Func<Task<T>> work)
    {
        await _storageSemaphore.WaitAsync();
        try
        {
            return await work();
        }
        finally
        {
            _storageSemaphore.Release();
        }
    }

    private async Task<bool> Store(IAnalyticsEvent analyticsEvent)
    {
        // With a smaller size, there would be no room beside the bucket that is being filled.
        var bucketSize = Math.Max(_configDefaults.GetClientDefault("offline_analytics_bucket_size", DefaultBucketSize), 1);
        // With a limit of 1, the only bucket would count as too many and be given up while it is
        // being filled.
        var maxBuckets = Math.Max(_configDefaults.GetClientDefault("offline_analytics_max_buckets", DefaultMaxBuckets), 2);
        if (_buckets.Current.Events.Count >= bucketSize)
            await _buckets.RotateToDifferentBucketAsync();
        // Checked after the rotation, so the limit includes the new bucket. With 10, nine full
        // buckets and one more event make ten; the oldest goes, and nine remain.
        if (_buckets.Count >= maxBuckets)
            await Prune(_buckets.Oldest);
        await _buckets.Add(new(analyticsEvent.Name, new(analyticsEvent.AsDictionary()), (int)analyticsEvent.ToSdks, analyticsEvent.FlushImmediately));
        return true;
    }

    /// <summary>
    /// The note is built only after the bucket is deleted and counted, so its numbers include this
    /// pruning. If the deletion fails, there is no note.
    /// </summary>
    private Task Prune(int bucket) => _buckets.PruneOldestBucketAsync(bucket, () => new("offline_mode_analytics_optimized", new()
    {
        ["pruned_bucket_index"] = bucket,
        ["remaining_buckets"] = _buckets.Count,
        ["optimization_count"] = _buckets.PruneCount,
        ["user_id"] = _userInfo.UserId,
    }, (int)AnalyticsSdkIdFlags.Default, FlushImmediately: false));

    private async Task<OfflineAnalyticsStorageData> GetOldestBucketAsync()
    {
        // Noted under the same lock as the read, so a later pruning is sure to show as a higher
        // number.
        _prunedBeforeReading = _buckets.PruneCount;
        while (IsInitialized && HasStoredEvents)
        {
            var oldest = _buckets.Oldest;
            if (await _buckets.Read(oldest) is { Events.Count: > 0 } bucket)
            {
                // The bucket is deleted once it is sent, so new events must go to another one.
                if (_buckets.IsOldestCurrent)
                    await _buckets.RotateToDifferentBucketAsync();
                return bucket;
            }
            // An empty or unreadable bucket would block all newer ones, so it is dropped and the
            // next is tried.
            await _buckets.RemoveCorruptedBucketAsync(oldest);
        }
        return new([]);
    }
}
