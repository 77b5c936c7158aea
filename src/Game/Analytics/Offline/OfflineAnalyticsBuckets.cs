using System.Globalization;

namespace Quillfen.Nelvora.OfflineMode;

/// <summary>
/// The buckets and their list, each in a file of its own. Files are written later than they are changed, so what was
/// changed in this run is known here, too.
/// </summary>
internal sealed class OfflineAnalyticsBuckets(IOfflineStorageService storage, ILogger logger)
{
    private const string LogTag = "offline-mode";

    private readonly Dictionary<int, OfflineAnalyticsStorageData> _known = [];
    private OfflineAnalyticsMetadata _metadata = new() { ActiveBucketIndices = [0] };

    public int EventCount => _metadata.TotalEventsStored;
    public int Count => _metadata.ActiveBucketIndices.Count;
    public int PruneCount => _metadata.OptimizationCount;
    public int Oldest => _metadata.ActiveBucketIndices.Min();
    public bool IsOldestCurrent => Oldest == _metadata.CurrentBucketIndex;

    /// <summary>The bucket that takes the new events.</summary>
    public OfflineAnalyticsStorageData Current => _known[_metadata.CurrentBucketIndex];

    public async Task Load()
    {
        var kept = await Try("load analytics metadata", () => storage.GetDataAsync<OfflineAnalyticsMetadata>(OfflineStorageType.AnalyticsMetadata));
        _metadata = kept ?? _metadata;
        _known[_metadata.CurrentBucketIndex] = await Read(_metadata.CurrentBucketIndex, "load current bucket") ?? new([]);
        await AddMissingBuckets();
        if (kept == null)
            await SaveMetadataAsync();
    }

    /// <summary>The program may have ended when a bucket was written, and the list not yet.</summary>
    private async Task AddMissingBuckets()
    {
        _metadata.TotalEventsStored = Math.Max(_metadata.TotalEventsStored, Current.Events.Count);
        while (await Read(_metadata.CurrentBucketIndex + 1) is { Events.Count: > 0 } missed)
        {
            _metadata.ActiveBucketIndices.Add(++_metadata.CurrentBucketIndex);
            _metadata.TotalEventsStored += missed.Events.Count;
            _known[_metadata.CurrentBucketIndex] = missed;
        }
    }

    /// <summary>Null if the file is missing or damaged.</summary>
    public async Task<OfflineAnalyticsStorageData?> Read(int bucket, string what = "get oldest bucket") =>
        _known.GetValueOrDefault(bucket)
        ?? (await Try(what, () =>
            storage.GetDataAsync<OfflineAnalyticsStorageData>(OfflineStorageType.AnalyticsEvents, bucketId: Id(bucket))) is { Events: not null } kept
            ? kept : null);

    /// <summary>Removes the event again if it can't be saved.</summary>
    public async Task Add(OfflineAnalyticsEventData stored)
    {
        Current.Events.Add(stored);
        _metadata.TotalEventsStored++;
        var (hasMetadata, hasBucket) = (await SaveMetadataAsync(), await SaveCurrentBucketAsync());
        if (hasMetadata && hasBucket)
            return;
        Current.Events.RemoveAt(Current.Events.Count - 1);
        _metadata.TotalEventsStored--;
        if (!hasMetadata)
            logger.Error("Failed to save metadata", LogTag);
        if (!hasBucket)
            logger.Error($"Failed to save bucket {_metadata.CurrentBucketIndex}", LogTag);
    }

    /// <summary>Closes the current bucket and begins the next.</summary>
    public async Task RotateToDifferentBucketAsync()
    {
        await SaveCurrentBucketAsync();
        _metadata.ActiveBucketIndices.Add(++_metadata.CurrentBucketIndex);
        _known[_metadata.CurrentBucketIndex] = new([]);
        await SaveMetadataAsync();
    }

    /// <summary>False, and nothing changes, when there is nothing that could be deleted.</summary>
    public async Task<bool> Delete(int bucket)
    {
        var events = (await Read(bucket))?.Events.Count ?? 0;
        if (!await storage.DeleteBucketAsync(OfflineStorageType.AnalyticsEvents, Id(bucket)))
            return false;
        _metadata.TotalEventsStored -= events;
        await Drop(bucket);
        return true;
    }

    /// <summary>Gives up a bucket for newer events, and notes it down in front of them.</summary>
    public async Task PruneOldestBucketAsync(int bucket, Func<OfflineAnalyticsEventData> note)
    {
        if (!await Delete(bucket))
            return;
        _metadata.OptimizationCount++;
        _metadata.TotalEventsStored++;
        Current.Events.Insert(0, note());
        await SaveMetadataAsync();
        await SaveCurrentBucketAsync();
    }

    /// <summary>A bucket that can't be read. How many events it held is no longer known.</summary>
    public async Task RemoveCorruptedBucketAsync(int bucket)
    {
        await storage.DeleteBucketAsync(OfflineStorageType.AnalyticsEvents, Id(bucket));
        await Drop(bucket);
    }

    private static string Id(int bucket) => bucket.ToString(CultureInfo.InvariantCulture);

    private async Task Drop(int bucket)
    {
        _metadata.ActiveBucketIndices.Remove(bucket);
        _known.Remove(bucket);
        if (_metadata.ActiveBucketIndices.TrueForAll(left => left == _metadata.CurrentBucketIndex && Current.Events.Count == 0))
            await BeginAnew();
        await SaveMetadataAsync();
    }

    private Task<bool> BeginAnew()
    {
        _metadata.TotalEventsStored = 0;
        _metadata.CurrentBucketIndex = 0;
        _metadata.ActiveBucketIndices = [0];
        _known.Clear();
        _known[0] = new([]);
        return SaveCurrentBucketAsync();
    }

    /// <summary>Saves a copy, because the original may change during the write.</summary>
    private Task<bool> SaveMetadataAsync() =>
        Try("save metadata", () => storage.SaveDataAsync(OfflineStorageType.AnalyticsMetadata, new OfflineAnalyticsMetadata
        {
            TotalEventsStored = _metadata.TotalEventsStored,
            CurrentBucketIndex = _metadata.CurrentBucketIndex,
            ActiveBucketIndices = [.. _metadata.ActiveBucketIndices],
            OptimizationCount = _metadata.OptimizationCount,
        }));

    private Task<bool> SaveCurrentBucketAsync() => Try("save current bucket", () =>
        storage.SaveDataAsync(
            OfflineStorageType.AnalyticsEvents,
            new OfflineAnalyticsStorageData([.. Current.Events]),
            bucketId: Id(_metadata.CurrentBucketIndex)));

    /// <summary>An error of the storage counts as missing data, or as not saved: events are never important enough to stop the game.</summary>
    private async Task<T?> Try<T>(string what, Func<Task<T?>> work)
    {
        try
        {
            return await work();
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Error($"Failed to {what}: {error}", LogTag);
            return default;
        }
    }
}
