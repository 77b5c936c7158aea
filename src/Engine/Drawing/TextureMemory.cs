namespace Nelvora.Engine.Drawing;

/// <summary>Adds up what the textures take, which no driver tells.</summary>
public static class TextureMemory
{
    private const int BytesPerPixel = 4;
    private static long _pixels;

    public static long Bytes => Interlocked.Read(ref _pixels) * BytesPerPixel;

    /// <summary>Below 0 for a texture that goes.</summary>
    internal static void Add(long pixels) => Interlocked.Add(ref _pixels, pixels);
}
