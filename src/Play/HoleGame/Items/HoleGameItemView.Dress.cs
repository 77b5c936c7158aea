/*
 * Dresses a reusable view as one particular item, and strips it again. TryInitialize copies the
 * item's state, checks its look, and then borrows a second mesh, colliders and an effect from two
 * pools. DeInitialize gives these parts back and clears what the next item must not inherit. The
 * scale has to be set before the body and the effect are put on, since both read it, and the
 * colliders must be there before any layer is excluded.
 */
using Core.ObjectPool;
using Modules.HoleGame.Runtime.Data;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Floor;

namespace Nelvora.Game.HoleGame.Items;

public sealed partial class HoleGameItemView
{
    public const string EffectPool = "HoleGamePool";

    /// <summary>
    /// The colliders on loan from the items pool. Resizing and layer exclusions go through this
    /// list, so they reach only what is in it at the time.
    /// </summary>
    private readonly List<ItemCollider> _colliders = [];
    /// <summary>
    /// Null if the item has no second mesh.
    /// </summary>
    private MeshViewComponents? _meshViewComponents;
    private SceneObject? _itemEffect;
    /// <summary>
    /// Lends the effects only; colliders and second meshes come from _itemsPool.
    /// </summary>
    private IObjectPool? _objectPool;
    private ILogger _logger = null!;

    /// <summary>Cancelled when the item leaves the board. Few ever need it.</summary>
    private CancellationTokenSource? _cancellationTokenSource;

    public SceneObject? ItemEffect => _itemEffect;
    public HoleGameDynamicItemHolder? DynamicItemHolder { get; private set; }

    [Inject]
    public void Inject(ILogger logger) => _logger = logger;

    /// <summary>Turns this object into an item. Returns false if the item's look isn't there.</summary>
    public bool TryInitialize(
        HoleGameItemConfig itemConfig, HoleGameLevelItemState itemState, HoleGameItemCachedConfig cachedConfig, IObjectPool? objectPool,
        float shrinkMultiplier, in VirtualItemData virtualItemState, bool activateImmediately)
    {
        _objectPool = objectPool;
        ItemIndex = virtualItemState.DataIndex;
        ItemId = itemConfig.Id;
        StartPosition = itemState.LayoutPosition ?? itemState.SpawnPosition;
        IsBomb = itemConfig.BlockerCapability is { Enabled: true, BlockerType: HoleGameBlockerType.Bomb };
        // Kept without the shrink factor, so that ShrinkItem can start from it again. A base scale
        // of 2 with a factor of 0.5 shows the item at 1.
        BaseScale = cachedConfig.LocalScale * itemState.SpawnScale;
        ShrinkMultiplier = shrinkMultiplier;
        Transform.LocalScale = BaseScale * shrinkMultiplier;
        IsOnCarrier = virtualItemState.IsOnCarrier;
        IsInFlight = virtualItemState.IsInFlight;
        ShrunkAmount = virtualItemState.ShrunkAmount;
        BlockerDependencyGroupId = virtualItemState.BlockerDependencyGroupId;
        // Checked before anything is borrowed, so a false result leaves no part to give back.
        if (!HasLook(cachedConfig))
            return false;
        // The afloat shape wins over the crown's if both are asked for.
        ShowMesh(
            _mesh,
            (virtualItemState.IsAfloat ? cachedConfig.Afloat : cachedConfig.MeshOf(ItemIndex, virtualItemState.IsCrown))!,
            cachedConfig.LoadedMaterials!);
        // Parts that move by themselves keep their size.
        _mesh.IsPointedOut = false;
        // DeInitialize doesn't clear these marks, so they are cleared here for the new item.
        _mesh.IsBarred = false;
        _mesh.IsLoose = virtualItemState.IsGoal || itemConfig.VisualItemConfig.Effect == null;
        AddSubMesh(itemConfig.VisualItemConfig);
        Embody(cachedConfig, itemConfig);
        // Unfreezing restores the cached speeds, which DeInitialize has set to zero: a reused view
        // starts at rest.
        if (virtualItemState.IsPhysicsFrozen)
            FreezeRigidbody();
        else
            UnfreezeRigidbody();
        if (itemConfig.VisualItemConfig.IgnoreOtherItems)
            ExcludeLayer(BoardLayers.HoleGameProp);
        if (IsOnCarrier && virtualItemState.IsPhysicsFrozen)
            RideLoosely();
        PullGravitationMultiplier = itemConfig.VisualItemConfig.PullGravitationMultiplier;
        _shouldIgnoreMagnet = itemConfig.VisualItemConfig.ShouldIgnoreMagnet;
        if (itemConfig.VisualItemConfig.Effect != null)
            AddEffect(itemState, virtualItemState.GroupId);
        // Comes last, so that the object is fully dressed when it becomes active.
        SceneObject.Active = activateImmediately;
        return IsInitialized = true;
    }

    /// <summary>Returns the parts of the shown item to their pools, so that this object can show another one.</summary>
    public void DeInitialize()
    {
        // A running movement would go on writing its scale or rotation into the next item.
        _scaling?.Kill();
        _turning?.Kill();
        foreach (var part in _colliders)
        {
            part.TakeOff();
            _itemsPool?.ReturnCollider(part);
        }
        _colliders.Clear();
        // Null also stops the handler that was set before.
        SetDynamicBehavior(null);
        DynamicItemHolder?.OnCollisionDynamicItem -= OnCollisionDynamicItem;
        DynamicItemHolder?.TakeOff();
        // The view is used again, and the next item must not start with this one's speed.
        Body.Velocity = Vector3.Zero;
        // Must come before FreezeRigidbody, which copies the body's speeds into the cache.
        Body.AngularVelocity = Vector3.Zero;
        _cachedVelocity = Vector3.Zero;
        _cachedAngularVelocity = Vector3.Zero;
        FreezeRigidbody();
        Consumed = false;
        ItemInHole = false;
        ShouldCheckCloseToConsume = false;
        IsTrulyVisible = false;
        HasLeftPicture = false;
        if (_meshViewComponents is { } mesh)
            _itemsPool?.ReturnMeshViewComponents(mesh);
        // An effect that has been destroyed meanwhile doesn't go back to its pool.
        if (_itemEffect.Alive())
            _objectPool?.Return(EffectPool, _itemEffect);
        // Forgotten once returned, like the colliders above, so that a second call can't return
        // the same parts twice.
        _meshViewComponents = null;
        _itemEffect = null;
        DynamicItemHolder = null;
        _mesh.Enabled = false;
        SceneObject.Active = false;
        IsInitialized = false;
        EndScenarios();
    }

    /// <summary>
    /// Covers a view that is destroyed without having been returned first.
    /// </summary>
    protected override void OnDestroy() => EndScenarios();

    private bool HasLook(HoleGameItemCachedConfig cachedConfig)
    {
        // Only the first lack is named: if both are missing, the log speaks of the mesh.
        var missing = cachedConfig.LoadedMesh == null ? "LoadedMesh" : cachedConfig.LoadedMaterials == null ? "LoadedMaterials" : null;
        if (missing != null)
            _logger.Error($"[HoleGameItemView] {missing} is null for item {ItemId}", this);
        return missing == null;
    }

    /// <summary>
    /// Only the first material's paints count. With 3 paints, item 7 gets 7 % 3 = 1, the second
    /// one.
    /// </summary>
    private void ShowMesh(BoardMesh mesh, string shape, BoardMaterial[] materials)
    {
        mesh.Shape = shape;
        // Copies of one kind take turns with its colours.
        if (materials is [{ Paints.Count: > 0 and var count } material, ..])
            mesh.Tint = material.Paints[ItemIndex % count].Color;
    }

    private void AddSubMesh(HoleGameVisualItemConfig visual)
    {
        // The name is tested first, so that no part leaves the pool for an item without a second
        // mesh.
        if (visual.SubMesh is not { } shape || _itemsPool?.GetMeshViewComponents() is not { } part)
            return;
        _meshViewComponents = part;
        ShowMesh(part.Mesh, shape, visual.SubMeshMaterials ?? []);
        var place = part.Mesh.SceneObject;
        place.SetParent(SceneObject);
        place.Layer = BoardLayers.HoleGameProp;
        place.Active = true;
        // Set after the change of parent, since these values are relative to it: the part lies
        // exactly on the item and shares its scale.
        place.Transform.LocalPosition = Vector3.Zero;
        place.Transform.LocalRotation = Quaternion.Identity;
        place.Transform.LocalScale = Vector3.One;
    }

    /// <summary>
    /// Builds the body from the cached settings; without any, the defaults of
    /// HoleGameItemCachedRigidbodyConfig apply, and without a list of colliders, none are put on.
    /// </summary>
    private void Embody(HoleGameItemCachedConfig cachedConfig, HoleGameItemConfig itemConfig)
    {
        foreach (var shape in cachedConfig.Colliders ?? [])
        {
            var part = TakeCollider(shape.ColliderType);
            part.SceneObject.SetParent(SceneObject);
            part.SceneObject.Active = true;
            part.PutOn(Body, shape, Transform.LocalScale);
            _colliders.Add(part);
        }
        var settings = cachedConfig.Rigidbody ?? new HoleGameItemCachedRigidbodyConfig();
        Body.Mass = settings.Mass;
        Body.Drag = settings.Drag;
        Body.AngularDrag = settings.AngularDrag;
        Body.DetectCollisions = true;
        // The body must work even while the item's object is still inactive, or the item would sink into the floor.
        Body.Enabled = true;
        // The body's flags begin with the second bit.
        Body.Frozen = _frozen = (Axes)((itemConfig.physicsCapability?.GetRigidbodyConstraints() ?? 0) >> 1);
        // Kept unscaled, since SetScale multiplies it anew each time. Null stands for the
        // automatic centre, and stays null when multiplied. A height of 1 at scale 2 becomes 2 on
        // the body.
        _centerOfMass = settings.AutomaticCenterOfMass ? null : settings.CenterOfMass;
        Body.CenterOfMass = _centerOfMass * Transform.LocalScale;
        // Null brings back plain floor, in place of the ground that the former item stood on.
        SetPhysicMaterial(null);
        _bodyView.PlaceBody();
    }

    /// <summary>
    /// Throws if no pool was assigned, or if the type has no pool of its own.
    /// </summary>
    private ItemCollider TakeCollider(ColliderType type)
    {
        var pool = _itemsPool ?? throw new InvalidOperationException("an item view belongs to the items pool: take it from there");
        return type switch
        {
            ColliderType.Box => pool.GetBoxCollider(),
            ColliderType.Sphere => pool.GetSphereCollider(),
            ColliderType.Capsule => pool.GetCapsuleCollider(),
            ColliderType.Mesh => pool.GetMeshCollider(),
            _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
        };
    }

    private void AddEffect(HoleGameLevelItemState itemState, int groupId)
    {
        // The effect is looked up by ItemId, which must therefore be set by now. Without a pool or
        // a match, the item simply has no effect.
        if (_objectPool?.Get<SceneObject>(EffectPool, ItemId!) is not { } effect)
            return;
        _itemEffect = effect;
        effect.SetParent(SceneObject);
        effect.Transform.LocalPosition = Vector3.Zero;
        effect.Transform.LocalRotation = Quaternion.Identity;
        effect.Transform.LocalScale = Vector3.One;
        DynamicItemHolder = effect.GetInChildren<HoleGameDynamicItemHolder>(includeInactive: true);
        // Done before the exit below, so that an effect without a dynamic holder still gets its
        // rewards.
        effect.GetInChildren<IItemRewardHolder>(includeInactive: true)?.Initialize(itemState.RewardToolTipData);
        if (DynamicItemHolder is not { } holder)
            return;
        // Removed before it is added, so that one collision is never reported twice to this view.
        holder.OnCollisionDynamicItem -= OnCollisionDynamicItem;
        holder.OnCollisionDynamicItem += OnCollisionDynamicItem;
        holder.PutOn(Body, Transform.LocalScale);
        holder.InitializeGroupId(groupId);
    }

    /// <summary>
    /// The source exists only if PlayScenarioAsync was called without a cancellable token;
    /// scenarios with a caller's token don't depend on it. Null lets the next item make a fresh
    /// one.
    /// </summary>
    private void EndScenarios()
    {
        _cancellationTokenSource?.Cancel();
        _cancellationTokenSource?.Dispose();
        _cancellationTokenSource = null;
    }
}
