using System.Globalization;

namespace Nelvora.Core.Texts;

/// <summary>A list of numbers as one text.</summary>
public static class IntListUtils
{
    public static string GetStringValueOfIntList(List<int> counts) => string.Join(':', counts);
}

/// <summary>Finds a number in a text.</summary>
public static class StringUtilities
{
    /// <summary>The first number within a text. Throws if it is too large.</summary>
    public static bool TryParseAnyInt(string str, out int result)
    {
        var digits = string.Concat(str.SkipWhile(letter => !char.IsAsciiDigit(letter)).TakeWhile(char.IsAsciiDigit));
        result = digits.Length > 0 ? int.Parse(digits, CultureInfo.InvariantCulture) : 0;
        return digits.Length > 0;
    }
}
