using System.Collections.Concurrent;
using System.IO.Compression;
using System.Security.Cryptography;

namespace Nelvora.Backend.Content;

/// <summary>Content packed for devices. Devices cache it by name forever, so the name contains a checksum of the content.</summary>
internal sealed class PackedContent(string name, string ending, byte[] source, Func<byte[]> pack)
{
    /// <summary>The same files always give the same packed content, so all servers can share it.</summary>
    private static readonly ConcurrentDictionary<string, Lazy<byte[]>> Packed = new();

    private readonly string _sum = Convert.ToHexStringLower(SHA256.HashData(source));

    public string FileName => $"{name}-{_sum[..8]}{ending}";

    /// <summary>Packed when it is first asked for: an album names more pictures than its first player looks at.</summary>
    public byte[] Content => Packed.GetOrAdd(_sum + ending, _ => new Lazy<byte[]>(pack)).Value;

    public static PackedContent OfPicture(string file, string ending, Func<string, byte[]> pack) =>
        new(Path.GetFileNameWithoutExtension(file), ending, PicturePacker.SourceOf(file), () => pack(file));
}

/// <summary>Makes a bundle of a folder, and a texture file of a picture. The same files always make the same content.</summary>
internal static class ContentPacker
{
    private const string Manifest = "bundle.json";
    private static readonly DateTimeOffset AnyTime = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    public static PackedContent Pack(string path)
    {
        path = Path.TrimEndingDirectorySeparator(Path.GetFullPath(path));
        if (!Directory.Exists(path))
            return PackedContent.OfPicture(path, PicturePacker.Ending, PicturePacker.Pack);
        var zip = Zip(path);
        return new PackedContent(Path.GetFileName(path), ".zip", zip, () => zip);
    }

    /// <summary>Saves the packed file in the folder, or else beside the original. Returns its path.</summary>
    public static string PackTo(string path, string? folder)
    {
        var packed = Pack(path);
        folder ??= Path.GetDirectoryName(Path.TrimEndingDirectorySeparator(Path.GetFullPath(path)))!;
        Directory.CreateDirectory(folder);
        var file = Path.Combine(folder, packed.FileName);
        File.WriteAllBytes(file, packed.Content);
        return file;
    }

    private static byte[] Zip(string folder)
    {
        if (!File.Exists(Path.Combine(folder, Manifest)))
            throw new IOException($"{folder} has no {Manifest}");
        using var content = new MemoryStream();
        using (var zip = new ZipArchive(content, ZipArchiveMode.Create, leaveOpen: true))
        {
            foreach (var file in Directory.GetFiles(folder).Order(StringComparer.Ordinal))
                Add(zip, file);
        }
        return content.ToArray();
    }

    private static void Add(ZipArchive zip, string file)
    {
        var entry = zip.CreateEntry(Path.GetFileName(file), CompressionLevel.SmallestSize);
        entry.LastWriteTime = AnyTime;
        using var target = entry.Open();
        target.Write(File.ReadAllBytes(file));
    }
}
