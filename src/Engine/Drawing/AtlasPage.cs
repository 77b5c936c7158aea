using Nelvora.Engine.Hosting;
using Raylib_cs;
using SkiaSharp;

namespace Nelvora.Engine.Drawing;

/// <summary>One large texture into which pictures are packed. Without a window it only keeps the places.</summary>
internal sealed class AtlasPage(int size, bool hasWindow) : IDisposable
{
    private const int Gap = 2;

    private readonly Skyline _skyline = new(size, Gap);
    private uint _texture;

    public int Size => size;

    /// <summary>Created on the first request. Check again after waiting for the window, since another call may have created it meanwhile.</summary>
    public uint Texture
    {
        get
        {
            if (!IsMade && hasWindow && GameWindow.Stands && !IsMade)
                _texture = Load();
            return _texture;
        }
    }

    public bool IsMade => _texture != 0;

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
        if (IsMade)
        {
            Rlgl.UnloadTexture(_texture);
            TextureMemory.Add(-(long)size * size);
        }
        _texture = 0;
    }

    private unsafe uint Load()
    {
        var texture = Rlgl.LoadTexture(null, size, size, PixelFormat.UncompressedR8G8B8A8, 1);
        Rlgl.TextureParameters(texture, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(texture, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        TextureMemory.Add((long)size * size);
        return texture;
    }
}
