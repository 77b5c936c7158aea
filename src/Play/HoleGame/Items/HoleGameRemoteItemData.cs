using Nelvora.Game.HoleGame.Floor;
using Newtonsoft.Json;

namespace Nelvora.Game.HoleGame.Catalogue;

/// <summary>An item as it is delivered: its entry in the catalogue and its look.</summary>
public sealed record HoleGameRemoteItemData(HoleGameItemConfig? ItemConfig, HoleGameItemCachedConfig? CachedConfig)
{
    /// <summary>The name of the asset, whatever its content.</summary>
    public string? Name { get; init; }
    public string? Id => ItemConfig?.Id;

    public bool IsValid =>
        ItemConfig != null && CachedConfig != null
        && !string.IsNullOrEmpty(ItemConfig.Id) && ItemConfig.Thumbnail != null
        && CachedConfig is { LoadedMesh: not null, LoadedMaterials.Length: > 0, Colliders: not null, Rigidbody: not null }
        && CachedConfig.Colliders.TrueForAll(collider => collider.HasLoadedColliderMesh)
        && !float.IsNaN(CachedConfig.Bounds.Size.X + CachedConfig.Bounds.Size.Y + CachedConfig.Bounds.Size.Z);
}

/// <summary>A floor's materials as they are delivered.</summary>
public sealed record HoleGameRemoteSurfaceMaterialData(HoleGameSurfaceMaterialsConfig? SurfaceMaterialConfig)
{
    public string? Id => SurfaceMaterialConfig?.Id;

    public bool IsValid =>
        SurfaceMaterialConfig is { Materials.Count: > 0, Addons: not null, Decals: not null } config
        && !string.IsNullOrEmpty(config.Id) && config.Materials.TrueForAll(entry => entry.Material != null);
}

/// <summary>An item of a content pack, and the oldest version of the game that knows it.</summary>
public sealed class ItemsData
{
    [JsonProperty("name")]
    public string? Name { get; set; }

    [JsonProperty("minVersion")]
    public string? MinVersion { get; set; }
}
