using Raylib_cs;
using SkiaSharp;

namespace Nelvora.Engine.Drawing;

/// <summary>One large texture into which pictures are packed. Without a window it only keeps the places.</summary>
internal sealed class AtlasPage : IDisposable
{
    private const int Gap = 2;

    private readonly Skyline _skyline;

    public AtlasPage(int size, bool hasWindow)
    {
        Size = size;
        _skyline = new Skyline(size, Gap);
        if (!hasWindow)
            return;
        unsafe
        {
            Texture = Rlgl.LoadTexture(null, size, size, PixelFormat.UncompressedR8G8B8A8, 1);
        }
        Rlgl.TextureParameters(Texture, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(Texture, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
    }

    public int Size { get; }
    public uint Texture { get; private set; }

    /// <summary>How much of the height is in use, 0 to 1.</summary>
    public float Fill => _skyline.Top / (float)Size;

    public bool TryPlace(int width, int height, out int x, out int y)
    {
        (x, y) = _skyline.Place(width + Gap, height + Gap);
        return y >= 0;
    }

    public unsafe void Upload(SKBitmap bitmap, int x, int y)
    {
        if (Texture != 0)
            Rlgl.UpdateTexture(Texture, x, y, bitmap.Width, bitmap.Height, PixelFormat.UncompressedR8G8B8A8, (void*)bitmap.GetPixels());
    }

    public void Clear() => _skyline.Clear();

    public void Dispose()
    {
        if (Texture != 0)
            Rlgl.UnloadTexture(Texture);
        Texture = 0;
    }
}
