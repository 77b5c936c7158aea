/*
 * Runs one connection at a time over a TextSocket and raises its events for the game.
 * OpenConnection replaces the current socket, and each handler remembers the socket it belongs to.
 * Post brings news to the main thread and drops it if that socket is no longer _current, so a
 * replaced line can't disturb the new one. Errors go through Fail, which logs, reports and then
 * ends the line; closes go through End. Nothing here reconnects: the caller has to open the line
 * again.
 */
using System.Net.WebSockets;
using Nelvora.Engine.Web;
using Quillfen.Nelvora.Common.Common;
using RealtimeNotification.Runtime.Configuration;
using RealtimeNotification.Runtime.Message;

namespace RealtimeNotification.Runtime;

/// <summary>
/// The client of the live line. Frames are read and written on the pool; what happens is raised on the main thread, and
/// only for the connection in use.
/// </summary>
public sealed class WebSocketQueueWrapper(ILogger logger, ITimeProvider time, IBackendConfiguration backend, IWebSocketConfiguration configuration)
    : IWebSocketWrapper, IDisposable
{
    /// <summary>Only shows that the backend is reachable.</summary>
    private const string HeartbeatTopic = "heartbeat";

    /// <summary>A single refusal may come from a backend that has just been restarted.</summary>
    private const int RefusalsThatCount = 2;

    /// <summary>
    /// The impatient way: silence ends a connection sooner, and ordinary failures aren't counted. Chosen once for a run.
    /// </summary>
    private readonly bool _isDirect = configuration.UseWebsocketDirectWrapper;
    private TextSocket? _current;
    /// <summary>
    /// Written on the pool and read from other threads, hence Interlocked, which also keeps a
    /// 64-bit value whole on a 32-bit platform.
    /// </summary>
    private long _lastMessageReceived;
    /// <summary>
    /// Refusals since the last successful opening. Other failures in between don't reset it.
    /// </summary>
    private int _refusals;

    public event Action? OnOpen;
    public event Action<ushort>? OnClose;
    public event Action<string>? OnErrorMetrics;
    public event Action<string, string?>? OnError;
    public event Action<WebSocketIncomingMessage?>? MessageReceived;

    public bool IsOpen { get; private set; }
    public bool IsTryingToConnect => _current != null && !IsOpen;
    public bool IsRefused => _refusals >= RefusalsThatCount;
    public long LastMessageReceived => Interlocked.Read(ref _lastMessageReceived);

    public void OpenConnection()
    {
        if (IsOpen)
            logger.Error("Trying to open a WebSocket connection when a connection already exists", WebSocketConst.WebSocket);
        Drop();
        var line = new TextSocket(new Uri(backend.WebSocketUrl), Settings());
        // Set before line.Open, because Post discards news of a socket that isn't the current one.
        _current = line;
        line.Heard += () => Interlocked.Exchange(ref _lastMessageReceived, time.ServerTimeInMilliseconds);
        line.Opened += () => Post(line, Open);
        line.Received += text => Read(line, text);
        line.Closed += code => Post(line, () => End(code));
        line.Failed += (error, status) => Post(line, () =>
        {
            // Counted before Fail, so that listeners of OnError already see the new IsRefused:
            // false after the first refusal, true after the second.
            _refusals += IsRefusal(error) ? 1 : 0;
            Fail(Describe(error, status), error);
        });
        line.Open();
    }

    public void CloseConnection()
    {
        // Does nothing without a line. Otherwise the close is silent: OnClose isn't raised for a
        // close that the game asked for.
        if (_current != null)
            End(null);
    }

    public void Send(WebSocketRequestMessage message)
    {
        // Without an open line the message is dropped here with no error, so keeping it for later
        // is up to the caller.
        if (!IsOpen || _current is not { } line)
            return;
        line.Send(WebSocketFrames.WebSocketRequestMessageToJson(message));
        configuration.ReportVerbose("send_socket_msg", $"{message.Topic}.{message.Action}:{message.MessageIndex}");
    }

    public void Dispose() => Drop();

    /// <param name="code">Null if the close isn't announced.</param>
    private void End(int? code)
    {
        // Comes before OnClose, so that listeners see IsOpen as false and may open a new line that
        // isn't dropped right after.
        Drop();
        if (code != null)
            OnClose?.Invoke((ushort)code);
        configuration.ReportVerbose("closed_connection");
    }

    private void Drop()
    {
        _current?.Close();
        // From here on, news that the old socket has already posted is ignored as well.
        _current = null;
        IsOpen = false;
    }

    private void Open()
    {
        // Set before OnOpen, since Send ignores messages while it is false and listeners may want
        // to send at once.
        IsOpen = true;
        _refusals = 0;
        OnOpen?.Invoke();
        configuration.ReportVerbose("opened_connection", configuration.HeadersForLog());
    }

    /// <summary>Already on the pool: the main thread gets a finished message.</summary>
    private void Read(TextSocket line, string text)
    {
        try
        {
            var message = WebSocketFrames.Read(text);
            // A frame that holds a JSON null has no topic and is passed on as a null message.
            if (message?.Topic != HeartbeatTopic)
                Post(line, () => MessageReceived?.Invoke(message));
        }
        catch (Newtonsoft.Json.JsonException error) when (_isDirect)
        {
            // Only this message is lost.
            logger.Exception(error, WebSocketConst.WebSocket);
        }
        catch (Newtonsoft.Json.JsonException error)
        {
            // Here one unreadable frame ends the whole connection, because Fail closes it.
            Post(line, () => Fail("Error while processing message queue", error));
        }
    }

    private void Fail(string message, Exception error)
    {
        var isOrdinary = WebSocketConst.BlackListLogs.Contains(message);
        if (!isOrdinary)
            logger.Error($"{message} {error.Message}", WebSocketConst.WebSocket);
        OnError?.Invoke(message, _isDirect ? $"{message} Message: {error.Message}. StackTrace: {error.StackTrace}" : $"{error}");
        // An ordinary failure is left out of the metrics in the direct way only; any other error
        // is counted in both.
        if (!isOrdinary || !_isDirect)
            OnErrorMetrics?.Invoke(message);
        configuration.ReportVerbose("received_error", error.ToString());
        // Comes after the listeners, so a line opened from within OnError would be dropped here.
        // OnClose isn't raised.
        End(null);
    }

    private void Post(TextSocket line, Action news) => MainThreadUtil.Post(() =>
    {
        // Checked when the news runs, not when it is posted, as the line may be replaced in
        // between.
        if (_current == line)
            news();
    });

    /// <summary>
    /// The backend did answer, but not with the switch to a web socket.
    /// </summary>
    private static bool IsRefusal(Exception error) => error is WebSocketException { WebSocketErrorCode: WebSocketError.NotAWebSocket };

    /// <summary>A refusal by the backend is news; a line that breaks isn't.</summary>
    private string Describe(Exception error, int status) => error switch
    {
        _ when IsRefusal(error) => _isDirect ? $"Request Finished Successfully, but the server sent an error. Status Code: {status}" : error.Message,
        OperationCanceledException => WebSocketConst.ConnectTimedOutBest,
        _ => _isDirect ? WebSocketConst.UnexpectedError : WebSocketConst.RequestAborted,
    };

    private LineSettings Settings()
    {
        // A copy, so that headers changed after the opening, such as the mark of a new session,
        // don't alter the settings of this line.
        var headers = new Dictionary<string, string>(configuration.Headers);
        if (configuration.Origin.Length > 0)
            headers["Origin"] = configuration.Origin;
        // The silence allowed differs by mode: with the default settings 5 seconds in the direct
        // way and 25 otherwise. A ping interval of zero stands for no pings.
        return new LineSettings
        {
            Headers = headers,
            PingEvery = configuration.StartPingThread ? TimeSpan.FromSeconds(configuration.PingFrequencyInSeconds) : TimeSpan.Zero,
            GiveUpAfter = _isDirect ? TimeSpan.FromSeconds(configuration.MaxTimeoutForNextConnection) : configuration.CloseAfterNoMessage,
            Compresses = configuration.EnableCompression,
            SubProtocol = _isDirect ? "tls13" : null,
        };
    }
}
