/*
 * Finds the content pack that holds an asset and loads it from there, or falls back to the shipped
 * files. When the profile has been fetched, Initialize reads the toggle and the packs, and
 * RegisterData fills two maps: from item id to pack name, and from pack name to bundle. Load and
 * DownloadItemsDependencies follow these maps in that order. Until then, or with the toggle off,
 * loads use only the shipped files.
 */
using Core.Signal;
using Data.DataBaseNS;
using DefaultNamespace;
using FeatureToggles.Runtime;
using Nelvora.Game.HoleGame.Catalogue;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Nelvora.Game.HoleGame.Assets;

/// <summary>Loads items and floors from a content pack that has them, or else from the files shipped with the game.</summary>
public interface IHoleGameRemoteAssetsController
{
    /// <summary>
    /// Gives null if neither a pack nor the shipped files yield the asset, and the same holds for
    /// floors.
    /// </summary>
    Task<HoleGameRemoteItemData?> GetItemAsset(string itemId);
    Task<HoleGameRemoteSurfaceMaterialData?> GetSurfaceMaterialAsset(string surfaceMaterialId);

    /// <summary>Loads the given assets. The value is true for a floor's material.</summary>
    Task<bool> DownloadItemsDependencies(Dictionary<string, bool> levelItems, CancellationToken cancellationToken);

    /// <summary>Returns false for an item that needs a newer version of the game.</summary>
    bool IsItemSupported(string itemId);
}

public sealed class HoleGameRemoteAssetsController(
    ILogger logger, IHoleAssetConfigurationResolver holeAssetConfigurationResolver, IRemoteBundlesService bundlesService, IAssetManager assetManager,
    IConfigDefaultsService configDefaultsService) : GameService, IHoleGameRemoteAssetsController
{
    /// <summary>
    /// Endings that turn an id into an asset name, the same in packs and shipped files: "duck"
    /// becomes "duck_ItemData" as an item and "duck_surface" as a floor.
    /// </summary>
    private const string Item = "_ItemData", Surface = "_surface";
    private static readonly LogOptions LoadLog = new(nameof(HoleGameRemoteAssetsController), LogEnabled: true, "AssetManagement");
    private static readonly LogOptions DownloadLog = new("RemoteItemDownloadHandler", LogEnabled: true, "AssetManagement");

    private readonly HashSet<string> _outOfVersionItems = [];
    private Dictionary<string, string> _itemToBundleKeyMap = [];
    private Dictionary<string, RemoteBundleHandle> _contentPackToBundle = [];
    private bool _otaModeOn;

    public override Task InitializeAsync()
    {
        // The packs can't be read at start, since they are taken from configuration once the
        // profile is there. Each further fetch runs Initialize again.
        Listen<OnProfileFetchedSignal>(Initialize);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        _itemToBundleKeyMap.Clear();
        _contentPackToBundle.Clear();
        _outOfVersionItems.Clear();
        return base.DeinitializeAsync();
    }

    public Task<HoleGameRemoteItemData?> GetItemAsset(string itemId) => Load<HoleGameRemoteItemData>(itemId, itemId + Item);

    public Task<HoleGameRemoteSurfaceMaterialData?> GetSurfaceMaterialAsset(string surfaceMaterialId) =>
        Load<HoleGameRemoteSurfaceMaterialData>(surfaceMaterialId, surfaceMaterialId + Surface);

    public bool IsItemSupported(string itemId) => !_outOfVersionItems.Contains(itemId);

    public async Task<bool> DownloadItemsDependencies(Dictionary<string, bool> levelItems, CancellationToken cancellationToken)
    {
        // Without packs there is nothing to fetch, so this is a success.
        if (!_otaModeOn)
            return true;
        // Loading one asset loads its whole pack.
        var downloads = levelItems
            .Where(item => _itemToBundleKeyMap.ContainsKey(item.Key))
            .DistinctBy(item => _itemToBundleKeyMap[item.Key])
            .Select(item => assetManager.DownloadDependencies(
                _contentPackToBundle[_itemToBundleKeyMap[item.Key]].GetAsset(item.Key + (item.Value ? Surface : Item)), DownloadLog));
        var results = await Task.WhenAll(downloads);
        // The token isn't handed to the downloads. A cancellation changes the answer, but only
        // after all of them have ended.
        if (cancellationToken.IsCancellationRequested)
            return false;
        if (results.All(static result => result.IsSuccess))
            return true;
        logger.Error("not all bundles downloaded properly", "RemoteAssetLoading");
        return false;
    }

    private void Initialize()
    {
        _otaModeOn = configDefaultsService.GetToggle("content_pack_ota");
        // If the toggle is on but no packs are given, the maps from an earlier fetch stay in use.
        if (_otaModeOn && holeAssetConfigurationResolver.ItemsConfiguration() is { Count: > 0 } packs)
            RegisterData(packs);
    }

    private void RegisterData(Dictionary<string, HoleAssetThemeConfig> packs)
    {
        // Fresh maps, so that packs and items which the new configuration no longer names are
        // forgotten.
        _contentPackToBundle = [];
        _itemToBundleKeyMap = [];
        foreach (var (name, pack) in packs)
        {
            _contentPackToBundle[name] = bundlesService.Register(pack.AssetUrl ?? "");
            foreach (var item in pack.ItemWrappers ?? [])
                RegisterItem(item, name);
        }
    }

    private void RegisterItem(ItemsData item, string pack)
    {
        if (item.Name is not { } id)
            return;
        // An item that needs a newer game isn't mapped to a pack, so Load would look for it only
        // in the shipped files.
        if (!ItemVersionAllowed(item.MinVersion))
            _outOfVersionItems.Add(id);
        else if (!_itemToBundleKeyMap.TryAdd(id, pack))
            logger.Error($"item {id} is duplicated across configuration");
    }

    /// <summary>Also true if one of the versions can't be read.</summary>
    private static bool ItemVersionAllowed(string? minVersion) =>
        string.IsNullOrEmpty(minVersion) || UtilityFunctions.CompareVersions(PlayerData.Version, minVersion) is null or >= 0;

    private async Task<T?> Load<T>(string id, string assetName) where T : class
    {
        // The id finds the pack, and assetName the asset inside its bundle. If any step fails,
        // from the toggle to an empty result, the shipped file is tried instead.
        if (_otaModeOn && _itemToBundleKeyMap.TryGetValue(id, out var pack) && _contentPackToBundle.TryGetValue(pack, out var bundle)
            && await assetManager.LoadAssetAsync<T>(bundle.GetAsset(assetName), LoadLog) is { IsSuccessful: true, Result: { } remote })
            return remote;
        return await LoadItemFromAddressable<T>(assetName);
    }

    private async Task<T?> LoadItemFromAddressable<T>(string assetName) where T : class
    {
        if (await assetManager.LoadAssetAsync<T>(new AddressableAsset<T>(assetName), LoadLog) is { IsSuccessful: true, Result: { } shipped })
            return shipped;
        logger.Error($"Failed to load item {assetName} from both remote bundle and Addressables", "remoteHoleItemLoading");
        // The preload service turns this null into a failed load.
        return null;
    }
}
