using Jitter2.Collision;
using Jitter2.DataStructures;

namespace Nelvora.Engine.Physics;

public sealed partial class PhysicsWorld
{
    private readonly Dictionary<(Collider, Collider), int> _pairs = [];
    private readonly List<(Collider, Collider)> _began = [];
    private readonly List<(Collider, Collider)> _ended = [];
    private readonly List<(Collider, Collider)> _toldAnew = [];
    private readonly List<(Collider, Collider)> _forgotten = [];
    private readonly List<Collider> _lookouts = [];
    private readonly ProxyList _near = [];
    private int _pass;

    /// <summary>Bodies that have just started to move freely. Fixed triggers report them again.</summary>
    internal HashSet<Body> Freed { get; } = [];

    /// <summary>Set for each hole in the floor.</summary>
    internal List<HoleOpening> Openings { get; } = [];

    internal sealed class ProxyList : List<IDynamicTreeProxy>, ISink<IDynamicTreeProxy>
    {
        void ISink<IDynamicTreeProxy>.Add(in IDynamicTreeProxy item) => Add(item);
    }

    internal bool MayTouch(Collider a, Collider b) =>
        a.Enabled
        && b.Enabled
        && a.Owner != b.Owner
        && a.Owner is { Enabled: true, DetectCollisions: true }
        && b.Owner is { Enabled: true, DetectCollisions: true }
        && (a.ExcludeLayers >> b.Layer & 1) == 0
        && (b.ExcludeLayers >> a.Layer & 1) == 0;

    internal void Watch(Collider collider)
    {
        if (collider.IsTrigger || collider.LooksAround)
            _lookouts.Add(collider);
    }

    /// <summary>Forgets the collider's contacts without reporting their end, for items that return to their pool.</summary>
    internal void Unwatch(Collider collider)
    {
        _lookouts.Remove(collider);
        _forgotten.Clear();
        foreach (var pair in _pairs.Keys)
        {
            if (pair.Item1 == collider || pair.Item2 == collider)
                _forgotten.Add(pair);
        }
        foreach (var pair in _forgotten)
            _pairs.Remove(pair);
    }

    /// <summary>Finds the contacts of triggers. Only few colliders search for them, so resting items cost nothing.</summary>
    private void FindTriggers()
    {
        _pass++;
        foreach (var collider in _lookouts)
        {
            if (collider.Enabled && (collider.LooksAround || collider.Owner!.Kind != BodyKind.Static))
                LookAround(collider);
        }
        Freed.Clear();
        EndPairs();
    }

    private void LookAround(Collider collider)
    {
        _near.Clear();
        collider.UpdateWorldBoundingBox();
        _world.DynamicTree.Query(_near, collider.WorldBoundingBox);
        foreach (var proxy in _near)
        {
            if (proxy is not Collider other
                || !(collider.IsTrigger || other.IsTrigger)
                || !MayTouch(collider, other)
                || IsSameGround(collider, other)
                || !Overlap(collider, other))
                continue;
            var pair = collider.ShapeId < other.ShapeId ? (collider, other) : (other, collider);
            var (isNew, isToldAnew) =
                (!_pairs.ContainsKey(pair), collider.IsTrigger && collider.Owner!.Kind == BodyKind.Static && Freed.Contains(other.Owner!));
            _pairs[pair] = _pass;
            if (isNew || isToldAnew)
                _began.Add(pair);
            if (!isNew && isToldAnew)
                _toldAnew.Add(pair);
        }
    }

    private void EndPairs()
    {
        _ended.Clear();
        foreach (var (pair, pass) in _pairs)
        {
            if (pass != _pass)
                _ended.Add(pair);
        }
        foreach (var pair in _ended)
            _pairs.Remove(pair);
        _ended.AddRange(_toldAnew);
        _toldAnew.Clear();
        _ended.Sort(ByAge);
        _began.Sort(ByAge);
        // Handlers may change bodies: they are called when all is settled.
        foreach (var (a, b) in _ended)
        {
            a.Exit(b);
            b.Exit(a);
        }
        for (var i = 0; i < _began.Count; i++)
        {
            var (a, b) = _began[i];
            if (a.Owner!.IsRemoved || b.Owner!.IsRemoved)
                continue;
            a.Enter(b);
            b.Enter(a);
        }
        _began.Clear();
    }

    /// <summary>The world finds what is near in an order that changes from start to start; the game hears of it in one that doesn't.</summary>
    private static int ByAge((Collider, Collider) a, (Collider, Collider) b) =>
        (a.Item1.ShapeId, a.Item2.ShapeId).CompareTo((b.Item1.ShapeId, b.Item2.ShapeId));

    private static bool Overlap(Collider a, Collider b)
    {
        var (first, second) = (a.Body!, b.Body!);
        return NarrowPhase.Overlap(a, b, first.Orientation, second.Orientation, first.Position, second.Position);
    }

    /// <summary>A trigger in the floor is there for what comes onto it, not for the floor and its walls.</summary>
    private static bool IsSameGround(Collider collider, Collider other) =>
        collider.Owner!.Kind == BodyKind.Static && (other.Owner!.Kind == BodyKind.Static || other.Layer == collider.Layer);
}
