/*
 * Checks what the server's watch page tells about the events, errors and metrics that a game
 * sends. Each test posts its data through TestServer, reads "watch" and compares names, counts and
 * order. Event batches begin with the Device line, which is not counted itself.
 */
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Tests;

public sealed class WatchTests : IAsyncLifetime
{
    private readonly TestServer _server = new();

    public Task InitializeAsync() => _server.Start();
    public async Task DisposeAsync() => await _server.DisposeAsync();

    /// <summary>The answer was lost, or the game was killed before it could save it. The repeated event has a new number.</summary>
    [Fact]
    public async Task AnEventThatComesAgainCountsOnce()
    {
        var first = Report("level_event", """{"client_time":1000,"client_index":"1","level":4}""");
        // Both events have the same time and differ in their level, so they must count as two.
        await _server.PostLines("analytics", $"{Device}\n{first}\n{Report("level_event", """{"client_time":1000,"client_index":"2","level":5}""")}");
        // The repeat arrives after a restart, so it can be recognised only by what was saved in
        // the data folder.
        await _server.Stop();
        await _server.Start();
        // Only the quoted index changes from 1 to 7, so the index can't be what makes an event
        // new. The unreadable last line must not spoil the rest of the batch.
        await _server.PostLines("analytics", $"{Device}\n{first.Replace("\"1\"", "\"7\"")}\n{Report("spent", """{"client_time":1001}""")}\nnonsense");
        var told = (await _server.Ask(HttpMethod.Get, "watch")).Body;
        Assert.Equal(["level_event 2", "spent 1"], told["counts"]!.Select(static count => $"{count["name"]} {count["count"]}"));
        // The newest event comes first.
        Assert.Equal(["spent", "level_event", "level_event"], told["events"]!.Select(static one => (string)one["name"]!));
    }

    [Fact]
    public async Task EqualErrorsAreOneAndFiguresHaveTheirKinds()
    {
        foreach (var time in new[] { 5.0, 9.0 })
        {
            var text = new JObject { ["msg"] = "it broke", ["errorHash"] = "a", ["severity"] = "Error" };
            var entry = new JObject { ["timestamp"] = time, ["severity"] = 5, ["category"] = "Global", ["text"] = text };
            await _server.Ask(HttpMethod.Post, "api/v1/logger", null, new JObject { ["logEntries"] = new JArray(entry) }.ToString());
        }
        // A line holds a name, a value and pairs of keys and values split by "<>". The "type" is
        // shown as the kind, while "os" is not. A value that is no number drops its line.
        await _server.PostLines("api/v1/metric", "client_memory|12.5|os<>android<>type<>heap<>\nclient_memory|7|type<>total<>\nbroken|x|\n");
        var told = (await _server.Ask(HttpMethod.Get, "watch")).Body;
        // The two reports share one hash, so they become one error with count 2 and the later
        // time, 9. The check depends on the order of the properties.
        Assert.Equal(
            "Global it broke 2 9",
            string.Join(
                ' ',
                Assert.Single(told["errors"]!)
                    .Values<JProperty>()
                    .Take(5)
                    .Where(static part => part!.Name != "severity")
                    .Select(static part => part!.Value)));
        Assert.Equal(
            ["client_memory heap 12.5", "client_memory total 7"],
            told["metrics"]!.Select(static one => $"{one["name"]} {one["values"]![0]}"));
    }

    /// <summary>There are more events than are kept. A reader who knows them all gets only the next ones.</summary>
    [Fact]
    public async Task AnHourIsCountedCompletelyAndSentOnce()
    {
        var now = TimeProvider.System.GetUtcNow().ToUnixTimeMilliseconds();
        // The levels differ, or all these events would be taken for repeats of one. The current
        // time puts them into the hour that is counted by minute.
        var events = Enumerable.Range(0, 5200).Select(i => Report("level_event", $$"""{"client_time":{{now}},"level":{{i}}}"""));
        await _server.PostLines("analytics", string.Join('\n', events.Prepend(Device)));
        var told = (await _server.Ask(HttpMethod.Get, "watch")).Body;
        Assert.Equal(5200, told["perMinute"]!.Sum(static count => (int)count));
        await _server.PostLines("analytics", $"{Device}\n{Report("spent", """{"client_time":1001}""")}");
        // The reader hands back the number of the newest event, the figure and the turn it was
        // told. The 5200 older events must then be missing from the counts, too.
        told = (await _server.Ask(HttpMethod.Get, $"watch?event={told["events"]![0]!["number"]}&figure={told["figure"]}&turn={told["turn"]}")).Body;
        Assert.Equal(("spent", "spent"), ((string?)told["events"]!.Single()["name"], (string?)told["counts"]!.Single()["name"]));
        Assert.Empty(told["calendar"]!);
    }

    private const string Device = """{"event":"device_info","msg":{"os":"Android"}}""";

    /// <summary>The text as the game writes it, with one brace too many.</summary>
    private static string Report(string name, string values) => $$"""{"event":"{{name}}","msg":{{values}},"time":""}""" + "}";
}
