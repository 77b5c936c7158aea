using RealtimeNotification.Runtime.Channel;
using RealtimeNotification.Runtime.Message;
using RealtimeNotification.Runtime.Signals;

namespace Quillfen.Nelvora.States;

/// <summary>After an error of the backend, the session starts again, since nobody knows which messages were accepted.</summary>
public sealed class BackendErrorHandler(IWebSocketChannelService webSocketChannelService) : IService
{
    private const string Topic = "backend-errors";

    public Task InitializeAsync()
    {
        webSocketChannelService.Subscribe<WebSocketIncomingMessage>(Topic, OnError);
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        webSocketChannelService.Unsubscribe<WebSocketIncomingMessage>(Topic, OnError);
        return Task.CompletedTask;
    }

    private void OnError(WebSocketIncomingMessage message) => SignalBus.Get<WebSocketResetSessionSignal>().Invoke("backendError");
}
