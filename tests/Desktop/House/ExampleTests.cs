/*
 * Checks that an example feature can be copied under another name without losing anything it
 * needs. The files are split into the example's own and the rest, and words are taken from both. A
 * word with the example's name in it must not occur on both sides.
 */
using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;

namespace Nelvora.Desktop.Tests.House;

public partial class ExampleTests
{
    /// <summary>
    /// New features begin as a copy of an example with another name. If the example used something outside with its own
    /// name, the copy would look for it in vain.
    /// </summary>
    [Theory]
    [InlineData("GuestBook", "guestBook|Guest book|GUEST_BOOK")]
    [InlineData("Picnic", "picnic|PICNIC")]
    public void ACopyOfAnExampleFindsEverythingThatItUses(string example, string otherSpellings)
    {
        // Key true holds the example's own files: those in its Features folder, and those named
        // exactly like it, in any case. Key false holds the others.
        var files = new[] { "src", "tests/Kit", $"tests/Features/{example}", "content" }
            .SelectMany(static folder => Directory.EnumerateFiles(Path.Combine(Repository.Root, folder), "*", SearchOption.AllDirectories))
            .Where(static file => !file.Contains("/obj/") && !file.Contains("/bin/"))
            .ToLookup(
                file => file.Contains($"/Features/{example}/")
                    || Path.GetFileNameWithoutExtension(file).Equals(example, StringComparison.OrdinalIgnoreCase));
        // Parts of words match too, so GuestBook also finds GuestBookView. Case counts, which is
        // why the other spellings are listed.
        var replaced = new Regex($"{example}|{otherSpellings}");
        // Each match fills one of the two groups or, for a comment, neither. The empty words that
        // this leaves match no spelling and drop out at the end.
        var used = files[true]
            .Where(IsCode)
            .SelectMany(static file => Words().Matches(File.ReadAllText(file)))
            .SelectMany(static word => new[] { word.Groups["name"].Value, word.Groups["text"].Value });
        var names = files[false]
            .Where(IsCode)
            .SelectMany(static file => Words().Matches(File.ReadAllText(file)))
            .Select(static word => word.Groups["name"].Value);
        var texts = files[false]
            .Where(static file => file.Contains("/content/texts/") && file.EndsWith(".json"))
            .SelectMany(static file => JObject.Parse(File.ReadAllText(file)).Properties());
        // Outside, three things count: names in C# code, the top-level keys of the JSON texts, and
        // file names. String literals in C# code there don't.
        var outside = names.Concat(texts.Select(static text => text.Name))
            .Concat(files[false].Select(static file => Path.GetFileNameWithoutExtension(file)));
        Assert.Empty(used.Where(word => replaced.IsMatch(word)).Intersect(outside));
    }

    private static bool IsCode(string file) => file.EndsWith(".cs");

    /// <summary>Finds names and texts, but nothing in comments.</summary>
    [GeneratedRegex("""//.*|"(?<text>[^"\n]*)"|(?<name>[A-Za-z_]\w*)""")]
    private static partial Regex Words();
}
