using System.Runtime.InteropServices;

namespace Nelvora.Engine.Hosting;

public static unsafe class ProcessMemory
{
    private const int TrimThreshold = -1, TopPad = -2, MapThreshold = -3;

    /// <summary>
    /// A driver that draws with the processor asks for some megabytes in each picture and returns them. Linux would take them back and hand them out
    /// anew, page by page, which can take longer than the picture: the process keeps them. To be called before the driver is loaded.
    /// </summary>
    public static void KeepRoomForDrawing()
    {
        if (!NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "mallopt", out var found))
            return;
        var set = (delegate* unmanaged<int, int, int>)found;
        set(TrimThreshold, 256 << 20);
        set(TopPad, 16 << 20);
        set(MapThreshold, 32 << 20);
    }

    /// <summary>Collects garbage now, so that it needn't happen during the next minutes. This takes a moment: call it while nothing moves.</summary>
    public static void CleanUp() => GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: true);

    /// <summary>Returns unused memory to the system. This takes a moment: call it while nothing moves.</summary>
    public static void GiveBack()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        // Graphics drivers leave holes in the native heap, and some systems return those only when asked.
        if (NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "malloc_trim", out var trim))
            ((delegate* unmanaged<nuint, int>)trim)(0);
    }
}
