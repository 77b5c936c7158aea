/*
 * Holds small helpers for remote content, which judge paths by their text alone and find providers
 * already registered in the content system.
 */
using Nelvora.Core.Foundation;
using Nelvora.Game.Assets;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Quillfen.Nelvora.AssetManagement.Utilities;

public static class AssetManagerConstants
{
    public const string ErrorTag = "AssetManagement";
}

public static class RemoteContentUtilities
{
    /// <summary>Bundles that ship with the game: all others may need them.</summary>
    public static string DependenciesDirectory => Path.Combine(EngineApplication.StreamingAssetsPath, "DefaultBundles", "android");

    public static bool IsPathLocal(string path) => path.StartsWith("file:", StringComparison.Ordinal);

    /// <summary>
    /// Only the last ending counts, in exact case: icon.sprite2 gives Sprite, while icon.sprite.zip
    /// and icon.SPRITE give Bundle.
    /// </summary>
    public static RemoteAssetType GetRemoteAssetType(string path) =>
        Path.GetExtension(path).Contains(".sprite", StringComparison.Ordinal) ? RemoteAssetType.Sprite : RemoteAssetType.Bundle;

    /// <summary>
    /// With several matches the first in the list wins; with none, provider is null.
    /// </summary>
    public static bool TryGetExistingResourceProvider<T>(ContentSystem content, out T? provider) where T : class, IContentProvider =>
        (provider = content.Providers.OfType<T>().FirstOrDefault()) != null;
}
