/*
 * Defines the log cache's contract and its stored shape: a list of entries, next to a count of how
 * many share a hash.
 */
namespace Nelvora.Core.Logging;

public enum LogCacheType
{
    Warning = 0,
    Error = 1,
    Exception = 2,
}

/// <summary>Keeps warnings and errors while there is no connection.</summary>
public interface ILogCacheService
{
    void CacheWarning(string message, string tag, Dictionary<string, object?> payload);
    void CacheError(string message, string tag, Dictionary<string, object?> payload);
    void CacheException(string message, string tag, Dictionary<string, object?> payload);
    Task FlushCacheAsync();
}

/// <summary>The format of the file, whose property names can't change.</summary>
public sealed class CachedLog
{
    public string Message { get; set; } = "";
    public string Tag { get; set; } = "";
    public Dictionary<string, object?>? Payload { get; set; }
    public LogCacheType Type { get; set; }
    /// <summary>
    /// Milliseconds since the Unix epoch, in UTC.
    /// </summary>
    public long Timestamp { get; set; }
    public string Hash { get; set; } = "";
}

public sealed class LogCacheData
{
    public List<CachedLog> Logs { get; set; } = [];
    /// <summary>
    /// Counts the entries in Logs by their Hash, so both must change together.
    /// </summary>
    public Dictionary<string, int> HashCounts { get; set; } = [];
}
