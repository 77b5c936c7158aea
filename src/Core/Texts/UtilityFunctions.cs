using System.Globalization;

namespace DefaultNamespace;

public static partial class UtilityFunctions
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

    /// <summary>Above 0 if the first version is newer. Missing parts count as 0. Null if one of them is no version.</summary>
    public static int? CompareVersions(string version, string other)
    {
        if (StringToIntList(version.Replace('.', ',')) is not { } parts || StringToIntList(other.Replace('.', ',')) is not { } others)
            return null;
        return Enumerable.Range(0, Math.Max(parts.Count, others.Count))
            .Select(index => parts.ElementAtOrDefault(index).CompareTo(others.ElementAtOrDefault(index)))
            .FirstOrDefault(static difference => difference != 0);
    }

    public static string GetSecondsString(float seconds) => seconds.ToString("F1", CultureInfo.InvariantCulture);
}
