using System.Globalization;

namespace Nelvora.Game.Presentation.Localization;

/// <summary>Fills texts such as "Win {0:# level|# levels}!": # is the amount, and the language says which of the forms goes with it.</summary>
public sealed class PluralForms(string language) : IFormatProvider, ICustomFormatter
{
    /// <summary>The number of forms that a text must have between the bars. Languages with one form only write {0}.</summary>
    public static int CountIn(string language) => language switch
    {
        "ja" or "ko" or "zh" or "zh-tw" => 1,
        "ru" => 3,
        "ar" => 4,
        _ => 2,
    };

    public object? GetFormat(Type? formatType) => formatType == typeof(ICustomFormatter) ? this : CultureInfo.InvariantCulture.GetFormat(formatType);

    public string Format(string? format, object? arg, IFormatProvider? formatProvider)
    {
        var forms = format?.Split('|') ?? [];
        if (forms.Length < 2)
            return string.IsNullOrEmpty(format)
                ? Write(arg) : arg is IFormattable value ? value.ToString(format, CultureInfo.InvariantCulture) : $"{arg}";
        var isCount = int.TryParse(Plain(arg), NumberStyles.Integer | NumberStyles.AllowThousands, CultureInfo.InvariantCulture, out var amount);
        return forms[Math.Min(isCount ? FormFor(amount) : int.MaxValue, forms.Length - 1)].Replace("#", Write(arg));
    }

    private static string Plain(object? arg) => string.Create(CultureInfo.InvariantCulture, $"{arg}");

    /// <summary>Whole numbers with their digits grouped as the language does.</summary>
    private string Write(object? arg) =>
        arg is int or long ? ((IFormattable)arg).ToString("N0", NumberFormattingLocalization.FormatOf(language)) : Plain(arg);

    private int FormFor(int amount) => language switch
    {
        "fr" or "pt" => amount < 2 ? 0 : 1,
        "ru" => RussianFormFor(amount),
        "ar" => ArabicFormFor(amount),
        _ => amount == 1 ? 0 : 1,
    };

    /// <summary>The forms are for 1, 21, 31…, for 2–4, 22–24…, and for all others. 11 to 14 belong to the others.</summary>
    private static int RussianFormFor(int amount) => (amount % 100, amount % 10) switch
    {
        ( > 10 and < 15, _) => 2,
        (_, 1) => 0,
        (_, > 1 and < 5) => 1,
        _ => 2,
    };

    /// <summary>The forms are for 1, for 2, for 3–10, 103–110…, and for all others.</summary>
    private static int ArabicFormFor(int amount) => amount switch
    {
        1 => 0,
        2 => 1,
        _ => amount % 100 is > 2 and < 11 ? 2 : 3,
    };
}
