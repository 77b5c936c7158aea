/*
 * Lets the content system load assets that ship with the game. Provide starts the loading and
 * completes the handle with what the loader finds, or with null if there is nothing.
 */
using Nelvora.Game.Assets;

namespace Quillfen.Nelvora.AssetManagement;

public sealed class ResourceAssetProvider(IResourceAssetsLoader resourceAssetsLoader) : IContentProvider
{
    /// <summary>
    /// ResourceAssetLocator writes this id into its locations, which ties them to this provider.
    /// </summary>
    public static string Id { get; } = typeof(ResourceAssetProvider).FullName!;

    public string ProviderId => Id;

    public void Provide(ProvideHandle handle) => handle.CompleteWith(Load(handle)).Forget();

    public async Task<ResourceAssetResult> GetAsset(string path, Type assetType)
    {
        var asset = await resourceAssetsLoader.Load(path, assetType);
        return new ResourceAssetResult(asset != null, asset);
    }

    private async Task<object?> Load(ProvideHandle handle) => (await GetAsset(handle.Path, handle.Type)).Asset;
}
