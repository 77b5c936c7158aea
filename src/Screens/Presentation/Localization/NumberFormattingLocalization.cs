using System.Globalization;

namespace Nelvora.Game.Presentation.Localization;

/// <summary>Numbers as the player's language writes them.</summary>
public static class NumberFormattingLocalization
{
    // The game runs without the system's cultures, or a file written on one machine couldn't be read on another.
    private static readonly NumberFormatInfo English = Separated(",", "."), Continental = Separated(".", ","), Spaced = Separated("\u00A0", ",");

    public static string ToLocalizedIntFormatNumber(this int number, string format) => number.ToString(format, Current());
    public static string ToLocalizedLongFormatNumber(this long number, string format) => number.ToString(format, Current());
    public static string ToLocalizedFloatFormatNumber(this float number, string format) => number.ToString(format, Current());

    /// <summary>Returns a place such as "2nd".</summary>
    public static string ToLocalizedPlace(this int place) => PlaceIn(LocalizationManager.CurrentLanguageCode, place);

    public static string PlaceIn(string languageCode, int place) => languageCode switch
    {
        "de" => $"{place}.",
        "nl" => $"{place}e",
        "fr" => place == 1 ? "1er" : $"{place}e",
        "es" or "it" or "pt" => $"{place}º",
        "ru" => $"{place}-е",
        "ja" => $"{place}位",
        "ko" => $"{place}위",
        "zh" or "zh-tw" => $"第{place}名",
        "ar" => $"{place}",
        _ when place % 100 is > 10 and < 14 => $"{place}th",
        _ => (place % 10) switch { 1 => $"{place}st", 2 => $"{place}nd", 3 => $"{place}rd", _ => $"{place}th" },
    };

    /// <summary>Returns the English format for an unknown code.</summary>
    internal static NumberFormatInfo FormatOf(string languageCode) => languageCode switch
    {
        "de" or "it" or "es" or "nl" or "pt" => Continental,
        "fr" or "ru" => Spaced,
        _ => English,
    };

    private static NumberFormatInfo Current() => FormatOf(LocalizationManager.CurrentLanguageCode);

    private static NumberFormatInfo Separated(string group, string point) => new()
    {
        NumberGroupSeparator = group,
        NumberDecimalSeparator = point,
        PercentGroupSeparator = group,
        PercentDecimalSeparator = point,
        CurrencyGroupSeparator = group,
        CurrencyDecimalSeparator = point,
    };
}
