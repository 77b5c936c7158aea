using System.Collections.Concurrent;
using Nelvora.Core.Foundation;
using Nelvora.Engine.Storage;

namespace Nelvora.Core.Files;

/// <summary>Saves whole files, one at a time; they outlive a damaged disk.</summary>
public sealed class FileSystemUtility(ILogger logger) : IFileSystem
{
    /// <summary>Shared by all runs of the game in this process: a new run must wait for what the last one still writes.</summary>
    private static readonly SemaphoreSlim SingleWriter = new(1);

    /// <summary>
    /// Files that the disk refused to write, by path. They count as saved: reads are served from here, and they are written as soon as there is room.
    /// </summary>
    private static readonly ConcurrentDictionary<string, byte[]> Owed = [];

    public static bool HasFailedWrites => !Owed.IsEmpty;

    /// <summary>Completes when everything saved until now is on the disk.</summary>
    public static Task Settle() => Alone(static () => { });

    /// <summary>Tries again to write the files that the disk has refused. One that fails again doesn't stop the others.</summary>
    public static Task SavePendingWrites() => Alone(static () =>
    {
        foreach (var (path, content) in Owed)
        {
            try
            {
                WriteOrOwe(path, content);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // The file stays in the list, and the caller can see that.
            }
        }
    });

    public bool FileExists(string relativeFilePath, TargetDirectory targetDirectory) =>
        GetFullPath(relativeFilePath, targetDirectory) is var path && (Owed.ContainsKey(path) || KeptFile.Exists(path));

    public Task<bool> SaveTextFileAsync(string relativeFilePath, TargetDirectory targetDirectory, string content, string callerMemberName = "") =>
        SaveFile(relativeFilePath, targetDirectory, System.Text.Encoding.UTF8.GetBytes(content));

    public Task<bool> SaveBinaryFileAsync(string relativeFilePath, TargetDirectory targetDirectory, byte[] content, string callerMemberName = "") =>
        SaveFile(relativeFilePath, targetDirectory, content);

    /// <summary>A file that is there but can't be read is no missing file: the next save would replace it.</summary>
    public async Task<string?> LoadTextFileAsync(string relativeFilePath, TargetDirectory targetDirectory, string callerMemberName = "")
    {
        if (await LoadBinaryFileAsync(relativeFilePath, targetDirectory) is not { } content)
            return null;
        // Some editors begin a file with a mark of its encoding.
        using var reader = new StreamReader(new MemoryStream(content));
        return reader.ReadToEnd();
    }

    public Task<byte[]?> LoadBinaryFileAsync(string relativeFilePath, TargetDirectory targetDirectory, string callerMemberName = "")
    {
        var path = GetFullPath(relativeFilePath, targetDirectory);
        return Task.Run(() => Owed.GetValueOrDefault(path) ?? KeptFile.Read(path));
    }

    public void DeleteFile(string relativeFilePath, TargetDirectory targetDirectory, string callerMemberName = "")
    {
        try
        {
            var path = GetFullPath(relativeFilePath, targetDirectory);
            // A save that is running or queued would bring the file back, even if it ends during the deletion, so the file is deleted again after
            // those. A save that starts later isn't affected.
            var isSaving = SingleWriter.CurrentCount == 0;
            Delete(path);
            if (isSaving)
                _ = DeleteBehindTheWrites(path);
        }
        catch (Exception error)
        {
            logger.Exception(error);
            throw;
        }
    }

    public string GetFullPath(string relativeFilePath, TargetDirectory targetDirectory) => Path.Combine(targetDirectory switch
    {
        TargetDirectory.PersistentDataPath => EngineApplication.PersistentDataPath,
        TargetDirectory.Cache => EngineApplication.TemporaryCachePath,
        _ => throw new ArgumentOutOfRangeException(nameof(targetDirectory)),
    }, relativeFilePath);

    /// <summary>Saves a file on another thread, since the disk may be slow.</summary>
    private async Task<bool> SaveFile(string relativeFilePath, TargetDirectory targetDirectory, byte[] content)
    {
        var isKnown = HasFailedWrites;
        try
        {
            var target = GetFullPath(relativeFilePath, targetDirectory);
            await Alone(() => WriteOrOwe(target, content)).ConfigureAwait(false);
            return true;
        }
        catch (IOException error) when (isKnown || error is FileNotFoundException)
        {
            // Not found: the file was deleted while the disk was storing it, and is deleted again after this.
            return false;
        }
        catch (Exception error)
        {
            logger.Exception(error);
            return false;
        }
    }

    private async Task DeleteBehindTheWrites(string path)
    {
        try
        {
            await Alone(() => Delete(path)).ConfigureAwait(false);
        }
        catch (Exception error)
        {
            logger.Exception(error);
        }
    }

    private static void Delete(string path)
    {
        Owed.TryRemove(path, out _);
        KeptFile.Delete(path);
    }

    private static void WriteOrOwe(string path, byte[] content)
    {
        try
        {
            KeptFile.Write(path, content);
            Owed.TryRemove(path, out _);
        }
        catch
        {
            Owed[path] = content;
            throw;
        }
    }

    private static async Task Alone(Action write)
    {
        await SingleWriter.WaitAsync().ConfigureAwait(false);
        try
        {
            await Task.Run(write).ConfigureAwait(false);
        }
        finally
        {
            SingleWriter.Release();
        }
    }
}
