using System.Globalization;

namespace DefaultNamespace;

public static class UtilityFunctions
{
    /// <summary>The numbers between the commas; nothing if one of them is none.</summary>
    public static List<int>? StringToIntList(string listText)
    {
        var numbers = new List<int>();
        foreach (var piece in listText.Split(','))
        {
            if (!int.TryParse(piece, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number))
                return null;
            numbers.Add(number);
        }
        return numbers;
    }

    public static List<string> StringToStringList(string listText) => [.. listText.Split(',')];

    /// <summary>Reads 1.2.3 as 123, and 2.10.0 as 2100. Stored versions are compared in this form.</summary>
    public static bool TryParseAppVersion(string appVersion, out long version) =>
        long.TryParse(appVersion.Replace(".", ""), NumberStyles.Integer, CultureInfo.InvariantCulture, out version);

    public static string GetSecondsString(float seconds) => seconds.ToString("F1", CultureInfo.InvariantCulture);
}
