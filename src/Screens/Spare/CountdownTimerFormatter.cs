/*
 * Cuts off parts of a second, shows a negative time as 00:00, and lets the minutes run on past 59
 * instead of adding hours.
 */
namespace Quillfen.Nelvora.Common;

/// <summary>Minutes and seconds: 00:59, 60:00.</summary>
public sealed class CountdownTimerFormatter : IFormatter<double>
{
    public string Format(double value) => FormatTimeSpan(TimeFormatter.Span(value));

    private static string FormatTimeSpan(TimeSpan time)
    {
        var seconds = Math.Max((int)time.TotalSeconds, 0);
        return $"{seconds / TimeFormatterConst.SecondsPerMinute:D2}:{seconds % TimeFormatterConst.SecondsPerMinute:D2}";
    }
}
