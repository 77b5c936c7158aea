using static Quillfen.Nelvora.MergeGameEngine.Runtime.MergeGameTrait;

namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>Makes one of two, and opens what lies around it.</summary>
internal sealed class MergeSystem(MergeBoard board) : BoardSystem(board)
{
    private readonly MergeGameGroup _merging = board.GroupOf(MergeProcessing, Item), _placed = board.GroupOf(Position);

    public override void Execute()
    {
        foreach (var first in _merging.List())
        {
            if (!first.isDestroyed && _merging.First(other => other.id.Id == first.mergeProcessing.EntityId) is { } second
                && second.mergeProcessing.EntityId == first.id.Id && Board.Merging.GetMergeResult(first) is { } result)
                Merge(first, second, result);
        }
    }

    public override void Cleanup() => _merging.List().ForEach(static entity => entity.Remove(MergeProcessing));
    public override void Pause() => Cleanup();

    private void Merge(MergeGameEntity first, MergeGameEntity second, string result)
    {
        var place = first.mergeProcessing.Position;
        first.isDestroyed = second.isDestroyed = true;
        foreach (var merged in (ReadOnlySpan<MergeGameEntity>)[first, second])
            Board.Query.GetCellEntityByPosition(merged.position.Position)?.SetLock(CellType.Free);
        var neighbours = OpenAround(place);
        var item = Board.Factory.CreateItem(result, CellType.Free, place, first.id.Id);
        MergeGameEngineActions.Tell(Actions.EntitiesMerged, new MergeData(first, second, item, neighbours));
    }

    /// <summary>Boxes go; what was locked in them stays locked until it is merged itself.</summary>
    private List<MergeGameEntity> OpenAround(BoardElementPosition place)
    {
        var neighbours = new List<MergeGameEntity>();
        foreach (var position in Board.Positions.GetPositions(place, PositionProviderStrategyType.Orthogonal))
        {
            neighbours.AddRange(_placed.List(entity => entity.isCell && entity.position.Position == position).Take(1));
            neighbours.AddRange(_placed.List(entity => entity.isItem && entity.position.Position == position).Take(1));
        }
        foreach (var neighbour in neighbours)
            neighbour.SetLock(neighbour.IsLocked ? CellType.Locked : CellType.Free);
        return neighbours;
    }
}
