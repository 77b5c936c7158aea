using static Quillfen.Nelvora.MergeGameEngine.Runtime.MergeGameComponentsLookup;

namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>Takes away what the player has thrown away, as soon as it is free.</summary>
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

/// <summary>A double tap takes what a resource pays. It stays known until the event has paid it.</summary>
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
