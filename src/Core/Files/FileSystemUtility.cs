using System.Collections.Concurrent;
using Nelvora.Core.Foundation;
using Nelvora.Engine.Storage;

namespace Nelvora.Core.Files;

/// <summary>Saves whole files, one at a time; they outlive a damaged disk.</summary>
public sealed class FileSystemUtility(ILogger logger) : IFileSystem
{
    /// <summary>For all runs of the game: what the last one still writes when it ends must not be lost, nor meet the next one's.</summary>
    private static readonly SemaphoreSlim SingleWriter = new(1);

    /// <summary>What the disk has refused, by path. It counts as saved: it is read from here, and written as soon as there is room.</summary>
    private static readonly ConcurrentDictionary<string, byte[]> Owed = [];

    public static bool IsOwing => !Owed.IsEmpty;

    /// <summary>Done when all is on the disk that has been saved until now.</summary>
    public static Task Settle() => Alone(static () => { });

    /// <summary>Tries once more what the disk has refused. What it refuses again keeps nothing else back.</summary>
    public static Task SaveWhatIsOwed() => Alone(static () =>
    {
        foreach (var (path, content) in Owed)
        {
            try
            {
                WriteOrOwe(path, content);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // It stays owed, and the caller sees that.
            }
        }
    });

    public bool FileExists(string relativeFilePath, TargetDirectory targetDirectory) =>
        GetFullPath(relativeFilePath, targetDirectory) is var path && (Owed.ContainsKey(path) || File.Exists(path));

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
            Delete(path);
            // A write that runs or waits would bring the file back, so it is deleted again behind that one. What is saved from now on comes later still, and stays.
            if (SingleWriter.CurrentCount == 0)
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

    /// <summary>Off the caller's thread: the disk may take its time.</summary>
    private async Task<bool> SaveFile(string relativeFilePath, TargetDirectory targetDirectory, byte[] content)
    {
        var isKnown = IsOwing;
        try
        {
            var target = GetFullPath(relativeFilePath, targetDirectory);
            await Alone(() => WriteOrOwe(target, content)).ConfigureAwait(false);
            return true;
        }
        catch (IOException) when (isKnown)
        {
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
