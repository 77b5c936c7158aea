/*
 * Plays the game's part in the socket protocol. Send numbers each message and keeps it until
 * ReceiveAny reads an acknowledgement that covers it; Connect sends the rest again.
 * Acknowledgements count only once a test reads them, so a device that doesn't listen repeats
 * everything after a cut. Connect has to come before the first Send.
 */
using System.Diagnostics;
using System.Net.WebSockets;
using System.Text;
using Nelvora.Backend.Storage;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Tests;

/// <summary>A device that repeats unconfirmed messages on the next connection, like the game.</summary>
internal sealed class TestDevice(TestServer server, string token, string? session = null) : IDisposable
{
    private readonly List<(int Number, string Text)> _unacknowledged = [];
    /// <summary>
    /// Stays the same over all connections. Tests pass one to let two devices share a session.
    /// </summary>
    private readonly string _session = session ?? Guid.NewGuid().ToString();

    private ClientWebSocket _socket = new();
    /// <summary>
    /// Stays true after a cut, so only the first connection asks for a new session.
    /// </summary>
    private bool _wasOpen;

    /// <summary>The number of the last message.</summary>
    public int Number { get; set; }

    public bool HasAllAcknowledged => _unacknowledged.Count == 0;

    /// <summary>Connects a new device, and waits for its first message: only from then on does the backend tell it what happens.</summary>
    public static async Task<TestDevice> Online(TestServer server, string token)
    {
        var device = new TestDevice(server, token);
        await device.Connect();
        await device.ReceiveAny();
        return device;
    }

    public async Task Connect()
    {
        // A ClientWebSocket can't connect a second time, so each connection needs a new one.
        _socket.Dispose();
        _socket = new ClientWebSocket();
        _socket.Options.SetRequestHeader("Authorization", $"Bearer {token}");
        _socket.Options.SetRequestHeader("X-Session-Id", _session);
        _socket.Options.SetRequestHeader("X-New-Session", _wasOpen ? "false" : "true");
        await _socket.ConnectAsync(new UriBuilder(server.Address) { Scheme = "ws", Path = "socket" }.Uri, default);
        _wasOpen = true;
        // Repeats in the order of sending, before the caller can send anything newer.
        foreach (var (_, text) in _unacknowledged.ToList())
            await SendText(text);
    }

    /// <summary>
    /// Ends the line without a closing handshake, as a lost connection would.
    /// </summary>
    public void Cut() => _socket.Abort();

    public async Task<string> Send(string topic, string action, JToken payload, string? request = null)
    {
        var metadata = new JObject { ["msg_index"] = $"{++Number}", ["msg_uuid"] = request };
        var text = new JObject
        {
            ["topic"] = topic,
            ["action"] = action,
            ["payload"] = payload,
            ["metadata"] = metadata,
            ["request_reply"] = request != null,
        }
            .ToString();
        // Remembered before it is sent, so it is repeated even if sending fails.
        _unacknowledged.Add((Number, text));
        await SendText(text);
        return text;
    }

    /// <summary>
    /// Neither numbers nor remembers the text, so tests can send broken frames with it.
    /// </summary>
    public Task SendText(string text) => _socket.SendAsync(Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, true, default);

    /// <summary>Returns the next message that isn't about the connection itself. Fails if none comes, so that other tests needn't wait.</summary>
    public async Task<JObject> Receive()
    {
        for (var waited = Stopwatch.StartNew(); ;)
        {
            var frame = await ReceiveAny().WaitAsync(TimeSpan.FromMinutes(1));
            // The limit above is for a single frame. Heartbeats alone could go on forever, so the
            // whole wait is limited, too.
            if (waited.Elapsed.TotalMinutes > 1)
                throw new TimeoutException("the backend has nothing more to say");
            if ((string)frame["topic"]! is not ("heartbeat" or "external-message-ack" or "offline-buffer-state-message"))
                return frame;
        }
    }

    public async Task<JObject> ReceiveAny()
    {
        // A message may come in several parts. It is decoded only when complete, since a part can
        // end in the middle of a character.
        var (buffer, text) = (new byte[1 << 16], new MemoryStream());
        while (await _socket.ReceiveAsync(buffer, default) is var part)
        {
            if (part.MessageType == WebSocketMessageType.Close)
                throw new WebSocketException($"closed: {part.CloseStatus}");
            text.Write(buffer, 0, part.Count);
            if (part.EndOfMessage)
                break;
        }
        var frame = Json.Parse(Encoding.UTF8.GetString(text.ToArray()));
        // An acknowledgement covers all messages up to its number: if 1, 2 and 3 are waiting, 2
        // leaves only 3.
        if ((string)frame["topic"]! == "external-message-ack")
            _unacknowledged.RemoveAll(letter => letter.Number <= (int)frame["payload"]!["MessageIndex"]!);
        return frame;
    }

    public void Dispose() => _socket.Dispose();
}
