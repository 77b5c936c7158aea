/*
 * Checks the order and the limits of handling incoming WebSocket messages, without a real socket.
 * The test class plays the socket's events: the channel service subscribes to them in the
 * constructor, and the handler it passes is kept in _receive, which the tests call to deliver a
 * message. Other services come from a NetworkFixture or are built by a test around the same
 * _channels, so that requests and acknowledgements meet in one place.
 */
using Nelvora.Core.Signals;
using Nelvora.Game.Tests.Screens;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.OfflineMode;
using RealtimeNotification.Runtime;
using RealtimeNotification.Runtime.Channel;
using RealtimeNotification.Runtime.Configuration;
using RealtimeNotification.Runtime.DeliveryGuarantee;
using RealtimeNotification.Runtime.Message;
using RealtimeNotification.Runtime.OfflineBuffer;
using RealtimeNotification.Runtime.Signals;
using RealtimeNotification.Runtime.WebsocketRequests;

namespace Nelvora.Game.Tests.Network;

public sealed class ChannelTests : IWebSocketEvents, IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("nelvora").FullName;
    private readonly NetworkFixture _game;
    private readonly WebSocketChannelService _channels;
    /// <summary>
    /// Null until a service subscribes to MessageReceived, which is why the constructor initializes
    /// the channels before any test delivers a message.
    /// </summary>
    private Action<WebSocketIncomingMessage?> _receive = null!;

    public ChannelTests()
    {
        _game = new NetworkFixture(new Uri("http://127.0.0.1:1/"), _folder, new() { ["enable_web_socket"] = true });
        _channels = new WebSocketChannelService(this, _game.Get<IJsonSerializer>(), [], new FakeLogger());
        _channels.InitializeAsync();
    }

    public void Dispose()
    {
        _game.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void MessagesWithoutListenersAreNotKeptForever()
    {
        for (var i = 0; i < 1000; i++)
            Receive(new { Text = $"{i}" });
        // The oldest messages have to go: fewer than 200 of the 1000 may remain, and the last of
        // them is still number 999. If too many are kept, the text "all" makes the assertion fail.
        Assert.Equal("999", _channels.GetUnhandledMessagesByTopic<Said>("topic") is { Count: < 200 } kept ? kept[^1]!.Text : "all");
    }

    /// <summary>A long message takes longer to read.</summary>
    [Fact]
    public void ALongMessageIsNotOvertakenByAShortOne()
    {
        var lengths = new List<int>();
        _game.Host.RunFrame(0);
        _channels.Subscribe<Said>("topic", said => lengths.Add(said.Text.Length));
        // The 300,000 numbers only make the message slow to read, since Said takes nothing but the
        // text.
        Receive(new { More = Enumerable.Range(0, 300_000), Text = "long" });
        Receive(new { Text = "short" });
        _game.Until(() => lengths.Count == 2);
        // The lengths tell the messages apart: 4 is "long", which came first, and 5 is "short".
        Assert.Equal([4, 5], lengths);
    }

    /// <summary>A list of events would end an event that has begun since it was requested.</summary>
    [Fact]
    public void AnAnswerIsNotOvertakenByWhatComesAfterIt()
    {
        _game.Host.RunFrame(0);
        var delivery = _game.Get<IWebSocketDeliveryGuaranteeService>();
        var requests = new WebsocketRequestService(
            delivery, _game.Get<IWebSocketService>(), _channels, _game.Get<IWebSocketConfiguration>(),
            _game.Get<IWebsocketMessageEnrichmentService>(), _game.Get<IOfflineService>(),
            _game.Get<IJsonSerializer>(), new FakeLogger());
        requests.InitializeAsync();
        var answer = requests.Request<Said>("topic", "ask", null);
        // The reply is matched to its request by id, so the id is taken from the request that
        // waits in the delivery buffer.
        _receive(new()
        {
            Topic = "replies",
            Id = delivery.GetBuffer().OfType<WebsocketRequestReplyMessage>().Last().ID,
            Payload = JObject.FromObject(new { Text = "answer" }),
        });
        // No frame is run in between: the answer has to be there as soon as the message has been
        // delivered, or a later message could be handled first.
        Assert.True(answer.IsCompleted);
        requests.DeinitializeAsync();
    }

    /// <summary>It would count for the first messages of the next session, which would then never be sent.</summary>
    [Fact]
    public void AnAcknowledgementDoesntOutliveItsSession()
    {
        _game.Host.RunFrame(0);
        var delivery = new WebSocketDeliveryGuaranteeService(
            _game.Get<IWebSocketService>(), this, _channels, _game.Get<IOfflineBufferProvider>(),
            _game.Get<IWebSocketConfiguration>(), _game.Get<IJsonSerializer>(), new FakeLogger());
        delivery.InitializeAsync();
        delivery.Send(new("card", "send", null, "", null));
        // Number 1 is the card. The session is reset before another frame runs, so the
        // acknowledgement may still be waiting to be handled at that moment.
        _receive(new() { Topic = "external-message-ack", Payload = JObject.FromObject(new { MessageIndex = 1 }) });
        SignalBus.Get<WebSocketResetSessionSignal>().Invoke("backendError");
        delivery.Send(new("gift", "send", null, "", null));
        _game.Host.Run(1);
        // The numbers begin again, so the gift is number 1 as the card was. If the old
        // acknowledgement were applied to it, the buffer would be empty and Single would throw.
        Assert.Equal(("gift", 1), delivery.GetBuffer().Select(static message => (message.Topic, message.MessageIndex)).Single());
        delivery.DeinitializeAsync();
    }

    private void Receive(object payload) => _receive(new() { Topic = "topic", Payload = JObject.FromObject(payload) });

    private sealed record Said(string Text);

    event Action? IWebSocketEvents.OnOpen { add { } remove { } }
    event Action<ushort>? IWebSocketEvents.OnClose { add { } remove { } }
    event Action<string>? IWebSocketEvents.OnErrorMetrics { add { } remove { } }
    event Action<string, string?>? IWebSocketEvents.OnError { add { } remove { } }
    /// <summary>
    /// Holds one handler only: a later subscriber replaces the earlier one, and unsubscribing
    /// changes nothing.
    /// </summary>
    event Action<WebSocketIncomingMessage?>? IWebSocketEvents.MessageReceived { add => _receive = value!; remove { } }
}
