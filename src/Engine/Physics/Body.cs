using System.Numerics;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Nelvora.Engine.Physics;

public enum BodyKind { Dynamic, Kinematic, Static }

/// <summary>How a force counts: over time or at once, with the mass or without.</summary>
public enum ForceMode { Force = 0, Impulse = 1, VelocityChange = 2, Acceleration = 5 }

[Flags]
public enum Axes { None = 0, MoveX = 1, MoveY = 2, MoveZ = 4, TurnX = 8, TurnY = 16, TurnZ = 32, Move = 7, Turn = 56, All = 63 }

/// <summary>The speeds before a move; the axes on which it moves are 1.</summary>
internal readonly record struct MoveRequest(Body Body, Vector3 Velocity, Vector3 Moved, Vector3? Turn);

public readonly record struct Contact(Body Other, Vector3 Normal, float Speed);

/// <summary>Something that falls, is moved, or stands.</summary>
public sealed class Body
{
    private readonly PhysicsWorld _world;
    private readonly RigidBody _body;
    private readonly List<Collider> _colliders = [];
    private Vector3 _velocityBeforePause, _turnBeforePause;
    private Vector3? _moveTo, _centerOfMass;
    private Quaternion? _turnTo;
    private float? _mass;
    private BodyKind _kind = BodyKind.Dynamic;

    internal Body(PhysicsWorld world, RigidBody body)
    {
        _world = world;
        _body = body;
        body.Tag = this;
        body.Friction = 0.3f;
        body.Restitution = 0;
        // With less rotational damping, a ball would roll for a quarter of a minute.
        body.Damping = (0.002f, 0.05f);
    }

    public object? Tag { get; set; }
    public IReadOnlyList<Collider> Colliders => _colliders;
    public bool IsRemoved { get; private set; }
    internal RigidBody Inner => _body;
    internal Vector3 Middle { get; private set; }

    /// <summary>If false, the body passes through everything without contacts. It still falls, and casts still hit it.</summary>
    public bool DetectCollisions { get; set { field = value; _body.ClearContactCache(); } } = true;

    /// <summary>While off, the body collides with nothing and no ray hits it. It still follows its object.</summary>
    public bool Enabled { get; set { field = value; _body.ClearContactCache(); } } = true;

    /// <summary>Raised after the step in which something first touched the body.</summary>
    public event Action<Contact>? CollisionEnter;
    internal bool WantsCollisions => CollisionEnter != null;

    public BodyKind Kind
    {
        get => _kind;
        set
        {
            if (_kind == value)
                return;
            // A pause freezes first and reads the speed afterwards.
            (_velocityBeforePause, _turnBeforePause) = (Velocity, AngularVelocity);
            _kind = value;
            if (value != BodyKind.Dynamic)
            {
                _body.Velocity = JVector.Zero;
                _body.AngularVelocity = JVector.Zero;
            }
            _body.MotionType = value switch
            {
                BodyKind.Dynamic => MotionType.Dynamic,
                BodyKind.Kinematic => MotionType.Kinematic,
                BodyKind.Static => MotionType.Static,
            };
            if (value != BodyKind.Static)
                _body.SetActivationState(value == BodyKind.Dynamic);
            if (value == BodyKind.Dynamic)
                _world.Freed.Add(this);
            _body.ClearContactCache();
        }
    }

    public Vector3 Position
    {
        get => _body.Position.ToGame() - Vector3.Transform(Middle, Rotation);
        set => _body.Position = (value + Vector3.Transform(Middle, Rotation)).ToPhysics();
    }

    public Quaternion Rotation
    {
        get => _body.Orientation.ToGame();
        set
        {
            var place = Position;
            _body.Orientation = value.ToPhysics();
            Position = place;
        }
    }

    /// <summary>Zero for a body at rest. A frozen body keeps its former value.</summary>
    public Vector3 Velocity
    {
        get => _kind == BodyKind.Dynamic ? _body.IsActive ? _body.Velocity.ToGame() : Vector3.Zero : _velocityBeforePause;
        set => SetSpeed(value, null);
    }

    public Vector3 AngularVelocity
    {
        get => _kind == BodyKind.Dynamic ? _body.IsActive ? _body.AngularVelocity.ToGame() : Vector3.Zero : _turnBeforePause;
        set => SetSpeed(null, value);
    }

    /// <summary>
    /// By default, the mass grows with the width instead of the volume. Otherwise a large body would press small ones into the floor.
    /// </summary>
    public float Mass { get => _body.Mass; set { _mass = value; Weigh(); } }
    public Vector3? CenterOfMass { get => _centerOfMass; set { _centerOfMass = value; Weigh(); } }
    public float Friction { get => _body.Friction; set => _body.Friction = value; }
    public float Bounciness { get => _body.Restitution; set => _body.Restitution = value; }
    public float Drag { get => _body.Damping.Item1; set => _body.Damping = (value, _body.Damping.Item2); }
    public float AngularDrag { get => _body.Damping.Item2; set => _body.Damping = (_body.Damping.Item1, value); }
    public bool UsesGravity { get => _body.AffectedByGravity; set => _body.AffectedByGravity = value; }

    public Axes Frozen
    {
        get;
        set
        {
            field = value;
            _body.AllowedMotion = (MotionAxes)(~(int)value & 63);
        }
    }

    public Bounds WorldBounds
    {
        get
        {
            Bounds? all = null;
            foreach (var collider in _colliders)
                all = collider.IsTrigger ? all : all?.Include(collider.WorldBounds) ?? collider.WorldBounds;
            return all ?? new Bounds(Position, Vector3.Zero);
        }
    }

    public Body Add(params ReadOnlySpan<Collider> colliders)
    {
        foreach (var collider in colliders)
        {
            collider.Owner = this;
            _colliders.Add(collider);
            _world.Watch(collider);
            _body.AddShape(collider, MassInertiaUpdateMode.Preserve);
        }
        Weigh();
        return this;
    }

    /// <summary>The collider can then get another place and size, and can be added to another body.</summary>
    public void Remove(Collider collider)
    {
        if (!_colliders.Remove(collider))
            return;
        _world.Unwatch(collider);
        _body.RemoveShape(collider, MassInertiaUpdateMode.Preserve);
        collider.Owner = null;
        Weigh();
    }

    public void Wake()
    {
        if (_kind == BodyKind.Dynamic)
            _body.SetActivationState(true);
    }

    public void AddForce(Vector3 force, ForceMode mode = ForceMode.Force) => Velocity += force * Share(mode);

    public void AddTorque(Vector3 torque, ForceMode mode = ForceMode.Force) => AngularVelocity += torque * Share(mode);

    /// <summary>Moves it there in the next step, pushing what is in the way instead of jumping into it.</summary>
    public void MovePosition(Vector3 position)
    {
        _moveTo = position;
        _ = _world.MoveRequests.Add(this);
    }
    public void MoveRotation(Quaternion rotation)
    {
        _turnTo = rotation;
        _ = _world.MoveRequests.Add(this);
    }

    /// <summary>Added to earlier movements, so that frames without a physics step lose nothing.</summary>
    public void MoveBy(Vector3 way) => MovePosition((_moveTo ?? Position) + way);
    public void TurnBy(Quaternion turn) => MoveRotation(turn * (_turnTo ?? Rotation));

    /// <summary>Moves the body along with what it stands on. A body that moves freely pushes others out of its way.</summary>
    public void Shift(Vector3 step)
    {
        if (Kind == BodyKind.Dynamic)
            MoveBy(step);
        else
            Position += step;
    }

    public void Remove()
    {
        if (IsRemoved)
            return;
        IsRemoved = true;
        _world.Forget(this);
    }

    internal void NotifyOfContact(Contact contact) => CollisionEnter?.Invoke(contact);

    /// <summary>A move request becomes a speed for one step.</summary>
    internal void BeginMove(float seconds)
    {
        var (before, turnBefore, mask) = (_body.Velocity, _body.AngularVelocity, Vector3.Zero);
        if (_kind != BodyKind.Static)
            _body.SetActivationState(true);
        if (_moveTo is { } place)
        {
            var way = place - Position;
            mask = new Vector3(Moves(way.X), Moves(way.Y), Moves(way.Z));
            _body.Velocity = (way * mask / seconds + before.ToGame() * (Vector3.One - mask)).ToPhysics();
        }
        if (_turnTo is { } turn)
            _body.AngularVelocity = (Speed(Quaternion.Normalize(turn * Quaternion.Inverse(Rotation))) / seconds).ToPhysics();
        _world.Moving.Add(new MoveRequest(this, before.ToGame(), mask, _turnTo == null ? null : turnBefore.ToGame()));
        _moveTo = null;
        _turnTo = null;
    }

    /// <summary>
    /// Gives the body its own speed back after a move. On axes that weren't moved it keeps the speed from the physics step, so that it can fall.
    /// </summary>
    internal void EndMove(in MoveRequest request)
    {
        _body.Velocity = (request.Velocity * request.Moved + _body.Velocity.ToGame() * (Vector3.One - request.Moved)).ToPhysics();
        if (request.Turn is { } turn)
            _body.AngularVelocity = turn.ToPhysics();
    }

    /// <summary>Returns 1 if the distance is more than a rounding error, and otherwise 0.</summary>
    private static float Moves(float way) => MathF.Abs(way) > 1e-4f ? 1 : 0;

    private static Vector3 Speed(Quaternion turn)
    {
        if (turn.W < 0)
            turn = -turn;
        var axis = new Vector3(turn.X, turn.Y, turn.Z);
        var sin = axis.Length();
        return sin < 1e-6f ? Vector3.Zero : axis / sin * (2 * MathF.Atan2(sin, turn.W));
    }

    /// <summary>Null leaves a speed unchanged: a body that has just been woken reports no speed yet, but has one.</summary>
    private void SetSpeed(Vector3? velocity, Vector3? turn)
    {
        if (_kind == BodyKind.Static)
            return;
        if (_kind == BodyKind.Dynamic)
            _body.SetActivationState(true);
        else
        {
            _velocityBeforePause = velocity ?? _velocityBeforePause;
            _turnBeforePause = turn ?? _turnBeforePause;
        }
        if (velocity is { } way)
            _body.Velocity = way.ToPhysics();
        if (turn is { } spin)
            _body.AngularVelocity = spin.ToPhysics();
    }

    private float Share(ForceMode mode) => mode switch
    {
        ForceMode.Force => _world.FixedStep / Mass,
        ForceMode.Impulse => 1 / Mass,
        ForceMode.VelocityChange => 1,
        ForceMode.Acceleration => _world.FixedStep,
    };

    private void Weigh()
    {
        var place = Position;
        var (volume, middle) = (0f, Vector3.Zero);
        Middle = Vector3.Zero;
        foreach (var collider in _colliders)
        {
            collider.Reshape();
            if (collider.IsTrigger)
                continue;
            collider.CalculateMassInertia(out _, out var center, out var mass);
            volume = volume + mass;
            middle = middle + center.ToGame() * mass;
        }
        Middle = _centerOfMass ?? (volume > 0 ? middle / volume : Vector3.Zero);
        foreach (var collider in _colliders)
            collider.Reshape();
        if (volume > 0)
            _body.SetMassInertia(_mass ?? MathF.Cbrt(volume));
        Position = place;
    }
}
