namespace Core;

/// <summary>
/// The one clock of the whole process. It starts with the device's time, follows the time in the server's answers, and counts on with a stopwatch between
/// them, so that changing the device's clock gains nothing.
/// </summary>
public abstract class TimeProvider
{
    /// <summary>The server tells whole seconds, and its answer may have been on its way for a while. A clock that is ahead by less than this is right.</summary>
    private const long LatestAnswer = 10_000;

    private static TimeProvider? _current;
    private static long _receivedAt;

    private bool _allowTimeOverride = true;

    protected TimeProvider()
    {
        if (ReceivedServerTime > 0)
            return;
        ApplyReceivedServerTime(new DateTimeOffset(DeviceClock.Now).ToUnixTimeMilliseconds());
    }

    /// <summary>For code that can't use injection.</summary>
    public static TimeProvider Current
    {
        get => _current ??= new DefaultTimeProvider();
        set => _current = value ?? throw new ArgumentNullException(nameof(value));
    }

    public static long ReceivedServerTime { get; private set; }

    /// <summary>False as long as the server's time is only an estimate from the device's clock.</summary>
    public static bool HasServerTold { get; private set; }
    protected static TimeSpan SinceReceived => DeviceClock.Source.GetElapsedTime(_receivedAt);

    public abstract DateTime LosAngeles { get; }
    public abstract DateTime Now { get; }
    public abstract DateTime UtcNow { get; }
    public abstract long ServerTimeInMilliseconds { get; }
    public abstract DateTime ServerTimeDate { get; }

    public static DateTime DateTimeFromLong(long time) => DateTimeOffset.FromUnixTimeMilliseconds(time).LocalDateTime;
    public static void ResetToDefault() => _current = new DefaultTimeProvider();

    /// <summary>
    /// Takes seconds. The first server time is always accepted, later ones only if they are newer than the last, and don't turn the clock back by a little.
    /// </summary>
    public void OnServerTimeUpdated(long serverTime)
    {
        var milliseconds = serverTime * 1000;
        if (!_allowTimeOverride && (milliseconds <= ReceivedServerTime || ServerTimeInMilliseconds - milliseconds is > 0 and < LatestAnswer))
            return;
        (_allowTimeOverride, HasServerTold) = (false, true);
        ApplyReceivedServerTime(milliseconds);
    }

    private static void ApplyReceivedServerTime(long serverTimeInMilliseconds)
    {
        ReceivedServerTime = serverTimeInMilliseconds;
        _receivedAt = DeviceClock.Source.GetTimestamp();
    }
}
