using System.Security.Cryptography;
using System.Text;

namespace RemoteContent;

/// <summary>Under which names downloads lie on the device.</summary>
public static class KeptFiles
{
    /// <summary>The address's own last part, or a digest of the whole address where that is no name for a file.</summary>
    public static string NameOf(string path)
    {
        var name = path[(path.LastIndexOfAny(['/', '\\']) + 1)..];
        return IsLegal(name) ? name : DigestOf(path);
    }

    public static string DigestOf(string path) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(path)));

    private static bool IsLegal(string name) =>
        name is not ("" or "." or "..") && name.Length <= 200 && name.AsSpan().IndexOfAny(Path.GetInvalidFileNameChars()) < 0 && !name.AsSpan().ContainsAny(":*?\"<>|");
}
