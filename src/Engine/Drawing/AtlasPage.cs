using Raylib_cs;
using SkiaSharp;

namespace Nelvora.Engine.Drawing;

/// <summary>One large texture into which pictures are packed in shelves. Without a window it only keeps the places.</summary>
internal sealed class AtlasPage : IDisposable
{
    private const int Gap = 2;

    private readonly List<(int Y, int Height, int X)> _shelves = [];
    private int _top = Gap;

    public AtlasPage(int size, bool hasWindow)
    {
        Size = size;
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
    public float Fill => _top / (float)Size;

    public bool TryPlace(int width, int height, out int x, out int y)
    {
        (x, y) = (0, 0);
        var best = -1;
        for (var i = 0; i < _shelves.Count; i++)
        {
            var shelf = _shelves[i];
            if (height <= shelf.Height && height > shelf.Height * 0.6f && shelf.X + width + Gap <= Size && (best < 0 || shelf.Height < _shelves[best].Height))
                best = i;
        }
        if (best < 0)
        {
            if (_top + height + Gap > Size || width + 2 * Gap > Size)
                return false;
            _shelves.Add((_top, height, Gap));
            _top += height + Gap;
            best = _shelves.Count - 1;
        }
        (x, y) = (_shelves[best].X, _shelves[best].Y);
        _shelves[best] = _shelves[best] with { X = x + width + Gap };
        return true;
    }

    public unsafe void Upload(SKBitmap bitmap, int x, int y)
    {
        if (Texture != 0)
            Rlgl.UpdateTexture(Texture, x, y, bitmap.Width, bitmap.Height, PixelFormat.UncompressedR8G8B8A8, (void*)bitmap.GetPixels());
    }

    public void Clear()
    {
        _shelves.Clear();
        _top = Gap;
    }

    public void Dispose()
    {
        if (Texture != 0)
            Rlgl.UnloadTexture(Texture);
        Texture = 0;
    }
}
