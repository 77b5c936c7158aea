using System.Diagnostics;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;

namespace Nelvora.Core.Devices;

public static partial class MemorySnapshotUtility
{
    private const int BytesToMegaBytesDivider = 1048576;

    /// <summary>The atlas, which holds nearly all pictures.</summary>
    public static ulong TextureInMB => (ulong)GameHost.Current.Part<SpriteAtlas>().Bytes >> 20;

    public static long HeapInMB => GC.GetTotalMemory(forceFullCollection: false) / BytesToMegaBytesDivider;

    /// <summary>All that the process has been promised.</summary>
    public static long EngineReservedInMB => Ask(static process => process.PrivateMemorySize64) / BytesToMegaBytesDivider;

    /// <summary>All that the process really holds.</summary>
    public static long EngineAllocatedInMB => Ask(static process => process.WorkingSet64) / BytesToMegaBytesDivider;

    public static long EngineUnusedReservedInMB => Math.Max(EngineReservedInMB - EngineAllocatedInMB, 0);

    /// <summary>From a recorder of bytes.</summary>
    public static long GetTotalMemoryInMb(Func<long> recorder) => recorder() / BytesToMegaBytesDivider;

    private static long Ask(Func<Process, long> question)
    {
        using var process = Process.GetCurrentProcess();
        return question(process);
    }
}
