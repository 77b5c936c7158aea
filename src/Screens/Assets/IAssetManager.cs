using Quillfen.Nelvora.AssetManagement.Data;

namespace Quillfen.Nelvora.AssetManagement;

/// <summary>Loads, makes and releases everything that features show. A failure is a result, never an exception.</summary>
public interface IAssetManager
{
    Task<LoadResult<T>> LoadAssetAsync<T>(IAsset? asset, LogOptions logOptions) where T : class;

    /// <summary>A new object below the parent, with its dependencies.</summary>
    Task<LoadResult<SceneObject>> InstantiateAsync(IAsset? asset, LogOptions logOptions, SceneObject? parent = null);
    Task<DownloadOperationResult> DownloadDependencies(IAsset? asset, LogOptions logOptions);

    /// <summary>Returns true if it can be loaded offline.</summary>
    bool IsCached(IAsset? asset);

    /// <summary>Must be called once for each load and each created object.</summary>
    void Release(object? obj);
}
