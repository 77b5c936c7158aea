using System.Numerics;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using SkiaSharp;

namespace Nelvora.Engine.Canvases;

/// <summary>
/// A picture as large as a screen. Drawing code paints it once, in canvas units and y down, into a texture of its own:
/// in the atlas it would leave no room for others. It is painted anew when the window changes.
/// </summary>
public sealed class Painting(Action<SKCanvas, Vector2> paint) : Graphic, IDisposable
{
    /// <summary>On each side as many as a screen of 32 to 9 has room for, beside one of a phone's shape.</summary>
    public const int Neighbours = 4;

    /// <summary>In a wide window it goes on at both sides, mirrored.</summary>
    public bool GoesOn { get; init; }

    /// <summary>Under this name it is painted beside the game, and kept while nobody shows it. Without one it is painted when it is seen.</summary>
    public string? KeptAs { get; init; }

    /// <summary>The most pixels that a canvas unit is worth, however large the window: what is soft or far away needs no more.</summary>
    public float Finest { get; init; } = float.PositiveInfinity;

    private RenderPicture? _picture;
    private Sprite? _sprite;

    /// <summary>Before it is seen, with the size that it will have.</summary>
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
