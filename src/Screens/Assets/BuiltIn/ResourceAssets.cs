using Nelvora.Engine.Storage;
using Nelvora.Game.Assets;

namespace Quillfen.Nelvora.AssetManagement;

/// <summary>Content that ships with the game, by its path without file ending.</summary>
public sealed class ResourceAsset(string resourcesPath = "") : Data.IAsset
{
    public string ResourcesPath => resourcesPath;
    public override string ToString() => $"(Resources Path:{resourcesPath})";
}

public sealed class ResourceAssetLocator : IContentLocator
{
    private readonly ContentLocation[] _cachedLocationArr = new ContentLocation[1];

    public string LocatorId => "ResourceAssetLocator";

    public bool Locate(object key, Type type, out IReadOnlyList<ContentLocation> locations)
    {
        if (key is not ResourceAsset { ResourcesPath: var path })
        {
            locations = [];
            return false;
        }
        _cachedLocationArr[0] = new ContentLocation(path, path, ResourceAssetProvider.Id, type);
        locations = _cachedLocationArr;
        return true;
    }
}

public sealed record ResourceAssetResult(bool Success, object? Asset);

public interface IResourceAssetsLoader
{
    /// <summary>Returns null if there is no resource of that type at the path.</summary>
    Task<object?> Load(string resourcePath, Type assetType);
}

public sealed class ResourceAssetsLoader : IResourceAssetsLoader
{
    private const string Players = "Avatars/";

    public Task<object?> Load(string resourcePath, Type assetType) => ShippedContent.Load(PlaceOf(resourcePath), assetType);

    /// <summary>The pictures that players can choose have stored numbers: their places in avatars.json.</summary>
    private static string PlaceOf(string path) =>
        path.StartsWith(Players, StringComparison.Ordinal)
        && int.TryParse(path[Players.Length..], out var number)
        && GameHost.Current.Part<ContentResources>().Load<string[]>("avatars")?.ElementAtOrDefault(number) is { } picture
            ? $"sprites/{picture}" : path;
}
