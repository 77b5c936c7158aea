using Nelvora.Engine.Storage;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Nelvora.Game.Assets;

/// <summary>The game's own catalogue: templates by their address, everything else from the content folder.</summary>
public sealed class ShippedContent : IContentLocator, IContentProvider
{
    public string LocatorId => nameof(ShippedContent);
    public string ProviderId => nameof(ShippedContent);

    /// <summary>Returns null if the path leads to nothing of that type.</summary>
    public static async Task<object?> Load(string path, Type type)
    {
        if (type != typeof(SceneObject))
            return await GameHost.Current.Part<ContentResources>().LoadAsync(path, type);
        await Wait.NextFrame();
        return Templates.Has(path) ? Templates.Create(path) : null;
    }

    public bool Locate(object key, Type type, out IReadOnlyList<ContentLocation> locations)
    {
        locations = key is AddressableAsset { AssetGUID: var path } ? [new ContentLocation(path, path, ProviderId, type)] : [];
        return locations.Count > 0;
    }

    public void Provide(ProvideHandle handle) => handle.CompleteWith(Load(handle.Path, handle.Type)).Forget();

    public void Release(ContentLocation location, object? asset) =>
        GameHost.Current.Part<ContentResources>().Release(location.InternalId, location.ResourceType);
}
