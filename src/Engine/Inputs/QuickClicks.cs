using System.Collections.Concurrent;
using System.Numerics;
using System.Runtime.InteropServices;
using Nelvora.Engine.Hosting;

namespace Nelvora.Engine.Inputs;

/// <summary>
/// Where the mouse was at each click. The window only knows, once a frame, whether the button is down and where the mouse is by
/// then; the X server and Windows tell of each press when it happens. Places are those of the whole screen, y down.
/// </summary>
internal sealed unsafe class QuickClicks
{
    private const int GenericEvent = 35, Press = 15, Release = 16, AllMasterDevices = 1, LeftButton = 1;

    private readonly ConcurrentQueue<(bool IsPress, Vector2 Place, nint Window)> _told = new();
    private readonly nint _display, _questions;
    private nint _pressed;

    public QuickClicks()
    {
        if (OperatingSystem.IsWindows())
            WindowsClicks.Follow(Trail);
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libXi.so.6", out _))
            return;
        var display = XOpenDisplay(0);
        // Older versions keep quiet while a window holds the mouse, as it does during a click.
        var (major, minor) = (2, 1);
        if (display == 0 || XIQueryVersion(display, ref major, ref minor) != 0)
            return;
        // While one thread waits for clicks, it blocks its connection. So questions need another one.
        _display = display;
        _questions = XOpenDisplay(0);
        ScreenLoss.Expect(_questions);
        var events = (1 << Press) | (1 << Release);
        var mask = new EventMask { Device = AllMasterDevices, Length = sizeof(int), Events = &events };
        _ = XISelectEvents(display, XDefaultRootWindow(display), &mask, 1);
        _ = XFlush(display);
        new Thread(Listen) { IsBackground = true, Name = "clicks" }.Start();
    }

    public ClickTrail Trail { get; } = new();

    public void Read()
    {
        while (_told.TryDequeue(out var click))
        {
            if (click.IsPress)
                _pressed = click.Window;
            Trail.Note(click.IsPress, click.Place);
        }
    }

    /// <summary>False when the last press hit another window, which is gone by now: a menu closes when it is clicked.</summary>
    public bool HasPressedThisWindow() => _questions == 0 || (FindMouse(_questions, out _, out var window) && window == _pressed);

    /// <param name="window">The one on the screen itself: a frame, where windows have frames.</param>
    private static bool FindMouse(nint display, out Vector2 place, out nint window)
    {
        var isHere = XQueryPointer(display, XDefaultRootWindow(display), out _, out window, out var x, out var y, out _, out _, out _) != 0;
        place = new Vector2(x, y);
        return isHere;
    }

    private void Listen()
    {
        while (true)
        {
            Event next;
            _ = XNextEvent(_display, &next);
            if (next.Type != GenericEvent || XGetEventData(_display, &next) == 0)
                continue;
            if (next.Data->Button == LeftButton && FindMouse(_display, out var place, out var window))
                _told.Enqueue((next.Kind == Press, place, window));
            XFreeEventData(_display, &next);
        }
    }

    private struct EventMask
    {
        public int Device, Length;
        public int* Events;
    }

    [StructLayout(LayoutKind.Explicit, Size = 192)]
    private struct Event
    {
        [FieldOffset(0)] public int Type;
        [FieldOffset(36)] public int Kind;
        [FieldOffset(48)] public RawEvent* Data;
    }

    [StructLayout(LayoutKind.Explicit)]
    private struct RawEvent
    {
        [FieldOffset(56)] public int Button;
    }

    [DllImport("libX11.so.6")] private static extern nint XOpenDisplay(nint name);
    [DllImport("libX11.so.6")] private static extern nint XDefaultRootWindow(nint display);
    [DllImport("libX11.so.6")] private static extern int XFlush(nint display);
    [DllImport("libX11.so.6")]
    private static extern int XQueryPointer(
        nint display, nint window, out nint root, out nint child, out int x, out int y, out int windowX, out int windowY, out uint mask);
    [DllImport("libX11.so.6")] private static extern int XNextEvent(nint display, Event* next);
    [DllImport("libX11.so.6")] private static extern int XGetEventData(nint display, Event* of);
    [DllImport("libX11.so.6")] private static extern void XFreeEventData(nint display, Event* of);
    [DllImport("libXi.so.6")] private static extern int XIQueryVersion(nint display, ref int major, ref int minor);
    [DllImport("libXi.so.6")] private static extern int XISelectEvents(nint display, nint window, EventMask* masks, int count);
}
