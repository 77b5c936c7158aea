/*
 * Builds the answer for a page that sends the numbers of the last event, figure and turn it has
 * seen. Since takes new events and figures from their books, then reads all lists again and
 * compares each row's text with the one in _told, so that only rows changed after the page's turn
 * are sent. _orders does the same for the ids of each list, which tells a page that a row has
 * moved or gone. These two dictionaries and _turn serve all pages together and are used under the
 * lock on _told.
 */
using Nelvora.Backend.Events;
using Nelvora.Backend.Sockets;
using Nelvora.Backend.Storage;
using Nelvora.Backend.Topics;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Watching;

/// <summary>
/// Data for the status page, which asks every second and only gets what has changed. Each list has rows with an "id"; "orders" names
/// the rows of a list whenever they change.
/// </summary>
internal sealed class News(
    Database database, StateShelf states, SocketLines lines, Journal journal, EventCalendar calendar,
    EventBook happenings, ErrorBook errors, MetricBook metrics, IEnumerable<Topic> topics, TimeProvider clock)
{
    private const int MostPlayers = 100;

    /// <summary>The last text of each row, and the turn in which it changed.</summary>
    private readonly Dictionary<string, Dictionary<string, (string Text, long Turn)>> _told = [];
    /// <summary>
    /// By list name. The text is the list's ids as a JSON array, so it changes when a row moves,
    /// even if the row itself doesn't.
    /// </summary>
    private readonly Dictionary<string, (string Text, long Turn)> _orders = [];

    /// <summary>A page that was open before this start gets everything again.</summary>
    private long _turn = TimeProvider.System.GetUtcNow().ToUnixTimeMilliseconds();

    public JObject Since(long happening, long figure, long turn)
    {
        // The number comes from the same locked read as the figures, so a figure noted just
        // afterwards isn't skipped by the next request.
        var (figures, number) = metrics.After(figure);
        var news = new JObject
        {
            ["time"] = clock.GetUtcNow().ToUnixTimeMilliseconds(),
            ["events"] = happenings.After(happening),
            ["perMinute"] = happenings.PerMinute,
            ["metrics"] = figures,
            ["figure"] = number,
            ["totals"] = new JObject { ["players"] = long.Parse(database.Text($"select count(*) from players")!, null), ["errors"] = errors.Count },
        };
        lock (_told)
        {
            // Each call gets its own turn. If a page holds turn 41 and another page's call finds a
            // change in turn 42, the first page still gets it, since 42 > 41.
            _turn++;
            var orders = new JObject();
            // The lists are read within the lock, so that a later turn can't store older rows over
            // newer ones.
            foreach (var (name, rows) in Lists)
            {
                news[name] = Changed(name, rows, turn);
                var order = new JArray(rows.Select(static row => row["id"]));
                var text = order.ToString(Formatting.None);
                // A list that isn't known yet has a null text here, which differs even from the
                // "[]" of an empty list, so its first order is stored too.
                if (_orders.GetValueOrDefault(name).Text != text)
                    _orders[name] = (text, _turn);
                if (_orders[name].Turn > turn)
                    orders[name] = order;
            }
            news["orders"] = orders;
            news["turn"] = _turn;
        }
        return news;
    }

    private (string Name, List<JObject> Rows)[] Lists =>
    [
        ("counts", [.. happenings.Counts.Cast<JObject>()]),
        ("errors", [.. errors.All.Cast<JObject>()]),
        ("players", Players),
        ("calendar", Calendar),
        ("told", Told),
        ("messages", Messages),
    ];

    private List<JObject> Players
    {
        get
        {
            // A player can have several connections. For one who has none, the lookup gives an
            // empty sequence.
            var online = lines.Open.ToLookup(static line => line.Player);
            return database.Read($"select id, name, seen from players order by seen desc limit {MostPlayers}", row =>
                Describe(row.GetString(0), row.IsDBNull(1) ? "" : row.GetString(1), row.GetInt64(2) * 1000, online[row.GetString(0)]));
        }
    }

    /// <summary>
    /// An entry without an event stays in the list, with isRunning false and no times. As isRunning
    /// follows the clock, the row counts as changed when its start passes.
    /// </summary>
    private List<JObject> Calendar =>
        [
            .. calendar.All.OrderBy(static entry => entry.Type, StringComparer.OrdinalIgnoreCase)
                .ThenBy(static entry => entry.Name, StringComparer.Ordinal)
                .Select(entry => new JObject
                {
                    ["id"] = entry.Name, ["kind"] = entry.Type, ["isRunning"] = entry.Event?.Start <= clock.GetUtcNow(),
                    ["start"] = entry.Event?.Start.ToUnixTimeMilliseconds(), ["end"] = entry.Event?.End.ToUnixTimeMilliseconds(),
                })];

    /// <summary>
    /// The topic's name is part of the id, since two topics may count something under the same
    /// name.
    /// </summary>
    private List<JObject> Told =>
        [.. topics.OfType<CountedTopic>().SelectMany(static topic => topic.Counts.Select(count => (topic.Name, Count: count)))
            .OrderByDescending(static told => told.Count.Last).Select(static told => new JObject
            {
                ["id"] = $"{told.Name} {told.Count.Name}", ["name"] = told.Count.Name,
                ["count"] = told.Count.Count, ["last"] = told.Count.Last.ToUnixTimeMilliseconds(),
            })];

    private List<JObject> Messages => [.. journal.Last.Select(static note => new JObject
    {
        ["id"] = $"{note.Number}", ["time"] = note.Time.ToUnixTimeMilliseconds(),
        ["player"] = note.Player, ["isIncoming"] = note.IsIncoming, ["topic"] = note.What,
        ["length"] = note.Length, ["text"] = note.Text,
    })];

    private JObject Describe(string player, string name, long seen, IEnumerable<SocketLine> online) => new()
    {
        ["id"] = player,
        ["name"] = name,
        ["level"] = states.Level(player) + 1,
        ["seen"] = seen,
        ["lines"] = new JArray(online.Select(static line => line.Opened.ToUnixTimeMilliseconds())),
    };

    private JArray Changed(string name, List<JObject> rows, long turn)
    {
        var before = _told.GetValueOrDefault(name);
        // The new dictionary holds only the present rows, so a row that left and comes back counts
        // as changed. A row with the same text keeps its old turn and isn't sent again to pages
        // that have it.
        var now = _told[name] = [];
        foreach (var row in rows)
        {
            var (id, text) = ((string)row["id"]!, row.ToString(Formatting.None));
            now[id] = before != null && before.TryGetValue(id, out var told) && told.Text == text ? told : (text, _turn);
        }
        return [.. rows.Where(row => now[(string)row["id"]!].Turn > turn)];
    }
}
