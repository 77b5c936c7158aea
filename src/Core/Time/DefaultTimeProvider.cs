/*
 * Adds the stopwatch time since the last received server time to that time, while Now, UtcNow and
 * LosAngeles follow the device's clock. The received time is static in the base class, so a new
 * instance carries on from it. AppRunTime stays 0 until InitializeAsync starts its measurement.
 */
using DefaultNamespace;

namespace Core;

public sealed class DefaultTimeProvider : TimeProvider, ITimeProvider, IService
{
    private readonly RunTimeMeasurement _runTimeMeasurement = new();

    public override DateTime LosAngeles => UtcNow.UtcToLosAngeles();
    public override DateTime Now => DeviceClock.Now;
    public override DateTime UtcNow => DeviceClock.UtcNow;
    public override long ServerTimeInMilliseconds => ReceivedServerTime + (long)SinceReceived.TotalMilliseconds;

    /// <summary>The time in UTC, but with the kind "unspecified".</summary>
    public override DateTime ServerTimeDate =>
        DateTime.SpecifyKind(DateTimeOffset.FromUnixTimeMilliseconds(ServerTimeInMilliseconds).UtcDateTime, DateTimeKind.Unspecified);

    public float AppRunTime => _runTimeMeasurement.AppRunTime;

    /// <summary>
    /// The offset is in milliseconds from midnight UTC: 3,600,000 gives 01:00 of the server's
    /// current day.
    /// </summary>
    public long GetServerTimeStartOfDay(long offset) =>
        new DateTimeOffset(ServerTimeDate.Date, TimeSpan.Zero).AddMilliseconds(offset).ToUnixTimeMilliseconds();

    public Task InitializeAsync()
    {
        _runTimeMeasurement.Initialize();
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        _runTimeMeasurement.Deinitialize();
        return Task.CompletedTask;
    }
}
