namespace Nelvora.Engine.Storage;

/// <summary>A temporary folder, which is deleted afterwards.</summary>
public sealed class PassingFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("nelvora").FullName;

    /// <summary>Data for the backend may still be being written on another thread.</summary>
    public void Dispose() => SpinWait.SpinUntil(TryDelete, TimeSpan.FromSeconds(5));

    private bool TryDelete()
    {
        try
        {
            Directory.Delete(Path, recursive: true);
            return true;
        }
        catch (IOException)
        {
            return !Directory.Exists(Path);
        }
    }
}
