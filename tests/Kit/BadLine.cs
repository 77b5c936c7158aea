/*
 * Stands between the game and the server as a small TCP relay, so that a test can break their
 * connection at will. Accept takes each connection of the game, and Join opens a matching one to
 * the server and starts one Carry for each direction. Both directions of a connection share two
 * flags: what the game asks decides what happens to the answer. The open sockets are kept in
 * _ends, guarded by a lock, so that Cut can close them all.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Nelvora.Tests;

/// <summary>A connection to the server that can be cut, and that can lose messages.</summary>
public sealed class BadLine : IDisposable
{
    /// <summary>
    /// Port 0 lets the system choose a free one, which Address then reports.
    /// </summary>
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly List<Socket> _ends = [];
    private readonly Uri _server;

    public BadLine(Uri server)
    {
        _server = server;
        _listener.Start();
        Accept();
    }

    public Uri Address => new($"http://{_listener.LocalEndpoint}/");

    /// <summary>Sockets open and the server receives everything, but its answers over them are lost.</summary>
    public bool IsDeaf { get; set; }

    /// <summary>The server receives calls to this address, but its answers are lost.</summary>
    public string? Unanswered { get; set; }
    public bool HasLost { get; private set; }

    public void Cut()
    {
        lock (_ends)
        {
            // A timeout of 0 closes at once, without waiting for data that is still unsent.
            _ends.ForEach(static end => end.Close(0));
            _ends.Clear();
        }
    }

    public void Dispose()
    {
        // Stops accepting before cutting. The pending accept then throws, which ends the loop in
        // Accept.
        _listener.Dispose();
        Cut();
    }

    private async void Accept()
    {
        try
        {
            while (true)
                Join(await _listener.AcceptTcpClientAsync());
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // The test has ended.
        }
    }

    private void Join(TcpClient game)
    {
        var server = new TcpClient();
        try
        {
            server.Connect(_server.Host, _server.Port);
        }
        catch (SocketException)
        {
            // The server is stopped.
            game.Client.Close(0);
            return;
        }
        lock (_ends)
            _ends.AddRange([game.Client, server.Client]);
        // Belong to this connection alone: whether it has become a web socket, and whether a call
        // to the unanswered address has passed.
        var (isSocket, isLost) = (false, false);
        Carry(game, server, part =>
        {
            // The spaces match the whole address in a request line: "/a" is found in "GET /a
            // HTTP/1.1" but not in "GET /ab HTTP/1.1". The part is still passed on, so the server
            // acts on the call.
            isLost |= Unanswered is { } address && part.Span.IndexOf(Encoding.ASCII.GetBytes($" {address} ")) >= 0;
            return part;
        });
        Carry(server, game, part =>
        {
            HasLost |= isLost;
            // Throwing ends this Carry, which closes both ends, so the game sees a broken
            // connection instead of an answer.
            if (isLost)
                throw new IOException("The answer is lost.");
            // The length of the reply that opens a web socket, up to and including its blank line,
            // or 0 for other parts. A deaf line passes just that much, so the socket opens, and
            // later parts shrink to nothing.
            var handshake = part.Span.StartsWith("HTTP/1.1 101"u8) ? part.Span.IndexOf("\r\n\r\n"u8) + 4 : 0;
            isSocket |= handshake > 0;
            return isSocket && IsDeaf ? part[..handshake] : part;
        });
    }

    private static async void Carry(TcpClient from, TcpClient to, Func<Memory<byte>, Memory<byte>> pass)
    {
        var buffer = new byte[1 << 16];
        try
        {
            for (int count; (count = await from.GetStream().ReadAsync(buffer)) > 0;)
                await to.GetStream().WriteAsync(pass(buffer.AsMemory(0, count)));
        }
        catch (Exception error) when (error is IOException or SocketException or InvalidOperationException)
        {
            // The connection was cut.
        }
        finally
        {
            // Closing both ends also makes the Carry of the other direction stop.
            from.Close();
            to.Close();
        }
    }
}
