namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>A component that has values. The others are only marks.</summary>
public abstract record MergeGameComponent(MergeGameComponentsLookup Index);

/// <summary>The id of the item that caused this one: a producer, a spawner or the first of two merged items; 0 for none.</summary>
public sealed record AnalyticsComponent(int SourceEntityId) : MergeGameComponent(MergeGameComponentsLookup.Analytics);
public sealed record AssetComponent(string? AssetKey) : MergeGameComponent(MergeGameComponentsLookup.Asset);
public sealed record ClickedComponent(ClickSource Source) : MergeGameComponent(MergeGameComponentsLookup.Clicked);

/// <summary>The end of a drag. The position is null if the item was dropped outside of the board.</summary>
public sealed record DragEndedComponent(BoardElementPosition? Position) : MergeGameComponent(MergeGameComponentsLookup.DragEnded);
public sealed record DragStartedComponent(BoardElementPosition Position) : MergeGameComponent(MergeGameComponentsLookup.DragStarted);
public sealed record IdComponent(int Id) : MergeGameComponent(MergeGameComponentsLookup.Id);
public sealed record InteractionConstraintComponent(bool DisabledDragging) : MergeGameComponent(MergeGameComponentsLookup.InteractionConstraint);

/// <summary>The item's id in the catalogue, which also defines its step in a chain.</summary>
public sealed record ItemIdComponent(string? Id) : MergeGameComponent(MergeGameComponentsLookup.ItemId);
public sealed record LocalizationComponent(string? Key) : MergeGameComponent(MergeGameComponentsLookup.Localization);
public sealed record LockComponent(CellType Type) : MergeGameComponent(MergeGameComponentsLookup.Lock);
public sealed record MergeComponent(MergeType MergeType, string? SpecificMergeItemId) : MergeGameComponent(MergeGameComponentsLookup.Merge);

/// <summary>The item merges at this position with that entity, before the next input.</summary>
public sealed record MergeProcessingComponent(BoardElementPosition Position, int EntityId)
    : MergeGameComponent(MergeGameComponentsLookup.MergeProcessing);
public sealed record NameComponent(string? Name) : MergeGameComponent(MergeGameComponentsLookup.Name);
public sealed record PositionComponent(BoardElementPosition Position) : MergeGameComponent(MergeGameComponentsLookup.Position);
public sealed record ProduceComponent(List<ProduceItemData> Items) : MergeGameComponent(MergeGameComponentsLookup.Produce);

/// <summary>The entity's own items, which it counts down.</summary>
public sealed record SpawnComponent(List<SpawnItemData> Items, SpawnerType Type) : MergeGameComponent(MergeGameComponentsLookup.Spawn);
