using System.Numerics;
using Nelvora.Engine.Drawing;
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

    private RenderPicture? _picture;
    private Sprite? _sprite;

    protected internal override void Draw(Brush brush)
    {
        var size = RectTransform.Size;
        if (_picture?.Size != RenderPicture.PixelsOf(size, brush.Atlas.Scale))
        {
            Dispose();
            _picture = RenderPicture.Painted(size, brush.Atlas.Scale, paint);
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

    protected override void OnDisable() => Dispose();

    public void Dispose()
    {
        _picture?.Dispose();
        _picture = null;
    }
}
