/*
 * Create picks the extra scene part of an item by a chain of tests in which the first match wins:
 * an offer's holder, a warning light, nothing, or the full sensor part. Each part carries a Recipe
 * that calls Create again with the same item and bounds. The sensor part ties scenario keys to
 * bursts and sounds, and its bursts go through Raise, which works out the place at the moment they
 * fire.
 */
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.View;
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Look;
using Nelvora.Game.HoleGame.Prizes;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using static Nelvora.Game.Presentation.Scenarios.Steps;

namespace Nelvora.Game.HoleGame.Movers;

/// <summary>
/// Parts that belong to items that move, throw, carry or explode: the sensors with which they notice others, and their dust and lights.
/// </summary>
public static class MoverEffects
{
    private const string Drive = "drive";
    /// <summary>
    /// Margin widens the sensor box by 12 percent in all, 6 on each side, so that it notices others
    /// just before the shapes touch.
    /// </summary>
    private const float Margin = 1.12f, LoadHeight = 0.8f;

    public static SceneObject? Create(ItemDefinition item, Bounds bounds)
    {
        if (item.Offer)
            return new SceneObject("offer") { Recipe = () => Create(item, bounds)! }.With(new HoleGameItemRewardHolder(bounds.Max.Y));
        // This comes before the test for movement, so a bomb that also moves gets only its fuse
        // and light. One that is a grenade too goes on to the tests below.
        if (item is { Bomb: true, Grenade: false })
            return new SceneObject("warning") { Recipe = () => Create(item, bounds)! }.With(new Fuse()).With(WarningLight.OfBomb());
        if (item is { Power: not HoleGameItemPowerType.None, Movement: null })
            return new SceneObject("warning") { Recipe = () => Create(item, bounds)! }.With(WarningLight.OfTrick());
        if (item is { Movement: null, Grenade: false })
            return null;
        // Models look against their z.
        var muzzle = new Vector3(bounds.Center.X, bounds.Max.Y, bounds.Min.Z);
        var effect = new SceneObject("effect") { Recipe = () => Create(item, bounds)! };
        effect.Add(new HoleGameDynamicItemHolder
        {
            BoundsCollider =
                new Collider(new ColliderShape.Box(bounds.Size * Margin), bounds.Center) { IsTrigger = true, Layer = BoardLayers.HoleGameProp },
            SurfaceTrigger = item.Carrier ? effect.Add(LoadOf(bounds)) : null,
            ScenarioMap =
            [
                new KeyScenarioMap { ScenarioKey = "land", Scenario = [Call(() => Raise(effect, Bursts.Dust))] },
                new KeyScenarioMap
                {
                    ScenarioKey = "Explode",
                    Scenario = [Call(() => Raise(effect, Bursts.Explosion)), Meanwhile(Sound(SoundFxType.PlaneExplode))],
                },
                new KeyScenarioMap
                {
                    ScenarioKey = "FireItem",
                    Scenario = [Call(() => Raise(effect, Bursts.Dust, muzzle)), Meanwhile(Sound(SoundFxType.SuperChameleonFireHit))],
                },
            ],
        });
        // Wheels go only to this one rule of movement, and are put on after the holder is in
        // place.
        if (item.Movement == Drive)
            RacerWheels.PutOn(effect);
        return effect;
    }

    /// <summary>Creates the sensor for items that stand on this one, and so ride along.</summary>
    private static HoleGameModularSurfaceTrigger LoadOf(Bounds bounds)
    {
        // The box rests on the item's top: with Extents.Y 1 and the centre at height 1, its middle
        // is at 2.4 and it reaches from 2 to 2.8.
        var place = bounds.Center + Vector3.UnitY * (bounds.Extents.Y + LoadHeight / 2);
        return new HoleGameModularSurfaceTrigger(
            ModularSurfaceType.Carrier,
            new Collider(new ColliderShape.Box(bounds.Size with { Y = LoadHeight }), place) { IsTrigger = true, Layer = BoardLayers.HoleGameWorld });
    }

    /// <summary>
    /// The place is in the item's own space, so a burst follows an item that has moved or turned;
    /// without one it rises at the item's origin.
    /// </summary>
    private static void Raise(SceneObject effect, BoardBurst burst, Vector3 place = default) =>
        GameHost.Current.Part<BoardRenderer>().Effects.Burst(effect.Transform.ToWorld(place), burst, 1);
}
