using System.Text.RegularExpressions;

namespace Nelvora.Desktop.Tests.House;

public partial class DocumentTests
{
    /// <summary>Who is new here follows them.</summary>
    [Fact]
    public void EveryLinkLeadsToAFile()
    {
        var root = Repository.Root;
        var broken = from page in Directory.GetFiles(Path.Combine(root, "docs"), "*.md").Append(Path.Combine(root, "README.md"))
                     from link in Link().Matches(File.ReadAllText(page)).Select(match => match.Groups["path"].Value)
                     where !Path.Exists(Path.Combine(Path.GetDirectoryName(page)!, link))
                     select $"{Path.GetFileName(page)}: {link}";
        Assert.Empty(broken);
    }

    [GeneratedRegex(@"\]\((?!https?:)(?<path>[^)#]+)")]
    private static partial Regex Link();
}
