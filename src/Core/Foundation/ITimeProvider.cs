namespace Foundation;

/// <summary>Two clocks: the device's, and the server's.</summary>
public interface ITimeProvider
{
    /// <summary>The device's local time.</summary>
    DateTime Now { get; }
    DateTime UtcNow { get; }

    /// <summary>The clock that decides what is due: it follows the server, not the device.</summary>
    long ServerTimeInMilliseconds { get; }
    DateTime ServerTimeDate { get; }

    /// <summary>Seconds in the foreground since the service was initialised.</summary>
    float AppRunTime { get; }

    /// <summary>Midnight (UTC) of the server's current day, plus an offset in milliseconds.</summary>
    long GetServerTimeStartOfDay(long offset);
}
