/*
 * Connects bundles from outside the game to the content system. InitializeAsync adds the two
 * providers and this service's locator, then registers the default bundles; Register fills the
 * same locator with further ones. Downloads go through the content system, while IsCached asks the
 * locator for the bundle's path and checks the device. InitializeAsync has to come first, so that
 * the default keys are taken before others can claim them.
 */
using Nelvora.Game.Assets;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.AssetManagement.Utilities;
using RemoteContent;

namespace Quillfen.Nelvora.AssetManagement
{
    /// <summary>Makes bundles known that lie outside of the game.</summary>
    public interface IRemoteBundlesService : IRemoteAssetsService
    {
        /// <summary>By its address, which may be relative to the static content. The default bundles are needed by each.</summary>
        RemoteBundleHandle Register(string bundleUrl, string[]? additionalDependencies = null);

        /// <summary>Registers a bundle. If the key is taken, the first registration stays.</summary>
        RemoteBundleHandle Register(string bundleKey, string bundleUrl, string[]? additionalDependencies = null);
    }
}

namespace Quillfen.Nelvora.AssetManagement.Providers
{
    public sealed class RemoteContentAssetsService(
        IRemoteContentLogger remoteContentLogger, IAssetsBackendConfiguration backend,
        RemoteContentConfigModel remoteContentConfig, ContentSystem content, IBundledKind[] kinds)
        : IRemoteBundlesService, IService
    {
        private readonly RemoteContentLocator _remoteContentLocator = new();
        /// <summary>
        /// Has to be an absolute address, or the constructor throws.
        /// </summary>
        private readonly Uri _staticContentPath = new(backend.StaticContentUrl);

        public Type SupportedType => typeof(RemoteContent.RemoteAsset);

        public Task InitializeAsync()
        {
            // DeinitializeAsync leaves the providers in place, so a later start finds them here
            // and doesn't add them twice.
            if (!RemoteContentUtilities.TryGetExistingResourceProvider<RemoteAssetBundleProvider>(content, out var bundles))
                content.Providers.Add(bundles = new RemoteAssetBundleProvider());
            if (!RemoteContentUtilities.TryGetExistingResourceProvider<BundledAssetProvider>(content, out _))
                content.Providers.Add(new BundledAssetProvider(kinds));
            content.Locators.Add(_remoteContentLocator);
            // Done for a provider that was found as well, so that it works with this service's
            // options and logger.
            bundles!.Initialize(remoteContentConfig.RemoteContentProviderOptions, remoteContentLogger);
            // Default bundles get no dependencies themselves. All others need them, so a default
            // that needed the defaults would lead back to itself when its location is built.
            foreach (var name in remoteContentConfig.DefaultDependencies)
                _remoteContentLocator.AddRemoteBundle(name, Path.Combine(RemoteContentUtilities.DependenciesDirectory, name), dependencies: null, 0);
            // Deletes downloaded bundles whose last noted use is more than 150 days ago.
            BundleUtilities.RemoveForgotten();
            return Task.CompletedTask;
        }

        public Task DeinitializeAsync()
        {
            content.Locators.Remove(_remoteContentLocator);
            return Task.CompletedTask;
        }

        /// <summary>
        /// The address as given, not the completed one, becomes the key.
        /// </summary>
        public RemoteBundleHandle Register(string bundleUrl, string[]? additionalDependencies = null) =>
            Register(bundleUrl, bundleUrl, additionalDependencies);

        public RemoteBundleHandle Register(string bundleKey, string bundleUrl, string[]? additionalDependencies = null)
        {
            // An empty address stays empty, and the locator then ignores it; the caller gets a
            // handle all the same.
            var isRemote = bundleUrl.Length > 0 && !RemoteContentUtilities.IsPathLocal(bundleUrl);
            // An absolute address replaces the base. A relative one replaces whatever follows the
            // base's last slash: "a.zip" on "/static/v1" gives "/static/a.zip", but on
            // "/static/v1/" it gives "/static/v1/a.zip".
            var url = isRemote && Uri.TryCreate(_staticContentPath, bundleUrl, out var address) ? address.AbsoluteUri : bundleUrl;
            // Dependencies are stored as keys and looked up only when an asset is located, so they
            // may be registered after this bundle.
            _remoteContentLocator.AddRemoteBundle(bundleKey, url, [.. remoteContentConfig.DefaultDependencies, .. additionalDependencies ?? []], 0);
            return new RemoteBundleHandle(bundleKey);
        }

        /// <summary>The bundle alone counts, not those that it needs.</summary>
        public bool IsCached(IAsset asset) =>
            asset is RemoteContent.RemoteAsset remote
            && _remoteContentLocator.TryGetFromCatalog(remote.BundleKey, out var path)
            && (RemoteContentUtilities.IsPathLocal(path)
                || PathUtilities.IsLocalFile(path)
                || BundleUtilities.IsBundleCached(PathUtilities.GetBundleName(path)));

        public async Task<DownloadOperationResult> DownloadDependencies(IAsset asset)
        {
            // An asset of another type is a failure without an exception.
            if (asset is not RemoteContent.RemoteAsset)
                return new DownloadOperationResult(IsSuccess: false, Exception: null);
            if (IsCached(asset))
                return new DownloadOperationResult(IsSuccess: true, Exception: null);
            // Errors that AssetManager ignores still count as failures, but their exception is
            // withheld from the caller.
            return await content.DownloadDependencies(asset) is { Error: { } error }
                ? new DownloadOperationResult(IsSuccess: false, AssetManager.IsIgnored(error) ? null : error)
                : new DownloadOperationResult(IsSuccess: true, Exception: null);
        }
    }
}
