/*
 * Serves the status page and the icon from resources embedded in the assembly. The page is read
 * once and kept in memory, the icon is streamed for each request, and PlayerPages loads its
 * template through Load.
 */
using Microsoft.AspNetCore.Http;

namespace Nelvora.Backend.Http;

/// <summary>The page for people who run the game. It fetches its news by itself.</summary>
internal static class StatusPage
{
    private static readonly string Page = Load("StatusPage.html");

    public static Task Show(HttpContext context)
    {
        context.Response.ContentType = "text/html; charset=utf-8";
        return context.Response.WriteAsync(Page, context.RequestAborted);
    }

    public static async Task ShowIcon(HttpContext context)
    {
        context.Response.ContentType = "image/x-icon";
        await using var icon = Open("favicon.ico");
        await icon.CopyToAsync(context.Response.Body, context.RequestAborted);
    }

    public static string Load(string name)
    {
        using var reader = new StreamReader(Open(name));
        return reader.ReadToEnd();
    }

    /// <summary>
    /// The name must match the resource's exactly, including case; otherwise the stream is null and
    /// the callers throw.
    /// </summary>
    private static Stream Open(string name) => typeof(StatusPage).Assembly.GetManifestResourceStream(name)!;
}
