/*
 * Fills the catalogue with the items and floors that levels use, from content that comes with the
 * game. Both preload methods for levels end in PreloadLevelsAsync, and floors go through
 * AddSurface there and at startup. All work is done before the methods return, so their tasks are
 * already complete and the cancellation tokens are not looked at.
 */
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.Serialization;
using Nelvora.Engine.Containers;
using Nelvora.Game.HoleGame.Catalogue;

namespace Nelvora.Game.HoleGame.Assets;

/// <summary>All items and floors are part of the game: what a level needs is taken into the catalogue, and stays.</summary>
public sealed class ShippedAssets(ItemContentProvider content, IHoleGameAssetsHolder catalogue, IHoleGameConfiguration configuration) : IHoleGameAssetsPreloadService
{
    public Task<bool> PreloadLevelsAsync(Dictionary<int, HoleGameBoardLayoutData?> levels, CancellationToken cancellationToken)
    {
        var isReady = true;
        // Levels that are null or have no layout are skipped and don't make the result false.
        foreach (var layout in levels.Values.Select(static level => level?.HoleGameLayout).OfType<HoleGameLevelLayout>())
        {
            foreach (var item in layout.UsedItems)
                isReady &= configuration.IsAssetsValid(item) || catalogue.TryAddRemoteItem(content.FindItem(item));
            // A floor that can't be found doesn't change the result; only items do.
            AddSurface(layout.ModularSurfaceData?.MaterialSurfaceId);
        }
        return Task.FromResult(isReady);
    }

    public Task<bool> PreloadLevelRecoveryLevel(int levelId, HoleGameBoardLayoutData layout, CancellationToken cancellationToken) =>
        PreloadLevelsAsync(new Dictionary<int, HoleGameBoardLayoutData?> { [levelId] = layout }, cancellationToken);

    /// <summary>
    /// Nothing has to be fetched, so the answer is true for any levels.
    /// </summary>
    public Task<bool> DownloadLevelsDependencies(Dictionary<int, HoleGameBoardLayoutData?> levels, CancellationToken cancellationToken) => Task.FromResult(true);

    public Task PreLoadStartupItems()
    {
        foreach (var surface in catalogue.StartupPreloadSurfaceMaterialIds)
            AddSurface(surface);
        return Task.CompletedTask;
    }

    public bool IsAssetLoading(string id) => false;
    public bool IsItemVersionSupported(string itemId) => true;

    private void AddSurface(string? id)
    {
        // Leaves out an empty id, a floor that the catalogue already has and one that can't be
        // found, so repeated calls add nothing twice.
        if (!string.IsNullOrEmpty(id) && catalogue.GetRemoteSurfaceData(id) == null && ItemContentProvider.FindSurface(id) is { } material)
            catalogue.AddRemoteSurfaceMaterial(material);
    }
}

[RootInstaller]
public sealed class HoleGameAssetsInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<ShippedAssets>().AsInterfaces().Single();
}
