namespace Core;

/// <summary>
/// The one clock of the whole process. It starts with the device's time, follows the time in the server's answers, and counts on with a stopwatch
/// between them, so that changing the device's clock gains nothing.
/// </summary>
public abstract class TimeProvider
{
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
    public static bool HasServerTime => _current is { _allowTimeOverride: false };
    protected static TimeSpan SinceReceived => DeviceClock.Source.GetElapsedTime(_receivedAt);

    public abstract DateTime LosAngeles { get; }
    public abstract DateTime Now { get; }
    public abstract DateTime UtcNow { get; }
    public abstract long ServerTimeInMilliseconds { get; }
    public abstract DateTime ServerTimeDate { get; }

    public static DateTime DateTimeFromLong(long time) => DateTimeOffset.FromUnixTimeMilliseconds(time).LocalDateTime;
    public static void ResetToDefault() => _current = new DefaultTimeProvider();

    /// <summary>
    /// Takes seconds. The first server time is always accepted, later ones only if they are newer than the last. The server cuts off fractions, so
    /// each may turn the clock back by up to a second: compare times with "at least", and don't count on their order.
    /// </summary>
    public void OnServerTimeUpdated(long serverTime)
    {
        var milliseconds = serverTime * 1000;
        if (!_allowTimeOverride && milliseconds <= ReceivedServerTime)
            return;
        _allowTimeOverride = false;
        ApplyReceivedServerTime(milliseconds);
    }

    private static void ApplyReceivedServerTime(long serverTimeInMilliseconds)
    {
        ReceivedServerTime = serverTimeInMilliseconds;
        _receivedAt = DeviceClock.Source.GetTimestamp();
    }
}
