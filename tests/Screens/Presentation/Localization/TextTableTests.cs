/*
 * Compares the game's text tables with the source code and the other content that reads them.
 * FaultsIn yields one line for each fault, and the test shows them all at once, so that one run is
 * enough to correct a table. It looks first for keys that are missing or unread, then at each
 * text's languages, placeholders, plural forms and letters, and last at the order of keys in the
 * files. Regular expressions decide what counts as a key, so a new way of naming one in the code
 * needs a change to them.
 */
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Nelvora.Game.Presentation.Localization;
using Newtonsoft.Json;
using RemoteContent;

namespace Nelvora.Game.Tests.Presentation.Localization;

public sealed partial class TextTableTests
{
    [Fact]
    public void EveryLanguageHasEveryTextWithItsPlaceholdersAndLetters()
    {
        using var host = new GameHost();
        // The iterator does its work only when it is enumerated, and the list keeps that to a
        // single pass.
        var faults = FaultsIn(host).ToList();
        Assert.True(faults.Count == 0, $"content/texts:\n{string.Join("\n", faults)}");
    }

    private static IEnumerable<string> FaultsIn(GameHost host)
    {
        var codes = LocalizationUtil.GetSupportedLanguageCodeList().Distinct().ToList();
        var fonts = host.Part<CanvasRenderer>().Fonts;
        var content = host.Part<GameFolders>().Content;
        var bundles = Directory.GetFiles(Path.Combine(content, "bundles"), ContentBundle.TextsFile, SearchOption.AllDirectories);
        // Our own table is kept apart from the bundles' texts, because only its keys are checked
        // for having a reader.
        var own = host.Part<ContentResources>().LoadTable<Dictionary<string, string>>("texts");
        // This is a list of pairs, not a dictionary, so a key that stands in several tables is
        // checked in each of them.
        var texts = own.Concat(bundles.SelectMany(static file => ContentJson.Read<Dictionary<string, Dictionary<string, string>>>(file))).ToList();
        var sources = Code();
        foreach (var key in KeyInCode()
            .Matches(sources)
            .Select(static match => match.Groups[1].Value)
            .Distinct()
            .Except(texts.Select(static text => text.Key)))
            yield return $"{key} stands only in the code";
        // Text files are left out, since each key would otherwise find itself in its own table and
        // count as read.
        var readers = sources + string.Concat(
            Directory.EnumerateFiles(content, "*.json", SearchOption.AllDirectories).Where(static file => !IsText(file)).Select(File.ReadAllText));
        var beginnings = Beginning().Matches(readers).Select(static match => match.Groups[1].Value).ToHashSet();
        // The key is searched for with its quotes, so "PLAY" isn't found inside "PLAYER". A key
        // put together at run time is recognized by its fixed beginning: a quoted "DAY_" in the
        // code covers all keys that start with it.
        foreach (var key in own.Select(static text => text.Key)
            .Where(key => !beginnings.Any(key.StartsWith) && !readers.Contains(JsonConvert.ToString(key))))
            yield return $"{key} is read by nobody: delete it";
        foreach (var (key, languages) in texts)
        {
            foreach (var code in codes.Except(languages.Keys))
                yield return $"{key} lacks {code}";
            foreach (var code in languages.Keys.Except(codes))
                yield return $"{key} has {code}, which the game doesn't speak";
            // English sets the standard for the other languages. If it is missing, no placeholders
            // are expected.
            var placeholders = PlaceholdersOf(languages.GetValueOrDefault("en", ""));
            foreach (var (code, text) in languages)
            {
                if (PlaceholdersOf(text) != placeholders)
                    yield return $"{key} {code}: \"{text}\" must have the placeholders {placeholders}";
                // A placeholder without a "|" has one form and isn't checked. One with several
                // must have just as many as the language needs.
                if (FormsIn(text).Any(forms => forms != PluralForms.CountIn(code)))
                    yield return $"{key} {code}: \"{text}\" must have {PluralForms.CountIn(code)} forms for each amount";
                // Runes keep a letter made of two chars together. Spaces and control characters
                // such as line breaks need no glyph and are skipped.
                foreach (var letter in text.EnumerateRunes().Where(letter => letter.Value > ' ' && !fonts.Has(letter.Value)))
                    yield return $"{key} {code}: no typeface has {letter}: say it in other words";
            }
        }
        foreach (var file in Directory.GetFiles(Path.Combine(content, "texts")).Concat(bundles))
            foreach (var fault in OrderFaultsIn(file))
                yield return fault;
    }

    /// <summary>
    /// The compiler fills in the path of this source file. The first ".." removes the file name and
    /// the other four its folders up to the root that holds "src", so moving the file to another
    /// depth breaks the path.
    /// </summary>
    private static string Code([CallerFilePath] string own = "") =>
        string.Concat(
            Directory.EnumerateFiles(Path.GetFullPath("../../../../../src", own), "*.cs", SearchOption.AllDirectories).Select(File.ReadAllText));

    /// <summary>Levels have no texts.</summary>
    private static bool IsText(string file) => Path.GetFileName(Path.GetDirectoryName(file)) is "texts" or "levels";

    /// <summary>Texts are sorted. If new ones were added at the end, two people's changes would conflict.</summary>
    private static IEnumerable<string> OrderFaultsIn(string file)
    {
        using var reader = new JsonTextReader(new StreamReader(file));
        for (var last = ""; reader.Read();)
        {
            // Depth 1 selects the text keys of the outermost object. The language codes inside
            // them lie deeper.
            if (reader is not { Depth: 1, TokenType: JsonToken.PropertyName, Value: string key })
                continue;
            // The order ignores case, but only an exact repetition counts as a duplicate, so
            // "Play" and "play" may be neighbours in either order.
            if (key == last || string.Compare(last, key, StringComparison.OrdinalIgnoreCase) > 0)
                yield return $"{Path.GetFileName(file)}: \"{key}\" must stand before \"{last}\", and once";
            // Moves on even after a fault, so in a, z, b, c only b is reported and not c as well.
            last = key;
        }
    }

    /// <summary>
    /// Sorting lets a translation use its placeholders in another order than English does.
    /// </summary>
    private static string PlaceholdersOf(string text) => string.Join(' ', Placeholder().Matches(text).Select(match => match.Groups[1].Value).Order());

    /// <summary>Returns the number of forms for each amount that has any.</summary>
    private static IEnumerable<int> FormsIn(string text) =>
        Placeholder().Matches(text).Select(match => match.Groups[2].Value.Split('|').Length).Where(static forms => forms > 1);

    /// <summary>
    /// In "{0:# day|# days}" the first group is "{0" and the second ":# day|# days", so the forms
    /// don't disturb the comparison of placeholders. The closing brace is optional and a stray one
    /// matches by itself, so broken braces show up as a difference.
    /// </summary>
    [GeneratedRegex(@"(\{[^:}]*|\})(:[^}]*)?\}?")]
    private static partial Regex Placeholder();

    /// <summary>
    /// Finds only keys written as a literal in the call. A key passed in a variable isn't seen.
    /// </summary>
    [GeneratedRegex(@"SetLocalization\(\s*""(\w[^""]*)""")]
    private static partial Regex KeyInCode();

    /// <summary>Matches the fixed beginning of a key that ends with a number or a name.</summary>
    [GeneratedRegex(@"""(\w+_)[""{]")]
    private static partial Regex Beginning();
}
