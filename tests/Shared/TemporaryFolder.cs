namespace Nelvora.Tests;

internal static class TemporaryFolder
{
    private const int PatienceInMilliseconds = 30_000;

    /// <summary>Files may still be written to it for a moment.</summary>
    public static void Delete(string path) => Assert.True(SpinWait.SpinUntil(() => TryDelete(path), PatienceInMilliseconds), $"{path} stays in use");

    private static bool TryDelete(string path)
    {
        try
        {
            Directory.Delete(path, recursive: true);
            return true;
        }
        catch (IOException)
        {
            return !Directory.Exists(path);
        }
    }
}
