using System.Security.Cryptography;
using System.Text;
using Nelvora.Backend.Accounts;
using Nelvora.Backend.Storage;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Watching;

/// <summary>The events that devices report. An event that is sent twice, because the reply was lost, counts once.</summary>
internal sealed class EventBook(Database database, TimeProvider clock)
{
    private const int Kept = 5000, Minutes = 60, MostNames = 1000, LongestName = 200, LongestText = 32_000;

    /// <summary>These values describe how an event was sent, and may differ if it is sent again.</summary>
    private static readonly string[] OfTheWay =
        ["client_index", "app_name", "written_by", "app_version", "profile", "profile_version", "initial_profile"];

    /// <summary>Stores reports. The first line describes the device, and each further line is one report.</summary>
    public void Take(string lines) => database.Together(() =>
    {
        if (!lines.StartsWith("{\"event\":\"device_info\"", StringComparison.Ordinal))
            throw Refusal.Malformed("The first line must be about the device.");
        foreach (var line in lines.Split('\n', StringSplitOptions.RemoveEmptyEntries).Skip(1))
        {
            // The game closes each report twice.
            var report = Read(line) ?? Read(line[..^1]);
            if (report?["event"] is JValue { Value: string { Length: > 0 and <= LongestName } name }
                && line.Length <= LongestText
                && report["msg"] is JObject values)
                Write(name, values);
        }
        database.Run($"delete from happening_minutes where minute not between {Minute - Minutes} and {Minute + Minutes}");
        database.MakeRoom("happening_counts", "last", MostNames);
        return database.MakeRoom("happenings", "number", Kept);
    });

    private void Write(string name, JObject values)
    {
        var (time, text) = (
            values["client_time"] is JValue { Value: long milliseconds } ? milliseconds : clock.GetUtcNow().ToUnixTimeMilliseconds(),
            values.ToString(Formatting.None));
        foreach (var key in OfTheWay)
            values.Remove(key);
        var id = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(name + values.ToString(Formatting.None))).AsSpan(..16));
        if (database.Run(
            $"insert or ignore into happenings (id, name, time, player, body) values ({id}, {name}, {time}, {(string?)values["user_id"] ?? ""}, {text})")
            == 0)
            return;
        database.Run(
            $"insert into happening_counts values ({name}, 1, {time}) on conflict do update set count = count + 1, last = max(last, excluded.last)");
        database.Run($"insert into happening_minutes values ({time / 60_000}, 1) on conflict do update set count = count + 1");
    }

    private static JObject? Read(string line)
    {
        try
        {
            return Json.Parse(line);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    public JArray Counts => [.. database.Read($"select name, count, last from happening_counts order by count desc, name", static row =>
        new JObject { ["name"] = row.GetString(0), ["count"] = row.GetInt64(1), ["last"] = row.GetInt64(2), ["id"] = row.GetString(0) })];

    /// <summary>Returns the events after this number, the latest first.</summary>
    public JArray After(long number) =>
        [.. database.Read(
            $"select number, name, time, player, body from happenings where number > {number} order by number desc limit 200", static row =>
                new JObject
                {
                    ["number"] = row.GetInt64(0), ["name"] = row.GetString(1), ["time"] = row.GetInt64(2),
                    ["player"] = row.GetString(3), ["values"] = new JRaw(row.GetString(4)),
                })];

    /// <summary>How many there were in each minute of the last hour, the present one last. Many more come than are kept.</summary>
    public JArray PerMinute
    {
        get
        {
            var (now, counts) = (
                Minute,
                database.Read($"select minute, count from happening_minutes", static row => (row.GetInt64(0), row.GetInt32(1))).ToDictionary());
            return [.. Enumerable.Range(0, Minutes).Select(i => counts.GetValueOrDefault(now - Minutes + 1 + i))];
        }
    }

    private long Minute => clock.GetUtcNow().ToUnixTimeSeconds() / 60;
}
