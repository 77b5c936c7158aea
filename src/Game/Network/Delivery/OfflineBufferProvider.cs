using RealtimeNotification.Runtime.Configuration;
using RealtimeNotification.Runtime.Message;
using RealtimeNotification.Runtime.Signals;

namespace RealtimeNotification.Runtime.OfflineBuffer;

/// <summary>The messages that the last run sent without an acknowledgement. Nothing else is sent until they are back in the queue.</summary>
public interface IOfflineBufferProvider
{
    /// <summary>Empty if another player left the messages, since nobody else may continue their session.</summary>
    string? SessionId { get; }

    /// <summary>Absent when there was no file.</summary>
    List<WebSocketRequestMessage>? Buffer { get; }
    bool IsBufferExists();
    void ClearBuffer();
    bool IsBufferLoaded();
    void PopulateQueueWithOfflineBuffer(Queue<WebSocketRequestMessage> queue, int backendMessageIndex);
    bool CanSendMessage();
}

public sealed class OfflineBufferProvider(
    IOfflineBufferSaveLoad offlineBufferSaveLoad, IWebSocketConfiguration configuration, IMetricsReporter metrics)
    : GameService, IOfflineBufferProvider
{
    private bool _queueUpdated, _bufferLoaded;

    public string? SessionId => offlineBufferSaveLoad.LoadSessionId();
    public List<WebSocketRequestMessage>? Buffer { get; private set; }

    public override async Task InitializeAsync()
    {
        Listen<WebSocketNewSessionSignal>(OnNewSession);
        Buffer = await offlineBufferSaveLoad.LoadBufferAsync();
        _bufferLoaded = true;
    }

    public bool IsBufferExists() => !string.IsNullOrEmpty(SessionId) && Buffer is { Count: > 0 };
    public void ClearBuffer() => offlineBufferSaveLoad.ClearBuffer();
    public bool IsBufferLoaded() => _bufferLoaded;
    public bool CanSendMessage() => !configuration.EnableOfflineBuffer || _queueUpdated;

    /// <summary>
    /// The messages of the last run come first, under the numbers that the backend expects next. Their file stays until the queue is
    /// written over it, since the game may be killed before.
    /// </summary>
    public void PopulateQueueWithOfflineBuffer(Queue<WebSocketRequestMessage> queue, int backendMessageIndex)
    {
        _queueUpdated = true;
        if (!IsBufferExists())
            return;
        var entries = configuration.OfflineBufferWhitelist.Split(',');
        Buffer!.RemoveAll(message => message.MessageIndex <= backendMessageIndex || !entries.Any(entry => IsOf(message, entry)));
        foreach (var message in Buffer)
            metrics.Send(
                "ws_client", new MetricDimension("type", "client_offline_buffer_message"),
                new("topic", message.Topic ?? ""), new("action", message.Action ?? ""));
        WebSocketRequestMessage[] all = [.. Buffer, .. queue];
        queue.Clear();
        foreach (var message in all)
        {
            message.SetMessageIndex(++backendMessageIndex);
            queue.Enqueue(message);
        }
    }

    /// <summary>An entry of the whitelist is a topic, or a topic and an action with a dot between.</summary>
    private static bool IsOf(WebSocketRequestMessage message, string entry) =>
        entry == (entry.Contains('.') ? $"{message.Topic}.{message.Action}" : message.Topic);

    private void OnNewSession()
    {
        ClearBuffer();
        Buffer = [];
        _queueUpdated = true;
    }
}
