/*
 * Draws the bubble and arrow sprites in code and assembles them into the scene objects of a
 * tooltip. Parts creates the body and the arrow, and Whole then puts both under one root; a
 * tooltip adds its content to the body in between or afterwards. Both shapes go through Outlined,
 * so they share fill, colour and rim.
 */
using Nelvora.Engine.Drawing;
using Nelvora.Game.Presentation.Theme;
using SkiaSharp;

namespace Quillfen.Nelvora.Tooltip.Runtime.View;

/// <summary>The usual bubble and its arrow.</summary>
public static class TooltipArt
{
    /// <summary>
    /// Width of the outline. A stroke lies half on each side of its path, hence the insets of Rim /
    /// 2.
    /// </summary>
    private const float Rim = 7;

    public static TooltipParts Parts(float width)
    {
        // The height of 0 is only a start: the layout group below fits it to the content.
        var body = new SceneObject("Body", new RectTransform { SizeDelta = new Vector2(width, 0) });
        body.Add(new Ground(Pieces.Cream));
        body.Add(new Image { Sprite = Bubble, Mode = ImageMode.Sliced });
        body.Add(new LayoutGroup { Flow = Flow.Column, Padding = new Margins(40, 34, 40, 34), FitsHeight = true });
        var arrow = new SceneObject("Arrow", new RectTransform { SizeDelta = new Vector2(70, 46) });
        return new TooltipParts((RectTransform)body.Transform, arrow.Add(new Image()), Arrow("tooltip/down", 0), Arrow("tooltip/up", 180))
        {
            // The body covers the arrow's foot.
            ArrowUpperHeightOffset = -0.007f,
            ArrowLowerHeightOffset = -0.007f,
        };
    }

    /// <summary>The tree of a tooltip that consists of these.</summary>
    public static SceneObject Whole(TooltipParts parts)
    {
        var root = new SceneObject("Tooltip", new RectTransform { SizeDelta = new Vector2(parts.Body.SizeDelta.X, 1) });
        root.Add(new Canvas());
        return root.Add(parts.Body.SceneObject).Add(parts.ArrowImage.SceneObject);
    }

    /// <summary>
    /// The path is 113 wide and starts at 3.5, so its stroke just fills the 120. Corners end at 3.5
    /// + 38 = 41.5, inside the sliced border of 44, and so are not stretched.
    /// </summary>
    private static Sprite Bubble => Atlas.Bake("tooltip/body", new Vector2(120), 12, new Vector4(44), static canvas =>
        Outlined(canvas, paint => canvas.DrawRoundRect(Rim / 2, Rim / 2, 120 - Rim, 120 - Rim, 38, 38, paint)));

    private static Sprite Arrow(string name, float degrees) => Atlas.Bake(name, new Vector2(70, 46), 0, default, canvas =>
    {
        // Turns about the middle of the 70 by 46 image, so 180 degrees make the same triangle
        // point up.
        canvas.RotateDegrees(degrees, 35, 23);
        using var builder = new SKPathBuilder();
        // The foot lies above the image by the full rim, so its stroke is cut off and the arrow
        // stays open towards the body.
        builder.MoveTo(6, -Rim);
        builder.LineTo(35, 40);
        builder.LineTo(64, -Rim);
        using var path = builder.Detach();
        Outlined(canvas, paint => canvas.DrawPath(path, paint));
    });

    private static void Outlined(SKCanvas canvas, Action<SKPaint> draw)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = SKColor.Parse("FFFBF0") };
        // Fill first, then outline, or the fill would cover the inner half of the rim.
        draw(paint);
        paint.Color = SKColor.Parse("5A37C2");
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = Rim;
        paint.StrokeJoin = SKStrokeJoin.Round;
        draw(paint);
    }

    private static SpriteAtlas Atlas => GameHost.Current.Part<SpriteAtlas>();
}
