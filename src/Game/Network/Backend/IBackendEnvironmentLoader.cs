using Nelvora.Core.Foundation;
using Newtonsoft.Json;
using Quillfen.Nelvora.Network;

namespace Core.BackendEnvironments;

/// <summary>Lets the backend move without a new version of the game: its addresses come from elsewhere, and the last good ones are kept.</summary>
public interface IBackendEnvironmentLoader
{
    bool CacheConfigFileExists();
    Task InitializeRemoteAsync();
    Task InitializeCacheAsync();

    /// <summary>Keeps the addresses that have answered.</summary>
    void SaveFromLocalConfig();
}

public sealed class BackendEnvironmentLoader(
    BackendEnvironmentModel model, HttpProxyFactory http, ILogger logger, IFileSystem files, IBackendConfiguration backend)
    : IBackendEnvironmentLoader
{
    private const string Tag = "BackendEnvironmentLoader";

    private static string CacheFile => GameConfiguration.AppName + "_backend_environment_cache.json";
    private BackendEnvironmentDomainData InUse => new(backend.BaseRemoteLoggerUrl, backend.WebSocketUrl, backend.ApiGatewayHostName);

    public bool CacheConfigFileExists() => files.FileExists(CacheFile, TargetDirectory.PersistentDataPath);

    public async Task InitializeCacheAsync() => model.UpdateFromRemote(await TryLoadFromCacheAsync());

    public async Task InitializeRemoteAsync()
    {
        foreach (var host in model.ContentDeliveryHosts)
        {
            if (await TryFetchFromUrlAsync(new UriBuilder(host) { Path = "/config.json" }.Uri) is not { } domains)
                continue;
            model.UpdateFromRemote(domains);
            SaveToCacheAsync(domains).Forget();
            return;
        }
    }

    public void SaveFromLocalConfig()
    {
        if (model.BackendType == BackendEnvironmentKind.Prod)
            SaveToCacheAsync(InUse).Forget();
    }

    private async Task<BackendEnvironmentDomainData?> TryFetchFromUrlAsync(Uri address)
    {
        try
        {
            return await http.Create().Get<BackendEnvironmentDomainData>(address);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Error($"Failed to fetch backend environment from {address}: {error}", Tag);
            return null;
        }
    }

    /// <summary>A part of it is worth nothing: the addresses belong together.</summary>
    private async Task<BackendEnvironmentDomainData?> TryLoadFromCacheAsync()
    {
        try
        {
            return await files.LoadTextFileAsync(CacheFile, TargetDirectory.PersistentDataPath) is { Length: > 0 } text
                && JsonConvert.DeserializeObject<BackendEnvironmentDomainData>(text) is { IsWhole: true } kept ? kept : null;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Error($"Error loading cached backend environment: {error}", Tag);
            return null;
        }
    }

    /// <summary>Announces the addresses in use: a missing or unsafe one hasn't been taken over.</summary>
    private async Task SaveToCacheAsync(BackendEnvironmentDomainData domains)
    {
        try
        {
            if (await files.SaveTextFileAsync(
                CacheFile, TargetDirectory.PersistentDataPath, JsonConvert.SerializeObject(domains, Formatting.Indented)))
                SignalBus.Get<OnDomainsUpdatedSignal>().Invoke(InUse);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Error($"Error saving backend environment to cache: {error}", Tag);
        }
    }
}

[RootInstaller]
public sealed class BackendEnvironmentLoaderInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<BackendEnvironmentLoader>().AsInterfaces().AsSelf().Single();
}
