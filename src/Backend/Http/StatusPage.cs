using System.Globalization;
using System.Net;
using System.Text;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.DependencyInjection;
using Nelvora.Backend.Events;
using Nelvora.Backend.Sockets;
using Nelvora.Backend.Storage;
using Nelvora.Backend.Topics;

namespace Nelvora.Backend.Http;

/// <summary>One page for whoever wonders what the server does. It keeps itself up to date.</summary>
internal sealed class StatusPage(
    Database database, StateShelf states, SocketLines lines, Journal journal, EventCalendar calendar, IEnumerable<Topic> topics, TimeProvider clock)
{
    private const int ShortId = 8;

    private static readonly string Frame = Load("StatusPage.html");

    private readonly StringBuilder _page = new();
    private readonly DateTimeOffset _now = clock.GetUtcNow();

    public static Task Show(HttpContext context)
    {
        context.Response.ContentType = "text/html; charset=utf-8";
        return context.Response.WriteAsync(ActivatorUtilities.CreateInstance<StatusPage>(context.RequestServices).ToText(), context.RequestAborted);
    }

    private string ToText()
    {
        var players = ShowPlayers();
        Table("Timed events", ["event", "kind", "begins", "ends", ""], calendar.All.Select(entry => entry.Event is { } timed
            ? [Text(timed.Id), Text(timed.Type), When(timed.Start), When(timed.End), timed.Start <= _now ? Buttons(entry.Name, "push", "show", "end", "delete") : Buttons(entry.Name, "begin")]
            : new[] { Text(entry.Name), "", "only by hand", "", Buttons(entry.Name, "begin") }));
        var counts = topics.OfType<CountedTopic>().SelectMany(static topic => topic.Counts).OrderByDescending(static count => count.Last);
        Table("Told over the live line", ["event", "times", "last"], counts.Select(count => new[] { Text(count.Name), $"{count.Count}", When(count.Last) }));
        Table("Last messages", ["time", "player", "", "topic", "letters"], journal.Last.Select(note => new[]
        {
            note.Time.ToString("HH:mm:ss", CultureInfo.InvariantCulture), Id(note.Player), note.IsIncoming ? "<b class=in>→</b>" : "<b class=out>←</b>",
            $"<details><summary>{Text(note.What)}</summary><pre>{Text(note.Text)}</pre></details>", $"{note.Length}",
        }));
        return Frame.Replace("%time%", _now.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture)).Replace("%players%", players).Replace("%tables%", $"{_page}");
    }

    /// <summary>Returns them for the form as well.</summary>
    private string ShowPlayers()
    {
        var online = lines.Open.ToLookup(line => line.Player);
        var players = database.Read($"select id, name, seen from players order by seen desc limit 100", row =>
            (Id: row.GetString(0), Name: row.IsDBNull(1) ? "" : row.GetString(1), Seen: DateTimeOffset.FromUnixTimeSeconds(row.GetInt64(2))));
        Table("Players", ["player", "name", "level", "last login", "socket"], players.Select(player => new[]
        {
            Id(player.Id), Text(player.Name), $"{states.Level(player.Id) + 1}", When(player.Seen),
            string.Join("<br>", online[player.Id].Select(line => $"<b class=in>●</b> session {Id(line.Session)}, opened {When(line.Opened)}, letter {line.LastTaken}")),
        }));
        return string.Concat(players.Select(player => $"<option value=\"{Text(player.Id)}\">{Text(player.Name is { Length: > 0 } name ? name : player.Id[..ShortId])}</option>"));
    }

    private void Table(string title, string[] heads, IEnumerable<string[]> rows)
    {
        var cells = rows.Select(row => "<tr><td>" + string.Join("<td>", row)).ToList();
        _page.Append(CultureInfo.InvariantCulture, $"<section><h2>{title} <small>{cells.Count}</small></h2>");
        if (cells.Count > 0)
            _page.Append(CultureInfo.InvariantCulture, $"<table><tr><th>{string.Join("<th>", heads)}").AppendJoin("", cells).Append("</table>");
        else
            _page.Append("<p>Nothing yet.</p>");
        _page.Append("</section>");
    }

    private static string Buttons(string name, params string[] actions) =>
        string.Join(' ', actions.Select(action => $"<button data-event=\"{Text(name)}\">{action}</button>"));

    private static string Text(string text) => WebUtility.HtmlEncode(text);

    /// <summary>The whole id is shown under the pointer.</summary>
    private static string Id(string id) => $"<code title=\"{Text(id)}\">{Text(id.Length > ShortId ? id[..ShortId] : id)}</code>";

    private string When(DateTimeOffset time)
    {
        var span = (time - _now).Duration();
        var text = span switch
        {
            { TotalSeconds: < 1 } => "now",
            { TotalMinutes: < 1 } => $"{span.Seconds} s",
            { TotalHours: < 1 } => $"{span.Minutes} min",
            { TotalDays: < 1 } => $"{span.Hours} h {span.Minutes} min",
            _ => $"{span.Days} d {span.Hours} h",
        };
        return $"<time title=\"{time:yyyy-MM-dd HH:mm:ss}\">{(text == "now" ? text : time > _now ? $"in {text}" : $"{text} ago")}</time>";
    }

    public static string Load(string name)
    {
        using var reader = new StreamReader(typeof(StatusPage).Assembly.GetManifestResourceStream(name)!);
        return reader.ReadToEnd();
    }
}
