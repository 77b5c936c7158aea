/*
 * Makes ResourceAsset references loadable by adding a provider and a locator to the content
 * system. InitializeAsync must run before such a reference can be found. Downloads succeed at
 * once, as there is nothing to fetch.
 */
using Nelvora.Game.Assets;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Quillfen.Nelvora.AssetManagement.Providers;

/// <summary>Lets the game load what is built into it: that is always on the device.</summary>
public sealed class ResourcesAssetsService(ContentSystem content) : IRemoteAssetsService, IService
{
    private ResourceAssetLocator? _resourceLocator;

    public Type SupportedType => typeof(ResourceAsset);

    public Task InitializeAsync()
    {
        // DeinitializeAsync removes the locator but leaves the provider, so a later start finds
        // one here already and must not add a second.
        if (!content.Providers.OfType<ResourceAssetProvider>().Any())
            content.Providers.Add(new ResourceAssetProvider(new ResourceAssetsLoader()));
        content.Locators.Add(_resourceLocator = new ResourceAssetLocator());
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        if (_resourceLocator != null)
            content.Locators.Remove(_resourceLocator);
        return Task.CompletedTask;
    }

    public Task<DownloadOperationResult> DownloadDependencies(IAsset asset) =>
        Task.FromResult(new DownloadOperationResult(IsSuccess: true, Exception: null));
    public bool IsCached(IAsset asset) => true;
}
