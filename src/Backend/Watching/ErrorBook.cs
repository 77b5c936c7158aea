/*
 * Keeps error reports in the troubles table, where reports with the same id share a row. Devices'
 * reports come in through Take. Note logs a server exception, wraps it in the same JSON shape and
 * hands it to Take, so both are cut, merged and trimmed alike. Count and All read the table back.
 */
using System.Globalization;
using Microsoft.Extensions.Logging;
using Nelvora.Backend.Storage;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Watching;

/// <summary>Errors that devices have reported. Equal errors are kept as one, with a count.</summary>
internal sealed class ErrorBook(Database database, TimeProvider clock, ILogger<ErrorBook> logger)
{
    private const int Kept = 500, LongestText = 8000, LongestBody = 32_000;

    /// <summary>Notes an error of this server itself.</summary>
    public void Note(string tag, Exception error)
    {
        logger.LogError(error, "{Tag}", tag);
        var text = new JObject { ["severity"] = "Error", ["msg"] = error.Message };
        Take(new JObject
        {
            ["logEntries"] = new JArray(
                new JObject { ["category"] = tag, ["timestamp"] = clock.GetUtcNow().ToUnixTimeMilliseconds(), ["text"] = text }),
        });
    }

    public void Take(JObject report) => database.Together(() =>
    {
        // If logEntries is missing or isn't an array, nothing is stored. Entries without a text
        // object are passed over.
        foreach (var entry in (report["logEntries"] as JArray ?? []).OfType<JObject>())
        {
            if (entry["text"] is not JObject text)
                continue;
            var (tag, message) = (Cut((string?)entry["category"] ?? ""), Cut((string?)text["msg"] ?? ""));
            // The id decides which errors are equal. Note sends no hash, so server errors with the
            // same message share a row even under different tags, and the row keeps the first tag.
            var id = Cut((string?)text["errorHash"] ?? message);
            var body = text.ToString(Formatting.None);
            // All puts the body into its answer as raw JSON, so a long one is replaced by a
            // smaller object. Cutting it would leave broken JSON.
            if (body.Length > LongestBody)
                body = new JObject { ["msg"] = message }.ToString(Formatting.None);
            // A missing timestamp or one sent as a string becomes 0. The max in the update keeps
            // such a report from moving the row's last time back.
            var time = entry["timestamp"] is JValue { Value: IConvertible number and not string } ? number.ToInt64(CultureInfo.InvariantCulture) : 0;
            database.Run($"""
                insert into troubles (id, tag, severity, message, count, last, body) values ({id}, {tag}, {Cut((string?)text["severity"] ?? "")}, {message}, 1, {time}, {body})
                on conflict do update set count = count + 1, last = max(last, excluded.last), body = excluded.body
                """);
        }
        return database.MakeRoom("troubles", "last", Kept);
    });

    private static string Cut(string text) => text.Length > LongestText ? text[..LongestText] : text;

    public int Count => int.Parse(database.Text($"select count(*) from troubles")!, CultureInfo.InvariantCulture);

    /// <summary>The latest first.</summary>
    public JArray All =>
        [.. database.Read(
            $"select tag, severity, message, count, last, body, id from troubles order by last desc limit 100", static row => new JObject
            {
                ["tag"] = row.GetString(0), ["severity"] = row.GetString(1),
                ["message"] = row.GetString(2), ["count"] = row.GetInt64(3), ["last"] = row.GetInt64(4),
                ["values"] = new JRaw(row.GetString(5)), ["id"] = row.GetString(6),
            })];
}
