/*
 * Turns a duration into translated hours and minutes, choosing one of three texts by which units
 * are present. Both formatters end in FormatTimeSpan and differ only in the unit of their input.
 */
using Quillfen.Nelvora.Localization;

namespace Quillfen.Nelvora.Common;

/// <summary>Writes seconds as hours and minutes: 1h 5m. What remains below a minute is dropped.</summary>
public sealed class DurationFormatter(bool shouldRoundDownMinutes) : IFormatter<double>, IFormatter<int>
{
    private readonly ILocalizationService _localizationService = TimeFormatter.Words;

    public string Format(double seconds) => FormatTimeSpan(TimeFormatter.Span(seconds));
    public string Format(int seconds) => FormatTimeSpan(TimeSpan.FromSeconds(seconds));

    /// <summary>
    /// Days are folded into hours, so 25 hours give 25h. 3900 seconds give 1h 5m, or 1h with
    /// shouldRoundDownMinutes; 3600 give 1h either way, and 59 give 0m.
    /// </summary>
    internal string FormatTimeSpan(TimeSpan time)
    {
        var (hours, minutes) = (time.Days * 24 + time.Hours, time.Minutes);
        return hours == 0 ? _localizationService.GetTranslationOrDefault("remaining_minutes", "{0}m", fixForRtl: true, $"{minutes}")
            : (shouldRoundDownMinutes && hours > 0) || minutes < 1
                ? _localizationService.GetTranslationOrDefault("remaining_hours", "{0}h", fixForRtl: true, $"{hours}")
            : _localizationService.GetTranslationOrDefault("remaining_hours_minutes", "{0}h {1}m", fixForRtl: true, $"{hours}", $"{minutes}");
    }
}

public sealed class DurationFormatterFromMinute(bool shouldRoundDownMinutes) : IFormatter<int>
{
    private readonly DurationFormatter _formatter = new(shouldRoundDownMinutes);

    /// <summary>
    /// Goes straight to FormatTimeSpan, because the inner formatter's Format(int) would read the
    /// minutes as seconds.
    /// </summary>
    public string Format(int minutes) => _formatter.FormatTimeSpan(TimeSpan.FromMinutes(minutes));
}
