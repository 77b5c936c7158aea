/*
 * Loads, instantiates, downloads and releases assets on top of ContentSystem. LoadAssetAsync and
 * InstantiateAsync share the private Load, which turns each outcome into a LoadResult and logs
 * only errors that aren't caused by a lost connection. Downloads and questions about the cache go
 * to the service that ServiceOf finds for the type of the reference. Objects go back through
 * Release, where the content system tells whether they came from it.
 */
using Nelvora.Engine.Storage;
using Nelvora.Game.Assets;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.AssetManagement.Providers;
using Quillfen.Nelvora.AssetManagement.Utilities;

namespace Quillfen.Nelvora.AssetManagement;

/// <summary>Answers for one kind of reference what needs the network.</summary>
public interface IRemoteAssetsService
{
    /// <summary>
    /// Compared with IsInstanceOfType, so references of a derived type match too. If several
    /// services fit, the first in the array answers.
    /// </summary>
    Type SupportedType { get; }
    Task<DownloadOperationResult> DownloadDependencies(IAsset asset);
    bool IsCached(IAsset asset);
}

public sealed class AssetManager(ILogger logger, ContentSystem content, IRemoteAssetsService[] remoteAssetsProviders) : IAssetManager
{
    /// <summary>A lost connection is no error of the game.</summary>
    private static readonly string[] IgnoredErrors =
    [
        "Unable to complete SSL connection", "Request timeout", "Cannot connect to destination host", "Cannot resolve destination host",
        "Failed to receive data", "Received no data in response", "No Internet Connection", "Unable to write data",
    ];

    /// <summary>Creates a manager for pictures that ship with the game, for use without the game's other services.</summary>
    public static AssetManager OfShippedContent(ILogger logger)
    {
        var content = new ContentSystem();
        var resources = new ResourcesAssetsService(content);
        // Nothing is lost by not awaiting this: the method has added its provider and locator to
        // the shared content system before it returns.
        resources.InitializeAsync().Forget();
        return new AssetManager(logger, content, [resources]);
    }

    public static bool IsIgnored(Exception error)
    {
        // The full text includes inner exceptions, so a network message is also found when another
        // error wraps it.
        var text = error.ToString();
        return IgnoredErrors.Any(ignored => text.Contains(ignored, StringComparison.Ordinal));
    }

    public Task<LoadResult<T>> LoadAssetAsync<T>(IAsset? asset, LogOptions logOptions) where T : class => Load<T>(asset, logOptions);

    public async Task<LoadResult<SceneObject>> InstantiateAsync(IAsset? asset, LogOptions logOptions, SceneObject? parent = null)
    {
        var result = await Load<SceneObject>(asset, logOptions);
        if (result.Result is not { } made)
            return result;
        // There are three cases: a living parent takes the object, no parent means the world, and
        // for a parent that has been destroyed meanwhile the object stays unattached.
        if (parent.Alive())
            parent.Add(made);
        else if (parent == null)
            GameHost.Current.World.Add(made);
        return result;
    }

    public async Task<DownloadOperationResult> DownloadDependencies(IAsset? asset, LogOptions logOptions)
    {
        if (asset == null)
            return default;
        // A reference that no service answers for has nothing to fetch, which counts as success.
        if (ServiceOf(asset) is not { } service)
            return new DownloadOperationResult(IsSuccess: true, Exception: null);
        var result = await service.DownloadDependencies(asset);
        if (!result.IsSuccess && logOptions.LogEnabled && result.Exception != null)
            logger.Error(
                $"[{logOptions.Context}] Failed to load dependencies for the asset ({asset}).\nException: {result.Exception}",
                logOptions.Tag);
        return result;
    }

    /// <summary>
    /// Without a service the conditional call yields null, and null != false is true: such a
    /// reference counts as cached. A missing reference doesn't.
    /// </summary>
    public bool IsCached(IAsset? asset) => asset != null && ServiceOf(asset)?.IsCached(asset) != false;

    public void Release(object? obj)
    {
        if (obj == null)
            return;
        // Runs for objects of every kind, before the check for scene objects, so that pictures and
        // other assets are given back too.
        var isOurs = content.Release(obj);
        if (obj is not SceneObject { IsDestroyed: false } made)
            return;
        if (isOurs)
            made.Destroy();
        else
            logger.Error($"Failed to unload {made.Name}", AssetManagerConstants.ErrorTag);
    }

    private async Task<LoadResult<T>> Load<T>(IAsset? asset, LogOptions logOptions) where T : class
    {
        if (asset == null)
            return LoadResult<T>.Fail;
        var found = await content.Load(asset, typeof(T));
        if (found.Asset is T loaded)
            return LoadResult<T>.Success(loaded, found.Status);
        // An asset of the wrong type without an error also ends here, as a failure that isn't
        // logged.
        if (found.Error is not { } error || IsIgnored(error))
            return LoadResult<T>.Fail;
        if (logOptions.LogEnabled)
            logger.Error($"[{logOptions.Context}] Failed to load asset ({asset}).\nException: {error}", logOptions.Tag);
        // The exception is attached even if logging is switched off, so the caller can still learn
        // the cause.
        return LoadResult<T>.Fail with { Exception = error };
    }

    private IRemoteAssetsService? ServiceOf(IAsset asset) =>
        remoteAssetsProviders.FirstOrDefault(service => service.SupportedType.IsInstanceOfType(asset));
}

[RootInstaller]
public sealed class AssetManagerInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        // One instance for all: the locators and providers that ResourcesAssetsService adds must
        // be those that AssetManager loads with.
        container.Bind<ContentSystem>().Single();
        container.BindMethod(static _ => GameHost.Current.Part<ContentResources>().Load<RemoteContentConfigModel>("configuration/remoteContent")!)
            .Single();
        container.Bind<RemoteContentAssetsService>().AsInterfaces().Single();
        container.Bind<ResourcesAssetsService>().AsInterfaces().Single();
        container.Bind<AssetManager>().AsInterfaces().Single();
    }
}
