/*
 * Gives the entity's bits and component slots typed members, which the factory and the engine use
 * in place of enum values. Values are read through Get, which throws for a missing component,
 * while marks and the has members go through Has and just answer false. Writes end in Mark by way
 * of Add, Replace or a setter, so a change of presence reaches the context's groups before the
 * writing call returns. A new value for a component that is already there changes no bit, and no
 * group hears of it. The lock and the ban on dragging are a pair that SetLock writes together.
 */
namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

public sealed partial class MergeGameEntity
{
    /// <summary>
    /// Throws InvalidOperationException if the component is missing, so ask first where that can
    /// happen. A cell from the factory, for one, has an id, a position and a lock, but no
    /// analytics.
    /// </summary>
    public AnalyticsComponent analytics => Get<AnalyticsComponent>(MergeGameComponentsLookup.Analytics);
    public AssetComponent asset => Get<AssetComponent>(MergeGameComponentsLookup.Asset);
    public ClickedComponent clicked => Get<ClickedComponent>(MergeGameComponentsLookup.Clicked);
    /// <summary>
    /// Being present and having a position are two things: after a drop outside of the board the
    /// component is there, and its Position is null.
    /// </summary>
    public DragEndedComponent dragEnded => Get<DragEndedComponent>(MergeGameComponentsLookup.DragEnded);
    public DragStartedComponent dragStarted => Get<DragStartedComponent>(MergeGameComponentsLookup.DragStarted);
    public IdComponent id => Get<IdComponent>(MergeGameComponentsLookup.Id);
    public InteractionConstraintComponent interactionConstraint =>
        Get<InteractionConstraintComponent>(MergeGameComponentsLookup.InteractionConstraint);
    public ItemIdComponent itemId => Get<ItemIdComponent>(MergeGameComponentsLookup.ItemId);
    public LocalizationComponent localization => Get<LocalizationComponent>(MergeGameComponentsLookup.Localization);
    public LockComponent @lock => Get<LockComponent>(MergeGameComponentsLookup.Lock);
    public MergeComponent merge => Get<MergeComponent>(MergeGameComponentsLookup.Merge);
    public MergeProcessingComponent mergeProcessing => Get<MergeProcessingComponent>(MergeGameComponentsLookup.MergeProcessing);
    public NameComponent name => Get<NameComponent>(MergeGameComponentsLookup.Name);
    public PositionComponent position => Get<PositionComponent>(MergeGameComponentsLookup.Position);
    public ProduceComponent produce => Get<ProduceComponent>(MergeGameComponentsLookup.Produce);
    public SpawnComponent spawn => Get<SpawnComponent>(MergeGameComponentsLookup.Spawn);

    /// <summary>
    /// Setting a mark to the value it already has does nothing. A real change goes to the groups at
    /// once, so the entity can join or leave them within the assignment.
    /// </summary>
    public bool isCell { get => Has(MergeGameComponentsLookup.Cell); set => Mark(MergeGameComponentsLookup.Cell, value); }
    public bool isCollectable { get => Has(MergeGameComponentsLookup.Collectable); set => Mark(MergeGameComponentsLookup.Collectable, value); }
    public bool isCollected { get => Has(MergeGameComponentsLookup.Collected); set => Mark(MergeGameComponentsLookup.Collected, value); }
    public bool isCreatedByProducerInCurrentSimulation
    {
        get => Has(MergeGameComponentsLookup.CreatedByProducerInCurrentSimulation);
        set => Mark(MergeGameComponentsLookup.CreatedByProducerInCurrentSimulation, value);
    }
    /// <summary>
    /// Setting this takes the entity out of the groups made by MergeBoard.GroupOf, since those ask
    /// for entities without the mark. It stays in MergeGameContext.Entities.
    /// </summary>
    public bool isDestroyed { get => Has(MergeGameComponentsLookup.Destroyed); set => Mark(MergeGameComponentsLookup.Destroyed, value); }
    public bool isDoubleClicked { get => Has(MergeGameComponentsLookup.DoubleClicked); set => Mark(MergeGameComponentsLookup.DoubleClicked, value); }
    public bool isDragInProgress
    {
        get => Has(MergeGameComponentsLookup.DragInProgress);
        set => Mark(MergeGameComponentsLookup.DragInProgress, value);
    }
    public bool isHintEnabled { get => Has(MergeGameComponentsLookup.HintEnabled); set => Mark(MergeGameComponentsLookup.HintEnabled, value); }
    public bool isItem { get => Has(MergeGameComponentsLookup.Item); set => Mark(MergeGameComponentsLookup.Item, value); }
    public bool isOnBoard { get => Has(MergeGameComponentsLookup.OnBoard); set => Mark(MergeGameComponentsLookup.OnBoard, value); }
    public bool isRemovable { get => Has(MergeGameComponentsLookup.Removable); set => Mark(MergeGameComponentsLookup.Removable, value); }
    public bool isRemoved { get => Has(MergeGameComponentsLookup.Removed); set => Mark(MergeGameComponentsLookup.Removed, value); }
    public bool isResource { get => Has(MergeGameComponentsLookup.Resource); set => Mark(MergeGameComponentsLookup.Resource, value); }
    public bool isSelected { get => Has(MergeGameComponentsLookup.Selected); set => Mark(MergeGameComponentsLookup.Selected, value); }

    /// <summary>
    /// Tells only whether the component is present, not whether it holds anything: after
    /// AddName(null), hasName is true and name.Name is null.
    /// </summary>
    public bool hasAnalytics => Has(MergeGameComponentsLookup.Analytics);
    public bool hasAsset => Has(MergeGameComponentsLookup.Asset);
    public bool hasDragEnded => Has(MergeGameComponentsLookup.DragEnded);
    public bool hasDragStarted => Has(MergeGameComponentsLookup.DragStarted);
    public bool hasId => Has(MergeGameComponentsLookup.Id);
    public bool hasItemId => Has(MergeGameComponentsLookup.ItemId);
    public bool hasLocalization => Has(MergeGameComponentsLookup.Localization);
    public bool hasLock => Has(MergeGameComponentsLookup.Lock);
    public bool hasMerge => Has(MergeGameComponentsLookup.Merge);
    public bool hasName => Has(MergeGameComponentsLookup.Name);
    public bool hasPosition => Has(MergeGameComponentsLookup.Position);
    public bool hasProduce => Has(MergeGameComponentsLookup.Produce);
    public bool hasSpawn => Has(MergeGameComponentsLookup.Spawn);
    /// <summary>
    /// This and the next two read the lock, and so throw for an entity that has none. Entities from
    /// MergeGameBoardElementFactory get theirs in Create.
    /// </summary>
    public bool IsFree => @lock.Type == CellType.Free;
    /// <summary>
    /// LockedBox counts as a box and as locked at once. TryToUnlock relies on this: LockedBox
    /// becomes Locked, Box becomes Free, and Locked stays as it is.
    /// </summary>
    public bool IsBox => @lock.Type is CellType.Box or CellType.LockedBox;
    public bool IsLocked => @lock.Type is CellType.Locked or CellType.LockedBox;

    /// <summary>A spawner releases its contents and then disappears. An item that releases something when merged, and stays, isn't one.</summary>
    public bool IsSpawner => hasSpawn && spawn.Type == SpawnerType.Spawner;

    /// <summary>
    /// The Add methods throw if the component is there already, so they suit values that an entity
    /// gets once, while the factory builds it. Use a Replace method for what changes later.
    /// </summary>
    internal void AddAnalytics(int newSourceEntityId) => Add(new AnalyticsComponent(newSourceEntityId));
    internal void AddAsset(string? newAssetKey) => Add(new AssetComponent(newAssetKey));
    internal void AddId(int newId) => Add(new IdComponent(newId));
    internal void AddItemId(string? newId) => Add(new ItemIdComponent(newId));
    internal void AddLocalization(string? newKey) => Add(new LocalizationComponent(newKey));
    internal void AddMerge(MergeType newMergeType, string? newSpecificMergeItemId) => Add(new MergeComponent(newMergeType, newSpecificMergeItemId));
    internal void AddName(string? newName) => Add(new NameComponent(newName));
    internal void AddPosition(BoardElementPosition newPosition) => Add(new PositionComponent(newPosition));
    internal void AddProduce(List<ProduceItemData> newItems) => Add(new ProduceComponent(newItems));
    /// <summary>
    /// Keeps the list it is given, without a copy. Two spawners with the same list would count down
    /// one stock, so the caller has to pass a list of its own for each entity.
    /// </summary>
    internal void AddSpawn(List<SpawnItemData> newItems, SpawnerType newType) => Add(new SpawnComponent(newItems, newType));

    /// <summary>
    /// The Replace methods work whether or not the component is there, so a click on an entity that
    /// is still marked swaps the source instead of throwing.
    /// </summary>
    internal void ReplaceClicked(ClickSource newSource) => Replace(new ClickedComponent(newSource));
    internal void ReplaceDragEnded(BoardElementPosition? newPosition) => Replace(new DragEndedComponent(newPosition));
    internal void ReplaceDragStarted(BoardElementPosition newPosition) => Replace(new DragStartedComponent(newPosition));
    internal void ReplaceLock(CellType newType) => Replace(new LockComponent(newType));
    internal void ReplaceMergeProcessing(BoardElementPosition newPosition, int newEntityId) =>
        Replace(new MergeProcessingComponent(newPosition, newEntityId));
    internal void ReplacePosition(BoardElementPosition newPosition) => Replace(new PositionComponent(newPosition));

    /// <summary>Removes the item's box. An item that was locked inside stays locked until it is merged itself.</summary>
    internal void TryToUnlock() => SetLock(IsLocked ? CellType.Locked : CellType.Free);

    /// <summary>Sets the lock. Only a free item can be dragged.</summary>
    internal void SetLock(CellType type)
    {
        // On the first call each of these lines sets a bit, so a group that asks only for the lock
        // gets the entity before its constraint is there. Later calls only swap values, and groups
        // aren't told.
        ReplaceLock(type);
        Replace(new InteractionConstraintComponent(type != CellType.Free));
    }
}
