/*
 * Turns input into marks on entities and lets the rules react to them. Clicks, drags and deletions
 * look up their entity by position, mark it if there is one, and call Simulate in either case.
 * Simulate executes the rules, cleans up and then tells the listeners that the simulation has
 * ended. Time takes another path: Tick tells them only if the systems return true.
 */
namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>Runs a board. Each input marks the entities that it is about, and then every rule runs once.</summary>
public sealed class MergeGameEngine
{
    private readonly MergeBoard _board;
    private readonly MergeGameSimulationSystems _systems;

    public MergeGameEngine(MergeBoard board)
    {
        _board = board;
        _systems = new MergeGameSimulationSystems(board);
        // The saved board may contain an unfinished action.
        Pause();
    }

    public void Click(ClickData data)
    {
        // One click can mark several entities, as an item and the cell under it share a position.
        // The source goes along with the mark, so that a player's tap can be told from an
        // automatic one.
        _board.Query.GetProducerEntities(At(data.Position)).FirstOrDefault()?.ReplaceClicked(data.Source);
        _board.Query.GetSpawnersEntities(At(data.Position)).FirstOrDefault()?.ReplaceClicked(data.Source);
        _board.Query.GetCellEntityByPosition(data.Position)?.ReplaceClicked(data.Source);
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
            item.ReplaceDragStarted(data.StartPosition);
            // Remove throws for a missing component, hence the check. If the end of an earlier
            // drag stayed, the item would be starting and ending a drag at once.
            if (item.hasDragEnded)
                item.Remove(MergeGameComponentsLookup.DragEnded);
        }
        Simulate();
    }

    public void EndDrag(DragData data)
    {
        // The item is looked up where the drag began, as this method only records the end position
        // and doesn't move it.
        if (_board.Query.GetItemEntityByPosition(data.StartPosition) is { } item)
        {
            if (item.hasDragStarted)
                item.Remove(MergeGameComponentsLookup.DragStarted);
            item.ReplaceDragEnded(data.EndPosition);
        }
        Simulate();
    }

    public void Delete(BoardElementPosition position)
    {
        if (_board.Query.GetItemEntityByPosition(position) is { } item)
            item.isRemoved = true;
        Simulate();
    }

    /// <summary>Runs everything that happens by itself over time.</summary>
    public void Tick(float seconds)
    {
        if (_systems.Tick(seconds))
            _board.Actions.Perform(_board.Actions.SimulationEnded);
    }

    /// <summary>Drops unfinished actions while the board isn't shown.</summary>
    public void Pause() => _systems.Pause();

    /// <summary>
    /// Asks hasPosition first, because position throws for an entity without one.
    /// </summary>
    private static Func<MergeGameEntity, bool> At(BoardElementPosition position) =>
        entity => entity.hasPosition && entity.position.Position == position;

    private void Simulate()
    {
        // Cleanup and the report run even if a rule throws, and the exception then goes on to the
        // caller. Cleanup comes first, so that listeners see the board as it is afterwards.
        try
        {
            _systems.Execute();
        }
        finally
        {
            _systems.Cleanup();
            _board.Actions.Perform(_board.Actions.SimulationEnded);
        }
    }
}
