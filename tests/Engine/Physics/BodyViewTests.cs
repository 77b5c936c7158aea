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
        Assert.InRange(ball.Transform.Position.Y, -1.3f, -1);
        ball.Transform.Position = new Vector3(3, 10, 0);
        _host.Run(0.02f);
        Assert.Equal(3, view.Body.Position.X);
        Assert.Equal(10, view.Body.Position.Y, 0.3f);
        ball.DestroyNow();
        Assert.Empty(_host.Part<PhysicsWorld>().Bodies);
    }
}
