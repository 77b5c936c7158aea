using System.Numerics;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Boards;

/// <summary>
/// Draws the board: floor, water, hole, and up to a few thousand items, all items of a kind in one call. It knows only where
/// things stand; what they are is up to the game.
/// </summary>
public sealed partial class BoardRenderer : IRunPart, IDisposable
{
    private struct Item
    {
        public BoardShape Shape;
        public Matrix4x4 Pose;
        public Color Tint;
        public float Flow;
        public bool IsShown, IsAwake, ShadowOnly, IsPointedOut, IsBarred, IsLoose;

        /// <summary>When it has met a hole that is too small for it.</summary>
        public double? FirmSince;
        public Transform? Followed;
        public int FollowedVersion;
    }

    private readonly Dictionary<string, BoardShape> _shapes = [];
    private readonly List<Item> _items = [];
    private readonly Stack<int> _free = new();
    private readonly List<MeshData> _floor = [];
    private readonly HashSet<object> _viewers = [];
    private GameHost _host = null!;
    private double _waveSent = double.MinValue, _rimHeated = double.MinValue;

    public BoardCamera Camera { get; } = new();
    public BoardLook Look { get; set; } = new();
    public BoardQuality Quality { get; set; } = new();

    /// <summary>True while at least one view shows the board. The next level may come before the last one has gone.</summary>
    public bool IsShown => _viewers.Count > 0;

    /// <summary>The number of draw calls in the last frame.</summary>
    public int DrawCalls { get; private set; }
    public int ItemsDrawn { get; private set; }
    public int TrianglesDrawn { get; private set; }
    public Vector3 HoleCenter { get; private set; }
    public float HoleRadius { get; private set; }

    /// <summary>The share of the way to the next size, shown on the rim.</summary>
    public float Gauge { get; set; }

    /// <summary>How much wider the rim is than usual, in radii of the hole.</summary>
    public float RimGrowth { get; set; }

    /// <summary>The side on which there is light before the rim; 1 long where it is fully seen.</summary>
    public Vector2 RimGlow { get; set; }
    public bool ShowsHole { get; set; } = true;

    /// <summary>Null means only sunlight.</summary>
    public SpotLight? Lamp { get; set; }

    /// <summary>Around the hole where the land is too narrow for it.</summary>
    public Brink Brink { get; set; } = Brink.Grass;
    public BoardEffects Effects { get; } = new();
    public BoardPrints Prints { get; } = new();

    public void Attach(GameHost host)
    {
        _host = host;
        host.On(FramePhase.AfterFrame, () =>
        {
            Effects.Advance(host.Clock.Delta);
            Prints.Advance(host.Clock.Delta, HoleCenter, HoleRadius);
        });
        host.On(FramePhase.Draw, Draw);
        host.On(FramePhase.DrawCanvases, ForgetShadows);
        host.WindowOpened += () =>
        {
            _gpu ??= new BoardGpu();
            EmptyShadows();
        };
    }

    /// <summary>
    /// Pieces of the ground carry a <see cref="GroundPattern"/>, open above the hole and cast no shadow. The ground is darker
    /// below everything else, except for signs and for parts of something that already has a shade. A ragged shape has
    /// a smooth body, too, which its light rim follows.
    /// </summary>
    /// <param name="isKept">Otherwise it goes with the last item that has it.</param>
    /// <param name="fine">Builds a rounder mesh for its portrait, which is looked at from near. It may be turned
    /// so that the thing is recognised.</param>
    /// <param name="isUpright">It never tips over, so nobody sees what is below it.</param>
    public void AddShape(
        string id, MeshData mesh, bool isGround = false, bool hasShade = true, Idle idle = Idle.None,
        MeshData? body = null, bool isKept = true, Func<MeshData>? fine = null, bool isUpright = false)
    {
        if (!_shapes.TryAdd(id, new BoardShape(mesh, isGround, hasShade, idle, body, isUpright) { Id = id, IsKept = isKept, Fine = fine }))
            throw new ArgumentException($"the board has a shape \"{id}\" already");
    }

    public bool HasShape(string id) => _shapes.ContainsKey(id);

    public MeshData MeshOf(string shape) => ShapeOf(shape).Mesh;
    public Bounds BoundsOf(string shape) => MeshOf(shape).Bounds;

    /// <summary>Returns a number by which the item is moved and removed.</summary>
    public int Add(string shape, Matrix4x4 pose, Color? tint = null)
    {
        var item = new Item { Shape = ShapeOf(shape), Pose = pose, Tint = tint ?? Color.White, IsShown = true };
        item.Shape.Items++;
        InvalidateShadows();
        if (_free.TryPop(out var id))
        {
            _items[id] = item;
            return id;
        }
        _items.Add(item);
        return _items.Count - 1;
    }

    /// <summary>The item stands wherever that transform leads it.</summary>
    public void Follow(int id, Transform? leader)
    {
        At(id).Followed = leader;
        At(id).FollowedVersion = -1;
    }

    public void SetTint(int id, Color tint) => At(id).Tint = tint;

    /// <summary>How far the pattern on a belt has run, in lengths of the pattern.</summary>
    public void SetFlow(int id, float way) => At(id).Flow = way - MathF.Floor(way);

    /// <summary>A moving item has only its contact shadow; the others share a map that is kept.</summary>
    public void SetAwake(int id, bool awake)
    {
        ref var item = ref At(id);
        if (item.IsAwake == awake)
            return;
        item.IsAwake = awake;
        // An item that has only just appeared has no shadow to remove. Without a window, this list would never be emptied.
        if (awake && _gpu != null && item.FollowedVersion >= 0)
            _risen.Add((item.Shape, item.Pose));
        InvalidateShadows();
    }

    /// <summary>Casts its shadow, and is itself not seen.</summary>
    public void SetShadowOnly(int id, bool shadowOnly) => At(id).ShadowOnly = shadowOnly;

    /// <summary>Gives the item a golden rim.</summary>
    public void SetPointedOut(int id, bool isPointedOut) => At(id).IsPointedOut = isPointedOut;
    public void SetBarred(int id, bool isBarred) => At(id).IsBarred = isBarred;

    /// <summary>Whether the item may shrink, and leap with the ground.</summary>
    public void SetLoose(int id, bool isLoose) => At(id).IsLoose = isLoose;

    /// <summary>Lets the item tremble once, and keeps it from leaning into the hole.</summary>
    public void SetFirm(int id, bool isFirm) => At(id).FirmSince = isFirm ? _host.Clock.Now : null;

    public void Remove(int id)
    {
        LetGo(At(id).Shape);
        At(id) = default;
        _free.Push(id);
        InvalidateShadows();
    }

    /// <summary>The ground, in world coordinates; as many meshes as it takes.</summary>
    public void SetFloor(params IEnumerable<MeshData> meshes)
    {
        _floor.Clear();
        _floor.AddRange(meshes);
        _isFloorNew = true;
        InvalidateShadows();
    }

    public void ShowFor(object viewer) => _viewers.Add(viewer);
    public void HideFor(object viewer) => _viewers.Remove(viewer);

    public void SetHole(Vector3 center, float radius) => (HoleCenter, HoleRadius) = (center, radius);

    /// <summary>Sends a wave from the hole's rim over the ground. Things on its way hop.</summary>
    public void SendWave() => _waveSent = _host.Clock.Now;

    /// <summary>Lets the hole's rim glow red for a moment.</summary>
    public void HeatRim() => _rimHeated = _host.Clock.Now;

    public void InvalidateShadows() => _areShadowsOld = true;

    public void ClearItems()
    {
        foreach (var item in _items)
        {
            if (item.IsShown)
                LetGo(item.Shape);
        }
        _items.Clear();
        _free.Clear();
        InvalidateShadows();
    }

    public void EndRun()
    {
        ClearItems();
        _floor.Clear();
        Effects.Clear();
        Prints.Clear();
        _viewers.Clear();
        _risen.Clear();
        _isFloorNew = true;
        Lamp = null;
        Brink = Brink.Grass;
    }

    private void LetGo(BoardShape shape)
    {
        if (--shape.Items > 0 || shape.IsKept)
            return;
        _shapes.Remove(shape.Id);
        shape.Dispose();
    }

    private ref Item At(int id) => ref System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_items)[id];

    private BoardShape ShapeOf(string id) =>
        _shapes.TryGetValue(id, out var shape) ? shape : throw new KeyNotFoundException($"the board has no shape \"{id}\"");
}
