using System.Text.RegularExpressions;

namespace Nelvora.Desktop.Tests.House;

public partial class DocumentTests
{
    /// <summary>Who is new here follows them.</summary>
    [Fact]
    public void EveryLinkLeadsToAFileAndToAHeadingInIt()
    {
        var root = Repository.Root;
        var broken = from page in Directory.GetFiles(Path.Combine(root, "docs"), "*.md").Append(Path.Combine(root, "README.md"))
                     from link in Link().Matches(File.ReadAllText(page))
                     let target = link.Groups["path"] is { Length: > 0 } path ? Path.Combine(Path.GetDirectoryName(page)!, path.Value) : page
                     where !Path.Exists(target) || (link.Groups["section"] is { Success: true } section && !SectionsOf(target).Contains(section.Value))
                     select $"{Path.GetFileName(page)}: {link.Value}";
        Assert.Empty(broken);
    }

    /// <summary>As links call them: small letters, no signs, and dashes between the words.</summary>
    private static IEnumerable<string> SectionsOf(string page) =>
        Heading().Matches(File.ReadAllText(page)).Select(static heading => Sign().Replace(heading.Groups["words"].Value.ToLowerInvariant(), "").Replace(' ', '-'));

    [GeneratedRegex(@"\]\((?!https?:)(?<path>[^)#]*)(#(?<section>[^)]+))?\)")]
    private static partial Regex Link();

    [GeneratedRegex(@"^#+ (?<words>.+?)\s*$", RegexOptions.Multiline)]
    private static partial Regex Heading();

    [GeneratedRegex(@"[^\w\- ]")]
    private static partial Regex Sign();
}
