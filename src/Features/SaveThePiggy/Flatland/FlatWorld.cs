using nkast.Aether.Physics2D.Dynamics;
using nkast.Aether.Physics2D.Dynamics.Contacts;

namespace Nelvora.Features.SaveThePiggy.Flatland;

/// <summary>All bodies below this object fall and collide in two dimensions, in fixed steps, always with the same result.</summary>
public sealed partial class FlatWorld : Component, IEachFrame
{
    private const float Gravity = 9.81f;

    private readonly World _world = new(new Vector2(0, -Gravity).ToFlat());
    private readonly List<FlatBody> _bodies = [];
    private readonly List<(FlatBody One, FlatBody Other, bool IsTrigger)> _meetings = [];
    private readonly Dictionary<(FlatBody, FlatBody), int> _touching = [];
    private readonly HashSet<(FlatLayers, FlatLayers)> _ignored = [];
    private SolverIterations _iterations =
        new() { VelocityIterations = 10, PositionIterations = 6, TOIVelocityIterations = 8, TOIPositionIterations = 20, AutoClearForces = true };

    public FlatWorld()
    {
        var contacts = _world.ContactManager;
        // With several threads, the same line could have another result each time.
        contacts.CollideMultithreadThreshold =
            contacts.VelocityConstraintsMultithreadThreshold = contacts.PositionConstraintsMultithreadThreshold = int.MaxValue;
        contacts.ContactFilter = (one, other) => !_ignored.Contains((BodyOf(one).Layer, BodyOf(other).Layer));
        contacts.BeginContact = Begin;
        contacts.EndContact = End;
    }

    /// <summary>Bodies of these layers pass through each other.</summary>
    public void IgnoreLayers(FlatLayers one, FlatLayers other)
    {
        _ignored.Add((one, other));
        _ignored.Add((other, one));
    }

    /// <summary>Steps and frames don't keep time with each other: bodies are shown between their last two places.</summary>
    public void EachFrame()
    {
        var share = GameHost.Current.StepFraction;
        foreach (var body in _bodies)
            body.Show(share);
    }

    protected override void OnEnable()
    {
        var steps = GameHost.Current.On(FramePhase.Physics, Step);
        AtEnd(steps.Dispose);
    }

    internal Body Add(FlatBody body)
    {
        _bodies.Add(body);
        return _world.CreateBody();
    }

    internal void Remove(FlatBody body, Body inner)
    {
        _bodies.Remove(body);
        _world.Remove(inner);
    }

    private static FlatBody BodyOf(Fixture fixture) => (FlatBody)fixture.Body.Tag;

    private void Step()
    {
        foreach (var body in _bodies)
            body.PrepareStep(Gravity);
        _world.Step(GameHost.Current.StepSeconds, ref _iterations);
        // Nothing may be changed during a step, so contacts are reported at its end.
        for (var i = 0; i < _meetings.Count; i++)
        {
            var (one, other, isTrigger) = _meetings[i];
            NotifyOfContact(one, other, isTrigger);
            NotifyOfContact(other, one, isTrigger);
        }
        _meetings.Clear();
    }

    private static void NotifyOfContact(FlatBody one, FlatBody other, bool isTrigger)
    {
        if (one.IsActiveAndEnabled && other.IsActiveAndEnabled)
            one.Meet(other, isTrigger);
    }

    /// <summary>A body of many pieces is met once.</summary>
    private bool Begin(Contact contact)
    {
        var pair = (BodyOf(contact.FixtureA), BodyOf(contact.FixtureB));
        var pieces = _touching[pair] = _touching.GetValueOrDefault(pair) + 1;
        if (pieces == 1)
            _meetings.Add((pair.Item1, pair.Item2, contact.FixtureA.IsSensor || contact.FixtureB.IsSensor));
        return true;
    }

    private void End(Contact contact)
    {
        var pair = (BodyOf(contact.FixtureA), BodyOf(contact.FixtureB));
        if (_touching.TryGetValue(pair, out var pieces) && pieces > 1)
            _touching[pair] = pieces - 1;
        else
            _touching.Remove(pair);
    }
}
