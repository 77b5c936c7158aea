using Nelvora.Core.StartUp;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Lobby;

/// <summary>The lobby's way to write a time: its two largest units, or a clock below an hour.</summary>
public sealed class SecondsToWatchFormatHandler : IFormatter<double>
{
    private const string Convention = "{[BIG_TIME]}{[BIG_TIME_NAME]} {[SMALL_TIME]}{[SMALL_TIME_NAME]}";

    public string Format(double value)
    {
        var time = TimeSpan.FromSeconds((int)Math.Max(value, 0));
        return time.Days > 0 ? InTwoUnits(time.Days, "DAY_SHORT", "d", time.Hours, "HOUR_SHORT", "h")
            : time.Hours > 0 ? InTwoUnits(time.Hours, "HOUR_SHORT", "h", time.Minutes, "MINUTE_SHORT", "m")
            : $"{time.Minutes:D2}:{time.Seconds:D2}";
    }

    private static string InTwoUnits(int big, string bigKey, string bigDefault, int small, string smallKey, string smallDefault) =>
        Translate("DURATION_NAMING_CONVENTION", Convention)
            .Replace("{[BIG_TIME]}", $"{big}").Replace("{[BIG_TIME_NAME]}", Translate(bigKey, bigDefault))
            .Replace("{[SMALL_TIME]}", $"{small}").Replace("{[SMALL_TIME_NAME]}", Translate(smallKey, smallDefault));

    private static string Translate(string key, string defaultText) =>
        ServiceLocator.Get<ILocalizationService>()?.GetTranslationOrDefault(key, defaultText) ?? defaultText;
}
