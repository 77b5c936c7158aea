/*
 * Keeps the catalog of registered bundles and turns a RemoteAsset into a chain of locations. The
 * asset's own location names BundledAssetProvider and depends on its bundle's location, which
 * names RemoteAssetBundleProvider and holds the needed bundles in turn. That chain is built
 * recursively, so dependencies must not form a circle.
 */
using Nelvora.Game.Assets;

namespace RemoteContent;

public static class RemoteContentConstants
{
    /// <summary>
    /// The providers return these same values as their ProviderId, which is how a location matches
    /// its provider.
    /// </summary>
    public static string AssetBundlesProviderId { get; } = typeof(RemoteAssetBundleProvider).FullName!;
    public static string BundledAssetProviderId { get; } = typeof(BundledAssetProvider).FullName!;
}

/// <summary>A registered bundle: where it lies, and the keys of those that it needs.</summary>
public sealed class RemoteAssetBundleEntry(string path, string[]? dependencies)
{
    public string Path => path;

    /// <summary>Needed bundles that aren't registered are left out.</summary>
    public ContentLocation CreateDependencyLocation(IReadOnlyDictionary<string, RemoteAssetBundleEntry> catalog) =>
        new(path, path, RemoteContentConstants.AssetBundlesProviderId, typeof(IAssetBundleResourceHandler),
            [.. (dependencies ?? []).Where(catalog.ContainsKey).Select(key => catalog[key].CreateDependencyLocation(catalog))]);
}

/// <summary>Finds assets in registered bundles. If several use the same key, the first one keeps it.</summary>
public sealed class RemoteContentLocator : IContentLocator
{
    private readonly Dictionary<string, RemoteAssetBundleEntry> _catalog = [];
    /// <summary>
    /// Used again by each successful Locate, so a returned list holds its location only until the
    /// next one.
    /// </summary>
    private readonly ContentLocation[] _cachedLocationArr = new ContentLocation[1];

    public string LocatorId => "RemoteContentLocator";

    public bool IsInCatalog(string key) => _catalog.ContainsKey(key);

    public void AddRemoteBundle(string key, string url, string[]? dependencies, int priority)
    {
        // An empty address or a taken key changes nothing, not even the priority.
        if (url.Length == 0 || !_catalog.TryAdd(key, new RemoteAssetBundleEntry(url, dependencies)))
            return;
        // Kept by address, not by key: of two keys with the same address, the later sets the
        // priority.
        WebRequestQueue.UrlToPriority[url] = priority;
    }

    public bool TryGetFromCatalog(string bundleKey, out string path)
    {
        path = _catalog.GetValueOrDefault(bundleKey)?.Path ?? "";
        // Empty addresses are never added, so an empty path means that the key is unknown.
        return path.Length > 0;
    }

    public bool Locate(object key, Type type, out IReadOnlyList<ContentLocation> locations)
    {
        if (key is not RemoteAsset asset || !_catalog.TryGetValue(asset.BundleKey, out var bundle))
        {
            locations = [];
            return false;
        }
        // The whole catalog is passed on, so that dependencies are looked up as they are
        // registered now.
        _cachedLocationArr[0] = new ContentLocation(
            asset.AssetKey, asset.AssetKey, RemoteContentConstants.BundledAssetProviderId, type, bundle.CreateDependencyLocation(_catalog));
        locations = _cachedLocationArr;
        return true;
    }
}
