using System.Numerics;

namespace Nelvora.Engine.Physics;

/// <summary>
/// A round hole that moves through a floor. Near it a plate with an opening bears the bodies in place of the floor, and a tube
/// below leads down those that fit.
/// </summary>
public sealed class HoleOpening
{
    private const int Wedges = 24;
    private const float CaughtAfter = 0.1f, CaughtDepth = 0.35f, LeaningDepth = 0.1f, FastestRise = 0.5f;

    /// <summary>The slowest fall, in multiples of the thing's height per second, so that tall things disappear as quickly as small ones.</summary>
    private const float SlowestFall = 6;

    /// <summary>The plate's opening in radii of the hole: nothing stands whose middle is over it.</summary>
    private const float Opening = 1.15f;

    private readonly PhysicsWorld _world;
    private readonly Func<Body, bool> _fits;
    private readonly Body _plate, _tube;
    private readonly Dictionary<Body, float> _over = [];
    private readonly HashSet<Body> _committed = [];
    private readonly List<Body> _leaving = [];
    private Vector3 _center, _velocity;

    /// <summary>Bodies on the item layer fall in; colliders on the floor layer are what the hole opens.</summary>
    public HoleOpening(PhysicsWorld world, Func<Body, bool> fits, int itemLayer, int floorLayer)
    {
        _world = world;
        _fits = fits;
        ItemLayer = itemLayer;
        FloorLayer = floorLayer;
        _plate = Ring(BodyKind.Static, inner: Opening, outer: 3.5f, top: 0, bottom: -0.6f);
        _tube = Ring(BodyKind.Kinematic, inner: 1, outer: 3, top: -0.1f, bottom: -16);
        Radius = 1;
        world.Openings.Add(this);
        world.BeforeStep += OnBeforeStep;
    }

    /// <summary>Raised when a body begins to fall freely.</summary>
    public event Action<Body>? Caught;

    /// <summary>Whether a body that stands at the rim falls, too, although its middle isn't over the hole.</summary>
    public Func<Body, bool>? Topples { get; init; }

    public int ItemLayer { get; }
    public int FloorLayer { get; }

    /// <summary>The radius of the opening, which is also that of the visible hole.</summary>
    public float Radius
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            // Through an interface "foreach" allocates.
            for (var i = 0; i < Wedges; i++)
            {
                _plate.Colliders[i].Scale = new Vector3(value);
                _tube.Colliders[i].Scale = new Vector3(value, 1, value);
            }
        }
    }

    public Vector3 Center => _center;

    /// <summary>Moves the hole within the next step of this length.</summary>
    public void MoveTo(Vector3 center, float seconds)
    {
        _velocity = seconds > 0 ? (center - _center) / seconds : Vector3.Zero;
        _plate.Position = center;
        _tube.Position = _center;
        _tube.Velocity = _velocity;
        _center = center;
    }

    public void Remove()
    {
        _world.Openings.Remove(this);
        _world.BeforeStep -= OnBeforeStep;
        _plate.Remove();
        _tube.Remove();
    }

    internal bool Allows(Collider a, Collider b)
    {
        var (ring, other) = a.Owner == _plate || a.Owner == _tube ? (a, b) : b.Owner == _plate || b.Owner == _tube ? (b, a) : (null, null);
        if (ring != null)
            return other!.Layer == ItemLayer && _over.ContainsKey(other.Owner!) && !_committed.Contains(other.Owner!);
        if (_committed.Contains(a.Owner!) || _committed.Contains(b.Owner!))
            return false;
        return !(a.Layer == FloorLayer && _over.ContainsKey(b.Owner!)) && !(b.Layer == FloorLayer && _over.ContainsKey(a.Owner!));
    }

    private void OnBeforeStep()
    {
        var bodies = _world.Bodies;
        for (var i = 0; i < bodies.Count; i++)
        {
            var body = bodies[i];
            if (body.Kind == BodyKind.Dynamic && body.Colliders.Count > 0 && body.Colliders[0].Layer == ItemLayer)
                Follow(body);
        }
        Clean();
    }

    private void Follow(Body body)
    {
        // Most rest far away: their middle says enough.
        var away = Flat(body.Position - _center);
        if (away.LengthSquared() > 400 * Radius * Radius && !_over.ContainsKey(body))
            return;
        var box = body.WorldBounds;
        var wasOver = _over.ContainsKey(body);
        // A body that others have pressed into the floor must come up again: only the hole lets things sink.
        var isOver = (wasOver && box.Min.Y < -0.05f * Radius) || (Distance(box) < Radius && _fits(body));
        if (isOver != wasOver)
            Switch(body, isOver);
        if (isOver)
            Lead(body, box);
    }

    private void Switch(Body body, bool isOver)
    {
        if (isOver)
            _over.Add(body, 0);
        else
        {
            _over.Remove(body);
            _committed.Remove(body);
        }
        // A resting body would stay on a floor that is gone.
        body.Inner.ClearContactCache();
        body.Wake();
    }

    private void Lead(Body body, Bounds box)
    {
        var away = Flat(box.Center - _center).Length();
        // How long the body has hung over the hole, held by its neighbours or caught on the rim.
        var time = away < Radius || Topples?.Invoke(body) == true ? _over[body] + _world.FixedStep : 0;
        _over[body] = time;
        // When the hole moves away from a leaning body, the body goes along; otherwise the rim would push it upright again.
        var isLeft = Vector3.Dot(_velocity, box.Center - _center) < 0;
        var (depth, reach) = isLeft ? (LeaningDepth, Opening) : (CaughtDepth, 0.8f);
        var isDeep = box.Min.Y < -depth * box.Size.Y && away < reach * Radius;
        if ((isDeep || time > CaughtAfter) && _fits(body) && _committed.Add(body))
        {
            body.Inner.ClearContactCache();
            Caught?.Invoke(body);
        }
        var velocity = body.Velocity;
        if (_committed.Contains(body))
            velocity = _velocity + 3 * Flat(_center - box.Center) + new Vector3(0, MathF.Min(velocity.Y, -SlowestFall * box.Size.Y), 0);
        velocity.Y = MathF.Min(velocity.Y, FastestRise);
        if (velocity != body.Velocity)
            body.Velocity = velocity;
    }

    private void Clean()
    {
        _leaving.Clear();
        foreach (var body in _over.Keys)
        {
            if (body.IsRemoved || body.Kind != BodyKind.Dynamic)
                _leaving.Add(body);
        }
        foreach (var body in _leaving)
        {
            _over.Remove(body);
            _committed.Remove(body);
        }
    }

    private float Distance(Bounds box)
    {
        var nearest = Vector3.Clamp(_center, box.Min, box.Max);
        return Flat(nearest - _center).Length();
    }

    private static Vector3 Flat(Vector3 v) => v with { Y = 0 };

    private Body Ring(BodyKind kind, float inner, float outer, float top, float bottom)
    {
        var ring = _world.CreateBody(kind);
        ring.Friction = kind == BodyKind.Kinematic ? 0 : 0.3f;
        for (var i = 0; i < Wedges; i++)
        {
            var (from, to) = (Direction(i), Direction(i + 1));
            var wedge = new ColliderShape.Hull(
                At(from, inner, top), At(to, inner, top), At(from, outer, top), At(to, outer, top),
                At(from, inner, bottom), At(to, inner, bottom), At(from, outer, bottom), At(to, outer, bottom));
            ring.Add(new Collider(wedge) { Layer = FloorLayer });
        }
        // The rings are moved by their middle.
        ring.CenterOfMass = Vector3.Zero;
        return ring;
    }

    private static Vector2 Direction(int wedge)
    {
        var (sin, cos) = MathF.SinCos(wedge * MathF.Tau / Wedges);
        return new Vector2(cos, sin);
    }

    private static Vector3 At(Vector2 direction, float radius, float height) => new(direction.X * radius, height, direction.Y * radius);
}
