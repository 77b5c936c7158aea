using System.Runtime.InteropServices;

namespace Nelvora.Engine.Hosting;

public static unsafe class ProcessMemory
{
    /// <summary>Clears away what has been used up, so that it needn't be done in the next minutes. It takes a moment: call it while nothing moves.</summary>
    public static void CleanUp() => GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: true);

    /// <summary>Returns to the system what is no longer in use. It takes a moment: call it while nothing moves.</summary>
    public static void GiveBack()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        // Graphics drivers leave holes in the native heap, and some systems return those only when asked.
        if (NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "malloc_trim", out var trim))
            ((delegate* unmanaged<nuint, int>)trim)(0);
    }
}
