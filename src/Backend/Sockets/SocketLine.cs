/*
 * Carries text frames both ways over one web socket. Send only queues a frame, so it can be called
 * from several threads and before Run, which starts the writer and then reads until the connection
 * ends. Replies, pushes and heartbeats share the queue, and only Write sends them, because a web
 * socket allows one send at a time. Aborting the socket, from Cut or after an overflow, makes the
 * pending read and write fail, which ends Run.
 */
using System.Net.WebSockets;
using System.Text;
using System.Threading.Channels;
using Nelvora.Backend.Accounts;

namespace Nelvora.Backend.Sockets;

/// <summary>One open socket of a player.</summary>
internal sealed class SocketLine(WebSocket socket, Caller caller, string session, TimeProvider clock, Journal journal)
{
    /// <summary>
    /// The first counts UTF-8 bytes (4194304), the second characters of queued text (16777216).
    /// </summary>
    private const int LongestFrame = 4 << 20, MostLettersWaiting = 16 << 20;

    private static readonly TimeSpan Beat = TimeSpan.FromSeconds(2);

    private readonly Channel<(Frame Frame, string Text)> _waiting = Channel.CreateUnbounded<(Frame, string)>();
    /// <summary>
    /// Includes the frame being sent, since Write subtracts its length only afterwards. Send and
    /// Write run on different threads, hence Interlocked.
    /// </summary>
    private int _lettersWaiting;

    public Caller Caller => caller;
    public string Player => caller.Player;
    public string Session => session;
    public DateTimeOffset Opened { get; } = clock.GetUtcNow();

    /// <summary>The last message that came over this connection. Replies to earlier ones may have been lost with a broken one.</summary>
    public int LastTaken { get; set; }

    public void Send(Frame frame)
    {
        var text = frame.ToText();
        // If so many messages are waiting, the client has probably gone.
        if (Interlocked.Add(ref _lettersWaiting, text.Length) > MostLettersWaiting || !_waiting.Writer.TryWrite((frame, text)))
            socket.Abort();
    }

    /// <summary>True once the connection was cut. Messages that still arrive are ignored.</summary>
    public bool IsCut { get; private set; }

    public void Cut()
    {
        // Set before the abort, so that PostOffice refuses a message that was already read.
        IsCut = true;
        socket.Abort();
    }

    public async Task Run(Action<string> receive, CancellationToken end)
    {
        using var timer = clock.CreateTimer(_ => Send(Frame.Heartbeat), null, Beat, Beat);
        var writing = Write(end);
        try
        {
            // The next message is read only after receive returns, which keeps them in order.
            while (await Read(end) is { } text)
                receive(text);
        }
        finally
        {
            // Lets the writer finish what is queued. The timer still runs, and a beat that no
            // longer fits in the completed queue aborts the socket, so a stuck send can't hold
            // this up for long.
            _waiting.Writer.TryComplete();
            await writing;
        }
    }

    private async Task<string?> Read(CancellationToken end)
    {
        var (buffer, text) = (new byte[16 << 10], new MemoryStream());
        while (true)
        {
            var part = await socket.ReceiveAsync(buffer, end);
            if (part.MessageType != WebSocketMessageType.Text)
                return await Close(
                    part.MessageType == WebSocketMessageType.Close ? WebSocketCloseStatus.NormalClosure : WebSocketCloseStatus.InvalidMessageType);
            // Checked before the part is stored, so a message split into many parts can't outgrow
            // the limit in memory.
            if (text.Length + part.Count > LongestFrame)
                return await Close(WebSocketCloseStatus.MessageTooBig);
            text.Write(buffer, 0, part.Count);
            if (part.EndOfMessage)
                return Encoding.UTF8.GetString(text.GetBuffer(), 0, (int)text.Length);
        }
    }

    private async Task<string?> Close(WebSocketCloseStatus reason)
    {
        // Has its own limit of two seconds, as the other side may no longer be reading.
        using var patience = new CancellationTokenSource(Beat, clock);
        await socket.CloseOutputAsync(reason, reason.ToString(), patience.Token);
        return null;
    }

    private async Task Write(CancellationToken end)
    {
        try
        {
            await foreach (var (frame, text) in _waiting.Reader.ReadAllAsync(end))
            {
                await socket.SendAsync(Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, true, end);
                Interlocked.Add(ref _lettersWaiting, -text.Length);
                // At one beat every two seconds, heartbeats would fill the journal's 100 places in
                // 200 seconds.
                if (frame != Frame.Heartbeat)
                    journal.Write(Player, isIncoming: false, frame.Topic, text);
            }
        }
        catch (Exception e) when (e is WebSocketException or OperationCanceledException or ObjectDisposedException or InvalidOperationException)
        {
            // Makes the pending read fail too; otherwise Run would go on taking messages that it
            // can't answer.
            socket.Abort();
        }
    }
}
