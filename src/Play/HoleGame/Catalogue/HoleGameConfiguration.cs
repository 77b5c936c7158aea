/*
 * Answers lookups by id from maps that loading tasks fill through TryAddRemoteItem and
 * AddRemoteSurfaceMaterial and empty through the matching removals. Those two maps are concurrent,
 * since they change while the game reads; surfaces, sprites and scales come from the fixed
 * configuration data. Items have to be valid to get in, and the config lookups check this again
 * when they read. The set of bombs is derived from the item map, so a change to the items discards
 * it. Templates are built on first use and then shared.
 */
using System.Collections.Concurrent;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Views;
using Nelvora.Game.HoleGame.Floor;

namespace Nelvora.Game.HoleGame.Catalogue;

/// <summary>Finds everything about items and floors by id. Loading tasks put items in and take them out while the game reads.</summary>
public sealed class HoleGameConfiguration(HoleGameConfigurationData data, ILogger logger) : IHoleGameConfiguration, IHoleGameAssetsHolder
{
    private const string Tag = "RemoteAssetLoading";

    private readonly ConcurrentDictionary<string, HoleGameRemoteItemData> _remoteItemsMap = new();
    private readonly ConcurrentDictionary<string, HoleGameRemoteSurfaceMaterialData> _remoteSurfaceMaterialsMap = new();
    /// <summary>
    /// Unlike the maps above, this dictionary isn't made for several threads, so templates must be
    /// asked for from one at a time.
    /// </summary>
    private readonly Dictionary<string, SceneObject> _templates = [];
    /// <summary>
    /// Two surfaces with the same id make ToDictionary throw when the catalogue is created.
    /// </summary>
    private readonly Dictionary<string, HoleGameSurfaceConfig> _surfacesMap = data.Surfaces.ToDictionary(surface => surface.Id);
    private HashSet<string>? _bombItems;

    /// <summary>
    /// Repeated reads return the same object, so a change to it shows wherever the template is
    /// used.
    /// </summary>
    public SceneObject GoalFlyingItem => Template("GoalFlyingItem");
    public SceneObject ExperienceFlyingItem => Template("ExperienceFlyingItem");
    public SceneObject BonusExperienceFlyingItem => Template("BonusExperienceFlyingItem");
    public SceneObject LevelUpFlyingItem => Template("LevelUpFlyingItem");
    public SceneObject SizeIncreaseFlyingItem => Template("SizeIncreaseFlyingItem");
    public SceneObject TimeAddedFlyingItem => Template("TimeAddedFlyingItem");
    public SceneObject CoinFlyingItem => Template("CoinFlyingItem");
    public SceneObject FtueSizeIncreaseFlyingItem => Template("FtueSizeIncreaseFlyingItem");
    public SceneObject CrystalCollectedFlyingItem => Template("CrystalCollectedFlyingItem");
    public SceneObject CompassItem => Template("CompassItem");
    public SceneObject LevelView => Template("HoleGameLevelView");
    public SceneObject ItemTemplate => Template("HoleGameItemView");
    public HoleGameSurfaceDecalItemView DecalItemView =>
        data.DecalItemView ?? throw new InvalidOperationException("the hole game was set up without a decal view");
    public List<SceneObject> WarmupObjects => data.WarmupObjects;
    public float[] ScaleUpMultiplier => data.ScaleUpMultiplier;
    public HashSet<string> StartupPreloadItemIds { get; } = [.. data.StartupItems];
    public HashSet<string> StartupPreloadSurfaceMaterialIds { get; } = [.. data.StartupSurfaceMaterials];

    /// <summary>
    /// Gives the ratio of two hole scales. With the scales in HoleGameContent, a size of 3 and a
    /// shrink of 1 give 1.38 / 1.63, about 0.85.
    /// </summary>
    public float ShrinkItemMultiplier(int minHoleSize, int levelShrinkAmount)
    {
        // Levels beyond either end take the nearest scale. The table must have an entry, or Clamp
        // throws.
        float At(int level) => ScaleUpMultiplier[Math.Clamp(level, 0, ScaleUpMultiplier.Length - 1)];
        return At(minHoleSize - levelShrinkAmount) / At(minHoleSize);
    }

    public HoleGameItemConfig? GetConfig(string id)
    {
        // Reports a missing id here, because TryGetConfig treats that as a normal answer and logs
        // just an invalid item.
        if (!_remoteItemsMap.ContainsKey(id))
            logger.Error($"[HoleGameConfiguration] Item '{id}' not found in remote items", Tag);
        return TryGetConfig(id, out var config) ? config : null;
    }

    public bool TryGetConfig(string id, out HoleGameItemConfig? config)
    {
        config = null;
        if (!_remoteItemsMap.TryGetValue(id, out var item))
            return false;
        if (item.IsValid)
            config = item.ItemConfig;
        else
            logger.Error($"[HoleGameConfiguration] Item '{id}' is not valid", Tag);
        return config != null;
    }

    public HoleGameItemCachedConfig? GetCachedConfig(string id)
    {
        if (_remoteItemsMap.TryGetValue(id, out var item) && item.IsValid)
            return item.CachedConfig;
        logger.Error($"Item '{id}' not found in remote items", Tag);
        return null;
    }

    public bool IsItemExist(string id) => _remoteItemsMap.ContainsKey(id);
    public bool IsAssetsValid(string id) => _remoteItemsMap.TryGetValue(id, out var item) && item.IsValid;

    /// <summary>
    /// Callers get the cached set itself, so changing it would change later answers too.
    /// </summary>
    public HashSet<string> GetBombs() => _bombItems ??=
    [
        .. from item in _remoteItemsMap
           where item.Value.ItemConfig?.BlockerCapability is { Enabled: true, BlockerType: HoleGameBlockerType.Bomb }
           select item.Key,
    ];

    public bool TryAddRemoteItem(HoleGameRemoteItemData? item)
    {
        // The first entry with an id wins. An item that is null, invalid or without an id is
        // refused as well, and is logged with the same message as a duplicate.
        if (item is { IsValid: true, Id: { } id } && _remoteItemsMap.TryAdd(id, item))
        {
            _bombItems = null;
            return true;
        }
        logger.Error($"Duplicated value found during applying item {item?.Id ?? item?.Name ?? "item config not found"}", Tag);
        return false;
    }

    public bool RemoveRemoteItem(string itemName)
    {
        _bombItems = null;
        return _remoteItemsMap.TryRemove(itemName, out _);
    }

    public HoleGameRemoteItemData? GetRemoteItemData(string itemName) => _remoteItemsMap.GetValueOrDefault(itemName);
    public HoleGameRemoteSurfaceMaterialData? GetRemoteSurfaceData(string surfaceName) => _remoteSurfaceMaterialsMap.GetValueOrDefault(surfaceName);
    public bool RemoveRemoteSurface(string surfaceName) => _remoteSurfaceMaterialsMap.TryRemove(surfaceName, out _);

    public void AddRemoteSurfaceMaterial(HoleGameRemoteSurfaceMaterialData material)
    {
        if (!_remoteSurfaceMaterialsMap.TryAdd(material.Id ?? "", material))
            logger.Error($"Duplicated value found material {material.Id}", Tag);
    }

    /// <summary>
    /// No id quietly means the default material; an unknown or invalid id means the default too,
    /// but with an error in the log. If the default is missing or invalid as well, the result is
    /// null.
    /// </summary>
    public HoleGameSurfaceMaterialsConfig? GetSurfaceMaterial(string? surfaceMaterialId)
    {
        var fallback = data.DefaultMaterial;
        if (!string.IsNullOrEmpty(surfaceMaterialId))
        {
            if (_remoteSurfaceMaterialsMap.TryGetValue(surfaceMaterialId, out var material) && material.IsValid)
                return material.SurfaceMaterialConfig;
            logger.Error(
                $"Surface '{surfaceMaterialId}' not found in remote items loading default material{(fallback == null ? "no default material" : fallback.Id)}",
                Tag);
        }
        if (fallback is { IsValid: true })
            return fallback.SurfaceMaterialConfig;
        logger.Error($"Remote item {fallback?.Id} is not Valid", Tag);
        return null;
    }

    /// <summary>
    /// Counts the default, so an unknown id also gives true if the default can be used, and is
    /// logged as an error.
    /// </summary>
    public bool HasSurfaceMaterial(string? surfaceMaterialId) => GetSurfaceMaterial(surfaceMaterialId) != null;

    public string? GetRandomSurfaceMaterialId()
    {
        // Works on a copy of the ids, so that the count and the index agree even if a loading task
        // changes the map meanwhile.
        var ids = _remoteSurfaceMaterialsMap.Where(entry => entry.Value.IsValid).Select(entry => entry.Key).ToList();
        return ids.Count == 0 ? null : ids[GameRandom.Shared.Range(0, ids.Count)];
    }

    public bool IsSurfaceExist(string id) => _surfacesMap.ContainsKey(id);
    /// <summary>
    /// Throws for an unknown id, so ask IsSurfaceExist first.
    /// </summary>
    public SceneObject GetSurface(string id) => _surfacesMap[id].SurfaceView;
    public HoleGameModularSurfaceItemsConfig? GetModularSurfaceItemsConfig(ModularSurfaceType surfaceType) => data.ModularSurface[surfaceType];

    public bool TryGetGroupGoalSpriteById(string id, out Sprite? sprite)
    {
        sprite = data.GoalGroupSprites.Find(group => group.Id == id)?.Sprite;
        return sprite != null;
    }

    /// <summary>Returns a template. It is built when it is first asked for, since most are needed only in a level.</summary>
    private SceneObject Template(string address) =>
        _templates.TryGetValue(address, out var template) ? template : _templates[address] = Templates.Create(address);
}
