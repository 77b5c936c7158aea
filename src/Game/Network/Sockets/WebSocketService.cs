/*
 * Stands between the game and the client of the live line, so that others can subscribe and ask
 * for its state before that client exists. CreateClient takes the client from the Lazy when the
 * profile arrives and forwards its events. Until then the line counts as closed, and opening,
 * closing and sending do nothing.
 */
using Core.Signal;
using RealtimeNotification.Runtime.Configuration;
using RealtimeNotification.Runtime.Message;

namespace RealtimeNotification.Runtime;

/// <summary>The live line as the rest of the game knows it. It has no client before the player's profile has arrived.</summary>
public sealed class WebSocketService(IWebSocketConfiguration configuration, ILogger logger, Lazy<IWebSocketWrapper> client)
    : GameService, IWebSocketService, IWebSocketEvents
{
    private IWebSocketWrapper? _client;

    public event Action? OnOpen;
    public event Action<ushort>? OnClose;
    public event Action<string>? OnErrorMetrics;
    public event Action<string, string?>? OnError;
    public event Action<WebSocketIncomingMessage?>? MessageReceived;

    public bool IsOpen => _client?.IsOpen ?? false;
    public bool IsTryingToConnect => _client?.IsTryingToConnect ?? false;
    public bool IsRefused => _client?.IsRefused ?? false;
    public long LastMessageReceived => _client?.LastMessageReceived ?? 0;

    public override Task InitializeAsync()
    {
        Listen<OnProfileFetchedSignal>(CreateClient);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        CloseConnection();
        return base.DeinitializeAsync();
    }

    public void OpenConnection()
    {
        // Not reported to the caller. The connection service sees that the line is still closed
        // and tries again from its Tick.
        if (_client == null)
            return;
        // Only logged: the call still goes on to the client, which replaces the old line.
        if (IsOpen)
            logger.Error("Trying to open a WebSocket connection when a connection already exists", WebSocketConst.WebSocket);
        _client.OpenConnection();
        configuration.ReportVerbose("open_connection", configuration.HeadersForLog());
    }

    public void CloseConnection() => _client?.CloseConnection();
    public void Send(WebSocketRequestMessage message) => _client?.Send(message);

    /// <summary>Creates the one client that is used for the rest of the run.</summary>
    private void CreateClient()
    {
        // Must run once, or the handlers below would be attached twice and each event raised
        // twice.
        SignalBus.Get<OnProfileFetchedSignal>().Unsubscribe(CreateClient);
        _client = client.Value;
        // The lambda looks up the listeners when the event is raised, so those who subscribed
        // before the client existed are reached too.
        _client.OnOpen += () => OnOpen?.Invoke();
        _client.OnClose += code => OnClose?.Invoke(code);
        _client.OnErrorMetrics += error => OnErrorMetrics?.Invoke(error);
        _client.OnError += (message, detail) => OnError?.Invoke(message, detail);
        _client.MessageReceived += message => MessageReceived?.Invoke(message);
    }
}
