/*
 * Splits the hole game's content into two contracts. Through the first, the game reads items,
 * floors, scales and view templates, asking by id where there are many. Through the second, loaded
 * content is handed over, fetched by name and removed again. The records passed to the second hold
 * the same config types that the first returns.
 */
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Engine.Drawing;
using Nelvora.Game.HoleGame.Floor;

namespace Nelvora.Game.HoleGame.Catalogue
{
    /// <summary>The catalogue of items and floors, and the templates of what the hole game shows. Templates are cloned, never shown.</summary>
    public interface IHoleGameConfiguration : ILevelContent
    {
        SceneObject GoalFlyingItem { get; }
        SceneObject ExperienceFlyingItem { get; }
        SceneObject BonusExperienceFlyingItem { get; }
        SceneObject LevelUpFlyingItem { get; }
        SceneObject SizeIncreaseFlyingItem { get; }
        SceneObject TimeAddedFlyingItem { get; }
        SceneObject CoinFlyingItem { get; }
        SceneObject FtueSizeIncreaseFlyingItem { get; }
        SceneObject CrystalCollectedFlyingItem { get; }
        SceneObject CompassItem { get; }
        SceneObject LevelView { get; }
        SceneObject ItemTemplate { get; }
        HoleGameSurfaceDecalItemView DecalItemView { get; }

        /// <summary>The hole's scale at each of its levels.</summary>
        float[] ScaleUpMultiplier { get; }
        float ShrinkItemMultiplier(int minHoleSize, int levelShrinkAmount);
        /// <summary>
        /// Holds ids of items: the lesson about bombs compares them with the ids in the level's
        /// state.
        /// </summary>
        HashSet<string> GetBombs();
        HoleGameItemConfig? GetConfig(string id);
        bool TryGetConfig(string id, out HoleGameItemConfig? config);
        HoleGameItemCachedConfig? GetCachedConfig(string id);
        /// <summary>
        /// Unlike the configs, this can't answer null by its type, so an unknown id doesn't show in
        /// the result. IsSurfaceExist answers that question.
        /// </summary>
        SceneObject GetSurface(string id);
        HoleGameSurfaceMaterialsConfig? GetSurfaceMaterial(string? surfaceMaterialId);
        bool IsItemExist(string id);
        bool IsSurfaceExist(string id);
        HoleGameModularSurfaceItemsConfig? GetModularSurfaceItemsConfig(ModularSurfaceType surfaceType);
        bool TryGetGroupGoalSpriteById(string id, out Sprite? sprite);
        List<SceneObject> WarmupObjects { get; }
    }
}

namespace Modules.HoleGame.Runtime.Interfaces
{
    using Nelvora.Game.HoleGame.Catalogue;

    /// <summary>Takes in what has been loaded, and lets it go.</summary>
    public interface IHoleGameAssetsHolder
    {
        /// <summary>
        /// Null may be passed, so a caller can hand on a failed load unchecked. The record's own
        /// IsValid tells whether config, mesh, materials, colliders and body are all there.
        /// </summary>
        bool TryAddRemoteItem(HoleGameRemoteItemData? item);
        void AddRemoteSurfaceMaterial(HoleGameRemoteSurfaceMaterialData material);
        HoleGameRemoteItemData? GetRemoteItemData(string itemName);
        HoleGameRemoteSurfaceMaterialData? GetRemoteSurfaceData(string surfaceName);
        bool RemoveRemoteItem(string itemName);
        bool RemoveRemoteSurface(string surfaceName);
        HashSet<string> StartupPreloadItemIds { get; }
        HashSet<string> StartupPreloadSurfaceMaterialIds { get; }
    }
}
