/*
 * Finds spots where an item can rest on the board, and turns saved elements back into item states.
 * Both ways of randomizing a position end in FindPlace, which tries random points, then fixed
 * rings, and at last settles for the spawn position of an item of the level. Each point goes
 * through TryPlace, which asks first whether the floor carries the item, then whether it lands on
 * other items, and then casts a sphere down to the ground. The searches share the index set in
 * ItemSurroundings, so two of them must not run on the same instance at once.
 */
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Recovery.Data;
using Nelvora.Engine;
using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Items;

namespace Nelvora.Game.HoleGame.Rules;

/// <summary>All that an item must find room beside.</summary>
public sealed record ItemSurroundings(
    IHoleGameConfiguration Configuration, HoleGameLevelState LevelState, IndexSet DynamicItemsIndices,
    IReadOnlyList<VirtualReadOnlyTransformData> Transforms, InfluenceMap InfluenceMap, ModularSurfaceConnectedData? Surface)
{
    /// <summary>
    /// Scratch space that TryStackOnItems clears and refills on each call. It holds indices into
    /// Transforms and means nothing between calls.
    /// </summary>
    internal IndexSet Nearby { get; } = new();
}

public static partial class HoleGameItemsUtilities
{
    private const int Tries = 20;
    private const float DropHeight = 100;

    /// <summary>
    /// The level bounds are in the mask although a hit on them is refused. Without them the sphere
    /// would pass through and find ground beyond.
    /// </summary>
    private const uint Ground = 1u << BoardLayers.HoleGameLevelBounds | 1u << BoardLayers.HoleGameWorld;

    /// <summary>How far the floor reaches from the middle of the world, along x and along z.</summary>
    public static Vector2 CalculateLevelBounds(Bounds surfaceBounds)
    {
        // A floor from -12 to 8 along x gives 12, because the farther side counts.
        var reach = Vector3.Max(Vector3.Abs(surfaceBounds.Min), Vector3.Abs(surfaceBounds.Max));
        return new Vector2(reach.X, reach.Z);
    }

    /// <summary>Picks a place anywhere on the board, at least this far from a point.</summary>
    public static Vector3 RandomizeItemPosition(
        HoleGameLevelItemState itemState, ItemSurroundings board, Vector3 centerPoint, float minDistance, Vector2 levelBounds) =>
        FindPlace(itemState, board, centerPoint, minDistance, levelBounds.Length(), ringStep: 2);

    /// <summary>
    /// The negative step makes the fallback rings shrink from minRadius towards the point, so they
    /// don't use maxRadius. A minRadius of 3 gives rings at 3, 2 and 1, and one below 1 gives none.
    /// </summary>
    public static Vector3 RandomizeItemPositionAroundPoint(
        HoleGameLevelItemState itemState, ItemSurroundings board, Vector3 centerPoint, float minRadius, float maxRadius) =>
        FindPlace(itemState, board, centerPoint, minRadius, maxRadius, ringStep: -1);

    /// <summary>Finds a place on top of whatever lies there.</summary>
    public static bool TryStackOnItems(Vector3 position, float itemRadius, float itemExtentsY, ItemSurroundings board, out Vector3 stackedPosition)
    {
        // The top starts at negative infinity, so that it is finite only if something overlaps the
        // square.
        var (square, nearby, top) = (GroundArea.Around(position, itemRadius), board.Nearby, float.NegativeInfinity);
        nearby.Clear();
        board.InfluenceMap.Collect(square, nearby);
        // Items that move aren't where the map has them, so they are always checked.
        for (var i = 0; i < board.DynamicItemsIndices.Count; i++)
            nearby.Add(board.DynamicItemsIndices[i]);
        for (var i = 0; i < nearby.Count; i++)
        {
            // The overlap is tested with the box centred on the item's position, while the height
            // comes from the box as it is stored.
            var (place, box) = board.Transforms[nearby[i]];
            if (GroundArea.Of(box with { Center = place }).Overlaps(square))
                top = MathF.Max(top, box.Max.Y);
        }
        // The height of the position that was passed in is replaced: a top of 2 and an extent of
        // 0.5 give 2.5. If nothing lies there, the result is false and the position is zero.
        var isOnItems = float.IsFinite(top);
        stackedPosition = isOnItems ? position with { Y = top + itemExtentsY } : Vector3.Zero;
        return isOnItems;
    }

    /// <summary>
    /// Without a surface this is false. Pieces that are no longer alive are passed over.
    /// </summary>
    public static bool IsPositionOnSurface(Vector3 position, ModularSurfaceConnectedData? surfaceConnectedData) =>
        surfaceConnectedData?.ReachablePoints.Exists(piece => piece.Alive() && piece.IsPointInSurface(position)) == true;

    /// <summary>Restores an item of an interrupted level.</summary>
    public static HoleGameLevelItemState ConvertRecoveryElement(HoleGameRecoveryLevelLayoutElement element) => new(
        element.ItemId ?? "", element.Position, element.Rotation, element.Scale, element.IsGrouped, element.GroupId, element.BlockerDependencyGroupId,
        element.ShrunkAmount, shouldRandomizePosition: false)
    {
        Consumed = element.Consumed,
        // The game may have been closed while it was still in the air.
        ActivatePhysicsOnAwake = element.ActivatePhysicsOnAwake,
        DiffersFromLevelFile = true,
    };

    /// <summary>
    /// Returns a place in every case, but the last resort is checked neither for floor nor for
    /// distance, and it needs at least one item in the level.
    /// </summary>
    private static Vector3 FindPlace(HoleGameLevelItemState item, ItemSurroundings board, Vector3 center, float min, float max, float ringStep)
    {
        // An item without a configuration gets an empty box and is placed like a point.
        var box = CullingHelpers.CalculateBounds(
            board.Configuration.GetCachedConfig(item.Id)?.Bounds ?? default, Vector3.Zero, Quaternion.Identity, item.SpawnScale);
        for (var i = 0; i < Tries; i++)
        {
            if (TryPlace(board, box, center, GameRandom.Shared.Range(0, MathF.Tau), GameRandom.Shared.Range(min, max), out var place))
                return place;
        }
        // Eight directions are tried per ring. From 5 to 10 with a step of 2, the rings are 5, 7
        // and 9. The step must not be 0, or the radius would stay the same.
        for (var radius = min; ringStep > 0 ? radius <= max : radius >= 1; radius += ringStep)
        {
            for (var i = 0; i < 8; i++)
            {
                if (TryPlace(board, box, center, i * MathF.PI / 4, radius, out var place))
                    return place;
            }
        }
        var others = board.LevelState.Items;
        return others[GameRandom.Shared.Range(0, others.Count)].SpawnPosition + Vector3.UnitY * box.Extents.Y;
    }

    /// <summary>Also checks the corners: where a ferry waits, there is no wall to keep a thing from hanging over the water.</summary>
    private static bool StandsOn(ModularSurfaceConnectedData surface, Vector3 place, Vector3 extents) =>
        IsPositionOnSurface(place, surface)
        && Array.TrueForAll(
            [(-1, -1), (1, -1), (-1, 1), (1, 1)],
            ((int X, int Z) corner) => IsPositionOnSurface(place + extents * new Vector3(corner.X, 0, corner.Z), surface));

    private static bool TryPlace(ItemSurroundings board, Bounds box, Vector3 center, float angle, float distance, out Vector3 place)
    {
        var (sin, cos) = MathF.SinCos(angle);
        var candidate = new Vector3(center.X + distance * cos, DropHeight, center.Z + distance * sin);
        // The radius is half the diagonal of the footprint, so it covers the item however it is
        // turned: 3 by 4 gives 2.5. The lift is the way from the box's bottom up to the item's
        // origin.
        var (radius, lift) = (new Vector2(box.Size.X, box.Size.Z).Length() / 2, -box.Min.Y);
        place = default;
        // A surface without reachable points refuses nothing; then the items and the cast decide
        // alone.
        if (board.Surface is { ReachablePoints.Count: > 0 } surface && !StandsOn(surface, candidate, box.Extents))
            return false;
        if (TryStackOnItems(candidate, radius, lift, board, out place))
            return true;
        // The ray runs from 100 above zero to 100 below it.
        var physics = GameHost.Current.Part<PhysicsWorld>();
        if (!physics.SphereCast(candidate, radius, -Vector3.UnitY, 2 * DropHeight, out var hit, Ground)
            || hit.Collider.Layer == BoardLayers.HoleGameLevelBounds)
            return false;
        place = hit.Point + Vector3.UnitY * lift;
        return true;
    }
}
