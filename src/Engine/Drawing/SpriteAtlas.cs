using System.Numerics;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using SkiaSharp;

namespace Nelvora.Engine.Drawing;

/// <summary>
/// All pictures and glyphs of the canvas in one texture, so that a whole screen is one draw call.
/// Each is baked when it is first drawn, at a size that fits the window.
/// </summary>
public sealed class SpriteAtlas : IHostPart, IDisposable
{
    private const float SmallestScale = 0.05f, LargestScale = 8;

    /// <summary>From this scale on, in windows of about 1300 pixels' height, a screen's pictures need the larger page.</summary>
    private const float LargePageScale = 0.54f;
    private const int SmallPage = 2048, LargePage = 4096;

    private readonly Dictionary<GlyphKey, AtlasImage> _glyphs = [];
    private readonly Dictionary<string, Sprite?> _shipped = [];
    private GameHost _host = null!;
    private AtlasPage _page = null!;
    private int _generation;

    private readonly record struct GlyphKey(int Face, ushort Id, int Pixels, int Stroke, int Phase);

    private Dictionary<string, Sprite> Sprites
    {
        get => _host.Main.IsCurrent
            ? field
            : throw new InvalidOperationException(
                "the atlas belongs to the game's thread: what is painted beside it may use shipped pictures and drawing code only");
    } = [];

    /// <summary>Pixels of one canvas unit.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>Draws what still needs the pictures as they lie now.</summary>
    internal Action? BeforeForgetting { get; set; }
    public uint Texture => _page.Texture;
    internal float HalfPixel => 0.5f / _page.Size;

    /// <summary>The texture's size in graphics memory; 0 without a window.</summary>
    public long Bytes => _page.IsMade ? 4L * _page.Size * _page.Size : 0;

    /// <summary>A white pixel's worth of picture, for plain areas.</summary>
    public Sprite White => field ??= Bake("white", new Vector2(4), 0, default, static canvas => canvas.Clear(SKColors.White));

    public void Attach(GameHost host)
    {
        _host = host;
        _page = new AtlasPage(SmallPage, host.Window != null);
    }

    /// <summary>Keeps a picture that drawing code makes; the code draws in canvas units, its size from 0, 0, y down.</summary>
    public Sprite Bake(string name, Vector2 size, float bleed, Vector4 border, Action<SKCanvas> draw)
    {
        if (!Sprites.TryGetValue(name, out var sprite))
            Sprites.Add(name, sprite = new Sprite(name, size, bleed, border, draw));
        return sprite;
    }

    public Sprite BakeSvg(string name, string svg, float height, Vector4 border = default)
    {
        if (!Sprites.TryGetValue(name, out var sprite))
            Sprites.Add(name, sprite = PictureFile.ReadWhenSeen(name, svg, height, border));
        return sprite;
    }

    /// <summary>The sprite's shape in white, ready for any tint. Sprites cut from a texture of their own are returned unchanged.</summary>
    public Sprite Silhouette(Sprite sprite) =>
        Filter(sprite, "silhouette", static () => SKColorFilter.CreateBlendMode(SKColors.White, SKBlendMode.SrcIn));

    /// <summary>Draws the picture in shades between two colours, as if cut out of one material.</summary>
    public Sprite InShades(Sprite sprite, Color dark, Color light) => Filter(sprite, $"{dark}-{light}", () =>
    {
        return SKColorFilter.CreateColorMatrix([.. Row(dark.R, light.R), .. Row(dark.G, light.G), .. Row(dark.B, light.B), 0, 0, 0, 1, 0]);

        static float[] Row(float dark, float light) => [0.3f * (light - dark), 0.59f * (light - dark), 0.11f * (light - dark), 0, dark];
    });

    private Sprite Filter(Sprite sprite, string name, Func<SKColorFilter> filter)
    {
        if (sprite.Draw is not { } draw)
            return sprite;
        var filtered = Bake($"{sprite.Name}/{name}", sprite.Size, sprite.Bleed, default, canvas =>
        {
            using var colors = filter();
            using var paint = new SKPaint { ColorFilter = colors };
            canvas.SaveLayer(paint);
            draw(canvas);
            canvas.Restore();
        });
        filtered.Stays = sprite.Stays;
        return filtered;
    }

    /// <summary>Finds a picture by the name under which it was rendered, or a shipped picture.</summary>
    public Sprite? Find(string name)
    {
        if (Sprites.TryGetValue(name, out var known) || _shipped.TryGetValue(name, out known))
            return known;
        return _shipped[name] = _host.Part<ContentResources>().Load<Sprite>($"sprites/{name}");
    }

    /// <summary>The window has another size, so each picture is drawn again when it is next needed.</summary>
    public void SetScale(float scale)
    {
        if (MathF.Abs(scale - Scale) < 0.001f * Scale)
            return;
        Scale = scale;
        if (scale > LargePageScale && _page.Size < LargePage)
        {
            _page.Dispose();
            _page = new AtlasPage(LargePage, _host.Window != null);
        }
        Forget();
    }

    /// <summary>The picture for a drawn scale in pixels to a unit; one that is much larger or smaller gets its own.</summary>
    internal AtlasImage ImageOf(Sprite sprite, float scale)
    {
        scale = MathF.Min(Math.Clamp(scale, SmallestScale, LargestScale), LargestScaleOf(sprite));
        var images = sprite.Images;
        for (var i = images.Count - 1; i >= 0; i--)
        {
            if (images[i].Generation != _generation)
                images.RemoveAt(i);
            else if (scale <= images[i].Scale * 1.15f && scale > images[i].Scale * 0.45f)
                return images[i];
        }
        return BakeAt(sprite, MathF.Min(BucketFor(scale), LargestScaleOf(sprite)));
    }

    /// <summary>Limits a picture to a fifth of the page.</summary>
    private float LargestScaleOf(Sprite sprite) => _page.Size * 0.45f / (MathF.Max(sprite.Size.X, sprite.Size.Y) + 2 * sprite.Bleed);

    /// <summary>A glyph's picture; the stroke is its outline's width in pixels, the phase a quarter of a pixel.</summary>
    internal AtlasImage GlyphOf(FontFace face, ushort id, int pixels, float stroke, int phase)
    {
        var key = new GlyphKey(face.Index, id, pixels, (int)(stroke * 4 + 0.5f), phase);
        return _glyphs.TryGetValue(key, out var image) ? image : _glyphs[key] = BakeGlyph(face, key);
    }

    public void Dispose() => _page.Dispose();

    /// <summary>Two steps double the scale, so that a moving scale doesn't bake a picture for each frame.</summary>
    private static float BucketFor(float scale) => MathF.Pow(2, MathF.Ceiling(MathF.Log2(scale) * 2 - 0.2f) / 2);

    private AtlasImage BakeAt(Sprite sprite, float scale)
    {
        var image = Raster((sprite.Size + new Vector2(2 * sprite.Bleed)) * scale, scale, Vector2.Zero, canvas =>
        {
            canvas.Scale(scale);
            canvas.Translate(sprite.Bleed, sprite.Bleed);
            sprite.Draw!(canvas);
        });
        sprite.Images.Add(image);
        return image;
    }

    private AtlasImage BakeGlyph(FontFace face, GlyphKey key)
    {
        using var font = face.At(key.Pixels);
        using var path = font.GetGlyphPath(key.Id);
        if (path == null || path.IsEmpty)
            return new AtlasImage(default, 1, Vector2.Zero, Vector2.Zero, _generation);
        var stroke = key.Stroke / 4f;
        var box = path.Bounds;
        var (left, top) = (MathF.Floor(box.Left - stroke - 1), MathF.Floor(box.Top - stroke - 1));
        var size = new Vector2(MathF.Ceiling(box.Right + stroke + 2) - left, MathF.Ceiling(box.Bottom + stroke + 1) - top);
        return Raster(size, 1, new Vector2(left, top), canvas =>
        {
            canvas.Translate(key.Phase / 4f - left, -top);
            DrawGlyph(canvas, path, stroke);
        });
    }

    private static void DrawGlyph(SKCanvas canvas, SKPath path, float stroke)
    {
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        if (stroke > 0)
        {
            paint.Style = SKPaintStyle.StrokeAndFill;
            paint.StrokeWidth = stroke * 2;
            paint.StrokeJoin = SKStrokeJoin.Round;
        }
        canvas.DrawPath(path, paint);
    }

    private AtlasImage Raster(Vector2 size, float scale, Vector2 offset, Action<SKCanvas> draw)
    {
        var (width, height) = (Math.Max((int)MathF.Ceiling(size.X), 1), Math.Max((int)MathF.Ceiling(size.Y), 1));
        if (!_page.TryPlace(width, height, out var x, out var y))
        {
            // Even in the middle of a frame, since a missing picture would be a black area.
            BeforeForgetting?.Invoke();
            Forget();
            if (!_page.TryPlace(width, height, out x, out y))
                throw new InvalidOperationException($"{width} x {height} pixels are too many for one picture");
        }
        if (_page.Texture != 0)
        {
            // Adds a clear rim, so that the picture that was here before doesn't show at the edges.
            using var bitmap = new SKBitmap(new SKImageInfo(width + 2, height + 2, SKColorType.Rgba8888, SKAlphaType.Premul));
            using var canvas = new SKCanvas(bitmap);
            canvas.Clear(SKColors.Transparent);
            canvas.Translate(1, 1);
            draw(canvas);
            canvas.Flush();
            _page.Upload(bitmap, x - 1, y - 1);
        }
        float side = _page.Size;
        var part = new TexturePart(_page.Texture, new Vector2(x, y) / side, (new Vector2(x, y) + size) / side);
        return new AtlasImage(part, scale, size, offset, _generation);
    }

    /// <summary>Sprites that are still in use are drawn again when needed.</summary>
    private void Forget()
    {
        _generation++;
        _glyphs.Clear();
        _page.Clear();
    }
}
