/*
 * Stores the snapshot of an interrupted level as raw bytes under one fixed name in the persistent
 * data folder. The handler knows nothing of the content and passes each call to the file system,
 * but turns a failed write into an exception.
 */
namespace Nelvora.Game.Levels.Recovery;

/// <summary>The one file that holds a broken-off level.</summary>
public interface ILevelSnapshotFileHandler
{
    bool IsSnapshotExist { get; }

    /// <summary>Replaces the file, or fails.</summary>
    Task SaveFileAsync(byte[] content);
    Task<byte[]?> LoadFileAsync();
    void CleanFile();
}

public sealed class BinaryLevelSnapshotFileHandler(IFileSystem fileSystem) : ILevelSnapshotFileHandler
{
    private const string FileName = "LevelSnapshot.bin";
    private const TargetDirectory Folder = TargetDirectory.PersistentDataPath;

    public bool IsSnapshotExist => fileSystem.FileExists(FileName, Folder);

    public async Task SaveFileAsync(byte[] content)
    {
        // The file system reports failure by returning false. Throwing keeps a caller from taking
        // an unwritten snapshot for a saved one.
        if (!await fileSystem.SaveBinaryFileAsync(FileName, Folder, content))
            throw new IOException($"{FileName} can't be written");
    }

    public Task<byte[]?> LoadFileAsync() => fileSystem.LoadBinaryFileAsync(FileName, Folder);
    public void CleanFile() => fileSystem.DeleteFile(FileName, Folder);
}
