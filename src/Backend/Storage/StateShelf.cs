using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Storage;

/// <summary>What the players' devices have given into care, by name; nobody here looks into it without need.</summary>
internal sealed class StateShelf(Database database)
{
    private const string LevelName = "level";

    public JObject? Find(string player, string name) =>
        database.Text($"select body from states where player = {player} and name = {name}") is { } text ? JObject.Parse(text) : null;

    /// <summary>
    /// Refuses what is older than the kept one, and what would take levels back: a device that was away must not undo
    /// another's progress, however much has happened on it.
    /// </summary>
    public bool Put(string player, string name, int version, JObject body) =>
        (name != LevelName || LevelIn(body) >= Level(player)) && database.Run($"""
            insert into states values ({player}, {name}, {version}, {body.ToString(Formatting.None)})
            on conflict do update set version = excluded.version, body = excluded.body where excluded.version >= version
            """) > 0;

    public int Level(string player) => LevelIn(Find(player, LevelName));

    private static int LevelIn(JObject? state) => state?["level"] is JValue { Type: JTokenType.Integer } level ? (int)level : 0;
}
