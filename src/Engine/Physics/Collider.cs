using System.Numerics;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Nelvora.Engine.Physics;

/// <summary>A part of a body with which others collide, or which, as a trigger, only reports contacts.</summary>
public sealed class Collider : TransformedShape
{
    private Vector3 _position, _scale = Vector3.One;
    private Quaternion _rotation = Quaternion.Identity;

    public Collider(ColliderShape shape, Vector3 position = default) : base(shape.Create(), position.ToPhysics()) => _position = position;

    public Body? Owner { get; internal set; }
    public int Layer { get; set; }

    /// <summary>One bit for each layer that it passes through.</summary>
    public uint ExcludeLayers { get; set { field = value; Body?.ClearContactCache(); } }
    public bool Enabled { get; set; } = true;
    public bool IsTrigger { get; init; }

    /// <summary>If true, looks for contacts in each step: a body for triggers, or a fixed trigger for bodies. Moving triggers always do.</summary>
    public bool LooksAround { get; init; }
    public object? Tag { get; set; }

    public event Action<Collider>? TriggerEnter;
    public event Action<Collider>? TriggerExit;

    /// <summary>Within the body.</summary>
    public Vector3 Position { get => _position; set { _position = value; Reshape(); } }
    public Quaternion Rotation { get => _rotation; set { _rotation = value; Reshape(); } }
    public Vector3 Scale { get => _scale; set { _scale = value; Reshape(); } }

    /// <summary>The exact box around the collider. The library's own box of a turned hull is up to a quarter too large.</summary>
    public Bounds WorldBounds
    {
        get
        {
            var turn = Body is { } body ? body.Orientation : JQuaternion.Identity;
            var place = Body is { } owner ? owner.Position : JVector.Zero;
            var (min, max) = (Vector3.Zero, Vector3.Zero);
            for (var axis = 0; axis < 3; axis++)
            {
                max[axis] = Reach(axis, 1, turn) + place[axis];
                min[axis] = Reach(axis, -1, turn) + place[axis];
            }
            return Bounds.Between(min, max);
        }
    }

    /// <summary>Returns the point itself if it is inside.</summary>
    public Vector3 ClosestPoint(Vector3 point)
    {
        if (Body == null)
            return point;
        var probe = SupportPrimitives.CreatePoint();
        return Distance(probe, JQuaternion.Identity, point.ToPhysics(), out _, out var onShape, out _, out _) ? onShape.ToGame() : point;
    }

    internal Jitter2.Dynamics.RigidBody? Body => RigidBody;

    /// <summary>Bodies rotate about their centre of mass, so the parts are moved until it is at 0.</summary>
    internal void Reshape()
    {
        var turn = Matrix4x4.CreateScale(_scale) * Matrix4x4.CreateFromQuaternion(_rotation);
        Transformation = new JMatrix(turn.M11, turn.M21, turn.M31, turn.M12, turn.M22, turn.M32, turn.M13, turn.M23, turn.M33);
        Translation = (_position - (Owner?.Middle ?? Vector3.Zero)).ToPhysics();
        Body?.ClearContactCache();
    }

    internal void Enter(Collider other) => TriggerEnter?.Invoke(other);
    internal void Exit(Collider other) => TriggerExit?.Invoke(other);

    private float Reach(int axis, float sign, JQuaternion turn)
    {
        var direction = JVector.Zero;
        direction[axis] = sign;
        SupportMap(JVector.ConjugatedTransform(direction, turn), out var farthest);
        return JVector.Transform(farthest, turn)[axis];
    }
}
