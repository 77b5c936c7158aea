namespace DefaultNamespace;

/// <summary>A date read from elsewhere, if it could be.</summary>
public readonly record struct RemoteDateTimeResult(DateTime dateTime, bool isSuccessful);

public static partial class DateTimeExtensions
{
    private const int LosAngelesHours = 8;

    /// <summary>Any public site whose answers contain the date. The game itself uses the backend's time, and asks no site.</summary>
    public static Uri RemoteClock { get; set; } = new("https://www.wikipedia.org/");

    public static long ToUnixTimeMilliseconds(this DateTime dateTime) => new DateTimeOffset(dateTime).ToUnixTimeMilliseconds();
    public static DateTime Trim(this DateTime date, long roundTicks) =>
        roundTicks == 0 ? date : new DateTime(date.Ticks - date.Ticks % roundTicks, date.Kind);

    /// <summary>Between two times of the device's clock: summer time and journeys change what it shows, not how long it took.</summary>
    public static TimeSpan Since(this DateTime time, DateTime earlier) => time.ToUniversalTime() - earlier.ToUniversalTime();

    /// <summary>What the device's clock shows when this much more has passed, even if summer time begins or ends meanwhile.</summary>
    public static DateTime Plus(this DateTime time, TimeSpan passed) => (time.ToUniversalTime() + passed).ToLocalTime();

    /// <summary>Always the same distance, summer and winter.</summary>
    public static DateTime UtcToLosAngeles(this DateTime date) => date.AddHours(-LosAngelesHours);

    public static string GetMonthLocalizationKey(this DateTime date) => GetMonthLocalizationKey(date.Month);
    public static string GetMonthLocalizationKey(this int month) => $"MONTH_{month}";
}
