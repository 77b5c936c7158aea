using Nelvora.Backend.Content;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Events;

/// <summary>A timed event as it runs now, or as it comes next.</summary>
internal sealed record TimedEvent(string Id, string Type, DateTimeOffset Start, DateTimeOffset End, JObject Template)
{
    /// <summary>Dates and the player's part in it take the places of "@start", "@end" and "@status".</summary>
    public JObject Data(string status)
    {
        var data = (JObject)Template.DeepClone();
        foreach (var value in data.Descendants().OfType<JValue>().ToList())
        {
            JToken? filled = value.Value switch
            {
                "@start" => Start.ToUnixTimeMilliseconds(),
                "@end" => End.ToUnixTimeMilliseconds(),
                "@status" => status,
                _ => null,
            };
            if (filled != null)
                value.Replace(filled);
        }
        return data;
    }
}

/// <summary>
/// Events that come again and again, so that there is always one: each file of content/events is one of them. It says how
/// long from one start to the next ("every"), how long one "lasts", and what devices get as its "data".
/// </summary>
internal sealed class EventCalendar(BackendOptions options, TimeProvider clock, ContentShelf shelf)
{
    private readonly Lazy<List<Plan>> _plans = new(() => Load(Path.Combine(options.ContentFolder, "events"), shelf));

    private sealed record Plan(string Name, string EventType, TimeSpan Every, TimeSpan Lasts, JObject Data)
    {
        public TimedEvent At(DateTimeOffset now)
        {
            var number = now.ToUnixTimeMilliseconds() / (long)Every.TotalMilliseconds;
            var start = DateTimeOffset.UnixEpoch + number * Every;
            if (start + Lasts <= now)
                (number, start) = (number + 1, start + Every);
            return new TimedEvent($"{Name}-{number}", EventType, start, start + Lasts, Data);
        }
    }

    public IEnumerable<TimedEvent> Events => _plans.Value.Select(plan => plan.At(clock.GetUtcNow()));

    private static List<Plan> Load(string folder, ContentShelf shelf) =>
        Directory.Exists(folder) ? [.. Directory.EnumerateFiles(folder, "*.json").Order(StringComparer.Ordinal).Select(file => Read(file, shelf))] : [];

    private static Plan Read(string file, ContentShelf shelf)
    {
        try
        {
            var plan = JsonConvert.DeserializeObject<Plan>(File.ReadAllText(file))! with { Name = Path.GetFileNameWithoutExtension(file) };
            if (plan is not { EventType.Length: > 0, Data: not null } || plan.Lasts <= TimeSpan.Zero || plan.Lasts > plan.Every)
                throw new InvalidDataException("\"eventType\" and \"data\" are needed, and \"lasts\" must be above 0 and at most \"every\".");
            shelf.FillIn(plan.Data);
            return plan;
        }
        catch (Exception e) when (e is JsonException or InvalidDataException)
        {
            throw new InvalidDataException($"{file}: {e.Message}", e);
        }
    }
}
