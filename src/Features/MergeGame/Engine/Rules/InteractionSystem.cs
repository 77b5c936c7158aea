/*
 * Turns drag marks into the outcome of a drop and reports it through Actions. Execute announces a
 * started drag and hands an ended one to EndDrag, which checks the cell first and then the item on
 * it. Moves and swaps are done here, whereas a merge is only marked on both items.
 */
using static Quillfen.Nelvora.MergeGameEngine.Runtime.MergeGameComponentsLookup;

namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>Decides where a dragged item ends: on an empty cell, merged, swapped with another item, or back at its place.</summary>
internal sealed class InteractionSystem(MergeBoard board) : BoardSystem(board)
{
    private readonly MergeGameGroup _started = board.GroupOf(DragStarted, Item, OnBoard), _ended = board.GroupOf(DragEnded, Item, OnBoard);

    public override void Execute()
    {
        if (_started.GetFirstElement() is { } started)
            Actions.Perform(Actions.DragStared, started.dragStarted.Position);
        if (_ended.GetFirstElement() is { } ended)
            EndDrag(ended);
    }

    private void EndDrag(MergeGameEntity item)
    {
        var (from, to) = (item.position.Position, item.dragEnded.Position);
        Actions.Perform(Actions.DragEnded, from);
        var target = Board.Query.GetItemEntityByPosition(to);
        // Has to be the first test: the branches below need a place that isn't null, and at its
        // own place the item would find itself as the target.
        if (to == null || to == from || Board.Query.GetCellEntityByPosition(to) is null or { IsBox: true })
        {
            Actions.Perform(Actions.DragCanceled, from);
        }
        else if (target == null)
        {
            item.ReplacePosition(to);
            Actions.Perform(Actions.EntityMoved, new MoveData(item, from, to));
        }
        else if (Board.MergeController.CanMerge(item, target))
        {
            // Each item gets the other's id and the same place, so the pair can be found from
            // either side.
            item.ReplaceMergeProcessing(to, target.id.Id);
            target.ReplaceMergeProcessing(to, item.id.Id);
        }
        else if (!target.IsLocked)
        {
            item.ReplacePosition(to);
            // Uses the place read at the start, because the dragged item has already moved.
            // Dragging from (0,0) onto (0,1) sends the target to (0,0).
            target.ReplacePosition(from);
            Actions.Perform(Actions.EntitiesSwapped, new SwapData(item, target));
        }
        else
        {
            // A locked target that can't be merged must not move. The dragged item's position was
            // never changed, so there is nothing to restore.
            Actions.Perform(Actions.DragCanceled, from);
        }
    }
}
