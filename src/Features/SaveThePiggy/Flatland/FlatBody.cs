using Nelvora.Engine.Physics;
using nkast.Aether.Physics2D.Common;
using nkast.Aether.Physics2D.Common.Decomposition;
using nkast.Aether.Physics2D.Dynamics;
using Body = nkast.Aether.Physics2D.Dynamics.Body;
using Vector2 = System.Numerics.Vector2;
using Vector3 = System.Numerics.Vector3;

namespace Nelvora.Features.SaveThePiggy.Flatland;

/// <summary>
/// The physical body of an object in the <see cref="FlatWorld"/> above it. While the body or its object is switched off, it touches nothing. The body
/// moves its object; to move it by hand, set the place here.
/// </summary>
public sealed class FlatBody : Component
{
    private const int MostCorners = 8;

    private Body? _inner;
    private FlatWorld? _world;
    private Vector2 _lastPlace;
    private float _lastAngle;

    /// <summary>How much of it there is in a square unit.</summary>
    public float Density { get; init; } = 1;
    public float Friction { get; init; } = 0.5f;
    public float Bounce { get; init; }
    public bool KeepsUpright { get; init; }

    /// <summary>If true, the body only reports contacts.</summary>
    public bool IsTrigger { get; init; }

    /// <summary>1 falls as usual, 0 hovers.</summary>
    public float GravityScale { get; set; } = 1;

    public BodyKind Kind
    {
        get;
        set
        {
            field = value;
            _inner?.BodyType = KindOf(value);
        }
    }

    public FlatLayers Layer
    {
        get;
        set
        {
            field = value;
            foreach (var piece in Pieces)
                piece.CollisionCategories = (Category)value;
        }
    } = FlatLayers.Ordinary;

    public Vector2 Place
    {
        get => _inner?.Position.ToPlain() ?? _lastPlace;
        set
        {
            _inner?.SetTransform(value.ToFlat(), _inner.Rotation);
            _lastPlace = value;
            Show(1);
        }
    }

    public Vector2 Velocity
    {
        get => Inner.LinearVelocity.ToPlain();
        set => Inner.LinearVelocity = value.ToFlat();
    }

    /// <summary>Raised when the body begins to touch another one.</summary>
    public event Action<FlatBody>? Touched;

    /// <summary>Raised when the body enters a trigger, or when another body enters this one.</summary>
    public event Action<FlatBody>? Entered;

    private Body Inner => _inner ?? throw new InvalidOperationException($"{Name} stands in no world yet: add it below one first");
    private IEnumerable<Fixture> Pieces => _inner?.FixtureList ?? Enumerable.Empty<Fixture>();

    public void Push(Vector2 impulse) => Inner.ApplyLinearImpulse(impulse.ToFlat());

    public void AddCircle(float radius) => Prepare(Inner.CreateCircle(radius, Density));

    /// <summary>The corners may go around in either direction, and may point inwards.</summary>
    public void AddPolygon(IEnumerable<Vector2> corners)
    {
        var outline = new Vertices(corners.Select(static corner => corner.ToFlat()));
        outline.ForceCounterClockWise();
        if (outline.Count <= MostCorners && outline.IsConvex())
            Prepare(Inner.CreatePolygon(outline, Density));
        else
            Triangulate.ConvexPartition(outline, TriangulationAlgorithm.Bayazit).ForEach(piece => Prepare(Inner.CreatePolygon(piece, Density)));
    }

    public void AddBox(float width, float height) =>
        AddPolygon([new(-width / 2, -height / 2), new(width / 2, -height / 2), new(width / 2, height / 2), new(-width / 2, height / 2)]);

    internal void Meet(FlatBody other, bool isTrigger) => (isTrigger ? Entered : Touched)?.Invoke(other);

    internal void PrepareStep(float gravity)
    {
        _lastPlace = Inner.Position.ToPlain();
        _lastAngle = Inner.Rotation;
        if (Kind == BodyKind.Dynamic && GravityScale is not (0 or 1))
            Inner.ApplyForce(new Vector2(0, -gravity * GravityScale * Inner.Mass).ToFlat());
        Inner.IgnoreGravity = GravityScale != 1;
    }

    /// <param name="share">How far the time has gone from its last place to where it is now.</param>
    internal void Show(float share)
    {
        var (place, angle) = _inner == null ? (_lastPlace, _lastAngle) : (Inner.Position.ToPlain(), Inner.Rotation);
        place = Vector2.Lerp(_lastPlace, place, share);
        Transform.LocalPosition = new Vector3(place, 0);
        if (!KeepsUpright)
            Transform.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.Lerp(_lastAngle, angle, share));
    }

    protected override void OnWake()
    {
        _world = SceneObject.GetInParents<FlatWorld>() ?? throw new InvalidOperationException($"{Name} needs a {nameof(FlatWorld)} above it");
        _inner = _world.Add(this);
        _inner.Tag = this;
        _inner.BodyType = KindOf(Kind);
        _inner.FixedRotation = KeepsUpright;
        _inner.SetTransform(_lastPlace.ToFlat(), 0);
    }

    protected override void OnEnable() => Inner.Enabled = true;
    protected override void OnDisable() => Inner.Enabled = false;
    protected override void OnDestroy() => _world!.Remove(this, Inner);

    private void Prepare(Fixture piece)
    {
        piece.Friction = Friction;
        piece.Restitution = Bounce;
        piece.IsSensor = IsTrigger;
        piece.CollisionCategories = (Category)Layer;
    }

    private static BodyType KindOf(BodyKind kind) => kind switch
    {
        BodyKind.Static => BodyType.Static,
        BodyKind.Kinematic => BodyType.Kinematic,
        BodyKind.Dynamic => BodyType.Dynamic,
    };
}
