/*
 * Performs ItemInfoUpdated on each Execute, with null when nothing is selected or dragged. The
 * selection comes from a group query, the drag from group callbacks that fill a field until
 * Cleanup.
 */
using static Quillfen.Nelvora.MergeGameEngine.Runtime.MergeGameComponentsLookup;

namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>Reports after each input which item to describe: the selected one, or else the one that was dragged.</summary>
internal sealed class ItemInfoSystem : BoardSystem
{
    private readonly MergeGameGroup _selected, _placed;
    /// <summary>
    /// The first drag event since the last Cleanup wins; later ones don't replace it.
    /// </summary>
    private MergeGameEntity? _dragged;

    public ItemInfoSystem(MergeBoard board) : base(board)
    {
        _selected = board.GroupOf(Selected, Position);
        _placed = board.GroupOf(Position);
        board.GroupOf(DragStarted).Joined += item => _dragged ??= item;
        board.GroupOf(DragEnded).Joined += item => _dragged ??= item;
    }

    public override void Execute()
    {
        var subject = _selected.GetFirstElement() ?? _dragged;
        // A null subject passes through. A selected cell gives way to the item on it, or is itself
        // described if it is empty.
        var described = subject is not { isItem: false } ? subject : _placed.GetItemAtPosition(subject.position.Position) ?? subject;
        Actions.Perform(Actions.ItemInfoUpdated, new MergeGameElementInfoData(
            described, described is { isItem: true, hasItemId: true } && Board.ChainDataProvider.IsMaxLevelItem(described.itemId.Id)));
    }

    public override void Cleanup() => _dragged = null;
}
