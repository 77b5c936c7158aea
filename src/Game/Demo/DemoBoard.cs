/*
 * Runs a small playable board on which a hole follows Direction and swallows what fits. OnWake
 * builds the floor, the items and the hole; EachStep moves the hole and the items, and EachFrame
 * shows the result. An item stays in _items until it is swallowed, is also in _awake while physics
 * moves it, and passes through _calm at the end of the step in which it comes to rest or falls
 * through. Swallowed items raise Level, which sets the radius that the hole grows towards.
 */
using System.Numerics;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Physics;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Look;

namespace Nelvora.Game.Demo;

/// <summary>The picture's garden, to play with: the hole pulls, swallows and grows.</summary>
public sealed class DemoBoard : Component, IEachFrame, IEachStep
{
    private const int Items = 1, Floor = 2;
    private const float Speed = 6, WakeReach = 1.35f;

    /// <summary>
    /// Entry n is the number of swallowed items that level n needs, in rising order: the 25th item
    /// brings level 1, the 70th level 2. The leading 0 lets the gauge treat level 0 like the
    /// others.
    /// </summary>
    private static readonly int[] GrowsAt = [0, 25, 70, 150, 260, 400];

    private readonly List<DemoItem> _items = [];
    private readonly HashSet<DemoItem> _awake = [];
    /// <summary>
    /// Collected by Pull during the pass over _awake and handled after it, because Settle removes
    /// items from that set.
    /// </summary>
    private readonly List<DemoItem> _calm = [];
    private readonly PictureBoard _picture = new();
    private BoardRenderer _board = null!;
    private PhysicsWorld _world = null!;
    private HoleOpening _hole = null!;
    private Vector3 _camera;
    private float _radius;

    /// <summary>Where the hand wants to go: right and away from the viewer, at most 1 long.</summary>
    public Vector2 Direction { get; set; }
    public int Swallowed { get; private set; }
    public int Left => _items.Count;
    public int Level { get; private set; }
    public Vector3 HolePlace => _hole.Center;

    /// <summary>The shape of what fell in.</summary>
    public event Action<string>? Swallow;
    public event Action? Grown;

    protected override void OnWake()
    {
        _board = GameHost.Current.Part<BoardRenderer>();
        _world = GameHost.Current.Part<PhysicsWorld>();
        ItemShapes.AddTo(_board);
        // The renderer comes from the host rather than from this component, so its items are
        // cleared before Put adds new ones.
        _board.ClearItems();
        _board.SetFloor(_picture.Floor);
        foreach (var (x, z) in _picture.Cells)
            _world.CreateBody(BodyKind.Static).Add(FloorCollider(x, z));
        foreach (var placed in _picture.Items)
            Put(placed);
        // Reads _radius anew on each call, so larger things fit as the hole grows: at the first
        // radius of 1.35 the limit is a half diagonal of 1.458. The cast relies on the Tag that
        // Put sets.
        _hole = new HoleOpening(_world, body => ((DemoItem)body.Tag!).HalfDiagonal < _radius * 1.08f, Items, Floor);
        _radius = RadiusOf(0);
        _hole.Radius = _radius;
    }

    protected override void OnEnable() => _board.ShowFor(this);
    protected override void OnDisable() => _board.HideFor(this);

    public void EachStep()
    {
        var step = _world.FixedStep;
        _hole.MoveTo(Slide(_hole.Center, new Vector3(Direction.X, 0, Direction.Y) * (Speed * step)), step);
        // Covers a share of the remaining difference in each step; with a step of 1/60 s that is a
        // tenth, so growth from 1.35 to 1.77 begins with 0.042. The cap of 1 keeps a long step
        // from overshooting.
        _radius += (RadiusOf(Level) - _radius) * MathF.Min(step * 6, 1);
        _hole.Radius = _radius;
        // Comes after the move and the new radius, so that items are judged by where the hole is
        // now.
        Wake();
        foreach (var item in _awake)
            Pull(item, step);
        foreach (var item in _calm)
            Settle(item);
        _calm.Clear();
    }

    public void EachFrame()
    {
        foreach (var item in _awake)
            item.Draw(_board);
        var time = GameHost.Current.Clock.Delta;
        // The exponential makes the camera follow equally fast at any frame rate. It takes only
        // 60% of the hole's sideways position.
        _camera = Vector3.Lerp(_camera, _hole.Center with { X = _hole.Center.X * 0.6f }, 1 - MathF.Exp(-7 * time));
        _board.SetHole(_hole.Center, _radius);
        // Progress within the present level: 40 swallowed at level 1 gives (40 - 25) / (70 - 25),
        // a third. At the last level the gauge stays full.
        _board.Gauge = Level + 1 < GrowsAt.Length ? (Swallowed - GrowsAt[Level]) / (float)(GrowsAt[Level + 1] - GrowsAt[Level]) : 1;
        _board.Camera.Target = _camera + new Vector3(0, 0, 3.4f);
        _board.Camera.Width = 13.5f + _radius * 3.6f;
    }

    private static float RadiusOf(int level) => 1.35f + level * 0.42f;

    private static Collider FloorCollider(int x, int z)
    {
        const float cell = FloorMesh.CellSize;
        // The box is 1 high and its centre lies at -0.5, which puts the floor's surface at height
        // 0.
        return new Collider(new ColliderShape.Box(new Vector3(cell, 1, cell)), new Vector3(x * cell, -0.5f, z * cell)) { Layer = Floor };
    }

    private void Put(PlacedItem placed)
    {
        var box = _board.BoundsOf(placed.Shape);
        var body = _world.CreateBody(BodyKind.Kinematic).Add(DemoItem.ColliderFor(box, Items));
        (body.Position, body.Rotation) = (placed.Place, Quaternion.CreateFromAxisAngle(Vector3.UnitY, placed.Turn * MathF.PI / 180));
        var pose = Matrix4x4.CreateFromQuaternion(body.Rotation) * Matrix4x4.CreateTranslation(placed.Place);
        var item = new DemoItem(_board.Add(placed.Shape, pose, ItemShapes.Tints[placed.Tint]), placed.Shape, body, box);
        body.Tag = item;
        _items.Add(item);
    }

    /// <summary>Resting things cost nothing until the hole is near; a neighbour that is pushed wakes, too.</summary>
    private void Wake()
    {
        foreach (var item in _items)
        {
            if (item.Body.Kind == BodyKind.Dynamic)
                continue;
            var away = item.Body.Position - _hole.Center;
            // Measures from the edge of the item's footprint circle, not from its centre. At
            // radius 1.35 the reach is about 1.82, so an item with a half diagonal of 0.5 wakes
            // when its centre is within about 2.32.
            if (new Vector2(away.X, away.Z).Length() - item.HalfDiagonal > _radius * WakeReach)
                continue;
            item.SetAwake(_board, true);
            _awake.Add(item);
        }
    }

    private void Pull(DemoItem item, float step)
    {
        var box = item.Body.WorldBounds;
        if (box.Max.Y < -0.5f)
        {
            _calm.Add(item);
            return;
        }
        var away = Vector3.Distance(_hole.Center, Vector3.Clamp(_hole.Center, box.Min, box.Max with { Y = 0 }));
        // The pull is strongest at the centre and fades to nothing at the rim: with radius 1.35, a
        // distance of 0.675 gives 15 downwards. As an acceleration it doesn't depend on mass.
        if (away < _radius)
            item.Body.AddForce(new Vector3(0, -30 * (1 - away / _radius), 0), ForceMode.Acceleration);
        // Counts the seconds for which the item has been nearly still, slower than 0.02, and out
        // of the hole's reach. Any faster movement or a nearer hole starts the count again; after
        // half a second the item may rest.
        item.Restless = item.Body.Velocity.LengthSquared() < 0.0004f && away > _radius * WakeReach ? item.Restless + step : 0;
        if (item.Restless > 0.5f || box.Max.Y < -8)
            _calm.Add(item);
    }

    private void Settle(DemoItem item)
    {
        _awake.Remove(item);
        // Both kinds of calm item arrive here; height tells those that came to rest from those
        // that fell through.
        if (item.Body.WorldBounds.Max.Y > -0.5f)
        {
            item.SetAwake(_board, false);
            return;
        }
        // The lists and the count change before the events are raised, so listeners already see
        // the new Left and Swallowed.
        _items.Remove(item);
        item.Remove(_board);
        Swallowed++;
        Swallow?.Invoke(item.Shape);
        _board.Effects.Burst(_hole.Center, Bursts.Swallow, _radius);
        if (Level + 1 >= GrowsAt.Length || Swallowed < GrowsAt[Level + 1])
            return;
        Level++;
        _board.Effects.Burst(_hole.Center, Bursts.Grow, _radius);
        Grown?.Invoke();
    }

    /// <summary>Along the shore instead of over it.</summary>
    private Vector3 Slide(Vector3 from, Vector3 way)
    {
        if (IsLand(from + way))
            return from + way;
        // "with" binds more tightly than "+", so only the step loses its Z, not the place. If the
        // full step leaves the land, X alone is tried, then Z alone, and otherwise the hole stays.
        if (IsLand(from + way with { Z = 0 }))
            return from + way with { Z = 0 };
        return IsLand(from + way with { X = 0 }) ? from + way with { X = 0 } : from;
    }

    private bool IsLand(Vector3 place)
    {
        var reach = _radius * 0.75f;
        foreach (var (x, z) in ((float, float)[])[(-1, -1), (1, -1), (-1, 1), (1, 1)])
        {
            // Each corner of a square around the hole must lie on a cell of the picture. Rounding
            // finds the right cell because the floor's boxes are centred on multiples of the cell
            // size.
            if (!_picture.Cells.Contains(((int)MathF.Round((place.X + x * reach) / FloorMesh.CellSize), (int)MathF.Round((place.Z + z * reach) / FloorMesh.CellSize))))
                return false;
        }
        return true;
    }
}
