using System.Runtime.InteropServices;

namespace Nelvora.Engine.Drawing;

/// <summary>What the library has no words for.</summary>
internal static unsafe class OpenGl
{
    private const uint Always = 0x0207, NotFarther = 0x0203;

    private static readonly nint _driver = NativeLibrary.Load(
        OperatingSystem.IsWindows() ? "opengl32.dll" : OperatingSystem.IsMacOS() ? "/System/Library/Frameworks/OpenGL.framework/OpenGL" : "libGL.so.1");
    private static readonly delegate* unmanaged<uint, void> _depthFunc = (delegate* unmanaged<uint, void>)NativeLibrary.GetExport(_driver, "glDepthFunc");

    /// <summary>Also what lies farther off is drawn, and counts as the nearest from now on.</summary>
    public static bool DrawsOverAll { set => _depthFunc(value ? Always : NotFarther); }
}
