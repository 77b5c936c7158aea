using System.Numerics;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using SkiaSharp;

namespace Nelvora.Engine.Canvases;

/// <summary>
/// A picture as large as a screen. Drawing code paints it once, in canvas units with y down, into a texture of its own, since it would fill the
/// shared atlas. It is painted again when the window's size changes.
/// </summary>
public sealed class Painting(Action<SKCanvas, Vector2> paint) : Graphic, IDisposable
{
    /// <summary>How many copies fit on each side: as many as a 32:9 screen has room for beside a page of a phone's shape.</summary>
    public const int Neighbours = 4;

    /// <summary>In a wide window, the picture continues on both sides, mirrored.</summary>
    public bool GoesOn { get; init; }

    /// <summary>
    /// A picture with a name is painted on another thread and kept while nobody shows it. One without a name is painted when it is first seen.
    /// </summary>
    public string? KeptAs { get; init; }

    /// <summary>The highest resolution, in pixels per canvas unit, however large the window: soft or distant things need no more.</summary>
    public float Finest { get; init; } = float.PositiveInfinity;

    private RenderPicture? _picture;
    private Sprite? _sprite;

    /// <summary>Starts to paint before the picture is seen, at the size that it will have.</summary>
    public void Begin(Vector2 size) => Paint(size, MathF.Min(GameHost.Current.Part<CanvasRenderer>().Scale, Finest));

    protected internal override void Draw(Brush brush)
    {
        var (size, scale) = (RectTransform.Size, MathF.Min(brush.Atlas.Scale, Finest));
        if (_picture?.Size != RenderPicture.PixelsOf(size, scale))
        {
            Dispose();
            // If it isn't ready, the frame waits: a screen without its ground would be worse.
            _picture = Paint(size, scale) is { } kept ? RenderPicture.Of(kept.GetAwaiter().GetResult()) : RenderPicture.Painted(size, scale, paint);
            _sprite = _picture.AsSprite("painting", size.Y);
        }
        var place = RectTransform.Rect;
        brush.Draw(_sprite!, place, Tint, Additive);
        if (!GoesOn)
            return;
        var part = brush.PartOf(_sprite!);
        var mirrored = part with { Min = part.Min with { X = part.Max.X }, Max = part.Max with { X = part.Min.X } };
        for (var i = 1; i <= Neighbours; i++)
        {
            var beside = i % 2 == 0 ? part : mirrored;
            brush.Draw(beside, place with { X = place.X - i * place.Width }, Tint, Tint, Additive);
            brush.Draw(beside, place with { X = place.X + i * place.Width }, Tint, Tint, Additive);
        }
    }

    private Task<SKBitmap>? Paint(Vector2 size, float scale) => KeptAs is { } name ? KeptPictures.Paint(name, size, scale, paint) : null;

    protected override void OnDisable() => Dispose();

    public void Dispose()
    {
        _picture?.Dispose();
        _picture = null;
    }
}
