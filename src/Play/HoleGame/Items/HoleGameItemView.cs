using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Physics;
using Nelvora.Engine.Views;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Signals;

namespace Nelvora.Game.HoleGame.Items;

/// <summary>The visible object and the body of one item on the board. Views are reused: each becomes a different item again and again.</summary>
public sealed partial class HoleGameItemView : Component
{
    private const float UsualFriction = 0.3f;

    private readonly BoardMesh _mesh = new() { Enabled = false };
    private readonly BodyView _bodyView = new(body => body.Kind = BodyKind.Kinematic);
    private IHoleGameItemsPool? _itemsPool;
    private Vector3 _cachedVelocity, _cachedAngularVelocity;
    private Vector3? _centerOfMass;
    private Axes _frozen;
    private bool _shouldIgnoreMagnet;

    [Template("HoleGameItemView")]
    public HoleGameItemView()
    {
        var item = new SceneObject("HoleGameItemView") { Layer = BoardLayers.HoleGameProp };
        item.Add(_mesh);
        item.Add(_bodyView);
        item.With(this);
    }

    public int ItemIndex { get; private set; }
    public string? ItemId { get; private set; }
    public bool IsBomb { get; private set; }
    public Body Body => _bodyView.Body;

    /// <summary>If true, the item can fall; otherwise it is immovable.</summary>
    public bool IsPhysicsActive { get; private set; }
    public bool IsInitialized { get; private set; }
    public bool IsOnCarrier { get; private set; }
    public bool IsInFlight { get; private set; }
    public bool Consumed { get; private set; }

    /// <summary>True if the item's picture falls into the hole without its body.</summary>
    public bool HasLeftPicture { get; private set; }

    /// <summary>
    /// True from when a hole meets it that doesn't take it, until the item rests. It then can't tip, whatever pushes
    /// it, so that nobody takes it for swallowed.
    /// </summary>
    public bool StandsFirm
    {
        get;
        set
        {
            if (field == value)
                return;
            field = _mesh.StandsFirm = value;
            Body.Frozen = value ? _frozen | Axes.TurnX | Axes.TurnZ : _frozen;
        }
    }

    /// <summary>True once an item that moves by itself is in the middle of the hole.</summary>
    public bool ItemInHole { get; set; }
    public bool ShouldCheckCloseToConsume { get; set; }

    /// <summary>True if the item is inside the picture. Only then does it move by itself.</summary>
    public bool IsTrulyVisible { get; set; }
    public int BlockerDependencyGroupId { get; private set; } = -1;

    /// <summary>How much the hole pulls it; 0 for not at all.</summary>
    public float PullGravitationMultiplier { get; set; } = 1;
    public bool ShouldIgnoreMagnet => _shouldIgnoreMagnet || BlockerDependencyGroupId != -1;
    public Vector3 Velocity => IsPhysicsActive ? Body.Velocity : Vector3.Zero;

    /// <summary>The item to which a collider belongs, if it is one's.</summary>
    public static HoleGameItemView? Of(Collider collider) => (collider.Owner?.Tag as SceneObject)?.GetInParents<HoleGameItemView>();

    public void AssignPool(IHoleGameItemsPool itemsPool) => _itemsPool = itemsPool;
    public void SetInFlight(bool isInFlight) => IsInFlight = isInFlight;
    public void SetBlockerDependencyGroupId(int groupId) => BlockerDependencyGroupId = groupId;

    public void FreezeRigidbody()
    {
        IsPhysicsActive = false;
        Body.Kind = BodyKind.Kinematic;
        _cachedVelocity = Body.Velocity;
        _cachedAngularVelocity = Body.AngularVelocity;
        _mesh.IsAwake = StandsFirm = false;
    }

    /// <summary>The item continues at its former speed.</summary>
    public void UnfreezeRigidbody()
    {
        if (IsPhysicsActive)
            return;
        IsPhysicsActive = true;
        Body.Kind = BodyKind.Dynamic;
        Body.Velocity = _cachedVelocity;
        Body.AngularVelocity = _cachedAngularVelocity;
        _mesh.IsAwake = true;
    }

    public void ExcludeLayer(int layer)
    {
        foreach (var part in _colliders)
            part.Collider!.ExcludeLayers |= 1u << layer;
    }

    /// <summary>Keeps a carried item from colliding with others: being immovable, it would press its carrier through the floor.</summary>
    public void RideLoosely() => ExcludeLayer(BoardLayers.HoleGameProp);

    /// <summary>Redraws the item's shadow in each frame. Shadows of resting items are drawn only now and then.</summary>
    internal void ShowInAir(bool isInAir) => _mesh.IsAwake = isInAir;

    /// <summary>Highlights the item, so that players needn't search for it.</summary>
    internal void PointOut(bool isPointedOut) => _mesh.IsPointedOut = isPointedOut;
    internal void Bar(bool isBarred) => _mesh.IsBarred = isBarred;

    /// <summary>From now on, the item touches nothing, and only moves where it is led.</summary>
    public void LetGo()
    {
        foreach (var part in _colliders)
            part.Collider!.ExcludeLayers = uint.MaxValue;
        _mesh.IsAwake = true;
    }

    public void ResetCollisionExclusions()
    {
        foreach (var part in _colliders)
            part.Collider!.ExcludeLayers = 0;
    }

    /// <summary>Applies the friction of the ground; without a material, that of plain floor.</summary>
    public void SetPhysicMaterial(PhysicMaterial? material)
    {
        Body.Friction = material?.Friction ?? UsualFriction;
        Body.Bounciness = material?.Bounciness ?? 0;
    }

    /// <summary>An item out of sight may still throw its shadow into the picture.</summary>
    public void SetVisible(bool visibleEnabled, bool shadowEnabled)
    {
        visibleEnabled &= !HasLeftPicture;
        _mesh.Enabled = visibleEnabled;
        _mesh.ShadowOnly = !shadowEnabled;
        if (_meshViewComponents is { } part)
            part.Mesh.Enabled = visibleEnabled;
        _itemEffect?.Active = visibleEnabled;
    }

    /// <summary>Hides the item, and returns its meshes, which go a way of their own.</summary>
    public IEnumerable<BoardMesh> LeavePicture()
    {
        BoardMesh[] parts = _meshViewComponents is { } part ? [_mesh, part.Mesh] : [_mesh];
        HasLeftPicture = true;
        SetVisible(false, shadowEnabled: false);
        return parts.Select(static mesh => new BoardMesh { Shape = mesh.Shape, Tint = mesh.Tint, IsAwake = true });
    }

    public void TakeBackPicture()
    {
        HasLeftPicture = false;
        SetVisible(true, shadowEnabled: true);
    }

    /// <summary>Called when the hole has swallowed the item, or it has fallen off the board.</summary>
    public void OnConsumed()
    {
        Consumed = true;
        SignalBus.Get<HoleGameItemEnteredHoleSignal>().Invoke(ItemIndex, ItemId!);
    }

    /// <summary>Returns the exact box, even of an item that lies askew. With a looser one, it would be swallowed late.</summary>
    public Bounds GetWorldBounds() => Body.WorldBounds;
}
