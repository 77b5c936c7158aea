/*
 * Reads the device's megabytes at each access and derives gigabytes from them.
 */
using Nelvora.Engine.Devices;

namespace Nelvora.Core.Devices;

/// <summary>The game's memory use, in whole megabytes.</summary>
public static partial class MemorySnapshotUtility
{
    private const int MegaBytesToGigaBytesDivider = 1024;
    public static long TotalMemoryInMB => DeviceInfo.Current.MemoryMegabytes;
    /// <summary>
    /// Whole-number division rounds down: 3500 megabytes give 3.
    /// </summary>
    public static long TotalMemoryInGB => TotalMemoryInMB / MegaBytesToGigaBytesDivider;
}
