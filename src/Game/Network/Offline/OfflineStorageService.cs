/*
 * Keeps game data on the device by two routes. Types in RequiredData go straight to OfflineFiles,
 * and the caller gets the outcome of the write; other types wait in _pendingSaves under their file
 * name, where a newer save replaces an older one. InitializeAsync starts a loop that empties this
 * dictionary at intervals, and SaveNow empties it when the game quits or the service is
 * deinitialized. Both take an entry out before they write it, so that they can't both pick up the
 * same one.
 */
using System.Collections.Concurrent;
using FeatureToggles.Runtime;
using Nelvora.Core.Foundation;
using Nelvora.Engine.Storage;
using Quillfen.Nelvora.Login;

namespace Quillfen.Nelvora.OfflineMode;

/// <summary>
/// Stores the data that the game needs without a connection. Essential data is written at once; the rest is collected, and written
/// every few seconds and when the game ends.
/// </summary>
public sealed class OfflineStorageService : IOfflineStorageService, IService, IDisposable
{
    private const string OfflineDataFolder = "OfflineData";
    private static readonly TimeSpan PatienceAtTheEnd = TimeSpan.FromSeconds(3);

    private readonly IConfigDefaultsService _configDefaultsService;
    private readonly ILogger _logger;
    private readonly OfflineFiles _files;
    private readonly CancellationTokenSource _savingLoopCts = new();

    /// <summary>Other threads save, too: the errors that they log are kept for the backend.</summary>
    private readonly ConcurrentDictionary<string, PendingSave> _pendingSaves = [];

    private sealed record PendingSave(OfflineStorageType Type, string? BucketId, object? Data);

    public OfflineStorageService(IConfigDefaultsService configDefaults, DeviceSecrets secrets, ILogger logger)
    {
        _configDefaultsService = configDefaults;
        _logger = logger;
        var folder = GameFolders.Make(Path.Combine(EngineApplication.PersistentDataPath, OfflineDataFolder));
        _files = new OfflineFiles(folder, configDefaults, secrets, logger);
    }

    private int SaveIntervalSeconds =>
        _configDefaultsService.GetClientDefault(OfflineModeConsts.OfflineStorageSaveIntervalKey, OfflineModeConsts.OfflineStorageSaveIntervalDefault);

    public Task InitializeAsync()
    {
        SaveFromTimeToTime(_savingLoopCts.Token).Forget();
        GameHost.Current.Quitting += SaveNow;
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        GameHost.Current.Quitting -= SaveNow;
        // Cancelled before the last save, so that the loop starts no further round after it.
        _savingLoopCts.Cancel();
        SaveNow();
        return Task.CompletedTask;
    }

    /// <summary>
    /// Must come after DeinitializeAsync, because Cancel on a disposed source throws
    /// ObjectDisposedException.
    /// </summary>
    public void Dispose() => _savingLoopCts.Dispose();

    public Task<bool> SaveDataAsync<T>(OfflineStorageType dataType, T data, CancellationToken cancellationToken = default, string? bucketId = null)
    {
        if (OfflineModeConsts.RequiredData.Contains(dataType))
            return _files.Write(dataType, bucketId, data, cancellationToken);
        // Three saves of the same type and bucket within one interval lead to one write, with the
        // data of the last.
        _pendingSaves[OfflineFiles.NameOf(dataType, bucketId)] = new PendingSave(dataType, bucketId, data);
        // True means only that the data is queued. If the write fails later, this caller doesn't
        // hear of it.
        return Task.FromResult(true);
    }

    /// <summary>Reads only what has been written already.</summary>
    public Task<T?> GetDataAsync<T>(OfflineStorageType dataType, CancellationToken cancellationToken = default, string? bucketId = null) =>
        _files.Read<T>(dataType, bucketId, cancellationToken);

    public async Task<bool> DeleteBucketAsync(OfflineStorageType dataType, string bucketId, CancellationToken cancellationToken = default)
    {
        // Taken out first, or the next round of the loop would write the bucket again after its
        // file is gone. A bucket that was still waiting may have no file yet, so wasPending counts
        // as a deletion too.
        var wasPending = _pendingSaves.TryRemove(OfflineFiles.NameOf(dataType, bucketId), out _);
        try
        {
            return await _files.Delete(dataType, bucketId, cancellationToken) || wasPending;
        }
        catch (Exception error)
        {
            _logger.Error($"Exception deleting bucket '{bucketId}' for '{dataType}': {error}", OfflineFiles.LogTag);
            return false;
        }
    }

    public bool IsValidData()
    {
        // Asks only for existence, without a bucket and without reading the content here. The
        // order gives the same log text for the same gaps.
        var missing = OfflineModeConsts.RequiredData.Order().Where(type => !_files.Exists(type)).ToArray();
        if (missing.Length > 0)
            _logger.Error($"Offline data validation failed. Missing data types: {string.Join(", ", missing)}", OfflineFiles.LogTag);
        return missing.Length == 0;
    }

    private async Task SaveFromTimeToTime(CancellationToken token)
    {
        while (true)
        {
            // The interval is read again for each round, so a changed value counts from the next
            // wait. The token goes to the wait alone: the writes get CancellationToken.None, so
            // that cancelling doesn't break one off.
            await Wait.RealSeconds(SaveIntervalSeconds, token);
            await SavePending();
        }
    }

    /// <summary>A save that fails is kept for the next attempt, unless a newer one has taken its place.</summary>
    private async Task SavePending()
    {
        // Keys of a ConcurrentDictionary is a snapshot, so entries can come and go during the
        // loop. A save that is put back after a failure waits for the next round instead of being
        // tried again at once.
        foreach (var name in _pendingSaves.Keys)
        {
            if (_pendingSaves.TryRemove(name, out var save) && !await _files.Write(save.Type, save.BucketId, save.Data, CancellationToken.None))
                _pendingSaves.TryAdd(name, save);
        }
    }

    /// <summary>The game ends: there may be no later frame that could go on with it.</summary>
    private void SaveNow()
    {
        foreach (var name in _pendingSaves.Keys)
        {
            if (_pendingSaves.TryRemove(name, out var save))
                _files.Write(save.Type, save.BucketId, save.Data, CancellationToken.None).Forget();
        }
        // Blocks the calling thread for three seconds at most. WaitOne returns false when the time
        // is up and, unlike Task.Wait, doesn't throw if the task has failed.
        if (!((IAsyncResult)_files.Settle()).AsyncWaitHandle.WaitOne(PatienceAtTheEnd))
            _logger.Error("Some offline data could not be saved in time", OfflineFiles.LogTag);
    }
}
