using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Events;

/// <summary>
/// Events that devices are told when they start, and that stay as they were when the player came into them:
/// content/configuration/weekly.json. Each comes at its "times" in every week, and then has a date and an id of its own.
/// </summary>
internal sealed class WeeklyEvents(BackendOptions options, TimeProvider clock)
{
    private const int Week = 7;

    private string File => Path.Combine(options.ContentFolder, "configuration", "weekly.json");

    /// <summary>Each as it runs now, or as it comes next.</summary>
    public JObject Config
    {
        get
        {
            var kinds = System.IO.File.Exists(File) ? JObject.Parse(System.IO.File.ReadAllText(File)) : [];
            return new(kinds.Properties().Select(kind => new JProperty(kind.Name, new JArray(kind.Value.SelectMany(Dated)))));
        }
    }

    private IEnumerable<JToken> Dated(JToken plan) => plan["times"]!.Select(time =>
    {
        var (now, lasts) = (clock.GetUtcNow(), TimeSpan.FromHours((int)time["duration"]!));
        var start = new DateTimeOffset(now.Date, TimeSpan.Zero).AddDays((int)time["startedDays"]! - (int)now.DayOfWeek)
            + TimeSpan.Parse((string)time["startTime"]!, CultureInfo.InvariantCulture);
        if (start > now)
            start = start.AddDays(-Week);
        if (start + lasts <= now)
            start = start.AddDays(Week);
        var dated = (JObject)plan.DeepClone();
        dated.Remove("times");
        (dated["time"], dated["id"]) = (time.DeepClone(), $"{plan["id"]}-{start:yyyyMMdd}");
        (dated["startDate"], dated["endDate"]) = (start.ToUnixTimeMilliseconds(), (start + lasts).ToUnixTimeMilliseconds());
        return dated;
    });
}
