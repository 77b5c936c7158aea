/*
 * Builds a string from an interpolation, sending whole numbers through the localized formatter and
 * everything else through the invariant culture.
 */
using System.Globalization;
using System.Runtime.CompilerServices;
using Nelvora.Game.Presentation.Localization;

namespace Quillfen.Nelvora.Localization;

/// <summary>Lets the compiler format <c>$"x{amount}"</c> for players, so that nobody has to remember the comma in 1,250.</summary>
[InterpolatedStringHandler]
public ref struct TextWithNumbers(int literalLength, int formattedCount)
{
    private DefaultInterpolatedStringHandler _text = new(literalLength, formattedCount, CultureInfo.InvariantCulture);

    public void AppendLiteral(string value) => _text.AppendLiteral(value);
    public void AppendFormatted(int value) => _text.AppendLiteral(value.ToLocalizedIntFormatNumber("N0"));
    public void AppendFormatted(long value) => _text.AppendLiteral(value.ToLocalizedLongFormatNumber("N0"));
    /// <summary>
    /// An int or long with a format, as in {level:D2}, also lands here, because the overloads above
    /// take no format; its digits are then not grouped for the language.
    /// </summary>
    public void AppendFormatted<T>(T value, string? format = null) => _text.AppendFormatted(value, format);

    /// <summary>
    /// Empties the handler, so take the result once, after the last append.
    /// </summary>
    internal string Finish() => _text.ToStringAndClear();
}
