/*
 * Compares the documents with the repository: links must lead to existing files and headings, and
 * names in code marks must occur in the C# code. Both tests go through Pages, pick matches with
 * the generated patterns below and collect what fails as "page: text", so one failure lists
 * everything at once.
 */
using System.Text.RegularExpressions;

namespace Nelvora.Desktop.Tests.House;

public partial class DocumentTests
{
    /// <summary>New engineers follow these links.</summary>
    [Fact]
    public void EveryLinkLeadsToAFileAndToAHeadingInIt()
    {
        // A link without a path, such as (#setup), points into its own page.
        var broken = from page in Pages
                     from link in Link().Matches(File.ReadAllText(page))
                     let target = link.Groups["path"] is { Length: > 0 } path ? Path.Combine(Path.GetDirectoryName(page)!, path.Value) : page
                     where !Path.Exists(target)
                         || (link.Groups["section"] is { Success: true } section && !SectionsOf(target).Contains(section.Value))
                     select $"{Path.GetFileName(page)}: {link.Value}";
        Assert.Empty(broken);
    }

    /// <summary>Names in capitals, such as NAME, are placeholders.</summary>
    [Fact]
    public void EveryNameInTheDocumentsIsInTheCode()
    {
        var root = Repository.Root;
        var files = new[] { "src", "tests" }
            .SelectMany(folder => Directory.GetFiles(Path.Combine(root, folder), "*.cs", SearchOption.AllDirectories));
        // The paths are part of the text, so a name that only occurs as the name of a file or
        // folder is found too.
        var code = string.Join('\n', files.Select(static file => file + File.ReadAllText(file)));
        var lost = from page in Pages
                   from name in Name().Matches(File.ReadAllText(page)).Select(static name => name.Groups["name"].Value).Distinct()
                   where !code.Contains(name, StringComparison.Ordinal)
                   select $"{Path.GetFileName(page)}: {name}";
        Assert.Empty(lost);
    }

    private static IEnumerable<string> Pages =>
        Directory.GetFiles(Path.Combine(Repository.Root, "docs"), "*.md").Append(Path.Combine(Repository.Root, "README.md"));

    /// <summary>Returns the headings as links write them: in small letters, without punctuation, and with dashes between the words.</summary>
    private static IEnumerable<string> SectionsOf(string page) =>
        Heading()
            .Matches(File.ReadAllText(page))
            .Select(static heading => Sign().Replace(heading.Groups["words"].Value.ToLowerInvariant(), "").Replace(' ', '-'));

    [GeneratedRegex(@"\]\((?!https?:)(?<path>[^)#]*)(#(?<section>[^)]+))?\)")]
    private static partial Regex Link();

    /// <summary>
    /// Takes only the first word after the backtick: Calls.Reach gives Calls. Two capitals at the
    /// start are only allowed if the first is an I, as in ICommand, so NAME is passed over.
    /// </summary>
    [GeneratedRegex(@"`(?<name>[A-Z][a-z]\w+|I[A-Z][a-z]\w+)")]
    private static partial Regex Name();

    [GeneratedRegex(@"^#+ (?<words>.+?)\s*$", RegexOptions.Multiline)]
    private static partial Regex Heading();

    /// <summary>
    /// Dashes, underscores and spaces stay. In SectionsOf, "What's new?" becomes "whats-new".
    /// </summary>
    [GeneratedRegex(@"[^\w\- ]")]
    private static partial Regex Sign();
}
