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
