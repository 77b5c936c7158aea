/*
 * Checks the WebSocket client against servers on the loopback address, once with a line that is
 * accepted and once with one that is refused. Both tests start a game with the same toggle on,
 * build the client from the game's services and subscribe to its events before they open the
 * connection, so that no early event is missed.
 */
using System.Net;
using System.Net.WebSockets;
using Nelvora.Game.Tests.Screens;
using RealtimeNotification.Runtime;
using RealtimeNotification.Runtime.Configuration;

namespace Nelvora.Game.Tests.Network;

public sealed class ImpatientLineTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("nelvora").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void AMessageThatCantBeReadLeavesTheLineOpen_UntilTheGameClosesIt()
    {
        using var server = new HttpListener();
        // Only lends its free port: FakeBackend answers plain HTTP calls and doesn't accept a
        // WebSocket, so it is closed before the test's own listener takes the address.
        using var free = new FakeBackend();
        var address = free.Address;
        free.Dispose();
        server.Prefixes.Add(address.AbsoluteUri);
        server.Start();
        using var game = Game(address);
        using var client = Client(game);
        string? heard = null;
        List<ushort> closes = [];
        client.MessageReceived += message => heard = message?.Topic;
        client.OnClose += closes.Add;
        client.OpenConnection();
        // Accepting fails unless the client has asked for the sub-protocol named here.
        var line = game.Complete(Task.Run(async () => (await (await server.GetContextAsync()).AcceptWebSocketAsync("tls13")).WebSocket));
        game.Until(() => client.IsOpen);
        // The first text is broken JSON, the second is whole. Hearing "after" shows that the line
        // outlived the first.
        foreach (var text in new[] { "{", """{"topic":"after"}""" })
            game.Complete(line.SendAsync(System.Text.Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, true, default));
        // Also ends when the line closes, so that a lost line shows at once as a missing topic.
        game.Until(() => heard != null || !client.IsOpen);
        Assert.Equal("after", heard);
        client.CloseConnection();
        // A close that the game asked for itself must not be reported through OnClose.
        Assert.Empty(closes);
    }

    [Fact]
    public void ARefusalIsReportedWithItsStatus()
    {
        using var server = new FakeBackend { Answer = static _ => (403, "") };
        using var game = Game(server.Address);
        using var client = Client(game);
        string? reason = null;
        client.OnErrorMetrics += text => reason = text;
        client.OpenConnection();
        game.Until(() => reason != null);
        Assert.Equal("Request Finished Successfully, but the server sent an error. Status Code: 403", reason);
    }

    private NetworkFixture Game(Uri backend) => new(backend, _folder, new() { ["use_websocket_besthttp_420"] = true });

    private static WebSocketQueueWrapper Client(NetworkFixture game) =>
        new(new FakeLogger(), game.Get<ITimeProvider>(), game.Get<IBackendConfiguration>(), game.Get<IWebSocketConfiguration>());
}
