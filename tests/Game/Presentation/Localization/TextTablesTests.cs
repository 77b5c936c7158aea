using System.Text.RegularExpressions;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Localization;

namespace Nelvora.Game.Tests.Presentation.Localization;

public sealed partial class TextTablesTests : IDisposable
{
    private readonly GameHost _host = new();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void EveryLanguageHasEveryTextWithItsPlaceholdersAndLetters()
    {
        var english = TextsOf("en");
        var fonts = _host.Part<CanvasRenderer>().Fonts;
        List<string> faults = [];
        foreach (var code in LocalizationUtil.GetSupportedLanguageCodeList().Distinct())
        {
            var texts = TextsOf(code);
            faults.AddRange(english.Keys.Except(texts.Keys).Select(key => $"{code} lacks {key}"));
            faults.AddRange(texts.Keys.Except(english.Keys).Select(key => $"{code} has {key}, which English lacks"));
            foreach (var (key, text) in texts)
            {
                if (english.TryGetValue(key, out var model) && PlaceholdersOf(text) != PlaceholdersOf(model))
                    faults.Add($"{code} {key}: \"{text}\" must have the placeholders {PlaceholdersOf(model)}");
                foreach (var letter in text.EnumerateRunes().Where(letter => letter.Value > ' ' && !fonts.Has(letter.Value)))
                    faults.Add($"{code} {key}: no typeface has {letter}");
            }
        }
        Assert.Empty(faults);
    }

    /// <summary>Words that a view brings along are their own key.</summary>
    [Fact]
    public void TheWordsOfEveryScreenStandInTheTables()
    {
        Templates.Scan(typeof(LocalizationUtil).Assembly);
        var (english, missing) = (TextsOf("en"), new SortedSet<string>());
        foreach (var address in Templates.Addresses.Where(static address => !address.StartsWith("Sample")))
        {
            var texts = Templates.Create(address).GetAllInChildren<TMPLocalization>(includeInactive: true);
            missing.UnionWith(texts.Select(text => text.LocalizedKey).Where(key => key.Any(char.IsLetter) && !english.ContainsKey(key)).Select(key => $"{key} ({address})"));
        }
        Assert.True(missing.Count == 0, "content/texts lacks:\n" + string.Join("\n", missing));
    }

    private Dictionary<string, string> TextsOf(string code) => _host.Part<ContentResources>().Load<Dictionary<string, string>>($"texts/{code}")!;

    private static string PlaceholdersOf(string text) => string.Join(' ', Placeholder().Matches(text).Select(match => match.Value).Order());

    [GeneratedRegex(@"\{.*?\}|[{}]")]
    private static partial Regex Placeholder();
}
