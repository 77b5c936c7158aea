namespace Nelvora.Desktop.Tests.House;

public class NameTests
{
    /// <summary>Some systems can't create files with such names, so the repository couldn't be cloned there.</summary>
    [Fact]
    public void EverySystemCanWriteEachFilesName() => Assert.Empty(
        from folder in (string[])["art", "content", "docs", "fonts", "src", "tests"]
        from file in Directory.EnumerateFiles(Path.Combine(Repository.Root, folder), "*", SearchOption.AllDirectories)
        where !file.Contains("/obj/") && !file.Contains("/bin/") && Path.GetFileName(file).AsSpan().ContainsAny("<>:\"|?*\\")
        select Path.GetRelativePath(Repository.Root, file));
}
