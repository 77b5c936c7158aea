/*
 * Writes a bar's number in the way that customizationOptionValue names.
 */
using System.Globalization;
using Nelvora.Game.Presentation.Localization;

namespace Nelvora.Game.Presentation.ProgressBars;

/// <summary>How a bar's number reads.</summary>
public sealed record ProgressBarTextFormat
{
    /// <summary>The formats from which a bar can choose.</summary>
    public static readonly IReadOnlyList<string> _options = ["Progress", "Format", "Value", "Percentage", "Difference"];

    public string customizationOptionValue { get; init; } = "Format";

    /// <summary>{0} is the present value, {1} the target.</summary>
    public string format { get; init; } = "{0}/{1}";

    public string ByCustomizationOptions(float current, float start, float target)
    {
        // Both count from start and lose their fractions. With current 30, start 10 and target 50
        // they are 20 and 40, which gives "20/40", "20", "50%" and a difference of "20".
        var (value, range) = ((long)(current - start), (long)(target - start));
        // "Progress" and unknown names reach the last two cases, which show current itself without
        // taking start away. Percentages are whole-number divisions, so 1 of 3 reads 33%, and they
        // can exceed 100.
        return customizationOptionValue switch
        {
            "Format" => string.Format(new PluralForms(LocalizationManager.CurrentLanguageCode), format, value, range),
            "Value" => $"{value}",
            "Percentage" => $"{(range == 0 ? 0 : value * 100 / range)}%",
            "Difference" => $"{Math.Clamp(range - value, 0, Math.Max(range, 0))}",
            _ when float.IsInteger(current) => $"{(long)current}",
            _ => current.ToString("0.#######", CultureInfo.InvariantCulture),
        };
    }
}
