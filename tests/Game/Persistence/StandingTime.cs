/*
 * Gives local, UTC, Los Angeles and server time from the one settable Time, without converting
 * between zones, while the millisecond and run-time counters stay at zero.
 */
using TimeProvider = Core.TimeProvider;

namespace Nelvora.Game.Tests.Persistence;

/// <summary>A clock that only moves when a test says so.</summary>
internal sealed class StandingTime : TimeProvider, ITimeProvider
{
    public DateTime Time { get; set; } = new(2030, 5, 4, 12, 0, 0, DateTimeKind.Local);
    public override DateTime Now => Time;
    public override DateTime UtcNow => Time;
    public override DateTime LosAngeles => Time;
    public override long ServerTimeInMilliseconds => 0;
    public override DateTime ServerTimeDate => Time;
    public float AppRunTime => 0;

    public long GetServerTimeStartOfDay(long offset) => 0;
}
