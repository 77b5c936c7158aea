/*
 * Turns the events of the live line and the end of each request into one metric, told apart by its
 * "type" dimension. The handlers are attached in InitializeAsync and the event handlers are taken
 * off again in DeinitializeAsync, so the two lists must stay in step.
 */
using System.Globalization;
using RealtimeNotification.Runtime.Message;
using RealtimeNotification.Runtime.Signals;

namespace RealtimeNotification.Runtime.Tracking;

/// <summary>Counts what happens on the live line.</summary>
public sealed class WebSocketMetricsService(IWebSocketEvents webSocketEvents, IMetricsReporter metrics) : GameService
{
    private const string Metric = "ws_client";

    public override Task InitializeAsync()
    {
        webSocketEvents.OnOpen += OnOpen;
        webSocketEvents.OnClose += OnClose;
        webSocketEvents.OnErrorMetrics += OnError;
        webSocketEvents.MessageReceived += OnMessageReceived;
        Listen<WebSocketRequestReplyFinishedSignal>(OnRequestFinished);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        webSocketEvents.OnOpen -= OnOpen;
        webSocketEvents.OnClose -= OnClose;
        webSocketEvents.OnErrorMetrics -= OnError;
        webSocketEvents.MessageReceived -= OnMessageReceived;
        return base.DeinitializeAsync();
    }

    private void OnOpen() => metrics.Send(Metric, new MetricDimension("type", "open"));
    /// <summary>
    /// WebSocketQueueWrapper raises this only for a close that came with a code, so closes made by
    /// the game itself aren't counted.
    /// </summary>
    private void OnClose(ushort code) =>
        metrics.Send(Metric, new MetricDimension("type", "close"), new("code", code.ToString(CultureInfo.InvariantCulture)));
    private void OnError(string reason) => metrics.Send(Metric, new MetricDimension("type", "error"), new("reason", reason));

    /// <summary>
    /// Heartbeats are dropped before this event. The message is null if the frame held a JSON null,
    /// and the topic is then null too.
    /// </summary>
    private void OnMessageReceived(WebSocketIncomingMessage? message) =>
        metrics.Send(Metric, new MetricDimension("type", "message_received"), new("topic", message?.Topic));

    /// <summary>
    /// Sends the duration as the value of the metric; the other handlers give none.
    /// </summary>
    private void OnRequestFinished(WebSocketRequestReplySignalPayload request) => metrics.Send(
        Metric, request.TimeInSeconds, new("type", "request_reply_finished_seconds"), new("status", request.Success ? "OK" : "ERROR"),
        new("topic", request.Topic), new("action", request.Action), new("reason", request.Error));
}
