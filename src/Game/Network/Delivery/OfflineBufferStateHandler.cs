using Core.Signal;
using RealtimeNotification.Runtime.Channel;
using RealtimeNotification.Runtime.Configuration;
using RealtimeNotification.Runtime.Signals;

namespace RealtimeNotification.Runtime.OfflineBuffer;

/// <summary>The last number that the backend received in the resumed session; 0 for none.</summary>
public sealed record OfflineBufferMessage
{
    public int MessageIndex { get; init; }
}

/// <summary>After each connection, waits for the backend's message about the progress of the session, and checks whether it is plausible.</summary>
public sealed class OfflineBufferStateHandler(
    IWebSocketChannelService channels, IWebSocketService webSocketService, IWebSocketEvents webSocketEvents, IOfflineBufferProvider offlineBuffer,
    IWebSocketConfiguration configuration, IMetricsReporter metrics, ILogger logger) : GameService, IDisposable
{
    private const string Topic = "offline-buffer-state-message";
    private CancellationTokenSource? _cts;
    private bool _offlineBufferMsgReceived;

    public override Task InitializeAsync()
    {
        Listen<OnProfileFetchedSignal>(OnProfileFetched);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        webSocketEvents.OnOpen -= OnOpen;
        channels.Unsubscribe<OfflineBufferMessage>(Topic, OnStateMessage);
        StopWaiting();
        return base.DeinitializeAsync();
    }

    public void Dispose() => StopWaiting();

    private void OnProfileFetched()
    {
        SignalBus.Get<OnProfileFetchedSignal>().Unsubscribe(OnProfileFetched);
        if (!configuration.EnableOfflineBuffer)
            return;
        webSocketEvents.OnOpen += OnOpen;
        channels.Subscribe<OfflineBufferMessage>(Topic, OnStateMessage);
    }

    private void OnOpen()
    {
        StopWaiting();
        _cts = new CancellationTokenSource();
        WaitForStateMessage(_cts.Token).Forget();
    }

    private async Task WaitForStateMessage(CancellationToken token)
    {
        await Wait.OutsideSeconds(configuration.OfflineBufferStateMessageTtl / 1000.0, token);
        logger.Error("Offline buffer state message has not arrived yet", WebSocketConst.WebSocket);
        metrics.Send("ws_client", new MetricDimension("type", "buffer_state_ttl_reached"));
        webSocketService.CloseConnection();
    }

    private void StopWaiting()
    {
        _cts?.Cancel();
        _cts?.Dispose();
        _cts = null;
    }

    /// <summary>Only the first message of a run is needed. Afterwards, both sides know their position.</summary>
    private void OnStateMessage(OfflineBufferMessage state)
    {
        if (_offlineBufferMsgReceived)
            return;
        _offlineBufferMsgReceived = true;
        webSocketEvents.OnOpen -= OnOpen;
        StopWaiting();
        if (Fits(state.MessageIndex))
            SignalBus.Get<OfflineBufferStateMessageReceivedSignal>().Invoke(state.MessageIndex);
        else
            AbandonSession(state.MessageIndex);
    }

    /// <summary>A session that began in this run needs no catching up, since its queue knows its position.</summary>
    private bool Fits(int index) =>
        index == 0 || offlineBuffer.CanSendMessage()
        || offlineBuffer.Buffer?.Any(message => message.MessageIndex == index || message.MessageIndex == index + 1) == true;

    private void AbandonSession(int index)
    {
        var (first, last) = (offlineBuffer.Buffer?.FirstOrDefault(), offlineBuffer.Buffer?.LastOrDefault());
        logger.Error(
            $"Message index received not exist in buffer messageIndex: {index}, minMessageInBuffer: {first?.MessageIndex}, "
            + $"maxMessageInBuffer: {last?.MessageIndex}, reconnecting",
            WebSocketConst.WebSocket);
        metrics.Send("ws_client", new MetricDimension("type", "offline_buffer_state_message_index_mismatch"));
        SignalBus.Get<WebSocketResetSessionSignal>().Invoke("offlineBufferMsgMismatch");
    }
}
