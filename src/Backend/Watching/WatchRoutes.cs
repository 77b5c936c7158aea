/*
 * Connects web paths to the books: posts hand events, errors and metrics to the Take of their
 * book, and a get on /watch returns what News has since the numbers in the query. Events and
 * metrics come packed with gzip and go through Unpacked, which limits their size, while error
 * reports are read as a JSON body.
 */
using System.Globalization;
using System.IO.Compression;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Microsoft.Extensions.DependencyInjection;
using Nelvora.Backend.Http;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Watching;

/// <summary>Receives events and metrics from devices, and serves them to the status page.</summary>
internal static class WatchRoutes
{
    /// <summary>
    /// That is 4,194,304, counted in characters after unpacking.
    /// </summary>
    private const int LargestText = 4 << 20;

    public static void Map(IEndpointRouteBuilder web)
    {
        web.MapPost("/analytics", async context =>
        {
            context.Of<EventBook>().Take(await Unpacked(context));
            await context.Answer(new JObject { ["code"] = "ok" });
        });
        web.MapPost("/api/v1/logger", async context => context.Of<ErrorBook>().Take(await context.Body()));
        web.MapPost("/api/v1/metric", async context => context.Of<MetricBook>().Take(await Unpacked(context)));
        web.MapGet(
            "/watch",
            context => context.Answer(context.Of<News>().Since(Asked(context, "event"), Asked(context, "figure"), Asked(context, "turn"))));
    }

    /// <summary>
    /// A missing or unreadable number counts as 0. All turns are above that, so a page that sends
    /// none gets each list in full.
    /// </summary>
    private static long Asked(HttpContext context, string name) =>
        long.TryParse(context.Request.Query[name], CultureInfo.InvariantCulture, out var number) ? number : 0;

    private static T Of<T>(this HttpContext context) where T : notnull => context.RequestServices.GetRequiredService<T>();

    private static async Task<string> Unpacked(HttpContext context)
    {
        // Bad gzip data only shows while it is being read, so the try spans the whole loop.
        try
        {
            if (context.Request.Headers.ContentEncoding != "gzip")
                throw Accounts.Refusal.Malformed("The body must be packed.");
            await using var packed = new GZipStream(context.Request.Body, CompressionMode.Decompress);
            using var reader = new StreamReader(packed);
            var (text, buffer) = (new System.Text.StringBuilder(), new char[1 << 16]);
            // A small body can unpack to more than there is memory.
            for (int read; (read = await reader.ReadAsync(buffer, context.RequestAborted)) > 0;)
            {
                // Checked after each piece of at most 65,536 characters, so the text can't pass
                // the limit by more than one piece.
                if (text.Append(buffer, 0, read).Length > LargestText)
                    throw new Accounts.Refusal(413, "Other", "That is too much at once.");
            }
            return text.ToString();
        }
        catch (InvalidDataException)
        {
            throw Accounts.Refusal.Malformed("The body must be packed as its header says.");
        }
    }
}
