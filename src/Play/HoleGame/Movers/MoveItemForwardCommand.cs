/*
 * Drives an item along a direction that is fixed when the step begins. Initialize works out the
 * speed and resets the memory of the ground, and OnEnter takes the direction anew. Each Execute
 * passes the wanted movement through OnGround, which alters it on ice or in mud, then moves the
 * body and turns it upright. A flag from ItemInRangeOnHole makes one Execute leave the body alone.
 */
using Modules.HoleGame.Runtime.Controllers;
using Nelvora.Core.StartUp;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Movers;
using static Nelvora.Game.HoleGame.Movers.MovingItems;

namespace Modules.HoleGame.Runtime.Commands;

/// <summary>Pushes an item along a straight line; it slides on ice and labours in mud.</summary>
public sealed partial class MoveItemForwardCommand : DynamicItemCommand
{
    /// <summary>
    /// HoleGameDynamicController reports speeds with the same name, so both must change together.
    /// </summary>
    private const string MultiplierMovementSpeedKey = "dynamicItemsDefaultSpeed";

    public float _speed = 3;

    /// <summary>If true, the item moves where it looks when the step begins, and otherwise in the world's direction.</summary>
    public bool _useLocalDirection = true;
    public Vector3 _worldDirection = Vector3.UnitZ;
    public bool _rotateToDirection = true;

    /// <summary>In degrees per second.</summary>
    public float _rotationSpeed = 180;

    /// <summary>If true, the item gets a speed. Otherwise, its position is changed.</summary>
    public bool _useRigidbodyVelocity = true;

    /// <summary>If true, the item keeps falling while it moves.</summary>
    public bool _maintainYVelocity = true;
    public float _uprightSpeed = 5;
    public string _overrideMovementSpeedKey = "", _moveScenarioKey = "";

    private IHoleGameSurfaceBlockerController? _surfaceController;
    private Vector3 _moveDirection;
    private float _totalSpeed;
    private bool _itemInRangeHole;

    /// <summary>
    /// The untuned speed; the controller applies the multiplier itself when it reports.
    /// </summary>
    public float Speed => _speed;
    public string OverrideMovementSpeedKey => _overrideMovementSpeedKey;

    public override void Initialize(HoleGameItemView itemView, Vector3 startPosition)
    {
        _surfaceController = ServiceLocator.Get<IHoleGameSurfaceBlockerController>();
        _totalSpeed = Tuned(_speed, Settings?.MovingItem?.Metadata, MultiplierMovementSpeedKey, _overrideMovementSpeedKey);
        _moveDirection = DirectionOf(itemView);
        // Sets full grip and neutral factors, which the first step on ice or in mud starts from.
        ForgetGround(Vector3.Zero);
        _previousPosition = startPosition;
    }

    public override void OnEnter(HoleGameItemView itemView)
    {
        _moveDirection = DirectionOf(itemView);
        Play(itemView, _moveScenarioKey);
    }

    public override void ItemInRangeOnHole() => _itemInRangeHole = true;

    public override void Execute(HoleGameItemView itemView, float deltaTime)
    {
        var isOverHole = _itemInRangeHole;
        // Cleared before the early return, so that a flag raised while physics is off doesn't hold
        // the item back later.
        _itemInRangeHole = false;
        if (isOverHole || !itemView.IsPhysicsActive)
            return;
        var body = itemView.Body;
        var movement = OnGround(itemView, _moveDirection * _totalSpeed, deltaTime);
        // A velocity is per second and is set as it is, while a position needs the share of this
        // tick: a speed of 3 over 0.02 seconds moves the item by 0.06.
        if (_useRigidbodyVelocity)
            body.Velocity = _maintainYVelocity ? movement with { Y = body.Velocity.Y } : movement;
        else
            body.MovePosition(body.Position + movement * deltaTime);
        var rotation = Quaternion.Slerp(body.Rotation, body.Upright(), MathF.Min(World.FixedStep * _uprightSpeed, 1));
        // A direction of nearly zero length has no heading to turn to. Otherwise the turn builds
        // on the righted rotation, by at most 3.6 degrees in a tick of 0.02 seconds at the default
        // speed.
        if (_rotateToDirection && _moveDirection.LengthSquared() >= 1e-10f)
            rotation = BodyPoses.TurnTowards(rotation, Angles.Look(_moveDirection, Vector3.UnitY), _rotationSpeed * deltaTime);
        body.MoveRotation(rotation);
    }

    /// <summary>
    /// The local direction has length 1, but the world direction keeps the length it has, so (0, 0,
    /// 2) doubles the speed.
    /// </summary>
    private Vector3 DirectionOf(HoleGameItemView itemView) => _useLocalDirection ? -itemView.Body.Forward() : _worldDirection;
}
