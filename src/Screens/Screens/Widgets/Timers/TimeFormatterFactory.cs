/*
 * Maps a formatter kind to a new formatter that reads its double as seconds.
 */
using Nelvora.Game.Lobby;

namespace Quillfen.Nelvora.Common;

public enum TimeFormatterKind
{
    CountdownFormatter, DurationFormatter, LegacyDurationFormatter, LimitedTimeBoosterFormatter, CooldownFormatter, LevelDurationFormatter,
}

/// <summary>
/// TimerView depends on this base, so another factory can be injected in place of the default one.
/// </summary>
public abstract class TimeFormatterFactoryBase : IFactory<TimeFormatterKind, IFormatter<double>>
{
    public abstract IFormatter<double> Create(TimeFormatterKind param);
}

public sealed class TimeFormatterFactory : TimeFormatterFactoryBase
{
    /// <summary>
    /// Every call creates a new instance. That matters for SecondsToWatchFormatHandler, which
    /// remembers its last seconds and text and should not be shared between timers. An undefined
    /// kind throws.
    /// </summary>
    public override IFormatter<double> Create(TimeFormatterKind param) => param switch
    {
        TimeFormatterKind.CountdownFormatter => new TotalHoursFormatter(),
        TimeFormatterKind.DurationFormatter => new DurationFormatter(false),
        TimeFormatterKind.LegacyDurationFormatter => new SecondsToWatchFormatHandler(),
        TimeFormatterKind.LimitedTimeBoosterFormatter => new TimeLimitedBoosterFormatter(),
        TimeFormatterKind.CooldownFormatter => new TimeCooldownFormatter(),
        TimeFormatterKind.LevelDurationFormatter => new LevelDurationFormatter(TimeFormatter.Words),
        _ => throw new ArgumentOutOfRangeException(nameof(param)),
    };
}
