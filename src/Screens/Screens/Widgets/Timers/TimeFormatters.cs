using Nelvora.Core.StartUp;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Localization;

namespace Quillfen.Nelvora.Common;

public static class TimeFormatterConst
{
    public const int SecondsPerDay = 86400, SecondsPerHour = 3600, SecondsPerMinute = 60;
}

/// <summary>Beware: a double is seconds here, but an int is minutes. <see cref="DurationFormatter"/> takes seconds as both.</summary>
public abstract class TimeFormatter : IFormatter<double>, IFormatter<int>
{
    public string Format(double seconds) => FormatTimeSpan(Span(seconds));
    public string Format(int minutes) => FormatTimeSpan(TimeSpan.FromMinutes(minutes));

    protected abstract string FormatTimeSpan(TimeSpan time);

    /// <summary>Rounded to the nearest millisecond, so that 59.9996 seconds are a minute.</summary>
    internal static TimeSpan Span(double seconds) => TimeSpan.FromMilliseconds(Math.Round(seconds * 1000, MidpointRounding.AwayFromZero));

    internal static ILocalizationService Words => ServiceLocator.Get<ILocalizationService>() ?? new LocalizationService();
}

/// <summary>Days and hours from a day on, below that a clock. The three kinds differ in how they write short times.</summary>
public abstract class ClockFormatter(ILocalizationService localizationService) : TimeFormatter
{
    protected override string FormatTimeSpan(TimeSpan time)
    {
        var seconds = Math.Max((int)time.TotalSeconds, 0);
        var (days, hours) =
            (seconds / TimeFormatterConst.SecondsPerDay, seconds % TimeFormatterConst.SecondsPerDay / TimeFormatterConst.SecondsPerHour);
        var (minutes, rest) =
            (seconds % TimeFormatterConst.SecondsPerHour / TimeFormatterConst.SecondsPerMinute, seconds % TimeFormatterConst.SecondsPerMinute);
        return days > 0 ? localizationService.GetTranslationOrDefault("remaining_days_hours", "{0}d {1}h", fixForRtl: true, days, hours)
            : hours > 0 ? $"{hours}:{minutes:D2}:{rest:D2}"
            : $"{Minutes(minutes)}:{rest:D2}";
    }

    protected abstract string Minutes(int minutes);
}

/// <summary>0:05, 5:30, 10:00.</summary>
public sealed class LevelDurationFormatter(ILocalizationService localizationService) : ClockFormatter(localizationService)
{
    protected override string Minutes(int minutes) => $"{minutes}";
}

/// <summary>00:05, 5:30, 10:00.</summary>
public sealed class TimeLimitedBoosterFormatter() : ClockFormatter(Words)
{
    protected override string Minutes(int minutes) => minutes == 0 ? "00" : $"{minutes}";
}

/// <summary>00:05, 05:30, 10:00.</summary>
public sealed class TimeCooldownFormatter() : ClockFormatter(Words)
{
    protected override string Minutes(int minutes) => $"{minutes:D2}";
}

/// <summary>Hours, minutes and seconds; a hundred hours are 100:00:00.</summary>
public sealed class TotalHoursFormatter(string formatString = TotalHoursFormatter.DefaultFormatString, bool forceShowHours = true) : TimeFormatter
{
    public const string DefaultFormatString = "{0}";

    public bool ForceShowHours => forceShowHours;

    protected override string FormatTimeSpan(TimeSpan time)
    {
        var hours = time.Days * 24 + time.Hours;
        var clock = !forceShowHours && hours < 1 ? $"{time.Minutes:D2}:{time.Seconds:D2}" : $"{hours:D2}:{time.Minutes:D2}:{time.Seconds:D2}";
        return formatString.Length > 0 ? string.Format(formatString, clock) : clock;
    }
}
