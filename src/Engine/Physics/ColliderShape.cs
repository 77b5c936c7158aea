using System.Numerics;
using Jitter2.Collision.Shapes;

namespace Nelvora.Engine.Physics;

/// <summary>A simple body around the origin. One shape can serve many colliders.</summary>
public abstract record ColliderShape
{
    internal abstract RigidBodyShape Create();

    public sealed record Box(Vector3 Size) : ColliderShape
    {
        internal override RigidBodyShape Create() => new BoxShape(Size.ToPhysics());
    }

    public sealed record Sphere(float Radius) : ColliderShape
    {
        internal override RigidBodyShape Create() => new SphereShape(Radius);
    }

    /// <summary>Upright; the length is that between the middles of its two ends.</summary>
    public sealed record Capsule(float Radius, float Length) : ColliderShape
    {
        internal override RigidBodyShape Create() => new CapsuleShape(Radius, Length);
    }

    /// <summary>Upright.</summary>
    public sealed record Cylinder(float Radius, float Height) : ColliderShape
    {
        internal override RigidBodyShape Create() => new CylinderShape(Height, Radius);
    }

    /// <summary>The smallest body without dents around all points.</summary>
    public sealed record Hull(params Vector3[] Points) : ColliderShape
    {
        private PointCloudShape? _made;

        internal override RigidBodyShape Create() =>
            (_made ??= new PointCloudShape(Points.Select(point => point.ToPhysics()))).Clone();
    }
}
