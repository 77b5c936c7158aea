using System.Numerics;
using Raylib_cs;

namespace Nelvora.Engine.Drawing;

/// <summary>Keeps what a part of the window shows before something is drawn over it.</summary>
internal sealed unsafe class Backdrop : IDisposable
{
    private Vector2 _size;

    public uint Texture { get; private set; }

    /// <param name="pixels">Whole ones, inside the window.</param>
    /// <param name="window">How large it is.</param>
    public void Keep(Rect pixels, Vector2 window)
    {
        if (_size != window)
        {
            Dispose();
            // Without alpha: whatever the window shows is there in full.
            (_size, Texture) = (window, Rlgl.LoadTexture(null, (int)window.X, (int)window.Y, PixelFormat.UncompressedR8G8B8, 1));
        }
        Rlgl.EnableTexture(Texture);
        OpenGl.CopyFromWindow((int)pixels.X, (int)pixels.Y, (int)pixels.Width, (int)pixels.Height);
        Rlgl.DisableTexture();
    }

    public void Dispose()
    {
        if (Texture != 0)
            Rlgl.UnloadTexture(Texture);
        Texture = 0;
    }
}
