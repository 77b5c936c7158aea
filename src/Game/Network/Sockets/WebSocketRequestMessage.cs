/*
 * Describes what the game sends: a plain message, and a request that expects a reply. Fields
 * marked JsonIgnore stay in the game, so what the backend needs of them is copied into the
 * metadata, namely the index, the profile version and the request's id. Use the methods rather
 * than the fields for these, or the two places drift apart. WebSocketFrames writes the message and
 * merges the enrichment into its payload.
 */
using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace RealtimeNotification.Runtime.Message;

/// <summary>One message to the backend. It stays in the delivery queue until the backend has received it.</summary>
public class WebSocketRequestMessage
{
    public const string IndexKey = "msg_index";
    private const string ProfileVersionKey = "profile_version";

    [JsonProperty("topic", NullValueHandling = NullValueHandling.Ignore)] public string? Topic;
    [JsonProperty("action", NullValueHandling = NullValueHandling.Ignore)] public string? Action;
    [JsonProperty("payload", NullValueHandling = NullValueHandling.Ignore)] public object? Payload;
    [JsonProperty("metadata", NullValueHandling = NullValueHandling.Ignore)] public Dictionary<string, string>? MetaData;
    /// <summary>
    /// The backend gets this only through the metadata entry that SetMessageIndex writes.
    /// </summary>
    [JsonIgnore] public int MessageIndex;
    [JsonIgnore] public string? profileVersion;

    /// <summary>Joins the payload when the message is written.</summary>
    [JsonIgnore] public Dictionary<string, JToken>? EnrichmentPayload;

    public WebSocketRequestMessage() => MetaData = [];

    public WebSocketRequestMessage(
        string? topic, string? action, object? payload, string profileVersion, Dictionary<string, JToken>? enrichmentPayload,
        Dictionary<string, string>? metaData = null)
    {
        MetaData = [];
        UpdateParams(topic, action, payload, profileVersion, enrichmentPayload, metaData);
    }

    /// <summary>Values in <paramref name="metaData"/> take the place of <paramref name="version"/>.</summary>
    public void UpdateParams(
        string? topic, string? action, object? payload, string version, Dictionary<string, JToken>? enrichmentPayload,
        Dictionary<string, string>? metaData)
    {
        Topic = topic;
        Action = action;
        Payload = payload;
        profileVersion = version;
        EnrichmentPayload = enrichmentPayload;
        // Written before the loop so that metaData can replace it: version "7" with
        // profile_version "8" sends "8", while the field profileVersion stays "7". Entries from
        // earlier calls aren't cleared.
        AddMetaData(ProfileVersionKey, version);
        foreach (var (key, value) in metaData ?? [])
            AddMetaData(key, value);
    }

    /// <summary>
    /// Creates the dictionary if there is none and replaces the value of an existing key.
    /// </summary>
    public void AddMetaData(string key, string value) => (MetaData ??= [])[key] = value;

    public void SetMessageIndex(int index)
    {
        MessageIndex = index;
        AddMetaData(IndexKey, index.ToString(CultureInfo.InvariantCulture));
    }
}

/// <summary>A message that the backend answers, once for each id.</summary>
public sealed class WebsocketRequestReplyMessage : WebSocketRequestMessage
{
    private const string IdKey = "msg_uuid";

    /// <summary>
    /// Sent as metadata under IdKey, which only the constructor writes; assigning another id later
    /// wouldn't reach the backend.
    /// </summary>
    [JsonIgnore] public string ID;
    [JsonProperty("request_reply")] public bool RequestReply = true;

    public WebsocketRequestReplyMessage(
        string id, string? topic, string? action, object? payload, string profileVersion, Dictionary<string, JToken>? enrichmentPayload)
        : base(topic, action, payload, profileVersion, enrichmentPayload)
    {
        ID = id;
        AddMetaData(IdKey, id);
    }

    public WebsocketRequestReplyMessage(
        string? topic, string? action, object? payload, string profileVersion, Dictionary<string, JToken>? enrichmentPayload)
        : this(GenerateUuid(), topic, action, payload, profileVersion, enrichmentPayload)
    {
    }

    public static string GenerateUuid() => Guid.NewGuid().ToString();

    /// <summary>For the next attempt: the same question with an index of its own.</summary>
    public WebsocketRequestReplyMessage Clone()
    {
        // Keeps the id, so both attempts count as one question. Payload and enrichment are the
        // same objects as in the original, but the metadata gets a dictionary of its own.
        var clone = new WebsocketRequestReplyMessage(ID, Topic, Action, Payload, profileVersion ?? "", EnrichmentPayload);
        // The old index is copied too: after a message with index 4, the clone has "4" in its
        // metadata and 0 in MessageIndex until SetMessageIndex sets both.
        foreach (var (key, value) in MetaData ?? [])
            clone.AddMetaData(key, value);
        return clone;
    }
}
