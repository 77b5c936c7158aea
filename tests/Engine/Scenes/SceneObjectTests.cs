/*
 * Checks how scene objects and their components live inside a real GameHost: waking, frame hooks,
 * destruction, copying, changes of parent and the conversion of angles. xUnit builds the class
 * anew for each test, so each has its own host, world and log, and Dispose ends the host. The
 * constructor hooks into the world's injector, so that each Witness writes into the shared _log,
 * whose order is then compared. The small components at the end turn a lifecycle method into a log
 * entry or a call of the test's own delegate. Tests move time on with Run or RunFrame.
 */
using System.Numerics;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Tests.Scenes;

public sealed class SceneObjectTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly List<string> _log = [];

    /// <summary>
    /// Must be set before a test adds anything to the world: a Witness that wakes without it writes
    /// to its own list, and _log stays empty. For other components the cast gives null, and the
    /// assignment is skipped.
    /// </summary>
    public SceneObjectTests() => _host.World.Injector = component => (component as Witness)?.Log = _log;

    public void Dispose() => _host.Dispose();

    [Fact]
    public void AComponentWakesOnceWhenItsObjectIsFirstActive()
    {
        var parent = new SceneObject("parent");
        var child = new SceneObject("child") { Active = false };
        parent.Add(child);
        child.Add(new Witness());
        _host.World.Add(parent);
        // The child is in the world by now, but an inactive object's components don't wake.
        Assert.Empty(_log);

        child.Active = true;
        Assert.Equal(["wake", "enable"], _log);
        // "start" comes with the first frame and not with the activation, which has only logged
        // "wake" and "enable".
        _host.Run(0.1f);
        // Switching the parent reaches the child's component, whose own object stays set to
        // active. It is disabled and enabled again, but neither wakes nor starts a second time,
        // even with another run.
        parent.Active = false;
        parent.Active = true;
        _host.Run(0.1f);
        Assert.Equal(["wake", "enable", "start", "disable", "enable"], _log);
    }

    [Fact]
    public void AStartingComponentFindsItsChildren()
    {
        var found = 0;
        var parent = new SceneObject("parent");
        // The delegate runs as the parent wakes. The count of 2 is this component and the child's,
        // so the whole tree must be attached before the first one wakes.
        parent.Add(new WakeCall(() => found = parent.GetAllInChildren<WakeCall>().Count));
        parent.Add(new SceneObject("child").With(new WakeCall(() => { })));
        _host.World.Add(parent);
        Assert.Equal(2, found);
    }

    [Fact]
    public void ADestroyedObjectIsGoneAtTheFramesEndAndItsTokenCancelled()
    {
        var parent = _host.World.Add(new SceneObject("parent"));
        var child = new SceneObject("child");
        parent.Add(child);
        var witness = child.Add(new Witness());
        // Taken before the destruction, to show that a token handed out earlier is cancelled just
        // like one that is asked for afterwards.
        var token = child.Token;

        parent.Destroy();
        // Destroy only takes effect at the end of the frame, so until Run the components are still
        // alive.
        Assert.True(witness.Alive());
        _host.Run(0.01f);

        Assert.False(child.Alive() || witness.Alive() || parent.Alive());
        Assert.True(token.IsCancellationRequested && child.Token.IsCancellationRequested);
        Assert.Equal("destroy", _log[^1]);
        Assert.Equal(0, _host.World.RootCount);
    }

    [Fact]
    public void ADestroyedObjectCanStillBeCleared()
    {
        var parent = _host.World.Add(new SceneObject("parent"));
        parent.Add(new SceneObject("child"));
        parent.DestroyNow();
        // As many views do it. Without progress, this would never end.
        parent.Child(0).DestroyNow();
        // The destroyed parent still lists its child. Destroying the child once more must take it
        // off that list, or a loop that runs until ChildCount is 0 would not end.
        Assert.Equal(0, parent.ChildCount);
    }

    [Fact]
    public void AnEndThatFailsIsReported_AndKeepsNothingElseFromEnding()
    {
        var (errors, ended) = (new List<Exception>(), 0);
        _host.Failed += errors.Add;
        var parts = new[] { _host.World.Add(new SceneObject()), _host.World.Add(new SceneObject()) };
        foreach (var part in parts)
        {
            // Of the two calls one throws and one counts, so "ended" reaches 2 only if the failure
            // of one doesn't stop the other.
            part.Add(new EndCalls(static () => throw new InvalidOperationException("an undo"), () => ended++));
            // An exception in a token's callback comes out of its cancellation, so this is a
            // second way to cut the ending short. Each object thus reports two errors, which makes
            // four for both.
            part.Token.Register(static () => throw new InvalidOperationException("a wait"));
            part.Destroy();
        }
        _host.RunFrame(0.01f);
        Assert.DoesNotContain(parts, static part => part.Alive());
        Assert.Equal((2, 4), (ended, errors.Count));
    }

    [Fact]
    public void FrameHooksMayAddAndRemoveOthersWhileTheyRun()
    {
        var calls = 0;
        var first = _host.World.Add(new SceneObject());
        var second = _host.World.Add(new SceneObject());
        // Changes the set of hooks in the middle of the frame: a later one is destroyed, a new one
        // is added and this one turns itself off. A call of the second would add 1 and one of the
        // new hook 100, so 0 after the first frame means that neither ran, and 100 after the next
        // that only the new one did.
        first.Add(new EachFrameCall(() =>
        {
            second.DestroyNow();
            _host.World.Add(new SceneObject()).Add(new EachFrameCall(() => calls += 100));
            first.Get<EachFrameCall>()!.Enabled = false;
        }));
        second.Add(new EachFrameCall(() => calls++));

        _host.RunFrame(0.01f);
        Assert.Equal(0, calls);
        _host.RunFrame(0.01f);
        Assert.Equal(100, calls);
    }

    [Fact]
    public void ACopyIsBuiltAnewAndTakesOverWhatWasSet()
    {
        var view = new SampleView { Price = 7, Clicked = () => { } };
        view.Row.Active = false;
        view.SceneObject.Add(new SceneObject("added later"));

        // The constructor of SampleView runs again for the copy and makes a "row" of its own. The
        // values are then taken over, except for the delegate, which would tie the copy to a
        // foreign handler.
        var copy = view.SceneObject.Clone();

        var copied = copy.Get<SampleView>()!;
        Assert.Equal((7, null, false), (copied.Price, copied.Clicked, copied.Row.Active));
        // Row must lead to the copy's own child and not to that of the view it was copied from.
        Assert.Same(copy, copied.Row.Parent);
        Assert.Equal(["row", "added later"], [copy.Child(0).Name, copy.Child(1).Name]);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.00002f)]
    public void AnObjectMovedAtScaleZeroIsUprightWhenItGrowsAgain(float size)
    {
        var (canvas, pool) = (_host.World.Add(new SceneObject("canvas")), _host.World.Add(new SceneObject("pool")));
        canvas.Transform.LocalScale = new Vector3(0.01f);
        // Adding an object gives back the parent, hence Child(0), while adding a component gives
        // back the component.
        var note = canvas.Add(new SceneObject("note")).Child(0).Transform;
        // Divides by the canvas's scale, so that the note's size in the world is exactly "size":
        // 0.00002 needs a local scale of 0.002.
        note.LocalScale = new Vector3(size / 0.01f);

        // keepPlace works out new local values from the place in the world. An axis without length
        // no longer shows where it points, so the turn can't be read from it.
        note.SceneObject.SetParent(pool, keepPlace: true);
        note.SceneObject.SetParent(canvas, keepPlace: true);

        // At local scale 1 under a canvas of 0.01, one unit upwards is 0.01 in the world. The
        // tolerance is a thousandth of that.
        note.LocalScale = Vector3.One;
        Assert.True(
            Vector3.Distance(new Vector3(0, 0.01f, 0), note.ToWorld(Vector3.UnitY) - note.Position) < 1e-5f,
            $"its top is at {note.ToWorld(Vector3.UnitY)}");
    }

    [Fact]
    public void MovingToAnotherParentCanKeepThePlace()
    {
        var parent = _host.World.Add(new SceneObject("parent"));
        (parent.Transform.Position, parent.Transform.LocalAngles) = (new Vector3(1, 2, 3), new Vector3(0, 90, 0));
        parent.Transform.LocalScale = new Vector3(2);
        var child = _host.World.Add(new SceneObject("child"));
        child.Transform.Position = new Vector3(5, 5, 5);

        child.SetParent(parent, keepPlace: true);

        Assert.True(Vector3.Distance(new Vector3(5, 5, 5), child.Transform.Position) < 1e-4f);
        // A child moves along with its parent by the same step, whatever the parent's turn and
        // scale, so x goes from 5 to 6.
        parent.Transform.Position += Vector3.UnitX;
        Assert.True(Vector3.Distance(new Vector3(6, 5, 5), child.Transform.Position) < 1e-4f);
        // The child already hangs below this parent, so the change would close a circle.
        Assert.Throws<InvalidOperationException>(() => parent.SetParent(child));
    }

    [Theory]
    [InlineData(10, 20, 30)]
    [InlineData(300, 200, 100)]
    [InlineData(90, 45, 0)]
    public void AnglesComeBackAsTheSameTurn(float x, float y, float z)
    {
        var turn = Angles.Turn(new Vector3(x, y, z));
        // Compares turns and not angles, as several angles describe one turn: 300 degrees may come
        // back as -60. A quaternion and its negative are also the same turn, hence the absolute
        // value. 0.9999 allows a difference of about 1.6 degrees.
        var again = Angles.Turn(Angles.Of(turn));
        Assert.True(MathF.Abs(Quaternion.Dot(turn, again)) > 0.9999f);
    }

    private sealed class Witness : Component
    {
        public List<string> Log { get; set; } = [];
        protected override void OnWake() => Log.Add("wake");
        protected override void OnEnable() => Log.Add("enable");
        protected override void OnStart() => Log.Add("start");
        protected override void OnDisable() => Log.Add("disable");
        protected override void OnDestroy() => Log.Add("destroy");
    }

    private sealed class WakeCall(Action call) : Component
    {
        protected override void OnWake() => call();
    }

    /// <summary>
    /// Hands its calls to AtEnd when it wakes, so they are only registered for an object that has
    /// been active in a world.
    /// </summary>
    private sealed class EndCalls(params Action[] calls) : Component
    {
        protected override void OnWake() => Array.ForEach(calls, AtEnd);
    }

    private sealed class EachFrameCall(Action call) : Component, IEachFrame
    {
        public void EachFrame() => call();
    }

    private sealed class SampleView : Component
    {
        public SceneObject Row { get; }
        public int Price { get; set; }
        public Action? Clicked { get; set; }

        /// <summary>
        /// Builds its whole tree and attaches itself last, when Row is already set.
        /// </summary>
        public SampleView()
        {
            var root = new SceneObject("view");
            root.Add(Row = new SceneObject("row"));
            root.With(this);
        }
    }
}
