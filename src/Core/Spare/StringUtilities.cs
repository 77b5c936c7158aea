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
    /// <summary>The first number within a text.</summary>
    public static bool TryParseAnyInt(string str, out int result)
    {
        var digits = str.SkipWhile(letter => !char.IsAsciiDigit(letter)).TakeWhile(char.IsAsciiDigit);
        return int.TryParse(string.Concat(digits), NumberStyles.None, CultureInfo.InvariantCulture, out result);
    }
}
