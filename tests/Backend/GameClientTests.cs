/*
 * Runs the game's client services against a TestServer in the same process and checks what reaches
 * the server's Heard topic. A test starts the server, builds a NetworkFixture, logs in and opens
 * the socket through Connect, sends words, and waits with Until for a state of the game or the
 * server. The fixture is disposed before the last stop of the server. Fixtures of one test share a
 * folder, so a later game finds what an earlier one stored, and the one Heard object collects
 * words over server restarts.
 */
using Core.Analytics;
using Core.BackendEnvironments;
using Core.MetricsNS;
using Core.Signal;
using Microsoft.Extensions.DependencyInjection;
using Nelvora.Backend.Sockets;
using Nelvora.Backend.Topics;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.Network;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.States;
using RealtimeNotification.Runtime;
using RealtimeNotification.Runtime.Connection;
using RealtimeNotification.Runtime.DeliveryGuarantee;
using RealtimeNotification.Runtime.OfflineBuffer;
using RealtimeNotification.Runtime.Signals;
using RealtimeNotification.Runtime.WebsocketRequests;

namespace Nelvora.Backend.Tests;

/// <summary>Tests the game's own client with the real server.</summary>
public sealed class GameClientTests : IDisposable
{
    /// <summary>
    /// Builds a new dictionary at each access, so a test can add toggles to its own copy without
    /// changing another's.
    /// </summary>
    private static Dictionary<string, bool> LiveLine => new() { ["enable_web_socket"] = true, ["enable_offline_buffer_v2"] = true };

    /// <summary>
    /// xUnit creates an instance of the class for each test case, so games share this folder only
    /// within one case.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("nelvora-client").FullName;
    private readonly TestServer _server = new() { Clock = FrameTime.Current };
    private readonly Heard _heard = new();
    /// <summary>
    /// Stays null until the factory in the constructor has run, so tests read it only once a game
    /// has connected.
    /// </summary>
    private SocketLines _lines = null!;

    /// <summary>
    /// The factory returns the same Heard each time it runs but takes SocketLines from the provider
    /// at hand. Words heard before a restart are therefore kept, while the lines belong to the
    /// services that asked last.
    /// </summary>
    public GameClientTests() => _server.More = services => services.AddSingleton<Topic>(provider =>
    {
        _lines = provider.GetRequiredService<SocketLines>();
        return _heard;
    });

    /// <summary>
    /// Looked up at each use instead of being kept in a field, because a test may restart the
    /// server before it reads the counts. Single throws unless exactly one such topic is
    /// registered.
    /// </summary>
    private ClientEvents Events => _server.Get<IEnumerable<Topic>>().OfType<ClientEvents>().Single();

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>Runs on another thread, since the game's thread is needed for its frames.</summary>
    private static void Do(Func<Task> work) => Task.Run(work).GetAwaiter().GetResult();

    [Fact]
    public void MessagesSentWhileTheServerIsDownArriveOnce()
    {
        Do(_server.Start);
        using (var game = new NetworkFixture(_server.Address, _folder, LiveLine))
        {
            var socket = Connect(game);
            Do(_server.Stop);
            // The client must have noticed the loss first. Otherwise the words could be given to a
            // socket that still counts as open, and nothing would be sent while offline.
            game.Until(() => !socket.IsOpen);
            foreach (var word in (string[])["one", "two", "three"])
                game.Get<IWebsocketRequestService>().Send(_heard.Name, word, new { });
            var heardWhenAcknowledged = 0;
            // A later signal overwrites the count of an earlier one. The 3 asserted below means
            // that the last signal came when the server had already heard all three words.
            SignalBus.Get<AllAcknowledgedSignal>().Subscribe(() => heardWhenAcknowledged = _heard.Words.Count);
            Do(_server.Start);
            game.Until(() => _heard.Words.Count >= 3);
            // A message can be heard before its confirmation is back, so the test also waits for
            // the buffer to empty. A word sent twice would make the list longer than three and
            // fail the comparison.
            game.Until(() => !game.Get<IWebSocketDeliveryGuaranteeService>().GetBuffer().Any());
            Assert.Equal(["one", "two", "three"], _heard.Words);
            Assert.Equal(3, heardWhenAcknowledged);
        }
        Do(_server.Stop);
    }

    [Fact]
    public void AThousandQuestionsSurviveAHundredBrokenLines()
    {
        Do(_server.Start);
        // The fixed seed gives the same pauses in every run.
        var (random, replies) = (new Random(7), new List<Task<WebsocketRequestResult<Said>>>());
        using (var game = new NetworkFixture(_server.Address, _folder, LiveLine, new() { ["web_socket_next_connection_timeout"] = "0" }))
        {
            var socket = Connect(game);
            var requests = game.Get<IWebsocketRequestService>();
            for (var cut = 0; cut < 100; cut++)
            {
                // The number of replies so far is read before the new one is added, so the words
                // run from "0" to "999" over 100 rounds of ten.
                for (var i = 0; i < 10; i++)
                    replies.Add(requests.Request<Said>(_heard.Name, $"{replies.Count}", new { }, timeout: 60, retryCount: 1));
                // Next(4) gives 0 to 3, so the line is cut after 0 to 3 sixtieths of a second, at
                // differing points of sending and answering.
                game.Host.Run(random.Next(4) / 60f);
                // The game may know of the connection before the server does.
                game.Until(() => _lines.Open.Any(static line => !line.IsCut));
                _lines.Cut();
                // Both waits are needed: right after the cut, IsOpen may still be true for the
                // broken line, and the next round would start on it.
                game.Until(() => !socket.IsOpen);
                game.Until(() => socket.IsOpen);
            }
            var all = game.Complete(Task.WhenAll(replies));
            // Compares the whole sequence, so a lost, repeated or reordered question fails. The
            // next line pairs each reply with its own question; a failed one would have null as
            // its word.
            Assert.Equal(Enumerable.Range(0, 1000).Select(number => $"{number}"), _heard.Words);
            Assert.Equal(_heard.Words, all.Select(reply => reply.Data?.Word));
        }
        Do(_server.Stop);
    }

    /// <summary>
    /// After an error, the game begins a new session. The messages just before and after the wrong one arrive all the same, each once.
    /// </summary>
    [Fact]
    public void AnErrorOfTheServerCostsOnlyItsOwnMessage()
    {
        Do(_server.Start);
        // Gives "before 0", "after 0", "before 1" and so on, 200 words in all. Chunk(2) below
        // turns them back into one pair for each round.
        var words = Enumerable.Range(0, 100).SelectMany(static round => new[] { $"before {round}", $"after {round}" }).ToList();
        using (var game = new NetworkFixture(
            _server.Address, _folder, LiveLine, new() { ["web_socket_next_connection_timeout"] = "0" }, new With<BackendErrorHandler>()))
        {
            Connect(game);
            foreach (var (round, pair) in words.Chunk(2).Index())
            {
                // Heard throws on the middle word before it writes anything down, so only the two
                // outer words are expected.
                foreach (var word in (string[])[pair[0], Heard.Nonsense, pair[1]])
                    game.Get<IWebsocketRequestService>().Send(_heard.Name, word, new { });
                // The remainder is taken first: round 10 gives 2 / 60, so the pauses go from 0 to
                // 7 sixtieths of a second.
                game.Host.Run(round % 8 / 60f);
            }
            game.Until(() => _heard.Words.Count >= words.Count && !game.Get<IWebSocketDeliveryGuaranteeService>().GetBuffer().Any());
        }
        Do(_server.Stop);
        // The former connection may still be read while the next one is open.
        Assert.Equal(words.Order(), _heard.Words.Order());
    }

    /// <summary>The server has stored messages of the session that it never confirmed to the game.</summary>
    [Fact]
    public void ASessionContinuesAfterItsFirstConnectionBrokeUnnoticed()
    {
        Do(_server.Start);
        using (var line = new BadLine(_server.Address) { IsDeaf = true })
        using (var game = new NetworkFixture(line.Address, _folder, LiveLine, new() { ["web_socket_next_connection_timeout"] = "0" }))
        {
            var socket = Connect(game);
            // The session is noted before the break, to be compared with that of the next
            // connection. Single also requires that just one line is open.
            var (session, requests) = (_lines.Open.Single().Session, game.Get<IWebsocketRequestService>());
            requests.Send(_heard.Name, "one", new { });
            game.Until(() => _heard.Words.Count == 1);
            line.Cut();
            game.Until(() => !socket.IsOpen);
            // Changed only after the client has seen the break, so the first connection stays deaf
            // to its end.
            line.IsDeaf = false;
            Assert.Equal("two", game.Complete(requests.Request<Said>(_heard.Name, "two", new { })).Data?.Word);
            // Equal sessions show that the client resumed the old one on its new connection
            // instead of beginning another.
            Assert.Equal(session, _lines.Open.Single().Session);
        }
        Do(_server.Stop);
    }

    /// <summary>During two runs, the server is only there for the login.</summary>
    [Theory]
    [InlineData("", false, "heard", "gift next later0 later1")]
    [InlineData("first", false, "heard", "first gift next later0 later1")]
    [InlineData("first", true, "heard", "first gift next later0 later1")]
    [InlineData("first", false, "", "first later0 later1")]
    public void UnsentMessagesArriveOnceAtALaterStart(string before, bool isSessionNew, string whitelist, string expected)
    {
        // In the second case, "first" is sent with the server up, then "gift" and "next" are each
        // said in a run whose server has gone. The whitelist names the topic "heard", so the later
        // runs deliver both. With an empty whitelist they are lost, and only "first later0 later1"
        // is heard.
        Do(_server.Start);
        Play("gift", game =>
        {
            if (before.Length > 0)
                Say(game, before);
            // "first" must be confirmed before the server stops, or it would be one more unsent
            // message.
            game.Until(() => !game.Get<IWebSocketDeliveryGuaranteeService>().GetBuffer().Any());
            Do(_server.Stop);
            // The reset comes after the server is gone and before "gift" is said, so the gift is
            // the first message after it.
            if (isSessionNew)
                SignalBus.Get<WebSocketResetSessionSignal>().Invoke("backendError");
        });
        Do(_server.Start);
        Play("next", _ => Do(_server.Stop));
        Do(_server.Start);
        // The second start shows that messages delivered at the first aren't sent again.
        for (var start = 0; start < 2; start++)
            Play($"later{start}");
        Do(_server.Stop);
        Assert.Equal(expected, string.Join(' ', _heard.Words));

        // Each call is a new game over the same folder. The server is taken away after the login,
        // which needs it, and before the run's own word is said.
        void Play(string word, Action<NetworkFixture>? loseServer = null)
        {
            using var game = new NetworkFixture(_server.Address, _folder, LiveLine, new() { ["offline_buffer_whitelist"] = whitelist });
            LogIn(game);
            SignalBus.Get<OnProfileFetchedSignal>().Invoke();
            loseServer?.Invoke(game);
            game.Get<IWebSocketConnectionService>().OpenConnection();
            // The expected text has the stored words before "later0", so a run that keeps its
            // server waits until the offline buffer allows sending before it says its own.
            if (loseServer == null)
                game.Until(game.Get<IOfflineBufferProvider>().CanSendMessage);
            Say(game, word);
            // Without a server the condition is true at once, as nobody can hear the word.
            game.Until(() => loseServer != null || _heard.Words.Contains(word));
            // Gives the game more time before it ends, so a word sent twice would still show up.
            game.Host.Run(5);
        }

        void Say(NetworkFixture game, string word)
        {
            // Needed for the word said before the server is lost, since Play opens the connection
            // only afterwards.
            game.Get<IWebSocketConnectionService>().OpenConnection();
            game.Get<IWebsocketRequestService>().Send(_heard.Name, word, new { });
        }
    }

    /// <summary>
    /// The device still has the previous player's last message. Its number is the one that the server expects next from the new player.
    /// </summary>
    [Fact]
    public void ANewPlayerDoesntContinueThePreviousPlayersSession()
    {
        Do(_server.Start);
        // Papa has an account before the game signs in with the token "test:Papa".
        Do(() => _server.LogIn(socialName: "Papa"));
        var child = Play(LogIn, "one");
        var papa = Play(LogInAsPapa, "two", "three");
        Play(static game =>
        {
            // The folder still holds Papa's game, so the change of player is begun before the
            // device logs in again as the child.
            game.Get<PlayerChange>().Begin();
            LogIn(game);
        }, "four");
        Do(_server.Stop);
        // Heard fills both lists together, so Zip pairs each word with its sender. The child must
        // have the same id in the first and third game.
        Assert.Equal([(child, "one"), (papa, "two"), (papa, "three"), (child, "four")], _heard.Players.Zip(_heard.Words));

        string Play(Action<NetworkFixture> logIn, params string[] words)
        {
            using var game = new NetworkFixture(_server.Address, _folder, LiveLine, new() { ["offline_buffer_whitelist"] = _heard.Name });
            Connect(game, logIn);
            foreach (var word in words)
                game.Get<IWebsocketRequestService>().Send(_heard.Name, word, new { });
            // Waits for the last word only, so at least one word must be given: words[^1] throws
            // on an empty array.
            game.Until(() => _heard.Words.Contains(words[^1]) && !game.Get<IWebSocketDeliveryGuaranteeService>().GetBuffer().Any());
            return game.Get<IUserInfo>().UserId;
        }
    }

    /// <summary>The game restarts for the new player. Its unsent messages belong to the former one.</summary>
    [Fact]
    public void ASignInSendsNoMessagesOfThePreviousGame()
    {
        Do(_server.Start);
        Do(() => _server.LogIn(socialName: "Papa"));
        using (var game = new NetworkFixture(_server.Address, _folder, LiveLine, new() { ["web_socket_next_connection_timeout"] = "0" }))
        {
            Connect(game);
            LogInAsPapa(game);
            game.Get<IWebsocketRequestService>().Send(_heard.Name, "the child's", new { });
            // The server closes the old connection when it hears of the change, and no new one is opened.
            game.Until(() => !_lines.Open.Any());
            // With a connection timeout of "0", half a second is enough for an unwanted new
            // connection to show itself.
            game.Host.Run(0.5f);
            Assert.Empty(_lines.Open);
        }
        Do(_server.Stop);
        Assert.Empty(_heard.Words);
    }

    [Fact]
    public void PlayContinuesWithoutTheServerAndIsReportedLater()
    {
        Do(_server.Start);
        var toggles = LiveLine;
        toggles["enable_offline_mode"] = toggles["ws_connection_lost_on"] = true;
        // Short delays let the client change between online and offline soon, and the whitelist
        // names the two events that are expected at the end.
        var defaults = new Dictionary<string, string?>
        {
            ["online_to_offline_delay_seconds"] = "1",
            ["offline_to_online_delay_seconds"] = "1",
            ["websocket_analytics_whitelist"] = "won,offline_cache_cleared",
        };
        using (var game = new NetworkFixture(
            _server.Address, _folder, toggles, defaults, new OfflineModeAnalyticsInstaller(), new With<OfflineOnlineSyncHandler>()))
        {
            // The locator is static and outlives the fixture, so it is cleared after the game.
            ServiceLocator.Add(game.Get<WebSocketAnalyticsWrapper>());
            Connect(game);
            // Stores an empty object for each required type. LoginResponse is left out so that
            // whatever is stored for it isn't overwritten.
            foreach (var type in OfflineModeConsts.RequiredData.Where(type => type != OfflineStorageType.LoginResponse))
                game.Complete(game.Get<IOfflineStorageService>().SaveDataAsync(type, new { }));
            SignalBus.Get<OnAuthenticationFinishedSignal>().Invoke();
            game.Until(() => game.Get<IInternetConnection>().IsConnected);
            var (offline, store) = (game.Get<IOfflineService>(), game.Get<IOfflineAnalyticsStorageService>());
            game.Until(() => store.IsInitialized);

            Do(_server.Stop);
            game.Until(() => offline.IsOffline);
            // A request made offline must end with this error instead of waiting for the server.
            Assert.Equal("offline-mode", game.Complete(game.Get<IWebsocketRequestService>().Request<Said>(_heard.Name, "now", new { })).ShortError);
            Assert.True(game.Get<AnalyticsOfflineInterceptor>().ShouldStoreEvent());
            game.Complete(store.StoreEventAsync(new AnalyticsEvent("won")));

            Do(_server.Start);
            game.Until(() => offline.IsOnline);
            // The test itself stores only "won". The other event comes from the client, so both
            // are awaited and then sorted, as either may arrive first.
            game.Until(() => Events.Counts.Count() == 2);
            Assert.Equal(["offline_cache_cleared 1", "won 1"], Events.Counts.Select(count => $"{count.Name} {count.Count}").Order());
        }
        ServiceLocator.Clear();
        Do(_server.Stop);
    }

    /// <summary>The error appears on the backend's page at once, and equal errors are counted as one.</summary>
    [Fact]
    public void ErrorsOfTheGameAreReportedWithinTenSeconds()
    {
        Do(_server.Start);
        using (var game = new NetworkFixture(_server.Address, _folder))
        {
            game.Get<MetricsTrackerManager>().Initialize(game.Get<IBackendEnvironmentService>().Environment.MetricUrl);
            for (var i = 0; i < 2; i++)
                game.Get<ILogger>().Error("the door is stuck", "Doors");
            game.Get<IMetricsReporter>().Send("doors", 3, new MetricDimension("type", "nelvo's own"));
            // Just over the ten seconds that the test allows for an error to be reported.
            game.Host.Run(11);
            var told = Watch(static told => told["errors"]!.Any());
            game.Host.Run(20);
            // Other metrics may come first.
            var figures = Watch(
                static told => told["metrics"]!.Any(static metric => $"{metric["name"]}".StartsWith("doors", StringComparison.Ordinal)));
            var error = Assert.Single(told["errors"]!);
            Assert.Equal("Doors the door is stuck", $"{error["tag"]} {error["message"]}");
            Assert.Contains("doors nelvo_id's own", figures["metrics"]!.Select(static metric => (string)metric["name"]!));

            // The game's time passes quickly, but the connection needs real time.
            JObject Watch(Func<JObject, bool> isThere)
            {
                var answer = new JObject();
                game.Until(() =>
                {
                    // Asks anew at each check, so the returned answer is the one that met the
                    // condition.
                    Do(async () => answer = (await _server.Ask(HttpMethod.Get, "watch")).Body);
                    return isThere(answer);
                });
                return answer;
            }
        }
        Do(_server.Stop);
    }

    /// <summary>
    /// One game goes through both logins, while the server's data is wiped between its stop and its
    /// start. The assertions are those in LogIn: registration and login must succeed again with
    /// what the client remembers.
    /// </summary>
    [Fact]
    public void AServerThatHasLostItsDataGetsToKnowThePlayerAgain()
    {
        Do(_server.Start);
        using (var game = new NetworkFixture(_server.Address, _folder))
        {
            LogIn(game);
            Do(_server.Stop);
            _server.Wipe();
            Do(_server.Start);
            LogIn(game);
        }
        Do(_server.Stop);
    }

    /// <summary>
    /// The order matters: the login comes first, then the signal that the profile is there, then
    /// the connection. Without logIn, the device's own player is used. The returned socket lets a
    /// test watch for breaks.
    /// </summary>
    private static IWebSocketService Connect(NetworkFixture game, Action<NetworkFixture>? logIn = null)
    {
        (logIn ?? LogIn)(game);
        SignalBus.Get<OnProfileFetchedSignal>().Invoke();
        game.Get<IWebSocketConnectionService>().OpenConnection();
        var socket = game.Get<IWebSocketService>();
        game.Until(() => socket.IsOpen);
        return socket;
    }

    private static void LogInAsPapa(NetworkFixture game) =>
        game.Complete(game.Get<ILoginService>().LoginWithSocialToken(false, new("google", "test:Papa", "1", 1, "app load")));

    /// <summary>
    /// Fails the test unless the device is registered and the login gives a user id, so callers
    /// needn't check.
    /// </summary>
    private static void LogIn(NetworkFixture game)
    {
        var login = game.Get<ILoginService>();
        Assert.True(game.Complete(login.RegisterDevice(new(96, true, 975, 450, "", "True", "False", 8, "en", "", "system"))));
        Assert.NotEmpty(game.Complete(login.LoginWithDevice(true, "1", 1))!.UserId!);
    }

    /// <summary>
    /// Uses the action of a call as the word. Both lists grow by one for each accepted call, so the
    /// same index gives a word and its player.
    /// </summary>
    private sealed class Heard : Topic
    {
        public const string Nonsense = "nonsense";

        public override string Name => "heard";
        public List<string> Words { get; } = [];
        public List<string> Players { get; } = [];

        public override void Receive(Call call)
        {
            // Thrown before anything is added, so a wrong message leaves no trace in the lists.
            if (call.Action == Nonsense)
                throw new InvalidDataException();
            Words.Add(call.Action);
            Players.Add(call.Player);
            // The key has the name of the property of Said, into which the client reads the reply.
            call.Reply(new JObject { ["Word"] = call.Action });
        }
    }

    private sealed record Said(string Word);

    /// <summary>
    /// Adds a single class to the game's container under its interfaces, so a test needs no
    /// installer of its own for it.
    /// </summary>
    private sealed class With<T> : IInstaller where T : class
    {
        public void InstallBindings(Container container) => container.Bind<T>().AsInterfaces().Single();
    }
}
