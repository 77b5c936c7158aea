using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Nelvora.Game.Tests.Screens;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.OfflineMode;
using RealtimeNotification.Runtime;
using RealtimeNotification.Runtime.Channel;
using RealtimeNotification.Runtime.Message;
using RealtimeNotification.Runtime.Signals;
using RealtimeNotification.Runtime.WebsocketRequests;

namespace Nelvora.Game.Tests.LiveOps;

/// <summary>What the game reports to the backend about events, and how it handles the answers.</summary>
public sealed class TakingPartTests
    : IDisposable, IWebsocketRequestService, IWebSocketChannelService, IOfflineService, IWebSocketService, IWebSocketEvents
{
    private readonly GameHost _host = new();
    private readonly Preferences _preferences = new();
    private readonly UserInfo _user = new() { UserId = "papa" };
    private readonly List<string> _sent = [], _barred = [];
    private Action<LiveOpsActivationData>? _answer;
    private Action? _open;
    private LiveOpsActivationService _service;

    public TakingPartTests()
    {
        SignalBus.Get<EndLiveOpSentSignal>().Subscribe(_barred.Add);
        _service = Start();
    }

    public bool IsOffline { get; private set; }
    public bool IsEnable => true;
    public GameplayMode CurrentMode => IsOffline ? GameplayMode.Offline : GameplayMode.Online;
    public bool IsOnline => !IsOffline;
    public bool OfflineModeIsReadyToUse => true;
    public bool IsOpen { get; private set; }
    public bool IsTryingToConnect => !IsOpen;
    public bool IsRefused => false;
    public long LastMessageReceived => 0;

    public void Dispose()
    {
        SignalBus.Get<EndLiveOpSentSignal>().Unsubscribe(_barred.Add);
        _service.DeinitializeAsync();
        _host.Dispose();
    }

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
        Assert.Equal(outcome, result.Data?.eventId ?? result.ShortError);
    }

    /// <summary>This happens when "Join" is tapped again on a bad connection.</summary>
    [Fact]
    public void TwoEqualRequestsAreBothAnswered()
    {
        Task<WebsocketRequestResult<UnderId>>[] activations =
            [_service.ActivateLiveOps<UnderId>("a", null, timeout: 5), _service.ActivateLiveOps<UnderId>("a", null, timeout: 5)];
        _answer!(new LiveOpsActivationData("a", IsActive: true, new JObject { ["eventId"] = "told" }));
        Assert.All(activations, activation => Assert.Equal("told", _host.Finish(activation).Data?.eventId));
    }

    /// <summary>The backend answers on the connection that is open at that moment, and that one may break.</summary>
    [Fact]
    public void AnUnansweredRequestIsRepeatedOnANewConnection()
    {
        var activation = _service.ActivateLiveOps<UnderId>("a", "all", timeout: 5);
        _open!();
        _host.WaitFor(() => _sent.Count > 1);
        Assert.Equal(Enumerable.Repeat("""liveops-service activate {"eventId":"a","parentEventId":"all"}""", 2), _sent);
        _answer!(new LiveOpsActivationData("a", IsActive: true, new JObject { ["eventId"] = "told" }));
        Assert.True(_host.Finish(activation).IsSuccess);
        SignalBus.Get<OfflineModeSyncSignal>().Invoke();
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
        _barred.Clear();
        _service = Start();
        Assert.Equal(["a"], _barred);
        SignalBus.Get<OfflineModeSyncSignal>().Invoke();
        Assert.Empty(_sent);
        (IsOffline, _user.UserId) = (false, nextPlayer);
        SignalBus.Get<OfflineModeSyncSignal>().Invoke();
        SignalBus.Get<OfflineModeSyncSignal>().Invoke();
        Assert.Equal(expected, _sent);
    }

    /// <summary>The game may be killed before the connection opens.</summary>
    [Theory]
    [InlineData(false, 2)]
    [InlineData(true, 1)]
    public void AnEndThatWaitsForAConnectionIsReportedByTheNextRun(bool isOpen, int times)
    {
        IsOpen = isOpen;
        _service.DeactivateLiveOps("a", null, completed: true);
        _service.DeinitializeAsync();
        _service = Start();
        SignalBus.Get<WebSocketConnectedSignal>().Invoke();
        Assert.Equal(Enumerable.Repeat("""liveops-service endEvent {"eventId":"a","isCompleted":true}""", times), _sent);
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
        if (isSessionGivenUp)
            SignalBus.Get<WebSocketResetSessionSignal>().Invoke("error");
        if (isAcknowledged)
            SignalBus.Get<AllAcknowledgedSignal>().Invoke();
        _service.DeinitializeAsync();
        _service = Start();
        SignalBus.Get<WebSocketConnectedSignal>().Invoke();
        Assert.Equal(times, _sent.Count);
    }

    private LiveOpsActivationService Start()
    {
        var service = new LiveOpsActivationService(
            this, this, new FakeToggles(), this, this, this, new UnsentEnds(_preferences, _user),
            new Nelvora.Core.Files.JsonSerializer(new FakeLogger()), new FakeLogger());
        service.InitializeAsync();
        return service;
    }

    event Action? IWebSocketEvents.OnOpen { add => _open += value; remove => _open -= value; }
    event Action<ushort>? IWebSocketEvents.OnClose { add { } remove { } }
    event Action<string>? IWebSocketEvents.OnErrorMetrics { add { } remove { } }
    event Action<string, string?>? IWebSocketEvents.OnError { add { } remove { } }
    event Action<WebSocketIncomingMessage?>? IWebSocketEvents.MessageReceived { add { } remove { } }
    void IOfflineService.OnLoginFailure() { }
    void IWebSocketService.OpenConnection() { }
    void IWebSocketService.CloseConnection() { }
    void IWebSocketService.Send(WebSocketRequestMessage message) { }
    void IWebSocketChannelService.Subscribe<T>(string topic, Action<T>? messageReceiverAction) =>
        _answer = messageReceiverAction as Action<LiveOpsActivationData> ?? _answer;
    void IWebSocketChannelService.Unsubscribe<T>(string topic, Action<T>? messageReceiverAction) { }
    public List<T?> GetUnhandledMessagesByTopic<T>(string topic) => [];
    private void Note(string topic, string action, object? payload) =>
        _sent.Add($"{topic} {action} {((JObject)payload!).ToString(Newtonsoft.Json.Formatting.None)}");
    void IWebsocketRequestService.Send(string topic, string action, object? payload) => Note(topic, action, payload);
    void IWebsocketRequestService.SendWithExtraData(string topic, string action, object? payload, Dictionary<string, string> extraData) =>
        Note(topic, action, payload);
    public Task<WebsocketRequestResult<T>> Request<T>(string topic, string action, object? payload, float timeout = 5, int retryCount = 3) =>
        throw new NotSupportedException();

    private sealed record UnderId(string eventId);
}
