using System.Collections.Concurrent;
using Microsoft.AspNetCore.Http;
using Nelvora.Backend.Accounts;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Content;

/// <summary>
/// Content for devices that doesn't ship with the game, each packed when it is first asked for. Where data says "@bundle/NAME" for a folder
/// of content/bundles, or "@picture/NAME" for a picture of content/sprites, devices get the address.
/// </summary>
internal sealed class ContentShelf(BackendOptions options)
{
    private static readonly (string Mark, string Address, string Folder, string Ending)[] Kinds =
        [("@bundle/", "bundles/", "bundles", ""), ("@picture/", "pictures/", "sprites", ".svg")];

    /// <summary>The packed content by its address.</summary>
    private readonly ConcurrentDictionary<string, PackedContent> _packed = new();
    private readonly ConcurrentDictionary<string, string> _addresses = new();

    public void FillIn(JObject data)
    {
        foreach (var value in data.Descendants().OfType<JValue>().Where(static value => value.Value is string text && text.StartsWith('@')).ToList())
            value.Value = AddressOf((string)value.Value!);
    }

    /// <summary>False if the text names content that isn't there.</summary>
    public bool CanFillIn(string text) =>
        Array.TrueForAll(
            Kinds,
            kind => !text.StartsWith(kind.Mark, StringComparison.Ordinal) || IsThere(kind.Folder, text[kind.Mark.Length..], kind.Ending));

    /// <summary>Returns the address of the named content, or the text itself if it isn't marked.</summary>
    public string AddressOf(string text)
    {
        var kind = Array.Find(Kinds, kind => text.StartsWith(kind.Mark, StringComparison.Ordinal));
        return kind.Mark == null
            ? text
            : _addresses.GetOrAdd(
                text, _ => Pack(kind.Address, Path.Combine(options.ContentFolder, kind.Folder, text[kind.Mark.Length..] + kind.Ending)));
    }

    /// <summary>The address of an ordinary picture, like those that other services have of their members.</summary>
    public string PortraitOf(string picture)
    {
        var file = Path.Combine(options.ContentFolder, "sprites", picture + ".svg");
        return File.Exists(file)
            ? _addresses.GetOrAdd(picture, _ => Keep("pictures/", PackedContent.OfPicture(file, ".png", PicturePacker.ToPng)))
            : "";
    }

    public Task Serve(HttpContext context)
    {
        var content = Find(context.Request.Path.Value![1..]) ?? throw new Refusal(404, "DataNotFound", "There is no such content.");
        context.Response.ContentType = "application/octet-stream";
        context.Response.ContentLength = content.Length;
        return context.Response.Body.WriteAsync(content, context.RequestAborted).AsTask();
    }

    /// <summary>A device may still have the address from before the server was started.</summary>
    private byte[]? Find(string address)
    {
        if (_packed.TryGetValue(address, out var content))
            return content.Content;
        var kind = Array.Find(Kinds, kind => address.StartsWith(kind.Address, StringComparison.Ordinal));
        var name = address[kind.Address.Length..Math.Max(address.LastIndexOf('-'), kind.Address.Length)];
        if (!IsThere(kind.Folder, name, kind.Ending))
            return null;
        AddressOf(kind.Mark + name);
        PortraitOf(name);
        return _packed.GetValueOrDefault(address)?.Content;
    }

    private bool IsThere(string folder, string name, string ending) =>
        name.Length > 0 && !name.AsSpan().ContainsAny('/', '\\', '.') && Path.Exists(Path.Combine(options.ContentFolder, folder, name + ending));

    private string Pack(string folder, string path) => Keep(folder, ContentPacker.Pack(path));

    private string Keep(string folder, PackedContent packed)
    {
        _packed[folder + packed.FileName] = packed;
        return folder + packed.FileName;
    }
}
