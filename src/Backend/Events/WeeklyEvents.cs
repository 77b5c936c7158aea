using System.Globalization;
using Nelvora.Backend.Configuration;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Events;

/// <summary>
/// Events that repeat every week, from content/configuration/weekly.json. Devices get them at their start and then once a day. An event that a
/// player has joined doesn't change any more. Each one runs at its "times" in every week, with a date and an id of its own.
/// </summary>
internal sealed class WeeklyEvents(ConfigDesk configuration, TimeProvider clock)
{
    private const int Week = 7;

    /// <summary>
    /// Returns each kind of event as it runs now or comes next, and again a week later, since a game may be without a connection for
    /// days. They are sorted by start, because devices take the first future one as the next. Events that the player is still
    /// in come last, even if their time is over.
    /// </summary>
    /// <param name="begun">The id of the event that the player has begun, by kind.</param>
    public JObject ConfigFor(JToken? begun)
    {
        return new(configuration.EachWeek.Properties().Select(kind => new JProperty(
            kind.Name,
            new JArray(
                kind.Value.SelectMany(plan => NowOrNext(plan, weeksLater: 0).Concat(NowOrNext(plan, weeksLater: 1)))
                    .OrderBy(static dated => (long)dated["startDate"]!)
                    .Concat(kind.Value.SelectMany(plan => Begun(plan, $"{begun?.SelectToken($"{kind.Name}.id")}")))
                    .DistinctBy(static dated => (string)dated["id"]!)))));
    }

    private IEnumerable<JObject> NowOrNext(JToken plan, int weeksLater) => plan["times"]!.Select(time =>
    {
        var now = clock.GetUtcNow();
        var day = new DateTimeOffset(now.Date, TimeSpan.Zero).AddDays((int)time["startedDays"]! - (int)now.DayOfWeek);
        if (StartOn(day, time) > now)
            day = day.AddDays(-Week);
        if (StartOn(day, time) + Duration(time) <= now)
            day = day.AddDays(Week);
        return DatedOn(day.AddDays(weeksLater * Week), plan, time);
    });

    /// <summary>A quest in the future can only come from a clock that was ahead, so it is ignored.</summary>
    private IEnumerable<JObject> Begun(JToken plan, string id) =>
        DateTimeOffset.TryParseExact(id, $"'{plan["id"]}-'yyyyMMdd", CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var day)
            ? plan["times"]!
                .Where(time => (int)time["startedDays"]! == (int)day.DayOfWeek && StartOn(day, time) <= clock.GetUtcNow())
                .Select(time => DatedOn(day, plan, time))
            : [];

    private static JObject DatedOn(DateTimeOffset day, JToken plan, JToken time)
    {
        var (dated, start) = ((JObject)plan.DeepClone(), StartOn(day, time));
        dated.Remove("times");
        dated["time"] = time.DeepClone();
        dated["id"] = $"{plan["id"]}-{day:yyyyMMdd}";
        dated["startDate"] = start.ToUnixTimeMilliseconds();
        dated["endDate"] = (start + Duration(time)).ToUnixTimeMilliseconds();
        return dated;
    }

    private static DateTimeOffset StartOn(DateTimeOffset day, JToken time) =>
        day + TimeSpan.Parse((string)time["startTime"]!, CultureInfo.InvariantCulture);
    private static TimeSpan Duration(JToken time) => TimeSpan.FromHours((int)time["duration"]!);
}
