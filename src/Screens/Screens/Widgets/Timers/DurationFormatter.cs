using Quillfen.Nelvora.Localization;

namespace Quillfen.Nelvora.Common;

/// <summary>Hours and minutes in words: 1h 5m. Seconds are dropped.</summary>
public sealed class DurationFormatter(bool shouldRoundDownMinutes) : IFormatter<double>, IFormatter<int>
{
    private readonly ILocalizationService _localizationService = TimeFormatter.Words;

    public string Format(double value) => FormatTimeSpan(TimeFormatter.Span(value));
    public string Format(int value) => FormatTimeSpan(TimeSpan.FromSeconds(value));

    internal string FormatTimeSpan(TimeSpan time)
    {
        var (hours, minutes) = (time.Days * 24 + time.Hours, time.Minutes);
        return hours == 0 ? _localizationService.GetTranslationOrDefault("remaining_minutes", "{0}m", true, $"{minutes}")
            : (shouldRoundDownMinutes && hours > 0) || minutes < 1 ? _localizationService.GetTranslationOrDefault("remaining_hours", "{0}h", true, $"{hours}")
            : _localizationService.GetTranslationOrDefault("remaining_hours_minutes", "{0}h {1}m", true, $"{hours}", $"{minutes}");
    }
}

public sealed class DurationFormatterFromMinute(bool shouldRoundDownMinutes) : IFormatter<int>
{
    private readonly DurationFormatter _formatter = new(shouldRoundDownMinutes);

    public string Format(int value) => _formatter.FormatTimeSpan(TimeSpan.FromMinutes(value));
}
