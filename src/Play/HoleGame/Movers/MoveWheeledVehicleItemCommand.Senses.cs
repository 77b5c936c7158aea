/*
 * Steers a wheeled vehicle by rays, keeps its body upright and rolls its wheels. LookAhead and
 * LookAside leave their answer in _turnInput or begin a maneuver, in which Steer puts a turn of
 * its own in place of theirs. Steady and TurnWheels end the step, after Drive has set the velocity
 * from which the wheels roll.
 */
using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Movers;
using static Nelvora.Game.HoleGame.Movers.MovingItems;

namespace Modules.HoleGame.Runtime.Commands;

public sealed partial class MoveWheeledVehicleItemCommand
{
    private const float KerbReach = 0.9f;

    private HoleGameWheeledVehicleItemHolder? _wheelHolder;

    /// <summary>In degrees.</summary>
    private float _currentWheelRotation;

    private void LookAhead(Body body)
    {
        var (eye, ahead) = (body.Position + Vector3.UnitY * _rayOriginHeight, body.Forward() * _currentGear);
        if (World.Raycast(eye, ahead, _forwardDetectionDistance, out _, _obstacleLayer))
            BeginManeuver(_maneuverDuration);
        else
            _turnInput = LookAside(eye, ahead);
    }

    /// <summary>While it backs out, a vehicle sees nothing, but a kerb still stops it.</summary>
    private bool MeetsKerb(Body body, Vector3 way) =>
        World.Raycast(body.Position + Vector3.UnitY * _rayOriginHeight, way, KerbReach, out _, 1u << BoardLayers.Kerb);

    private float LookAside(Vector3 eye, Vector3 ahead)
    {
        var turn = 0f;
        foreach (var side in (ReadOnlySpan<int>)[1, -1])
        {
            // Drive mirrors the yaw in reverse gear, so the angle is mirrored too: a hit on side 1
            // still turns the vehicle away from it.
            var way = Vector3.Transform(ahead, BodyPoses.About(Vector3.UnitY, side * _sideSensorAngle * _currentGear));
            if (!World.Raycast(eye, way, _sideDetectionDistance, out var hit, _obstacleLayer))
                continue;
            // With a strength of 1.5, a hit on side 1 alone gives -1.5, which the clamp makes -1.
            // Hits on both sides cancel out to 0.
            turn -= side * _sideAvoidanceStrength;
            if (hit.Distance < 0.4f * _sideDetectionDistance)
                BeginManeuver(_maneuverDuration);
        }
        return Math.Clamp(turn, -1, 1);
    }

    /// <summary>Keeps the body upright: pushes against the lean that it is about to have.</summary>
    private void Steady(Body body)
    {
        var turn = body.AngularVelocity;
        var speed = turn.Length() * 180 / MathF.PI;
        // Leans the up vector on by 0.02 seconds of the present spin: 90 degrees per second give
        // 1.8 degrees. Without spin there is no axis, and normalizing zero would give NaN.
        var up = speed > 0 ? Vector3.Transform(body.Up(), BodyPoses.About(Vector3.Normalize(turn), speed * 0.1f / 5)) : body.Up();
        body.AddTorque(Vector3.Cross(up, Vector3.UnitY) * _stabilityStrength * _stabilityStrength);
    }

    private void TurnWheels(Body body, float seconds)
    {
        if (!_wheelHolder.Alive())
            return;
        var isBackwards = Vector3.Dot(body.Velocity, body.Forward()) < 0;
        _currentWheelRotation += body.Velocity.Length() * _wheelRotationSpeed * seconds * (isBackwards ? -1 : 1);
        var roll = BodyPoses.About(Vector3.UnitX, _currentWheelRotation);
        foreach (var wheel in _wheelHolder.DriveWheels)
            Turn(wheel, roll, 1);
        // The roll applies first and the steering after it, so the axle swings with the wheel.
        var steered = BodyPoses.About(Vector3.UnitY, _turnInput * _maxSteerAngle) * roll;
        // Steered wheels ease towards their pose, by a tenth of the rest in 0.01 seconds.
        foreach (var wheel in _wheelHolder.SteeringWheels)
            Turn(wheel, steered, MathF.Min(seconds * 10, 1));
    }

    private static void Turn(SceneObject? wheel, Quaternion rotation, float share)
    {
        if (wheel.Alive())
            wheel.Transform.LocalRotation = Quaternion.Slerp(wheel.Transform.LocalRotation, rotation, share);
    }
}
