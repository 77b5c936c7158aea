using Newtonsoft.Json;

namespace Core.Analytics;

/// <summary>One queued event. It never changes, so any thread may read it.</summary>
public sealed record ReportItem(string MessageJSON, string EventName, string? TimeString = null, string? Version = null)
{
    /// <summary>The message is JSON already; the name and the time stand as they are.</summary>
    public override string ToString() => $$"""{"event":"{{EventName}}","msg":{{MessageJSON}},"time":"{{TimeString}}"}""";
}

/// <summary>
/// Events that wait to be sent, in three queues: new ones, those reported before the login, and those left over from an earlier attempt.
/// </summary>
public sealed class ReportList
{
    private static readonly HashSet<string> UnsecuredEvents = ["app_loaded", "registration_end_client", "registration_started_client"];

    private readonly OrderedDictionary<string, ReportItem> _secure = [], _insecure = [], _legacy = [];

    public int Count => _secure.Count + _insecure.Count + _legacy.Count;
    public IReadOnlyDictionary<string, ReportItem> Secure => _secure;
    public IReadOnlyDictionary<string, ReportItem> Insecure => _insecure;

    public IReadOnlyDictionary<string, ReportItem> Legacy
    {
        get
        {
            RefreshLegacy();
            return _legacy;
        }
    }

    /// <summary>A copy, the oldest first.</summary>
    public KeyValuePair<string, ReportItem>[] All => [.. _legacy, .. _secure, .. _insecure];

    public void Add(string id, ReportItem item) => (UnsecuredEvents.Contains(item.EventName) ? _insecure : _secure).TryAdd(id, item);

    public void Remove(string id)
    {
        _secure.Remove(id);
        _insecure.Remove(id);
        _legacy.Remove(id);
    }

    public void RefreshLegacy()
    {
        foreach (var fresh in new[] { _secure, _insecure })
        {
            foreach (var (id, item) in fresh)
                _legacy.TryAdd(id, item);
            fresh.Clear();
        }
    }

    public void UnionReportList(ReportList other)
    {
        foreach (var (id, item) in other.All)
            Add(id, item);
    }

    public static string ToJsonString(IEnumerable<KeyValuePair<string, ReportItem>> reports) =>
        JsonConvert.SerializeObject(new Dictionary<string, ReportItem>(reports));

    public static ReportList FromJsonString(string text)
    {
        var list = new ReportList();
        foreach (var (id, item) in JsonConvert.DeserializeObject<Dictionary<string, ReportItem?>>(text) ?? [])
        {
            if (item is { EventName: not null, MessageJSON: not null })
                list.Add(id, item);
        }
        return list;
    }
}
