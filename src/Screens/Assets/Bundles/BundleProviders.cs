/*
 * Turns content locations into objects in two stages. RemoteAssetBundleProvider picks a handler
 * for a bundle's path and starts it; BundledAssetProvider then gets that handler as its
 * dependency, opens the bundle through it and makes the requested asset. Initialize has to run
 * before Provide, because until then the options allow no retries and no caching.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Assets;

namespace RemoteContent;

/// <summary>Fetches bundles from the device or from the network.</summary>
public sealed class RemoteAssetBundleProvider : IContentProvider
{
    private RemoteContentProviderOptions _options = new(0, 0, 0, CacheContent: false);
    private IRemoteContentLogger? _logger;

    public string ProviderId => RemoteContentConstants.AssetBundlesProviderId;

    public void Initialize(RemoteContentProviderOptions options, IRemoteContentLogger? logger) => (_options, _logger) = (options, logger);

    /// <summary>
    /// What exists on the device wins over the form of the address, so a "file:" address of an
    /// existing bundle is read locally. A plain path where nothing lies has no "://" and gives
    /// null.
    /// </summary>
    public static IAssetBundleResourceHandler? GetAssetBundleResourceHandler(string path, ProvideHandle handle) =>
        PathUtilities.IsLocalFile(path) ? new LocalAssetBundleResource(handle)
        : path.Contains("://", StringComparison.Ordinal) ? new RemoteAssetBundleResource(handle)
        : null;

    public void Provide(ProvideHandle handle)
    {
        if (GetAssetBundleResourceHandler(handle.Path, handle) is not { } resource)
        {
            var message = $"Invalid path in AssetBundleProvider: '{handle.Path}'.";
            handle.Complete(asset: null, isSuccessful: false, new InvalidOperationException(message));
            _logger?.OnBundleLoadFailed(handle.Path, PathUtilities.GetBundleName(handle.Path), 0, message);
            return;
        }
        handle.GetDownloadStatus = resource.GetDownloadStatus;
        resource.Start(_options, _logger, handle.Path);
    }

    /// <summary>
    /// Unloads only a handler whose download is done; null gets just a warning.
    /// </summary>
    public void Release(ContentLocation location, object? asset)
    {
        ArgumentNullException.ThrowIfNull(location);
        if (asset == null)
            Log.Warning($"Releasing null asset bundle from location {location}.  This is an indication that the bundle failed to load.");
        else if (asset is IAssetBundleResourceHandler resource && resource.GetDownloadStatus().IsDone)
            resource.Unload();
    }
}

/// <summary>Makes things of its own kind from a bundle's entries.</summary>
public interface IBundledKind
{
    Type Type { get; }

    /// <summary>Returns null if the entry is incomplete.</summary>
    object? Make(string name, BundleEntry entry);
}

/// <summary>Takes assets out of open bundles.</summary>
public sealed class BundledAssetProvider(IBundledKind[] kinds) : IContentProvider
{
    public string ProviderId => RemoteContentConstants.BundledAssetProviderId;

    public void Provide(ProvideHandle handle)
    {
        // The pattern demands exactly one dependency: the bundles that this one needs hang below
        // its location, not beside it.
        if (handle.Dependencies is not [IAssetBundleResourceHandler resource] || OpenOf(resource) is not { } bundle)
        {
            handle.Complete(
                asset: null,
                isSuccessful: false,
                new InvalidOperationException($"Unable to load {handle.Path}: its bundle can't be opened"));
            return;
        }
        // A kind is used only if its type matches exactly and the bundle has the entry. Otherwise
        // Load decides, which knows SceneObject and Sprite and gives null for other types.
        var asset = bundle.EntryOf(handle.Path) is { } entry && Array.Find(kinds, kind => kind.Type == handle.Type) is { } own
            ? own.Make(handle.Path, entry)
            : bundle.Load(handle.Path, handle.Type);
        // Null from either way counts as a failure. The names listed are those of entries, not of
        // pictures.
        var error = asset == null
            ? new KeyNotFoundException($"the bundle has no {handle.Path} ({handle.Type.Name}); it has {string.Join(", ", bundle.Names)}")
            : null;
        handle.Complete(asset, asset != null, error);
    }

    private static ContentBundle? OpenOf(IAssetBundleResourceHandler resource)
    {
        var bundle = resource.GetAssetBundle();
        // Comes before the asset is made, so that the bundle's texts and pictures can already be
        // found by name.
        bundle?.MakeKnown();
        return bundle;
    }
}
