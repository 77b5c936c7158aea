using System.IO.Compression;
using System.Security.Cryptography;

namespace Nelvora.Backend.Content;

/// <summary>A bundle ready for devices. They keep it by its name for ever, so the name changes with what is in it.</summary>
internal sealed record PackedBundle(string FileName, byte[] Content);

/// <summary>Makes a bundle of a folder; the same files always make the same bundle.</summary>
internal static class BundlePacker
{
    private static readonly DateTimeOffset AnyTime = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    public static PackedBundle Pack(string folder)
    {
        folder = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder));
        if (!File.Exists(Path.Combine(folder, "bundle.json")))
            throw new IOException($"{folder} has no bundle.json");
        using var content = new MemoryStream();
        using (var zip = new ZipArchive(content, ZipArchiveMode.Create, leaveOpen: true))
        {
            foreach (var file in Directory.GetFiles(folder).Order(StringComparer.Ordinal))
                Add(zip, file);
        }
        var packed = content.ToArray();
        return new PackedBundle($"{Path.GetFileName(folder)}-{Convert.ToHexStringLower(SHA256.HashData(packed).AsSpan(..4))}.zip", packed);
    }

    /// <summary>Beside the folder, or where it is wanted; returns the file's path.</summary>
    public static string PackTo(string folder, string? target)
    {
        var packed = Pack(folder);
        target ??= Path.GetDirectoryName(Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)))!;
        Directory.CreateDirectory(target);
        var path = Path.Combine(target, packed.FileName);
        File.WriteAllBytes(path, packed.Content);
        return path;
    }

    private static void Add(ZipArchive zip, string file)
    {
        var entry = zip.CreateEntry(Path.GetFileName(file), CompressionLevel.SmallestSize);
        entry.LastWriteTime = AnyTime;
        using var target = entry.Open();
        target.Write(File.ReadAllBytes(file));
    }
}
