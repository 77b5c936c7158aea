/*
 * Reads the limit from .editorconfig and reports each longer line of C# code with its path and
 * number, after taking out the long texts.
 */
using System.Text.RegularExpressions;

namespace Nelvora.Desktop.Tests.House;

public partial class LineTests
{
    /// <summary>Editors only show the limit; nothing else checks it. Long texts stay whole: they may exceed it on lines of their own.</summary>
    [Fact]
    public void NoLineIsLongerThanTheEditorConfigAllows()
    {
        var root = Repository.Root;
        var limit = int.Parse(Limit().Match(File.ReadAllText(Path.Combine(root, ".editorconfig"))).Groups[1].Value);
        // Each text is replaced by its own line breaks, so the lines after it keep their numbers.
        // Index counts from 0, hence the + 1.
        Assert.Empty(
            from folder in (string[])["src", "tests"]
            from file in Directory.EnumerateFiles(Path.Combine(root, folder), "*.cs", SearchOption.AllDirectories)
            where !file.Contains("/obj/")
            from line in Texts().Replace(File.ReadAllText(file), static text => string.Concat(text.Value.Where(static letter => letter == '\n')))
                .Split('\n').Index()
            where line.Item.Length > limit
            select $"{Path.GetRelativePath(root, file)}:{line.Index + 1}");
    }

    [GeneratedRegex(@"max_line_length = (\d+)")]
    private static partial Regex Limit();

    /// <summary>
    /// Matches raw strings up to as many quotes as began them, and whole lines that begin with an
    /// interpolated string or with a literal of at least 80 characters, also after a plus.
    /// </summary>
    [GeneratedRegex(@"(""{3,})[\s\S]*?\1|^ *(\+ )?(\$""(?!"""").*|""([^""\\\n]|\\.){80,}"".*)", RegexOptions.Multiline)]
    private static partial Regex Texts();
}
