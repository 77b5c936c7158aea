/*
 * Writes counts of seconds, or a TimeSpan, as short texts. Split breaks a count into days, hours,
 * minutes and seconds, the public methods choose which of them to show, and InUnit and InTwoUnits
 * add the translated unit names. Translate asks the localization service on each call, so a new
 * text follows a change of language. Clock forms such as 05:09 need no translation.
 */
using Nelvora.Core.StartUp;
using Nelvora.Core.Texts;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Presentation.Localization;

/// <summary>How long something lasts, as players read it.</summary>
public static class DurationNamingConvention
{
    /// <summary>
    /// Translation keys that also serve as the keys of the map, so a map passed to
    /// ConvertSecondsToLetter has to use keys that Translate can look up.
    /// </summary>
    private const string Day = "DAY_SHORT", Hour = "HOUR_SHORT", Minute = "MINUTE_SHORT", Second = "SECOND_SHORT";

    /// <summary>Minutes and seconds, without hours.</summary>
    public static string SecondToDuration(int durationAsSeconds) => $"{durationAsSeconds / 60:D2}:{durationAsSeconds % 60:D2}";

    /// <summary>The two largest units; below an hour like a watch.</summary>
    public static string SecondsToWatchFormat(int restingTime)
    {
        var (days, hours, minutes, seconds) = Split(restingTime);
        // The first unit that isn't 0 decides the form, and the unit after it appears even when it
        // is 0: exactly one day reads as 1 day and 0 hours, while 3599 seconds give 59:59.
        return days != 0 ? InTwoUnits(days, Day, hours, Hour)
            : hours != 0 ? InTwoUnits(hours, Hour, minutes, Minute)
            : $"{minutes:D2}:{seconds:D2}";
    }

    /// <summary>Hours and minutes of the last day.</summary>
    public static string TimespanToLocalizedHourString(TimeSpan span) =>
        span.Hours < 1 ? InUnit(span.Minutes, Minute)
        : span.Minutes > 0 ? $"{InUnit(span.Hours, Hour)} {InUnit(span.Minutes, Minute)}"
        : InUnit(span.Hours, Hour);

    public static string SecondsToOneLetterFormat(int restingTime)
    {
        var (days, hours, minutes, seconds) = Split(restingTime);
        // Smaller units are dropped, not rounded: 7199 seconds read as 1 hour. For 0 the seconds
        // are still written.
        return days != 0 ? InUnit(days, Day) : hours != 0 ? InUnit(hours, Hour) : minutes != 0 ? InUnit(minutes, Minute) : InUnit(seconds, Second);
    }

    /// <summary>Writes all units that aren't 0.</summary>
    public static string SecondsToLetterFormat(int restingTime) => ConvertSecondsToLetter(CreateSecondsToLetterDic(restingTime));

    public static OrderedDictionary<string, int> CreateSecondsToLetterDic(int restingTime)
    {
        var (days, hours, minutes, seconds) = Split(restingTime);
        // The order of these entries is the order in the finished text. Zeros stay in the map
        // until ConvertSecondsToLetter leaves them out.
        return new() { [Day] = days, [Hour] = hours, [Minute] = minutes, [Second] = seconds };
    }

    /// <summary>
    /// With no unit of at least 1, as for 0 seconds, the result is empty.
    /// </summary>
    public static string ConvertSecondsToLetter(OrderedDictionary<string, int> map) =>
        string.Join(' ', map.Where(static unit => unit.Value >= 1).Select(static unit => InUnit(unit.Value, unit.Key)));

    /// <summary>
    /// Each unit divides what the next larger one leaves over, and days have no upper bound. With a
    /// day of 86400 seconds, 93784 gives 1, 2, 3 and 4.
    /// </summary>
    private static (int Days, int Hours, int Minutes, int Seconds) Split(int time) =>
        (time / Durations.DAY_AS_SECONDS, time % Durations.DAY_AS_SECONDS / Durations.HOUR_AS_SECONDS,
            time % Durations.HOUR_AS_SECONDS / Durations.MINUTE_AS_SECONDS, time % Durations.MINUTE_AS_SECONDS);

    private static string InUnit(int amount, string unit) => $"{amount} {Translate(unit)}";

    /// <summary>
    /// The translated pattern sets the order of numbers and names. Each placeholder includes its
    /// closing bracket, so replacing BIG_TIME leaves BIG_TIME_NAME whole.
    /// </summary>
    private static string InTwoUnits(int big, string bigUnit, int small, string smallUnit) => Translate("DURATION_NAMING_CONVENTION")
        .Replace("{[BIG_TIME]}", $"{big}")
        .Replace("{[BIG_TIME_NAME]}", Translate(bigUnit))
        .Replace("{[SMALL_TIME]}", $"{small}")
        .Replace("{[SMALL_TIME_NAME]}", Translate(smallUnit));

    /// <summary>The key itself where there is no text. Texts of other reading directions are turned when they are drawn.</summary>
    private static string Translate(string key) =>
        ServiceLocator.Get<ILocalizationService>()?.GetTranslationOrDefault(key, key, fixForRtl: false) ?? key;
}
