namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

public sealed record ClickData(BoardElementPosition Position, ClickSource Source);

/// <summary>Without an end the item was dropped beside the board.</summary>
public sealed record DragData(BoardElementPosition StartPosition, BoardElementPosition? EndPosition);

public sealed record MoveData(MergeGameEntity Entity, BoardElementPosition OldPosition, BoardElementPosition NewPosition);

/// <summary>The first one was dragged. Both stand at their new places already.</summary>
public sealed record SwapData(MergeGameEntity Entity1, MergeGameEntity Entity2);

/// <summary>The first one was dragged onto the second. Their neighbours are told also if nothing has opened.</summary>
public sealed record MergeData(MergeGameEntity Entity1, MergeGameEntity Entity2, MergeGameEntity Result, List<MergeGameEntity> UnlockedEntities);
public sealed record ProduceData(MergeGameEntity Producer, MergeGameEntity ProducedEntity);
public sealed record SpawnData(MergeGameEntity SpawnerEntity, List<MergeGameEntity> SpawnedEntities, bool SpawnerIsCreatedByProducerInCurrentSimulation);
public sealed record HintActivatedData(MergeGameEntity Entity1, MergeGameEntity Entity2);
public sealed record HintDeactivatedData(List<MergeGameEntity> Entities);

/// <summary>What the board tells about; nothing without an entity.</summary>
public sealed record MergeGameElementInfoData(MergeGameEntity? Entity, bool IsMaxLevel);
