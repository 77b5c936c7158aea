using System.IO.Compression;
using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Storage;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Localization;

namespace RemoteContent;

/// <summary>
/// An open bundle: its manifest names entries, each with a template of the game and what is different in it; beside it lie
/// pictures, and texts in the players' languages.
/// </summary>
public sealed class ContentBundle
{
    public const string Manifest = "bundle.json", TextsFile = "texts.json";

    private static readonly string[] PictureEndings = [".svg", ".png", ".jpg", ".webp"];

    private readonly Dictionary<string, BundleEntry> _entries;
    private readonly Dictionary<string, Sprite> _pictures;

    /// <summary>The first key is the text's, the second the language's code.</summary>
    private readonly Dictionary<string, Dictionary<string, string>> _texts;
    private ContentBundle[] _needed = [];

    private ContentBundle(string path, Dictionary<string, byte[]> files)
    {
        string TextOf(string file) => System.Text.Encoding.UTF8.GetString(files[file]);
        if (!files.ContainsKey(Manifest))
            throw new BadInputException($"{path} has no {Manifest}");
        _entries = ContentJson.Parse<Bundle>(TextOf(Manifest), $"{path}: {Manifest}").Entries;
        _pictures = files.Where(static file => PictureEndings.Contains(Path.GetExtension(file.Key)))
            .ToDictionary(static file => file.Key, static file => PictureFile.Read(file.Key, file.Value));
        _texts = files.ContainsKey(TextsFile)
            ? ContentJson.Parse<Dictionary<string, Dictionary<string, string>>>(TextOf(TextsFile), $"{path}: {TextsFile}")
            : [];
    }

    public IEnumerable<string> Names => _entries.Keys;

    /// <summary>A packed one, or the folder that it would be packed from.</summary>
    public static ContentBundle Open(string path)
    {
        try
        {
            return new ContentBundle(Path.GetFileName(path), Directory.Exists(path) ? ReadFolder(path) : ReadZip(path));
        }
        catch (Exception error) when (error is not (BadInputException or IOException or UnauthorizedAccessException))
        {
            throw new BadInputException($"{Path.GetFileName(path)} is no bundle: {error.Message}", error);
        }
    }

    /// <summary>The pictures of other bundles are known in this one as well.</summary>
    internal ContentBundle Needing(IEnumerable<object> resources)
    {
        _needed = [.. resources.OfType<IAssetBundleResourceHandler>().Select(static needed => needed.GetAssetBundle()).OfType<ContentBundle>()];
        return this;
    }

    /// <summary>The entries of a bundle's folder, without loading its pictures and texts.</summary>
    public static Dictionary<string, BundleEntry> EntriesIn(string folder) => ContentJson.Read<Bundle>(Path.Combine(folder, Manifest)).Entries;

    /// <summary>From now on the whole game finds its texts and pictures by their names, where it has none of its own.</summary>
    public void MakeKnown()
    {
        LocalizationManager.Add(_texts);
        foreach (var (file, picture) in _pictures)
            GameHost.Current.Part<ContentResources>().Add($"sprites/{Path.GetFileNameWithoutExtension(file)}", picture);
    }

    public BundleEntry? EntryOf(string name) => _entries.TryGetValue(name, out var entry) ? entry with { FindPicture = FindPicture } : null;

    /// <summary>A new object for an entry, a picture by its file's name, or nothing.</summary>
    public object? Load(string name, Type type)
    {
        if (type == typeof(SceneObject))
            return EntryOf(name) is { } entry ? Templates.Create(entry.Template, entry) : null;
        return type == typeof(Sprite) ? FindPicture(name) : null;
    }

    /// <summary>Finds it with or without its file's ending.</summary>
    private Sprite? FindPicture(string name) =>
        _pictures.GetValueOrDefault(name)
        ?? _pictures.FirstOrDefault(picture => Path.GetFileNameWithoutExtension(picture.Key) == name).Value
        ?? _needed.Select(needed => needed.FindPicture(name)).FirstOrDefault(static found => found != null);

    private static Dictionary<string, byte[]> ReadFolder(string path) =>
        Directory.GetFiles(path).ToDictionary(static file => Path.GetFileName(file), File.ReadAllBytes);

    private static Dictionary<string, byte[]> ReadZip(string path)
    {
        using var zip = ZipFile.OpenRead(path);
        var files = new Dictionary<string, byte[]>();
        foreach (var entry in zip.Entries)
        {
            using var content = entry.Open();
            using var memory = new MemoryStream();
            content.CopyTo(memory);
            files[entry.FullName] = memory.ToArray();
        }
        return files;
    }
}
