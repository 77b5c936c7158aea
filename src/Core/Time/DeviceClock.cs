namespace Core;

/// <summary>The one place that reads the device's clock; a test may turn it, or hold it in its hands.</summary>
public static class DeviceClock
{
    public static System.TimeProvider Source { get; set; } = System.TimeProvider.System;
    public static TimeSpan Offset { get; set; }

    public static DateTime Now => Source.GetLocalNow().LocalDateTime + Offset;
    public static DateTime UtcNow => Source.GetUtcNow().UtcDateTime + Offset;
}
