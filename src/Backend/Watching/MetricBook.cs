using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Watching;

/// <summary>Figures since this server's start: how often each came, and what it was lately.</summary>
internal sealed class MetricBook
{
    private const int Kept = 360, MostNames = 500, LongestName = 200;

    private readonly SortedDictionary<string, Figures> _known = new(StringComparer.Ordinal);

    /// <summary>
    /// The number of the last figure. It starts from the clock, so that a page that was opened before a restart gets all new figures.
    /// </summary>
    private long _number = TimeProvider.System.GetUtcNow().ToUnixTimeMilliseconds();

    private sealed class Figures
    {
        public int Count { get; set; }
        public Queue<(long Number, double Value)> Last { get; } = [];
    }

    /// <summary>Lines of a name, a value, and what it is sorted by: name|value|by&lt;&gt;which&lt;&gt;…</summary>
    public void Take(string lines)
    {
        lock (_known)
        {
            foreach (var line in lines.Split('\n', StringSplitOptions.RemoveEmptyEntries))
            {
                if (line.Split('|', 3) is [var name, var text, var rest]
                    && double.TryParse(text, CultureInfo.InvariantCulture, out var value)
                    && double.IsFinite(value))
                    Note(name + KindOf(rest), value);
            }
        }
    }

    /// <summary>Returns the kind of memory, if the figure has one. Different kinds aren't mixed.</summary>
    private static string KindOf(string dimensions) =>
        dimensions.Split("<>") is var parts
        && Array.LastIndexOf(parts, "type") is >= 0 and var at
        && at % 2 == 0
        && at + 1 < parts.Length
        && parts[at + 1].Length > 0
            ? $" {parts[at + 1]}" : "";

    private void Note(string name, double value)
    {
        if (!_known.TryGetValue(name, out var figures))
        {
            if (_known.Count == MostNames || name.Length > LongestName)
                return;
            _known[name] = figures = new Figures();
        }
        figures.Count++;
        figures.Last.Enqueue((++_number, value));
        if (figures.Last.Count > Kept)
            figures.Last.Dequeue();
    }

    /// <summary>Returns the figures after this number, and the number for the next request.</summary>
    public (JArray Figures, long Number) After(long number)
    {
        lock (_known)
        {
            return ([.. _known.Where(pair => pair.Value.Last.Last().Number > number).Select(pair => new JObject
            {
                ["name"] = pair.Key, ["count"] = pair.Value.Count, ["values"] = new JArray(
                    pair.Value.Last.Where(one => one.Number > number).Select(static one => one.Value)),
            })], _number);
        }
    }
}
