/*
 * Carries things along the belts, one step per Tick. Initialize supplies the belts and views, and
 * until then, or after Clear, Tick does nothing. Items are taken from the groups' lists, which
 * ConveyorBeltInteractionController keeps up to date, and each is shifted by the direction of the
 * cell beneath it. The hole may touch many cells at once, so their directions are added up and
 * only the sum's direction is used.
 */
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.ModularSurface;
using Modules.HoleGame.Runtime.View;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>Moves the items and the hole along the belts in each frame.</summary>
public sealed class ConveyorBeltPhysicsSyncController
{
    private const float SmallestPush = 0.0001f;

    private List<ConveyorBeltGroupData> _beltGroupsList = [];
    private ConveyorBeltInteractionController? _interactionController;
    private IHoleGameItemsView? _itemsView;
    private IHoleGamePlayerView? _playerView;
    private HoleGameModularSurfaceView? _surfaceView;
    private float _speed;

    public void Initialize(
        IReadOnlyDictionary<int, ConveyorBeltGroupData> beltGroups, ConveyorBeltInteractionController interactionController,
        IHoleGameItemsView? itemsView, IHoleGamePlayerView? playerView, HoleGameModularSurfaceView surfaceView, float speed)
    {
        // The list is a copy, so belts added to the dictionary later aren't moved. The groups in
        // it are shared, so changes to their items are seen.
        _beltGroupsList = [.. beltGroups.Values];
        _interactionController = interactionController;
        _itemsView = itemsView;
        _playerView = playerView;
        _surfaceView = surfaceView;
        _speed = speed;
    }

    public void Clear()
    {
        _beltGroupsList = [];
        _interactionController = null;
        _itemsView = null;
        _playerView = null;
    }

    public void Tick()
    {
        if (_itemsView is not { } itemsView || _surfaceView is not { } floor)
            return;
        // The distance for this frame: a speed of 2 and a frame of 0.02 give 0.04.
        var way = _speed * GameHost.Current.Clock.Delta;
        foreach (var group in _beltGroupsList)
        {
            foreach (var item in group.Items)
            {
                // An item that is listed but lies over a cell outside this belt's directions stays
                // where it is.
                if (itemsView.GetSpawnedItem(item) is { Consumed: false, Body: var body }
                    && group.PathDirections.TryGetValue(floor.GetCoordinatesFromWorldPosition(body.Position), out var path))
                    body.Shift((group.IsCircular ? GetDirectionVector(floor, path, body.Position) : group.DirectionVector) * way);
            }
        }
        ApplyPlayerBeltVelocity(floor, way);
    }

    /// <summary>Returns the direction at a place. In a corner, it turns gradually from the way in to the way out.</summary>
    private static Vector3 GetDirectionVector(HoleGameModularSurfaceView floor, PathDirectionsData path, Vector3 position)
    {
        var outOf = ConveyorBeltUtilities.GetDirectionVector(path.Direction);
        if (!path.IsCorner)
            return outOf;
        // The first cell of an open track counts as a corner without a way in. It then blends a
        // direction with itself, which changes nothing.
        var into = ConveyorBeltUtilities.GetDirectionVector(path.PreviousDirection ?? path.Direction);
        // A proximity of 1 gives the way in, and 0 the way out. The blend isn't normalized, so
        // halfway through a right angle it is only about 0.71 times as long.
        return Vector3.Lerp(outOf, into, Math.Clamp(floor.CalculateProximity(position, path.NextCoordinates, path.PreviousCoordinates), 0, 1));
    }

    /// <summary>
    /// Moves the hole. Its speed doesn't depend on the number of cells that it touches, and belts in opposite directions cancel each other.
    /// </summary>
    private void ApplyPlayerBeltVelocity(HoleGameModularSurfaceView floor, float way)
    {
        if (_interactionController is not { IsPlayerOnBelt: true } touched || _playerView is not { } hole)
            return;
        var push = Vector3.Zero;
        foreach (var group in _beltGroupsList)
        {
            if (!touched.PlayerBeltCoordinatesGroups.TryGetValue(group.GroupId, out var cells))
                continue;
            foreach (var cell in cells)
            {
                if (group.PathDirections.TryGetValue(cell, out var path))
                    push += GetDirectionVector(floor, path, hole.PlayerPosition);
            }
        }
        // Opposite belts can add up to nothing, and normalizing a zero vector would give NaN. The
        // limit applies to the squared length, so it means a length of 0.01.
        if (push.LengthSquared() > SmallestPush)
            hole.SetPlayerPosition(Vector3.Normalize(push) * way);
    }
}
