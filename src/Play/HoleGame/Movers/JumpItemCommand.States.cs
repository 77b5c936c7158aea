/*
 * Runs a jump as a state machine. Run advances the current state by one tick, and
 * TransitionToState clears the progress and does what the new state needs on entry, such as
 * starting a flight or giving the push. A validated jump goes from Idle through turning and target
 * search into the air, then through the delay after landing back to Idle. An item that leans too
 * far is first stood up. The states share _stateProgress and _stateDuration, so only one of them
 * can use these at a time.
 */
using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Movers;
using static Nelvora.Game.HoleGame.Movers.MovingItems;

namespace Modules.HoleGame.Runtime.Commands;

/// <summary>
/// The numbers don't follow the course of a jump: RotatingToTarget comes before FindingTarget.
/// </summary>
public enum JumpState
{
    Idle = 0,
    FindingTarget = 1,
    RotatingToTarget = 2,
    JumpingKinematic = 3,
    JumpingForce = 4,
    WaitingForLanding = 5,
    PostLandingDelay = 6,
    RestoringUpright = 7,
}

public sealed partial class JumpItemCommand
{
    private const int MaxValidationRetries = 8;

    /// <summary>In seconds.</summary>
    private const float LongestFlight = 10, ShortestFlight = 0.1f, LongestRecovery = 2;

    private JumpState _currentJumpState;
    /// <summary>
    /// Progress is in seconds, except in RotatingToTarget, where it is a share from 0 to 1.
    /// </summary>
    private float _stateProgress, _stateDuration;
    private Vector3 _jumpStartPosition, _jumpTargetPosition;
    private Quaternion _rotationStart, _rotationTarget;

    private JumpState Jump => _useForceMode ? JumpState.JumpingForce : JumpState.JumpingKinematic;

    private void Run(HoleGameItemView item, float seconds)
    {
        switch (_currentJumpState)
        {
            case JumpState.Idle: Rest(item, seconds); break;
            case JumpState.FindingTarget: FindTarget(item); break;
            case JumpState.RotatingToTarget: TurnToTarget(item, seconds); break;
            case JumpState.JumpingKinematic: Fly(item, seconds); break;
            // The push was given on entry, so this state only lasts until the next Run.
            case JumpState.JumpingForce when _waitForLanding: TransitionToState(item, JumpState.WaitingForLanding); break;
            case JumpState.JumpingForce: Land(item); break;
            case JumpState.WaitingForLanding: AwaitLanding(item, seconds); break;
            case JumpState.PostLandingDelay: Recover(item, seconds); break;
            case JumpState.RestoringUpright: StandUp(item, seconds); break;
        }
    }

    private void TransitionToState(HoleGameItemView item, JumpState newState)
    {
        _currentJumpState = newState;
        // The reset must come before the switch, because the entry steps set the duration of their
        // state.
        _stateProgress = 0;
        _stateDuration = 0;
        switch (newState)
        {
            case JumpState.RotatingToTarget: BeginTurn(item.Body); break;
            case JumpState.JumpingKinematic: BeginFlight(item); break;
            case JumpState.JumpingForce: PushOff(item); break;
            case JumpState.WaitingForLanding: _stateDuration = LongestFlight; break;
            case JumpState.PostLandingDelay: _stateDuration = _delayAfterLand; break;
            case JumpState.Idle or JumpState.FindingTarget or JumpState.RestoringUpright: break;
        }
    }

    private void Rest(HoleGameItemView item, float seconds)
    {
        if (!item.Body.IsUpright())
        {
            TransitionToState(item, JumpState.RestoringUpright);
            return;
        }
        // Time counts only here, so turning, flight and landing delay come on top of the interval.
        // With the defaults and no multiplier, a hop on the spot repeats after about 1.5 + 0.8 +
        // 0.5 = 2.8 seconds.
        _timeSinceLastJump += seconds;
        if (_timeSinceLastJump < _totalJumpInterval)
            return;
        _timeSinceLastJump = 0;
        _validationRetryCount = 0;
        if (_enableValidation)
            _currentAttemptDirection = RandomDirection();
        TransitionToState(item, _enableValidation ? JumpState.RotatingToTarget : Jump);
    }

    private void BeginTurn(Body body)
    {
        var way = BodyPoses.FlatDirection(_currentAttemptDirection);
        _rotationStart = body.Rotation;
        // A vertical direction has no heading, so the item keeps its rotation and the turn takes
        // no time.
        _rotationTarget = way == Vector3.Zero ? _rotationStart : Angles.Look(-way, Vector3.UnitY);
        // The default speed of 5 means 225 degrees per second, so half a turn takes 0.8 seconds.
        _stateDuration = BodyPoses.AngleBetween(_rotationStart, _rotationTarget) / (_rotationSpeed * 45);
    }

    private void TurnToTarget(HoleGameItemView item, float seconds)
    {
        // A duration of 0 makes the progress infinite, which ends the turn within this tick.
        _stateProgress += seconds / _stateDuration;
        item.Body.Rotation = _stateProgress < 1 ? Quaternion.Slerp(_rotationStart, _rotationTarget, _stateProgress) : _rotationTarget;
        if (_stateProgress >= 1)
            TransitionToState(item, JumpState.FindingTarget);
    }

    private void BeginFlight(HoleGameItemView item)
    {
        _jumpStartPosition = _jumpTargetPosition = item.Body.Position;
        // Without a valid target, start and target are the same, and the item hops on the spot.
        if (_hasValidTarget)
            _jumpTargetPosition += _validatedJumpDirection * _validatedJumpDistance;
        _stateDuration = _jumpDuration;
        Play(item, _jumpInAirScenarioKey);
    }

    private void Fly(HoleGameItemView item, float seconds)
    {
        _stateProgress += seconds;
        var share = Math.Clamp(_stateProgress / _stateDuration, 0, 1);
        var place = Vector3.Lerp(_jumpStartPosition, _jumpTargetPosition, Math.Clamp(_jumpCurve.Evaluate(share), 0, 1));
        // The height comes from the sine alone and replaces that of the target. With a height of 3
        // and a duration of 0.8, the item is 3 up after 0.4 seconds and back at its starting
        // height at the end.
        item.Body.MovePosition(place with { Y = _jumpStartPosition.Y + MathF.Sin(share * MathF.PI) * _jumpHeight });
        if (_stateProgress >= _stateDuration)
            Land(item);
    }

    private void PushOff(HoleGameItemView item)
    {
        _jumpStartPosition = item.Body.Position;
        var gravity = MathF.Abs(World.Gravity.Y);
        // This is the launch speed that just reaches the jump height: with a gravity of 10 and a
        // height of 3, the root of 60, about 7.7.
        var push = Vector3.UnitY * MathF.Sqrt(2 * gravity * _jumpHeight);
        // Rise and fall take equally long, so the distance is divided by twice the time of the
        // fall. In the same example, that is about 1.55 seconds, and a distance of 2 needs a speed
        // of about 1.3.
        if (_hasValidTarget && _validatedJumpDistance > 0)
            push += BodyPoses.FlatDirection(_validatedJumpDirection) * _validatedJumpDistance / (2 * MathF.Sqrt(2 * _jumpHeight / gravity));
        push *= _jumpForceMultiplier;
        Play(item, _jumpInAirScenarioKey);
        item.Body.AddForce(_forceMode is ForceMode.Force or ForceMode.Acceleration ? push * item.Body.Mass : push, _forceMode);
    }

    private void AwaitLanding(HoleGameItemView item, float seconds)
    {
        _stateProgress += seconds;
        // Right after the push, the item may still be slow and near the ground, which would pass
        // for a landing without the shortest flight.
        var isSlow = _stateProgress >= ShortestFlight && item.Body.Velocity.Length() < _landingVelocityThreshold;
        // An item can also be slow at the top of its jump, hence the ground check. The time limit
        // ends a flight that never meets both conditions.
        if (_stateProgress >= _stateDuration || (isSlow && IsOnGround(item.Body)))
            Land(item);
    }

    private void Land(HoleGameItemView item)
    {
        Play(item, _jumpLandScenarioKey);
        TransitionToState(item, JumpState.PostLandingDelay);
    }

    private void Recover(HoleGameItemView item, float seconds)
    {
        _stateProgress += seconds;
        if (_stateProgress < _stateDuration)
            return;
        Play(item, _idleScenarioKey);
        TransitionToState(item, JumpState.Idle);
    }

    private void StandUp(HoleGameItemView item, float seconds)
    {
        _stateProgress += seconds;
        var (body, upright) = (item.Body, item.Body.Upright());
        // Each tick covers a share of the angle that is left: 5 * 0.02 is a tenth. The steps get
        // smaller and smaller, so the last degree is set outright.
        var rotation = Quaternion.Slerp(body.Rotation, upright, MathF.Min(_rotationSpeed * seconds, 1));
        var isDone = _stateProgress >= LongestRecovery || BodyPoses.AngleBetween(rotation, upright) < 1;
        body.Rotation = isDone ? upright : rotation;
        if (isDone)
            TransitionToState(item, JumpState.Idle);
    }
}
