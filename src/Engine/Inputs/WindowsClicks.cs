/*
 * Puts Hear in place of the window's own message procedure, notes presses and releases with their
 * screen positions in a ClickTrail, and hands every message on to the former procedure. Follow
 * needs the window to exist already, as it asks Raylib for the handle.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Nelvora.Engine.Inputs;

/// <summary>Hears each click before the game's window does. That would forget a tap on a touchpad, which is over within a frame.</summary>
internal static unsafe partial class WindowsClicks
{
    private const int Receiver = -4;
    private const uint Press = 0x201, Release = 0x202;

    private static ClickTrail? _trail;
    private static nint _window;

    public static void Follow(ClickTrail trail)
    {
        // Set before Hear is installed, which uses it without a check for null.
        _trail = trail;
        // The call returns the procedure it replaces, which Hear needs for passing messages on.
        _window = SetWindowLongPtrW((nint)Raylib.GetWindowHandle(), Receiver, (nint)(delegate* unmanaged<nint, uint, nint, nint, nint>)&Hear);
    }

    [UnmanagedCallersOnly]
    private static nint Hear(nint window, uint message, nint detail, nint place)
    {
        if (message is Press or Release)
        {
            var onScreen = GetMessagePos();
            // The low 16 bits are x, the high ones y. The casts to short keep the sign: 0xFFFF is
            // -1, on a screen left of the main one.
            _trail!.Note(message == Press, new Vector2((short)onScreen, (short)(onScreen >> 16)));
        }
        return CallWindowProcW(_window, window, message, detail, place);
    }

    [LibraryImport("user32.dll")]
    private static partial nint SetWindowLongPtrW(nint window, int which, nint value);

    [LibraryImport("user32.dll")]
    private static partial nint CallWindowProcW(nint receiver, nint window, uint message, nint detail, nint place);

    [LibraryImport("user32.dll")]
    private static partial int GetMessagePos();
}
