namespace Nelvora.Desktop.Tests.House;

public class NumberTests
{
    /// <summary>A format within a text takes the machine's way to group digits, not that of the player's language.</summary>
    [Fact]
    public void GroupedDigitsFollowThePlayersLanguage()
    {
        var root = Path.Combine(Repository.Root, "src");
        Assert.Empty(Directory.EnumerateFiles(root, "*.cs", SearchOption.AllDirectories)
            .Where(static file => File.ReadAllText(file).Contains(":N0}", StringComparison.OrdinalIgnoreCase)).Select(file => Path.GetRelativePath(root, file)));
    }
}
