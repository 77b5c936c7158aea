/*
 * Sets the TZ variable and puts its earlier value back on disposal, where null removes it.
 */
namespace Nelvora.Game.Tests;

/// <summary>Sets the device's time zone.</summary>
internal sealed class Zone : IDisposable
{
    private readonly string? _before = Environment.GetEnvironmentVariable("TZ");

    public Zone(string name) => Use(name);

    public void Dispose() => Use(_before);

    private static void Use(string? name)
    {
        Environment.SetEnvironmentVariable("TZ", name);
        // TimeZoneInfo caches the local zone and would otherwise keep using the old one.
        TimeZoneInfo.ClearCachedData();
    }
}
