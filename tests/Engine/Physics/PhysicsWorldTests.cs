/*
 * Checks the PhysicsWorld directly, without a host: forces, move requests, frozen bodies,
 * triggers, casts and overlaps. Tests place bodies, mostly unit boxes from the Box helper, call
 * Advance where time has to pass and compare positions, hits or reported events. Queries and
 * positions are also read without any Advance, so they have to be right immediately after a body
 * was placed.
 */
using System.Numerics;
using Nelvora.Engine.Physics;

namespace Nelvora.Engine.Tests.Physics;

public sealed class PhysicsWorldTests : IDisposable
{
    /// <summary>
    /// Without gravity, bodies move only by what a test does to them. The one test about falling
    /// sets its own.
    /// </summary>
    private readonly PhysicsWorld _world = new() { Gravity = Vector3.Zero };

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// With a mass of 2 and a strength of 2, a force gives 2 / 2 * 0.02 = 0.02 over one step and an
    /// acceleration 2 * 0.02 = 0.04. An impulse gives 2 / 2 = 1, and a velocity change the full 2.
    /// The speed has to show before the world advances.
    /// </summary>
    [Theory]
    [InlineData(ForceMode.Force, 0.02f)]
    [InlineData(ForceMode.Acceleration, 0.04f)]
    [InlineData(ForceMode.Impulse, 1)]
    [InlineData(ForceMode.VelocityChange, 2)]
    public void ForcesCountAsTheirModeSays(ForceMode mode, float speed)
    {
        var body = Box(Vector3.Zero);
        body.Mass = 2;
        body.AddForce(new Vector3(2, 0, 0), mode);
        Assert.Equal(speed, body.Velocity.X, 4);
    }

    [Fact]
    public void AFrozenBodyStandsStillAndGoesOnAsFastAsBefore()
    {
        var body = Box(Vector3.Zero);
        body.Velocity = new Vector3(1, 0, 0);
        body.Kind = BodyKind.Kinematic;
        _world.Advance(0.1f);
        Assert.Equal(0, body.Position.X);
        // Read while the body is still frozen: its velocity must have outlasted the freeze. It is
        // set again after the switch, and 0.1 s at speed 1 then lead to 0.1.
        var (before, turn) = (body.Velocity, body.AngularVelocity);
        body.Kind = BodyKind.Dynamic;
        (body.Velocity, body.AngularVelocity) = (before, turn);
        _world.Advance(0.1f);
        Assert.Equal(0.1f, body.Position.X, 0.01f);
    }

    [Fact]
    public void AMoveRequestReachesItsPlaceAndTurnInOneStep()
    {
        var body = Box(Vector3.Zero);
        body.MovePosition(new Vector3(0.5f, 0, 0));
        body.MoveRotation(Quaternion.CreateFromAxisAngle(Vector3.UnitY, 0.4f));
        _world.Advance(0.02f);
        Assert.Equal(0.5f, body.Position.X, 0.01f);
        // The Y part of a quaternion about Y is the sine of half the angle, so 0.4 gives sin 0.2.
        Assert.Equal(MathF.Sin(0.2f), body.Rotation.Y, 0.01f);
        // The request is used up after one step and must leave no speed behind.
        _world.Advance(0.02f);
        Assert.Equal(0.5f, body.Position.X, 0.01f);
    }

    [Fact]
    public void ABodyThatIsMovedSidewaysOrTurnedGoesOnFalling()
    {
        _world.Gravity = new Vector3(0, -10, 0);
        var body = Box(Vector3.Zero);
        for (var i = 0; i < 50; i++)
        {
            // The requested height is the body's own, so this must not hold it up. After 50 steps,
            // or one second, it is 50 * 0.02 = 1 aside and about 10 / 2 = 5 down.
            body.MovePosition(body.Position + new Vector3(0.02f, 0, 0));
            body.MoveRotation(Quaternion.CreateFromAxisAngle(Vector3.UnitY, i * 0.01f));
            _world.Advance(0.02f);
        }
        Assert.Equal(1, body.Position.X, 0.01f);
        Assert.Equal(-5, body.Position.Y, 0.3f);
    }

    [Fact]
    public void ARayDoesNotSeeWhatItBeginsIn()
    {
        // This box surrounds the origin, where both casts begin, so they have to pass it by and
        // find the far one.
        Box(Vector3.Zero);
        var far = Box(new Vector3(5, 0, 0));
        Assert.True(_world.Raycast(Vector3.Zero, Vector3.UnitX, 10, out var hit));
        Assert.Same(far, hit.Collider.Owner);
        Assert.True(_world.SphereCast(Vector3.Zero, 0.2f, Vector3.UnitX, 10, out hit));
        Assert.Same(far, hit.Collider.Owner);
    }

    [Fact]
    public void ATriggerTellsEnterAndExitOfFrozenAndStandingColliders()
    {
        var told = new List<string>();
        var sensor = new Collider(new ColliderShape.Capsule(1, 2)) { IsTrigger = true };
        var probe = _world.CreateBody(BodyKind.Kinematic).Add(sensor);
        var frozen = Box(new Vector3(5, 0, 0));
        // None of the bodies here is dynamic, and the trigger still has to notice them.
        frozen.Kind = BodyKind.Kinematic;
        var wall = _world.CreateBody(BodyKind.Static).Add(new Collider(new ColliderShape.Box(Vector3.One)) { Tag = "wall" });
        wall.Position = new Vector3(10, 0, 0);
        frozen.Colliders[0].Tag = "frozen";
        sensor.TriggerEnter += other => told.Add($"+{other.Tag}");
        sensor.TriggerExit += other => told.Add($"-{other.Tag}");
        // At 4, the probe reaches the frozen box, which spans 4.5 to 5.5, and at 5 it is still
        // inside, so nothing is told. At 9 it has left that box and reached the wall, which begins
        // at 9.5; the exit is told before the enter. The second 9 must not repeat anything, and 20
        // leaves the wall.
        foreach (var x in new[] { 0f, 4, 5, 9, 9, 20 })
        {
            probe.Position = new Vector3(x, 0, 0);
            _world.Advance(0.02f);
        }
        Assert.Equal(["+frozen", "-frozen", "+wall", "-wall"], told);
    }

    [Fact]
    public void ATriggerNoticesABodyOnlyWhileItDetectsCollisions()
    {
        var told = 0;
        var sensor = new Collider(new ColliderShape.Sphere(1)) { IsTrigger = true };
        sensor.TriggerEnter += _ => told++;
        var flying = _world.CreateBody(BodyKind.Kinematic).Add(sensor);
        _world.CreateBody(BodyKind.Static).Add(new Collider(new ColliderShape.Box(Vector3.One)));
        // Both bodies lie at the origin and overlap from the start. Switching detection on has to
        // report this in the next step, although nothing has moved.
        flying.DetectCollisions = false;
        _world.Advance(0.02f);
        Assert.Equal(0, told);
        flying.DetectCollisions = true;
        _world.Advance(0.02f);
        Assert.Equal(1, told);
    }

    [Fact]
    public void SimultaneousContactsAreReportedInOrderOfCreation()
    {
        var (bumped, felt, near) = (new List<Body>(), new List<Body>(), new Collider[12]);
        var sensor = new Collider(new ColliderShape.Sphere(4)) { IsTrigger = true };
        var ball = _world.CreateBody().Add(sensor, new Collider(new ColliderShape.Sphere(3)) { Layer = 3 });
        var walls = Enumerable.Range(0, 12).Select(i =>
        {
            var wall = _world.CreateBody(BodyKind.Static).Add(new Collider(new ColliderShape.Box(Vector3.One)));
            // Each wall is 150 degrees on from the last. As 5 and 12 share no factor, the twelve
            // places all differ, and the order of creation isn't the order around the circle.
            wall.Position = Vector3.Transform(Vector3.UnitX * 3, Quaternion.CreateFromAxisAngle(Vector3.UnitY, 5 * i * MathF.Tau / 12));
            return wall;
        }).ToList();
        ball.CollisionEnter += contact => bumped.Add(contact.Other);
        sensor.TriggerEnter += wall => felt.Add(wall.Owner!);
        _world.Advance(0.02f);
        // The mask leaves out layer 3, which is the ball's own solid sphere.
        Assert.Equal(12, _world.OverlapSphere(Vector3.Zero, 4, near, ~(1u << 3)));
        // Collisions, trigger events and the overlap query must each list the walls as 0 to 11.
        Assert.All(
            [bumped, felt, near.Select(wall => wall.Owner!)],
            found => Assert.Equal(Enumerable.Range(0, 12), found.Select(body => walls.IndexOf(body))));
    }

    [Fact]
    public void CastsFindTheSurfaceThatTheMaskAllows()
    {
        var near = Box(new Vector3(0, 0, 5));
        near.Colliders[0].Layer = 3;
        var far = Box(new Vector3(0, 0, 10));
        _world.Advance(0.02f);
        Assert.True(_world.Raycast(Vector3.Zero, Vector3.UnitZ, 100, out var hit));
        // The near box's front face is at 5 - 0.5 = 4.5, and its normal points back at the ray.
        Assert.Equal((near, 4.5f, -1), (hit.Collider.Owner, MathF.Round(hit.Distance, 2), hit.Normal.Z));
        Assert.True(_world.SphereCast(Vector3.Zero, 0.5f, Vector3.UnitZ, 100, out hit, ~(1u << 3)));
        // Without layer 3, the far box is hit. The distance is how far the sphere's centre
        // travels: 10 - 0.5 - 0.5 = 9.
        Assert.Equal((far, 9f), (hit.Collider.Owner, MathF.Round(hit.Distance, 2)));
        Assert.False(_world.Raycast(Vector3.Zero, Vector3.UnitZ, 4, out _));
        var buffer = new Collider[4];
        // The sphere reaches from 5 to 9, so it meets the near box, which ends at 5.5, but not the
        // far one, which begins at 9.5.
        Assert.Equal(1, _world.OverlapSphere(new Vector3(0, 0, 7), 2, buffer));
        Assert.Equal(new Vector3(0, 0, 5.5f), near.Colliders[0].ClosestPoint(new Vector3(0, 0, 7)));
    }

    [Fact]
    public void AnUnevenBodyKeepsItsOriginWhereItWasPut()
    {
        // The second box moves the centre of mass to x = 1, but Position must go on meaning the
        // origin of the body.
        var body = _world.CreateBody().Add(
            new Collider(new ColliderShape.Box(Vector3.One)), new Collider(new ColliderShape.Box(Vector3.One), new Vector3(2, 0, 0)));
        body.Position = new Vector3(1, 2, 3);
        body.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI / 2);
        Assert.True(Vector3.Distance(new Vector3(1, 2, 3), body.Position) < 1e-4f);
        // The middle of both boxes is 1 along the body's X. A quarter turn about Y takes X to -Z,
        // so it lands at z = 3 - 1 = 2.
        Assert.True(Vector3.Distance(new Vector3(1, 2, 2), body.WorldBounds.Center) < 1e-3f);
    }

    /// <summary>
    /// Creates a dynamic unit cube, so its faces are 0.5 from the given place.
    /// </summary>
    private Body Box(Vector3 place)
    {
        var body = _world.CreateBody().Add(new Collider(new ColliderShape.Box(Vector3.One)));
        body.Position = place;
        return body;
    }
}
