namespace Core;

/// <summary>The only place that reads the device's clock. A test can shift or replace it.</summary>
public static class DeviceClock
{
    public static System.TimeProvider Source { get; set; } = System.TimeProvider.System;
    public static TimeSpan Offset { get; set; }

    public static DateTime Now => UtcNow.ToLocalTime();
    public static DateTime UtcNow => Source.GetUtcNow().UtcDateTime + Offset;
}
