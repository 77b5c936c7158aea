/*
 * Checks two movements over time: an effect that flies to its target and goes back to its pool,
 * and a part that swings around an angle. Both run real frames in a host and then look at the
 * positions, angles and pool that result.
 */
using System.Numerics;
using Controllers;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.GameLoop.Effects;

namespace Nelvora.Game.Tests.GameLoop;

public sealed class EffectsTests
{
    /// <summary>Its pool must not wait if the game is paused.</summary>
    [Fact]
    public void AnEffectFliesInABowIsGoneAtOnceAndFreeALittleLater()
    {
        using var host = new GameHost();
        // The templates must be scanned before one can be created by name.
        Templates.Scan(typeof(ParticlesManager).Assembly);
        var pool = new PoolController(
            Templates.Create("GoldenTileCollectGoldennessAnimation"),
            1,
            host.World.Add(new SceneObject("pool", new Engine.Canvases.RectTransform())));
        var effect = pool.CreateObject().Get<MovingParticleSystemController>()!;
        effect.Initialize(pool);
        var (farthest, arrived) = (0f, false);
        effect.MoveToTargetPosition(new Vector3(0, 0, 5), new Vector3(4, 2, 5), () => arrived = true);
        while (!arrived)
        {
            host.Run(1 / 60f);
            farthest = MathF.Max(farthest, effect.Transform.Position.X);
        }
        // The target is at x = 4; the bow may carry the effect past it, but by no more than 1.
        Assert.InRange(farthest, 4, 5);
        // On arrival it is shrunk to nothing yet still counts as active.
        Assert.Equal((Vector3.Zero, 1), (effect.Transform.LocalScale, pool.Activeobjects.Count));
        // With the game's clock stopped, the return to the pool has to go by unscaled time.
        host.Clock.Scale = 0;
        host.Run(1.1f);
        Assert.Empty(pool.Activeobjects);
    }

    [Fact]
    public void APushedObjectSwingsBack()
    {
        using var host = new GameHost();
        var turning = new AngularInertia { angularSpeed = 0 };
        var part = host.World.Add(new SceneObject("bell").With(turning));
        part.Add(new AngularOscilator { oscillatingAngle = 180, forceCoefficient = -9 });
        part.Transform.LocalAngles = new Vector3(0, 0, 200);
        host.Run(3);
        // It starts 20 degrees from its middle of 180, so it swings between about 160 and 200; the
        // range leaves 5 more on either side.
        Assert.InRange(turning.CurrentRotationAngle, 155, 205);
        Assert.NotEqual(0, turning.angularSpeed);
    }
}
