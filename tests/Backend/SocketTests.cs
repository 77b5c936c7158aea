/*
 * Tests the socket protocol from end to end: message numbers and acknowledgements, repeated
 * requests, sessions, refused frames, stored states and the levels that are sent. Before the
 * server starts, it gets a clock that a test can move on and the Echo topic. The tests send
 * through a TestDevice, then check the frames that come back or Echo's Heard, which shows what the
 * server really carried out and how often. A message's number and its request id are separate:
 * each is tested as a guard against doing things twice.
 */
using System.Net.WebSockets;
using Microsoft.Extensions.DependencyInjection;
using Nelvora.Backend.Sockets;
using Nelvora.Backend.Storage;
using Nelvora.Backend.Topics;
using Nelvora.Backend.Watching;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Tests;

public sealed class SocketTests : IAsyncLifetime
{
    private readonly TestServer _server = new();
    private readonly Calendar _calendar = new();
    private readonly Echo _echo = new();

    public Task InitializeAsync()
    {
        _server.Clock = _calendar;
        // Hands over the same instance whenever it runs, so Heard goes on growing when a test
        // restarts the server.
        _server.More = services => services.AddSingleton<Topic>(_echo);
        return _server.Start();
    }

    public async Task DisposeAsync() => await _server.DisposeAsync();

    [Fact(Timeout = 600_000)]
    public async Task EachMessageArrivesOnceAndInOrderHoweverOftenTheLineBreaks()
    {
        // Each round sends 1000 / 100 = 10 messages, so rounds 0 to 99 send them all. Round 100
        // sends nothing new and only listens.
        const int Messages = 1000, Cuts = 100;
        using var device = new TestDevice(_server, (await _server.LogIn()).Token);
        // The fixed seed gives the same listening lengths on every run.
        var (random, heard, sent) = (new Random(7), new List<int>(), 0);
        for (var cut = 0; cut <= Cuts; cut++)
        {
            // Halfway through, the server restarts: message numbers and undelivered messages have
            // to outlast it.
            if (cut == Cuts / 2)
            {
                await _server.Stop();
                await _server.Start();
            }
            await device.Connect();
            for (var i = 0; i < Messages / Cuts && sent < Messages; i++)
                await device.Send("echo", "say", new JObject { ["number"] = sent++ });
            // Earlier rounds read 0 to 29 frames, so the line may break before any acknowledgement
            // is read. The last one reads on until heard has 1000 entries, repeats included, and
            // nothing is left unacknowledged.
            var listening = cut == Cuts ? int.MaxValue : random.Next(30);
            while (listening-- > 0 && (heard.Count < Messages || !device.HasAllAcknowledged))
            {
                var frame = await device.ReceiveAny();
                // A heartbeat ends an earlier round before its count is used up, but not the last
                // one, which has to read on.
                if ((string)frame["topic"]! == "echo")
                    heard.Add((int)frame["payload"]!["number"]!);
                else if (cut < Cuts && (string)frame["topic"]! == "heartbeat")
                    break;
            }
            device.Cut();
        }
        // The topic must have done each message exactly once, so repeats aren't allowed here,
        // unlike below.
        Assert.Equal(Enumerable.Range(0, Messages), _echo.Heard);
        // After a broken connection, messages may be sent again, but none may be missing.
        Assert.Equal(Enumerable.Range(0, Messages), heard.Distinct());
    }

    [Fact]
    public async Task ARequestIsDoneOnceAndAnsweredEachTime()
    {
        using var device = await Online();
        await device.Send("echo", "say", new JObject { ["number"] = 1 }, "request");
        // This has a message number of its own, 2, so only the request id shows that it is a
        // repeat.
        await device.Send("echo", "say", new JObject { ["number"] = 1 }, "request");
        var replies = new List<JObject>();
        // Echo also pushes the number under its own topic; such frames are passed over.
        while (replies.Count < 2)
        {
            if (await device.Receive() is var frame && (string)frame["topic"]! == "replies")
                replies.Add(frame);
        }
        Assert.All(replies, reply => Assert.Equal(("request", 1), ((string)reply["id"]!, (int)reply["payload"]!)));
        Assert.Single(_echo.Heard);
    }

    /// <summary>After an error, the device repeats its unanswered requests in a new session.</summary>
    [Theory]
    [InlineData("the same")]
    [InlineData("a new one")]
    public async Task ConfirmedMessagesAreDeleted_ExceptForTheLastRequests(string next)
    {
        const int Letters = 1000;
        var (_, token) = await _server.LogIn();
        using (var device = new TestDevice(_server, token, "the same"))
        {
            await device.Connect();
            for (var number = 1; number <= Letters; number++)
                await device.Send("echo", "say", new JObject { ["number"] = number }, $"{number}");
            // If the device left earlier, some messages would still count as undelivered, and the
            // number of answers below would mean nothing.
            while (!device.HasAllAcknowledged)
                await device.ReceiveAny();
        }
        // In the same session, numbers go on: after 1000 comes 1001. A session the server doesn't
        // know begins with 1.
        using var again = new TestDevice(_server, token, next) { Number = next == "the same" ? Letters : 0 };
        await again.Connect();
        // Repeats the last request under its old id, "1000". The answer has to come from what was
        // stored, since Heard must stay at 1000 entries.
        await again.Send("echo", "say", new JObject { ["number"] = Letters }, $"{Letters}");
        Assert.Equal($"{Letters}", (string?)(await again.Receive())["id"]);
        Assert.Equal(Letters, _echo.Heard.Count);
        // Old answers have to go, but not all: at least one is needed for the repeat above, and at
        // most 1000 / 5 = 200 may be left.
        Assert.InRange(int.Parse(_server.Get<Database>().Text($"select count(*) from answers")!), 1, Letters / 5);
    }

    [Fact]
    public async Task ARefusedRequestIsAnsweredToo()
    {
        using var device = await Online();
        // The payload is a bare number, in which Echo can't look up a field. The request still
        // gets its reply, and the error message follows it.
        await device.Send("echo", "say", 3, "request");
        Assert.Equal("request", (string?)(await device.Receive())["id"]);
        Assert.Equal("backend-errors", (string)(await device.Receive())["topic"]!);
    }

    /// <summary>It didn't hear that its message had arrived. Meanwhile, others were here.</summary>
    [Fact]
    public async Task AMessageIsDoneOnceEvenIfItsDeviceReturnsAfterMonths()
    {
        // Registers once and logs in twice, so that both visits are the same player's, though the
        // second is 90 days later.
        var registration = await _server.Register();
        for (var visit = 0; visit < 2; visit++)
        {
            // A new TestDevice counts from 1 again. In the same session, the second visit's
            // message is thus a repeat of the first one's, number 1.
            using var device = new TestDevice(_server, (await _server.LogIn(registration)).Token, "tablet");
            await device.Connect();
            await device.Send("echo", "say", new JObject { ["number"] = 1 });
            await device.Receive();
            _calendar.Passed += TimeSpan.FromDays(90);
            // Another player connects after the leap in time, so the server has dealt with a newer
            // session before the first device returns.
            using var other = await Online();
        }
        Assert.Equal([1], _echo.Heard);
    }

    /// <summary>The device's unsent messages of the other session would have the next number.</summary>
    [Fact]
    public async Task ASessionThatWasAnothersBeginsAnew()
    {
        // Two players use the same session id, as if they shared one tablet.
        using var child = new TestDevice(_server, (await _server.LogIn()).Token, "tablet");
        using var papa = new TestDevice(_server, (await _server.LogIn()).Token, "tablet");
        await child.Connect();
        await child.Send("echo", "say", new JObject { ["number"] = 1 });
        await child.Receive();
        // The session is still the child's, and the server has received its message 1.
        Assert.Equal(1, await Resume(child));
        await papa.Connect();
        // The father has taken over the session in between, so the server may no longer claim to
        // know the child's message 1.
        Assert.Equal(0, await Resume(child));

        // The device was open before, so it asks to resume its session. The first frame then tells
        // the number of the last message the server has: 1 after one message, 0 if the session
        // began anew.
        static async Task<int> Resume(TestDevice device)
        {
            device.Cut();
            await device.Connect();
            return (int)(await device.ReceiveAny())["payload"]!["MessageIndex"]!;
        }
    }

    [Fact]
    public async Task ADeletedPlayerIsDisconnected()
    {
        var (player, token) = await _server.LogIn();
        using var device = new TestDevice(_server, token);
        await device.Connect();
        await _server.Ask(HttpMethod.Delete, $"cheats-api/users/{player}/user", token);
        // The token was valid when the connection was made. The deletion must still end it, and
        // this message must not reach the topic.
        await device.Send("echo", "say", new JObject { ["number"] = 1 });
        await Assert.ThrowsAsync<WebSocketException>(device.Receive);
        Assert.Empty(_echo.Heard);
    }

    [Fact]
    public async Task MessagesAfterALostOneWaitForIt()
    {
        using var device = await Online();
        var first = await device.Send("echo", "say", new JObject { ["number"] = 1 });
        // In the text, only the message number is a quoted "1"; the payload's number has no quotes
        // and stays. SendText doesn't count, so the server sees 1, then 3, and misses 2.
        await device.SendText(first.Replace("\"1\"", "\"3\""));
        // Reads whatever still comes until the connection ends. Had message 3 been done, Heard
        // would have a second 1.
        await Assert.ThrowsAsync<WebSocketException>(async () =>
        {
            while (true)
                await device.Receive();
        });
        Assert.Equal([1], _echo.Heard);
    }

    [Theory]
    [InlineData("[1,")]
    [InlineData("{\"topic\":\"echo\"}")]
    [InlineData("{\"topic\":{},\"metadata\":{\"msg_index\":\"1\"}}")]
    [InlineData("{\"topic\":\"echo\",\"payload\":3,\"metadata\":{\"msg_index\":\"1\"}}")]
    [InlineData(
        "{\"topic\":\"levelProgression\",\"action\":\"getProgression\",\"payload\":{\"progressionsLevel\":[1]},\"metadata\":{\"msg_index\":\"1\"}}")]
    public async Task AMalformedFrameIsRefusedAndTheConnectionStays(string text)
    {
        using var device = await Online();
        await device.SendText(text);
        Assert.Equal("backend-errors", (string)(await device.Receive())["topic"]!);
        // SendText leaves Number at 0, so the next two messages are numbered 1 and 2. If the
        // refused frame has used up number 1, the first of them may count as a repeat; the second
        // still has to get through.
        await device.SendText(text);
        await device.Send("echo", "say", new JObject { ["number"] = 1 });
        await device.Send("echo", "say", new JObject { ["number"] = 2 });
        while ((string)(await device.Receive())["topic"]! != "echo") { }
    }

    [Fact]
    public async Task AnOversizedFrameAndAWrongTokenAreTurnedAway()
    {
        using (var device = await Online())
        {
            // One byte more than 4 MiB, as each letter is one byte in UTF-8. TestDevice puts the
            // close status in its exception's text, where the next line looks for it.
            await device.SendText(new string('a', (4 << 20) + 1));
            Assert.Contains("MessageTooBig", (await Assert.ThrowsAsync<WebSocketException>(device.Receive)).Message);
        }
        using var stranger = new TestDevice(_server, "player.device.signature");
        Assert.Contains("401", (await Assert.ThrowsAsync<WebSocketException>(stranger.Connect)).Message);
        // Online returns only after a first message, so this shows that the server still serves
        // others.
        using var next = await Online();
    }

    [Fact]
    public async Task StatesComeBackAsTheyWereGivenAndOlderOnesAreRefused()
    {
        // Newtonsoft.Json turns strings like this into dates by default, and writing them again
        // could change the offset or the digits. The name must come back letter by letter.
        const string AlmostADate = "2027-01-01T09:30:00.000+05:30";
        using var device = await Online();
        var payload = await Put(new { version = 3, level = 5, name = AlmostADate });
        Assert.Empty(payload["Failed"]!);
        // Version 3 with level 5 is stored. The first has a higher level but an older version, the
        // second a newer version but a lower level; either is reason enough to refuse.
        foreach (var older in new[] { new { version = 2, level = 8 }, new { version = 9, level = 4 } })
            Assert.Equal("level", (string)(await Put(older))["Failed"]![0]!["ns"]!);

        // Doesn't wait for an answer, since this may repeat an older message.
        await device.Send("requestsAggregator", "putStates", JObject.FromObject(new { states = new { level = new { version = 3, level = 9 } } }));
        await device.Send("requestsAggregator", "getStates", JObject.FromObject(new { nses = new[] { "level", "other" } }), "get");
        payload = (await device.Receive())["payload"]!;
        // Level 9 came with version 3, the one already stored, so level 5 stays.
        Assert.Equal((5, AlmostADate), ((int)payload["states"]!["level"]!["level"]!, (string?)payload["states"]!["level"]!["name"]));
        // A state that was never stored is listed as failed, without spoiling the answer for the
        // others.
        Assert.Equal(("other", 404), ((string)payload["Failed"]![0]!["ns"]!, (int)payload["Failed"]![0]!["Error"]!["Status"]!));

        // The parameter's name becomes the key in the JSON, so renaming it would store another
        // state.
        async Task<JToken> Put(object level)
        {
            await device.Send("requestsAggregator", "putStates", JObject.FromObject(new { states = new { level } }), Guid.NewGuid().ToString());
            return (await device.Receive())["payload"]!;
        }
    }

    /// <summary>A device that doesn't know the other's changes would undo them, no matter how often it has saved its own.</summary>
    [Fact]
    public async Task OnlyTheDeviceThatFetchedTheStatesLastCanChangeThem()
    {
        using var phone = new TestDevice(_server, (await _server.LogIn(socialName: "Anna")).Token);
        using var tablet = new TestDevice(_server, (await _server.LogIn(socialName: "Anna")).Token);
        await phone.Connect();
        await tablet.Connect();
        await Ask(phone, "getStates", """{"nses":["storeCoin"]}""");
        Assert.Empty(await Put(phone, 1));
        await Ask(tablet, "getStates", """{"nses":["storeCoin"]}""");
        Assert.Empty(await Put(tablet, 2));
        // The tablet has fetched since, so the phone is refused even with a much higher version.
        Assert.Equal(423, (int)(await Put(phone, 9))[0]!["Error"]!["Status"]!);
        await Ask(phone, "getStates", """{"nses":["storeCoin"]}""");
        Assert.Empty(await Put(phone, 3));
        Assert.NotEmpty(await Put(tablet, 9));
        // The phone knows only its first turn, since the answer to its last request came too late.
        Assert.NotEmpty(await Put(phone, 9, """, "turn": 1"""));
        // The states were fetched three times: by the phone, the tablet and the phone again. So
        // turn 3 is the current one and turn 1 is outdated. Version 4 is accepted, since the
        // refused 9 was not stored.
        Assert.Empty(await Put(phone, 4, """, "turn": 3"""));

        // The turn is pasted in after the states as raw JSON, so it has to begin with a comma.
        static Task<JToken> Put(TestDevice device, int version, string turn = "") =>
            Ask(device, "putStates", $$"""{ "states": { "storeCoin": { "version": {{version}} } }{{turn}} }""");

        static async Task<JToken> Ask(TestDevice device, string action, string payload)
        {
            await device.Send("requestsAggregator", action, JObject.Parse(payload), $"{Guid.NewGuid()}");
            // The list of refused states; it is empty if all were stored.
            return (await device.Receive())["payload"]!["Failed"]!;
        }
    }

    [Fact]
    public async Task ABrokenCalendarCostsNobodyHisLevels()
    {
        var content = Directory.CreateTempSubdirectory("content").FullName;
        Directory.CreateDirectory(Path.Combine(content, "events"));
        File.WriteAllText(Path.Combine(content, "events", "broken.json"), "{");
        // The inner block shuts the server down before its content folder is deleted.
        await using (var server = new TestServer { Content = content })
        {
            await server.Start();
            var (player, token) = await server.LogIn();
            using var device = new TestDevice(server, token);
            await device.Connect();
            await device.Send(
                "requestsAggregator", "putStates",
                JObject.FromObject(new { states = new { level = new { version = 3, level = 7 } } }), "put");
            Assert.Empty((await device.Receive())["payload"]!["Failed"]!);
            Assert.Equal(7, server.Get<StateShelf>().Level(player));
            // The broken file must be reported, not just passed over.
            Assert.NotEmpty(server.Get<ErrorBook>().All);
        }
        Directory.Delete(content, recursive: true);
    }

    [Fact]
    public async Task AClientThatNeverReadsIsDisconnectedBeforeTheMemoryIsFull()
    {
        var (player, token) = await _server.LogIn();
        using var device = await TestDevice.Online(_server, token);
        var lines = _server.Get<SocketLines>();
        var pushed = 0;
        // The device reads nothing more after Online. Each letter has 1,048,576 characters, and
        // pushed counts those accepted before Push returns false. A server that takes everything
        // stops at 100, outside the range below.
        for (var letter = new string('a', 1 << 20); pushed < 100 && lines.Push(player, new Frame("long", letter)); pushed++)
            await Task.Delay(10);
        Assert.InRange(pushed, 10, 40);
    }

    [Fact]
    public async Task TheNextLevelsAreSent()
    {
        using var device = await Online();
        await device.Send(
            "levelProgression",
            "getProgression",
            JObject.Parse("""{"progressionsLevel":[{"progressionType":"regular","levelIndex":58}]}"""));
        var levels = (await device.Receive())["payload"]!["progressionLevels"]!;
        Assert.Equal([58, 59, 60], levels.Take(3).Select(level => (int)level["levelIndex"]!));
        // Indexes count from 0 and level names from 1, so index 58 is Level_59. After Level_60,
        // the boards go on with Level_11.
        Assert.Equal(
            ["Level_59", "Level_60", "Level_11"],
            levels.Take(3).Select(level => (string)level.SelectToken("uniqTileBoardModels[0].levelId")!));
        Assert.All(levels, level => Assert.True((int)level.SelectToken("uniqTileBoardModels[0].duration")! > 0));
    }

    /// <summary>Several levels may have been won without a connection. Masters win rounds instead of levels.</summary>
    [Fact]
    public async Task FurtherLevelsAreSentWithEveryTenthWin()
    {
        using var device = await Online();
        var lists = new List<(int Level, int Round)>();
        // Index numbers the steps from 0, which gives each state a newer version. Lists are due
        // when a ten is reached or passed: 9 to 11, 12 to 20, and round 9 to 10. Staying at 20
        // brings none.
        foreach (var (version, (level, round)) in new[] { (9, -1), (11, -1), (12, -1), (20, -1), (20, -1), (20, 9), (20, 10) }.Index())
        {
            await device.Send(
                "requestsAggregator", "putStates",
                JObject.FromObject(new { states = new { level = new { version, level, egtLevel = round } } }), $"{version}");
            // Reads up to the answer to putStates, the frame with Failed. Lists have to come
            // before it to be counted for this step.
            while (await device.Receive() is var frame && frame.SelectToken("payload.Failed") == null)
            {
                if ((string?)frame["topic"] == "levelProgression")
                    lists.Add((First(frame, "progressionLevels"), First(frame, "nelvoMasterLevels")));
            }
        }
        Assert.Equal([(11, 0), (20, 0), (20, 10)], lists);

        static int First(JObject frame, string list) => (int)frame.SelectToken($"payload.{list}[0].levelIndex")!;
    }

    /// <summary>
    /// Logs in as a new player with each call.
    /// </summary>
    private async Task<TestDevice> Online() => await TestDevice.Online(_server, (await _server.LogIn()).Token);

    /// <summary>Remembers the numbers it receives, and sends them back.</summary>
    private sealed class Echo : Topic
    {
        /// <summary>
        /// Filled by the server while it handles a message, so tests look at it only after a frame
        /// or a closed connection shows that this is over.
        /// </summary>
        public List<int> Heard { get; } = [];

        public override string Name => "echo";

        public override void Receive(Call call)
        {
            // Comes first on purpose: if the payload has no number, this throws, and nothing is
            // remembered, pushed or answered.
            Heard.Add((int)call.Payload["number"]!);
            call.Push(Name, call.Payload);
            call.Reply(call.Payload["number"]!);
        }
    }
}
