using Nelvora.Engine.Boards;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Common;

namespace Nelvora.Game.Lobby;

/// <summary>How a time is written: the same from an hour down, but for the tickets.</summary>
public enum WatchFormatType
{
    /// <summary>As each language writes it: 2d 4h, 05:07.</summary>
    Default = 0,

    /// <summary>Number and unit always stand together.</summary>
    NoSpace = 1,

    /// <summary>A clock from a day down: 2d 4h, 23:59:59, 5:07, 00:07.</summary>
    TimeLimitedBooster = 2,

    /// <summary>The same clock, but days have no space between number and unit.</summary>
    Tickets = 3,
}

/// <summary>The lobby's way to write a time: its two largest units, or a clock below an hour. A label is written only when it changes.</summary>
public sealed class SecondsToWatchFormatHandler : IFormatter<double>
{
    private const string Convention = "DURATION_NAMING_CONVENTION", Day = "DAY_SHORT", Hour = "HOUR_SHORT", Minute = "MINUTE_SHORT";

    private readonly Action<string>? _write;
    private IFormatter<double>? _timeLimitedBoosterFormatter;
    private int _shownSeconds = -1;
    private string _text = "";

    public SecondsToWatchFormatHandler() { }
    public SecondsToWatchFormatHandler(Text uiTextLabel) => _write = text => uiTextLabel.Value = text;

    /// <summary>For letters that stand on the board.</summary>
    public SecondsToWatchFormatHandler(BoardText worldTextLabel) => _write = text => worldTextLabel.Value = text;

    public string Format(double value)
    {
        Update(double.IsFinite(value) ? (int)value : 0, WatchFormatType.Default);
        return _text;
    }

    public void Update(int remainingSeconds, WatchFormatType format)
    {
        var seconds = Math.Max(remainingSeconds, 0);
        if (seconds == _shownSeconds)
            return;
        _shownSeconds = seconds;
        _text = Compose(TimeSpan.FromSeconds(seconds), format);
        _write?.Invoke(_text);
    }

    private string Compose(TimeSpan time, WatchFormatType format) => format switch
    {
        WatchFormatType.Tickets when time.Days > 0 => $"{time.Days}{Translate(Day)} {time.Hours}{Translate(Hour)}",
        WatchFormatType.Tickets or WatchFormatType.TimeLimitedBooster =>
            (_timeLimitedBoosterFormatter ??= new TimeLimitedBoosterFormatter()).Format(time.TotalSeconds),
        WatchFormatType.NoSpace => InTwoUnits(time, static (big, bigUnit, small, smallUnit) => $"{big}{bigUnit} {small}{smallUnit}"),
        WatchFormatType.Default or _ => InTwoUnits(time, AsTheLanguageWants),
    };

    private static string InTwoUnits(TimeSpan time, Func<int, string, int, string, string> join) =>
        time.Days > 0 ? join(time.Days, Translate(Day), time.Hours, Translate(Hour))
        : time.Hours > 0 ? join(time.Hours, Translate(Hour), time.Minutes, Translate(Minute))
        : $"{time.Minutes:D2}:{time.Seconds:D2}";

    private static string AsTheLanguageWants(int big, string bigUnit, int small, string smallUnit) => Translate(Convention)
        .Replace("{[BIG_TIME]}", $"{big}").Replace("{[BIG_TIME_NAME]}", bigUnit)
        .Replace("{[SMALL_TIME]}", $"{small}").Replace("{[SMALL_TIME_NAME]}", smallUnit);

    private static string Translate(string key) => LocalizationCache.Instance.TryGetFromLocalizationCache(key);
}

/// <summary>Minutes and seconds: 05:07, 125:00.</summary>
public sealed class SecondsToDigitalWatchFormatHandler(Text uiTextLabel)
{
    private int? _shownSeconds;

    public static string Format(int seconds) => $"{seconds / 60:00}:{seconds % 60:00}";

    public void Update(double seconds) => Update(double.IsFinite(seconds) ? (int)seconds : 0);

    public void Update(int seconds)
    {
        if (seconds == _shownSeconds)
            return;
        _shownSeconds = seconds;
        uiTextLabel.Value = Format(seconds);
    }
}
