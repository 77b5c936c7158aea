using System.Globalization;
using System.Reflection;
using System.Runtime.Serialization;

namespace Nelvora.Core.Texts;

public static class Durations
{
    public const int DAY_AS_SECONDS = 86400, DAY_AS_MINUTES = 1440, DAY_AS_HOURS = 24;
    public const int HOUR_AS_SECONDS = 3600, HOUR_AS_MINUTES = 60, MINUTE_AS_SECONDS = 60;

    /// <summary>A time of day such as 14:30; 0 if it is none.</summary>
    public static int ConvertStringHourToMinutes(string? startTime) =>
        TimeSpan.TryParseExact(startTime, @"hh\:mm", CultureInfo.InvariantCulture, out var time) ? (int)time.TotalMinutes : 0;
}

public static class BoolExtensions
{
    public static string ToAnalyticsBool(this bool boolValue) => boolValue ? "True" : "False";
}

public static class EnumExtensions
{
    /// <summary>The name under which a value is sent; empty if it has none.</summary>
    public static string GetEnumMemberValue(this Enum value) =>
        value.GetType().GetField(value.ToString())?.GetCustomAttribute<EnumMemberAttribute>()?.Value ?? "";
}
