using System.Runtime.InteropServices;

namespace Nelvora.Engine.Inputs;

/// <summary>
/// Clicks that begin and end within one frame. The window only knows each frame whether the button is down, and misses them
/// on a slow machine; the X server tells of each press.
/// </summary>
internal sealed unsafe class QuickClicks
{
    private const int GenericEvent = 35, Press = 15, Release = 16, AllMasterDevices = 1, LeftButton = 1;

    private readonly nint _display;
    private bool _isPressed, _isClicked;

    public QuickClicks()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libXi.so.6", out _))
            return;
        var display = XOpenDisplay(0);
        // Older versions keep quiet while a window holds the mouse, as it does during a click.
        var (major, minor) = (2, 1);
        if (display == 0 || XIQueryVersion(display, ref major, ref minor) != 0)
            return;
        _display = display;
        var events = (1 << Press) | (1 << Release);
        var mask = new EventMask { Device = AllMasterDevices, Length = sizeof(int), Events = &events };
        _ = XISelectEvents(display, XDefaultRootWindow(display), &mask, 1);
        _ = XFlush(display);
    }

    /// <summary>Whether there was one before this frame: by now the window knows where the mouse is.</summary>
    /// <param name="isSeen">The window knows of a press itself.</param>
    public bool Read(bool isSeen)
    {
        var wasClicked = _isClicked && !isSeen;
        _isClicked = false;
        while (_display != 0 && XPending(_display) > 0)
            ReadEvent();
        if (isSeen)
            (_isPressed, _isClicked) = (false, false);
        return wasClicked;
    }

    private void ReadEvent()
    {
        Event next;
        _ = XNextEvent(_display, &next);
        if (next.Type != GenericEvent || XGetEventData(_display, &next) == 0)
            return;
        if (next.Data->Button == LeftButton)
            (_isPressed, _isClicked) = (next.Kind == Press, _isClicked || (next.Kind == Release && _isPressed));
        XFreeEventData(_display, &next);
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
    [DllImport("libX11.so.6")] private static extern int XPending(nint display);
    [DllImport("libX11.so.6")] private static extern int XNextEvent(nint display, Event* next);
    [DllImport("libX11.so.6")] private static extern int XGetEventData(nint display, Event* of);
    [DllImport("libX11.so.6")] private static extern void XFreeEventData(nint display, Event* of);
    [DllImport("libXi.so.6")] private static extern int XIQueryVersion(nint display, ref int major, ref int minor);
    [DllImport("libXi.so.6")] private static extern int XISelectEvents(nint display, nint window, EventMask* masks, int count);
}
