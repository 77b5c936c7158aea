namespace Nelvora.Desktop.Tests.House;

public class NumberTests
{
    /// <summary>Formats in interpolated strings group digits as the machine does, not as the player's language does.</summary>
    [Fact]
    public void GroupedDigitsFollowThePlayersLanguage()
    {
        var root = Path.Combine(Repository.Root, "src");
        Assert.Empty(
            Directory.EnumerateFiles(root, "*.cs", SearchOption.AllDirectories)
                .Where(static file => File.ReadAllText(file).Contains(":N0}", StringComparison.OrdinalIgnoreCase))
                .Select(file => Path.GetRelativePath(root, file)));
    }
}
