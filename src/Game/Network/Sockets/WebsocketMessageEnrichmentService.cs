using Newtonsoft.Json.Linq;

namespace RealtimeNotification.Runtime;

/// <summary>Entries that every message carries along, by their names.</summary>
public interface IWebsocketMessageEnrichmentService
{
    void AddEnrichAction(string key, Func<JToken?>? provider);
    void RemoveEnrichAction(string key);
    Dictionary<string, JToken>? GetEnrichData();
}

public sealed class WebsocketMessageEnrichmentService(ILogger logger) : IWebsocketMessageEnrichmentService
{
    private readonly Dictionary<string, Func<JToken?>> _enrichFunctions = [];

    public void AddEnrichAction(string key, Func<JToken?>? provider)
    {
        if (!string.IsNullOrEmpty(key) && provider != null)
            _enrichFunctions[key] = provider;
    }

    public void RemoveEnrichAction(string key) => _enrichFunctions.Remove(key);

    /// <summary>If one function fails, the message is sent without any of the entries.</summary>
    public Dictionary<string, JToken>? GetEnrichData()
    {
        if (_enrichFunctions.Count == 0)
            return null;
        try
        {
            var entries = new Dictionary<string, JToken>();
            foreach (var (name, provide) in _enrichFunctions)
            {
                if (provide() is { } entry)
                    entries[name] = entry.DeepClone();
            }
            return entries;
        }
        catch (Exception error)
        {
            logger.Error(error.ToString(), WebSocketConst.WebSocket);
            return null;
        }
    }
}
