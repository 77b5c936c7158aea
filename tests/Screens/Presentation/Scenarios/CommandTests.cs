/*
 * Runs single script steps without a script around them and checks when their tasks complete and
 * what they leave behind. Object initializers fill a step's fields directly, with references set
 * through their value, and Execute returns the task that a script would wait for. The host's clock
 * is then advanced to either side of the expected end. Base and Derived are plain components that
 * give scene objects something to hold and the calling steps something to call.
 */
using System.Numerics;
using Common.ScenarioEditor.ScenarioActions;
using Common.ScenarioEditor.ScenarioActions.Common.ScenarioEditor.ScenarioActions;
using Core.ObjectPool;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Particles;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Scenarios;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.Tests.Presentation.Scenarios;

public sealed class CommandTests : IDisposable
{
    private readonly GameHost _host = new();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void ADelayFollowsTheTimeOfTheGame()
    {
        // Game time stands still from here on, so the delay of 0.1 s can't end. A delay of zero
        // still isn't complete at once, but it ends although no game time passes.
        _host.Clock.Scale = 0;
        var (long_, short_) = (new DelayCommand { _secondsToWait = 0.1f }.Execute(), new DelayCommand().Execute());
        Assert.False(short_.IsCompleted);
        _host.Run(0.5f);
        Assert.Equal((false, true), (long_.IsCompleted, short_.IsCompleted));
        // The lambda drops the task, so the exception has to come out of Execute itself and not be
        // stored in the task.
        Assert.Throws<ArgumentOutOfRangeException>(() => { _ = new DelayCommand { _secondsToWait = -1 }.Execute(); });
    }

    /// <summary>
    /// Both waits begin together. The short one runs out by itself within half a second; the long
    /// one would last 2.5 s and ends early only because of the touch.
    /// </summary>
    [Fact]
    public void ATouchEndsTheTimeToAdmire()
    {
        _host.Part<Pointer>();
        var (touched, untouched) = (Steps.Admire(2.5f).Execute(), Steps.Admire(0.2f).Execute());
        _host.Run(0.5f);
        Assert.Equal((false, true), (touched.IsCompleted, untouched.IsCompleted));
        _host.Part<TouchInput>().Press(Vector2.One);
        _host.Run(0.1f);
        Assert.True(touched.IsCompleted);
    }

    /// <summary>
    /// A method counts only if the component's own class declares it. An inherited or missing name
    /// is passed over without an exception.
    /// </summary>
    [Theory]
    [InlineData("Own", 1)]
    [InlineData("Inherited", 0)]
    [InlineData("Missing", 0)]
    public void OnlyMethodsOfTheComponentsOwnClassAreCalled(string method, int calls)
    {
        var target = Place("target", new Derived());
        var (step, waiting) = (new CallMethod { _methodName = method, _script = { value = target } },
            new AsyncCommand { _componentName = "Derived", _methodName = method + "Async", _gameObject = { value = target.SceneObject } });
        foreach (var one in (BaseCommand[])[step, waiting])
        {
            one.Init();
            // CallMethod is complete at once in each row. AsyncCommand is so only when it finds
            // nothing to call; otherwise it waits for OwnAsync, which ends a frame later.
            Assert.Equal(calls == 0 || one == step, one.Execute().IsCompleted);
        }
        Assert.Equal(calls, target.Calls);
    }

    /// <summary>
    /// The child stays at the world position (5, 0, 0) while its parent goes on to 9. After the
    /// delay of 1 s it is released and its local position becomes (0, 2, 0), where the 2 comes from
    /// _resetYPosition.
    /// </summary>
    [Fact]
    public void AFrozenObjectStaysUntilItIsLetGo()
    {
        var hold = Place("frozen", new Follow { Enabled = false });
        var parent = Place("parent", new Derived()).SceneObject.Add(hold.SceneObject);
        parent.Transform.Position = new Vector3(5, 0, 0);
        var run = new FreezePositionCommand
        {
            _parentConstraint = { value = hold },
            _useDefaultParent = true,
            _release = true,
            _releaseDelay = 1,
            _resetYPosition = 2,
        }
            .Execute();
        parent.Transform.Position = new Vector3(9, 0, 0);
        _host.Run(0.9f);
        Assert.Equal(new Vector3(5, 0, 0), hold.Transform.Position);
        _host.Run(0.2f);
        Assert.Equal((true, new Vector3(0, 2, 0)), (run.IsCompletedSuccessfully, hold.Transform.LocalPosition));
        // Only the parent is left at the top: the released object is its child again, and no
        // helper object remains.
        Assert.Equal(1, _host.World.RootCount);
    }

    [Fact]
    public void AMoveKeepsTheObjectThatItWasGiven()
    {
        var way = Place("way", new TweenMoveCommandConfiguration { Duration = 0.5f });
        var (moved, goal) = (Place("moved", new Derived()).Transform, Place("goal", new Derived()).Transform);
        (way.Start, way.End, goal.Position) = (goal, goal, Vector3.UnitX);
        var step = new TweenMoveCommand { _configuration = { value = way } };
        step.SetParameter(moved);
        var run = step.Execute();
        _host.Run(0.25f);
        Assert.Equal(0.5f, moved.Position.X, 0.05f);
        _host.Run(0.3f);
        Assert.Equal((true, 1f, moved), (run.IsCompleted, moved.Position.X, way.Start));
    }

    /// <summary>
    /// The start is a share of the clip, not seconds. With a clip of 2 s, starting at 0.5 leaves 1
    /// s, which speed 2 plays in 0.5 s. A speed of 0 counts as normal speed, so that row waits 1 s
    /// and not forever.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 2, 0.5f)]
    [InlineData(0.5f, 0, 1)]
    [InlineData(0, 1, 2)]
    public void AnAnimationIsWaitedForAsLongAsItsRestTakes(float start, float speed, float seconds)
    {
        var animator = Place("animated", new Animator().Add(new Clip("wave", 2)));
        var run = new PlayLegacyAnimationCommand
        {
            proxyAnimations = { value = animator },
            CurrentAnimationName = "wave",
            AnimationStartTime = start,
            AnimationSpeed = speed,
        }
            .Execute();
        _host.Run(seconds - 0.05f);
        Assert.False(run.IsCompleted);
        _host.Run(0.1f);
        Assert.True(run.IsCompleted);
    }

    [Fact]
    public void PooledParticlesFlyToTheirEnd_AndComeBackWhenMoreAreSentOrTheViewIsSwitchedOff()
    {
        var template = Place("sparks", Sparks());
        // Each call builds a new object with a particle system of its own, so stopping the first
        // leaves the second sending.
        template.SceneObject.Recipe = () => new SceneObject().With(Sparks());
        var settings =
            new ObjectPoolContextConfiguration { Id = "effects", PoolElements = [new() { Template = template.SceneObject, InitialAmount = 1 }] };
        var pool = new ObjectPoolImpl(new Screens.FakeLogger(), [settings]);
        pool.Warmup("effects");
        var anchor = Place("anchor", new Derived());
        var step = new EmitParticlesCommand
        {
            _isPooled = true,
            _particleSystem = { value = template },
            _pooledParticleAnchor = { value = anchor.Transform },
            _poolContextConfiguration = { value = settings },
        };
        step.Construct(pool);
        _ = step.Execute();
        var first = anchor.SceneObject.Child(0);
        _ = step.Execute();
        // The first system is still sending, so the second run needs another one: two children
        // hang from the anchor, although the pool began with one.
        Assert.Equal((2, true), (anchor.SceneObject.ChildCount, first.Get<ParticleSystem>()!.IsSending));
        first.Get<ParticleSystem>()!.Stop();
        _ = step.Execute();
        // The stopped system is used again instead of a third being added.
        Assert.Equal((2, true), (anchor.SceneObject.ChildCount, first.Get<ParticleSystem>()!.IsSending));
        step.Dispose();
        // Disposing of the step takes the particles off the anchor and switches them off.
        Assert.Equal((0, false), (anchor.SceneObject.ChildCount, first.Active));
    }

    /// <summary>
    /// PlaysAtOnce is off, so that a system found sending was started by the step.
    /// </summary>
    private static ParticleSystem Sparks() => new(new ParticleSettings { Sprites = [] }) { PlaysAtOnce = false };

    private T Place<T>(string name, T component) where T : Component
    {
        _host.World.Add(new SceneObject(name).With(component));
        return component;
    }

    /// <summary>
    /// Holds the methods that must not be reached through Derived. Inherited raises the counter, so
    /// a step that did call it would break the expected count of 0.
    /// </summary>
    private class Base : Component
    {
        public int Calls { get; protected set; }
        public void Inherited() => Calls++;
        public Task InheritedAsync() => Wait.NextFrame();
    }

    /// <summary>
    /// Own counts its calls while OwnAsync only waits a frame, so the count of 1 comes from
    /// CallMethod alone.
    /// </summary>
    private sealed class Derived : Base
    {
        public void Own() => Calls++;
        public Task OwnAsync() => Wait.NextFrame();
    }
}
