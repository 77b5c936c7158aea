using Logger.Types;
using Newtonsoft.Json;

namespace Nelvora.Game.Analytics.Errors;

/// <summary>One entry of the log, as the service that takes logs wants it.</summary>
public sealed record CoralogixLogItem(
    [property: JsonProperty("timestamp")] double Timestamp, [property: JsonProperty("severity")] int Severity,
    [property: JsonProperty("category")] string? Category, [property: JsonProperty("text")] Dictionary<string, object?> BodyData);

/// <summary>Log entries of one kind, with their sender.</summary>
public sealed record CoralogixReportItem(
    [property: JsonProperty("applicationName")] string ApplicationName, [property: JsonProperty("subsystemName")] string? SubsystemName,
    [property: JsonProperty("computerName")] string ComputerName, [property: JsonProperty("logEntries")] CoralogixLogItem[] LogEntries)
{
    /// <summary>Tells entries apart in this run: an entry that is read from the disk gets a new id.</summary>
    [JsonIgnore] public Guid Id { get; } = Guid.NewGuid();

    /// <summary>The text that is sent.</summary>
    public string GetMessage() => JsonConvert.SerializeObject(this);
}

/// <summary>How a message becomes an entry.</summary>
public static class LogFormat
{
    private const int MostBoundaries = 490;
    private const string Separators = "=/:@#$*|,;'\\([{})]><\"";

    public static int GetSeverityType(ELogType type) => type switch
    {
        ELogType.Error or ELogType.Assert => 5,
        ELogType.Warning => 4,
        ELogType.Log => 3,
        ELogType.Exception => 6,
        _ => 0,
    };

    /// <summary>The service only accepts a limited number of words, so the rest is cut off.</summary>
    public static string Cut(string text)
    {
        var (boundaries, end) = (0, text.Length);
        for (var i = 0; i <= text.Length; i++)
        {
            var start = i;
            while (i < text.Length && char.IsWhiteSpace(text[i]))
                i++;
            if (i > start)
                i--;
            else if (!(i > 0 && Separators.Contains(text[i - 1])) && !(i < text.Length && Separators.Contains(text[i])))
                continue;
            if (++boundaries == MostBoundaries)
                end = start;
        }
        return boundaries > MostBoundaries ? text[..end] : text;
    }
}
