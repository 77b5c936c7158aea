/*
 * Checks the game's text tables, both as loaded and as files. The first test gathers all faults in
 * one list before it asserts, so a single run names each missing language, differing placeholder
 * and letter without a glyph. The second reads the raw JSON, because a loaded dictionary no longer
 * shows the order of its keys or a repeated one.
 */
using System.Text.RegularExpressions;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Nelvora.Game.Presentation.Localization;
using Newtonsoft.Json;

namespace Nelvora.Game.Tests.Presentation.Localization;

public sealed partial class TextTablesTests : IDisposable
{
    private readonly GameHost _host = new();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void EveryLanguageHasEveryTextWithItsPlaceholdersAndLetters()
    {
        var codes = LocalizationUtil.GetSupportedLanguageCodeList().Distinct().ToList();
        var fonts = _host.Part<CanvasRenderer>().Fonts;
        List<string> faults = [];
        foreach (var (key, languages) in Texts)
        {
            faults.AddRange(codes.Except(languages.Keys).Select(code => $"{key} lacks {code}"));
            faults.AddRange(languages.Keys.Except(codes).Select(code => $"{key} has {code}, which the game doesn't speak"));
            // English sets the standard for the other languages. If a key has no English text, the
            // standard is empty, and any placeholder in another language is reported as well.
            var placeholders = PlaceholdersOf(languages.GetValueOrDefault("en", ""));
            foreach (var (code, text) in languages)
            {
                if (PlaceholdersOf(text) != placeholders)
                    faults.Add($"{key} {code}: \"{text}\" must have the placeholders {placeholders}");
                // Runes rather than chars, so that a letter made of two surrogates is looked up as
                // one code point. Spaces and control characters need no glyph.
                foreach (var letter in text.EnumerateRunes().Where(letter => letter.Value > ' ' && !fonts.Has(letter.Value)))
                    faults.Add($"{key} {code}: no typeface has {letter}");
            }
        }
        Assert.Empty(faults);
    }

    /// <summary>Sorted, since two who both write at the end of a file get in each other's way.</summary>
    [Fact]
    public void EveryFileIsSortedAndHasEachKeyOnce()
    {
        foreach (var file in Directory.GetFiles(Path.Combine(_host.Part<GameFolders>().Content, "texts")))
        {
            using var reader = new JsonTextReader(new StreamReader(file));
            var last = "";
            // Depth 1 holds the text keys. The language codes inside an entry lie at depth 2 and
            // are passed over.
            while (reader.Read())
                if (reader is { Depth: 1, TokenType: JsonToken.PropertyName, Value: string key })
                {
                    // Sorting ignores case but equality doesn't, so "Play" and "PLAY" may stand
                    // side by side, while the same key twice in a row fails.
                    Assert.True(key != last && string.Compare(last, key, StringComparison.OrdinalIgnoreCase) <= 0,
                        $"{Path.GetFileName(file)}: \"{key}\" must stand before \"{last}\", and once");
                    last = key;
                }
        }
    }

    private IReadOnlyDictionary<string, Dictionary<string, string>> Texts => _host.Part<ContentResources>().LoadTable<Dictionary<string, string>>("texts");

    /// <summary>
    /// Ordered, so that a translation may use the placeholders in another sequence: "{1} of {0}"
    /// and "{0}: {1}" both give "{0} {1}".
    /// </summary>
    private static string PlaceholdersOf(string text) => string.Join(' ', Placeholder().Matches(text).Select(match => match.Value).Order());

    /// <summary>
    /// The second alternative catches a brace without a partner, so a half-deleted placeholder also
    /// makes the lists differ.
    /// </summary>
    [GeneratedRegex(@"\{.*?\}|[{}]")]
    private static partial Regex Placeholder();
}
