using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;
using Nelvora.Engine.Hosting;

namespace Nelvora.Engine.Storage;

/// <summary>
/// Files that outlive a damaged disk: each ends with a check sum, and a second copy lies beside it.
/// One without a sum is read as it stands, if there is no copy that knows better.
/// </summary>
public static partial class KeptFile
{
    private const int SumLength = 19;

    public static string CopyOf(string path) => path + ".copy";

    public static void Write(string path, ReadOnlySpan<byte> content, bool ownerOnly = false)
    {
        byte[] whole = [.. content, .. SumOf(content)];
        AtomicFile.Write(path, whole, ownerOnly);
        // The disk has the file itself by now: nobody needs to wait for the copy.
        AtomicFile.Write(CopyOf(path), whole, ownerOnly, isWaitedFor: false);
    }

    /// <summary>
    /// The program may end at any moment from now on, but the disk itself hasn't got it yet: that takes many times as long. Until
    /// <see cref="Settle"/> has seen to it, a power cut would bring back what the copy holds.
    /// </summary>
    /// <returns>What is to be settled.</returns>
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

    /// <summary>Nothing when there is no such file. One that is damaged, and so is its copy, is set aside.</summary>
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

    /// <summary>Whoever can read it may still find something in it.</summary>
    public static void SetAside(string path)
    {
        File.Move(path, path + ".broken", overwrite: true);
        File.Delete(CopyOf(path));
        Log.Error($"{Path.GetFileName(path)} can't be read any more: it is kept as {Path.GetFileName(path)}.broken");
    }

    /// <summary>The copy first: it must not come back in the place of a deleted file.</summary>
    public static void Delete(string path)
    {
        File.Delete(CopyOf(path));
        File.Delete(path);
    }

    /// <summary>Adds its sum to a file that can be had again, and therefore has no copy. Packed files and pictures are read as before.</summary>
    public static void Seal(string path) => File.AppendAllBytes(path, SumOf(File.ReadAllBytes(path)));

    /// <summary>There, and as it was sealed.</summary>
    public static bool IsWhole(string path) => ReadIfThere(path) is { } file && IsWhole(file);

    private static byte[]? ReadIfThere(string path)
    {
        try
        {
            return File.ReadAllBytes(path);
        }
        catch (Exception error) when (error is FileNotFoundException or DirectoryNotFoundException)
        {
            return null;
        }
    }

    private static bool IsWhole(byte[] file) => file.Length >= SumLength && SumOf(file.AsSpan(..^SumLength)).AsSpan().SequenceEqual(file.AsSpan(^SumLength..));

    /// <summary>Reads as a comment in JSON.</summary>
    private static byte[] SumOf(ReadOnlySpan<byte> content) => Encoding.ASCII.GetBytes("\n//" + Convert.ToHexStringLower(SHA256.HashData(content).AsSpan(..8)));

    [GeneratedRegex("^\n//[0-9a-f]{16}$")]
    private static partial Regex Sum();
}
