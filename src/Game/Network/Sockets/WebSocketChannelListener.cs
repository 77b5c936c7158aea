using Newtonsoft.Json.Linq;
using RealtimeNotification.Runtime.Message;

namespace RealtimeNotification.Runtime.Channel;

public interface IWebSocketChannelListener
{
    Task HandleMessage(WebSocketIncomingMessage? message);
}

/// <summary>Everybody who wants the payloads of one topic as one type, in the order in which the messages came.</summary>
public sealed class WebSocketChannelListener<T>(IJsonSerializer serializer) : IWebSocketChannelListener
{
    private readonly HashSet<Action<T>> _actions = [];
    private Task _lastDelivery = Task.CompletedTask;

    public void Add(Action<T> action) => _actions.Add(action);
    public void Remove(Action<T> action) => _actions.Remove(action);

    public async Task HandleMessage(WebSocketIncomingMessage? message)
    {
        if (message is T raw)
            Deliver(raw);
        else if (message?.Payload is JObject payload)
            await (_lastDelivery = Deliver(serializer.ToObjectAsync<T>(payload), _lastDelivery));
    }

    /// <summary>Payloads are converted side by side: a small one must not overtake a large one.</summary>
    private async Task Deliver(Task<T?> conversion, Task former)
    {
        var payload = await conversion;
        await former.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);
        if (payload is not null)
            Deliver(payload);
    }

    private void Deliver(T payload)
    {
        foreach (var action in _actions.ToArray())
            action(payload);
    }
}
