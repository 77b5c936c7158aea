using System.Numerics;
using Nelvora.Engine.Hosting;
using Raylib_cs;
using SkiaSharp;

namespace Nelvora.Engine.Drawing;

/// <summary>A texture of our own: drawn into, filled from bytes, copied in parts, and shown as a sprite.</summary>
public sealed class RenderPicture : IDisposable
{
    private static RenderPicture? _current;
    private RenderTexture2D _target;

    public RenderPicture(int width, int height)
    {
        Size = new Vector2(width, height);
        if (!GameWindow.Stands)
            return;
        _target = Raylib.LoadRenderTexture(width, height);
        Raylib.SetTextureFilter(_target.Texture, TextureFilter.Bilinear);
        TextureMemory.Add(Pixels);
    }

    /// <summary>Creates a finished picture, into which nothing can be drawn.</summary>
    public RenderPicture(PictureVersions versions) : this(versions.Width, versions.Height, versions.Count, versions.Rgba) { }

    private unsafe RenderPicture(int width, int height, int versions, ReadOnlySpan<byte> rgba)
    {
        Size = new Vector2(width, height);
        if (!GameWindow.Stands)
            return;
        const PixelFormat Format = PixelFormat.UncompressedR8G8B8A8;
        fixed (byte* data = rgba)
        {
            _target.Texture = new Texture2D
            {
                Id = Rlgl.LoadTexture(data, width, height, Format, versions),
                Width = width,
                Height = height,
                Mipmaps = versions,
                Format = Format,
            };
        }
        Raylib.SetTextureFilter(_target.Texture, versions > 1 ? TextureFilter.Trilinear : TextureFilter.Bilinear);
        TextureMemory.Add(Pixels);
    }

    /// <summary>Runs drawing code for a picture of this size, in canvas units with y down.</summary>
    public static RenderPicture Painted(Vector2 size, float scale, Action<SKCanvas, Vector2> paint)
    {
        using var pixels = Paint(size, scale, paint);
        return Of(pixels);
    }

    /// <summary>The slow half of <see cref="Painted"/>, which any thread may do.</summary>
    public static SKBitmap Paint(Vector2 size, float scale, Action<SKCanvas, Vector2> paint)
    {
        var pixels = PixelsOf(size, scale);
        var bitmap = new SKBitmap(new SKImageInfo((int)pixels.X, (int)pixels.Y, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        // The texture's rows run up.
        canvas.Translate(0, pixels.Y);
        canvas.Scale(pixels.X / size.X, -pixels.Y / size.Y);
        paint(canvas, size);
        canvas.Flush();
        return bitmap;
    }

    /// <summary>Creates a picture with these pixels, which never change.</summary>
    public static RenderPicture Of(SKBitmap pixels)
    {
        var picture = new RenderPicture(pixels.Width, pixels.Height, 1, pixels.GetPixelSpan());
        // A texture that repeats would show its upper edge below the lower one.
        if (picture.Texture != 0)
            Raylib.SetTextureWrap(picture._target.Texture, TextureWrap.Clamp);
        return picture;
    }

    /// <summary>How large a painted picture becomes.</summary>
    public static Vector2 PixelsOf(Vector2 size, float scale) =>
        Vector2.Max(new Vector2(MathF.Round(size.X * scale), MathF.Round(size.Y * scale)), Vector2.One);

    public Vector2 Size { get; }
    internal uint Texture => _target.Texture.Id;
    public bool IsDisposed { get; private set; }

    /// <summary>All smaller versions together take a third of the picture.</summary>
    private long Pixels => (long)Size.X * (long)Size.Y * (_target.Texture.Mipmaps > 1 ? 4 : 3) / 3;

    /// <summary>The whole picture, in canvas units of a given height.</summary>
    public Sprite AsSprite(string name, float height) => Cut(name, new Rect(0, 0, Size.X, Size.Y), height);

    /// <summary>A part of it, in pixels from the lower left corner.</summary>
    public Sprite Cut(string name, Rect part, float height)
    {
        var (min, max) = (part.Min / Size, part.Max / Size);
        var picture = new TexturePart(_target.Texture.Id, new Vector2(min.X, max.Y), new Vector2(max.X, min.Y));
        return new Sprite(name, new Vector2(height * part.Width / part.Height, height), picture) { Stays = true };
    }

    /// <summary>Also works while another picture is being drawn into.</summary>
    public void DrawInto(Action draw)
    {
        if (_target.Id == 0)
            return;
        var outer = _current;
        _current = this;
        Raylib.BeginTextureMode(_target);
        draw();
        Raylib.EndTextureMode();
        _current = outer;
        if (outer != null)
            Raylib.BeginTextureMode(outer._target);
    }

    /// <summary>Draws its lower left part over the whole window or picture that is the present target.</summary>
    public void Show(Vector2 size, Vector2 part) =>
        Raylib.DrawTexturePro(
            _target.Texture, new Rectangle(0, 0, part.X, -part.Y),
            new Rectangle(0, 0, size.X, size.Y), Vector2.Zero, 0, Raylib_cs.Color.White);

    /// <summary>Four bytes a pixel, from the lower left corner, row by row upwards.</summary>
    public unsafe void SetPixels(ReadOnlySpan<byte> rgba)
    {
        if (rgba.Length != (int)Size.X * (int)Size.Y * 4)
            throw new ArgumentException($"{Size.X}x{Size.Y} pixels need {Size.X * Size.Y * 4} bytes, not {rgba.Length}");
        if (_target.Id == 0)
            return;
        fixed (byte* data = rgba)
            Raylib.UpdateTexture(_target.Texture, data);
    }

    /// <summary>Enlarged, it shows its pixels instead of passing from one to the next.</summary>
    public void MakeSharp()
    {
        if (_target.Id != 0)
            Raylib.SetTextureFilter(_target.Texture, TextureFilter.Point);
    }

    /// <summary>Returns what was drawn into the picture, premultiplied and upright. Needs a window.</summary>
    public unsafe SKImage ToImage()
    {
        var image = Raylib.LoadImageFromTexture(_target.Texture);
        Raylib.ImageFlipVertical(ref image);
        var info = new SKImageInfo(image.Width, image.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        var copy = SKImage.FromPixelCopy(info, (nint)image.Data);
        Raylib.UnloadImage(image);
        return copy;
    }

    /// <summary>Copies a part of another picture to a place in this one; both in pixels from the lower left.</summary>
    public void Copy(RenderPicture source, Rect part, Vector2 place) => DrawInto(() =>
    {
        Raylib.BeginBlendMode(BlendMode.AlphaPremultiply);
        var from = new Rectangle(part.X, source.Size.Y - part.Y - part.Height, part.Width, -part.Height);
        Raylib.DrawTextureRec(source._target.Texture, from, new Vector2(place.X, Size.Y - place.Y - part.Height), Raylib_cs.Color.White);
        Raylib.EndBlendMode();
    });

    public void Dispose()
    {
        if (IsDisposed)
            return;
        IsDisposed = true;
        if (Texture == 0)
            return;
        TextureMemory.Add(-Pixels);
        if (_target.Id != 0)
            Raylib.UnloadRenderTexture(_target);
        else
            Raylib.UnloadTexture(_target.Texture);
    }
}
