using Modules.HoleGame.Runtime.Controllers;
using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Movers;
using Nelvora.Game.Levels;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.HoleGame.Hole;

/// <summary>One finger anywhere on the board leads the hole, which slides along the board's borders.</summary>
public sealed partial class PlayerTouchMovement : Component, IEachFrame
{
    private const float NoIceLag = 100;

    private IHoleGameSurfaceBlockerController _surfaceBlockerController = null!;
    private ILevelRaycastDetectorController _raycastDetectorController = null!;
    private ILogger _logger = null!;
    private Vector2 _lastMovementAmount;
    private Vector3 _previousPlayerPosition;
    private bool _isMovementDetected;
    private float _currentMudSlowdown = 1, _superBoosterSpeedMultiplier = 1, _currentIceFactor, _currentIceSpeedUp = 1;

    public required FloatingJoystick? Joystick { get; init; }

    /// <summary>The root object of the hole, which is moved.</summary>
    public required Transform? ContentRoot { get; init; }
    public required BodyView? InnerColliderRigidbody { get; init; }

    /// <summary>Turns in the direction in which the hole moves.</summary>
    public required Transform holeRotationHolder { get; init; }
    public ScenarioBase? arrowInScenario { get; set; }
    public ScenarioBase? arrowOutScenario { get; set; }
    public ScenarioBase? superBoosterEffectOnScenario { get; set; }
    public ScenarioBase? superBoosterEffectIdleScenario { get; set; }

    /// <summary>Units per second when the finger asks for full speed.</summary>
    public float Speed { get; private set; } = 5;

    /// <summary>With 1, the hole follows the knob at once.</summary>
    public float Smoothness { get; init; } = 1;
    public float holeRotationSmoothness { get; init; } = 6;
    public float movementThreshold { get; init; } = 0.001f;
    public float FullSpeedThreshold { get; init; } = 0.5f;

    /// <summary>The smaller the value, the longer the hole glides. If it glided for less than a cell, nobody would notice the ice.</summary>
    public float IceMovementFactor { get; private set; } = 1.3f;
    public float IceSpeedUpFactor { get; private set; } = 1.04f;
    public float MudSlowdownFactor { get; init; } = 0.5f;
    public float MudTransitionSpeed { get; init; } = 4;
    public float IceTransitionSpeed { get; init; } = 8;

    /// <summary>The direction that the finger asks for: x to the right, y away from the viewer, with a length of at most 1.</summary>
    public Vector2 MovementAmount { get; set; }
    public bool IsBlocked => _raycastDetectorController.IsBlocked();

    private bool IsOnIce => _surfaceBlockerController.IsPlayerOnIce;
    private bool IsInMud => _surfaceBlockerController.IsPlayerInMud;
    private static float Seconds => GameHost.Current.Clock.Delta;

    [Inject]
    public void Inject(
        IHoleGameSurfaceBlockerController surfaceBlockerController, ILevelRaycastDetectorController raycastDetectorController, ILogger logger) =>
        (_surfaceBlockerController, _raycastDetectorController, _logger) = (surfaceBlockerController, raycastDetectorController, logger);

    public void SetSpeed(float value) => Speed = value;

    /// <summary>A fast hole slides less on ice.</summary>
    public void SetSuperBoosterSpeedMultiplier(float multiplier)
    {
        _superBoosterSpeedMultiplier = multiplier;
        IceSpeedUpFactor = 1.02f;
        IceMovementFactor = 1.9f;
    }

    public void SetSuperBoosterEffectActive(bool active)
    {
        if (_superBoosterSpeedMultiplier > 1)
            (active ? superBoosterEffectOnScenario : superBoosterEffectIdleScenario).ExecuteSafe();
    }

    public void EachFrame()
    {
        var isBlocked = IsBlocked;
        FollowTouches(isBlocked);
        if (isBlocked)
            return;
        if (MovementAmount.Length() < movementThreshold && _lastMovementAmount.Length() < movementThreshold)
            return;
        var movement = DesiredMovement(MovementAmount);
        TurnTowards(movement);
        if (IsOnIce)
            Glide();
        else
        {
            SetPlayerPosition(movement);
            _currentIceFactor = NoIceLag;
            _lastMovementAmount = MovementAmount;
        }
        _previousPlayerPosition = ContentRoot!.Position;
        if (_isMovementDetected)
            return;
        _isMovementDetected = true;
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Invoke();
    }

    protected override void OnWake()
    {
        if (FindFault() is not { } fault)
            return;
        _logger.Error(fault, this);
        Enabled = false;
    }

    protected override void OnEnable()
    {
        if (Joystick is not { } joystick)
            return;
        ResetJoystick();
        joystick.SceneObject.Active = _joystickVisualsEnabled;
    }

    protected override void OnDisable()
    {
        if (!Joystick.Alive())
            return;
        ResetJoystick();
        Joystick.SceneObject.Active = false;
    }

    /// <summary>Returns which required part is missing, if any.</summary>
    private string? FindFault()
    {
        if (Joystick == null)
            return "The floating joystick is not assigned.";
        canvasRectTransform ??= SceneObject.GetInParents<Canvas>(includeInactive: true)?.Transform as RectTransform;
        if (canvasRectTransform == null)
            return "The canvas's rectangle is neither assigned nor found.";
        if (ContentRoot == null)
            return "The player's root is not assigned.";
        if (InnerColliderRigidbody == null)
            return "The inner collider's rigid body is not assigned.";
        return Joystick.SceneObject.GetInParents<Canvas>(includeInactive: true) == null ? "Joystick must be placed within a Canvas." : null;
    }

    private Vector3 DesiredMovement(Vector2 input)
    {
        var way = new Vector3(input.X, 0, input.Y);
        var (straight, size) = (BodyPoses.Direction(way), input.Length());
        // Near its middle, the joystick also controls the speed. From FullSpeedThreshold on, the hole is at full speed.
        var blend = size < FullSpeedThreshold && FullSpeedThreshold > 0
            ? Vector3.Lerp(way, straight, Math.Clamp(size / FullSpeedThreshold, 0, 1))
            : straight;
        _currentMudSlowdown += ((IsInMud ? MudSlowdownFactor : 1) - _currentMudSlowdown) * Share(MudTransitionSpeed);
        _currentIceSpeedUp += ((IsOnIce ? IceSpeedUpFactor : 1) - _currentIceSpeedUp) * Share(IceTransitionSpeed);
        return blend * (Seconds * _superBoosterSpeedMultiplier * Speed * _currentMudSlowdown * _currentIceSpeedUp);
    }

    /// <summary>On ice, the hole reacts late. A border ends its glide in that direction.</summary>
    private void Glide()
    {
        _currentIceFactor += (IceMovementFactor - _currentIceFactor) * Share(IceTransitionSpeed);
        _lastMovementAmount += (MovementAmount - _lastMovementAmount) * Share(_currentIceFactor);
        SetPlayerPosition(DesiredMovement(_lastMovementAmount));
        var place = ContentRoot!.Position;
        if (place.X == _previousPlayerPosition.X)
            _lastMovementAmount.X = MovementAmount.X;
        if (place.Z == _previousPlayerPosition.Z)
            _lastMovementAmount.Y = MovementAmount.Y;
    }

    private void TurnTowards(Vector3 movement)
    {
        var way = BodyPoses.Direction(movement);
        var goal = way == Vector3.Zero ? Quaternion.Identity : Angles.Look(way, Vector3.UnitY);
        holeRotationHolder.Rotation = Quaternion.Slerp(holeRotationHolder.Rotation, goal, Share(holeRotationSmoothness));
    }

    private static float Share(float rate) => Math.Clamp(rate * Seconds, 0, 1);
}
