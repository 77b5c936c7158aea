/*
 * Picks the place where the next jump ends. Once the item has turned, FindTarget tests the
 * attempted direction: TryFindDistance goes through the shares of the distance, and CanLand checks
 * each place for land, shore, other items, ground height and a free path. A success is stored as
 * the validated direction and distance, which the flight reads later. A failure draws a new
 * direction and makes the item turn again, until the retries run out.
 */
using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Movers;
using static Nelvora.Game.HoleGame.Movers.MovingItems;

namespace Modules.HoleGame.Runtime.Commands;

public sealed partial class JumpItemCommand
{
    private const uint Props = 1u << BoardLayers.HoleGameProp,
        Ground = 1u << BoardLayers.HoleGameWorld,
        Border = 1u << BoardLayers.HoleGameLevelBounds;

    /// <summary>If true, the length of each jump is random, too. The direction always is.</summary>
    public bool _useRandomDirection;
    public float _randomDistanceMin = 1, _randomDistanceMax = 3;

    /// <summary>If true, the direction stays within an angle, in degrees, of the base direction.</summary>
    public bool _constrainRandomDirection;
    public Vector3 _baseDirection = Vector3.UnitZ;
    public float _maxAngleDeviation = 45;

    /// <summary>If false, the item hops on the spot.</summary>
    public bool _enableValidation = true;

    /// <summary>If there is no room, these shares of the distance are tried.</summary>
    public float[] _distanceFallbackSteps = [1, 0.75f, 0.5f, 0.25f];
    /// <summary>
    /// Shorter candidates are passed over untested. A total distance of 1.5 gives 1.5, 1.125, 0.75
    /// and 0.375, and the last one is skipped.
    /// </summary>
    public float _minJumpDistance = 0.5f;
    public float _collisionRadiusMultiplier = 1.1f;

    /// <summary>
    /// How far the land must go on behind the landing place, to the left and right of the jump's direction. So jumps lead away from a shore.
    /// </summary>
    public float _shoreDistance;

    /// <summary>
    /// Reused by each overlap query; only the entries below the returned count belong to the latest
    /// one.
    /// </summary>
    private readonly Collider[] _near = new Collider[32];
    /// <summary>
    /// The validated pair is written only on success and may stem from an earlier jump, so
    /// _hasValidTarget must be asked before it is used.
    /// </summary>
    private Vector3 _currentAttemptDirection, _validatedJumpDirection;
    private float _validatedJumpDistance;
    private int _validationRetryCount;
    private bool _hasValidTarget;

    private void FindTarget(HoleGameItemView item)
    {
        _hasValidTarget = TryFindDistance(item, out _validatedJumpDistance);
        if (_hasValidTarget)
        {
            _validatedJumpDirection = _currentAttemptDirection;
            Play(item, _jumpStartScenarioKey);
            TransitionToState(item, Jump);
        }
        else if (++_validationRetryCount < MaxValidationRetries)
        {
            // Rest sets the count to 0 before a search, so at most seven new directions follow the
            // first one. The eighth failure leads to Idle and a full interval of waiting.
            _currentAttemptDirection = RandomDirection();
            TransitionToState(item, JumpState.RotatingToTarget);
        }
        else
            TransitionToState(item, JumpState.Idle);
    }

    private bool TryFindDistance(HoleGameItemView item, out float distance)
    {
        var way = _useForceMode ? BodyPoses.FlatDirection(_currentAttemptDirection) : _currentAttemptDirection;
        // Extents of (1, 2, 2) have a length of 3, which gives a clearance of 3.3 with the default
        // multiplier.
        var clearance = item.GetWorldBounds().Extents.Length() * _collisionRadiusMultiplier;
        foreach (var share in _distanceFallbackSteps)
        {
            // A random length is drawn anew for each share, so the distances needn't shrink from
            // one try to the next.
            distance = share * (_useRandomDirection ? GameRandom.Shared.Range(_randomDistanceMin, _randomDistanceMax) : _totalJumpDistance);
            if (distance >= _minJumpDistance && CanLand(item, item.Body.Position + way * distance, clearance))
                return true;
        }
        distance = 0;
        return false;
    }

    private bool CanLand(HoleGameItemView item, Vector3 place, float clearance)
    {
        // Without a surface view, the comparison with false doesn't hold, so the land and shore
        // checks let the place pass.
        if (_surfaceView?.IsValidPosition(place) == false || IsNearShore(place, place - item.Body.Position) || IsTaken(item, place, clearance))
            return false;
        // The ray runs from 2 above the place to 3 below it, but the ground it meets must lie
        // within 1 of the place's height. That rules out high ledges and deep pits.
        if (!World.Raycast(place + 2 * Vector3.UnitY, -Vector3.UnitY, 5, out var ground, Ground) || MathF.Abs(ground.Point.Y - place.Y) > 1)
            return false;
        var from = item.Body.Position;
        // The sweep starts half a unit above the item and sinks towards the place, so the way
        // points down by the same half unit.
        var way = place - from - 0.5f * Vector3.UnitY;
        return !World.SphereCast(from + 0.5f * Vector3.UnitY, 0.5f * clearance, way, Vector3.Distance(from, place), out _, Border | Props);
    }

    private bool IsNearShore(Vector3 place, Vector3 jump)
    {
        // With a shore distance of 0, both points fall on the place itself, which CanLand has
        // already checked.
        var ahead = _shoreDistance * BodyPoses.FlatDirection(jump);
        bool IsWater(float angle) => _surfaceView?.IsValidPosition(place + Vector3.Transform(ahead, BodyPoses.About(Vector3.UnitY, angle))) == false;
        return IsWater(-45) || IsWater(45);
    }

    private bool IsTaken(HoleGameItemView item, Vector3 place, float clearance)
    {
        for (var i = World.OverlapSphere(place, clearance, _near, Props) - 1; i >= 0; i--)
        {
            if (HoleGameItemView.Of(_near[i]) is { } other && other != item)
                return true;
        }
        return false;
    }

    private bool IsOnGround(Body body)
    {
        var middle = body.Colliders.Count > 0 ? body.Colliders[0].WorldBounds.Center : body.Position;
        return World.Raycast(middle, -Vector3.UnitY, _groundCheckDistance, out _, Ground | Props);
    }

    private Vector3 RandomDirection()
    {
        var spin = GameRandom.Shared.Range(0f, 360f);
        // The result is level: (cos spin, 0, sin spin), so a spin of 90 degrees gives UnitZ.
        if (!_constrainRandomDirection)
            return Vector3.Transform(Vector3.UnitX, BodyPoses.About(Vector3.UnitY, -spin));
        var main = BodyPoses.Direction(_baseDirection);
        var axis = Vector3.Cross(main, Vector3.UnitY);
        // A vertical main direction has no usable cross product with UnitY, so UnitX takes its
        // place.
        if (axis.Length() < 0.001f)
            axis = Vector3.Cross(main, Vector3.UnitX);
        var leaning = Vector3.Transform(
            main, BodyPoses.About(BodyPoses.Direction(axis), GameRandom.Shared.Range(-_maxAngleDeviation, _maxAngleDeviation)));
        // Spinning the leaning vector about the main direction spreads the results over a cone, so
        // they can also point up or down.
        return Vector3.Transform(leaning, BodyPoses.About(main, spin));
    }
}
