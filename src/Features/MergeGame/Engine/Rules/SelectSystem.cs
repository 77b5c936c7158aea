/*
 * Moves the Selected mark between cells and performs the events that tell of it. Group callbacks
 * gather destroyed entities and note a started drag, Execute acts on them, and Cleanup forgets
 * them. While the config disables selection, Execute does nothing and Tick clears what is still
 * selected.
 */
using static Quillfen.Nelvora.MergeGameEngine.Runtime.MergeGameComponentsLookup;

namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>At most one cell is selected: from a tap until another tap, a drag, or the end of its item.</summary>
internal sealed class SelectSystem : BoardSystem
{
    private readonly MergeGameGroup _clicked, _selected;
    private readonly List<MergeGameEntity> _destroyed = [];
    private bool _hasDragStarted;

    public SelectSystem(MergeBoard board) : base(board)
    {
        _clicked = board.GroupOf(Clicked, Cell);
        _selected = board.GroupOf(Selected, Cell);
        board.Context.GetGroup(MergeGameMatcher.AllOf(Destroyed)).Joined += _destroyed.Add;
        board.Context.GetGroup(MergeGameMatcher.AllOf(DragStarted)).Joined += _ => _hasDragStarted = true;
    }

    public override void Execute()
    {
        if (Board.EngineConfig.IsSelectDisabled)
            return;
        // A free cell needs an item on it to be selected, but a locked one doesn't. Tapping the
        // selected cell again changes nothing.
        if (_clicked.GetFirstElement(
            cell => !cell.isSelected && (!cell.IsFree || Board.Query.GetItemEntityByPosition(cell.position.Position) != null)) is { } tapped)
        {
            // Must be read before the new mark is set, or Deselect would clear the tapped cell
            // too.
            var before = _selected.GetEntitiesList();
            tapped.isSelected = true;
            Actions.Perform(Actions.EntitiesSelected, tapped);
            Deselect(before);
        }
        if (_hasDragStarted)
            Deselect(_selected.GetEntitiesList());
        // Items and cells are separate entities, so the cell of a destroyed item is found by
        // comparing positions.
        Deselect(_selected.GetEntitiesList(cell => _destroyed.Exists(gone => gone.hasPosition && gone.position.Position == cell.position.Position)));
    }

    public override void Cleanup()
    {
        _destroyed.Clear();
        _hasDragStarted = false;
    }

    public override bool Tick(float seconds)
    {
        if (!Board.EngineConfig.IsSelectDisabled || _selected.Count == 0)
            return false;
        Deselect(_selected.GetEntitiesList());
        return true;
    }

    /// <summary>
    /// Clears the marks without performing EntitiesDeselected.
    /// </summary>
    public override void Pause() => _selected.GetEntitiesList().ForEach(static cell => cell.isSelected = false);

    private void Deselect(List<MergeGameEntity> cells)
    {
        cells.ForEach(static cell => cell.isSelected = false);
        // The event names the first cell, and isn't performed for an empty list.
        if (cells is [var first, ..])
            Actions.Perform(Actions.EntitiesDeselected, first);
    }
}
