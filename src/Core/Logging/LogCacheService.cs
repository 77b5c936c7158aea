/*
 * Stores warnings, errors and exceptions through the offline storage and later hands them to the
 * reporter. The Cache methods start CacheLog without waiting for it; FlushCacheAsync calls
 * SendBatch until the store is empty. Both paths load the data on first use, change it in memory
 * and save a copy, and they hold the same semaphore while doing so. InitializeAsync has to run
 * first if the work is to be cancelled by DeinitializeAsync.
 */
using System.Globalization;
using FeatureToggles.Runtime;
using Nelvora.Core.Contracts;
using Nelvora.Engine.Hosting;
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Core.Logging;

/// <summary>A bounded store of what could not be reported, sent later in batches.</summary>
public sealed class LogCacheService(
    IConfigDefaultsService configDefaults, IErrorReporterService reporter, Lazy<IOfflineStorageService> storage, ITimeProvider time)
    : ILogCacheService, IService, IDisposable
{
    private readonly SemaphoreSlim _oneAtATime = new(1);
    /// <summary>
    /// Read and changed only while _oneAtATime is held.
    /// </summary>
    private LogCacheData? _cacheData;
    private bool _isDuringFlushing;
    private volatile bool _isDuringCacheLog;
    private CancellationTokenSource? _deinitializationCts;

    /// <summary>
    /// The task can be dropped because CacheLog catches its own exceptions; the caller isn't told
    /// whether the entry was kept.
    /// </summary>
    public void CacheWarning(string message, string tag, Dictionary<string, object?> payload) =>
        _ = CacheLog(message, tag, payload, LogCacheType.Warning);
    public void CacheError(string message, string tag, Dictionary<string, object?> payload) =>
        _ = CacheLog(message, tag, payload, LogCacheType.Error);
    public void CacheException(string message, string tag, Dictionary<string, object?> payload) =>
        _ = CacheLog(message, tag, payload, LogCacheType.Exception);

    public Task InitializeAsync()
    {
        _deinitializationCts = new CancellationTokenSource();
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        _deinitializationCts?.Cancel();
        _deinitializationCts?.Dispose();
        _deinitializationCts = null;
        return Task.CompletedTask;
    }

    public void Dispose() => _oneAtATime.Dispose();

    public async Task FlushCacheAsync()
    {
        // A call during a running flush returns at once, without waiting for that flush to finish.
        if (_isDuringFlushing)
            return;
        _isDuringFlushing = true;
        try
        {
            // At least 1, because a batch of 0 would remove nothing and the loop would never end.
            var size = Math.Max(configDefaults.GetClientDefault("offline_log_flush_batch_size", 20), 1);
            var pause = configDefaults.GetClientDefault("offline_log_flush_batch_delay_seconds", 3f);
            // Taken once for the whole flush: after DeinitializeAsync the property returns a token
            // that can't be cancelled.
            var token = Token;
            // With 45 entries and a size of 20, batches of 20, 20 and 5 are sent with two pauses;
            // the last call returns false. The semaphore is free during a pause, so new entries
            // can be stored in between.
            while (await SendBatch(size, token))
                await Wait.Seconds(pause, token);
        }
        catch (OperationCanceledException)
        {
        }
        catch (Exception error)
        {
            reporter.ReportError(
                $"Exception during FlushCacheAsync: {error.Message}", nameof(LogCacheService), new() { ["exception"] = error.ToString() });
        }
        finally
        {
            _isDuringFlushing = false;
        }
    }

    private CancellationToken Token => _deinitializationCts?.Token ?? default;

    /// <summary>An entry that comes while another is being kept is dropped: the keeping itself may log.</summary>
    private async Task CacheLog(string message, string tag, Dictionary<string, object?> payload, LogCacheType type)
    {
        if (_isDuringCacheLog)
            return;
        try
        {
            var token = Token;
            await _oneAtATime.WaitAsync(token);
            try
            {
                // Set only once the semaphore is held, so entries that arrive while a batch is
                // being sent wait for their turn instead of being dropped.
                _isDuringCacheLog = true;
                var data = await EnsureInitializedAsync(token);
                if (TryAppend(data, message, tag, payload, type))
                    await Save(data, token);
            }
            finally
            {
                // Cleared before the release; afterwards it could wipe out the mark of the next
                // holder.
                _isDuringCacheLog = false;
                _oneAtATime.Release();
            }
        }
        catch (Exception)
        {
            // Don't log the error: that line would be stored here, and fail again.
        }
    }

    /// <summary>
    /// Loads the stored data once and then keeps using the same object. Callers must hold the
    /// semaphore, or two loads could overlap and one result would replace the other.
    /// </summary>
    private async Task<LogCacheData> EnsureInitializedAsync(CancellationToken token) =>
        _cacheData ??= await storage.Value.GetDataAsync<LogCacheData>(OfflineStorageType.ErrorLogs, token) ?? new LogCacheData();

    /// <summary>Saves a copy, because the original may change before it is written.</summary>
    private Task Save(LogCacheData data, CancellationToken token) => storage.Value.SaveDataAsync(
        OfflineStorageType.ErrorLogs, new LogCacheData { Logs = [.. data.Logs], HashCounts = new(data.HashCounts) }, token);

    /// <summary>
    /// Makes both checks before it changes anything, so false means that the data is as before and
    /// needs no saving.
    /// </summary>
    private bool TryAppend(LogCacheData data, string message, string tag, Dictionary<string, object?> payload, LogCacheType type)
    {
        // A full store refuses the new entry and keeps the old ones.
        if (data.Logs.Count >= configDefaults.GetClientDefault("offline_max_cached_logs", 500))
            return false;
        // The payload isn't part of the key: the same message, tag and type with other values
        // counts as a repeat.
        var hash = $"{message}|{tag}|{type}";
        var known = data.HashCounts.GetValueOrDefault(hash);
        // With a limit of 10, the eleventh equal entry is refused. The first is accepted even if
        // the limit is 0, because known is 0 then.
        if (known > 0 && known >= configDefaults.GetClientDefault("offline_max_logs_per_hash", 10))
            return false;
        data.HashCounts[hash] = known + 1;
        var now = new DateTimeOffset(time.UtcNow, TimeSpan.Zero).ToUnixTimeMilliseconds();
        data.Logs.Add(new CachedLog { Message = message, Tag = tag, Payload = payload, Type = type, Timestamp = now, Hash = hash });
        return true;
    }

    /// <summary>Shares the lock with keeping, so that no entry is lost between the two. Returns whether any are left.</summary>
    private async Task<bool> SendBatch(int size, CancellationToken token)
    {
        await _oneAtATime.WaitAsync(token);
        try
        {
            token.ThrowIfCancellationRequested();
            var data = await EnsureInitializedAsync(token);
            if (data.Logs.Count == 0)
                return false;
            var sent = data.Logs.Take(size).ToList();
            // Entries are removed only after the whole batch was handed over. If one call throws,
            // all of them stay and are sent again by a later flush.
            foreach (var log in sent)
                Send(log);
            data.Logs.RemoveRange(0, sent.Count);
            foreach (var log in sent)
                Forget(data, log.Hash);
            await Save(data, token);
            return data.Logs.Count > 0;
        }
        finally
        {
            _oneAtATime.Release();
        }
    }

    /// <summary>
    /// Gives the hash its room back, so that equal messages can be stored again: 3 becomes 2, and 1
    /// removes the key so that the dictionary doesn't grow.
    /// </summary>
    private static void Forget(LogCacheData data, string hash)
    {
        if (data.HashCounts.GetValueOrDefault(hash) <= 1)
            data.HashCounts.Remove(hash);
        else
            data.HashCounts[hash]--;
    }

    private void Send(CachedLog log)
    {
        var values = log.Payload ?? [];
        if (!values.ContainsKey("original_timestamp"))
        {
            // Works on a copy, so the entry's own payload stays unchanged. A timestamp of 1000
            // becomes "1970-01-01 00:00:01.000". A payload that already has an original_timestamp
            // is passed on as it is.
            values = new Dictionary<string, object?>(values)
            {
                ["cached_timestamp_ms"] = log.Timestamp,
                ["original_timestamp"] = DateTimeOffset.FromUnixTimeMilliseconds(log.Timestamp)
                    .UtcDateTime.ToString("yyyy-MM-dd HH:mm:ss.fff", CultureInfo.InvariantCulture),
                ["was_cached_offline"] = true,
            };
        }
        // Exceptions take the error path too.
        if (log.Type == LogCacheType.Warning)
            reporter.ReportWarning(log.Message, log.Tag, values);
        else
            reporter.ReportError(log.Message, log.Tag, values);
    }
}
