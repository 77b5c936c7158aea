using Nelvora.Core.Foundation;
using Nelvora.Engine.Devices;

namespace Nelvora.Core.Devices;

public static class SystemInfoUtilities
{
    private const int LeastMemoryMegabytes = 4096;

    /// <summary>Families of graphics chips, by the beginning of their names: newer ones that begin alike count, too.</summary>
    private static readonly string[] LowEndGpuKeywords =
    [
        "adreno3", "adreno4", "adreno5", "adreno61", "adreno620", "adreno71", "mali4", "malit", "malig3", "malig5", "malig71", "malig72",
        "powervrsgx", "powervrge", "powervrg6",
    ];

    private static bool? _isWeakGpuCached;

    public static string OperatingSystem => EngineApplication.DeviceOs;

    /// <summary>Costly effects are left out on such a device. The answer stays the same as long as the process lives.</summary>
    public static bool IsWeakDevice() => _isWeakGpuCached ??= IsWeak(DeviceInfo.Current.MemoryMegabytes, DeviceInfo.Current.Gpu);

    internal static bool IsWeak(int memoryMegabytes, string gpu)
    {
        var name = gpu.ToLowerInvariant().Replace("(tm)", "").Replace(" ", "").Replace("-", "");
        return memoryMegabytes < LeastMemoryMegabytes || LowEndGpuKeywords.Any(name.Contains);
    }
}
