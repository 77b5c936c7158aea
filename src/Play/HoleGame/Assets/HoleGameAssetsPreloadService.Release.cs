/*
 * Puts loaded assets into the configuration and takes them out again. The two load methods and the
 * two release methods are the functions that the constructor hands to _items and _surfaces, which
 * decide when to call them. UnloadLevels gives up some levels and UnloadAllAssets everything, and
 * both log an exception instead of passing it on.
 */
namespace Nelvora.Game.HoleGame.Assets;

public sealed partial class HoleGameAssetsPreloadService
{
    private async Task<bool> LoadItemTask(string id)
    {
        if (await _holeAssetsController.GetItemAsset(id) is not { } item || !_configuration.TryAddRemoteItem(item))
            return false;
        // An item without an effect is ready now. Otherwise its effect must also be accepted by
        // the pool, or the load counts as failed.
        return item.ItemConfig?.VisualItemConfig.Effect is not { } effect || _holeGameController.Value.TryAddPoolElement(id, effect.Components[0]);
    }

    private async Task<bool> LoadRemoteSurfaceTask(string id)
    {
        if (await _holeAssetsController.GetSurfaceMaterialAsset(id) is not { } material)
            return false;
        _configuration.AddRemoteSurfaceMaterial(material);
        return true;
    }

    private void UnloadLevels(List<int> levels)
    {
        if (levels.Count == 0)
            return;
        try
        {
            // A won level is still there behind the win screen.
            var (goals, shown) = _holeGameController.Value is { CurrentLevelLayout: { } layout } level
                ? (layout.Goals, level.CurrentLevelState == null ? [] : layout.UsedItems) : ([], []);
            var items = levels.SelectMany(level => _currentlyLoadedLevels.GetValueOrDefault(level) ?? []).Distinct();
            // Startup items and the current level's goals are kept, and its other items too while
            // it has a state. A kept asset loses its users but stays registered, so a later load
            // skips it.
            _items.Untrack(levels, items, id => _configuration.StartupPreloadItemIds.Contains(id) || goals.Contains(id) || shown.Contains(id));
            _surfaces.Untrack(levels, _surfaces.UsedBy(levels), _configuration.StartupPreloadSurfaceMaterialIds.Contains);
            // This must come after Untrack: items is a lazy query that reads these entries only
            // when Untrack walks it.
            levels.ForEach(level => _currentlyLoadedLevels.Remove(level));
        }
        catch (Exception error)
        {
            _logger.Error($"Failed to unload levels: {error}", Tag);
        }
    }

    private void UnloadAllAssets()
    {
        try
        {
            // Startup assets may have been loaded without any level that uses them, so they are
            // named separately.
            _items.ReleaseAll(_configuration.StartupPreloadItemIds);
            _surfaces.ReleaseAll(_configuration.StartupPreloadSurfaceMaterialIds);
            _currentlyLoadedLevels.Clear();
            _loadedLrmLevel = None;
        }
        catch (Exception error)
        {
            _logger.Error($"Failed to unload all assets: {error}", Tag);
        }
    }

    private void ReleaseItemAssets(string id)
    {
        // Releasing an id that isn't registered does nothing, so ids whose load failed can be
        // passed too. The item is fetched before its removal because the steps below still need
        // it.
        if (_configuration.GetRemoteItemData(id) is not { } item)
            return;
        _configuration.RemoveRemoteItem(id);
        if (item.ItemConfig?.VisualItemConfig.Effect != null)
            _holeGameController.Value.TryRemovePoolElement(id);
        _assetManager.Release(item);
    }

    private void ReleaseSurfaceMaterialAssets(string id)
    {
        if (_configuration.GetRemoteSurfaceData(id) is not { } material)
            return;
        _configuration.RemoveRemoteSurface(id);
        _assetManager.Release(material);
    }
}
