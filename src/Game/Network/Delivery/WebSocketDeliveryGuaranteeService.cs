using Core.Signal;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using RealtimeNotification.Runtime.Channel;
using RealtimeNotification.Runtime.Configuration;
using RealtimeNotification.Runtime.Message;
using RealtimeNotification.Runtime.OfflineBuffer;
using RealtimeNotification.Runtime.Signals;

namespace RealtimeNotification.Runtime.DeliveryGuarantee;

public interface IWebSocketDeliveryGuaranteeService
{
    void Send(WebSocketRequestMessage message);

    /// <summary>The messages that the backend hasn't acknowledged yet, in order.</summary>
    IEnumerable<WebSocketRequestMessage> GetBuffer();
}

/// <summary>The highest number that the backend has received in this session.</summary>
public sealed class DeliveryGuaranteeMessage
{
    public int MessageIndex;
}

/// <summary>Numbers the messages of a session and sends them again until the backend has them.</summary>
public sealed class WebSocketDeliveryGuaranteeService(
    IWebSocketService webSocketService, IWebSocketEvents webSocketEvents, IWebSocketChannelService channels, IOfflineBufferProvider offlineBuffer,
    IWebSocketConfiguration configuration, IJsonSerializer serializer, ILogger logger) : GameService, IWebSocketDeliveryGuaranteeService, IDisposable
{
    private const string Topic = "external-message-ack";
    private readonly Queue<WebSocketRequestMessage> _buffer = new();
    private int _messageIndex, _lastAckIndex;
    private bool _hasLeft;
    private CancellationTokenSource? _bufferCooldownCounterCancellationTokenSource;

    public bool CanSendBuffer => _bufferCooldownCounterCancellationTokenSource == null && offlineBuffer.CanSendMessage();

    public override Task InitializeAsync()
    {
        ResetSession("appLoad");
        webSocketEvents.OnOpen += OnOpen;
        channels.Subscribe<WebSocketIncomingMessage>(Topic, OnAcknowledged);
        Listen<WebSocketResetSessionSignal>(ResetSession);
        Listen<OnProfileFetchedSignal>(OnProfileFetched);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        webSocketEvents.OnOpen -= OnOpen;
        channels.Unsubscribe<WebSocketIncomingMessage>(Topic, OnAcknowledged);
        StopCooldown();
        return base.DeinitializeAsync();
    }

    public void Dispose() => StopCooldown();
    public IEnumerable<WebSocketRequestMessage> GetBuffer() => _buffer;

    public void Send(WebSocketRequestMessage message)
    {
        if (!TryFreeze(message))
            return;
        message.SetMessageIndex(++_messageIndex);
        _buffer.Enqueue(message);
        SignalBus.Get<BufferUpdatedSignal>().Invoke();
        configuration.ReportVerbose("queue_socket_msg", $"{message.Topic}.{message.Action}:{_messageIndex}");
        if (offlineBuffer.CanSendMessage())
            Transmit(message);
    }

    /// <summary>
    /// Turns the payload into JSON now, so that later changes don't matter. A payload that can't be turned into JSON would otherwise
    /// break each connection that tries to send it.
    /// </summary>
    private bool TryFreeze(WebSocketRequestMessage message)
    {
        try
        {
            message.Payload = message.Payload == null ? null : JToken.FromObject(message.Payload);
            return true;
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException or NotSupportedException)
        {
            logger.Error($"The message {message.Topic}.{message.Action} can't be written and isn't sent: {error.Message}", WebSocketConst.WebSocket);
            return false;
        }
    }

    /// <summary>A new connection knows nothing of what the last one was given, however short ago that was.</summary>
    private void OnOpen()
    {
        StopCooldown();
        SendBuffer();
    }

    private void SendBuffer()
    {
        if (!CanSendBuffer)
            return;
        foreach (var message in _buffer)
            Transmit(message);
        CoolDown().Forget();
    }

    private void Transmit(WebSocketRequestMessage message)
    {
        _hasLeft |= webSocketService.IsOpen;
        webSocketService.Send(message);
    }

    private async Task CoolDown()
    {
        var cooldown = _bufferCooldownCounterCancellationTokenSource = new CancellationTokenSource();
        await Wait.RealSeconds(configuration.BufferSendCooldownMs / 1000.0, cooldown.Token);
        if (_bufferCooldownCounterCancellationTokenSource == cooldown)
            StopCooldown();
    }

    private void StopCooldown()
    {
        var cooldown = _bufferCooldownCounterCancellationTokenSource;
        _bufferCooldownCounterCancellationTokenSource = null;
        cooldown?.Cancel();
        cooldown?.Dispose();
    }

    /// <summary>Must be handled at once. If the session ended first, the acknowledgement would count for messages of the next session.</summary>
    private void OnAcknowledged(WebSocketIncomingMessage message)
    {
        if (message.Payload is not JObject payload || serializer.ToObject<DeliveryGuaranteeMessage>(payload) is not { MessageIndex: var ack })
            return;
        configuration.ReportVerbose("received_ack", $"local:{_lastAckIndex}, remote:{ack}");
        if (ack < _lastAckIndex)
        {
            logger.Error($"socket buffer: received new ack index smaller than previous: new is {ack}, last is {_lastAckIndex}, not sending buffer");
            return;
        }
        while (_buffer.TryPeek(out var first) && first.MessageIndex <= ack)
            _buffer.Dequeue();
        if (_buffer.Count == 0)
            SignalBus.Get<AllAcknowledgedSignal>().Invoke();
        if (configuration.DontSendBufferOnAck)
            SignalBus.Get<BufferUpdatedSignal>().Invoke();
        else
            SendBuffer();
        _lastAckIndex = ack;
    }

    /// <summary>
    /// A message that may have arrived must not be sent twice. Once any has left the device, all waiting ones have been given to the connection,
    /// which still sends them before it closes. So they are dropped; otherwise they go with the new session.
    /// </summary>
    private void ResetSession(string reason)
    {
        if (_hasLeft)
            _buffer.Clear();
        _lastAckIndex = -1;
        _hasLeft = false;
        NumberAfter(0);
        StopCooldown();
        configuration.ReportVerbose("reset_buffer", reason);
    }

    private void NumberAfter(int last)
    {
        _messageIndex = last;
        foreach (var message in _buffer)
            message.SetMessageIndex(++_messageIndex);
    }

    private void OnProfileFetched()
    {
        if (!configuration.EnableOfflineBuffer)
            return;
        // Until the session goes on, both are kept in one file.
        if (offlineBuffer.IsBufferExists())
            NumberAfter(offlineBuffer.Buffer![^1].MessageIndex);
        Listen<OfflineBufferStateMessageReceivedSignal>(OnBackendIndex);
        SignalBus.Get<OnProfileFetchedSignal>().Unsubscribe(OnProfileFetched);
    }

    private void OnBackendIndex(int backendMessageIndex)
    {
        // If the session began in this run, messages sent meanwhile may have been acknowledged already.
        var last = offlineBuffer.CanSendMessage() ? Math.Max(_messageIndex, backendMessageIndex) : backendMessageIndex;
        offlineBuffer.PopulateQueueWithOfflineBuffer(_buffer, backendMessageIndex);
        _messageIndex = _buffer.LastOrDefault()?.MessageIndex ?? last;
        _lastAckIndex = backendMessageIndex;
        SignalBus.Get<BufferUpdatedSignal>().Invoke();
        StopCooldown();
        SendBuffer();
    }
}
