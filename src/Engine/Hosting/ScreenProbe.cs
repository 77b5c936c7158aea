using System.Runtime.InteropServices;

namespace Nelvora.Engine.Hosting;

/// <summary>A connection to the X server, for as long as it isn't disposed. Without any screen it throws.</summary>
internal sealed class ScreenProbe : IDisposable
{
    private readonly nint _display;

    public ScreenProbe()
    {
        _display = XOpenDisplay(0);
        if (_display == 0)
            throw string.IsNullOrEmpty(Environment.GetEnvironmentVariable("WAYLAND_DISPLAY"))
                ? new NoDisplayException()
                : new NoDisplayException("the game needs X, also on a Wayland desktop: please install xwayland, or switch it on");
    }

    public void Dispose()
    {
        if (_display != 0)
            _ = XCloseDisplay(_display);
    }

    [DllImport("libX11.so.6")]
    private static extern nint XOpenDisplay(nint name);

    [DllImport("libX11.so.6")]
    private static extern int XCloseDisplay(nint display);
}
