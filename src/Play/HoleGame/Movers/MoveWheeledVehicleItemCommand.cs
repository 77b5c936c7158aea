/*
 * Drives a physics body by setting its velocity and rotation in each step. Execute first checks
 * whether the vehicle is stuck, then looks for obstacles, and Steer turns the result into
 * _moveInput and _turnInput, which Drive applies. A maneuver runs against the current gear until
 * its timer ends, and then the gear flips. Initialize has to come first, since Execute does
 * nothing without a body.
 */
using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Movers;
using static Nelvora.Game.HoleGame.Movers.MovingItems;

namespace Modules.HoleGame.Runtime.Commands;

/// <summary>Drives an item like a small car: it keeps clear of obstacles and backs out where it is stuck.</summary>
public sealed partial class MoveWheeledVehicleItemCommand : DynamicItemCommand
{
    private const string MultiplierMovementSpeedKey = "dynamicItemsDefaultSpeed";

    /// <summary>
    /// Initialize multiplies this by the common number from the settings, or puts the override in
    /// its place: 3 with a multiplier of 1.5 drives at 4.5. A later change only counts after
    /// another Initialize.
    /// </summary>
    public float _maxSpeed = 3;

    /// <summary>Degrees per second with the wheel turned fully.</summary>
    public float _turnSpeed = 50;

    /// <summary>Kept with the command: a vehicle always drives along its own axis.</summary>
    public bool _useLocalDirection = true;
    public bool _maintainYVelocity = true;
    public float _forwardDetectionDistance = 4.5f, _sideDetectionDistance = 2.5f;

    /// <summary>In degrees from the direction in which it drives.</summary>
    public float _sideSensorAngle = 30;
    public float _rayOriginHeight = 0.3f;

    /// <summary>The layers of obstacles. Without any, the vehicle is blind.</summary>
    public uint _obstacleLayer;

    /// <summary>In seconds.</summary>
    public float _maneuverDuration = 1;
    public float _sideAvoidanceStrength = 1.5f;
    public float _stuckVelocityThreshold = 0.2f, _stuckWaitTime = 1.5f, _recoveryManeuverMultiplier = 1.5f;

    /// <summary>Degrees for each unit of the way.</summary>
    public float _wheelRotationSpeed = 500;
    /// <summary>
    /// Only turns the visible wheels; how fast the vehicle itself turns depends on _turnSpeed.
    /// </summary>
    public float _maxSteerAngle = 30;
    /// <summary>
    /// Steady squares it, so 20 gives a factor of 400, and twice the value pushes four times as
    /// hard.
    /// </summary>
    public float _stabilityStrength = 20;
    public string _overrideMovementSpeedKey = "";

    private Body? _rb;
    private float _totalSpeed, _moveInput, _turnInput, _maneuverTimer, _currentTurnDirection, _stuckTimer;
    /// <summary>
    /// Either 1 or -1, the way of ordinary driving along the body's forward axis.
    /// </summary>
    private int _currentGear = 1;
    private bool _isManeuvering, _itemInRangeHole;

    public float Speed => _maxSpeed;
    public string OverrideMovementSpeedKey => _overrideMovementSpeedKey;

    public override void Initialize(HoleGameItemView itemView, Vector3 startPosition)
    {
        _totalSpeed = Tuned(_maxSpeed, Settings?.MovingItem?.Metadata, MultiplierMovementSpeedKey, _overrideMovementSpeedKey);
        _rb = itemView.Body;
        _rb.CenterOfMass = new Vector3(0, -0.5f, 0);
        _wheelHolder = itemView.SceneObject.GetInChildren<HoleGameWheeledVehicleItemHolder>(includeInactive: true);
        Rest();
    }

    public override void OnEnter(HoleGameItemView itemView) => Rest();
    public override void OnExit(HoleGameItemView itemView)
    {
        _moveInput = 0;
        _turnInput = 0;
        _isManeuvering = false;
    }
    public override void ItemInRangeOnHole() => _itemInRangeHole = true;

    public override void Execute(HoleGameItemView itemView, float deltaTime)
    {
        // The flag holds for one step and must be reported again before the next. Over the hole
        // the body is left to the physics, since Drive would overwrite its sideways speed.
        var isOverHole = _itemInRangeHole;
        _itemInRangeHole = false;
        if (isOverHole || !itemView.IsPhysicsActive || _rb is not { } body)
            return;
        // Judges the last step's input and velocity, so it comes before Steer and Drive change
        // them. If it begins a maneuver, the look ahead is skipped.
        NoticeStuck(body, deltaTime);
        if (!_isManeuvering)
            LookAhead(body);
        Steer(deltaTime);
        Drive(body);
        Steady(body);
        TurnWheels(body, deltaTime);
    }

    private void Rest()
    {
        _isManeuvering = false;
        _maneuverTimer = 0;
        _stuckTimer = 0;
        _currentGear = 1;
        _currentWheelRotation = 0;
    }

    private void NoticeStuck(Body body, float seconds)
    {
        // Any step that isn't stuck sets the timer back to 0, so the wait has to pass without a
        // break. During a maneuver it doesn't count.
        var isStuck = !_isManeuvering && MathF.Abs(_moveInput) > 0.1f && body.Velocity.Length() < _stuckVelocityThreshold;
        _stuckTimer = isStuck ? _stuckTimer + seconds : 0;
        if (_stuckTimer < _stuckWaitTime)
            return;
        BeginManeuver(_maneuverDuration * _recoveryManeuverMultiplier);
        _stuckTimer = 0;
    }

    private void BeginManeuver(float seconds)
    {
        // A running maneuver keeps its time and its side, even if both side rays ask for one in
        // the same step.
        if (_isManeuvering)
            return;
        _isManeuvering = true;
        _maneuverTimer = seconds;
        _currentTurnDirection = GameRandom.Shared.Value > 0.5f ? 1 : -1;
    }

    /// <summary>Drives backwards while the vehicle gets out of the way of an obstacle. Afterwards, it goes on in that direction.</summary>
    private void Steer(float seconds)
    {
        _moveInput = _isManeuvering ? -_currentGear : _currentGear;
        if (!_isManeuvering)
            return;
        _turnInput = _currentTurnDirection;
        _maneuverTimer -= seconds;
        if (_maneuverTimer > 0)
            return;
        _isManeuvering = false;
        // The maneuver already drove against the old gear, so the flip keeps the direction: from
        // gear 1 it drove at -1, and goes on at -1.
        _currentGear = -_currentGear;
    }

    private void Drive(Body body)
    {
        var way = body.Forward() * _moveInput;
        var velocity = _isManeuvering && MeetsKerb(body, way) ? Vector3.Zero : way * _totalSpeed;
        body.Velocity = _maintainYVelocity ? velocity with { Y = body.Velocity.Y } : velocity;
        if (body.Velocity.Length() <= 0.1f)
            return;
        // At full turn this is 50 degrees per second. The sign flips in reverse, as with a real
        // car, and LookAside counts on that.
        var yaw = _turnInput * _turnSpeed * World.FixedStep * (_moveInput < 0 ? -1 : 1);
        body.MoveRotation(body.Rotation * BodyPoses.About(Vector3.UnitY, yaw));
    }
}
