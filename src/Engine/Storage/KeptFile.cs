using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;
using Nelvora.Engine.Hosting;

namespace Nelvora.Engine.Storage;

/// <summary>
/// Files that survive a damaged disk: each ends with a checksum, and has a second copy beside it. A file without a checksum is used
/// as it is, unless there is an intact copy.
/// </summary>
public static partial class KeptFile
{
    private const int SumLength = 19;

    public static string CopyOf(string path) => path + ".copy";

    public static void Write(string path, ReadOnlySpan<byte> content, bool ownerOnly = false)
    {
        byte[] whole = [.. content, .. SumOf(content)];
        AtomicFile.Write(path, whole, ownerOnly);
        // The file itself is already on the disk, so nothing needs to wait for the copy.
        AtomicFile.Write(CopyOf(path), whole, ownerOnly, isWaitedFor: false);
    }

    /// <summary>
    /// Writes without waiting for the disk, which would take many times as long. The file survives the program's end at once, but until
    /// <see cref="Settle"/> has finished, a power cut would bring back the older copy.
    /// </summary>
    /// <returns>Returns the data for the backup copy.</returns>
    public static byte[] WriteAhead(string path, ReadOnlySpan<byte> content, bool ownerOnly = false)
    {
        byte[] whole = [.. content, .. SumOf(content)];
        AtomicFile.Write(path, whole, ownerOnly, isWaitedFor: false);
        return whole;
    }

    /// <summary>Returns when the disk has the file, and a copy of it. The old copy stays whole until then.</summary>
    public static void Settle(string path, byte[] whole, bool ownerOnly = false)
    {
        AtomicFile.Settle(path);
        AtomicFile.Write(CopyOf(path), whole, ownerOnly);
    }

    public static void Write(string path, string text, bool ownerOnly = false) => Write(path, Encoding.UTF8.GetBytes(text), ownerOnly);

    /// <summary>True if there is something to read, even if only the copy is left.</summary>
    public static bool Exists(string path) => File.Exists(path) || File.Exists(CopyOf(path));

    /// <summary>Returns null if there is no such file. If the file and its copy are both damaged, the file is renamed and kept.</summary>
    public static byte[]? Read(string path)
    {
        var file = ReadIfThere(path);
        if (file != null && IsWhole(file))
            return file[..^SumLength];
        if (ReadIfThere(CopyOf(path)) is { } copy && IsWhole(copy))
        {
            Log.Warning($"{Path.GetFileName(path)} was damaged: its copy is used");
            return copy[..^SumLength];
        }
        if (file == null || !Sum().IsMatch(Encoding.Latin1.GetString(file.AsSpan(Math.Max(file.Length - SumLength, 0)))))
            return file;
        SetAside(path);
        return null;
    }

    public static string? ReadText(string path) => Read(path) is { } content ? Encoding.UTF8.GetString(content) : null;

    /// <summary>Keeps the damaged file under another name, since part of it may still be readable.</summary>
    public static void SetAside(string path)
    {
        File.Move(path, path + ".broken", overwrite: true);
        File.Delete(CopyOf(path));
        Log.Error($"{Path.GetFileName(path)} can't be read any more: it is kept as {Path.GetFileName(path)}.broken");
    }

    /// <summary>Deletes a file and its copy. The copy is deleted first, since it must not replace a deleted file.</summary>
    public static void Delete(string path)
    {
        File.Delete(CopyOf(path));
        File.Delete(path);
    }

    /// <summary>Adds its sum to a file that can be had again, and therefore has no copy. Packed files and pictures are read as before.</summary>
    public static void Seal(string path) => File.AppendAllBytes(path, SumOf(File.ReadAllBytes(path)));

    /// <summary>True if the file exists, and its checksum is right.</summary>
    public static bool IsWhole(string path) => ReadIfThere(path) is { } file && IsWhole(file);

    private static byte[]? ReadIfThere(string path)
    {
        try
        {
            // On Windows, it could otherwise not be read while another thread waits for the disk, nor replaced while it is read.
            using var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete, bufferSize: 0);
            var content = new byte[file.Length];
            file.ReadExactly(content);
            return content;
        }
        catch (Exception error) when (error is FileNotFoundException or DirectoryNotFoundException)
        {
            return null;
        }
    }

    private static bool IsWhole(byte[] file) =>
        file.Length >= SumLength && SumOf(file.AsSpan(..^SumLength)).AsSpan().SequenceEqual(file.AsSpan(^SumLength..));

    /// <summary>Reads as a comment in JSON.</summary>
    private static byte[] SumOf(ReadOnlySpan<byte> content) =>
        Encoding.ASCII.GetBytes("\n//" + Convert.ToHexStringLower(SHA256.HashData(content).AsSpan(..8)));

    [GeneratedRegex("^\n//[0-9a-f]{16}$")]
    private static partial Regex Sum();
}
