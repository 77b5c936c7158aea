/*
 * Deletes a folder with its contents, trying again after each I/O error until it is gone or time
 * runs out, which fails the test.
 */
namespace Nelvora.Tests;

internal static class TemporaryFolder
{
    private const int PatienceInMilliseconds = 30_000;

    /// <summary>Other threads may still write files there for a moment.</summary>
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
            // A missing folder throws as well, but counts as deleted; one that still exists gets
            // another try.
            return !Directory.Exists(path);
        }
    }
}
