/*
 * Looks up and stores game items in a cache by table name and then by item id.
 */
namespace Data.GameItems;

public static partial class GameItemManager
{
    public static void AddItemToCache(string tableName, GameItem item) => AddItemToCache(tableName, item.id, item);
    public static bool IsAvailableInCache(string tableName, int id) => Cache.TryGetValue(tableName, out var table) && table.ContainsKey(id);
    public static void ClearCache() => Cache.Clear();
}
