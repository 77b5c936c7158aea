using Nelvora.Engine;
using Nelvora.Engine.Drawing;

namespace UI;

public enum FillDirection { Right, Left, Up, Down }

/// <summary>A bar with round ends that stay round while it fills.</summary>
public sealed class CommonSlicedFilledImage : Graphic
{
    private const float LeastFill = 0.001f;

    public Sprite? sprite { get; set; }

    /// <summary>Drawn instead of the sprite.</summary>
    public Sprite? overrideSprite { get => field ?? sprite; set; }
    public FillDirection fillDirection { get; set; }
    public float fillAmount { get; set => field = Math.Clamp(value, 0, 1); } = 1;
    public bool fillCenter { get; set; } = true;

    /// <summary>The end that moves is as round as the other one, instead of cut off.</summary>
    public bool HasRoundEnd { get; set; }

    /// <summary>From 0 to 1: shines as if there were a lamp in it.</summary>
    public float Shine { get; set; }

    /// <summary>The larger it is, the smaller are the borders.</summary>
    public float pixelsPerUnitMultiplier { get; set => field = MathF.Max(value, 0.01f); } = 1;

    /// <summary>If above 0, only the filled part can be touched. If above 1, nothing can.</summary>
    public float alphaHitTestMinimumThreshold { get; set; }

    protected override void Draw(Brush brush)
    {
        if (fillAmount < LeastFill)
            return;
        var (image, isShort) = (overrideSprite ?? brush.Atlas.White, HasRoundEnd && fillAmount < 1);
        var slice = new NineSlice(image, isShort ? RoundPart(image.Border / pixelsPerUnitMultiplier) : RectTransform.Rect)
        {
            BorderScale = 1 / pixelsPerUnitMultiplier,
            HasCenter = fillCenter,
            Visible = fillAmount < 1 && !isShort ? FilledPart(overrideSprite?.Bleed ?? 0) : null,
        };
        slice.Draw(brush, Tint, Additive);
        if (Shine > 0)
            slice.Draw(brush, Tint.Fade(Shine), additive: true);
    }

    protected override bool Accepts(Vector2 point) =>
        alphaHitTestMinimumThreshold <= 0 || (alphaHitTestMinimumThreshold <= 1 && FilledPart(overrideSprite?.Bleed ?? 0).Contains(point));

    /// <summary>
    /// Returns the filled part of a round bar. While there is no room for both ends, they are narrower and lower, so
    /// that they stay inside the bar's round end.
    /// </summary>
    private Rect RoundPart(Vector4 border)
    {
        var filled = FilledPart(bleed: 0);
        var isAcross = fillDirection is FillDirection.Right or FillDirection.Left;
        var room = isAcross ? filled.Width / (border.X + border.Z) : filled.Height / (border.Y + border.W);
        if (!(room < 1))
            return filled;
        var height = 1 - 0.7f * (1 - room) * (1 - room);
        var size = filled.Size * (isAcross ? new Vector2(1, height) : new Vector2(height, 1));
        return Rect.Between(filled.Center - size / 2, filled.Center + size / 2);
    }

    /// <summary>Grows the area on all sides except for the one at which the bar grows, since a sprite may have a shadow.</summary>
    private Rect FilledPart(float bleed)
    {
        var rect = RectTransform.Rect;
        var (outer, filled) = (rect.Grow(bleed), rect.Size * fillAmount);
        return fillDirection switch
        {
            FillDirection.Right => Rect.Between(outer.Min, outer.Max with { X = rect.X + filled.X }),
            FillDirection.Left => Rect.Between(outer.Min with { X = rect.Max.X - filled.X }, outer.Max),
            FillDirection.Up => Rect.Between(outer.Min, outer.Max with { Y = rect.Y + filled.Y }),
            FillDirection.Down => Rect.Between(outer.Min with { Y = rect.Max.Y - filled.Y }, outer.Max),
        };
    }
}
