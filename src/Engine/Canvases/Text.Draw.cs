using System.Numerics;
using Nelvora.Engine.Drawing;

namespace Nelvora.Engine.Canvases;

public sealed partial class Text
{
    private enum Pass { Shadow, Outline, Fill }

    private TextStyle? _shownStyle, _styleOfShown;
    private float _scaleBefore;

    /// <summary>The origin of the glyphs' positions, in the object's own space.</summary>
    private Vector2 Origin
    {
        get
        {
            var box = TextBox;
            return new Vector2(box.X + (Wraps ? 0 : OffsetOfFreeLine(Layout)), box.Y + box.Height);
        }
    }

    /// <summary>Draws all shadows, then all outlines, then all letters, so that an outline doesn't cover its neighbour.</summary>
    protected internal override void Draw(Brush brush)
    {
        var layout = Layout;
        var style = _shownStyle is { } known && known.Size == ShownSize && ReferenceEquals(_styleOfShown, Style) ? known : ShowStyle();
        var origin = Origin;
        if (RectTransform.IsMirrored)
            brush.TurnOver(RectTransform.Rect.Center.X);
        if (layout.Glyphs.Count > 0)
            brush.Spare(WordsBox(layout));
        NoticeRest(brush);
        if (style.ShadowY > 0)
            Draw(brush, layout, style, origin, Pass.Shadow);
        if (style.OutlineWidth > 0)
            Draw(brush, layout, style, origin, Pass.Outline);
        Draw(brush, layout, style, origin, Pass.Fill);
    }

    /// <summary>Narrower than the rectangle that the words may take.</summary>
    private Rect WordsBox(TextLayout layout)
    {
        var box = TextBox;
        var free = Align switch { TextAlign.Left => 0, TextAlign.Center => 0.5f, TextAlign.Right => 1 };
        return box with { X = box.X + (Wraps ? (box.Width - layout.Size.X) * free : OffsetOfFreeLine(layout)), Width = layout.Size.X };
    }

    /// <summary>On an enlarged object, the outline suits the visible size of the letters.</summary>
    private TextStyle ShowStyle()
    {
        var seen = (_styleOfShown = Style).At(ShownSize * UnitScale);
        return _shownStyle = seen with { Size = ShownSize, OutlineWidth = seen.OutlineWidth / UnitScale, ShadowY = seen.ShadowY / UnitScale };
    }

    /// <summary>A text that doesn't wrap may be wider than its rectangle, on the sides that its alignment leaves free.</summary>
    private float OffsetOfFreeLine(TextLayout layout) => (RectTransform.Size.X - layout.Size.X) * Align switch
    {
        TextAlign.Left => RectTransform.IsMirrored ? 1 : 0,
        TextAlign.Center => 0.5f,
        TextAlign.Right => RectTransform.IsMirrored ? 0 : 1,
    };

    private void Draw(Brush brush, TextLayout layout, TextStyle style, Vector2 origin, Pass pass)
    {
        foreach (var glyph in layout.Glyphs)
        {
            var pose = _poses != null && glyph.Character < _poses.Length ? _poses[glyph.Character] : new CharacterPose(Vector2.Zero);
            if (pose.Scale <= 0 || pose.Alpha <= 0)
                continue;
            if (glyph.Style.Sprite is { } picture)
            {
                if (pass == Pass.Fill)
                    DrawPicture(brush, glyph, origin + pose.Offset, picture);
                continue;
            }
            if (glyph.Id != FontFace.Missing)
                DrawGlyph(brush, glyph, style, origin, pose, pass);
        }
    }

    private static void DrawPicture(Brush brush, PlacedGlyph glyph, Vector2 origin, string name)
    {
        if (brush.Atlas.Find(name) is not { } sprite)
            return;
        var size = glyph.Size * 1.05f;
        var place = origin + glyph.Place + new Vector2((glyph.Advance - size) / 2, -glyph.Size * 0.17f);
        brush.Draw(sprite, new Rect(place.X, place.Y, size, size), Color.White);
    }

    private void DrawGlyph(Brush brush, PlacedGlyph glyph, TextStyle style, Vector2 origin, CharacterPose pose, Pass pass)
    {
        var scale = brush.Atlas.Scale * BakedScale;
        var pixels = Math.Max((int)MathF.Round(glyph.Size * scale), 4);
        var stroke = (pass == Pass.Fill ? 0 : style.OutlineWidth * scale) + pixels * (Font.Boldness + (glyph.Style.Bold ? 0.025f : 0));
        var local = origin + glyph.Place + pose.Offset - new Vector2(0, pass == Pass.Shadow ? style.ShadowY : 0);
        var pen = Vector2.Transform(local, brush.ToScreen);
        var (sin, cos) = MathF.SinCos(pose.Angle);
        // At rest, a rendered pixel fills one of the screen. Stretched to the exact size, small letters would be blurred.
        var right = Vector2.TransformNormal(new Vector2(cos, sin), brush.ToScreen) * (pose.Scale / scale);
        var up = Vector2.TransformNormal(new Vector2(-sin, cos), brush.ToScreen) * (pose.Scale / scale);
        var phase = 0;
        if (MathF.Abs(right.X - 1) < 0.02f && MathF.Abs(right.Y) < 0.001f)
            (pen, phase) = OnPixels(pen, pixels);
        var image = brush.Atlas.GlyphOf(glyph.Face, glyph.Id, pixels, stroke, phase);
        if (image.Part.Texture == 0)
            return;
        var (width, height) = (image.Pixels.X, image.Pixels.Y);
        var corner = pen + right * image.Offset.X - up * (image.Offset.Y + height);
        // Outlines fade first: they would be seen through each other, and through the letters.
        var (upper, lower) = ColorsOf(glyph, style, pass, image, pixels, pass == Pass.Fill ? pose.Alpha : pose.Alpha * brush.Alpha);
        if (pass != Pass.Fill && OutlineBefore is { } before)
            DrawOnTwoGrounds(
                brush, image.Part, corner, right * width, up * height,
                (before.End, brush.Pack((before.Color * Tint).Fade(pose.Alpha), Additive)), brush.Pack(upper, Additive));
        else if (Bend == null)
            brush.DrawPixels(image.Part, corner, right * width, up * height, brush.Pack(upper, Additive), brush.Pack(lower, Additive));
        else
            DrawBent(brush, image.Part, corner, right * width, up * height, brush.Pack(upper, Additive), brush.Pack(lower, Additive));
    }

    private void DrawOnTwoGrounds(
        Brush brush, TexturePart part, Vector2 corner, Vector2 right, Vector2 up, (float End, uint Color) before, uint after)
    {
        // In a mirrored text, the part before the seam is on the right.
        var (isTurned, middle) = (RectTransform.IsMirrored, RectTransform.Rect.Center.X);
        var seam = Vector2.Transform(new Vector2(isTurned ? 2 * middle - before.End : before.End, 0), brush.ToScreen).X;
        var share = Math.Clamp((seam - corner.X) / right.X, 0, 1);
        var cut = float.Lerp(part.Min.X, part.Max.X, share);
        var (left, other) = isTurned ? (after, before.Color) : (before.Color, after);
        if (share > 0)
            brush.DrawPixels(part with { Max = part.Max with { X = cut } }, corner, right * share, up, left, left);
        if (share < 1)
            brush.DrawPixels(part with { Min = part.Min with { X = cut } }, corner + right * share, right * (1 - share), up, other, other);
    }

    private void DrawBent(Brush brush, TexturePart part, Vector2 corner, Vector2 right, Vector2 up, uint upper, uint lower)
    {
        Matrix3x2.Invert(brush.ToScreen, out var toLocal);
        Vector2 Bent(Vector2 pixel) => Bend!(Vector2.Transform(pixel, toLocal));
        brush.Draw(part.Texture, (Bent(corner), new Vector2(part.Min.X, part.Max.Y)), (Bent(corner + up), part.Min),
            (Bent(corner + up + right), new Vector2(part.Max.X, part.Min.Y)), (Bent(corner + right), part.Max), upper, lower);
    }

    /// <summary>How much the parts around it enlarge the text. Set it in advance if the letters must be right in the first frame.</summary>
    public float UnitScale
    {
        get;
        set
        {
            field = BakedScale = value;
            _shownStyle = null;
        }
    } = 1;

    /// <summary>The scale for which the letters were rendered.</summary>
    internal float BakedScale { get; private set; } = 1;

    /// <summary>Letters are sharp at the size at which they rest. While they grow or shrink, each frame would need new ones.</summary>
    private void NoticeRest(Brush brush)
    {
        const float seen = 0.02f;
        var scale = Vector2.TransformNormal(Vector2.UnitY, brush.ToScreen).Length() / brush.Atlas.Scale;
        if (scale == _scaleBefore && scale > 0 && MathF.Abs(scale / BakedScale - 1) > seen)
            BakedScale = scale;
        _scaleBefore = scale;
    }

    /// <summary>Small letters stand on whole pixels, and on quarters from left to right.</summary>
    private static (Vector2, int) OnPixels(Vector2 pen, int pixels)
    {
        if (pixels > 60)
            return (pen, 0);
        var quarters = MathF.Round(pen.X * 4);
        var whole = MathF.Floor(quarters / 4);
        return (new Vector2(whole, MathF.Round(pen.Y)), (int)(quarters - whole * 4));
    }

    private (Color, Color) ColorsOf(PlacedGlyph glyph, TextStyle style, Pass pass, AtlasImage image, int pixels, float alpha)
    {
        if (pass != Pass.Fill)
        {
            var outline = (style.Outline * Tint).Fade(alpha);
            return (outline, outline);
        }
        if (glyph.Style.Color is { } own)
            return ((own * Tint).Fade(alpha), (own * Tint).Fade(alpha));
        // The gradient runs over the height of capitals, not over that of each letter.
        var top = Math.Clamp(-image.Offset.Y / (pixels * 0.72f), 0, 1);
        var bottom = Math.Clamp(-(image.Offset.Y + image.Pixels.Y) / (pixels * 0.72f), 0, 1);
        return ((Color.Lerp(style.Bottom, style.Top, top) * Tint).Fade(alpha), (Color.Lerp(style.Bottom, style.Top, bottom) * Tint).Fade(alpha));
    }
}
