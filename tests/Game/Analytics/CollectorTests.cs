/*
 * Sends events through the game's queue to a small HTTP server on the loopback address and checks
 * that they leave the queue only once they are accepted. Start builds a game on the temporary
 * folder of the test, and since the queue is kept there, a second game finds what the first one
 * couldn't deliver. The server notes each event it receives, whatever status it answers with.
 * Tests that need no network use Pipeline, which collects events right behind EventMaker.
 */
using System.IO.Compression;
using Core.Analytics;
using Core.QZCore.Analytics.AnalyticsWrapper;
using Modules.Core.Scripts.Stats;
using Nelvora.Engine.Devices;
using Nelvora.Engine.Hosting;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Tutorial;

namespace Nelvora.Game.Tests.Analytics;

/// <summary>The way of an analytics event from the game to its own collector.</summary>
public sealed class CollectorTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("nelvora").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>An error page that looks like a valid answer must not cost a hundred events.</summary>
    [Fact]
    public async Task EventsStayInTheQueueUntilTheServiceHasAcceptedThem()
    {
        // Declared before the games and therefore disposed after them, so the server is there as
        // long as a game may send.
        await using var service = new Collector { Status = 500 };
        using (var last = Start(service))
        {
            Report(last, "first");
            // Failed events are sent again together with new ones.
            last.Until(() => service.Names.Count == 2);
        }
        // Changed only after the first game has ended, so that game can't have had its event
        // accepted.
        service.Status = 200;
        using var game = Start(service);
        Assert.Equal(1, game.Get<QZLog>().Count);
        Report(game, "second");
        game.Until(() => game.Get<QZLog>().Count == 0);
        // "first" arrives three times: twice refused with status 500, and once more together with
        // "second" when the status is 200.
        Assert.Equal(["first", "first", "first", "second"], service.Names);
    }

    [Fact]
    public async Task EachCollectorGetsItsEventsEvenIfAnotherFails()
    {
        await using var service = new Collector();
        // Deaf throws for each event it gets. The other collector must be served nevertheless.
        using var game = Start(service, new Deaf());
        var analyticsEvent = game.Get<EventMaker>().CreateEvent("level_event").AddParam("nothing", null).AddParam("kind", DayOfWeek.Friday);
        analyticsEvent.Send(flushImmediately: true);
        // The same event is sent a second time, and yet only one may arrive.
        analyticsEvent.Send();
        game.Until(() => game.Get<QZLog>().Count == 0);
        Assert.Equal("level_event", Assert.Single(service.Names));
        var values = service.Values[0];
        // A null value arrives as an empty text and an enum value as its name.
        Assert.Equal(("", "Friday", "client"), ((string?)values["nothing"], (string?)values["kind"], (string?)values["written_by"]));
        Assert.EndsWith("_00000001", (string?)values["client_index"]);
    }

    /// <summary>
    /// With 25 entries, "paying_user" keeps its place right behind "a0". One more entry, and it has
    /// to make way for "a1". In both cases one entry fewer comes out than went in.
    /// </summary>
    [Theory]
    [InlineData(25, "a0 paying_user")]
    [InlineData(26, "a0 a1")]
    public void LessImportantParametersComeLast(int count, string firstTwo)
    {
        var map = new Dictionary<string, object?> { ["user_id"] = 1, ["a0"] = 1, ["paying_user"] = 1 };
        for (var i = 1; map.Count < count; i++)
            map[$"a{i}"] = i;
        var chosen = FirebaseAnalyticsWrapper.Chosen(map);
        Assert.Equal(firstTwo, string.Join(' ', chosen.Keys.Take(2)));
        Assert.Equal(count - 1, chosen.Count);
    }

    [Fact]
    public void ReportsOfATutorialIncludeThePlayer()
    {
        using var host = new GameHost();
        var pipeline = new Pipeline();
        var report = new SendAnalyticsTutorialComponent("lesson_done", true, new AnalyticsParameter("step", "2"));
        report.Receive(new AppCycleAnalyticsService(pipeline.Events, new OutsideSender().BeginSession()));
        report.SendAnalytics();
        // The entries are sorted in descending order, so the check doesn't depend on the order in
        // which they were added.
        Assert.Equal(
            "step:2;player:Mimi",
            string.Join(';', Assert.Single(pipeline.Sent).AsDictionary().Select(static entry => $"{entry.Key}:{entry.Value}").OrderDescending()));
    }

    /// <summary>
    /// The parameter tells that the connection is missing: it is "True" without a network and
    /// "False" with one.
    /// </summary>
    [Theory]
    [InlineData(Reachability.None, "True")]
    [InlineData(Reachability.LocalNetwork, "False")]
    public void AMissingConnectionIsReported(Reachability network, string connection)
    {
        using var host = new GameHost();
        host.Part<DeviceServices>().ForcedReachability = network;
        var pipeline = new Pipeline();
        new AppCycleAnalyticsService(pipeline.Events, new OutsideSender().BeginSession())
            .SendIsInternetActive(background: false);
        Assert.Equal(connection, Assert.Single(pipeline.Sent).AsDictionary()["connection"]);
    }

    private static void Report(NetworkFixture game, string name) => game.Get<EventMaker>().CreateEvent(name).Send(flushImmediately: true);

    /// <summary>
    /// The wrapper has to be initialized before a test reports anything, so no test creates the
    /// fixture directly.
    /// </summary>
    private NetworkFixture Start(Collector service, params IInstaller[] first)
    {
        var game = new NetworkFixture(service.Address, _folder, more: first);
        game.Get<QuillfenAnalyticsWrapper>().Initialize();
        return game;
    }

    private sealed class Pipeline : IAnalyticsWrapperSender, IAnalyticsEventDecorator
    {
        public List<IAnalyticsEvent> Sent { get; } = [];
        /// <summary>
        /// Each access makes a new EventMaker, but all of them send to this object and are
        /// decorated by it, so Sent holds the events of all.
        /// </summary>
        public EventMaker Events => new(this, this, new OutsideSender());
        public void SendEvent(IAnalyticsEvent analyticsEvent) => Sent.Add(analyticsEvent);
        public void DecorateEvent(IAnalyticsEvent analyticsEvent) => analyticsEvent.AddParam("player", "Mimi");
    }

    private sealed class Deaf : IAnalyticsWrapper, IInstaller
    {
        public AnalyticsSdkIdFlags IdFlag => AnalyticsSdkIdFlags.Default;
        public void SendEvent(IAnalyticsEvent analyticsEvent) => throw new IOException("not today");
        public void InstallBindings(Container container) => container.BindInstance<IAnalyticsWrapper>(this);
    }

    /// <summary>Answers each call with a JSON object, whatever the status.</summary>
    private sealed class Collector : IAsyncDisposable
    {
        private readonly System.Net.HttpListener _listener = new();
        private readonly Task _answering;

        public Collector()
        {
            // Port 0 lets the system choose a free port. The probe is disposed before the listener
            // starts, because both can't hold the same port.
            using (var probe = new System.Net.Sockets.TcpListener(System.Net.IPAddress.Loopback, 0))
            {
                probe.Start();
                // The closing slash is needed: HttpListener accepts only prefixes that end with
                // one.
                Address = new Uri($"http://127.0.0.1:{((System.Net.IPEndPoint)probe.LocalEndpoint).Port}/");
            }
            _listener.Prefixes.Add(Address.ToString());
            _listener.Start();
            _answering = Task.Run(Answer);
        }

        public Uri Address { get; }
        public int Status { get; set; } = 200;
        public List<JObject> Values { get; } = [];
        public List<string> Names { get; } = [];

        public async ValueTask DisposeAsync()
        {
            // Stopping makes the waiting GetContextAsync throw, which ends Answer. Awaiting the
            // task then also brings a failed assertion from Take into the test.
            _listener.Stop();
            await _answering;
        }

        private async Task Answer()
        {
            try
            {
                // The pattern matches any result, so the loop ends only by an exception.
                while (await _listener.GetContextAsync() is var call)
                {
                    // The events are noted before the answer goes out. When the game empties its
                    // queue after that answer, Names is therefore already complete. Other calls
                    // are answered but not noted.
                    if (call.Request.Url!.AbsolutePath == "/analytics" && call.Request.Headers["Content-Encoding"] == "gzip")
                        await Take(call.Request.InputStream);
                    call.Response.StatusCode = Status;
                    call.Response.OutputStream.Write("{\"code\":\"ok\"}"u8);
                    call.Response.Close();
                }
            }
            catch (Exception error) when (error is System.Net.HttpListenerException or ObjectDisposedException)
            {
                // The test has ended.
            }
        }

        private async Task Take(Stream packed)
        {
            using var reader = new StreamReader(new GZipStream(packed, CompressionMode.Decompress));
            // The first line of the text is no event and is skipped; each line after it is one.
            foreach (var line in (await reader.ReadToEndAsync()).Split('\n').Skip(1))
            {
                Assert.EndsWith("\"time\":\"\"}}", line);
                // A line ends with one brace more than its object needs. JObject.Parse would
                // refuse it, so the last one is cut off.
                var report = JObject.Parse(line[..^1]);
                Values.Add((JObject)report["msg"]!);
                Names.Add((string)report["event"]!);
            }
        }
    }
}
