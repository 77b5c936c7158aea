/*
 * Decides when a step of an item's movement ends, by the one condition that dynamicItemTriggerType
 * selects. DynamicItemsHandler calls Initialize when it enters a step and then Evaluate once in
 * each physics step, after the command has moved the item; true sends it on to the next step.
 * Time, distance and collisions are gathered in private fields, so Evaluate changes state, and a
 * second call in the same physics step would count the time twice.
 */
using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Items;

namespace Modules.ContentBlocks.Runtime;

/// <summary>
/// The last arm of Evaluate uses TimeElapsed and Always as the lower and upper bound, so a value
/// added past Always yields false until that bound moves too.
/// </summary>
public enum DynamicItemTriggerType
{
    TimeElapsed = 0,
    DistanceTraveled = 1,
    CollisionDetected = 2,
    BeforeCollision = 3,
    ReachedPosition = 4,
    Grounded = 5,
    Always = 6,
}

/// <summary>Tells when a step of a moving item is over.</summary>
public sealed class DynamicItemTriggerEvaluator
{
    public DynamicItemTriggerType dynamicItemTriggerType;

    /// <summary>In seconds.</summary>
    public float timeThreshold = 2;
    public float distanceThreshold = 10;

    /// <summary>One bit for each layer that is an obstacle.</summary>
    public uint collisionLayers = uint.MaxValue;
    public float raycastDistance = 1;
    public bool useBoxCast = true;
    public float boxSizeMultiplier = 1;
    public Vector3 targetPosition;
    public float positionThreshold = 0.5f, groundedVelocityThreshold = 0.5f;

    /// <summary>Saved with the rule, but not used: only the item's speed decides whether it has landed.</summary>
    public float groundCheckDistance = 0.2f;
    public uint groundLayers = uint.MaxValue;

    private float _elapsedTime, _traveledDistance;
    private Vector3 _lastPosition;
    private bool _hasCollided;

    /// <param name="seconds">How long the step has already lasted.</param>
    public void Initialize(HoleGameItemView itemView, float seconds = 0)
    {
        Reset();
        // Has to follow Reset, which clears it. With a threshold of 2 and 1.5 seconds already
        // done, the step lasts another 0.5 seconds.
        _elapsedTime = seconds;
        _lastPosition = itemView.Body.Position;
    }

    public void Reset()
    {
        _elapsedTime = 0;
        _traveledDistance = 0;
        _hasCollided = false;
    }

    /// <summary>
    /// A shallow copy is enough because all fields are plain values. The progress is cleared, so a
    /// copy must go through Initialize before it measures distance.
    /// </summary>
    public DynamicItemTriggerEvaluator Clone()
    {
        var copy = (DynamicItemTriggerEvaluator)MemberwiseClone();
        copy.Reset();
        copy._lastPosition = default;
        return copy;
    }

    public bool Evaluate(HoleGameItemView itemView, float deltaTime, bool collisionThisFrame) => dynamicItemTriggerType switch
    {
        DynamicItemTriggerType.TimeElapsed => (_elapsedTime += deltaTime) >= timeThreshold,
        DynamicItemTriggerType.DistanceTraveled => Travel(itemView) >= distanceThreshold,
        DynamicItemTriggerType.CollisionDetected => _hasCollided |= collisionThisFrame,
        DynamicItemTriggerType.BeforeCollision => IsObstacleAhead(itemView),
        DynamicItemTriggerType.ReachedPosition => Vector3.Distance(itemView.Body.Position, targetPosition) <= positionThreshold,
        DynamicItemTriggerType.Grounded => itemView.Body.Velocity.Length() < groundedVelocityThreshold,
        DynamicItemTriggerType.Always => true,
        < DynamicItemTriggerType.TimeElapsed or > DynamicItemTriggerType.Always => false,
    };

    /// <summary>
    /// Adds up the path, not the distance from the start: 5 units forth and 5 back make 10.
    /// </summary>
    private float Travel(HoleGameItemView itemView)
    {
        var place = itemView.Body.Position;
        _traveledDistance += Vector3.Distance(_lastPosition, place);
        _lastPosition = place;
        return _traveledDistance;
    }

    /// <summary>Items drive backwards along their own z.</summary>
    private bool IsObstacleAhead(HoleGameItemView itemView)
    {
        var physics = GameHost.Current.Part<PhysicsWorld>();
        var (turn, place) = (itemView.Body.Rotation, itemView.Body.Position);
        var ahead = -Vector3.Transform(Vector3.UnitZ, turn);
        if (!useBoxCast)
            return physics.Raycast(place, ahead, raycastDistance, out _, collisionLayers);
        var box = itemView.GetWorldBounds();
        // A thin slab; boxSizeMultiplier changes only its width and height. With Extents.Z at 0.5
        // its middle starts 0.6 ahead, so it spans 0.5 to 0.7 and begins just outside the item's
        // own box.
        var half = (box.Extents * boxSizeMultiplier) with { Z = 0.1f };
        return physics.BoxCast(box.Center + ahead * (box.Extents.Z + 0.1f), half, turn, ahead, raycastDistance, out _, collisionLayers);
    }
}
