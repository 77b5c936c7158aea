/*
 * Gathers figures about one board for reports by counting entities through MergeGameQuery and
 * looking up levels, chains, rewards and spawner stock. The board's state comes from the live
 * entities, while levels, rewards and stock come from the chain and item data, so those follow the
 * catalogue and not what an entity has used up. Nothing is cached: a call counts afresh and
 * changes nothing on the board.
 */
using Newtonsoft.Json;

namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>Counts what is on the board, for reports.</summary>
public sealed class MergeGameEngineAnalyticsDataProvider(MergeBoard board)
{
    private readonly MergeGameQuery _query = board.Query;

    public int GetBoardSize() => board.PositionProvider.Size;
    public int GetNumberOfCellsWithBox() => _query.GetAllCellEntities(static cell => cell.IsBox).Count;
    public int GetNumberOfOccupiedCells() => _query.GetAllItemsEntities().Count;
    public int GetNumberOfFreeElements() => _query.GetAllItemsEntities(static item => item.IsFree).Count;
    public int GetNumberOfLockedElements() => _query.GetLockedItemsEntities().Count;
    /// <summary>
    /// The subtraction relies on free items standing on free cells: 20 free cells and 7 free items
    /// give 13.
    /// </summary>
    public int GetNumberOfFreeCellsWithoutItems() => _query.GetAllCellEntities(static cell => cell.IsFree).Count - GetNumberOfFreeElements();
    public int GetNumberOfProducers() => _query.GetProducerEntities().Count;
    public int GetNumberOfSpawners() => _query.GetSpawnersEntities(static item => item.IsSpawner).Count;

    /// <summary>Counted from 1. Returns 0 for an item without a chain.</summary>
    public int GetItemLevel(string? itemId) => board.ChainDataProvider.TryGetChainItemIndex(itemId, out var index) ? index + 1 : 0;

    /// <summary>Empty for an item without a chain.</summary>
    public string GetChainId(string? itemId) => board.ChainDataProvider.TryToGetChainId(itemId, out var chainId) ? chainId : "";

    /// <summary>
    /// Doesn't look at Enabled, so a caller that wants working rewards has to check it, as
    /// GeEntitiesWithRewardsOnBoard does.
    /// </summary>
    public ResourceCapability? GetResourceCapability(MergeGameEntity? entity) =>
        entity?.isResource == true ? board.ItemDataProvider.GetBoardItemData(entity.itemId.Id).ResourceCapability : null;

    /// <summary>
    /// The pattern is tested first, because the lookup after it reads itemId, which an entity
    /// without hasItemId can't supply.
    /// </summary>
    public List<MergeGameEntity> GeEntitiesWithRewardsOnBoard() => _query.GetAllItemsEntities(
        item => item is { isResource: true, isCollectable: true, hasItemId: true } && GetResourceCapability(item)?.Enabled == true);

    /// <summary>The number of free items by kind, with keys of the form "item_level".</summary>
    public string GetFreeBoardElements() => Count(
        _query.GetAllItemsEntities(static item => item is { IsFree: true, hasItemId: true }),
        item => $"{item.itemId.Id}_{GetItemLevel(item.itemId.Id)}",
        static _ => 1);

    public MergeGameEntity? GetMainProducer() => _query.GetProducerEntities().FirstOrDefault();

    /// <summary>Returns the number of items that such a spawner has at the beginning.</summary>
    public int GetSpawnerInitialItemsToCreate(string itemId) => StockOf(itemId)?.Sum(static stock => stock.NumItemsInCycles) ?? 0;
    /// <summary>
    /// An item that can't spawn gives an empty string, but a spawner with an empty list gives "{}".
    /// </summary>
    public string GetSpawnerItemsToCreate(string itemId) =>
        StockOf(itemId) is { } items ? Count(items, static stock => stock.ItemId!, static stock => stock.NumItemsInCycles) : "";

    private List<SpawnItemData>? StockOf(string itemId) =>
        board.ItemDataProvider.GetBoardItemData(itemId).SpawnCapability is { Enabled: true } spawning ? spawning.Items : null;

    /// <summary>
    /// Things with the same name are added up before the dictionary is made, so a repeated name
    /// can't clash as a key. Counts are written as strings: stocks of 2 and 3 of "a" become
    /// {"a":"5"}.
    /// </summary>
    private static string Count<T>(List<T> things, Func<T, string> nameOf, Func<T, int> countOf) => JsonConvert.SerializeObject(
        things.GroupBy(nameOf).ToDictionary(static group => group.Key, group => $"{group.Sum(countOf)}"));
}
