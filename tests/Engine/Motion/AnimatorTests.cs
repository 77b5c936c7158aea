/*
 * Drives an Animator on a chest with a lid through real frames and checks its states, its track
 * and its calls. The constructor builds a looping idle clip and an open clip that moves the lid by
 * 100 in one second and calls Creak halfway. Entered states and creaks go into one list, so their
 * order is tested too.
 */
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Tests.Motion;

public sealed class AnimatorTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly RectTransform _lid = new();
    private readonly Animator _animator = new();
    private readonly List<string> _told = [];

    public AnimatorTests()
    {
        var chest = new SceneObject("chest", new RectTransform());
        chest.Add(new SceneObject("lid", _lid));
        chest.Add(_animator);
        _animator.Add(
            new Clip("idle", 0.5f) { Loops = true },
            new Clip("open", 1)
            {
                Tracks = [new Track("lid", AnimatedProperty.OffsetY, AnimationCurve.Linear(0, 0, 1, 100))],
                Calls = [new ClipCall(0.5f, "Creak")],
            });
        _animator.Add(new Transition("idle", "open") { Trigger = "touch" });
        _animator.Bind("Creak", () => _told.Add("creak"));
        // Attached before the chest joins the world, so that the entry into idle is recorded as
        // well.
        _animator.Entered += state => _told.Add(state);
        _host.World.Add(chest);
    }

    public void Dispose() => _host.Dispose();

    [Fact]
    public void ATriggerOpensMovesAndCallsOnce()
    {
        _host.Run(1.2f);
        _animator.SetTrigger("touch");
        _host.Run(0.25f);
        // A quarter of the linear second gives about 25; the range allows for whole frames.
        Assert.InRange(_lid.MotionOffset.Y, 20, 30);
        _host.Run(1);
        Assert.Equal(100, _lid.MotionOffset.Y);
        Assert.Equal(["idle", "open", "creak"], _told);
    }

    [Fact]
    public void BackwardsAndResetWhenSwitchedOff()
    {
        // At a negative speed, Play starts at the clip's end, hence 100 before any frame has run.
        // Creak is passed on the way back and still called once.
        _animator.Speed = -1;
        _animator.Play("open");
        Assert.Equal(100, _lid.MotionOffset.Y);
        _host.Run(1.1f);
        Assert.Equal(0, _lid.MotionOffset.Y);
        Assert.Equal(["idle", "open", "creak"], _told);

        _animator.Play("open");
        // Switching off and on returns to idle, unless KeepsState is set.
        _animator.SceneObject.Active = false;
        _animator.SceneObject.Active = true;
        Assert.Equal("idle", _animator.State);
        _animator.KeepsState = true;
        _animator.Play("open");
        _animator.SceneObject.Active = false;
        _animator.SceneObject.Active = true;
        Assert.Equal("open", _animator.State);
    }
}
