/*
 * Turns outgoing messages into compact JSON and incoming text into messages; malformed text throws
 * a JsonException for the caller to handle.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using RealtimeNotification.Runtime.Message;

namespace RealtimeNotification.Runtime;

/// <summary>Messages as the text of one frame, and back.</summary>
public static class WebSocketFrames
{
    public static string WebSocketRequestMessageToJson(WebSocketRequestMessage message)
    {
        var frame = JObject.FromObject(message);
        // Extras join only a payload that is a JSON object, and win over equal names: {"a":1} with
        // a=2 and b=3 becomes {"a":2,"b":3}.
        if (frame["payload"] is JObject payload)
        {
            foreach (var (name, entry) in message.EnrichmentPayload ?? [])
                payload[name] = entry;
        }
        return frame.ToString(Formatting.None);
    }

    public static WebSocketIncomingMessage? Read(string frame) => JsonConvert.DeserializeObject<WebSocketIncomingMessage>(frame);
}
