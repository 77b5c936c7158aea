using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace RealtimeNotification.Runtime.Message;

/// <summary>One message of the backend, shared by everybody who hears it.</summary>
public sealed class WebSocketIncomingMessage
{
    /// <summary>The id of the request that this message answers, if any.</summary>
    [JsonProperty("id")] public string? Id;
    [JsonProperty("topic")] public string? Topic;
    [JsonProperty("payload")] public JToken? Payload;
    [JsonProperty("metadata")] public Dictionary<string, string> MetaData = [];
}
