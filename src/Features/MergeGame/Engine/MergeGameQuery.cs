/*
 * Answers questions about the entities of one context, through groups that are set up once and
 * then filtered for each call. The groups differ in what they leave out: items and cells must be
 * on the board and not destroyed, producers and spawners need only not be destroyed, and lookups
 * by id see every item. Choosing the wrong group therefore brings back removed items or misses
 * those beside the board. Lookups by position or id scan a group until the first match.
 */
using static Quillfen.Nelvora.MergeGameEngine.Runtime.MergeGameComponentsLookup;

namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>Finds entities by their place and kind. Each answer is a new list, in the order of the group.</summary>
public sealed class MergeGameQuery(MergeGameContext context)
{
    /// <summary>
    /// Destroyed entities can still exist in the context, so NoneOf(Destroyed) is what hides them
    /// from the board's queries. _everyItem and _collected do without it on purpose: an id must
    /// still lead to a removed item, and a collected resource counts after it has left.
    /// </summary>
    private readonly MergeGameGroup
        _everyItem = context.GetGroup(MergeGameMatcher.AllOf(Id, Item)),
        _items = context.GetGroup(MergeGameMatcher.AllOf(Position, OnBoard, Item).NoneOf(Destroyed)),
        _cells = context.GetGroup(MergeGameMatcher.AllOf(Position, OnBoard, Cell).NoneOf(Destroyed)),
        _collected = context.GetGroup(MergeGameMatcher.AllOf(Resource, Collected)),
        _collectable = context.GetGroup(MergeGameMatcher.AllOf(Resource, OnBoard, Collectable).NoneOf(Destroyed)),
        _producers = context.GetGroup(MergeGameMatcher.AllOf(Produce).NoneOf(Destroyed)),
        _spawners = context.GetGroup(MergeGameMatcher.AllOf(Spawn).NoneOf(Destroyed));

    /// <summary>
    /// Without a condition all items are returned. Callers may change components while they walk
    /// the list, as ClearBoard does when it destroys items, since the list doesn't shrink with the
    /// group.
    /// </summary>
    public List<MergeGameEntity> GetAllItemsEntities(Func<MergeGameEntity, bool>? condition = null) => _items.GetEntitiesList(condition);
    public List<MergeGameEntity> GetAllCellEntities(Func<MergeGameEntity, bool>? condition = null) => _cells.GetEntitiesList(condition);
    public MergeGameEntity? GetFirstItemEntity(Func<MergeGameEntity, bool>? condition = null) => _items.GetFirstElement(condition);
    public MergeGameEntity? GetFirstCellEntity(Func<MergeGameEntity, bool>? condition = null) => _cells.GetFirstElement(condition);

    /// <summary>Returns locked items, but not those that are still in a box.</summary>
    public List<MergeGameEntity> GetLockedItemsEntities() => _items.GetEntitiesList(static item => item.@lock.Type == CellType.Locked);

    /// <summary>The number of items of each kind.</summary>
    public Dictionary<string, int> GetBoardItemsMap() =>
        _items.GetEntitiesList(static item => item.hasItemId)
            .GroupBy(static item => item.itemId.Id!)
            .ToDictionary(static kind => kind.Key, static kind => kind.Count());

    /// <summary>Includes resources that were already paid out.</summary>
    public List<MergeGameEntity> GetCollectedResourcesEntities() => _collected.GetEntitiesList();
    /// <summary>
    /// A resource under a lock or in a box is left out until it becomes free.
    /// </summary>
    public List<MergeGameEntity> GetUnclaimedResourcesEntities() => _collectable.GetEntitiesList(static entity => entity.IsFree);

    /// <summary>Includes producers beside the board.</summary>
    public List<MergeGameEntity> GetProducerEntities(Func<MergeGameEntity, bool>? condition = null) => _producers.GetEntitiesList(condition);
    /// <summary>
    /// Like the producers, these needn't be on the board.
    /// </summary>
    public List<MergeGameEntity> GetSpawnersEntities(Func<MergeGameEntity, bool>? condition = null) => _spawners.GetEntitiesList(condition);

    /// <summary>
    /// Takes null, as for a drop outside of the board, and then finds no item that has a place.
    /// </summary>
    public MergeGameEntity? GetItemEntityByPosition(BoardElementPosition? position) =>
        _items.GetFirstElement(entity => entity.position.Position == position);
    public MergeGameEntity? GetCellEntityByPosition(BoardElementPosition? position) =>
        _cells.GetFirstElement(entity => entity.position.Position == position);

    /// <summary>Also finds items that were removed.</summary>
    public MergeGameEntity? GetItemEntityByEntityId(int id) => _everyItem.GetFirstElement(entity => entity.id.Id == id);
    /// <summary>
    /// Items of one kind share this id, so the first in the group is returned, even if it was
    /// destroyed. The check of hasItemId comes first because itemId can't be read without it.
    /// </summary>
    public MergeGameEntity? GetItemEntityByItemId(string id) => _everyItem.GetFirstElement(entity => entity.hasItemId && entity.itemId.Id == id);

    /// <summary>True if a new item can be placed here.</summary>
    public bool IsEmptyCell(BoardElementPosition position) =>
        GetItemEntityByPosition(position) == null && GetCellEntityByPosition(position)?.IsFree == true;
}
