using System.Diagnostics;
using Newtonsoft.Json;
using Quillfen.Nelvora.OfflineMode;
using RealtimeNotification.Runtime.Channel;
using RealtimeNotification.Runtime.Configuration;
using RealtimeNotification.Runtime.DeliveryGuarantee;
using RealtimeNotification.Runtime.Message;
using RealtimeNotification.Runtime.Signals;

namespace RealtimeNotification.Runtime.WebsocketRequests;

/// <summary>How every feature talks to the backend over the live line. Nothing here throws: a failure is a result.</summary>
public interface IWebsocketRequestService
{
    /// <summary>Asks up to <paramref name="retryCount"/> times, and waits <paramref name="timeout"/> seconds for each answer.</summary>
    Task<WebsocketRequestResult<T>> Request<T>(string topic, string action, object? payload, float timeout = 5, int retryCount = 3);
    void Send(string topic, string action, object? payload);
    void SendWithExtraData(string topic, string action, object? payload, Dictionary<string, string> extraData);
}

/// <summary>A reply, or why there is none.</summary>
public sealed class WebsocketRequestResult<T>(bool isSuccess, T? data, string? error, string? shortError)
{
    public bool IsSuccess => isSuccess;
    public T? Data => data;
    public string? Error => error;
    public string? ShortError => shortError;
}

public sealed class WebsocketRequestService(
    IWebSocketDeliveryGuaranteeService delivery, IWebSocketService line, IWebSocketChannelService channels, IWebSocketConfiguration configuration,
    IWebsocketMessageEnrichmentService enrichment, IOfflineService offline, IJsonSerializer serializer, ILogger logger)
    : GameService, IWebsocketRequestService
{
    private const string Topic = "replies";
    private readonly Dictionary<string, TaskCompletionSource<WebSocketIncomingMessage>> _waitForRequests = [];
    private TaskCompletionSource _sessionEnd = new();

    public override Task InitializeAsync()
    {
        channels.Subscribe<WebSocketIncomingMessage>(Topic, OnMessageReceived);
        Listen<WebSocketNewSessionSignal>(AskAgain);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        channels.Unsubscribe<WebSocketIncomingMessage>(Topic, OnMessageReceived);
        return base.DeinitializeAsync();
    }

    public void Send(string topic, string action, object? payload) => SendWithExtraData(topic, action, payload, []);

    public void SendWithExtraData(string topic, string action, object? payload, Dictionary<string, string> extraData)
    {
        if (!offline.IsOffline)
            delivery.Send(new WebSocketRequestMessage(topic, action, payload, configuration.ProfileVersion, enrichment.GetEnrichData(), extraData));
    }

    public async Task<WebsocketRequestResult<T>> Request<T>(string topic, string action, object? payload, float timeout = 5, int retryCount = 3)
    {
        if (offline.IsOffline)
            return Failure<T>("offline-mode");
        if (!configuration.Enabled)
            return Failure<T>("Websocket is disabled");
        var watch = Stopwatch.StartNew();
        var result = await RequestInternal<T>(topic, action, payload, timeout, retryCount);
        SignalBus.Get<WebSocketRequestReplyFinishedSignal>().Invoke(
            new((float)watch.Elapsed.TotalSeconds, topic, action, result.IsSuccess, result.ShortError));
        return result;
    }

    private async Task<WebsocketRequestResult<T>> RequestInternal<T>(string topic, string action, object? payload, float timeout, int retryCount)
    {
        var message = new WebsocketRequestReplyMessage(topic, action, payload, configuration.ProfileVersion, enrichment.GetEnrichData());
        return await SendWithRetry(message, timeout, retryCount) is { } reply ? Convert<T>(reply) : Failure<T>("timeout");
    }

    private static WebsocketRequestResult<T> Failure<T>(string error) => new(isSuccess: false, default, error, error);

    private WebsocketRequestResult<T> Convert<T>(WebSocketIncomingMessage reply)
    {
        if (reply is T raw)
            return new(isSuccess: true, raw, error: null, shortError: null);
        var json = reply.Payload?.ToString(Formatting.Indented) ?? "";
        return serializer.Deserialize<T>(json) is { } data
            ? new(isSuccess: true, data, error: null, shortError: null)
            : new(isSuccess: false, default, "Failed to deserialize json, Json " + json, "deserialization_failed");
    }

    /// <summary>A reply to an earlier attempt is as good as one to the last.</summary>
    private async Task<WebSocketIncomingMessage?> SendWithRetry(WebsocketRequestReplyMessage message, float timeoutInSeconds, int retryCount)
    {
        var (run, reply) = (GameHost.Current.RunToken, new TaskCompletionSource<WebSocketIncomingMessage>());
        _waitForRequests.Add(message.ID, reply);
        try
        {
            for (var attempt = 0; attempt < retryCount && !reply.Task.IsCompleted && !offline.IsOffline && !line.IsRefused; attempt++)
            {
                delivery.Send(message.Clone());
                using var patience = new CancellationTokenSource();
                await Task.WhenAny(
                    reply.Task, Wait.OutsideSeconds(timeoutInSeconds, patience.Token),
                    Wait.Until(() => line.IsRefused, patience.Token), _sessionEnd.Task);
                // Continue at once, so that the answer is handled before any later message.
                patience.Cancel();
                // In the next run, no code waits for it any more.
                run.ThrowIfCancellationRequested();
            }
        }
        finally
        {
            _waitForRequests.Remove(message.ID);
        }
        return reply.Task.IsCompleted ? await reply.Task : null;
    }

    private void AskAgain() => AskInNewSession().Forget();

    /// <summary>Drops the requests of the last session, whose queue is emptied in this frame.</summary>
    private async Task AskInNewSession()
    {
        var last = _sessionEnd;
        _sessionEnd = new TaskCompletionSource();
        await Wait.NextFrame();
        last.SetResult();
    }

    private void OnMessageReceived(WebSocketIncomingMessage message)
    {
        if (string.IsNullOrEmpty(message.Id))
            logger.Error($"A incomingMessage was received without ID, {message.Payload}");
        else if (_waitForRequests.TryGetValue(message.Id, out var waiting))
            waiting.TrySetResult(message);
    }
}
