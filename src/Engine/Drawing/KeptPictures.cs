using System.Collections.Concurrent;
using System.Numerics;
using SkiaSharp;

namespace Nelvora.Engine.Drawing;

/// <summary>Large pictures that are painted on other threads. The last one of each name is kept, so that it can be shown again at once.</summary>
public static class KeptPictures
{
    private static readonly ConcurrentDictionary<string, (Vector2 Size, Task<SKBitmap> Pixels)> Pictures = new();

    /// <param name="name">Stands for all that the drawing code shows.</param>
    /// <param name="size">In canvas units.</param>
    /// <param name="scale">Pixels of one of them.</param>
    public static Task<SKBitmap> Paint(string name, Vector2 size, float scale, Action<SKCanvas, Vector2> paint)
    {
        var pixels = RenderPicture.PixelsOf(size, scale);
        if (Pictures.TryGetValue(name, out var last) && last.Size == pixels && !last.Pixels.IsFaulted)
            return last.Pixels;
        var painting = Task.Run(() => RenderPicture.Paint(size, scale, paint));
        Pictures[name] = (pixels, painting);
        return painting;
    }
}
