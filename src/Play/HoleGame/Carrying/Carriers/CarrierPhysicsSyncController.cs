/*
 * Carries loads along by comparing each carrier's present pose with the one stored in its group.
 * Initialize receives the live dictionary of the interaction controller, so groups added or
 * removed there count from the next Tick without another call. Before Initialize and after Clear,
 * Tick does nothing. Items with inactive physics are placed directly, active ones go through
 * MoveBy and TurnBy.
 */
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Physics;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>Moves the load of each carrier as the carrier has moved since the last frame.</summary>
public sealed class CarrierPhysicsSyncController
{
    /// <summary>
    /// SmallestMove is compared with a squared length, so it stands for a shift of 0.00001. NoTurn
    /// is the W of a quaternion, the cosine of half the angle: about 0.16 degrees.
    /// </summary>
    private const float SmallestMove = 1e-10f, NoTurn = 0.999999f, WidestTurn = 90, Sinking = -0.3f;

    private Dictionary<int, CarrierGroupData>? _carrierGroups;
    private CarrierInteractionController? _interactionController;
    private IHoleGameItemsView? _itemsView;

    public void Initialize(
        Dictionary<int, CarrierGroupData> carrierGroups,
        CarrierInteractionController interactionController, IHoleGameItemsView itemsView) =>
        (_carrierGroups, _interactionController, _itemsView) = (carrierGroups, interactionController, itemsView);

    public void Tick()
    {
        if (_carrierGroups == null || _interactionController == null || _itemsView == null)
            return;
        foreach (var group in _carrierGroups.Values)
            SyncItemsPhysics(group, _interactionController, _itemsView);
    }

    public void Clear()
    {
        _carrierGroups = null;
        _interactionController = null;
        _itemsView = null;
    }

    private static void SyncItemsPhysics(CarrierGroupData group, CarrierInteractionController interactionController, IHoleGameItemsView itemsView)
    {
        // A carrier that is consumed, kinematic or not spawned keeps its stored pose, so the next
        // pass that gets beyond this check covers the whole shift since then.
        if (itemsView.GetSpawnedItem(group.CarrierItemIndex) is not { Consumed: false, Body: { Kind: not BodyKind.Kinematic } carrier })
            return;
        // The carrier is tipping into the hole. Its load falls freely from now on, into the hole or beside it.
        if (carrier.Position.Y < Sinking)
        {
            foreach (var item in interactionController.GetItemsInCarrierGroup(group.GroupId))
                itemsView.ClearItemFromCarrier(item);
            return;
        }
        var (way, turn) = (carrier.Position - group.LastPosition, Quaternion.Inverse(group.LastRotation) * carrier.Rotation);
        // Stored before the tests below, so a move or turn that they drop isn't made up for later.
        group.LastPosition = carrier.Position;
        group.LastRotation = carrier.Rotation;
        if (way.LengthSquared() < SmallestMove && turn.W > NoTurn)
            return;
        // If the carrier is thrown about, its load doesn't turn with it.
        if (AngleOf(turn) >= WidestTurn)
            turn = Quaternion.Identity;
        foreach (var item in interactionController.GetItemsInCarrierGroup(group.GroupId))
        {
            if (item != group.CarrierItemIndex && itemsView.GetSpawnedItem(item) is { Consumed: false, IsPhysicsActive: false, Body: var resting })
            {
                resting.Position = resting.Position + way;
                resting.Rotation = turn * resting.Rotation;
            }
        }
        foreach (var item in interactionController.GetGroupItemsOnCarrier(group.GroupId) ?? [])
        {
            if (itemsView.GetSpawnedItem(item) is not { Consumed: false, IsPhysicsActive: true, Body: var loose })
                continue;
            loose.MoveBy(way);
            loose.TurnBy(turn);
        }
    }

    /// <summary>In degrees.</summary>
    private static float AngleOf(Quaternion turn)
    {
        // A quaternion and its negative are the same rotation, hence the absolute value. A W of
        // 0.5 gives 2 * acos(0.5), or 120 degrees, which is above WidestTurn.
        var w = MathF.Min(MathF.Abs(turn.W), 1);
        return w > NoTurn ? 0 : 2 * MathF.Acos(w) * 57.29578f;
    }
}
