/*
 * Tests what LiveOpsActivationService sends when a player joins or ends an event, and what it
 * makes of the answers. The test class itself plays the connection: it notes outgoing messages in
 * _sent, captures the service's handlers in _answer and _open, and calls them to simulate an
 * answer or a new connection. Start creates a service on the same preferences, so shutting one
 * down and calling it again imitates the next run of the game. Ends go through
 * StateReplicationLoop, so tests call Replicate before they look at _sent.
 */
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Nelvora.Game.Tests.Screens;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.States;
using RealtimeNotification.Runtime;
using RealtimeNotification.Runtime.Channel;
using RealtimeNotification.Runtime.Message;
using RealtimeNotification.Runtime.Signals;
using RealtimeNotification.Runtime.WebsocketRequests;

namespace Nelvora.Game.Tests.LiveOps;

/// <summary>What the game reports to the backend about events, and how it handles the answers.</summary>
public sealed class TakingPartTests
    : IDisposable, IWebsocketRequestService, IWebSocketChannelService, IOfflineService, IWebSocketEvents
{
    private readonly GameHost _host = new();
    private readonly Preferences _preferences = new();
    private readonly UserInfo _user = new() { UserId = "papa" };
    private readonly StateReplicationLoop _loop = new(new FakeLogger());
    /// <summary>
    /// _barred receives the ids from EndLiveOpSentSignal, which keeps ended events from being
    /// started again.
    /// </summary>
    private readonly List<string> _sent = [], _barred = [];
    /// <summary>
    /// Set when the service subscribes during Start, and replaced when a later service subscribes,
    /// so it leads to the current one.
    /// </summary>
    private Action<LiveOpsActivationData>? _answer;
    private Action? _open;
    private LiveOpsActivationService _service;

    public TakingPartTests()
    {
        // Subscribed before the service starts, so that no signal it sends is missed.
        SignalBus.Get<EndLiveOpSentSignal>().Subscribe(_barred.Add);
        _service = Start();
    }

    public bool IsOffline { get; private set; }
    public bool IsEnable => true;
    public GameplayMode CurrentMode => IsOffline ? GameplayMode.Offline : GameplayMode.Online;
    public bool IsOnline => !IsOffline;
    public bool OfflineModeIsReadyToUse => true;

    public void Dispose()
    {
        // Works although this is a new delegate: delegates with the same target and method are
        // equal.
        SignalBus.Get<EndLiveOpSentSignal>().Unsubscribe(_barred.Add);
        _service.DeinitializeAsync();
        _host.Dispose();
    }

    /// <summary>
    /// An answer must carry data that form an object: a list or no data at all counts as a failed
    /// deserialization. An answer for "b" leaves the request for "a" waiting until its five seconds
    /// are over.
    /// </summary>
    [Theory]
    [InlineData("""{"EventId":"a","IsActive":true,"Data":{"eventId":"told"}}""", "told")]
    [InlineData("""{"EventId":"a","IsActive":false,"Data":{}}""", "unable_to_activate")]
    [InlineData("""{"EventId":"a","IsActive":true,"Data":[]}""", "deserialization_failed")]
    [InlineData("""{"EventId":"a","IsActive":true}""", "deserialization_failed")]
    [InlineData("""{"EventId":"b","IsActive":true,"Data":{}}""", "timeout")]
    public void AnAnswerCountsForItsEventAndWhileItIsWaitedFor(string answer, string outcome)
    {
        var activation = _service.ActivateLiveOps<UnderId>("a", null, timeout: 5);
        _answer!(JObject.Parse(answer).ToObject<LiveOpsActivationData>()!);
        var result = _host.Finish(activation);
        // A failed request has no data, so its short error takes the place of the id.
        Assert.Equal(outcome, result.Data?.eventId ?? result.ShortError);
    }

    /// <summary>This happens when "Join" is tapped again on a bad connection.</summary>
    [Fact]
    public void TwoEqualRequestsAreBothAnswered()
    {
        Task<WebsocketRequestResult<UnderId>>[] activations =
            [_service.ActivateLiveOps<UnderId>("a", null, timeout: 5), _service.ActivateLiveOps<UnderId>("a", null, timeout: 5)];
        // Just one answer arrives for the two requests. If it were handed to the first one alone,
        // the second would run into its timeout.
        _answer!(new LiveOpsActivationData("a", IsActive: true, new JObject { ["eventId"] = "told" }));
        Assert.All(activations, activation => Assert.Equal("told", _host.Finish(activation).Data?.eventId));
    }

    /// <summary>The backend answers on the connection that is open at that moment, and that one may break.</summary>
    [Fact]
    public void AnUnansweredRequestIsRepeatedOnANewConnection()
    {
        var activation = _service.ActivateLiveOps<UnderId>("a", "all", timeout: 5);
        _open!();
        // The repetition may come in a later frame. It has to be the same message, including the
        // parent event.
        _host.WaitFor(() => _sent.Count > 1);
        Assert.Equal(Enumerable.Repeat("""liveops-service activate {"eventId":"a","parentEventId":"all"}""", 2), _sent);
        _answer!(new LiveOpsActivationData("a", IsActive: true, new JObject { ["eventId"] = "told" }));
        Assert.True(_host.Finish(activation).IsSuccess);
        SignalBus.Get<OfflineModeSyncSignal>().Invoke();
        // Gives a wrong third message the time to be sent: once answered, the request must not be
        // repeated by a sync.
        _host.RunFrame(0);
        _host.RunFrame(0);
        Assert.Equal(2, _sent.Count);
    }

    /// <summary>Until the backend knows that the event has ended, it would accept the player again.</summary>
    [Theory]
    [InlineData("papa", """liveops-service endEvent {"eventId":"a","isCompleted":true}""")]
    [InlineData("child")]
    public void AnOfflineEndIsReportedLater_ByTheNextRunOfTheSamePlayer(string nextPlayer, params string[] expected)
    {
        IsOffline = true;
        _service.DeactivateLiveOps("a", null, completed: true);
        _service.DeinitializeAsync();
        // Forgets the signal of the first run, so that the next check proves that the new run bars
        // the event again from what was saved.
        _barred.Clear();
        _service = Start();
        SignalBus.Get<ProgressFetchedSignal>().Invoke();
        Assert.Equal(["a"], _barred);
        SignalBus.Get<OfflineModeSyncSignal>().Invoke();
        Replicate();
        // The sync and the replication have both happened, so nothing but the missing connection
        // holds the message back.
        Assert.Empty(_sent);
        (IsOffline, _user.UserId) = (false, nextPlayer);
        SignalBus.Get<OfflineModeSyncSignal>().Invoke();
        // The second sync must not double the report: for "papa" one message is expected, for
        // "child" none, since the end belongs to another player.
        SignalBus.Get<OfflineModeSyncSignal>().Invoke();
        Replicate();
        Assert.Equal(expected, _sent);
    }

    /// <summary>Until the disk has the event's prizes, the next start must still get the event from the backend.</summary>
    [Fact]
    public void AnEndIsReportedWhenItsPrizesAreOnTheDisk()
    {
        var folder = Directory.CreateTempSubdirectory("disk").FullName;
        _host.Part<GameFolders>().Use(folder);
        // A directory with the name of the temporary file keeps the preferences from being
        // written, so the flush that follows fails and the prizes are not on the disk.
        var inTheWay = Directory.CreateDirectory(Path.Combine(folder, "preferences.json.tmp"));
        PlayerPrefs.Current.Set("coins", 750);
        PlayerPrefs.Current.Flush();
        _service.DeactivateLiveOps("a", null, completed: true);
        Replicate();
        // Replication alone is not enough: the end also waits for the preferences saved before it.
        Assert.Empty(_sent);
        inTheWay.Delete();
        PlayerPrefs.Current.Flush();
        // Writing goes on in the background, so the test waits for it before it expects the
        // report.
        _host.Finish(PlayerPrefs.Current.Settled);
        Replicate();
        TemporaryFolder.Delete(folder);
        Assert.Single(_sent);
    }

    /// <summary>The game may be killed before the message is saved elsewhere.</summary>
    [Theory]
    [InlineData(false, false, 2)]
    [InlineData(false, true, 1)]
    [InlineData(true, true, 2)]
    public void AnEndIsReportedByEachRunUntilTheBackendHasIt(bool isSessionGivenUp, bool isAcknowledged, int times)
    {
        IsOffline = true;
        _service.DeactivateLiveOps("a", null, completed: true);
        IsOffline = false;
        SignalBus.Get<OfflineModeSyncSignal>().Invoke();
        Replicate();
        if (isSessionGivenUp)
            SignalBus.Get<WebSocketResetSessionSignal>().Invoke("error");
        if (isAcknowledged)
            SignalBus.Get<AllAcknowledgedSignal>().Invoke();
        // The second run sends the end again only if the first did not see it acknowledged, which
        // gives the one or two messages.
        _service.DeinitializeAsync();
        _service = Start();
        SignalBus.Get<WebSocketConnectedSignal>().Invoke();
        Replicate();
        Assert.Equal(times, _sent.Count);
    }

    /// <summary>
    /// Reports everything queued up to now as replicated, which releases the messages that wait
    /// behind it.
    /// </summary>
    private void Replicate() => _loop.OnStateReplicated(_loop.QueueIndex);

    private LiveOpsActivationService Start()
    {
        // The new service shares the preferences, the player and the loop with the one before.
        // UnsentEnds is created anew, so an end survives only if it was saved.
        var service = new LiveOpsActivationService(
            this, this, new FakeToggles(), this, this, new UnsentEnds(_preferences, _user), _loop,
            new Nelvora.Core.Files.JsonSerializer(new FakeLogger()), new FakeLogger(), IdleService.Of<IStateReplicator>());
        service.InitializeAsync();
        return service;
    }

    event Action? IWebSocketEvents.OnOpen { add => _open += value; remove => _open -= value; }
    event Action<ushort>? IWebSocketEvents.OnClose { add { } remove { } }
    event Action<string>? IWebSocketEvents.OnErrorMetrics { add { } remove { } }
    event Action<string, string?>? IWebSocketEvents.OnError { add { } remove { } }
    event Action<WebSocketIncomingMessage?>? IWebSocketEvents.MessageReceived { add { } remove { } }
    void IOfflineService.OnLoginFailure() { }
    void IWebSocketChannelService.Subscribe<T>(string topic, Action<T>? messageReceiverAction) =>
        _answer = messageReceiverAction as Action<LiveOpsActivationData> ?? _answer;
    void IWebSocketChannelService.Unsubscribe<T>(string topic, Action<T>? messageReceiverAction) { }
    public List<T?> GetUnhandledMessagesByTopic<T>(string topic) => [];
    private void Note(string topic, string action, object? payload) =>
        _sent.Add($"{topic} {action} {((JObject)payload!).ToString(Newtonsoft.Json.Formatting.None)}");
    void IWebsocketRequestService.Send(string topic, string action, object? payload) => Note(topic, action, payload);
    void IWebsocketRequestService.SendWithExtraData(string topic, string action, object? payload, Dictionary<string, string> extraData) =>
        Note(topic, action, payload);
    /// <summary>
    /// Activation is expected to use Send and the subscribed topic, so a call of this method makes
    /// the test fail.
    /// </summary>
    public Task<WebsocketRequestResult<T>> Request<T>(string topic, string action, object? payload, float timeout = 5, int retryCount = 3) =>
        throw new NotSupportedException();

    private sealed record UnderId(string eventId);
}
