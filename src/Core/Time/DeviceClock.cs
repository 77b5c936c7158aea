namespace Core;

/// <summary>The one place that reads the device's clock; a test may turn it.</summary>
public static class DeviceClock
{
    public static TimeSpan Offset { get; set; }

#pragma warning disable RS0030 // This is what all others ask.
    public static DateTime Now => DateTime.Now + Offset;
    public static DateTime UtcNow => DateTime.UtcNow + Offset;
#pragma warning restore RS0030
}
