/*
 * Adds calendar helpers to DateTime: Unix seconds, comparisons by day, week and month, short texts
 * and localization keys. The key methods for a date pass its number on to the overloads for int,
 * which build the key. TryGetRemoteDateTime asks a web server instead and reads the time from the
 * answer's date header.
 */
using System.Globalization;
using Nelvora.Engine.Web;

namespace DefaultNamespace;

public static partial class DateTimeExtensions
{
    /// <summary>
    /// Counts ticks and ignores Kind, so the date must already be in UTC. Fractions of a second are
    /// cut off.
    /// </summary>
    public static long ToUnixTime(this DateTime date) => (date.Ticks - DateTime.UnixEpoch.Ticks) / TimeSpan.TicksPerSecond;
    public static DateTime LosAngelesToUtc(this DateTime date) => date.AddHours(LosAngelesHours);
    public static bool IsSameDay(this DateTime date, DateTime other) => date.Date == other.Date;
    public static bool IsToday(this DateTime date) => date.IsSameDay(global::Core.TimeProvider.Current.Now);

    /// <summary>Weeks begin on Sunday.</summary>
    public static bool IsDatesAreInTheSameWeek(this DateTime date, DateTime otherDate) =>
        date.Year >= 2000 && otherDate.Year >= 2000 && SundayBefore(date) == SundayBefore(otherDate);

    /// <summary>
    /// Days don't count: 1 February against 31 January gives 1. The result is negative if lValue
    /// lies in the earlier month.
    /// </summary>
    public static int TotalMonthsDiff(this DateTime lValue, DateTime rValue) => (lValue.Year - rValue.Year) * 12 + lValue.Month - rValue.Month;
    public static string GetDateString(this DateTime date) => date.ToString("MMMM dd", CultureInfo.InvariantCulture);
    public static string GetShortDateString(this DateTime date) => date.ToString("MMM dd", CultureInfo.InvariantCulture);
    public static string GetShortMonthLocalizationKey(this DateTime date) => GetShortMonthLocalizationKey(date.Month);
    public static string GetShortMonthLocalizationKey(this int month) => $"MONTH_{month}_SHORT";
    public static string GetDayLocalizationKey(this DateTime date) => GetDayLocalizationKey(date.Day);
    public static string GetDayLocalizationKey(this int day) => $"DAY_{day}";
    /// <summary>
    /// Uses the day of the month, 1 to 31, not the weekday.
    /// </summary>
    public static string GetShortDayLocalizationKey(this DateTime date) => GetShortDayLocalizationKey(date.Day);
    public static string GetShortDayLocalizationKey(this int day) => $"DAY_{day}_SHORT";
    public static string GetYearLocalizationKey(this DateTime date) => GetYearLocalizationKey(date.Year);
    public static string GetYearLocalizationKey(this int year) => $"{year}";

    public static async Task<RemoteDateTimeResult> TryGetRemoteDateTime()
    {
        var answer = await new WebRequest("GET", RemoteClock).Send();
        // A failed request doesn't throw. The date is then only a filler, so check for success
        // first.
        if (!answer.IsSuccess)
            return new RemoteDateTimeResult(DateTime.MinValue, isSuccessful: false);
        // 'GMT' is matched as plain text, so AssumeUniversal has to supply the zone. ParseExact
        // then returns the moment converted to local time.
        var date = DateTime.ParseExact(
            answer.Headers["date"], "ddd, dd MMM yyyy HH:mm:ss 'GMT'", CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal);
        return new RemoteDateTimeResult(date, isSuccessful: true);
    }

    /// <summary>
    /// Sunday is 0, so it stays, while Wednesday is 3 and goes back three days. The caller's check
    /// of the year keeps out DateTime.MinValue, a Monday, from which going back would throw.
    /// </summary>
    private static DateTime SundayBefore(DateTime date) => date.Date.AddDays(-(int)date.DayOfWeek);
}
