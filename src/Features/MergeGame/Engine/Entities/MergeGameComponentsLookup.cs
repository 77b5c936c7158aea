namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>The components that an entity can have. Saved boards hold both the numbers and the names.</summary>
public enum MergeGameComponentsLookup
{
    Analytics, Asset, Cell, Clicked, Collectable, Collected, Destroyed, DoubleClicked, DragEnded, DragInProgress, DragStarted,
    HintEnabled, Id, InteractionConstraint, Item, ItemId, Localization, Lock, Merge, MergeProcessing, Name, OnBoard, Position,
    Produce, Removable, Removed, Resource, Selected, Spawn, CreatedByProducerInCurrentSimulation,
}

/// <summary>What covers a cell of the board.</summary>
public enum CellType { Free, Locked, Box, LockedBox }
public enum MergeType { Same, AnyItemOnly, None, SpecificItem, Splitter }

/// <summary>An empty spawner disappears, and an empty merge item stays.</summary>
public enum SpawnerType { Spawner, MergeItem }

/// <summary>Who has tapped: the player, or the game itself, which does so to run the rules once more.</summary>
public enum ClickSource { Player, Auto }
