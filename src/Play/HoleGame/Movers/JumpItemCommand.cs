/*
 * Holds the settings of a hopping item and the calls that drive it. Initialize must come first,
 * since it looks up the surface and works out the interval and distance that the jump uses.
 * OnEnter starts from rest, Execute then advances the state machine tick by tick, and OnExit
 * breaks off whatever is under way. ItemInRangeOnHole raises a flag that makes the next Execute
 * hold the jump back.
 */
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.ModularSurface;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Items;
using static Nelvora.Game.HoleGame.Movers.MovingItems;

namespace Modules.HoleGame.Runtime.Commands;

/// <summary>Lets an item hop from place to place. It looks for a free place first and turns its face there.</summary>
public sealed partial class JumpItemCommand : DynamicItemCommand
{
    /// <summary>
    /// HoleGameDynamicController reports with the same two names, so they must change together.
    /// </summary>
    private const string MultiplierJumpIntervalKey = "dynamicItemsDefaultJumpInterval";
    private const string MultiplierJumpDistanceKey = "dynamicItemsDefaultJumpDistance";

    public float _jumpHeight = 3;

    /// <summary>In seconds.</summary>
    public float _jumpDuration = 0.8f, _interval = 1.5f;
    public float _horizontalDistance = 2;
    /// <summary>
    /// Maps the share of the flight time to the share of the way; the height doesn't depend on it.
    /// </summary>
    public AnimationCurve _jumpCurve = AnimationCurve.EaseInOut(0, 0, 1, 1);

    /// <summary>If true, the item is pushed instead of following a path.</summary>
    public bool _useForceMode;
    public float _jumpForceMultiplier = 1.5f;
    public ForceMode _forceMode = ForceMode.Impulse;
    public bool _waitForLanding = true;

    /// <summary>Kept with the command; nothing steers an item in the air.</summary>
    public bool _allowMidAirControl;
    public float _groundCheckDistance = 0.2f, _landingVelocityThreshold = 0.5f;

    /// <summary>In seconds.</summary>
    public float _delayAfterLand = 0.5f;
    /// <summary>
    /// Used in two ways: times 45 it gives degrees per second for the turn to a target, and when
    /// standing up it is the share of the remaining angle per second.
    /// </summary>
    public float _rotationSpeed = 5;
    public string _overrideJumpIntervalKey = "", _overrideJumpDistanceKey = "";
    public string _idleScenarioKey = "", _jumpStartScenarioKey = "", _jumpInAirScenarioKey = "", _jumpLandScenarioKey = "";

    private HoleGameModularSurfaceView? _surfaceView;
    private float _totalJumpInterval, _totalJumpDistance, _timeSinceLastJump;
    private bool _itemInRangeHole;

    /// <summary>
    /// These give the untuned numbers. The controller applies the multiplier itself, so the totals
    /// would count it twice.
    /// </summary>
    public float Interval => _interval;
    public float HorizontalDistance => _horizontalDistance;
    public string OverrideJumpIntervalKey => _overrideJumpIntervalKey;
    public string OverrideJumpDistanceKey => _overrideJumpDistanceKey;

    public override void Initialize(HoleGameItemView itemView, Vector3 startPosition)
    {
        // May be null; then the jump is chosen without the land and shore checks.
        _surfaceView = ServiceLocator.Get<IHoleGameController>()?.LevelView?.SurfaceView.ModularSurfaceView;
        var numbers = Settings?.JumpingItem?.Metadata;
        _totalJumpInterval = Tuned(_interval, numbers, MultiplierJumpIntervalKey, _overrideJumpIntervalKey);
        _totalJumpDistance = Tuned(_horizontalDistance, numbers, MultiplierJumpDistanceKey, _overrideJumpDistanceKey);
    }

    public override void OnEnter(HoleGameItemView itemView)
    {
        Play(itemView, _idleScenarioKey);
        // Forgets the target of an earlier run, so that a jump without validation stays on the
        // spot.
        _hasValidTarget = false;
        _timeSinceLastJump = 0;
        TransitionToState(itemView, JumpState.Idle);
    }

    public override void OnExit(HoleGameItemView itemView)
    {
        TransitionToState(itemView, JumpState.Idle);
        Play(itemView, _idleScenarioKey);
    }

    public override void ItemInRangeOnHole() => _itemInRangeHole = true;

    public override void Execute(HoleGameItemView itemView, float deltaTime)
    {
        if (!_itemInRangeHole)
        {
            Run(itemView, deltaTime);
            return;
        }
        // The flag holds for one tick and must be raised again to keep the item back.
        _itemInRangeHole = false;
        // At rest or in the landing delay, the timers merely pause. Any other state is given up,
        // and a flight along a path stops where it is.
        if (_currentJumpState is not (JumpState.Idle or JumpState.PostLandingDelay))
            TransitionToState(itemView, JumpState.Idle);
    }
}
