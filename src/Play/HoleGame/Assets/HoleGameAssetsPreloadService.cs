/*
 * Keeps the assets of the coming levels in memory and drops those of levels that are no longer
 * asked for. Both preload methods first wait until no other preload runs, then go through
 * PreloadLevelsInternalAsync, which loads the missing levels, unloads the old ones and sends a
 * signal. _currentlyLoadedLevels says which levels count as loaded, while _items and _surfaces
 * know which level needs which asset. DownloadLevelsDependencies only fetches packs and changes
 * none of this state.
 */
using System.Diagnostics;
using Levels.Signals;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.Serialization;
using Nelvora.Game.HoleGame.Signals;
using Quillfen.Nelvora.AssetManagement;
using LevelMap = System.Collections.Generic.Dictionary<int, Modules.HoleGame.Runtime.Serialization.HoleGameBoardLayoutData?>;

namespace Nelvora.Game.HoleGame.Assets;

/// <summary>Loads the items and floors of the next levels, and releases those that no level needs any more.</summary>
public sealed partial class HoleGameAssetsPreloadService : IHoleGameAssetsPreloadService, IService, IDisposable
{
    private const string Tag = "RemoteAssetLoading";
    private const int None = -1;

    private readonly IAssetManager _assetManager;
    private readonly IHoleGameAssetsHolder _configuration;
    private readonly IHoleGameRemoteAssetsController _holeAssetsController;
    /// <summary>
    /// Lazy, so the controller isn't asked for until an effect is pooled or levels are unloaded.
    /// </summary>
    private readonly Lazy<IHoleGameController> _holeGameController;
    private readonly ILogger _logger;
    private readonly AssetUses _items, _surfaces;

    /// <summary>The key is the level, the value the items in it.</summary>
    private readonly Dictionary<int, List<string>> _currentlyLoadedLevels = [];
    /// <summary>
    /// Null after Dispose. Token then gives a cancelled token, so late callers stop instead of
    /// failing.
    /// </summary>
    private CancellationTokenSource? _cancellationTokenSource = new();
    private bool _isPreloading;

    /// <summary>The interrupted level that the player continues. Its assets stay loaded.</summary>
    private int _loadedLrmLevel = None;

    public HoleGameAssetsPreloadService(
        IAssetManager assetManager, IHoleGameAssetsHolder configuration, IHoleGameRemoteAssetsController holeAssetsController,
        Lazy<IHoleGameController> holeGameController, ILogger logger)
    {
        _assetManager = assetManager;
        _configuration = configuration;
        _holeAssetsController = holeAssetsController;
        _holeGameController = holeGameController;
        _logger = logger;
        // An asset counts as registered once the configuration has its data, whoever loaded it.
        // Startup assets are therefore not loaded a second time for a level.
        _items = new AssetUses(id => configuration.GetRemoteItemData(id) != null, LoadItemTask, ReleaseItemAssets);
        _surfaces = new AssetUses(id => configuration.GetRemoteSurfaceData(id) != null, LoadRemoteSurfaceTask, ReleaseSurfaceMaterialAssets);
    }

    /// <summary>Cancelled when the game ends.</summary>
    private CancellationToken Token => _cancellationTokenSource?.Token ?? new CancellationToken(canceled: true);

    public Task InitializeAsync()
    {
        // Keeps the source made with the object, and makes a new one only if Dispose has removed
        // it, so the service can start again.
        _cancellationTokenSource ??= new CancellationTokenSource();
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        // Cancel first, so that a preload still running sees the cancelled token and gives back
        // what it loads after this.
        Dispose();
        UnloadAllAssets();
        return Task.CompletedTask;
    }

    public void Dispose()
    {
        _cancellationTokenSource?.Cancel();
        _cancellationTokenSource?.Dispose();
        // Setting null makes a second Dispose harmless.
        _cancellationTokenSource = null;
    }

    public bool IsAssetLoading(string id) => _items.IsLoading(id) || _surfaces.IsLoading(id);
    public bool IsItemVersionSupported(string itemId) => _holeAssetsController.IsItemSupported(itemId);

    public async Task<bool> PreloadLevelsAsync(LevelMap levels, CancellationToken cancellationToken)
    {
        if (levels is not { Count: > 0 })
            return false;
        await WaitForPreviousPreload();
        try
        {
            return await PreloadLevelsInternalAsync(levels, unloadOthers: true, cancellationToken);
        }
        catch (Exception error)
        {
            _logger.Error($"Failed to preload levels: {error}", Tag);
            return false;
        }
    }

    public async Task<bool> PreloadLevelRecoveryLevel(int levelId, HoleGameBoardLayoutData layout, CancellationToken cancellationToken)
    {
        if (layout == null)
            return false;
        // Set it before the wait, so that the preload that is running now doesn't unload this level.
        _loadedLrmLevel = levelId;
        await WaitForPreviousPreload();
        // A level that counts as loaded would be skipped by the preload, so it is dropped first
        // and loaded again from the layout given here.
        if (_currentlyLoadedLevels.ContainsKey(levelId))
            UnloadLevels([levelId]);
        try
        {
            return await PreloadLevelsInternalAsync(new LevelMap { [levelId] = layout }, unloadOthers: false, cancellationToken);
        }
        catch (Exception error)
        {
            _logger.Error($"Failed to preload LRM level {levelId}: {error}", Tag);
            _loadedLrmLevel = None;
            return false;
        }
    }

    public Task<bool> DownloadLevelsDependencies(LevelMap levels, CancellationToken cancellationToken)
    {
        // Levels that are loaded, or loading right now, are left out.
        var coming = levels.Where(level => !_currentlyLoadedLevels.ContainsKey(level.Key)).Select(static level => level.Value).ToList();
        var wanted = GetAllItemIdsForLevels(coming)
            .Where(id => _configuration.GetRemoteItemData(id) == null)
            .ToDictionary(static id => id, static _ => false);
        // The value tells the controller which kind of asset an id is: false for an item, true for
        // a floor's material. An id found in both ends up as true.
        foreach (var id in GetAllSurfaceMaterialIdsForLevels(coming).Where(id => _configuration.GetRemoteSurfaceData(id) == null))
            wanted[id] = true;
        return _holeAssetsController.DownloadItemsDependencies(wanted, cancellationToken);
    }

    public async Task PreLoadStartupItems()
    {
        // An interrupted level may have loaded some of them.
        await Task.WhenAll(
        [
            .. _configuration.StartupPreloadItemIds.Where(id => _configuration.GetRemoteItemData(id) == null).Select(LoadItemTask),
            .. _configuration.StartupPreloadSurfaceMaterialIds.Where(id => _configuration.GetRemoteSurfaceData(id) == null)
                .Select(LoadRemoteSurfaceTask),
        ]);
        // The results aren't looked at, so the signal also comes when a load returned false. An
        // exception prevents it.
        SignalBus.Get<StartupItemsPreloadedSignal>().Invoke();
    }

    /// <summary>Preloads must not overlap: each one decides which assets may be unloaded.</summary>
    private async Task WaitForPreviousPreload()
    {
        // The token is taken once, before the loop. It ends the wait when the game ends, and since
        // NextFrame gets no token of its own, that happens without an exception.
        var token = Token;
        while (_isPreloading && !token.IsCancellationRequested)
            await Wait.NextFrame(CancellationToken.None);
    }

    private async Task<bool> PreloadLevelsInternalAsync(LevelMap levels, bool unloadOthers, CancellationToken callersToken)
    {
        _isPreloading = true;
        var (clock, isLoaded) = (Stopwatch.StartNew(), false);
        try
        {
            // Either the caller or the end of the game can stop the load.
            using var source = CancellationTokenSource.CreateLinkedTokenSource(callersToken, Token);
            // Worked out before LoadAsync adds the new levels, and copied because UnloadLevels
            // changes the dictionary. With 5, 6 and 7 loaded and 6, 7 and 8 asked for, 8 is loaded
            // first and then 5 is unloaded.
            var others = unloadOthers ? _currentlyLoadedLevels.Keys.Where(id => !levels.ContainsKey(id) && id != _loadedLrmLevel).ToList() : [];
            // A level without a layout isn't loaded. If no level is left, the preload counts as a
            // success.
            var coming = levels.Where(level => level.Value != null && !_currentlyLoadedLevels.ContainsKey(level.Key)).ToList();
            if (coming.Count > 0)
            {
                if (source.IsCancellationRequested)
                    return false;
                isLoaded = await LoadAsync(levels, coming, source.Token);
            }
            // Unload the old levels last, so that assets which they share with the new ones stay loaded.
            UnloadLevels(others);
            return isLoaded || coming.Count == 0;
        }
        finally
        {
            // Reset before the signal, so that a listener can start the next preload. The signal
            // is sent on every way out, and its flag is true only if something was loaded
            // completely.
            _isPreloading = false;
            SignalBus.Get<FinishedLevelsPreloadingSignal>().Invoke(isLoaded, (int)clock.ElapsedMilliseconds);
        }
    }

    /// <summary>Loads the assets of these levels. The levels already count as loaded while that runs, but not after a failure.</summary>
    private async Task<bool> LoadAsync(LevelMap levels, List<KeyValuePair<int, HoleGameBoardLayoutData?>> coming, CancellationToken token)
    {
        var isLoaded = false;
        foreach (var (id, layout) in coming)
        {
            _currentlyLoadedLevels.TryAdd(id, [.. GetAllItemIdsForLevel(layout)]);
            _items.Track(id, GetAllItemIdsForLevel(layout));
            _surfaces.Track(id, GetAllSurfaceMaterialIdsForLevels([layout]));
        }
        try
        {
            // Asks for the assets of all given levels, not just the new ones, so one that is
            // missing from an older level is tried again. Those already registered are skipped by
            // AssetUses.
            var surfaces = GetAllSurfaceMaterialIdsForLevels(levels.Values).Union(_configuration.StartupPreloadSurfaceMaterialIds);
            var results = await Task.WhenAll(_items.LoadAsync(GetAllItemIdsForLevels(levels.Values), token), _surfaces.LoadAsync(surfaces, token));
            // Assigned within the return so that the block below sees it. After an exception it is
            // still false.
            return isLoaded = !results.Contains(false);
        }
        finally
        {
            // A later preload finds these levels missing and tries them again.
            if (!isLoaded)
                coming.ForEach(level => _currentlyLoadedLevels.Remove(level.Key));
        }
    }

    private static IEnumerable<string> GetAllItemIdsForLevel(HoleGameBoardLayoutData? level) =>
        level?.HoleGameLayout?.UsedItems ?? Enumerable.Empty<string>();

    private static IEnumerable<string> GetAllItemIdsForLevels(IEnumerable<HoleGameBoardLayoutData?> levels) =>
        levels.SelectMany(GetAllItemIdsForLevel).Distinct();

    /// <summary>
    /// Levels without a layout or a floor give null, which OfType drops. Empty ids are dropped too,
    /// and a floor shared by several levels comes once.
    /// </summary>
    private static IEnumerable<string> GetAllSurfaceMaterialIdsForLevels(IEnumerable<HoleGameBoardLayoutData?> levels) =>
        levels.Select(static level => level?.HoleGameLayout?.ModularSurfaceData?.MaterialSurfaceId)
            .OfType<string>()
            .Where(static id => id.Length > 0)
            .Distinct();
}
