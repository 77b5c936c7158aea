/*
 * Keeps the physics library's world and the game's bodies together and moves them in steps of
 * FixedStep seconds. A step comes from the host's physics phase after Attach, or from Advance when
 * there is no host. Each step starts pending moves, lets the library move the bodies, and only
 * then tells handlers about triggers and contacts. Note collects contacts while the library steps,
 * and NotifyOfContacts sorts, reports and empties that list. EndRun swaps in a new library world,
 * which SetUp must configure again.
 */
using System.Numerics;
using Jitter2;
using Jitter2.Dynamics;
using Jitter2.LinearMath;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Physics;

/// <summary>All bodies, moved in fixed steps. The same steps give the same result on every machine.</summary>
public sealed partial class PhysicsWorld : IRunPart, IDisposable
{
    private readonly List<Body> _bodies = [];
    private readonly List<Touch> _contacts = [];
    private World _world = new();
    private float _due;

    /// <summary>Two colliders, known by the order in which they were made.</summary>
    private readonly record struct Touch(ulong Collider, ulong Other, Body First, Body Second, Vector3 Normal, float Speed);

    public PhysicsWorld() => SetUp();

    public Vector3 Gravity { get => _world.Gravity.ToGame(); set => _world.Gravity = value.ToPhysics(); }
    public float FixedStep { get; set { field = value; OnStepChanged(); } } = 0.02f;

    /// <summary>A longer frame is cut to this.</summary>
    public float MaxStep { get; set { field = value; OnStepChanged(); } } = 0.1f;
    /// <summary>
    /// The library keeps both counts in one pair, so each setter writes the other half back
    /// unchanged.
    /// </summary>
    public int SolverIterations { get => _world.SolverIterations.Item1; set => _world.SolverIterations = (value, _world.SolverIterations.Item2); }
    public int VelocityIterations { get => _world.SolverIterations.Item2; set => _world.SolverIterations = (_world.SolverIterations.Item1, value); }

    /// <summary>Slower than this a body may fall asleep.</summary>
    public float SleepThreshold
    {
        get;
        set
        {
            field = value;
            // CreateBody gives the threshold only to new bodies, so those that exist already are
            // updated here.
            foreach (var body in _bodies)
                body.Inner.DeactivationThreshold = (value, value);
        }
    } = 0.1f;
    public IReadOnlyList<Body> Bodies => _bodies;
    internal HashSet<Body> MoveRequests { get; } = [];
    internal List<MoveRequest> Moving { get; } = [];
    internal HookList<BodyView> Views { get; } = new();

    public event Action? BeforeStep;

    private GameHost? _host;

    public void Attach(GameHost host)
    {
        _host = host;
        OnStepChanged();
        host.On(FramePhase.Physics, Step);
    }

    public void EndRun()
    {
        // Gravity and the iteration counts fall back to the values in SetUp, while FixedStep,
        // MaxStep and SleepThreshold keep theirs.
        _world.Dispose();
        _world = new World();
        _bodies.Clear();
        _pairs.Clear();
        _lookouts.Clear();
        // These lists would keep the last game's board in memory.
        _near.Clear();
        _forgotten.Clear();
        Freed.Clear();
        MoveRequests.Clear();
        BeforeStep = null;
        SetUp();
    }

    public void Dispose() => _world.Dispose();

    public Body CreateBody(BodyKind kind = BodyKind.Dynamic)
    {
        var body = new Body(this, _world.CreateRigidBody());
        body.Inner.DeactivationThreshold = (SleepThreshold, SleepThreshold);
        body.Kind = kind;
        body.Inner.BeginCollide += Note;
        _bodies.Add(body);
        return body;
    }

    /// <summary>Lets time pass. Only needed without a host.</summary>
    public void Advance(float seconds)
    {
        // With a FixedStep of 0.02, Advance(0.05) steps twice and leaves 0.01 in _due for the next
        // call. The small tolerance keeps rounding from holding back a step that is due.
        for (_due += MathF.Min(seconds, MaxStep); _due >= FixedStep - 1e-6f; _due -= FixedStep)
            Step();
    }

    public void Step()
    {
        // Runs before BeginMoves, so moves that its handlers request still count in this step.
        BeforeStep?.Invoke();
        BeginMoves();
        // False keeps the step on one thread: Note adds to a plain list without a lock.
        _world.Step(FixedStep, false);
        EndMoves();
        FindTriggers();
        NotifyOfContacts();
        Views.Run(static view => view.FollowStep(), Throw);
    }

    internal void Forget(Body body)
    {
        _bodies.Remove(body);
        foreach (var collider in body.Colliders)
            Unwatch(collider);
        _world.Remove(body.Inner);
    }

    private void SetUp()
    {
        _world.SolveMode = SolveMode.Deterministic;
        _world.Gravity = new JVector(0, -9.81f, 0);
        _world.SolverIterations = (6, 4);
        _world.SubstepCount = 1;
        _world.BroadPhaseFilter = new PairFilter(this);
    }

    private void OnStepChanged()
    {
        // Before Attach there is no host to tell. Attach calls this again, so values set earlier
        // still reach it.
        if (_host == null)
            return;
        _host.StepSeconds = FixedStep;
        _host.Clock.LongestFrame = MaxStep;
    }

    /// <summary>
    /// Rethrows with the stack trace kept, so an error in a view leaves Step instead of being
    /// passed over.
    /// </summary>
    private static void Throw(Exception error) => System.Runtime.ExceptionServices.ExceptionDispatchInfo.Throw(error);

    private void BeginMoves()
    {
        foreach (var body in MoveRequests)
        {
            if (!body.IsRemoved)
                body.BeginMove(FixedStep);
        }
        MoveRequests.Clear();
    }

    private void EndMoves()
    {
        foreach (var request in Moving)
        {
            if (!request.Body.IsRemoved)
                request.Body.EndMove(request);
        }
        Moving.Clear();
    }

    /// <summary>Nothing may be changed during a step, so contacts are reported afterwards.</summary>
    private void Note(Arbiter arbiter)
    {
        // One interested body is enough for the touch to be kept, and both are then notified.
        if (arbiter.Body1.Tag is not Body first || arbiter.Body2.Tag is not Body second || !(first.WantsCollisions || second.WantsCollisions))
            return;
        var key = arbiter.Handle.Data.Key;
        // The physics library reports each touch twice, once for each body.
        if (_contacts is [.., var last] && (last.Collider, last.Other) == (key.Key1, key.Key2))
            return;
        var normal = arbiter.Handle.Data.Contact0.Normal.ToGame();
        // Only speed along the normal counts: falling at 3 onto a resting floor gives 3, sliding
        // along it gives 0.
        var speed = MathF.Abs(Vector3.Dot(arbiter.Body1.Velocity.ToGame() - arbiter.Body2.Velocity.ToGame(), normal));
        _contacts.Add(new Touch(key.Key1, key.Key2, first, second, normal, speed));
    }

    private void NotifyOfContacts()
    {
        // Sorted by key, so the order of the calls doesn't depend on the order in which the
        // touches were found.
        _contacts.Sort(static (a, b) => (a.Collider, a.Other).CompareTo((b.Collider, b.Other)));
        foreach (var touch in _contacts)
        {
            // A handler called for an earlier touch may have removed either body.
            if (touch.First.IsRemoved || touch.Second.IsRemoved)
                continue;
            touch.First.NotifyOfContact(new Contact(touch.Second, -touch.Normal, touch.Speed));
            touch.Second.NotifyOfContact(new Contact(touch.First, touch.Normal, touch.Speed));
        }
        _contacts.Clear();
    }
}
