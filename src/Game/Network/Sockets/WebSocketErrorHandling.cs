/*
 * Subscribes to the topic for backend errors while the service is initialized and writes each
 * message to the error log.
 */
using Newtonsoft.Json;
using RealtimeNotification.Runtime.Channel;
using RealtimeNotification.Runtime.Message;

namespace RealtimeNotification.Runtime.Metrics;

/// <summary>Logs the errors that the backend sends.</summary>
public sealed class WebSocketErrorHandling(IWebSocketChannelService channels, ILogger logger) : IService
{
    public Task InitializeAsync()
    {
        channels.Subscribe<WebSocketIncomingMessage>(WebSocketConst.BackendErrorsTopic, OnBackendError);
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        // Needs the same topic and method as the subscription, so that the two match.
        channels.Unsubscribe<WebSocketIncomingMessage>(WebSocketConst.BackendErrorsTopic, OnBackendError);
        return Task.CompletedTask;
    }

    /// <summary>
    /// A missing payload leaves the end of the text empty; Formatting.None keeps a large one on one
    /// line.
    /// </summary>
    private void OnBackendError(WebSocketIncomingMessage message) => logger.Error(
        $"A web socket error message was received from the server, topic: {message.Topic}, message: {message.Payload?.ToString(Formatting.None)}",
        WebSocketConst.WebSocket);
}
