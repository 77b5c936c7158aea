using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Storage;

/// <summary>Stores the game states that players' devices send, by name. The backend looks into them only where it must.</summary>
internal sealed class StateShelf(Database database, TimeProvider clock)
{
    private const string LevelName = "level", Mark = "\n//";

    /// <summary>Whoever brings more levels than that has played elsewhere before, or the backend has lost its data.</summary>
    private const int MostLevelsOfBeginners = 5;

    /// <summary>A state that was damaged on the disk counts as missing, so the device sends it again.</summary>
    public JObject? Find(string player, string name)
    {
        if (database.Text($"select body from states where player = {player} and name = {name}") is not { } text)
            return null;
        try
        {
            return Json.Parse(Open(text));
        }
        catch (JsonException)
        {
            database.Run($"delete from states where player = {player} and name = {name}");
            return null;
        }
    }

    /// <summary>
    /// From now on, only this device may change the states. Returns the turn's number, which rises whenever another device takes over.
    /// </summary>
    public int HandTo(string player, string device) => database.Read($"""
        insert into turns (player, device, number) values ({player}, {device}, 1)
        on conflict do update set number = number + (device <> excluded.device), device = excluded.device
        returning number
        """, static row => row.GetInt32(0)).Single();

    /// <summary>Whether another device has fetched the states since: changes from this device would then undo the ones made there.</summary>
    /// <param name="player">The owner of the states.</param>
    /// <param name="device">The device that wants to change something.</param>
    /// <param name="lastTurn">The last turn that the device knows of, if it says so. It may have received the
    /// states without reading the answer.</param>
    public bool IsElsewhere(string player, string device, JToken? lastTurn = null)
    {
        // A device may be one turn ahead of what it knows: that turn is its own.
        var latest = lastTurn is JValue { Type: JTokenType.Integer } turn ? (long)turn + 1 : long.MaxValue;
        return database.Read(
            $"select device, number from turns where player = {player}", row => row.GetString(0) != device || row.GetInt32(1) > latest)
            .SingleOrDefault();
    }

    /// <summary>
    /// Stores a state, unless a newer one is there, or the player would lose levels: a device that was offline must not undo progress made on another
    /// one, however often its own state has changed.
    /// </summary>
    /// <param name="player">The owner of the state.</param>
    /// <param name="name">The state's name.</param>
    /// <param name="version">How often the device has changed the state.</param>
    /// <param name="body">The content.</param>
    /// <param name="mayRepeat">Accepts a version that is stored already, for a device that resolves a conflict. Without a waiting request, the
    /// message may be an old one that was sent again.</param>
    public bool Put(string player, string name, int version, JObject body, bool mayRepeat) =>
        (name != LevelName || LevelIn(body) >= Level(player)) && database.Run($"""
            insert into states (player, name, version, body, since)
            values ({player}, {name}, {version}, {Seal(body.ToString(Formatting.None))}, {(LevelIn(body) <= MostLevelsOfBeginners ? Today : 0)})
            on conflict do update set version = excluded.version, body = excluded.body where excluded.version >= version + {(mayRepeat ? 0 : 1)}
            """) > 0;

    public int Level(string player) => LevelIn(Find(player, LevelName));

    /// <summary>
    /// The levels that the player has won, and the day of the player's game: 1 on the day on which it began, and very high for those who had played
    /// before they came here. A clock that was ahead on that day makes nobody wait.
    /// </summary>
    public (int Level, int Day) Reached(string player) =>
        (Level(player), 1 + Math.Abs(Today - database.Read(
            $"select since from states where player = {player} and name = {LevelName}", static row => row.GetInt32(0)).SingleOrDefault()));

    /// <summary>All wins of the player. After the last level, masters' rounds count.</summary>
    public int Wins(string player) => Find(player, LevelName) is { } state ? LevelIn(state) + Math.Max(NumberIn(state, "egtLevel"), 0) : 0;

    /// <summary>After a broken connection, the changed states may arrive before the report of the win.</summary>
    public bool KnowsWin(string player, JToken? attempt) => attempt?["levelIndex"] is JValue { Type: JTokenType.Integer } index
        && Find(player, LevelName) is { } state
        && (int)index < ((string?)attempt["progression"] == "nelvomaster" ? NumberIn(state, "egtLevel") : LevelIn(state));

    /// <summary>In days since 1970.</summary>
    private int Today => (clock.GetUtcNow() - DateTimeOffset.UnixEpoch).Days;

    private static int LevelIn(JObject? state) => NumberIn(state, "level");
    private static int NumberIn(JObject? state, string name) => state?[name] is JValue { Type: JTokenType.Integer } number ? (int)number : 0;

    /// <summary>Adds a checksum, since a damaged digit would otherwise look valid.</summary>
    private static string Seal(string body) => $"{body}{Mark}{Sum(body)}";

    private static string Open(string text) => text.LastIndexOf(Mark, StringComparison.Ordinal) is > 0 and var end
        ? Sum(text[..end]) == text[(end + Mark.Length)..] ? text[..end] : throw new JsonException("damaged")
        : text;

    private static string Sum(string body) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(body)).AsSpan(..8));
}
