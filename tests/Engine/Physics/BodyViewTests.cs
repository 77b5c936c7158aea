/*
 * Checks that a BodyView keeps a scene object and its physics body together in both directions.
 * The tests add a view to an object, run the host and compare positions, or ask the host's
 * PhysicsWorld what it contains. Falling objects follow their body, moved objects take it along,
 * and destroyed or inactive ones leave no obstacle.
 */
using System.Numerics;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Physics;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Tests.Physics;

public sealed class BodyViewTests : IDisposable
{
    private readonly GameHost _host = new();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void TheObjectFollowsItsBodyAndTheBodyAMovedObject()
    {
        var ball = _host.World.Add(new SceneObject("ball"));
        var view = ball.Add(new BodyView(body => body.Add(new Collider(new ColliderShape.Sphere(0.5f)))));
        _host.Run(0.5f);
        // Half a second of free fall at 9.81 covers about 1.23.
        Assert.InRange(ball.Transform.Position.Y, -1.3f, -1);
        // Some frames begin with a physics step, others don't.
        for (var x = 3; x < 9; x++)
        {
            ball.Transform.Position = new Vector3(x, 10, 0);
            _host.RunFrame(1 / 60f);
            // A move by hand has to win over the body's own position, whether or not this frame
            // made a physics step.
            Assert.Equal((x, x), (view.Body.Position.X, ball.Transform.Position.X));
        }
        Assert.Equal(10, view.Body.Position.Y, 0.3f);
        ball.DestroyNow();
        Assert.Empty(_host.Part<PhysicsWorld>().Bodies);
    }

    [Fact]
    public void AnInactiveThingIsNoObstacle_EvenAfterItsBodyWasRequested()
    {
        var wall = _host.World.Add(new SceneObject("wall") { Active = false });
        // Reading Body requests it while the wall is still inactive, which must not bring the wall
        // into the world early.
        _ = wall.Add(new BodyView(static body =>
        {
            body.Kind = BodyKind.Static;
            body.Add(new Collider(new ColliderShape.Box(new Vector3(10, 1, 10))));
        })).Body;
        var ball = _host.World.Add(new SceneObject("ball"));
        ball.Transform.Position = new Vector3(0, 2, 0);
        ball.Add(new BodyView(static body => body.Add(new Collider(new ColliderShape.Sphere(0.5f)))));
        _host.Run(2);
        // The wall's top is at 0.5 and would have held the ball at 1.
        Assert.InRange(ball.Transform.Position.Y, -30, -2);
        Assert.False(SeesWall());
        wall.Active = true;
        // No frame runs in between: activation counts for queries at once. The ball is far below
        // the ray's end at 0, so only the wall can be hit.
        Assert.True(SeesWall());

        bool SeesWall() => _host.Part<PhysicsWorld>().Raycast(new Vector3(0, 2, 0), -Vector3.UnitY, 2, out _);
    }
}
