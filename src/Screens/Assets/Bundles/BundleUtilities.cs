using Nelvora.Core.Foundation;

namespace RemoteContent;

public static class PathUtilities
{
    /// <summary>The file's name up to its last point.</summary>
    public static string GetBundleName(string path) => Path.GetFileNameWithoutExtension(path);

    /// <summary>Returns true if there is a packed bundle, or its folder, at this path.</summary>
    public static bool IsLocalFile(string path) =>
        LocalPathOf(path) is var local && (File.Exists(local) || File.Exists(Path.Combine(local, ContentBundle.Manifest)));

    public static string LocalPathOf(string path) =>
        path.StartsWith("file:", StringComparison.Ordinal) && Uri.TryCreate(path, UriKind.Absolute, out var address) ? address.LocalPath : path;
}

/// <summary>Bundles that were downloaded stay under their name: other content needs another name.</summary>
public static class BundleUtilities
{
    private static string Folder => Path.Combine(EngineApplication.TemporaryCachePath, "bundles");

    public static string FileOf(string contentName) => Path.Combine(Folder, KeptFiles.NameOf(contentName));
    public static bool IsBundleCached(string contentName) => File.Exists(FileOf(contentName));
    public static void Remove(string contentName) => File.Delete(FileOf(contentName));
    public static void NoteUse(string contentName) => KeptFiles.NoteUse(FileOf(contentName));
    public static void RemoveForgotten() => KeptFiles.RemoveForgotten(Folder);
}
