using System.Runtime.InteropServices;

namespace Nelvora.Engine.Drawing;

/// <summary>OpenGL functions that the graphics library doesn't offer.</summary>
internal static unsafe class OpenGl
{
    private const uint Always = 0x0207, Farther = 0x0204, NotFarther = 0x0203;

    private static readonly nint _driver = NativeLibrary.Load(
        OperatingSystem.IsWindows()
            ? "opengl32.dll" : OperatingSystem.IsMacOS() ? "/System/Library/Frameworks/OpenGL.framework/OpenGL" : "libGL.so.1");
    private static readonly delegate* unmanaged<uint, void> _depthFunc = (delegate* unmanaged<uint, void>)NativeLibrary.GetExport(
        _driver, "glDepthFunc");

    private static readonly delegate* unmanaged<void> _flush = (delegate* unmanaged<void>)NativeLibrary.GetExport(_driver, "glFlush");

    /// <summary>
    /// Begins to paint what has been drawn so far. A processor that draws would otherwise leave all pixels for the end, when it has worked out
    /// the corners of the whole picture on a single core.
    /// </summary>
    public static void Paint() => _flush();

    /// <summary>If true, even things that lie farther away are drawn over the rest, and count as the nearest from then on.</summary>
    public static bool DrawsOverAll { set => _depthFunc(value ? Always : NotFarther); }

    /// <summary>If true, only what is hidden is drawn, over whatever hides it.</summary>
    public static bool DrawsHidden { set => _depthFunc(value ? Farther : NotFarther); }
}
