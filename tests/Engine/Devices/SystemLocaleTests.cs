/*
 * Checks that language and region are found despite encodings, modifiers and scripts, and that the
 * C locale gives null for both.
 */
using Nelvora.Engine.Devices;

namespace Nelvora.Engine.Tests.Devices;

public sealed class SystemLocaleTests
{
    [Theory]
    [InlineData("de_DE.UTF-8", "de", "DE")]
    [InlineData("ca_ES@valencia", "ca", "ES")]
    [InlineData("zh-Hant-TW", "zh", "TW")]
    [InlineData("C.UTF-8", null, null)]
    public void EachSystemWritesItsLanguageInItsOwnWay(string locale, string? language, string? region) =>
        Assert.Equal((language, region), SystemLocale.Read(locale));
}
