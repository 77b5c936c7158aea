namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>A trait that has values. The others are only marks.</summary>
public abstract record MergeGameComponent(MergeGameTrait Trait);

/// <summary>Whose action has made this item: a producer, a spawner, the first of two merged items; 0 for none.</summary>
public sealed record AnalyticsComponent(int SourceEntityId) : MergeGameComponent(MergeGameTrait.Analytics);
public sealed record AssetComponent(string? AssetKey) : MergeGameComponent(MergeGameTrait.Asset);
public sealed record ClickedComponent(ClickSource Source) : MergeGameComponent(MergeGameTrait.Clicked);

/// <summary>No position: the item was let go beside the board.</summary>
public sealed record DragEndedComponent(BoardElementPosition? Position) : MergeGameComponent(MergeGameTrait.DragEnded);
public sealed record DragStartedComponent(BoardElementPosition Position) : MergeGameComponent(MergeGameTrait.DragStarted);
public sealed record IdComponent(int Id) : MergeGameComponent(MergeGameTrait.Id);
public sealed record InteractionConstraintComponent(bool DisabledDragging) : MergeGameComponent(MergeGameTrait.InteractionConstraint);

/// <summary>Which item of the catalogue it is, and so its step in a chain.</summary>
public sealed record ItemIdComponent(string? Id) : MergeGameComponent(MergeGameTrait.ItemId);
public sealed record LocalizationComponent(string? Key) : MergeGameComponent(MergeGameTrait.Localization);
public sealed record LockComponent(CellType Type) : MergeGameComponent(MergeGameTrait.Lock);
public sealed record MergeComponent(MergeType MergeType, string? SpecificMergeItemId) : MergeGameComponent(MergeGameTrait.Merge);

/// <summary>It merges at this position with that entity, before the next input.</summary>
public sealed record MergeProcessingComponent(BoardElementPosition Position, int EntityId) : MergeGameComponent(MergeGameTrait.MergeProcessing);
public sealed record NameComponent(string? Name) : MergeGameComponent(MergeGameTrait.Name);
public sealed record PositionComponent(BoardElementPosition Position) : MergeGameComponent(MergeGameTrait.Position);
public sealed record ProduceComponent(List<ProduceItemData> Items) : MergeGameComponent(MergeGameTrait.Produce);

/// <summary>The entity's own items, which it counts down.</summary>
public sealed record SpawnComponent(List<SpawnItemData> Items, SpawnerType Type) : MergeGameComponent(MergeGameTrait.Spawn);
