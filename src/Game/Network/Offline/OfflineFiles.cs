using Core;
using FeatureToggles.Runtime;
using Nelvora.Engine.Storage;
using Newtonsoft.Json;
using Quillfen.Nelvora.Login;

namespace Quillfen.Nelvora.OfflineMode;

/// <summary>
/// Stores offline data, with one file for each slot and bucket. A slot is read or written by one caller at a time, and failures are tried again.
/// </summary>
public sealed class OfflineFiles(string folder, IConfigDefaultsService configDefaults, DeviceSecrets secrets, ILogger logger)
{
    internal const string LogTag = "offline-mode";
    private const string RetryCountKey = "offline_storage_retry_count", RetryDelayMsKey = "offline_storage_retry_delay_ms";
    private const int DefaultRetryCount = 3, DefaultRetryDelayMs = 500;

    private static readonly JsonSerializerSettings Reading = new()
    {
        NullValueHandling = NullValueHandling.Ignore,
        MissingMemberHandling = MissingMemberHandling.Ignore,
        MetadataPropertyHandling = MetadataPropertyHandling.Ignore,
    };

    /// <summary>Never disposed, so that calls still waiting when the game ends get their turn.</summary>
    private readonly Dictionary<OfflineStorageType, SemaphoreSlim> _fileLocks =
        Enum.GetValues<OfflineStorageType>().ToDictionary(type => type, _ => new SemaphoreSlim(1));

    public static string NameOf(OfflineStorageType type, string? bucketId) => bucketId == null ? $"{type}" : $"{type}_{bucketId}";
    public bool Exists(OfflineStorageType type, string? bucketId = null) => KeptFile.Exists(PathOf(type, bucketId));

    public Task<bool> Write(OfflineStorageType type, string? bucketId, object? data, CancellationToken token) => Try(type, "saving", "save", () =>
    {
        KeptFile.Write(PathOf(type, bucketId), Seal(type, JsonConvert.SerializeObject(data)), ownerOnly: true);
        return true;
    }, token);

    public async Task<T?> Read<T>(OfflineStorageType type, string? bucketId, CancellationToken token)
    {
        var path = PathOf(type, bucketId);
        return await Try(type, "retrieving", "retrieve", () => KeptFile.ReadText(path) is { } text
            ? JsonConvert.DeserializeObject<T>(Open(type, text), Reading)
            : default, token).ConfigureAwait(false);
    }

    /// <summary>Returns false if there was no file. Waits for a write that has already started.</summary>
    public async Task<bool> Delete(OfflineStorageType type, string bucketId, CancellationToken token)
    {
        await _fileLocks[type].WaitAsync(token).ConfigureAwait(false);
        try
        {
            if (!Exists(type, bucketId))
                return false;
            await Task.Run(() => KeptFile.Delete(PathOf(type, bucketId)), token).ConfigureAwait(false);
            return true;
        }
        finally
        {
            _fileLocks[type].Release();
        }
    }

    /// <summary>Ends when all reading and writing is done.</summary>
    public async Task Settle()
    {
        foreach (var one in _fileLocks.Values)
        {
            await one.WaitAsync().ConfigureAwait(false);
            one.Release();
        }
    }

    private string PathOf(OfflineStorageType type, string? bucketId) => Path.Combine(folder, NameOf(type, bucketId) + ".json");

    /// <summary>The answer to a login holds the player's token.</summary>
    private string Seal(OfflineStorageType type, string json) => type == OfflineStorageType.LoginResponse ? secrets.Protect(json) : json;

    private string Open(OfflineStorageType type, string text) =>
        type != OfflineStorageType.LoginResponse
            ? text
            : secrets.Unprotect(text) ?? throw new InvalidDataException("the key of this device doesn't fit");

    /// <summary>Off the main thread to its end, so that the game can wait for it while it closes.</summary>
    private async Task<T?> Try<T>(OfflineStorageType type, string doing, string what, Func<T?> work, CancellationToken token)
    {
        var attempts = configDefaults.GetClientDefault(RetryCountKey, DefaultRetryCount);
        var pause = configDefaults.GetClientDefault(RetryDelayMsKey, DefaultRetryDelayMs);
        await _fileLocks[type].WaitAsync(token).ConfigureAwait(false);
        try
        {
            for (var attempt = 1; attempt <= attempts; attempt++)
            {
                try
                {
                    return await Task.Run(work, token).ConfigureAwait(false);
                }
                catch (Exception error) when (error is not OperationCanceledException)
                {
                    logger.Error($"Exception {doing} offline data for '{type}' (attempt {attempt}/{attempts}): {error}", LogTag);
                }
                if (attempt < attempts)
                    await Task.Delay(TimeSpan.FromMilliseconds(pause), DeviceClock.Source, token).ConfigureAwait(false);
            }
            logger.Error($"Failed to {what} offline data for '{type}' after {attempts} attempts", LogTag);
            return default;
        }
        finally
        {
            _fileLocks[type].Release();
        }
    }
}
