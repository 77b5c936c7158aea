/*
 * Builds the frames that the server sends and turns them into JSON text for SocketLine.
 * SessionBook also stores whole frames as JSON and reads them back to repeat answers, so renaming
 * a property of the record affects stored data.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Sockets;

/// <summary>A message from the server to a client.</summary>
internal sealed record Frame(string Topic, JToken? Payload, string? Id = null)
{
    /// <summary>Tells a quiet client every two seconds that the line is alive.</summary>
    public static Frame Heartbeat { get; } = new("heartbeat", Payload: null);

    public static Frame Acknowledge(int number) => new("external-message-ack", new JObject { ["MessageIndex"] = number });

    public static Frame Resume(int number) => new("offline-buffer-state-message", new JObject { ["MessageIndex"] = number });

    public static Frame Error(string type, string message) => new("backend-errors", new JObject { ["type"] = type, ["message"] = message });

    public static Frame Reply(string request, JToken? payload) => new("replies", payload, request);

    /// <summary>
    /// Parts that are null are left out: Reply("r1", null) becomes {"topic":"replies","id":"r1"}.
    /// </summary>
    public string ToText()
    {
        var frame = new JObject { ["topic"] = Topic };
        if (Id != null)
            frame["id"] = Id;
        if (Payload != null)
            frame["payload"] = Payload;
        return frame.ToString(Formatting.None);
    }
}
