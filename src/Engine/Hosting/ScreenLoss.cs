using System.Runtime.InteropServices;

namespace Nelvora.Engine.Hosting;

/// <summary>
/// When the desktop session ends, the X library would end the process at once, from whichever thread notices it first. This lets
/// the game quit instead, with its last saves.
/// </summary>
internal static unsafe partial class ScreenLoss
{
    private const string Library = "libX11.so.6";

    public static bool HasHappened { get; private set; }

    /// <summary>
    /// To be called when the window stands: before, there is nothing to save. Does nothing if the library is too old to go on after the loss.
    /// </summary>
    /// <param name="display">A connection that the game's own thread uses.</param>
    public static void Expect(nint display)
    {
        if (display == 0 || !NativeLibrary.TryGetExport(NativeLibrary.Load(Library), nameof(XSetIOErrorExitHandler), out _))
            return;
        XSetIOErrorHandler(&OnLost);
        XSetIOErrorExitHandler(display, &GoOn, 0);
    }

    [UnmanagedCallersOnly]
    private static int OnLost(nint display)
    {
        if (GameHost.Latest is not { } host)
            return 0;
        HasHappened = true;
        host.Quit();
        // Another thread would continue without an answer from the X server. So it stays here until the process ends.
        if (!host.Main.IsCurrent)
            Thread.CurrentThread.Join();
        return 0;
    }

    [UnmanagedCallersOnly]
    private static void GoOn(nint display, nint data) { }

    [LibraryImport(Library)]
    private static partial nint XSetIOErrorHandler(delegate* unmanaged<nint, int> handler);

    [LibraryImport(Library)]
    private static partial void XSetIOErrorExitHandler(nint display, delegate* unmanaged<nint, nint, void> handler, nint data);
}
