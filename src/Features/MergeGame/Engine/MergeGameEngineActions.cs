namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>
/// Callbacks for what happens on a board, called while the rules run. All calls before <see cref="SimulationEnded"/> belong
/// together. A callback must not change the board.
/// </summary>
public sealed class MergeGameEngineActions(ILogger logger)
{
    public Action<MergeGameEntity>? EntitiesSelected { get; set; }
    public Action<MergeGameEntity>? EntitiesDeselected { get; set; }
    public Action<MergeGameEntity>? EntityCreatedFromCheats { get; set; }
    public Action<MergeGameEntity>? ResourceEntityCollected { get; set; }
    public Action<MergeGameEntity>? BoardFullAlert { get; set; }
    public Action<MergeGameEntity>? OutOfEnergyAlert { get; set; }
    public Action<SpawnData>? EntitiesSpawned { get; set; }
    public Action? SimulationEnded { get; set; }
    public Action<MergeGameElementInfoData>? ItemInfoUpdated { get; set; }
    public Action<BoardElementPosition>? DragStared { get; set; }
    public Action<BoardElementPosition>? DragEnded { get; set; }
    public Action<BoardElementPosition>? DragCanceled { get; set; }
    public Action<MoveData>? EntityMoved { get; set; }
    public Action<SwapData>? EntitiesSwapped { get; set; }
    public Action<MergeData>? EntitiesMerged { get; set; }
    public Action<ProduceData>? EntityProduced { get; set; }
    public Action<MergeGameEntity>? EntityRemoved { get; set; }
    public Action<HintActivatedData>? HintActivated { get; set; }
    public Action<HintDeactivatedData>? HintDeactivated { get; set; }

    /// <summary>A listener that fails keeps neither the others nor the rules from going on.</summary>
    internal void Perform<T>(Action<T>? listeners, T news)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            logger.Guard(() => listener(news), MergeGameEngineConst.Tag);
    }

    internal void Perform(Action? listeners)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            logger.Guard(listener, MergeGameEngineConst.Tag);
    }
}

public static class MergeGameEngineConst
{
    public const string Tag = "merge_game_engine";

    /// <summary>Used until a board has its own.</summary>
    public const string UnknownEngineId = "UnknownEngineId";
}
