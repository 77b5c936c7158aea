using Nelvora.Core.Foundation;
using Nelvora.Engine.Storage;

namespace Nelvora.Core.Files;

/// <summary>Saves whole files, one at a time: the content goes beside the target, then takes its place.</summary>
public sealed class FileSystemUtility(ILogger logger) : IFileSystem
{
    /// <summary>For all runs of the game: what the last one still writes when it ends must not be lost, nor meet the next one's.</summary>
    private static readonly SemaphoreSlim SingleWriter = new(1);

    /// <summary>Done when all is on the disk that has been saved until now.</summary>
    public static Task Settle() => Alone(static () => { });

    public bool FileExists(string relativeFilePath, TargetDirectory targetDirectory) => File.Exists(GetFullPath(relativeFilePath, targetDirectory));

    public Task<bool> SaveTextFileAsync(string relativeFilePath, TargetDirectory targetDirectory, string content, string callerMemberName = "") =>
        SaveFile(relativeFilePath, targetDirectory, System.Text.Encoding.UTF8.GetBytes(content));

    public Task<bool> SaveBinaryFileAsync(string relativeFilePath, TargetDirectory targetDirectory, byte[] content, string callerMemberName = "") =>
        SaveFile(relativeFilePath, targetDirectory, content);

    public Task<string?> LoadTextFileAsync(string relativeFilePath, TargetDirectory targetDirectory, string callerMemberName = "") =>
        Load(relativeFilePath, targetDirectory, static path => File.ReadAllTextAsync(path));

    public Task<byte[]?> LoadBinaryFileAsync(string relativeFilePath, TargetDirectory targetDirectory, string callerMemberName = "") =>
        Load(relativeFilePath, targetDirectory, static path => File.ReadAllBytesAsync(path));

    public void DeleteFile(string relativeFilePath, TargetDirectory targetDirectory, string callerMemberName = "")
    {
        try
        {
            File.Delete(GetFullPath(relativeFilePath, targetDirectory));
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
        try
        {
            var target = GetFullPath(relativeFilePath, targetDirectory);
            await Alone(() => AtomicFile.Write(target, content)).ConfigureAwait(false);
            return true;
        }
        catch (Exception error)
        {
            logger.Exception(error);
            return false;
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

    /// <summary>A file that is there but can't be read is no missing file: the next save would replace it.</summary>
    private async Task<T?> Load<T>(string relativeFilePath, TargetDirectory targetDirectory, Func<string, Task<T>> read) where T : class
    {
        try
        {
            return await read(GetFullPath(relativeFilePath, targetDirectory));
        }
        catch (Exception error) when (error is FileNotFoundException or DirectoryNotFoundException)
        {
            return null;
        }
    }
}
