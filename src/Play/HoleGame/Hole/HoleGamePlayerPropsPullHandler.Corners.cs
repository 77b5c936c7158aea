using System.Numerics;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Movers;
using Nelvora.Game.HoleGame.Signals;

namespace Nelvora.Game.HoleGame.Hole;

public sealed partial class HoleGamePlayerPropsPullHandler
{
    /// <summary>
    /// In radii of the hole: from how far away things come out of a corner, how fast, and how near to the hole's middle they are led.
    /// </summary>
    private const float CornerReach = 1.6f, CornerSpeed = 4, Inside = 0.8f;

    /// <summary>In radii of the hole: how near the middle of a small thing is that the visible rim touches.</summary>
    private const float AtRim = 1.3f;

    /// <summary>A thing that is partly over the hole may also lie a little behind its side: the cosine of the widest angle.</summary>
    private const float BehindSide = -0.5f;

    private readonly Collider[] _aroundHole = new Collider[128];
    private IReadOnlyList<int> _lastGoals = [];

    /// <summary>
    /// A round hole that stays ashore never comes into a corner, and slides on past what lies beside it. So while the finger presses the hole
    /// against the shore, the things there slide in.
    /// </summary>
    private void ReachIntoCorners()
    {
        var asked = playerMovement.MovementAmount;
        playerMovement.IsBeingFed = false;
        if (!playerMovement.IsHeldBack || asked.Length() < Moving || IsMagnetOn || _isReverseMagnetActive)
            return;
        var ahead = BodyPoses.Direction(new Vector3(asked.X, 0, asked.Y));
        var count = GameHost.Current.Part<PhysicsWorld>().OverlapSphere(
            _cachedCenterPosition, CornerReach * _holeRadius, _aroundHole, 1u << BoardLayers.HoleGameProp);
        HoleGameItemView? last = null;
        for (var i = 0; i < count; i++)
        {
            // An item may have several colliders.
            if (ItemOf(_aroundHole[i]) is not { Consumed: false, IsInitialized: true } item || item == last)
                continue;
            last = item;
            if (!IsMissed(item, ahead))
                continue;
            playerMovement.IsBeingFed = true;
            LeadIn(item);
        }
    }

    /// <summary>Nobody likes to come back for a single thing, so the last few goals fall in as soon as the rim touches them.</summary>
    private void TakeLastGoals()
    {
        for (var i = 0; i < _lastGoals.Count && !IsMagnetOn; i++)
        {
            if (itemsView.GetSpawnedItem(_lastGoals[i]) is { Consumed: false, IsInitialized: true } item
                && MaySlideIn(item)
                && CanItemFitThroughHole(item)
                && Flat(item.GetWorldBounds().Center - _cachedCenterPosition).Length() is var way
                && way > Inside * _holeRadius
                && way < AtRim * _holeRadius)
                LeadIn(item);
        }
    }

    private void LeadIn(HoleGameItemView item)
    {
        item.LeaveShore();
        if (item.IsPhysicsActive)
            Lead(item.Body, BodyPoses.Direction(Flat(_cachedCenterPosition - item.GetWorldBounds().Center)) * (CornerSpeed * _holeRadius));
        else
            SignalBus.Get<HoleGameActivateItemPhysicsSignal>().Invoke(item.ItemIndex);
    }

    /// <summary>True if the player steers to the item and may have it, but the borders keep the hole from getting it.</summary>
    private bool IsMissed(HoleGameItemView item, Vector3 ahead)
    {
        var box = item.GetWorldBounds();
        var (way, nearest) =
            (Flat(box.Center - _cachedCenterPosition), Flat(Vector3.Clamp(_cachedCenterPosition, box.Min, box.Max) - _cachedCenterPosition));
        var isPartlyOver = nearest.Length() < Inside * _holeRadius;
        return way.Length() > Inside * _holeRadius && Vector3.Dot(BodyPoses.Direction(way), ahead) > (isPartlyOver ? BehindSide : 0)
            && item is { ShouldIgnoreMagnet: false, HasMovementBehavior: false } && ConfigOf(item)?.IsHarmful != true && CanItemFitThroughHole(item)
            && (isPartlyOver || playerMovement.IsOutOfReach(box.Center));
    }
}
