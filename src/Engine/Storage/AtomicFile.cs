namespace Nelvora.Engine.Storage;

/// <summary>Files that are whole at any moment: either the old content or the new one.</summary>
public static class AtomicFile
{
    private const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    /// <summary>In milliseconds.</summary>
    private const int Patience = 200;

    /// <summary>Patience was in vain. Until it goes well again, each file is tried only once, since the game may wait for it.</summary>
    private static volatile bool _isRefused;

    /// <summary>Writes beside the file first, then takes its place.</summary>
    /// <param name="path">The folder is created if necessary.</param>
    /// <param name="content">The whole content of the file.</param>
    /// <param name="ownerOnly">If true, only the owner can read the file.</param>
    /// <param name="isWaitedFor">Returns only when the disk has it, so that even a power cut finds it whole.</param>
    public static void Write(string path, ReadOnlySpan<byte> content, bool ownerOnly = false, bool isWaitedFor = true)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var beside = path + ".tmp";
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write, Share = FileShare.None };
        if (ownerOnly && !OperatingSystem.IsWindows())
            options.UnixCreateMode = OwnerOnly;
        // If the temporary file can't be opened, another writer is using it, so it isn't deleted.
        var file = new FileStream(beside, options);
        try
        {
            using (file)
            {
                file.Write(content);
                file.Flush(flushToDisk: isWaitedFor);
            }
            Replace(path, beside);
        }
        catch (IOException)
        {
            // Half a file would take the last room on a full disk.
            File.Delete(beside);
            throw;
        }
        if (isWaitedFor)
            Settle(path);
    }

    /// <summary>Windows refuses while somebody has the old file open: another thread that waits for the disk, or a virus scanner.</summary>
    private static void Replace(string path, string by)
    {
        if (OperatingSystem.IsWindows())
        {
            _isRefused = !SpinWait.SpinUntil(() => TryReplace(path, by), _isRefused ? 0 : Patience);
            if (!_isRefused)
                return;
        }
        File.Move(by, path, overwrite: true);
    }

    private static bool TryReplace(string path, string by)
    {
        try
        {
            File.Move(by, path, overwrite: true);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>
    /// Waits until the disk has stored the file under its new name. Otherwise, a power cut could bring back the file that it has replaced.
    /// </summary>
    public static void Settle(string path)
    {
        using var file = File.OpenHandle(path, access: FileAccess.ReadWrite, share: FileShare.ReadWrite | FileShare.Delete);
        RandomAccess.FlushToDisk(file);
    }

    public static void Write(string path, string text, bool ownerOnly = false) =>
        Write(path, System.Text.Encoding.UTF8.GetBytes(text), ownerOnly);
}
