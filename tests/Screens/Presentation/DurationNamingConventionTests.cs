/*
 * Checks how durations are written, both as clock digits and with unit names that come from the
 * localization service. A small fake service is registered in ServiceLocator, which is static, so
 * it is cleared before and after each test to keep other tests' services out.
 */
using Nelvora.Core.StartUp;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Tests.Presentation;

public sealed class DurationNamingConventionTests : IDisposable
{
    public DurationNamingConventionTests()
    {
        ServiceLocator.Clear();
        ServiceLocator.Add<ILocalizationService>(new Texts());
    }

    public void Dispose() => ServiceLocator.Clear();

    /// <summary>
    /// For 3725 seconds, the minutes run on past the hour (62 * 60 + 5), the watch format changes
    /// to its two largest units from an hour on, and the one-letter format cuts off all but the
    /// largest. The last format leaves out units that are zero, so zero seconds give an empty text.
    /// </summary>
    [Theory]
    [InlineData(59, "00:59", "00:59", "59 s", "59 s")]
    [InlineData(125, "02:05", "02:05", "2 m", "2 m 5 s")]
    [InlineData(3600, "60:00", "1h 0m", "1 h", "1 h")]
    [InlineData(3725, "62:05", "1h 2m", "1 h", "1 h 2 m 5 s")]
    [InlineData(90061, "1501:01", "1d 1h", "1 d", "1 d 1 h 1 m 1 s")]
    [InlineData(0, "00:00", "00:00", "0 s", "")]
    public void ADurationIsWrittenInFourWays(int seconds, string minutes, string watch, string oneLetter, string letters) =>
        Assert.Equal((minutes, watch, oneLetter, letters),
        (
            DurationNamingConvention.SecondToDuration(seconds), DurationNamingConvention.SecondsToWatchFormat(seconds),
            DurationNamingConvention.SecondsToOneLetterFormat(seconds), DurationNamingConvention.SecondsToLetterFormat(seconds)
        ));

    /// <summary>
    /// 26 hours are one day and two hours, and only the two hours are shown. Parts that are zero
    /// are left out as well.
    /// </summary>
    [Theory]
    [InlineData(45, "45 m")]
    [InlineData(90, "1 h 30 m")]
    [InlineData(26 * 60, "2 h")]
    public void WholeDaysAreLeftOut(int minutes, string expected) =>
        Assert.Equal(expected, DurationNamingConvention.TimespanToLocalizedHourString(TimeSpan.FromMinutes(minutes)));

    private sealed class Texts : ILocalizationService
    {
        public string GetCurrentLocalizationCode => "en";

        /// <summary>
        /// The pattern key gets a template, and any other key gives its own first letter in lower
        /// case. The unit letters in the expected texts are therefore the beginnings of the keys.
        /// </summary>
        public string GetTranslationOrDefault(string key, string defaultValue, bool fixForRtl = true, params object[]? parameters) => key switch
        {
            "DURATION_NAMING_CONVENTION" => "{[BIG_TIME]}{[BIG_TIME_NAME]} {[SMALL_TIME]}{[SMALL_TIME_NAME]}",
            _ => key[..1].ToLowerInvariant(),
        };

        public void ChangeLanguageCode(string code) { }
    }
}
