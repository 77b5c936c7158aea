namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>The components that an entity can have. Saved boards hold both the numbers and the names.</summary>
public enum MergeGameComponentsLookup
{
    Analytics, Asset, Cell, Clicked, Collectable, Collected, Destroyed, DoubleClicked, DragEnded, DragInProgress, DragStarted,
    HintEnabled, Id, InteractionConstraint, Item, ItemId, Localization, Lock, Merge, MergeProcessing, Name, OnBoard, Position,
    Produce, Removable, Removed, Resource, Selected, Spawn, CreatedByProducerInCurrentSimulation,
}

/// <summary>The cover of a place in the garden.</summary>
public enum CellType { Free, Locked, Box, LockedBox }
public enum MergeType { Same, AnyItemOnly, None, SpecificItem, Splitter }

/// <summary>A spawner goes when it is empty; a merge item stays.</summary>
public enum SpawnerType { Spawner, MergeItem }

/// <summary>Whether the player has tapped, or the game itself, so that the rules run once more.</summary>
public enum ClickSource { Player, Auto }
