/*
 * Checks the choice of language and what depends on it: texts, numbers, days, plural forms, line
 * breaks and fallback fonts. LocalizationUtil is static and takes its input from shared state,
 * namely the current device, the saved preferences and the services in ServiceLocator. Tests
 * therefore set that state first and then apply or query the language. Dispose puts the device
 * back and clears the services, so that nothing reaches the next test.
 */
using Nelvora.Core.StartUp;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Devices;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Storage;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Tests.Widgets;

namespace Nelvora.Game.Tests.Presentation.Localization;

public sealed class LocalizationTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly DeviceInfo _device = DeviceInfo.Current;

    public void Dispose()
    {
        DeviceInfo.Current = _device;
        _host.Dispose();
        ServiceLocator.Clear();
    }

    /// <summary>
    /// A saved 0 means that nothing was chosen. The device then decides, with English for a
    /// language the game lacks, and the region TW selects the traditional characters. With 3,
    /// Spanish wins over the German device. With 14 the count wraps to English itself, not to
    /// "follow the device", hence "Play" and not "Spielen".
    /// </summary>
    [Theory]
    [InlineData(0, "de", "DE", "Spielen", "en", "1.234")]       // what is shown follows the device, the code only a choice
    [InlineData(0, "pl", "PL", "Play", "en", "1,234")]
    [InlineData(0, "zh", "TW", "開始", "en", "1,234")]
    [InlineData(3, "de", "DE", "Jugar", "es", "1.234")]
    [InlineData(14, "de", "DE", "Play", "en", "1,234")]         // one beyond the list begins anew
    public void TheSavedChoiceGoesBeforeTheDevicesLanguage(int saved, string language, string region, string play, string code, string number)
    {
        DeviceInfo.Current = _device with { Language = language, Region = region };
        LocalizationUtil.CurrentLocalizationId = saved;
        // Setting the position isn't enough: this call applies it to the texts and number formats
        // that are read next.
        LocalizationUtil.UpdateLocalizationWithId();
        Assert.Equal((play, code, number),
            (LocalizationUtil.GetTranslation("PLAY"), LocalizationUtil.GetCurrentLocalizationCode, 1234.ToLocalizedIntFormatNumber("N0")));
    }

    /// <summary>Earlier versions saved only the position in the list.</summary>
    [Fact]
    public void AChosenLanguageStaysWhenTheListOfThemChanges()
    {
        var preferences = PlayerPrefs.Current;
        // Only the bare position is written, as in old saves, and it must still be understood: 4
        // is French.
        preferences.Set("CurrentLocalizationId", 4);
        Assert.Equal("fr", LocalizationUtil.GetCurrentLocalizationCode);
        // A position equal to the length of the list wraps to the first language. Setting it
        // through the property saves more than the position, so the 4 written afterwards no longer
        // changes the language.
        LocalizationUtil.CurrentLocalizationId = LocalizationUtil.GetSupportedLanguageCodeList().Count;
        preferences.Set("CurrentLocalizationId", 4);
        Assert.Equal("en", LocalizationUtil.GetCurrentLocalizationCode);
    }

    /// <summary>
    /// German puts a dot after the day, Russian needs the month in the genitive, and French says
    /// "1er" only for the first of a month.
    /// </summary>
    [Theory]
    [InlineData("de", 12, 7, "12. Juli")]
    [InlineData("ru", 12, 7, "12 июля")]
    [InlineData("ru", 8, 3, "8 марта")]
    [InlineData("fr", 1, 8, "1er août")]
    [InlineData("fr", 2, 8, "2 août")]
    public void ADayIsNamedAsTheLanguageSaysIt(string language, int day, int month, string name)
    {
        LocalizationUtil.ChangeLanguageCode(language);
        Assert.Equal(name, LocalizationUtil.GetLocalizedDay(new DateTime(2026, month, day)));
    }

    /// <summary>
    /// The forms stand in the order the language counts them. French uses the singular for 0,
    /// German doesn't. Russian takes its first form for 1 and 21, the second for 2 and the third
    /// for 0, 5, 11 and 1,000. The first two Arabic forms have no "#", so the words stand there
    /// without a number.
    /// </summary>
    [Theory]
    [InlineData("de", "# Tag|# Tage", "0 Tage, 1 Tag, 2 Tage, 5 Tage, 11 Tage, 21 Tage, 1,000 Tage")]
    [InlineData("fr", "# jour|# jours", "0 jour, 1 jour, 2 jours, 5 jours, 11 jours, 21 jours, 1,000 jours")]
    [InlineData("ru", "# день|# дня|# дней", "0 дней, 1 день, 2 дня, 5 дней, 11 дней, 21 день, 1,000 дней")]
    [InlineData("ar", "يوم واحد|يومان|# أيام|# يومًا", "0 يومًا, يوم واحد, يومان, 5 أيام, 11 يومًا, 21 يومًا, 1,000 يومًا")]
    public void WordsAgreeWithTheirAmount(string language, string forms, string expected)
    {
        // Amounts may come as text that is already formatted. "1,000" must be counted as a
        // thousand and yet be shown as it was given.
        object[] amounts = [0, 1, 2, 5, "11", 21, "1,000"];
        // The doubled braces leave single ones, so the format string becomes, for example, "{0:#
        // Tag|# Tage}".
        Assert.Equal(expected, string.Join(", ", amounts.Select(amount => string.Format(new PluralForms(language), $"{{0:{forms}}}", amount))));
    }

    [Theory]
    [InlineData("en", "x1,250 in 3 of 2,000")]
    [InlineData("de", "x1.250 in 3 of 2.000")]
    public void LargeNumbersAreGroupedWhereverTheyAreRead(string language, string expected)
    {
        LocalizationUtil.ChangeLanguageCode(language);
        var text = new ShownText();
        text.SetNonLocalizedText($"x{1250} in {3} of {2000L}");
        // An interpolated text and a filled template must group numbers alike, for int and long,
        // with the separator of the language. The 3 stays as it is.
        Assert.Equal((expected, expected), (text.Value, LocalizationUtil.Fill("x{0} in {1} of {2}", [1250, 3, 2000L])));
    }

    [Theory]
    [InlineData("PLAY", "Go!")]
    [InlineData("OK", "default")]                   // known to the remote texts, but empty
    [InlineData("booster_locked_button", "Unlocks at level 7")]
    [InlineData("remote only", "7 pears")]
    [InlineData("nobody knows it", "default")]
    [InlineData("too many", "default")]             // asks for a parameter that isn't there
    public void RemoteTextsGoBeforeOurOwnAndTheDefaultIsLast(string key, string shown)
    {
        ServiceLocator.Add<IRemoteLocalizationService>(new FakeRemoteTexts(new()
        {
            ["PLAY"] = "Go!",
            ["OK"] = "",
            ["remote only"] = "{0} pears",
            ["too many"] = "{3}",
        }));
        // The single parameter fills remote texts and our own alike. "{3}" can't be filled from
        // it, and the default must come back instead of a format exception.
        Assert.Equal(shown, LocalizationUtil.GetTranslationOrDefault(key, "default", parameters: [7]));
    }

    /// <summary>
    /// With a limit of 9, the last space within it is the one at index 7, and it becomes the line
    /// break. A text exactly as long as the limit stays whole. The Arabic variant also ends with a
    /// break, even if the text fits on one line.
    /// </summary>
    [Theory]
    [InlineData("en", "one two three four", 9, "one two\nthree four")]
    [InlineData("en", "one two", 7, "one two")]
    [InlineData("en", "wonderful things", 4, "wonderful things")]           // only spaces are replaced, and none lies before the limit
    [InlineData("ar", "حفرة أكبر", 20, "حفرة أكبر\n")]
    [InlineData("ar", "واحد اثنان ثلاثة أربعة", 12, "واحد اثنان\nثلاثة أربعة\n")]
    public void LinesBreakBetweenWords(string code, string text, int limit, string expected)
    {
        LocalizationManager.CurrentLanguageCode = code;
        Assert.Equal(
            expected,
            code == "ar" ? LocalizationUtil.SeparateRtlTextToLines(text, limit) : LocalizationUtil.SeparateLinesAccordingToCharCount(text, limit));
    }

    /// <summary>
    /// U+0600, U+08FF and U+FEFF are edges of Arabic blocks and must count. The letter "a", U+0750
    /// and U+FE00 must not.
    /// </summary>
    [Fact]
    public void OnlyTheArabicBlocksCountAsRightToLeft() =>
        Assert.Equal("\u0600\u08FF\uFEFF", string.Concat("a\u0600\u0750\u08FF\uFE00\uFEFF".Where(LocalizationUtil.IsRtlCharacter)));

    [Theory]
    [InlineData("ja", true, false)]
    [InlineData("ar", false, true)]
    [InlineData("fr", false, false)]
    public void OnceTheLanguageIsChosenOnlyItsLettersAreKept_YetForeignNamesCanBeRead(string language, bool asian, bool arabic)
    {
        var fonts = _host.Part<CanvasRenderer>().Fonts;
        DeviceInfo.Current = _device with { Language = language };
        var handler = _host.World.Add(new SceneObject("fonts"));
        handler.Add(new LocalizationFontHandler());
        // The language has to be chosen before the frame runs, as the handler then drops the
        // fallback fonts that aren't needed and destroys itself.
        LocalizationUtil.UpdateLocalizationWithId();
        _host.RunFrame(0.01f);
        Assert.Equal(
            (asian, arabic, true),
            (fonts.Fallbacks.Contains(FallbackFont.Asian), fonts.Fallbacks.Contains(FallbackFont.Arabic), handler.IsDestroyed));
        // In the French case both fallbacks are gone from the list, yet a Chinese and an Arabic
        // letter must still be found.
        Assert.True(fonts.Has('花') && fonts.Has('ع'));
    }

    /// <summary>
    /// GetValue gives the default for a missing key or a null, but an empty text is returned as it
    /// is. TryGetValue reports such an empty text as found.
    /// </summary>
    private sealed class FakeRemoteTexts(Dictionary<string, string?> texts) : IRemoteLocalizationService
    {
        public void Initialize(IFileSystemCache fileSystemCache, IHttpWebRequest httpWebRequest) { }
        public string GetValue(string key, string defaultValue) => texts.GetValueOrDefault(key) ?? defaultValue;
        public bool TryGetValue(string key, out string? value) => texts.TryGetValue(key, out value);
        public Task LoadLanguageData(string languageCode) => Task.CompletedTask;
    }
}
