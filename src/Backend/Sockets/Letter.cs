using System.Globalization;
using Nelvora.Backend.Accounts;
using Nelvora.Backend.Storage;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Sockets;

/// <summary>A message from a client. Each client numbers its messages from 1. Those with a request id expect a reply.</summary>
internal sealed record Letter(int Number, string Topic, string Action, JToken? Payload, string? Request)
{
    /// <summary>The id of the timed event that the message is about, or empty.</summary>
    public string EventId { get; init; } = "";

    /// <summary>Also true for a request that is sent again after the device's restart, when nobody waits for the reply any more.</summary>
    public bool WasRequest { get; init; }

    private const int LongestName = 200;

    public static Letter Parse(string text)
    {
        try
        {
            var frame = Json.Parse(text);
            var metadata = frame["metadata"] as JObject ?? [];
            var request = frame["request_reply"] is JValue { Value: true } ? Name(metadata, "msg_uuid") : null;
            return int.TryParse(Name(metadata, "msg_index"), CultureInfo.InvariantCulture, out var number) && number > 0
                ? new Letter(number, Name(frame, "topic"), Name(frame, "action"), frame["payload"], request)
                {
                    EventId = Name(metadata, "eventId"),
                    WasRequest = metadata["msg_uuid"] is JValue { Value: string },
                }
                : throw Refusal.Malformed("\"msg_index\" must be a number above 0.");
        }
        catch (JsonException)
        {
            throw Refusal.Malformed("A frame must be a JSON object.");
        }
    }

    private static string Name(JObject holder, string name) => holder[name] switch
    {
        null => "",
        JValue { Value: string { Length: <= LongestName } text } => text,
        _ => throw Refusal.Malformed($"\"{name}\" must be a text of at most {LongestName} letters."),
    };
}
