using System.Runtime.CompilerServices;

namespace Quillfen.Nelvora.Foundation;

public enum TargetDirectory
{
    PersistentDataPath = 0,
    Cache = 1,
}

/// <summary>The game's own files, relative to one of two folders. A save replaces the file whole or not at all.</summary>
public interface IFileSystem
{
    bool FileExists(string relativeFilePath, TargetDirectory targetDirectory);
    Task<bool> SaveTextFileAsync(
        string relativeFilePath, TargetDirectory targetDirectory, string content, [CallerMemberName] string callerMemberName = "");

    /// <summary>Returns null if there is no such file, and throws if the file can't be read.</summary>
    Task<string?> LoadTextFileAsync(string relativeFilePath, TargetDirectory targetDirectory, [CallerMemberName] string callerMemberName = "");
    Task<bool> SaveBinaryFileAsync(
        string relativeFilePath, TargetDirectory targetDirectory, byte[] content, [CallerMemberName] string callerMemberName = "");
    Task<byte[]?> LoadBinaryFileAsync(string relativeFilePath, TargetDirectory targetDirectory, [CallerMemberName] string callerMemberName = "");
    void DeleteFile(string relativeFilePath, TargetDirectory targetDirectory, [CallerMemberName] string callerMemberName = "");
    string GetFullPath(string relativeFilePath, TargetDirectory targetDirectory);
}
