namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

public sealed partial class MergeGameEntity
{
    public AnalyticsComponent analytics => Get<AnalyticsComponent>(MergeGameComponentsLookup.Analytics);
    public AssetComponent asset => Get<AssetComponent>(MergeGameComponentsLookup.Asset);
    public ClickedComponent clicked => Get<ClickedComponent>(MergeGameComponentsLookup.Clicked);
    public DragEndedComponent dragEnded => Get<DragEndedComponent>(MergeGameComponentsLookup.DragEnded);
    public DragStartedComponent dragStarted => Get<DragStartedComponent>(MergeGameComponentsLookup.DragStarted);
    public IdComponent id => Get<IdComponent>(MergeGameComponentsLookup.Id);
    public InteractionConstraintComponent interactionConstraint => Get<InteractionConstraintComponent>(MergeGameComponentsLookup.InteractionConstraint);
    public ItemIdComponent itemId => Get<ItemIdComponent>(MergeGameComponentsLookup.ItemId);
    public LocalizationComponent localization => Get<LocalizationComponent>(MergeGameComponentsLookup.Localization);
    public LockComponent @lock => Get<LockComponent>(MergeGameComponentsLookup.Lock);
    public MergeComponent merge => Get<MergeComponent>(MergeGameComponentsLookup.Merge);
    public MergeProcessingComponent mergeProcessing => Get<MergeProcessingComponent>(MergeGameComponentsLookup.MergeProcessing);
    public NameComponent name => Get<NameComponent>(MergeGameComponentsLookup.Name);
    public PositionComponent position => Get<PositionComponent>(MergeGameComponentsLookup.Position);
    public ProduceComponent produce => Get<ProduceComponent>(MergeGameComponentsLookup.Produce);
    public SpawnComponent spawn => Get<SpawnComponent>(MergeGameComponentsLookup.Spawn);

    public bool isCell { get => Has(MergeGameComponentsLookup.Cell); set => Mark(MergeGameComponentsLookup.Cell, value); }
    public bool isCollectable { get => Has(MergeGameComponentsLookup.Collectable); set => Mark(MergeGameComponentsLookup.Collectable, value); }
    public bool isCollected { get => Has(MergeGameComponentsLookup.Collected); set => Mark(MergeGameComponentsLookup.Collected, value); }
    public bool isCreatedByProducerInCurrentSimulation { get => Has(MergeGameComponentsLookup.CreatedByProducerInCurrentSimulation); set => Mark(MergeGameComponentsLookup.CreatedByProducerInCurrentSimulation, value); }
    public bool isDestroyed { get => Has(MergeGameComponentsLookup.Destroyed); set => Mark(MergeGameComponentsLookup.Destroyed, value); }
    public bool isDoubleClicked { get => Has(MergeGameComponentsLookup.DoubleClicked); set => Mark(MergeGameComponentsLookup.DoubleClicked, value); }
    public bool isDragInProgress { get => Has(MergeGameComponentsLookup.DragInProgress); set => Mark(MergeGameComponentsLookup.DragInProgress, value); }
    public bool isHintEnabled { get => Has(MergeGameComponentsLookup.HintEnabled); set => Mark(MergeGameComponentsLookup.HintEnabled, value); }
    public bool isItem { get => Has(MergeGameComponentsLookup.Item); set => Mark(MergeGameComponentsLookup.Item, value); }
    public bool isOnBoard { get => Has(MergeGameComponentsLookup.OnBoard); set => Mark(MergeGameComponentsLookup.OnBoard, value); }
    public bool isRemovable { get => Has(MergeGameComponentsLookup.Removable); set => Mark(MergeGameComponentsLookup.Removable, value); }
    public bool isRemoved { get => Has(MergeGameComponentsLookup.Removed); set => Mark(MergeGameComponentsLookup.Removed, value); }
    public bool isResource { get => Has(MergeGameComponentsLookup.Resource); set => Mark(MergeGameComponentsLookup.Resource, value); }
    public bool isSelected { get => Has(MergeGameComponentsLookup.Selected); set => Mark(MergeGameComponentsLookup.Selected, value); }

    public bool hasItemId => Has(MergeGameComponentsLookup.ItemId);
    public bool IsFree => @lock.Type == CellType.Free;
    public bool IsBox => @lock.Type is CellType.Box or CellType.LockedBox;
    public bool IsLocked => @lock.Type is CellType.Locked or CellType.LockedBox;

    /// <summary>Lets out what it holds, and is gone. What lets something out as it is merged, and stays, is none.</summary>
    public bool IsSpawner => Has(MergeGameComponentsLookup.Spawn) && spawn.Type == SpawnerType.Spawner;

    /// <summary>Its box goes; what was locked in it stays locked until it is merged itself.</summary>
    internal void TryToUnlock() => SetLock(IsLocked ? CellType.Locked : CellType.Free);

    /// <summary>What isn't free can't be dragged.</summary>
    internal void SetLock(CellType type)
    {
        Replace(new LockComponent(type));
        Replace(new InteractionConstraintComponent(type != CellType.Free));
    }
}
