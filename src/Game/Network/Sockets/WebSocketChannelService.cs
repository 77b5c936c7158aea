/*
 * Hands each socket message to the handlers of its topic. Subscribe keeps one
 * WebSocketChannelListener for each pair of topic and payload type. OnMessageReceived runs the
 * interceptors and then starts the listeners of the topic or, if it has none, queues the message.
 * Subscribing doesn't deliver what is queued: a late subscriber has to ask
 * GetUnhandledMessagesByTopic for it.
 */
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Network;
using RealtimeNotification.Runtime.Message;

namespace RealtimeNotification.Runtime.Channel;

/// <summary>Messages of the backend by their topic. Handlers get the payload as their type, or the message itself if they ask for it.</summary>
public interface IWebSocketChannelService
{
    void Subscribe<T>(string topic, Action<T>? messageReceiverAction);
    void Unsubscribe<T>(string topic, Action<T>? messageReceiverAction);

    /// <summary>The messages of a topic that came before anything had subscribed to it; only the latest are kept.</summary>
    List<T?> GetUnhandledMessagesByTopic<T>(string topic);
}

public sealed class WebSocketChannelService(
    IWebSocketEvents webSocketEvents, IJsonSerializer serializer, IResponseInterceptor[] interceptors, ILogger logger)
    : IWebSocketChannelService, IService
{
    private const int KeptUnhandled = 100;
    private readonly Dictionary<string, Dictionary<Type, IWebSocketChannelListener>> _topicsActions = [];
    private readonly Queue<WebSocketIncomingMessage> _unhandledMessages = new();

    public Task InitializeAsync()
    {
        webSocketEvents.MessageReceived += OnMessageReceived;
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        webSocketEvents.MessageReceived -= OnMessageReceived;
        return Task.CompletedTask;
    }

    public void Subscribe<T>(string topic, Action<T>? messageReceiverAction)
    {
        if (messageReceiverAction == null || string.IsNullOrEmpty(topic))
            return;
        if (!_topicsActions.TryGetValue(topic, out var listeners))
            _topicsActions.Add(topic, listeners = []);
        // The type is both the key and the type argument of the listener, so the casts here and in
        // Unsubscribe hold. Adding an equal action twice has no effect, because the listener keeps
        // a set.
        if (!listeners.TryGetValue(typeof(T), out var listener))
            listeners.Add(typeof(T), listener = new WebSocketChannelListener<T>(serializer));
        ((WebSocketChannelListener<T>)listener).Add(messageReceiverAction);
    }

    /// <summary>
    /// Needs a delegate equal to the subscribed one; a second lambda with the same text isn't. The
    /// listener stays even when it has no actions left, so later messages of the topic aren't
    /// queued.
    /// </summary>
    public void Unsubscribe<T>(string topic, Action<T>? messageReceiverAction)
    {
        if (messageReceiverAction != null
            && !string.IsNullOrEmpty(topic)
            && _topicsActions.GetValueOrDefault(topic)?.GetValueOrDefault(typeof(T)) is { } listener)
            ((WebSocketChannelListener<T>)listener).Remove(messageReceiverAction);
    }

    /// <summary>
    /// Removes nothing, so a second call returns the same messages again. A payload that is no
    /// JObject, such as an array, gives a default entry unless the message itself is asked for.
    /// </summary>
    public List<T?> GetUnhandledMessagesByTopic<T>(string topic) =>
        [.. _unhandledMessages.Where(message => message.Topic == topic).Select(message =>
            message is T raw ? raw : message.Payload is JObject payload ? serializer.ToObject<T>(payload) : default)];

    private void OnMessageReceived(WebSocketIncomingMessage? message)
    {
        if (message == null || string.IsNullOrEmpty(message.Topic))
            return;
        // An interceptor that throws must not keep the message from its handlers.
        try
        {
            InterceptionResponseUtility.InterceptResponse(message.Payload, interceptors);
        }
        catch (Exception error)
        {
            logger.Error($"Something went wrong during Notify of interception: {error}");
        }
        if (_topicsActions.TryGetValue(message.Topic, out var listeners))
        {
            // Copied, because a handler may subscribe to this topic with another type during the
            // loop. Listeners aren't awaited, so a slow conversion in one doesn't hold up the
            // others.
            foreach (var listener in listeners.Values.ToArray())
                listener.HandleMessage(message).Forget();
            return;
        }
        // The limit is shared by all topics: with 100 messages waiting, the next one pushes out
        // the oldest, whatever its topic.
        if (_unhandledMessages.Count == KeptUnhandled)
            _unhandledMessages.Dequeue();
        _unhandledMessages.Enqueue(message);
    }
}
