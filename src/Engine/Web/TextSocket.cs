using System.Net.Sockets;
using System.Net.WebSockets;
using System.Security.Authentication;
using System.Text;
using System.Threading.Channels;

namespace Nelvora.Engine.Web;

/// <summary>
/// A web-socket connection that carries text. Its events are raised on pool threads, one after another. The last one is <see cref="Closed"/> or <see
/// cref="Failed"/>; after a call of <see cref="Close"/>, neither is raised.
/// </summary>
public sealed class TextSocket(Uri address, LineSettings settings) : IDisposable
{
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(1);
    private readonly ClientWebSocket _socket = new();
    private readonly CancellationTokenSource _end = new();
    private readonly Channel<string> _outgoing = Channel.CreateUnbounded<string>(new() { SingleReader = true });
    private volatile bool _isOpen, _isClosed;

    public event Action? Opened;
    public event Action<string>? Received;

    /// <summary>Anything arrived on the open line, be it only the answer to a ping. A refusal is no sign of life.</summary>
    public event Action? Heard;
    public event Action<int>? Closed;

    /// <summary>Carries the status of the other side's answer, or 0.</summary>
    public event Action<Exception, int>? Failed;

    public void Open() => Task.Run(Run);
    public void Send(string text) => _outgoing.Writer.TryWrite(text);

    /// <summary>Says goodbye in the background; nothing is heard any more.</summary>
    public void Close()
    {
        _isClosed = true;
        _outgoing.Writer.TryComplete();
        _end.CancelAfter(Patience);
    }

    public void Dispose() => Close();

    private async Task Run()
    {
        try
        {
            using var handler = Handler();
            using var invoker = new HttpMessageInvoker(handler);
            Configure(_socket.Options);
            await _socket.ConnectAsync(address, invoker, _end.Token);
            _isOpen = true;
            RunIfOpen(() => Heard?.Invoke());
            RunIfOpen(() => Opened?.Invoke());
            var code = await Talk();
            RunIfOpen(() => Closed?.Invoke(code));
        }
        catch (Exception error)
        {
            RunIfOpen(() => Failed?.Invoke(error, (int)_socket.HttpStatusCode));
        }
        finally
        {
            _socket.Dispose();
        }
    }

    private void RunIfOpen(Action news)
    {
        if (!_isClosed)
            news();
    }

    /// <summary>A write that fails breaks the socket, and so ends the reading, too.</summary>
    private async Task<int> Talk()
    {
        var writing = Write();
        try
        {
            return await Read();
        }
        finally
        {
            _outgoing.Writer.TryComplete();
            _end.CancelAfter(Patience);
            await writing.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        }
    }

    private async Task<int> Read()
    {
        var (buffer, text) = (new byte[16384], new MemoryStream());
        while (true)
        {
            var part = await _socket.ReceiveAsync(buffer.AsMemory(), _end.Token);
            if (part.MessageType == WebSocketMessageType.Close)
                return (int)(_socket.CloseStatus ?? WebSocketCloseStatus.Empty);
            text.Write(buffer, 0, part.Count);
            if (!part.EndOfMessage)
                continue;
            var whole = Encoding.UTF8.GetString(text.GetBuffer(), 0, (int)text.Length);
            RunIfOpen(() => Received?.Invoke(whole));
            text.SetLength(0);
        }
    }

    private async Task Write()
    {
        await foreach (var text in _outgoing.Reader.ReadAllAsync(_end.Token))
            await _socket.SendAsync(Encoding.UTF8.GetBytes(text).AsMemory(), WebSocketMessageType.Text, true, _end.Token);
        await _socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, _end.Token);
    }

    private void Configure(ClientWebSocketOptions options)
    {
        foreach (var (name, value) in settings.Headers)
            options.SetRequestHeader(name, value);
        if (settings.SubProtocol != null)
            options.AddSubProtocol(settings.SubProtocol);
        options.CollectHttpResponseDetails = true;
        options.KeepAliveInterval = settings.PingEvery;
        options.KeepAliveTimeout = settings.GiveUpAfter;
        if (settings.Compresses)
            options.DangerousDeflateOptions = new WebSocketDeflateOptions();
    }

    private SocketsHttpHandler Handler() => new()
    {
        // TLS 1.2 is agreed on for lines without a sub-protocol. For others, the system chooses.
        SslOptions = { EnabledSslProtocols = settings.SubProtocol == null ? SslProtocols.Tls12 : SslProtocols.None },
        ConnectCallback = async (context, token) =>
        {
            var socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
            try
            {
                await socket.ConnectAsync(context.DnsEndPoint, token);
                return new HeardStream(new NetworkStream(socket, ownsSocket: true), () =>
                {
                    if (_isOpen)
                        Heard?.Invoke();
                });
            }
            catch
            {
                socket.Dispose();
                throw;
            }
        },
    };
}
