/*
 * Fetches the player's configuration text and the pre-login settings from the backend, with copies
 * on the device as a substitute. GetConfiguration first learns from GetConfigurationInfo which
 * version is assigned, then returns the cached file if its recorded version is the same, or else
 * downloads and caches the text. The last assignment is kept and feeds CurrentConfigVersion.
 * LoadedFromCache and RunSimulation are set by GetConfiguration, so read them after it has
 * finished.
 */
using System.Net;
using Nelvora.Core.Foundation;
using Quillfen.Nelvora.Configuration.Configuration.Runtime;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.Network;
using Quillfen.Nelvora.OfflineMode;

namespace Quillfen.Nelvora.Configuration;

/// <summary>Asks the backend for the game's configuration. Without a connection the last copies serve.</summary>
public sealed class ConfigurationService(
    HttpProxyFactory http, IBackendConfiguration backend, IUserInfo user, IOfflineService offline, IOfflineStorageService storage, IFileSystem files,
    ILocalData preferences, ILogger logger, Container container)
{
    internal const string CacheFile = "cached_configuration.json";
    private const string CachedVersion = "remote_config_version", CachedBy = "application_version_for_cache";
    private const double Seconds = 10;

    private AssignConfigInfoResponse? _assignment;

    private HttpProxy Http => field ??= http.Create(new() { Timeout = Seconds });

    /// <summary>Whether the last text came from the device's copy.</summary>
    public bool LoadedFromCache { get; private set; }
    /// <summary>
    /// Keeps its former value when GetConfiguration gets no assignment.
    /// </summary>
    public bool RunSimulation { get; private set; }
    public string? CurrentConfigVersion => _assignment?.ConfigVersion;

    /// <summary>Absent until it has arrived.</summary>
    public ClientConfigData? ClientConfigData { get; set; }

    /// <summary>Settings that are needed before the login. Returns null if they can't be fetched; the known ones then stay.</summary>
    public async Task<ClientConfigData?> GetClientConfig()
    {
        if (offline.IsOffline)
            return ClientConfigData = await storage.GetDataAsync<ClientConfigData>(OfflineStorageType.ClientConfig);
        if (string.IsNullOrEmpty(backend.ApiGatewayHostName))
            return null;
        var address = At("api/v1/client/config");
        try
        {
            // Assigned only after the request succeeds, so a failure leaves the former settings.
            return ClientConfigData = await Http.Get<ClientConfigData>(address);
        }
        catch (BackendCommunicationException error)
        {
            if (error.StatusCode != (int)HttpStatusCode.RequestTimeout)
            {
                logger.Error(
                    $"Failed to fetch pre-login configuration. StatusCode: {(HttpStatusCode)error.StatusCode}. Details: {error.InnerException?.Message ?? error.Message}, "
                    + $"Path: {address}, RequestId: {error.RequestId}, FullException: {error}");
            }
            return null;
        }
    }

    /// <summary>Which configuration is this player's.</summary>
    public async Task<AssignConfigInfoResponse?> GetConfigurationInfo()
    {
        if (string.IsNullOrEmpty(user.UserId))
            return null;
        if (offline.IsOffline)
        {
            var kept = await storage.GetDataAsync<AssignConfigInfoResponse>(OfflineStorageType.ProfileConfig);
            // Without a stored copy the caller gets null, but the assignment known so far stays
            // for CurrentConfigVersion.
            _assignment = kept ?? _assignment;
            return kept;
        }
        try
        {
            // A failed request throws before the assignment, so the former one stays although null
            // is returned. A null answer does replace it, and isn't stored.
            _assignment = await Http.Post<AssignConfigInfoResponse>(
                At($"api/v1/users/{user.UserId}/client-config/assign-config-version"), DescribePlayer());
        }
        catch (BackendCommunicationException)
        {
            return null;
        }
        if (_assignment != null)
            storage.SaveDataAsync(OfflineStorageType.ProfileConfig, _assignment).Forget();
        return _assignment;
    }

    /// <summary>The player's configuration as text; the device's copy serves as long as the backend keeps to its version.</summary>
    public async Task<string?> GetConfiguration()
    {
        // Cleared first, so that an early return or a download doesn't leave true from an earlier
        // call.
        LoadedFromCache = false;
        if (await GetConfigurationInfo() is not { } assignment)
            return null;
        RunSimulation = assignment.RunSimulation;
        var kept = await preferences.Get(CachedVersion, "");
        // All of this must hold: a recorded version, equal to the assigned one, and a file that
        // isn't empty. With "7" recorded and "7" assigned the file serves; with "8" assigned the
        // text is downloaded.
        if (kept.Length > 0 && kept == assignment.ConfigVersion && files.FileExists(CacheFile, TargetDirectory.Cache)
            && await files.LoadTextFileAsync(CacheFile, TargetDirectory.Cache) is { Length: > 0 } text)
        {
            LoadedFromCache = true;
            return text;
        }
        // A missing version is requested as an empty one. Recorded as empty, it fails the length
        // test above, so that text isn't served from the cache next time.
        return await Download(assignment.ConfigVersion ?? "");
    }

    /// <summary>
    /// The recorded version stays, but the missing file is enough to make the next GetConfiguration
    /// pass over the cache.
    /// </summary>
    public void DeleteConfigurationCache()
    {
        if (files.FileExists(CacheFile, TargetDirectory.Cache))
            files.DeleteFile(CacheFile, TargetDirectory.Cache);
    }

    private async Task<string?> Download(string version)
    {
        try
        {
            // Escaping keeps the version a single query value: "a&b" is sent as "a%26b".
            var address =
                new UriBuilder(At("api/v1/users/client-config/get-config")) { Query = $"configVersion={Uri.EscapeDataString(version)}" }.Uri;
            var text = await Http.Get<string>(address);
            // Not awaited: the caller gets its text without waiting for the write to finish.
            if (text != null)
                Keep(text, version).Forget();
            return text;
        }
        catch (BackendCommunicationException)
        {
            return null;
        }
    }

    private async Task Keep(string text, string version)
    {
        // The order matters: the version is recorded only once its text is saved. The other way
        // round, a failed save would let the new version vouch for an old file.
        if (!await files.SaveTextFileAsync(CacheFile, TargetDirectory.Cache, text))
            return;
        await preferences.Set(CachedVersion, version);
        await preferences.Set(CachedBy, EngineApplication.Version);
    }

    private ConfigurationRequestPayload DescribePlayer()
    {
        var payload = new ConfigurationRequestPayload();
        foreach (var provider in container.ResolveAll<IProfileSegmentationDataProvider>())
        {
            // A provider that throws doesn't stop the request; the rest still add their data to
            // the same object.
            try
            {
                provider.UpdateSegmentationObject(payload.SegmentationData);
            }
            catch (Exception error)
            {
                logger.Error($"Could not update segmentation object by using type {provider.GetType().FullName}. Exception:\n{error.Message}");
            }
        }
        return payload;
    }

    /// <summary>
    /// Replaces whatever path the host setting has; scheme, host and port stay.
    /// </summary>
    private Uri At(string path) => new UriBuilder(backend.ApiGatewayHostName) { Path = path }.Uri;
}

[RootInstaller]
public sealed class ConfigurationServiceInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<ConfigurationService>().Single();
        container.Bind<ProfileVersionHeaderProvider>().AsInterfaces();
    }
}
