/*
 * Registers one object pool for flying notes and compass targets, and lets other code add further
 * kinds to it by id while the game runs. InitializePool runs on the loading signal that
 * InitializeAsync listens for; until then the two Try methods change nothing and return false.
 * DeinitializeAsync removes the pool again by its name.
 */
using Core.ObjectPool;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>The pool of effects and notes, which all levels share.</summary>
public sealed partial class HoleGameController
{
    private const string Pool = "HoleGamePool";

    private ObjectPoolContext<SceneObject>? _poolContext;

    public bool TryAddPoolElement(string id, Component element)
    {
        // Three instances are asked for at the start, where the fixed elements below range from 0
        // to 30.
        _poolContext?.AddPoolElement(Element(id, element, 3));
        // Tells whether the pool was registered; what became of the element itself isn't reported.
        return _poolContext != null;
    }

    public bool TryRemovePoolElement(string id)
    {
        _poolContext?.RemovePoolType(id);
        return _poolContext != null;
    }

    private void InitializePool() => _poolContext = objectPool.Register(new ObjectPoolConfiguration<SceneObject>
    {
        Id = Pool,
        PoolIsWarmOnStart = true,
        ActivateOnGet = true,
        PoolElements =
        [
            Element("FlyingItem", configuration.GoalFlyingItem, 30),
            Element("ExperienceFlyingItem", configuration.ExperienceFlyingItem, 30),
            Element("BonusExperienceFlyingItem", configuration.BonusExperienceFlyingItem, 10),
            Element("LevelUpFlyingNotificationItem", configuration.LevelUpFlyingItem, 4),
            Element("FtueLevelUpFlyingNotificationItem", configuration.FtueSizeIncreaseFlyingItem, 0),
            Element("SizeIncreaseFlyingItem", configuration.SizeIncreaseFlyingItem, 3),
            Element("TimeAddedFlyingItem", configuration.TimeAddedFlyingItem, 3),
            Element("CoinFlyingItem", configuration.CoinFlyingItem, 2),
            Element("CompassUITarget", configuration.CompassItem, 10),
            Element("CrystalCollectedFlyingItem", configuration.CrystalCollectedFlyingItem, 10),
        ],
    });

    private static ObjectPoolElement<SceneObject> Element(string id, SceneObject template, int amount) =>
        new() { id = id, Template = template, InitialAmount = amount };
}
