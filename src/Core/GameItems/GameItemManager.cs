using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;

namespace Data.GameItems;

/// <summary>A shared record of the game's content, known by its table and its number.</summary>
public abstract class GameItem
{
    public int id;
}

/// <summary>The game items that have been asked for, and those that don't exist.</summary>
public static partial class GameItemManager
{
    private static readonly Dictionary<string, Dictionary<int, GameItem?>> Cache = [];

    public static T? GetGameItem<T>(string tableName, int id) where T : GameItem
    {
        if (Cache.TryGetValue(tableName, out var table) && table.TryGetValue(id, out var known))
            return (T?)known;
        var found = FindGameItem<T>(tableName, id);
        AddItemToCache(tableName, id, found);
        return found;
    }

    public static T? FindGameItem<T>(string tableName, int id) where T : GameItem =>
        GameHost.Current.Part<ContentResources>().Load<T>($"GameItems/{tableName}/{id}");

    public static void AddItemToCache(string tableName, int id, GameItem? item)
    {
        if (!Cache.TryGetValue(tableName, out var table))
            Cache.Add(tableName, table = []);
        table[id] = item;
    }
}
