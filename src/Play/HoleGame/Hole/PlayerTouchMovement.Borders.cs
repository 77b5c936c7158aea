using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Movers;

namespace Nelvora.Game.HoleGame.Hole;

public sealed partial class PlayerTouchMovement
{
    private const int Passes = 3;
    private const float Gap = 0.001f;

    /// <summary>The largest hole is wider than a cell, but still passes between two hedges, and turns there.</summary>
    private const float WidestBody = ModularSurfaceConst.HalfUnitSize - 0.5f;

    /// <summary>The hole's radius in collisions with the borders, and the transform that scales it.</summary>
    public required (float Radius, Engine.Scenes.Transform Holder) playerCollider { get; init; }
    public uint borderLayer { get; init; } = 1u << BoardLayers.HoleGameLevelBounds;
    public float PlayerRadius => MathF.Min(playerCollider.Radius * playerCollider.Holder.Scale.X, WidestBody);

    private readonly Collider[] _found = new Collider[10];
    private readonly float[] _distances = new float[10];

    /// <summary>How many entries of the results are borders that stopped the last move.</summary>
    public int HitCollidersAmount { get; set; }
    public Collider[] OverlapResults { get; } = new Collider[10];

    /// <summary>Pushes the hole out of the walls after it has grown.</summary>
    public void OnSizeChanged() => SetPlayerPosition(Vector3.Zero);

    /// <summary>Moves the hole along the borders.</summary>
    public void SetPlayerPosition(Vector3 movement)
    {
        if (ContentRoot is not { } root || InnerColliderRigidbody is not { } inner)
            return;
        HitCollidersAmount = 0;
        var radius = PlayerRadius;
        root.Position = Slide(LeaveBorders(root.Position, radius), movement, radius) with { Y = 0 };
        inner.Body.MovePosition(root.Position);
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
