using System.Security.Cryptography;
using System.Text;
using Nelvora.Backend.Accounts;
using Nelvora.Backend.Storage;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Watching;

/// <summary>What players do, as their devices tell it. What comes twice, because the answer was lost, counts once.</summary>
internal sealed class EventBook(Database database, TimeProvider clock)
{
    private const int Kept = 5000, MostNames = 1000, LongestName = 200, LongestText = 32_000;

    /// <summary>They say how an event has come here, and may differ the second time.</summary>
    private static readonly string[] OfTheWay = ["client_index", "app_name", "written_by", "app_version", "profile", "profile_version", "initial_profile"];

    private static readonly JsonSerializerSettings Plain = new() { DateParseHandling = DateParseHandling.None };

    /// <summary>A line for each report; the first is about the device.</summary>
    public void Take(string lines) => database.Together(() =>
    {
        if (!lines.StartsWith("{\"event\":\"device_info\"", StringComparison.Ordinal))
            throw Refusal.Malformed("The first line must be about the device.");
        foreach (var line in lines.Split('\n', StringSplitOptions.RemoveEmptyEntries).Skip(1))
        {
            // The game closes each report twice.
            var report = Read(line) ?? Read(line[..^1]);
            if (report?["event"] is JValue { Value: string { Length: > 0 and <= LongestName } name } && line.Length <= LongestText && report["msg"] is JObject values)
                Write(name, values);
        }
        database.MakeRoom("happening_counts", "last", MostNames);
        return database.MakeRoom("happenings", "number", Kept);
    });

    private void Write(string name, JObject values)
    {
        var (time, text) = (values["client_time"] is JValue { Value: long milliseconds } ? milliseconds : clock.GetUtcNow().ToUnixTimeMilliseconds(), values.ToString(Formatting.None));
        foreach (var key in OfTheWay)
            values.Remove(key);
        var id = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(name + values.ToString(Formatting.None))).AsSpan(..16));
        if (database.Run($"insert or ignore into happenings (id, name, time, player, body) values ({id}, {name}, {time}, {(string?)values["user_id"] ?? ""}, {text})") > 0)
            database.Run($"insert into happening_counts values ({name}, 1, {time}) on conflict do update set count = count + 1, last = max(last, excluded.last)");
    }

    private static JObject? Read(string line)
    {
        try
        {
            return JsonConvert.DeserializeObject<JObject>(line, Plain);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    public JArray Counts => [.. database.Read($"select name, count, last from happening_counts order by count desc, name", static row =>
        new JObject { ["name"] = row.GetString(0), ["count"] = row.GetInt64(1), ["last"] = row.GetInt64(2) })];

    /// <summary>The latest first.</summary>
    public JArray After(long number) => [.. database.Read($"select number, name, time, player, body from happenings where number > {number} order by number desc limit 200", static row =>
        new JObject { ["number"] = row.GetInt64(0), ["name"] = row.GetString(1), ["time"] = row.GetInt64(2), ["player"] = row.GetString(3), ["values"] = new JRaw(row.GetString(4)) })];

    /// <summary>How many there were in each of the last minutes, the present one last.</summary>
    public JArray PerMinute(int minutes)
    {
        var now = clock.GetUtcNow().ToUnixTimeSeconds() / 60;
        var counts = database.Read($"select time / 60000, count(*) from happenings where time / 60000 > {now - minutes} group by 1", static row => (row.GetInt64(0), row.GetInt32(1)))
            .ToDictionary(static pair => pair.Item1, static pair => pair.Item2);
        return [.. Enumerable.Range(0, minutes).Select(i => counts.GetValueOrDefault(now - minutes + 1 + i))];
    }
}
