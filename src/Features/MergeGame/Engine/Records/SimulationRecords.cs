namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

public sealed record ClickData(BoardElementPosition Position, ClickSource Source);

/// <summary>A drag from one cell to another. The end is null if the item was dropped outside of the board.</summary>
public sealed record DragData(BoardElementPosition StartPosition, BoardElementPosition? EndPosition);

public sealed record MoveData(MergeGameEntity Entity, BoardElementPosition OldPosition, BoardElementPosition NewPosition);

/// <summary>Two items have changed places. Entity1 is the one that was dragged.</summary>
public sealed record SwapData(MergeGameEntity Entity1, MergeGameEntity Entity2);

/// <summary>Entity1 was dragged onto Entity2. It is reported even if no neighbour was unlocked.</summary>
public sealed record MergeData(MergeGameEntity Entity1, MergeGameEntity Entity2, MergeGameEntity Result, List<MergeGameEntity> UnlockedEntities);
public sealed record ProduceData(MergeGameEntity Producer, MergeGameEntity ProducedEntity);
public sealed record SpawnData(
    MergeGameEntity SpawnerEntity, List<MergeGameEntity> SpawnedEntities, bool SpawnerIsCreatedByProducerInCurrentSimulation);
public sealed record HintActivatedData(MergeGameEntity Entity1, MergeGameEntity Entity2);
public sealed record HintDeactivatedData(List<MergeGameEntity> Entities);

/// <summary>The item that the text below the board describes; null for none.</summary>
public sealed record MergeGameElementInfoData(MergeGameEntity? Entity, bool IsMaxLevel);
