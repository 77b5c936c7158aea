/*
 * Swaps bundle marks in data for addresses whose file names carry a checksum, and sends the
 * bundles under those names. FillIn and Serve share one cache, so an address handed out by one
 * matches what the other finds.
 */
using System.Collections.Concurrent;
using Microsoft.AspNetCore.Http;
using Nelvora.Backend.Accounts;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Content;

/// <summary>The bundles of content/bundles, each packed when it is first asked for. Where data says "@bundle/NAME", devices get the address.</summary>
internal sealed class BundleShelf(BackendOptions options)
{
    private const string Mark = "@bundle/", Address = "bundles/";

    private readonly ConcurrentDictionary<string, PackedBundle> _packed = new();

    public void FillIn(JObject data)
    {
        // A name without a folder or bundle.json makes the packer throw, which stops the filling
        // midway.
        foreach (var value in data.Descendants().OfType<JValue>().Where(static value => value.Value is string text && text.StartsWith(Mark, StringComparison.Ordinal)).ToList())
            value.Value = Address + Find(((string)value.Value!)[Mark.Length..]).FileName;
    }

    public Task Serve(HttpContext context, string fileName)
    {
        // The last dash splits off the checksum: "a-b-1a2b3c4d.zip" gives "a-b". Without a dash
        // the name is empty and refused.
        var name = fileName[..Math.Max(fileName.LastIndexOf('-'), 0)];
        var isKnown = name.Length > 0 && !name.AsSpan().ContainsAny('/', '\\', '.') && Directory.Exists(FolderOf(name));
        if (!isKnown || Find(name) is var packed && packed.FileName != fileName)
            throw new Refusal(404, "DataNotFound", "There is no such bundle.");
        context.Response.ContentType = "application/zip";
        context.Response.ContentLength = packed.Content.Length;
        return context.Response.Body.WriteAsync(packed.Content, context.RequestAborted).AsTask();
    }

    /// <summary>
    /// Once packed, a bundle stays as it is here, even if its folder changes.
    /// </summary>
    private PackedBundle Find(string name) => _packed.GetOrAdd(name, wanted => BundlePacker.Pack(FolderOf(wanted)));
    private string FolderOf(string name) => Path.Combine(options.ContentFolder, "bundles", name);
}
