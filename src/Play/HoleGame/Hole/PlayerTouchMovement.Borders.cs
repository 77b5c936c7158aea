using System.Numerics;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Floor;

namespace Nelvora.Game.HoleGame.Hole;

public sealed partial class PlayerTouchMovement
{
    private const int Passes = 3;
    private const float Gap = 0.001f;

    /// <summary>How large the hole is for the borders, and what scales it.</summary>
    public required (float Radius, Engine.Scenes.Transform Holder) playerCollider { get; init; }
    public uint borderLayer { get; init; } = 1u << BoardLayers.HoleGameLevelBounds;
    public float PlayerRadius => playerCollider.Radius * playerCollider.Holder.Scale.X;

    private readonly Collider[] _found = new Collider[10];
    private readonly float[] _distances = new float[10];

    /// <summary>The borders that stood in the way of the last move are the first so many of the results.</summary>
    public int HitCollidersAmount { get; set; }
    public Collider[] OverlapResults { get; } = new Collider[10];

    /// <summary>A hole that has grown is pushed out of the walls.</summary>
    public void OnSizeChanged() => SetPlayerPosition(Vector3.Zero);

    /// <summary>Moves the hole by so much, along the borders.</summary>
    public void SetPlayerPosition(Vector3 movement)
    {
        if (ContentRoot is not { } root || InnerColliderRigidbody is not { } inner)
            return;
        HitCollidersAmount = 0;
        var radius = PlayerRadius;
        var place = Slide(LeaveBorders(root.Position, radius), movement, radius) with { Y = 0 };
        root.Position = place;
        inner.Body.MovePosition(place);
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
                var depth = radius - Vector3.Distance(place, nearest);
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
                var normal = AwayFrom(_found[i], nearest, goal);
                var offset = goal - from;
                goal = from + offset - normal * Vector3.Dot(offset, normal);
                var depth = radius - Vector3.Distance(goal, nearest);
                if (depth > 0)
                    goal += normal * (depth + Gap);
            }
            if (goal == before)
                break;
        }
        return goal;
    }

    /// <summary>
    /// The nearest first: a wall has many pieces, and a hole that met the corner of the next one before the wall itself would stick there.
    /// The way out of one border may leave another behind: the most that were touched together count.
    /// </summary>
    private int FindBorders(Vector3 place, float radius)
    {
        var count = GameHost.Current.Part<PhysicsWorld>().OverlapSphere(place, radius, _found, borderLayer);
        for (var i = 0; i < count; i++)
            _distances[i] = Vector3.DistanceSquared(_found[i].ClosestPoint(place), place);
        _distances.AsSpan(0, count).Sort(_found.AsSpan(0, count));
        if (count > HitCollidersAmount)
        {
            HitCollidersAmount = count;
            _found.AsSpan(0, count).CopyTo(OverlapResults);
        }
        return count;
    }

    /// <summary>From within a border the way out leads away from its middle.</summary>
    private static Vector3 AwayFrom(Collider border, Vector3 nearest, Vector3 place)
    {
        var way = Direction(place - nearest);
        return way != Vector3.Zero ? way : Direction(place - border.WorldBounds.Center);
    }
}
