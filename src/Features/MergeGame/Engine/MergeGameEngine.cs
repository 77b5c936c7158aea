namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>
/// Every input marks what it is about; then each rule runs once, in this order, and sees what the earlier ones have done.
/// </summary>
public sealed class MergeGameEngine
{
    private readonly MergeBoard _board;
    private readonly BoardSystem[] _systems;

    public MergeGameEngine(MergeBoard board)
    {
        _board = board;
        _systems =
        [
            new InputResetSystem(board), new InteractionSystem(board), new MergeSystem(board), new RemoveSystem(board),
            new CollectResourcesSystem(board), new ProduceSystem(board), new SpawnSystem(board), new SelectSystem(board),
            new ItemInfoSystem(board), new HintSystem(board),
        ];
        // A board may have been left in the middle of something.
        Pause();
    }

    public void Click(ClickData data)
    {
        var click = new ClickedComponent(data.Source);
        _board.Query.GetProducerEntities(At(data.Position)).FirstOrDefault()?.Replace(click);
        _board.Query.GetSpawnersEntities(At(data.Position)).FirstOrDefault()?.Replace(click);
        _board.Query.GetCellEntityByPosition(data.Position)?.Replace(click);
        Simulate();
    }

    public void DoubleClick(BoardElementPosition position)
    {
        if (_board.Query.GetItemEntityByPosition(position) is { } item)
            item.isDoubleClicked = true;
        Simulate();
    }

    public void StartDrag(DragData data)
    {
        if (_board.Query.GetItemEntityByPosition(data.StartPosition) is { } item)
        {
            item.Replace(new DragStartedComponent(data.StartPosition));
            if (item.Has(MergeGameComponentsLookup.DragEnded))
                item.Remove(MergeGameComponentsLookup.DragEnded);
        }
        Simulate();
    }

    public void EndDrag(DragData data)
    {
        if (_board.Query.GetItemEntityByPosition(data.StartPosition) is { } item)
        {
            if (item.Has(MergeGameComponentsLookup.DragStarted))
                item.Remove(MergeGameComponentsLookup.DragStarted);
            item.Replace(new DragEndedComponent(data.EndPosition));
        }
        Simulate();
    }

    public void Delete(BoardElementPosition position)
    {
        if (_board.Query.GetItemEntityByPosition(position) is { } item)
            item.isRemoved = true;
        Simulate();
    }

    /// <summary>For what comes by itself, in time.</summary>
    public void Tick(float seconds)
    {
        var hasActed = false;
        foreach (var system in _systems)
            hasActed |= system.Tick(seconds);
        if (hasActed)
            MergeGameEngineActions.Perform(_board.Actions.SimulationEnded);
    }

    /// <summary>Nobody looks: what was begun is dropped.</summary>
    public void Pause()
    {
        foreach (var system in _systems)
            system.Pause();
    }

    private static Func<MergeGameEntity, bool> At(BoardElementPosition position) =>
        entity => entity.Has(MergeGameComponentsLookup.Position) && entity.position.Position == position;

    private void Simulate()
    {
        try
        {
            foreach (var system in _systems)
                system.Execute();
        }
        finally
        {
            foreach (var system in _systems)
                system.Cleanup();
            MergeGameEngineActions.Perform(_board.Actions.SimulationEnded);
        }
    }
}
