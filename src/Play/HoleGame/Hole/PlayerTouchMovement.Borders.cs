using System.Numerics;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Movers;

namespace Nelvora.Game.HoleGame.Hole;

public sealed partial class PlayerTouchMovement
{
    private const int Passes = 3, PassesAshore = 6;
    private const float Gap = 0.001f, AlmostAshore = 0.1f, ShareInReach = 0.85f;

    /// <summary>The share of the way that was asked for: with less of it, the hole hangs.</summary>
    private const float AlmostStopped = 0.25f;

    /// <summary>The cosine of the angle by which the finger may turn while the hole goes around a corner.</summary>
    private const float Steady = 0.7f;

    /// <summary>
    /// In radii of the hole's body: how far it goes aside by itself, and in which steps it looks for a place from which it gets further.
    /// </summary>
    private const float LongestDetour = 4, Step = 0.4f;

    /// <summary>A small hole goes further aside than its size says: out of a bay that is a cell wide.</summary>
    private const float ShortestReach = 1.1f * ModularSurfaceConst.UnitSize;

    /// <summary>How much further it goes aside if the finger has turned meanwhile, and the corner is still in its way.</summary>
    private const float LongestExtra = ModularSurfaceConst.HalfUnitSize;

    /// <summary>
    /// How far the player must have pushed before the hole goes aside, as a share of that way. A short push at the shore means no long one.
    /// </summary>
    private const float Insistence = 0.4f;

    /// <summary>With longer steps, a trial would get through where the hole itself hangs.</summary>
    private const float TrialStep = 0.3f;

    /// <summary>A deck is a little smaller than its cells, and the hole's rim, a share of its radius, must not hang over the edge either.</summary>
    private const float BesideDeck = 0.3f, Rim = 0.14f;

    /// <summary>The largest hole is wider than a cell, but still passes between two hedges.</summary>
    private const float WidestBody = ModularSurfaceConst.HalfUnitSize - 0.1f;

    /// <summary>The hole's radius in collisions with the borders, and the transform that scales it.</summary>
    public required (float Radius, Engine.Scenes.Transform Holder) playerCollider { get; init; }
    public uint borderLayer { get; init; } = 1u << BoardLayers.HoleGameLevelBounds;
    public float PlayerRadius => MathF.Min(WholeRadius, WidestBody);

    /// <summary>How much wider the hole looks than its body. Where the land is wide enough, all of the visible hole stays ashore.</summary>
    public float SeenShare { get; set; } = 1;

    private float WholeRadius => playerCollider.Radius * playerCollider.Holder.Scale.X;
    private float SeenRadius => WholeRadius * SeenShare;

    private readonly Collider[] _found = new Collider[10], _around = new Collider[32];
    private readonly float[] _distances = new float[10];
    private readonly List<Vector3> _pushes = [];

    /// <summary>Where the hole was put, and how far that is from where the borders would have let it go.</summary>
    private (Vector3 Place, Vector3 Back) _keptAshore;

    /// <summary>
    /// Where the hole last looked for a way around a corner, in which direction it was pushed, to which side
    /// it goes, and how far it still goes there.
    /// </summary>
    private (Vector3 Place, Vector3 Ahead, Vector3 Aside, float Left) _detour;

    /// <summary>How far the hole would have got in the same direction while it was held back.</summary>
    private float _pushed;

    /// <summary>How many entries of the results are borders that stopped the last move.</summary>
    public int HitCollidersAmount { get; set; }
    public Collider[] OverlapResults { get; } = new Collider[10];

    /// <summary>True if the borders let the hole go hardly any further in the direction that was asked for.</summary>
    public bool IsHeldBack { get; private set; }

    /// <summary>True while something slides into the hole from the shore. The hole doesn't leave it behind to go around a corner.</summary>
    public bool IsBeingFed { get; set; }

    /// <summary>Pushes the hole out of the walls after it has grown.</summary>
    public void OnSizeChanged() => Carry(Vector3.Zero);

    /// <summary>
    /// Moves the hole by the way that the finger asks for, along the borders and around corners. If a passage is too narrow for the
    /// visible hole, it goes through the middle.
    /// </summary>
    public void SetPlayerPosition(Vector3 movement)
    {
        if (ContentRoot is not { } root)
            return;
        var (from, length, ahead) = (root.Position, movement.Length(), BodyPoses.Direction(movement));
        if (Vector3.Dot(ahead, _detour.Ahead) < Steady)
        {
            _detour = default;
            _pushed = 0;
        }
        if (_detour.Left <= 0 && (_detour.Left < -LongestExtra || IsOpen(root.Position, ahead)))
            _detour.Aside = Vector3.Zero;
        var isAside = _detour.Aside != Vector3.Zero && _pushed >= Insistence * _detour.Left && !IsBeingFed;
        Carry(isAside ? _detour.Aside * length : movement);
        var share = Vector3.Dot(root.Position - from, isAside ? _detour.Aside : ahead) / length;
        IsHeldBack = length >= ShortestWay && (isAside || share <= AlmostStopped);
        if (IsHeldBack)
            _pushed += length;
        if (isAside)
            _detour.Left = share > AlmostStopped ? _detour.Left - length : float.MinValue;
        else if (IsHeldBack && !IsBeingFed)
            FindWayAroundCorner(root.Position, ahead);
    }

    /// <summary>Moves the hole along with the ground that carries it.</summary>
    public void Carry(Vector3 way)
    {
        if (ContentRoot is not { } root || InnerColliderRigidbody is not { } inner)
            return;
        HitCollidersAmount = 0;
        root.Position = Move(root.Position, way);
        inner.Body.MovePosition(root.Position);
    }

    /// <summary>True if the borders keep the hole so far away that the middle of a thing at this place is always beyond its rim.</summary>
    public bool IsOutOfReach(Vector3 place) => WayAshore(place with { Y = 0 }).Length() > SeenRadius * ShareInReach;

    private Vector3 Move(Vector3 from, Vector3 movement)
    {
        var radius = PlayerRadius;
        // When the hole turns away from the shore, it leaves the shore at once.
        if (from == _keptAshore.Place && Vector3.Dot(movement, _keptAshore.Back) <= 0 && WayAshore(from + movement).Length() > AlmostAshore)
            from -= _keptAshore.Back;
        var place = Slide(LeaveBorders(from, radius), movement, radius) with { Y = 0 };
        var back = WayAshore(place) with { Y = 0 };
        _keptAshore = (place + back, back);
        return place + back;
    }

    /// <summary>A hole that is pushed against a long shore stops. Where it would get further from a place near by, it goes there first.</summary>
    private void FindWayAroundCorner(Vector3 place, Vector3 ahead)
    {
        if (_detour.Ahead != Vector3.Zero && Vector3.Distance(place, _detour.Place) < Step * PlayerRadius)
            return;
        _detour = (place, ahead, Vector3.Zero, 0);
        var (hits, kept) = (HitCollidersAmount, _keptAshore);
        // What it only tries touches no borders.
        HitCollidersAmount = OverlapResults.Length;
        var (right, shortest) = (new Vector3(ahead.Z, 0, -ahead.X), MathF.Max(LongestDetour * PlayerRadius, ShortestReach));
        foreach (var aside in (ReadOnlySpan<Vector3>)[right, -right, BodyPoses.Direction(ahead + right), BodyPoses.Direction(ahead - right)])
        {
            _keptAshore = kept;
            if (FindWayAside(place, aside, ahead, shortest) is { } way)
            {
                _detour.Aside = aside;
                _detour.Left = way;
                shortest = way;
            }
        }
        HitCollidersAmount = hits;
        _keptAshore = kept;
    }

    /// <summary>Returns how far the hole must go aside, or aslant, until it gets further ahead.</summary>
    private float? FindWayAside(Vector3 place, Vector3 aside, Vector3 ahead, float longest)
    {
        var (beside, step) = (place, Step * PlayerRadius);
        for (var way = step; way < longest; way += step)
        {
            var before = BodyAt(beside);
            beside = Go(beside, aside * step);
            if (Vector3.Dot(BodyAt(beside) - before, aside) < step * AlmostStopped)
                return null;
            var kept = _keptAshore;
            var back = MathF.Max(Vector3.Dot(place - beside, ahead), 0);
            if (IsOpen(beside, ahead) && Vector3.Dot(Go(beside, ahead * (1.5f * SeenRadius + back)) - place, ahead) > SeenRadius)
                return way;
            _keptAshore = kept;
        }
        return null;
    }

    /// <summary>Between two corners, the hole that is kept ashore hardly moves while its body already gets through.</summary>
    private Vector3 BodyAt(Vector3 place) => place == _keptAshore.Place ? place - _keptAshore.Back : place;

    private Vector3 Go(Vector3 from, Vector3 way)
    {
        var steps = (int)MathF.Ceiling(way.Length() / TrialStep);
        for (var i = 0; i < steps; i++)
            from = Move(from, way / steps);
        return from;
    }

    private bool IsOpen(Vector3 place, Vector3 ahead) => IsFree(place + ahead * PlayerRadius) && IsFree(place + ahead * (2 * PlayerRadius));

    private bool IsFree(Vector3 place) => GameHost.Current.Part<PhysicsWorld>().OverlapSphere(place, PlayerRadius * 0.9f, _around, borderLayer) == 0;

    /// <summary>Returns the way to where nothing of the hole is beyond a border, or as much on both sides.</summary>
    private Vector3 WayAshore(Vector3 place)
    {
        var (at, radius) = (place, SeenRadius);
        var besideRail = radius * (1 + Rim) + BesideDeck;
        for (var pass = 0; pass < PassesAshore && SeenShare > 1; pass++)
        {
            _pushes.Clear();
            var count = GameHost.Current.Part<PhysicsWorld>().OverlapSphere(at, besideRail, _around, borderLayer);
            for (var i = 0; i < count; i++)
            {
                var nearest = _around[i].ClosestPoint(at);
                var depth = (_around[i].Tag is Rail rail ? MathF.Min(besideRail, rail.Room) : radius) - Vector3.Distance(at, nearest);
                if (depth > 0)
                    _pushes.Add(AwayFrom(_around[i], nearest, at) * depth);
            }
            if (_pushes.Count == 0)
                break;
            // Goes only half of the way each time. Otherwise, the hole would go to and fro between two borders.
            at += new Vector3(Along(Vector3.UnitX, Vector3.UnitZ), 0, Along(Vector3.UnitZ, Vector3.UnitX)) / 2;
        }
        return at - place;
    }

    /// <summary>Adds up the pushes in one direction. The two corners at the mouth of a bridge push a wide hole to its middle, but not back.</summary>
    private float Along(Vector3 way, Vector3 across)
    {
        var (left, right, least, most) = (0f, 0f, 0f, 0f);
        foreach (var push in _pushes)
        {
            left = MathF.Max(left, -Vector3.Dot(push, across));
            right = MathF.Max(right, Vector3.Dot(push, across));
        }
        var isBetween = MathF.Min(left, right) / MathF.Max(MathF.Max(left, right), ShortestWay);
        foreach (var push in _pushes)
        {
            var aslant = MathF.Min(2 * MathF.Abs(Vector3.Dot(BodyPoses.Direction(push), across)), 1);
            var share = Vector3.Dot(push, way) * (1 - isBetween * aslant);
            least = MathF.Min(least, share);
            most = MathF.Max(most, share);
        }
        return least + most;
    }

    private Vector3 LeaveBorders(Vector3 place, float radius)
    {
        for (var pass = 0; pass < Passes; pass++)
        {
            var before = place;
            var count = FindBorders(place, radius);
            for (var i = 0; i < count; i++)
            {
                var nearest = _found[i].ClosestPoint(place);
                var depth = RoomAt(_found[i], radius) - Vector3.Distance(place, nearest);
                if (depth > 0)
                    place += AwayFrom(_found[i], nearest, place) * (depth + Gap);
            }
            if (place == before)
                break;
        }
        return place;
    }

    private Vector3 Slide(Vector3 from, Vector3 movement, float radius)
    {
        var goal = from + movement;
        for (var pass = 0; pass < Passes; pass++)
        {
            var before = goal;
            var count = FindBorders(goal, radius);
            for (var i = 0; i < count; i++)
            {
                var nearest = _found[i].ClosestPoint(goal);
                var room = RoomAt(_found[i], radius);
                if (room < radius && Vector3.Distance(goal, nearest) >= room)
                    continue;
                var normal = AwayFrom(_found[i], nearest, goal);
                var offset = goal - from;
                goal = from + offset - normal * Vector3.Dot(offset, normal);
                var depth = room - Vector3.Distance(goal, nearest);
                if (depth > 0)
                    goal += normal * (depth + Gap);
            }
            if (goal == before)
                break;
        }
        return goal;
    }

    /// <summary>
    /// Finds the borders that the hole touches, the nearest first: a wall has many pieces, and a hole that met the corner of the next one before the
    /// wall itself would stick there. The way out of one border may leave another behind, so the most that were touched together count.
    /// </summary>
    private int FindBorders(Vector3 place, float radius)
    {
        var (all, count) = (GameHost.Current.Part<PhysicsWorld>().OverlapSphere(place, radius, _found, borderLayer), 0);
        for (var i = 0; i < all; i++)
        {
            var (distance, room) = (Vector3.Distance(_found[i].ClosestPoint(place), place), RoomAt(_found[i], radius));
            if (room >= radius || distance <= room)
            {
                _found[count] = _found[i];
                _distances[count++] = distance;
            }
        }
        _distances.AsSpan(0, count).Sort(_found.AsSpan(0, count));
        if (count > HitCollidersAmount)
        {
            HitCollidersAmount = count;
            _found.AsSpan(0, count).CopyTo(OverlapResults);
        }
        return count;
    }

    private static float RoomAt(Collider border, float radius) => border.Tag is Rail rail ? MathF.Min(radius, rail.Room) : radius;

    /// <summary>Returns the way out of a border. From within it, that leads away from its middle.</summary>
    private static Vector3 AwayFrom(Collider border, Vector3 nearest, Vector3 place)
    {
        var way = BodyPoses.Direction(place - nearest);
        return way != Vector3.Zero ? way : BodyPoses.Direction(place - border.WorldBounds.Center);
    }
}
