using static Quillfen.Nelvora.MergeGameEngine.Runtime.MergeGameComponentsLookup;

namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>Removes items that the player has thrown away, as soon as they are free.</summary>
internal sealed class RemoveSystem(MergeBoard board) : BoardSystem(board)
{
    private readonly MergeGameGroup _removed = board.GroupOf(Removable, Removed, OnBoard, Item);

    public override void Execute()
    {
        if (_removed.GetFirstElement(static item => item.IsFree) is not { } item)
            return;
        item.isDestroyed = true;
        Actions.Perform(Actions.EntityRemoved, item);
    }
}

/// <summary>Collects a resource on a double tap. The entity is kept until the event has paid its rewards.</summary>
internal sealed class CollectResourcesSystem(MergeBoard board) : BoardSystem(board)
{
    private readonly MergeGameGroup _tapped = board.GroupOf(DoubleClicked, Resource, Collectable, OnBoard);

    public override void Execute()
    {
        if (_tapped.GetFirstElement(static item => item.IsFree) is not { } item)
            return;
        item.isDestroyed = item.isCollected = true;
        Actions.Perform(Actions.ResourceEntityCollected, item);
    }
}
