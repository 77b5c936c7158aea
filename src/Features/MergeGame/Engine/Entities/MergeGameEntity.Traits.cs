/*
 * Names an entity's components and marks, so that a condition can be written as item.isCollected
 * or item.position.Position. Values come from Get and can't be assigned through these properties,
 * while marks can be set directly and pass through Mark to the context's groups. The questions
 * about the lock and the spawner are worked out from the stored components at each call, so they
 * can't become outdated. SetLock is the one method here that writes values.
 */
namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

public sealed partial class MergeGameEntity
{
    /// <summary>
    /// Get casts the stored component to the type named here, so the type and the trait on a line
    /// must belong together. A wrong pair would fail only when the property is read.
    /// </summary>
    public AnalyticsComponent analytics => Get<AnalyticsComponent>(MergeGameTrait.Analytics);
    public AssetComponent asset => Get<AssetComponent>(MergeGameTrait.Asset);
    public ClickedComponent clicked => Get<ClickedComponent>(MergeGameTrait.Clicked);
    public DragEndedComponent dragEnded => Get<DragEndedComponent>(MergeGameTrait.DragEnded);
    public DragStartedComponent dragStarted => Get<DragStartedComponent>(MergeGameTrait.DragStarted);
    public IdComponent id => Get<IdComponent>(MergeGameTrait.Id);
    public InteractionConstraintComponent interactionConstraint => Get<InteractionConstraintComponent>(MergeGameTrait.InteractionConstraint);
    public ItemIdComponent itemId => Get<ItemIdComponent>(MergeGameTrait.ItemId);
    public LocalizationComponent localization => Get<LocalizationComponent>(MergeGameTrait.Localization);
    public LockComponent @lock => Get<LockComponent>(MergeGameTrait.Lock);
    public MergeComponent merge => Get<MergeComponent>(MergeGameTrait.Merge);
    public MergeProcessingComponent mergeProcessing => Get<MergeProcessingComponent>(MergeGameTrait.MergeProcessing);
    public NameComponent name => Get<NameComponent>(MergeGameTrait.Name);
    public PositionComponent position => Get<PositionComponent>(MergeGameTrait.Position);
    public ProduceComponent produce => Get<ProduceComponent>(MergeGameTrait.Produce);
    public SpawnComponent spawn => Get<SpawnComponent>(MergeGameTrait.Spawn);

    /// <summary>
    /// A mark has no value, only a bit, so its getter doesn't throw: it is false until the mark is
    /// set, and again after false is assigned.
    /// </summary>
    public bool isCell { get => Has(MergeGameTrait.Cell); set => Mark(MergeGameTrait.Cell, value); }
    public bool isCollectable { get => Has(MergeGameTrait.Collectable); set => Mark(MergeGameTrait.Collectable, value); }
    public bool isCollected { get => Has(MergeGameTrait.Collected); set => Mark(MergeGameTrait.Collected, value); }
    public bool isCreatedByProducerInCurrentSimulation { get => Has(MergeGameTrait.CreatedByProducerInCurrentSimulation); set => Mark(MergeGameTrait.CreatedByProducerInCurrentSimulation, value); }
    public bool isDestroyed { get => Has(MergeGameTrait.Destroyed); set => Mark(MergeGameTrait.Destroyed, value); }
    public bool isDoubleClicked { get => Has(MergeGameTrait.DoubleClicked); set => Mark(MergeGameTrait.DoubleClicked, value); }
    public bool isDragInProgress { get => Has(MergeGameTrait.DragInProgress); set => Mark(MergeGameTrait.DragInProgress, value); }
    public bool isHintEnabled { get => Has(MergeGameTrait.HintEnabled); set => Mark(MergeGameTrait.HintEnabled, value); }
    public bool isItem { get => Has(MergeGameTrait.Item); set => Mark(MergeGameTrait.Item, value); }
    public bool isOnBoard { get => Has(MergeGameTrait.OnBoard); set => Mark(MergeGameTrait.OnBoard, value); }
    public bool isRemovable { get => Has(MergeGameTrait.Removable); set => Mark(MergeGameTrait.Removable, value); }
    public bool isRemoved { get => Has(MergeGameTrait.Removed); set => Mark(MergeGameTrait.Removed, value); }
    public bool isResource { get => Has(MergeGameTrait.Resource); set => Mark(MergeGameTrait.Resource, value); }
    public bool isSelected { get => Has(MergeGameTrait.Selected); set => Mark(MergeGameTrait.Selected, value); }

    /// <summary>
    /// Ask this before reading itemId, since an item whose catalogue data has no enabled id gets no
    /// such component. MergeController checks it on both items before it compares their ids.
    /// </summary>
    public bool hasItemId => Has(MergeGameTrait.ItemId);
    public bool IsFree => @lock.Type == CellType.Free;
    /// <summary>
    /// Independent of IsLocked: Box is true only here, Locked only there, LockedBox in both and
    /// Free in neither.
    /// </summary>
    public bool IsBox => @lock.Type is CellType.Box or CellType.LockedBox;
    public bool IsLocked => @lock.Type is CellType.Locked or CellType.LockedBox;

    /// <summary>Lets out what it holds, and is gone. What lets something out as it is merged, and stays, is none.</summary>
    public bool IsSpawner => Has(MergeGameTrait.Spawn) && spawn.Type == SpawnerType.Spawner;

    /// <summary>What isn't free can't be dragged.</summary>
    internal void SetLock(CellType type)
    {
        // Nothing else ties these two components together, so a lock replaced alone would leave
        // the old answer about dragging. Free gives DisabledDragging false, and the other three
        // types give true.
        Replace(new LockComponent(type));
        Replace(new InteractionConstraintComponent(type != CellType.Free));
    }
}
