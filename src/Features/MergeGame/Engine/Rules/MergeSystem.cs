/*
 * Merges items whose MergeProcessing marks name each other. Execute finds the pairs and Merge
 * replaces them, while OpenAround unlocks what lies beside the merge and returns it for the
 * EntitiesMerged event. The marks last until Cleanup or Pause, so a request without a partner or a
 * result is dropped.
 */
using static Quillfen.Nelvora.MergeGameEngine.Runtime.MergeGameComponentsLookup;

namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>Merges two items into one, and opens the cells around it.</summary>
internal sealed class MergeSystem(MergeBoard board) : BoardSystem(board)
{
    private readonly MergeGameGroup _merging = board.GroupOf(MergeProcessing, Item), _placed = board.GroupOf(Position);

    public override void Execute()
    {
        foreach (var first in _merging.GetEntitiesList())
        {
            // If items 4 and 7 name each other, the turn of 4 merges both. At the turn of 7 its
            // isDestroyed flag stops a second merge.
            if (!first.isDestroyed && _merging.GetFirstElement(other => other.id.Id == first.mergeProcessing.EntityId) is { } second
                && second.mergeProcessing.EntityId == first.id.Id && Board.MergeController.GetMergeResult(first) is { } result)
                Merge(first, second, result);
        }
    }

    public override void Cleanup() => _merging.GetEntitiesList().ForEach(static entity => entity.Remove(MergeProcessing));
    public override void Pause() => Cleanup();

    private void Merge(MergeGameEntity first, MergeGameEntity second, string result)
    {
        var place = first.mergeProcessing.Position;
        first.isDestroyed = second.isDestroyed = true;
        // The cells under both items are freed, not just the one where the result appears.
        foreach (var merged in (ReadOnlySpan<MergeGameEntity>)[first, second])
            Board.Query.GetCellEntityByPosition(merged.position.Position)?.SetLock(CellType.Free);
        var neighbours = OpenAround(place);
        var item = Board.BoardElementFactory.CreateItem(result, CellType.Free, place, first.id.Id);
        Actions.Perform(Actions.EntitiesMerged, new MergeData(first, second, item, neighbours));
    }

    private List<MergeGameEntity> OpenAround(BoardElementPosition place)
    {
        var neighbours = new List<MergeGameEntity>();
        // OfType drops nulls, so a position that has a cell but no item adds one entry.
        foreach (var position in Board.PositionProvider.GetPositions(place, PositionProviderStrategyType.Orthogonal))
            neighbours.AddRange(new[] { _placed.GetCellAtPosition(position), _placed.GetItemAtPosition(position) }.OfType<MergeGameEntity>());
        neighbours.ForEach(static neighbour => neighbour.TryToUnlock());
        return neighbours;
    }
}
