using System.Security.Cryptography;
using System.Text;
using Core;

namespace RemoteContent;

/// <summary>Downloaded files on the device: their names, and how long they are kept. Changed content always comes under a new name.</summary>
public static class KeptFiles
{
    private static readonly TimeSpan KeptUnused = TimeSpan.FromDays(150);

    /// <summary>The address's own last part, or a digest of the whole address where that is no name for a file.</summary>
    public static string NameOf(string path)
    {
        var name = path[(path.LastIndexOfAny(['/', '\\']) + 1)..];
        return IsLegal(name) ? name : DigestOf(path);
    }

    public static string DigestOf(string path) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(path)));

    public static void NoteUse(string file) => File.SetLastWriteTimeUtc(file, DeviceClock.UtcNow);

    /// <summary>Deletes files that haven't been used for long, since those of past events would fill the disk.</summary>
    public static void RemoveForgotten(string folder)
    {
        if (!Directory.Exists(folder))
            return;
        foreach (var file in Directory.GetFiles(folder).Where(static file => File.GetLastWriteTimeUtc(file) + KeptUnused < DeviceClock.UtcNow))
            File.Delete(file);
    }

    private static bool IsLegal(string name) =>
        name is not ("" or "." or "..")
        && name.Length <= 200
        && name.AsSpan().IndexOfAny(Path.GetInvalidFileNameChars()) < 0
        && !name.AsSpan().ContainsAny(":*?\"<>|");
}
