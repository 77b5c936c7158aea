using System.Text.RegularExpressions;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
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

    private Dictionary<string, string> TextsOf(string code) => _host.Part<ContentResources>().Load<Dictionary<string, string>>($"texts/{code}")!;

    private static string PlaceholdersOf(string text) => string.Join(' ', Placeholder().Matches(text).Select(match => match.Value).Order());

    [GeneratedRegex(@"\{.*?\}|[{}]")]
    private static partial Regex Placeholder();
}
