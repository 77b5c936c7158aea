using System.Runtime.InteropServices;

namespace Nelvora.Engine.Drawing;

/// <summary>What the library has no words for.</summary>
internal static unsafe class OpenGl
{
    private const uint Always = 0x0207, NotFarther = 0x0203, FlatTexture = 0x0DE1;

    private static readonly nint _driver = NativeLibrary.Load(
        OperatingSystem.IsWindows() ? "opengl32.dll" : OperatingSystem.IsMacOS() ? "/System/Library/Frameworks/OpenGL.framework/OpenGL" : "libGL.so.1");
    private static readonly delegate* unmanaged<uint, void> _depthFunc = (delegate* unmanaged<uint, void>)NativeLibrary.GetExport(_driver, "glDepthFunc");
    private static readonly delegate* unmanaged<uint, int, int, int, int, int, int, int, void> _copyTexSubImage =
        (delegate* unmanaged<uint, int, int, int, int, int, int, int, void>)NativeLibrary.GetExport(_driver, "glCopyTexSubImage2D");

    /// <summary>Also what lies farther off is drawn, and counts as the nearest from now on.</summary>
    public static bool DrawsOverAll { set => _depthFunc(value ? Always : NotFarther); }

    /// <summary>From the window to the same place in the texture that is in use.</summary>
    public static void CopyFromWindow(int x, int y, int width, int height) => _copyTexSubImage(FlatTexture, 0, x, y, x, y, width, height);
}
