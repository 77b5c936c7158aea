/*
 * Turns the short-lived drag marks into isDragInProgress, which lasts from the input that starts a
 * drag to the one that ends it. Execute needs the marks of the current input, so they are removed
 * in Cleanup, after the rules.
 */
using static Quillfen.Nelvora.MergeGameEngine.Runtime.MergeGameComponentsLookup;

namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>Remembers which item is being dragged, and removes the marks of each input after the rules have run.</summary>
internal sealed class InputResetSystem(MergeBoard board) : BoardSystem(board)
{
    private readonly MergeGameGroup
        _clicked = board.Context.GetGroup(MergeGameMatcher.AllOf(Clicked)),
            _doubleClicked = board.Context.GetGroup(MergeGameMatcher.AllOf(DoubleClicked)),
        _dragStarted = board.Context.GetGroup(MergeGameMatcher.AllOf(DragStarted)),
        _dragEnded = board.Context.GetGroup(MergeGameMatcher.AllOf(DragEnded));

    public override void Execute()
    {
        // HintSystem holds hints back while an item has this flag. Ends are handled second, so an
        // item with both marks counts as no longer dragged.
        _dragStarted.GetEntitiesList().ForEach(static entity => entity.isDragInProgress = true);
        _dragEnded.GetEntitiesList().ForEach(static entity => entity.isDragInProgress = false);
    }

    public override void Cleanup()
    {
        // Marks that stayed would be taken for part of the next input. The lists are copies, so
        // removing a component doesn't disturb the loop.
        _clicked.GetEntitiesList().ForEach(static entity => entity.Remove(Clicked));
        _doubleClicked.GetEntitiesList().ForEach(static entity => entity.isDoubleClicked = false);
        Pause();
    }

    public override void Pause()
    {
        _dragStarted.GetEntitiesList().ForEach(static entity => entity.Remove(DragStarted));
        _dragEnded.GetEntitiesList().ForEach(static entity => entity.Remove(DragEnded));
    }
}
