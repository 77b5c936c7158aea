using System.Globalization;
using System.Net;
using System.Text;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.DependencyInjection;
using Nelvora.Backend.Sockets;
using Nelvora.Backend.Storage;

namespace Nelvora.Backend.Http;

/// <summary>One plain page for whoever wonders what the server does.</summary>
internal static class StatusPage
{
    public static Task Show(HttpContext context)
    {
        var services = context.RequestServices;
        var (database, states) = (services.GetRequiredService<Database>(), services.GetRequiredService<StateShelf>());
        var players = database.Read($"select id, name, seen from players order by seen desc limit 100", row => (Id: row.GetString(0), Name: row.IsDBNull(1) ? "" : row.GetString(1), Seen: row.GetInt64(2)));
        var page = new StringBuilder("""
            <!doctype html><meta charset="utf-8"><meta http-equiv="refresh" content="2"><title>Nelvora backend</title>
            <style>body{font:15px system-ui;margin:2em;color:#234}td,th{text-align:left;padding:.2em 1.2em .2em 0}h2{margin-top:1.5em}</style>
            """);
        Table(page, "Players", ["player", "name", "level", "last login"], players.Select(player => new[] { player.Id, player.Name, $"{states.Level(player.Id)}", Time(player.Seen) }));
        Table(page, "Open sockets", ["player", "session"], services.GetRequiredService<SocketLines>().Open.Select(line => new[] { line.Player, line.Session }));
        Table(page, "Last messages", ["time", "player", "", "what", "length"],
            services.GetRequiredService<Journal>().Last.Select(note => new[] { Time(note.Time), note.Player, note.IsIncoming ? "in" : "out", note.What, $"{note.Length}" }));
        context.Response.ContentType = "text/html; charset=utf-8";
        return context.Response.WriteAsync(page.ToString(), context.RequestAborted);
    }

    private static string Time(long seconds) => DateTimeOffset.FromUnixTimeSeconds(seconds).ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);

    private static void Table(StringBuilder page, string title, string[] heads, IEnumerable<string[]> rows)
    {
        page.Append(CultureInfo.InvariantCulture, $"<h2>{title}</h2><table><tr><th>{string.Join("<th>", heads)}");
        foreach (var row in rows)
            page.Append("<tr><td>").AppendJoin("<td>", row.Select(WebUtility.HtmlEncode));
        page.Append("</table>");
    }
}
