/*
 * Lets a pair collide only if neither collider is a trigger, the world allows their touch and no
 * hole opening refuses it. A pair that isn't two colliders passes unchecked.
 */
using Jitter2.Collision;

namespace Nelvora.Engine.Physics;

/// <summary>Decides which two colliders may bump into each other at all.</summary>
internal sealed class PairFilter(PhysicsWorld world) : IBroadPhaseFilter
{
    public bool Filter(IDynamicTreeProxy proxyA, IDynamicTreeProxy proxyB)
    {
        if (proxyA is not Collider a || proxyB is not Collider b)
            return true;
        if (a.IsTrigger || b.IsTrigger || !world.MayTouch(a, b))
            return false;
        foreach (var opening in world.Openings)
        {
            if (!opening.Allows(a, b))
                return false;
        }
        return true;
    }
}
