/*
 * Answers questions about space from the world's dynamic tree: rays, swept spheres and boxes, and
 * a ball overlap. Counts limits them all to enabled, solid colliders on an enabled body whose
 * layer is in the mask. The casts also pass IsAhead, so a shape met at distance 0 is skipped and
 * one behind it can still be found. Overlaps share the _near list, so two must not run at once.
 */
using System.Numerics;
using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Nelvora.Engine.Physics;

public readonly record struct Hit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance);

public sealed partial class PhysicsWorld
{
    /// <summary>Finds the first collider on the way. The mask has one bit for each layer.</summary>
    public bool Raycast(Vector3 origin, Vector3 direction, float reach, out Hit hit, uint mask = uint.MaxValue)
    {
        // With a unit direction, reach and distance are in world units however long the caller's
        // vector is. A zero vector would become NaN.
        var way = Vector3.Normalize(direction);
        hit = default;
        if (!_world.DynamicTree.RayCast(
            origin.ToPhysics(), way.ToPhysics(), reach, proxy => Counts(proxy, mask),
            IsAhead, out var found, out var normal, out var distance))
            return false;
        hit = new Hit((Collider)found!, origin + way * distance, normal.ToGame(), distance);
        return true;
    }

    public bool SphereCast(Vector3 origin, float radius, Vector3 direction, float reach, out Hit hit, uint mask = uint.MaxValue)
    {
        var way = Vector3.Normalize(direction);
        hit = default;
        if (!_world.DynamicTree.SweepCastSphere(
            radius, origin.ToPhysics(), way.ToPhysics(), reach, proxy => Counts(proxy, mask), IsAhead,
            out var found, out _, out var point, out var normal, out var distance))
            return false;
        hit = new Hit((Collider)found!, point.ToGame(), Against(normal, way), distance);
        return true;
    }

    public bool BoxCast(
        Vector3 origin, Vector3 half, Quaternion turn, Vector3 direction, float reach, out Hit hit, uint mask = uint.MaxValue)
    {
        var way = Vector3.Normalize(direction);
        hit = default;
        if (!_world.DynamicTree.SweepCastBox(
            half.ToPhysics(), turn.ToPhysics(), origin.ToPhysics(), way.ToPhysics(),
            reach, proxy => Counts(proxy, mask), IsAhead,
            out var found, out _, out var point, out var normal, out var distance))
            return false;
        hit = new Hit((Collider)found!, point.ToGame(), Against(normal, way), distance);
        return true;
    }

    /// <summary>Fills the buffer with what touches a ball, the oldest first; returns how many.</summary>
    public int OverlapSphere(Vector3 center, float radius, Collider[] buffer, uint mask = uint.MaxValue)
    {
        _near.Clear();
        var reach = new Vector3(radius);
        // The tree compares boxes only, so it also returns colliders near the cube's corners,
        // which Touches then drops.
        _world.DynamicTree.Query(_near, new JBoundingBox((center - reach).ToPhysics(), (center + reach).ToPhysics()));
        var count = 0;
        foreach (var proxy in _near)
        {
            // Counts comes before the cast, which relies on the proxy being a Collider. Once the
            // buffer is full, further finds are dropped in tree order, so the sort below covers
            // only those kept.
            if (count < buffer.Length && Counts(proxy, mask) && Touches((Collider)proxy, center, radius))
                buffer[count++] = (Collider)proxy;
        }
        buffer.AsSpan(0, count).Sort(static (a, b) => a.ShapeId.CompareTo(b.ShapeId));
        return count;
    }

    /// <summary>
    /// A centre inside the collider gives distance 0, since ClosestPoint then returns the point
    /// itself.
    /// </summary>
    private static bool Touches(Collider collider, Vector3 center, float radius) =>
        Vector3.DistanceSquared(collider.ClosestPoint(center), center) <= radius * radius;

    /// <summary>Triggers never stop anything.</summary>
    private static bool Counts(IDynamicTreeProxy proxy, uint mask) =>
        proxy is Collider { Enabled: true, Owner.Enabled: true, IsTrigger: false } collider && (mask >> collider.Layer & 1) == 1;

    /// <summary>A shape in which the cast begins doesn't count: it is mostly the caster's own.</summary>
    private static bool IsAhead(DynamicTree.RayCastResult result) => result.Lambda > 0;
    private static bool IsAhead(DynamicTree.SweepCastResult result) => result.Lambda > 0;

    /// <summary>Sweeps return the direction of the surface with the opposite sign of rays.</summary>
    private static Vector3 Against(JVector normal, Vector3 way)
    {
        var surface = normal.ToGame();
        // For a cast down (0, -1, 0) and a normal (0, -1, 0), the dot product is 1, so the result
        // is (0, 1, 0), facing the caster.
        return Vector3.Dot(surface, way) > 0 ? -surface : surface;
    }
}
